#include "battle/input/skill_input_mgr.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/input/skill_input_kinds.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/view/battle_camera_model.h"
#include "core/settings/setting_mgr.h"

Ref<SkillInput> SkillInputMgr::CreateSkillInput(const HeroSkillModel& skill, CoreUtil& core) {
    const SkillInputKind* const kind = SkillInputKind::Find(SkillInputKind::OperatorTypeOf(skill.Model()));
    if (!kind) {
        GameLogging::Error("Skill {0} has an unknown aiming mode", skill.Model().ID);
        return nullptr;
    }
    const auto input = make<SkillInput>(*kind, core);
    input->SetEnable(true);
    skillInputs_.push_back(input);
    return input;
}

void SkillInputMgr::RecycleSkillInput(const Ref<SkillInput>& input) {
    if (!input) return;
    input->Clear();
    std::erase(skillInputs_, input);
}

void SkillInputMgr::SetCurrentSkillInput(SkillInput* input) {
    if (input == CurrentSkillInput()) return;
    if (const Ref<SkillInput> last = CurrentSkillInput()) last->SetShow(false);
    current_ = input;
    CurrentSkillChange.SetValue(!CurrentSkillChange.Value());
}

template <class Is> SkillInput* SkillInputMgr::Find(Is is) const {
    for (const Ref<SkillInput>& input : skillInputs_)
        if (input->Context() && is(*input->Context())) return input.get();
    return nullptr;
}

SkillInput* SkillInputMgr::FindSkillByID(int rootID) const {
    return Find([&](const HeroSkillModel& skill) { return skill.RootID == rootID; });
}

SkillInput* SkillInputMgr::FindSkillType(SkillType type) const {
    return Find([&](const HeroSkillModel& skill) { return skill.Type == type; });
}

template <class Tell> bool SkillInputMgr::NotifyAll(Tell tell) {
    bool used = false;
    for (const Ref<SkillInput>& input : std::vector(skillInputs_)) used |= tell(*input);
    return used;
}

bool SkillInputMgr::OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) {
    return NotifyAll([&](SkillInput& input) { return input.OnKey(keyCode, keyEvent); });
}

bool SkillInputMgr::OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis,
                                      float angle) {
    return NotifyAll([&](SkillInput& input) { return input.OnGamepadJoystick(index, axis, angle); });
}

bool SkillInputMgr::OnGesture(const Gesture& gesture) {
    if (SettingMgr::Instance().CurrentSetting().OperatorMode.Value() != ESkillInputType::ESIT_Click)
        return false;
    const bool isRightClick = gesture.kind == GestureKind::FingerDown && gesture.finger == 1,
               isLeftClick = gesture.kind == GestureKind::Tap && gesture.finger == 0;
    if (const Ref<SkillInput> input = CurrentSkillInput(); input && !(isRightClick && input->FinishTap()))
        return input->Enable() && input->OnGesture(gesture, false);
    // Both mouse buttons attack the actor at the pointer; if there is none, the right one moves the hero.
    if (isRightClick && MinimapHelper::InRect(gesture.position)) {
        WalkTo(MinimapHelper::ScreenToWorld(gesture.position));
        return true;
    }
    const Ref<SkillInput> attack = isRightClick || isLeftClick ? FindSkillType(SK_ATTACK) : nullptr;
    if (attack && attack->AttackAtPointer()) return isRightClick;
    if (const auto ground = isRightClick ? BattleCameraHelper::GroundAtPointer() : std::nullopt)
        WalkTo(*ground);
    return isRightClick;
}

void SkillInputMgr::Update() {
    if (const Ref<SkillInput> input = CurrentSkillInput(); input && input->Enable()) input->Update();
}

void SkillInputMgr::Dispose() {
    for (const Ref<SkillInput>& input : std::exchange(skillInputs_, {})) input->Clear();
    TSingleton::Dispose();
}
