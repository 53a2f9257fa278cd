#pragma once
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"

namespace GameUI {
// A panel with a blurred picture of the player's hero as its background. All of them share the texture of the
// UI camera.
class BlurredBack : public UIPanelBusinessBase {
protected:
    Ctl<UIRawImage> heroBlured{this, "HeroBlured"};
    void OnShow() override;
    void OnHide() override;
};

// Not used yet: the results have a backdrop of their own.
// The background alone, behind other panels.
class BattleHeroBlured final : public BlurredBack {};
}   // namespace GameUI
