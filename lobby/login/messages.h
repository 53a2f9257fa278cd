#pragma once
#include "net/receivers.h"

// The receivers of messages about the player's own role: a table for each family.
ReceiverTable LoginReceivers, RoleUpdateReceivers, RoleReceivers, LooksReceivers, BattleRecordsReceivers,
    ServerConfigReceivers, SettingsReceivers, NoticesReceivers;
inline constexpr ReceiverTable* receiverTables[] = {
    LoginReceivers,         RoleUpdateReceivers,   RoleReceivers,     LooksReceivers,
    BattleRecordsReceivers, ServerConfigReceivers, SettingsReceivers, NoticesReceivers};
