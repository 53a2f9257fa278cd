#pragma once
#include "lobby/games/dice_tables.h"
#include "net/messages/dice_board.h"

// The dice board, as the lobby has last told it: a piece walks round a ring of places, so far as the die
// says, and brings what lies where it stops.
class RichBossDataMgr : public TSingleton<RichBossDataMgr> {
public:
    using RichMan = GameMsg::QueryRichManInfoResponse::_RichMan;
    using Task = GameMsg::QueryRichManInfoResponse::Task;
    using Roll = GameMsg::RollRichManResponse;
    struct TaskFlag {
        enum : int { beFinish = 1, beGot = 2 };   // its dice wait; they were taken
    };

    bool IsActiveOpen() const;
    int CurrentHaveDice() const { return board_.DiceNum; }
    int DiceNumLimit() const { return board_.DiceLimit; }
    bool MayGetDice() const { return CurrentHaveDice() < DiceNumLimit(); }
    int CostBuyNum() const { return board_.DiceDayBuyNum; }   // today
    int DayBuyDiceLimit() const { return board_.DiceDayBuyLimit; }
    int DiceEmoney() const { return board_.DiceEMoney; }   // what one costs
    std::string GetActiveDateFormat() const;

    // What he collects on the way, and gets for it, once.
    int HaveCollectNum() const;
    int CollectNumLimit() const { return board_.ExchangeStore.ReqNum; }
    int ExchangeStoreID() const { return board_.ExchangeStore.Id; }
    bool IsHaveGotCollectReward() const { return board_.HasItems && !board_.Items.empty(); }

    int Places() const { return int(board_.Grids.size()); }
    const RichBossEvent* EventAt(int place) const;   // null: the tables don't have it
    static const RichBossEvent* GetDefaultEvent();   // the start
    int BeginPos() const { return board_.Pos; }
    static inline bool isFirstPlay = true;   // in this run the piece hasn't left the start yet
    bool MultiState() const { return board_.MultiEffect != 0; }

    std::vector<const RichBossTaskItem*> ClientTaskItem() const;   // those whose dice wait come first
    Task GetTaskState(int id) const;
    bool IsHaveTaskCanGot() const;

    void SetDynamicData(const RichMan& board);
    void ResetDynamicData() { *this = RichBossDataMgr(); }
    void UpdateDice(const GameMsg::PushRichManDiceUpdate& push);
    void UpdateRichBossTask(const GameMsg::PushRichManTaskUpsert& push);
    void UpdateCollectItem(const GameMsg::PushRichManItemUpdte& push);
    void ResetDay(const GameMsg::PushRichManDailyReset& push);

    // A throw. The screen shows its way, and then the dice that are left.
    void SetRollRoundData(const Roll& roll);
    std::optional<int> TakeDiceNum() { return std::exchange(diceNum_, {}); }
    void SetDiceNum(int count) { board_.DiceNum = count; }
    using Rewards = GameMsg::Records<Roll::Reward>;
    Rewards GridReward() { return std::exchange(gridReward_, {}); }      // of the place where it stops
    Rewards FinalReward() { return std::exchange(finishReward_, {}); }   // for passing the start

private:
    RichMan board_{};
    bool activeOpen_ = false;
    std::optional<int> diceNum_;
    Rewards gridReward_, finishReward_;
};
