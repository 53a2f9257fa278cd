/*
 * Connects a gesture area to an action whose direction is the sign of the play speed. OnStart adds
 * the two touch listeners and OnEnd removes the same bindings. Showing the control also plays the
 * action backwards, as lifting the finger does.
 */
#include "core/unused/ui_gesture_animation.h"
#include "core/ui/ui_int_set.h"

namespace GameUI {
FIELDS(UIGestureAnimation, FIELD_AS("action", uaCom_), FIELD_AS("gesture", gesture_),
       FIELD_AS("effectId", effectId_), FIELD_AS("playSpeed", playSpeed_))
FIELDS(UIIntSet, FIELD_AS("ints", intsSet_))

void UIGestureAnimation::OnStart() {
    if (!gesture_) return;
    gesture_->onTouchDown.Add(bind<&UIGestureAnimation::OnTouchDown>(this));
    gesture_->onTouchUp.Add(bind<&UIGestureAnimation::OnTouchUp>(this));
}

void UIGestureAnimation::OnEnd() {
    if (!gesture_) return;
    gesture_->onTouchDown.Remove(bind<&UIGestureAnimation::OnTouchDown>(this));
    gesture_->onTouchUp.Remove(bind<&UIGestureAnimation::OnTouchUp>(this));
}

void UIGestureAnimation::Play(float timeScale) {
    if (uaCom_) uaCom_->Play(effectId_, timeScale);
}
}   // namespace GameUI
