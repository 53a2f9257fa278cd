/*
 * Plays three stories of a referee who watches computers fight, with the client and the
 * development server running together. SitDownAsReferee creates and starts the room, then Watch
 * follows it into the running battle; each test calls both in that order before its own steps. The
 * server's state is changed inside `server.Do`, while taps and checks go through the client's
 * screens.
 */
#include "app/battle_road.h"
#include "app/unheard.h"
#include "battle/watching/timeline.h"
#include "battle/watching/watch_data.h"
#include "battle/watching/witness_battles.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/lists/ui_attach_content.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/room_mgr.h"

namespace {
using namespace MobaRoom;

// A referee in her own room, where computers play.
struct WatchingRoadThreadsTest : BattleRoad {
    // Both settings are static, so they outlive the fixture. The destructor sets them to false and
    // 5 again, or later tests in the same process would run with these values.
    WatchingRoadThreadsTest() {
        DefineConfigMgr::SupportReferee = true;
        WatchDataDefine::BlockPause = 0.2f;
    }

    ~WatchingRoadThreadsTest() override {
        DefineConfigMgr::SupportReferee = false;
        WatchDataDefine::BlockPause = 5;
    }

    // Looks the room up at each call, so conditions given to Until see the current one. Call it
    // only while she is in a room, as the pointers aren't checked.
    static RoomInfo& Info() { return *RoomMgr::Instance().CurRoom()->RoomInfo; }

    // Goes to the item at index `seat` first and then down to its part and button, which picks the
    // button of that one seat. `part` must be the frame that belongs to the seat's present state.
    void TapSeat(int seat, std::string_view part, std::string_view button = "SeatButton") {
        SceneObject& slot =
            (*In("LobbyArenaCustomRoomPanel", "TenantSlotScroller")->Get<GameUI::UIAttachContent>())[seat]
                ->Owner();
        finger.Tap(MiddleOf(*slot.Find(part)->Find(button)->Get<GameUI::UIComponent>()));
        Wait(4);
    }

    void SitDownAsReferee() {
        constexpr int seat = 10;
        AwaitLobby();
        Press("LobbyMainNewPanel", "zidingyiButton");
        Press("LobbyArenaCreatePanel", "CreateButton");
        Await("LobbyArenaCustomRoomPanel", "StartButton");
        Wait(10);
        TapSeat(seat, "NullRefereeFrame");   // unlocks it
        // The next tap must reach an unlocked seat, so this waits for the client's own data to
        // change.
        ASSERT_TRUE(Until([&] { return !Info().SeatAt(seat)->IsLock; }));
        TapSeat(seat, "NullRefereeFrame");
        TapSeat(seat, "RefereeArea", "ButtonSeat");
        ASSERT_TRUE(Until([&] { return Info().IsPlayerReferee(); }));
        // Changing the seats on the server doesn't inform the client; TellSeat does, once per
        // seat. Taking the first room assumes that hers is the only one.
        server.Do([](DevServer::World& world) {
            DevServer::Room& room = *world.rooms.Find(world.rooms.All().begin()->first);
            for (int i = 0; i < DevServer::Room::players; ++i) {
                room.seats[i] = {.isComputer = true};
                world.rooms.TellSeat(room, DevServer::Rooms::Action::SelectAI, i);
            }
        });
        // The seats are announced in ascending order, so the computer in seat 9 is awaited rather
        // than one in a lower seat.
        ASSERT_TRUE(Until([&] { return Info().SeatAt(9)->Summoner(); }));
        Picture("room");
        Press("LobbyArenaCustomRoomPanel", "StartButton");
    }

    // Shows that the finished or abandoned battle doesn't keep her from creating a new room.
    void OpenAnotherRoom() {
        Await("LobbyMainNewPanel", "zidingyiButton");
        Wait(60);   // until the lobby has appeared
        Press("LobbyMainNewPanel", "zidingyiButton");
        Press("LobbyArenaCreatePanel", "CreateButton");
        EXPECT_TRUE(Until([&] { return Visible("LobbyArenaCustomRoomPanel", "StartButton"); }));
    }

    // Ends a stage without waiting for its time.
    void EndStage() {
        server.Do([](DevServer::World& world) {
            DevServer::Room& room = *world.rooms.Find(world.rooms.All().begin()->first);
            // A time of 1 has long passed, so the stage is due at once. Zero is left alone, as no
            // time is set then.
            if (room.until) room.until = 1;
        });
    }

    // Continues until the referee sees the battle, two minutes late.
    void Watch() {
        Await("LobbyArenaGroupPanel");
        Wait(30);
        Picture("choice");
        EndStage();
        ASSERT_TRUE(Until([&] { return Info().States == RoomStates::SelectHeroReady; }));
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::BattleLoading); }));
        // The server runs these frames in one go, so the delay needn't be waited for in real time.
        constexpr int frames = 2150;
        ASSERT_TRUE(Until([&] {
            bool hasBegun = false;
            // `hasBegun` is read right after Do, which relies on Do returning only when the
            // function has run.
            server.Do(
                [&](DevServer::World& world) { hasBegun = world.rooms.All().begin()->second.isInBattle; });
            return hasBegun;
        }));
        server.Do([](DevServer::World& world) { world.battles.RunFrames(frames); });
        EXPECT_TRUE(Until([&] { return Visible("BattleLoadingPanel", "WatchLeave"); }));
        Picture("loading");
        // Checked during loading and again in battle, because the listeners can differ between the
        // two. On failure the message names the notifications concerned.
        EXPECT_EQ(UnheardNotifications(), "");
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); }));
        EXPECT_EQ(UnheardNotifications(), "");
        // The panel alone isn't enough: a frame above 20 shows that the playback is really
        // advancing.
        ASSERT_TRUE(Until(
            [&] { return Own() && Shown("BattleWatchMainPanel") && Timeline::Instance().Frame() > 20; }));
    }
};

