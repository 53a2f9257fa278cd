#pragma once
#include "devserver/connection.h"
#include <span>

namespace DevServer {

constexpr int Later = -1;   // the code of an answer that isn't there yet: it will be asked again

// What the server does with a request. The function gets the request read and the answer to fill, and returns
// the answer's code:
//
//     int Enqueue(World&, Connection&, const EnQueueRequest&, EnQueueResponse&);
//     constexpr Service rows[] = {On<Enqueue>(ELobbyMsgProto::Enqueue)};
//
// With any other code than Done, what it has changed in the database is undone, and nobody hears of it.
struct Reply {
    int code;
    std::string text;
};
struct Service {
    int id;
    Reply (*answer)(World&, Connection&, std::string_view body);
    const ::Record& (*request)() = nullptr;   // what it has to say; none: nothing
};
// Bytes of each text that players send, unless the service names another limit.
constexpr std::size_t longestText = 4096, longestNote = 400;
template <class Q, class A>
Reply Answer(int (*fill)(World&, Connection&, const Q&, A&), World& world, Connection& connection,
             std::string_view body, std::size_t longest) {
    Q request;
    request.Deserialize(body);
    if (!IsShort(request.Fields(), &request, longest)) return {AnswerCode::Refused, R"({"code":1})"};
    A answer;
    answer.Clear();
    const int code = fill(world, connection, request, answer);
    answer.Code = decltype(answer.Code)(code);
    return {code, Spoken(answer)};
}
template <class Q, class A> const ::Record& Asked(int (*)(World&, Connection&, const Q&, A&)) {
    return Q().Fields();
}
template <auto Function, std::size_t longest = longestText> constexpr Service On(int id) {
    return {id,
            [](World& world, Connection& connection, std::string_view body) {
                return Answer(Function, world, connection, body, longest);
            },
            []() -> const ::Record& { return Asked(Function); }};
}
// An answer without contents: there is nothing of the kind on this server.
template <class A> constexpr Service Nothing(int id) {
    return {id, [](World&, Connection&, std::string_view) {
                A answer;
                answer.Clear();
                return Reply{Done, Spoken(answer)};
            }};
}

// A new record in an answer's list.
template <class List> auto& AddTo(List& list) {
    auto& record = list.emplace_back();
    ClearFields(record.fields, &record);
    return record;
}

using ServiceTable = std::span<const Service>();
std::span<ServiceTable* const> ServicesOf(Connection::Port port);   // the next ones, one for each family
ServiceTable LoginServices, EntryServices, SettingsServices, LooksServices, PlayersServices, BattlesServices,
    RoomsServices, FriendsServices, ItemsServices, HeroesServices, StoreServices, PaymentsServices,
    RunesServices, MatesServices, LotteriesServices, PresaleServices, ChatServices, MailServices,
    LadderServices, RanksServices, NameplatesServices, AchievementsServices, TasksServices, TeamsServices,
    RecruitingServices, DevelopersServices, ActivitiesServices, SigninServices, LegionServices,
    LegionGoodsServices, GamesServices, BetsServices, GuideServices, CupsServices, VoiceActorsServices;
}   // namespace DevServer
