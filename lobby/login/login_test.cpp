/*
 * Plays the login, the lobby and the way into a battle against a DevServer in the same process,
 * over TCP but with simulated time. The fixture starts the client; each Frame lets time pass, runs
 * the engine and then gives the server its turn, and Until repeats that until a condition holds.
 * The texts of windows are gathered with Say and read with Taken, while the callback of the last
 * alert waits in close until a test presses it. That callback, Ann's password and result, and the
 * TLS settings are static and so shared between tests; the constructor or TearDown sets them anew.
 */
#include "base/date_time.h"
#include "base/system_time.h"
#include "base/test_listener.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/panels.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/settings_module.h"
#include "core/start/app_fixture.h"
#include "core/start/game_app.h"
#include "core/start/scene_businesses.h"
#include "devserver/connection.h"
#include "devserver/server.h"
#include "devserver/test_caller.h"
#include "devserver/test_certificate.h"
#include "engine/text/localization.h"
#include "lobby/lobby_module.h"
#include "lobby/login/events.h"
#include "lobby/login/home_login.h"
#include "lobby/login/screens/window_line_up_panel.h"
#include "lobby/login/user_enter_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/society.h"
#include "lobby/role/user_save_mgr.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "net/net_manager.h"
#include "net/receivers.h"
#include "net/recovery/reconnect_policies.h"
#include "net/recovery/server_info_manager.h"
#include "net/tell_battle.h"
#include "net/transport/transporter_tcp.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/sdk_module.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/login.h"
#include "protocol/tls.h"
#include <gmock/gmock.h>
#include <unistd.h>

using namespace GameUI;

namespace {
using UIEnum::UserState;

// An account that the platform knows.
struct Ann : IUserSDK {
    // Reports back without waiting, with JSON that a test can replace; code 0 means success.
    void Login() override { AnySDKMono::Instance().Call("onLoginResult", result); }
    MaybeText GetUid() override { return "ann"; }

    // The password serves as the sid here. It has to match the one registered at the DevServer, or
    // the login is refused.
    MaybeText GetSid() override { return password; }
    // Static, so that tests can still change them after AnySDK has taken over the instance.
    static inline std::string password, result;
};

// Logs in to the battle, as the class for its connection does in battle/.
struct BattleLogin : VirtualReconnect {
    using VirtualReconnect::VirtualReconnect;

    // Presents the role and the token that the lobby gave for the battle. The test of the match
    // waits for the end of the login that this message begins.
    void OnConnected() override {
        VirtualReconnect::OnConnected();
        GameMsg::MsgUserToken token;
        token.Action = GameMsg::MsgUserToken::ACTION_REQUEST;
        token.PsUser = UserInfoManager::Instance().RoleId;
        token.Token = UserInfoManager::Instance().BSToken;
        TellBattle(token);
    }
};

// The client's own start, frames and quit, without a display; a server that has its turn after each frame;
// and time that passes with the frames.
class LoginThreadsTest : public App {
protected:
    // Everything is registered before GameApp is added, so that its start finds the classes,
    // panels and receivers it looks up.
    LoginThreadsTest() {
        assets.Write("configs/UI/uiuniverses.json",
                     R"({"lstPanels": [{"name": "WindowLineUpPanel", "type": "Global"}]})");
        // The client's own revision is 8; the test about versions compares servers with it.
        assets.Write("XML/VersionConfig.xml", R"(<a><version name="svnVersion" value="8"/></a>)");
        RegisterFrameClasses();
        RegisterPanels();
        RegisterSettings();
        RegisterSDK();
        RegisterNet();
        RegisterPlayers();
        RegisterLobbyScenes();
        RegisterLogin();
        RegisterRooms();
        ReconnectClasses::Add<BattleLogin>(RemoteType::COMBAT);
        Ann::password = "secret-password";
        Ann::result = R"({"code": 0})";
        AnySDK::Instance().Features().UserSDK = std::make_unique<Ann>();
        server->Do([](DevServer::World& world) { world.accounts.Register("ann", "secret-password"); });
        // Takes the place of the display. Spaces become underscores, so that a space in Taken's
        // result separates whole texts. An alert leaves its callback in close, a window about a
        // lost connection is confirmed at once so that reconnecting goes on, and other windows are
        // only noted.
        GameUI::Window::player = [](const WindowConfirmStruct& window) {
            Say(Replaced(window.content, " ", "_"));
            if (window.type == UIEnum::WindowsType::Alert)
                close = window.okCallback;
            else if (window.priority == UIEnum::WindowsPriority::Disconnect)
                window.okCallback(true);   // tries again
        };
        SceneObject::Create("GameApp").Add<GameApp>();
        Until([] { return SceneUniverseMgr::Instance().FocusScene(); });   // the first one, for updates
        // The list has to be there before the login shows, as without it there is no server to
        // choose.
        List();
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Login);
        home->OnShow();
        Frame();
    }

