#pragma once
#include "core/events/ui_event_manager.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/receivers.h"
#include <set>

// Reads what the manager keeps to itself.
template <auto Listeners> struct OpenEvents {
    friend auto& ListenersOf(UIEventManager& events) { return events.*Listeners; }
};
template struct OpenEvents<&UIEventManager::listeners_>;
auto& ListenersOf(UIEventManager& events);

// News of the lobby that would be lost now, as nobody hears the event that they raise. What a message changes
// has to be written down before: see patterns.md.
inline std::string Unheard() {
    static const std::set<std::string_view> only{};
    std::string unheard;
    for (const GameMsg::MessageRow& row : GameMsg::LobbyMessages()) {
        const GameMsg::Receiver* const receiver =
            !row.sent && row.received ? GameMsg::Receivers::Find(row.received) : nullptr;
        if (!receiver || !receiver->event || only.contains(row.received)) continue;
        bool heard = false;
        ListenersOf(UIEventManager::Instance())[receiver->event].ForEach([&](const auto&) { heard = true; });
        if (!heard) unheard += std::string(row.received) + " ";
    }
    return unheard;
}
