#include "lobby/lottery/gold_store.h"
#include "lobby/lottery/lucky_dial.h"
#include "lobby/road_test.h"
#include "lobby/shop/shop_items.h"
#include "protocol/messages/lotteries.h"

namespace {
struct LotteryThreadsTest : RoadTest {
    void OpenStore(const char* tab) {
        AwaitLobby();
        Press("LobbyMainNewPanel", "ShopButton");
        Press("LobbyShopPanel", tab);
        Until([] { return !AwaitsServer(); });
        Wait(30);
    }

    // Closes the windows that show the prizes of a draw.
    void Take(const std::string& picture) {
        Await("WindowGetItemPanel");
        Picture(picture);
        for (const char* const window :
             {"WindowGetItemPanel", "WindowGetHeroPanel", "WindowGetGoldStorePanel"})
            if (Shown(window)) UIUniverseManager::Instance().HideUI(window);
        Wait(20);
    }

    UserInfoManager& player = UserInfoManager::Instance();
};

// The balance only changes when the light reaches the prize. Then follow the other ring and the shop.
TEST_F(LotteryThreadsTest, DrawWithDiamondsAndPebbles) {
    OpenStore("GoldStore");
    Picture("gold_store");
    const int diamonds = player.EMoney.Value();
    Press("LobbyShopPanelGoldStore", "pButtonPoisonBtn1");
    ASSERT_TRUE(Until([] { return !GoldStoreManager::Instance().Poison.isCallBack; }));
    EXPECT_EQ(player.EMoney.Value(), diamonds);
    Picture("gold_store_runs");
    Take("gold_store_won");
    EXPECT_NE(player.EMoney.Value(), diamonds);
    EXPECT_EQ(ShopItemManager::Instance().DicShopRewardNumber[ShopRewardType::Gold], 99);

    Press("LobbyShopPanelGoldStore", "Trainee");
    Until([] { return !AwaitsServer(); });
    Picture("gold_store_pebbles");
    const int pebbles = player.PebbleNum.Value();
    Press("LobbyShopPanelGoldStore", "pButtonTraineeBtn5");
    ASSERT_TRUE(Until([] { return GoldStoreManager::Instance().Trainee.draw->index == 2; }));
    Picture("gold_store_strip");
    Press("LobbyShopPanelGoldStore", "StoneForging");   // doesn't wait for the rest
    Take("gold_store_five");
    EXPECT_NE(player.PebbleNum.Value(), pebbles);

    Picture("gold_store_forge");
    const int stones = player.GoldStoreNumber.Value();
    Press("LobbyShopPanelGoldStore", "BuyBtn");
    Press("MessageBuyItemPanel", "btnTypeGoldStone");
    EXPECT_TRUE(Until([&] { return player.GoldStoreNumber.Value() < stones; }));

    Take("gold_store_stones");

    // Opened again, the store only fills the wheel that it shows.
    Press("LobbyShopPanelGoldStore", "Trainee");
    Press("LobbyShopPanel", "BackButton");
    ASSERT_TRUE(Until([&] {   // some prizes bring a higher score, which is announced
        TryPress("WindowGetNameplateUpgaredPanel", "OKButton");
        if (Shown("LobbyPersonalInfoPanel")) {
            for (const bool down : {true, false}) engine.Input().PostKey({.key = "escape"}, down);
            Wait(40);
        }
        return Visible("LobbyMainNewPanel", "ShopButton");
    }));
    SceneUniverseMgr::Instance().FocusScene()->UnloadNotimportantPages();
    Press("LobbyMainNewPanel", "ShopButton");
    Press("LobbyShopPanel", "GoldStore");
    Until([] { return !AwaitsServer(); });
    Wait(20);
    Picture("gold_store_again");
    EXPECT_FALSE(Logged("The wheel has no item"));
}

TEST_F(LotteryThreadsTest, WinOnTheWheelOfNewGoods) {
    server.Do([](DevServer::World& world) {
        world.withholdsAnswer = [times = 0](int id, std::string_view) mutable {
            return id == GameMsg::ELobbyMsgProto::QueryLotteryList && ++times == 1;
        };
    });
    OpenStore("NewGoods");
    Rest(5);   // the prizes are requested again
    Picture("new_hero");
    const int diamonds = player.EMoney.Value();
    Press("LobbyShopPanelNewGoods", "GetHero5Btn");
    ASSERT_TRUE(Until([&] { return player.EMoney.Value() < diamonds; }));
    Picture("new_hero_turns");
    Take("new_hero_won");
    Press("LobbyShopPanelNewGoods", "NewSkin");
    Picture("new_skin");
    Press("LobbyShopPanelNewGoods", "HeroChip");
    Picture("new_hero_chips");
    Press("LobbyShopPanelNewGoods", "SkinChip");
    Picture("new_skin_chips");
}

TEST_F(LotteryThreadsTest, TurnTheLuckyDial) {
    AwaitLobby();
    LuckyDialModel& dial = *LobbyLuckyDialDataMgr::Instance().model;
    ASSERT_TRUE(Until([&] { return dial.ActivityBtn.Value(); }));
    Press("LobbyMainNewPanel", "luckyDialButton");
    Picture("dial");
    Press("LobbyLuckyDialPanel", "Btn1_btn");
    ASSERT_TRUE(Until([&] { return dial.randomIndex.Value() >= 0; }));
    const std::int64_t turnTime = Clocks::Lobby().Now();
    EXPECT_EQ(dial.RemainNum.Value(), 3);   // unchanged until the wheel stops
    ASSERT_TRUE(Until([&] { return dial.randomIndex.Value() < 0; }));
    Picture("dial_stops");
    Take("dial_won");
    EXPECT_EQ(dial.RemainNum.Value(), 2);
    EXPECT_EQ(dial.RewardDetails.UIData().Count(), 1);
    Picture("dial_after");
    // The next turn is refused until more than four seconds have passed, however fast frames come.
    ASSERT_TRUE(Until([&] { return Clocks::Lobby().Pass(turnTime) > 5000; }));
    Press("LobbyLuckyDialPanel", "Btn1_btn");
    ASSERT_TRUE(Until([&] { return dial.randomIndex.Value() >= 0; }));
    Press("LobbyLuckyDialPanel", "BackButton");   // the prize still counts
    Take("dial_left");
    EXPECT_EQ(dial.RemainNum.Value(), 1);
    EXPECT_FALSE(Logged("is raised again"));
}

// Goods keep their places, so that a second click buys the same; sold-out ones come last.
TEST(GoldStore, ListsSoldOutGoodsLast) {
    GoldStoreManager store;
    store.lsGoldStoreForging = {{1, 1, 2, 3}, {2, 1, 1, 0}, {3, 1, 2, 2}, {4, 1, 1, 0}, {5, 1, 2, 5}};
    store.goldStoreBought = {{3, 2}, {5, 1}};
    std::string order;
    for (const auto& goods : store.SortForgingScrollView()) order += std::to_string(goods.id);
    EXPECT_EQ(order, "12453");
}

// The same item may be in two places in different numbers; what isn't a prize has no place.
TEST(GoldStore, StopsOnceForEachPrize) {
    GoldStoreRing ring;
    ring.cells = {
        {1, ShopItemType::Prop, 7, 1}, {2, ShopItemType::Prop, 7, 5}, {3, ShopItemType::Rune, 7, 1}};
    ring.wonPrizes = {
        {0, ShopItemType::Prop, 7, 5}, {0, ShopItemType::Rune, 7, 1}, {0, ShopItemType::Hero, 7, 1}};
    ring.AddRewardPos();
    EXPECT_EQ(ring.draw->won, std::vector({2, 3}));
}
}   // namespace
