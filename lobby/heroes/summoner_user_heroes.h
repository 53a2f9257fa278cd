#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <cstdint>
#include <vector>

namespace GameMsg {
struct HeroQueryLimitedFreeHeroListResponse;
struct PushWeekFreeHeroUpdate;
}   // namespace GameMsg

// How a hero can be used without being owned: by everybody this week, or once today.
enum class FreeType : int { None, WeekFree, DayFree };

// How the player has a hero.
enum class HeroSlotState : int {
    None,
    Own_Really,   // permanently
    Own_Taste,    // temporarily
    WeekFree,
    DayFree,
    DayFreeLock,       // already used today
    RandomHero,        // no hero: the cell for a random one
    IsAllHeroAndSkin   // lent by an activity
};

// Whether the player can't choose it for a battle.
constexpr bool IsLocked(HeroSlotState state) {
    return state == HeroSlotState::None || state == HeroSlotState::DayFreeLock;
}

// The usual place in lists of heroes, the highest first: the player's own, those that they have for a time,
// free this week or lent, free today, already used today.
int RankOf(HeroSlotState state);

// A skin of a hero, and whether the player has it.
struct SummonerHeroSkin {
    int SkinId = 0;
    int ExpireTime = 0;   // in seconds by the lobby's clock; 0: permanent
    bool IsOwn = false;
    bool IsAllSkin = false;   // lent by an activity
    bool IsOwnedForever() const { return IsOwn && ExpireTime == 0; }
};

// A hero, and whether the player owns it.
class SummonerUserHero {
public:
    explicit SummonerUserHero(int heroId) : HeroId(heroId) {}

    int HeroId;
    bool IsNew = false;   // new in the game
    bool IsOwn = false;
    std::int64_t GetTime = 0;   // when the player got it; only for comparison
    int ExpireTime = 0;         // in seconds by the lobby's clock; 0: permanent
    FreeType HeroPer{};
    bool IsAllHero = false;   // lent by an activity
    int DefaultSkinId = 0, PutOnSkinId = 0;
    std::vector<SummonerHeroSkin> heroSkins;
    bool IsOwnedForever() const { return IsOwn && ExpireTime == 0; }
    // How the player has it; the first that applies of: owned, lent, free this week, free today. Which heroes
    // are lent differs: in the lobby they have IsAllHero, in a room AllHeroAndSkinActivity::LendsHero knows.
    HeroSlotState State(bool isLent = false) const;

    std::vector<int> AllSkinId() const;
    std::vector<int> OwnSkinId() const;
    std::vector<int> OwnSkinIdForever() const;
    int OwnSkinCountIgnoreDefault() const;   // only permanent ones
    bool IsOwnThisSkin(int id) const;
    bool IsOwnThisSkinForever(int id) const;

    SummonerHeroSkin* GetHeroSkin(int id);   // null if the hero has no such skin

    const SummonerHeroSkin* GetHeroSkin(int id) const {
        return const_cast<SummonerUserHero*>(this)->GetHeroSkin(id);
    }

    bool AddHeroSkin(int id);   // false if the hero already has it
    void InitHeroSkin(const std::vector<int>& ids);
    void AddOwnSkin(int id, int expireTime);
    bool RemoveOwnSkin(int id);   // false if the hero has no such skin
    void Dispose();               // marks the hero and its skins as not owned
};

// All heroes, and which of them and their skins the player owns or can use. The lobby sends this at login,
// and every change.
class SummonerUserHeroManager : public TDataSingleton<SummonerUserHeroManager>,
                                public IReLoad,
                                public IClear {
public:
    bool NeedLoad() const override { return true; }
    std::vector<SummonerUserHero> AllSummonerHeroList;
    std::vector<int> WeekFreeHero, DayFreeHero, UsedDayFreeHero;   // UsedDayFreeHero: today, by the player
    int DayReqLevel = 0;
    bool IsAllHeroesRequested = false;   // the lobby has reported the player's heroes

    // A hero's entry, valid until heroes are added or removed. Null if there is no such hero; ids below
    // 100000 aren't skins.
    SummonerUserHero* GetSummonerUserHeroByID(int heroId);
    SummonerUserHero* GetSummonerUserHeroBySkinID(int skinId);
    bool HasSummonerHero(int heroId);
    bool IsDefaultSkinId(int skinId);   // also true for unknown heroes
    int OwnHeroCount();                 // only permanent ones
    int OwnSkinCount();                 // only permanent ones, without default skins

    void AddOwnHero(int heroId, int expireTime, std::int64_t getTime);
    void RemoveOwnHero(int heroId);
    void AddOwnSkin(int skinId, int expireTime);
    void RemoveOwnSkin(int skinId);
    void SetHeroPutOnSkin(int heroId, int skinId);   // only a permanent one

    void SetFreeHeroData(const GameMsg::HeroQueryLimitedFreeHeroListResponse& answer);
    void SetFreeHeroPermission(int heroId, FreeType permission);
    void UpdateWeekFreeHeroData(const GameMsg::PushWeekFreeHeroUpdate& push);
    bool IsUsedDayFreeHero(int heroId) const;
    void AddUsedDayFreeHero(int heroId);
    void ResetUsedDayFreeHero(const std::vector<int>& ids) { UsedDayFreeHero = ids; }

    static bool IsSameCampUsed(int heroId);   // somebody on the player's side has selected the hero
    bool MayPlay(int heroId);                 // owned, or free for the player today
    std::vector<int> GetCanUseHeroId(const std::vector<int>& allIds);   // selectable in the room
    void SortSummonerHero();                                            // owned heroes first, then by mastery

    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    void CreateAllUserHero();
    SummonerUserHero& HeroFor(int heroId);   // adds the hero if necessary
};
