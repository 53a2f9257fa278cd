#pragma once
#include "core/assets/table_mgr.h"
#include "lobby/items/base_item_data.h"
#include "protocol/messages/rune_types.h"

// An attribute that runes improve, in hundredths of the value players see.
struct RuneAttribute {
    RuneAttributeType attributeType{};
    int attributeValue = 0;
    HAS_FIELDS;
};

// A kind of rune at one of five levels.
struct RuneItemData : BaseItemData {
    RuneType runeType{};
    RuneAttribute runeMainAttribute;
    RuneQuality runeQuality = RuneQuality::White;
    int level = 0;
    int buyChip = 0;   // chips for selling one
    HAS_FIELDS;
};

struct RuneItemDataObject {
    std::vector<RuneItemData> staticData;
    HAS_FIELDS;
};

struct RuneItemDataMgr : TableMgr<RuneItemDataMgr, &RuneItemDataObject::staticData, &RuneItemData::id> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Rune/runeitems.asset";
    static constexpr bool lastRowWins = true;
    const RuneItemData* GetRuneItemData(int itemID) const { return Get(itemID); }   // null if there is none
};

// A skill that a category of a page grants once its runes have enough levels in total.
struct RuneSkillData {
    int id = 0;
    std::string skillName, runeDes, typeName;   // keys, translated by the functions below
    int openRuneSkillLevel = 0;                 // total of levels needed
    int runeSkillType = 0;                      // its category, starting at 1
    std::string runeSkillIconPath;
    HAS_FIELDS;

    RuneType Type() const { return RuneType(runeSkillType - 1); }
    std::string SkillName() const;   // in the player's language, like the next two
    std::string RuneDes() const;
    std::string TypeName() const;
};

struct RuneSkillDataObject {
    RuneSkillData staticData;
    HAS_FIELDS;
};

class RuneSkillDataMgr : public RowFilesMgr<RuneSkillDataMgr, &RuneSkillDataObject::staticData> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/RuneSkill/item_{0}.asset";
    const RuneSkillData* GetRuneSkillData(int itemID) { return Get(itemID); }

protected:
    void OnLoad() override {
        for (const EnumText& skill : EnumTexts(RuneSkillId())) Get(skill.value);
    }
};

// Prices of draws from the rune master.
struct RuneMasterData {
    int index = 0;
    std::string name;
    int goldCost = 0, moneyCost = 0;
    int mustGet = 0;   // a good rune is guaranteed within that many draws
    int freeTime = 0;
    int dayLimit = 0;   // maximum number of draws a day
    HAS_FIELDS;
};

struct RuneMasterDataObject {
    RuneMasterData staticData;
    HAS_FIELDS;
};

struct RuneMasterDataMgr : RowFilesMgr<RuneMasterDataMgr, &RuneMasterDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/RuneMaster/item_{0}.asset";
    const RuneMasterData* GetRuneMasterData(int itemID) { return Get(itemID); }
};

// The price of an additional rune page.
struct RunePageItemData {
    int id = 0;   // 0: the first additional page
    int price = 0;
    HAS_FIELDS;
};

struct RunePageItemDataObject {
    std::vector<RunePageItemData> runePageData;
    HAS_FIELDS;
};

struct RunePageItemDataMgr
    : TableMgr<RunePageItemDataMgr, &RunePageItemDataObject::runePageData, &RunePageItemData::id> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/RunePage/RunePage.asset";
    // The price of a rune page; pages beyond the last row cost the same as the last. Null if there are no
    // prices.
    const RunePageItemData* GetRunePageItemData(int index) const;
};

