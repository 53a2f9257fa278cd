#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "lobby/heroes/hero_types.h"
#include "lobby/players/summoner_info.h"
#include <optional>
#include <random>

// The hero whom a skin belongs to: his id is the first four digits of the skin's.
constexpr int HeroOfSkin(int skinId) {
    while (skinId > 9999) skinId /= 10;
    return skinId;
}

// What is shown of a hero.
struct HeroItemData {
    int heroID = 0;
    std::string name;   // a key, as are the other texts; see below
    int locationType = 0;
    std::string fixedPos1, fixedPos2;                                    // what he is good for
    int atkAttri = 0, magicAttri = 0, defenseAttri = 0, diffAttri = 0;   // the last: how hard he is to play
    std::string squareHeadPath, roundHeadPath, heroCardPath;
    int markSoundID = 0;
    std::string heroStory, jobIconPath, heroSlogan;
    GameData::HeroOccupationType occupationType{};
    int sortId = 0;
    std::vector<GameData::Item::RecommendWayType> ways;   // the lanes where he does best
    HAS_FIELDS;

    std::string Name() const;   // in the player's language, like all that follow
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
    static constexpr const char *path = "Assets/EditorResources/configs/Item/Hero/heroitems.asset",
                                *missing = "There is no hero {0}";
    static constexpr bool lastCounts = true;
    bool NeedLoad() const override { return true; }

    const HeroItemData* GetHeroItemData(int heroId) const { return Get(heroId); }   // null: there is none
    // Heroes of that role whom the shop sells, and all heroes at all: both as HeroIDDataMgr lists them.
    std::vector<const HeroItemData*> GetOccupationHero(GameData::HeroOccupationType occupation) const;
    std::vector<int> GetAllHeroId() const;
};

// All heroes in the order that every list of them has, with what belongs to each.
struct IdData {
    int heroId = 0;
    bool isNew = false;
    int defaultSkinId = 0;
    std::vector<int> skinsId;   // with the default one
    std::vector<int> talksId;   // what he says to other players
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

    const std::vector<IdData>& HeroIdData();   // read at its first use
    std::vector<int> GetHeroSkinsId(int heroId);
    int GetHeroDefaultSkinId(int heroId);                  // 0: there is no such hero
    std::vector<int> GetHeroSkinsIdByServer(int heroId);   // the default one, then those that the shop sells
    int RandomHeroTalkId(int heroId);

protected:
    void OnLoad() override { HeroIdData(); }
    void OnUnload() override { heroIDData_.reset(); }

private:
    const IdData* Find(int heroId);
    std::optional<HeroIDDataObject::HeroIDData> heroIDData_;
    std::minstd_rand random_{std::random_device{}()};
};

// The experience with which a hero comes to his levels in a battle.
struct HeroEXPData {
    std::vector<int> expData;    // from each level to the next
    std::vector<int> levelExp;   // from the first level to each
    HAS_FIELDS;

    int GetLevelEXP(int level) const;   // 0: there is no such level
    void CalculateLevelEXP();           // fills levelExp, for a table that lacks it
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
