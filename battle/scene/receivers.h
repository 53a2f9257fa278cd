#pragma once
#include "net/receivers.h"

// What happens in the battle when its server says something, a table for each family.
ReceiverTable BattleStartReceivers, BattleActorReceivers, BattleTeamReceivers;
