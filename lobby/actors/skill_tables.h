#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "lobby/actors/skill_define.h"
#include "protocol/messages/battle_kinds.h"
#include <map>

// The skills of a role: each has a row that describes it, and one for each of its levels. Each level has its
// own skill id, which the server uses.

struct SkillLevel {
    int ID = 0, Level = 0;
    float CDTime = 0;                 // seconds
    int ExpandMP = 0, ExpandHP = 0;   // what a cast costs
    std::string Description;          // a text key; the text may contain formulas
    float RangeLength = 0;            // meters
    float RangeAngle = 0;             // degrees of a sector; radius or width of other shapes in meters
    // Milliseconds: the cast, the whole time its ring shows, the effect.
    int CPTime = 0, CastTime = 0, CBSTime = 0;
    int Damage = 0;
    float Factor = 0;
    int RecommendLevel = 0;   // the hero's level, or for talents the player's
    int MaxTierLevel = 0;     // maximum number of charges
    float TierCD = 0;         // seconds per charge
    float MaxEnhanceNum = 0;
    int AbsorbValue = 0;
    float InnerWarningRange = 0;   // meters
    std::string SkillTypeDes;      // a text key
    HAS_FIELDS;
};

struct SkillModel {
    int ID = 0;   // the id of one of its levels, usually the first
    SkillType Type = SK_NONE;
    LearnWay learnWay = Learn_Client;
    std::string name, IconPath, description;
    int MaxLevel = 0;
    int EnemyMask = 0, TeamMask = 0;   // possible targets, as bits of EACTORROLETYPE
    ESkillOperationType OperationType = ESOP_NONE;
    ESKillType ESkillType = ESKillType::None;
    ESkillShowType ShowRangeType = ESST_NONE;
    ESkillDirectType DirectQuickCastType = ESDT_NONE;
    int Section = 0;   // among the skills that share its slot, one of which is shown at a time
    bool Passive = false;
    SkillDamageType DamageType = SkillDamageType::None;
    SkillDamageEffect DamageEffect = SkillDamageEffect::None;
    bool InterruptMotion = false;
    int ConditionMask = 0;     // bits of ConditionType
    bool ShiftSkill = false;   // moves the caster
    int DescriptionStep = 1;
    std::uint32_t LearnedStateID = 0;   // a state that the hero gets with it
    // Targets must have none of the first, all of the second.
    std::vector<int> DisableStateID, EnableStateID;
    bool MinimapShowIDE = false;
    bool IsCoolDownEffect = true;
    std::vector<int> SkillEnableUpgradeLevel;   // for each level of the skill, the hero level it requires
    HAS_FIELDS;

    std::string Name() const;   // in the player's language
    std::string Description() const;
    bool IsTargetEnemy() const { return EnemyMask & EROLE_HEROS; }
    bool HasModel(SkillType type, int section) const { return Type == type && Section == section; }
};

struct SkillData {
    ::SkillModel SkillModel;
    std::vector<SkillLevel> listLevel;
    HAS_FIELDS;

    bool HasSkillID(int id) const;
    // Null and logged if there is none.
    const SkillLevel* GetSkillLevelByLevel(int level) const;
    const SkillLevel* GetSkillLevelById(int id) const;
};

struct SkillDataSet {
    int RoleID = 0;
    std::string SceneType;
    std::vector<SkillData> ListSkillData;
    HAS_FIELDS;

    const SkillData* GetSkillDataObject(int id) const;   // null if there is none
    const SkillData* GetSkillDataObject(SkillType type, int section) const;
};

struct SkillDataObject {
    SkillDataSet staticData;
    HAS_FIELDS;
};

class SkillDataMgr : public TDataSingleton<SkillDataMgr>, public IReLoad {
public:
    static constexpr int commonRoleID = 1000;   // skills that any actor may get
    static constexpr const char* basePath = "Assets/EditorResources/configs/skill/skill_";

    // Null if the role has none. Read on first use.
    const SkillDataSet* GetSkillDataSet(int roleID);
    const SkillDataSet* CommonDataSet() { return GetSkillDataSet(commonRoleID); }
    // Finds the skill that has a level with that id, among those read so far.
    const SkillData* GetSkillData(int skillID) const;
    const SkillLevel* GetSkillLevel(int skillID) const;

    void Load(SkillDataObject asset) { AddActorSkill(asset.staticData.RoleID, std::move(asset.staticData)); }
    using CountedData::Load;
    void AddActorSkill(int roleID, SkillDataSet set);
    void RemoveActorSkill(int roleID);

    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    struct SkillAndLevel {
        const SkillData* skill;
        const SkillLevel* level;
    };

    bool open_ = false;
    std::vector<int> idManifest_;   // roles that have a file
    std::map<int, SkillDataSet> roles_;
    std::unordered_map<int, SkillAndLevel>
        levels_;   // by skill id; if two share one, the first that was read
};
