#include "lobby/login/screens/road_test.h"

namespace {
using FriendsRoadThreadsTest = RoadTest;

TEST_F(FriendsRoadThreadsTest, FromTheLobbyToNewFriends) {
    EnterLobby("Ann");
    Wait(100);   // the client's first requests
    ASSERT_TRUE(Until([] { return Shown("LobbyMainNewPanel") && !Shown("LoadingPanel"); })) << Story();
    Press("LobbyMainMoneyPanel", "Friend");
    ASSERT_TRUE(Until([&] { return Visible("LobbyGameFriendPanel", "EmptyAddBtn"); })) << Story();
    Wait(20);
    Press("LobbyGameFriendPanel", "EmptyAddBtn");
    ASSERT_TRUE(Until([&] { return Visible("LobbyFriendRequestsListPanel", "InputMessage"); })) << Story();
    Wait(20);
    Type("LobbyFriendRequestsListPanel", "InputMessage", "Bob");
    EXPECT_EQ(In("LobbyFriendRequestsListPanel", "InputMessage")->Get<GameUI::UIInputField>()->Text(), "Bob")
        << "what runs over the screen lets fingers through";
}
}   // namespace
