/*
 * Tests the device layer from the ranking of hardware to the messages that come from the platform.
 * DeviceTest describes a made-up phone in SystemInfo, and DeviceEventsTest adds a listener that
 * writes down what it hears. TestJavaSide takes the place of the Java side: it records calls as
 * text until TakeCalls fetches them, and replies from its `answers`. Tests that depend on the main
 * thread create a GameApp and advance it with Engine::Frame.
 */
#include "base/log.h"
#include "core/app/events.h"
#include "core/app/universe.h"
#include "core/assets/events.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/test_assets.h"
#include "core/events/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/wwise_controller.h"
#include "core/start/events.h"
#include "core/ui/events.h"
#include "platform/device/battery.h"
#include "platform/device/device.h"
#include "platform/device/device_mono.h"
#include "platform/device/events.h"
#include "platform/device/headset_business.h"
#include "platform/device/location_info_service.h"
#include "platform/device/system_info.h"
#include "platform/device/test_java_side.h"
#include <gmock/gmock.h>
#include <thread>

namespace {
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct DeviceTest : testing::Test {
    // The scores expected in IsRanked are worked out from these values, so changing one of them
    // changes the results there.
    DeviceTest() {
        SystemInfo& info = SystemInfo::Get();
        info.deviceModel = "Phone";
        info.graphicsDeviceName = "Adreno (TM) 530";
        info.processorFrequency = 1900;
        info.systemMemorySize = 3800;
        info.graphicsMemorySize = 1024;
    }

    // Tests connect a Java side but don't disconnect it; without this the next test would start
    // with one.
    ~DeviceTest() override { JavaSide::Connect(nullptr); }
    TestAssets assets;
};

TEST_F(DeviceTest, TellsHowFastGraphicsAre) {
    // Several models have no row of their own. "Adreno (TM) 640" gets the first row, as 540 is
    // below 640. "Mali-T880 MP4" has too few cores for the first 880 row and stops at the
    // following one, 760, with 26964, before its exact row is reached.
    const std::pair<const char*, int> ranks[] = {
        {"Adreno (TM) 530", 32824},      {"Adreno (TM) 512", 36316},
        {"Adreno (TM) 640", 56396},      {"Adreno (TM) 200", 2073},
        {"Adreno (TM) 130", 2073},       {"Mali-T880 MP12", 33031},
        {"Mali-T880 MP4", 26964},        {"Mali-T628", 8000},
        {"Mali-400 MP", 34712},          {"PowerVR SGX 544MP", 10000},
        {"PowerVR SGX 543MP2", 6800},    {"PowerVR Rogue G6430", 15933},
        {"PowerVR Rogue GE8320", 31542}, {"NVIDIA Tegra 3", 2445},
        {"NVIDIA Tegra X1", 57697},      {"NVIDIA Tegra K1", 37318},
        {"GeForce ULP", 2000},           {"Intel(R) HD Graphics 620", 31000},
        {"Vivante GC1000", 4000},        {"Adreno 99999999999999", 2073},
        {"AMD Radeon RX 6600", 31000},   {"llvmpipe (LLVM 15.0.6, 256 bits)", 0},
        {"GeForce 940M", 31000},         {"", 0}};
    for (const auto& [name, rank] : ranks)
        EXPECT_EQ(DeviceBenchmarking::EstimateRankForRenderer(name), rank) << name;
    // The laptop family must be found before the general "adreno".
    EXPECT_EQ(DeviceBenchmarking::EstimateRankForRenderer("Adreno X1-85"), 31000);
    // Index 12 is the first digit after "mp".
    EXPECT_EQ(DeviceBenchmarking::TransferString2IntFrom("mali-t880 mp12", 12), 12);
    EXPECT_EQ(DeviceBenchmarking::GetClosedDrawPerformanceIOS("PowerVR SGX 543"), 2000);
    // Version 9 is below all rows, so the first row's rank is used.
    EXPECT_EQ(DeviceBenchmarking::GetClosedDrawPerformanceIOS("Apple A9X GPU"), 31542);
}

TEST_F(DeviceTest, IsRanked) {
    // "Known" brings a finished score. "Half" has none and is estimated, but with the graphics
    // name and the frequency of its row.
    assets.Write("configs/deviceBenchmarking.json", R"({"m_datas": [
        {"deviceModel": "Known", "deviceScore": 25000},
        {"deviceModel": "Half", "deviceGpuModel": "Adreno 200", "deviceCpuFreq": 500}]})");
    DeviceBenchmarkingMgr::Instance().Load();
    SystemInfo& info = SystemInfo::Get();
    // A copy, from which the later cases restore the phone before they change something else.
    const SystemInfo phone = info;
    const auto rank = [&] {
        Device::Instance().Dispose();   // the next instance examines the machine again
        return Device::Instance().EstimateRank(20000, 12000, 8000, 30000);
    };
    // Graphics are 32824 + 300 = 33124, of which 0.33 is 10930.92. With 500 for the processor and
    // 1000 for memory that makes 12430.92, between the limits 12000 and 20000.
    EXPECT_EQ(rank(), 2);
    EXPECT_FLOAT_EQ(Device::Instance().GetDeviceScore(), 12430.92f);
    // 33124 is above the graphics limit of 30000, and 3800 MB are enough for HD.
    EXPECT_TRUE(Device::Instance().HighEndGPU() && Device::Instance().SupportHD());
    // Saving as an int cuts off the fraction.
    EXPECT_EQ(PrefsDataManager::ReadInt("CheckQuality_DeviceScore", 0), 12430);
    EXPECT_EQ(PrefsDataManager::ReadInt("CheckQuality_Recommend", 0), 2);

    // The largest size that still counts as little memory.
    info.systemMemorySize = 1024;
    EXPECT_EQ(rank(), 0);
    EXPECT_EQ(Device::Instance().GetDeviceScore(), 1000);
    EXPECT_TRUE(Device::Instance().LittleMemory());

    info = phone;
    info.deviceModel = "Emulator";
    // The simulator's fixed values give 11730, just below 12000, while its graphics of 31000
    // exceed 30000.
    EXPECT_EQ(rank(), 1);
    EXPECT_FLOAT_EQ(Device::Instance().GetDeviceScore(), 11730);
    EXPECT_TRUE(Device::Instance().IsSimulatorMachine() && Device::Instance().HighEndGPU());

    // In lower case this isn't taken for a simulator, so the values below are really used.
    info.deviceModel = "emulator";
    // An unknown frequency is taken as 1000 MHz and still earns the 500 points of the processor.
    info.processorFrequency = 0;
    // This renderer has rank 0, and without graphics memory the sum is 0 too, so the minimum of
    // 500 applies.
    info.graphicsDeviceName = "llvmpipe";
    info.graphicsMemorySize = 0;
    EXPECT_EQ(rank(), 0);
    EXPECT_FLOAT_EQ(Device::Instance().GetDeviceScore(), 500 * 0.33f + 1500);

    info = phone;
    info.deviceModel = "Half";
    rank();
    // "Adreno 200" ranks 2073, and the phone's 1024 MB of graphics memory add 300. The row's 500
    // MHz earn nothing, which leaves only the 1000 for memory.
    EXPECT_FLOAT_EQ(Device::Instance().GetDeviceScore(), (2073 + 300) * 0.33f + 1000);

    // Starts after the estimates above, which write to the log.
    LogCapture log;
    info.deviceModel = "Known";
    // An estimate yields 0 to 3, so a 7 that survives shows that nothing was saved for a known
    // device.
    PrefsDataManager::WriteData("CheckQuality_Recommend", 7);
    // 25000 from the table is above the highest limit, 20000.
    EXPECT_EQ(rank(), 3);
    EXPECT_EQ(PrefsDataManager::ReadInt("CheckQuality_Recommend", 0), 7);
    EXPECT_THAT(log.Lines(), IsEmpty());
}

