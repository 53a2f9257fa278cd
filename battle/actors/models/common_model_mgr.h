#pragma once
#include "base/singleton.h"
#include "battle/actors/models/role_model.h"
#include <map>

// Models that several skins use: mounts, and what heroes are changed into. They are loaded before the battle
// and lent out.
class CommonModelMgr : public TDataSingleton<CommonModelMgr> {
public:
    void AddRoleModel(const CharacterModelData* modelData, int numbers);
    Ref<RoleModelBase> GetRoleModel(int modelID);         // none, with a line in the log: there is none idle
    void RecycleModel(const Ref<RoleModelBase>& model);   // keeps only those that are lent
    void RecycleModelUnlimited(const Ref<RoleModelBase>& model);

protected:
    void OnUnload() override;

private:
    std::map<int, std::vector<Ref<RoleModelBase>>> dicModelPool_;   // the idle ones, by id
    std::vector<int> listPreCacheID_;
};
