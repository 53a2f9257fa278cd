#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include <vector>

// A vote of the player's side on giving up, as panels show it, and when the next one may be asked for.
class BattleSettingDataMgr : public TDataSingleton<BattleSettingDataMgr> {
public:
    enum SurrenderState { None, Agree, Refuse };
    TSimpleNotifier<bool> IsVoting;       // there is one, or its result is seen
    TSimpleNotifier<bool> IsVote;         // the player may not vote any more
    TSimpleNotifier<bool> IsChangeItem;   // turns with every change of the marks

    TSimpleNotifier<std::int64_t>
        SurrenderCDStartTime;                // by the client's clock; 0: none may be asked for yet
    bool setCD = false;                      // the server has told the time, after a lost connection
    void SetsurrenderCD(int milliseconds);   // until the next one
    std::int64_t GetLeftTime() const;        // below 0: it has passed

    // One mark for each teammate, in the order of the votes.
    std::vector<SurrenderState> Marks;
    SurrenderState* GetSurrenderItem(int index) {   // null: there is none
        return index >= 0 && index < int(Marks.size()) ? &Marks[std::size_t(index)] : nullptr;
    }
    void SetSurrenderItemNone() { std::ranges::fill(Marks, None); }
    void OnChangeItem() { IsChangeItem.SetValue(!IsChangeItem.Value()); }
    int TotalNum() const { return totalNum_; }   // who votes
    void SetTotalNum(int count);

protected:
    void OnUnload() override;

private:
    int surrenderCD_ = 0, totalNum_ = 0;
};
