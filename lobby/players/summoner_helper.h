#pragma once
#include "lobby/players/summoner.h"

// Texts about players, for the screens.
struct SummonerHelper {
    static inline int JustOutlineTime = 1200;   // seconds that a friend counts as having just gone offline

    // A friend's state as a text, with the time since a battle began or the friend left.
    static std::string GetSummonStateString(SummonerState state, const SummonerInfo& info);
    // `since`: the start of the state, or the last logout.
    static std::string GetSummonStateString(SummonerState state, int since);
    // Empty if there is no punishment.
    static std::string GetSummonerPunishTime(SummonerState state, int PunishTime);

    static std::string GetFriendStateCountString();   // "3/20": 3 of 20 are online
    static std::string GetFriendTitleListInfoString();
    static std::string GetFriendListInfoCountString();
    // Whether the list of friends has to be rebuilt, as one has come online or gone offline.
    static bool IsOnSummonerStateFriendList(SummonerState old, SummonerState now);

    static MobaRoom::Camp GetMainPlayerCamp();   // the local player's
    static MobaRoom::Camp GetAllyCamp();         // the local player's; CampA for referees
};
