/*
 * Gives an actor another model, or sets its model on a carrier, and then reports the resulting
 * engine object to the actor. The skin's current model is the shared state: mounting makes the
 * carrier current, and unmounting finds the rider again through the carrier's Driver.
 */
#include "battle/actors/character_skin_helper.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/models/common_model_mgr.h"
#include "battle/actors/models/role_skin.h"

bool CharacterSkinHelper::ChangeModel(DynamicCharacter& actor, int modelID) {
    return Polymorph(actor, actor.CurSkin->GetModel(modelID));
}

// A null model leaves the actor untouched. If the model is already the current one, the swap is
// skipped, but its context and engine object are still set again.
bool CharacterSkinHelper::Polymorph(DynamicCharacter& actor, const Ref<RoleModelBase>& model) {
    if (!model) return false;
    if (actor.RoleModel() != model.get()) {
        OnActorModelVisible(actor, false);
        actor.CurSkin->Polymorph(model);
    }
    model->SetContext(&actor);
    actor.OnEngineObjectChange(model->engineObject());
    return true;
}

void CharacterSkinHelper::ResetModel(DynamicCharacter& actor) {
    OnActorModelVisible(actor, false);
    // Recycled before RevertModel, while curModel() still names the temporary model.
    CommonModelMgr::Instance().RecycleModel(actor.CurSkin->curModel());
    actor.CurSkin->RevertModel();
    actor.OnEngineObjectChange(actor.graphic());
    TriggerResetMotion(actor);
}

void CharacterSkinHelper::TriggerResetMotion(DynamicCharacter& actor) {
    const RoleModelBase* const model = actor.RoleModel();
    if (model && model->MotionMachine()) model->MotionMachine()->OnTrigger("ResetMotion");
}

void CharacterSkinHelper::Mount(DynamicCharacter& actor, int modelID, DummyType bone,
                                const Vector3& relativePos, const Quaternion& relativeRot) {
    if (!actor.CurSkin) return;
    const Ref<RoleModelBase> carrier = actor.CurSkin->AddModel(modelID), rider = actor.CurSkin->curModel();
    // Mounting the current model again would make it ride itself, so that changes nothing here.
    if (!carrier || !rider || carrier == rider) return;
    carrier->Enable = true;
    rider->UnMount();
    carrier->Show(true);
    RoleModelHelper::SetTintColor(*carrier, 0);
    carrier->SetContext(&actor);
    rider->Mount(*carrier, bone, relativePos, relativeRot);
    if (carrier->MotionMachine()) carrier->MotionMachine()->SetContext(&actor);
    carrier->SetPosition(actor.Position());
    actor.CurSkin->SetcurModel(carrier);
    actor.OnEngineObjectChange(actor.graphic());
}

void CharacterSkinHelper::UnMount(DynamicCharacter& actor, int modelID) {
    const auto& models = actor.CurSkin->ModelList();
    const auto found =
        std::ranges::find_if(models, [=](const auto& model) { return model->ModelID() == modelID; });
    // These Refs hold carrier and rider while the steps below clear Driver and take the carrier
    // out of the skin's list.
    const Ref<RoleModelBase> carrier = found == models.end() ? nullptr : *found;
    const Ref<RoleModelBase> rider = carrier ? carrier->Driver : nullptr;
    if (!rider) return;
    rider->UnMount();
    carrier->Driver = nullptr;
    carrier->Show(false);
    actor.CurSkin->DelModel(carrier);
    carrier->OnModelMotionEvent(Motion_UNMOUNT);
    carrier->SetShaderList(carrier->initShaderFlag());
    CommonModelMgr::Instance().RecycleModelUnlimited(carrier);
    // If another model has become current since mounting, it stays; only the motion reset below
    // still runs.
    if (actor.CurSkin->curModel() == carrier) {
        actor.CurSkin->SetcurModel(rider);
        rider->SetPosition(actor.Position());
        actor.OnEngineObjectChange(actor.graphic());
    }
    TriggerResetMotion(actor);
}
