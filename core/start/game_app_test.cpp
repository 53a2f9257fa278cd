/*
 * Tests the entry object from its creation to quitting: in what order parts start, update and end,
 * what a pause holds back, when downloads are emptied and what crash reports are told. The frame
 * limiter and the queue of the main thread are tested here as well. Lambdas stand in for the Ports
 * functions, and the added parts tell with Say() what happens to them. Taken() returns that text
 * and empties it, so an expected string covers just what was said since the previous call.
 */
#include "base/test_listener.h"
#include "core/app/app_universe.h"
#include "core/app/ports.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/start/app_fixture.h"
#include "core/start/events.h"
#include "core/start/game_app.h"
#include "core/start/game_loader.h"
#include "core/start/scene_businesses.h"
#include <thread>

namespace {
class EntryObject : public App {
protected:
    // The start is complete when Add() returns, so whatever is to take part in it has to be
    // registered before this call.
    GameApp& Start() { return SceneObject::Create("GameApp").Add<GameApp>(); }

    // Adds a part that says when it is created, updated and ended.
    static void AddPart(const char* name, const std::string& text) {
        // The functions hold their own copy of the text, as they run long after AddPart() has
        // returned.
        GameApp::AddPart(
            {name, [=] { Say("+" + text); }, [=](float) { Say(text); }, [=] { Say("-" + text); }});
    }
};

TEST_F(EntryObject, StartsAndEndsModulesInOrder) {
    AddPart("AnySDK", "sdk");
    AddPart("NetManager", "net");
    AddPart("ReconnectManager", "reconnect");
    AddPart("RecordManager", "records");   // switched off
    // If one can't be ended, the others are ended all the same.
    GameApp::AddPart({"Device", [] { Say("+device"); }, {}, [] { throw std::runtime_error("no device"); }});
    EXPECT_TRUE(Start().Ready());
    // Device was added last and is created first: the order of the start doesn't depend on the
    // order of the AddPart() calls.
    EXPECT_EQ(Taken(), "+device +sdk +net +reconnect ");
    EXPECT_TRUE(AppUniverse::Instance().Started());

    struct Part : BaseSceneBusiness {
        void OnEnd() override { Say("scene"); }
    };
    // The scene takes whichever class is registered under the name in its list, so this one stands
    // in for the client's own and tells when the scene ends.
    UniverseClasses::Add<Part>("UIEndBusiness");
    engine.Frame(0.1f);   // the client starts, and the frame ends
    engine.Frame(0.1f);
    ASSERT_TRUE(SceneUniverseMgr::Instance().FocusScene());
    EXPECT_EQ(SceneUniverseMgr::Instance().FocusScene()->sceneType(), SceneType::UnZipPackage);

    // Drops what the parts said in the two frames, so that only the words of quitting are
    // compared.
    Taken();
    engine.Quit();
    // The scene ends first, while the parts still exist, and then net before sdk, the reverse of
    // the start. Device's exception is only logged.
    EXPECT_EQ(Taken(), "scene -net -sdk ");
    EXPECT_TRUE(Logged("no device"));
}

TEST_F(EntryObject, ComesFromATemplateThatAnUpdateMayReplace) {
    RegisterFrameClasses();
    const std::string update = FileManager::Instance().GetIFSUpdatePath("GameApp.prefab");
    FileManager::Instance().WriteFile(update, "Node Nothing");   // mustn't prevent the start
    // The update's template can be read but holds no GameApp, so the loader goes on to the
    // installed one.
    GameApp* const installed = GameLoader::GameAPP();
    ASSERT_TRUE(installed && installed->Ready());
    installed->Owner().Destroy();
    engine.Frame(0.1f);
    FileManager::Instance().WriteFile(update, "Node Newer\n + GameApp");
    EXPECT_EQ(GameLoader::GameAPP()->Owner().Name(), "Newer");
}

TEST_F(EntryObject, RunsEachFrameInOrderUnlessPaused) {
    GameApp& app = Start();
    engine.Frame(0.1f);
    // These parts come after the start, so they are updated without having been created: no "+net"
    // is expected below.
    AddPart("NetManager", "net");
    GameApp::AddPart({"ReconnectManager", {}, [](float) { throw std::runtime_error("lost"); }});
    AddPart("LocalServerMgr", "server");
    GameApp::AddPart({.name = "GVoiceManager",
                      .update = [](float) { Say("voice"); },
                      .pause = [](bool paused) { Say(paused ? "quiet" : "loud"); }});
    const TestListener onEvent = [] { Say("event"); };
    UIEventManager::Instance().AddEventListener(7, onEvent);
    UIEventManager::Instance().RaiseAsyncEvent(7);
    // A task that a running task queues still runs in the same frame, right after it and before
    // the voice step.
    GameApp::RunOnMainThread([] {
        Say("task");
        GameApp::RunOnMainThread([] { Say("its task"); });
    });
    engine.Frame(0.1f);
    EXPECT_EQ(Taken(), "net server event task its task voice ");
    EXPECT_TRUE(Logged("Step ReconnectManager failed: lost"));

    engine.Pause(true);
    engine.Pause(true);
    EXPECT_TRUE(app.Pause.Value());
    EXPECT_EQ(engine.TimeScale(), 0);
    engine.Frame(0.1f);
    EXPECT_EQ(Taken(), "quiet ");
    engine.Pause(false);
    EXPECT_EQ(Taken(), "loud ");
    EXPECT_EQ(engine.TimeScale(), 1);
}

TEST_F(EntryObject, EmptiesDownloadsOfAnotherVersion) {
    struct Case {
        int installed;
        bool isNew, emptied;
    };
    PrefsDataManager::WriteData("AppVersion", 3);
    // The stored version is 3 at first, so starting with 3 keeps the file. 4 differs from it,
    // empties the downloads and is stored, so the next start with 4 keeps them. In the last case
    // the number is unchanged, but the device reports a new version, which is enough.
    for (const Case& c : {Case{3, false, false}, {4, false, true}, {4, false, false}, {4, true, true}}) {
        Ports::Device::GetAppVersionCode = [&] { return c.installed; };
        Ports::Device::IsNewVersion = [&] { return c.isNew; };
        const std::string file = FileManager::Instance().GetDownloadPath("file");
        FileManager::Instance().WriteFile(file, "x");
        Start().Owner().Destroy();
        EXPECT_EQ(FileManager::Instance().IsFileExist(file), !c.emptied) << c.installed;
        EXPECT_EQ(PrefsDataManager::ReadInt("AppVersion", 0), c.installed);
    }
    EXPECT_TRUE(Logged("Updated from version 3 to 4"));
}

TEST_F(EntryObject, ChoosesAResolution) {
    struct Case {
        Vector2 screen;
        bool fullHD;
        Vector2 wanted;
    };
    // Without full HD both sides shrink to two thirds, and a portrait screen also swaps them: 1080
    // by 1920 gives 1280 by 720. Fractions are cut off, so 2560 gives 1706, not 1707. With full HD
    // the size stays as it is, even in portrait.
    for (const Case& c : {Case{{1920, 1080}, false, {1280, 720}},
                          {{2560, 1440}, false, {1706, 959}},
                          {{1080, 1920}, false, {1280, 720}},
                          {{2340, 1080}, false, {1560, 720}},
                          {{1920, 1080}, true, {1920, 1080}},
                          {{1080, 1920}, true, {1080, 1920}}})
        EXPECT_EQ(GameApp::FitResolution(c.screen, c.fullHD), c.wanted) << c.screen.x;
}

TEST_F(EntryObject, TellsCrashReportsWhereThePlayerIs) {
    std::map<std::string, std::string> params;
    Ports::AnySDK::AddUserParam = [&](const std::string& key, const std::string& value) {
        params[key] = value;
    };
    Start();
    EXPECT_EQ(params["Uid"], "EmptyUid");
    EXPECT_EQ(params["UserState"], "Login");
    Ports::SummonerMgr::Player = [] { return std::pair(std::string("77"), std::string("Ada")); };
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
    EXPECT_EQ(params["Name"], "Ada");
    EXPECT_EQ(params["UserState"], "Battle");
    EXPECT_EQ(GameApp::GetCurrentErrorString().substr(0, 17), "RoomId:0\nUid:77\nN");
}

TEST_F(EntryObject, WaitsForTheSplashScreen) {
    RegisterFrameClasses();
    GameApp& app = Start();
    EXPECT_FALSE(app.SplashOK());
    Raise(LevelEventDefine::SPLASH_SCREEN_OK);
    EXPECT_TRUE(app.SplashOK());
}

TEST(FrameLimiter, LimitsAndMeasuresTheFrameRate) {
    FrameLimiter limiter;
    limiter.SetTarget(50);
    EXPECT_EQ(limiter.RemainingMs(5), 0);   // the first frame of a slow start
    limiter.Measure(5);
    // At 50 frames a second a frame lasts 20 ms. After 5.5 ms 14.5 are left, cut to 14; after 30
    // ms the frame is late, and the wait is 0 rather than negative.
    EXPECT_EQ(limiter.RemainingMs(5.0055), 14);
    EXPECT_EQ(limiter.RemainingMs(5.03), 0);
    std::optional<float> rate;
    for (int frame = 1; !rate; ++frame) rate = limiter.Measure(5 + 0.02 * frame);
    EXPECT_NEAR(*rate, 50, 0.1);
}

class MainThreadQueueThreads : public App {};

TEST_F(MainThreadQueueThreads, KeepsTheOrderOfEachThread) {
    constexpr int tasks = 1000;
    // The counters need no lock: the tasks that change them all run on the main thread, where the
    // loop below reads them.
    int next[3] = {}, wrong = 0;
    std::vector<std::thread> threads;
    for (int& from : next)
        threads.emplace_back([&] {
            for (int i = 0; i < tasks; ++i)
                GameApp::RunOnMainThread([&from, &wrong, i] { wrong += from++ != i; });
        });
    while (next[0] + next[1] + next[2] < 3 * tasks) GameApp::RunFrameSteps();
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(wrong, 0);
}
}   // namespace