// Recommended runes for a hero: five sets, each with one rune of each kind.
struct RuneRecommendData {
    int id = 0;
    std::string heroName;
    std::string fixedOne;
    int fireRuneTypeOneId = 0, woodRuneTypeOneId = 0, waterRuneTypeOneId = 0, windRuneTypeOneId = 0;
    std::string fixedTwo;
    int fireRuneTypeTwoId = 0, woodRuneTypeTwoId = 0, waterRuneTypeTwoId = 0, windRuneTypeTwoId = 0;
    std::string fixedThree;
    int fireRuneTypeThreeId = 0, woodRuneTypeThreeId = 0, waterRuneTypeThreeId = 0, windRuneTypeThreeId = 0;
    std::string fixedFour;
    int fireRuneTypeFourId = 0, woodRuneTypeFourId = 0, waterRuneTypeFourId = 0, windRuneTypeFourId = 0;
    std::string fixedFive;
    int fireRuneTypeFiveId = 0, woodRuneTypeFiveId = 0, waterRuneTypeFiveId = 0, windRuneTypeFiveId = 0;
    HAS_FIELDS;

    struct Set {
        std::string name;
        std::array<int, 4> runes;   // ids in the table
    };

    std::array<Set, 5> Sets() const;
};

struct RuneRecommendItemDataObject {
    RuneRecommendData staticData;
    HAS_FIELDS;
};

struct RuneRecommendManifest {
    struct RuneRecommendItemIDItemData {
        std::vector<int> itemIds;   // the heroes
        HAS_FIELDS;
    };

    RuneRecommendItemIDItemData runeRecommendItemData;
    HAS_FIELDS;
};

class RuneRecommendItemDataMgr
    : public RowFilesMgr<RuneRecommendItemDataMgr, &RuneRecommendItemDataObject::staticData> {
public:
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/RuneRecommendItem/item_{0}.asset";
    const RuneRecommendData* GetRuneRecommendItemData(int heroId) { return Get(heroId); }
    const std::vector<int>& Heroes();   // heroes with recommendations

private:
    std::optional<RuneRecommendManifest> manifest_;
};

// An attribute that the rune shop can be filtered by.
struct RuneShopAttributeData {
    int id = 0;
    std::string des;   // a key
    int sortID = 0;    // position in the list
    HAS_FIELDS;
};

struct RuneShopAttributeDataObject {
    RuneShopAttributeData staticData;
    HAS_FIELDS;
};

struct RuneShopAttributeItemDataMgr
    : RowFilesMgr<RuneShopAttributeItemDataMgr, &RuneShopAttributeDataObject::staticData> {
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/RuneAttributeItem/item_{0}.asset";
    static constexpr const char* manifestPath =
        "Assets/EditorResources/configs/Item/RuneAttributeItem/Manifest.asset";
    const RuneShopAttributeData* GetRuneShopAttributeData(int id) { return Get(id); }
    std::vector<const RuneShopAttributeData*> All();   // sorted by position
};

struct RuneItemPropHelper {
    // The first of these attributes that the message's record has; none if it has none.
    template <class Attr> static std::optional<RuneAttribute> NewRuneAttribute(const Attr& entry) {
        using enum RuneAttributeType;
#define ATTRIBUTE(key, type)                                                                                 \
    if (entry.Has##key) return RuneAttribute {                                                               \
            type, int(entry.key)                                                                             \
        }
        ATTRIBUTE(PAtk, Attack_Power);
        ATTRIBUTE(PDefPnt, Armor_Penetration);
        ATTRIBUTE(PAtkSpd, Attack_Speed);
        ATTRIBUTE(PAtkVmp, Attack_Vampire);
        ATTRIBUTE(MaxHp, HP_Limit);
        ATTRIBUTE(RegHp, HP_Replay);
        ATTRIBUTE(PDef, Armor_Power);
        ATTRIBUTE(MDef, Magic_Resistance);
        ATTRIBUTE(RegMp, Magic_Reply);
        ATTRIBUTE(MDefPnt, Spell_Peneration);
        ATTRIBUTE(MAtk, Spell_Power);
        ATTRIBUTE(MReuse, Cooling_Down);
        ATTRIBUTE(PCri, Cri);
        ATTRIBUTE(SpeedRate, RuneAttributeType::SpeedRate);
        ATTRIBUTE(MaxMp, MaxMap);
#undef ATTRIBUTE
        return {};
    }
};
