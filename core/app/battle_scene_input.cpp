/*
 * Routes a battle scene's gestures, keys and gamepad input to skills, camera and events. A
 * player's gesture goes to the skill input first, and the view gets only what that leaves; a
 * spectator's drag goes straight to the camera. Both move it through one helper, which announces
 * the camera mode before it passes on the movement.
 */
#include "core/app/battle_scene_input.h"
#include "core/app/events.h"
#include "core/app/ports.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_root.h"

namespace {
constexpr float deadDragSpeed = 0.02f;

void MoveCamera(eCameraMode mode, const Vector2& move, bool reversal) {
    Raise(BattleEvent::Battle_Set_CameraMode, mode);
    // The same speed on any screen size.
    Ports::BattleCameraHelper::OnMoveCamera(move / UIRoot::Instance().Scale(), reversal);
}
}   // namespace

bool NormalBattleSceneInput::OnGesture(const Gesture& gesture) {
    if (Ports::SkillInputMgr::OnGesture(gesture)) return true;
    const auto dead = [] { return Ports::BattleDataManager::IsActivePlayerDead(); };
    switch (gesture.kind) {
    // Raises the event but returns false, so the touch still counts as unused.
    case GestureKind::FingerDown: Raise(BattleEvent::BATTLE_FINGER_DOWN_EMPTY); return false;
    case GestureKind::Tap:
        if (dead() && !Ports::BattleMinimapDataMgr::IsEnlargeMinimap())
            Raise(BattleEvent::Battle_Change_View);
        // A tap counts as used even if the hero lives or the minimap is enlarged and nothing was
        // raised.
        return true;
    case GestureKind::Drag:
        if (!dead()) return false;
        // A drag of 100 becomes 2 here; at a UI scale of 2 the camera helper gets 1.
        MoveCamera(eCameraMode::DeadMode, gesture.move * deadDragSpeed, true);
        return true;
    default: return false;
    }
}
bool NormalBattleSceneInput::OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis,
                                               float angle) {
    return Ports::SkillInputMgr::OnGamepadJoystick(index, axis, angle);
}
bool NormalBattleSceneInput::OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) {
    return Ports::SkillInputMgr::OnKey(keyCode, keyEvent);
}

bool WatchBattleSceneInput::OnGesture(const Gesture& gesture) {
    if (gesture.kind != GestureKind::Drag) return false;
    MoveCamera(eCameraMode::MoveCameraMode,
               gesture.move * SettingMgr::Instance().CurrentSetting().CameraDragMoveSpeed.Value(), false);
    return true;
}
