#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "lobby/players/summoner.h"

// All players known to the client. They are kept until the player returns to the login.
class SummonerMgr : public TSingleton<SummonerMgr> {
public:
    std::string PlayerUid;   // the local player's; empty until the lobby is entered

    std::vector<Ref<Summoner>> FriendList;   // updated by RefreshFriendListData, like the counts
    int FriendOnLineCount = 0, FriendOffLineCount = 0;

    Ref<Summoner> Player() const { return GetSummoner(PlayerUid); }
    bool IsReferee() const;   // the local player only watches

    bool AddSummoner(const Ref<Summoner>& summoner);   // false if the uid is taken by another
    bool RemoveSummoner(const std::string& uid);
    Ref<Summoner> GetSummoner(const std::string& uid) const;   // null if unknown
    Ref<Summoner> GetSummoner(std::uint32_t iduser) const;     // by id in the battle
    bool ContainsFriend(const std::string& uid) const;

    // All players, in the order in which they became known.
    const OrderedMap<std::string, Ref<Summoner>>& All() const { return summoners_; }
    std::string GetSummonerNameCombine() const;   // all names, for the font to prepare

    void RefreshFriendListData();   // called after changes to friends
    void Clear();
    void Dispose() override;

private:
    OrderedMap<std::string, Ref<Summoner>> summoners_;
};