TEST_F(WatchingRoadThreadsTest, ARefereeWatchesWithATwoMinuteDelay) {
    SitDownAsReferee();
    Watch();
    Picture("watches");
    const ActorRef first = Own();
    PressRow("BattleWatchMainPanel", "RedPlayerParticularList", 1);
    EXPECT_NE(Own(), first);
    EXPECT_EQ(Own()->Team, TeamA);   // as in the room, where the first side was blue
    // Following a hero doesn't make her a member of his side.
    EXPECT_FALSE(Own()->IsAlly());
    Picture("follows another one");
    Press("BattleWatchMainPanel", "BlueCheckBox");
    Press("BattleWatchOptionsPanel", "CameraModel");
    Picture("bags");
    Press("BattleWatchOptionsPanel", "camera_hig");
    Press("BattleWatchMainPanel", "BlueCheckBox");
    Wait(60);
    Picture("from above");

    // Nothing is pressed after the restart: she has to get back into the battle by herself.
    Restart();
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::BattleLoading); }));
    ASSERT_TRUE(Until([&] { return Own() && Shown("BattleWatchMainPanel"); }));

    // She loses the lobby for a moment.
    const bool& hasRooms = UserInfoManager::Instance().IsGetRoomData;
    server.Do(CutConnections);
    // The flag is still true just after the cut. Without waiting for false first, the next line
    // would pass before the connection was even lost.
    ASSERT_TRUE(Until([&] { return !hasRooms; }));
    ASSERT_TRUE(Until([&] { return hasRooms; }));
    server.Do([](DevServer::World& world) { world.battles.EndAll(); });
    // Gives up after 8000 rounds, which is at most 24,000 extra ticks. The condition is evaluated
    // once more at the end, so running out of rounds returns false and fails the caller's
    // assertion.
    const auto hurry = [this](auto condition) {
        for (int i = 0; i < 8000 && !condition(); ++i) {
            for (int k = 0; k < 3; ++k) Timeline::Instance().Tick();   // faster than real time
            Wait(1);
        }
        return condition();
    };
    // The battle is already over on the server, but her playback lags behind, so the statistics
    // can still be opened before the end panel appears.
    ASSERT_TRUE(hurry([] { return Timeline::Instance().Time() > 60'000; }));
    Press("BattleWatchOptionsPanel", "StatisticsButton");
    Await("BattleRecordPanel", "MoneyTrend");
    Picture("record");
    Press("BattleRecordPanel", "ExpTrend");
    Picture("trend");
    Press("BattleRecordPanel", "ButtonBack");
    ASSERT_TRUE(hurry([] { return Shown("BattleDetailsPanel_Watch"); }));
    Picture("end");
    // Only the ending is compared, since the test doesn't settle which side wins.
    EXPECT_TRUE(Text("BattleDetailsPanel_Watch", "ImageWin").ends_with(" wins"));
    EXPECT_EQ(Text("BattleDetailsPanel_Watch", "Text"), "To the lobby");   // her room goes on without her
    Press("BattleDetailsPanel_Watch", "Analys");
    Wait(20);
    Picture("analysis");
    UIUniverseManager::Instance().HideUI("LobbyBattleAnalysPanelNew");
    Press("BattleDetailsPanel_Watch", "Determine");
    OpenAnotherRoom();
}

TEST_F(WatchingRoadThreadsTest, ARefereeCanPauseAndLeaveEarly) {
    SitDownAsReferee();
    Watch();
    // Waits until the window has gone, so that a following call can't press the OkButton of the
    // previous question.
    const auto confirm = [&](const char* button) {
        Press("BattleWatchOptionsPanel", button);
        Press("WindowConfirmPanel", "OkButton");
        EXPECT_TRUE(Until([] { return !Shown("WindowConfirmPanel"); }));
    };
    confirm("PauseOn");
    EXPECT_TRUE(Visible("BattleWatchOptionsPanel", "PauseOff"));
    // An equal frame number after 100 waits shows that the playback stands still, not merely that
    // the button has changed.
    const int frame = Timeline::Instance().Frame();
    Wait(100);
    EXPECT_EQ(Timeline::Instance().Frame(), frame);
    Picture("pause");
    confirm("ExitButton");
    OpenAnotherRoom();
}

// As after a restart of the server: it responds, but doesn't know the battle.
TEST_F(WatchingRoadThreadsTest, ARefereeLeavesABattleThatNoLongerExists) {
    SitDownAsReferee();
    Watch();
    WitnessBattleManager::Instance().WatchData.Value()->Clear();
    const std::string window = "WindowConfirmPanel";
    Await(window, "AlertButton");
    // The alert is already open while received frames are still being played. Only when Frame()
    // has caught up with FeatureFrame does the standstill begin that the next wait covers.
    ASSERT_TRUE(Until([] { return Timeline::Instance().Frame() >= Timeline::Instance().FeatureFrame; }));
    Wait(250);   // meanwhile the picture stands still, which needs no further explanation
    Press(window, "AlertButton");
    EXPECT_TRUE(Until(InLobby));
    // Gives a second window the time to appear before checking that there is none.
    Wait(30);
    EXPECT_FALSE(Shown(window.c_str()));
}
}   // namespace
