#pragma once
#include "base/log.h"
#include "base/system_time.h"
#include "base/test_listener.h"
#include "core/app/port.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/behavior/behavior_module.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/panel_stage.h"
#include "core/panels/panels.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/ui_universe_registry.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/setting_mgr.h"
#include "core/settings/settings_module.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "core/start/scene_businesses.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/test_stage.h"
#include "core/ui/touch/finger_hit.h"
#include "devserver/server.h"
#include "engine/render/picture_screen.h"
#include "engine/text/localization.h"
#include "lobby/common/events.h"
#include "lobby/lobby_module.h"
#include "lobby/login/events.h"
#include "lobby/login/user_enter_mgr.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/packages/test_folder.h"
#include "net/ask_lobby.h"
#include "net/lobby_requests.h"
#include "net/net_manager.h"
#include "net/recovery/server_info_manager.h"
#include "net/transport/transporter_tcp.h"
#include "platform/device/device_module.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/official_user_sdk.h"
#include "platform/sdk/sdk_module.h"
#include "platform/sdk/secret_text.h"
#include "protocol/messages/training_rooms.h"
#include "protocol/server_style.h"
#include <gtest/gtest.h>
#include <source_location>
#include <thread>

// A player with a finger and a keyboard, in front of the client as it is delivered and a small server;
// docs/patterns.md shows how to write such a test.
// Battles are controlled as on a phone. SHOW=folder saves pictures; SIZE=1560x720 and TEXTS=zh set their size
// and language.
struct RoadTest : testing::Test, protected GameUI::TestStage {
    static Vector2 Size() {
        Vector2 size{1280, 720};
        if (const char* const wanted = std::getenv("SIZE")) std::sscanf(wanted, "%fx%f", &size.x, &size.y);
        return size;
    }

    // With PLAYER=bob and SERVER=port, the player is a guest on the server of another test's program.
    static std::string Account() {
        const char* const guest = std::getenv("PLAYER");
        return guest ? guest : "ann";
    }

    static bool IsGuest() { return std::getenv("PLAYER"); }

