#pragma once
#include "core/app/keyboard_event.h"
#include "core/mono_singleton.h"
#include "core/ui/touch/engine_key_detector.h"
#include "core/ui/touch/ui_gesture_manager.h"
#include "core/ui/touch/world_raycaster.h"

// Where all that fingers do arrives: each gesture goes to the control under the finger, and to the scene when
// there is none. Gamepads are battle events.
class InputDispatcher : public MonoSingleton<InputDispatcher> {
public:
    HAS_FIELDS;
    bool DisableMoveGesture = false;   // nobody is told of moving and dragging fingers
    int sceneFinger = -1;              // is for the scene, also where a control stands over that; -1: none is

    Multicast<const Gesture&> ToScene;   // what no control took; SceneUniverseMgr hands it to the scene
    WorldRaycaster rayCaster;            // finds what that is for

    // What a key means in a battle, for the scene.
    static void OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent);

    void Init() override;
    void EveryFrame() override;
    void EveryFrameLate() override;
    void Clear() { uiGestureManager_.Clear(); }   // when another scene starts
    bool Ignores(int finger) const { return ignored_ == finger; }
    void ChangesIn(const SceneObject& list);   // what a control there stands for is another thing now
    // Whether it is still what was pressed last; from now on it is.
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
    std::array<double, 5> fingerTouchTime_{};   // of each finger's last tap
    Ref<GameUI::UIHotArea> hoverPrevious_;
    Weak<GameUI::UIHotArea> pressed_;   // on which a finger came down last, and where
    Vector2 pressedAt_;
    int ignored_ = -1;               // a finger, until it is lifted or drags a list
    Weak<GameUI::UIHotArea> list_;   // that it may drag
    float wheel_ = 0;                // of the mouse, how far it was turned so far
};
