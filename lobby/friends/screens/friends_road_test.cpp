/*
 * Walks from the lobby through the friend list to the screen for new friends and checks that text
 * typed there reaches its input field.
 */
#include "lobby/road_test.h"

namespace {
using FriendsRoadThreadsTest = RoadTest;

TEST_F(FriendsRoadThreadsTest, FromTheLobbyToNewFriends) {
    AwaitLobby();
    Press("LobbyMainMoneyPanel", "Friend");
    Press("LobbyGameFriendPanel", "EmptyAddBtn");
    Type("LobbyFriendRequestsListPanel", "InputMessage", "Bob");
    EXPECT_EQ(In("LobbyFriendRequestsListPanel", "InputMessage")->Get<GameUI::UIInputField>()->Text(), "Bob")
        << "what runs over the screen lets fingers through";
}
}   // namespace
