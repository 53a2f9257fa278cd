#include "core/settings/define_config_mgr.h"
#include "core/ui/effects/ui_exhibition_image.h"
#include "core/ui/lists/ui_page.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/lottery/events.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/recharge_business.h"
#include "lobby/recharge/recharge_tables.h"
#include "lobby/road_test.h"
#include "lobby/shop/recharge_ui_data.h"
#include "platform/sdk/events.h"
#include "platform/sdk/standalone_sdk.h"
#include "protocol/messages/payments.h"

namespace {
// The platform's shop. It reports the last purchase, with a receipt of its own.
struct Shop : IShopSDK {
    void OpenShop(const TextMap& wanted) override { opened = wanted.at("id"); }

    std::string GetChannelShopPayParams() override {
        return Format(R"({{"package_id":"{0}","receipt":"{1}"}})", opened, receipt);
    }

    std::string opened;
    int receipt = 1;
};

struct RechargeThreadsTest : RoadTest {
    RechargeThreadsTest() {
        DefineConfigMgr::Instance().SetDefineConfigs(
            {"SupportRecharge", "SupportFirstRecharge", "SupportVIP"});
        auto shop = std::make_unique<Shop>();
        platform = shop.get();
        AnySDK::Instance().Features().ShopSDK = std::move(shop);
    }

    static void Told(const char* result) { Raise(NormalEvent::SDK_SHOPPAY_CALLBACK, std::string(result)); }

    void Bank() {   // the money has arrived
        server.Do([paid = platform->GetChannelShopPayParams()](auto& world) { world.payments.insert(paid); });
    }

