#pragma once
#include "devserver/accounts.h"

// Reports players' progress in everything that counts their actions. Services needn't know whom a change
// concerns: players who have changed something, or to whom a changed row refers, are told a moment later what
// is new for them. To add a count, write its function in the services of its family, declare it here, list it
// in progress.cpp, and send it by PushNews().
namespace DevServer {
struct World;

void TellProgress(World& world);   // several times a second

// Things that are reset each day.
void TellSignIn(World& world, Role role);
void TellGames(World& world, Role role);       // the shooter and the dice board
void TellLimits(World& world, Role role);      // purchase limits in the shop
void TellLotteries(World& world, Role role);   // draws left for the day
void TellRuneDraws(World& world, Role role);
void TellSeason(World& world, Role role);   // the ladder's season

void TellTasks(World& world, Role role);
void TellNewbieTasks(World& world, Role role);
void TellWorldTask(World& world, Role role);
void TellAchievements(World& world, Role role);   // and medals
void TellEvents(World& world, Role role);
void TellEggs(World& world, Role role);
void TellBetTasks(World& world, Role role);
void TellDiceTasks(World& world, Role role);
void TellScore(World& world, Role role);   // the nameplate's score
void TellStatuses(World& world, Role role);
}   // namespace DevServer
