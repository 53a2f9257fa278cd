/*
 * Plays through the shop as a player would: presses controls, waits for the lobby's answers, takes
 * pictures and checks the player's money and goods. The first test goes through the tabs in turn,
 * the second buys with a coupon in the discount panel. Each step starts from the panels that the
 * one before left open, so their order matters. Balances are read just before a purchase and
 * compared after it, so no fixed starting amount is needed.
 */
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/profile/society.h"
#include "lobby/road_test.h"
#include "lobby/shop/recharge_ui_data.h"
#include "lobby/shop/voices/lobby_voice_packages_manager.h"
#include "protocol/messages/named_goods.h"

namespace {
struct ShopTabsThreadsTest : RoadTest {
    // Waits until no answer from the server is due, and then a little longer, so that the tab is
    // filled before it is used or pictured.
    void Tab(const char* key) {
        Press("LobbyShopPanel", key);
        Until([] { return !AwaitsServer(); });
        Wait(30);
    }
};

// From the lobby's main screen: visits each tab, and buys something in most of them.
TEST_F(ShopTabsThreadsTest, SellThings) {
    AwaitLobby();
    UserInfoManager& player = UserInfoManager::Instance();
    Press("LobbyMainNewPanel", "ShopButton");
    Await("LobbyShopPanel");
    Tab("Recommend");
    Picture("shop_recommend");

    Tab("Hero");
    Picture("shop_hero");
    const int money = player.Money.Value();
    PressText("Marrit");   // the picture opens the hero's details, the price the dialog
    Press("LobbyHeroInfoPanel", "btnBack");
    Press("LobbyShopPanelHero", "BuyButton");
    Press("MessageBuyHeroPanel", "btnTypeCoin");
    // An assertion and not an expectation: without the purchase the next window wouldn't come, and
    // the rest would fail for that reason alone.
    ASSERT_TRUE(Until([&] { return player.Money.Value() < money; }));
    Await("WindowGetHeroPanel");
    // Closed directly, so that it doesn't cover the tabs pressed next.
    UIUniverseManager::Instance().HideUI("WindowGetHeroPanel");

    Tab("Skin");
    Picture("shop_skin");
    Tab("Prop");
    Press("LobbyShopPanelProp", "HotSell");
    Picture("shop_hotsell");
    for (const char* const kind : {"NewHand", "Prop", "Other"}) {
        Press("LobbyShopPanelProp", kind);
        Wait(20);
        Picture(std::string("shop_") + kind);
    }

    // Frames and nameplates are put on immediately.
    const auto wear = [&](const char* kind, const char* list, const auto& isWorn) {
        Press("LobbyShopPanelProp", kind);
        AwaitAnswers();   // the list may be filled again
        Picture(std::string("shop_") + kind);
        PressRow("LobbyShopPanelProp", list, 0, "BuyBtn");
        Press("MessageBuyItemPanel", "btnTypeDiamond");
        Press("WindowGetItemPanel", "BtnCommit");
        EXPECT_TRUE(Until(isWorn)) << kind;
        EXPECT_TRUE(Until([] { return !Shown("WindowHintPanel"); }));
        Wait(20);
    };
    wear("HeadBox", "HeadBoxContent", [&] { return player.HeadBox.Value() == GoodsId::BrassFrame; });
    // The frame is worn on the user's own data, but the nameplate is part of the player's society
    // data, so each has its own check.
    wear("NamePlate", "NameplateContent",
         [] { return SocietyMgr::Instance().Player()->Nameplate.FrameId == GoodsId::MeadowNameplate; });

    Tab("VoicePackage");
    Picture("shop_voice");
    const int diamonds = player.EMoney.Value();
    PressText("Bard");
    Await("LobbyShopBuyVoicePanel");
    Picture("shop_buy_voice");
    Press("LobbyShopBuyVoicePanel", "BuyButton");
    // The price is exact here: from 500 diamonds, the balance has to become 380.
    ASSERT_TRUE(Until([&] { return player.EMoney.Value() == diamonds - 120; }));
    // Reading the map with [] adds an empty pack if 1003 is missing. That pack isn't owned, so the
    // wait fails and doesn't crash.
    EXPECT_TRUE(Until([] { return LobbyVoicePackagesManager::Instance().AllVoicePackages[1003].isOwn; }));
    EXPECT_TRUE(Until([] { return !Shown("LobbyShopBuyVoicePanel"); }));
}

TEST_F(ShopTabsThreadsTest, ACouponMakesThingsCheaper) {
    AwaitLobby();
    GameUI::UIHelper::ShowPanel("LobbyDiscountShopPanel");
    Picture("discount_choose");
    Press("LobbyDiscountShopPanel", "discountItem_2");
    Picture("discount_drawn");
    Press("LobbyDiscountShopPanel", "sureBtn");
    Await("LobbyDiscountShopPanel", "BuyButton");
    Picture("discount_offers");
    // Read after the coupon is drawn and before the purchase, so the difference of 90 is the
    // reduced price alone.
    const int diamonds = UserInfoManager::Instance().EMoney.Value();
    Press("LobbyDiscountShopPanel", "BuyButton");
    Picture("discount_buy");
    Press("MessageBuyHeroPanel", "btnTypeDiamond");
    EXPECT_TRUE(Until([&] { return UserInfoManager::Instance().EMoney.Value() == diamonds - 90; }));
}
}   // namespace
