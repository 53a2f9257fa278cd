#pragma once
#include "devserver/accounts.h"
#include <algorithm>
#include <span>

// Players' progress in a season's ranked games.
namespace GameMsg {
struct PushRoleUpdate;
}
namespace DevServer {
struct World;

// The seasons come from the clients' table. Each lasts until the next one begins.
struct Season {
    int id = 0, begin = 0, end = 0;   // days, like 20261231
    int skin = 0;                     // the reward that it promises
};

std::span<const Season> Seasons();        // the ones that have begun; the last one is current
std::pair<int, int> DaysOf(int season);   // first and last day; all days if there is no such season
void BeginSeason(World& world);           // for everybody, once it is time

struct Ladder {
    int score = 0;                                          // 0: never played
    int highest = 0;                                        // in this season; 0: not played yet
    int Best() const { return std::max(score, highest); }   // also when a season has just begun
    static int LevelOf(int score);
};

Ladder LadderOf(Database& database, Role role);
int CountRanked(World& world, Role role, bool won);   // counts another ranked game; returns the points gained

// Writes the fields that the message has.
template <class M> void Describe(const Ladder& ladder, M& message) {
    message.LadderScore = ladder.score;
    message.LadderLevel = Ladder::LevelOf(ladder.score);
    message.LadderStatusFlag = ladder.score > 0;
    if constexpr (requires { message.MaxLadderScore; }) {
        message.MaxLadderScore = ladder.Best();
        message.MaxLadderLevel = Ladder::LevelOf(ladder.Best());
    }
}
}   // namespace DevServer
