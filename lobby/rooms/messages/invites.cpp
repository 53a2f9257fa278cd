/*
 * Turns a room invitation into a message that the player confirms or refuses: confirming enters
 * the room directly or sends the lobby a request, and refusing sends the stored uid.
 */
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/mail/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_helper.h"
#include "net/ask_lobby.h"

using namespace MobaRoom;

std::string InviteGameData::GetMessageTitle() const { return LocalText("Lobby.Message.InviteGame"); }

std::string InviteGameData::GetMessageContext() const { return LocalText(ModeOf(type).invitation, name); }

void InviteGameData::ConfirmMessage() const {
    if (inviteType == Normal) {
        RoomHelper::EnterRoom(roomId, password, roomsid, type, 0, MaxPlayerNum, 0, false);
    } else {
        GameMsg::EnterCaughtRoleRequest request;
        request.RoomId = std::to_string(roomId);
        request.Roomsid = roomsid;
        request.Password = password;
        request.CatchUid = uid;
        TellLobby(request);
    }
    // Raised in both branches without looking at how entering went, so the lobby's refusal can
    // still arrive after it.
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_CLEAR_BYTYPE, InviteGame);
}

void InviteGameData::RefuseMessage() const {
    TellLobby<&GameMsg::CaughtRoleRefuseInviteRequest::Invitation>(uid);
}
