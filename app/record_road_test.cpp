#include "app/battle_road.h"
#include "battle/records/record_info.h"
#include "battle/scene/rts_module.h"
#include "core/events/battle.h"
#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "net/battle/combat_msg_handler.h"
#include <filesystem>

namespace {
namespace fs = std::filesystem;

// Notes how the battle's map was in each of its frames.
struct MapWatch : Object {
    MapWatch() {
        UIEventManager::Instance().AddEventListener(BattleEvent::RTS_Init, bind<&MapWatch::OnInit>(this));
    }
    void OnInit() {
        RTSEventArgs wish{bind<&MapWatch::OnFrame>(this), RTSEventArgs::Add};
        GameEventManager::Instance().RaiseEvent(LevelEventDefine::RTS_MODULE_REGISTER_ONFRAME, this,
                                                EventArg::Record(wish));
    }
    void OnFrame(std::uint32_t frame) { digests[frame] = RTSModule::Map()->Digest(); }
    std::map<std::uint32_t, std::uint64_t> digests;
};

// A client of a tester, from its start to its end. The next one finds its records.
struct TestersClient : BattleRoad {
    explicit TestersClient(const fs::path& records) : BattleRoad("127.0.0.1", false, Register), kept(records) {
        for (const fs::path& run : fs::directory_iterator(kept))
            fs::copy(run, fs::path(std::string(folder / "cache")) / "Rec" / run.filename(),
                     fs::copy_options::recursive);
    }
    ~TestersClient() override {
        const std::string own = RecordDefine::curCachRecPath();
        TearDown();
        const auto runs = std::distance(fs::directory_iterator(kept), fs::directory_iterator());
        fs::copy(own, kept / Format("Rec_{0}", runs), fs::copy_options::recursive);
    }
    void TestBody() override {}
    static void Register() {
        RegisterBattle();
        PrefsDataManager::WriteData("Setting_RecordAction", 1);
    }

    void FightAWhile() {
        EnterBattle();
        if (HasFatalFailure()) return;
        ASSERT_TRUE(Until([] { return Own(); })) << Story();
        finger.Press(Size() * 0.2f);
        finger.Move(Size() * 0.2f + WayToMiddle() * 100, 5);
        ASSERT_TRUE(Until([&] {
            server.Do([](DevServer::World& world) { world.battles.Hurry(2); });
            return map->digests.size() > 900;   // the first soldiers fight
        })) << Story();
        finger.Lift();
    }
    // The first record that there is.
    void PlayRecord() {
        const char* const panel = "SimulationPlayPanel";
        ASSERT_TRUE(Until([&] { return Visible(panel, "ButtonVersion"); })) << Story();
        for (int i = 0; i < 5; ++i) Press(panel, "ButtonVersion");
        Press(panel, "ButtonLeft");
        Press(panel, "ButtonRight");
        Press(panel, "ButtonFindAssets");
        Press(panel, "ButtonView");
        PressRow(panel, "PlayFileScrollView", 0);
        Picture("records");
        Press(panel, "ButtonPlayBack");
        ASSERT_TRUE(Until([&] { return RecordInfoManager::Instance().startPlay; })) << Story();
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); })) << Story();
        Picture("battle of a record");
    }

    const fs::path kept;
    const Ref<MapWatch> map = make<MapWatch>();
};

TEST(RecordThreadsTest, ABattlePlaysAgainAfterARestart) {
    const TestFolder records;
    std::map<std::uint32_t, std::uint64_t> battle;
    {
        TestersClient client(records / "");
        client.FightAWhile();
        battle = client.map->digests;
    }
    for (const int speed : {1, 3}) {
        if (testing::Test::HasFailure()) return;
        TestersClient client(records / "");
        client.PlayRecord();
        if (testing::Test::HasFailure()) return;
        RecordInfoManager::Instance().PlayVelocity.SetValue(speed);
        ASSERT_TRUE(client.Until([&] { return client.map->digests.size() >= battle.size(); })) << client.Story();
        for (const auto& [frame, digest] : battle)
            ASSERT_EQ(client.map->digests[frame], digest) << "frame " << frame << " at speed " << speed;
    }
}
}   // namespace
