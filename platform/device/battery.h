#pragma once
#include "base/multicast.h"
#include "core/app/universe_parts.h"

enum class BatteryState { Idle, Recharge };

// The device's battery level, for the gauges on the screens.
class BatteryMgr : public TDataSingleton<BatteryMgr> {
public:
    BatteryState State() const { return state_; }
    int Percent() const { return percent_; }
    Multicast<> Changed;

    void BatteryChange(int percent, bool isCharging);

private:
    BatteryState state_ = BatteryState::Idle;
    int percent_ = 0;
};

// Keeps BatteryMgr up to date: asks the device at the start, and then listens to its events.
class BatteryBusiness : public BaseAppBusiness {
    void OnStart() override;
    void OnBatteryChange(const struct BatteryArgs& battery);
};
