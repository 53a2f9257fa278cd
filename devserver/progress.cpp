#include "devserver/progress.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/friends.h"
#include "devserver/goods.h"

namespace DevServer {
constexpr void (*counts[])(World&, Role) = {TellTasks,  TellNewbieTasks, TellWorldTask, TellAchievements,
                                            TellEvents, TellEggs,        TellBetTasks,  TellDiceTasks,
                                            TellScore,  TellStatuses,    TellLooks};
constexpr void (*ofTheDay[])(World&, Role) = {TellSignIn,    TellGames,     TellLimits,    TellFreeHeroes,
                                              TellAllHeroes, TellLotteries, TellRuneDraws, TellTogether};

void TellProgress(World& world) {
    const int last = std::exchange(world.today, Today());
    const bool isNewDay = last && last != world.today;
    for (Connection* const client : world.connections) {
        if (!isNewDay && client->IsAhead()) continue;   // later
        const bool moved = std::exchange(client->moved, false);
        if (!client->role || client->closed || (!moved && !isNewDay)) continue;
        // Who has just come asks for all of it himself.
        const std::int64_t begin = SystemTime::Steady();
        client->learns = !std::exchange(client->follows, true);
        if (isNewDay)   // at which clients set their counts to nothing
            for (const auto tell : ofTheDay) tell(world, *client->role);
        for (const auto tell : counts) tell(world, *client->role);
        client->learns = false;
        client->Took(SystemTime::Steady() - begin);
    }
}
}   // namespace DevServer
