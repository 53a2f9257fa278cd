#pragma once
#include "devserver/accounts.h"

// Bets on the matches of teams, and on who is the week's champion. Each day has four, until midnight on the
// server's clock.
namespace DevServer {
struct World;
struct Match {
    int id;
    int teams[2];
};
Match MatchOf(int day, int number);   // 20261224, from 0
void EndMatch(World& world, int match, int first,
              int second);                             // with these goals: pays those who were right
void EndPastMatches(World& world);                     // whose day is over, with goals that are drawn
void GiveTokens(World& world, Role role, int count);   // and tells him
}   // namespace DevServer
