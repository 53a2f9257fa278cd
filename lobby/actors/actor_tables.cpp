#include "lobby/actors/actor_tables.h"
#include "engine/text/localization.h"

FIELDS(CharactorModelData, FIELD_AS("m_modelID", ModelID), FIELD_AS("m_fScale", Scale),
       FIELD_AS("m_fEffectScale", EffectScale), FIELD_AS("m_fRadius", Radius), FIELD_AS("m_strName", name),
       FIELD_AS("playSoundEvent", PlaySoundEvent), FIELD_AS("m_iconPath", IconPath),
       FIELD_AS("m_squareIconPath", SquareIconPath), FIELD_AS("m_modelPath", QualityPath),
       FIELD_AS("m_modelPath_TBA", TBAModelPath), FIELD_AS("m_moveType", MoveType),
       FIELD_AS("m_birthType", BirthType), FIELD_AS("m_birthDummy", BirthDummy),
       FIELD_AS("m_targetDummy", TargetDummy), FIELD_AS("m_OuterOutlineWidth", OuterOutlineWidth),
       FIELD_AS("m_OuterOutlineColor", OuterOutlineColor), FIELD_AS("m_SelfColor", SelfColor),
       FIELD_AS("m_BackLightColor", BackLightColor), FIELD_AS("m_BackLightIntensity", BackLightIntensity),
       FIELD_AS("m_innerRange", InnerRange), FIELD_AS("m_outterRange", OuterRange),
       FIELD_AS("m_shadowSize", ShadowSize), FIELD_AS("m_shadowRange", ShadowRange),
       FIELD_AS("rotateType", RotateType), FIELD_AS("motionStateType", MotionStateType))
FIELDS(CharactorModelDataObject, FIELD(staticModelData))

FIELDS(CharactorSkinData::ModelData, FIELD(relativeID), FIELD(modelID))
FIELDS(CharactorSkinData, FIELD_AS("skinID", SkinID), FIELD_AS("modelDataList", ModelDataList),
       FIELD_AS("defaultModelID", DefaultModelID), FIELD_AS("bankID", BankID), FIELD_AS("soundKey", SoundKey),
       FIELD(skinName), FIELD_AS("skinCardPath", SkinCardPath),
       FIELD_AS("lstLinkActorSkinId", LstLinkActorSkin), FIELD_AS("lstCommonModelData", ListCommonModelData),
       FIELD(Key))
FIELDS(CharactorSkinDataObject, FIELD(staticData))

FIELDS(CharactorData::SkinData, FIELD(relativeID), FIELD(skinID))
FIELDS(CharactorData, FIELD_AS("m_iRoleID", RoleID), FIELD_AS("m_strName", name),
       FIELD_AS("m_ProfessionType", ProfessionType), FIELD_AS("m_innerSight", InnerSight),
       FIELD_AS("m_outterSight", OuterSight), FIELD_AS("skinDataList", SkinDataList),
       FIELD_AS("m_defaultSkinID", DefaultSkinID), FIELD_AS("m_deathDely", DeathDelay),
       FIELD_AS("m_destroyDely", DestroyDelay), FIELD_AS("m_armorType", ArmorType),
       FIELD_AS("m_SceneType", SceneType), FIELD_AS("m_RiderRelateRiderID", RiderRelateRiderID),
       FIELD_AS("m_RiderRelateHeroID", RiderRelateHeroID),
       FIELD_AS("m_RiderRelateVehicleID", RiderRelateVehicleID),
       FIELD_AS("m_DefaultRideState", DefaultRideState))
FIELDS_ON(DynamicCharactorData, CharactorData, FIELD_AS("m_eRoleType", RoleType))
FIELDS(DynamicCharactorDataObject, FIELD(staticData))

FIELDS(CharactorSkinRes, FIELD(Id), FIELD(CharactorDataPath), FIELD(lstLinkActorSkin), FIELD(lstSkillPath),
       FIELD(lstSkillReactable), FIELD(lstBankSelf), FIELD(lstBankOther), FIELD(lstBehavior),
       FIELD(lstAiActorSkin), FIELD(lstFxActorSkin))
FIELDS(CharactorSkinResObj, FIELD(staticData))

std::string CharactorModelData::Name() const { return LocalTextOr(name); }
std::string CharactorSkinData::SkinName() const { return LocalTextOr(skinName); }
std::string CharactorData::Name() const { return LocalTextOr(name); }

const CharactorModelData* CharactorSkinData::ModelData::modelData() const {
    return CharactorModelDataMgr::Instance().GetActorModelDataObject(modelID);
}
static const CharactorModelData* FindModel(const std::vector<CharactorSkinData::ModelData>& list,
                                           int modelID) {
    for (const auto& entry : list)
        if (const CharactorModelData* const model = entry.modelData(); model && model->ModelID == modelID)
            return model;
    return nullptr;
}
const CharactorModelData* CharactorSkinData::GetModelData(int modelID) const {
    return FindModel(ModelDataList, modelID);
}
const CharactorModelData* CharactorSkinData::GetCommonModelData(int modelID) const {
    return FindModel(ListCommonModelData, modelID);
}
const CharactorModelData* CharactorSkinData::GetServerModelData(int relativeID) const {
    for (const ModelData& entry : ModelDataList)
        if (entry.relativeID == relativeID) return entry.modelData();
    return nullptr;
}

const CharactorSkinData* CharactorSkinDataMgr::GetActorSkinDataObject(int skinID) {
    const CharactorSkinData* const found = Get(skinID);
    if (!found) GameLogging::Warn("There is no skin {0}", Format(path, skinID));
    return found;
}
const DynamicCharactorData* LoadingDynamicCharactorDataMgr::GetData(int dataID) {
    const DynamicCharactorData* const found = Get(dataID);
    if (!found) GameLogging::Error("There is no role {0}", dataID);
    return found;
}

const CharactorSkinData* CharactorData::SkinData::skinData() const {
    const CharactorSkinData* const found =
        skinID < 0 ? nullptr : CharactorSkinDataMgr::Instance().GetActorSkinDataObject(skinID);
    if (!found) GameLogging::Error("There is no skin {0}, which role {1} should wear", skinID, relativeID);
    return found;
}
const CharactorData::SkinData* CharactorData::GetSkinData(int skinID) const {
    for (const SkinData& entry : SkinDataList)
        if (const CharactorSkinData* const skin = entry.skinData(); skin && skin->SkinID == skinID)
            return &entry;
    return nullptr;
}
const CharactorSkinData* CharactorData::DefaultCharactorSkinData() const {
    const SkinData* const entry = DefaultSkinData();
    return entry ? entry->skinData() : nullptr;
}
const CharactorData::SkinData* CharactorData::GetServerSkinData(int relativeID) const {
    for (const SkinData& entry : SkinDataList)
        if (entry.relativeID == relativeID) return &entry;
    return nullptr;
}
bool CharactorData::HasSkin(int skinID) const {
    return std::any_of(SkinDataList.begin(), SkinDataList.end(),
                       [&](const SkinData& entry) { return entry.skinID == skinID; });
}

void DynamicCharactorDataMgr::Load(const std::string& path) {
    auto file = ResourcesMgr::Instance().GetRes<DynamicCharactorDataObject>(path);
    if (!file) return GameLogging::Error("There is no role {0}", path);
    const int role = file->staticData.RoleID;
    Keep(role, std::move(file->staticData));
}
