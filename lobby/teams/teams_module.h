#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// Handlers for messages about battle teams.
std::span<const GameMsg::Receiver> TeamMessages(), RecruitingMessages();
