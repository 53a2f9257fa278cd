/*
 * Fights a battle that is recorded, ends the client, and lets a second client replay the record.
 * MapWatch keeps a digest of the battle's map for each frame, and Differs finds the first frame
 * where two such collections disagree. TestersClient copies the kept records into its cache when
 * it starts and adds its own when it ends, which hands the first client's battle to the second.
 * Finally the record's file is shortened and played again, which must give the same frames up to
 * the break and then stop with a message.
 */
#include "app/battle_road.h"
#include "battle/records/events.h"
#include "battle/records/record_info.h"
#include "battle/scene/rts_module.h"
#include "core/events/game_event_manager.h"
#include "net/battle/combat_msg_handler.h"
#include "net/battle/events.h"
#include <filesystem>

namespace {
namespace fs = std::filesystem;

// Records a hash of the battle's map for each of its frames.
struct MapWatch : Object {
    // Listens for the start of a battle instead of registering for frames at once, because the
    // watch is created long before there is a battle.
    MapWatch() {
        UIEventManager::Instance().AddEventListener(BattleEvent::RTS_Init, bind<&MapWatch::OnInit>(this));
    }

    void OnInit() {
        RTSEventArgs args{bind<&MapWatch::OnFrame>(this), RTSEventArgs::Add};
        GameEventManager::Instance().RaiseEvent(LevelEventDefine::RTS_MODULE_REGISTER_ONFRAME, this, args);
    }

    // A frame that comes again replaces its earlier digest, so the test has to clear the
    // collection before a second replay.
    void OnFrame(std::uint32_t frame) { digests[frame] = RTSModule::Map()->Digest(); }
    using Digests = std::map<std::uint32_t, std::uint64_t>;
    Digests digests;
};

// The first frame that differs from the others; -1 if there is none.
std::int64_t Differs(const MapWatch::Digests& digests, const MapWatch::Digests& others) {
    // Looks only at the frames in "digests"; further frames in "others" don't count. Frames 1 and
    // 2 against frame 1 alone give 2, but frame 1 against both gives -1. Callers therefore put the
    // collection first whose frames must all be found. The result is wider than a frame number, so
    // -1 can't be mistaken for one.
    for (const auto& frame : digests)
        if (const auto found = others.find(frame.first); found == others.end() || *found != frame)
            return frame.first;
    return -1;
}

// A tester's client, from its start to its end. The next one finds its records.
struct TestersClient : BattleRoad {
    explicit TestersClient(const fs::path& records)
        : BattleRoad("127.0.0.1", false, Register), kept(records) {
        for (const fs::path& run : fs::directory_iterator(kept))
            fs::copy(run, fs::path(std::string(folder / "cache")) / "Rec" / run.filename(),
                     fs::copy_options::recursive);
    }

    // Asks for the record's path while the client still runs, and copies the folder only after
    // TearDown has ended it. TearDown is called by hand, since gtest does so only for the tests
    // that it runs itself. The local "folder" hides the member that the constructor uses.
    ~TestersClient() override {
        const std::string folder = RecordDefine::curCacheRecPath();
        TearDown();
        // The number of folders already kept becomes the number of the new one: the first client
        // stores Rec_0, the second Rec_1, so neither overwrites the other.
        const auto runs = std::distance(fs::directory_iterator(kept), fs::directory_iterator());
        fs::copy(folder, kept / Format("Rec_{0}", runs), fs::copy_options::recursive);
    }

    // gtest leaves this function pure virtual. With an empty one, clients can be created as plain
    // objects, two of them in a single test.
    void TestBody() override {}

    static void Register() {
        RegisterBattle();
        PrefsDataManager::WriteData("Setting_RecordAction", 1);
    }

    // Fights a battle, and returns to the lobby.
    void Fight() {
        AwaitLobby();
        Press("LobbyMainNewPanel", "MoreButton");
        Await("LobbyMorePatterns");
        Wait(20);
        engine.Input().PostKey({.key = "escape"}, true);   // recorded as a tap
        engine.Input().PostKey({.key = "escape"}, false);
        ASSERT_TRUE(Until([] { return !Shown("LobbyMorePatterns"); }));
        Wait(20);
        PlayFromLobby();
        ASSERT_TRUE(Until([] { return Own() && !Shown("AutoHideableRaycastPanel"); }));
        const Vector3 start = Own()->Position();
        WalkToCenter();
        float walked = 0;   // the hero may be dead later
        // Each check lets the server run two more frames and keeps the greatest distance so far,
        // so a hero who is back at the start by the end still counts as having walked.
        ASSERT_TRUE(Until([&] {
            server.Do([](DevServer::World& world) { world.battles.RunFrames(2); });
            walked = std::max(walked, Distance(Own()->Position(), start));
            return map->digests.size() > 900;   // the first soldiers fight
        }));
        finger.Lift();
        EXPECT_GT(walked, 3);
        server.Do([](DevServer::World& world) { world.battles.EndAll(); });
        Press("BattleEndShowEffect", "continueBtn");
        Await("BattleEndPanelNew", "continueBtn");
        Wait(250);   // until the button becomes active
        Press("BattleEndPanelNew", "continueBtn");
        Wait(150);
        // This screen may be missing, so it is only dismissed if it is there; waiting for it could
        // fail a good run.
        if (Shown("BattleEndHonourPanel")) Press("BattleEndHonourPanel", "ContinueBtn");
        Press("BattleDetailsPanel", "Determine");
        Await("LobbyMainNewPanel", "5V5Button");
        Wait(100);
    }

