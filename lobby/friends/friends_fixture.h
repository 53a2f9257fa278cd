/*
 * Runs a client and a small server in one process, so that tests can check what a player gets to
 * see. Ask hands Ann's request to the server, feeds the response to the client's receivers and
 * then delivers the pushes that wait on her connection. Both window hooks append to one string,
 * which ReactionTo returns and empties. Bob acts on the server without a client, so his actions
 * reach Ann's client with the next ReactionToPushes.
 */
#pragma once
#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "devserver/connection.h"
#include "lobby/friends/friend_business.h"
#include "lobby/friends/partner_business.h"
#include "lobby/lobby_module.h"
#include "lobby/players/summoner_mgr.h"
#include "net/simulate_message.h"
#include "protocol/messages.h"
#include <gtest/gtest.h>

namespace Id = GameMsg::ELobbyMsgProto;

// Ann's client, which receives what the small server sends her. Bob is in the server's lobby, too.
class FriendsTest : public testing::Test, protected GameUI::PanelStage {
protected:
    FriendsTest() {
        RegisterFriends();
        // Hints are recorded in quotes and questions without them, so expected texts tell the two
        // apart.
        GameUI::Window::reader = [this](const std::string& hint) { shownTexts += '"' + hint + "\" "; };
        GameUI::Window::player = [this](const auto& question) { shownTexts += question.content + ' '; };
        auto& businesses = SceneUniverseMgr::Instance().FocusScene()->BusinessSet();
        businesses.AddBusiness<FriendBusiness>();
        businesses.AddBusiness<PartnerBusiness>();
        ann.role = Create("Ann");
        bob.role = Create("Bob");
    }

    ~FriendsTest() override {
        // The hooks are static but capture this fixture, so they must not outlive it.
        GameUI::Window::reader = nullptr;
        GameUI::Window::player = nullptr;
    }

    // The tests rely on the order of creation: Ann gets the id 1001 and Bob 1002.
    DevServer::Role Create(const char* name) {
        world.accounts.Register(name, "secret");
        const DevServer::Role role = world.accounts.RoleOf(name);
        world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, role);
        return role;
    }

    // Returns what the client tells the player when this message arrives.
    std::string ReactionTo(int id, std::string_view body) {
        for (const GameMsg::MessageRow& row : GameMsg::LobbyMessages())
            if (row.id == id) SimulateMessage(row.received, body, id);
        return std::exchange(shownTexts, {});
    }

    // Sends a request from Ann. The server may send more than the response.
    std::string Ask(int id, std::string_view request) {
        const std::string answered = ReactionTo(id, ann.Answer(id, request));
        return answered + ReactionToPushes();
    }

    std::string ReactionToPushes() {
        ann.hasChanges = false;   // this client handles only friends
        world.database.touched.clear();
        world.Update();
        std::string reactions;
        std::string_view rest = ann.out.ready;
        while (const auto package = PackageProtocol::Take(rest)) {
            const std::string_view push = package->body;
            // The first byte of a push is skipped. The next two are its id, high byte first: 1 and
            // 2 give 258. The casts keep bytes above 127 from becoming negative.
            if (package->type == PackageType::PKG_DATA)
                reactions += ReactionTo(std::uint8_t(push[1]) << 8 | std::uint8_t(push[2]), push.substr(3));
        }
        // The loop reads through a view of this buffer, so it can be cleared only afterwards.
        ann.out.ready.clear();
        return reactions;
    }

    // All friends in list order, with their states.
    static std::string Friends() {
        std::string all;
        for (const Ref<Summoner>& player : SummonerMgr::Instance().FriendList)
            all += player->SummonerInfo->Name + std::to_string(int(player->SummonerState)) + ' ';
        return all;
    }

    std::string shownTexts;
    DevServer::World world{{}};
    DevServer::Connection ann{world, DevServer::Connection::Port::Lobby},
        bob{world, DevServer::Connection::Port::Lobby};
    const std::string toBob = R"({"targetId":"1002","content":"Hi"})";
};
