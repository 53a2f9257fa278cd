/*
 * Keeps BatteryMgr in step with the device: OnStart asks for the first reading, later events bring
 * the rest, and both end in BatteryChange.
 */
#include "platform/device/battery.h"
#include "platform/device/device.h"
#include "platform/device/device_mono.h"
#include "platform/device/events.h"

void BatteryMgr::BatteryChange(int percent, bool isCharging) {
    // Both fields are set before Changed, so that listeners read a matching pair.
    state_ = isCharging ? BatteryState::Recharge : BatteryState::Idle;
    percent_ = percent;
    Changed();
}

void BatteryBusiness::OnStart() {
    Listen<&BatteryBusiness::OnBatteryChange>(LevelEventDefine::DEVICE_RECEIVE_BATTERY_CHANGE);
    // A first reading of -1 becomes 0; the log keeps the raw number.
    const int reported = Device::Instance().GetBatteryPercent(), percent = std::clamp(reported, 0, 100);
    if (reported != percent) GameLogging::Info("The device reports a battery level of {0} percent", reported);
    BatteryMgr::Instance().BatteryChange(percent, Device::Instance().GetBatteryRechargeStatus());
}

void BatteryBusiness::OnBatteryChange(const BatteryArgs& battery) {
    BatteryMgr::Instance().BatteryChange(battery.percent, battery.isCharging);
}
