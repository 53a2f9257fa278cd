/*
 * Plays through the login screens as a player would: registering, logging in, choosing a server
 * and creating a role, along with the ways in which these fail or are given up. Controls are
 * pressed, filled in and read by the names of their panel and control. Answers take time, so the
 * tests wait for an effect with Await or Until before they go on. Through server.Do they prepare
 * or inspect the server's accounts, and server.Set makes its answers slow. The last two tests need
 * no server: one checks names directly, the other puts a single panel on a stage.
 */
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "devserver/connection.h"
#include "lobby/lobby_module.h"
#include "lobby/login/events.h"
#include "lobby/login/screens/lobby_create_role_panel.h"
#include "lobby/login/screens/window_line_up_panel.h"
#include "lobby/profile/user_name.h"
#include "lobby/road_test.h"
#include "platform/sdk/events.h"

using namespace GameUI;

namespace {
class LoginScreensThreadsTest : public RoadTest {};

// One long path in which each step builds on the state left by the one before: a new account, a
// server, a role, the lobby, and then a second login with all of these known.
TEST_F(LoginScreensThreadsTest, ANewPlayerRegistersAndCreatesARole) {
    const std::string account = "WinMoniSDKPanel", home = "LobbyHomePanel", role = "LobbyCreateRolePanel",
                      servers = "LoginSelectServerPanel";
    Await("WinMoniSDKPanel");
    Picture("1 log in");
    Press(account, "btnGoRegedit");
    Type(account, "inputRegAccount", "ann");
    Type(account, "inputRegPassword", "secret1");
    Type(account, "inputRegCPassword", "secret1");
    Press(account, "TermsBtn");
    Picture("2 terms of use");
    Press("WindowConfirmPanel", "AlertButton");
    Press(account, "InfoToggle");   // agrees to the terms
    Picture("2 new account");
    Press(account, "btmRegedit");
    Await(home, "btnOpenList");
    // Registering also logs the player in, without a separate login.
    EXPECT_EQ(Text(account, "UserTxt"), LocalText("WinMoniSDK.Hello") + "ann");
    Picture("3 home");
    Press(home, "btnOpenList");
    Picture("4 servers");
    PressText("Old Harbour");
    // Choosing a server closes the list by itself.
    EXPECT_FALSE(Shown("LoginSelectServerPanel"));
    EXPECT_EQ(Text(home, "txtServerName"), "Old Harbour");

    Press(home, "btnStartGame");
    Await("LobbyCreateRolePanel");
    EXPECT_FALSE(Shown("LobbyHomePanel"));
    Picture("5 role");
    const auto isOffered = [&](const std::vector<std::string>& names) {
        // An offered name may have something in front of the listed word, so only its end is
        // compared.
        const std::string name = In(role, "InputFieldAccount")->Get<UIInputField>()->Text();
        return std::ranges::any_of(names, [&](const auto& key) { return name.ends_with(LocalText(key)); });
    };
    const NameData& names = UserNameDataMgr::Instance().GetNameData();
    // The panel starts with "Male". Nobody has touched the name yet, so pressing "Female" below
    // must replace it with one from the other list.
    EXPECT_TRUE(isOffered(names.tMingMan));
    auto& heads = *In(role, "Content")->Get<UIList>();
    Press(role, "Female");
    EXPECT_TRUE(isOffered(names.tMingWoman));
    EXPECT_EQ(heads.SelectedIndex(), 4);   // for a woman
    // From here on, the portrait no longer follows the sex. Row 2 is chosen, and the two changes
    // of sex below must not move the selection.
    Press(role, "HeadBtn");
    Picture("6 heads");
    PressRow(role, "Content", 2);
    Press(role, "BGBtn");
    Press(role, "Male");   // the player's own choice stays
    Press(role, "Female");
    Type(role, "InputFieldAccount", "Ann O");
    Picture("7 chosen");
    Press(role, "Enter");   // blanks aren't allowed in names
    Picture("8 wrong name");
    Press("WindowConfirmPanel", "AlertButton");
    Type(role, "InputFieldAccount", "Ann");
    Press(role, "Enter");
    ASSERT_TRUE(Until(InLobby));
    const UserInfoManager& user = UserInfoManager::Instance();
    EXPECT_EQ(user.Name.Value(), "Ann");
    // Portrait 3 is the one in row 2. Had the portrait still followed the sex, it would be the one
    // in row 4, as above.
    EXPECT_EQ(user.LookFace.Value(), 3);
    Picture("9 lobby");

    // Ends the connections, so that the second login starts from the beginning.
    NetManager::Instance().DisposeAllRemote();
    UserEnterMgr::BackReLogin();   // the account and the role are known now
    Await(home, "btnOpenList");
    EXPECT_FALSE(Visible(account, "comAccountPanel"));
    Press(home, "btnOpenList");
    // The list of servers now names the role that was created.
    ASSERT_TRUE(Until([&] { return Text(servers, "txtName") == "Ann"; }));
    Picture("10 servers with a role");
    Press(servers, "btnBack");
    Press(home, "btnStartGame");
    EXPECT_TRUE(Until(InLobby));
    // The password was typed and sent on the way here, but it must not turn up in the log.
    EXPECT_FALSE(Logged("secret1"));
}

// Otherwise, the client would go on connecting to the lobby, and the offline match would end once it answers.
TEST_F(LoginScreensThreadsTest, PlayingOfflineGivesUpTheLobby) {
    server.Do([](DevServer::World& world) {
        world.accounts.Register("ann", "secret1");
        world.lobbyPort = 1;   // closed
    });
    LogIn("ann");
    Press("WindowConfirmPanel", "CancelButton");
    // Makes sure that there is a connection to give up. Otherwise, the last check would pass even
    // if none had ever been started.
    EXPECT_TRUE(NetManager::Instance().GetRemote(RemoteType::LOBBY));
    Press("OfflinePlayPanel", "MatchButton");
    EXPECT_FALSE(NetManager::Instance().GetRemote(RemoteType::LOBBY));
}

TEST_F(LoginScreensThreadsTest, AccountsAreCheckedBeforeTheyAreSent) {
    const std::string account = "WinMoniSDKPanel";
    std::string hint;
    // Catches the hints as text, so that each can be compared with its key.
    GameUI::Window::reader = [&](const std::string& text) { hint = text; };
    Press(account, "btnEnter");
    EXPECT_EQ(hint, "Login.UserRequired");
    Type(account, "inputLoginAccount", "ann");
    Press(account, "btnEnter");
    EXPECT_EQ(hint, "Login.PswRequired");
    const auto hasFocus = [&](const char* field) { return In(account, field)->Get<UIInputField>()->Focus; };
    EXPECT_TRUE(Until([&] { return hasFocus("inputLoginPassword"); }));   // ready to be typed

    Press(account, "btnGoRegedit");
    Press(account, "InfoToggle");
    // Each row holds what is typed into the three fields, the hint it must cause and the field
    // that must get the focus. The last name passes, as its hint is about the password, while the
    // same name with the longer ending is refused.
    const struct {
        const char *account, *password, *again, *shownHint, *wrongField;
    } cases[] = {
        {"", "a", "a", "Login.UserRequired", "inputRegAccount"},
        {"ann", "a", "", "Login.PswRequired", "inputRegCPassword"},
        {"ann", "a", "b", "Login.PswRepeatDiff", "inputRegCPassword"},
        {"an n", "a", "a", "Login.UserCharacterDiff", "inputRegAccount"},
        {"ann@example.museum", "a", "a", "Login.UserCharacterDiff", "inputRegAccount"},
        {"ann@example.com", "a!", "a!", "Login.PswCharacterDiff", "inputRegPassword"},
    };
    for (const auto& [name, password, again, shownHint, wrongField] : cases) {
        Type(account, "inputRegAccount", name);
        Type(account, "inputRegPassword", password);
        Type(account, "inputRegCPassword", again);
        Press(account, "btmRegedit");
        EXPECT_EQ(hint, shownHint) << name;
        EXPECT_TRUE(Until([&] { return hasFocus(wrongField); })) << name;   // to be corrected
    }
    Press(account, "InfoToggle");   // withdraws the agreement
    // Cleared first, or the hint of the last case would still be there. Without the agreement, the
    // press must cause neither a hint nor an account.
    hint.clear();
    PressAnyway(account, "btmRegedit");
    EXPECT_EQ(hint, "");
    EXPECT_TRUE(IsNullOrEmpty(AnySDK::Instance().GetUid()));
    // The reader refers to the local variable hint, so it must not outlive this test.
    GameUI::Window::reader = nullptr;
}

// The device may only find the saved password while the player is typing.
TEST_F(LoginScreensThreadsTest, ALateSavedPasswordDoesntInterruptTyping) {
    const std::string account = "WinMoniSDKPanel", home = "LobbyHomePanel";
    Await(account, "btnEnter");
    AnySDK::Instance().SaveUid("ann");
    Press(account, "btnGoRegedit");
    Press(account, "btnReturn");
    // Saved only after the login form is open again, so that the news of it comes late.
    AnySDK::Instance().SaveSid("secret1");
    Type(account, "inputLoginPassword", "sec");
    Raise(LobbyEvent::SDK_PASSWORD_KNOWN);
    // Nothing is supposed to happen, so there is no condition to wait for, just some time in which
    // a wrong reaction would show.
    Wait(4);
    EXPECT_TRUE(Visible(account, "btnEnter"));
    EXPECT_EQ(In(account, "inputLoginPassword")->Get<UIInputField>()->Text(), "sec");
    // With the field empty again, the same event does log the player in with the saved password.
    Type(account, "inputLoginPassword", "");
    Raise(LobbyEvent::SDK_PASSWORD_KNOWN);
    EXPECT_TRUE(Until([&] { return Visible(home, "btnOpenList"); }));
    EXPECT_FALSE(Visible(account, "btnEnter"));
}

TEST_F(LoginScreensThreadsTest, ErrorsAreShownImmediately) {
    const std::string account = "WinMoniSDKPanel", home = "LobbyHomePanel", window = "WindowConfirmPanel";
    // The server knows one account, so the test can cause two different errors: a wrong password
    // for "ann" and an unknown name, "bob".
    server.Do([](DevServer::World& world) { world.accounts.Register("ann", "right"); });
    const auto key = [&](const char* name) {
        // A key counts as pressed and released, which are two events. The wait lets the screens
        // react to them.
        engine.Input().PostKey({name}, true);
        engine.Input().PostKey({name}, false);
        Wait(4);
    };
    const auto agree = [&] {
        Wait(40);   // time to read it
        key("return");
    };
    const auto expectError = [&](const char* text) {
        Await("WindowConfirmPanel");
        EXPECT_EQ(Text(window, "ContentText"), LocalText(text));
        // A refused login must not leave the name of an account behind.
        EXPECT_EQ(Text(account, "UserTxt"), "Not logged in");
        Picture(text);
        agree();
        ASSERT_FALSE(Shown("WindowConfirmPanel"));
    };
    // All by keyboard.
    const auto logIn = [&](const char* name, const char* password) {
        // The password isn't typed into a named field. The tab key has to move the focus there,
        // and return has to submit the form.
        key("tab");
        Type(account, "inputLoginAccount", name);
        key("tab");
        engine.Input().PostText(password);
        key("return");
    };
    Await(account, "btnEnter");
    logIn("ann", "wrong");
    expectError("LoginSDK.ServerSDKFailed");
    logIn("bob", "right");
    expectError("User.NotExist");

    Press(account, "btnGoRegedit");
    Type(account, "inputRegAccount", "ann");
    Type(account, "inputRegPassword", "mine");
    Type(account, "inputRegCPassword", "mine");
    Press(account, "InfoToggle");
    // Return must work in the registration form too, without a press of its button.
    key("return");
    expectError("3007");   // the name is taken

    // After closing the window, the player can reopen it with the start button.
    key("escape");
    EXPECT_FALSE(Visible(account, "btnEnter"));
    Picture("closed");
    Press(home, "btnStartGame");
    ASSERT_TRUE(Visible(account, "btnEnter"));
    logIn("ann", "right");
    Await(home, "btnOpenList");
    // The start button isn't pressed here, so the return key alone has to lead on to the role.
    agree();
    EXPECT_TRUE(Until([&] { return Shown("LobbyCreateRolePanel"); }));

    // The same event as from the back button of the role panel, raised directly.
    Raise(UILogicEventDefine::UILogicEvent_Return_LoginScene);   // the role was refused
    Await(home, "btnOpenList");
    Press(account, "btnTopOpen");
    Picture("account menu");
    EXPECT_FALSE(Shown("LobbyCreateRolePanel"));
    // After a wrong password for another account, the player stays logged in.
    Press(account, "SwitchBtn");
    logIn("bob", "wrong");
    Await("WindowConfirmPanel");
    agree();
    // Both values must be the old ones. If the failed attempt had overwritten either, the next
    // start would use a mixed or wrong login.
    EXPECT_EQ(*AnySDK::Instance().GetUid(), "ann");
    EXPECT_EQ(*AnySDK::Instance().GetSid(), "right");
    key("escape");
    Press(account, "btnTopOpen");
    // The first escape above closes the login form; this one closes the menu, and its logout
    // button has to go with it.
    key("escape");   // closes the menu
    EXPECT_FALSE(Visible(account, "LogoutBtn"));
    Press(account, "btnTopOpen");
    Press(account, "LogoutBtn");
    EXPECT_TRUE(Visible(account, "btnEnter"));
    EXPECT_TRUE(IsNullOrEmpty(AnySDK::Instance().GetUid()));
    EXPECT_EQ(Text(account, "UserTxt"), LocalText("Msg_Nobody"));
    key("escape");
    EXPECT_FALSE(Visible(home, "btnOpenList")) << "only players who are logged in choose a server";

    Press(account, "btnTopOpen");   // without an account, there is no menu
    logIn("ann", "right");
    Await(home, "btnOpenList");
    // Replaces the saved password with one that the server will refuse at the next start.
    AnySDK::Instance().SaveSid("old");   // the password has changed since
    // Both keys answer the message, but escape just dismisses it, while return leads to the login
    // form for a new password.
    for (const char* const answer : {"escape", "return"}) {
        Press(home, "btnStartGame");
        Await("WindowConfirmPanel");
        Wait(40);   // time to read it
        key(answer);
        EXPECT_EQ(Visible(account, "btnEnter"), answer == std::string("return"));
    }
}

// The player reads that there is no response, and goes on.
TEST_F(LoginScreensThreadsTest, RetriesOnASlowServerTakeEffectOnce) {
    const std::string account = "WinMoniSDKPanel", home = "LobbyHomePanel", role = "LobbyCreateRolePanel";
    server.Do([](DevServer::World& world) { world.accounts.Register("ann", "secret1"); });
    Press(account, "btnGoRegedit");
    Press(account, "InfoToggle");
    for (const char* const name : {"ann", "bob"}) {   // the first one is taken
        Type(account, "inputRegAccount", name);
        Type(account, "inputRegPassword", "secret1");
        Type(account, "inputRegCPassword", "secret1");
        Press(account, "btmRegedit");
        if (name == std::string("bob")) break;
        Press("WindowConfirmPanel", "AlertButton");
        // Set after the refusal of "ann", so the delay affects the registration of "bob".
        server.Set({.delayMs = 8000});
    }
    Rest(2);
    // The loading panel must appear while the answer is awaited, and then close by itself, so that
    // the player can go back.
    EXPECT_TRUE(Shown("LoadingPanel"));
    Rest(3);
    EXPECT_FALSE(Shown("LoadingPanel"));
    ASSERT_TRUE(Until([&] {   // once the loading panel has faded
        Press(account, "btnBack");
        return !Visible(account, "btnBack");
    }));
    server.Set({});
    // The player has left the form, yet the request was sent: the server still creates the
    // account.
    ASSERT_TRUE(Until([&] {
        bool isKnown = false;
        server.Do([&](DevServer::World& world) { isKnown = bool(world.accounts.PasswordOf("bob")); });
        return isKnown;
    }));
    // Time for the late answer to arrive. It must not log in a player who has gone back in the
    // meantime.
    Rest(10);
    EXPECT_EQ(Text(account, "UserTxt"), LocalText("Msg_Nobody"));

    // The account exists by now, so the normal login with it has to work.
    Press(home, "btnStartGame");
    Type(account, "inputLoginAccount", "bob");
    Type(account, "inputLoginPassword", "secret1");
    Press(account, "btnEnter");
    Await(home, "btnOpenList");
    Press(home, "btnStartGame");
    Await("LobbyCreateRolePanel");
    // The delay is long enough for a second attempt under another name before the first is
    // answered.
    server.Set({.delayMs = 12'000});
    for (const char* const name : {"Bob", "Bobby"}) {
        Type(role, "InputFieldAccount", name);
        Press(role, "Enter");
        Rest(5);
    }
    server.Set({});
    ASSERT_TRUE(Until(InLobby));
    // A late refusal of the second attempt would show a window, so there is some time for it
    // before the check.
    Wait(100);
    EXPECT_FALSE(Shown("WindowConfirmPanel"));
    // The first name counts, and the retry has neither renamed the role nor made another one.
    EXPECT_EQ(UserInfoManager::Instance().Name.Value(), "Bob");
}

// The player goes back, or logs in elsewhere.
TEST_F(LoginScreensThreadsTest, TheCreationOfARoleCanEndWithoutOne) {
    const std::string account = "WinMoniSDKPanel", home = "LobbyHomePanel", role = "LobbyCreateRolePanel";
    server.Do([](DevServer::World& world) { world.accounts.Register("ann", "secret1"); });
    Type(account, "inputLoginAccount", "ann");
    Type(account, "inputLoginPassword", "secret1");
    Press(account, "btnEnter");
    // Both ways must end alike: on the home screen, with the list of servers and without a lobby
    // connection. The second round starts where the first one ends, so one login is enough for
    // both.
    for (const bool isKicked : {false, true}) {
        Await(home, "btnOpenList");
        Press(home, "btnStartGame");
        Await(role, "BackButton");
        if (isKicked) {
            server.Do([](DevServer::World& world) {
                // Kicks every connection, as the test doesn't need to know which one belongs to
                // the lobby.
                for (DevServer::Connection* const connection : world.connections)
                    connection->Kick("duplicate");
            });
            Press("WindowConfirmPanel", "AlertButton");
        } else {
            Press(role, "BackButton");
        }
        EXPECT_TRUE(Until([&] { return !Shown("LobbyCreateRolePanel") && Visible(home, "btnOpenList"); }));
        EXPECT_FALSE(NetManager::Instance().GetRemote(RemoteType::LOBBY));
    }
}

TEST_F(LoginScreensThreadsTest, InvalidCharactersInNamesAreReported) {
    const auto wrongWords = [](const char* name) {
        return LobbyCreateRolePanel::WordsOf(LobbyCreateRolePanel::WrongParts(name));
    };
    // Letters with marks, an underscore, a bar, ideographs and a star are all allowed, so nothing
    // is reported.
    EXPECT_EQ(wrongWords("Zoë_|你好★"), "");
    // The blank and the exclamation mark occur twice each but are listed once, in the order in
    // which they first appear. The blank is named, as it couldn't be seen.
    EXPECT_EQ(wrongWords("a b! c!"), LocalText("Text.Blank") + ", !");
    // Four characters are wrong, three are shown, and "..." stands for the rest.
    EXPECT_EQ(wrongWords("!?.,"), "!, ?, ., ...");
}

// Place 30, with two seconds for each player.
TEST(WindowLineUpPanel, CountsDownToThePlayersTurn) {
    PanelStage stage;
    RegisterLoginScreens();
    // The stage runs without the lobby, so the test supplies the texts for the remaining time
    // itself.
    LobbyTimerFormat::Init({.text = [](const std::string& key) { return LocalText(key); }});
    UserInfoManager& user = UserInfoManager::Instance();
    user.order = 30;
    user.rate = 2;
    stage.Open("WindowLineUpPanel", {lineUpReason = LineUpCodeType::LineUpHint});
    const auto shownTexts = [&] {
        return stage.Find<UIText>("text2").text() + "; " + stage.Find<UIText>("text3").text();
    };
    // 30 places at 2 seconds each make 60 seconds, which is 1 min.
    EXPECT_EQ(shownTexts(), "Your place: 30; About 1 min");
    stage.Seconds(3);
    // After 3 seconds, one step of 2 seconds is complete, so the place is 30 - 1 = 29. After 5
    // seconds in all, two are complete and it is 28.
    EXPECT_EQ(shownTexts(), "Your place: 29; About 1 min");
    stage.Seconds(2);
    EXPECT_EQ(shownTexts(), "Your place: 28; About 1 min");
    // With SHOW set to a folder, the test also saves a picture of the panel there.
    if (const char* const folder = std::getenv("SHOW")) stage.Draw(std::string(folder) + "/queue.png");
    // The place can also go up. The event makes the panel take the new value instead of counting
    // on from 28.
    user.order = 2000;
    Raise(UILogicEventDefine::UILogicEvent_Login_Order_Refresh);
    stage.Seconds(1);
    // 2000 places at 2 seconds each are 4000 seconds, or 1 h 6 min 40 s; the seconds aren't shown.
    EXPECT_EQ(shownTexts(), "Your place: 2000; About 1 h 6 min");
    stage.Tap("OKButton");
    EXPECT_FALSE(stage.panels.IsShow("WindowLineUpPanel"));
    // Takes back the setup from the start of the test, so that it doesn't carry over to others.
    LobbyTimerFormat::Init({});
}
}   // namespace
