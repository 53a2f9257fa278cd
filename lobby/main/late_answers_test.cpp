/*
 * Plays a client against a development server that answers late or drops the connection, and
 * checks that nothing is paid twice and nothing the player entered is lost. Deeds describe a
 * panel, the presses that make the request and the feedback expected; Open brings the panel up and
 * Do presses. Asked tells by the request number whether a press has sent anything. Tests first
 * delay the answers, then act, then either wait for the late answer or cut the connection, and
 * finally check the screen or the data.
 */
#include "base/test_listener.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/forms/ui_slider.h"
#include "devserver/goods.h"
#include "lobby/activities/screens/lobby_activity_panel.h"
#include "lobby/chat/public_chat.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/games/bet/bet_panels.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/profile/society.h"
#include "lobby/road_test.h"
#include "lobby/role/settings.h"
#include "lobby/role/user_save_mgr.h"
#include "lobby/shop/events.h"
#include "lobby/shop/gifts/give_mgr.h"
#include "lobby/shop/gifts/lobby_give_friends_panel.h"
#include "net/ask_lobby.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/bet_game.h"
#include <gmock/gmock.h>

namespace {
using namespace DevServer;

// Requests that cost or win something, made just as the connection breaks.
struct LateAnswersThreadsTest : RoadTest {
    struct Deed {
        const char* panel;
        // The first one must be on the deed's own panel, because Open waits until it is visible.
        std::vector<std::string> presses;   // controls of the panel, or "panel/control"
        std::string feedback;               // a window or a hint; empty: the panel itself shows it
        Intent intent;
        unsigned questions = 0;   // requests before the payment, which are sent again
    };

    void Open(const Deed& deed) {
        // A panel that is still up is left alone, so a second Open keeps its state, which is what
        // the repeated press has to meet.
        if (Shown(deed.panel)) return;
        GameUI::UIHelper::ShowPanel(deed.panel, deed.intent);
        Wait(30);
        // A failed assertion leaves just this helper, not the test that called it.
        ASSERT_TRUE(Until([&] { return !IsCovered() && Visible(deed.panel, deed.presses[0]); }));
    }

    void Do(const Deed& deed) {
        for (const std::string& press : deed.presses) {
            const std::size_t slash = press.find('/');
            // "WindowConfirmPanel/OkButton" gives the panel "WindowConfirmPanel" and the control
            // "OkButton". Without a slash, as in "BtnSend", the deed's panel is used and the whole
            // string is the control.
            const std::string panel = slash == press.npos ? deed.panel : press.substr(0, slash);
            Press(panel, press.substr(slash == press.npos ? 0 : slash + 1));
            // A press may open a confirmation that the next press needs.
            Wait(10);
        }
    }

    static bool IsCovered() {   // while the client reloads what a lost connection has swallowed
        return !UserInfoManager::Instance().isLoginMsgReceiveFinish || Shown("LoadingPanel");
    }

    // The difference between two calls is the number of requests sent in between.
    static std::uint32_t Asked() {
        return NetManager::Instance().GetRemote(RemoteType::LOBBY)->LastRequestId();
    }

