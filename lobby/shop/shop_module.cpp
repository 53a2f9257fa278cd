/*
 * Feeds the lobby server's shop messages into the client's shop data and tells the panels about
 * it. The table of receivers ties each message type to its handling; handlers of queries store
 * goods, numbers bought, coupons or discounts in the shop's singletons and then raise an event, so
 * that listeners already find the new state. Answers to purchases store little: their message id
 * and code go out as an event, or directly to ShopBusiness::Finish, whose result decides what
 * follows. RegisterShop installs the receivers, panels and managers, and has to run before the
 * first such message arrives.
 */
#include "core/app/universe_classes.h"
#include "core/assets/prefs_data_manager.h"
#include "core/behavior/tree_tasks.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "engine/text/localization.h"
#include "lobby/common/events.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/items/events.h"
#include "lobby/lobby_module.h"
#include "lobby/runes/rune_master.h"
#include "lobby/shop/dialogs/message_buy_hero_panel.h"
#include "lobby/shop/dialogs/message_exchange_item_panel.h"
#include "lobby/shop/dialogs/message_shop_new_hand_panel.h"
#include "lobby/shop/discounts.h"
#include "lobby/shop/events.h"
#include "lobby/shop/gifts/lobby_give_friends_panel.h"
#include "lobby/shop/recharge_ui_data.h"
#include "lobby/shop/shop_business.h"
#include "lobby/shop/shop_tables.h"
#include "lobby/shop/tabs/lobby_discount_shop_panel.h"
#include "lobby/shop/tabs/lobby_shop_eye_panel.h"
#include "lobby/shop/tabs/lobby_shop_looks_panels.h"
#include "lobby/shop/tabs/lobby_shop_panel.h"
#include "lobby/shop/tabs/lobby_shop_panel_prop.h"
#include "lobby/shop/tabs/lobby_shop_panel_recommend.h"
#include "lobby/shop/voices/lobby_voice_panel.h"
#include "net/ask_lobby.h"
#include "net/message_args.h"
#include "net/receivers.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/events.h"
#include "protocol/messages/gifts.h"
#include "protocol/messages/store.h"

using namespace GameUI;
using namespace GameMsg;

