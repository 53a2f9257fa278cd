/*
 * Owns the inputs of the skill buttons and distributes keys, sticks, clicks and frame updates to
 * them. Keys and sticks reach each input, while a click on the battlefield goes either to the
 * input being aimed or to Order, which attacks or walks. aim_ holds the current input, and the
 * functions here ask it anew instead of keeping a copy. clickedFor_ ties a left press to the aim
 * it began with until the button is released.
 */
#include "battle/input/skill_input_mgr.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/input/skill_input_kinds.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/view/battle_camera_model.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"

// PlayerAim receives a function, not a time, so it can read the clock whenever it needs to.
SkillInputMgr::SkillInputMgr() : aim_([] { return Engine::Get().RealTime(); }) {}

Ref<SkillInput> SkillInputMgr::CreateSkillInput(const HeroSkillModel& skill) {
    const SkillInputKind* const kind = SkillInputKind::Find(SkillInputKind::OperatorTypeOf(skill.Model()));
    if (!kind) {
        GameLogging::Error("Skill {0} has an unknown aiming mode", skill.Model().ID);
        return nullptr;
    }
    const auto input = make<SkillInput>(*kind);
    // This lasts only until SetContext, which overwrites it with the skill's CanUse().
    input->SetEnable(true);
    skillInputs_.push_back(input);
    return input;
}

void SkillInputMgr::RecycleSkillInput(const Ref<SkillInput>& input) {
    if (!input) return;
    // Anyone who still holds the input keeps one without skill and view.
    input->Clear();
    std::erase(skillInputs_, input);
}

void SkillInputMgr::DropAim() {
    // Cancelling comes first, while the input is still current, so that it hides its parts and
    // raises SET_Cancel.
    if (const Ref<SkillInput> aimed = CurrentSkillInput()) aimed->CancelSkill();
    aim_.Drop();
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
    // Works on a copy, because a cast may add or remove inputs during the loop. `|=` doesn't
    // short-circuit, so each input is told even after one has used the event.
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
    const Ref<SkillInput> aimed = CurrentSkillInput();
    const bool isPress = gesture.kind == GestureKind::FingerDown;
    const bool isForAim = aimed && !aim_.IsJustPressed();
    // During an aim the right button cancels and is used up here; otherwise Order would also send
    // the hero walking.
    if (isPress && gesture.finger == 1 && isForAim) {
        aimed->CancelSkill();
        return true;
    }
    // If skill A is aimed at the press, motion and release go to A. If B has replaced A by then,
    // they are ignored and don't reach B.
    if (isPress && gesture.finger == 0) clickedFor_ = isForAim ? aimed.get() : nullptr;
    if (gesture.finger != 0 || !clickedFor_) return Order(gesture);
    const bool isForThisAim = clickedFor_.get() == aimed.get();
    if (gesture.kind == GestureKind::FingerUp) clickedFor_ = {};
    return isForThisAim && aimed->OnGesture(gesture, false);
}

// Both mouse buttons attack the actor at the pointer; if there is none, the right one moves the hero.
bool SkillInputMgr::Order(const Gesture& click) {
    if (click.kind != GestureKind::FingerDown || click.finger > 1) return false;
    const bool isRightClick = click.finger == 1;
    const auto walkTo = [this](const Vector3& place) { aim_.Do([=] { WalkTo(place); }); };
    const Ref<SkillInput> attack = FindSkillType(SK_ATTACK);
    // The minimap comes before the attack, so a right click on it doesn't hit an actor behind it.
    if (isRightClick && MinimapHelper::InRect(click.position)) {
        walkTo(MinimapHelper::ScreenToWorld(click.position));
    } else if (!attack || !attack->AttackAtPointer()) {
        if (const auto ground = isRightClick ? BattleCameraHelper::GroundAtPointer() : std::nullopt)
            walkTo(*ground);
    }
    return isRightClick;
}

void SkillInputMgr::Update() {
    // This may change the current input, so that is read afterwards.
    aim_.Update();
    if (const Ref<SkillInput> input = CurrentSkillInput(); input && input->Enable()) input->Update();
}

void SkillInputMgr::Dispose() {
    // The list is emptied first, so calls made during Clear can't alter the one being walked.
    for (const Ref<SkillInput>& input : std::exchange(skillInputs_, {})) input->Clear();
    TSingleton::Dispose();
}
