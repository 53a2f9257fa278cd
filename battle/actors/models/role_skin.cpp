/*
 * Keeps the models of one skin and passes the actor, shader flags and motion events on to them.
 * Init fills modelList_ and selects the default model as the current one; AddModel and DelModel
 * change the list later. Polymorph swaps the current model and remembers the previous one in
 * cacheModel_ until RevertModel. Shader flags and the actor go to the whole list, motion only to
 * models with Enable set.
 */
#include "battle/actors/models/role_skin.h"
#include "battle/actors/models/common_model_mgr.h"
#include "battle/actors/models/role_model_instanced.h"
#include "platform/device/device.h"

// Instanced soldiers need a device that can read textures in the vertex shader, since their
// animation comes from a texture. On other devices the same data gets an ordinary RoleModel.
static Ref<RoleModelBase> NewModel(const CharacterModelData& data) {
    if (data.MotionStateType == MotionStateMachineType::Motion_Animation_TexBased_Soldier &&
        Device::Instance().SupportVTF())
        return make<RoleModel_Instanced>();
    return make<RoleModel>();
}

void RoleSkin::Init(const CharacterData::SkinData& skinData) {
    ActorSkin::Init(skinData);
    const CharacterSkinData* const skin = skinData.skinData();
    if (!skin) return;
    skinID_ = skin->SkinID;
    relativeSkinID_ = skinData.relativeID;
    for (std::size_t i = 0; i < skin->ModelDataList.size(); ++i) {
        const CharacterModelData* const data = skin->ModelDataList[i].modelData();
        // A missing entry is skipped, so positions in modelList_ can differ from those in
        // ModelDataList: if entry 1 of three is missing, entry 2 lands at index 1. A model whose
        // Init fails is still added.
        if (!data) {
            GameLogging::Error("Skin {0} has no model at index {1}", skinID_, i);
            continue;
        }
        const Ref<RoleModelBase> model = NewModel(*data);
        if (!model->Init(data))
            GameLogging::Error("Can't load model {1} of skin {0}", skinID_, data->ModelID);
        modelList_.push_back(model);
    }
    const CharacterModelData* const shown = skin->DefaultModelData();
    if (!shown) return GameLogging::Error("Skin {0} has no default model", skinID_);
    SetcurModel(GetModel(shown->ModelID));
    curModel()->Enable = true;
    squareIconPath_ = shown->SquareIconPath;
    iconPath_ = shown->IconPath;
    for (std::size_t i = 0; i < skin->ListCommonModelData.size(); ++i)
        if (const CharacterModelData* const data = skin->ListCommonModelData[i].modelData())
            CommonModelMgr::Instance().AddRoleModel(data, 5);
        else
            GameLogging::Error("Skin {0} has no common model at index {1}", skinID_, i);
}

void RoleSkin::SetContext(DynamicCharacter* actor) {
    for (const Ref<RoleModelBase>& model : modelList_) model->SetContext(actor);
}

Ref<RoleModelBase> RoleSkin::FindModel(int modelID) const {
    for (const Ref<RoleModelBase>& model : modelList_)
        if (model->ModelID() == modelID) return model;
    return nullptr;
}

Ref<RoleModelBase> RoleSkin::GetModel(int modelID) {
    const Ref<RoleModelBase> model = FindModel(modelID);
    return model ? model : CommonModelMgr::Instance().GetRoleModel(modelID);
}

// Unlike GetModel, this puts a common model into the list, so it takes part in later events. A
// model already listed is returned as it is, without a second entry.
Ref<RoleModelBase> RoleSkin::AddModel(int modelID) {
    if (const Ref<RoleModelBase> model = FindModel(modelID)) return model;
    const Ref<RoleModelBase> model = CommonModelMgr::Instance().GetRoleModel(modelID);
    if (!model) return nullptr;
    model->Enable = true;
    modelList_.push_back(model);
    return model;
}

void RoleSkin::DelModel(const Ref<RoleModelBase>& model) {
    if (!model) return;
    // If the remembered model is a mount, its rider takes its place, so RevertModel doesn't bring
    // back the deleted mount. Without a rider nothing is remembered.
    if (model == cacheModel_) cacheModel_ = Ref<RoleModelBase>(model->Driver);
    if (std::erase(modelList_, model)) model->Enable = false;
}

void RoleSkin::Polymorph(const Ref<RoleModelBase>& model) {
    // There is one slot: after changing from A to B and then to C, RevertModel returns to B, and a
    // second call does nothing.
    cacheModel_ = curModel();
    SetcurModel(model);
}

void RoleSkin::RevertModel() {
    if (const auto model = std::exchange(cacheModel_, nullptr)) SetcurModel(model);
}

void RoleSkin::SetShader(unsigned shaderFlag) {
    for (const Ref<RoleModelBase>& model : modelList_) model->SetShader(shaderFlag);
}

void RoleSkin::OnModelMotionEvent(MotionEvent event) {
    for (const Ref<RoleModelBase>& model : modelList_)
        if (model->Enable) model->OnModelMotionEvent(event);
}

// Needs a motion machine, which a model gets in InitEngineObject. OnModelMotionEvent above doesn't
// use this, because a model's own handler also adjusts its flow light.
template <class Do> void RoleSkin::ForEachMachine(Do use) const {
    for (const Ref<RoleModelBase>& model : modelList_)
        if (model->Enable && model->MotionMachine()) use(*model->MotionMachine());
}

void RoleSkin::OnModelMotionTrigger(const std::string& name) {
    ForEachMachine([&](IMotionStateMachine& machine) { machine.OnTrigger(name); });
}

void RoleSkin::OnModelMotionSetParam_INT(const std::string& name, int value) {
    ForEachMachine([&](IMotionStateMachine& machine) { machine.SetInteger(name, value); });
}

void RoleSkin::OnModelMotionSetParam_BOOL(const std::string& name, bool value) {
    ForEachMachine([&](IMotionStateMachine& machine) { machine.SetBool(name, value); });
}

void RoleSkin::OnModelMotionSetParam_FLOAT(const std::string& name, float value) {
    ForEachMachine([&](IMotionStateMachine& machine) { machine.SetFloat(name, value); });
}

void RoleSkin::Reset() {
    // Comes first so that the skin is left with its original model. The list itself is kept.
    RevertModel();
    NotifierModel.RemoveAllListener();
    SetContext(nullptr);
    for (const Ref<RoleModelBase>& model : modelList_) model->Show(false);
}

void RoleSkin::Dispose() {
    NotifierModel.Clear();
    cacheModel_ = nullptr;
    ActorSkin::Dispose();
}

Ref<RoleSkin> RoleSkinFactory::Create(const int& key, std::span<const EventArg> arguments) {
    const auto skin = make<RoleSkin>();
    skin->Key = key;
    // The first argument has to be a Request; an empty span isn't allowed.
    skin->Init(arguments[0].As<Request>()->skin);
    return skin;
}
