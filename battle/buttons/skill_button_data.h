#pragma once
#include "base/vector.h"
#include "core/assets/table_mgr.h"
#include "lobby/actors/skill_define.h"
#include <map>

std::string ToString(SkillType type);   // SK_SKILL_1

// How the button for a kind of skill looks, and where it stands unless the player has put it elsewhere.
struct SkillButtonModelData {
    SkillType ESkillType = SK_NONE;
    std::string QualityPath;   // its template
    float Scale = 1;
    Vector2 Pos;
    float InitiativeIconSize = 0, PassiveIconSize = 0;   // the sides of its icon,
    float InitiativeMaskSize = 0, PassiveMaskSize = 0;   // the sides of what is drawn over it
    int DefaultPos = 0;                                  // a place on the panel
    HAS_FIELDS;
};
struct SkillButtonObject {
    SkillButtonModelData staticData;
    HAS_FIELDS;
};

class SkillButtonModelDataMgr : public TDataSingleton<SkillButtonModelDataMgr> {
public:
    static constexpr const char* basePath = "Assets/EditorResources/configs/SkillButton/";

    const SkillButtonModelData* GetData(SkillType type);       // null, with a line in the log: there is none
    void Load(const std::vector<SkillButtonObject>& assets);   // ahead of the battle
    using CountedData::Load;

protected:
    void OnUnload() override { dicButton_.clear(); }

private:
    const SkillButtonModelData* LoadData(SkillType type);
    std::map<SkillType, SkillButtonModelData> dicButton_;
};
