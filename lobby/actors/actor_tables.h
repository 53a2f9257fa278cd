#pragma once
#include "base/vector.h"
#include "core/assets/table_mgr.h"
#include "core/models/dummy_type.h"
#include "core/models/effect_rotate_type.h"
#include "lobby/actors/charactor_define.h"

// What the actors of a battle are: a role has skins, and a skin has models. Each is a file of its own, read
// when somebody first asks for it. What refers to one by number finds it each time, or none.

struct CharactorModelData {
    int ModelID = 0;
    float Scale = 1, EffectScale = 0;
    float Radius = 0.5f;   // of its body
    std::string name;
    std::string PlaySoundEvent;   // when it comes into the scene
    std::string IconPath, SquareIconPath;
    std::string QualityPath;    // its template
    std::string TBAModelPath;   // the same, drawn many at once
    EACTORMOVETYPE MoveType = EACTORMOVETYPE::Ground;
    EACTORBIRTHTYPE BirthType = EACTORBIRTHTYPE::Ground;
    DummyType BirthDummy = Dummy_self;        // from where it starts, or its shots do
    DummyType TargetDummy = Dummy_middle_0;   // where others aim
    float OuterOutlineWidth = 0.075f;
    Color OuterOutlineColor{0, 0, 0, 0}, SelfColor{0, 0, 0, 0}, BackLightColor{0, 0, 0, 0};
    float BackLightIntensity = 0;
    float InnerRange = 0, OuterRange = 0;   // a tower warns whoever comes so near
    float ShadowSize = 0, ShadowRange = 0;
    EffectRotateType RotateType = Rotate_Trans;
    MotionStateMachineType MotionStateType = MotionStateMachineType::None;
    HAS_FIELDS;

    std::string Name() const;   // in the player's language
};
struct CharactorModelDataObject {
    CharactorModelData staticModelData;
    HAS_FIELDS;
};
struct CharactorModelDataMgr
    : RowFilesMgr<CharactorModelDataMgr, &CharactorModelDataObject::staticModelData> {
    static constexpr const char *path = "Assets/EditorResources/configs/model/model_{0}.asset", *missing = "";
    const CharactorModelData* GetActorModelDataObject(int modelID) { return Get(modelID); }
};

struct CharactorSkinData {
    struct ModelData {
        int relativeID = 0, modelID = 0;
        HAS_FIELDS;
        const CharactorModelData* modelData() const;
    };
    int SkinID = 0;
    std::vector<ModelData> ModelDataList;
    int DefaultModelID = 0;
    int BankID = 0;         // of its sounds
    std::string SoundKey;   // the switch that chooses among them
    std::string skinName;
    std::string SkinCardPath;
    std::vector<std::int64_t> LstLinkActorSkin;
    std::vector<ModelData> ListCommonModelData;   // shared with other skins: mounts, what it is changed into
    int Key = 0;
    HAS_FIELDS;

    std::string SkinName() const;                                // in the player's language
    const CharactorModelData* GetModelData(int modelID) const;   // null: it has none such; so do the next
    const CharactorModelData* DefaultModelData() const { return GetModelData(DefaultModelID); }
    bool HasModel(int modelID) const { return GetModelData(modelID); }
    const CharactorModelData* GetServerModelData(int relativeID) const;
    const CharactorModelData* GetCommonModelData(int modelID) const;
    bool HasCommonModel(int modelID) const { return GetCommonModelData(modelID); }
};
struct CharactorSkinDataObject {
    CharactorSkinData staticData;
    HAS_FIELDS;
};
struct CharactorSkinDataMgr : RowFilesMgr<CharactorSkinDataMgr, &CharactorSkinDataObject::staticData> {
    static constexpr const char *path = "Assets/EditorResources/configs/skin/skin_{0}.asset", *missing = "";
    const CharactorSkinData* GetActorSkinDataObject(int skinID);
};

struct CharactorData {
    struct SkinData {
        int relativeID = 0;   // the server's number for it
        int skinID = 0;
        HAS_FIELDS;
        const CharactorSkinData* skinData() const;   // null, with a line in the log: there is none
    };
    int RoleID = 0;
    std::string name;
    EProfessionType ProfessionType = EProfessionType::Tank;
    float InnerSight = 0, OuterSight = 0;
    std::vector<SkinData> SkinDataList;
    int DefaultSkinID = 0;
    float DeathDelay = 0, DestroyDelay = 0;   // seconds after its death until it is hidden, and removed
    ARMORTYPE ArmorType = ARMOR_NORMAL;
    std::string SceneType;
    int RiderRelateRiderID = 0;                            // of a hero or a mount: who rides
    int RiderRelateHeroID = 0, RiderRelateVehicleID = 0;   // of a rider: who else stands for him
    RIDESTATE DefaultRideState = RIDESTATE::None;
    HAS_FIELDS;

    std::string Name() const;                        // in the player's language
    const SkinData* GetSkinData(int skinID) const;   // null: it has none such; so do the next
    const SkinData* DefaultSkinData() const { return GetSkinData(DefaultSkinID); }
    const CharactorSkinData* DefaultCharactorSkinData() const;
    const SkinData* GetServerSkinData(int relativeID) const;
    bool HasSkin(int skinID) const;
};
// Of those that the battle server knows.
struct DynamicCharactorData : CharactorData {
    EACTORROLETYPE RoleType = EROLE_NONE;
    HAS_FIELDS;
};
struct DynamicCharactorDataObject {
    DynamicCharactorData staticData;
    HAS_FIELDS;
};
class DynamicCharactorDataMgr
    : public RowFilesMgr<DynamicCharactorDataMgr, &DynamicCharactorDataObject::staticData> {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/actor/actor_{0}.asset", *missing = "";
    const DynamicCharactorData* GetData(int actorID) { return Get(actorID); }
    void Load(const std::string& path);   // ahead of its use
    using CountedData::Load;
};
// The same for loading screens.
struct LoadingDynamicCharactorDataMgr
    : RowFilesMgr<LoadingDynamicCharactorDataMgr, &DynamicCharactorDataObject::staticData> {
    static constexpr const char *path = DynamicCharactorDataMgr::path, *missing = "";
    const DynamicCharactorData* GetData(int dataID);
};

// What a battle loads ahead for a skin of an actor; the id is the actor's * 100 + the skin's number.
struct CharactorSkinRes {
    std::int64_t Id = 0;
    std::string CharactorDataPath;
    std::vector<std::int64_t> lstLinkActorSkin;   // which need the same
    std::vector<std::string> lstSkillPath, lstSkillReactable;
    std::vector<std::string> lstBankSelf, lstBankOther;   // sounds, for the player himself and for others
    std::vector<std::string> lstBehavior;
    std::vector<std::int64_t> lstAiActorSkin, lstFxActorSkin;
    HAS_FIELDS;
};
struct CharactorSkinResObj {
    static constexpr const char* path = "Assets/EditorResources/configs/ActorResLink/{0}.asset";
    CharactorSkinRes staticData;
    HAS_FIELDS;
};
