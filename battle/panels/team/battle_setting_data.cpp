#include "battle/panels/team/battle_setting_data.h"
#include "base/game_logging.h"
#include "core/start/game_app.h"

using Data = BattleSettingDataMgr;

void Data::SetsurrenderCD(int milliseconds) {
    surrenderCD_ = milliseconds;
    SurrenderCDStartTime.SetValue(GameApp::ClientTime().Now());
}
std::int64_t Data::GetLeftTime() const {
    const std::int64_t start = SurrenderCDStartTime.Value();
    return start < 1 ? 0 : surrenderCD_ + start - GameApp::ClientTime().Now();
}
void Data::SetTotalNum(int count) {
    const int marks = int(Marks.size());
    if (count > marks)
        GameLogging::Error("{0} players can vote, but the screen has only {1} marks", count, marks);
    totalNum_ = std::min(count, marks);
}
void Data::OnUnload() {
    IsVoting.Clear();
    IsVote.Clear();
    IsChangeItem.Clear();
    SurrenderCDStartTime.Clear();
    Marks.clear();
    setCD = false;
    surrenderCD_ = totalNum_ = 0;
}
