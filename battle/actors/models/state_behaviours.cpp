#include "battle/actors/models/state_behaviours.h"
#include "base/fields.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_model.h"
#include "engine/template.h"
#include <random>

namespace Event = LevelEventDefine;

FIELDS(ActionStateMachineBehaviour, FIELD(name), FIELD(idState))
FIELDS(MotionSpeedStateMachineBehaviour, FIELD(name), FIELD(BaseSpeed), FIELD(Scale))
FIELDS_ON(AttackSpeed, MotionSpeedStateMachineBehaviour, FIELD_AS("SpeedRate", SpeedRate.keys))
FIELDS_ON(MoveSpeed, MotionSpeedStateMachineBehaviour, FIELD_AS("SpeedRate", SpeedRate.keys))
FIELDS(CasualStateMachineBehaviour, FIELD(name), FIELD(triggerName), FIELD_AS("isFirst", isFirst_))
FIELDS_ON(CasualStateMachineBehaviour_Pet, CasualStateMachineBehaviour, FIELD(triggerName_random))
FIELDS(ChangeActorAlphaForMatName, FIELD(name), FIELD(matName))
FIELDS(RaiseEventStateBehaviour, FIELD(name), FIELD(motionState))
FIELDS(SwitchSeatStateBehaviour, FIELD(name), FIELD(bone), FIELD(RelativePosition), FIELD(RelativeRotation))

void RegisterStateBehaviours() {
    RegisterComponents<ActionStateMachineBehaviour, MotionSpeedStateMachineBehaviour, AttackSpeed, MoveSpeed,
                       CasualStateMachineBehaviour, CasualStateMachineBehaviour_Pet,
                       ChangeActorAlphaForMatName, RaiseEventStateBehaviour, SwitchSeatStateBehaviour>();
}

void ActionStateMachineBehaviour::OnStateEnter(Animator&) {
    if (DynamicCharacter* const actor = Context())
        CreateSkillState(*actor, idState, actor->InstanceID(), GameMsg::MsgState::acition_off, 0);
}

void ActionStateMachineBehaviour::OnStateExit(Animator&) {
    if (DynamicCharacter* const actor = Context())
        CreateSkillState(*actor, idState, actor->InstanceID(), GameMsg::MsgState::acition_on, 0);
}

void AttackSpeed::OnSetContext(DynamicCharacter& actor) {
    MotionSpeedStateMachineBehaviour::OnSetContext(actor);
    for (const int type : {HERO_CURR_ATK_SPEED_IBS, HERO_BASE_ATK_SPEED})
        actor.DynamicData.AddDataChangeListener(type, this);
}

void AttackSpeed::OnRemoveContext(DynamicCharacter& actor) {
    for (const int type : {HERO_CURR_ATK_SPEED_IBS, HERO_BASE_ATK_SPEED})
        actor.DynamicData.RemoveDataChangeListener(type, this);
}

void AttackSpeed::OnDataChange(int, int, int) {
    const DynamicCharacter* const actor = Context();
    const std::optional<int> base = actor ? actor->DynamicData.GetValue(HERO_BASE_ATK_SPEED) : std::nullopt,
                             bonus =
                                 actor ? actor->DynamicData.GetValue(HERO_CURR_ATK_SPEED_IBS) : std::nullopt;
    if (base && bonus && *base >= 1) Scale = SpeedRate(AnimationSpeed::AttacksPerSecond(*base, *bonus));
}

void MoveSpeed::OnSetContext(DynamicCharacter& actor) {
    MotionSpeedStateMachineBehaviour::OnSetContext(actor);
    actor.DynamicData.AddDataChangeListener(HERO_CURR_MOVE_SPEED, this);
}

void MoveSpeed::OnRemoveContext(DynamicCharacter& actor) {
    actor.DynamicData.RemoveDataChangeListener(HERO_CURR_MOVE_SPEED, this);
}

void MoveSpeed::OnDataChange(int, int value, int) {
    if (value > 0) Scale = SpeedRate(float(value));   // 0 would look like a paused animation
}

void CasualStateMachineBehaviour::OnSetContext(DynamicCharacter& actor) {
    RemoveTimer();
    actor.AddEventListener(Event::ELE_ACTOR_CHARACTER_FSM,
                           bind<&CasualStateMachineBehaviour::ResetFSMState>(this));
}

