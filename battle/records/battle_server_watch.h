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

// For developers: lets them select a recorded battle, and requests it with LOBBY_PLAY_REC.
class BattleServerWatchPlayPanel final : public GameUI::UIPanelBusinessBase {
    using This = BattleServerWatchPlayPanel;
    struct BattleServerWatchItemBusiness final : GameUI::UIListItemBusiness {
        explicit BattleServerWatchItemBusiness(This& panel) : panel(panel) {}
        const std::string& File() const { return *Entry(panel.fileInfos_); }
        void OnRefresh() override { TextFileName->SetText(File()); }
        void OnSelected(bool selected) override;
        This& panel;
        GameUI::Ctl<GameUI::UIText> TextFileName{this, "TextFileName"};
        GameUI::Ctl<GameUI::UIImage> SelectImage{this, "SelectImage"};
    };
    void OnShow() override;
    void Refresh();
    void OnPlay();

    std::vector<std::string> fileInfos_;
    GameUI::Ctl<GameUI::UIText> Text_State{this, "Text_State"};
    GameUI::Ctl<GameUI::UIList> FileList{this, "FileList", GameUI::rows<BattleServerWatchItemBusiness>};
    GameUI::Ctl<GameUI::UIButton> ButtonPlayBack{this, "ButtonPlayBack", GameUI::click<&This::OnPlay>},
        ButtonBack{this, "ButtonBack", GameUI::click<&This::CloseUI>},
        ButtonRefreshFileList{this, "ButtonRefreshFileList", GameUI::click<&This::Refresh>};
};
