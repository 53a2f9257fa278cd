#pragma once
#include "core/panels/panel.h"

class ProgressorProgress;

// For developers: shows what a battle's loading screen is waiting for.
class DebugPanel : public GameUI::UIPanelBusinessBase {
    void OnStart() override;
    void OnEnd() override { running_.Clear(); }
    void LoadInfo(const EventArg& progress);
    GameUI::Ctl<GameUI::UIText> InformationText{this, "Information"};
    Subscriptions running_;
};
