/*
 * Turns casts, hits, deaths and revivals of an actor into requests to play a behavior tree. They
 * all end in StartSkill, which looks up the tree's path and raises a global event with the skill's
 * data, or does nothing without a path. A hit is first passed on to each victim, even if the
 * attacker itself isn't shown. The number that picks an attack's animation is kept in the skill,
 * so that later stages of the cast reuse it.
 */
#include "battle/control/hero_skill_behaviour_controller.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/models/role_model.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/actors/skills/skill_behaviour_data.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/input/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/rooms/room_mgr.h"
#include <random>

namespace Event = LevelEventDefine;

void HeroSkillBehaviourController::OnInit() {
    if (Actor().Is(EROLE_HEROS | EROLE_BUILDING | EROLE_PET_RIDER)) SetOptimize(OptimizeType::None);
}

void HeroSkillBehaviourController::OnEnable() {
    Listen<&HeroSkillBehaviourController::OnSkillMaster>(Event::ELE_SKILL_MASTER);
    Listen<&HeroSkillBehaviourController::OnSkillHit>(Event::ELE_SKILL_DAMAGE);
    Listen<&HeroSkillBehaviourController::OnActorDied>(Event::ELE_ACTOR_DEATH);
    Listen<&HeroSkillBehaviourController::OnActorRevived>(Event::ELE_ACTOR_ALIVE);
}

bool HeroSkillBehaviourController::IsShown(int alwaysShown) const {
    // The argument is a mask of roles that are shown even off screen; others must be visible.
    return Actor().Is(alwaysShown) || Actor().ScreenVisible.Value();
}

void HeroSkillBehaviourController::OnSkillMaster(const SkillMasterArgs& cast) {
    if (!IsShown(EROLE_HEROS | EROLE_PET_RIDER)) return;
    const auto skill = ActorSkillHelper::GetSkill(Actor(), cast.id);
    if (!skill) return;
    // Works on a copy, because the type, number and position are adjusted below while the event's
    // arguments stay unchanged.
    SkillMasterArgs args = cast;
    args.type = skill->Type;
    // A new number is drawn just when an attack begins. Drawing one at each stage would switch the
    // animation in the middle of a cast.
    if (args.stage == SK_CP && args.type == SK_ATTACK)
        skill->SkillRandomNum = NextRandomNumber(args.skill_0_random);
    args.skill_0_random = skill->SkillRandomNum;

    // Only the first target counts for position and facing. It may be gone already, hence the
    // checks for null below.
    const Ref<DynamicCharacter> target =
        args.targetList.empty() ? nullptr : Director().GetDynamicCharacter(args.targetList[0].id);
    if (target && skill->Model().OperationType == ESOP_TARGET) {
        // The target may have moved since the message was sent, so its current position is used.
        args.pos = target->Position();
        if (args.type == SK_ATTACK) OnAttackingTarget(args, *target);
    }
    static constexpr int turningRoles = EROLE_SOLIDERS | EROLE_BEAST | EROLE_SUMMON_BOOM;
    // Turns at the start of the cast, not again at its later stages.
    if (target && args.stage == SK_CP && Actor().Is(turningRoles)) TurnTo(target->Position());
    // Must precede StartSkill, or it would also stop what that starts for the failed stage.
    if (args.stage == SK_FAIL) StopSkill(args);
    StartSkill(args);
}

// Attacks cycle through these animations; the server may request a special one.
int HeroSkillBehaviourController::NextRandomNumber(int requested) {
    static constexpr int numbers[] = {16, 80, 48, 64, 32, 96};
    // A requested animation doesn't advance the cycle.
    if (requested) return 200;
    // Returns the current entry and then moves on: 16, 80 and so on up to 96, after which the
    // index wraps from 5 to 0.
    return numbers[std::exchange(randomIndex_, (randomIndex_ + 1) % int(std::size(numbers)))];
}

void HeroSkillBehaviourController::OnAttackingTarget(const SkillMasterArgs& args, DynamicCharacter& target) {
    // Told once per attack, at its start, and only for the player's own hero against another hero.
    if (Actor().IsPlayerHero() && target.Is(EROLE_HEROS) && args.stage == SK_CP)
        Raise(BattleEvent::BATTLE_ATTACK_SEND, &target);
}

void HeroSkillBehaviourController::TurnTo(const Vector3& place) {
    const Vector3 way = place - Actor().Position();
    // Height is ignored, as the actor turns only around its vertical axis. The limit applies to
    // the squared distance, so it means about 0.003 units.
    if (way.x * way.x + way.z * way.z <= 1e-5f) return;   // no direction at its own position
    // The angle runs from x towards z: a place straight along x gives 0, one along z gives half of
    // pi.
    RTSMoveArgs args{.face = std::atan2(way.z, way.x)};
    Actor().RaiseEvent(Event::ELE_ACTOR_FACE, args);
}

