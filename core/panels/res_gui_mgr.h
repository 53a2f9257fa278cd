#pragma once
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_panel.h"

// For developers: lists the loaded assets, the open bundles and the loads in progress, on top of everything
// else on the screen.
class ResGUIMgr : public GameUI::UIPanelBusinessBase {
public:
    enum class GUIType { Asset, AssetBundle, LoadingTask };

    static void Open(bool open);

    // Returns a line with totals, and one for each entry that contains the filter.
    static std::vector<std::string> Lines(GUIType type, std::string_view filter = {});

private:
    void OnInit(GameUI::UIPanel&) override;
    void OnUpdate() override;
    void OnTab(GameUI::UIButton& tab);
    void OnNext(GameUI::UIButton&) { ++page_; }
    void OnUnload(GameUI::UIButton&);

    GameUI::Ctl<GameUI::UIButton> asset{this, "AssetButton"}, bundle{this, "AssetBundleButton"},
        loading{this, "LoadingTaskButton"}, next{this, "NextButton"}, unload{this, "UnloadButton"};
    GameUI::Ctl<GameUI::UIText> list{this, "ListText"};
    GameUI::Ctl<GameUI::UIInputField> filter{this, "FilterInput"};
    GUIType guiType_ = GUIType::Asset;
    std::size_t page_ = 0;
};
