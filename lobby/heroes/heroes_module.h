#pragma once
#include "net/receivers.h"

// Connects the heroes and their skins: tables, what the player owns, messages and screens.
void RegisterHeroes();

std::span<const GameMsg::Receiver> HeroReceivers();
