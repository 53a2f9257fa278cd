/*
 * Maps the fields of effect assets to their structs and follows an effect's numbers down to a
 * model. FXData yields a skin, the skin turns a key into a model id, and FXModelDataMgr reads that
 * model's file and keeps the row. A missing skin or model comes back to the caller as null.
 */
#include "lobby/actors/effect_tables.h"
#include "core/settings/setting_mgr.h"

// The strings are the names used in the assets, whatever their spelling, so they must stay as they
// are even if a member is renamed.
FIELDS(FXModelData, FIELD_AS("id", ModelID), FIELD_AS("effectId", EffectID), FIELD_AS("skinId", SkinID),
       FIELD_AS("filePath", QualityPath), FIELD_AS("startDummy", StartDummy), FIELD_AS("endDummy", EndDummy),
       FIELD_AS("offsetPostion", OffsetPosition), FIELD_AS("offsetRotate", OffsetRotate),
       FIELD_AS("scale", Scale), FIELD_AS("isScale", IsScale), FIELD_AS("isFadeOut", IsFadeOut),
       FIELD_AS("cameraOffset", CameraOffset), FIELD_AS("m_IsRotate", IsRotate), FIELD_AS("isLoop", IsLoop),
       FIELD_AS("ignoreRevolution", IsIgnoreRevolution), FIELD_AS("isLight", IsLight),
       FIELD_AS("length", Length), FIELD_AS("range", Range), FIELD_AS("areaType", AreaType),
       FIELD_AS("rotateType", RotateType), FIELD_AS("playSoundEvent", PlaySoundEvent),
       FIELD_AS("removeSoundEvent", RemoveSoundEvent))
FIELDS(FXModelDataObject, FIELD(staticData))
FIELDS(FXSkinData::Model, FIELD(key), FIELD(modelID))
FIELDS(FXSkinData, FIELD_AS("id", SkinID), FIELD_AS("defaultModelKey", DefaultModelKey),
       FIELD_AS("listModel", ModelList))
FIELDS(FXSkinDataObject, FIELD(staticData))
FIELDS(FXData::Skin, FIELD(relativeID), FIELD(skinID))
FIELDS(FXData, FIELD_AS("id", ID), FIELD_AS("defaultSkinID", DefaultSkinID),
       FIELD_AS("fXActorType", FXActorType), FIELD_AS("isAlwasVisible", IsAlwaysVisible),
       FIELD_AS("effectLifeTime", EffectLifeTime), FIELD_AS("fxCloseType", FxCloseType),
       FIELD_AS("fxTilingType", FxTilingType), FIELD_AS("fxMinQuality", FxMinQuality),
       FIELD_AS("listSkin", SkinList), FIELD_AS("limitEffectMaxNumber", LimitEffectMaxNumber))
FIELDS(FXDataObject, FIELD(staticData))

const FXModelData* FXModelDataMgr::GetFXModelDataObject(int key, int modelID) {
    // Both numbers form the map's key because both are in the file name: key 1 with model 205 is
    // effect_1_205.asset.
    if (const auto found = rows_.find({key, modelID}); found != rows_.end()) return &found->second;
    auto file = ResourcesMgr::Instance().GetRes<FXModelDataObject>(
        Format("Assets/EditorResources/configs/Effect/EffectModel/effect_{0}_{1}.asset", key, modelID));
    // A std::map keeps its elements in place, so the returned pointers last until OnUnload. A
    // failed read isn't stored, and the next call tries again.
    return file ? &rows_.emplace(std::pair(key, modelID), std::move(file->staticData)).first->second
                : nullptr;
}

const FXModelData* FXSkinData::GetModelData(int key) const {
    // An id of 0 means no model, so a listed model with id 0 counts as missing too.
    const int model = GetModelIDByKey(key);
    return model ? FXModelDataMgr::Instance().GetFXModelDataObject(key, model) : nullptr;
}

int FXSkinData::GetModelIDByKey(int key) const {
    const auto found = std::ranges::find(ModelList, key, &Model::key);
    return found == ModelList.end() ? 0 : found->modelID;
}

int FXSkinData::GetModelKeyByModelID(int modelID) const {
    const auto found = std::ranges::find(ModelList, modelID, &Model::modelID);
    return found == ModelList.end() ? 0 : found->key;
}

// The skin must be in this effect's own list. A skin of another effect gives null, even if it has
// a file.
const FXSkinData* FXData::GetSkinData(int skinID) const {
    return std::ranges::find(SkinList, skinID, &Skin::skinID) == SkinList.end()
               ? nullptr
               : FXSkinDataMgr::Instance().GetFXSkinDataObject(skinID);
}

const FXModelData* FXData::DefaultModelData() const {
    const FXSkinData* const skin = DefaultSkinData();
    return skin ? skin->DefaultModelData() : nullptr;
}

// Compares two enums as numbers, so both must rank from low to high in the same steps. A setting
// equal to the minimum is enough.
bool FXData::ShowOnThisQuality() const {
    return int(SettingMgr::Instance().CurrentSetting().EffectQuality.Value()) >= int(FxMinQuality);
}
