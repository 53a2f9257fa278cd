/*
 * Checks watching from file parsing up to events: which downloaded bytes are accepted, how the
 * timeline advances, what the keys and minimap tell the camera, and how battles are filtered. The
 * event tests share a fixture whose listener writes down what it hears as short words. Each test
 * starts the businesses it needs on the stage, raises events or presses keys, and compares the
 * words collected since the last look.
 */
#include "battle/battle_stage.h"
#include "battle/minimap/events.h"
#include "battle/view/events.h"
#include "battle/watching/events.h"
#include "battle/watching/timeline.h"
#include "battle/watching/watch_data.h"
#include "battle/watching/watch_scene.h"
#include "battle/watching/witness_battles.h"
#include "core/settings/events.h"
#include <gtest/gtest.h>

namespace {
// Builds file contents from 32-bit words, lowest byte first: 3600, or 0x0E10, becomes the bytes 10
// 0E 00 00.
std::string Words(std::initializer_list<std::uint32_t> words) {
    std::string bytes;
    for (const std::uint32_t word : words)
        for (int shift = 0; shift < 32; shift += 8) bytes += char(word >> shift);
    return bytes;
}

TEST(WatchFiles, AreReadOrRefused) {
    using Define = WatchDataDefine;
    // A header is three words, beginning with the status, where 0 means success. Packets follow,
    // each led by a length that includes its own four bytes: 6 stands for "ab", and 4 for an empty
    // packet.
    const std::string head = Words({0, 3600, 3601});
    const struct {
        std::string bytes;
        Define::WatchErrorCode status;
        std::vector<std::string> packages;
        // Block files hold a sequence of packets and are the default; the last rows override it
        // for files with a single packet.
        EWitnessUrl kind = EWitnessUrl::Url_Block;
    } rows[] = {
        {head + Words({6}) + "ab" + Words({4}) + Words({5}) + "c", Define::SUCCESS, {"ab", "", "c"}},
        {head, Define::SUCCESS, {}},
        {Words({2}), Define::NOT_READY, {}},
        {Words({1}), Define::ERROR, {}},
        {Words({7, 1, 1}), Define::ERROR, {}},
        {"", Define::ERROR, {}},
        {Words({0, 5}), Define::ERROR, {}},                       // half a header
        {head + Words({3}), Define::ERROR, {}},                   // shorter than its length field
        {head + Words({5}) + "ab" + "\1", Define::ERROR, {}},     // half a length field
        {head + Words({0xFFFFFFFF}) + "ab", Define::ERROR, {}},   // longer than the file
        // The list of players and the snapshot are a single packet each; the server may append further data.
        {head + Words({6}) + "ab" + Words({9}), Define::SUCCESS, {"ab"}, EWitnessUrl::Url_Loading},
        {head + Words({6}) + "ab" + "more", Define::SUCCESS, {"ab"}, EWitnessUrl::Url_Snap},
        {head + Words({6}) + "a", Define::ERROR, {}, EWitnessUrl::Url_Snap},
    };
    // The row's index is added to each message, as the rows have no names. A status of 2 is
    // accepted without the rest of the header, while 0 needs all three words.
    for (const auto& row : rows) {
        WatchFile file(row.kind);
        file.Read(row.bytes);
        EXPECT_EQ(file.Status(), row.status) << &row - rows;
        EXPECT_EQ(file.Packages(), row.packages) << &row - rows;
    }
    WatchFile info(EWitnessUrl::Url_WarInfo);
    // The second word becomes the current frame.
    info.Read(Words({0, 9050, 1, 5}));
    EXPECT_EQ(info.Status(), Define::SUCCESS);
    EXPECT_EQ(info.WarInfo().battleCurFrame, 9050u);
    EXPECT_TRUE(info.WarInfo().HasEnded());
}

struct Watching : testing::Test {
    // Turns events into words in the order they arrive, so that one string comparison checks their
    // kind, values, number and order.
    struct Ears : Object {
        void OnView(int index) { told += "view" + std::to_string(index) + " "; }
        // Tenths as a whole number: 0.5 is told as "speed5" and 1.0 as "speed10".
        void OnSpeed(float speed) { told += "speed" + std::to_string(int(speed * 10)) + " "; }
        void OnMode(eCameraMode mode) { told += "mode" + std::to_string(int(mode)) + " "; }

        void OnList(const WitnessBattleShowRespArgs& answer) {
            for (const WitnessBattle& battle : answer.witnessBattleList)
                told += std::to_string(battle.id) + " ";
        }

        std::string told;
        Subscriptions listening;
    };

    template <auto Method, class T> void Listen(EventWith<T> event) {
        ListenTo<Method>(ears->listening, ears.get(), event);
    }

