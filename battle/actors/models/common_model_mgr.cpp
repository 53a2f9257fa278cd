/*
 * Keeps idle models in one stack per model id. AddRoleModel registers an id and fills its stack
 * through RecycleModel, GetRoleModel takes a model off the top, and both recycle methods put one
 * back. A model that is in use isn't tracked here, so OnUnload disposes only those that are idle
 * at that moment.
 */
#include "battle/actors/models/common_model_mgr.h"

void CommonModelMgr::AddRoleModel(const CharacterModelData* modelData, int numbers) {
    if (!modelData) return;
    if (std::ranges::find(preloadedIds_, modelData->ModelID) == preloadedIds_.end())
        preloadedIds_.push_back(modelData->ModelID);
    // The id must be registered before this loop, because RecycleModel drops models whose id isn't
    // in preloadedIds_.
    while (numbers-- > 0) {
        const Ref<RoleModelBase> model = make<RoleModel>();
        if (!model->Init(modelData)) return GameLogging::Error("Can't preload model {0}", modelData->ModelID);
        RecycleModel(model);
    }
}

Ref<RoleModelBase> CommonModelMgr::GetRoleModel(int modelID) {
    std::vector<Ref<RoleModelBase>>& idle = idleModels_[modelID];
    if (idle.empty()) {
        GameLogging::Error("No instance of model {0} is available", modelID);
        return nullptr;
    }
    const Ref<RoleModelBase> model = idle.back();
    idle.pop_back();
    return model;
}

void CommonModelMgr::RecycleModel(const Ref<RoleModelBase>& model) {
    if (model && std::ranges::find(preloadedIds_, model->ModelID()) != preloadedIds_.end())
        RecycleModelUnlimited(model);
}

void CommonModelMgr::RecycleModelUnlimited(const Ref<RoleModelBase>& model) {
    if (!model) return GameLogging::Error("Can't return a null model to the pool");
    idleModels_[model->ModelID()].push_back(model);
}

void CommonModelMgr::OnUnload() {
    for (const auto& [id, idle] : idleModels_)
        for (const Ref<RoleModelBase>& model : idle) model->Dispose();
    idleModels_.clear();
    preloadedIds_.clear();
}
