/*
 * Turns the moves of a skill button's joystick into the direction, position or target that the
 * skill is cast with. OnFingerDown sets everything back to an unaimed start. OnMove marks the aim
 * as manual and, unless portraits choose the target, keeps it in face_ and the skill data. Update
 * picks a target from these, and OnFingerUp casts, cancels or leaves the release to the base
 * class. While aimed_ is false, Update searches as for a tap.
 */
#include "battle/input/joystick_gesture.h"
#include "battle/actors/character_director.h"
#include "battle/actors/character_helper.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"

using namespace GameUI;

SkillGestureJoystick::SkillGestureJoystick(SkillInput& input) : SkillGesture(input) {
    if (Joystick* const stick = Stick())
        stick->OnMove.Add(listening_.bind<&SkillGestureJoystick::OnMove>(this));
}

Joystick* SkillGestureJoystick::Stick() const { return Input().View ? Input().View->Joystick() : nullptr; }

bool SkillGestureJoystick::InCenterArea() const {
    const Joystick* const stick = Stick();
    return stick && stick->InVirtualArea();
}

bool SkillGestureJoystick::UseLockedHead() const {
    return Model().OperationType == ESOP_TARGET && Model().EnemyMask &&   // allies have no portraits there
           SettingMgr::Instance().CurrentSetting().TargetLockMode.Value() == ETargetLockType::TargetLockHead;
}

// ---- Aiming

std::optional<Vector3> SkillGestureJoystick::GetPoint(const Vector2& axis) const {
    // A full push of length 1 reaches the whole range: with a RangeLength of 8, an axis of (0.5,
    // 0) puts the point 4 units along x. The axis's y becomes z, since the ground is the x-z
    // plane.
    const Vector2 way = axis * Skill().LevelModel->RangeLength;
    Vector3 from = Caster().Position();
    if (Model().OperationType == ESOP_RANGE_TARGET) {
        const ESkillShowType shown = Model().ShowRangeType;
        if (shown != ESST_NONE && shown != ESST_CROSS && shown != ESST_WALL) return std::nullopt;
        from = BattleCameraHelper::BufferedPosition();   // the position that the player looks at
    }
    return from + Vector3(way.x, 0, way.y);
}

void SkillGestureJoystick::JoystickSetData(const Vector3& point) {
    switch (Model().OperationType) {
    case ESOP_DIR:
    case ESOP_POSITION: return IsTap() ? SetData(Caster()) : SetData(point);
    case ESOP_TARGET: {
        // The point isn't used here, only the angle, in degrees: 90 gives the direction (0, 0, 1).
        const float angle = ToRadians(Data().Angle);
        Data().Direction = {std::cos(angle), 0, std::sin(angle)};
        return;
    }
    default: return SetData(point);
    }
}

void SkillGestureJoystick::OnMove(Vector2 axis, float angle) {
    if (!Input().Caster()) return;
    if (UseLockedHead()) {
        // Once set, the flag survives a return to the middle, until the finger is lifted or the
        // next one comes down.
        aimed_ |= !InCenterArea();
        return;
    }
    if (IsTap() || angle == -1) return;
    aimed_ = true;
    axis = BattleDataManager::Instance().ScreenToMap(axis);
    // The aim moves faster than the thumb, and reaches the full range before the stick does.
    face_ = axis.Normalized() * std::pow(std::clamp(axis.Length() * 1.2f, 0.f, 1.f), 0.8f);
    // An axis of length 0.5 gives 0.6 to the power of 0.8, about 0.66; from about 0.83 on, the
    // length is 1.
    SetAxis(face_, angle);
    JoystickSetData(GetPoint(face_).value_or(Vector3()));
}

// ---- Targets

bool SkillGestureJoystick::CanTarget(const DynamicCharacter& actor) const {
    // One mask decides for both sides: a nonzero EnemyMask admits only actors that aren't allies,
    // a zero one only allies that match TeamMask. The caster is excluded either way.
    const bool targetsEnemies = Model().EnemyMask != 0;
    return CanSelect(actor) && &actor != &Caster() &&
           actor.Is(targetsEnemies ? Model().EnemyMask : Model().TeamMask) &&
           actor.IsAlly() != targetsEnemies && Skill().IsInAttackRange(&actor) &&
           Skill().SelectTargetStateExist(actor);
}

