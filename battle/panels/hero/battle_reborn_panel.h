#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/text/ui_hyper_text.h"

// Counts down three seconds until the player's hero revives.
class BattleRebornPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UISlider> slider{this, "Slider"};
    Ctl<GameUI::UIHyperText> textTime{this, "HyperText"};

    void OnShow() override;
    void OnUpdate() override;

    static constexpr int rebornTime = 3000;   // milliseconds
    std::int64_t startTime_ = 0;              // by the battle's clock
};
