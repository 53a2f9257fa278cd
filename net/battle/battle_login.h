#pragma once
#include "net/receivers.h"

// What the client itself answers on the way into a battle, and the pings that come back.
std::span<const GameMsg::Receiver> BattleLoginReceivers();
