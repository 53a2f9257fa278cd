/*
 * Sends purchases to the lobby and handles the responses. A shop event or a direct call reaches
 * Buy, which finds the matching request in a table, fills it in, notes it in ShopItemManager as
 * awaited, stores its action and sends it. The response arrives as a result event, and Finish
 * releases the wait and runs the action if the purchase succeeded. A timeout releases only the
 * wait, so a late response can still find its action.
 */
#include "lobby/shop/shop_business.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/lottery/events.h"
#include "lobby/shop/events.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "net/message_args.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/store.h"

using namespace GameMsg;
using GameUI::Window;
namespace Id = ELobbyMsgProto;

namespace {
// The store's requests, which all describe a purchase in the same way.
struct Way {
    int id;
    bool (*send)(const Purchase&);
};

template <auto Goods> constexpr Way MakeWay() {
    using Request = RequestField<decltype(Goods)>::Request;
    // The lambda captures nothing, so it converts to the plain function pointer in Way and the
    // table can be constexpr. Goods is the member that holds the goods' id in this request.
    return {sentId<Request>, [](const Purchase& purchase) {
                Request request;
                request.*Goods = purchase.id;
                request.BuyType = int(purchase.buyType);
                // Not all requests have a number or a store type. Where the field doesn't exist,
                // the value in the purchase is ignored.
                if constexpr (requires { request.Num; }) request.Num = purchase.num;
                if constexpr (requires { request.StoreType; }) request.StoreType = int(purchase.storeType);
                return ShopBusiness::Buy(request, purchase.action);
            }};
}

// A request id that isn't listed makes Buy return false. OnBuy drops that result, so a new
// purchase event needs an entry here as well as its listener in OnStart.
constexpr Way ways[] = {
    MakeWay<&StoreBuyHeroStoreHeroRequest::HeroId>(),
    MakeWay<&StoreBuyNormalStoreItemRequest::ItemId>(),
    MakeWay<&StoreBuyPetStorePetRequest::PetId>(),
    MakeWay<&StoreBuyRuneStoreRuneRequest::RuneId>(),
    MakeWay<&StoreBuySkinStoreSkinRequest::SkinId>(),
    MakeWay<&StoreBuyHeadBoxStoreHeadBoxRequest::HeadId>(),
    MakeWay<&BuyVoicePackageStoreVoiceRequest::VoiceId>(),
    MakeWay<&BuyPreferentialStoreItemRequest::ItemId>(),
    MakeWay<&BuyEyeSkinRequest::ItemId>(),
    MakeWay<&StoreQueryRecommendBuyItemsRequest::GoodsId>(),
};
}   // namespace

bool ShopBusiness::Buy(int request, const Purchase& purchase) {
    // Without a means of payment nothing is sent, and no hint is shown.
    if (purchase.buyType == BuyServerType::None) return false;
    const auto* const way = std::ranges::find(ways, request, &Way::id);
    return way != std::end(ways) && way->send(purchase);
}

bool ShopBusiness::Buy(int request, const Message& message, std::function<void()> action) {
    const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
    ShopItemManager& shop = ShopItemManager::Instance();
    const bool isConnected = lobby && lobby->Ready();
    // Another purchase may be waiting for its response. LobbyRequests would only hold back the same one: a
    // different one would wait its turn, and the player would pay for both.
    if (!isConnected || (shop.awaitedPurchase_ && !lobby->IsCanSend())) {
        Window::Hint(isConnected ? "Pay.IsPaying" : "Request.TimeOut");
        return false;
    }
    shop.awaitedPurchase_ = request;
    // The id and the serialized body form the key by which Finish finds the action again. An
    // identical purchase has the same key, so its action replaces one still stored.
    shop.purchases_[{request, message.SerializeToBytes()}] = std::move(action);
    AskLobbyInTurn(request, message);
    return true;
}

bool ShopBusiness::Finish(const ResultCodeArgs& answer) {
    ShopItemManager& shop = ShopItemManager::Instance();
    // Compared first, because a late response to one request must not release the wait for a
    // different one. It is released before the action runs, so the action can start another
    // purchase.
    if (shop.awaitedPurchase_ == answer.protoId) shop.awaitedPurchase_ = 0;
    const bool isBought = answer.resultCode == 0;
    const Outgoing* const request = AnsweredRequest();
    if (!request) return isBought;
    // Taken out whether the purchase succeeded or not, so an action runs at most once and a
    // refused one doesn't stay behind.
    const auto purchase = shop.purchases_.extract({request->id, request->body});
    if (isBought && purchase && purchase.mapped()) purchase.mapped()();
    return isBought;
}

