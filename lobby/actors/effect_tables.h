#pragma once
#include "base/vector.h"
#include "core/assets/table_mgr.h"
#include "core/models/dummy_type.h"
#include "core/models/effect_rotate_type.h"
#include "lobby/actors/effect_define.h"
#include <map>

// The visual effects of battles. An effect has skins, and a skin has models, for example one for friends and
// one for enemies. Each is a file of its own, read on first use.

struct FXModelData {
    int ModelID = 0, EffectID = 0, SkinID = 0;
    std::string QualityPath;                                            // template
    DummyType StartDummy = Dummy_middle_0, EndDummy = Dummy_middle_0;   // position; EndDummy: a line's end
    Vector3 OffsetPosition, OffsetRotate;
    float Scale = 0;        // for a line: its width
    bool IsScale = false;   // scales with its actor
    bool IsFadeOut = false;
    float CameraOffset = 0;   // how far it is moved toward the camera
    ERotateByType IsRotate = ERotateByType::None;
    bool IsLoop = false, IsIgnoreRevolution = false;
    bool IsLight = false;   // affected by lighting
    float Length = 0, Range = 0;
    EffectAreaType AreaType = EffectAreaType::Point;
    EffectRotateType RotateType = Rotate_Trans;
    std::string PlaySoundEvent, RemoveSoundEvent;
    HAS_FIELDS;
};

struct FXModelDataObject {
    FXModelData staticData;
    HAS_FIELDS;
};

class FXModelDataMgr : public TDataSingleton<FXModelDataMgr> {
public:
    const FXModelData* GetFXModelDataObject(int key, int modelID);   // null if there is none

protected:
    void OnUnload() override { rows_.clear(); }

private:
    std::map<std::pair<int, int>, FXModelData> rows_;
};

struct FXSkinData {
    struct Model {
        int key = 0;   // selects this model
        int modelID = 0;
        HAS_FIELDS;
    };

    int SkinID = 0;
    int DefaultModelKey = 0;
    std::vector<Model> ModelList;
    HAS_FIELDS;

    const FXModelData* GetModelData(int key) const;   // null if there is none
    const FXModelData* DefaultModelData() const { return GetModelData(DefaultModelKey); }
    bool HasModelKey(int key) const { return GetModelIDByKey(key); }
    int GetModelIDByKey(int key) const;            // 0 if there is none
    int GetModelKeyByModelID(int modelID) const;   // 0 if there is none
};

struct FXSkinDataObject {
    FXSkinData staticData;
    HAS_FIELDS;
};

struct FXSkinDataMgr : RowFilesMgr<FXSkinDataMgr, &FXSkinDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Effect/EffectSkin/skin_{0}.asset";
    const FXSkinData* GetFXSkinDataObject(int skinID) { return Need(skinID); }
};

struct FXData {
    struct Skin {
        int relativeID = 0, skinID = 0;
        HAS_FIELDS;
    };

    int ID = 0;
    int DefaultSkinID = 0;
    EFXACTORTYPE FXActorType = EFXACTORTYPE::EFX_NONE;
    bool IsAlwaysVisible = false;   // also in fog
    float EffectLifeTime = 0;       // seconds; 0: until it has finished
    EFXCLOSETYPE FxCloseType = EFXCLOSETYPE::SET_ACTIVE;
    EFXTILINGTYPE FxTilingType = EFXTILINGTYPE::EFX_NONE;
    EFXMINQUALITY FxMinQuality = EFXMINQUALITY::FXQUALITY_LOW;
    std::vector<Skin> SkinList;
    int LimitEffectMaxNumber = 0;   // if above 0, one actor can have one more than this
    HAS_FIELDS;

    bool IsBind() const {   // attached to an actor
        return FXActorType == EFXACTORTYPE::EFX_CHARACTOR ||
               FXActorType == EFXACTORTYPE::EFX_CHARACTER_LIMIT_RANGE;
    }

    const FXSkinData* GetSkinData(int skinID) const;   // null if there is none
    const FXSkinData* DefaultSkinData() const { return GetSkinData(DefaultSkinID); }
    bool HasSkin(int skinID) const { return GetSkinData(skinID); }
    const FXModelData* DefaultModelData() const;   // null if there is none
    bool ShowOnThisQuality() const;                // at the quality that the player has selected
};

struct FXDataObject {
    FXData staticData;
    HAS_FIELDS;
};

struct FXDataMgr : RowFilesMgr<FXDataMgr, &FXDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Effect/Effect/effect_{0}.asset";
    const FXData* GetFXData(int fxID) { return Get(fxID); }
};
