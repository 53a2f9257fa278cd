#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <string>
#include <vector>

namespace GameMsg {
struct QueryRecommendFriendsResponse;
struct QueryLatelyArmsFriendsResponse;
}   // namespace GameMsg

// A player who could become a friend.
struct FriendItemData {
    std::string id, Name;
    int heroImage = 0, headBoxImage = 0;   // his head and its frame
    int level = 0, vipLevel = 0, headgear = 0;
    int dan = 0, ladderStatusFlag = 0;   // his rank in the ladder
    int state = 0;                       // a SummonerState
};
// Somebody whom the player has met in a battle.
struct LatelyFriendItemData {
    std::string uid, name;
    int heroImage = 0, headBoxImage = 0, battleLevel = 0;
    int startTime = 0;   // of the battle, in seconds since 1970
    int relCamp = 0;     // 1: he was on the player's side
    int uidType = 0;     // not 0: he can't be asked or looked at
    int vipLevel = 0, headgear = 0;
};

// Whom the screen for new friends lists.
class FriendMgr : public TDataSingleton<FriendMgr>, public IClear {
public:
    std::vector<FriendItemData> friendItemData;         // the lobby recommends them
    std::vector<FriendItemData> searchFriendItemData;   // they were found by their names
    std::vector<LatelyFriendItemData> latelyFriendItemData;

    int isSearchFriend = 0;      // 1: the player has begun a search, and hasn't seen its last row yet
    bool searchIsDone = false;   // there are no more players to be found by it
    int NextPageIdId = 0;        // of the battles, to ask for next

    void StartSearch();
    void AddFriendItemData(const GameMsg::QueryRecommendFriendsResponse& answer);
    void AddLatelyArmsFriendItemData(const GameMsg::QueryLatelyArmsFriendsResponse& answer);
    // Adds players behind those that are there: the answers of both searches.
    template <class Users> void AddSearchFriendItemData(const Users& users);

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};