    ~LoginThreadsTest() override { home = nullptr; }

    // The client quits first, while the window player and the TLS settings are still in place.
    // Then the static state is reset, so the next test starts without a fingerprint or an old
    // callback.
    void TearDown() override {
        App::TearDown();
        TransporterTCP::tls = {};
        GameUI::Window::player = nullptr;
        close = nullptr;
    }

    void Frame(int milliseconds = 20) {
        // Time moves before the engine runs, so timers that fall due in this step can fire in this
        // frame.
        time.Pass(milliseconds);
        // At this rate a frame is due after 10 microseconds, so the engine hardly waits in real
        // time. It is set for each frame, so a rate that the game chooses in between doesn't last.
        GameApp::Instance().SetTargetFrameRate(100'000);
        engine.Frame(float(milliseconds) / 1000);
        // This wait lets the client's data reach the server before its turn, and the one below
        // lets the answers reach the client before the next frame. Without them the results would
        // depend on how the threads happen to run.
        AwaitSocketThread();
        // Tests set the server to null to shut it down; the client's frames go on meanwhile.
        if (server) server->Update();
        AwaitSocketThread();
    }

    // Runs frames until the condition is true; false if that takes more than a minute of the game's time.
    template <class Condition> bool Until(Condition condition) {
        // 6000 frames of 10 ms make 60 seconds. The condition is checked before each frame, so one
        // that already holds takes no time.
        for (int i = 0; i < 6000; ++i) {
            if (condition()) return true;
            Frame(10);
        }
        // Texts that no test has taken yet often tell why the condition never came true.
        EngineLog("The player has read: " + said);
        return false;
    }

    bool Reaches(UserState state) {
        return Until([&] { return user.UserState.Value() == state; });
    }

    static bool InLobby() {
        const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
        return scene && scene->sceneType() == SceneType::Lobby;
    }

    // For an account without a role only: it waits for the role's creation, which a player who
    // already has one never reaches. Later logins in a test wait for InLobby instead.
    bool LogIn() {
        home->OnClickStartGame();
        if (!Reaches(UserState::Lobby_CreateRole)) return false;
        UserEnterMgr::SendCreateRoleMsg("Ann", 2, 1);
        return Until(InLobby);
    }

    // An impatient player: presses whatever can be pressed, and waits a while before pressing it again.
    void Try() {
        // After a press the next 300 calls do nothing, which is 3 seconds with Until's frames of
        // 10 ms. If there was nothing to press, the count goes back to 0 and the next call looks
        // again.
        if (triesToSkip-- > 0) return;
        triesToSkip = 300;
        // A window comes before the buttons. close is emptied before the callback runs, because
        // the callback may open another alert that stores its own.
        if (close) return std::exchange(close, nullptr)(true);
        if (user.UserState.Value() == UserState::Lobby_CreateRole)
            UserEnterMgr::SendCreateRoleMsg("Ann", 2, 1);
        else if (!InLobby() && home->StartInteractable.Value())
            home->OnClickStartGame();
        else
            triesToSkip = 0;
    }

    int triesToSkip = 0;

    // Lets some time pass in few frames.
    void Stay(int seconds) {
        // Four frames of 250 ms make a second, so ten minutes take 2400 frames.
        for (int i = 0; i < 4 * seconds; ++i) Frame(250);
    }

    static bool MayAsk() {   // no request is pending
        const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
        return lobby && lobby->IsCanSend();
    }

    // Returns to the login from wherever the last attempt ended. The texts and the callback are
    // dropped at the end, so that windows caused by leaving don't count for the next attempt.
    void LeaveForLogin() {
        home->OnHide();
        NetManager::Instance().DisposeAllRemote();
        UserEnterMgr::BackReLogin();
        home->OnShow();
        Frame();
        said.clear();

        close = nullptr;
    }

    // Why the queue's window is open; 0: it isn't.
    static int LineUp() {
        const UIUniverse* const window = UIUniverseManager::Instance().FindUI("WindowLineUpPanel");
        return window && window->Started() ? int(window->GetIntentValue(lineUpReason)) : 0;
    }

    static bool Connected() { return NetManager::Instance().IsConnect(RemoteType::LOBBY, true); }

    bool HasEntered() {   // according to the lobby
        bool entered = false;
        // The result is read right after this call, so Do must have run the function by the time
        // it returns.
        server->Do([&](DevServer::World& world) {
            for (const DevServer::Connection* const connection : world.connections)
                entered |= connection->role.has_value();
        });
        return entered;
    }

    // The list of servers to choose from, as sent by one of them.
    void List() const {
        PugiXmlParser xml;
        xml.Load(Format(R"(<Servers><Server Id="1" Name="Near" Domain="127.0.0.1" Port="{0}"/>)"

                        R"(<Server Id="2" Name="Gone" Domain="127.0.0.1" Port="1"/></Servers>)",
                        server->LoginPort()));
        ServerInfoManager::Instance().LoadGameServers(xml.FirstNode().FirstNode());
    }

    // Searches the log for the first password and, once there is one, for the account's token.
    bool Secret() const {
        return Logged("secret-password") || (!user.AccountToken.empty() && Logged(user.AccountToken));
    }

    FakeTime time{1'790'000'000'000};
    // The order of these members matters: the options use the folder, and the server uses the
    // options. They are destroyed in reverse, so the server is gone before the folder with its
    // database.
    const TestFolder folder{"login"};

    // isUpdatedByTest leaves the server's turns to Frame, which keeps them in step with the
    // client.
    DevServer::Options options{.database = folder / "database", .isUpdatedByTest = true};
    std::unique_ptr<DevServer::Server> server = std::make_unique<DevServer::Server>(options);
    Ref<HomeLogin> home = make<HomeLogin>();
    UserInfoManager& user = UserInfoManager::Instance();
    // Static, because the window player set in the constructor captures nothing.
    static inline std::function<void(bool)> close;
};

TEST_F(LoginThreadsTest, ANewPlayerEntersTheLobbyAndStaysConnected) {
    EXPECT_TRUE(home->LoggedIn.Value());
    ASSERT_TRUE(LogIn());
    EXPECT_EQ(user.Name.Value(), "Ann");
    EXPECT_EQ(user.LookFace.Value(), 2);
    // Ten idle minutes: the connection has to outlast them without any window for the player.
    Stay(600);
    EXPECT_TRUE(Connected());
    EXPECT_EQ(Taken(), "");
    EXPECT_FALSE(Secret());
}

TEST_F(LoginThreadsTest, ThePlayerFindsAMatchAndEntersTheBattle) {
    using namespace MobaRoom;
    using enum RoomStates;
    // The friend's server is behind a router, and only knows its internal address.
    home->OnClickStartGame();
    // The client's connection only appears at the server after some frames, so the address is set
    // in each round, in time for the answer that names the lobby. TakeEntry then has to add the
    // router's address to the internal one.
    ASSERT_TRUE(Until([&] {
        server->Do([](DevServer::World& world) {
            for (DevServer::Connection* const client : world.connections)
                client->reachedAddress = "10.255.255.1";
        });
        return user.UserState.Value() == UserState::Lobby_CreateRole;
    }));
    UserEnterMgr::SendCreateRoleMsg("Ann", 2, 1);
    ASSERT_TRUE(Until(InLobby));
    // Also waits until no request is pending, since the next step sends one.
    const auto comes = [&](RoomStates state) {
        return Until([&] { return RoomMgr::Instance().Is(state) && MayAsk(); });
    };
    RoomHelper::CreateNewRoom(RoomType::Match5V5);
    ASSERT_TRUE(comes(Teaming));
    // A function, because the current room can be another one after each step; its id is read anew
    // for each request.
    const auto room = [] { return RoomMgr::Instance().CurRoom(); };
    const std::int64_t team = room()->InstanceID();
    EXPECT_EQ(room()->RoomInfo->SummonerCount(), 1);
    RoomHelper::StartGame(team);
    ASSERT_TRUE(comes(Matching));
    ASSERT_TRUE(comes(ConfirmMatch));
    // Two teams of five. Only one client takes part, so the other nine come from the server.
    EXPECT_EQ(room()->RoomInfo->SummonerCount(), 10);
    RoomHelper::LadderConfirmEnter(room()->InstanceID());
    ASSERT_TRUE(comes(SelectHeroSelect));
    RoomHelper::SelectHero(room()->InstanceID(), 1006);
    EXPECT_TRUE(Until([] { return SummonerMgr::Instance().Player()->SummonerInfo->HeroId() == 1006; }));
    EXPECT_TRUE(Until(MayAsk));
    RoomHelper::ConfirmSelectHero(room()->InstanceID());
    EXPECT_TRUE(comes(SelectHeroReady));
    EXPECT_TRUE(Until([&] { return !user.BSToken.empty(); }));
    EXPECT_TRUE(Until([&] { return Logged("Battle login: step 2 of 2"); }))
        << "the battle server lets the player in";
    // This token lets its holder into the battle, so like the password it mustn't appear in the
    // log.
    EXPECT_FALSE(Logged(user.BSToken));
}

TEST_F(LoginThreadsTest, TheLobbyStoresThePlayersData) {
    ASSERT_TRUE(LogIn());
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    EXPECT_EQ(player->SummonerInfo->Name, "Ann");
    EXPECT_EQ(player->SummonerInfo->Level, user.Level.Value());
    EXPECT_EQ(SocietyMgr::Instance().Player()->Name(), "Ann");

    const TestListener onKept = [](int, bool success) { Say(success ? "kept" : "refused"); };
    const TestListener onRead = [](int, const std::string& steps) { Say(steps); };
    UserSaveMgr& saves = UserSaveMgr::Instance();
    saves.Load();
    saves.SetDataAsync(120, "1|2", onKept);
    EXPECT_TRUE(Until([] { return !said.empty(); }));
    EXPECT_EQ(Taken(), "kept ");
    // Clear drops the copy in memory and the next line the one on the device, so the data can only
    // come back from the lobby.
    saves.Clear();
    PrefsDataManager::DeleteData(player->InstanceID() + "_120_data");   // as if on another device
    saves.GetDataAsync(120, onRead);
    EXPECT_TRUE(Until([] { return !said.empty(); }));
    EXPECT_EQ(Taken(), "1|2 ");
}

TEST_F(LoginThreadsTest, TheListShowsEachServersStatus) {
    const auto status = [](const char* key) { return *ServerInfoManager::Instance().GameServerStatus(key); };
    EXPECT_TRUE(Until([&] { return status("1").WorkStatus == ServerStatus::Normal; })) << "the selected one";
    EXPECT_FALSE(status("1").HasRole());
    // Only the selected server has been asked so far, so the other is Unknown and not yet Closed.
    EXPECT_EQ(status("2").WorkStatus, ServerStatus::Unknown);
    ASSERT_TRUE(LogIn());

    LeaveForLogin();
    const auto ask = [](const char* uid) {
        Raise(UILogicEventDefine::UILogicEvent_QueryAllServerStatus, uid);
    };
    // A query for an account other than the one logged in is ignored; the log line is the proof.
    ask("somebody else");
    EXPECT_TRUE(Logged("Ignoring a server query for another account"));
    ask("ann");
    EXPECT_TRUE(
        Until([&] { return status("2").WorkStatus == ServerStatus::Closed && status("1").HasRole(); }));
    EXPECT_EQ(status("1").RoleInfo->RoleName, "Ann");
    // Server 1 was last seen running. Asking again has to replace that status and not repeat it.
    server = nullptr;
    Stay(11);
    ask("ann");   // looking again shows the new state
    EXPECT_TRUE(Until([&] { return status("1").WorkStatus == ServerStatus::Closed; }));
    EXPECT_FALSE(Secret());
}

TEST_F(LoginThreadsTest, ABadNetworkDoesntKeepPlayersOut) {
    using DevServer::NetworkTrouble;
    // The first five have one trouble each; the last combines four.
    static constexpr NetworkTrouble troubles[] = {
        {.split = 3}, {.delayMs = 300}, {.repeat = 1},

        {.lose = 5},  {.garble = 5},    {.lose = 11, .garble = 13, .split = 5, .delayMs = 50},
    };
    // Both conditions are needed, because the lobby scene stays open while the connection is lost.
    const auto getsIn = [this] {
        return Until([this] {
            Try();
            return InLobby() && Connected();
        });
    };
    // The first login to succeed creates the role, and later ones go straight to the lobby. Try
    // covers both, as it acts on the state it finds.
    for (const NetworkTrouble& trouble : troubles) {
        LeaveForLogin();
        server->Set(trouble);
        EXPECT_TRUE(getsIn()) << "trouble " << &trouble - troubles;
    }
    Stay(600);   // with the last of the troubles
    // At this moment the client may be reconnecting or back at the login, so it gets time to
    // return and to press buttons.
    EXPECT_TRUE(getsIn());
    EXPECT_FALSE(Secret());
}

TEST_F(LoginThreadsTest, PlayersReconnectAfterAServerRestart) {
    // The system gives connections higher ports, so none of another test takes these during the restart.
    options.loginPort = 10'000 + 2 * (getpid() % 10'000);
    options.lobbyPort = options.loginPort + 1;
    server = std::make_unique<DevServer::Server>(options);
    List();
    LeaveForLogin();
    ASSERT_TRUE(LogIn());
    server = nullptr;
    Stay(3);
    EXPECT_FALSE(Connected());
    server = std::make_unique<DevServer::Server>(options);
    // Asks the lobby itself, since a connection alone doesn't show that the player has entered
    // again.
    EXPECT_TRUE(Until([this] { return HasEntered(); }));
    EXPECT_TRUE(InLobby());
}

