#pragma once
#include "net/receivers.h"

// Receivers for the login to a battle, which the client answers itself, and for the server's replies to
// pings.
std::span<const GameMsg::Receiver> BattleLoginReceivers();
