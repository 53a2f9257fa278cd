/*
 * Turns the gestures of the engine into calls on controls or on the scene. OnFingerDown() picks
 * the area for a finger and hands it to uiGestureManager_, which remembers it; the finger's later
 * gestures go through Route(), and the scene gets those that the manager refuses. The second press
 * of a double click is held back by ignoredFinger_ until the finger is lifted or starts to drag a
 * list. Hovering and the wheel go by what is below the pointer now, whatever was pressed.
 */
#include "core/ui/touch/input_dispatcher.h"
#include "base/game_logging.h"
#include "core/app/scene_universe_mgr.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/touch/finger_hit.h"
#include "core/ui/touch/ui_quick.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_root.h"

using namespace GameUI;
FIELDS(InputDispatcher, FIELD(DisableMoveGesture))

void InputDispatcher::Init() {
    // Long enough ago that a tap right after the start isn't a double tap: at 0.2 s, 0.2 - (-1) =
    // 1.2, which is more than 0.3.
    fingerTouchTime_.fill(-1);
    Engine::Get().Input().OnGesture.Add(bind<&InputDispatcher::OnGesture>(this));
}

void InputDispatcher::EveryFrame() {
    keyDetector_.OnUpdate();
    TurnWheel();
}

void InputDispatcher::EveryFrameLate() { UIKeyboard::Instance().Update(); }

void InputDispatcher::OnGesture(const Gesture& gesture) {
    if (Ignores(gesture.finger)) {
        // The drag ends the ignoring, and the list first gets a press that it hasn't seen, so that
        // the drag below has an area to go to. A lifted finger also ends it, but that gesture is
        // dropped.
        const bool isDraggingList = gesture.kind == GestureKind::Drag && list_;
        if (isDraggingList || gesture.kind == GestureKind::FingerUp) ignoredFinger_ = -1;
        if (!isDraggingList) return;
        Gesture down = gesture;
        down.kind = GestureKind::FingerDown;
        uiGestureManager_.OnFingerDown(down, *list_);
    }
    // An error in a control doesn't stop the frame.
    Guard(*this, [&] {
        switch (gesture.kind) {
        case GestureKind::FingerDown: return OnFingerDown(gesture);
        case GestureKind::Tap: return OnFingerTap(gesture);
        case GestureKind::Hover: return OnFingerHover(gesture);
        case GestureKind::FingerMotion:
        case GestureKind::Drag:
            if (!DisableMoveGesture) Route(gesture);
            return;
        default: return Route(gesture);
        }
    });
}

void InputDispatcher::OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) {
    SceneUniverseMgr::Instance().OnKey(keyCode, keyEvent);
}

void InputDispatcher::Route(const Gesture& gesture) {
    if (!uiGestureManager_.OnGesture(gesture)) TellScene(gesture);
}

void InputDispatcher::TellScene(Gesture gesture) {
    if (SceneObject* const hit = rayCaster.Raycast(gesture.position)) gesture.target = hit;
    ToScene(gesture);
}

Ref<UIHotArea> InputDispatcher::FirstHit(const Vector2& screenPoint) {
    return uiGestureManager_.GetFirstUIGestureElement(screenPoint);
}

// A double click does only one thing: the second click isn't passed to a button or a switch, nor to something
// that has appeared there since the first click.
bool InputDispatcher::IsSecondClick(const Gesture& down, const UIHotArea* hit) {
    // Both are replaced before any return, so the next press is compared with this one even if
    // this is no double click.
    const UIHotArea* const last = std::exchange(pressed_, hit).get();
    const Vector2 place = std::exchange(pressPosition_, down.position);
    const float doubleClick = Engine::Get().Input().Axis("DoubleClick");
    if (doubleClick == 0) return false;
    // Two different areas count as one double click if the first place now shows something else,
    // such as a window that the first click opened. If the first control is still there, the
    // finger went to another one.
    if (hit != last) return HitByFinger(place).get() != last;
    if (!hit || hit->Owner().Get<UIQuick>()) return false;
    const SceneObject& owner = hit->Owner();
    if (owner.Get<UIButton>()) return true;
    const auto* const slider = owner.Get<UISlider>();
    return doubleClick == 1 &&   // a switch would change back; a slower second click may be meant to do that
           (owner.Get<UICheckBox>() || owner.Get<UISwitchBar>() || (slider && slider->IsSwitch()));
}

// With pressed_ empty, a quick second press on a row that was filled anew counts as one on
// something that has appeared since, and is ignored.
void InputDispatcher::ForgetPressed(const SceneObject& list) {
    const UIHotArea* const last = pressed_ ? pressed_.get() : nullptr;
    if (last && (&last->Owner() == &list || last->Owner().IsBelow(list))) pressed_ = nullptr;
}

