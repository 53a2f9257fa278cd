#pragma once
#include "devserver/accounts.h"
#include "devserver/queue.h"
#include "devserver/wire.h"
#include <functional>
#include <map>
#include <set>
#include <span>

namespace DevServer {

class Connection;
struct World;

struct Options {
    std::string database = ":memory:";   // a file
    std::string address = "127.0.0.1";
    int loginPort = 0, lobbyPort = 0;   // 0: any free one
    int heartbeat = 10;                 // seconds between those of a client in the lobby
    float queueRate = 0;                // seconds that each player in the queue takes
    int queueAhead = 0;                 // how many seem to stand there before the first
};

// What the server answers to a request. The function gets the request read, and the answer to fill:
//
//     void Enqueue(World&, Connection&, const EnQueueRequest&, EnQueueResponse&);
//     constexpr Service rows[] = {On<Enqueue>(ELobbyMsgProto::Enqueue)};
struct Service {
    int id;
    std::string (*answer)(World&, Connection&, std::string_view body);
};
template <class Q, class A>
std::string Answer(void (*fill)(World&, Connection&, const Q&, A&), World& world, Connection& connection,
                   std::string_view body) {
    Q request;
    request.Deserialize(body);
    A answer;
    answer.Clear();
    fill(world, connection, request, answer);
    return Spoken(answer);
}
template <auto Function> constexpr Service On(int id) {
    return {id, [](World& world, Connection& connection, std::string_view body) {
                return Answer(Function, world, connection, body);
            }};
}
// An answer without contents: there is nothing of the kind on this server.
template <class A> constexpr Service Nothing(int id) {
    return {id, [](World&, Connection&, std::string_view) {
                A answer;
                answer.Clear();
                return Spoken(answer);
            }};
}
std::span<const Service> LoginServices();
std::span<const Service> LobbyServices();

// All that the server knows and who is there. One thread at a time.
struct World {
    explicit World(const Options&);

    const Options options;
    Database database;
    Accounts accounts{database};
    Queue queue;
    std::set<Connection*> connections;
    int lobbyPort = 0;   // where the login server sends players

    // For tests: instead of its own answers to these ids, the server says this.
    std::map<int, std::string> scripted;

    void Update();   // what happens by itself, several times a second
};
}   // namespace DevServer