// Friends join by the fingerprint of the server's certificate.
TEST_F(LoginThreadsTest, PasswordsOnlyGoToTheServerWithThisFingerprint) {
    const DevServer::Certificate certificate = DevServer::MakeCertificate(folder / "certificate");
    server = std::make_unique<DevServer::Server>(options, certificate);
    std::atomic<bool> hasRequest = false;
    server->Do([&](DevServer::World& world) {
        // Returns false, so no answer is withheld; the function only notes that a request got
        // through.
        world.withholdsAnswer = [&](int, std::string_view) {
            hasRequest = true;
            return false;
        };
    });
    List();
    // Neither value fits the certificate, so the client has to break off before it sends a
    // request, and leave the start button usable.
    for (const char* const fingerprint : {"", "0123456789abcdef0123456789abcdef"}) {
        TransporterTCP::tls.fingerprint = fingerprint;
        LeaveForLogin();
        home->OnClickStartGame();
        EXPECT_TRUE(Until([] { return !said.empty(); }));
        EXPECT_EQ(Taken(), "Server.Unknown ");
        EXPECT_TRUE(home->StartInteractable.Value()) << "the player can't try again";
        EXPECT_FALSE(hasRequest) << fingerprint;
    }
    TransporterTCP::tls.fingerprint = DevServer::FingerprintOf(certificate);
    LeaveForLogin();
    EXPECT_TRUE(LogIn());
    EXPECT_TRUE(hasRequest);

    // This server has no certificate, while the client still expects the fingerprint set above. It
    // must refuse and not fall back to a connection without TLS.
    server = std::make_unique<DevServer::Server>(options);
    List();
    LeaveForLogin();
    home->OnClickStartGame();
    EXPECT_TRUE(Until([] { return !said.empty(); }));
    EXPECT_EQ(Taken(), "Server.Unknown ") << "it doesn't use TLS";
}

