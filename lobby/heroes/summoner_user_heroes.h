#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <cstdint>
#include <vector>

namespace GameMsg {
struct HeroQueryLimitedFreeHeroListResponse;
struct PushWeekFreeHeroUpdate;
}   // namespace GameMsg

// How a hero may be played whom the player doesn't own: by everybody this week, or once today.
enum class FreeType : int { None, WeekFree, DayFree };

// A skin of a hero, and whether the player has it.
struct SummonerHeroSkin {
    int SkinId = 0;
    int ExpireTime = 0;   // until when, in seconds of the lobby's clock; 0: for good
    bool IsOwn = false;
    bool IsAllSkin = false;   // an activity lends it
    bool IsOwnForever() const { return IsOwn && ExpireTime == 0; }
};

// A hero as the player has him.
class SummonerUserHero {
public:
    explicit SummonerUserHero(int heroId) : HeroId(heroId) {}

    int HeroId;
    bool IsNew = false;   // in the game
    bool IsOwn = false;
    std::int64_t GetTime = 0;   // since when; only to compare
    int ExpireTime = 0;         // until when, in seconds of the lobby's clock; 0: for good
    FreeType HeroPer{};
    bool IsAllHero = false;   // an activity lends him
    int DefaultSkinId = 0, PutOnSkinId = 0;
    std::vector<SummonerHeroSkin> heroSkins;
    bool IsOwnForever() const { return IsOwn && ExpireTime == 0; }

    std::vector<int> AllSkinId() const;
    std::vector<int> OwnSkinId() const;
    std::vector<int> OwnSkinIdForever() const;
    int OwnSkinCountIgnoreDefault() const;   // for good
    bool IsOwnThisSkin(int id) const;
    bool IsOwnThisSkinForever(int id) const;

    SummonerHeroSkin* GetHeroSkin(int id);   // null: he has none of that id
    const SummonerHeroSkin* GetHeroSkin(int id) const {
        return const_cast<SummonerUserHero*>(this)->GetHeroSkin(id);
    }
    bool AddHeroSkin(int id);   // false: he has it
    void InitHeroSkin(const std::vector<int>& ids);
    void AddOwnSkin(int id, int expireTime);
    bool RemoveOwnSkin(int id);   // false: he has none of that id
    void Dispose();               // the player owns neither him nor a skin of his
};

// All heroes, with what of them and of their skins the player owns or may use. The lobby tells it when he
// comes in, and whenever something changes.
class SummonerUserHeroManager : public TDataSingleton<SummonerUserHeroManager>,
                                public IReLoad,
                                public IClear {
public:
    bool NeedLoad() const override { return true; }
    std::vector<SummonerUserHero> AllSummonerHeroList;
    std::vector<int> WeekFreeHero, DayFreeHero, UsedDayFreeHero;   // the last: today, by the player
    int DayReqLevel = 0;
    bool IsAllHeroesRequested = false;   // the lobby has told which heroes he owns

    // The player's hero, good until heroes come or go. Null: there is no such hero; below 100000 there are no
    // skins.
    SummonerUserHero* GetSummonerUserHeroByID(int heroId);
    SummonerUserHero* GetSummonerUserHeroBySkinID(int skinId);
    bool HasSummonerHero(int heroId);
    bool IsDefaultSkinId(int skinId);   // also of an unknown hero
    int OwnHeroCount();                 // for good, like the next
    int OwnSkinCount();                 // without the default ones

    void AddOwnHero(int heroId, int expireTime, std::int64_t getTime);
    void RemoveOwnHero(int heroId);
    void AddOwnSkin(int skinId, int expireTime);
    void RemoveOwnSkin(int skinId);
    void SetHeroPutOnSkin(int heroId, int skinId);   // one that he owns for good

    void SetFreeHeroData(const GameMsg::HeroQueryLimitedFreeHeroListResponse& answer);
    void SetFreeHeroPermission(int heroId, FreeType per);
    void UpdateWeekFreeHeroData(const GameMsg::PushWeekFreeHeroUpdate& push);
    bool IsUsedDayFreeHero(int heroId) const;
    void AddUsedDayFreeHero(int heroId);
    void ResetUsedDayFreeHero(const std::vector<int>& ids) { UsedDayFreeHero = ids; }

    static bool IsSameCampUsed(int heroId);   // somebody on the player's side has chosen him in the room
    bool MayPlay(int heroId);                 // he has him, or has him for free today
    std::vector<int> GetCanUseHeroId(const std::vector<int>& allIds);   // those whom he may choose there
    void SortSummonerHero();   // his own first, and those that he knows best

    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    void CreateAllUserHero();
    SummonerUserHero& HeroFor(int heroId);   // a new one, if need be
    int Category(const SummonerUserHero& hero) const;
};
