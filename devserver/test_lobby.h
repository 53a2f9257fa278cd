#pragma once
#include "base/system_time.h"
#include "devserver/connection.h"
#include "protocol/messages.h"
#include "protocol/messages/entry.h"
#include <gtest/gtest.h>

// A player's request to enter the lobby.
struct EntryRequest : GameMsg::EnterEnterRequest {
    EntryRequest(DevServer::Role role, const std::string& token, bool isReturning = false) {
        RoleId = std::to_string(role);
        Token = token;
        IsReConnect = isReturning;
        Ua = NetMode = Os = "";
    }
};

// The response to a player's request, as the client reads it.
template <class Request> struct ResponseOf : GameMsg::ResponseTo<GameMsg::MessageClass<Request>>::Type {
    ResponseOf(DevServer::Connection& player, const Request& request) {
        this->Deserialize(player.Answer(GameMsg::sentId<Request>, request.SerializeToBytes()));
    }
};

// Ann and Bob are in the lobby.
struct LobbyServicesTest : testing::Test {
    using World = DevServer::World;
    using Connection = DevServer::Connection;
    using Role = DevServer::Role;

    static Role Create(World& world, const char* name) {
        world.accounts.Register(name, "secret");
        const Role role = world.accounts.RoleOf(name);
        world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, role);
        return role;
    }

    // Sends a message as the player's client does:
    //
    //     EXPECT_EQ(Ask(ann, QueryTideRequest()).Level, 3);
    template <class Request> static ResponseOf<Request> Ask(Connection& player, const Request& request) {
        return {player, request};
    }

    // The pushes that the player has received besides the response, each as id and message.
    static std::string Pushed(Connection& player) {
        std::string pushes;
        std::string_view rest = player.out.ready;
        while (const auto package = PackageProtocol::Take(rest)) {
            const std::string_view push = package->body;
            if (package->type != PackageType::PKG_DATA) continue;
            pushes += std::to_string(std::uint8_t(push[1]) << 8 | std::uint8_t(push[2]));
            pushes.append(push.substr(3)) += ' ';
        }
        player.out.ready.clear();
        return pushes;
    }

    FakeTime time{1'790'000'000'000};
    World world;
    Connection ann{world, Connection::Port::Lobby}, bob{world, Connection::Port::Lobby};

    // Heartbeats are every so many seconds; 0: nobody needs to send any.
    explicit LobbyServicesTest(int heartbeat = 0) : world({.heartbeat = heartbeat}) {
        ann.role = Create(world, "Ann");
        bob.role = Create(world, "Bob");
    }
};

// Only the ids of what a player was told.
inline std::string Ids(const std::string& pushes) {
    std::string ids;
    for (std::size_t at = 0; at < pushes.size(); at = pushes.find("} ", at) + 2)
        ids += pushes.substr(at, 5) + ' ';
    return ids;
}
