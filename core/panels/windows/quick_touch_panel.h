#pragma once
#include "core/panels/panel.h"

// Covers a screen while something runs on it. A touch raises QuickTouchEvent, on which that may go on to its
// end.
class QuickTouchPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIButton> btnEndEvent{this, "BtnEndEvent", GameUI::click<&QuickTouchPanel::OnTouch>};
    void OnTouch();
};
