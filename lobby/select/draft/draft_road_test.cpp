#include "core/ui/lists/ui_3d_scroll_view.h"
#include "core/ui/ui_tools.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "lobby/login/screens/road_test.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/select/draft/lobby_bp_data_manager.h"

namespace {
using namespace LobbyBPDefine;

// In a custom room, a player bans and picks heroes in turns with computer players.
struct DraftRoadThreadsTest : RoadTest {
    static constexpr const char *draft = "LobbyBPPanel", *heroes = "LobbyBPHeroListPanel",
                                *skins = "LobbyBPHeroInfoPanel";
    static const Summoner& Own() { return *SummonerMgr::Instance().Player(); }
    static int HeroOf(const std::string& uid) {
        return SummonerMgr::Instance().GetSummoner(uid)->SummonerInfo->HeroId();
    }
    bool AwaitTurn(PlayerStep step) {
        return Until([=] { return Own().SummonerBPInfo->PlayerStep.Value() == step; });
    }
    // The first button of that name in the visible rows.
    GameUI::UIButton* Among(const char* panel, const char* list, const std::string& name) {
        SceneObject* const rows = In(panel, list);
        if (!rows) return nullptr;
        for (auto* const button : rows->GetAllBelow<GameUI::UIButton>())
            if (button->Name() == name && button->Visiable()) return button;
        return nullptr;
    }
    GameUI::UIButton* InCamp(const std::string& name) { return Among(draft, "BlueSummonerList", name); }
    // The first free hero in the list, starting at this index.
    void TapHero(int from) {
        GameUI::UIList& list = *In(heroes, "HeroList")->Get<GameUI::UIList>();
        while (from + 1 < list.Count() && !list.GetListItemAtIndex(from)->Selectable()) ++from;
        PressRow(heroes, "HeroList", from);
    }
};

TEST_F(DraftRoadThreadsTest, HeroesAreBannedAndChosenInTurns) {
    const std::string create = "LobbyArenaCreatePanel", room = "LobbyArenaCustomRoomPanel";
    AwaitLobby();
    server.Do([](DevServer::World& world) {   // all heroes, so that Ann may swap with anybody
        for (const int hero : DevServer::AllHeroes())
            DevServer::Give(world, world.accounts.RoleOf("ann"), {DevServer::GoodsKind::Hero, hero});
    });
    Press("LobbyMainNewPanel", "zidingyiButton");
    ASSERT_TRUE(Until([&] { return Visible(create, "Draft"); })) << Story();
    Press(create, "Draft");
    Press(create, "CreateButton");
    ASSERT_TRUE(Until([&] { return Visible(room, "StartButton"); })) << Story();
    Press(room, "StartButton");

    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_Ban)) << Story();
    ASSERT_TRUE(Until([&] { return Visible(heroes, "Button_Confirm"); })) << Story();
    Wait(20);
    TapHero(4);
    ASSERT_TRUE(
        Until([] { return LobbyBPDataManager::Instance().GetBanHeroCount(MobaRoom::Camp::CampA) == 1; }));
    Picture("ban");
    Press(heroes, "Button_Confirm");
    ASSERT_TRUE(Until([&] { return Visible(heroes, "Button_WantBan"); })) << Story();
    TapHero(8);
    Press(heroes, "Button_WantBan");
    EXPECT_TRUE(Until([&] { return Visible(draft, "WantBox"); })) << Story();
    Picture("wish");

    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_Pick)) << Story();
    EXPECT_EQ(LobbyBPDataManager::Instance().GetBanHeroCount(MobaRoom::Camp::CampB), 2);
    Wait(20);
    TapHero(0);
    ASSERT_TRUE(Until([] { return Own().SummonerInfo->HeroId() != 0; })) << Story();
    const GameUI::UIList& list = *In(heroes, "HeroList")->Get<GameUI::UIList>();
    const GameUI::UIListItem& tapped = *list.GetListItemAtIndex(list.SelectedIndex());
    // The hero is taken, but by Ann herself.
    EXPECT_NE(tapped.Owner().Find("Image_HeroIcon")->Get<GameUI::UIImage>()->material(), UITools::Gray());
    Picture("pick");
    Press(heroes, "Button_Confirm");
    ASSERT_TRUE(Until([&] { return Visible(skins, "SkinView"); })) << Story();
    Picture("skins");
    In(skins, "SkinView")->Get<GameUI::UI3DScrollView>()->SetCenterItem(1);   // a card lends Ann all skins
    const auto putOn = [&] { return Among(skins, "SkinView", "PutOnButton"); };
    ASSERT_TRUE(Until(putOn)) << Story();
    finger.Tap(MiddleOf(*putOn()));
    EXPECT_TRUE(Until([] { return Own().SummonerInfo->SkinId() % 100 == 1; })) << Story();

    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_PrewarAdjustment)) << Story();
    ASSERT_TRUE(Until([&] { return InCamp("Button_Exchange"); })) << Story();
    Picture("adjust");
    Press(draft, "Btn_Talent");
    EXPECT_TRUE(Until([&] { return Visible("LobbyArenaSelectTalentPanel", "btnClose"); })) << Story();
    Press("LobbyArenaSelectTalentPanel", "btnClose");
    const int before = Own().SummonerInfo->HeroId();
    finger.Tap(MiddleOf(*InCamp("Button_Exchange")));
    EXPECT_TRUE(Until([&] { return Own().SummonerInfo->HeroId() != before; })) << Story();
    Picture("swapped");
    EXPECT_TRUE(AwaitTurn(PlayerStep::PlayerStep_CountDown)) << Story();
    Wait(20);
    Picture("last_seconds");
    EXPECT_GT(In("LobbyBPHeroChatPanel", "lstChatHistory")->Get<GameUI::UIList>()->Count(), 0);   // her wish
    EXPECT_TRUE(Until([] { return !InLobby(); })) << Story();   // the battle begins
}

// The player's seat was kept, and the draft continues.
TEST_F(DraftRoadThreadsTest, RestartingTheClientRejoinsTheDraft) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "zidingyiButton");
    ASSERT_TRUE(Until([&] { return Visible("LobbyArenaCreatePanel", "Draft"); })) << Story();
    Press("LobbyArenaCreatePanel", "Draft");
    Press("LobbyArenaCreatePanel", "CreateButton");
    ASSERT_TRUE(Until([&] { return Visible("LobbyArenaCustomRoomPanel", "StartButton"); })) << Story();
    Press("LobbyArenaCustomRoomPanel", "StartButton");
    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_Ban)) << Story();
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Login);
    ASSERT_TRUE(Until([&] {
        return Visible("WinMoniSDKPanel", "btnEnter") || Visible("LobbyHomePanel", "btnOpenList");
    })) << Story();
    if (Visible("WinMoniSDKPanel", "btnEnter")) Press("WinMoniSDKPanel", "btnEnter");
    ASSERT_TRUE(Until([&] { return Visible("LobbyHomePanel", "btnOpenList"); })) << Story();
    Press("LobbyHomePanel", "btnStartGame");
    ASSERT_TRUE(Until([&] { return Visible(draft, "BlueSummonerList"); })) << Story();
    Wait(60);
    Picture("again");
    ASSERT_TRUE(AwaitTurn(PlayerStep::PlayerStep_Pick)) << Story();
    ASSERT_TRUE(Until([&] { return Visible(heroes, "Button_Confirm"); })) << Story();
    TapHero(0);
    EXPECT_TRUE(Until([] { return Own().SummonerInfo->HeroId() != 0; })) << Story();
    Picture("again_pick");
}
}   // namespace
