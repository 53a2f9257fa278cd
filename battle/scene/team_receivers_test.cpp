#include "battle/scene/receivers.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/records/personal_records.h"
#include "net/messages/battle_results.h"
#include <gtest/gtest.h>

using namespace GameMsg;

// The lobby has settled the battle before the battle server tells how it went.
TEST(BattleResultTest, CompletesWhatTheLobbyHasTold) {
    const auto record = make<BattleRecordsData>();
    auto& known = record->records.emplace_back();
    known.uid = "1";
    known.honor = EHONOR_MVP;
    LobbyPersonalRecordsMgr::Instance().OtherTmpData = record;
    MsgPvpBattleResult result;
    auto& told = result.UserData.emplace_back();
    told.Psid = "1";
    told.KillNum = 7;
    for (const Receiver& row : BattleTeamReceivers())
        if (row.fields == &MsgPvpBattleResult::fields) row.Process(result, {});
    LobbyPersonalRecordsMgr::Instance().OtherTmpData = nullptr;
    ASSERT_EQ(record->records.size(), 1u);
    EXPECT_EQ(record->records[0].kill, 7);
    EXPECT_EQ(record->records[0].honor, EHONOR_MVP);
}
