#pragma once
#include "base/notifier.h"
#include "base/timer.h"
#include "core/app/universe_parts.h"
#include "core/panels/base_model.h"
#include "core/panels/windows/window_structs.h"
#include "lobby/common/event_data.h"
#include "lobby/items/reward_items.h"
#include "lobby/ranks/ranked_player.h"
#include <vector>

namespace GameMsg {
struct QueryForteShotRankListResponse;
struct StartDrawForteShotResponse;
}   // namespace GameMsg

// The shooter: for some days, players draw prizes from a ring. A light runs around it and stops at the prizes
// that the lobby has drawn, one after the other. Some count as goals, which decide the players' ranking.

struct TigerMachineData {   // a place on the ring
    int Id = 0, GoalsNum = 0;
    bool BigReward = false, RepeatReward = false;
    bool IsHad = false;               // already won, and can't be won again
    std::vector<RewardItem> Reward;   // the first one counts
};

struct PowerfulShooterBtnData {
    int Num = 0, Emoney = 0;   // number of draws, and their price in diamonds
    float Discount = 0;        // 0: none
};

struct PowerfulShooterRankData : RankedPlayer {
    int GoalsNum = 0;
};

struct PowerfulShooterRankReward {   // for a rank, at the end
    int Rank = 0;
    std::vector<RewardItem> Reward;
};

class PowerfulShooterModel final : public GameData::BaseModel {
public:
    static constexpr int idleIndex = 100;
    TSimpleNotifier<bool> ActivityBtn;          // whether it is open
    TSimpleNotifier<bool> Shooting;             // prizes are being shown
    TSimpleNotifier<int> shootNum{idleIndex};   // index in rewardGrids
    TSimpleNotifier<bool> Refresh;              // toggled when anything else has changed
    std::vector<TigerMachineData> TigerMachineList;
    std::vector<PowerfulShooterBtnData> BtnList;
    std::vector<PowerfulShooterRankData> RankList;
    std::vector<PowerfulShooterRankReward> RankReward;
    PowerfulShooterRankData PlayerRankData;        // the player's own row
    std::vector<GameUI::GetItemData> RewardList;   // prizes of the current draw shown so far
    std::vector<int> rewardGrids;                  // all prizes of the draw, as places on the ring from 0
    int StartTime = 0, EndTime = 0;                // first and last day; 0: no data from the lobby yet
    int MaxSkillNum = 0, SkillNum = 0;             // skill grows with each draw
    int GoalsNum = 0, MaxDrawNum = 0, DayDrawNum = 0;

    int remainderDrawNum() const { return std::max(MaxDrawNum - DayDrawNum, 0); }   // today
    bool CanDraw(const PowerfulShooterBtnData& button) const;
    void OnRefresh();
    void Clear() override;
};

class LobbyPowerfulShooterDataMgr final
    : public LobbyEventData<LobbyPowerfulShooterDataMgr, PowerfulShooterModel> {};

enum class PowerfulShooterAction : int {
    NONE,
    BTN_NUM_ONE,
    BTN_NUM_FIVE = 5,
    BTN_NUM_TEN = 10,
    FINISH,   // the light has stopped
    HIDE_LobbyPowerfulShooterPanel,
    SHOW_LobbyPowerfulShooterPanel,
    SHOW_RULE,
    SHOW_RANK_RULE,
    INFO_Observer   // opens the nameplate of a player in the ranking
};

struct PowerfulShooterArgs {   // BATTLE_TIGER_MACHINE_ACTION
    PowerfulShooterAction action{};
    std::string player;   // uid
};

struct PowerFulShooterHelper {
    static void Notification(PowerfulShooterAction action, const std::string& player = {});
};

class PowerfulShooterBusiness final : public BaseSceneBusiness {
    using This = PowerfulShooterBusiness;
    void OnStart() override;
    void QueryActivityInfo();
    void OnDay(int day, int last);
    void OnInfo(const EventArg& argument);
    void OnRankList(const GameMsg::QueryForteShotRankListResponse& answer);
    void OnStartDraw(const GameMsg::StartDrawForteShotResponse& answer);
    void OnAction(const PowerfulShooterArgs& args);
    void OnLanded();
    void OnTime();
    void OnFinishDraw();
    static void Observe(const std::string& player);
    Ref<ITimer> next_;   // starts the next prize of a draw
};
