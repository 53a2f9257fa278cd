/*
 * Moves a control along two curves, starting from the position it had at PlayVibrate, until both
 * have ended.
 */
#include "core/ui/effects/ui_vibrate.h"
#include "base/game_time.h"

namespace GameUI {
FIELDS_ON(UIVibrate, UIInteractableComponent, FIELD_AS("xSpace", xSpace_), FIELD_AS("ySpace", ySpace_))

void UIVibrate::PlayVibrate() {
    startTime_ = Clocks::Client().Now();
    rest_ = UiRect().PositionUi();
    vibrating_ = true;
}

void UIVibrate::OnUpdate(float elapse) {
    UIInteractableComponent::OnUpdate(elapse);
    if (!vibrating_) return;
    const std::int64_t passed = Clocks::Client().Now() - startTime_;
    const bool up = passed < LengthOf(ySpace_), aside = passed < LengthOf(xSpace_);
    vibrating_ = up || aside;
    const float seconds = float(passed) / 1000;
    // In the frame that finds both curves ended, the offsets are 0, which puts the control back at
    // rest_.
    UiRect().SetPositionUi(
        rest_ + Vector2(aside ? ValueAt(xSpace_, seconds) : 0, up ? ValueAt(ySpace_, seconds) : 0));
}
}   // namespace GameUI