TEST_F(DeviceTest, CallsTheJavaSide) {
    // Created directly, because Device is built on the desktop's class when the tests run there.
    AndroidDevice phone;
    EXPECT_EQ(phone.GetNetState(), 5);   // there is nobody to ask
    EXPECT_EQ(phone.GetDeviceIMEI() + phone.GetOSVersion() + phone.GetPackagePath(), "00");
    EXPECT_FALSE(phone.GetLocation() || phone.CheckPermission(DeviceDefine::DevicePermissionType::Voip));

    TestJavaSide& java = TestJavaSide::Connect();
    // The hint arrives without its colour tags, and its quotes are escaped for the JSON list of
    // arguments.
    phone.SetInputFieldHint("<color=#ff0000>Your \"name\"</color>");
    phone.ShowLoading(true);
    phone.PutPackageChannel("a.apk", "7");
    // The combination must arrive as a single number, 25166080, followed by the code 100.
    phone.RequestPermission(DeviceDefine::DevicePermissionType::Voip,
                            DeviceDefine::DevicePermissionCode::Voip);
    phone.PlayCG({{"film", "intro"}});
    // Fails without asking the Java side: the list below has a runApp for QQ alone.
    EXPECT_EQ(phone.RunApp(DeviceDefine::DeviceRunAppName::VX), DeviceDefine::DeviceRunAppResult::Fail);
    phone.RunApp(DeviceDefine::DeviceRunAppName::QQ);
    // Too large for 32 bits, so it shows that the size isn't cut on its way.
    phone.StartCalcMemory(5000000000);
    EXPECT_THAT(java.TakeCalls(),
                ElementsAre(R"(setInputFieldHint["Your \"name\""])", R"(runOnUiThread["ShowLoading",true])",
                            R"(putPackageChannel["a.apk","7"])", "requestPermission[25166080,100]",
                            R"(playCG["{\"film\":\"intro\"}"])", R"(runApp["com.tencent.mobileqq"])",
                            "startCalcMemory[5000000000]"));

    // 4 is passed on unchanged, while 7 and -1 become 5, the state that is also reported without a
    // Java side.
    for (const auto& [answer, state] : {std::pair("4", 4), {"7", 5}, {"-1", 5}}) {
        java.answers["getNetState"] = answer;
        EXPECT_EQ(phone.GetNetState(), state);
    }
    // The answer is a JSON string that itself contains JSON, hence the two layers of quotes. The
    // longitude is given as text and must be read as a number all the same.
    java.answers["getLocation"] = R"("{\"success\": true, \"latitude\": 1.5, \"longitude\": \"-2\"}")";
    const auto location = phone.GetLocation();
    ASSERT_TRUE(location);
    // 1.5 + -2; one sum checks both coordinates.
    EXPECT_EQ(location->Latitude + location->Longitude, -0.5);
    // Three ways to have no location: the device says so, the text isn't JSON, or there is no
    // answer at all.
    for (const char* const none : {R"("{\"success\": false}")", R"("nowhere")", "null"}) {
        java.answers["getLocation"] = none;
        EXPECT_FALSE(phone.GetLocation());
    }
}

