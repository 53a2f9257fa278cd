/*
 * Tests the shop on three levels: answers handed straight to the receivers, a connection with a
 * scripted peer, and a whole login to a development server. The first level covers selling
 * periods, stored goods and prices, the second the closing of gift windows. The last buys in each
 * listed way while answers are refused, late or overlapping, and compares the balances before and
 * after. The data sits in singletons, so the steps within a test build on each other and can't be
 * reordered freely.
 */
#include "base/test_listener.h"
#include "devserver/goods.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/prop_manager.h"
#include "lobby/lobby_module.h"
#include "lobby/login/message_stage.h"
#include "lobby/road_test.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/events.h"
#include "lobby/shop/gifts/give_mgr.h"
#include "lobby/shop/recharge_ui_data.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "net/message_args.h"
#include "net/net_test.h"
#include "protocol/messages/gifts.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/store.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;

struct Shop : testing::Test, MessageStage {
    // The base classes and the reference to the manager are set up before this body runs; the
    // receivers have to be there before a test passes in its first answer.
    Shop() { RegisterShop(); }

    static void SetDay(int month, int day) {
        // Noon keeps the date well away from midnight. Calibration takes milliseconds, hence the
        // factor.
        Clocks::Lobby().Calibration(DateTime(2026, month, day, 12).Stamp() * 1000);
    }

    ShopItemManager& shop = ShopItemManager::Instance();
};

TEST_F(Shop, SellsSomeGoodsForALimitedTime) {
    using enum ShopBuyLimitType;
    // The Loop rows use the round of 3 days on and 4 days off set below, which repeats every 7
    // days. 9 January is day 8 counted from 0, and 8 % 7 = 1, so 3 - 1 = 2 days are left. 12
    // January gives 11 % 7 = 4, which is a day off. 31 January gives 30 % 7 = 2, the last day on.
    // A period without an end, or "0", counts as no period.
    const struct {
        ShopBuyLimitType type;
        const char* time;
        int month, day;
        bool limited;
        int daysLeft;
    } cases[] = {
        {TimeLimit, "20260301-20260307", 3, 1, true, 7},  {TimeLimit, "20260301-20260307", 3, 7, true, 1},
        {TimeLimit, "20260301-20260307", 3, 8, false, 0}, {TimeLimit, "20260301", 3, 1, false, 0},
        {Perpetual, "20260301-20260307", 3, 1, false, 7}, {Loop, "20260101-20260131", 1, 9, true, 2},
        {Loop, "20260101-20260131", 1, 12, false, 0},     {Loop, "20260101-20260131", 1, 31, true, 1},
        {Loop, "20260101-20260131", 2, 1, false, 0},      {Loop, "0", 1, 1, false, 0},
    };
    for (const auto& [type, time, month, day, limited, daysLeft] : cases) {
        SetDay(month, day);
        // All cases carry the round, but it matters for Loop alone: the Perpetual row still counts
        // 7 days, from 1 to 7 March inclusive.
        const ShopItem item{.discount = 10, .limitType = type, .limitTime = time, .round = {3, 4}};
        EXPECT_EQ(item.IsGoodsHasTimeLimit(), limited) << time << ' ' << day;
        // The period restricts the discount of TimeLimit goods only. A Loop item keeps its
        // discount on its days off, although it isn't limited goods then.
        EXPECT_EQ(item.IsGoodDiscountTimeOK(), limited || type != TimeLimit) << time << ' ' << day;
        EXPECT_EQ(item.GetDayInterval(), daysLeft) << time << ' ' << day;
    }
    // Years and leading zeros are dropped. The clock stands before this period, so the text
    // doesn't depend on whether it has begun.
    EXPECT_EQ(ShopItem{.limitTime = "20260301-20260407"}.GetNewHandDataString(), "3/1 to 4/7");
}

// A gift's window closes once it is given, whatever the response repeats about it. A later one stays open.
using GiftsThreads = Net;

