#pragma once
#include "core/panels/parts/setting_view.h"
#include "core/ui/forms/ui_slider.h"

namespace GameUI {
// A setting: whether the player sees broadcasts by other players.
class BroadcastView final : public SettingView {
    Ctl<UISlider> slider{this, "BroadcastSlider", click<&BroadcastView::OnBroadcastClick>};

public:
    void OnStart() override;
    void OnShow() override;

private:
    void OnVibrate(bool shown);
    void OnBroadcastClick(UISlider&, float value);
};
}   // namespace GameUI
