#pragma once
#include "base/vector.h"
#include "core/assets/table_mgr.h"
#include "lobby/actors/skill_define.h"
#include <map>

std::string ToString(SkillType type);   // e.g. "SK_SKILL_1"

// The look of the button for a kind of skill, and its default position.
struct SkillButtonModelData {
    SkillType ESkillType = SK_NONE;
    std::string QualityPath;   // path of its template
    float Scale = 1;
    Vector2 Pos;
    float InitiativeIconSize = 0, PassiveIconSize = 0;   // side lengths of the icon
    float InitiativeMaskSize = 0, PassiveMaskSize = 0;   // side lengths of the mask on top of it
    int DefaultPos = 0;                                  // default position on the panel
    HAS_FIELDS;
};

struct SkillButtonObject {
    SkillButtonModelData staticData;
    HAS_FIELDS;
};

class SkillButtonModelDataMgr : public TDataSingleton<SkillButtonModelDataMgr> {
public:
    static constexpr const char* basePath = "Assets/EditorResources/configs/SkillButton/";

    const SkillButtonModelData* GetData(SkillType type);   // returns null and logs a warning if there is none
    void Load(const std::vector<SkillButtonObject>& assets);   // called before the battle
    using CountedData::Load;

protected:
    void OnUnload() override { buttons_.clear(); }

private:
    const SkillButtonModelData* LoadData(SkillType type);
    std::map<SkillType, SkillButtonModelData> buttons_;
};
