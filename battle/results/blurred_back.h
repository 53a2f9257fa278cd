#pragma once
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"

// A screen with a blurred picture of the player's hero behind it. All share the one texture of the screens'
// camera.
class BlurredBack : public GameUI::UIPanelBusinessBase {
protected:
    GameUI::Ctl<GameUI::UIRawImage> HeroBlured{this, "HeroBlured"};
    void OnShow() override;
    void OnHide() override;
};

// The picture alone, behind others.
class BattleHeroBlured final : public BlurredBack {};
