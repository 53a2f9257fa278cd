#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// The receivers of the lobby's messages about legions.
std::span<const GameMsg::Receiver> LegionMessages();

void OpenLegion();   // opens their screen, or tells the player which level it needs
