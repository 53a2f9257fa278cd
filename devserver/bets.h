#pragma once
#include "devserver/accounts.h"

// Bets on matches between teams, and on the week's champion. There are four matches a day, until midnight by
// the server's clock.
namespace DevServer {
struct World;

struct Match {
    int id;
    int teams[2];
};

Match MatchOf(int day, int number);   // a day like 20261224; the number counts from 0
void EndMatch(World& world, int match, int first, int second);   // sets the goals, and pays the winning bets
void EndPastMatches(World& world);                               // matches of past days, with random goals
void GiveTokens(World& world, Role role, int count);             // also tells the player
}   // namespace DevServer