TEST_F(LoginThreadsTest, UnfinishedHandshakesDontKeepOthersOut) {
    using namespace std::literals;
    const DevServer::Certificate certificate = DevServer::MakeCertificate(folder / "certificate");
    server = std::make_unique<DevServer::Server>(options, certificate);
    const int port = server->LoginPort();
    // Three callers that never complete a TLS handshake: one stops after a few bytes, one sends
    // unsuitable ones, and one greets without TLS. They stay open while Ann logs in.
    const DevServer::Caller silent(port), broken(port), plain(port);
    silent.Send("\x16\3\1\2");
    // The text contains a zero byte, where a plain C string would end; the suffix keeps the rest.
    broken.Send("\x16\3\1\0\5hello"sv);
    plain.Send(DevServer::Greeting());
    Stay(1);   // until the server has answered
    EXPECT_NE(plain.ReceiveUntil(tlsRequired), "");
    List();
    TransporterTCP::tls.fingerprint = DevServer::FingerprintOf(certificate);
    LeaveForLogin();
    EXPECT_TRUE(LogIn());
}

TEST_F(LoginThreadsTest, BusyServersPutPlayersInAQueue) {
    options.queueRate = 3;
    options.queueAhead = 4;
    server = std::make_unique<DevServer::Server>(options);
    List();
    // The home login was shown before this server existed, so it has to be told about the new
    // list.
    home->OnSelectedServerRefresh();

    home->OnClickStartGame();
    EXPECT_TRUE(Until([] { return LineUp() == 1; }));
    EXPECT_EQ(user.order, 4);
    // Six seconds aren't enough for the four places ahead, so the player must still be in the
    // login.
    Stay(6);
    EXPECT_TRUE(user.IsInLogin());
    EXPECT_TRUE(Reaches(UserState::Lobby_CreateRole));
    EXPECT_EQ(LineUp(), 0);

    LeaveForLogin();
    // Replaces the lobby's answer to the next request for a place by code 2001, for which
    // LobbyGateAPI opens the same window with the other reason.
    server->Do([](DevServer::World& world) {
        world.scriptedAnswers = {{GameMsg::ELobbyMsgProto::Enqueue, R"({"code":2001})"}};
    });
    home->OnClickStartGame();
    EXPECT_TRUE(Until([] { return LineUp() == 2; }));
}

