#pragma once
#include "devserver/accounts.h"
#include <span>

// How far players have come in the season's ranked games.
namespace GameMsg {
struct PushRoleUpdate;
}
namespace DevServer {
struct World;

// The seasons are those of the clients' table. One that has begun lasts until the next one does.
struct Season {
    int id = 0, begin = 0, end = 0;   // its days, as 20261231
    int skin = 0;                     // which it promises
};
std::span<const Season> Seasons();        // that have begun; the last one is the present
std::pair<int, int> DaysOf(int season);   // the first and the last; of no season: all days
void BeginSeason(World& world);           // once it is time, for everybody

struct Ladder {
    int score = 0;                                          // 0: he has never played for it
    int highest = 0;                                        // this season; 0: he hasn't played yet
    int Best() const { return std::max(score, highest); }   // also where a season has begun for him
    static int LevelOf(int score);
};
Ladder LadderOf(Database& database, Role role);
int CountRanked(World& world, Role role, bool won);   // he has played one more; the points that it brought
// Writes it into a message: whatever of it that has.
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