namespace {
// ---- Goods

template <class Store> ShopItem Goods(const Store& entry, GoodsType store) {
    // The initializers must keep the order in which ShopItem declares its fields, or this doesn't
    // compile. The fragment price alone falls back to the original one: orgChip 9 without a
    // nowChip gives 9, with nowChip 7 it gives 7. A nowMoney or nowEmoney of 0 stays 0 and so
    // means that the goods aren't sold for that currency.
    ShopItem item{.id = entry.Id,
                  .position = entry.Position,
                  .count = entry.Count,
                  .vipLev = entry.VipLev,
                  .discount = entry.Discount,
                  .orgMoney = entry.OrgMoney,
                  .nowMoney = entry.NowMoney,
                  .orgEMoney = entry.OrgEmoney,
                  .nowEmoney = entry.NowEmoney,
                  .orgChip = entry.OrgChip,
                  .nowChip = entry.NowChip > 0 ? entry.NowChip : entry.OrgChip,
                  .orgCmoney = entry.OrgCmoney,
                  .nowCmoney = entry.NowCmoney,
                  .isSell = true,
                  .storeFlag = entry.StoreFlag,
                  .limitType = entry.LimitType,
                  .limitTime = *entry.LimitTime,
                  .getWay = entry.GetWay,
                  .goodsType = store,
                  .giveEmoney = entry.GiveEmoney,
                  .giveEmoneyDiscount = entry.GiveEmoneyDiscount};
    // The two kinds of entries are told apart at compile time by whether they have an IsRecom
    // member. For those that do, isSell keeps the true from above and round stays empty.
    if constexpr (requires { entry.IsRecom; }) {   // recommended ones come first
        // Position 5 with IsRecom 1 becomes 10005. A higher IsRecom outranks a higher position as
        // long as positions differ by less than 10000.
        item.position += entry.IsRecom * 10000;
        item.isHot = entry.IsHot == 1;
    } else {
        // Goods with another value than 1 aren't dropped: they reach the manager with isSell
        // false.
        item.isSell = entry.IsSell == 1;
        item.round = entry.Round;
    }
    return item;
}

// An empty list raises the event too, because a panel that waits for the query has to hear that it
// is over.
void OnStoreItems(const StoreQueryStoreItemsResponse& answer) {
    const auto store = GoodsType(answer.StoreType);
    std::vector<ShopItem> goods;
    for (const auto& entry : answer.Store) goods.push_back(Goods(entry, store));
    ShopItemManager::Instance().SetShopItems(store, std::move(goods));
    Raise(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK, store);
}

void OnRecommended(const StoreQueryRecommendItemsResponse& answer) {
    ShopItemManager& shop = ShopItemManager::Instance();
    std::vector<ShopItem> goods;
    // This answer mixes goods of several stores, so the store is read from each entry, whereas
    // OnStoreItems takes it from the answer as a whole.
    for (const auto& entry : answer.Store) goods.push_back(Goods(entry, GoodsType(entry.StoreType)));
    shop.SetRecommendItems(std::move(goods));
    auto& pictures = ShopAdvertiseItemManager::Instance().lsAdvertiseItem;
    pictures.clear();
    // The number is worked out before the picture is added, so an empty list yields 1, then 2 and
    // so on. Without the clear() above, a second answer would append its pictures and go on
    // counting.
    for (const auto& ad : answer.Ad) pictures.push_back({int(pictures.size()) + 1, *ad.Key, *ad.SkipId});

    // Whether the shop has anything new since this device last checked.
    constexpr const char *adsKey = "RecommendAdMds", *goodsKey = "RecommendRedMds";
    const std::string knownAds = PrefsDataManager::ReadString(adsKey),
                      knownGoods = PrefsDataManager::ReadString(goodsKey);
    const bool differs = knownAds != *answer.AdMd5 || knownGoods != *answer.StoreMd5;
    // Suppose nothing is stored and the goods' hash is "a": no red point, but "a" is saved. A
    // later "b" shows the point, and another "b" takes it away again, as the hashes now match. The
    // hashes are saved when the answer arrives, not when the player opens the tab.
    shop.IsShowRedPoint = differs && !knownGoods.empty();   // the first time, nothing counts as new
    if (!differs) return;
    PrefsDataManager::WriteData(adsKey, *answer.AdMd5);
    PrefsDataManager::WriteData(goodsKey, *answer.StoreMd5);
}

// ---- Numbers bought

void OnDetail(const StoreQueryStoreDetailResponse& answer) {
    // Both managers get the whole answer and pick out what concerns them. For RechargeUIDataMgr,
    // goods that the answer leaves out count as not bought, so a partial answer would reset the
    // others.
    RuneMasterUIDataMgr::Instance().SendCallbackDetailInfoRefresh(answer);
    RechargeUIDataMgr::Instance().SendCallbackDetailInfoRefresh(answer);
}

void OnVipCount(const PushVipStoreUpsert& push) {
    // The store is fixed here, since OnCount passes over updates for the VIP store.
    RechargeUIDataMgr::Instance().SetBoughtCount(GoodsType::VIP, push.Id, push.BuyCount);
}

template <class T> void OnCount(const T& update) {
    // Serves the single push directly and the list through OnCounts. VIP goods are left to
    // OnVipCount, so their number has one source among the pushes.
    if (const auto store = GoodsType(update.StoreType); store != GoodsType::VIP)
        RechargeUIDataMgr::Instance().SetBoughtCount(store, update.Id, update.BuyCount);
}

void OnCounts(const PushPreferentialUpdates& push) {
    // A VIP entry in the list is skipped by OnCount without ending the loop.
    for (const auto& update : push.Updates) OnCount(update);
}

// ---- Results of purchases

template <auto event, class Answer> void RaiseBuyResult(Answer& answer, const Received& received) {
    // The event is a template argument so that each combination is a function of its own, which
    // the constexpr table of receivers can name. It is raised whatever the code is: listeners
    // learn of refusals this way too, and have to look at the code themselves.
    ResultCodeArgs result{received.id, answer.Code};
    Raise(event, result);
}

constexpr auto Result = LobbyEvent::SHOP_BUY_RESULT, Quickly = LobbyEvent::SHOP_RUNE_QUICKLY;

void OnHero(StoreBuyHeroStoreHeroResponse& answer, const Received& received) {
    RaiseBuyResult<Result>(answer, received);
    Raise(LobbyEvent::LOBBY_BUY_SUCCESS);
}

void OnItem(StoreBuyNormalStoreItemResponse& answer, const Received& received) {
    RaiseBuyResult<Result>(answer, received);
    // A refusal ends with the result event above; only code 0 gets the second one.
    if (answer.Code == 0) Raise(LobbyEvent::SAVE_CUSTOM_NP_NAMEPLATE);
}

void OnRune(StoreBuyRuneStoreRuneResponse& answer, const Received& received) {
    RaiseBuyResult<Result>(answer, received);
    Raise(LobbyEvent::LOBBY_RED_STATE);
}

void OnRecommendedItem(StoreQueryRecommendBuyItemsResponse& answer, const Received& received) {
    RaiseBuyResult<Quickly>(answer, received);
    if (answer.Code == 0) Raise(LobbyEvent::LOBBY_REFRESH_RECOMMEND_DIALOG);
}

// These have their own sound, if any.
template <class Answer> bool OnLook(const Answer& answer, const Received& received) {
    // Finish needs the message id along with the code to know which kind of purchase was answered.
    // If it returns false, the error is shown here, so callers just stop or go on by the returned
    // value and mustn't show the code again.
    const bool done = ShopBusiness::Finish({received.id, answer.Code});
    if (!done) Window::ShowErrorCodeTip(answer.Code);
    return done;
}

void OnHeadBox(StoreBuyHeadBoxStoreHeadBoxResponse& answer, const Received& received) {
    OnLook(answer, received);
}

void OnVoice(BuyVoicePackageStoreVoiceResponse& answer, const Received& received) {
    if (!OnLook(answer, received)) return;
    // Listeners get a pointer to the answer itself, not a copy. One that needs it later has to
    // copy what it wants.
    Raise(LobbyEvent::Lobby_BuyVoicePackageStoreVoice_Done, &answer);
    Raise(LobbyEvent::LOBBY_REFRESH_RECOMMEND_DIALOG);
}

void OnVipItem(const StoreBuyVipStoreItemResponse&) {
    RechargeUIDataMgr& shop = RechargeUIDataMgr::Instance();
    // The item comes from the request that is being answered. Say the player waits for item 8 and
    // the answer for two pieces of item 5 arrives: a hint shows these two, and the records of item
    // 8 stay untouched for its own answer. Without a request, the answer is taken to belong to the
    // awaited purchase.
    const auto request = AnsweredRequest<StoreBuyVipStoreItemRequest>();
    // This response is for an earlier purchase, which the player has stopped waiting for.
    if (request && request->ItemId != shop.VIPItemBuy.first.id)
        return LobbyPanelManager::ShowGetItemHint(
            {{GetItemDataGoodsType::Prop, request->ItemId, request->Num}});
    // Taking the records out with std::exchange leaves them empty, so the same purchase is neither
    // shown nor reported a second time.
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                         .itemData = std::exchange(shop.RecordVIPItemBuy, {})});
    // A count of 0 means that no purchase was recorded, and there is nothing to report to the SDK.
    if (const auto [item, count] = std::exchange(shop.VIPItemBuy, {}); count > 0)
        AnySDK::Instance().OnShopItemBuy(item, count, BuyServerType::Diamond);
}

