#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include <vector>

// The team's current surrender vote, as the panels show it, and the time until the next one.
class BattleSettingDataMgr : public TDataSingleton<BattleSettingDataMgr> {
public:
    enum SurrenderState { None, Agree, Refuse };
    TSimpleNotifier<bool> IsVoting;       // a vote is running, or its result is shown
    TSimpleNotifier<bool> IsVote;         // the player can't vote anymore
    TSimpleNotifier<bool> IsChangeItem;   // toggled whenever the marks change

    TSimpleNotifier<std::int64_t> SurrenderCDStartTime;   // by the client's clock; 0: not set yet
    bool setCD = false;                      // true if the server has sent the time after a reconnect
    void SetsurrenderCD(int milliseconds);   // time until the next vote
    std::int64_t GetLeftTime() const;        // negative: it has passed

    // One mark per teammate, in the order of the votes.
    std::vector<SurrenderState> Marks;

    SurrenderState* GetSurrenderItem(int index) {   // null if there is none
        return index >= 0 && index < int(Marks.size()) ? &Marks[index] : nullptr;
    }

    void SetSurrenderItemNone() { std::ranges::fill(Marks, None); }
    void OnChangeItem() { IsChangeItem.SetValue(!IsChangeItem.Value()); }
    int TotalNum() const { return totalNum_; }   // number of voters
    void SetTotalNum(int count);

protected:
    void OnUnload() override;

private:
    int surrenderCD_ = 0, totalNum_ = 0;
};