    // Beginners are led by the guide.
    explicit RoadTest(void (*registerMore)() = nullptr, const char* address = "127.0.0.1",
                      bool beginner = false)
        : TestStage(Size()), address(address), beginner(beginner) {
        const char* const language = std::getenv("TEXTS");
        LoadTexts(language ? language : "en");
        FileManager::SetFolders({AssetFolder(), folder / "data", folder / "cache", folder / "lib"});
        PrefsDataManager::Open(folder / "settings");
        WwiseController::Instance().InitWwise(false);
        RegisterFrameClasses();
        RegisterPanels();
        RegisterBehavior();
        RegisterSettings();
        RegisterDevice();
        RegisterSDK();
        RegisterNet();
        RegisterLobby();
        if (registerMore) registerMore();
        SceneObject::Create("GameApp").Add<GameApp>();
        Until([] { return SceneUniverseMgr::Instance().FocusScene(); });
        SettingMgr::Instance().CurrentSetting().OperatorMode.SetValue(ESkillInputType::ESIT_Joystick);
        SecretText::hasCredentialStore = false;
        AnySDK::Browser = [](const std::string&) {};
        AnySDK::Instance().Features().UserSDK = std::make_unique<OfficialUserSDK>();
        PugiXmlParser xml;
        xml.Load(Format(R"(<Servers><Server Id="1" Name="Sunrise Bay" Domain="{1}" Port="{0}"/>)"
                        R"(<Server Id="2" Name="Old Harbour" Domain="localhost" Port="{0}"/>)"
                        R"(<Server Id="3" Name="Closed Gate" Domain="127.0.0.1" Port="1"/></Servers>)",
                        IsGuest() ? std::atoi(std::getenv("SERVER")) : server.LoginPort(), address));
        ServerInfoManager::Instance().LoadGameServers(xml.FirstNode().FirstNode());
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Login);
        Wait(10);
    }

    void TearDown() override {
        server.Do([&](DevServer::World&) { bob = nullptr; });
        engine.Quit();
        ResetSingletons();
        IFS_Uninit();
    }

    void Wait(int frames) {
        while (frames-- > 0) {
            time.Pass(20);
            GameApp::Instance().SetTargetFrameRate(100'000);
            engine.Frame(0.02f);
            UpdateServer();
        }
    }

    // What the client has sent arrives at the server, and what that sends arrives at the client.
    virtual void UpdateServer() {
        AwaitSocketThread();
        server.Update();
        AwaitSocketThread();
        std::this_thread::sleep_for(std::chrono::milliseconds(pause));
    }

    // Lets some time pass in few frames.
    void Rest(int seconds) {
        for (int i = 0; i < 4 * seconds; ++i) {
            time.Pass(250);
            engine.Frame(0.25f);
            UpdateServer();
        }
    }

    // All clients lose their connections to the small server's lobby: server.Do(CutConnections)
    static void CutConnections(DevServer::World& world) {
        for (DevServer::Connection* const each : world.connections) each->closed = true;
    }

    static bool AwaitsServer() {
        const Ref<Remote> login = NetManager::Instance().GetRemote(RemoteType::LOGIN),
                          lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
        if (login && login->Enable()) return true;   // checking the password, or in the queue
        return lobby && lobby->Enable() && !(lobby->Ready() && lobby->IsCanSend());
    }

    // Waits until the lobby has answered all requests, and all its news has arrived. The answer to one more
    // request comes last. If the server delays some messages (protocol/server_style.h), it is the answer to a
    // third one.
    void AwaitAnswers() {
        const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
        if (!lobby) return;
        EXPECT_TRUE(Until([&] { return lobby->Ready(); }));   // it may just be reconnecting
        const bool isDelayed = GameMsg::serverStyle >= GameMsg::ServerStyle::ResponseFirst;
        for (int more = isDelayed ? 3 : 1; more > 0; --more) {
            TellLobby(GameMsg::TrainingNotifyStateRequest());   // its answer changes nothing
            EXPECT_TRUE(Until([&] { return lobby->Requests()->IsEmpty(); }));
            if (isDelayed) Wait(12);
        }
    }

    // Lets time pass quickly, in steps that her connection survives.
    template <class Condition> void HurryUntil(Condition condition) {
        while (!condition()) {
            time.Pass(5000);
            AwaitAnswers();
        }
    }

    // If it waits in vain, the log names the open screens.
    template <class Condition> bool Until(Condition condition, int seconds = 20) {
        // What other threads and programs do takes its time, however fast the frames are.
        using Clock = std::chrono::steady_clock;
        const auto end = Clock::now() + std::chrono::seconds(seconds);
        for (int i = 0; i < 3000 || Clock::now() < end; ++i) {
            if (condition()) return true;
            Wait(1);
        }
        std::string screens;
        for (const std::string& panel : UIUniverseRegistry::Instance().Names())
            if (Shown(panel.c_str())) screens += ' ' + panel;
        EngineLog("Open screens:" + screens);
        return false;
    }

    static bool InLobby() {
        const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
        return scene && scene->sceneType() == SceneType::Lobby;
    }

    static bool Shown(const char* panel) { return UIUniverseManager::Instance().IsShow(panel); }

    SceneObject* In(const std::string& panel, std::string_view control) {
        UIUniverse* const universe = UIUniverseManager::Instance().FindUI(panel);
        return universe && universe->View() ? universe->View()->Owner().Find(control) : nullptr;
    }

    static GameUI::UIComponent* ControlOf(SceneObject* object) {
        return object ? object->Get<GameUI::UIComponent>() : nullptr;
    }

    bool Visible(const std::string& panel, std::string_view control) {
        SceneObject* const object = In(panel, control);
        return object && object->Get<GameUI::UIComponent>()->Visiable();
    }

    using Line = std::source_location;   // of the test: where a failure is reported

    // Ends the test.
    static void Fail(const Line& line, const std::string& reason) {
        GTEST_FAIL_AT(line.file_name(), int(line.line())) << reason;
    }

    // Waits for a screen, or for a control on it. Without it, the test ends.
    void Await(const std::string& panel, std::string_view control = {}, const Line& line = Line::current()) {
        if (!Until([&] { return control.empty() ? Shown(panel.c_str()) : Visible(panel, control); }))
            Fail(line, Format("Didn't appear: {0} {1}", panel, control));
    }

    // Waits until a finger can reach a control, and taps it.
    void Press(const std::string& panel, std::string_view control, const Line& line = Line::current()) {
        PressFound(Format("{0} {1}", panel, control), line, [&] { return ControlOf(In(panel, control)); });
    }

    // The same for a row of a list, or for a control in that row.
    void PressRow(const std::string& panel, std::string_view list, int index, std::string_view control = {},
                  const Line& line = Line::current()) {
        PressFound(
            Format("{0} {1} {2} {3}", panel, list, index, control), line, [&]() -> GameUI::UIComponent* {
                SceneObject* const rows = In(panel, list);
                auto* const row = rows ? rows->Get<GameUI::UIList>()->GetListItemAtIndex(index) : nullptr;
                return !row || control.empty() ? row : ControlOf(row->Owner().Find(control));
            });
    }

    // The same for a text, wherever it is on the screen.
    void PressText(std::string_view text, const Line& line = Line::current()) {
        PressFound(Format("\"{0}\"", text), line, [&] { return Saying(text); });
    }

    // Closes the window that shows what the player has received.
    void CloseRewards(const Line& line = Line::current()) {
        const std::string window = "WindowGetItemPanel";
        Await(window, {}, line);
        Press(window, Visible(window, "BtnOk") ? "BtnOk" : "BtnCancel", line);
        if (!Until([&] { return !Shown(window.c_str()); })) Fail(line, "It stays open: " + window);
    }

    // Taps the place of a control that doesn't react, such as a gray button.
    void PressAnyway(const std::string& panel, std::string_view control, const Line& line = Line::current()) {
        Await(panel, control, line);
        finger.Tap(MiddleOf(*ControlOf(In(panel, control))));
        Wait(4);
    }

    // Taps a control if a finger can reach it now. For screens that may be there, or come in any order.
    void TryPress(const std::string& panel, std::string_view control) {
        if (!Visible(panel, control) || !IsInReach(*ControlOf(In(panel, control)))) return;
        finger.Tap(MiddleOf(*ControlOf(In(panel, control))));
        Wait(4);
    }

    // The control gets the touches on its middle, or a part of it does, or what it is a part of.
    static bool IsInReach(const GameUI::UIComponent& control) {
        const Ref<GameUI::UIHotArea> hit = GameUI::HitByFinger(MiddleOf(control));
        const SceneObject* target = &control.Owner();
        if (hit && hit->Owner().IsBelow(*target)) return true;
        while (target && !target->Get<GameUI::UIHotArea>()) target = target->Parent();
        return hit && target && (&hit->Owner() == target || hit->Owner().IsBelow(*target));
    }

    template <class Find> void PressFound(const std::string& name, const Line& line, const Find& find) {
        const GameUI::UIComponent* control = nullptr;
        Vector2 place;
        const bool ready = Until([&] {
            control = find();
            if (!control || !control->Visiable()) return false;
            const Vector2 before = std::exchange(place, MiddleOf(*control));
            return Distance(before, place) < 1 && IsInReach(*control);   // it has stopped moving
        });
        if (!ready) {
            const bool visible = control && control->Visiable();
            const Ref<GameUI::UIHotArea> hit = visible ? GameUI::HitByFinger(place) : nullptr;
            const std::string reason =
                hit ? "Gray, or covered by " + GetPath(hit->OwnerRect()) : "Didn't appear";
            return Fail(line, reason + ": " + name);
        }
        finger.Tap(place);
        Wait(4);
    }

    // Waits until all players have accepted a match.
    void AwaitChoice() {
        ASSERT_TRUE(Until([&] {
            return Visible("LobbyArenaSelectHeroPanel", "lstHero") &&
                   Visible("LobbyArenaInfoPanel", "StartButton") && !Shown("LobbyMatchSurePanel") &&
                   !Shown("LobbySoloConfirmMatchPanel");
        }));
        Wait(10);
    }

    // Selects a hero from the list in a room, and confirms the choice.
    void ChooseHero(int index = 4) {   // Halvard
        const std::string heroes = "LobbyArenaSelectHeroPanel", choice = "LobbyArenaInfoPanel";
        AwaitChoice();
        PressRow(heroes, "lstHero", index);
        Await(choice, "HeroPosPanel");
        Press(choice, "StartButton");
    }

    // A text on the screen; null if there is none.
    GameUI::UIText* Saying(std::string_view text) {
        for (auto* const control : engine.Root().GetAllBelow<GameUI::UIText>())
            if (control->Visiable() && control->text() == text) return control;
        return nullptr;
    }

    static Vector2 MiddleOf(const GameUI::UIComponent& control) {
        const auto corners = control.rectTransform().WorldCorners();
        return UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY();
    }

    void Type(const std::string& panel, std::string_view field, std::string_view text,
              const Line& line = Line::current()) {
        Press(panel, field, line);
        for (const KeyPress& key : {KeyPress{.key = "a", .control = true}, KeyPress{.key = "backspace"}}) {
            engine.Input().PostKey(key, true);
            engine.Input().PostKey(key, false);
        }
        engine.Input().PostText(text);
        Wait(3);
    }

    // What a control says, once it is there. It may be hidden.
    std::string Text(const std::string& panel, std::string_view control, const Line& line = Line::current()) {
        const auto find = [&] {
            SceneObject* const object = In(panel, control);
            return object ? object->Get<GameUI::UIText>() : nullptr;
        };
        if (!Until(find)) Fail(line, Format("There is no text: {0} {1}", panel, control));
        return find()->text();
    }

    void LogIn(const std::string& account) {
        Type(loginWindow, "inputLoginAccount", account);
        Type(loginWindow, "inputLoginPassword", "secret1");
        Press(loginWindow, "btnEnter");
        StartGame();
    }

    void StartGame() {
        Await(serverChoice, "btnOpenList");
        Press(serverChoice, "btnStartGame");
    }

    // As if the client had been restarted: the player logs in again.
    void Restart() {
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Login);
        ASSERT_TRUE(
            Until([&] { return Visible(loginWindow, "btnEnter") || Visible(serverChoice, "btnOpenList"); }));
        Picture("login again");
        if (Visible(loginWindow, "btnEnter")) Press(loginWindow, "btnEnter");
        StartGame();
    }

    // Logs in with a new account, and creates a role with this name.
    void EnterLobby(const std::string& name) {
        const std::string role = "LobbyCreateRolePanel";
        server.Do([](DevServer::World& world) { world.accounts.Register("ann", "secret1"); });
        LogIn(Account());
        Type(role, "InputFieldAccount", name);
        Press(role, "Enter");
        ASSERT_TRUE(Until(InLobby));
        Raise(LobbyEvent::LOBBY_POP_CLEAR);   // keeps windows from opening by themselves
    }

    // Waits in the lobby until the server has sent everything.
    void AwaitLobby() {
        bool isDone = false;
        const TestListener onDone = [&] { isDone = true; };
        UIEventManager::Instance().AddEventListener(LobbyEvent::Lobby_AllMsg_Done, onDone);
        EnterLobby(IsGuest() ? "Bob" : "Ann");
        ASSERT_TRUE(Until([&] { return isDone && !Shown("LoadingPanel"); }));
    }

    // Bob is another player, whom the test lets talk to the lobby without a client.
    void BobComes() {
        server.Do([&](DevServer::World& world) {
            for (const char* const name : {"ann", "bob"}) world.accounts.Register(name, "secret1");
            bob = std::make_unique<DevServer::Connection>(world, DevServer::Connection::Port::Lobby);
            bob->role = world.accounts.RoleOf("bob");
            world.database.Do("UPDATE roles SET name = 'Bob' WHERE id = ?", *bob->role);
        });
    }

    void BefriendBob() {
        server.Do([&](DevServer::World& world) {
            world.database.Do("INSERT INTO friends (role, friend) VALUES (?1, ?2), (?2, ?1)",
                              world.accounts.RoleOf("ann"), *bob->role);
        });
    }

    // Sends a request of his, and returns the answer.
    std::string BobSays(int id, const std::string& request) {
        std::string answer;
        server.Do([&](DevServer::World&) { answer = bob->Answer(id, request); });
        return answer;
    }

    // Waits until the lobby has sent him a message that contains this.
    bool BobHears(const std::string& part) {
        return Until([&] {
            bool hasHeard = false;
            server.Do([&](DevServer::World&) { hasHeard = bob->out.ready.find(part) != std::string::npos; });
            return hasHeard;
        });
    }

    void Picture(const std::string& name) {
        const char* const to = std::getenv("SHOW");
        if (!to) return;
        Wait(60);   // until everything has appeared
        PictureScreen screen(device.ScreenSize());
        Wait(2);
        EXPECT_TRUE(screen.Save(std::string(to) + "/" + name + ".png"));
    }

    bool Logged(std::string_view text) const {
        return std::ranges::any_of(log.Lines(),
                                   [&](const auto& line) { return line.find(text) != line.npos; });
    }

    const LogCapture log;
    FakeTime time{1'790'000'000'000};
    const TestFolder folder{"screens"};
    int pause = 0;               // milliseconds after each frame, if a made-up line has a real delay
    const std::string address;   // the server's
    const bool beginner;
    DevServer::Server server{{.address = address, .startAsBeginners = beginner, .isUpdatedByTest = true}};
    std::unique_ptr<DevServer::Connection> bob;   // null until he comes; use it in server.Do
    static inline const std::string loginWindow = "WinMoniSDKPanel", serverChoice = "LobbyHomePanel";
};
