/*
 * Fills the lists of possible friends from the lobby's answers. Recommended and recently met
 * players replace their list, and an event follows once it is complete. Search results are
 * appended by the template in friend_records.h, so StartSearch has to run before the first of
 * them.
 */
#include "lobby/friends/friend_mgr.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_records.h"
#include "lobby/profile/society.h"
#include "protocol/messages/friend_search.h"

void FriendMgr::StartSearch() {
    isSearchFriend = 1;
    searchIsDone = false;
    searchFriendItemData.clear();
}

void FriendMgr::AddFriendItemData(const GameMsg::QueryRecommendFriendsResponse& answer) {
    friendItemData.clear();
    for (const auto& user : answer.Users) friendItemData.push_back(FriendRecords::Candidate(user));
    Raise(LobbyEvent::CREATE_FRIEND_LIST);
}

void FriendMgr::AddLatelyArmsFriendItemData(const GameMsg::QueryLatelyArmsFriendsResponse& answer) {
    latelyFriendItemData.clear();
    for (const auto& user : answer.Users) {
        latelyFriendItemData.push_back(
            {PlayerLook::Of(user), *user.Uid, user.BattleLevel, user.StartTime, user.RelCamp, user.UidType});
        FriendRecords::TakeSociety(user);
    }
    // FriendRequests::QueryRecentlyMet sends this number with the next request, which is how the
    // pages follow one another.
    NextPageIdId = answer.NextPageId;
    Raise(LobbyEvent::CREATE_LATELY_ARMS_LIST);
}

void FriendMgr::Clear() {
    for (auto* const players : {&friendItemData, &searchFriendItemData}) players->clear();
    latelyFriendItemData.clear();
    isSearchFriend = NextPageIdId = 0;
    searchIsDone = false;
}