// ---- The discount shop

void OnDiscountShop(const QueryDiscountShopInfoResponse& answer) {
    const auto& shop = answer.LimitedTimeStore;
    // A zero in either time is enough to stop here, before the manager's data changes or the
    // button is refreshed.
    if (shop.StartTime == 0 || shop.EndTime == 0) return;   // the shop is closed
    DiscountActivityManager::Instance().SetData(shop);
    Raise(LobbyEvent::LOBBY_REFRESH_DISCOUNT_BTN);
}

void OnCoupon(const QueryShopDiscountResponse& answer) {
    DiscountActivityManager::Instance().Coupon = answer.Coupon;
    Raise(LobbyEvent::LOBBY_RESPONSE_COUPON);
}

void OnDiscounts(const QueryDiscountShopItemResponse& answer) {
    // GetAllStoreItem is a list, not a function, and goods is another name for it: clearing and
    // filling change the manager's own data. Heroes come first, then skins, both in the order of
    // the answer.
    auto& goods = DiscountActivityManager::Instance().GetAllStoreItem;
    goods.clear();
    for (const auto& hero : answer.Heroes)
        goods.push_back({DiscountStoreItem::Hero, hero.HeroId, hero.Price, hero.DiscountPrice});
    for (const auto& skin : answer.Skins)
        goods.push_back({DiscountStoreItem::Skin, skin.SkinId, skin.Price, skin.DiscountPrice});
    Raise(LobbyEvent::LOBBY_BUY_SUCCESS);
}

