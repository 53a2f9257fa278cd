#pragma once
#include "base/vector.h"
#include "core/panels/panel.h"

struct ActorDamageArgs;

namespace GameUI {
// Moves the camera back to the player's hero or, while it already follows the hero, to a position set by an
// event.
class ChangeViewPanel final : public UIPanelBusinessBase {
    void OnShow() override;
    void OnHide() override;
    void OnSetPos(const Vector3& place) { worldPos_ = place; }
    void OnChangeView();
    static void ResetView();

    Ctl<UIButton> button{this, "ChangeViewBtn", click<&ChangeViewPanel::OnChangeView>};
    Vector3 worldPos_;   // zero: none
};

// Flashes the screen when the player's hero is hit while below half of its life.
class CameraEffectPanel final : public UIPanelBusinessBase {
    Ctl<UIImage> targetImage{this, "Background"};

    void OnInit(UIPanel& panel) override;
    void OnUpdate() override;
    void OnDeinit() override { listening_.Clear(); }
    void OnCameraEffect(const EventArg& sender, const ActorDamageArgs&);

    static constexpr float Duration = 0.4f;   // seconds
    double lastTriggerTime_ = -1;             // game time in seconds
    Subscriptions listening_;
};
}   // namespace GameUI
