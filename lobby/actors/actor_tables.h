#pragma once
#include "base/vector.h"
#include "core/assets/table_mgr.h"
#include "core/models/dummy_type.h"
#include "core/models/effect_rotate_type.h"
#include "lobby/actors/character_define.h"

// What the actors of a battle are: a role has skins, and a skin has models. Each is a file of its own, read
// when somebody first asks for it. What refers to one by number finds it each time, or none.

struct CharacterModelData {
    int ModelID = 0;
    float Scale = 1, EffectScale = 0;
    float Radius = 0.5f;   // of its body
    std::string name;
    std::string PlaySoundEvent;   // when it comes into the scene
    std::string IconPath, SquareIconPath;
    std::string QualityPath;    // its template
    std::string TBAModelPath;   // the template of many that are drawn at once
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
struct CharacterModelDataObject {
    CharacterModelData staticModelData;
    HAS_FIELDS;
};
struct CharacterModelDataMgr
    : RowFilesMgr<CharacterModelDataMgr, &CharacterModelDataObject::staticModelData> {
    static constexpr const char *path = "Assets/EditorResources/configs/model/model_{0}.asset", *missing = "";
    const CharacterModelData* GetActorModelDataObject(int modelID) { return Get(modelID); }
};

struct CharacterSkinData {
    struct ModelData {
        int relativeID = 0, modelID = 0;
        HAS_FIELDS;
        const CharacterModelData* modelData() const;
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
    const CharacterModelData* GetModelData(int modelID) const;   // null: it has none such; so do the next
    const CharacterModelData* DefaultModelData() const { return GetModelData(DefaultModelID); }
    bool HasModel(int modelID) const { return GetModelData(modelID); }
    const CharacterModelData* GetServerModelData(int relativeID) const;
    const CharacterModelData* GetCommonModelData(int modelID) const;
    bool HasCommonModel(int modelID) const { return GetCommonModelData(modelID); }
};
struct CharacterSkinDataObject {
    CharacterSkinData staticData;
    HAS_FIELDS;
};
struct CharacterSkinDataMgr : RowFilesMgr<CharacterSkinDataMgr, &CharacterSkinDataObject::staticData> {
    static constexpr const char *path = "Assets/EditorResources/configs/skin/skin_{0}.asset", *missing = "";
    const CharacterSkinData* GetActorSkinDataObject(int skinID);
};

struct CharacterData {
    struct SkinData {
        int relativeID = 0;   // the server's number for it
        int skinID = 0;
        HAS_FIELDS;
        const CharacterSkinData* skinData() const;   // null, with a line in the log: there is none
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
    const CharacterSkinData* DefaultCharacterSkinData() const;
    const SkinData* GetServerSkinData(int relativeID) const;
    bool HasSkin(int skinID) const;
};
// What the client knows of an actor whom the battle server controls.
struct DynamicCharacterData : CharacterData {
    EACTORROLETYPE RoleType = EROLE_NONE;
    HAS_FIELDS;
};
struct DynamicCharacterDataObject {
    DynamicCharacterData staticData;
    HAS_FIELDS;
};
class DynamicCharacterDataMgr
    : public RowFilesMgr<DynamicCharacterDataMgr, &DynamicCharacterDataObject::staticData> {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/actor/actor_{0}.asset", *missing = "";
    const DynamicCharacterData* GetData(int actorID) { return Get(actorID); }
    void Load(const std::string& path);   // ahead of its use
    using CountedData::Load;
};
// The table of such actors, for loading screens.
struct LoadingDynamicCharacterDataMgr
    : RowFilesMgr<LoadingDynamicCharacterDataMgr, &DynamicCharacterDataObject::staticData> {
    static constexpr const char *path = DynamicCharacterDataMgr::path, *missing = "";
    const DynamicCharacterData* GetData(int dataID);
};

// What a battle loads ahead for a skin of an actor; the id is the actor's * 100 + the skin's number.
struct CharacterSkinRes {
    std::int64_t Id = 0;
    std::string CharactorDataPath;
    std::vector<std::int64_t> lstLinkActorSkin;   // which need the same
    std::vector<std::string> lstSkillPath, lstSkillReactable;
    std::vector<std::string> lstBankSelf, lstBankOther;   // sounds, for the player himself and for others
    std::vector<std::string> lstBehavior;
    std::vector<std::int64_t> lstAiActorSkin, lstFxActorSkin;
    HAS_FIELDS;
};
struct CharacterSkinResObj {
    static constexpr const char* path = "Assets/EditorResources/configs/ActorResLink/{0}.asset";
    CharacterSkinRes staticData;
    HAS_FIELDS;
};