TEST_F(GiftsThreads, OnlyCloseTheirOwnWindow) {
    RegisterShop();
    // The scripted answer is the same both times and says itemId 0, so it gives no clue to which
    // gift's window is open.
    peer.Answer(Id::StoreHandlerGiveFriendStoreItem, R"({"code":0,"storeType":6,"itemId":0,"friUids":[]})");
    ASSERT_TRUE(ConnectLobby());
    GiveMgr& gifts = GiveMgr::Instance();
    gifts.Select({{}, {"2", 1, 0, "Bob"}}, true);
    // In the first pass the gift stays selected until the answer comes, and its window must close.
    // In the second another gift is selected while the request is under way, and the window must
    // stay. The expected isOpen is therefore goesOn itself.
    for (const bool goesOn : {false, true}) {
        bool isOpen = true;
        const TestListener onClose = [&] { isOpen = false; };
        UIEventManager::Instance().AddEventListener(LobbyEvent::CLOSE_LOBBYGIVEPANEL, onClose);
        gifts.SetGiveData(GoodsType::Prop, 1);
        GameMsg::StoreGiveFriendStoreItemRequest request;
        request.StoreType = int(GoodsType::Prop);
        request.ItemId = gifts.GetDefGiveData()->GoodsId();
        request.FriUids.emplace_back("2");
        AskLobbyInTurn(request);
        if (goesOn) gifts.SetGiveData(GoodsType::Skin, 1);
        // isOpen says nothing before the answer has been handled, so the test first waits until
        // the connection can send again.
        EXPECT_TRUE(Until([&] { return net.GetRemote(RemoteType::LOBBY)->IsCanSend(); }));
        EXPECT_EQ(isOpen, goesOn);
    }
}

TEST_F(Shop, StoresTheGoodsSentByTheLobby) {
    EXPECT_EQ(ReactionTo("StoreQueryStoreItemsResponse", R"({"code":0,"storeType":13,"store":[]})"),
              Words(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK));
    // An empty list leaves no entry behind: the store still counts as not loaded.
    EXPECT_FALSE(shop.IsHasQueryShopStoreItems(GoodsType::HotSell));
    ReactionTo("StoreQueryStoreItemsResponse", R"({"code":0,"storeType":13,"store":[
        {"id":1,"position":5,"count":2},{"id":2,"position":20,"orgChip":9,"nowChip":7},{"id":3,"position":10,"orgChip":9}]})");
    const auto ids = [](const std::vector<ShopItem>& goods) {
        std::string all;
        for (const ShopItem& item : goods) all += std::to_string(item.id);
        return all;
    };
    // Positions 20, 10 and 5 belong to the items 2, 3 and 1, in this order.
    EXPECT_EQ(ids(shop.GetAllShopItemByType(GoodsType::HotSell)), "231");
    EXPECT_EQ(shop.GetTypeShopItemById(GoodsType::HotSell, 2)->nowChip, 7);
    EXPECT_EQ(shop.GetTypeShopItemById(GoodsType::HotSell, 3)->nowChip, 9);
    PropItemDataMgr::Instance().Load();
    EXPECT_EQ(ReactionTo("PushPreferentialUpsert", R"({"id":2,"buyCount":3,"storeType":13})"),
              Words(LobbyEvent::SHOP_REFRESH_HOT_SELL_PROP));
    // Item 1 may be bought twice and now has been. Item 2 was bought three times, but its count of
    // 0 means no limit, so it isn't used up and keeps the first place.
    ReactionTo("PushPreferentialUpsert", R"({"id":1,"buyCount":2,"storeType":13})");
    EXPECT_EQ(ids(shop.SortedItems(GoodsType::HotSell)), "231");
    EXPECT_EQ(ReactionTo("PushPreferentialUpsert", R"({"id":2,"buyCount":3,"storeType":4})"), "");

    // Goods that a response leaves out haven't been bought.
    RechargeUIDataMgr& counts = RechargeUIDataMgr::Instance();
    counts.SetBoughtCount(GoodsType::VIP, 8, 1);
    counts.SendCallbackDetailInfoRefresh({});
    EXPECT_EQ(counts.BoughtCount(GoodsType::VIP, 8), 0);

    // Format puts the goods' hash in place of {0} and turns doubled braces into single ones.
    const std::string recommended =
        R"({{"code":0,"storeMd5":"{0}","adMd5":"","ad":[],"store":[{{"id":1,"storeType":7}},
            {{"id":2,"storeType":16,"position":5,"isRecom":2}}]}})";
    // The order of these rows matters, as each answer leaves its hash behind for the next one.
    for (const auto& [store, isNew] : {std::pair("a", false), {"b", true}, {"b", false}}) {
        ReactionTo("StoreQueryRecommendItemsResponse", Format(recommended, store));
        EXPECT_EQ(shop.IsShowRedPoint, isNew) << store;
    }
    EXPECT_EQ(ids(shop.GetRecommendItemByType(RecommendType::HeroAndSkin)), "1");
    // 5 + 2 * 10000. The two goods came in one answer and were split by their store types.
    EXPECT_EQ(shop.GetRecommendItemByType(RecommendType::Prop).at(0).position, 20005);
}

