/*
 * Plays through the rune screens against the development server: filling and upgrading a page,
 * choosing skills, sharing, combining, selling, drawing and recommendations. A test opens a tab
 * with Open, presses controls as a player would and then compares the managers' data or what the
 * panels show. Results that depend on an answer are awaited with Until, since they arrive some
 * time after the press. The steps within a test build on each other, so their order and the
 * numbers expected later belong together.
 */
#include "devserver/goods.h"
#include "devserver/service.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/road_test.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/runes/rune_compose.h"
#include "lobby/runes/rune_master.h"
#include "lobby/runes/rune_page_helper.h"
#include "net/ask_lobby.h"
#include "protocol/messages/runes.h"

namespace {
// Open waits for the lobby before it shows the rune panel, so it has to come before any use of
// Page or of a tab's controls.
struct RunesThreadsTest : RoadTest {
    void Open(const char* tab) {
        AwaitLobby();
        GameUI::UIHelper::ShowPanel("LobbyRunePanel");
        Press("LobbyRunePanel", tab);
    }

    // Looked up anew at each call, so a check repeated by Until sees the page that is current at
    // that moment. There must be a current page.
    static RunePage& Page() { return *RunePageMgr::Instance().CurRunePage(); }
};

TEST_F(RunesThreadsTest, APageIsFilledAndImproved) {
    Open("RuneInlay");
    Await("LobbyRuneInlayBagPanel", "Rune");
    Picture("runes_empty");
    // Each press adds a rune of level 1, so the total equals the number of runes. Waiting for it
    // before the next press keeps this test apart from the one with quick taps below.
    for (int runes = 1; runes <= 8; ++runes) {
        Press("LobbyRuneInlayBagPanel", "Rune");
        ASSERT_TRUE(Until([&] { return Page().RuneTotalLevel.Value() == runes; }));
    }
    Picture("runes_skill");
    // The eighth level has brought the news of a skill, which is closed before the page is used
    // again.
    Press("WindowRuneSkillPanel", "Button");
    Wait(10);
    EXPECT_EQ(RunePageHelper::GetActiveRuneSkill(Page()).size(), 1U);
    Picture("runes_full");

    Press("LobbyRuneCategoryPanelItConcerns", "Hole");
    Picture("runes_hole");
    Press("LobbyRuneReplacePanel", "UpgradeButton");
    Picture("runes_upgrade");
    const int chips = RuneChipMgr::Instance().CommonChipNum.Value();
    Press("LobbyRuneUpgradeLevelPanel", "UpgradeBtn");
    // The first upgrade must cost exactly 20 chips. It raises one rune by a level, which takes the
    // page's total from 8 to 9.
    ASSERT_TRUE(Until([&] { return RuneChipMgr::Instance().CommonChipNum.Value() == chips - 20; }));
    CloseRewards();
    EXPECT_EQ(Page().RuneTotalLevel.Value(), 9);
    Press("LobbyRuneUpgradeLevelPanel", "UpgradeBtn");   // the next rune is selected even if no hole is free
    // The price of the second upgrade isn't fixed here; the chips only have to fall below what the
    // first one left.
    ASSERT_TRUE(Until([&] { return RuneChipMgr::Instance().CommonChipNum.Value() < chips - 20; }));
    CloseRewards();
    const int level = Page().RuneTotalLevel.Value();
    EXPECT_GT(level, 9);
    Press("LobbyRuneUpgradeLevelPanel", "CloseButton");
    Press("LobbyRuneCategoryPanelItConcerns", "Hole");
    Press("LobbyRuneReplacePanel", "UnuseButton");
    // Taking a rune out must lower the total, whatever level the rune had reached.
    ASSERT_TRUE(Until([&] { return Page().RuneTotalLevel.Value() < level; }));
}

// Some lobbies answer first and report the page's change afterwards.
TEST_F(RunesThreadsTest, QuickTapsFillOnePlaceAfterTheOther) {
    // The style applies until the end of this test, when the object goes out of scope.
    const GameMsg::ScopedServerStyle style(GameMsg::ServerStyle::ResponseFirst);
    Open("RuneInlay");
    Await("LobbyRuneInlayBagPanel", "Rune");
    // No waiting between the presses: each has to choose a hole that the earlier ones haven't
    // taken, even if the page doesn't show their runes yet. Two runes for the same hole would
    // leave the total below 3.
    for (int i = 0; i < 3; ++i) Press("LobbyRuneInlayBagPanel", "Rune");
    EXPECT_TRUE(Until([] { return Page().RuneTotalLevel.Value() == 3; })) << Page().RuneTotalLevel.Value();
}

TEST_F(RunesThreadsTest, OnlyUnlockedGreatRuneSkillsCanBeChosen) {
    const std::string skills = "LobbyRuneSkillBagPanel";
    const auto great = [] { return RunePageHelper::GetRuneCategory(Page(), RuneType::Essence); };
    const auto closeNews = [&] {
        // The news can take a moment to appear, and closing one window may reveal another, so this
        // goes on until none is shown.
        Wait(20);
        while (Shown("WindowRuneSkillPanel")) {
            Press("WindowRuneSkillPanel", "Button");
            Wait(10);
        }
    };
    constexpr int kind = 603150;
    const auto putIn = [&](int runes) {   // runes of level 5
        // Finds a rune of this kind among those the player has. The request needs its key in
        // DicRune, not the id of its kind in the tables.
        const auto rune = std::ranges::find_if(RuneMgr::Instance().DicRune,
                                               [](const auto& one) { return one.second->Data->id == kind; });
        // One rune at a time: the free hole is read from the page, so the level must have risen
        // before the next hole is chosen.
        for (; runes > 0; --runes) {
            const int level = great()->Level.Value();
            using Request = GameMsg::RuneInlayRuneRequest;
            AskLobbyInTurn<&Request::PageId, &Request::Pos, &Request::RuneId>(
                RunePageMgr::Instance().CurRunePageID(), RuneCategoryHelper::GetCanInlayHole(*great())->Pos,
                rune->first);
            ASSERT_TRUE(Until([&] { return great()->Level.Value() > level; }));
        }
        closeNews();
        // Opens the list of skills for the presses that follow.
        PressRow("LobbyRuneCategoryPanelEssence", "RuneSkillList", 0);
        Wait(10);
    };
    Open("RuneInlay");
    // Six runes are enough for both calls of putIn, which use two and then four.
    server.Do([&](DevServer::World& world) {
        DevServer::Give(world, world.accounts.RoleOf("ann"), {DevServer::GoodsKind::Rune, kind, 6});
    });
    Press("LobbyRuneInlayPanel", "Essence");
    Wait(20);
    putIn(2);   // level 10; the second skill opens at 26
    std::string hint;
    // Catches the text of the hint. It writes to a local variable, so it is removed again before
    // the test ends.
    GameUI::Window::reader = [&](const std::string& text) { hint = text; };
    PressRow(skills, "UIList_RuneSkill", 1);
    Wait(20);
    GameUI::Window::reader = {};
    // Two runes of level 5 make 10, and 26 - 10 leaves 16 missing.
    EXPECT_EQ(hint, "Rune levels missing for this skill: 16");

    // Six runes of level 5 make 30, which is above the 26 that the second skill needs.
    putIn(4);
    // The first skill is chosen before the second so that the check below also shows that the mark
    // moves: only row 1 may keep it.
    PressRow(skills, "UIList_RuneSkill", 0);
    closeNews();
    PressRow(skills, "UIList_RuneSkill", 1);
    closeNews();
    EXPECT_TRUE(great()->LstRuneSkill[1]->Active.Value());
    Picture("runes_great_skill");
    auto* const list = In(skills, "UIList_RuneSkill")->Get<GameUI::UIList>();
    for (const int row : {0, 1})
        EXPECT_EQ(list->GetListItemAtIndex(row)
                      ->Owner()
                      .Find("SelectImage")
                      ->Get<GameUI::UIComponent>()
                      ->Visiable(),
                  row == 1);
}

TEST_F(RunesThreadsTest, APageIsSharedUnderItsCustomName) {
    Open("RuneInlay");
    Press("LobbyRuneInlayPanel", "EditPageNameButton");
    Type("WindowPromptPanel", "UIInputField", "Fail");   // also the key of a text
    Press("WindowPromptPanel", "OKButton");
    ASSERT_TRUE(Until([] { return Page().RunePageName == "Fail"; }));
    // The hint has to be gone before the next button is pressed.
    ASSERT_TRUE(Until([] { return !Shown("WindowHintPanel"); }));
    Press("LobbyRuneInlayPanel", "BtnShare");
    Await("LobbyChatPanel");
    // The 23 characters are the length of the expected beginning; what follows it isn't checked.
    // The name must appear as typed and not as the text that has this key.
    EXPECT_EQ(ChatManager::Instance().typeAhead.substr(0, 23), "My runes: Fail, level 0");
}

TEST_F(RunesThreadsTest, RunesAreCombinedOnceIfTheConnectionBreaks) {
    Open("RuneCompose");
    Press("LobbyRuneComposePanel", "Bag");
    Press("LobbyRuneComposePanel", "Rune");
    Wait(10);
    // The answer is held back for 12 seconds, so it is still on its way when the connections are
    // cut. The settings are reset afterwards so that the repeated exchange isn't slowed down.
    server.Set({.delayMs = 12'000});
    Press("LobbyRuneComposePanel", "ComposeButton");
    Rest(1);
    server.Do(CutConnections);
    server.Set({});
    // The first place must become empty although the connection that carried the request was lost.
    EXPECT_TRUE(Until([] { return !RuneComposeDataMgr::Instance().RuneCompose[0].rune; }));
}

TEST_F(RunesThreadsTest, RunesAreCombinedSoldAndDrawn) {
    Open("RuneCompose");
    Picture("runes_compose");
    Press("LobbyRuneComposePanel", "Bag");
    Press("LobbyRuneComposePanel", "Rune");
    Picture("runes_compose_full");
    Press("LobbyRuneComposePanel", "ComposeButton");
    CloseRewards();
    const auto countOf = [](int table) { return RuneMgr::Instance().GetRuneHaveNumber(table); };
    // Which of these six kinds comes out is left open, but there must be exactly one rune of them
    // in all.
    EXPECT_EQ(countOf(600120) + countOf(600220) + countOf(601120) + countOf(601220) + countOf(602120) +
                  countOf(602220),
              1);
    Press("LobbyRuneComposePanel", "Bag");   // closes the bag; the new rune is in the next one
    PressRow("LobbyRuneComposePanel", "BagLevelCategoryList", 1);
    Picture("runes_compose_next");
    EXPECT_TRUE(Visible("LobbyRuneComposePanel", "Rune"));

    Press("LobbyRunePanel", "ShopRuneStore");
    Await("LobbyRuneShopPanel", "Goods");
    Picture("runes_shop");
    // Asks the list anew each time, since the filter changes its length.
    const auto rowCount = [&] {
        return In("LobbyRuneShopPanel", "lstShopRune")->Get<GameUI::UIList>()->Count();
    };
    const int all = rowCount();
    for (const int attribute : {2, 0}) {   // runes with the chosen attribute; then all again
        Press("LobbyRuneShopPanel", "BtnAttribute");
        Wait(10);
        Picture("runes_filter");
        finger.Tap(MiddleOf(*In("LobbyRuneAttributeSelectPanel", "Grid")
                                 ->Get<GameUI::UIList>()
                                 ->GetListItemAtIndex(attribute)));
        Press("LobbyRuneAttributeSelectPanel", "BtnOk");
        Wait(10);
        // Covers both rounds: with row 2 chosen the count must differ from the full list, and with
        // row 0 it must match it again.
        EXPECT_EQ(rowCount() == all, attribute == 0);
    }
    Press("LobbyRuneShopPanel", "BtnSell");
    Press("LobbyRuneSellPanel", "Toggle");
    Picture("runes_sell");
    const int chips = RuneChipMgr::Instance().CommonChipNum.Value();
    Press("LobbyRuneSellPanel", "BtnOk");
    Press("WindowConfirmPanel", "OkButton");
    ASSERT_TRUE(Until([&] { return RuneChipMgr::Instance().CommonChipNum.Value() > chips; }));
    CloseRewards();

    Press("LobbyRuneShopPanel", "BtnRuneMaster");
    Await("LobbyRuneMasterPanel", "GoldBtnOne");
    Picture("runes_master");
    const auto runes = RuneMgr::Instance().DicRune.size();
    Press("LobbyRuneMasterPanel", "GoldBtnTen");
    CloseRewards();
    // Only growth is checked, not how many of the ten draws added an entry.
    EXPECT_GT(RuneMgr::Instance().DicRune.size(), runes);

    // The screen shows a new free draw without being opened again.
    RuneMasterUIDataMgr& master = RuneMasterUIDataMgr::Instance();
    // The time is set directly in the data, 3000 ahead of the lobby's clock, so the layer is
    // hidden at first and has to appear while the page stays open.
    master.MoneyUIData.freeData = Clocks::Lobby().Now() + 3000;
    Raise(LobbyEvent::RUNEMASTER_SHOWRESULTPANEL, false);
    EXPECT_FALSE(Visible("LobbyRuneMasterPanel", "GoldIsFreeInfoLayer"));
    EXPECT_TRUE(Until([&] { return Visible("LobbyRuneMasterPanel", "GoldIsFreeInfoLayer"); }));

    // Draws answered while the page was closed are shown later.
    GameUI::UIHelper::HidePanel("LobbyRuneMasterPanel");
    // Stands for a draw whose answer came while the page was closed. The page must show it when
    // opened and then empty the list, or the same runes would be shown again.
    master.resultRuneItems = {600120};
    GameUI::UIHelper::ShowPanel("LobbyRuneMasterPanel");
    CloseRewards();
    EXPECT_TRUE(master.resultRuneItems.empty());
}

TEST_F(RunesThreadsTest, RunesAreRecommendedForEachHero) {
    Open("RuneRecommend");
    Wait(40);
    Picture("runes_recommend");

    // After another page was open, the last chosen role of heroes is still selected.
    const std::string page = "LobbyRuneRecommendTabPanel";
    const auto heroes = [&] { return In(page, "lstFullHero")->Get<GameUI::UIList>()->Count(); };
    Press(page, "ExpandButton");
    // Counted with the view expanded and before a role is chosen, as the measure for the filtered
    // count.
    const int all = heroes();
    Press(page, "Tank");
    const int tanks = heroes();
    EXPECT_LT(tanks, all);
    Press(page, "RetractHeroViewBtn");
    // Leaves for the shop and comes back, which is what could lose the chosen role.
    for (const char* const tab : {"ShopRuneStore", "RuneRecommend"}) {
        Press("LobbyRunePanel", tab);
        Wait(20);
    }
    Press(page, "ExpandButton");
    EXPECT_EQ(heroes(), tanks);
    Press(page, "RetractHeroViewBtn");
    Press("LobbyRuneRecommendPanel", "Rune");
    Picture("runes_buy");
    const int diamonds = UserInfoManager::Instance().EMoney.Value();
    Press("MessageRuneRecommBuyPanel", "btnTypeDiamond");
    // The price isn't checked, only that diamonds were spent.
    ASSERT_TRUE(Until([&] { return UserInfoManager::Instance().EMoney.Value() < diamonds; }));
    CloseRewards();
}
}   // namespace
