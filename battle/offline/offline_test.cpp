/*
 * Tests the offline code with a simulated client and real lobby, and with the battle server's
 * thread running where a battle is started. Until drives LocalServerMgr::OnUpdate round by round,
 * receivers note short words such as battle77 through Say, and Hears searches them; messages to
 * the real lobby are read from peer.Requests. The tests cover hosting a match, reporting results
 * per player and after a restart, a lost lobby connection and filling a room with computer
 * players.
 */
#include "battle/battle_module.h"
#include "battle/offline/bs_module.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/offline/simulate_lobby.h"
#include "core/assets/prefs_data_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/messages/room_messages.h"
#include "net/net_test.h"
#include "protocol/messages/device_rooms.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/rooms.h"
#include "protocol/messages/tasks.h"
#include "protocol/messages/training_rooms.h"

namespace {
using namespace GameMsg;

struct Offline : Net {
    Offline() {
        Receivers::Add(Client());
        Receivers::Add(DeviceRoomReceivers());
        RegisterOffline();
    }

    // The manager goes first, as it waits for the battle server's thread, which is connected to
    // the simulated lobby disposed of next.
    void TearDown() override {
        LocalServerMgr::Instance().Dispose();
        SimulateLobby::Instance().Dispose();
        Net::TearDown();
    }

    // Each round also runs one update of the manager, as commands leave its queues only there.
    template <class Condition> bool Until(Condition condition) {
        return Net::Until([&] {
            LocalServerMgr::Instance().OnUpdate(0.001f);
            return condition();
        });
    }

    static void Enter(const std::string& uid) {   // the lobby lets this player in
        // Both are needed: UID selects the stored commands, and an empty PlayerUid holds back
        // sending.
        UserInfoManager::Instance().UID.SetValue(uid);
        SummonerMgr::Instance().PlayerUid = uid;
    }

    int ReportedLessons() {
        // A request is text that starts with the message id; 2102 is the lesson report, and 5 its
        // TrainingId.
        return int(std::ranges::count_if(peer.Requests(), [](const std::string& request) {
            return request.starts_with("2102 ") && request.find("5") != request.npos;
        }));
    }

    bool Hears(const std::string& word) {
        // Collects the words, so one that arrived during an earlier wait is still found. The space
        // keeps neighbouring words from joining into a false match.
        heard_ += Taken() + ' ';
        return heard_.find(word) != std::string::npos;
    }

private:
    static void OnBattle(const RoomEnterBsResponse& answer) { Say("battle" + std::to_string(answer.RoomId)); }

    static void OnRoom(const EnterRoomResponse& room) {
        // Sets count different values: ten players with ten heroes, nine of them computer players
        // with different names, give heroes10names9.
        std::set<int> heroes;
        std::set<std::string> names;
        for (const auto& member : room.RoomInfo.RoomersInfo) {
            heroes.insert(member.RoomerInfo.HeroId);
            if (member.IsAi) names.insert(*member.RoomerInfo.Name);
        }
        Say("heroes" + std::to_string(heroes.size()) + "names" + std::to_string(names.size()));
    }

    static void OnExit(const PushRoomExit& exit) { Say("exit" + std::to_string(int(exit.Code))); }

    static std::span<const Receiver> Client() {
        static constexpr Receiver receivers[] = {Receive<RoomEnterBsResponse>().Call<OnBattle>(),
                                                 Receive<EnterRoomResponse>().Call<OnRoom>(),
                                                 Receive<PushRoomExit>().Call<OnExit>()};
        return receivers;
    }

