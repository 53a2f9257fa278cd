#pragma once
#include "core/app/universe_parts.h"
#include "lobby/records/battle_records.h"
#include <map>

namespace GameMsg {
struct GetLadderRewardResponse;
struct QueryLadderRewardInfoResponse;
struct UserQueryLadderSeasonDetailResponse;
struct UserQueryLadderSeasonsResponse;
}   // namespace GameMsg

// What is given for reaching a level of the ladder.
struct LadderRewardItem {
    int type = 0, data = 0, num = 0;   // a ShopItemType, which one, and how many
};
struct LadderRewardInfo {
    int ladderLevel = 0;
    std::string name;
    int tips = 0;   // 1: the season's great one
    std::vector<LadderRewardItem> rewardItems;
};

// The ladder's rewards, and the player's seasons.
class LadderDataManager : public TDataSingleton<LadderDataManager>, public IClear {
public:
    std::vector<LadderRewardInfo> rewardItems;   // as the server has them; their places are their indices
    std::vector<int> RewardFlag;                 // the levels whose reward he has taken
    bool ReachRankTimes = false;                 // he has played enough to take some
    std::vector<HistoryRankData> historyItems;
    int GetWayHeroId = 0;   // the hero for whom he came to the ladder's screens

    const LadderRewardInfo* GetRewardInfo(int index) const;   // null: there is none
    bool IsReceived(int index) const;
    int GetImportantRewardInfo() const;                    // the index of the great one; 0: there is none
    int GetRewardInfoByRankLevel(int ladderLevel) const;   // the index; -1: there is none
    int GetFirstEnableRewardIndex() const;                 // the next one, but for the great one
    bool NotReceiveLadderReward() const;                   // there is one to take
    const HistoryRankData* GetHistoryRank(int seasonId) const;   // null: there is none
    int GetNearestBattleStreakTimes() const;
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    static bool IsActive();   // he plays in this season
};

// Asks for the ladder's rewards and seasons, and opens a room for a ranked game to whoever may play one.
class LadderBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void RequestRewardInfo();
    void ResponseRewardInfo(const GameMsg::QueryLadderRewardInfoResponse& answer);
    void RefreshRewardInfo(const GameMsg::GetLadderRewardResponse& answer);
    void RequestHistoryRank();
    void ResponseHistoryRank(const GameMsg::UserQueryLadderSeasonsResponse& answer);
    void RequestHistoryRankDetail();
    void ResponseHistoryRankDetail(const GameMsg::UserQueryLadderSeasonDetailResponse& answer);
    void OnLadderLevelChanged(int present, int before);
    void OpenRankModelPanel(int heroId);
};
