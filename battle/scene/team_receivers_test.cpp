/*
 * Feeds hand-built messages to the receiver tables and checks what the handlers leave in the lobby
 * and battle singletons. Each test walks a table and runs the rows whose fields pointer belongs to
 * its message type, so no network connection is involved. The singletons outlive a test, so each
 * test ends by undoing its own change: clearing the pointer, the summoners or the clock.
 */
#include "base/system_time.h"
#include "battle/scene/receivers.h"
#include "battle/world/battle_time_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/records/personal_records.h"
#include "protocol/messages/battle_instance.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/honors.h"
#include <gtest/gtest.h>

using namespace GameMsg;

// The lobby's results arrive before those of the battle server.
TEST(BattleResultTest, CompletesTheLobbysRecord) {
    const auto record = make<BattleRecordsData>();
    auto& lobbyRow = record->records.emplace_back();
    lobbyRow.uid = "1";
    lobbyRow.honor = EHONOR_MVP;
    // The handler gets no record as an argument and finds it through this pointer. The local
    // reference keeps the record readable after the pointer is emptied below.
    LobbyPersonalRecordsMgr::Instance().OtherTmpData = record;
    MsgPvpBattleResult result;
    auto& serverRow = result.UserData.emplace_back();
    serverRow.Psid = "1";
    serverRow.KillNum = 7;
    serverRow.MaxOnceKill = 4;
    for (const Receiver& row : BattleTeamReceivers())
        if (row.fields == &MsgPvpBattleResult::fields) row.Process(result, {});
    LobbyPersonalRecordsMgr::Instance().OtherTmpData = nullptr;
    // The server row carries the same player id, so it must be merged into the lobby row and not
    // appended as a second one.
    ASSERT_EQ(record->records.size(), 1u);
    EXPECT_EQ(record->records[0].kill, 7);
    // MaxOnceKill of 4 adds the quadra kill flag, and the MVP flag set by the lobby must survive
    // beside it.
    EXPECT_EQ(record->records[0].honor, EHONOR_MVP | EHONOR_QUADRAKILL);
}

// Each battle assigns new ids: a player's old id must not be confused with another player's new one.
TEST(BattleStartTest, ForgetsPlayerNumbersOfTheLastBattle) {
    for (const char* const uid : {"computer", "friend"}) SummonerCreator::CreateSummoner(uid);
    for (const char* const uid : {"computer", "friend"}) {
        MsgLoginBSRate start;
        start.Action = MsgLoginBSRate::ACTION_ALL_USER;
        start.CampA.push_back({.Iduser = 5, .PsId = uid, .Hero = 1001});
        // Both passes use number 5. After the first it means "computer"; after the second it must
        // mean "friend", which fails if the old mapping is still found.
        for (const Receiver& row : BattleStartReceivers())
            if (row.fields == &MsgLoginBSRate::fields) row.Process(start, {});
        const Ref<Summoner> found = SummonerMgr::Instance().GetSummoner(5u);
        ASSERT_TRUE(found);
        EXPECT_EQ(found->InstanceID(), uid);
    }
    SummonerMgr::Instance().Clear();
}

TEST(BattleStartTest, TheClockAccountsForDelayedMessages) {
    FakeTime time;
    BattleTimeMgr& clock = BattleTimeMgr::Instance();
    clock.Load();
    // Taken before time passes, so the message is 700 ms old when it is processed: 60,000 + 700 =
    // 60,700.
    const std::int64_t receivedAt = SystemTime::Steady();
    time.Pass(700);   // a long frame
    MsgSyncBattleInfo message;
    message.Action = MsgSyncBattleInfo::ACTION_SYNC_BATTLE_TIME;
    message.Data1 = 60'000;
    for (const Receiver& row : BattleStartReceivers())
        if (row.fields == &MsgSyncBattleInfo::fields) row.Process(message, {.time = receivedAt});
    EXPECT_EQ(clock.BusinessNow(), 60'700);
    clock.Unload();
}
