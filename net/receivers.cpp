/*
 * Maps message names to receivers and carries out what a receiver declares when its message
 * arrives. Features fill the table with Add before channels are made: a Channel resolves names to
 * receivers once, so later additions don't reach it. Process either stops at a refused error code
 * or delivers to the receiver and then to the listeners. The tables hold pointers to the callers'
 * rows, not copies, and have no lock.
 */
#include "net/receivers.h"
#include "base/singleton.h"
#include "core/events/ui_event_manager.h"
#include "protocol/messages.h"
#include "protocol/messages/battle_msg_proto.h"
#include "protocol/messages/simulated_lobby_msg_proto.h"
#include <set>

namespace GameMsg {
namespace {
using Table = std::unordered_map<std::string_view, const Receiver*>;

// Created on first use, so it can be filled during static initialization too. The keys are views
// of the names in the field tables, which must live as long as the entries.
Table& All() {
    static Table table;
    return table;
}

// Ordered by address, so listeners from separate arrays have no dependable order. Adding the same
// row twice has no further effect.
std::set<const Receiver*>& Listeners() {
    static std::set<const Receiver*> listeners;
    return listeners;
}

std::span<const MessageRow> RowsOf(RemoteType type) {
    switch (type) {
    case RemoteType::LOBBY:
    case RemoteType::PLAY_LOBBY:
    case RemoteType::SIMULATE_LOBBY: return LobbyMessages();
    case RemoteType::LOGIN:
    case RemoteType::PLAY_LOGIN:
    case RemoteType::SEVER_STATUS: return LoginMessages();
    case RemoteType::COMBAT:
    case RemoteType::WATCH:
    case RemoteType::AUX_PING:
    case RemoteType::NETTEST:
    case RemoteType::PLAY_COMBAT: return BattleMessages();
    case RemoteType::SIMULATE_LOBBY_BATTLE: return SimulatedLobbyServerMessages();
    case RemoteType::SIMULATE_LOBBY_CLIENT: return SimulatedLobbyClientMessages();
    case RemoteType::UNKNOWN: break;
    }
    return {};
}
}   // namespace

void Receiver::Process(Message& message, const Received& received) const {
    // Only a message with a "code" field can be refused, and the cast requires that field to be a
    // 32-bit integer. A refusal also keeps the message from the listeners.
    if (const ::Field* const code = refusal ? fields->Find("code") : nullptr)
        if (refusal(*static_cast<const std::int32_t*>(At(&message, *code)))) return;
    Deliver(message, received);
    // Receivers of the same class share the address of its field table, so comparing pointers is
    // enough. Listeners get the same object, with any changes that the receiver made, and their
    // own `refusal` isn't consulted.
    for (const Receiver* const listener : Listeners())
        if (listener->fields == fields) listener->Deliver(message, received);
}

void Receiver::Deliver(Message& message, const Received& received) const {
    if (event) UIEventManager::Instance().RaiseUIEvent(event, argument ? argument(message) : EventArg());
    if (call) call(message, received);
}

void Receivers::Add(std::span<const Receiver> rows) {
    for (const Receiver& row : rows)
        if (All().emplace(row.fields->name, &row).first->second != &row)
            throw std::logic_error(std::string(row.fields->name) + " has two receivers");
}

const Receiver* Receivers::Find(std::string_view message) {
    const auto found = All().find(message);
    return found == All().end() ? nullptr : found->second;
}

void Receivers::AddListeners(std::span<const Receiver> rows) {
    for (const Receiver& row : rows) Listeners().insert(&row);
}

static const AtReset reset(Receivers::Clear);

void Receivers::Clear() {
    All().clear();
    Listeners().clear();
}

Channel::Channel(std::span<const MessageRow> rows) {
    rows_.reserve(rows.size());
    for (const MessageRow& row : rows)
        rows_.emplace(row.id,
                      Row{row.sent, row.received ? Receivers::Find(row.received) : nullptr, row.mark});
}

std::shared_ptr<const Channel> Channel::Of(RemoteType type) {
    const auto rows = RowsOf(type);
    return rows.empty() ? nullptr : std::make_shared<const Channel>(rows);
}

std::vector<std::string_view> Channel::Missing(std::span<const MessageRow> rows) {
    std::vector<std::string_view> missing;
    for (const MessageRow& row : rows)
        if (row.received && !Receivers::Find(row.received)) missing.emplace_back(row.received);
    return missing;
}
}   // namespace GameMsg