// The servers' refusals, and what the player reads then.
TEST_F(LoginThreadsTest, RefusalsShowTheirReason) {
    LoadTexts("en");
    namespace Id = GameMsg::ELobbyMsgProto;
    // Each row replaces the server's own answer to one request. Codes without a text of their own
    // show as a number, such as 7. In the frozen time, 180512 and 93000 are read from the right in
    // pairs of digits, which gives 2018-05-12 and 09:30, with no leading zero in the number.
    static constexpr struct {
        int id;
        const char *answer, *shownText;
    } refusals[] = {
        {Id::Enqueue, R"({"code":1050,"openTimeTips":"at eight"})", "at_eight "},
        {Id::Enqueue, R"({"code":7})", "7 "},
        {Id::GateQueryEntry, R"({"code":1003})", "User.NotExist "},
        {Id::GateQueryEntry, R"({"code":1023})", "1023 "},
        {Id::GateQueryEntry, R"({"code":1050,"openTimeTips":"at nine"})", "at_nine "},
        {Id::GateQueryEntry, R"({"code":1100})",
         "That_didn't_work._Please_check_your_account_and_password. "},

        {Id::EnterEnter, R"({"code":3001})", "Login.TokenError "},
        {Id::EnterEnter, R"({"code":1009,"frozenTime":{"ymd":180512,"hms":93000}})",

         "This_account_is_frozen_until_2018-05-12_09:30. "},
        {Id::EnterEnter, R"({"code":5})", "5 "},
    };
    for (const auto& [id, answer, shownText] : refusals) {
        LeaveForLogin();
        server->Do([&](DevServer::World& world) { world.scriptedAnswers = {{id, answer}}; });
        home->OnClickStartGame();
        EXPECT_TRUE(Until([] { return !said.empty(); })) << id << answer;
        EXPECT_EQ(Taken(), shownText);
        // Either the button works again, or a window is still open whose callback leads on.
        EXPECT_TRUE(home->StartInteractable.Value() || close)
            << "the player can't try again after " << answer;
        // A refusal also has to end the wait for an answer, or a timeout would be reported during
        // these seconds.
        Stay(12);
        EXPECT_EQ(Taken(), "") << answer;   // no message about a timeout
    }
}

