#include "battle/control/hero_skill_behaviour_controller.h"
#include "battle/actors/charactor_helper.h"
#include "battle/actors/models/role_model.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "core/events/battle.h"
#include "core/events/level.h"
#include "core/events/ui_event_manager.h"

using Id = LevelEventDefine;

void HeroSkillBehaviourController::OnInit() {
    if (Actor().Is(EROLE_HEROS | EROLE_BUILDING | EROLE_PET_RIDER)) SetOptimize(OptimizeType::None);
}
void HeroSkillBehaviourController::OnEnable() {
    Listen<&HeroSkillBehaviourController::_OnSkillMaster>(Id::ELE_SKILL_MASTER);
    Listen<&HeroSkillBehaviourController::_OnSkillDamage>(Id::ELE_SKILL_DAMAGE);
    Listen<&HeroSkillBehaviourController::_OnActorAlive>(Id::ELE_ACTOR_ALIVE);
}
bool HeroSkillBehaviourController::IsShown(int always) const {
    return Actor().Is(always) || Actor().ScreenVisible.Value();
}

void HeroSkillBehaviourController::_OnSkillMaster(SkillMasterArgs& args) {
    if (!IsShown(EROLE_HEROS | EROLE_PET_RIDER)) return;
    const auto skill = ActorSkillHelper::GetSkill(Actor(), args.id);
    if (skill == nullptr) return;
    args.type = skill->Type;
    if (args.stage == SK_CP && args.type == SK_ATTACK)
        skill->SkillRandomNum = RefreshSkillRandomNum(args.skill_0_random);
    args.skill_0_random = skill->SkillRandomNum;

    DynamicCharactor* const target =
        args.targetList.empty() ? nullptr : Director().GetDynamicCharactor(args.targetList[0].id);
    if (!target) return;
    if (skill->Model().OprationType == ESOP_TARGET) {
        args.pos = target->Position();
        if (args.type == SK_ATTACK) OnAttackingTarget(args, *target);
    }
    static constexpr int turning = EROLE_SOLIDERS | EROLE_BEAST | EROLE_SUMMON_BOOM;
    if (args.stage == SK_CP && Actor().Is(turning)) TurnTo(target->Position());
}
// Attacks go through these animations; the server may ask for a special one.
int HeroSkillBehaviourController::RefreshSkillRandomNum(int param) {
    static constexpr int numbers[] = {16, 80, 48, 64, 32, 96};
    if (param) return 200;
    return numbers[std::exchange(m_skillRandomIndex_, (m_skillRandomIndex_ + 1) % int(std::size(numbers)))];
}
void HeroSkillBehaviourController::OnAttackingTarget(const SkillMasterArgs& args, DynamicCharactor& target) {
    if (Actor().IsPlayerHero() && target.Is(EROLE_HEROS) && args.stage == SK_CP)
        UIEventManager::Instance().RaiseUIEvent(BattleEvent::BATTLE_ATTACK_SEND, &target);
}
void HeroSkillBehaviourController::TurnTo(const Vector3& place) {
    const Vector3 way = place - Actor().Position();
    if (way.x * way.x + way.z * way.z <= 1e-5f) return;   // at its own place it keeps its face
    RTSMoveArgs args{.face = std::atan2(way.z, way.x)};
    Actor().RaiseEvent(Id::ELE_ACTOR_FACE, EventArg::Record(args));
}

void HeroSkillBehaviourController::_OnSkillDamage(const SkillDamageArgs& args) {
    const Ref<DynamicCharactor> actor = Context();
    for (const SkillDamageArgs::TargetInfo& hit : args.targetList)
        if (const Ref<DynamicCharactor> target = Director().GetDynamicCharactor(hit.id)) {
            ActorDamageArgs damage{actor->InstanceID(), args.id, target->InstanceID(), hit.power,
                                   hit.life,            hit.type, hit.effect};
            target->RaiseEvent(Id::ELE_ACTOR_DAMAGE, EventArg::Record(damage));
        }
}
void HeroSkillBehaviourController::_OnActorAlive() {
    if (IsShown(EROLE_HEROS)) RefreshTransform(Actor());
}
