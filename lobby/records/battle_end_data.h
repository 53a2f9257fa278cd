#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "lobby/records/battle_end.h"
#include "lobby/records/battle_record_summary.h"
#include "net/message_args.h"
#include <map>
#include <optional>

// How the last battle ended, from its end until the player leaves its results.

struct TotalBattleInfo {   // of a side
    int TotalKill = 0, TotalBekill = 0, TotalAssist = 0;
};
// How a battle went, as its server tells it.
struct StatisticsResultData {
    void AddUserHonor(std::uint32_t player, int honors) { dictHeroHonor_[player] |= honors; }
    int GetUserHonor(std::uint32_t player) const {
        const auto found = dictHeroHonor_.find(player);
        return found == dictHeroHonor_.end() ? EHONOR_NONE : found->second;
    }
    TotalBattleInfo WinTotalBattleInfo, LoseTotalBattleInfo;

private:
    std::map<std::uint32_t, int> dictHeroHonor_;   // by the players' ids in the battle
};
struct BattleEndData {
    bool bLobbyEnd = false;   // the lobby has settled it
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
    int MyScore = 0;                  // how the player did, in tenths of a point
    int GetChest = 0;                 // 0: he has won it
    int ChestId = 0;                  // an item
    std::string_view Grade() const;   // E to SS; empty: nobody plays like that
};
struct BattleEndLegionActive {
    int LegionActiveNow = 0, LegionActiveMax = 0;   // the latter in a week
};
struct BattleEndHonorData {
    HonorType type{};
    int data = 0;              // how often, or which rank
    std::string key() const;   // by which texts and pictures know it
};

// What the lobby gives for it, and what the player has seen of that.
class BattleEndDataMgr : public TDataSingleton<BattleEndDataMgr>, public IClear {
public:
    std::vector<BattleEndReward> lstReward;
    std::optional<BattleEndMastery> mastery;
    std::optional<BattleEndScoreChest> ScoreChest;
    std::optional<BattleEndLegionActive> LegionActive;
    std::vector<BattleEndHonorData> listHonorData;
    std::optional<BattleEndHonorData> rankData;   // a higher rank
    BattleEndShowType curShowType{};
    int skinID = 0;                               // in which the player fought
    std::map<int, BattleEndHeroInfo> heroInfos;   // by their players' ids; no message brings them

    bool HasHonor() const { return !listHonorData.empty(); }
    bool CreatorHonorData(HonorType type, int data);   // false: he has none
    bool CreatorRankData(HonorType type, int data);    // false: he has none
    void Clear() override;                             // all but the skin

protected:
    void OnUnload() override { Clear(); }
};

struct BattleEndHelper {
    static std::string GetSkinPicturePathBy(int skinId);   // empty: there is no such skin
};
