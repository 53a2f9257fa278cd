#include "devserver/progress.h"
#include "base/system_time.h"
#include "devserver/calendar.h"
#include "devserver/connection.h"
#include "devserver/friends.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/events.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/legions.h"

namespace DevServer {
namespace Id = GameMsg::ELobbyMsgProto;
constexpr void (*counts[])(World&, Role) = {TellTasks,  TellNewbieTasks, TellWorldTask, TellAchievements,
                                            TellEvents, TellEggs,        TellBetTasks,  TellDiceTasks,
                                            TellScore,  TellStatuses,    TellLooks};
constexpr void (*ofTheDay[])(World&, Role) = {TellSeason, TellSignIn,    TellGames,
                                              TellLimits, TellLotteries, TellRuneDraws};
// What else changes with a new day or season, such as friends' ranks: clients request it only when they log
// in. None of these requests has a required field.
constexpr int askedOfTheDay[] = {
    Id::HeroQueryLimitedFreeHeroList, Id::ActivityQueryAllActivity, Id::QueryEasterEggInfo,
    Id::GetAllHerosAllSkinsAct,       Id::GetWorIdTaskInfo,         Id::FriendQueryAll,
    Id::LegionQueryMyLegionInfo,      Id::QueryMyBattleTeamMember};

void TellProgress(World& world) {
    // Clients' clocks may be a second late, and they count from the new day as soon as they hear of it.
    const int today = Today();
    if (DateNumber(LobbyNow() - std::chrono::seconds(2)) != today) return;
    const auto touched = std::exchange(world.database.touched, {});
    const std::set<Role> concerned(touched.begin(), touched.end());
    for (Connection* const client : world.connections)
        client->hasChanges |= client->role && concerned.contains(*client->role);
    for (Connection* const client : world.connections) {
        if (!client->role || client->closed) continue;
        const Role role = *client->role;
        Day& day = world.days[role];
        if (client->isReturning && day.toldAt > client->newsMissingSince) day = {};
        const bool isNewDay = client->hasProgress && day.number != today;
        if (!isNewDay && client->IsOverBudget()) continue;   // later
        if (!std::exchange(client->hasChanges, false) && !isNewDay) continue;
        const std::int64_t begin = ProcessorTimeMs();
        // Players who have just arrived request everything themselves.
        if (day.number != today) day = {today, isNewDay ? SystemTime::Steady() : 0};
        const Outbox::Mark endBefore = client->out.End();
        const int changesBefore = world.database.ChangedRowCount();
        client->isRequestingProgress = !std::exchange(client->hasProgress, true);
        const bool isReturning = std::exchange(client->isReturning, false);
        if (isReturning) client->Resend();
        if (isReturning || client->isRequestingProgress) world.cups.CallAgain(role);
        if (isNewDay)   // clients then reset their counts
            for (const auto tell : ofTheDay) tell(world, role);
        for (const auto tell : counts) tell(world, role);
        if (isNewDay)
            for (const int id : askedOfTheDay) client->PushAnswer(id);
        client->isRequestingProgress = false;
        // Progress reported here may itself count for something.
        std::erase(world.database.touched, role);
        client->hasChanges =
            client->out.End() != endBefore && world.database.ChangedRowCount() != changesBefore;
        client->CountTime(ProcessorTimeMs() - begin);
    }
}
}   // namespace DevServer
