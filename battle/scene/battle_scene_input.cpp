/*
 * Turns gestures, keys and gamepad input into skills, camera moves and changes of view. For a
 * player, SkillInputMgr is asked first, and a gesture it does not take is used here, mostly once
 * the hero is dead. For a spectator a drag moves the camera and the rest is left alone. Both kinds
 * of drag end in MoveCamera, with their own mode, speed and direction.
 */
#include "battle/scene/battle_scene_input.h"
#include "base/game_time.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/ui_root.h"

namespace {
constexpr float deadDragSpeed = 0.02f;

// The mode is set before the move, so the move is made in the right one. A drag of 100 by a dead
// player gives 100 * 0.02 = 2, and at a UI scale of 2 the camera gets 1.
void MoveCamera(eCameraMode mode, const Vector2& move, bool reversal) {
    Raise(BattleEvent::Battle_Set_CameraMode, mode);
    // The same speed on any screen size.
    BattleCameraHelper::OnMoveCamera(move / UIRoot::Instance().Scale(), reversal);
}

bool IsDead() {
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    // No hero yet counts as not dead.
    return hero && !hero->Alive.Value();
}

// Whoever fights by clicks still clicks for a moment when the hero has fallen.
bool IsStillClicking() {
    constexpr int reactionMs = 1500;
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    const bool usesMouse = InputDispatcher::Instance().sceneFinger != -1;
    return usesMouse && Clocks::Battle().Pass(hero->DeathMoment) < reactionMs;
}
}   // namespace

bool NormalBattleSceneInput::OnGesture(const Gesture& gesture) {
    // The right mouse button sends the hero, also where a skill's button is: then the description of that
    // skill would be in the way.
    const bool isOrder = gesture.finger == InputDispatcher::Instance().sceneFinger;
    // Has to come before the skill input, which may take the gesture and end the method.
    if (isOrder && gesture.kind == GestureKind::FingerDown) Raise(BattleEvent::BATTLE_GESTURE_TIP_CLOSE);
    if (SkillInputMgr::Instance().OnGesture(gesture)) return true;
    switch (gesture.kind) {
    case GestureKind::FingerDown: Raise(BattleEvent::BATTLE_FINGER_DOWN_EMPTY); return false;
    case GestureKind::Tap:
        // The tap is reported as handled even when one of these conditions keeps the view from
        // changing.
        if (IsDead() && !isOrder && !IsStillClicking() &&
            !BattleMinimapDataMgr::Instance().IsEnlargeMinimap())
            Raise(BattleEvent::Battle_Change_View);
        return true;
    case GestureKind::Drag:
        // While the hero lives, a drag that no skill has taken stays unhandled and the camera is
        // not moved.
        if (!IsDead()) return false;
        MoveCamera(eCameraMode::DeadMode, gesture.move * deadDragSpeed, true);
        return true;
    default: return false;
    }
}

bool NormalBattleSceneInput::OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis,
                                               float angle) {
    return SkillInputMgr::Instance().OnGamepadJoystick(index, axis, angle);
}

bool NormalBattleSceneInput::OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) {
    return SkillInputMgr::Instance().OnKey(keyCode, keyEvent);
}

bool WatchBattleSceneInput::OnGesture(const Gesture& gesture) {
    if (gesture.kind != GestureKind::Drag) return false;
    MoveCamera(eCameraMode::MoveCameraMode,
               gesture.move * SettingMgr::Instance().CurrentSetting().CameraDragMoveSpeed.Value(), false);
    return true;
}
