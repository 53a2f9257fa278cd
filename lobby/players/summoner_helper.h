#pragma once
#include "lobby/players/summoner.h"

// What the screens say of players.
struct SummonerHelper {
    static inline int JustOutlineTime = 1200;   // seconds for which a friend has only just gone offline

    // A friend's state: free, matching, in battle for so long, offline since then.
    static std::string GetSummonStateString(SummonerState state, const SummonerInfo& info);
    static std::string GetSummonStateString(SummonerState state, int since);   // that, or his last logout
    static std::string GetSummonerPunishTime(SummonerState state,
                                             int PunishTime);   // empty: he isn't punished

    static std::string GetFriendStateCountString();   // "3/20" are online
    static std::string GetFriendTitleListInfoString();
    static std::string GetFriendListInfoCountString();
    // Whether the list of friends has to be made anew: one has come or gone.
    static bool IsOnSummonerStateFriendList(SummonerState old, SummonerState now);

    static MobaRoom::Camp GetMainPlayerCamp();   // the local player's
    static MobaRoom::Camp GetAllyCamp();         // the local player's; who watches sees the first as his own
};
