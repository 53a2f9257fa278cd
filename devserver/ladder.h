#pragma once
#include "devserver/accounts.h"

// How far players have come in the season's ranked games.
namespace GameMsg {
struct PushRoleUpdate;
}
namespace DevServer {
struct World;

struct Ladder {
    int score = 0, highest = 0;   // 0: he hasn't played for it
    static int LevelOf(int score);
};
Ladder LadderOf(Database& database, Role role);
int CountRanked(World& world, Role role, bool won);   // he has played one more; the points that it brought
std::pair<int, int> DaysOf(int season);               // the first and the last; of no season: all days
// Into a message: whatever of it that has.
template <class M> void Describe(const Ladder& ladder, M& message) {
    message.LadderScore = ladder.score;
    message.LadderLevel = Ladder::LevelOf(ladder.score);
    message.LadderStatusFlag = ladder.highest > 0;
    if constexpr (requires { message.MaxLadderScore; }) {
        message.MaxLadderScore = ladder.highest;
        message.MaxLadderLevel = Ladder::LevelOf(ladder.highest);
    }
}
}   // namespace DevServer
