#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "lobby/records/battle_end.h"
#include "lobby/records/battle_end_hero_info.h"
#include "net/message_args.h"
#include "protocol/messages/honors.h"
#include <map>
#include <optional>

// The outcome of the last battle, kept until the player leaves its results.

struct TotalBattleInfo {   // totals of a side
    int TotalKill = 0, TotalBekill = 0, TotalAssist = 0;
};

// A battle's statistics, as sent by its server.
struct StatisticsResultData {
    void AddUserHonor(std::uint32_t player, int honors) { honors_[player] |= honors; }

    int GetUserHonor(std::uint32_t player) const {
        const auto found = honors_.find(player);
        return found == honors_.end() ? EHONOR_NONE : found->second;
    }

    TotalBattleInfo WinTotalBattleInfo, LoseTotalBattleInfo;

private:
    std::map<std::uint32_t, int> honors_;   // by the players' ids in the battle
};

struct BattleEndData {
    bool bLobbyEnd = false;   // the lobby has sent the rewards
    StatisticsResultData statisticsResultData;
};

class BattleResultData : public TDataSingleton<BattleResultData>, public IClear {
public:
    BattleEndData battleEndData;
    void Clear() override { battleEndData = {}; }

protected:
    void OnUnload() override { Clear(); }
};

using BattleEndReward = BattleEndRewardArgs;
using BattleEndMastery = BattleEndMasteryArgs;

struct BattleEndScoreChest {
    int MyScore = 0;                  // the player's rating, in tenths of a point
    int GetChest = 0;                 // 0: the player has won it
    int ChestId = 0;                  // an item
    std::string_view Grade() const;   // E to SS; empty: out of range
};

struct BattleEndLegionActive {
    int LegionActiveNow = 0, LegionActiveMax = 0;   // in this battle; most in a week
};

struct BattleEndHonorData {
    HonorType type{};
    int data = 0;              // how often, or the new level of the ladder
    std::string key() const;   // its name in texts and pictures
};

// The lobby's rewards for the last battle, and how much the player has seen of them.
class BattleEndDataMgr : public TDataSingleton<BattleEndDataMgr>, public IClear {
public:
    std::vector<BattleEndReward> lstReward;
    std::optional<BattleEndMastery> mastery;
    std::optional<BattleEndScoreChest> ScoreChest;
    std::optional<BattleEndLegionActive> LegionActive;
    std::vector<BattleEndHonorData> listHonorData;
    std::optional<BattleEndHonorData> rankData;   // a new level of the ladder
    BattleEndShowType curShowType{};
    int skinID = 0;                               // worn by the player's hero
    std::map<int, BattleEndHeroInfo> heroInfos;   // by the players' ids; no message contains them

    bool HasHonor() const { return !listHonorData.empty(); }
    bool CreatorHonorData(HonorType type, int data);   // false if data is 0: there is none
    bool CreatorRankData(HonorType type, int data);    // false if data is 0: there is none
    void Clear() override;                             // keeps the skin

protected:
    void OnUnload() override { Clear(); }
};

struct BattleEndHelper {
    static std::string GetSkinPicturePathBy(int skinId);   // empty if there is no such skin
};
