#pragma once
#include "base/vector.h"
#include "core/assets/table_mgr.h"
#include "core/models/dummy_type.h"
#include "core/models/effect_rotate_type.h"
#include "lobby/actors/character_define.h"
#include "native/battle/skin_ids.h"
#include "protocol/messages/battle_kinds.h"

// The tables of actors in battles: a role has skins, and a skin has models. Each is a file of its own, read
// on first use. Functions that follow a number to another table return null if the row is missing there.

struct CharacterModelData {
    int ModelID = 0;
    float Scale = 1, EffectScale = 0;
    float Radius = 0.5f;   // of the body
    std::string name;
    std::string PlaySoundEvent;   // played when it enters the scene
    std::string IconPath, SquareIconPath;
    std::string QualityPath;    // template
    std::string TBAModelPath;   // template for drawing many at once
    EACTORMOVETYPE MoveType = EACTORMOVETYPE::Ground;
    EACTORBIRTHTYPE BirthType = EACTORBIRTHTYPE::Ground;
    DummyType BirthDummy = Dummy_self;        // the point on its caster's or parent's body where it starts
    DummyType TargetDummy = Dummy_middle_0;   // where others aim
    float OuterOutlineWidth = 0.075f;
    Color OuterOutlineColor{0, 0, 0, 0}, SelfColor{0, 0, 0, 0}, BackLightColor{0, 0, 0, 0};
    float BackLightIntensity = 0;
    float InnerRange = 0, OuterRange = 0;   // where a tower's warning turns red, and where it begins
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
    static constexpr const char* path = "Assets/EditorResources/configs/model/model_{0}.asset";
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
    int BankID = 0;         // sound bank
    std::string SoundKey;   // the switch that selects its sounds
    std::string skinName;
    std::string SkinCardPath;
    std::vector<std::int64_t> LstLinkActorSkin;
    std::vector<ModelData> ListCommonModelData;   // shared with other skins: mounts, transformations
    int Key = 0;
    HAS_FIELDS;

    std::string SkinName() const;                                // in the player's language
    const CharacterModelData* GetModelData(int modelID) const;   // null if there is none, as below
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
    static constexpr const char* path = "Assets/EditorResources/configs/skin/skin_{0}.asset";
    const CharacterSkinData* GetActorSkinDataObject(int skinID) { return Get(skinID); }
};

struct CharacterData {
    struct SkinData {
        int relativeID = 0;   // the server's number for it
        int skinID = 0;
        HAS_FIELDS;
        const CharacterSkinData* skinData() const;   // null and logged if there is none
    };

    int RoleID = 0;
    std::string name;
    EProfessionType ProfessionType = EProfessionType::Tank;
    float InnerSight = 0, OuterSight = 0;
    std::vector<SkinData> SkinDataList;
    int DefaultSkinID = 0;
    float DeathDelay = 0, DestroyDelay = 0;   // seconds from its death until it is hidden, and removed
    ARMORTYPE ArmorType = ARMOR_NORMAL;
    std::string SceneType;
    int RiderRelateRiderID = 0;                            // for a hero or a mount: its rider
    int RiderRelateHeroID = 0, RiderRelateVehicleID = 0;   // for a rider: the hero and the mount that show it
    RIDESTATE DefaultRideState = RIDESTATE::None;
    HAS_FIELDS;

    std::string Name() const;                        // in the player's language
    const SkinData* GetSkinData(int skinID) const;   // null if there is none, as below
    const SkinData* DefaultSkinData() const { return GetSkinData(DefaultSkinID); }
    const CharacterSkinData* DefaultCharacterSkinData() const;
    const SkinData* GetServerSkinData(int relativeID) const;
    bool HasSkin(int skinID) const;
};

// The client's data for an actor that the battle server controls.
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
    static constexpr const char* path = "Assets/EditorResources/configs/actor/actor_{0}.asset";
    const DynamicCharacterData* GetData(int actorID) { return Get(actorID); }
    void Load(const std::string& path);   // loads a file before it is needed
    using CountedData::Load;
};

// The same table for loading screens.
struct LoadingDynamicCharacterDataMgr
    : RowFilesMgr<LoadingDynamicCharacterDataMgr, &DynamicCharacterDataObject::staticData> {
    static constexpr const char* path = DynamicCharacterDataMgr::path;
    const DynamicCharacterData* GetData(int dataID) { return Need(dataID); }
};

// What a battle preloads for one skin of an actor. Its id is the actor's id * 100 + the skin's number.
struct CharacterSkinRes {
    std::int64_t Id = 0;
    std::string CharactorDataPath;
    std::vector<std::int64_t> lstLinkActorSkin;   // other actors that it brings along
    std::vector<std::string> lstSkillPath, lstSkillReactable;
    std::vector<std::string> lstBankSelf, lstBankOther;   // sound banks for the player's hero, and for others
    std::vector<std::string> lstBehavior;
    std::vector<std::int64_t> lstAiActorSkin, lstFxActorSkin;
    HAS_FIELDS;
};

struct CharacterSkinResObj {
    static constexpr const char* path = "Assets/EditorResources/configs/ActorResLink/{0}.asset";
    CharacterSkinRes staticData;
    HAS_FIELDS;
};
