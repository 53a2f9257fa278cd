/*
 * Sorts a control's listeners by interface when the control is set up, then hands gestures to the
 * list for their kind. Touches, motion and drags climb from the touched area to the areas around
 * it that respond for their children, while taps, swipes, long presses and the like stay with the
 * area itself. SetHotAreaGroup keeps the group, mask and surrounding area at hand, so hit tests
 * and climbing need no search; it has to run again when the parent changes. FingerDown sets the
 * finger count and halted_, on which the later gestures of that touch depend.
 */
#include "core/ui/touch/ui_hot_area.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"
#include "core/ui/touch/finger_hit.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/ui_root.h"

namespace GameUI {
FIELDS(UIHotArea, FIELD_AS("interactable", interactable_), FIELD_AS("reach", reach_))

void UIHotArea::OnInit(UIComponent& host) {
    UIToolComponent::OnInit(host);
    disallowTransmitEventToParent_ = dynamic_cast<IUIDisallowTransmitParentEvent*>(&host);
    Register(host);
    if (auto* more = dynamic_cast<IUIHaveEventProcessor*>(&host))
        for (Object* processor : more->EventProcessorEnumerator()) Register(*processor);
}

void UIHotArea::Register(Object& listener) {
    std::apply(
        [&]<class... I>(std::vector<ListenerRef<I>>&... lists) {
            // One object can land in several lists, one for each interface that the cast finds in
            // it.
            const auto add = [&]<class L>(std::vector<ListenerRef<L>>& list) {
                if (auto* implements = dynamic_cast<L*>(&listener)) list.emplace_back(&listener, implements);
            };
            (add(lists), ...);
        },
        lists_);
    if (auto* raycast = dynamic_cast<IUICustomRaycast*>(&listener)) customRaycast_ = {&listener, raycast};
}

void UIHotArea::SetHotAreaGroup() {
    auto found = UIHotAreaGroupHelper::FindHotAreaGroupWithMoreInfo(Owner());
    // The old group has to let go before group_ is overwritten, as the area would otherwise stay
    // in both. An area that hasn't started isn't added yet: OnStart sets started_ and calls this
    // again.
    if (group_.group && !(found.group == group_.group)) group_.group->Remove(this);
    group_ = std::move(found);
    if (!group_.group) return;
    if (started_) group_.group->Add(this);
    group_.group->SetSubsDirty();
}

void UIHotArea::OnStart() {
    started_ = true;
    SetHotAreaGroup();
}

void UIHotArea::OnEnd() {
    started_ = false;
    if (group_.group) group_.group->Remove(this);
    // Hiding keeps the selection, so it is given up here, while the lists are still filled and the
    // listeners can be told.
    UISelectableManager& selected = UISelectableManager::Instance();
    if (selected.Current() == this) selected.SetCurrent(nullptr);
}

// It may stand for something else when it is shown again: it loses the finger, and doesn't stay pressed.
void UIHotArea::OnHide() {
    if (auto* const dispatcher = InputDispatcher::Reference()) dispatcher->ForgetPressed(Owner());
    // Without a finger there is no drag to end. With two fingers down, the count goes from 2 to 0
    // and the listeners get a single end.
    if (std::exchange(fingers_, 0) == 0) return;
    const Gesture left{.kind = GestureKind::Drag, .phase = GesturePhase::Ended};
    Tell(&IUIDragEvent::OnUIDrag, left);
}

void UIHotArea::OnDispose() {
    UIToolComponent::OnDispose();
    lists_ = {};
    customRaycast_ = {};
    group_ = {};
}

void UIHotArea::OnSiblingChanged() {
    if (group_.group) group_.group->SetSubsDirty();
}

bool UIHotArea::Covers(const Vector2& screenPoint, const Camera* camera) const {
    const auto local = ScreenPointToLocal(OwnerRect(), screenPoint, camera);
    const Rect area = OwnerRect().Area();
    // The origin moves by the left and bottom reach, so the size has to grow by both sides. With x
    // = -50, a width of 100 and a reach of 10 left and 20 right, the area goes from -60 to 70.
    return local && Rect(area.x - reach_.x, area.y - reach_.y, area.w + reach_.x + reach_.z,
                         area.h + reach_.y + reach_.w)
                        .Contains(*local);
}

bool UIHotArea::Raycast(const Vector2& screenPoint, const Camera* camera) {
    if (!interactable_) return false;
    if (customRaycast_ && !customRaycast_->Raycast(screenPoint, camera)) return false;
    const UIRectMask2D* mask = group_.mask ? group_.mask.get() : nullptr;
    return !mask || ScreenPointInRect(mask->OwnerRect(), screenPoint, camera);
}

template <class I, class Event> void UIHotArea::Tell(bool (I::*method)(Event&), Event& event) {
    // Size and entry are read anew at each step, since a listener may change the lists, as
    // OnDispose does. What a listener returns is ignored, so it can't keep the gesture from the
    // next one.
    for (std::size_t i = 0; i < Of<I>().size(); ++i)
        if (const ListenerRef<I> listener = Of<I>()[i]) (listener.operator->().listener->*method)(event);
}

// Only the nearest responding area counts. If it is hidden or not interactable, the climb ends
// there, even if another one lies farther out.
Ref<UIHotArea> UIHotArea::Around() const {
    const Ref<UIHotArea> around = disallowTransmitEventToParent_ ? nullptr : group_.responding.get();
    return around && around->interactable_ && around->Visiable() ? around : nullptr;
}

template <class I> void UIHotArea::Pass(bool (I::*method)(const Gesture&), const Gesture& gesture) {
    // The next area is looked up after this one has been told, so a listener that hides it also
    // ends the climb.
    for (Ref<UIHotArea> area = halted_ ? halted_.get() : this; area; area = area->Around())
        area->Tell(method, gesture);
}

bool UIHotArea::IsPressedBy(const Gesture& drag) const {
    return Visiable() && !Around() &&
           (Covers(drag.position, UIRoot::Instance().Camera()) || HitByFinger(drag.position).get() == this);
}

void UIHotArea::OnGesture(const Gesture& gesture) {
    if (gesture.kind == GestureKind::FingerDown) {
        for (Ref<UIHotArea> area = this; area; area = area->Around()) {
            ++area->fingers_;   // also for the areas around it: they get the rest if it is hidden
            area->halted_ = {};
        }
        // The innermost area that was gliding takes the touch, and those farther out aren't asked
        // to stop. Pass then starts at that area, so the touched control hears neither the touch
        // nor a tap. This holds until the next FingerDown clears it.
        for (Ref<UIHotArea> area = Around(); area && !halted_; area = area->Around())
            if (auto* const moves = dynamic_cast<IUIResponseChildrenEvent*>(area->GetUiComponent());
                moves && moves->StopGliding())
                halted_ = area.get();
    }
    // Counted before the listeners are told, so HasFinger() is already false when the last
    // finger's OnUITouchUp arrives. The lower limit is for an area that was hidden meanwhile:
    // OnHide has already set its count to 0.
    if (gesture.kind == GestureKind::FingerUp)
        for (Ref<UIHotArea> area = this; area; area = area->Around())
            area->fingers_ = std::max(area->fingers_ - 1, 0);
    switch (gesture.kind) {
    case GestureKind::FingerDown: return Pass(&IUITouchDownEvent::OnUITouchDown, gesture);
    case GestureKind::FingerUp: return Pass(&IUITouchUpEvent::OnUITouchUp, gesture);
    case GestureKind::FingerMotion: return Pass(&IUITouchMotionEvent::OnUITouchMotion, gesture);
    case GestureKind::Drag: return Pass(&IUIDragEvent::OnUIDrag, gesture);
    default: break;
    }
    if (halted_) return;
    switch (gesture.kind) {
    case GestureKind::Tap: return Tell(&IUIClickEvent::OnUIClick, gesture);
    case GestureKind::Swipe: return Tell(&IUISwipeEvent::OnUISwipe, gesture);
    case GestureKind::LongPress: return Tell(&IUILongPressEvent::OnUILongPress, gesture);
    case GestureKind::LongPressEnd: return Tell(&IUILongPressEndEvent::OnUILongPressEnd, gesture);
    case GestureKind::Pinch: return Tell(&IUIPinchEvent::OnUIPinch, gesture);
    case GestureKind::Hover: return Tell(&IUIPointEvent::OnUIPointHover, gesture);
    case GestureKind::PointCloud: return Tell(&IUIPointCloudEvent::OnUIPointCloud, gesture);
    default: return;
    }
}

void UIHotArea::OnDragInGesture(GestureDragIn& drag) {
    drag.Myself = this;
    Tell(&IUIDragInEvent::OnUIDragIn, drag);
}

void UIHotArea::OnBeSelected() {
    for (std::size_t i = 0; i < Of<IUISelectable>().size(); ++i) Of<IUISelectable>()[i]->OnBeSelected();
}

void UIHotArea::OnDeSelected() {
    for (std::size_t i = 0; i < Of<IUISelectable>().size(); ++i) Of<IUISelectable>()[i]->OnDeSelected();
}

void UISelectableManager::SetCurrent(UIHotArea* hotArea) {
    const Ref<UIHotArea> old = Current(), next = hotArea;
    if (old == next) return;
    if (old && old->Selectable()) {
        // Emptied first, so that a listener that asks for the current area while it is deselected
        // doesn't find itself.
        current_ = {};
        old->OnDeSelected();
    }
    const bool isSelectable = next && next->Selectable();
    current_ = isSelectable ? next.get() : nullptr;
    if (isSelectable) next->OnBeSelected();
}
}   // namespace GameUI