TEST_F(Shop, ShowsPricesInTheAcceptedCurrencies) {
    const ShopItem goods{.id = 4,
                         .count = 2,
                         .nowMoney = 30,
                         .nowEmoney = 3,
                         .nowChip = 5,
                         .limitType = ShopBuyLimitType::Weekly};
    RechargeUIDataMgr::Instance().SetBoughtCount(GoodsType::HotSell, 4, 2);
    BuyItemParameter item;
    item.Init({.id = 4, .buyMoney = 8}, &goods, BuyType::Diamond | BuyType::RuneChip,
              PreferentialType::HotSell);
    // The goods also cost 30 gold, but the accepted currencies leave that out. The 8 from the
    // item's own data isn't used, since the shop's goods are given.
    EXPECT_EQ(item.dicPrice, (std::map<int, int>{{BuyType::Diamond, 3}, {BuyType::RuneChip, 5}}));
    // Both pieces for this week are bought. The text shows that, while isSellOk stays true: it
    // doesn't tell whether the limit is reached.
    EXPECT_EQ(item.StrLimited, "This week 2/2");
    EXPECT_TRUE(item.isSellOk);
    const ShopItem bags{.id = 1,
                        .count = 5,
                        .nowEmoney = 20,
                        .limitType = ShopBuyLimitType::EveryDay,
                        .goodsType = GoodsType::OtherProp};
    RechargeUIDataMgr::Instance().SetBoughtCount(GoodsType::OtherProp, 1, 3);
    BuyItemParameter bag;
    bag.Init({.id = 1}, &bags, BuyType::Diamond, PreferentialType::Prop);
    // 5 a day less the 3 already bought.
    EXPECT_EQ(bag.MaxCount, 2);
    BuyItemParameter essence;
    essence.Init({.id = 4, .buyMoney = 8}, nullptr, BuyType::Coin, PreferentialType::Rune);
    // Without goods from the shop, the price falls back to the item's own buyMoney.
    EXPECT_EQ(essence.dicPrice, (std::map<int, int>{{BuyType::Coin, 8}}));

    EXPECT_FALSE(LobbyBuyHelper::CheckHeroIsSell(nullptr));
    // The Sell bit is enough, as isSell is false here. The cast to a reference is needed because
    // the address of a temporary can't be taken directly; the temporary lives until the end of the
    // statement.
    EXPECT_TRUE(LobbyBuyHelper::CheckHeroIsSell(&(const ShopItem&)ShopItem{.storeFlag = ShopState::Sell}));
}

// All ways to buy, each with everything that can happen to it.
struct ShopRoadThreadsTest : RoadTest {
    // A way without an event is bought through ShopBusiness directly. The request is also the key
    // under which the server finds a scripted answer.
    struct Way {
        EventWith<Purchase> event;
        int request, id;
        GoodsType store;
        int currency;
    };

    // The test uses ways[4] as the "something else" that is bought in between, so a row inserted
    // before it changes what the test does.
    static constexpr Way ways[] = {
        {LobbyEvent::SHOP_BUY_HERO_STORE_HERO, Id::StoreBuyHeroStoreHero, 1008, GoodsType::Hero,
         BuyType::Coin},
        {LobbyEvent::SHOP_BUY_SKIN_STORE_SKIN, Id::StoreBuySkinStoreSkin, 100801, GoodsType::Skin,
         BuyType::Diamond},
        {LobbyEvent::SHOP_BUY_RUNE_STORE_RUNE, Id::StoreBuyRuneStoreRune, 600110, GoodsType::Rune,
         BuyType::RuneChip},
        {LobbyEvent::SHOP_BUY_PET_STORE_PET, Id::StoreBuyPetStorePet, 3, GoodsType::Pet, BuyType::Coin},
        {LobbyEvent::SHOP_BUY_NORMAL_STORE_ITEM, Id::StoreBuyNormalStoreItem, GoodsId::Horn,
         GoodsType::HotSell, BuyType::Coin},
        {{}, Id::StoreBuyPreferentialStoreItem, GoodsId::RenameCard, GoodsType::OtherProp, BuyType::Diamond},
        {{}, Id::StoreQueryBuyRecommendStoreItem, GoodsId::GoldCard, GoodsType::Prop, BuyType::Diamond},
    };

    void Buy(const Way& way, int currency = 0) {
        // A currency of 0 stands for the way's own. The action captures the fixture, so answers
        // have to be awaited before the test ends.
        Purchase purchase{.id = way.id,
                          .buyType = ToServer(currency ? currency : way.currency),
                          .storeType = way.store,
                          .action = [this] { ++purchaseCount; }};
        if (way.event)
            Raise(way.event, purchase);
        else
            ShopBusiness::Buy(way.request, purchase);
    }

