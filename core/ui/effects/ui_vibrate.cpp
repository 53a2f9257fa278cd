#include "core/ui/effects/ui_vibrate.h"
#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/events.h"

namespace GameUI {
FIELDS_ON(UIVibrate, UIInteractableComponent, FIELD_AS("xSpace", xSpace_), FIELD_AS("ySpace", ySpace_))
FIELDS(UIAlphaAnimationController, FIELD(NowAlphaValue))
FIELDS(UISound, FIELD_AS("show", show_), FIELD_AS("hide", hide_))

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
    UiRect().SetPositionUi(
        rest_ + Vector2(aside ? ValueAt(xSpace_, seconds) : 0, up ? ValueAt(ySpace_, seconds) : 0));
}

void UIAlphaAnimationController::EveryFrame() {
    if (NowAlphaValue == last_) return;
    last_ = NowAlphaValue;
    auto* const image = Owner().Get<UIImage>();
    if (!image) return;
    Color color = image->color();
    color.a = last_;
    image->SetColor(color);
}

void UIAnimationEvent::OnAnimationEvent(const AnimationEvent& event) {
    const int roll = std::atoi(event.with.c_str());
    if (event.call == "OnRotationFinish") OnRotationFinish(roll);
    if (event.call == "OnPointFinish") OnPointFinish(roll);
}

void UIAnimationEvent::OnRotationFinish(int) { Raise(LobbyEvent::LOBBY_RICHBOSS_ROTATIONOVER); }
void UIAnimationEvent::OnPointFinish(int roll) { Raise(LobbyEvent::LOBBY_RICHBOSS_ROLLOVER, roll); }

void UISound::OnShow() {
    for (const std::string& event : show_) WwiseHelper::PostUISoundEvent(event);
}

void UISound::OnHide() {
    for (const std::string& event : hide_) WwiseHelper::PostUISoundEvent(event);
}
}   // namespace GameUI
