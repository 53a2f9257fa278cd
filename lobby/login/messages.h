#pragma once
#include "core/events/lobby.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/society.h"
#include "net/receivers.h"

// What happens when messages about the player's own role come, a table of rows for each family.
using ReceiverTable = std::span<const GameMsg::Receiver>();
ReceiverTable LoginReceivers, RoleUpdateReceivers, RoleReceivers, LooksReceivers, BattleRecordsReceivers,
    ServerConfigReceivers, SettingsReceivers, PlayersReceivers, NoticesReceivers;
inline constexpr ReceiverTable* receiverTables[] = {
    LoginReceivers,        RoleUpdateReceivers, RoleReceivers,    LooksReceivers,  BattleRecordsReceivers,
    ServerConfigReceivers, SettingsReceivers,   PlayersReceivers, NoticesReceivers};

inline void Raise(int event, const EventArg& argument = {}) {
    UIEventManager::Instance().RaiseUIEvent(event, argument);
}
// Whether an answer tells of an error, which the player then sees.
inline bool Failed(int code) {
    if (code != 0) GameUI::Window::ShowErrorCodeTip(code);
    return code != 0;
}
// The id under which the client shows a head: its own, or one made for a photo.
inline int HeadId(int lookFace, const MaybeText& photo, const MaybeText& signedUrl = {}) {
    return UserHeadGenerateMgr::Instance().GenerateId(lookFace, *photo, *signedUrl);
}
