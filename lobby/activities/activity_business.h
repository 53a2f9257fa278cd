#pragma once
#include "base/event_arg.h"
#include "base/update.h"
#include "core/app/universe_parts.h"
#include "net/message_args.h"

// Keeps the activities' red points up to date, opens the panel with a given activity, and updates activities
// that depend on the time.
class ActivityController final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float elapse) override;

    void RefreshRedPoint();
    void OnShowSpecialActivity(const EventArg& argument);
    void OnUserLevelChanged(int level, int before);
    void OnExchangeItem(const BattleEndExchangeItemArgs& item);
};
