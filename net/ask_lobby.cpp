#include "net/ask_lobby.h"
#include "base/game_logging.h"
#include "net/lobby_requests.h"
#include "protocol/message_row.h"
#include "protocol/messages/lobby_msg_proto.h"

// Returns 0, and logs why, for classes with no id or with several.
static int IdOf(const GameMsg::Message& request) {
    static const auto ids = [] {
        std::unordered_map<std::string_view, int> ids;
        for (const GameMsg::MessageRow& row : GameMsg::LobbyMessages())
            if (row.sent)
                if (const auto [known, isNew] = ids.emplace(row.sent, row.id); !isNew) known->second = 0;
        return ids;
    }();
    const char* const name = request.Fields().name;
    const auto found = ids.find(name);
    if (found != ids.end() && found->second) return found->second;
    GameLogging::Error("Can't send {0}: it has {1} in the lobby's channel", name,
                       found == ids.end() ? "no id" : "several ids");
    return 0;
}

bool AskLobby(const GameMsg::Message& request) {
    const int id = IdOf(request);
    return id && AskLobby(id, request);
}

bool TellLobby(const GameMsg::Message& request) {
    const int id = IdOf(request);
    return id && TellLobby(id, request);
}

void AskLobbyInTurn(const GameMsg::Message& request) {
    if (const int id = IdOf(request)) AskLobbyInTurn(id, request);
}

void SendToLobby(const GameMsg::Message& request, bool waits) {
    if (const int id = IdOf(request)) SendToLobby(id, request, waits);
}

bool AnsweredRequest(GameMsg::Message& request) {
    const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
    const Outgoing* const answered = lobby ? lobby->Answered() : nullptr;
    return answered && ReadRequest(*answered, request);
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

bool ReadRequest(const Outgoing& sent, GameMsg::Message& request) {
    const auto row = std::ranges::find(GameMsg::LobbyMessages(), sent.id, &GameMsg::MessageRow::id);
    if (std::string_view(row->sent) != request.Fields().name) return false;
    request.Deserialize(sent.body);
    return true;
}
