#include "battle/input/click_gesture.h"
#include "battle/actors/character_director.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/input/events.h"
#include "battle/input/skill_gesture_tips.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/targets/locked_heads.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"

bool SkillGestureClick::OnGesture(const Gesture& gesture, bool onButton) {
    if (gesture.kind == GestureKind::Hover) return OnFingerPointHover(gesture);
    constexpr float drag = 40;   // UI units
    if (gesture.kind == GestureKind::FingerMotion && onButton &&
        (gesture.position - pressPosition_).Length() > drag * UIRoot::Instance().Scale())
        dragged_ = true;
    return SkillGesture::OnGesture(gesture, onButton);
}

bool SkillGestureClick::OnFingerPointHover(const Gesture& gesture) const {
    constexpr int delayMs = 250;   // the player may be about to send the hero there
    SkillGestureExTipsArgs tip{gesture.position, &Skill(), delayMs};
    // The player must see the ground to aim.
    const bool isAiming = SkillInputMgr::Instance().CurrentSkillInput() != nullptr;
    if (gesture.phase == GesturePhase::Started && !isAiming) Raise(BattleEvent::BATTLE_GESTURE_TIP_OPEN, tip);
    if (gesture.phase == GesturePhase::Ended) Raise(BattleEvent::BATTLE_GESTURE_TIP_CLOSE);
    return gesture.phase == GesturePhase::Started || gesture.phase == GesturePhase::Ended;
}

// A portrait counts as its hero.
ActorRef SkillGestureClick::PortraitAtPointer() const {
    for (const LockedHeadData& head : BattleLockedHeadDataMgrNew::Instance().ListData)
        if (head.pointed && head.Visiable && IsSuitableTarget(head.actor().get())) return head.actor();
    return nullptr;
}

// As the camera looks down at an angle, this measures the distance to the visible body, from feet to head. If
// two actors are at the pointer, the one in front is selected.
ActorRef SkillGestureClick::ActorAtPointer(float beside) const {
    if (const ActorRef hero = PortraitAtPointer()) return hero;
    const auto onScreen = BattleCameraHelper::WorldToScreenPoint;
    const Vector2 pointer = Engine::Get().Input().PointerPosition();
    ActorRef pointed;
    std::pair<float, float> nearest{beside, 0};
    Caster().director()->ForEach([&](DynamicCharacter& actor) {
        const CharacterModelData* const body = actor.ModelData();
        if (!body || !IsSuitableTarget(&actor)) return;
        const Vector2 feet = onScreen(actor.Position()),
                      up = onScreen(GetDummyPosition(actor, Dummy_head_0)) - feet, way = pointer - feet;
        const float pixelsPerMeter = (onScreen(actor.Position() + Vector3(1, 0, 0)) - feet).Length(),
                    height = std::max(Dot(up, up), 1.f),   // pixels
            distance = (way - up * std::clamp(Dot(way, up) / height, 0.f, 1.f)).Length() / pixelsPerMeter;
        const std::pair place{std::max(distance - body->Radius, 0.f), feet.y};
        if (place >= nearest) return;
        nearest = place;
        pointed = &actor;
    });
    return pointed;
}

// If the camera follows the aim, the ground would move away under the pointer. Instead, the screen represents
// the skill's range, with the hero at its center.
Vector3 SkillGestureClick::ScreenToSkillRange() const {
    const Vector2 middle = Engine::Get().ScreenSize() / 2;
    Vector2 way = (Engine::Get().Input().PointerPosition() - middle) / std::min(middle.x, middle.y);
    if (way.Length() > 1) way = way.Normalized();
    way = BattleDataManager::Instance().ScreenToMap(way);
    return Caster().Position() + Vector3(way.x, 0, way.y) * Skill().RangeLength;
}

// Limits the aim to the skill's range if it targets a position.
void SkillGestureClick::AimAtPointer() {
    if (Model().ShowRangeType == ESST_CIRCLECAMERA) return SetData(ScreenToSkillRange());
    // A skill with a direction or place is only for the portrait if it was dragged there. With a key, the
    // portrait may just lie where the player points.
    const bool isForPortrait = dragged_ || Model().OperationType == ESOP_TARGET;
    const ActorRef portrait = isForPortrait ? PortraitAtPointer() : nullptr;
    auto ground = portrait ? portrait->Position() : BattleCameraHelper::GroundAtPointer();
    if (!ground) return;
    const Vector3 way = *ground - Caster().Position();
    const float distance = Vector2(way.x, way.z).Length(), range = Skill().RangeLength;
    if (Model().OperationType == ESOP_POSITION && range > 0 && distance > range)
        ground = Caster().Position() + way * (range / distance);
    SetData(*ground);
    constexpr float tolerance = 1.2f;   // meters
    if (Model().OperationType == ESOP_TARGET) SetTarget(ActorAtPointer(tolerance));
}

bool SkillGestureClick::AttackAtPointer() {
    constexpr float tolerance = 0.5f;   // meters; includes weapons and wings
    const ActorRef target = ActorAtPointer(tolerance);
    if (!target) return false;
    SkillInputMgr::Instance().Aim().Do(InTurn(&SkillGestureClick::Attack, target));
    return true;
}

void SkillGestureClick::OnFingerDown(const Gesture& gesture) {
    Raise(BattleEvent::BATTLE_GESTURE_TIP_CLOSE);   // the description would cover the aim
    pressPosition_ = gesture.position;
    OnCommandKeyDown();
}

void SkillGestureClick::OnCommandKeyDown() {
    dragged_ = false;
    if (Model().OperationType == ESOP_POSITION) SetData(Caster());   // the aim starts at the caster
    AimAtPointer();
}

bool SkillGestureClick::OnFingerUp(const Gesture&, bool onButton) {
    if (!NeedsAim()) return OnCommandTriggerSkill();
    if (onButton && !dragged_) return CastWithoutAim();
    if (SkillInputMgr::Instance().DragInSkill)
        Raise(BattleEvent::BATTLE_LOCKEDHEAD_TOUCH_UP);   // the portrait casts the skill
    else
        CastAtPointer();
    return true;
}

bool SkillGestureClick::AimsUntilClick() const {
    return SettingMgr::Instance().CurrentSetting().ESkillCasterMode.Value() != ESkillCasterType::ESCT_Smart;
}

bool SkillGestureClick::OnCommandKeyUp() {
    if (AimsUntilClick()) return CastWithoutAim();
    CastAtPointer();
    return true;
}

bool SkillGestureClick::CastWithoutAim() {
    if (Skill().SkillID.Value() != SkillDefine::SKILL_Talent_Discipline) return false;
    SmartTriggerSkill();
    return true;
}

// Skills with a target use the actor at the pointer; if there is none, the best target is chosen.
void SkillGestureClick::CastAtPointer() {
    AimAtPointer();
    const bool aimed =
        Model().OperationType == ESOP_TARGET ? bool(target_) : bool(BattleCameraHelper::GroundAtPointer());
    if (!aimed) return SmartTriggerSkill();
    if (target_) ChangeCurrentTarget(Caster(), target_);
    NotifyGuide(EGT_None);
    Input().TriggerSkill();
}
