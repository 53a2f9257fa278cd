#pragma once
#include "net/receivers.h"

// Registers heroes and skins: tables, the player's own ones, messages and screens.
void RegisterHeroes();

std::span<const GameMsg::Receiver> HeroReceivers();
