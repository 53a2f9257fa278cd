#pragma once
#include "core/app/user_state.h"
#include "lobby/activities/activity.h"
#include <set>

// At some times of some days everybody may play heroes and skins that he doesn't own, in some rooms.
class AllHeroAndSkinActivity final : public Activity {
public:
    explicit AllHeroAndSkinActivity(ActivityRecord data);
    ~AllHeroAndSkinActivity() override { SetAllHeroAndSkinState(false); }   // nobody lends them any more
    std::vector<DayPartTime> DayParts;

    bool GetUseHeroAndSkin() const;                                        // it is one of these times
    bool HasAllHero(int heroId) const { return Lends(heroes_, heroId); }   // now, in the current room
    bool HasAllSkin(int skinId) const { return Lends(skins_, skinId); }
    void CheckAllHeroAndSkinOpenTimes() const;   // marks them among the player's heroes, or not
    void See();                                  // he has looked at it

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& told) override;

private:
    bool Lends(const std::set<int>& ids, int id) const;
    void SetAllHeroAndSkinState(bool lent) const;
    void OnUserState(UIEnum::UserState state, UIEnum::UserState before);
    void RefreshRedPointState();
    std::string SeenKey() const;

    std::set<int> heroes_, skins_;
    std::set<int> rooms_;      // their types
    int choosingSince_ = -1;   // the second of the day; -1: he isn't choosing a hero
};