TEST_F(DeviceTest, ADesktopHasSensibleDefaults) {
    Device& device = Device::Instance();
    EXPECT_EQ(device.GetBatteryPercent(), 100);
    EXPECT_EQ(device.GetNetState(), 5);
    EXPECT_TRUE(device.CheckPermission(DeviceDefine::DevicePermissionType::Camera));
    EXPECT_THAT(device.GetDeviceUA(), HasSubstr("graphicsDeviceName: Adreno (TM) 530\n"));
    EXPECT_TRUE(device.CopyTextToClipboard("Kai"));
    EXPECT_EQ(device.GetTextFromClipboard(), "Kai");

    TestJavaSide& java = TestJavaSide::Connect();
    // Device::Vibrate drops durations that aren't positive, so only the 300 is recorded.
    device.Vibrate(0);
    device.Vibrate(-5);
    device.Vibrate(300);
    EXPECT_THAT(java.TakeCalls(), ElementsAre("Vibrate[300]"));
}

TEST_F(DeviceTest, DetectsVertexTextureSupport) {
    // The two sides of the memory limit. At 1024 the graphics aren't examined and the answer stays
    // false; at 1025 it comes from the plugin.
    for (const int memory : {1024, 1025}) {
        SystemInfo::Get().systemMemorySize = memory;
        // The memory size is read in Init, so a new instance is needed to notice the change.
        Device::Instance().Dispose();
        Device::Instance().CheckGPUFeature();
        EXPECT_EQ(Device::Instance().SupportVTF(), memory == 1025);
    }
}

