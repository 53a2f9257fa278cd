#pragma once
#include "net/receivers.h"

// What happens when messages about the player's own role come, a table of rows for each family.
ReceiverTable LoginReceivers, RoleUpdateReceivers, RoleReceivers, LooksReceivers, BattleRecordsReceivers,
    ServerConfigReceivers, SettingsReceivers, NoticesReceivers;
inline constexpr ReceiverTable* receiverTables[] = {
    LoginReceivers,         RoleUpdateReceivers,   RoleReceivers,     LooksReceivers,
    BattleRecordsReceivers, ServerConfigReceivers, SettingsReceivers, NoticesReceivers};
