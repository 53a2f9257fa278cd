#pragma once
#include "devserver/accounts.h"

// How far players are with all that counts what they do. Nobody has to remember whom an event concerns:
// whoever has changed something, or stands in a row that has changed, is told a moment later what has moved
// for him. A new count adds its function here and to the list in progress.cpp, and tells by PushNews().
namespace DevServer {
struct World;

void TellProgress(World& world);   // several times a second

// What begins anew with a day.
void TellSignIn(World& world, Role role);
void TellGames(World& world, Role role);       // the shooter and the dice board
void TellLimits(World& world, Role role);      // of what the shop sells
void TellLotteries(World& world, Role role);   // what is left of a day's draws
void TellRuneDraws(World& world, Role role);
void TellSeason(World& world, Role role);   // of the ladder

void TellTasks(World& world, Role role);
void TellNewbieTasks(World& world, Role role);
void TellWorldTask(World& world, Role role);
void TellAchievements(World& world, Role role);   // and medals
void TellEvents(World& world, Role role);
void TellEggs(World& world, Role role);
void TellBetTasks(World& world, Role role);
void TellDiceTasks(World& world, Role role);
void TellScore(World& world, Role role);   // of his nameplate
void TellStatuses(World& world, Role role);
}   // namespace DevServer
