#pragma once
#include "core/panels/panel.h"

// Covers a screen while something plays on it. A touch raises QuickTouchEvent, which can be used to skip to
// the end.
class QuickTouchPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIButton> btnEndEvent{this, "BtnEndEvent", GameUI::click<&QuickTouchPanel::OnTouch>};
    void OnTouch();
};
