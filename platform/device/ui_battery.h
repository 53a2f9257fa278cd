#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_button.h"
#include "platform/device/battery.h"

namespace GameUI {
// The battery gauge on a screen: green, then red when it is nearly empty; full and with a symbol while
// charging.
class UIBattery : public UIComponent {
public:
    HAS_FIELDS;

    float Percent() const { return float(BatteryMgr::Instance().Percent()) / 100; }   // 0 to 1
    BatteryState State() const { return BatteryMgr::Instance().State(); }
    bool IsRecharge() const { return State() == BatteryState::Recharge; }
    // For gauges with segments: how many there are, and which fraction of them is lit.
    int Amount() const { return amount_; }

    void SetAmount(int amount) {   // must divide 100, or it is ignored
        if (amount != 0 && 100 % amount == 0) amount_ = amount;
    }

    float Remain() const { return GetRemain(BatteryMgr::Instance().Percent()); }
    float GetRemain(int percent) const;

    void PowerAwake();   // redraws it

protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;

private:
    void SetColor(bool green);

    Weak<UIButton> batteryButton_;
    Weak<UIImage> greenImage_, redImage_, rechargeImage_;
    int amount_ = 5;
};
}   // namespace GameUI