    std::string heard_;
    OwnFiles files_;   // the client's own files
};

TEST_F(Offline, HostsMatchesForTheLobby) {
    ASSERT_TRUE(ConnectLobby());
    const auto room = make<MatchRoomEnterRequset>();
    room->RoomInfo.RoomId = 77;
    room->RoomInfo.MasterName = "Ann";
    room->BattleInfo.Token = room->BattleInfo.GateIp = "";
    room->RoomInfo.InstanceType = 100000010;
    room->RoomInfo.LocalBs = 1;
    // Hero 1001 belongs to the player, 1002 to a computer player; the hero number also serves as
    // the uid.
    for (const int hero : {1001, 1002}) {
        auto& member = room->RoomInfo.RoomersInfo.emplace_back();
        member.RoomerInfo.Uid = std::to_string(hero);
        member.IsAi = hero != 1001;
        member.UserInfo.UserId = member.RoomerInfo.Uid;
        member.UserInfo.SkinId = DefaultSkin(hero);
    }
    LocalServerMgr& manager = LocalServerMgr::Instance();
    Enter("1000");
    // This result belongs to player 1000, and no update runs before the switch to 1001, so it
    // isn't the report found below.
    manager.AddLSCommand(ELobbyMsgProto::LadderLocalInsSettle, make<LocalInsSettleRequest>());
    Enter("1001");   // another player, who isn't responsible for the commands above
    manager.CreateBSClientMatchRoom(room);
    manager.CreateBSClientMatchRoom(room);   // repeated, without effect
    ASSERT_TRUE(Until([&] { return Hears("battle77"); })) << testing::PrintToString(log.Lines());

    // The end of the battle, as the battle server reports it.
    using Event = Ports::SimulateLobbyEventDefine;
    SimulateLobbyEventManager& events = SimulateLobbyEventManager::Instance();
    const auto older = make<MsgPSPvpInsEnd>();   // from a battle that the player has left
    older->IdPSBattle = 76;
    events.RaiseEvent(Event::SIMULATE_LOBBY_INS_END, "", older);
    const auto results = make<MsgPSPvpBattleResult>();
    results->IdPSBattle = 77;
    for (int i = 0; i < 2; ++i) results->StInfo.emplace_back().UsKillNum = std::int16_t(3 + i);
    // The kills, 3 and 4, arrive before the end of the battle, and both must appear in the one
    // report.
    events.RaiseEvent(Event::SIMULATE_LOBBY_BATTLE_RESULT, "", results);
    const auto end = make<MsgPSPvpInsEnd>();
    end->IdPSBattle = 77;
    end->StPSInsEndInfo.UcWinCamp = 1;
    end->StPSInsEndInfo.SzMvpUser = "1001";
    events.RaiseEvent(Event::SIMULATE_LOBBY_INS_END, "", end);
    EXPECT_TRUE(Until([&] { return Hears("exit102"); }));
    std::string report;
    EXPECT_TRUE(Until([&] {
        for (const std::string& request : peer.Requests())
            if (request.starts_with("715 ")) report = request;
        return !report.empty();
    }));
    for (const char* part :
         {"\"battleId\":77", "\"win_camp\":1", "\"mvp_user\":\"1001\"", "\"kill_num\":3", "\"kill_num\":4"})
        EXPECT_THAT(report, testing::HasSubstr(part));

    manager.Dispose();
    EXPECT_FALSE(BSModule::Instance().IsRunning());
}

TEST_F(Offline, ReportsAFinishedLessonAfterARestart) {
    Enter("1002");
    const auto lesson = make<TeachRoomLocalInsSettleRequest>();
    lesson->TrainingId = 5;
    LocalServerMgr::Instance().AddLSCommand(ELobbyMsgProto::TeachRoomLocalInsSettle, lesson);
    LocalServerMgr::Instance().Dispose();   // before the lobby was reachable
    ASSERT_TRUE(ConnectLobby());
    EXPECT_TRUE(Until([&] { return ReportedLessons() == 1; }));
    LocalServerMgr::Instance().OnLSAnswer(ELobbyMsgProto::TeachRoomLocalInsSettle);
    // The answer removed the last command, so an empty list was stored.
    EXPECT_EQ(PrefsDataManager::ReadString("1002ForLobby"), "");
}

TEST_F(Offline, ReportsAFinishedLessonOnlyForItsPlayer) {
    Enter("1002");
    const auto lesson = make<TeachRoomLocalInsSettleRequest>();
    lesson->TrainingId = 5;
    LocalServerMgr::Instance().AddLSCommand(ELobbyMsgProto::TeachRoomLocalInsSettle, lesson);
    SummonerMgr::Instance().Clear();   // they are logged out
    const auto isReportedSoon = [&] {
        // Counts from here, so earlier reports don't matter; about 50 further rounds without a new
        // one mean no.
        const int before = ReportedLessons();
        Until([&, frames = 0]() mutable { return ReportedLessons() > before || ++frames > 50; });
        return ReportedLessons() > before;
    };
    ASSERT_TRUE(ConnectLobby());
    EXPECT_FALSE(isReportedSoon());   // the lobby hasn't let the next player in yet
    Enter("1003");
    EXPECT_FALSE(isReportedSoon());
    // Coming back loads the lesson from storage again, as the switch to 1003 had cleared the
    // queue.
    Enter("1002");
    EXPECT_TRUE(isReportedSoon());
    // Without a PlayerUid the sent lesson becomes Unanswered, so it goes out once more after the
    // next login.
    SummonerMgr::Instance().Clear();   // logged out again before the lobby has answered
    EXPECT_FALSE(isReportedSoon());
    Enter("1002");
    EXPECT_TRUE(isReportedSoon());
}

// The guide reports its progress when the first match starts.
TEST_F(Offline, WithoutALobbyOnlyAResultEndsTheBattle) {
    ReconnectClasses::Add<VirtualReconnect>(RemoteType::LOBBY);   // it doesn't come back
    ASSERT_TRUE(ConnectLobby());
    Enter("1002");
    UserInfoManager& user = UserInfoManager::Instance();
    user.UserState.SetValue(UIEnum::UserState::Battle);
    peer.Drop();
    ASSERT_TRUE(Until([&] { return !net.IsConnect(RemoteType::LOBBY, true); }));
    LocalServerMgr& manager = LocalServerMgr::Instance();
    // Guide progress alone doesn't count as a battle's end, so the state must stay Battle.
    manager.AddLSCommand(ELobbyMsgProto::CompleteNewbieTeachStep, make<CompleteNewbieTeachStepRequest>());
    manager.OnUpdate(0);
    EXPECT_EQ(user.UserState.Value(), UIEnum::UserState::Battle);
    // A pending result with the connection lost does count, and one update is enough to change the
    // state.
    manager.AddLSCommand(ELobbyMsgProto::LadderLocalInsSettle, make<LocalInsSettleRequest>());
    manager.OnUpdate(0);
    EXPECT_EQ(user.UserState.Value(), UIEnum::UserState::BattleEnd);
}

TEST_F(Offline, PicksHeroesAndNamesForComputerPlayers) {
    ASSERT_TRUE(ConnectLobby());
    const auto room = make<TeachRoomCreateRequest>();
    room->TrainingId = 5;   // five against five
    // Queued directly, without CreateBSClientTrainingRoom, so the scene doesn't change and no
    // refusal timer runs; the first update starts the servers.
    LocalServerMgr::Instance().AddBSCommand(ELobbyMsgProto::TeachRoomCreate, room);
    EXPECT_TRUE(Until([&] { return Hears("heroes10names9"); })) << testing::PrintToString(log.Lines());
}
}   // namespace