// In this mode all numbers are a thousand times larger.
static int ShownPower(int power) {
    // Zero stays zero, or the random part would show damage for a hit that did none.
    if (!power || !IsFireMatch(MobaRoom::RoomMgr::Instance().CurRoomType())) return power;
    // Static, so that successive hits continue one sequence instead of each starting with the same
    // number.
    static std::minstd_rand random;
    // A power of 30 shows as 29,000 to 30,999.
    return power * 1000 + std::uniform_int_distribution(-1000, 999)(random);
}

void HeroSkillBehaviourController::OnSkillHit(const SkillDamageArgs& args) {
    // Keeps the actor usable until the end, even if a victim's reaction removes it from the
    // battle.
    const Ref<DynamicCharacter> actor = Context();
    for (const SkillDamageArgs::TargetInfo& hit : args.targetList)
        if (const Ref<DynamicCharacter> target = Director().GetDynamicCharacter(hit.id)) {
            // Only the shown power is scaled; the life goes on unchanged, so the victim's real
            // life isn't affected. Victims that no longer exist are skipped.
            ActorDamageArgs damage{.attacker = actor->InstanceID(),
                                   .id = args.id,
                                   .defender = target->InstanceID(),
                                   .power = ShownPower(hit.power),
                                   .life = hit.life,
                                   .type = hit.type,
                                   .effect = hit.effect};
            target->RaiseEvent(Event::ELE_ACTOR_DAMAGE, damage);
        }
    // The actor may have lost its director during the loop. Then there is nothing left to show,
    // but the victims have been told.
    if (!actor->director() || !IsShown(EROLE_HEROS)) return;
    // One request covers all victims, with the attacker's position and the full target list.
    SkillMasterArgs shown{.actor = args.actor,
                          .id = args.id,
                          .type = ActorSkillHelper::GetSkillTypeByID(*actor, args.id),
                          .stage = SK_DAMAGE,
                          .pos = actor->Position(),
                          .fromActor = args.actor,
                          .targetList = args.targetList};
    StartSkill(shown);
}

void HeroSkillBehaviourController::OnActorDied() { StartLifeSkill(SkillDefine::SKILL_DEATH, SK_DEATH); }

void HeroSkillBehaviourController::OnActorRevived() {
    if (!IsShown(EROLE_HEROS)) return;
    // Done before the effect starts, so that it plays on an actor whose transform is up to date.
    RefreshTransform(Actor());
    StartLifeSkill(SkillDefine::SKILL_ALIVE, SK_ALIVE);
}

void HeroSkillBehaviourController::StartLifeSkill(int skill, SkillType type) {
    // The actor is both the caster and the source, and there are no targets.
    const int actor = Actor().InstanceID();
    StartSkill({.actor = actor,
                .id = skill,
                .type = type,
                .stage = SK_CP,
                .pos = Actor().Position(),
                .fromActor = actor});
}

void HeroSkillBehaviourController::StartSkill(const SkillMasterArgs& args) {
    ActorReactableArgs start{.ActorID = args.actor, .path = GetMasterBehaviorPath(args.id)};
    if (start.path.empty()) return;
    const auto data = make<SkillBehaviourData>();
    // Copies just the part inherited from SkillMasterArgs; the root skill is added separately.
    static_cast<SkillMasterArgs&>(*data) = args;
    data->rootSkill = ActorSkillHelper::GetRootSkillID(Actor(), args.id);
    start.data = data;
    // Raised globally with the actor as sender, not on the actor like the events handled above.
    GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_REACTABLE, &Actor(), start);
}

// Stops everything that the actor currently shows, including on others.
void HeroSkillBehaviourController::StopSkill(const SkillMasterArgs& args) {
    // Names no skill, as it applies to the actor as a whole.
    ActorReactableArgs stop{.ActorID = args.actor, .action = ActorReactableArgs::StopReactable};
    GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_REACTABLE, &Actor(), stop);
}

std::string HeroSkillBehaviourController::GetMasterBehaviorPath(int skillID) const {
    // The actor's own skill takes precedence. An unknown skill or an empty path falls through to
    // the common table, and if that has no entry either, the empty result keeps StartSkill from
    // raising anything.
    if (const auto skill = ActorSkillHelper::GetSkill(Actor(), skillID))
        if (const std::string& path = skill->GetBehaviorPath(skillID); !path.empty()) return path;
    const SkillReactable* const common = SkillSkinReactableMgr::Instance().GetCommonSkillReactable(skillID);
    return common ? common->ExternalBehaviorTreePath : "";
}
