#pragma once
#include "core/events/ui_event_manager.h"
#include "lobby/chat/chat_data.h"
#include "lobby/chat/events.h"
#include "lobby/profile/society.h"
#include "net/ask_lobby.h"

// Converts a message that the lobby pushes to a channel, a legion or a friend. Its sender is known to the
// client from then on.
template <class Push> ChatData MessageOf(const Push& push) {
    ChatData message;
    message.uid = *push.Uid;
    message.SetLook(PlayerLook::Of(push));
    message.content = *push.Content;
    message.time = push.Time;
    message.level = push.Level;
    if (push.Flag != ChatType::SYSTEM) {
        const Ref<SocietyInfo> society = SocietyHelp::CreateSociety(message.uid);
        society->Nameplate.Sex = message.sex;
        society->Type = message.auth;
    }
    return message;
}

// Gives a message that the lobby has just refused back to its chat, which puts it into the input field again.
template <class Request> void GiveBack() {
    if (const auto request = AnsweredRequest<Request>()) Raise(LobbyEvent::LOBBY_CHAT_REFUSED, request);
}
