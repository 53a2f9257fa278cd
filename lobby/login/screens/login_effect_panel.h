#pragma once
#include "core/panels/panel.h"

struct SDKResultArgs;

namespace GameUI {
// The page behind the screens of the login scene.
class LoginEffectPanel final : public UIPanelBusinessBase {
    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override;
    void OnHide() override;
    void OnLoginResult(const SDKResultArgs& result);
    Subscriptions whileStarted_;
};
}   // namespace GameUI
