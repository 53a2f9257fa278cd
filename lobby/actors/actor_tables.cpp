/*
 * Maps the stored fields of models, skins and roles to their members, and resolves the references
 * between these tables. A role lists skins and a skin lists models, in both cases by id together
 * with a relative number that the server uses. The objects are looked up through the managers at
 * each call, so lookups can return null and callers have to check.
 */
#include "lobby/actors/actor_tables.h"
#include "engine/text/localization.h"

// The quoted names are the keys in the stored data and the second names are the members. Spellings
// such as m_outterRange or m_deathDely have to match the data, so a member can be renamed freely
// but its key cannot.
FIELDS(CharacterModelData, FIELD_AS("m_modelID", ModelID), FIELD_AS("m_fScale", Scale),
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
FIELDS(CharacterModelDataObject, FIELD(staticModelData))

FIELDS(CharacterSkinData::ModelData, FIELD(relativeID), FIELD(modelID))
FIELDS(CharacterSkinData, FIELD_AS("skinID", SkinID), FIELD_AS("modelDataList", ModelDataList),
       FIELD_AS("defaultModelID", DefaultModelID), FIELD_AS("bankID", BankID), FIELD_AS("soundKey", SoundKey),
       FIELD(skinName), FIELD_AS("skinCardPath", SkinCardPath),
       FIELD_AS("lstLinkActorSkinId", LstLinkActorSkin), FIELD_AS("lstCommonModelData", ListCommonModelData),
       FIELD(Key))
FIELDS(CharacterSkinDataObject, FIELD(staticData))

FIELDS(CharacterData::SkinData, FIELD(relativeID), FIELD(skinID))
FIELDS(CharacterData, FIELD_AS("m_iRoleID", RoleID), FIELD_AS("m_strName", name),
       FIELD_AS("m_ProfessionType", ProfessionType), FIELD_AS("m_innerSight", InnerSight),
       FIELD_AS("m_outterSight", OuterSight), FIELD_AS("skinDataList", SkinDataList),
       FIELD_AS("m_defaultSkinID", DefaultSkinID), FIELD_AS("m_deathDely", DeathDelay),
       FIELD_AS("m_destroyDely", DestroyDelay), FIELD_AS("m_armorType", ArmorType),
       FIELD_AS("m_SceneType", SceneType), FIELD_AS("m_RiderRelateRiderID", RiderRelateRiderID),
       FIELD_AS("m_RiderRelateHeroID", RiderRelateHeroID),
       FIELD_AS("m_RiderRelateVehicleID", RiderRelateVehicleID),
       FIELD_AS("m_DefaultRideState", DefaultRideState))
FIELDS_ON(DynamicCharacterData, CharacterData, FIELD_AS("m_eRoleType", RoleType))
FIELDS(DynamicCharacterDataObject, FIELD(staticData))

FIELDS(CharacterSkinRes, FIELD(Id), FIELD(CharactorDataPath), FIELD(lstLinkActorSkin), FIELD(lstSkillPath),
       FIELD(lstSkillReactable), FIELD(lstBankSelf), FIELD(lstBankOther), FIELD(lstBehavior),
       FIELD(lstAiActorSkin), FIELD(lstFxActorSkin))
FIELDS(CharacterSkinResObj, FIELD(staticData))

std::string CharacterModelData::Name() const { return LocalTextOr(name); }
std::string CharacterSkinData::SkinName() const { return LocalTextOr(skinName); }
std::string CharacterData::Name() const { return LocalTextOr(name); }

const CharacterModelData* CharacterSkinData::ModelData::modelData() const {
    // Looked up in the table of models each time; the entry itself stores only the id.
    return CharacterModelDataMgr::Instance().GetActorModelDataObject(modelID);
}

static const CharacterModelData* FindModel(const std::vector<CharacterSkinData::ModelData>& list,
                                           int modelID) {
    for (const auto& entry : list)
        if (const CharacterModelData* const model = entry.modelData(); model && model->ModelID == modelID)
            return model;
    return nullptr;
}

const CharacterModelData* CharacterSkinData::GetModelData(int modelID) const {
    return FindModel(ModelDataList, modelID);
}

const CharacterModelData* CharacterSkinData::GetCommonModelData(int modelID) const {
    return FindModel(ListCommonModelData, modelID);
}

const CharacterModelData* CharacterSkinData::GetServerModelData(int relativeID) const {
    for (const ModelData& entry : ModelDataList)
        if (entry.relativeID == relativeID) return entry.modelData();
    return nullptr;
}

const CharacterSkinData* CharacterData::SkinData::skinData() const {
    const CharacterSkinData* const found =
        skinID < 0 ? nullptr : CharacterSkinDataMgr::Instance().GetActorSkinDataObject(skinID);
    if (!found) GameLogging::Error("Skin {0} is missing (number {1} on the server)", skinID, relativeID);
    return found;
}

const CharacterData::SkinData* CharacterData::GetSkinData(int skinID) const {
    for (const SkinData& entry : SkinDataList)
        if (const CharacterSkinData* const skin = entry.skinData(); skin && skin->SkinID == skinID)
            return &entry;
    return nullptr;
}

const CharacterSkinData* CharacterData::DefaultCharacterSkinData() const {
    const SkinData* const entry = DefaultSkinData();
    return entry ? entry->skinData() : nullptr;
}

const CharacterData::SkinData* CharacterData::GetServerSkinData(int relativeID) const {
    for (const SkinData& entry : SkinDataList)
        if (entry.relativeID == relativeID) return &entry;
    return nullptr;
}

bool CharacterData::HasSkin(int skinID) const {
    // Looks at ids alone and loads nothing. It can be true for a skin that GetSkinData does not
    // find because its data is missing.
    return std::any_of(SkinDataList.begin(), SkinDataList.end(),
                       [&](const SkinData& entry) { return entry.skinID == skinID; });
}

void DynamicCharacterDataMgr::Load(const std::string& path) {
    auto file = ResourcesMgr::Instance().GetRes<DynamicCharacterDataObject>(path);
    // A missing file is logged and nothing is kept for the role.
    if (!file) return GameLogging::Error("Role {0} is missing", path);
    // Read before the data is moved: within one call, the order in which arguments are evaluated
    // is not fixed. The role's number from the file, not the path, becomes the key.
    const int role = file->staticData.RoleID;
    Keep(role, std::move(file->staticData));
}
