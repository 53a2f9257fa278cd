/*
 * Tests the main screen, its neighbours and the login around them at two levels. Cases of
 * LobbyMainThreadsTest play against a development server: they wait with Until or Await, and look
 * into the server's world inside server.Do. Cases of LobbyMain open single panels on a stage, put
 * their data straight into the managers and move time on with Frames and Seconds. The managers and
 * the window hooks are shared by all cases, so whatever a case leaves in them can affect the next
 * one.
 */
#include "core/app/events.h"
#include "core/events/game_event_manager.h"
#include "core/panels/ui_universe_registry.h"
#include "core/settings/time_helper.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "lobby/activities/events.h"
#include "lobby/chat/events.h"
#include "lobby/chat/public_chat.h"
#include "lobby/common/lobby_data.h"
#include "lobby/common/red_point_setting_config.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/games/dice_board.h"
#include "lobby/games/shooter.h"
#include "lobby/heropages/events.h"
#include "lobby/heropages/hero_booking.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/lobby_module.h"
#include "lobby/login/events.h"
#include "lobby/lottery/lucky_dial.h"
#include "lobby/mail/questions.h"
#include "lobby/main/client_day.h"
#include "lobby/main/lobby_news.h"
#include "lobby/profile/player_tables.h"
#include "lobby/profile/society.h"
#include "lobby/ranks/events.h"
#include "lobby/ranks/rank_lists.h"
#include "lobby/road_test.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/signin/ad_rewards.h"
#include "lobby/signin/task_bound.h"
#include "lobby/tasks/daily_tasks.h"
#include "lobby/teams/events.h"
#include "lobby/teams/team_model.h"
#include "lobby/tournaments/tournament_model.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "net/recovery/events.h"
#include "net/simulate_message.h"
#include "platform/sdk/events.h"
#include "protocol/messages/connection.h"
#include "protocol/messages/events.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/looks.h"
#include "protocol/messages/lotteries.h"
#include "protocol/messages/pets.h"
#include "protocol/messages/rank_lists.h"
#include "protocol/messages/runes.h"
#include "protocol/messages/store.h"

using namespace GameUI;

namespace {
// Counts how often an event is raised.
struct Count : Object {
    // Counts only what is raised after its construction, so it has to exist before the action
    // under test.
    explicit Count(int event) {
        UIEventManager::Instance().AddEventListener(event, bind<&Count::Hear>(this));
    }

