/*
 * Plays through the purchase, use, exchange and gift dialogs in a running lobby with a test
 * server, by pressing their controls and reading their texts. Each test first waits for the lobby,
 * loads the stores whose goods it looks up, opens dialogs and then checks what they show, what
 * reaches the callback or what the balance has become. The balance is often set by hand on the
 * client to bring about a shortage. Prices and names in the expectations come from the test data,
 * so changes there show up here.
 */
#include "core/ui/signal_colors.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/friends/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/message_use_item_panel.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/road_test.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/gifts/give_mgr.h"
#include "lobby/shop/gifts/lobby_give_friends_panel.h"
#include "lobby/shop/price_views.h"
#include "protocol/messages/named_goods.h"

namespace {
// The waits and lookups that the tests share.
struct DialogsThreadsTest : RoadTest {
    static constexpr const char* item = "MessageBuyItemPanel";

    // Needs the store to be loaded first, see Load.
    static const ShopItem* Sold(GoodsType store, int id) {
        return ShopItemManager::Instance().GetTypeShopItemById(store, id);
    }

    // Asks for the goods of a store and waits until they are there; false if they don't come.
    bool Load(GoodsType store) {
        ShopItemManager::Instance().QueryShopStoreItemsData(store);
        return Until([=] { return ShopItemManager::Instance().IsHasQueryShopStoreItems(store); });
    }

