#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "lobby/players/summoner.h"

// All players that the client knows, from the first meeting until the player goes back to the login.
class SummonerMgr : public TSingleton<SummonerMgr> {
public:
    std::string PlayerUid;   // the local player's; empty before the lobby was entered

    std::vector<Ref<Summoner>> FriendList;   // as RefreshFriendListData left it, like the next two
    int FriendOnLineCount = 0, FriendOffLineCount = 0;

    Ref<Summoner> Player() const { return GetSummoner(PlayerUid); }
    bool IsReferee() const;   // the local player only watches

    bool AddSummoner(const Ref<Summoner>& summoner);   // false: there is one with his uid, who stays
    bool RemoveSummoner(const std::string& uid);
    Ref<Summoner> GetSummoner(const std::string& uid) const;   // none: he isn't known
    Ref<Summoner> GetSummoner(std::uint32_t iduser) const;     // by his id in the battle
    bool ContainsFriend(const std::string& uid) const;

    // All players, in the order in which they were met.
    const OrderedMap<std::string, Ref<Summoner>>& All() const { return dicAllSummoner_; }
    std::string GetSummonerNameCombine() const;   // all names, for the font to prepare

    void RefreshFriendListData();   // after news of friends
    void Clear();
    void Dispose() override;

private:
    OrderedMap<std::string, Ref<Summoner>> dicAllSummoner_;
};