    Shop* platform;
};

TEST_F(RechargeThreadsTest, APaymentIsCreditedOnce) {
    AwaitLobby();
    const UserInfoManager& player = UserInfoManager::Instance();
    const int before = player.EMoney.Value();
    Raise(LobbyEvent::SHOW_RechargePanel_WindowConfirm);   // something was too expensive
    Picture("recharge_asked");
    Press("WindowConfirmPanel", "OkButton");
    Picture("recharge_packs");
    Press("LobbyRechargePayPanel", "BtnItem");
    EXPECT_EQ(platform->opened, "diamonds60");

    Told("-1");   // canceled, or not enough money
    Told("0");    // the platform reports a payment, but no money has arrived
    Wait(10);
    AwaitAnswers();
    EXPECT_EQ(player.EMoney.Value(), before);

    Bank();
    Told("0");
    ASSERT_TRUE(Until([&] { return player.EMoney.Value() == before + 60; }));
    CloseRewards();
    EXPECT_EQ(player.vipLevel.Value(), 1);
    EXPECT_EQ(RechargeUIDataMgr::Instance().curVIPExp, 60);
    Told("0");   // the same payment again
    Wait(10);
    AwaitAnswers();
    EXPECT_EQ(player.EMoney.Value(), before + 60);

    // The connection is lost during two payments: the lobby learns of both after the reconnect.
    ++platform->receipt;
    Bank();
    server.Do(CutConnections);
    Told("0");
    ++platform->receipt;
    Bank();
    Told("0");
    ASSERT_TRUE(Until([&] {
        // It may ask whether to connect again.
        TryPress("WindowConfirmPanel", "OkButton");
        return player.EMoney.Value() == before + 180;
    }));

    // A battle begins while the player is still paying.
    ++platform->receipt;
    Bank();
    SceneUniverseMgr::Instance().RunWithScene(SceneType::TrainingLoading);
    Told("0");
    ASSERT_TRUE(Until([&] { return player.EMoney.Value() == before + 240; }));
}

// For orders made within the game, the lobby asks the platform whether they were paid.
TEST_F(RechargeThreadsTest, APaidOrderIsntChargedAgain) {
    struct Till : IPaySDK {
        std::string GetChannelPayParams() override { return R"({"till":1})"; }
        void Pay(const PayOrder&) override { ADD_FAILURE() << "the player would pay again"; }
    };
    AnySDK::Instance().Features().PaySDK = std::make_unique<Till>();
    AwaitLobby();
    std::string notice;   // as received by the server
    server.Do([&](DevServer::World& world) {
        world.withholdsAnswer = [&](int id, std::string_view body) {
            if (id == GameMsg::ELobbyMsgProto::PayNotyfyPaySuccess) notice = body;
            return false;
        };
    });
    platform->opened = "diamonds60";
    CreateOrderParams order{.PayFlag = CreateOrderParams::Recharge, .productCode = "1009"};
    Raise(LobbyEvent::LOBBY_PAY_SEND_CREATE_ORDER, order);
    const auto received = [&] {
        std::string text;
        server.Do([&](DevServer::World&) { text = notice; });
        return text;
    };
    ASSERT_TRUE(Until([&] { return !received().empty(); }));
    GameMsg::PayNotifyPaySuccessRequest request;
    request.Deserialize(received());
    EXPECT_EQ(*request.ChannelCustom, platform->GetChannelShopPayParams());
    server.Do([](DevServer::World& world) { world.withholdsAnswer = nullptr; });
}

// With the shop for desktops, which takes no money.
TEST_F(RechargeThreadsTest, TheFirstPaymentAndVipLevelsUnlockHeroes) {
    AnySDK::Instance().Features().ShopSDK = std::make_unique<StandaloneShopSDK>();
    const auto agree = [&] {
        Picture("recharge_without_money");
        Press("WindowConfirmPanel", "OkButton");
    };
    AwaitLobby();
    const auto owns = [](int hero) {
        return SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(hero)->IsOwn;
    };
    const auto figure = [&] {
        return In("LobbyFirstRechargePanel", "HeroPicture3D")->Get<GameUI::UIExhibitionImage>()->ActorId();
    };
    auto& state = UserInfoManager::Instance().payRewardState;
    state.SetValue(2);   // the second pack's gifts wait, so its page is shown first
    GameUI::UIHelper::ShowPanel("LobbyFirstRechargePanel");
    Await("LobbyFirstRechargePanel", "HeroPicture3D");
    EXPECT_TRUE(Until([&] { return figure() == 100900; }));
    GameUI::UIHelper::HidePanel("LobbyFirstRechargePanel");
    state.SetValue(0);
    GameUI::UIHelper::ShowPanel("LobbyFirstRechargePanel");
    Wait(30);
    Picture("recharge_first");
    // The pages turn by themselves, and the picture beside them changes, too.
    for (const int hero : {100900, 100600}) EXPECT_TRUE(Until([&] { return figure() == hero; })) << hero;
    // Right after a turn, a press was meant for the previous page's button.
    Press("LobbyFirstRechargePanel", "BtnGet1");
    EXPECT_FALSE(Shown("WindowConfirmPanel"));
    const auto turned = std::chrono::steady_clock::now();
    Until([&] { return std::chrono::steady_clock::now() - turned > std::chrono::seconds(1); });
    Press("LobbyFirstRechargePanel", "BtnGet1");
    agree();
    ASSERT_TRUE(Until([] { return UserInfoManager::Instance().payRewardState.Value() == 1; }));
    CloseRewards();
    // Now the page with the gifts stays, and the other pack is no longer for sale.
    Wait(300);
    EXPECT_EQ(figure(), 100600);
    EXPECT_FALSE(Visible("LobbyFirstRechargePanel", "BtnGet2"));
    Press("LobbyFirstRechargePanel", "BtnGet1");
    CloseRewards();
    Await("WindowGetHeroPanel");
    EXPECT_TRUE(owns(1006));
    UIUniverseManager::Instance().HideUI("WindowGetHeroPanel");

    server.Do([](DevServer::World& world) { world.database.Do("UPDATE roles SET paid = 400"); });
    GameUI::UIHelper::ShowPanel("LobbyRechargePanel");
    Press("LobbyRechargePayPanel", "BtnItem");
    agree();
    ASSERT_TRUE(Until([] { return RechargeItemDataMgr::HasVIPReward(); }));
    CloseRewards();
    EXPECT_TRUE(Visible("LobbyRechargePanel", "VIPGrowRedImage"));
    Press("LobbyRechargePanel", "VIPGrow");
    Picture("vip_levels");
    Press("LobbyRechargePanel", "VIPPrivilege");
    Await("LobbyRechargeVIPPrivilegePanel", "PageMask");
    Picture("vip_gifts");
    PressText("Claim");
    ASSERT_TRUE(Until([&] { return owns(1008); }));
    CloseRewards();
    EXPECT_FALSE(RechargeItemDataMgr::HasVIPReward());
}

// The page stays the same while the player looks at something else, such as a hero that a level grants.
TEST_F(RechargeThreadsTest, TheVipGiftsPageIsRememberedOnReturn) {
    const std::string gifts = "LobbyRechargeVIPPrivilegePanel";
    AwaitLobby();
    GameUI::UIHelper::ShowPanel("LobbyRechargePanel");
    Await("LobbyRechargePayPanel", "BtnItem");
    Press("LobbyRechargePanel", "VIPPrivilege");
    Await(gifts, "PageMask");
    Wait(40);
    const auto page = [&] { return In(gifts, "PageMask")->Get<GameUI::UIPage>()->GetPageNum(); };
    const auto heroButton = [&]() -> const GameUI::UIButton* {
        for (const auto* const button : In(gifts, "Content")->GetAllBelow<GameUI::UIButton>())
            if (const float x = MiddleOf(*button).x;
                button->Name() == "BtnHero" && button->Visiable() && x > 0 && x < Size().x)
                return button;
        return nullptr;
    };
    while (!heroButton() && Visible(gifts, "BtnRight")) {
        Press(gifts, "BtnRight");
        Wait(40);
    }
    ASSERT_TRUE(heroButton());
    const int level = page();
    finger.Tap(MiddleOf(*heroButton()));
    Press("LobbyHeroInfoPanel", "btnBack");
    Await(gifts, "PageMask");
    Wait(20);
    Picture("vip_gifts_again");
    EXPECT_EQ(page(), level);
}
}   // namespace
