/*
 * Holds the players by uid, and derives the list of friends from them. Lookups by uid use the
 * map's key, while those by battle id go through all players. FriendList and its counts are a
 * snapshot: a change to a player's state, or a removal, shows there only after the next
 * RefreshFriendListData.
 */
#include "lobby/players/summoner_mgr.h"
#include "base/game_logging.h"

bool SummonerMgr::IsReferee() const {
    const Ref<Summoner> player = Player();
    return player && player->IsReferee();
}

bool SummonerMgr::AddSummoner(const Ref<Summoner>& summoner) {
    // An existing entry is left alone, so a second player with the same uid is turned down instead
    // of replacing the one that others may refer to.
    return summoner && summoners_.try_emplace(summoner->InstanceID(), summoner).second;
}

bool SummonerMgr::RemoveSummoner(const std::string& uid) { return summoners_.erase(uid) > 0; }

Ref<Summoner> SummonerMgr::GetSummoner(const std::string& uid) const {
    if (uid.empty()) return nullptr;
    if (const auto found = summoners_.find(uid); found != summoners_.end()) return found->second;
    if (uid == PlayerUid) GameLogging::Error("The local player is unknown: {0}", uid);
    return nullptr;
}

Ref<Summoner> SummonerMgr::GetSummoner(std::uint32_t iduser) const {
    // Iduser is 0 until it is set, so a search for 0 finds the first player who has no battle id.
    for (const auto& [uid, summoner] : summoners_)
        if (summoner->UserInfo.Iduser == iduser) return summoner;
    return nullptr;
}

bool SummonerMgr::ContainsFriend(const std::string& uid) const {
    const Ref<Summoner> summoner = GetSummoner(uid);
    return summoner && summoner->IsFriend;
}

std::string SummonerMgr::GetSummonerNameCombine() const {
    std::string names;
    for (const auto& [uid, summoner] : summoners_) names += summoner->SummonerInfo->Name;
    return names;
}

void SummonerMgr::RefreshFriendListData() {
    FriendList.clear();
    FriendOnLineCount = FriendOffLineCount = 0;
    for (const auto& [uid, summoner] : summoners_) {
        if (!summoner->IsFriend) continue;
        ++(summoner->SummonerState == SummonerState::OutLine ? FriendOffLineCount : FriendOnLineCount);
        FriendList.push_back(summoner);
    }
    // Players in battles come first, offline ones last, with the latest to leave on top. Sorting equals by
    // uid keeps their order after each login.
    std::stable_sort(FriendList.begin(), FriendList.end(), [](const auto& a, const auto& b) {
        const auto order = [](const Ref<Summoner>& friendly) {
            const bool offline = friendly->SummonerState == SummonerState::OutLine;
            // Negating puts the highest value first: logouts at 150 and 100 become -150 and -100,
            // so the one at 150 is listed above the other.
            return std::tuple(offline,
                              offline ? -friendly->SummonerInfo->LastLogout : -int(friendly->SummonerState),
                              friendly->InstanceID());
        };
        return order(a) < order(b);
    });
}

void SummonerMgr::Clear() {
    FriendList.clear();
    FriendOnLineCount = FriendOffLineCount = 0;
    summoners_.clear();
    // With an empty uid, Player() returns null without logging an error.
    PlayerUid.clear();
}

void SummonerMgr::Dispose() {
    Clear();
    TSingleton::Dispose();
}
