#pragma once
#include "core/assets/table_mgr.h"
#include "lobby/actors/skill_tables.h"
#include <algorithm>
#include <map>
#include <memory>

// The behavior trees that a skin uses to show its skills and states; a common table has the defaults.

struct SkillReactable {
    std::vector<int> ListID;   // ids of skills, skill levels or states
    std::string ExternalBehaviorTreePath;
    HAS_FIELDS;
    bool HasID(int id) const { return std::find(ListID.begin(), ListID.end(), id) != ListID.end(); }
};

struct SkillLevelReactable {
    int SkillID = 0;   // id of a skill level
    std::vector<SkillReactable> ListReactable;
    HAS_FIELDS;
    const SkillReactable* GetSkillReactable(int id) const;   // null if there is none
    bool HasReactableID(int id) const { return GetSkillReactable(id); }
};

struct SkillSkinReactable {
    struct ReactableData {
        int relativeSkinID = 0;
        std::vector<SkillLevelReactable> listSkillActionReactable, listSkillReactable;
        HAS_FIELDS;
    };

    int ActorID = 0;
    ReactableData reactableData;
    HAS_FIELDS;

    const std::vector<SkillLevelReactable>& ListSkillActionReactable() const {
        return reactableData.listSkillActionReactable;
    }

    const std::vector<SkillLevelReactable>& ListSkillReactable() const {
        return reactableData.listSkillReactable;
    }

    const SkillLevelReactable* GetSkillActionLevelReactable(int id) const;   // null if there is none
};

struct SkillSkinReactableObject {
    SkillSkinReactable staticData;
    HAS_FIELDS;
};

class SkillSkinReactableMgr : public TDataSingleton<SkillSkinReactableMgr> {
public:
    static constexpr int commonRoleID = SkillDataMgr::commonRoleID;
    static constexpr const char* basePath = "Assets/EditorResources/configs/SkillSkinReactable/";

    // All return null if there is none.
    const SkillSkinReactable* GetSkillSkinReactable(int roleID, int skinID);
    // Falls back to the common table.
    const SkillReactable* GetSkillReactable(int roleID, int skillID, int skinID);
    const SkillReactable* GetActorSkillActionReactable(int roleID, int skillID, int skinID);
    const SkillReactable* GetCommonSkillReactable(int id) const { return Find(commonReactables_, id); }

    const SkillLevelReactable* GetCommonSkillLevelReactable(int skillID) const {
        return Find(commonSkills_, skillID);
    }

    const SkillLevelReactable* GetCommonSkillActionLevelReactable(int skillID) const {
        return Find(commonActions_, skillID);
    }

    void Load(SkillSkinReactableObject asset);   // called before the battle
    using CountedData::Load;
    void AddSkillSkinReactable(int roleID, int skinID, SkillSkinReactable table);

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    template <class T> using ById = std::unordered_map<int, const T*>;

    template <class T> static const T* Find(const ById<T>& map, int id) {
        const auto found = map.find(id);
        return found == map.end() ? nullptr : found->second;
    }

    void AddCommon(const std::vector<SkillLevelReactable>& list, ById<SkillLevelReactable>& levels);

    std::vector<int> idManifest_;               // skins with a file
    std::map<int, SkillSkinReactable> skins_;   // by the skin's id
    std::vector<std::unique_ptr<SkillSkinReactable>> commonTables_;
    ById<SkillLevelReactable> commonSkills_, commonActions_;
    ById<SkillReactable> commonReactables_;
};
