#pragma once
#include "core/mono_singleton.h"
#include "core/ui/touch/ui_gesture_manager.h"
#include "core/ui/touch/world_raycaster.h"

// Where all that fingers do arrives: each gesture goes to the control under the finger, and to the scene when
// there is none.
// TODO(battle/input): the keys and sticks of gamepads, and OnKey.
class InputDispatcher : public MonoSingleton<InputDispatcher> {
public:
    HAS_FIELDS;
    bool DisableMoveGesture = false;   // nobody is told of moving and dragging fingers

    Multicast<const Gesture&> ToScene;   // what no control took; SceneUniverseMgr hands it to the scene
    WorldRaycaster rayCaster;            // finds what that is for

    void Init() override;
    void Clear() { uiGestureManager_.Clear(); }   // when another scene starts

private:
    void OnGesture(const Gesture& gesture);
    void Route(const Gesture& gesture);   // to the controls first, then to the scene
    void TellScene(Gesture gesture);
    void OnFingerDown(Gesture gesture);
    void OnFingerTap(Gesture gesture);
    void OnFingerHover(Gesture gesture);
    Ref<GameUI::UIHotArea> FirstHit(const Vector2& screenPoint);

    GameUI::UIGestureManager uiGestureManager_;
    std::array<double, 5> fingerTouchTime_{};   // of each finger's last tap
    Ref<GameUI::UIHotArea> hoverPrevious_;
};
