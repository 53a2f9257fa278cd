#include "battle/actors/models/role_skin.h"

void RoleSkin::Init(const CharactorData::SkinData& skinData) {
    ActorSkin::Init(skinData);
    const CharactorSkinData* const skin = skinData.skinData();
    if (!skin) return;
    skinID_ = skin->SkinID;
    relativeSkinID_ = skinData.relativeID;
    for (std::size_t i = 0; i < skin->ModelDataList.size(); ++i) {
        const CharactorModelData* const data = skin->ModelDataList[i].modelData();
        if (!data) {
            GameLogging::Error("Skin={0} is not found model_{1}", skinID_, i);
            continue;
        }
        const auto model = make<RoleModelBase>();
        if (!model->Init(data))
            GameLogging::Error("RoleModel Init Fail skinID={0} modelID={1}", skinID_, data->ModelID);
        modelList_.push_back(model);
    }
    const CharactorModelData* const shown = skin->DefaultModelData();
    if (!shown) return GameLogging::Error("Error!!!!");
    SetcurModel(GetModel(shown->ModelID));
    curModel()->Enable = true;
    squareIconPath_ = shown->SquareIconPath;
    iconPath_ = shown->IconPath;
}
void RoleSkin::SetContext(DynamicCharactor* actor) {
    for (const Ref<RoleModelBase>& model : modelList_) model->SetContext(actor);
}

// TODO(bodies): models that skins share, CommonModelMgr.
Ref<RoleModelBase> RoleSkin::GetModel(int modelID) {
    for (const Ref<RoleModelBase>& model : modelList_)
        if (model->ModelID() == modelID) return model;
    return nullptr;
}
void RoleSkin::Polymorph(const Ref<RoleModelBase>& model) {
    cacheModel_ = curModel();
    SetcurModel(model);
}
void RoleSkin::RevertModel() {
    if (const auto model = std::exchange(cacheModel_, nullptr)) SetcurModel(model);
}

void RoleSkin::Reset() {
    RevertModel();
    NofifierModel.RemoveAllListener();
    SetContext(nullptr);
    for (const Ref<RoleModelBase>& model : modelList_) model->Show(false);
}
void RoleSkin::Dispose() {
    NofifierModel.Clear();
    cacheModel_ = nullptr;
    ActorSkin::Dispose();
}

Ref<RoleSkin> RoleSkinFactory::Create(const int& key, std::span<const EventArg> expara) {
    const auto skin = make<RoleSkin>();
    skin->Key = key;
    skin->Init(expara[0].As<Request>()->skin);
    return skin;
}
