#pragma once
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_panel.h"

namespace GameUI {
// For developers: lists the loaded assets, the open bundles and the loads in progress, on top of everything
// else on the screen.
class ResGUIMgr : public UIPanelBusinessBase {
public:
    enum class GUIType { Asset, AssetBundle, LoadingTask };

    static void Open(bool open);

    // Returns a line with totals, and one for each entry that contains the filter.
    static std::vector<std::string> Lines(GUIType type, std::string_view filter = {});

private:
    void OnInit(UIPanel&) override;
    void OnUpdate() override;
    void OnTab(UIButton& tab);
    void OnNext() { ++page_; }
    void OnUnload();

    Ctl<UIButton> assetButton{this, "AssetButton"}, bundleButton{this, "AssetBundleButton"},
        loadingButton{this, "LoadingTaskButton"}, nextButton{this, "NextButton"},
        unloadButton{this, "UnloadButton"};
    Ctl<UIText> listText{this, "ListText"};
    Ctl<UIInputField> filterInput{this, "FilterInput"};
    GUIType guiType_ = GUIType::Asset;
    std::size_t page_ = 0;
};
}   // namespace GameUI
