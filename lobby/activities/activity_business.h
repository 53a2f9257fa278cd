#pragma once
#include "base/event_arg.h"
#include "base/update.h"
#include "core/app/universe_parts.h"
#include "net/message_args.h"

// Keeps the red points of the activities up to date, opens their screen on one of them, and moves those that
// go by the clock.
class ActivityController final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float elapse) override;

    void RefreshRedPoint();
    void OnShowSpecialActivity(const EventArg& id);
    void OnUserLevelChanged(int level, int before);
    void OnExchangeItem(const BattleEndExchangeItemArgs& item);
};
