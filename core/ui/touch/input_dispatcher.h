#pragma once
#include "core/app/keyboard_event.h"
#include "core/mono_singleton.h"
#include "core/ui/touch/engine_key_detector.h"
#include "core/ui/touch/ui_gesture_manager.h"
#include "core/ui/touch/world_raycaster.h"

// Receives all gestures, and passes each to the control under the finger, or to the scene if there is none.
// Gamepad input is sent as battle events.
class InputDispatcher : public MonoSingleton<InputDispatcher> {
public:
    HAS_FIELDS;
    bool DisableMoveGesture = false;   // drops the gestures of moving and dragging fingers
    int sceneFinger = -1;   // a finger that controls the scene even where a control covers it; -1: none

    // Gestures that no control has handled; SceneUniverseMgr passes them to the scene.
    Multicast<const Gesture&> ToScene;
    WorldRaycaster rayCaster;   // finds the target of these gestures

    // Passes the meaning of a key in a battle to the scene.
    static void OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent);

    void Init() override;
    void EveryFrame() override;
    void EveryFrameLate() override;
    void Clear() { uiGestureManager_.Clear(); }   // called when another scene starts
    bool Ignores(int finger) const { return ignoredFinger_ == finger; }
    void ForgetPressed(const SceneObject& list);   // controls below `list` stand for something else now
    // Whether it was also the last one pressed. This call makes it the last one.
    bool WasPressed(const GameUI::UIHotArea& area) { return std::exchange(pressed_, &area).get() == &area; }

private:
    void OnGesture(const Gesture& gesture);
    void Route(const Gesture& gesture);   // to the controls first, then to the scene
    void TellScene(Gesture gesture);
    void OnFingerDown(Gesture gesture);
    bool IsForScene(const Gesture& down) const;
    bool IsSecondClick(const Gesture& down, const GameUI::UIHotArea* hit);
    void OnFingerTap(Gesture gesture);
    void OnFingerHover(Gesture gesture);
    void TurnWheel();
    Ref<GameUI::UIHotArea> FirstHit(const Vector2& screenPoint);

    EngineKeyDetector keyDetector_;
    GameUI::UIGestureManager uiGestureManager_;
    std::array<double, 5> fingerTouchTime_{};   // time of each finger's last tap
    Ref<GameUI::UIHotArea> hoverPrevious_;
    Weak<GameUI::UIHotArea> pressed_;   // the area that was touched last, and where
    Vector2 pressPosition_;
    int ignoredFinger_ = -1;         // until it is lifted or drags a list
    Weak<GameUI::UIHotArea> list_;   // the list that it may drag
    float wheelPosition_ = 0;        // how far the mouse wheel has been turned in total
};
