#pragma once
#include "core/app/universe_parts.h"
#include "lobby/shop/currencies.h"
#include "protocol/message_id.h"

namespace GameMsg {
struct Message;
}
struct ResultCodeArgs;

// A purchase that the player has decided on. Argument of the events SHOP_BUY_…, one for each kind of goods:
//
//     Purchase hero{.id = item.id, .buyType = ToServer(BuyType::Diamond), .action = [] { … bought … }};
//     Raise(LobbyEvent::SHOP_BUY_HERO_STORE_HERO, hero);
struct Purchase {
    int id = 0;   // of the goods
    int num = 1;
    BuyServerType buyType{};
    GoodsType storeType{};   // for items
    std::function<void()> action;
};

// Makes purchases, one at a time, and tells the player if it can't send one. If the response takes too long
// the player can continue, and is told when it arrives.
class ShopBusiness final : public BaseSceneBusiness {
public:
    // For purchases without an event, and for screens that have to know whether it was sent: by one of the
    // store's own requests, given by its id, or by any other request.
    static bool Buy(int request, const Purchase& purchase);   // false if it wasn't sent
    static bool Buy(int request, const GameMsg::Message& message, std::function<void()> action);
    template <std::derived_from<GameMsg::JsonMessage> Request>
    static bool Buy(const Request& request, std::function<void()> action) {
        return Buy(GameMsg::sentId<Request>, request, std::move(action));
    }

    static bool Finish(const ResultCodeArgs& answer);   // true if it succeeded; its action has then run
    static void ExplainRefusal(int code);   // says why it failed; offers diamonds if there are too few
    static void HeroPutOnHeroSkin(int heroId, int skinId);

protected:
    void OnStart() override;

private:
    template <int Request> void OnBuy(const Purchase& purchase) { Buy(Request, purchase); }
    void OnBuyResult(const ResultCodeArgs& answer);
    void OnBuySkinResult(const ResultCodeArgs& answer);
    void OnTimeout(int request);
};