// Records the events that the device's messages cause.
class DeviceEventsTest : public DeviceTest {
protected:
    // Each handler appends its words and a space, so the text shows the number and the order of
    // the events as well.
    struct Ear : Object {
        std::string heard;
        void OnSplash() { heard += "splash "; }
        void OnNetwork(NetworkState e) { heard += Format("network {0} ", e); }
        void OnMemory() { heard += "memory "; }
        void OnUri(const std::string& e) { heard += e + " "; }
        void OnInput(const UIInputFieldArgs& input) { heard += Format("{0} {1} ", input.Action, input.Text); }
        // Throws on purpose and isn't connected in the constructor; BatteryChangesAreTracked adds
        // it when it needs a failing listener.
        void OnBattery() { throw std::runtime_error("empty"); }
        void OnPermission(int e) { heard += Format("permission {0} ", e); }
        void OnFilm() { heard += "film "; }
    };

    DeviceEventsTest() {
        // The listeners are split between the two managers by the kind of event: LevelEventDefine
        // here, NormalEvent and LobbyEvent at UIEventManager.
        GameEventManager& game = GameEventManager::Instance();
        game.AddEventListener(LevelEventDefine::SPLASH_SCREEN_OK, bind<&Ear::OnSplash>(ear.get()));
        game.AddEventListener(LevelEventDefine::ELE_NET_CHANGE, bind<&Ear::OnNetwork>(ear.get()));
        game.AddEventListener(LevelEventDefine::DEVICE_MEMORY_WARNING, bind<&Ear::OnMemory>(ear.get()));
        game.AddEventListener(LevelEventDefine::DEVICE_RECEIVE_URI, bind<&Ear::OnUri>(ear.get()));
        game.AddEventListener(LevelEventDefine::UI_InputField, bind<&Ear::OnInput>(ear.get()));
        UIEventManager& ui = UIEventManager::Instance();
        ui.AddEventListener(NormalEvent::PERMISSION_UPDATED, bind<&Ear::OnPermission>(ear.get()));
        ui.AddEventListener(LobbyEvent::LOBBY_LOGIN_CG_FINISH, bind<&Ear::OnFilm>(ear.get()));
    }

    std::string Hear(const std::string& method, const std::string& text) {
        // Clearing first means that the result holds only what this message caused. It can be
        // returned at once because Call raises its events before it returns.
        ear->heard.clear();
        DeviceMono::Instance().Call(method, text);
        return ear->heard;
    }

    std::string Hear(const std::string& event) { return Hear("OnDeviceEvent", event); }
    // Initialised before the constructor's body runs, which binds the listeners to it.
    const Ref<Ear> ear = make<Ear>();
};