    void Hear() { ++times; }
    int times = 0;
};

class LobbyMainThreadsTest : public RoadTest {};

TEST_F(LobbyMainThreadsTest, TheMainScreenShowsThePlayerAndTheMenu) {
    const std::string lobby = "LobbyMainNewPanel";
    // Created before the login, or the first completion could be missed.
    const Ref<Count> done = make<Count>(LobbyEvent::Lobby_AllMsg_Done);
    std::string hint;
    // The hook refers to a local variable and is therefore removed at the end of the test.
    GameUI::Window::reader = [&](const std::string& text) { hint = text; };
    EnterLobby("Ann");
    // The event alone isn't enough: the loading panel may still cover the controls.
    ASSERT_TRUE(Until([&] { return done->times && !Shown("LoadingPanel"); }));
    Picture("lobby");
    EXPECT_EQ(Text(lobby, "NameText"), "Ann");
    EXPECT_EQ(Text(lobby, "LevelText"), "Lv. 30");
    EXPECT_EQ(Text(lobby, "ExpText"), "MAX");

    EXPECT_FALSE(Text("MessageNormalTypeBroadPanel", "TxtDes").empty());   // the server's greeting

    // The menu replaces the player's rank; two quick taps count as one.
    const auto width = [&](const char* button) {
        // The buttons fold by their horizontal scale: 0 is folded away, 1 is full size.
        return In(lobby, button)->Get<UIComponent>()->UiRect().Scale().x;
    };
    const auto rank = [&] { return In(lobby, "MenuRank")->Get<UIComponent>()->UiRect().PositionUi().x; };
    EXPECT_EQ(width("HeroButton"), 0);
    Press(lobby, "SwitchButton");
    // If this press counted as well, the menu would fold up again and the widths below would be 0.
    Press(lobby, "SwitchButton");
    Wait(40);
    Picture("menu");
    for (const char* const button :
         {"HeroButton", "RuneButton", "PerpareButton", "BagButton", "BattleTeamButton", "ArmyButton"})
        EXPECT_EQ(width(button), 1) << button;
    // The rank has slid to the left to make room; it is back at 0 once the menu is closed.
    EXPECT_LT(rank(), -100);
    Press(lobby, "RuneButton");
    Press("LobbyRunePanel", "BackButton");
    // The menu has stayed open behind the rune screen, so this press closes it.
    Press(lobby, "SwitchButton");
    EXPECT_TRUE(Until([&] { return width("HeroButton") == 0; }));
    Press(lobby, "MoreButton");
    // The button disappears while the screen it opens is shown, and its return marks the way back.
    EXPECT_TRUE(Until([&] { return !Visible(lobby, "MoreButton"); }));
    Picture("more");
    Press("LobbyMorePatterns", "BackButton");
    Await(lobby, "MoreButton");
    EXPECT_TRUE(Until([&] { return rank() == 0; }));

    // The player reports a problem of the game.
    const std::string complaint = "LobbyComplainPanel";
    const auto canSend = [&] { return In(complaint, "Commit")->Get<UIButton>()->Interactable(); };
    UIHelper::ShowPanel(complaint);
    Wait(10);
    // Nothing has been chosen yet, so the form can't be sent.
    EXPECT_FALSE(canSend());
    Press(complaint, "RhythmToggle");
    Press(complaint, "EletricityToggle");
    EXPECT_TRUE(canSend());
    Type(complaint, "InputFieldComplain", "It is hot");
    Picture("complaint");
    Press(complaint, "Commit");
    EXPECT_TRUE(Until([&] { return !Shown(complaint.c_str()); }));
    EXPECT_EQ(hint, "UserSubmitResponse");
    server.Do([](DevServer::World& world) {
        DevServer::Rows rows = world.database.Query("SELECT reasons || ': ' || content FROM complaints");
        // Both chosen reasons end up in one row, joined by a comma and followed by the typed text.
        EXPECT_TRUE(rows.Next() && rows.Text(0) == "Battery,Pace: It is hot");
    });
    UIHelper::ShowPanel(complaint);
    Wait(10);
    EXPECT_FALSE(canSend());   // empty again
    Press(complaint, "ButtonBack");
    Wait(10);

    // Everything is requested once; after a lost connection, what may have changed.
    Raise(LobbyEvent::LOBBY_LOGIN_INIT);
    Wait(20);
    // Still 1: a second initialisation after a complete login starts no new round. The
    // reconnection does start one, which brings the count to 2.
    EXPECT_EQ(done->times, 1);
    Raise(LobbyEvent::LOBBY_LOGIN_Reconnect);
    EXPECT_TRUE(Until([&] { return done->times == 2; }));
    GameUI::Window::reader = nullptr;
}

// A match has raised the nameplate to its next tier. The match's room is removed a moment after the lobby
// opens. A player who goes on with the party isn't sent to the profile later.
TEST_F(LobbyMainThreadsTest, TheProfileOpensForANewTierUnlessThePlayerMovedOn) {
    using namespace MobaRoom;
    const std::string profile = "LobbyPersonalInfoPanel";
    AwaitLobby();
    auto& plate = SocietyMgr::Instance().Player()->Nameplate;
    // In the first round the player leaves the main screen before the room is removed; in the
    // second one they stay there.
    for (const bool goesOn : {true, false}) {
        SCOPED_TRACE(goesOn);
        UIHelper::ShowPanel("LobbyShopPanel");
        const Ref<Room> room = make<Room>();
        room->RoomInfo = make<RoomInfo>(RoomType::Match5V5);
        // The room needs its number before it is added, because SetCurRoom selects it by that
        // number.
        room->RoomInfo->Id = 7;
        RoomMgr::Instance().AddRoom(room);
        RoomMgr::Instance().SetCurRoom(7);
        plate.CountedScore = 1;
        // The two scores differ by one, so that the second round brings a new value, too.
        plate.Score.SetValue(goesOn ? 100'000 : 100'001);
        Wait(5);
        UIHelper::ShowPanel("LobbyMainNewPanel");
        Wait(5);
        // In both rounds the current room still holds the profile back.
        EXPECT_FALSE(Shown(profile.c_str()));
        // The player is elsewhere when the room goes, and returns only afterwards. That return
        // must not open the profile either.
        if (goesOn) UIHelper::ShowPanel("LobbyShopPanel");
        RoomMgr::Instance().Clear();
        if (goesOn) UIHelper::ShowPanel("LobbyMainNewPanel");
        Wait(30);
        EXPECT_EQ(Shown(profile.c_str()), !goesOn);
    }
}

// The lobby leaves the first request of each kind unanswered, and one of them always.
TEST_F(LobbyMainThreadsTest, UnansweredRequestsAreRepeated) {
    namespace Id = GameMsg::ELobbyMsgProto;
    AwaitLobby();
    std::map<std::string, int> requests;
    server.Do([&](DevServer::World& world) {
        // Requests are told apart by number and body, so the same request with another body is a
        // kind of its own. The first of each kind goes unanswered, and the one for the easter eggs
        // goes unanswered every time.
        world.withholdsAnswer = [&](int id, std::string_view body) {
            return ++requests[Format("{0} {1}", id, body)] == 1 || id == Id::QueryEasterEggInfo;
        };
    });
    const Ref<Count> done = make<Count>(LobbyEvent::Lobby_AllMsg_Done);
    Raise(LobbyEvent::LOBBY_LOGIN_RESET);
    // Together with the reset event, this makes the client load everything again as after a new
    // login.
    UserInfoManager::Instance().isLoginMsgReceiveFinish = false;
    Raise(LobbyEvent::LOBBY_LOGIN_INIT);
    for (int i = 0; i < 60 && !done->times; ++i) Rest(5);
    Rest(10);
    Until([&] {   // a busy server reads them later
        bool areRepeated = false;
        // The hook writes to the map in the server's world, so it is read there as long as the
        // hook is in place.
        server.Do([&](DevServer::World&) {
            areRepeated = std::ranges::all_of(requests, [](const auto& each) { return each.second >= 2; });
        });
        return areRepeated;
    });
    // The hook refers to the local map and must be gone before the test ends. From here on the map
    // can be read directly.
    server.Do([&](DevServer::World& world) { world.withholdsAnswer = nullptr; });
    // The login is completed once, although one request never gets its answer.
    EXPECT_EQ(done->times, 1);
    EXPECT_GT(requests.size(), 37u);
    for (const auto& [question, times] : requests) EXPECT_GE(times, 2) << question;
    // The doubled braces give a plain pair, so the key ends in an empty body. Without an answer
    // the client asks four times in all: once, and then three repeats.
    EXPECT_EQ(requests[Format("{0} {{}}", int(Id::QueryEasterEggInfo))], 4);
}

// She is told that she may have bought something as the connection broke, and finds it: not every lobby sends
// it by itself.
TEST_F(LobbyMainThreadsTest, GoodsAreReloadedIfAPurchaseWasInterrupted) {
    namespace Id = GameMsg::ELobbyMsgProto;
    AwaitLobby();
    const Ref<Count> done = make<Count>(LobbyEvent::Lobby_AllMsg_Done);
    for (const bool pays : {false, true}) {
        // Each round has its own set, and the hook that fills it is removed before the round ends.
        std::set<int> requestIds;
        server.Do([&](DevServer::World& world) {
            world.withholdsAnswer = [&](int id, std::string_view) {
                requestIds.insert(id);
                // Only the purchase stays unanswered; the other requests are noted and answered as
                // usual.
                return id == Id::StoreRuneLottery;
            };
        });
        // When the connection is cut, this request is still open, which is what makes the purchase
        // count as interrupted.
        if (pays) AskLobbyInTurn<&GameMsg::StoreRuneLotteryRequest::Type>(RuneMasterBuyType::GoldOne);
        Wait(20);
        // From here on, only the loading after the cut can end the wait below.
        done->times = 0;
        server.Do(CutConnections);
        ASSERT_TRUE(Until([&] { return done->times > 0; }));
        Wait(20);
        server.Do([](DevServer::World& world) { world.withholdsAnswer = nullptr; });
        for (const int id : {Id::QueryBatchLoadInfo, Id::QueryAllEyeSkins, Id::RuneQueryRunes, Id::PetQuery,
                             Id::queryAllVoicePackages})
            EXPECT_EQ(requestIds.contains(id), pays) << id;
    }
}

// Follows one pet through its upgrades until the stones run out, then looks at a pet on trial and
// one for sale.
TEST_F(LobbyMainThreadsTest, PetsCanBeUpgraded) {
    const std::string hall = "LobbyHeroHallPanel", pets = "LobbyPetPanel";
    const Ref<Count> done = make<Count>(LobbyEvent::Lobby_AllMsg_Done);
    EnterLobby("Ann");
    ASSERT_TRUE(Until([&] { return done->times && !Shown("LoadingPanel"); }));
    UIHelper::ShowPanel(hall);
    Await("LobbyHeroHandPanel");
    Press(hall, "Pets");
    ASSERT_TRUE(Until([&] { return Text(pets, "txtDescName") == "Fox"; }));
    Picture("pets");
    EXPECT_EQ(Text(pets, "ResultText1") + ">" + Text(pets, "ResultText2"), "10>12");
    // The player owns 40 stones and the next level costs 5. The costs rise by 5 each time: 40 - 5
    // leaves 35 of 10, then 25 of 15, then 10 of 20, which is too few.
    EXPECT_EQ(Text(pets, "ResultText3"), "<color=#6BD680FF>Pet stones: 40/5</color>");
    Press(pets, "UpgradeButton");
    EXPECT_TRUE(Until([&] { return Text(pets, "ResultText1") == "12"; }));
    EXPECT_TRUE(Until([&] { return Text(pets, "ResultText3").find("35/10") != std::string::npos; }));

    // She has too few stones for the fourth level, and the shop's goods arrive late.
    server.Do([](DevServer::World& world) {
        // The shop's goods are held back, so that the lack of stones comes up before the client
        // knows what it could sell.
        world.withholdsAnswer = [](int id, std::string_view) {
            return id == GameMsg::ELobbyMsgProto::StoreQueryStoreItems;
        };
    });
    for (const char* const left : {"25/15", "10/20"}) {
        // The previous upgrade must be answered first, or the press could come while the screen
        // still waits.
        ASSERT_TRUE(Until([] { return !AwaitsServer(); }));
        Press(pets, "UpgradeButton");
        ASSERT_TRUE(Until([&] { return Text(pets, "ResultText3").find(left) != std::string::npos; })) << left;
    }
    // Pressed without the goods at hand. The same press after their arrival must offer the
    // purchase.
    Press(pets, "UpgradeButton");
    Wait(20);
    server.Do([](DevServer::World& world) { world.withholdsAnswer = nullptr; });
    Press(pets, "UpgradeButton");
    Await("MessageBuyItemPanel");
    UIHelper::HidePanel("MessageBuyItemPanel");

    auto* const list = In(pets, "lstContent")->Get<UIList>();
    ASSERT_EQ(list->Count(), 3);
    list->SelectAtIndex(1);
    Wait(3);
    Picture("pet_on_trial");
    list->SelectAtIndex(2);
    Wait(3);
    Picture("pet_for_sale");
    // A pet that isn't owned offers its purchase in place of the upgrade.
    EXPECT_TRUE(Visible(pets, "BuyButton"));
    EXPECT_FALSE(Visible(pets, "UpgradeButton"));
}

// Builds the lobby's main screen without a server: the modules it needs are registered, and the
// player's data is loaded and given a level. The society is created under the same number as
// PlayerId, so that Player() finds it.
struct LobbyMain : testing::Test, PanelStage {
    LobbyMain() {
        RegisterSettings();
        RegisterDevice();
        RegisterSDK();
        RegisterNet();
        RegisterCommon();
        RegisterLobbyMain();
        RegisterShop();
        user.Load();
        RedPointDefaultConfigDataMgr::Instance().Load();
        user.Level.SetValue(12);
        PlayerExpMgr::Instance().Load();
        SocietyMgr::Instance().PlayerId = "7";
        SocietyHelp::CreateSociety("7");
    }