void CasualStateMachineBehaviour::OnRemoveContext(DynamicCharacter& actor) {
    RemoveTimer();
    actor.RemoveEventListener(Event::ELE_ACTOR_CHARACTER_FSM,
                              bind<&CasualStateMachineBehaviour::ResetFSMState>(this));
}

static std::minstd_rand& RandomEngine() {
    static std::minstd_rand random(std::random_device{}());
    return random;
}

void CasualStateMachineBehaviour::SetCasualTimer() {
    using Define = MotionDefine;
    RemoveTimer();
    const int delay =
        std::exchange(isFirst_, false)
            ? Define::StartTime
            : std::uniform_int_distribution(Define::RandomMinTime, Define::RandomMaxTime - 1)(RandomEngine());
    if (const DynamicCharacter* const actor = Context(); actor && actor->Core)
        casualTimer_ =
            actor->Core->Timer().AddTimer(delay, bind<&CasualStateMachineBehaviour::OnCasualTime>(this));
}

void CasualStateMachineBehaviour::RemoveTimer() {
    const DynamicCharacter* const actor = Context();
    if (!casualTimer_ || !actor || !actor->Core) return;
    actor->Core->Timer().RemoveTimer(casualTimer_);
    casualTimer_ = nullptr;
}

void CasualStateMachineBehaviour::OnCasualTime(int) {
    casualTimer_ = nullptr;
    DynamicCharacter* const actor = Context();
    if (!actor) return;
    if (!actor->Alive.Value()) return;
    ActorMotionArgs args{ActorMotionArgs::Trigger, triggerName};
    actor->RaiseEvent(Event::ELE_ACTOR_MOTION, args);
}

void CasualStateMachineBehaviour_Pet::OnCasualTime(int) {
    DynamicCharacter* const actor = Context();
    if (!actor) return;
    ActorMotionArgs which{ActorMotionArgs::SetRandom, triggerName_random,
                          std::uniform_int_distribution(0, 99)(RandomEngine())};
    actor->RaiseEvent(Event::ELE_ACTOR_MOTION, which);
    ActorMotionArgs args{ActorMotionArgs::Trigger, triggerName};
    actor->RaiseEvent(Event::ELE_ACTOR_MOTION, args);
}

void ChangeActorAlphaForMatName::Change(float more) {
    const DynamicCharacter* const actor = Context();
    const RoleModelBase* const model = actor ? actor->RoleModel() : nullptr;
    if (!model || !model->Dummys()) return;
    for (const Weak<MeshRenderer>& renderer : model->Dummys()->PartRenderers) {
        if (!renderer) continue;
        for (const Ref<Material>& material : renderer->materials)
            if (material && material->ShaderName().find(matName) != std::string::npos)
                material->Set("_Alpha", more > 0 ? material->Get<float>("_Alpha") + more : 1.f);
    }
}

void RaiseEventStateBehaviour::RaiseStateEvent(ActorMotionStateArgs::ActorMotionStateAction action) {
    if (DynamicCharacter* const actor = Context())
        RaiseMotionState(*actor, {.action = action, .state = motionState});
}

SceneObject* SwitchSeatStateBehaviour::Rider() const {
    const DynamicCharacter* const actor = Context();
    const RoleModelBase* const model = actor ? actor->RoleModel() : nullptr;
    SceneObject* const rider = model && model->Driver ? model->Driver->engineObject() : nullptr;
    return rider && rider->Parent() ? rider : nullptr;
}

void SwitchSeatStateBehaviour::OnStateEnter(Animator& animator) {
    if (DynamicCharacter* const actor = AnimatorMgr::Instance().GetCharacter(animator); actor != Context())
        SetContext(actor);
    SceneObject* const rider = Rider();
    const RoleModelBase* const model = rider ? Context()->RoleModel() : nullptr;
    if (!model || !model->Dummys()) return;
    savedTrans_ = {rider->Parent(), rider->Position(), rider->Rotation()};
    rider->SetParent(&model->Dummys()->GetDummyTransform(bone));
    rider->SetPosition(RelativePosition);
    rider->SetRotation(Quaternion::Euler(RelativeRotation));
}

void SwitchSeatStateBehaviour::OnStateExit(Animator&) {
    SceneObject* const rider = Rider();
    if (!rider || !savedTrans_.SeatBone) return;
    rider->SetParent(savedTrans_.SeatBone.get());
    rider->SetPosition(savedTrans_.relativePos);
    rider->SetRotation(savedTrans_.relativeRot);
    savedTrans_ = {};
}
