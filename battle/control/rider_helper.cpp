#include "battle/control/rider_helper.h"
#include "battle/actors/charactor_helper.h"
#include "battle/actors/models/common_model_mgr.h"
#include "battle/actors/models/role_skin.h"
#include "lobby/players/summoner.h"

// ---- Bodies

bool CharactorSkinHelper::ChangeModel(DynamicCharactor& actor, int modelID) {
    return Polymorph(actor, actor.CurSkin->GetModel(modelID));
}
bool CharactorSkinHelper::Polymorph(DynamicCharactor& actor, const Ref<RoleModelBase>& model) {
    if (!model) return false;
    if (actor.RoleModel() != model.get()) {
        OnActorModelVisible(actor, false);
        actor.CurSkin->Polymorph(model);
    }
    model->SetContext(&actor);
    actor.OnEngineObjectChange(model->engineObject());
    return true;
}
void CharactorSkinHelper::ResetModel(DynamicCharactor& actor) {
    OnActorModelVisible(actor, false);
    CommonModelMgr::Instance().RecycleModel(actor.CurSkin->curModel());
    actor.CurSkin->RevertModel();
    actor.OnEngineObjectChange(actor.graphic());
    TriggerResetMotion(actor);
}
void CharactorSkinHelper::TriggerResetMotion(DynamicCharactor& actor) {
    const RoleModelBase* const model = actor.RoleModel();
    if (model && model->MotionMachine()) model->MotionMachine()->OnTrigger("ResetMotion");
}

void CharactorSkinHelper::Mount(DynamicCharactor& actor, int modelID, DummyType bone,
                                const Vector3& relativePos, const Quaternion& relativeRot) {
    if (!actor.CurSkin) return;
    const Ref<RoleModelBase> carrier = actor.CurSkin->AddModel(modelID), rider = actor.CurSkin->curModel();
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
void CharactorSkinHelper::UnMount(DynamicCharactor& actor, int modelID) {
    const auto& models = actor.CurSkin->ModelList();
    const auto found =
        std::ranges::find_if(models, [=](const auto& model) { return model->ModelID() == modelID; });
    const Ref<RoleModelBase> carrier = found == models.end() ? nullptr : *found;
    const Ref<RoleModelBase> rider = carrier ? carrier->Driver : nullptr;
    if (!rider) return;
    rider->UnMount();
    carrier->Driver = nullptr;
    carrier->Show(false);
    actor.CurSkin->DelModel(carrier);
    carrier->OnModelMotionEvent(Motion_UNMOUNT);
    carrier->SetShaderList(carrier->initShaderFlag());
    CommonModelMgr::Instance().RecycleModelUnlimit(carrier);
    if (actor.CurSkin->curModel() == carrier) {
        actor.CurSkin->SetcurModel(rider);
        rider->SetPosition(actor.Position());
        actor.OnEngineObjectChange(actor.graphic());
    }
    TriggerResetMotion(actor);
}

// ---- Riders

void DynamicCharactorRiderExtension::CopyValueTo(DynamicCharactor& actor, DynamicCharactor& other) {
    other.SetFRotation(actor.FRotation());
    other.SetPosition(actor.Position());
    other.SetRotation(actor.Rotation());
    other.GestureType.SetValue(actor.GestureType.Value());
    other.IsGestureGreyed = actor.IsGestureGreyed;
    other.FOWVisibleCause = actor.FOWVisibleCause;
    other.ActorName.SetValue(actor.ActorName.Value());
    other.AutoRun = actor.AutoRun;
    actor.DynamicData.CopyValueTo(other.DynamicData);
    actor.State.CopyValueTo(other.State);
    other.AmbientState.SetValue(actor.AmbientState.Value());
    other.CurrentTarget.SetValue(actor.CurrentTarget.Value());
    other.LastHitTarget.SetValue(actor.LastHitTarget.Value());
    other.PreSelectTarget = actor.PreSelectTarget;
    other.Alive.SetValue(actor.Alive.Value());
    other.Visiable.SetValue(actor.Visiable.Value());
    other.Team = actor.Team;
    other.SetShaderFlags(actor.ShaderFlags());
    other.BackLight.SetValue(actor.BackLight.Value());
    other.SetAlpha(actor.Alpha());
    other.FlowLightInfo = actor.FlowLightInfo;
    other.SetFlowLight(actor.FlowLight());
    other.bHaste = actor.bHaste;
    other.HasteInfo = actor.HasteInfo;
    other.Moving.SetValue(actor.Moving.Value());
    other.IsMotionPause.SetValue(actor.IsMotionPause.Value());
    other.DeathMoment = actor.DeathMoment;
    other.AttackID = actor.AttackID;
    other.LastAttackTime = actor.LastAttackTime;
    CopyItemSkillTypeValue(other, actor);
    other.Owner = actor.Owner;
    for (const int child : actor.Childs()) other.AddChild(child);
    other.CopyID(actor);
}
void DynamicCharactorRiderExtension::CopyItemSkillTypeValue(DynamicCharactor& actor,
                                                            const DynamicCharactor& other) {
    for (std::size_t i = 0; i < std::min(actor.ItemSkills.size(), other.ItemSkills.size()); ++i)
        actor.ItemSkills[i] = other.ItemSkills[i];
}
int DynamicCharactorRiderExtension::GetHeroRelateID(const DynamicCharactor& actor) {
    const int rider = actor.StaticData().RiderRelateRiderID;
    return rider ? rider : actor.StaticData().RoleID;
}