TEST_F(DeviceEventsTest, BecomeEventsOfTheGame) {
    EXPECT_EQ(DeviceMono::EventToJson("SplashScreenOk"), R"({"type":"event", "event":"SplashScreenOk"})");
    Device::Instance().GameStart();
    // The second call must not raise the splash event again.
    Device::Instance().GameStart();
    EXPECT_EQ(ear->heard, "splash ");
    EXPECT_EQ(Hear(R"({"type":"event","event":"NetworkState","state":3})"), "network 3 ");
    EXPECT_EQ(Hear(R"({"type":"event","event":"LowMemory"})"), "memory ");
    EXPECT_EQ(Hear(R"({"type":"event","event":"ReceiveRunAppUri","uri":"game://room"})"), "game://room ");
    // "end" becomes the action Done, which is printed as 1.
    EXPECT_EQ(Hear(R"({"type":"inputfield","event":"end","value":"abc"})"), "1 abc ");
    // An unknown action is ignored, unlike an unknown event.
    EXPECT_EQ(Hear(R"({"type":"inputfield","event":"blur","value":"abc"})"), "");
    EXPECT_EQ(Hear("OnMemoryWarning", ""), "memory ");
    EXPECT_EQ(Hear("OnCGFinish", ""), "film ");
    EXPECT_EQ(Hear("PermissionUpdated", R"({"code":100})"), "permission 100 ");
    EXPECT_EQ(Hear("PermissionUpdated", "granted"), "");
    // Screen and headset raise no event; they change values of Device, which are checked below.
    Hear(R"({"type":"event","event":"ScreenOff"})");
    Hear(R"({"type":"event","event":"HeadsetPlugged"})");
    EXPECT_FALSE(Device::Instance().ScreenState.Value());
    EXPECT_TRUE(Device::Instance().HeadsetPlugState.Value());

    // Begins here so that the lines of the earlier messages don't count.
    LogCapture log;
    // An event without a row, one without a name, an unknown type, text that isn't JSON, and JSON
    // that isn't an object. Each leaves exactly one line in the log.
    for (const char* const odd : {R"({"type":"event","event":"InstallPackageFail"})", R"({"type":"event"})",
                                  R"({"type":"other"})", "no JSON", "[]"})
        EXPECT_EQ(Hear(odd), "");
    EXPECT_EQ(log.Lines().size(), 5u);
}

using DeviceThreads = DeviceEventsTest;

TEST_F(DeviceThreads, EventsFromAnyThreadArriveOnTheMainThread) {
    SceneObject::Create("GameApp").Add<GameApp>();
    // Forgets anything heard while GameApp was being added.
    ear->heard.clear();
    // After the join the message has surely been handed over, so the silence that follows shows
    // that it waits for the main thread instead of running on this one.
    std::thread([] { JavaSide::Answer<DeviceMono>("OnMemoryWarning", ""); }).join();
    EXPECT_EQ(ear->heard, "");
    // The frame runs the waiting calls, and only then is the event raised.
    Engine::Get().Frame(0.01f);
    EXPECT_EQ(ear->heard, "memory ");
    Engine::Get().Quit();
}

TEST_F(DeviceEventsTest, BatteryChangesAreTracked) {
    struct Weak : TestJavaSide {};
    const auto universe = make<BaseUniverse>();
    universe->Initialize();
    universe->BusinessSet().AddBusiness<BatteryBusiness>();
    // Starting the universe runs BatteryBusiness::OnStart, which takes the first reading; the
    // desktop reports 100 percent and charging.
    universe->Start();
    const BatteryMgr& battery = BatteryMgr::Instance();
    EXPECT_EQ(battery.Percent(), 100);
    EXPECT_EQ(battery.State(), BatteryState::Recharge);
    const std::string change = R"({"type":"event","event":"BatteryChange","percent":130,"recharge":false})";
    Hear(change);
    EXPECT_EQ(battery.Percent(), 130);
    EXPECT_EQ(battery.State(), BatteryState::Idle);

    // Added after the checks above, because from here on each battery event ends in an exception.
    GameEventManager::Instance().AddEventListener(LevelEventDefine::DEVICE_RECEIVE_BATTERY_CHANGE,
                                                  bind<&Ear::OnBattery>(ear.get()));
    LogCapture log;
    Hear(change);
    // The exception's text reaches the log, and Hear returns normally.
    EXPECT_THAT(log.Lines(), ElementsAre("Can't use the battery status: empty"));
    universe->Dispose();
}

TEST_F(DeviceEventsTest, HeadsetChangesReachTheSoundSystem) {
    GameApp& app = SceneObject::Create("GameApp").Add<GameApp>();
    WwiseController::Instance().InitWwise(false);
    const auto universe = make<BaseUniverse>();
    universe->Initialize();
    universe->BusinessSet().AddBusiness<HeadsetBusiness>();
    // `before` lives in the lambda, which is why it is mutable. Each call returns just the sounds
    // posted since the last one.
    auto newSounds = [before = std::size_t(0)]() mutable {
        const auto& posted = WwiseController::Instance().Sound().Recent();
        std::string events;
        for (; before < posted.size(); ++before) events += posted[before].event + " ";
        return events;
    };
    // Discards what was posted before the universe starts.
    newSounds();
    universe->Start();
    // The business reports the present state at its start, without waiting for a change.
    EXPECT_EQ(newSounds(), "audio_control_headset_unplug ");
    Device::Instance().HeadsetPlugState.SetValue(true);
    EXPECT_EQ(newSounds(), "audio_control_headset_plug ");
    app.Pause.SetValue(true);
    // Pausing posts nothing, but resuming posts the headset's state again.
    EXPECT_EQ(newSounds(), "");
    app.Pause.SetValue(false);
    EXPECT_EQ(newSounds(), "audio_control_headset_plug ");
    universe->Dispose();
    Engine::Get().Quit();
}

TEST_F(DeviceThreads, ARepairThrowsAwayWhatWasDownloaded) {
    SceneObject::Create("GameApp").Add<GameApp>();
    const FileManager& files = FileManager::Instance();
    // Write counts from a folder below the root of the test's files, so the root is cut from the
    // path and "../" leads back up to it.
    assets.Write("../" + files.GetIFSUpdatePath("x").substr((assets / "").size()), "broken");
    ASSERT_TRUE(files.IsFileExist(files.GetIFSUpdatePath("x")));
    Device::GameRepair();
    // Certain even if the job is already done: Finish is set by a call on the main thread, and no
    // frame has run since.
    EXPECT_EQ(Device::RepairState(), Device::GameRepairState::Repairing);
    // Sleeps for at most 500 * 2 ms, one second in all. The frames are needed too, because they
    // run the call that sets Finish.
    for (int i = 0; i < 500 && Device::RepairState() != Device::GameRepairState::Finish; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        Engine::Get().Frame(0.01f);
    }
    EXPECT_EQ(Device::RepairState(), Device::GameRepairState::Finish);
    EXPECT_FALSE(files.IsFileExist(files.GetIFSUpdatePath("x")));
    // The repair takes away the contents, but the folder must be there for the next download.
    EXPECT_TRUE(files.IsDirectoryExist(files.GetIFSUpdatePath()));
    Engine::Get().Quit();
}

TEST_F(DeviceTest, TheLocationServiceRunsWhileItIsNeeded) {
    TestJavaSide& java = TestJavaSide::Connect();
    java.answers = {{"startLocationService", "true"},
                    {"getLocation", R"("{\"success\":true,\"latitude\":5}")"}};
    LocationInfoService& service = LocationInfoService::Instance();
    service.StartService();
    // Starting twice makes one call, and so does stopping twice.
    service.StartService();
    EXPECT_EQ(service.GetLocationInfo().Latitude, 5);
    // Without a new answer the service keeps the last location it knew.
    java.answers["getLocation"] = "null";
    EXPECT_EQ(service.GetLocationInfo().Latitude, 5);
    service.StopService();
    service.StopService();
    EXPECT_THAT(java.TakeCalls(), ElementsAre("startLocationService[]", "getLocation[]", "getLocation[]",
                                              "stopLocationService[]"));
}

TEST_F(DeviceTest, LibrariesOfUpdatesMustBeSigned) {
    TestJavaSide& java = TestJavaSide::Connect();
    const std::string libraryPath = FileManager::Instance().GetSOPath("so/liba.so");
    assets.Write("../" + libraryPath.substr((assets / "").size()), "code");
    ASSERT_TRUE(FileManager::Instance().IsFileExist(libraryPath));
    // The file lies in the folder for updates and is only the text "code", without a signature, so
    // no load must be recorded for it.
    AndroidHelper::LoadSo(libraryPath);
    // A path outside the folder for updates is loaded without that condition.
    AndroidHelper::LoadSo("/app/liba.so");
    EXPECT_THAT(java.TakeCalls(), ElementsAre(R"(load["/app/liba.so"])"));
}

TEST(AndroidHelper, ReportsFaultsWithTheirFrames) {
    TestJavaSide& java = TestJavaSide::Connect();
    // The first frame has a file, which is cut to its last part, and a line. The blank line and
    // the frame with an unknown file name are left out of the report.
    AndroidHelper::RecordException("Fault", "no room",
                                   "Game.Room.Enter (System.Int32 id) [0x00012] in /client/room.cs:42\n"
                                   "\nGame.Lobby.Open () [0x0] in <filename unknown>:0\n");
    EXPECT_THAT(java.TakeCalls(),
                ElementsAre(R"(logException["Fault : no room",[)"
                            R"({"class":"Game.Room","method":"Enter","file":"room.cs","line":"42"}]])"));
    // Frames without a position are kept here: the class takes the place of the file, and the line
    // is 0.
    const auto frames = AndroidHelper::ParseStackTraceString("Game.Room.Enter (id)\nGame.Lobby.Open()");
    ASSERT_EQ(frames.size(), 2u);
    EXPECT_EQ(frames[1].at("file") + frames[1].at("line"), "Game.Lobby0");
    // One line that isn't a frame makes the whole result empty, even though a proper frame
    // follows.
    EXPECT_TRUE(AndroidHelper::ParseStackTraceString("It broke\nGame.Lobby.Open ()").empty());
    // This test has no fixture whose destructor would disconnect the Java side.
    JavaSide::Connect(nullptr);
}
}   // namespace
