/*
 * Looks up what the lobby connection knows about sent requests; without a connection the answers
 * are null, empty or false, so callers needn't check for one.
 */
#include "net/ask_lobby.h"
#include "net/lobby_requests.h"
#include "protocol/message_row.h"
#include "protocol/messages.h"

const Outgoing* AnsweredRequest() {
    const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
    return lobby ? lobby->Answered() : nullptr;
}

static const LobbyRequests* Requests() {
    const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
    return lobby ? lobby->Requests() : nullptr;
}

std::span<const Outgoing> LostRequests() {
    const LobbyRequests* const requests = Requests();
    return requests ? std::span(requests->Lost()) : std::span<const Outgoing>();
}

bool MayHavePaid() {
    const LobbyRequests* const requests = Requests();
    return requests && requests->MayHavePaid();
}

// Compares the class name in the id's table row with that of the given message before parsing, so
// a request of another class leaves the message untouched.
bool ReadRequest(const Outgoing& sent, GameMsg::Message& request) {
    const auto row = std::ranges::find(GameMsg::LobbyMessages(), sent.id, &GameMsg::MessageRow::id);
    if (std::string_view(row->sent) != request.Fields().name) return false;
    request.Deserialize(sent.body);
    return true;
}
