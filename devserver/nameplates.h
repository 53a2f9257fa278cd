#pragma once
#include "devserver/accounts.h"
#include "protocol/messages/entry.h"

namespace DevServer {
struct World;

std::string NameplateScores();   // an SQL query for everybody's score: role, score, more
void DescribeNameplate(World& world, Role role, GameMsg::EnterEnterResponse::_RoleInfo& info);
}   // namespace DevServer