    // Plays the first record in the list.
    void PlayRecord() {
        const char* const panel = "SimulationPlayPanel";
        for (int i = 0; i < 5; ++i) Press(panel, "ButtonVersion");
        Press(panel, "ButtonLeft");
        Press(panel, "ButtonRight");
        Press(panel, "AutoBackLobby");   // after the battle, the recorded finger may be too early
        Press(panel, "ButtonFindAssets");
        Press(panel, "ButtonView");
        PressRow(panel, "PlayFileScrollView", 0);
        Picture("records");
        Press(panel, "ButtonPlayBack");
        ASSERT_TRUE(Until([&] { return RecordInfoManager::Instance().startPlay; }));
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); }));
        Picture("battle of a record");
    }

    const fs::path kept;
    // Members are created after the base class, so the watch starts listening once the client is
    // set up, and before any battle begins.
    const Ref<MapWatch> map = make<MapWatch>();
};

TEST(RecordThreadsTest, ABattleCanBeReplayedAfterARestart) {
    const TestFolder records;
    MapWatch::Digests battle;
    {
        // The block ends the first client, whose destructor stores the record, before the second
        // one is created and looks for it. The digests are copied out because the watch goes with
        // its client.
        TestersClient client(records / "");
        client.Fight();
        battle = client.map->digests;
    }
    // A failed ASSERT inside Fight leaves only Fight, so the test has to ask before it goes on.
    if (testing::Test::HasFailure()) return;
    TestersClient client(records / "");
    client.PlayRecord();
    if (testing::Test::HasFailure()) return;
    EXPECT_TRUE(client.Until([&] { return client.Visible("BattleDetailsPanel", "Determine"); }));
    client.Picture("scoreboard of a record");
    EXPECT_TRUE(client.Until([&] { return client.Visible("LobbyMainNewPanel", "5V5Button"); }));
    // The battle comes first: each of its frames must have been replayed with the same digest.
    EXPECT_EQ(Differs(battle, client.map->digests), -1);

    // Plays it again, faster, but without the end of the part.
    const fs::path part = RecordInfoManager::Instance().playDirectoryPath + "/Part_0.rec";
    // Multiplies before dividing, so 1000 bytes become 750; dividing 3 by 4 first would give 0.
    fs::resize_file(part, fs::file_size(part) * 3 / 4);
    client.map->digests.clear();
    Raise(SimulationPlayEventDefine::SimulationPlay_RunScenePanel);
    client.Wait(20);
    client.Picture("scenes of a record");
    client.PressRow("RunScenePanel", "uiList", 0);
    client.Press("RunScenePanel", "runBtn");
    ASSERT_TRUE(client.Until([&] { return BattleRoad::In(UIEnum::UserState::Battle); }));
    RecordInfoManager::Instance().PlayVelocity.SetValue(3);
    ASSERT_TRUE(client.Until([&] {
        return client.Text("SimulationPlayPanel", "PlayState")
            .starts_with("Part_0.rec is damaged; playing up to");
    }));
    // Here Until has to run out of time: the loading tips must not appear when the record breaks
    // off.
    EXPECT_FALSE(client.Until([] { return RoadTest::Shown("LoadingTipsPanel"); }, 4))
        << "the record ends, not the connection";
    client.Picture("end of a record");
    // The share of bytes says little about the share of frames, so the limits are wide: of 1000
    // frames, more than 250 and fewer than 1000 must be played.
    EXPECT_GT(client.map->digests.size(), battle.size() / 4);
    EXPECT_LT(client.map->digests.size(), battle.size());
    // Now the replay comes first, since the battle's last frames are missing from it and must not
    // count as a difference.
    EXPECT_EQ(Differs(client.map->digests, battle), -1);
}
}   // namespace
