#pragma once
#include "core/events/ui_event_manager.h"
#include "lobby/items/events.h"
#include "lobby/rooms/room_mgr.h"
#include "net/message_args.h"
#include "net/receivers.h"

// What happens when messages about rooms arrive: a table of rows for each family.
ReceiverTable RoomAnswerReceivers, RoomPushReceivers, RoomSeatReceivers, BanPickReceivers,
    TeammateCatchingReceivers, BattleEndReceivers, DeviceRoomReceivers;
inline constexpr ReceiverTable* roomReceiverTables[] = {
    RoomAnswerReceivers,       RoomPushReceivers,  RoomSeatReceivers,  BanPickReceivers,
    TeammateCatchingReceivers, BattleEndReceivers, DeviceRoomReceivers};

inline void RegisterRoomMessages() {
    for (ReceiverTable* const table : roomReceiverTables) GameMsg::Receivers::Add(table());
}

// Tells the screens the result of an operation, which they identify by the number of one of its messages.
inline void RaiseResult(int protoId, int code) {
    ResultCodeArgs args{protoId, code};
    Raise(LobbyEvent::RESULT_CODE, args);
}

// Whether the members of the current room aren't choosing heroes yet. Until then they have another chat.
inline bool IsGathering() {
    const MobaRoom::RoomMgr& rooms = MobaRoom::RoomMgr::Instance();
    return rooms.IsTeaming() || rooms.IsMatching();
}
