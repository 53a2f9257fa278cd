/*
 * Keeps the surrender cooldown as a duration and a start time, and limits the voter count to the
 * marks on the screen.
 */
#include "battle/panels/team/battle_setting_data.h"
#include "base/game_logging.h"
#include "base/game_time.h"

void BattleSettingDataMgr::SetsurrenderCD(int milliseconds) {
    // Set before the notifier, so that listeners who call GetLeftTime get the new duration.
    surrenderCD_ = milliseconds;
    SurrenderCDStartTime.SetValue(Clocks::Client().Now());
}

// 300,000 ms started at 10,000 leave 60,000 at 250,000.
std::int64_t BattleSettingDataMgr::GetLeftTime() const {
    const std::int64_t start = SurrenderCDStartTime.Value();
    return start < 1 ? 0 : surrenderCD_ + start - Clocks::Client().Now();
}

// Marks must have its size before this call; with no marks the count becomes 0.
void BattleSettingDataMgr::SetTotalNum(int count) {
    const int marks = int(Marks.size());
    if (count > marks)
        GameLogging::Error("{0} players can vote, but the screen has only {1} marks", count, marks);
    totalNum_ = std::min(count, marks);
}

void BattleSettingDataMgr::OnUnload() {
    IsVoting.Clear();
    IsVote.Clear();
    IsChangeItem.Clear();
    SurrenderCDStartTime.Clear();
    Marks.clear();
    setCD = false;
    surrenderCD_ = totalNum_ = 0;
}
