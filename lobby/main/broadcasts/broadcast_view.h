#pragma once
#include "core/panels/parts/setting_view.h"
#include "core/ui/forms/ui_slider.h"

// A setting: whether the player sees broadcasts by other players.
class BroadcastView final : public GameUI::SettingView {
    GameUI::Ctl<GameUI::UISlider> slider{this, "BroadcastSlider",
                                         GameUI::click<&BroadcastView::OnBroadcastClick>};

public:
    void OnStart() override;
    void OnShow() override;

private:
    void OnVibrate(bool shown, bool);
    void OnBroadcastClick(GameUI::UISlider&, float value);
};
