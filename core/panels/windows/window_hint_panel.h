#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"

namespace GameUI {
// A line of text that disappears by itself, or when it is tapped: Window::Hint.
class WindowHintPanel final : public UIPanelBusinessBase {
    Ctl<UIText> contentText{this, "ContentText"};
    Ctl<UIButton> backgroundButton{this, "HintBgBtn", click<&WindowHintPanel::CloseUI>};

    void OnShow() override;
    void OnHide() override;

    Answer<> closed_;
    Ref<ITimer> timer_;
};
}   // namespace GameUI
