#include "core/app/ui_event_manager.h"
#include "core/events/lobby.h"
#include "core/ui/lists/ui_list.h"
#include "devserver/connection.h"
#include "lobby/friends/friends_module.h"
#include "lobby/login/screens/road_test.h"
#include "lobby/players/summoner_mgr.h"
#include "net/messages/lobby_msg_proto.h"

namespace {
// The lobby has told all that the client asks it for at first.
struct Done : Object {
    Done() {
        UIEventManager::Instance().AddEventListener(LobbyEvent::Lobby_AllMsg_Done, bind<&Done::Hear>(this));
    }
    void Hear() { all = true; }
    bool all = false;
};

class FriendsRoadThreadsTest : public RoadTest {
protected:
    FriendsRoadThreadsTest() { RegisterFriends(); }
    // Bob stands in the lobby, and accepts who asks him.
    void BobAccepts() {
        server.Do([](DevServer::World& world) {
            DevServer::Connection bob(world, DevServer::Connection::Port::Lobby);
            bob.role = world.accounts.RoleOf("bob");
            bob.Answer(GameMsg::ELobbyMsgProto::FriendAcceptMakeFriend, R"({"targetId":"1001"})");
        });
    }
};

TEST_F(FriendsRoadThreadsTest, FromTheLobbyToANewFriend) {
    const Ref<Done> done = make<Done>();
    EnterLobby("Ann");
    server.Do([](DevServer::World& world) {
        world.accounts.Register("bob", "secret2");
        world.database.Do("UPDATE roles SET name = 'Bob' WHERE id = ?", world.accounts.RoleOf("bob"));
    });
    ASSERT_TRUE(Until([&] { return done->all && !Shown("LoadingPanel"); })) << Story();
    Wait(40);

    const std::string search = "LobbyFriendRequestsListPanel", ask = "LobbyFriendTipInfoPanel";
    Press("LobbyMainMoneyPanel", "Friend");
    ASSERT_TRUE(Until([&] { return Visible("LobbyGameFriendPanel", "EmptyAddBtn"); })) << Story();
    Wait(20);
    Press("LobbyGameFriendPanel", "EmptyAddBtn");
    ASSERT_TRUE(Until([&] { return Visible(search, "InputMessage"); })) << Story();
    Wait(30);
    Type(search, "InputMessage", "bo");
    Press(search, "SeekBtn");
    const auto* const found = In(search, "SearchList")->Get<GameUI::UIList>();
    ASSERT_TRUE(Until([&] { return found->Count() == 1 && found->GetListItemAtIndex(0); })) << Story();
    Wait(5);
    finger.Tap(MiddleOf(*found->GetListItemAtIndex(0)->Owner().Find("AddBtn")->Get<GameUI::UIComponent>()));
    ASSERT_TRUE(Until([&] { return Visible(ask, "OkButton"); })) << Story();
    Press(ask, "OkButton");
    EXPECT_TRUE(Until([&] {
        BobAccepts();
        return SummonerMgr::Instance().FriendList.size() == 1;
    })) << Story();
}
}   // namespace