TEST_F(LoginThreadsTest, PlayersWithAnotherVersionAreToldBeforeTheyEnter) {
    // Compared with the client's 8: 9 is newer, 7 is older, 8 is the same, and 0 counts as
    // unknown, so the last two give no warning.
    for (const auto& [revision, shownText] :
         {std::pair(9, "Version.OldGame "), {7, "Version.OldServer "}, {8, ""}, {0, ""}}) {
        options.revision = revision;
        server = std::make_unique<DevServer::Server>(options);
        List();
        LeaveForLogin();
        home->OnClickStartGame();
        // Ends at either outcome: a warning leaves its callback in close, and without one the
        // client goes on to the lobby.
        EXPECT_TRUE(Until([&] { return close || !user.IsInLogin(); }));
        EXPECT_EQ(Taken(), shownText);
        // The two have to agree: as long as the warning is open, the player must not have entered
        // yet.
        EXPECT_EQ(user.IsInLogin(), bool(close));
        if (close) std::exchange(close, nullptr)(true);
        // No round creates the role, so each one ends at its creation.
        EXPECT_TRUE(Reaches(UserState::Lobby_CreateRole));
    }
}

// The host bans them by a command, which changes the file that the server uses.
TEST_F(LoginThreadsTest, BannedPlayersHaveToLeaveAndReadUntilWhen) {
    LoadTexts("en");
    ASSERT_TRUE(LogIn());
    // Opens the database file a second time, beside the running server, which has to notice the
    // change by itself.
    DevServer::Database file(options.database);
    DevServer::Accounts accounts(file);
    const DevServer::Role ann = accounts.RoleOf("ann");
    accounts.Ban(ann, DateTime(2026, 12, 24, 18, 30).Stamp());
    // In the first round the player is sent out of the lobby; in the second, the login begun at
    // the end of the first round is refused.
    for (int login = 0; login < 2; ++login) {
        EXPECT_TRUE(Until([] { return bool(close); }));
        EXPECT_EQ(Taken(), "This_account_is_frozen_until_2026-12-24_18:30. ");
        EXPECT_FALSE(HasEntered());
        std::exchange(close, nullptr)(true);
        LeaveForLogin();
        home->OnClickStartGame();
    }
    ASSERT_TRUE(accounts.Unban(ann));
    // Drops the attempt that the loop's last round began, so that the next one starts after the
    // ban is lifted.
    LeaveForLogin();
    home->OnClickStartGame();
    EXPECT_TRUE(Until(InLobby));
}