    // Empties the record while reading it, so each check sees only what came after the previous
    // one.
    std::string Told() { return std::exchange(ears->told, {}); }
    BattleStage stage;
    // Declared after the stage, so the listener is destroyed before it.
    const Ref<Ears> ears = make<Ears>();
};

TEST_F(Watching, TheTimelineWaitsForMissingFrames) {
    stage.Data<Timeline>().Business<TimelineBusiness>();
    Timeline& timeline = Timeline::Instance();
    // The last frame that may be shown for now; the timeline must stop there however much time
    // passes.
    timeline.FeatureFrame = 3;
    stage.Frames(10);
    EXPECT_EQ(timeline.Frame(), 0) << "it hasn't begun";
    Raise(UILogicEventDefine::UILogicEvent_Ins_Start);
    // Paused right after starting, so the frame must still be 0 ten frames later.
    Raise(WatchEventDefine::Watch_Pause, true);
    stage.Frames(10);
    EXPECT_EQ(timeline.Frame(), 0);
    Raise(WatchEventDefine::Watch_Pause, false);
    stage.Frames(50);
    EXPECT_EQ(timeline.Frame(), 3);
    // Three frames at 50 ms each.
    EXPECT_EQ(timeline.Time(), 150);
    // A slow device shows fewer frames, but isn't slower.
    timeline.FeatureFrame = 1000;
    stage.Frames(20);
    const int before = timeline.Frame();
    for (int i = 0; i < 10; ++i) {
        // Ten steps of 200 ms are 2000 ms, or 40 timeline frames of 50 ms, though only ten are
        // drawn. The tolerance below absorbs rounding at the edges.
        stage.time.Pass(200);
        stage.PanelStage::Frames(1);
    }
    EXPECT_NEAR(timeline.Frame() - before, 40, 2);
}

TEST_F(Watching, KeysControlTheCamera) {
    stage.Business<BattleWatchKeyboardBusiness>();
    Listen<&Ears::OnView>(WatchEventDefine::Watch_ChangeViewPlayer);
    Listen<&Ears::OnSpeed>(WatchEventDefine::Watch_CameraMoveSpeed);
    Listen<&Ears::OnMode>(BattleEvent::Battle_Set_CameraMode);
    const auto press = [&](const char* key) {
        // Holds the key for one frame and releases it for the next, so that a following press of
        // the same key counts as new.
        for (const bool down : {true, false}) {
            Engine::Get().Input().PostKey({.key = key}, down);
            stage.PanelStage::Frames(1);
        }
        return Told();
    };
    EXPECT_EQ(press("1"), "view0 ");
    EXPECT_EQ(press("0"), "view9 ");
    // The speed starts at the top, so "=" can't raise it but is still announced.
    EXPECT_EQ(press("="), "speed10 ");
    // Five steps lead from 1.0 down to 0.1; the sixth stays there.
    for (const char* const speed : {"speed5 ", "speed4 ", "speed3 ", "speed2 ", "speed1 ", "speed1 "})
        EXPECT_EQ(press("-"), speed);
    EXPECT_EQ(press("w"), "mode4 ");

    // After using the minimap, the camera returns to the selected mode.
    stage.Business<WatchMinimapBusiness>();
    Raise(BattleEvent::Minimap_FingerUp);
    // No mode was selected yet, so the default, FreeMode, is restored.
    EXPECT_EQ(Told(), "mode1 ");
    Raise(BattleEvent::WATCH_MINIMAP_SETCAMERAMODE, eCameraMode::FollowMode);
    Raise(BattleEvent::Minimap_FingerUp);
    // The first word comes from selecting the mode, the second from lifting the finger.
    EXPECT_EQ(Told(), "mode2 mode2 ");
}

TEST_F(Watching, BattlesAreFilteredByCategory) {
    stage.Data<WitnessBattleManager>().Business<WitnessBattleBusiness>();
    Listen<&Ears::OnList>(LobbyEvent::WITNESS_BATTLE_SHOW_RESP);
    WitnessBattleManager& battles = WitnessBattleManager::Instance();
    battles.AddWitnessBattle({.id = 1, .flag = Friend | Team});
    battles.AddWitnessBattle({.id = 2, .flag = God});
    // Matches Friend but is a recording, and requests ask for live battles by default.
    battles.AddWitnessBattle({.id = 3, .flag = Friend, .isLiveRadio = false});
    // Flags match when they share a bit: battle 1 has 2 + 4 = 6, which meets Team | God = 5 in
    // Team. Unknown is 0 and matches nothing.
    for (const auto& [flag, listed] : {std::pair(int(Friend), "1 "), {Team | God, "1 2 "}, {Unknown, ""}}) {
        WitnessBattleShowReqArgs request{.showFlag = flag};
        Raise(LobbyEvent::WITNESS_BATTLE_SHOW_REQ, request);
        EXPECT_EQ(Told(), listed);
    }
}
}   // namespace