// The scene's own finger ignores the controls above the scene, but not windows or screens, which always have
// a large part.
bool InputDispatcher::IsForScene(const Gesture& down) const {
    if (down.finger != sceneFinger) return false;
    std::array<Ref<UIHotArea>, 16> areas;
    const int count =
        UIHotAreaRaycaster::RaycastHotAreaNonAlloc(UIRoot::Instance().Camera(), down.position, areas);
    // The longer side decides: a button of 300 by 70 lets the scene have the finger, a bar of 500
    // by 60 doesn't. With no area at all, the scene gets it.
    return std::none_of(areas.begin(), areas.begin() + count, [](const Ref<UIHotArea>& area) {
        constexpr float minBlockingSize = 400;   // units
        const Vector2 size = area->OwnerRect().Size();
        return std::max(size.x, size.y) > minBlockingSize;
    });
}

// "A finger touches /…/MailPanel/ReplyButton: MailPanel::OnReply"
static void LogTouch(const UIHotArea* hit) {
    std::string touched = hit ? GetPath(hit->Owner()) : "no control";
    const auto* const control = hit ? hit->Owner().Get<UIInteractableComponent>() : nullptr;
    if (control && !control->clickMethod.empty()) touched.append(": ").append(control->clickMethod);
    GameLogging::Error("A finger touches {0}", touched);
}

void InputDispatcher::OnFingerDown(Gesture gesture) {
    const bool isForScene = IsForScene(gesture);
    const Ref<UIHotArea> hit = isForScene ? nullptr : HitByFinger(gesture.position);
    // IsSecondClick() comes first because it also records the press, even one that is for the
    // scene.
    if (IsSecondClick(gesture, hit.get()) && !isForScene) {
        ignoredFinger_ = gesture.finger;
        list_ = hit ? UIHotAreaGroupHelper::FindHotAreaGroupWithMoreInfo(hit->Owner()).responding : nullptr;
        return;
    }
    if (PrefsDataManager::ReadInt(PrefsDefine::DebugInputDispatcher, 0)) LogTouch(hit.get());
    if (!isForScene) {   // players also walk while they write
        UIKeyboard::Instance().OnFingerDown(hit.get());
        UISelectableManager::Instance().SetCurrent(hit.get());
    }
    if (!hit) return TellScene(gesture);
    gesture.target = &hit->Owner();
    uiGestureManager_.OnFingerDown(gesture, *hit);
}

// The second of two quick taps is sent twice: as a double tap, and as another single tap.
void InputDispatcher::OnFingerTap(Gesture gesture) {
    constexpr double doubleTapSeconds = 0.3;
    if (const auto finger = std::size_t(gesture.finger); finger < fingerTouchTime_.size()) {
        const double now = Engine::Get().RealTime();
        // The time is renewed by each tap, so of taps at 1.0, 1.2 and 1.4 s both the second and
        // the third are sent as double taps too.
        if (now - std::exchange(fingerTouchTime_[finger], now) <= doubleTapSeconds) {
            gesture.taps = 2;
            Route(gesture);
        }
    }
    gesture.taps = 1;
    Route(gesture);
}

void InputDispatcher::OnFingerHover(Gesture gesture) {
    if (gesture.phase != GesturePhase::None) return TellScene(gesture);
    const Ref<UIHotArea> hit = FirstHit(gesture.position), previous = std::exchange(hoverPrevious_, hit);
    if (hit == previous) return;
    gesture.phase = GesturePhase::Ended;
    if (previous) uiGestureManager_.OnPointHover(gesture, *previous);
    gesture.phase = GesturePhase::Started;
    if (hit) uiGestureManager_.OnPointHover(gesture, *hit);
}

// Sends the movement of the mouse wheel to the control below the pointer.
void InputDispatcher::TurnWheel() {
    const Input& input = Engine::Get().Input();
    // The axis is a running total: from 5 to 7 is a turn of 2. It is stored even if nothing below
    // the pointer takes the turn, so none is made up for later.
    const float now = input.Axis("MouseWheel"), notches = now - std::exchange(wheelPosition_, now);
    if (notches == 0) return;
    const Ref<UIHotArea> hit = FirstHit(input.PointerPosition());
    for (const SceneObject* object = hit ? &hit->Owner() : nullptr; object; object = object->Parent())
        if (auto* const target = object->Get<IUIWheelEvent>()) return target->Turn(notches);
}
