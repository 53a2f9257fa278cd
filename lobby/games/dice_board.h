#pragma once
#include "lobby/games/dice_tables.h"
#include "protocol/messages/dice_board.h"
#include "protocol/messages/task_states.h"

// The dice board, as last reported by the lobby: a piece moves around a ring of places by the number thrown,
// and the player gets what is on the place where it stops.
class RichBossDataMgr : public TSingleton<RichBossDataMgr> {
public:
    using RichMan = GameMsg::QueryRichManInfoResponse::_RichMan;
    using Task = GameMsg::QueryRichManInfoResponse::Task;
    using Roll = GameMsg::RollRichManResponse;

    bool IsActiveOpen() const;
    int CurrentHaveDice() const { return board_.DiceNum; }
    int DiceNumLimit() const { return board_.DiceLimit; }
    bool MayGetDice() const { return CurrentHaveDice() < DiceNumLimit(); }
    int CostBuyNum() const { return board_.DiceDayBuyNum; }   // today
    int DayBuyDiceLimit() const { return board_.DiceDayBuyLimit; }
    int DiceEmoney() const { return board_.DiceEMoney; }   // the price of one
    std::string GetActiveDateFormat() const;

    // Items that the player collects on the way, and their one-time reward.
    int HaveCollectNum() const;
    int CollectNumLimit() const { return board_.ExchangeStore.ReqNum; }
    int ExchangeStoreID() const { return board_.ExchangeStore.Id; }
    bool IsHaveGotCollectReward() const { return board_.HasItems && !board_.Items.empty(); }

    int PlaceCount() const { return int(board_.Grids.size()); }
    const RichBossEvent* EventAt(int place) const;   // null if the tables lack it
    static const RichBossEvent* GetDefaultEvent();   // the start
    int BeginPos() const { return board_.Pos; }
    static inline bool isFirstPlay = true;   // the piece has been at the start since the client was started
    bool MultiState() const { return board_.MultiEffect != 0; }

    std::vector<const RichBossTaskItem*> ClientTaskItem() const;   // tasks whose dice can be taken come first
    Task GetTaskState(int id) const;
    bool IsHaveTaskCanGot() const;

    void SetDynamicData(const RichMan& board);
    void ResetDynamicData() { *this = RichBossDataMgr(); }
    void UpdateDice(const GameMsg::PushRichManDiceUpdate& push);
    void UpdateRichBossTask(const GameMsg::PushRichManTaskUpsert& push);
    void UpdateCollectItem(const GameMsg::PushRichManItemUpdte& push);
    void ResetDay(const GameMsg::PushRichManDailyReset& push);

    // A throw. The screen shows the piece's way first, and then the number of dice left.
    void SetRollRoundData(const Roll& roll);
    std::optional<int> TakeDiceNum() { return std::exchange(diceNum_, {}); }
    void SetDiceNum(int count) { board_.DiceNum = count; }
    using Rewards = GameMsg::Records<Roll::Reward>;
    Rewards GridReward() { return std::exchange(gridReward_, {}); }   // for the place where the piece stops
    Rewards FinalReward() { return std::exchange(finishReward_, {}); }   // for passing the start

private:
    RichMan board_{};
    bool activeOpen_ = false;
    std::optional<int> diceNum_;
    Rewards gridReward_, finishReward_;
};
