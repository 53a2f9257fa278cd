/*
 * Reactions to an animator entering and leaving a state, applied to the actor that Context()
 * returns; without an actor they do nothing. Most work as a pair, where the exit takes back what
 * the entry did. SwitchSeatStateBehaviour is the one that has to remember something in between:
 * the rider's old seat and its place there.
 */
#include "battle/unused/actor_state_behaviours.h"
#include "base/fields.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_model.h"
#include <random>

namespace Event = LevelEventDefine;

FIELDS(ActionStateMachineBehaviour, FIELD(name), FIELD(idState))
FIELDS_ON(CasualStateMachineBehaviour_Pet, CasualStateMachineBehaviour, FIELD(triggerName_random))
FIELDS(ChangeActorAlphaForMatName, FIELD(name), FIELD(matName))
FIELDS(RaiseEventStateBehaviour, FIELD(name), FIELD(motionState))
FIELDS(SwitchSeatStateBehaviour, FIELD(name), FIELD(bone), FIELD(RelativePosition), FIELD(RelativeRotation))

static std::minstd_rand& RandomEngine() {
    // Seeded once, at the first call, and then shared by all pets.
    static std::minstd_rand random(std::random_device{}());
    return random;
}

void ActionStateMachineBehaviour::OnStateEnter(Animator&) {
    if (DynamicCharacter* const actor = Context())
        CreateSkillState(*actor, idState, actor->InstanceID(), GameMsg::MsgState::acition_off, 0);
}

// Sends the counterpart of OnStateEnter() for the same idState, so the state is switched on again.
void ActionStateMachineBehaviour::OnStateExit(Animator&) {
    if (DynamicCharacter* const actor = Context())
        CreateSkillState(*actor, idState, actor->InstanceID(), GameMsg::MsgState::acition_on, 0);
}

void CasualStateMachineBehaviour_Pet::OnCasualTime(int) {
    DynamicCharacter* const actor = Context();
    if (!actor) return;
    // The random number, from 0 to 99, is sent before the trigger, so that it is already set when
    // the animation starts.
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
        // Entering adds 1 to the alpha, so 1 becomes 2. Leaving sets it to 1 instead of
        // subtracting, whatever the value was before.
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
    // The animator may belong to a different character than the stored one, and Rider() below
    // depends on the context.
    if (DynamicCharacter* const actor = AnimatorMgr::Instance().GetCharacter(animator); actor != Context())
        SetContext(actor);
    SceneObject* const rider = Rider();
    // A rider is found just when there is a context with a model, so Context() can't be null here.
    const RoleModelBase* const model = rider ? Context()->RoleModel() : nullptr;
    if (!model || !model->Dummys()) return;
    // Must be saved before SetParent(), which replaces the seat that OnStateExit() returns the
    // rider to.
    savedTrans_ = {rider->Parent(), rider->Position(), rider->Rotation()};
    rider->SetParent(&model->Dummys()->GetDummyTransform(bone));
    rider->SetPosition(RelativePosition);
    rider->SetRotation(Quaternion::Euler(RelativeRotation));
}

void SwitchSeatStateBehaviour::OnStateExit(Animator&) {
    SceneObject* const rider = Rider();
    // The seat is empty if the entry moved nobody or if it no longer exists; the rider then stays
    // where it is.
    if (!rider || !savedTrans_.SeatBone) return;
    rider->SetParent(savedTrans_.SeatBone.get());
    rider->SetPosition(savedTrans_.relativePos);
    rider->SetRotation(savedTrans_.relativeRot);
    // Forgets the old seat, so that another exit without an entry moves nothing.
    savedTrans_ = {};
}
