#pragma once
#include "core/panels/panel.h"

// The page behind the screens of the login scene.
class LoginEffectPanel final : public GameUI::UIPanelBusinessBase {
    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override;
    void OnHide() override;
    void OnLoginResult(const EventArg& result);
    Subscriptions whileStarted_;
};
