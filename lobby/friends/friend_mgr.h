#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "lobby/players/summoner_info.h"
#include <string>
#include <vector>

namespace GameMsg {
struct QueryRecommendFriendsResponse;
struct QueryLatelyArmsFriendsResponse;
}   // namespace GameMsg

// A possible friend.
struct FriendItemData : PlayerLook {
    std::string id;
    int level = 0;
    int dan = 0, ladderStatusFlag = 0;   // rank in the ladder
    SummonerState state{};
};

// A player met in a recent battle.
struct LatelyFriendItemData : PlayerLook {
    std::string uid;
    int battleLevel = 0;
    int startTime = 0;   // of the battle, in seconds since 1970
    int relCamp = 0;     // 1: on the player's side
    int uidType = 0;     // not 0: can't receive requests, and has no nameplate
};

// The players listed on the screen for new friends.
class FriendMgr : public TDataSingleton<FriendMgr>, public IClear {
public:
    std::vector<FriendItemData> friendItemData;         // recommended by the lobby
    std::vector<FriendItemData> searchFriendItemData;   // found by name
    std::vector<LatelyFriendItemData> latelyFriendItemData;

    int isSearchFriend = 0;      // 1: a search has begun, and the player hasn't seen its last row yet
    bool searchIsDone = false;   // there are no more results
    int NextPageIdId = 0;        // the page of battles to request next

    void StartSearch();
    void AddFriendItemData(const GameMsg::QueryRecommendFriendsResponse& answer);
    void AddLatelyArmsFriendItemData(const GameMsg::QueryLatelyArmsFriendsResponse& answer);
    // Appends the results of either kind of search.
    template <class Users> void AddSearchFriendItemData(const Users& users);

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};
