/*
 * Turns a swipe, or the end of a drag-in, into a skill cast at a hero with the matching gesture
 * mark. Both handlers return the result of CastAt, which is true once a skill has been triggered.
 */
#include "battle/input/swipe_gesture.h"
#include "battle/actors/character_director.h"

bool SkillGestureGesture::OnFingerSwipe(const Gesture& swipe) {
    switch (swipe.direction) {
    case SwipeDirection::Right: return CastAt(EGT_Right);
    case SwipeDirection::Left: return CastAt(EGT_Left);
    case SwipeDirection::Up: return CastAt(EGT_Up);
    case SwipeDirection::Down: return CastAt(EGT_Down);
    default: return false;
    }
}

bool SkillGestureGesture::OnFingerDragIn(const GameUI::GestureDragIn& drag) {
    return drag.Phase == GameUI::GestureDragInPhase::DragEnd && CastAt(EGT_DragIn);
}

bool SkillGestureGesture::CastAt(EGestureType mark) {
    if (!Input().Show()) return false;   // it was dropped
    // The guide is told even if no suitable target turns up below.
    NotifyGuide(mark);
    ActorRef marked;
    Caster().director()->ForEach(EROLE_HEROS, [&](DynamicCharacter& hero) {
        // The first match wins when several heroes share a mark.
        if (!marked && hero.GestureType.Value() == mark) marked = &hero;
    });
    if (!IsSuitableTarget(marked.get())) return false;
    TriggerSkill(marked);
    return true;
}
