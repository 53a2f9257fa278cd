#pragma once
#include "net/net_manager.h"

// Requests to the lobby, a line each:
//
//     if (AskLobby<&HandlePhotoWallRequest::Type, &HandlePhotoWallRequest::DelPos>(2, {place}))
//         removing_[place] = path;
//
// AskLobby waits for the answer: the player sees when that takes long. There is one such request at a time,
// and while it is on its way the connection refuses others. TellLobby holds nobody up. Both say whether an
// answer may come, and the log says why none will. So what follows from a request stands behind an `if`.
//
// Where nothing follows from it, because the answer says all, AskLobbyInTurn isn't refused: the request waits
// until those before it are answered.
//
// Nobody pays twice because he has tapped twice, or because the line is bad: what is open isn't asked for
// again (net/lobby_requests.h).
//
// Many answers don't say what they are about. While one is received, AnsweredRequest has the request that it
// belongs to:
//
//     QueryStatisticsRequest asked;
//     Keep(answer, AnsweredRequest(asked) ? asked.SeasonId : chosen_);
//
// The message's id follows from its class. Requests of rooms and ranks have several, and name the one they
// mean.
[[nodiscard]] bool AskLobby(const GameMsg::Message& request);
bool TellLobby(const GameMsg::Message& request);
void AskLobbyInTurn(const GameMsg::Message& request);
// False, and `request` as it was: no answer to such a request is received.
bool AnsweredRequest(GameMsg::Message& request);
bool ReadRequest(const Outgoing& sent, GameMsg::Message& request);   // false: it is of another class
// What broken connections have left without an answer since the player was in the lobby last, and those of a
// class: nobody knows whether the lobby has got them. Whoever wants to ask again does so at
// LOBBY_LOGIN_Reconnect.
std::span<const Outgoing> LostRequests();
bool MayHavePaid();   // with one of them
template <class Request> std::vector<Ref<Request>> LostRequests() {
    std::vector<Ref<Request>> lost;
    for (const Outgoing& sent : LostRequests())
        if (const auto request = make<Request>(); ReadRequest(sent, *request)) lost.push_back(request);
    return lost;
}
[[nodiscard]] inline bool AskLobby(int id, const GameMsg::Message& request) {
    return NetManager::Instance().SendToServerLobbyProtocol(id, request, PackageType::PKG_DATA, true);
}
inline bool TellLobby(int id, const GameMsg::Message& request) {
    return NetManager::Instance().SendToServerLobbyProtocol(id, request);
}
inline void AskLobbyInTurn(int id, const GameMsg::Message& request) {
    if (const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY))
        lobby->SendInTurn(id, request);
}

// A request of which only these fields are set.
template <class> struct RequestField;
template <class R, class V> struct RequestField<V R::*> {
    using Request = R;
    using Value = V;
};
template <auto Field> using RequestValue = typename RequestField<decltype(Field)>::Value;
template <auto First, auto... More> struct RequestWith : RequestField<decltype(First)>::Request {
    explicit RequestWith(RequestValue<First> first, RequestValue<More>... more) {
        this->*First = std::move(first);
        ((this->*More = std::move(more)), ...);
    }
};
template <auto First, auto... More>
[[nodiscard]] bool AskLobby(RequestValue<First> first, RequestValue<More>... more) {
    return AskLobby(RequestWith<First, More...>(std::move(first), std::move(more)...));
}
template <auto First, auto... More> bool TellLobby(RequestValue<First> first, RequestValue<More>... more) {
    return TellLobby(RequestWith<First, More...>(std::move(first), std::move(more)...));
}
template <auto First, auto... More>
void AskLobbyInTurn(RequestValue<First> first, RequestValue<More>... more) {
    AskLobbyInTurn(RequestWith<First, More...>(std::move(first), std::move(more)...));
}