    // Fills the server's world before waiting for the lobby, then fetches the matches to bet on.
    // Tests that spend something start with this.
    void Prepare() {
        server.Do([this](World& world) {
            world.accounts.Register("ann", "secret1");
            const Role ann = world.accounts.RoleOf("ann");
            world.database.Do("INSERT INTO legions (name, medal, manifesto, until, formed) "
                              "VALUES ('Owls', 3, '', 0, 1)");
            // Legion 1 is the one inserted just above, which relies on the table having been
            // empty.
            world.database.Do("INSERT INTO legionMembers (role, legion, title, joined, weekNumber) "
                              "VALUES (?, 1, 1, ?, 0)",
                              ann, SystemTime::UtcSeconds());
            // Ample amounts, so that a deed isn't refused for lack of means, which would look like
            // a lost answer.
            for (const Goods& one : std::initializer_list<Goods>{{GoodsKind::Diamonds, 0, 100'000},
                                                                 {GoodsKind::Gold, 0, 1'000'000},
                                                                 {GoodsKind::Pebbles, 0, 100'000},
                                                                 {GoodsKind::Pet, 1},
                                                                 {GoodsKind::Item, PetStone, 100},
                                                                 {GoodsKind::Item, Token, 100},
                                                                 {GoodsKind::Item, OldKey, 100},
                                                                 {GoodsKind::Item, Die, 10}})
                Give(world, ann, one);
            world.accounts.Register("bob", "secret1");   // a friend who has got a gift from her before
            bobsRole = world.accounts.RoleOf("bob");
            world.database.Do("INSERT INTO gifts (giver, taker) VALUES (?, ?)", ann, bobsRole);
        });
        AwaitLobby();
        AskLobbyInTurn(GameMsg::QueryBetGameGuessingRequest());
        // The first test takes groups[0] for its bet, so the list must have arrived.
        ASSERT_TRUE(Until([] { return !BetGameDataMgr::Instance().DailyBet.groups.empty(); }));
        Raise(LobbyEvent::LOBBY_POP_CLEAR);
    }

    Role bobsRole = 0;
};

// Does each deed twice while its answer is held back. The first press must send a request and run
// into the time-out, the second must not pay again, and the late answer must still show its
// result.
TEST_F(LateAnswersThreadsTest, AreShownWithoutRepeatingTheRequest) {
    Prepare();
    const std::string rewardWindow = "WindowGetItemPanel";
    const BetGameTeamGroup& match = BetGameDataMgr::Instance().DailyBet.groups[0];
    GiveMgr& gift = GiveMgr::Instance();
    // Has to come before the table of deeds, which dereferences GetDefGiveData() for the gift's
    // intent.
    gift.SetGiveData(GoodsType::HotSell, Horn);
    gift.Select({{}, {std::to_string(bobsRole), 1, 0, "Bob"}}, true);
    const Deed deeds[] = {
        {"LobbyShopPanelGoldStore", {"pButtonPoisonBtn1"}, rewardWindow},
        {"LobbyShopPanelNewGoods", {"GetHeroBtn"}, rewardWindow},
        {"LobbyRuneMasterPanel", {"MoneyBtnOne"}, rewardWindow},
        {"LobbyPowerfulShooterPanel", {"Btn1_btn"}, rewardWindow},
        {"LobbyRichBossPanel", {"PlayBtn"}},
        {"LobbyRichBossBuyDicePanel", {"BuyButton"}, "RichBossDiceBuySuccess"},
        {"LobbyLuckyDialPanel", {"Btn1_btn"}, rewardWindow},
        {"LobbyBetOpearationPanel",
         {"Level1Btn"},
         "BetGameBetSuccess",
         {betMatchId = match.PlayingId, betTeamId = match.teams[0].TeamId},
         1},
        {"LobbyBetExchangeShopPanel", {"RewardBtn"}, rewardWindow},
        {"LobbyLegionDonatePanel", {"BtnSend"}},
        {"LobbyLegionShopPanel", {"BtnName", "WindowConfirmPanel/OkButton"}},
        {"LobbyRuneInlayPanel", {"AddPageButton", "WindowConfirmPanel/OkButton"}, "Rune.OpenPage"},
        {"LobbyPetPanel", {"UpgradeButton"}},
        {"LobbyBagPanel", {"btnUse", "MessageUseItemPanel/btnOk"}, rewardWindow},
        {"LobbyGiveFriendsHintPanel", {"BuyButton"}, "Horn to Bob", {chosenGift = *gift.GetDefGiveData()}},
        {"LobbyActivityPanel",
         {"ExchangeBtn", "MessageExchangeItemPanel/ExchangeBtn"},
         rewardWindow,
         {shownActivityId = int(EActivityType::LimitedExchange)}},
    };
    std::string hints;
    // Collects the hints in one string, so that a hint can be found even if others came before or
    // after it.
    GameUI::Window::reader = [&](const std::string& hint) { hints += hint + ' '; };
    for (const Deed& deed : deeds) {
        SCOPED_TRACE(deed.panel);
        Open(deed);
        AwaitAnswers();   // the screen has its data
        // Set after the screen's own data has arrived, so that the delay hits the deed's request
        // and not the loading.
        server.Set({.delayMs = 8000});
        std::uint32_t requestId = Asked();
        Do(deed);
        EXPECT_GT(Asked(), requestId);
        // The time-out has to show up during this rest, while the answer, delayed by 8000 ms, is
        // still on its way.
        Rest(5);
        EXPECT_THAT(hints, testing::HasSubstr("Request.TimeOut"));
        Wait(40);
        // Does nothing if the panel stayed open, and brings it back if it closed.
        Open(deed);
        requestId = Asked();
        Do(deed);
        // Usually the number must not move at all. The bet has questions = 1: its preliminary
        // request goes out again, so the number grows by 1, and a second payment would make it 2.
        EXPECT_EQ(Asked(), requestId + deed.questions);
        server.Set({});
        Rest(8);
        if (!deed.feedback.empty())
            EXPECT_TRUE(Until([&] {
                // The feedback may be a window's name or part of a hint, such as "Horn to Bob", so
                // both are tried.
                return Shown(deed.feedback.c_str()) || hints.find(deed.feedback) != hints.npos;
            })) << hints;
        hints.clear();
        // Open would keep a panel that is still shown, and a leftover reward window would pass for
        // the next deed's feedback.
        for (const std::string& panel :
             {rewardWindow, std::string("WindowConfirmPanel"), std::string(deed.panel)})
            UIUniverseManager::Instance().Destroy(panel);
        Wait(5);
    }
    // The reader refers to the local string hints, so it must be gone before the test returns.
    GameUI::Window::reader = nullptr;
}

// The result is visible elsewhere.
TEST_F(LateAnswersThreadsTest, CloseWindowsThatCouldChargeTwice) {
    // Here the connection breaks while the answer is outstanding, so the client can't tell whether
    // it has paid. The panel must then close instead of inviting another press.
    Prepare();
    const Deed deeds[] = {{"LobbyRichBossBuyDicePanel", {"BuyButton"}},
                          {"LobbyLegionDonatePanel", {"BtnSend"}},
                          {"LobbyGiveFriendsPanel",
                           {"BuyButton", "LobbyGiveFriendsHintPanel/BuyButton"},
                           "",
                           {giftStore = GoodsType::HotSell, giftId = int(Horn)}}};
    for (const Deed& deed : deeds) {
        Open(deed);
        // Chooses Bob before the event is raised, so that the choice is there for whoever handles
        // it. It matters to the last deed, which is a gift.
        GiveMgr::Instance().Select({{}, {std::to_string(bobsRole), 1, 0, "Bob"}}, true);
        Raise(LobbyEvent::SELECT_GIVE_FRIENDS);
        server.Set({.delayMs = 12'000});
        Do(deed);
        // The 12-second delay keeps the answer from arriving before the cut. The delay is lifted
        // afterwards so that reconnecting isn't slowed down too.
        server.Do(CutConnections);
        server.Set({});
        EXPECT_TRUE(Until([&] { return !Shown(deed.panel); })) << deed.panel;
    }
}

// Messages written while the lobby is slow all arrive, and text swallowed by a lost connection is back in the
// input field.
TEST_F(LateAnswersThreadsTest, LoseNoMessages) {
    const std::string chat = "LobbyPublicChatPanel";
    AwaitLobby();
    GameUI::UIHelper::ShowPanel(chat);
    Wait(30);
    const auto say = [&](const char* text) {
        Type(chat, "InputMessage", text);
        Press(chat, "SendBtn");
        // Shorter than the 12-second delay, so "second" is written while "first" is still
        // unanswered.
        Rest(5);
        Wait(40);
    };
    const auto written = [&] { return In(chat, "InputMessage")->Get<GameUI::UIInputField>()->Text(); };
    server.Set({.delayMs = 12'000});
    say("first");
    say("second");
    server.Set({});
    Rest(12);
    auto& channel = PublicChatDataMgr::Instance();
    // Asserted, not just expected, because the next lines dereference both messages.
    ASSERT_TRUE(Until([&] { return channel.GetCurPubChatCount() == 2; }));
    EXPECT_EQ(channel.GetPubChatDataByIndex(0)->content, "first");
    EXPECT_EQ(channel.GetPubChatDataByIndex(1)->content, "second");

    server.Set({.delayMs = 12'000});
    say("third");
    // Sending empties the field without waiting for an answer, which is why the text has to be put
    // back after the cut.
    EXPECT_EQ(written(), "");
    server.Do(CutConnections);
    server.Set({});
    EXPECT_TRUE(Until([&] { return written() == "third"; }));

    const std::string signature = "WindowCustomSignaturePanel";
    GameUI::UIHelper::ShowPanel(signature);
    Wait(30);
    ASSERT_TRUE(Until([] { return !IsCovered(); }));
    server.Set({.delayMs = 12'000});
    // A signature is treated differently from a chat message: after the cut it has to turn up in
    // the player's nameplate, not in the input field.
    Type(signature, "UIInputField", "Gone fishing");
    Press(signature, "okBtn");
    Rest(1);
    server.Do(CutConnections);
    server.Set({});
    const auto player = SocietyMgr::Instance().Player();
    EXPECT_TRUE(Until([&] { return player->Nameplate.Signature == "Gone fishing"; }));
}

TEST_F(LateAnswersThreadsTest, KeepSettingsMadeDuringADisconnect) {
    AwaitLobby();
    std::string saved;
    // Keeps the data of the latest setting reported as Saved; other flags are ignored. The string
    // is declared first and so outlives the listener that writes to it.
    const TestListener onSetting = [&](const UserSettingArgs& setting) {
        if (setting.flag == UserSettingArgs::Saved) saved = *setting.data;
    };
    UIEventManager::Instance().AddEventListener(LobbyEvent::LOBBY_USER_SETTING, onSetting);
    server.Set({.delayMs = 12'000});
    // The last value equals the first on purpose: a client that dropped it as already sent would
    // end up with "7|3".
    for (const char* const phrases : {"7|2", "7|3", "7|2"})   // the last one counts
        UserSaveMgr::Instance().Save(UserSaveSettingDefine::TalentSkill, phrases);
    Rest(1);
    server.Do(CutConnections);
    server.Set({});
    EXPECT_TRUE(Until([&] { return saved == "7|2"; }));
}

// A switch moves at once when pressed, goes back when the request times out, and moves again when
// the late answer confirms the change. Starting at 0 it would go 1, 0, 1.
TEST_F(LateAnswersThreadsTest, KeepSwitchesInSyncWithTheLobby) {
    const std::string settings = "LobbyBaseSetPanel";
    AwaitLobby();
    GameUI::UIHelper::ShowPanel("LobbySettingPanelTab");
    for (const char* const name : {"BattleRequestsSlider", "FriendRequestsSlider", "CatchSwitchSlider"}) {
        Await(settings, name);
        Wait(20);
        const auto& slider = *In(settings, name)->Get<GameUI::UISlider>();
        const float before = slider.value();
        // Long enough for the time-out to come first, so that the switch can be seen going back
        // before the answer arrives.
        server.Set({.delayMs = 8000});
        Press(settings, name);
        EXPECT_NE(slider.value(), before) << name;
        Rest(5);
        EXPECT_EQ(slider.value(), before) << name;   // as there is no response
        server.Set({});
        Rest(5);
        // Compares with the value from before the press, so it works whichever way the switch
        // stood.
        EXPECT_TRUE(Until([&] { return slider.value() != before; })) << name;
    }
}
}   // namespace
