#pragma once
#include "core/ui/forms/ui_slider.h"
#include "core/ui/ui_panel.h"

// In the settings: whether the player sees what others say to everybody.
// TODO(settings): the basic settings have it as one of their views, and take it through their life.
class BroadcastView : public Object, public GameUI::ControlOwner {
    GameUI::Ctl<GameUI::UISlider> slider{this, "BroadcastSlider",
                                         GameUI::click<&BroadcastView::OnBroadcastClick>};

public:
    void OnInit(GameUI::UIPanel& panel) { BindControls(panel); }
    void OnStart();
    void OnShow();
    void OnHide() { whileShown_.Clear(); }

private:
    void OnVirbate(bool shown, bool);
    void OnBroadcastClick(GameUI::UISlider&, float value);
    Subscriptions whileShown_;
};
