#pragma once
#include "devserver/accounts.h"

// The days on which players come.
namespace GameMsg {
struct QueryAllActivityResponse;
}
namespace DevServer {
struct World;

int RecordLogin(World& world, Role role);   // returns the days with a login, at most a week
int DaysThisMonth(World& world, Role role);
int SignInsThisWeek(World& world, Role role);
void DescribeSignIn(World& world, Role role, GameMsg::QueryAllActivityResponse& answer);
}   // namespace DevServer
