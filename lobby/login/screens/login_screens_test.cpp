#include "base/lobby_timer_format.h"
#include "base/log.h"
#include "base/system_time.h"
#include "core/app/game_app.h"
#include "core/app/port.h"
#include "core/app/scene_businesses.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/frame.h"
#include "core/panels/panel_classes.h"
#include "core/panels/panel_stage.h"
#include "core/panels/panels.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/settings_module.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/input/ui_input_field.h"
#include "core/ui/test_stage.h"
#include "devserver/server.h"
#include "engine/render/picture_screen.h"
#include "engine/text/localization.h"
#include "lobby/loading/loading_panels.h"
#include "lobby/login/login_module.h"
#include "lobby/login/messages.h"
#include "lobby/login/screens/lobby_create_role_panel.h"
#include "lobby/login/screens/login_screens.h"
#include "lobby/login/user_enter_mgr.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/packages/test_folder.h"
#include "net/net_manager.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device_module.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/offical_user_sdk.h"
#include "platform/sdk/sdk_module.h"
#include <gtest/gtest.h>
#include <thread>

namespace {
// A player with a finger and a keyboard, before the client as it is delivered and a small server. With
// SHOW=folder he takes pictures; SIZE=1560x720 and TEXTS=zh say of what.
class LoginScreensThreadsTest : public testing::Test, protected GameUI::TestStage {
protected:
    static Vector2 Size() {
        Vector2 size{1280, 720};
        if (const char* const wanted = std::getenv("SIZE")) std::sscanf(wanted, "%fx%f", &size.x, &size.y);
        return size;
    }
    LoginScreensThreadsTest() : TestStage(Size()) {
        const char* const language = std::getenv("TEXTS");
        LoadTexts(language ? language : "en");
        FileManager::SetFolders({AssetFolder(), folder / "data", folder / "cache", folder / "lib"});
        PrefsDataManager::Open(folder / "settings");
        WwiseController::Instance().InitWwise(false);
        RegisterFrameClasses();
        RegisterPanels();
        RegisterSettings();
        RegisterDevice();
        RegisterSDK();
        RegisterNet();
        RegisterLogin();
        RegisterLoginScreens();
        RegisterLoading();
        SceneObject::Create("GameApp").Add<GameApp>();
        Until([] { return SceneUniverseMgr::Instance().FocusScene(); });
        AnySDK::Instance().Features().UserSDK = std::make_unique<OfficalUserSDK>();
        PugiXmlParser xml;
        xml.Load(Format(R"(<Servers><Server Id="1" Name="Sunrise Bay" Domain="127.0.0.1" Port="{0}"/>)"
                        R"(<Server Id="2" Name="Old Harbour" Domain="localhost" Port="{0}"/>)"
                        R"(<Server Id="3" Name="Closed Gate" Domain="127.0.0.1" Port="1"/></Servers>)",
                        server.LoginPort()));
        ServerInfoManager::Instance().LoadGameServers(xml.FirstNode().FirstNode());
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Login);
        Wait(10);
    }
    void TearDown() override {
        engine.Quit();
        ResetSingletons();
        AnyPort::CloseAll();
        UniverseClasses::ForgetAll();
        PanelClasses::ForgetAll();
        GameMsg::Receivers::Clear();
        IFS_Uninit();
    }

