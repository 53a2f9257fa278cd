/*
 * Makes an actor react to hits and measures them. Both controllers listen for damage events and
 * skip healing and hits on other actors. One passes the hit on to the animator; the other adds it
 * up and copies the sums to the training model in OnUpdate. Each hit restarts a five-second timer,
 * and when that runs out the count is cleared and the display hidden.
 */
#include "battle/lessons/wood_hero_controllers.h"
#include "battle/actors/character_helper.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/view/battle_camera_model.h"

namespace Event = LevelEventDefine;

// Negative values are healing.
static bool IsDamageTo(const ActorDamageArgs& args, const DynamicCharacter& actor) {
    // A hit with power 0 still counts: it can start a count or keep one going.
    return args.defender == actor.InstanceID() && args.power >= 0;
}

void HeroBeHitAnimatorController::OnEnable() {
    Listen<&HeroBeHitAnimatorController::OnActorDamage>(Event::ELE_ACTOR_DAMAGE);
}

void HeroBeHitAnimatorController::OnActorDamage(const ActorDamageArgs& args) {
    if (!IsDamageTo(args, Actor())) return;
    const auto tell = [&](ActorStateAnimatorArgs motion) {
        Actor().RaiseEvent(Event::ELE_ACTOR_SKILL_MOTION_INFO, motion);
    };
    tell({.action = AnimatorStateAction::SetTrigger, .paramName = "SK_SKILL_3_0_0_SK_CP"});
    const DynamicCharacter* const attacker = Director().GetDynamicCharacter(args.attacker);
    // Without an attacker the sway is still triggered, only with no new direction.
    if (!attacker) return;
    tell({.action = AnimatorStateAction::SetInteger,
          .paramName = "skill03state",
          .paramInteger = int(DirectionTo(Actor(), attacker->Position()))});
}

void HeroHurtStatisticsController::OnEnable() {
    Listen<&HeroHurtStatisticsController::OnActorDamage>(Event::ELE_ACTOR_DAMAGE);
    if (timer_.IsRunning()) Show(true);
}

void HeroHurtStatisticsController::OnDisabled() {
    if (timer_.IsRunning()) Show(false);
}

void HeroHurtStatisticsController::Show(bool show) const {
    BattleTrainingHelper::Notification(BattleTrainingAction::HURTUI, Actor().InstanceID(), show);
}

void HeroHurtStatisticsController::OnActorDamage(const ActorDamageArgs& args) {
    if (!IsDamageTo(args, Actor())) return;
    constexpr int timeoutMs = 5000;
    wasHurt_ = true;
    // 0 means that no count has begun, so later hits leave the start alone.
    if (!startTime_) startTime_ = timer_.Now();
    timer_.OnStop();
    timer_.OnStart(timeoutMs, bind<&HeroHurtStatisticsController::OnTime>(this));
    RenderUI();   // positions it before it becomes visible
    Show(true);
    timeLong_ = int((timer_.Now() - startTime_) / 1000);
    Model().time.SetValue(timeLong_);
    total_ += args.power;
    // Damage of another type goes into the total only, so the three parts can add up to less.
    if (args.type == DamageType_Normal) physics_ += args.power;
    if (args.type == DamageType_RealDamage) real_ += args.power;
    if (args.type == DamageType_Magic) magic_ += args.power;
}

void HeroHurtStatisticsController::OnUpdate(float elapse) {
    // The timer goes first. If it runs out here, OnTime clears the sums and the return below keeps
    // the zeros out of the model, which holds the last result until the next hit.
    timer_.OnUpdate(elapse);
    if (!wasHurt_) return;
    BattleTrainingModel& model = Model();
    model.total.SetValue(total_);
    model.physics.SetValue(physics_);
    model.real.SetValue(real_);
    model.magic.SetValue(magic_);
    // Whole seconds and whole numbers: 175 damage in 2 seconds gives 87. Within the first second
    // timeLong_ is 0, and the average is set to 0 to avoid dividing by it.
    model.average.SetValue(timeLong_ ? total_ / timeLong_ : 0);
    if (ClusterRenderManager* const drawer = ClusterRenderManager::Instance())
        drawer->AddRenderUI(this, *this);
}

void HeroHurtStatisticsController::RenderUI() {
    const Vector3 middle = GetDummyPosition(Actor(), Dummy_middle_0);
    // A zero vector is taken to mean that no position was found; the display then stays where it
    // was.
    if (middle == Vector3()) return;
    const Vector2 place = BattleCameraHelper::WorldToUIScreenPoint(middle);
    Model().uiPosition_X.SetValue(place.x);
    Model().uiPosition_Y.SetValue(place.y);
}

void HeroHurtStatisticsController::OnTime() {
    wasHurt_ = false;
    startTime_ = total_ = physics_ = real_ = magic_ = 0;
    Show(false);
}