    // The hooks usually refer to variables of the test that has just ended, so they are dropped
    // with it.
    ~LobbyMain() override {
        user.Unload();
        SocietyMgr::Instance().Clear();
        GameUI::Window::player = nullptr;
        GameUI::Window::reader = nullptr;
    }

    bool Active(const char* control) { return Find<UIComponent>(control).Active(); }
    std::string Says(const char* control) { return Find<UIText>(control).text(); }
    // Some numbers are drawn from sprites and belong to another control class than the texts read
    // by Says.
    std::string Number(const char* control) { return Find<UISpriteText>(control).text(); }

    UserInfoManager& user = UserInfoManager::Instance();
};

// Changes one value after the other on an open screen and checks that the display follows without
// being opened again.
TEST_F(LobbyMain, ShowsThePlayer) {
    user.Exp.SetValue(300);
    ChatData chat;
    chat.name = "Bob";
    chat.content = "Hello";
    PublicChatDataMgr::Instance().AddPubChatData(chat);   // from before a battle
    Open("LobbyMainNewPanel");
    EXPECT_EQ(Says("ChatContent"), "[Channel] Bob: Hello");
    // Clears the shared chat; the line on the screen has already been checked.
    PublicChatDataMgr::Instance().Clear();
    EXPECT_EQ(Says("ExpText"), "300/2450");
    user.Level.SetValue(13);
    // The experience is the same, but level 13 needs 2840 where level 12 needed 2450.
    EXPECT_EQ(Says("ExpText"), "300/2840");
    user.LadderStatusFlag.SetValue(1);
    GameMsg::RankListGetSelfLadderRankResponse answer;
    answer.Clear();
    auto& ownRank = answer.Res.emplace_back();
    ClearFields(ownRank.fields, &ownRank);
    ownRank.LadderStatusFlag = ownRank.HasLadderStatusFlag = true;
    // 100 is the last rank shown as a number. 101, 0 and -1 all count as having no rank, which
    // brings up the text for that.
    for (const auto& [rank, shown] : {std::pair(100, "100"), {101, ""}, {0, ""}, {-1, ""}}) {
        ownRank.Rank = rank;
        // The answer is stored before the event is raised, because the screen takes it from the
        // manager.
        RankListUIDataMgr::Instance().SetSelfDonInMain(answer);
        Raise(LobbyEvent::LOBBY_RANKLIST_MyDonInMain);
        EXPECT_EQ(Active("RankLevelText") ? Number("RankLevelText") : "", shown) << rank;
        EXPECT_EQ(Active("TxtNoRank"), !*shown);
    }
    ownRank.LadderStatusFlag = 0;   // has a rank, but hasn't played in the new season
    RankListUIDataMgr::Instance().SetSelfDonInMain(answer);
    Raise(LobbyEvent::LOBBY_RANKLIST_MyDonInMain);
    EXPECT_TRUE(Active("NoActiveImage"));
    EXPECT_FALSE(Active("TxtNoRank"));
    ownRank.HasLadderStatusFlag = false;   // not every lobby sends it: players with a level count as active
    ownRank.Rank = 7;
    // With level 0 the player counts as inactive; with level 5 their rank of 7 is shown.
    for (const int level : {0, 5}) {
        ownRank.LadderLevel = level;
        RankListUIDataMgr::Instance().SetSelfDonInMain(answer);
        Raise(LobbyEvent::LOBBY_RANKLIST_MyDonInMain);
        EXPECT_EQ(Active("NoActiveImage"), level == 0);
        EXPECT_EQ(Active("RankLevelText"), level != 0);
    }

    TSimpleNotifier<int>& score = SocietyMgr::Instance().Player()->Nameplate.Score;
    score.SetValue(100);   // the first value isn't counted up
    Frames(2);
    score.SetValue(110);   // a fifth of a second for each point
    // Ten points take about two seconds, so after these frames only the first one has been added,
    // and after 200 more the count has reached its end.
    Frames(15);
    EXPECT_EQ(Number("NamePlateScore"), "101");
    Frames(200);
    EXPECT_EQ(Number("NamePlateScore"), "110");

    // The size tag and the whole block for the room link are left out of the line. This message
    // comes by event, whereas the first one was already stored when the screen opened.
    chat.content = "<size=90>Come in<Custom><RoomId>7</RoomId></Custom>";
    Raise(LobbyEvent::LOBBY_CHAT_REFRESH, chat);
    EXPECT_EQ(Says("ChatContent"), "[Channel] Bob: Come in");
}

// A page is as wide as its frame, and the content as wide as three of them; otherwise a turn would
// stop between two pictures.
TEST_F(LobbyMain, EachNewsPictureHasItsOwnPage) {
    GameIntroduceData::Instance().AllIntroduceDatas = {{"a.png", ""}, {"b.png", ""}, {"c.png", ""}};
    Open("LobbyIntroducePanel");
    Frames(5);
    const auto width = [&](const char* name) { return Find<UIComponent>(name).rectTransform().Size().x; };
    EXPECT_EQ(width("Page"), width("FuncPage"));
    EXPECT_EQ(width("Content"), 3 * width("FuncPage"));
}

// The pages turn by themselves, but not while a web page is open.
TEST_F(LobbyMain, NewsPagesPauseWhileAWebPageIsOpen) {
    // Takes the place of the real browser, so that the tap has no effect outside the test.
    AnySDK::Browser = [](const std::string&) {};
    GameIntroduceData::Instance().AllIntroduceDatas = {{"a.png", "https://a"}, {"b.png", ""}};
    Open("LobbyIntroducePanel");
    const auto shown = [&] { return Find<UIPage>("FuncPage").GetPageNum(); };
    // The first picture has a web address, so this tap opens a page and leaves the timer stopped.
    Tap("FuncPage");
    Seconds(12);
    EXPECT_EQ(shown(), 0);
    Raise(LevelEventDefine::SDK_WEBVIEW_HIDE);
    // One interval of five seconds fits into these six, so the pages turn once, from 0 to 1.
    Seconds(6);
    Frames(50);
    EXPECT_EQ(shown(), 1);
}

TEST_F(LobbyMain, TheOfficialPageHasARedPointOnceADay) {
    ServerConfig& server = SettingMgr::Instance().ServerSetting();
    // The settings are shared, so those that matter to the button are set here and not assumed.
    server.AppStoreApprovalVersion = false;
    server.ShowGW = ServerConfig::GW_OpenType::Open;
    server.GWRedType = ServerConfig::GW_RedpointType::EveryDay;
    Open("LobbyMainNewPanel");
    EXPECT_TRUE(Active("OfficialRedPoint"));
    // The visit uses up the red point for the day.
    Tap("OfficialButton");
    EXPECT_FALSE(Active("OfficialRedPoint"));
}

TEST_F(LobbyMain, RulesHaveTheirTexts) {
    // The kind of rule travels in the panel's intent. The expected text comes from the same table,
    // so new wording doesn't break the test.
    panels.Show("LobbyRuleDesPanel", nullptr, {ruleType = ERuleType::GoldStore});
    EXPECT_EQ(Says("DesText"), RuleDataManager::Instance().GetRuleData(ERuleType::GoldStore)->Content());
}

TEST_F(LobbyMain, AsksWhetherToKeepTheCurrentRoom) {
    using namespace MobaRoom;
    const Ref<Room> room = make<Room>();
    room->RoomInfo = make<RoomInfo>(RoomType::Match5V5);
    room->RoomInfo->Id = 7;
    std::string shownText;
    bool answer = true;
    // Stands in for the player and answers at once. The answer is captured by reference, so a
    // later change of it applies to the next question.
    GameUI::Window::player = [&](const WindowConfirmStruct& question) {
        shownText = question.content;
        question.okCallback(answer);
    };
    const Ref<Count> back = make<Count>(LobbyEvent::ROOM_MAIN_BACK_ROOM),
                     exit = make<Count>(LobbyEvent::ROOM_MAIN_EXIT_ROOM);
    Open("LobbyMainNewPanel");
    // Hints go into the same variable as questions, so it holds whichever came last.
    GameUI::Window::reader = [&](const std::string& text) { shownText = text; };
    RoomMgr::Instance().AddRoom(room);
    RoomMgr::Instance().SetCurRoom(7);
    room->RoomInfo->States = RoomStates::Teaming;
    Tap("5V5Button");
    EXPECT_EQ(shownText, "Room.HasRoomConfirm");
    answer = false;
    Tap("5V5Button");
    // The first tap was answered with yes and led back to the room; the second, answered with no,
    // left it.
    EXPECT_EQ(std::pair(back->times, exit->times), std::pair(1, 1));
    // A player who leaves the room after the match has started stays in the match.
    const auto player = std::exchange(GameUI::Window::player, [&](const auto& question) {
        // The match starts between the question and the answer, so the no comes too late and the
        // number of exits stays at 1.
        room->RoomInfo->States = RoomStates::SelectHeroSelect;
        question.okCallback(false);
    });
    Tap("5V5Button");
    EXPECT_EQ(exit->times, 1);
    // Puts the earlier player back, which exchange has returned.
    GameUI::Window::player = player;
    room->RoomInfo->States = RoomStates::Matching;
    Tap("5V5Button");
    // During the search for a match there is no question, only a hint.
    EXPECT_EQ(shownText, "Match.Doing");
    Tap("RankButton");   // its screen opens at any time
    // The text is no longer the one about the match, so the search hasn't stopped this tap.
    EXPECT_EQ(shownText, "Tip.WaitDo");
}

TEST_F(LobbyMain, EventButtonsFollowTheirEvents) {
    TSimpleNotifier<int>& eggs = TaskBindActiveDataMgr::Instance().ActiveState;
    BetGameDataMgr::Instance().ActiveOpenDateTime = {};
    // With the default opening time and the latest possible closing time, the game is open
    // whenever the test runs.
    BetGameDataMgr::Instance().ActiveCloseDateTime = DateTime::Latest();
    Open("LobbyMainNewPanel");
    EXPECT_TRUE(Active("BetGameButton"));
    // Only an event that is over loses its button, and only a waiting reward lights the red point.
    // Being sold out hides nothing.
    for (const auto& [state, shown, red] : {std::tuple(PanelActiveState::Open, true, false),
                                            {PanelActiveState::GetReward, true, true},
                                            {PanelActiveState::OutOfDate, false, false},
                                            {PanelActiveState::BuyOutTimes, true, false}}) {
        HeroBookingDataMgr::Instance().PanelState.SetValue(state);
        Raise(LobbyEvent::LOBBY_REFRESH_MAIN_ACTIVITY_ACTIVE);
        EXPECT_EQ(Active("BtnHeroBooking"), shown) << int(state);
        EXPECT_EQ(Active("BtnHeroBookingRedImg"), red) << int(state);
    }
    // Here the changed value is enough; no refresh event is raised. Of the three states, only 3
    // hides the button.
    for (const auto& [state, shown] : {std::pair(2, true), {0, true}, {3, false}}) {
        eggs.SetValue(state);
        EXPECT_EQ(Active("EasterEggButton"), shown) << state;
    }
}

// Switches on as many events as possible at once, to see the row at its fullest, and then follows
// the two marks that go away by themselves.
TEST_F(LobbyMain, AllEventsFitIntoTheirRow) {
    LobbyPowerfulShooterDataMgr::Instance().model->ActivityBtn.SetValue(true);
    LobbyLuckyDialDataMgr::Instance().model->ActivityBtn.SetValue(true);
    LobbyAdRewardDataMgr::Instance().model->ActivityBtn.SetValue(true);
    LobbyAdRewardDataMgr::Instance().model->isRedPoint.SetValue(true);
    QuestionMgr::Instance().Announce({0, 1LL << 40});
    RichBossDataMgr::RichMan board{};
    // Start and end are far apart, so the event is running on whatever day the test is run.
    board.StartTime = 20000101;
    board.EndTime = 20990101;
    RichBossDataMgr::Instance().SetDynamicData(board);
    // This offer arrives as a message from the server, and so passes through the client's own
    // handling of the answer.
    SimulateMessage(
        "QueryDiscountShopInfoResponse",
        R"({"code":0,"limitedTimeStore":{"id":1,"coupon":0,"couponUse":0,"startTime":20000101,"endTime":20990101,
             "configCouponUse":3}})");
    HeroBookingDataMgr::Instance().PanelState.SetValue(PanelActiveState::GetReward);
    TournamentSettingMsg tournament;
    tournament.TournamentId = 1;
    tournament.RoomInfo = CpRoomInfo{.roomState = CpRoomState::InConstructTeam};
    // Called once the room's state is filled in, before the tournament is handed over.
    tournament.SetCurrentState();
    TournamentSettingMsgMgr::Instance().AddSettingMsg(tournament);
    // The number beside the task button is the length of this list.
    TaskDataMgr::Instance().TaskItemNumber.resize(12);
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::TaskRed,
                                                 RedPointInitStateSource::BusinessServer);
    Open("LobbyMainNewPanel");
    Raise(LobbyEvent::SHOW_NEWBIRD_SIGNIN_BTN, 0);
    EXPECT_EQ(Says("TaskRedRewardNumberText"), "12");
    EXPECT_TRUE(Active("CpAlertTag"));
    // Pictures are drawn only if the environment variable SHOW names a folder; the checks don't
    // depend on them.
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/events.png");
    Seconds(6);
    EXPECT_FALSE(Active("CpAlertTag"));
    Seconds(3);   // eight seconds after the start
    EXPECT_TRUE(Active("TaskBubbleTip"));
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/bubble.png");
    // The bubble was there nine seconds after the start and must be gone after thirteen.
    Seconds(4);
    EXPECT_FALSE(Active("TaskBubbleTip"));
}

