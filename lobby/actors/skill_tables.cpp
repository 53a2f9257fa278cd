/*
 * Loads the skills of roles on demand and finds them by number. GetSkillDataSet reads a role's
 * file and passes it to AddActorSkill, which stores the set in roles_ and enters its levels in
 * levels_. GetSkillData and GetSkillLevel search just levels_, so a role's set must have been
 * added before they can find its skills. Since levels_ points into the stored sets, the two maps
 * must change together. Sets are accepted between OnLoad and OnUnload.
 */
#include "lobby/actors/skill_tables.h"
#include "base/fatal_define.h"
#include "core/assets/id_manifest.h"
#include "engine/text/localization.h"

FIELDS(SkillLevel, FIELD_AS("id", ID), FIELD_AS("level", Level), FIELD_AS("cdTime", CDTime),
       FIELD_AS("expandMP", ExpandMP), FIELD_AS("expandHP", ExpandHP), FIELD_AS("description", Description),
       FIELD_AS("rangeLength", RangeLength), FIELD_AS("rangeAngle", RangeAngle), FIELD_AS("cpTime", CPTime),
       FIELD_AS("castTime", CastTime), FIELD_AS("cbsTime", CBSTime), FIELD_AS("damage", Damage),
       FIELD_AS("factor", Factor), FIELD_AS("recommendLevel", RecommendLevel),
       FIELD_AS("m_MaxTierLevel", MaxTierLevel), FIELD_AS("m_TierCD", TierCD),
       FIELD_AS("m_MaxEnhanceNum", MaxEnhanceNum), FIELD_AS("m_AbsorbValue", AbsorbValue),
       FIELD_AS("mInnerWarningRange", InnerWarningRange), FIELD_AS("mSkillTypeDes", SkillTypeDes))

FIELDS(SkillModel, FIELD_AS("id", ID), FIELD_AS("type", Type), FIELD_AS("m_learnWay", learnWay), FIELD(name),
       FIELD_AS("iconPath", IconPath), FIELD(description), FIELD_AS("maxLevel", MaxLevel),
       FIELD_AS("enemyMask", EnemyMask), FIELD_AS("teamMask", TeamMask),
       FIELD_AS("oprationType", OperationType), FIELD_AS("eskillType", ESkillType),
       FIELD_AS("showRangeType", ShowRangeType), FIELD_AS("directQuickCastType", DirectQuickCastType),
       FIELD_AS("mSection", Section), FIELD_AS("mPassive", Passive), FIELD_AS("damageType", DamageType),
       FIELD_AS("damageEffect", DamageEffect), FIELD_AS("interruptMotion", InterruptMotion),
       FIELD_AS("mConditionMask", ConditionMask), FIELD_AS("shiftSkill", ShiftSkill),
       FIELD_AS("descriptionStep", DescriptionStep), FIELD_AS("mLearnedStateID", LearnedStateID),
       FIELD_AS("mDisableStateID", DisableStateID), FIELD_AS("mEnableStateID", EnableStateID),
       FIELD_AS("m_MinimapShowIDE", MinimapShowIDE), FIELD_AS("isCoolDownEffect", IsCoolDownEffect),
       FIELD_AS("skillEnableUpgradeLevel", SkillEnableUpgradeLevel))

FIELDS(SkillData, FIELD_AS("skill", SkillModel), FIELD(listLevel))
FIELDS(SkillDataSet, FIELD_AS("roleID", RoleID), FIELD_AS("m_SceneType", SceneType),
       FIELD_AS("listSkillData", ListSkillData))
FIELDS(SkillDataObject, FIELD(staticData))

std::string SkillModel::Name() const { return LocalTextOr(name); }
std::string SkillModel::Description() const { return LocalTextOr(description); }

// The result points into listLevel, so it lasts no longer than the skill's set. Among several
// matches the first in the list wins.
template <class Test> static const SkillLevel* FindLevel(const SkillData& skill, const Test& test) {
    const auto found = std::find_if(skill.listLevel.begin(), skill.listLevel.end(), test);
    return found == skill.listLevel.end() ? nullptr : &*found;
}

// A miss is an ordinary answer here, while the two lookups below log it as an error.
bool SkillData::HasSkillID(int id) const {
    return FindLevel(*this, [=](const SkillLevel& row) { return row.ID == id; });
}

const SkillLevel* SkillData::GetSkillLevelByLevel(int level) const {
    const SkillLevel* const found =
        FindLevel(*this, [=](const SkillLevel& row) { return row.Level == level; });
    if (!found) GameLogging::Error("Skill {0} has no level {1}", SkillModel.ID, level);
    return found;
}

