/*
 * Plays a draft the way a player does: it presses the client's buttons, waits until the data or
 * the panels show the result, and takes pictures on the way. Each wait for a turn has to succeed
 * before the next tap, since the taps after it are meant for that step. One test goes from the
 * custom room through ban, wish, pick, skin and swap until the lobby is left; the other restarts
 * the client in the middle of the draft. Both read Ann's progress from her own Summoner.
 */
#include "core/ui/lists/ui_3d_scroll_view.h"
#include "core/ui/ui_tools.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/road_test.h"
#include "lobby/select/draft/lobby_bp_data_manager.h"

namespace {
using namespace LobbyBPDefine;

// In a custom room, a player bans and picks heroes in turns with computer players.
struct DraftRoadThreadsTest : RoadTest {
    static constexpr const char* draft = "LobbyBPPanel";
    static constexpr const char* heroes = "LobbyBPHeroListPanel";
    static constexpr const char* skins = "LobbyBPHeroInfoPanel";
    static const Summoner& Own() { return *SummonerMgr::Instance().Player(); }

    static int HeroOf(const std::string& uid) {
        return SummonerMgr::Instance().GetSummoner(uid)->SummonerInfo->HeroId();
    }

    bool AwaitTurn(PlayerStep step) {
        return Until([=] { return Own().SummonerBPInfo->PlayerStep.Value() == step; });
    }

    // The first button of that name in the visible rows.
    GameUI::UIButton* Among(const char* panel, const char* list, const std::string& name) {
        // Null stands for a missing list as well as for a button that isn't there yet, so callers
        // can use the result as a condition in Until.
        SceneObject* const rows = In(panel, list);
        if (!rows) return nullptr;
        for (auto* const button : rows->GetAllBelow<GameUI::UIButton>())
            if (button->Name() == name && button->Visiable()) return button;
        return nullptr;
    }

    GameUI::UIButton* InCamp(const std::string& name) { return Among(draft, "BlueSummonerList", name); }

    // The first free hero in the list, starting at this index.
    void TapHero(int from) {
        // The search stops at the last row, which is pressed even if it isn't selectable. With 10
        // rows, of which 4 and 5 are taken, starting at 4 presses row 6.
        GameUI::UIList& list = *In(heroes, "HeroList")->Get<GameUI::UIList>();
        while (from + 1 < list.Count() && !list.GetListItemAtIndex(from)->Selectable()) ++from;
        PressRow(heroes, "HeroList", from);
    }
};

TEST_F(DraftRoadThreadsTest, HeroesAreBannedAndChosenInTurns) {
    const std::string create = "LobbyArenaCreatePanel", room = "LobbyArenaCustomRoomPanel";
    AwaitLobby();
    Press("LobbyMainNewPanel", "zidingyiButton");
    Press(create, "Draft");
    Press(create, "CreateButton");
    Await(room, "StartButton");
    server.Do([](DevServer::World& world) {   // all heroes, so that Ann may swap with anybody
        for (const int hero : DevServer::AllHeroes())
            DevServer::Give(world, world.accounts.RoleOf("ann"), {DevServer::GoodsKind::Hero, hero});
    });
    Press(room, "StartButton");

    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_Ban));
    Await(heroes, "Button_Confirm");
    Wait(20);
    TapHero(4);
    // A proposed ban already fills a slot and is counted, so this holds before Button_Confirm is
    // pressed.
    ASSERT_TRUE(
        Until([] { return LobbyBPDataManager::Instance().GetBanHeroCount(MobaRoom::Camp::CampA) == 1; }));
    Picture("ban");
    Press(heroes, "Button_Confirm");
    Await(heroes, "Button_WantBan");
    TapHero(8);
    Press(heroes, "Button_WantBan");
    EXPECT_TRUE(Until([&] { return Visible(draft, "WantBox"); }));
    Picture("wish");

    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_Pick));
    EXPECT_EQ(LobbyBPDataManager::Instance().GetBanHeroCount(MobaRoom::Camp::CampB), 2);
    Wait(20);
    TapHero(0);
    // HeroId is set by the tap alone, before Button_Confirm is pressed below.
    ASSERT_TRUE(Until([] { return Own().SummonerInfo->HeroId() != 0; }));
    const GameUI::UIList& list = *In(heroes, "HeroList")->Get<GameUI::UIList>();
    const GameUI::UIListItem& tapped = *list.GetListItemAtIndex(list.SelectedIndex());
    // The hero is taken, but by Ann herself.
    EXPECT_NE(tapped.Owner().Find("Image_HeroIcon")->Get<GameUI::UIImage>()->material(), UITools::Gray());
    Picture("pick");
    Press(heroes, "Button_Confirm");
    Await(skins, "SkinView");
    Picture("skins");
    In(skins, "SkinView")->Get<GameUI::UI3DScrollView>()->SetCenterItem(1);   // a card lends Ann all skins
    const auto putOn = [&] { return Among(skins, "SkinView", "PutOnButton"); };
    ASSERT_TRUE(Until(putOn));
    finger.Tap(MiddleOf(*putOn()));
    // Only the last two digits are compared, as the hero depends on which one was free: for hero
    // 1001, skin 100101 gives 1 and 100100 gives 0.
    EXPECT_TRUE(Until([] { return Own().SummonerInfo->SkinId() % 100 == 1; }));

    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_PrewarAdjustment));
    ASSERT_TRUE(Until([&] { return InCamp("Button_Exchange"); }));
    Picture("adjust");
    Press(draft, "Btn_Talent");
    EXPECT_TRUE(Until([&] { return Visible("LobbyArenaSelectTalentPanel", "btnClose"); }));
    Press("LobbyArenaSelectTalentPanel", "btnClose");
    // Read before the tap, because a computer teammate may agree at once and the old hero would be
    // lost.
    const int before = Own().SummonerInfo->HeroId();
    finger.Tap(MiddleOf(*InCamp("Button_Exchange")));
    EXPECT_TRUE(Until([&] { return Own().SummonerInfo->HeroId() != before; }));
    Picture("swapped");
    EXPECT_TRUE(AwaitTurn(PlayerStep::PlayerStep_CountDown));
    Wait(20);
    Picture("last_seconds");
    EXPECT_GT(In("LobbyBPHeroChatPanel", "lstChatHistory")->Get<GameUI::UIList>()->Count(), 0);   // her wish
    EXPECT_TRUE(Until([] { return !InLobby(); }));   // the battle begins
}

// The player's seat was kept, and the draft continues.
TEST_F(DraftRoadThreadsTest, RestartingTheClientRejoinsTheDraft) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "zidingyiButton");
    Press("LobbyArenaCreatePanel", "Draft");
    Press("LobbyArenaCreatePanel", "CreateButton");
    Press("LobbyArenaCustomRoomPanel", "StartButton");
    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_Ban));
    Restart();
    Await(draft, "BlueSummonerList");
    Wait(60);
    Picture("again");
    // Ann hasn't banned anybody, so this also shows that the draft goes on without her ban.
    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_Pick));
    // The step comes from the data, so the panel may still be opening; its button has to be there
    // before a row is tapped.
    Await(heroes, "Button_Confirm");
    TapHero(0);
    EXPECT_TRUE(Until([] { return Own().SummonerInfo->HeroId() != 0; }));
    Picture("again_pick");
}
}   // namespace
