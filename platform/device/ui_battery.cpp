/*
 * Draws the battery's charge by choosing pictures and filling one of them. The gauge listens to
 * BatteryMgr only between OnShow and OnHide, so OnShow also redraws at once to catch up on changes
 * it missed.
 */
#include "platform/device/ui_battery.h"

using namespace GameUI;

FIELDS_ON(UIBattery, UIComponent, FIELD_AS("batteryButton", batteryButton_),
          FIELD_AS("greenImage", greenImage_), FIELD_AS("redImage", redImage_),
          FIELD_AS("rechargeImage", rechargeImage_))

void UIBattery::OnInit() {
    UIComponent::OnInit();
    if (batteryButton_) batteryButton_->SetActive(false);
}

void UIBattery::OnShow() {
    UIComponent::OnShow();
    BatteryMgr::Instance().Changed.Add(bind<&UIBattery::PowerAwake>(this));
    PowerAwake();
}

void UIBattery::OnHide() {
    UIComponent::OnHide();
    BatteryMgr::Instance().Changed.Remove(bind<&UIBattery::PowerAwake>(this));
}

// Rounds up to whole segments. With 5 of them, each covers 20 percent: 19 gives 1 of 5, 20 gives 2
// of 5. The ends are handled first, as 100 would give 6 of 5.
float UIBattery::GetRemain(int percent) const {
    if (percent > 99) return 1;
    if (percent < 1) return 0;
    return float(percent / (100 / amount_) + 1) / float(amount_);
}

void UIBattery::PowerAwake() { SetColor(Percent() > 0.2f); }

void UIBattery::SetColor(bool green) {
    const bool isCharging = IsRecharge(), isGreen = green || isCharging;
    const auto show = [](const Weak<UIImage>& image, bool shown) {
        if (image) image->SetActive(shown);
    };
    show(greenImage_, isGreen);
    show(redImage_, !isGreen);
    show(rechargeImage_, isCharging);
    // Charging always selects the green picture, so that is the one shown full.
    if (const auto& filled = isGreen ? greenImage_ : redImage_)
        filled->SetFillAmount(isCharging ? 1 : Percent());
}