// The corner's red point is lit as soon as one of the others is, so each source is tried alone.
TEST_F(LobbyMain, RedPointsAddUp) {
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::BattleTeam,
                                                 RedPointInitStateSource::BusinessServer);
    TSimpleNotifier<int>& legion = LegionUIDataMgr::Instance().LegionRedImageTag;
    Open("LobbyMainNewPanel");
    const auto lit = [&] {
        return std::tuple(Active("BattleTeamRedImage"), Active("LegionRed"), Active("LeftBottomRedPoint"));
    };
    EXPECT_EQ(lit(), std::tuple(false, false, false));   // not in a team
    legion.SetValue(1);
    EXPECT_EQ(lit(), std::tuple(false, true, true));
    // Put out first, so that the corner can only be lit by the team below.
    legion.SetValue(0);
    BattleTeamBaseInfo team;
    team.SetStatus(TeamMemberStatus::Captain);
    // One application is waiting, and as captain the player can be told of it.
    team.SetApplyNum(1);
    BattleTeamDataMgr::Instance().CreateBattleTeamInfo(team);
    Raise(BattleTeamEvent::LOBBYBATTLETEAM_REFRESHREDPOINT);
    EXPECT_EQ(lit(), std::tuple(true, false, true));
    // The team is shared data and would otherwise still be there for the next test.
    BattleTeamDataMgr::Instance().ClearBattleTeamInfo();
}

