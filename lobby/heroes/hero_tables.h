#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "lobby/heroes/hero_types.h"
#include "lobby/players/summoner_info.h"
#include <optional>
#include <random>

// The hero that a skin belongs to: its id is the first four digits of the skin's.
constexpr int HeroOfSkin(int skinId) {
    while (skinId > 9999) skinId /= 10;
    return skinId;
}

// What is displayed about a hero.
struct HeroItemData {
    int heroID = 0;
    std::string name;   // a text key, like all texts here
    int locationType = 0;
    std::string fixedPos1, fixedPos2;                                    // what the hero is good at
    int atkAttri = 0, magicAttri = 0, defenseAttri = 0, diffAttri = 0;   // diffAttri: difficulty
    std::string squareHeadPath, roundHeadPath, heroCardPath;
    int markSoundID = 0;
    std::string heroStory, jobIconPath, heroSlogan;
    GameData::HeroOccupationType occupationType{};
    int sortId = 0;
    std::vector<GameData::Item::RecommendWayType> ways;   // recommended lanes
    HAS_FIELDS;

    std::string Name() const;   // in the player's language, like those below
    std::string FixedPos1() const;
    std::string FixedPos2() const;
    std::string HeroStory() const;
    std::string HeroSlogan() const;
};

struct HeroItemDataObject {
    std::vector<HeroItemData> staticData;
    HAS_FIELDS;
};

class HeroItemDataMgr
    : public TableMgr<HeroItemDataMgr, &HeroItemDataObject::staticData, &HeroItemData::heroID>,
      public IReLoad {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Hero/heroitems.asset";
    static constexpr bool lastRowWins = true;
    bool NeedLoad() const override { return true; }

    const HeroItemData* GetHeroItemData(int heroId) const { return Get(heroId); }   // null if there is none
    // Heroes of a role that the shop sells, and the ids of all heroes, both in the order of HeroIDDataMgr.
    std::vector<const HeroItemData*> GetOccupationHero(GameData::HeroOccupationType occupation) const;
    std::vector<int> GetAllHeroId() const;
};

// All heroes in the order used by every list, with their skins and lines.
struct IdData {
    int heroId = 0;
    bool isNew = false;
    int defaultSkinId = 0;
    std::vector<int> skinsId;   // including the default one
    std::vector<int> talksId;   // lines to other players
    HAS_FIELDS;
};

struct HeroIDDataObject {
    struct HeroIDData {
        std::vector<IdData> heroData;
        HAS_FIELDS;
    };

    HeroIDData staticData;
    HAS_FIELDS;
};

class HeroIDDataMgr : public TDataSingleton<HeroIDDataMgr>, public IReLoad {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Hero/HeroIDData.asset";
    bool NeedLoad() const override { return true; }

    const std::vector<IdData>& HeroIdData();   // read on first use
    std::vector<int> GetHeroSkinsId(int heroId);
    int GetHeroDefaultSkinId(int heroId);                  // 0 if there is no such hero
    std::vector<int> GetHeroSkinsIdByServer(int heroId);   // the default skin, then those the shop sells
    int RandomHeroTalkId(int heroId);

protected:
    void OnLoad() override { HeroIdData(); }
    void OnUnload() override { heroIDData_.reset(); }

private:
    const IdData* Find(int heroId);
    std::optional<HeroIDDataObject::HeroIDData> heroIDData_;
    std::minstd_rand random_{std::random_device{}()};
};

// The experience that a hero needs for each level in a battle.
struct HeroEXPData {
    std::vector<int> expData;    // by level: from the one before
    std::vector<int> levelExp;   // by level: from the first one
    HAS_FIELDS;

    int GetLevelEXP(int level) const;   // 0 if there is no such level
    void CalculateLevelEXP();           // fills levelExp if the table lacks it
};

struct HeroEXPDataObject {
    HeroEXPData staticData;
    HAS_FIELDS;
};

class HeroEXPDataMgr : public TDataSingleton<HeroEXPDataMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/HeroEXP/heroEXP.asset";
    const HeroEXPData* GetHeroEXPData() const { return heroEXPData_ ? &*heroEXPData_ : nullptr; }

protected:
    void OnLoad() override;
    void OnUnload() override { heroEXPData_.reset(); }

private:
    std::optional<HeroEXPData> heroEXPData_;
};
