#include "lobby/friends/friends_module.h"
#include "lobby/login/screens/road_test.h"

namespace {
struct FriendsRoadThreadsTest : RoadTest {
    FriendsRoadThreadsTest() { RegisterFriends(); }
};

TEST_F(FriendsRoadThreadsTest, FromTheLobbyToNewFriends) {
    EnterLobby("Ann");
    ASSERT_TRUE(Until([] { return Shown("LobbyMainNewPanel") && !Shown("LoadingPanel"); })) << Story();
    Wait(100);
    Press("LobbyMainMoneyPanel", "Friend");
    ASSERT_TRUE(Until([&] { return Visible("LobbyGameFriendPanel", "EmptyAddBtn"); })) << Story();
    Wait(20);
    Press("LobbyGameFriendPanel", "EmptyAddBtn");
    EXPECT_TRUE(Until([&] { return Visible("LobbyFriendRequestsListPanel", "InputMessage"); })) << Story();
}
}   // namespace