// Every jump from tasks, events and buttons opens something, and the player can go back.
TEST_F(LobbyMainThreadsTest, EveryJumpOpensAScreenAndLeadsBack) {
    const std::string lobby = "LobbyMainNewPanel";
    AwaitLobby();
    // The names of all open screens; comparing two such sets shows whether a jump has opened
    // something and whether everything is closed again.
    const auto shown = [] {
        std::set<std::string> names;
        for (const std::string& name : UIUniverseRegistry::Instance().Names())
            if (UIUniverseManager::Instance().IsShow(name)) names.insert(name);
        return names;
    };
    const std::set<std::string> before = shown();
    std::set<std::string> trees{"1", "6"};   // these lead to the main screen
    for (const UISkipData& jump : UISkipDataManager::Instance().All()) {
        // Each kind of behavior is tried once. The kinds listed above are already in the set, so
        // their insertion fails and they are skipped.
        if (!trees.insert(jump.Behavior).second) continue;
        UIHelper::UISkip(jump.SkipId);
        Wait(30);
        Picture(Format("jump{0}", jump.SkipId));
        EXPECT_NE(shown(), before) << "jump " << jump.SkipId;
        // A jump may open several screens on top of each other, so up to four presses of the key
        // are allowed, and none after the lobby is back.
        for (int i = 0; i < 4 && shown() != before; ++i) {
            // A key press consists of two events, down and up.
            engine.Input().PostKey({.key = "escape"}, true);
            engine.Input().PostKey({.key = "escape"}, false);
            Wait(20);
        }
        EXPECT_EQ(shown(), before) << "jump " << jump.SkipId << " has no way back";
    }
}

