/*
 * Goes through a purchase, a won battle and the viewing of other players while the server answers
 * in different styles. The first suite takes a style as its parameter and does the shopping and
 * the battle in one session, so BuyABag must end at the main menu, where WinABattle starts. Both
 * compare the client's money before and after. The last test uses swapped responses only, and
 * checks that data ends up with the player for whom it was requested.
 */
#include "app/screens_road.h"
#include "battle/actors/character_director.h"
#include "battleserver/session.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/observe_user_info_business.h"
#include "lobby/select/events.h"
#include "lobby/select/referee.h"
#include "net/ask_lobby.h"
#include "protocol/messages/observe.h"
#include "protocol/server_style.h"

namespace {
using GameMsg::ServerStyle;

// However servers word their messages, an evening must go as it does with our own server.
struct ServerStylesRoadThreadsTest : BattleRoad, testing::WithParamInterface<ServerStyle> {
    void BuyABag() {
        const std::string shop = "LobbyShopPanelProp", question = "MessageBuyItemPanel";
        const int diamonds = UserInfoManager::Instance().EMoney.Value();
        Press("LobbyMainNewPanel", "ShopButton");
        Press("LobbyShopPanel", "Prop");
        Press(shop, "Other");
        AwaitAnswers();   // the list may be filled again
        PressRow(shop, "OtherContent", 0, "BuyBtn");
        Press(question, "btnTypeDiamond");
        Await("WindowGetItemPanel");
        // The lower balance is awaited instead of read once, since it may reach the client after
        // the window has opened.
        EXPECT_TRUE(Until([&] { return UserInfoManager::Instance().EMoney.Value() < diamonds; }));
        Wait(60);
        Escape();
        Escape();
        AwaitMenu("5V5Button");
    }

    void WinABattle() {
        PlayFromLobby();
        ASSERT_TRUE(Until([] { return Own() && Shown("MoveJoystickPanel"); }));
        const int money = UserInfoManager::Instance().Money.Value();
        // Read before the task is sent, because the task runs on the server and gets the team's
        // number as a copy. The enemies give up, so the player must see the box for a victory.
        const int enemies = int(BattleDataManager::Instance().EnemyTeam());
        HurryBattle(4 * Combat::minute);   // until the heroes meet
        Wait(50);
        Picture(Format("style{0}", int(GetParam())));
        server.Do([=](DevServer::World& world) {
            world.battles.Do([=](Combat::Session& battle) { battle.GiveUp(enemies); });
        });
        Await("BattleEndShowEffect", "boxWin");
        ReturnToLobby();
        EXPECT_GT(UserInfoManager::Instance().Money.Value(), money);
    }

private:
    // As a member, the style applies from before the test's body until the fixture is destroyed.
    const GameMsg::ScopedServerStyle style_{GetParam()};
};

TEST_P(ServerStylesRoadThreadsTest, PurchasesAndBattlesWork) {
    AwaitLobby();
    BuyABag();
    WinABattle();
}
INSTANTIATE_TEST_SUITE_P(Servers, ServerStylesRoadThreadsTest,
                         testing::Values(ServerStyle::Brief, ServerStyle::ReversedLists,
                                         ServerStyle::ResponseFirst, ServerStyle::SwappedResponses));

// Viewing two players, one right after the other, shows the right data of each, though the responses don't
// name them.
TEST_F(ScreensRoad, AnswersOutOfOrderAreAssignedCorrectly) {
    const GameMsg::ScopedServerStyle crossed(ServerStyle::SwappedResponses);
    std::string bob, zoe;
    server.Do([&](World& world) {
        Create(world, "ann", "Ann");
        bob = std::to_string(world.accounts.RoleOf("Bob"));   // has played battles
        zoe = std::to_string(Create(world, "zoe", "Zoe"));    // has played none
        for (const std::string& role : {bob, zoe})
            world.database.Do("INSERT INTO pages (role, page, name) VALUES (?, 1, ?)", role, "Of " + role);
    });
    Come("ann", "Ann");
    RefereeManager& judge = RefereeManager::Instance();
    for (const std::string& uid : {bob, zoe}) Raise(LobbyEvent::REFEREE_REQUEST_RUNE_INFO, uid);
    EXPECT_TRUE(Until([&] { return judge.GetRunePage(bob, 1) && judge.GetRunePage(zoe, 1); }));
    for (const std::string& uid : {bob, zoe}) EXPECT_EQ(judge.GetRunePage(uid, 1)->RunePageName, "Of " + uid);

    ObserveUserInfoMgr& players = ObserveUserInfoMgr::Instance();
    // Nothing is awaited between the two requests, so the second pass replaces curData while Bob's
    // records may still be on their way.
    for (const std::string& uid : {bob, zoe}) {
        players.curData = make<UserSundryData>();
        players.curData->baseData = make<UserBaseInfoData>();
        players.curData->baseData->uid = uid;
        ObserveUserInfoBusiness::ObserveBattleRecordBook(uid, 1, 10);
    }
    EXPECT_TRUE(Until([&] { return players.curData->battleRecordBook; }));
    AwaitAnswers();
    // curData now belongs to Zoe, who has no battles. A record here would be one of Bob's.
    EXPECT_TRUE(players.curData->battleRecordBook->recordsList.empty());

    // Ann has switched to her own numbers before Bob's arrive.
    GameUI::UIHelper::ShowPanel("LobbyPersonalInfoRecordPanel");
    players.curData->baseData->uid = bob;
    GameMsg::ObserveBattleStatisticsRequest numbers;
    numbers.Uid = bob;
    numbers.SType = int(MapType::Valley);
    EXPECT_TRUE(TellLobby(numbers));
    // Missing data proves something only after the response has arrived, so this wait must come
    // before the check.
    AwaitAnswers();
    EXPECT_FALSE(BattleStatisticsManager::Instance().GetBattleStatisticsData(MapType::Valley,
                                                                             BattleStatistics::AllSeasons));
}
}   // namespace
