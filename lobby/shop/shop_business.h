#pragma once
#include "core/app/universe_parts.h"
#include "lobby/shop/shop_items.h"

namespace GameMsg {
struct Message;
}
struct ResultCodeArgs;

// The currencies that a price may be in; several make a set.
struct BuyType {
    enum : int {
        None = 0,
        Coin = 1,   // gold
        Diamond = 2,
        Legion = 4,
        GoldStone = 8,
        Patch = 16,   // fragments of heroes or skins
        Pebble = 64,
        RuneChip = 128,
        RuneEssChip = 256
    };
};
// The number of a currency in requests.
constexpr BuyServerType ToServer(int buyType) {   // None: the store doesn't take that
    switch (buyType) {
    case BuyType::Coin: return BuyServerType::Coin;
    case BuyType::Diamond: return BuyServerType::Diamond;
    case BuyType::Patch:
    case BuyType::RuneChip: return BuyServerType::Patch;
    case BuyType::Pebble: return BuyServerType::Pebble;
    default: return BuyServerType::None;
    }
}

// What the player has decided to buy. The events SHOP_BUY_… bring it, one for each kind of goods:
//
//     Purchase hero{.id = item.id, .buyType = ToServer(BuyType::Diamond), .action = [] { … he has it … }};
//     Raise(LobbyEvent::SHOP_BUY_HERO_STORE_HERO, EventArg::Record(hero));
struct Purchase {
    int id = 0;   // of the goods
    int num = 1;
    BuyServerType buyType{};
    GoodsType storeType{};   // of items
    std::function<void()> action;
};

// Buys. The player waits for one purchase at a time. If that takes too long he may go on, and hears of it
// when its answer comes.
class ShopBusiness final : public BaseSceneBusiness {
public:
    // Buys what has no event, by one of the store's own requests by its id, and any other one.
    static bool Buy(int request, const Purchase& purchase);   // false: it didn't go out
    static bool Buy(int request, const GameMsg::Message& message, std::function<void()> action);
    static bool Finish(const ResultCodeArgs& answer);   // true: he has it, and its action has run
    static void TellRefusal(int code);   // why he hasn't; who has too few diamonds can buy some
    static void HeroPutOnHeroSkin(int heroId, int skinId);

protected:
    void OnStart() override;

private:
    template <int Request> void OnBuy(const Purchase& purchase) { Buy(Request, purchase); }
    void OnBuyResult(const ResultCodeArgs& answer);
    void OnBuySkinResult(const ResultCodeArgs& answer);
    void OnTimeout(int request);
};
