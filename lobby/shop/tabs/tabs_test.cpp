#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/login/screens/road_test.h"
#include "lobby/profile/society.h"
#include "lobby/shop/recharge_ui_data.h"
#include "lobby/shop/voices/lobby_voice_packages_manager.h"

namespace {
struct ShopTabsThreadsTest : RoadTest {
    void Tap(std::string_view text) {
        finger.Tap(Middle(text));
        Wait(15);
    }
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
    ASSERT_TRUE(Until([] { return Shown("LobbyShopPanel"); })) << Story();
    Tab("Recommend");
    Picture("shop_recommend");

    Tab("Hero");
    Picture("shop_hero");
    const int money = player.Money.Value();
    Tap("Marrit");   // the picture opens the hero's details, the price the dialog
    Wait(50);
    ASSERT_TRUE(Until([&] { return Visible("LobbyHeroInfoPanel", "btnBack"); })) << Story();
    Press("LobbyHeroInfoPanel", "btnBack");
    ASSERT_TRUE(Until([&] { return Visible("LobbyShopPanelHero", "BuyButton"); })) << Story();
    Wait(20);
    Press("LobbyShopPanelHero", "BuyButton");
    Wait(10);
    ASSERT_TRUE(Shown("MessageBuyHeroPanel")) << Story();
    Press("MessageBuyHeroPanel", "btnTypeCoin");
    ASSERT_TRUE(Until([&] { return player.Money.Value() < money; })) << Story();
    Wait(30);
    if (Shown("WindowGetHeroPanel")) UIUniverseManager::Instance().HideUI("WindowGetHeroPanel");

    Tab("Skin");
    Picture("shop_skin");
    Tab("Prop");
    Press("LobbyShopPanelProp", "HotSell");
    Wait(20);
    Picture("shop_hotsell");
    for (const char* const kind : {"NewHand", "Prop", "Other"}) {
        Press("LobbyShopPanelProp", kind);
        Wait(20);
        Picture(std::string("shop_") + kind);
    }

    // Frames and nameplates are put on immediately.
    const auto wear = [&](const char* kind, const char* list, const auto& worn) {
        Press("LobbyShopPanelProp", kind);
        Wait(20);
        Picture(std::string("shop_") + kind);
        finger.Tap(MiddleOf(*In("LobbyShopPanelProp", list)->Find("BuyBtn")->Get<GameUI::UIComponent>()));
        Wait(20);
        Press("MessageBuyItemPanel", "btnTypeDiamond");
        ASSERT_TRUE(Until([&] { return Visible("WindowGetItemPanel", "BtnCommit"); })) << Story();
        Wait(10);
        Press("WindowGetItemPanel", "BtnCommit");
        EXPECT_TRUE(Until(worn)) << kind;
        EXPECT_TRUE(Until([] { return !Shown("WindowHintPanel"); }));
        Wait(20);
    };
    wear("HeadBox", "HeadBoxContent", [&] { return player.HeadBox.Value() == 180010; });
    wear("NamePlate", "NameplateContent",
         [] { return SocietyMgr::Instance().Player()->Nameplate.FrameId == 181010; });

    Tab("VoicePackage");
    Picture("shop_voice");
    const int diamonds = player.EMoney.Value();
    Tap("Bard");
    ASSERT_TRUE(Shown("LobbyShopBuyVoicePanel")) << Story();
    Picture("shop_buy_voice");
    Press("LobbyShopBuyVoicePanel", "BuyButton");
    ASSERT_TRUE(Until([&] { return player.EMoney.Value() == diamonds - 120; })) << Story();
    Wait(20);
    EXPECT_TRUE(LobbyVoicePackagesManager::Instance().AllVoicePackages[1003].isOwn);
    EXPECT_FALSE(Shown("LobbyShopBuyVoicePanel"));
}

TEST_F(ShopTabsThreadsTest, ACouponMakesThingsCheaper) {
    AwaitLobby();
    GameUI::UIHelper::ShowPanel("LobbyDiscountShopPanel");
    Wait(20);
    Picture("discount_choose");
    Press("LobbyDiscountShopPanel", "discountItem_2");
    ASSERT_TRUE(Until([&] { return Visible("LobbyDiscountShopPanel", "sureBtn"); })) << Story();
    Wait(60);
    Picture("discount_drawn");
    Press("LobbyDiscountShopPanel", "sureBtn");
    ASSERT_TRUE(Until([&] { return Visible("LobbyDiscountShopPanel", "BuyButton"); })) << Story();
    Picture("discount_offers");
    const int diamonds = UserInfoManager::Instance().EMoney.Value();
    Press("LobbyDiscountShopPanel", "BuyButton");
    Wait(10);
    Picture("discount_buy");
    Press("MessageBuyHeroPanel", "btnTypeDiamond");
    EXPECT_TRUE(Until([&] { return UserInfoManager::Instance().EMoney.Value() == diamonds - 90; }))
        << Story();
}
}   // namespace