    void Wait(int frames) {
        while (frames-- > 0) {
            time.Pass(20);
            GameApp::Instance().SetTargetFrameRate(100'000);
            engine.Frame(0.02f);
        }
    }
    template <class Condition> bool Until(Condition condition) {
        for (int i = 0; i < 3000; ++i) {
            if (condition()) return true;
            Wait(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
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
    bool Visible(const std::string& panel, std::string_view control) {
        SceneObject* const object = In(panel, control);
        return object && object->Get<GameUI::UIComponent>()->Visiable();
    }
    void Press(const std::string& panel, std::string_view control) {
        SceneObject* const object = In(panel, control);
        ASSERT_TRUE(Visible(panel, control)) << panel << " " << control;
        finger.Tap(MiddleOf(*object->Get<GameUI::UIComponent>()));
        Wait(4);
    }
    // The middle of the text on the screen that says this.
    Vector2 Middle(std::string_view text) {
        for (auto* const control : engine.Root().GetAllBelow<GameUI::UIText>())
            if (control->Visiable() && control->text() == text) return MiddleOf(*control);
        throw std::invalid_argument("nothing says " + std::string(text));
    }
    static Vector2 MiddleOf(const GameUI::UIComponent& control) {
        const auto corners = control.rectTransform().WorldCorners();
        return UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY();
    }
    void Type(const std::string& panel, std::string_view field, std::string_view text) {
        Press(panel, field);
        for (const KeyPress& key : {KeyPress{.key = "a", .control = true}, KeyPress{.key = "backspace"}}) {
            engine.Input().PostKey(key, true);
            engine.Input().PostKey(key, false);
        }
        engine.Input().PostText(text);
        Wait(3);
    }
    std::string Text(const std::string& panel, std::string_view control) {
        SceneObject* const object = In(panel, control);
        return object && object->Get<GameUI::UIText>() ? object->Get<GameUI::UIText>()->text() : "";
    }
    void Picture(const std::string& name) {
        const char* const to = std::getenv("SHOW");
        if (!to) return;
        Wait(30);
        PictureScreen screen(device.ScreenSize());
        Wait(2);
        EXPECT_TRUE(screen.Save(std::string(to) + "/" + name + ".png"));
    }
    std::string Story() const {
        std::string story;
        for (const std::string& line : log.Lines()) story += '\n' + line;
        return story;
    }

    const LogCapture log;
    FakeTime time{1'790'000'000'000};
    const TestFolder folder{"screens"};
    DevServer::Server server{{.database = folder / "database"}};
};

TEST_F(LoginScreensThreadsTest, ANewPlayerGoesTheWholeRoad) {
    const std::string account = "WinMoniSDKPanel", home = "LobbyHomePanel", role = "LobbyCreateRolePanel",
                      servers = "LoginSelectServerPanel";
    ASSERT_TRUE(Until([&] { return Shown("WinMoniSDKPanel"); })) << Story();
    Picture("1 log in");
    Press(account, "btnGoRegedit");
    Type(account, "inputRegAccount", "ann");
    Type(account, "inputRegPassword", "secret1");
    Type(account, "inputRegCPassword", "secret1");
    Picture("2 new account");
    Press(account, "btmRegedit");
    ASSERT_TRUE(Until([&] { return Visible(home, "btnStartGame"); })) << Story();
    EXPECT_EQ(Text(account, "UserTxt"), LocalText("WinMoniSDK.Hello") + "ann");
    Picture("3 home");
    Press(home, "btnOpenList");
    Wait(50);
    Picture("4 servers");
    finger.Tap(Middle("Old Harbour"));
    Wait(4);
    EXPECT_FALSE(Shown("LoginSelectServerPanel"));
    EXPECT_EQ(Text(home, "txtServerName"), "Old Harbour");

    Press(home, "btnStartGame");
    ASSERT_TRUE(Until([&] { return Shown("LobbyCreateRolePanel"); })) << Story();
    EXPECT_FALSE(Shown("LobbyHomePanel"));
    Picture("5 role");
    Press(role, "HeadBtn");
    Wait(20);
    Picture("6 heads");
    finger.Tap(MiddleOf(*In(role, "Content")->Get<GameUI::UIList>()->GetListItemAtIndex(4)));
    Wait(4);
    Press(role, "BGBtn");
    Wait(20);
    Press(role, "Female");
    Type(role, "InputFieldAccount", "Ann O");
    Picture("7 chosen");
    Press(role, "Enter");   // no blanks in names
    Picture("8 wrong name");
    Press("WindowConfirmPanel", "AlertButton");
    Type(role, "InputFieldAccount", "Ann");
    Press(role, "Enter");
    ASSERT_TRUE(Until(InLobby)) << Story();
    const UserInfoManager& user = UserInfoManager::Instance();
    EXPECT_EQ(user.Name.Value(), "Ann");
    EXPECT_EQ(user.LookFace.Value(), 5);
    Picture("9 lobby");

    NetManager::Instance().DisposeAllRemote();
    UserEnterMgr::BackReLogin();   // where his account and his role are known
    ASSERT_TRUE(Until([&] { return Visible(home, "btnOpenList"); })) << Story();
    EXPECT_FALSE(Visible(account, "comAccountPanel"));
    Press(home, "btnOpenList");
    ASSERT_TRUE(Until([&] { return Text(servers, "txtName") == "Ann"; })) << Story();
    Picture("10 servers with a role");
    Press(servers, "btnBack");
    Press(home, "btnStartGame");
    EXPECT_TRUE(Until(InLobby)) << Story();
    EXPECT_EQ(Story().find("secret1"), std::string::npos);
}

TEST_F(LoginScreensThreadsTest, AccountsAreCheckedBeforeTheyAreSent) {
    const std::string account = "WinMoniSDKPanel";
    std::string hint;
    GameUI::Window::reader = [&](const std::string& told) { hint = told; };
    ASSERT_TRUE(Until([&] { return Visible(account, "btnEnter"); })) << Story();
    Press(account, "btnEnter");
    EXPECT_EQ(hint, "Login.UserRequired");
    Type(account, "inputLoginAccount", "ann");
    Press(account, "btnEnter");
    EXPECT_EQ(hint, "Login.PswRequired");

    Press(account, "btnGoRegedit");
    const struct {
        const char *account, *password, *again, *told;
    } cases[] = {
        {"", "a", "a", "Login.UserRequired"},
        {"ann", "a", "", "Login.PswRequired"},
        {"ann", "a", "b", "Login.PswRepeatDiff"},
        {"an n", "a", "a", "Login.UserCharacterDiff"},
        {"ann@example.museum", "a", "a", "Login.UserCharacterDiff"},
        {"ann@example.com", "a!", "a!", "Login.PswCharacterDiff"},
    };
    for (const auto& [name, password, again, told] : cases) {
        Type(account, "inputRegAccount", name);
        Type(account, "inputRegPassword", password);
        Type(account, "inputRegCPassword", again);
        Press(account, "btmRegedit");
        EXPECT_EQ(hint, told) << name;
    }
    Press(account, "InfoToggle");   // he doesn't agree
    hint.clear();
    Press(account, "btmRegedit");
    EXPECT_EQ(hint, "");
    EXPECT_TRUE(IsNullOrEmpty(AnySDK::Instance().GetUid()));
    GameUI::Window::reader = nullptr;
}

TEST_F(LoginScreensThreadsTest, AWrongPasswordIsToldAndCorrected) {
    const std::string account = "WinMoniSDKPanel", home = "LobbyHomePanel", window = "WindowConfirmPanel";
    server.Do([](DevServer::World& world) { world.accounts.Register("ann", "right"); });
    const auto logIn = [&](const char* password) {
        ASSERT_TRUE(Until([&] { return Visible(account, "btnEnter"); })) << Story();
        Type(account, "inputLoginAccount", "ann");
        Type(account, "inputLoginPassword", password);
        Press(account, "btnEnter");
        ASSERT_TRUE(Until([&] { return Visible(home, "btnStartGame"); })) << Story();
        Press(home, "btnStartGame");
    };
    logIn("wrong");
    ASSERT_TRUE(Until([&] { return Shown("WindowConfirmPanel"); })) << Story();
    Picture("wrong password");
    Press(window, "OkButton");   // once more
    logIn("right");
    EXPECT_TRUE(Until([&] { return Shown("LobbyCreateRolePanel"); })) << Story();

    Raise(UILogicEventDefine::UILogicEvent_Return_LoginScene);   // the role was refused
    ASSERT_TRUE(Until([&] { return Visible(home, "btnStartGame"); })) << Story();
    Press(account, "btnTopOpen");
    Picture("account menu");
    EXPECT_FALSE(Shown("LobbyCreateRolePanel"));
    Press(account, "LogoutBtn");
    EXPECT_TRUE(Visible(account, "btnEnter"));
    EXPECT_TRUE(IsNullOrEmpty(AnySDK::Instance().GetUid()));
}

TEST_F(LoginScreensThreadsTest, NamesHaveOnlyWhatNamesHave) {
    const auto wrong = [](const char* name) {
        return LobbyCreateRolePanel::WordsOf(LobbyCreateRolePanel::WrongParts(name));
    };
    EXPECT_EQ(wrong("Zoë_|你好★"), "");
    EXPECT_EQ(wrong("a b!c"), " 、!");
    EXPECT_EQ(wrong("!?.,"), "!、?、.、...");
}

// Place 30, two seconds for each player.
TEST(WindowLineUpPanel, CountsDownToThePlayersTurn) {
    GameUI::PanelStage stage;
    RegisterLoginScreens();
    LobbyTimerFormat::Init({.text = [](const std::string& key) { return LocalText(key); }});
    UserInfoManager& user = UserInfoManager::Instance();
    user.order = 30;
    user.rate = 2;
    stage.Open("WindowLineUpPanel", {{"OpenType", 1}});
    const auto says = [&] {
        return stage.Find<GameUI::UIText>("text2").text() + "; " + stage.Find<GameUI::UIText>("text3").text();
    };
    EXPECT_EQ(says(), "Your place: 30; About 1 min");
    stage.Seconds(3);
    EXPECT_EQ(says(), "Your place: 29; About 1 min");
    stage.Seconds(2);
    EXPECT_EQ(says(), "Your place: 28; About 1 min");
    if (const char* const to = std::getenv("SHOW")) stage.Draw(std::string(to) + "/queue.png");
    user.order = 2000;
    Raise(UILogicEventDefine::UILogicEvent_Login_Order_Refresh);
    stage.Seconds(1);
    EXPECT_EQ(says(), "Your place: 2000; About 1h 6min");
    stage.Tap("OKButton");
    EXPECT_FALSE(stage.panels.IsShow("WindowLineUpPanel"));
    LobbyTimerFormat::Init({});
}
}   // namespace
