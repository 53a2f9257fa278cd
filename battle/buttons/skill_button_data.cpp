/*
 * Supplies the look of a button by skill type, from a map that is filled in advance by Load or on
 * demand by GetData. Entries keep their address while others are added, so a returned pointer
 * holds until OnUnload clears the map. A failed load isn't remembered: the next request tries
 * again and logs again.
 */
#include "battle/buttons/skill_button_data.h"
#include "core/assets/resources_mgr.h"

FIELDS(SkillButtonModelData, FIELD_AS("m_ESkillType", ESkillType), FIELD_AS("m_ModelPath", QualityPath),
       FIELD_AS("m_Scale", Scale), FIELD_AS("m_Pos", Pos),
       FIELD_AS("m_InitiativeIconSize", InitiativeIconSize), FIELD_AS("m_PassiveIconSize", PassiveIconSize),
       FIELD_AS("m_InitiativeMaskSize", InitiativeMaskSize), FIELD_AS("m_PassiveMaskSize", PassiveMaskSize),
       FIELD_AS("m_DefaultPos", DefaultPos))
FIELDS(SkillButtonObject, FIELD(staticData))

std::string ToString(SkillType type) { return PrintField(shapeOf<SkillType>, &type); }

const SkillButtonModelData* SkillButtonModelDataMgr::GetData(SkillType type) {
    const auto known = buttons_.find(type);
    return known != buttons_.end() ? &known->second : LoadData(type);
}

const SkillButtonModelData* SkillButtonModelDataMgr::LoadData(SkillType type) {
    const std::string name = ToString(type);
    // The enumerator's name is the file name, so SK_SKILL_1 is read from SK_SKILL_1.asset under
    // basePath. Renaming an enumerator means renaming its asset.
    const auto table =
        ResourcesMgr::Instance().GetRes<SkillButtonObject>(Format("{0}{1}.asset", basePath, name));
    if (!table) {
        GameLogging::Warn("The skill button table is missing: {0}{1}", basePath, name);
        return nullptr;
    }
    return &(buttons_[type] = table->staticData);
}

void SkillButtonModelDataMgr::Load(const std::vector<SkillButtonObject>& assets) {
    for (const SkillButtonObject& asset : assets) buttons_[asset.staticData.ESkillType] = asset.staticData;
}