// Heroes have priority, then soldiers and buildings, then creatures; among equals, the one closest to the
// stick's direction.
ActorRef SkillGestureJoystick::AutoSelectTarget() const {
    static constexpr int ranks[] = {EROLE_HEROS, EROLE_SOLIDERS | EROLE_BUILDING | EROLE_SUMMON_BOOM,
                                    EROLE_BEAST};
    struct Best {
        ActorRef actor;
        float cosine = 0.70710678f;   // within 45 degrees
    } best[std::size(ranks)];
    // With both vectors at length 1, their dot product is the cosine of the angle between them, so
    // larger means closer to the stick: 30 degrees give 0.87 and beat 40 degrees with 0.77.
    const Vector2 face = face_.Normalized();
    Caster().director()->ForEach([&](DynamicCharacter& actor) {
        const auto rank = std::ranges::find_if(ranks, [&](int roles) { return actor.Is(roles); });
        if (rank == std::end(ranks) || !CanTarget(actor)) return;
        const Vector3 way = actor.Position() - Caster().Position();
        const Vector2 to = Vector2(way.x, way.z).Normalized();
        const float cosine = face.x * to.x + face.y * to.y;
        if (Best& found = best[rank - ranks]; cosine > found.cosine) found = {&actor, cosine};
    });
    // Ranks count before angles: a hero 40 degrees off wins over a creature straight ahead.
    for (const Best& found : best)
        if (found.actor) return found.actor;
    return nullptr;
}

// The allied tower or ward that is closest to the position.
ActorRef SkillGestureJoystick::AutoRangeSelectTarget() const {
    ActorRef nearest;
    // RangeAngle serves as the search radius here. It shrinks to the distance of each nearer
    // actor, and height doesn't count.
    float distance = Skill().LevelModel->RangeAngle;
    Caster().director()->ForEach(EROLE_TOWER | EROLE_EYE | EROLE_EYE_TRUE, [&](DynamicCharacter& actor) {
        if (!actor.IsAlly() || !Skill().SelectTargetStateExist(actor)) return;
        const Vector3 way = actor.Position() - Data().Position;
        if (const float newDistance = Vector2(way.x, way.z).Length(); newDistance < distance) {
            distance = newDistance;
            nearest = &actor;
        }
    });
    return nearest;
}

void SkillGestureJoystick::Update() {
    if (!aimed_) return SmartSearchPreSelectTarget();
    if (interval_++ % 3) return;
    if (Model().OperationType == ESOP_TARGET && !UseLockedHead()) {
        SetTarget(AutoSelectTarget());
    } else if (Model().OperationType == ESOP_RANGE_TARGET) {
        SetTarget(AutoRangeSelectTarget());
        Data().Target = target_;
    }
}

// ---- Touches

void SkillGestureJoystick::OnFingerDown(const Gesture& gesture) {
    // Must come before JoystickSetData, which asks IsTap and would otherwise treat the new touch
    // as still aimed.
    aimed_ = false;
    interval_ = 0;
    SetAxis({}, 0);
    JoystickSetData(Model().OperationType == ESOP_RANGE_TARGET ? GetPoint({}).value_or(Vector3())
                                                               : Vector3());
    SetTarget(nullptr);
    Data().FingerID = gesture.finger;
    Data().TouchPosition = gesture.position;
    SkillGesture::OnFingerDown(gesture);
}

bool SkillGestureJoystick::OnFingerUp(const Gesture& gesture, bool onButton) {
    if (Joystick* const stick = Stick(); stick && !aimed_) {   // maybe a quick flick
        stick->CatchUp(gesture.position);
        // interval_ is still 0 here, so this Update searches at once, and the cast below can use
        // what it finds.
        if (aimed_) Update();
    }
    const ESkillOperationType operation = Model().OperationType;
    if (operation != ESOP_TARGET) {
        Raise(BattleEvent::BATTLE_LOCKEDHEAD_OTHERSKILLUSERED);
    } else if (NeedsAim() && SkillInputMgr::Instance().DragInSkill) {
        Raise(BattleEvent::BATTLE_LOCKEDHEAD_TOUCH_UP);   // the portrait casts the skill
        return true;
    }
    if (IsTap() && operation != ESOP_RANGE_TARGET) return SkillGesture::OnFingerUp(gesture, onButton);
    if (IsTap() && target_) return true;
    TriggerAimed();
    aimed_ = false;
    return true;
}

// Directions and positions are already in the skill data from the last OnMove, so these skills
// just trigger. The others need the target that Update left in target_, and are cancelled without
// one.
void SkillGestureJoystick::TriggerAimed() {
    switch (Model().OperationType) {
    case ESOP_DIR:
    case ESOP_POSITION: Input().TriggerSkill(); break;
    case ESOP_TARGET:
    case ESOP_RANGE_TARGET:
        if (target_) {
            ChangeCurrentTarget(Caster(), target_);
            Input().TriggerSkill();
        } else {
            CancelForNoTarget();
        }
        break;
    default: break;
    }
}
