#pragma once
#include "core/app/user_state.h"
#include "lobby/activities/activity.h"
#include <set>

// At certain times, lets everybody use heroes and skins they don't own, in certain kinds of rooms.
class AllHeroAndSkinActivity final : public Activity {
public:
    explicit AllHeroAndSkinActivity(ActivityRecord data);
    ~AllHeroAndSkinActivity() override { SetAllHeroAndSkinState(false); }   // they are no longer lent
    std::vector<DayPartTime> DayParts;

    static AllHeroAndSkinActivity* Current();   // null if there is none
    // It lends the player that hero or skin now, in the current room.
    static bool LendsHero(int heroId) { return Current() && Current()->HasAllHero(heroId); }
    static bool LendsSkin(int skinId) { return Current() && Current()->HasAllSkin(skinId); }

    bool GetUseHeroAndSkin() const;                                         // now is one of these times
    bool HasAllHero(int heroId) const { return IsLent(heroes_, heroId); }   // lent now, in the current room
    bool HasAllSkin(int skinId) const { return IsLent(skins_, skinId); }
    void CheckAllHeroAndSkinOpenTimes() const;   // marks or unmarks them among the player's heroes
    void See();   // called when the player looks at the page: turns off the red point

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& detail) override;

private:
    bool IsLent(const std::set<int>& ids, int id) const;
    void SetAllHeroAndSkinState(bool isLent) const;
    void OnUserState(UIEnum::UserState state);
    void RefreshRedPointState();
    std::string SeenKey() const;

    std::set<int> heroes_, skins_;
    std::set<int> rooms_;      // types of rooms where they are lent
    int choosingSince_ = -1;   // second of the day when the player began to choose; -1: not choosing
};
