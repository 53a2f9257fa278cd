/*
 * Plays through the hero pages, the presale and the lamp looks like a user, by presses and drags
 * against a development server. The tests check both what the panels show and what the client's
 * data managers hold. They wait for the lobby first, and await results of requests with Until,
 * since answers arrive some time after the press. ASSERT is used where the following steps make no
 * sense without the result.
 */
#include "core/ui/effects/ui_exhibition_image.h"
#include "devserver/goods.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/hero_booking.h"
#include "lobby/heropages/lobby_hero_booking_panels.h"
#include "lobby/road_test.h"
#include "lobby/shop/shop_business.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/store.h"

namespace {
struct HeroPagesThreadsTest : RoadTest {
    UserInfoManager& player = UserInfoManager::Instance();
    SummonerUserHeroManager& heroes = SummonerUserHeroManager::Instance();
};

// From the hall of heroes to a hero's page: skins, story, and the next hero, which the player buys.
TEST_F(HeroPagesThreadsTest, ShowEverythingAboutAHero) {
    AwaitLobby();
    GameUI::UIHelper::ShowPanel("LobbyHeroHallPanel");
    PressText("Halvard");
    ASSERT_TRUE(Until([this] { return Visible("LobbyHeroInfoPanel", "comLeftPanel"); }));
    Picture("hero_3d");
    const auto* const film = In("LobbyHeroInfoPanel", "3dheroFx")->Get<GameUI::UIExhibitionImage>();
    EXPECT_TRUE(film->texture());
    Wait(90);   // the greeting is over
    finger.Drag(Vector2(200, 400), Vector2(320, 400), 10);
    finger.Tap(Vector2(240, 420));
    Picture("hero_3d_touched");
    Press("LobbyHeroInfoPanel", "3dheroCheck");
    Picture("hero");
    // A reference into the manager's list, so the wait below sees the new PutOnSkinId without
    // another lookup. It holds only while no heroes are added or removed.
    const SummonerUserHero& hero = *heroes.GetSummonerUserHeroByID(1001);
    const int skinId = hero.PutOnSkinId;
    // Drags left from the default skin and right from another one, so that a skin other than the
    // worn one gets chosen. Otherwise PutOnSkinId couldn't change below.
    finger.Drag(Vector2(1000, 500), Vector2(skinId == hero.DefaultSkinId ? 760 : 1200, 500), 20);
    Picture("hero_skin");
    PressText("Wear it");
    EXPECT_TRUE(Until([&] { return hero.PutOnSkinId != skinId; }));

    Press("LobbyHeroInfoPanel", "btnOpenStory");
    Picture("hero_story");
    // Measures anew at each call, so that two calls show whether the text has moved in between.
    const auto story = [this] {
        return MiddleOf(*In("LobbyHeroStoryPanel", "txtContent")->Get<GameUI::UIText>());
    };
    const Vector2 place = story();
    Wait(200);
    EXPECT_LT((story() - place).Length(), 1);   // a short story doesn't scroll
    Press("LobbyHeroStoryPanel", "btnClose");
    for (int i = 0; i < 4; ++i) {
        Press("LobbyHeroInfoPanel", "btnNext");
        Wait(10);
    }
    Picture("hero_not_owned");
    server.Do([](DevServer::World& world) {
        DevServer::Give(world, world.accounts.RoleOf("ann"), {DevServer::GoodsKind::Gold, 0, 50'000});
    });
    // The client has to know of the gold before it buys. The comparison is strict, so the 50,000
    // given suffice only on top of some gold that the player already had.
    ASSERT_TRUE(Until([] { return UserInfoManager::Instance().Money.Value() > 50'000; }));
    // Counts only permanent heroes, so one merely lent or on trial wouldn't pass for the purchase.
    const int owned = heroes.OwnHeroCount();
    Press("LobbyHeroInfoPanel", "btnBuy");
    Press("MessageBuyHeroPanel", "btnTypeCoin");
    EXPECT_TRUE(Until([&] { return heroes.OwnHeroCount() == owned + 1; }));
}

// The shop remembers which role it lists, but other pages show heroes of all roles.
TEST_F(HeroPagesThreadsTest, AHeroOfAnyRoleIsShown) {
    const std::string page = "LobbyHeroInfoPanel";
    AwaitLobby();
    GameUI::UIHelper::ShowPanel("LobbyShopPanel");
    Press("LobbyShopPanel", "Hero");
    // Leaves the shop on one role before the hero's page is opened from another tab.
    Press("LobbyShopPanelHero", "Assist");
    Press("LobbyShopPanel", "Recommend");
    PressRow("LobbyShopPanelRecommend", "HorizontalList", 0, "OpenHeroInfoBtn");
    EXPECT_TRUE(Until([&] { return Text(page, "txtNameHero") == "Marrit"; }));
    // The second way in has to open the page afresh. It expects another name, so a text left from
    // the first hero can't satisfy it.
    GameUI::UIHelper::HidePanel(page);
    Press("LobbyShopPanel", "Hero");
    GameUI::UIHelper::ShowPanel("LobbyPerWeekOnPanel");
    Press("LobbyPerWeekOnPanel", "ShowHeroBtn");
    EXPECT_TRUE(Until([&] { return Text(page, "txtNameHero") == "Tirza"; }));
}

// Follows a presale from booking to collecting. This needs a server whose presale can be booked
// while collecting is already open, as the state becomes GetReward only after openTime.
TEST_F(HeroPagesThreadsTest, BookAHeroBeforeItsRelease) {
    AwaitLobby();
    HeroBookingDataMgr& booking = HeroBookingDataMgr::Instance();
    ASSERT_TRUE(Until([&] { return booking.GetHeroBookingData() != nullptr; }));
    // The frame has to stay open from here on: its OnUpdate calls TickState, which brings the
    // state to GetReward once the flags have come.
    GameUI::UIHelper::ShowPanel("LobbyHeroBookingTabPanel", {bookingTab = "HeroTimeLimit"});
    Picture("booking");
    const int diamonds = player.EMoney.Value();
    Press("LobbyHeroBookingPanel", "BtnBuy");
    // Such a price needs a confirmation.
    Await("WindowConfirmPanel");
    EXPECT_EQ(player.EMoney.Value(), diamonds);
    Press("WindowConfirmPanel", "OkButton");
    ASSERT_TRUE(Until([&] { return booking.PanelState.Value() == HeroBookingDataMgr::State::GetReward; }));
    EXPECT_EQ(player.EMoney.Value(), diamonds - 320);
    // Awaited separately, because the count is asked for only after the booking has succeeded.
    EXPECT_TRUE(Until([&] { return booking.GetHeroBookingData()->leftLimited == 99; }));
    Picture("booking_booked");
    UIUniverseManager::Instance().HideUI("WindowGetItemPanel");
    Press("LobbyHeroBookingPanel", "BtnGet");
    // The hero must be owned for good; one with an expiry time wouldn't do.
    EXPECT_TRUE(Until([&] { return heroes.GetSummonerUserHeroByID(1016)->IsOwnedForever(); }));
    Wait(30);
    Picture("booking_taken");
    EXPECT_EQ(booking.PanelState.Value(), HeroBookingDataMgr::State::Rewardok);
}

TEST_F(HeroPagesThreadsTest, BuyAndUseAnotherLamp) {
    AwaitLobby();
    GameUI::UIHelper::ShowPanel("LobbyPrepareWarPanel");
    Press("LobbyPrepareWarPanel", "EyeSkin");
    const EyeSkinDataMgr& eyes = EyeSkinDataMgr::Instance();
    ASSERT_TRUE(Until([&] { return eyes.OwnUsing == GoodsId::HandLamp; }));
    // The list puts the look in use first, at row 0, so row 1 is the first that can be changed to.
    PressRow("LobbyEyeSkinPanel", "ListContent", 1);
    Picture("eye_skins");
    Purchase lamp{.id = GoodsId::StormLamp, .buyType = BuyServerType::Coin, .storeType = GoodsType::EyeSkin};
    // Buys directly, without the panel's button, which only leads to another page.
    ShopBusiness::Buy(GameMsg::ELobbyMsgProto::StoreBuyEyeSkinItem, lamp);
    // Accepts both outcomes of the purchase: the lamp waits to be put to use, or is in use
    // already. The button is pressed only in the first case, and it acts on the selected row, not
    // on the lamp just bought.
    ASSERT_TRUE(Until([this] {
        return Visible("LobbyEyeSkinPanel", "UseButton") ||
               EyeSkinDataMgr::Instance().OwnUsing == GoodsId::StormLamp;
    }));
    if (eyes.OwnUsing != GoodsId::StormLamp) Press("LobbyEyeSkinPanel", "UseButton");
    EXPECT_TRUE(Until([&] { return eyes.OwnUsing == GoodsId::StormLamp; }));
}
}   // namespace