void ShopBusiness::OnStart() {
    using This = ShopBusiness;
    Listen<&This::OnBuy<Id::StoreBuyNormalStoreItem>>(LobbyEvent::SHOP_BUY_NORMAL_STORE_ITEM);
    Listen<&This::OnBuy<Id::StoreBuyHeroStoreHero>>(LobbyEvent::SHOP_BUY_HERO_STORE_HERO);
    Listen<&This::OnBuy<Id::StoreBuySkinStoreSkin>>(LobbyEvent::SHOP_BUY_SKIN_STORE_SKIN);
    Listen<&This::OnBuy<Id::StoreBuyRuneStoreRune>>(LobbyEvent::SHOP_BUY_RUNE_STORE_RUNE);
    Listen<&This::OnBuy<Id::StoreBuyPetStorePet>>(LobbyEvent::SHOP_BUY_PET_STORE_PET);
    Listen<&This::OnBuyResult>(LobbyEvent::SHOP_BUY_RESULT);
    Listen<&This::OnBuySkinResult>(LobbyEvent::SHOP_BUY_SKIN_RESULT);
    Listen<&This::OnBuy<Id::StoreBuyHeadBoxStoreHeadBox>>(LobbyEvent::SHOP_BUY_HEAD_BOX_STORE_HEAD_BOX);
    Listen<&This::OnBuy<Id::buyVoicePackageStoreVoice>>(LobbyEvent::SHOP_BUY_VOICEPACKAGE);
    // Quick rune purchases have their own result event but need nothing beyond the common
    // handling.
    Listen<&This::OnBuyResult>(LobbyEvent::SHOP_RUNE_QUICKLY);
    Listen<&This::OnTimeout>(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
}

// Errors that aren't specific to the shop are shown by their code.
void ShopBusiness::ExplainRefusal(int code) {
    using namespace AnswerCode;
    switch (code) {
    case NoGold:
    case AlsoNoGold: return Window::Hint("Shop.NotEnoughMoney");
    case NoChips:
    case AlsoNoChips: return Window::Hint("User.Debris");
    case NoPebbles: return Window::Hint("Shop.NotEnoughCMoney");
    case NoDiamonds:
    case AlsoNoDiamonds:
    case NoDiamondsLeft:
    // A lack of diamonds raises an event for the recharge panel instead of showing a hint.
    case NoDiamondsForEvent: return Raise(LobbyEvent::SHOW_RechargePanel_WindowConfirm);
    default: Window::ShowErrorCodeTip(code);
    }
}

void ShopBusiness::OnBuyResult(const ResultCodeArgs& answer) {
    if (answer.resultCode == 0) WwiseHelper::PostUISoundEvent("ui_gold_buybtn");
    if (!Finish(answer)) ExplainRefusal(answer.resultCode);
    // Reset only after Finish, so the purchase's action can still read the selection.
    ShopItemManager::Instance().selectShopId = 0;
}

void ShopBusiness::OnBuySkinResult(const ResultCodeArgs& answer) {
    // Runs the purchase's action first; autoPutOnSkin is read afterwards, so a change made by the
    // action counts.
    OnBuyResult(answer);
    const ShopItemManager& shop = ShopItemManager::Instance();
    if (answer.resultCode != 0 || !shop.autoPutOnSkin) return;
    // By now, the player may be looking at another skin.
    const int skinId = AnsweredRequest<&StoreBuySkinStoreSkinRequest::SkinId>(shop.skinId);
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId))
        HeroPutOnHeroSkin(skin->heroID, skin->id);
}

void ShopBusiness::OnTimeout(int request) {   // the player can continue; the response still counts
    ShopItemManager& shop = ShopItemManager::Instance();
    // The entry in purchases_ stays, which lets Finish run the action if the response does arrive.
    // A timeout of any other request changes nothing here.
    if (shop.awaitedPurchase_ == request) shop.awaitedPurchase_ = shop.selectShopId = 0;
}

void ShopBusiness::HeroPutOnHeroSkin(int heroId, int skinId) {
    // An id of 0 stands for no hero or no skin, so there is nothing to ask for.
    if (heroId == 0 || skinId == 0) return;
    AskLobbyInTurn<&HeroPutOnHeroSkinRequest::HeroId, &HeroPutOnHeroSkinRequest::SkinId>(heroId, skinId);
}
