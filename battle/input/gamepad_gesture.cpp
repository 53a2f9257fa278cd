#include "battle/input/gamepad_gesture.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/frame_steps.h"
#include "core/settings/setting_mgr.h"
#include <cmath>

void SkillGestureGamepad::OnCommandKeyDown() {
    bKeyDown_ = bMoveState_ = true;
    aimed_ = false;
    stick_ = {};
    CurJoyStruct_ = EndJoyStruct_ = {};
    SetTarget(nullptr);
    JoystickSetData({});
    SmartSearchPreSelectTarget();
    Input().SetShow(true);
    if (Model().OperationType != ESOP_POSITION || !Skill().IsInAttackRange(Caster().PreSelectTarget.get()))
        return;
    // The stick continues from the current aim.
    const Vector3 way = (Data().Position - Caster().Position()) / Skill().LevelModel->RangeLength;
    CurJoyStruct_.Axis = {way.x, way.z};
    bMoveState_ = false;
}
void SkillGestureGamepad::OnCommandKeyUp() {
    if (!std::exchange(bKeyDown_, false) || !Input().Show()) return;
    if (IsTap() || Model().OperationType == ESOP_INST)
        SmartTriggerSkill();
    else
        TriggerAimed();
    Input().SetShow(false);
}

bool SkillGestureGamepad::OnGamepadJoystick(GamepadEvent::PadJoystickIndex, const Vector2& axis,
                                            float angle) {
    if (!bKeyDown_) return false;
    stick_ = axis;
    if (IsTap()) return false;
    bMoveState_ = true;
    aimed_ = angle != -1;
    if (!aimed_) return false;
    EndJoyStruct_ = {BattleDataManager::Instance().PlayerTeam.Value() == TeamA ? -axis : axis, angle};
    return false;
}

// Approaches the stick's direction in steps that get smaller; rotation per frame is limited.
void SkillGestureGamepad::SmoothUpdate() {
    const SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    const float quick = settings.JoystickSensitivity.Value(),
                turn = settings.RotateSpeed.Value() * FrameSteps();
    const auto& [axis, angle] = EndJoyStruct_;
    if (!bMoveState_ && axis == Vector2()) return;
    const Vector2 way = axis - CurJoyStruct_.Axis;
    const float distance = way.Length();
    if (distance <= 0.08f) {
        face_ = axis;
    } else {
        const float step = distance <= quick * 0.06f   ? 0.02f
                           : distance <= quick * 0.09f ? 0.03f
                           : distance <= quick * 0.13f ? 0.045f
                                                       : 0.082f;
        face_ = CurJoyStruct_.Axis + way * (std::min(quick * step * FrameSteps(), distance) / distance);
    }
    const float round = std::remainder(angle - CurJoyStruct_.Angle, 360.f),   // the shorter way
        now = std::abs(round) <= turn ? angle : CurJoyStruct_.Angle + std::copysign(turn, round);
    CurJoyStruct_ = {face_, std::fmod(now + 360, 360.f)};
    SetAxis(face_, now);
    const float range = Skill().LevelModel->RangeLength;
    JoystickSetData(Caster().Position() + Vector3(face_.x, 0, face_.y) * range);
}
void SkillGestureGamepad::Update() {
    if (!bKeyDown_) return;
    if (InCenterArea()) return SmartSearchPreSelectTarget();
    SmoothUpdate();   // also while the hero keeps walking
    if (Model().OperationType == ESOP_TARGET && interval_++ % 3 == 0) SetTarget(AutoSelectTarget());
}
