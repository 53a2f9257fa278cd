#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// What happens when messages about battle teams come.
std::span<const GameMsg::Receiver> TeamMessages(), RecruitingMessages();

// Battle teams.
void RegisterTeams();
