#pragma once
#include "net/net_manager.h"

// Sends requests to the lobby, one line each:
//
//     using Request = HandlePhotoWallRequest;
//     if (AskLobby<&Request::Type, &Request::DelPos>(PhotoWallAction::Remove, {place}))
//         removing_[place] = path;
//
// AskLobby waits for the response, and the player sees when that takes long. Only one such request can be
// under way; until its response arrives or four seconds have passed, others are refused. TellLobby blocks
// nothing. Both return whether a response may come; if not, the log says why. So whatever depends on a
// request stands behind an `if`.
//
// Use AskLobbyInTurn where nothing depends on it because the response says everything. It is never refused:
// the request waits until those before it are answered.
//
// Nobody pays twice because they tapped twice or the line is bad: a request that is still open isn't sent
// again (net/lobby_requests.h).
//
// Many responses don't say what they are about. While one is being received, also by those who listen to its
// event, AnsweredRequest returns the request that it belongs to, or one field of it:
//
//     if (const auto request = AnsweredRequest<LegionApplyLegionRequest>()) SetApplied(*request->LegionId);
//     Keep(answer, AnsweredRequest<&QueryStatisticsRequest::SeasonId>(chosen_));
//
// If the message belongs to no such request, the first is null, and the second returns its argument.
//
// The message's id follows from its class. Some requests of rooms and ranks have several ids; pass the one
// you mean.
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

// AskLobbyInTurn if it waits, else TellLobby.
inline void SendToLobby(int id, const GameMsg::Message& request, bool waits) {
    if (waits)
        AskLobbyInTurn(id, request);
    else
        TellLobby(id, request);
}

template <std::derived_from<GameMsg::JsonMessage> M> [[nodiscard]] bool AskLobby(const M& request) {
    return AskLobby(GameMsg::sentId<M>, request);
}

template <std::derived_from<GameMsg::JsonMessage> M> bool TellLobby(const M& request) {
    return TellLobby(GameMsg::sentId<M>, request);
}

template <std::derived_from<GameMsg::JsonMessage> M> void AskLobbyInTurn(const M& request) {
    AskLobbyInTurn(GameMsg::sentId<M>, request);
}

template <std::derived_from<GameMsg::JsonMessage> M> void SendToLobby(const M& request, bool waits) {
    SendToLobby(GameMsg::sentId<M>, request, waits);
}

// A request with only these fields set.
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

const Outgoing* AnsweredRequest();                                   // of any class
bool ReadRequest(const Outgoing& sent, GameMsg::Message& request);   // false if it is of another class

template <class Request> Ref<Request> AnsweredRequest() {
    const Outgoing* const answered = AnsweredRequest();
    const auto request = make<Request>();
    return answered && ReadRequest(*answered, *request) ? request : nullptr;
}

template <auto Field> RequestValue<Field> AnsweredRequest(RequestValue<Field> otherwise) {
    const auto request = AnsweredRequest<typename RequestField<decltype(Field)>::Request>();
    return request ? (*request).*Field : otherwise;
}

// The requests left unanswered by broken connections since the player was last in the lobby; the template
// returns those of one class. The lobby may or may not have received them. To repeat them, do so at
// LOBBY_LOGIN_Reconnect.
std::span<const Outgoing> LostRequests();
bool MayHavePaid();   // whether one of the lost requests costs something or brings a reward

template <class Request> std::vector<Ref<Request>> LostRequests() {
    std::vector<Ref<Request>> lost;
    for (const Outgoing& sent : LostRequests())
        if (const auto request = make<Request>(); ReadRequest(sent, *request)) lost.push_back(request);
    return lost;
}