TEST_F(LobbyMainThreadsTest, TheAdviceToCollectFragmentsLeadsToHeroesForFragments) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "TaskButton");
    Press("LobbyTaskPanel", "Earn");
    Press("LobbyGrowRewardPanel", "HeroToggle");
    // The advice is the second row, as rows count from 0.
    PressRow("LobbyGrowRewardPanel", "Container", 1, "StartButton");
    Await("LobbyShopPanelNewGoods", "GoodsView");
}

TEST_F(LobbyMainThreadsTest, ABoughtAnnouncerCanBeChosen) {
    AwaitLobby();
    UIHelper::UISkip(1451);   // "Go", after a purchase
    const std::string voices = "LobbyVoicePanel";
    ASSERT_TRUE(Until([&] {
        // The screen may not exist yet, so the list is checked for null before its rows are
        // counted.
        SceneObject* const list = In(voices, "ListContent");
        return list && list->Get<UIList>()->Count() > 1;
    }));
    PressRow(voices, "ListContent", 1);
    // This announcer isn't owned yet, so it can't be chosen. The button appears once the purchase
    // has arrived.
    EXPECT_FALSE(Visible(voices, "UseButton"));
    Press(voices, "BuyButton");
    Press("LobbyShopBuyVoicePanel", "BuyButton");
    Await(voices, "UseButton");
    // Read after the purchase, so that only the choice itself can account for the change.
    const int before = UserInfoManager::Instance().voicePackage.Value();
    // The window with the bought goods would otherwise lie over the button.
    CloseRewards();
    Press(voices, "UseButton");
    EXPECT_TRUE(Until([&] { return UserInfoManager::Instance().voicePackage.Value() != before; }));
}

