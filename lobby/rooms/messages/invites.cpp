#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/mail/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_helper.h"

using namespace MobaRoom;

std::string InviteGameData::GetMessageTitle() const { return LocalText("Lobby.Message.InviteGame"); }
std::string InviteGameData::GetMessageContext() const {
    return LocalText(ModeOf(RoomType(type)).invitation, name);
}
void InviteGameData::ConfirmMessage() const {
    RoomHelper::EnterRoom(roomId, password, roomsid, RoomType(type), 0, MaxPlayerNum, 0, false);
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_CLEAR_BYTYPE, InviteGame);
}