void OnDiscountBought(const QueryShopDiscountBuyResponse& answer, const Received& received) {
    // A refusal leaves the number of coupon uses as it was, and OnLook then shows the error in
    // place of the event.
    if (answer.Code == 0) DiscountActivityManager::Instance().CurCouponUseCount = answer.CouponUse;
    if (OnLook(answer, received)) Raise(LobbyEvent::LOBBY_BUY_SUCCESS);
}

// A condition for guides: the discount shop is open.
struct SecretShopConditional : BaseNode {
    // Keeps no state of its own, so a guide gets the manager's current view at each check.
    bool Holds() override { return DiscountActivityManager::Instance().CheckActivityState(); }
};

// ---- Gifts

void OnGiven(const StoreGiveFriendStoreItemResponse& answer) {
    // This refusal has a text of its own that names the friends, such as "Ann, Bob" for two of
    // them. Without uids there would be no name to put in, so it then falls through to the general
    // explanation.
    if (answer.Code == AnswerCode::FriendHas && !answer.FriUids.empty()) {
        std::string names;
        for (const MaybeText& uid : answer.FriUids)
            names += (names.empty() ? "" : ", ") + GiveMgr::Instance().NameOf(*uid);
        return Window::Hint(LocalText("LobbyGiveHasHint", names));
    }
    // Has to follow the special case, as it catches the remaining codes other than 0.
    if (answer.Code != 0) return ShopBusiness::ExplainRefusal(answer.Code);
    SkinItemDataMgr::WindowsGiveFriendsHintData(GoodsType(answer.StoreType), answer.ItemId, answer.FriUids);
}