// The line ends before the custom block or at the first line break. A voice message leaves a
// public line empty but is announced in the legion's, and a room's line has no channel in front.
TEST(LobbyNews, ChatLines) {
    LoadTexts("en");
    const struct {
        ChatData message;
        const char* line;
    } cases[] = {
        {{{"Ann"}, EChatTabType::Public, false, "come<Custom>1,2</Custom>"}, "[Channel] Ann: come"},
        {{{"Ann"}, EChatTabType::Public, true, "x"}, "[Channel] Ann: "},
        {{{"Bo"}, EChatTabType::Legion, true, ""}, "[Legion] Bo: has sent a voice message"},
        {{{"Bo"}, EChatTabType::Room, false, "one\ntwo"}, "Bo: one"},
    };
    for (const auto& [message, line] : cases) EXPECT_EQ(LobbyNews::GetContent(message), line);
}

TEST_F(LobbyMain, TracksTheServersDayAndMinute) {
    ClientDayMgr& day = ClientDayMgr::Instance();
    day.Load();
    SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<ClientDayBusiness>();
    using std::chrono::seconds;
    // The distance from the clock's zero to the new year in whole seconds, measured between two
    // times of the same zone.
    const auto newYear = std::chrono::duration_cast<seconds>(DateTime(2027, 1, 1) - TimeHelper::At(0));
    // Sets the clock to four seconds before midnight, in milliseconds. After two seconds it is
    // still the 31st, minute 59; three more lead one second past midnight, to day 1, minute 0.
    Clocks::Lobby().Calibration((newYear.count() - 4) * 1000);   // in the server's time zone
    Seconds(2);
    EXPECT_EQ(std::pair(day.clientDay.Value(), day.clientMin.Value()), std::pair(31, 59));
    Seconds(3);
    EXPECT_EQ(std::pair(day.clientDay.Value(), day.clientMin.Value()), std::pair(1, 0));
    day.Unload();
}
}   // namespace
