#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/text/ui_hyper_text.h"

namespace GameUI {
// Counts down three seconds until the player's hero revives.
class BattleRebornPanel final : public UIPanelBusinessBase {
    Ctl<UISlider> slider{this, "Slider"};
    Ctl<UIHyperText> timeText{this, "HyperText"};

    void OnShow() override;
    void OnUpdate() override;

    static constexpr int rebornTime = 3000;   // milliseconds
    std::int64_t startTime_ = 0;              // by the battle's clock
};
}   // namespace GameUI
