#pragma once
#include "net/receivers.h"

// Handlers for the battle server's messages, one table for each group.
ReceiverTable BattleStartReceivers, BattleActorReceivers, BattleTeamReceivers;
