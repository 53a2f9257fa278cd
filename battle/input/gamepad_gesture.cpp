/*
 * Turns the stick's position into a gradual aim while a skill's button is held. A press resets the
 * aim, searches for a first target and takes in the stick's current position. Later pushes only
 * store the requested aim in endJoystick_, and the per-frame Update moves curJoystick_ towards it
 * and passes the result on as skill data. A release casts with that aim, unless it counts as a
 * tap.
 */
#include "battle/input/gamepad_gesture.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/frame_steps.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/touch/engine_key_detector.h"
#include <cmath>

void SkillGestureGamepad::OnCommandKeyDown() {
    isAimMoving_ = true;
    aimed_ = false;
    interval_ = 0;
    stick_ = {};
    curJoystick_ = endJoystick_ = {};
    SetTarget(nullptr);
    JoystickSetData({});
    SmartSearchPreSelectTarget();
    if (Model().OperationType == ESOP_POSITION && Skill().IsInAttackRange(Caster().PreSelectTarget.get())) {
        // The stick continues from the current aim.
        const Vector3 way = (Data().Position - Caster().Position()) / Skill().LevelModel->RangeLength;
        // With a range of 4 and a target 3 meters to the right, the axis starts at (0.75, 0), so
        // the aim begins at the target and not at the hero.
        curJoystick_.Axis = {way.x, way.z};
        // While no axis is requested, SmoothUpdate now returns early and leaves the aim on the
        // target.
        isAimMoving_ = false;
    }
    // It may have been pushed before the button, and not have moved since.
    const Vector2 axis = EngineKeyDetector::Stick(GamepadEvent::PadJoystickIndex::RightJoystick);
    Push(axis, EngineKeyDetector::StickAngle(axis));
}

bool SkillGestureGamepad::OnCommandKeyUp() {
    if (IsTap() || !NeedsAim()) return OnCommandTriggerSkill();
    TriggerAimed();
    return true;
}

bool SkillGestureGamepad::OnGamepadJoystick(GamepadEvent::PadJoystickIndex, const Vector2& axis,
                                            float angle) {
    if (Input().Show()) Push(axis, angle);
    return false;
}

void SkillGestureGamepad::Push(const Vector2& axis, float angle) {
    stick_ = axis;
    if (IsTap()) return;
    isAimMoving_ = true;
    // An angle of -1 means no direction; endJoystick_ then keeps the last request.
    aimed_ = angle != -1;
    if (aimed_) endJoystick_ = {BattleDataManager::Instance().ScreenToMap(axis), angle};
}

// Approaches the stick's direction in steps that get smaller; rotation per frame is limited.
void SkillGestureGamepad::SmoothUpdate() {
    const SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    const float sensitivity = settings.JoystickSensitivity.Value(),
                maxTurn = settings.RotateSpeed.Value() * FrameSteps();
    const auto& [axis, angle] = endJoystick_;
    if (!isAimMoving_ && axis == Vector2()) return;
    const Vector2 way = axis - curJoystick_.Axis;
    const float distance = way.Length();
    // Snapping to the goal also keeps the division below away from a distance of zero.
    if (distance <= 0.08f) {
        face_ = axis;
    } else {
        // With a sensitivity of 1, a distance of 0.1 gives a step of 0.045, and 0.5 gives 0.082.
        const float step = distance <= sensitivity * 0.06f   ? 0.02f
                           : distance <= sensitivity * 0.09f ? 0.03f
                           : distance <= sensitivity * 0.13f ? 0.045f
                                                             : 0.082f;
        face_ = curJoystick_.Axis + way * (std::min(sensitivity * step * FrameSteps(), distance) / distance);
    }
    // From 350 to 10 degrees this is +20, not -340.
    const float turn = std::remainder(angle - curJoystick_.Angle, 360.f),   // the shorter way
        newAngle = std::abs(turn) <= maxTurn ? angle : curJoystick_.Angle + std::copysign(maxTurn, turn);
    curJoystick_ = {face_, std::fmod(newAngle + 360, 360.f)};
    SetAxis(face_, newAngle);
    const float range = Skill().LevelModel->RangeLength;
    JoystickSetData(Caster().Position() + Vector3(face_.x, 0, face_.y) * range);
}

void SkillGestureGamepad::Update() {
    if (InCenterArea()) return SmartSearchPreSelectTarget();
    SmoothUpdate();   // also while the hero keeps walking
    // interval_ restarts at 0 with each press, so the first call already searches and a brief push
    // finds a target.
    if (Model().OperationType == ESOP_TARGET && interval_++ % 3 == 0) SetTarget(AutoSelectTarget());
}
