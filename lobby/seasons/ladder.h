#pragma once
#include "core/app/universe_parts.h"
#include "lobby/records/battle_records.h"
#include "protocol/messages/goods.h"
#include <map>

namespace GameMsg {
struct GetLadderRewardResponse;
struct QueryLadderRewardInfoResponse;
struct UserQueryLadderSeasonDetailResponse;
struct UserQueryLadderSeasonsResponse;
}   // namespace GameMsg

// The reward for reaching a level of the ladder.
struct LadderRewardItem {
    ShopItemType type{};
    int data = 0, num = 0;   // the item's id, and how many
};

struct LadderRewardInfo {
    int ladderLevel = 0;
    std::string name;
    int tips = 0;   // 1: the season's main reward
    std::vector<LadderRewardItem> rewardItems;
};

// The ladder's rewards, and the player's seasons.
class LadderDataManager : public TDataSingleton<LadderDataManager>, public IClear {
public:
    std::vector<LadderRewardInfo> rewardItems;   // in the server's order, which the indexes refer to
    std::vector<int> RewardFlag;                 // levels whose reward has been collected
    bool ReachRankTimes = false;                 // the player has played enough to collect rewards
    std::vector<HistoryRankData> historyItems;
    int GetWayHeroId = 0;   // the hero the ladder's screens were opened for

    const LadderRewardInfo* GetRewardInfo(int index) const;   // null if there is none
    bool IsReceived(int index) const;
    int GetImportantRewardInfo() const;                    // index of the main reward; 0 if there is none
    int GetRewardInfoByRankLevel(int ladderLevel) const;   // index; -1 if there is none
    int GetFirstEnableRewardIndex() const;                 // the next one to collect, except the main reward
    bool NotReceiveLadderReward() const;                   // whether a reward can be collected
    const HistoryRankData* GetHistoryRank(int seasonId) const;   // null if there is none
    int GetNearestBattleStreakTimes() const;
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    static bool IsActive();   // the player takes part in this season
};

// Requests the ladder's rewards and seasons, and opens a room for a ranked game if the player may play one.
class LadderBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void RequestRewardInfo();
    void OnRewards(const GameMsg::QueryLadderRewardInfoResponse& answer);
    void OnRewardTaken(const GameMsg::GetLadderRewardResponse& answer);
    void RequestHistoryRank();
    void OnHistory(const GameMsg::UserQueryLadderSeasonsResponse& answer);
    void RequestHistoryRankDetail();
    void OnHistoryDetails(const GameMsg::UserQueryLadderSeasonDetailResponse& answer);
    void OnLadderLevelChanged(int present, int before);
    void OnOpenRequest(int heroId);
};
