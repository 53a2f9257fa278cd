#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_button.h"
#include "platform/device/battery.h"

// The battery gauge on a screen: green and then red the emptier it is, and full with a sign while it is
// charged.
class UIBattery : public GameUI::UIComponent {
public:
    HAS_FIELDS;

    float Percent() const { return float(BatteryMgr::Instance().Percent()) / 100; }   // 0 to 1
    BatteryState State() const { return BatteryMgr::Instance().State(); }
    bool IsRecharge() const { return State() == BatteryState::Recharge; }
    // For gauges of segments: how many there are, and what part of them is lit.
    int Amount() const { return amount_; }
    void SetAmount(int amount) {   // only one that divides 100
        if (amount != 0 && 100 % amount == 0) amount_ = amount;
    }
    float Remain() const { return GetRemain(BatteryMgr::Instance().Percent()); }
    float GetRemain(int percent) const;

    void PowerAwake();   // draws it anew

protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;

private:
    void SetColor(bool green);

    Weak<GameUI::UIButton> batteryButton_;
    Weak<GameUI::UIImage> greenImage_, redImage_, rechargeImage_;
    int amount_ = 5;
};
