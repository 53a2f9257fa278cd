#pragma once
#include "base/singleton.h"
#include "battle/actors/models/role_model.h"
#include <map>

// Pool of models that several skins share: mounts, and forms that heroes are transformed into. They are
// loaded before the battle.
class CommonModelMgr : public TDataSingleton<CommonModelMgr> {
public:
    void AddRoleModel(const CharacterModelData* modelData, int numbers);
    Ref<RoleModelBase> GetRoleModel(int modelID);         // returns null and logs an error if none is idle
    void RecycleModel(const Ref<RoleModelBase>& model);   // ignores models that AddRoleModel didn't load
    void RecycleModelUnlimited(const Ref<RoleModelBase>& model);

protected:
    void OnUnload() override;

private:
    std::map<int, std::vector<Ref<RoleModelBase>>> idleModels_;   // by id
    std::vector<int> preloadedIds_;
};
