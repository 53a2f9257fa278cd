#pragma once
#include "core/panels/panel.h"

namespace GameUI {
// Covers a screen while something plays on it. A touch raises QuickTouchEvent, which can be used to skip to
// the end.
class QuickTouchPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> endEventButton{this, "BtnEndEvent", click<&QuickTouchPanel::OnTouch>};
    void OnTouch();
};
}   // namespace GameUI