// The handlers in rows with Tip() don't look at the answer's code. Those of purchases and gifts
// without it do: they pass the code on, hand it to Finish or explain it. A new handler that deals
// with the code itself belongs to the second kind.
constexpr Receiver receivers[] = {
    Receive<StoreQueryStoreItemsResponse>().Tip().Call<OnStoreItems>(),
    Receive<StoreQueryRecommendItemsResponse>().Tip().Call<OnRecommended>(),
    Receive<StoreQueryStoreItemsMd5Response>().Tip(),
    Receive<StoreQueryStoreDetailResponse>().Tip().Call<OnDetail>(),
    Receive<PushVipStoreUpsert>().Call<OnVipCount>(),
    Receive<PushPreferentialUpsert>().Call<OnCount<PushPreferentialUpsert>>(),
    Receive<PushPreferentialUpdates>().Call<OnCounts>(),

    Receive<StoreBuyHeroStoreHeroResponse>().Call<OnHero>(),
    Receive<StoreBuyNormalStoreItemResponse>().Call<OnItem>(),
    Receive<StoreBuyPetStorePetResponse>().Call<RaiseBuyResult<Result, StoreBuyPetStorePetResponse>>(),
    Receive<StoreBuyRuneStoreRuneResponse>().Call<OnRune>(),
    Receive<StoreBuySkinStoreSkinResponse>()
        .Call<RaiseBuyResult<LobbyEvent::SHOP_BUY_SKIN_RESULT, StoreBuySkinStoreSkinResponse>>(),
    Receive<StoreBuyVipStoreItemResponse>().Tip().Call<OnVipItem>(),
    Receive<StoreBuyHeadBoxStoreHeadBoxResponse>().Call<OnHeadBox>(),
    Receive<BuyVoicePackageStoreVoiceResponse>().Call<OnVoice>(),
    Receive<BuyPreferentialStoreItemResponse>()
        .Call<RaiseBuyResult<Quickly, BuyPreferentialStoreItemResponse>>(),
    Receive<BuyEyeSkinResponse>().Call<RaiseBuyResult<Result, BuyEyeSkinResponse>>(),
    Receive<StoreQueryRecommendBuyItemsResponse>().Call<OnRecommendedItem>(),

    Receive<QueryDiscountShopInfoResponse>().Tip().Call<OnDiscountShop>(),
    Receive<QueryShopDiscountResponse>().Tip().Call<OnCoupon>(),
    Receive<QueryDiscountShopItemResponse>().Tip().Call<OnDiscounts>(),
    Receive<QueryShopDiscountBuyResponse>().Call<OnDiscountBought>(),

    Receive<StoreGiveFriendStoreItemResponse>().Call<OnGiven>(),
    Receive<StoreQueryLatelyGiftRecordsResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_SET_LATELY_GIVE_DATA),
};
}   // namespace

void RegisterShop() {
    // Each list below names its types one by one, so a new message, panel or manager of the shop
    // needs an entry here.
    Receivers::Add(receivers);
    TreeTasks::Add<SecretShopConditional>();
    PanelClasses::Add<MessageBuyItemPanel, MessageBuyHeroPanel, MessageBuyPetPanel, MessageShopNewHandPanel,
                      MessageExchangeItemPanel, LobbyGiveFriendsPanel, LobbyGiveFriendsHintPanel>();
    PanelClasses::Add<LobbyShopPanel, LobbyShopPanelRecommend, LobbyShopPanelHero, LobbyShopPanelSkin,
                      LobbyShopPanelProp, LobbyShopEyePanel, LobbyVoicePanel, LobbyVoiceTabPanel,
                      LobbyShopBuyVoicePanel, LobbyDiscountShopPanel>();
    // The sound controller gets a callback and thus needs to know nothing of the shop's tables.
    // The lambda captures nothing and looks up the manager at each call, which is why it can be
    // set before the managers are added below.
    WwiseController::Instance().IsVoicePackageEvent = [](const std::string& event) {
        return VoicePackageDataMgr::Instance().IsVoicePackageEvent(event);
    };
    UniverseClasses::Add<ShopItemManager, ShopGetWayItemDataMgr, RechargeUIDataMgr, DiscountActivityManager,
                         GiveMgr, VoiceItemDataMgr, VoicePackageDataMgr, LobbyVoicePackagesManager,
                         GiveBusiness, LobbyVoicePackageBusiness, ShopBusiness>();
}
