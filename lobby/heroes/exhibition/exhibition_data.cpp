/*
 * Lists the fields of the table's row types and fills the manager's two maps, heroes and stages,
 * by id.
 */
#include "lobby/heroes/exhibition/exhibition_data.h"
#include "core/assets/resources_mgr.h"

FIELDS(ExhibitionShadowInfo, FIELD(m_isEnabled), FIELD(m_Position), FIELD(m_Rotation), FIELD(m_Color))
FIELDS(ExhibitionLightInfo, FIELD(m_lightType), FIELD(m_Intensity), FIELD(m_Range), FIELD(m_Position),
       FIELD(m_Rotation), FIELD(m_Color), FIELD(m_QualityMask))
FIELDS(ExhibitionFXData, FIELD(m_dummy), FIELD(m_fxPath))
FIELDS(ExhibitionFXGroupData, FIELD(key), FIELD(alwaysExist), FIELD(fxDatas))
FIELDS(ExhibitionSkillData, FIELD(m_Key), FIELD(m_animaTrigger), FIELD(m_animaState), FIELD(m_cdTime),
       FIELD(m_interruptable))
FIELDS(ExhibitionSkillTriggerData, FIELD(m_dummy), FIELD(m_skillKey), FIELD(m_triggerPath))
FIELDS(ExhibitionActorData, FIELD(m_Id), FIELD(m_Open), FIELD(m_shadow), FIELD(m_ResourcePath),
       FIELD(m_lights), FIELD(m_fxGroupSet), FIELD(m_skills), FIELD(m_skTriggers))
FIELDS(ExhibitionSceneData, FIELD(m_Id), FIELD(m_ResourcePath))
FIELDS(ExhibitionActorDataSerial, FIELD(datas), FIELD(scenes))

void ExhibitionDataManager::OnLoad() {
    // Emptied first, so that rows removed from the table don't survive a reload. If the table is
    // missing, both maps stay empty and lookups give null.
    OnUnload();
    const auto table = ResourcesMgr::Instance().GetRes<ExhibitionActorDataSerial>(pathActor);
    if (!table) return GameLogging::Error("The exhibition table is missing: {0}", pathActor);
    // Of two rows with the same id, the later one wins.
    for (const auto& actor : table->datas) actors_.insert_or_assign(actor.m_Id, actor);
    for (const auto& scene : table->scenes) scenes_.insert_or_assign(scene.m_Id, scene);
}

// Pointers from GetActorData and GetSceneData end here, so callers shouldn't keep them across a
// reload.
void ExhibitionDataManager::OnUnload() {
    actors_.clear();
    scenes_.clear();
}
