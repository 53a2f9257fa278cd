#pragma once
#include "devserver/connection.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/server_style.h"
#include <span>

namespace DevServer {

// The code of a response that isn't ready yet: the request is tried again later.
constexpr AnswerCode::Code Later{-1};

// What the server does with one kind of request. The function gets the parsed request and the response to
// fill, and returns the response's code:
//
//     Code Enqueue(World&, Connection&, const EnQueueRequest&, EnQueueResponse&);
//     constexpr Service rows[] = {On<Enqueue>()};
//
// With any code other than Done, its changes to the database are undone, and nobody is told about them.
struct Reply {
    AnswerCode::Code code;
    std::string text;
};

struct Service {
    int id;
    Reply (*answer)(World&, Connection&, std::string_view body);
    const FieldTable& (*request)() = nullptr;   // the fields of the request; null: none
};

// The maximum size of each text that players send, in bytes, unless the service names another limit.
constexpr std::size_t maxTextBytes = 4096, maxNoteBytes = 400;

template <class Q, class A>
Reply Answer(AnswerCode::Code (*fill)(World&, Connection&, const Q&, A&), World& world,
             Connection& connection, std::string_view body, std::size_t maxTextSize) {
    Q request;
    request.Deserialize(body);
    if (!IsWithinLimits(request.Fields(), &request, maxTextSize))
        return {AnswerCode::Refused, R"({"code":1})"};
    A answer;
    const AnswerCode::Code code = fill(world, connection, request, answer);
    answer.Code = decltype(answer.Code)(code);
    return {code, SerializeAsServer(answer)};
}

template <class Q, class A> const FieldTable& Asked(AnswerCode::Code (*)(World&, Connection&, const Q&, A&)) {
    return Q().Fields();
}

template <class Q, class A> constexpr int IdOf(AnswerCode::Code (*)(World&, Connection&, const Q&, A&)) {
    return GameMsg::sentId<Q>;
}

// The id follows from the request. Some requests of rooms and ranks have several: pass the one that you mean.
template <auto Function, std::size_t maxTextSize = maxTextBytes>
constexpr Service On(int id = IdOf(Function)) {
    return {id,
            [](World& world, Connection& connection, std::string_view body) {
                return Answer(Function, world, connection, body, maxTextSize);
            },
            []() -> const FieldTable& { return Asked(Function); }};
}

// An empty response: this server has nothing of the kind.
template <class A> constexpr Service Nothing() {
    return {GameMsg::receivedId<A>, [](World&, Connection&, std::string_view) {
                return Reply{AnswerCode::Done, SerializeAsServer(A())};
            }};
}

using ServiceTable = std::span<const Service>();
// The tables below: see connection.cpp. Their order, and that of their rows, is the one in which returning
// players get answers again (Connection::Resend).
std::span<ServiceTable* const> ServicesOf(Connection::Port port);
ServiceTable LoginServices, EntryServices, SettingsServices, LooksServices, PlayersServices, BattlesServices,
    RoomsServices, FriendsServices, ItemsServices, HeroesServices, StoreServices, PaymentsServices,
    RunesServices, MatesServices, LotteriesServices, PresaleServices, ChatServices, MailServices,
    LadderServices, RanksServices, NameplatesServices, AchievementsServices, TasksServices, TeamsServices,
    RecruitingServices, DevelopersServices, ActivitiesServices, DailyGiftsServices, ExchangesServices,
    SigninServices, LegionServices, LegionMembersServices, LegionGoodsServices, GamesServices, BetsServices,
    GuideServices, CupsServices, VoiceActorsServices;
}   // namespace DevServer
