#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include <filesystem>

// Recorded battles that the battle server on this device can replay.
class BattleServerWatchFile : public TSingleton<BattleServerWatchFile> {
public:
    static std::string BattleServerWatchFolderPath();
    std::vector<std::string> FindBattleServerWatchAssets();   // file names; creates the folder if necessary
    std::string SelectedFileInfo;                             // the selected file
};

namespace GameUI {
// For developers: lets them select a recorded battle, and requests it with LOBBY_PLAY_REC.
class BattleServerWatchPlayPanel final : public UIPanelBusinessBase {
    using This = BattleServerWatchPlayPanel;

    struct BattleServerWatchItemBusiness final : PanelRow<This> {
        using PanelRow::PanelRow;
        const std::string& File() const { return *Entry(panel.fileInfos_); }
        void OnRefresh() override { fileNameText->SetText(File()); }
        void OnSelected(bool selected) override;
        Ctl<UIText> fileNameText{this, "TextFileName"};
        Ctl<UIImage> selectImage{this, "SelectImage"};
    };

    void OnShow() override;
    void Refresh();
    void OnPlay();

    std::vector<std::string> fileInfos_;
    Ctl<UIText> stateText{this, "Text_State"};
    Ctl<UIList> fileList{this, "FileList", rows<BattleServerWatchItemBusiness>};
    Ctl<UIButton> playBackButton{this, "ButtonPlayBack", click<&This::OnPlay>},
        backButton{this, "ButtonBack", click<&This::CloseUI>},
        refreshFileListButton{this, "ButtonRefreshFileList", click<&This::Refresh>};
};
}   // namespace GameUI