    // Waits until no answer from the server is pending, then a little longer, so that the screens
    // can react to it.
    void Answered() {
        Until([] { return !AwaitsServer(); });
        Wait(5);
    }
};

// Covers the amount dialog with its limits first, then the hero dialog up to the ownership of the
// hero.
TEST_F(DialogsThreadsTest, ItemsAndHeroesCanBeBought) {
    AwaitLobby();
    ASSERT_TRUE(Load(GoodsType::HotSell) && Load(GoodsType::Hero) && Load(GoodsType::Skin));
    UserInfoManager& player = UserInfoManager::Instance();

    // Several of one item: steps, the input field, the limit.
    const ShopItem* const horns = Sold(GoodsType::HotSell, GoodsId::Horn);
    // Declared before the dialog opens, since the purchase callback writes to it by reference.
    std::string bought;
    MessageBox::MessageBuyBox(*PropItemDataMgr::Instance().GetPropItemById(GoodsId::Horn), horns,
                              {.buyTypeFlg = BuyType::Coin | BuyType::Diamond, .maxCount = 15},
                              [&](int type, int count) { bought = Format("{0} of {1}", count, type); });
    Wait(10);
    // Set while the dialog is open; the color of the price only follows with the next change of
    // the amount, here the press on btnAdd.
    player.EMoney.SetValue(55);
    Press(item, "btnAdd");
    Press(item, "btnAddTen");
    // The amount starts at 1, and 1 + 1 + 10 = 12 horns at 500 gold each cost 6000.
    EXPECT_EQ(Text(item, "txtTypeCoinPrice"), "6000");
    // 55 diamonds are too few for 12 horns, so this price has the warning color.
    EXPECT_EQ(In(item, "txtTypeDiamondPrice")->Get<GameUI::UIText>()->color(), GameUI::amissOnGoldColor);
    Picture("buy_item");
    // 12 + 10 = 22 is cut to the maxCount of 15, and 15 * 500 = 7500.
    Press(item, "btnAddTen");
    EXPECT_EQ(Text(item, "txtTypeCoinPrice"), "7500");
    // An amount of 0 is raised to 1, which costs 500.
    Type(item, "inputField", "0");
    EXPECT_EQ(Text(item, "txtTypeCoinPrice"), "500");
    Press(item, "btnTypeCoin");
    // One piece, paid with type 1, which is BuyType::Coin.
    EXPECT_EQ(bought, "1 of 1");
    EXPECT_FALSE(Shown(item));

    // For limited goods, no more than are left.
    constexpr int chest = 2;
    const ShopItem* const chests = Sold(GoodsType::HotSell, chest);
    // The price expected below is for 2 chests, so the test stops here if the stock differs.
    ASSERT_EQ(chests->count, 2);
    MessageBox::MessageBuyBox(*PropItemDataMgr::Instance().GetPropItemById(chest), chests,
                              {.buyTypeFlg = BuyType::Diamond, .type = PreferentialType::HotSell}, {});
    // 1 + 10 = 11 is cut to the 2 that are left; the maxCount in the options stays at its default
    // of 99 and doesn't matter.
    Press(item, "btnAddTen");
    EXPECT_EQ(Text(item, "txtTypeDiamondPrice"), std::to_string(2 * chests->nowEmoney));
    Press(item, "btnClose");

    // A hero, from the dialog to its owner. Players with too little gold can still choose another currency.
    constexpr int hero = 1007;
    constexpr const char* dialog = "MessageBuyHeroPanel";
    const int money = player.Money.Value();
    // With 1 gold the press on the coin button is refused and the dialog stays; the second round
    // restores the real balance and buys.
    for (const int gold : {1, money}) {
        player.Money.SetValue(gold);
        MessageBox::BuyHero(LobbyBuyHelper::CreateBuyHeroCommon(
            *Sold(GoodsType::Hero, hero), *HeroItemDataMgr::Instance().GetHeroItemData(hero), false, {}));
        Picture("buy_hero");
        Press(dialog, "btnTypeCoin");
        Wait(5);
        EXPECT_EQ(Shown(dialog), gold == 1);
        if (gold == 1) Press(dialog, "btnClose");
    }
    // The balance and the ownership only change with the server's answer, so they are checked
    // after it.
    Answered();
    EXPECT_LT(player.Money.Value(), money);
    EXPECT_TRUE(SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(hero)->IsOwnedForever());
    Picture("had_hero");
}

// The dialogs don't correct the number while the player is typing, so each key is added to what was typed.
TEST_F(DialogsThreadsTest, ATypedQuantityIsAppliedWithinItsLimits) {
    constexpr const char *use = "MessageUseItemPanel", *exchange = "MessageExchangeItemPanel";
    AwaitLobby();
    // Each dialog's callback writes the amount it was given here.
    int taken = 0;
    const auto take = [&](int count) { taken = count; };
    const struct {
        const char *panel, *field, *button;
        std::function<void()> open;
    } dialogs[] = {
        {item, "inputField", "btnTypeCoin",
         [&] {
             BuyItemParameter parameter;
             parameter.Init(*PropItemDataMgr::Instance().GetPropItemById(GoodsId::Horn), nullptr,
                            BuyType::Coin, PreferentialType::Prop);
             // Set after Init, so that the limit is 40 whatever Init has found for the item.
             parameter.MaxCount = 40;
             parameter.BuyAction = [&](int, int count) { taken = count; };
             MessageBox::MessageBuyBox(parameter);
         }},
        {use, "inputField", "btnOk",
         [&] {
             // The player has 50, more than the 40 that may be used at once, so the lower limit
             // has to win for "403".
             MessageUseItemParameter parameter{.mPrice = 7, .mCountMax = 40, .mCountHave = 50};
             parameter.mCallback = take;
             GameUI::UIHelper::ShowPanel(use, {itemToUse = parameter});
         }},
        {exchange, "InputField", "ExchangeBtn",
         [&] {
             MessageExchangeItemCallBackParam parameter{.price = 2, .exchangeCallBack = take};
             parameter.maxCount = 40;
             parameter.ownMoney = 1000;
             GameUI::UIHelper::ShowPanel(exchange, {offeredExchange = parameter});
         }},
    };
    // "30" is typed first so that the amount is no longer 1; otherwise "0" and "" would pass even
    // if they were ignored. "05" checks a leading zero, and "403" is cut to the limit of 40.
    for (const auto& dialog : dialogs)
        for (const auto& [typed, counts] : {std::pair("25", 25), {"05", 5}, {"403", 40}, {"0", 1}, {"", 1}}) {
            dialog.open();
            Type(dialog.panel, dialog.field, "30");
            Type(dialog.panel, dialog.field, typed);
            Press(dialog.panel, dialog.button);
            EXPECT_EQ(taken, counts) << dialog.panel << " " << typed;
        }
}

TEST_F(DialogsThreadsTest, FriendsGetGifts) {
    // Gives ann three friends. Two of the names contain "ob", which the search below relies on.
    server.Do([](DevServer::World& world) {
        world.accounts.Register("ann", "secret1");
        for (const char* const name : {"Bob", "Cay", "Cob"}) {
            world.accounts.Register(name, "secret1");
            const auto role = world.accounts.RoleOf(name);
            world.database.Do("UPDATE roles SET name = ?, lookFace = 2 WHERE id = ?", name, role);
            world.database.Do("INSERT INTO friends (role, friend) VALUES (?, ?)",
                              world.accounts.RoleOf("ann"), role);
        }
    });
    AwaitLobby();
    ASSERT_TRUE(Load(GoodsType::Hero));
    constexpr const char *give = "LobbyGiveFriendsPanel", *ask = "LobbyGiveFriendsHintPanel";
    constexpr int hero = 1008, price = 360;
    UserInfoManager& player = UserInfoManager::Instance();
    const int diamonds = player.EMoney.Value();
    // Opens the gift panel for the hero's default skin and waits until its requests are answered.
    const auto open = [&] {
        GameUI::UIHelper::ShowPanel(give, {giftId = HeroIDDataMgr::Instance().GetHeroDefaultSkinId(hero),
                                           giftStore = GoodsType::Hero});
        Answered();
    };
    open();
    PressText("Bob");
    // The search leaves Bob and Cob and hides Cay. Bob was picked before it, and the selection has
    // to survive the filter.
    Type(give, "InputMessage", "ob");
    Press(give, "SeekBtn");
    EXPECT_FALSE(Saying("Cay"));
    PressText("Cob");
    // Cob is only marked so far; the press on this button adds him to those who get the gift.
    EXPECT_EQ(Text(give, "TxtBtnSelcetFriend"), "Add");
    Press(give, "BtnSelcetFriend");
    // Two recipients at 360 diamonds each make 720.
    EXPECT_EQ(Text(give, "BuyBtnText"), std::to_string(2 * price));
    Picture("give");
    Press(give, "BuyButton");
    Wait(10);
    Picture("give_ask");
    std::string hint;
    // Catches the text of the message window, which is compared after the server's answer.
    GameUI::Window::reader = [&](const std::string& text) { hint = text; };
    Press(ask, "BuyButton");
    Answered();
    // The reader refers to the local hint, so it must not outlive this test.
    GameUI::Window::reader = nullptr;
    EXPECT_EQ(hint, "You gave Vitta to Bob, Cob.");
    EXPECT_EQ(player.EMoney.Value(), diamonds - 2 * price);
    EXPECT_FALSE(Shown(give));

    open();   // a recent recipient is in both lists, but only counts once
    ASSERT_TRUE(Until([&] { return !Visible(give, "LatelyGiveListHintText"); }));
    // 359 diamonds are one too few for a single gift, so the press on the buy button must not open
    // the confirmation.
    player.EMoney.SetValue(price - 1);
    PressText("Cay");
    Press(give, "BuyButton");
    EXPECT_FALSE(Shown(ask));
    // A player who is no longer a friend gets nothing, and can't be removed from the selection by hand.
    Raise(LobbyEvent::FRIEND_DEL_REFRESH_DATA, std::string(GiveMgr::Instance().Selected().at(0).Uid()));
    EXPECT_EQ(Text(give, "BuyBtnText"), "0");
}
}   // namespace
