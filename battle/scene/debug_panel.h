#pragma once
#include "core/panels/panel.h"

class ProgressorProgress;

namespace GameUI {
// For developers: shows what a battle's loading screen is waiting for.
class DebugPanel : public UIPanelBusinessBase {
    void OnStart() override;
    void OnEnd() override { running_.Clear(); }
    void OnProgress(const ProgressorProgress& bar);
    Ctl<UIText> informationText{this, "Information"};
    Subscriptions running_;
};
}   // namespace GameUI