    static std::array<int, 4> Owned() {
        const auto& user = UserInfoManager::Instance();
        // Gold, diamonds, pebbles and rune fragments; Paid subtracts entry by entry and relies on
        // this order.
        return {user.Money.Value(), user.EMoney.Value(), user.PebbleNum.Value(),
                PropManager::Instance().PlayerLobbyBag().GetPropCount(GoodsId::RuneFragment)};
    }

    static auto Paid(std::array<int, 4> balances) {   // since the given balances
        const auto now = Owned();
        // Positive for what was spent: 1000 before and 800 now gives 200. The parameter is a copy,
        // so the caller's balances stay as they were.
        for (std::size_t i = 0; i < balances.size(); ++i) balances[i] -= now[i];
        return balances;
    }

    int purchaseCount = 0;   // only those that have succeeded
};

TEST_F(ShopRoadThreadsTest, EachPurchaseIsChargedExactlyOnce) {
    std::string hint;
    GameUI::Window::reader = [&](const std::string& text) { hint = text; };
    EnterLobby("Ann");
    ASSERT_TRUE(Until([] { return UserInfoManager::Instance().isLoginMsgReceiveFinish && !AwaitsServer(); }));
    server.Do([](DevServer::World& world) {
        DevServer::Give(world, world.accounts.RoleOf("ann"), {DevServer::GoodsKind::Gold, 0, 50'000});
    });
    // The first balances mustn't be read before the gift has arrived, or it would look like a
    // negative price.
    ASSERT_TRUE(Until([] { return UserInfoManager::Instance().Money.Value() > 50'000; }));
    // The skin bought below is 100801. At the end the hero has to wear that one, not the one noted
    // here.
    ShopItemManager::Instance().autoPutOnSkin = true;
    ShopItemManager::Instance().skinId = 100901;   // the player already looks at another one
    for (const Way& way : ways) {
        SCOPED_TRACE(Format("request {0}", way.request));
        const auto before = Owned();
        purchaseCount = 0;
        // The server refuses the first attempt, which must neither cost anything nor run the
        // action.
        server.Do(
            [&](DevServer::World& world) { world.scriptedAnswers = {{way.request, R"({"code":8051})"}}; });
        Buy(way);
        AwaitAnswers();
        server.Do([](DevServer::World& world) { world.scriptedAnswers = {}; });
        Buy(way, BuyType::Legion);   // the store doesn't accept this currency
        // Nothing was sent at all: the client itself turns down the wrong currency.
        EXPECT_FALSE(AwaitsServer());
        EXPECT_EQ(Owned(), before);
        EXPECT_EQ(purchaseCount, 0);

        // The connection hangs until the player is told that nobody responds. They buy the same again, and
        // something else.
        server.Set({.delayMs = 12'000});
        for (const Way* const wish : {&way, &way, &ways[4]}) {
            Buy(*wish);
            Rest(5);
        }
        server.Set({});
        Rest(12);
        // Equal purchases that are still unanswered count as one: two of this way and one of
        // ways[4] make 2. If this way is ways[4] itself, all three are equal and make 1.
        EXPECT_TRUE(Until([&] { return purchaseCount == (&way == &ways[4] ? 1 : 2); })) << purchaseCount;
        AwaitAnswers();
        // What follows buys the same goods once more, which suits only those that can pile up.
        if (way.store == GoodsType::Hero || way.store == GoodsType::Skin || way.store == GoodsType::Pet)
            continue;

        // The price covers the whole round above: this way once, plus ways[4] once if that is a
        // different one.
        const auto price = Paid(before), after = Owned();
        purchaseCount = 0;
        Buy(way);
        Buy(ways[4]);   // the first purchase is still under way
        // The second purchase is turned away with a hint while the first is unanswered, so just
        // one action runs.
        EXPECT_EQ(hint, "Pay.IsPaying");
        AwaitAnswers();
        EXPECT_EQ(purchaseCount, 1);
        // Repeats the other half of the round above, so that both rounds must cost the same. For
        // ways[4] itself there was no other half.
        if (&way != &ways[4]) Buy(ways[4]);
        AwaitAnswers();
        EXPECT_EQ(Paid(after), price) << "once each";
    }
    const SummonerUserHero& hero = *SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(1008);
    EXPECT_TRUE(hero.IsOwnedForever());
    EXPECT_TRUE(Until([&] { return hero.PutOnSkinId == 100801; })) << "the bought one";
    // The reader refers to the local hint, which is gone once the test returns.
    GameUI::Window::reader = nullptr;
}
}   // namespace