// Somebody else knows the old password, so the host sets a new one.
TEST_F(LoginThreadsTest, ANewPasswordSendsAwayWhoLoggedInWithTheOldOne) {
    ASSERT_TRUE(LogIn());
    DevServer::Database file(options.database);
    ASSERT_TRUE(DevServer::Accounts(file).SetPassword("ann", "new-password"));
    EXPECT_TRUE(Until([] { return bool(close); }));
    EXPECT_EQ(Taken(), "Login.TokenError ");
    // From here on the platform gives the new password, as if the player had typed it in.
    Ann::password = "new-password";
    LeaveForLogin();
    home->OnClickStartGame();
    EXPECT_TRUE(Until(InLobby));
    // The new login must not be sent away as well, so the connection has to last for a few
    // seconds.
    Stay(3);
    EXPECT_TRUE(Connected());
}

// The platform's errors; then the player tries again.
TEST_F(LoginThreadsTest, AFailedPlatformLoginCanBeRetried) {
    LoadTexts("en");
    std::function<void(bool)> answer;
    // Unlike the fixture's player, this one leaves the spaces in the text and keeps the callback
    // of each window, whatever its type.
    GameUI::Window::player = [&](const WindowConfirmStruct& window) {
        Say(window.content);
        answer = window.okCallback;
    };
    // Code -6 shows the platform's own message; an unknown code such as 99 gets the same general
    // text as -1.
    static constexpr struct {
        const char *result, *shownText;
    } results[] = {
        {R"({"code": -1})", "The login failed. Please try again. "},
        {R"({"code": -5})", "The app that you log in with isn't installed. "},
        {R"({"code": -6, "sdkMsg": "No coins"})", "No coins "},
        {R"({"code": 99})", "The login failed. Please try again. "},
    };
    for (const auto& [result, shownText] : results) {
        Ann::result = result;
        Raise(LobbyEvent::LOBBY_LOGIN_CALL);
        Frame();
        EXPECT_EQ(Taken(), shownText);
        EXPECT_FALSE(home->LoggedIn.Value());
    }
    Ann::result = R"({"code": 0})";
    // Confirms the window of the last failure, which has to start the platform's login again, now
    // with a result that succeeds.
    answer(true);
    Frame();
    EXPECT_TRUE(home->LoggedIn.Value());
}

TEST_F(LoginThreadsTest, AKickLeadsBackToTheLogin) {
    ASSERT_TRUE(LogIn());
    server->Do([](DevServer::World& world) {
        for (DevServer::Connection* const connection : world.connections) connection->Kick("duplicate");
    });
    EXPECT_TRUE(Until([] { return bool(close); }));
    EXPECT_EQ(Taken(), "Server.BeKicked ");
    // While the window is open the client must not reconnect by itself, even after a minute.
    Stay(60);
    EXPECT_FALSE(Connected());
    // Only the player's confirmation leads from the lobby back to the login.
    std::exchange(close, nullptr)(true);
    EXPECT_FALSE(InLobby());
    EXPECT_TRUE(user.IsInLogin());
}
}   // namespace
