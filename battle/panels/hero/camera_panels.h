#pragma once
#include "base/vector.h"
#include "core/panels/panel.h"

// Brings the camera back to the player's hero, or, while it follows him, to a place that somebody has named.
class ChangeViewPanel final : public GameUI::UIPanelBusinessBase {
    void OnShow() override;
    void OnHide() override;
    void OnSetPos(const Vector3& place) { worldPos_ = place; }
    void OnChangeView();
    static void ResetView();

    GameUI::Ctl<GameUI::UIButton> button{this, "ChangeViewBtn",
                                         GameUI::click<&ChangeViewPanel::OnChangeView>};
    Vector3 worldPos_;   // the origin: none
};

// Flashes over the battle when the player's hero is hit while he has less than half of his life.
class CameraEffectPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIImage> TargetImage{this, "Background"};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnUpdate() override;
    void OnDeinit() override { listening_.Clear(); }
    void OnCameraEffect(const EventArg& sender, const EventArg&);

    static constexpr float Duration = 0.4f;   // seconds
    double LastTriggerTime_ = -1;             // seconds of the game's time
    Subscriptions listening_;
};