const SkillLevel* SkillData::GetSkillLevelById(int id) const {
    const SkillLevel* const found = FindLevel(*this, [=](const SkillLevel& row) { return row.ID == id; });
    if (!found) GameLogging::Error("Skill {0} has no level with id {1}", SkillModel.ID, id);
    return found;
}

template <class Test> static const SkillData* FindSkill(const SkillDataSet& set, const Test& test) {
    const auto found = std::find_if(set.ListSkillData.begin(), set.ListSkillData.end(), test);
    return found == set.ListSkillData.end() ? nullptr : &*found;
}

// Expects the id of the skill itself, not that of a level as SkillDataMgr::GetSkillData does.
const SkillData* SkillDataSet::GetSkillDataObject(int id) const {
    return FindSkill(*this, [=](const SkillData& skill) { return skill.SkillModel.ID == id; });
}

const SkillData* SkillDataSet::GetSkillDataObject(SkillType type, int section) const {
    return FindSkill(*this, [=](const SkillData& skill) { return skill.SkillModel.HasModel(type, section); });
}

const SkillDataSet* SkillDataMgr::GetSkillDataSet(int roleID) {
    // A role outside the manifest gets null before its file is asked for, even if AddActorSkill
    // has stored a set for it.
    if (std::find(idManifest_.begin(), idManifest_.end(), roleID) == idManifest_.end()) return nullptr;
    if (const auto found = roles_.find(roleID); found != roles_.end()) return &found->second;
    auto file = ResourcesMgr::Instance().GetRes<SkillDataObject>(Format("{0}{1}.asset", basePath, roleID));
    if (!file) return nullptr;
    AddActorSkill(roleID, std::move(file->staticData));
    // Looked up again because AddActorSkill stores nothing while the tables are closed; the result
    // is then null.
    const auto added = roles_.find(roleID);
    return added == roles_.end() ? nullptr : &added->second;
}

// The index holds level ids: a skill whose levels are 12001 and 12002 is found by either number.
// Null if the role's set hasn't been added.
const SkillData* SkillDataMgr::GetSkillData(int skillID) const {
    const auto found = levels_.find(skillID);
    return found == levels_.end() ? nullptr : found->second.skill;
}

const SkillLevel* SkillDataMgr::GetSkillLevel(int skillID) const {
    const auto found = levels_.find(skillID);
    return found == levels_.end() ? nullptr : found->second.level;
}

void SkillDataMgr::AddActorSkill(int roleID, SkillDataSet set) {
    // After OnUnload a set is reported and dropped, because nothing would clear it until the next
    // unload.
    if (!open_)
        return GameLogging::Fatal(FatalDefine::Exception,
                                  "The skills of role {0} arrived after the battle; ignored", roleID);
    // Without this, emplace would keep an older set of the same role. Pointers into that older set
    // end here.
    RemoveActorSkill(roleID);
    // The index must point into the stored copy, not into the parameter, which ends with this
    // call. For the same reason roles_ has to keep its elements in place as others are added.
    const SkillDataSet& storedSet = roles_.emplace(roleID, std::move(set)).first->second;
    // If a level id is already indexed, try_emplace keeps the earlier entry.
    for (const SkillData& skill : storedSet.ListSkillData)
        for (const SkillLevel& level : skill.listLevel)
            levels_.try_emplace(level.ID, SkillAndLevel{&skill, &level});
}

void SkillDataMgr::RemoveActorSkill(int roleID) {
    const auto role = roles_.find(roleID);
    if (role == roles_.end()) return;
    // The index entries go first: their ids are read from the set, and they would dangle once it
    // is erased.
    for (const SkillData& skill : role->second.ListSkillData)
        for (const SkillLevel& level : skill.listLevel) levels_.erase(level.ID);
    roles_.erase(role);
}

void SkillDataMgr::OnLoad() {
    // Opened and given its manifest before CommonDataSet is called, since AddActorSkill refuses
    // sets while closed and GetSkillDataSet turns away ids that the manifest lacks.
    open_ = true;
    idManifest_ = IdManifestHelper::LoadIds(std::string(basePath) + "IdManifest.asset");
    CommonDataSet();
}

void SkillDataMgr::OnUnload() {
    // Closing comes first, so a set that arrives later is refused. Then the index is cleared
    // before the sets it points into; pointers that callers still hold are invalid from here on.
    open_ = false;
    levels_.clear();
    roles_.clear();
}
