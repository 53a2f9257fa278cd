/*
 * Carries a payment from the request for an order to the window with the diamonds.
 * RechargeBusiness asks the lobby for an order, hands it to the platform if the platform pays
 * orders, and records the lobby's result until a panel asks for it to be shown. PaymentBusiness
 * listens to the platform's reports and passes them to the lobby through PaymentNotices, which
 * keeps each notice until it is answered. The two classes share the isPaying flag, which blocks a
 * second order while one is under way. The rest opens the shop and presents the heroes and skins
 * of the first recharge.
 */
#include "lobby/recharge/recharge_business.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "engine/text/localization.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/events.h"
#include "lobby/items/reward_items.h"
#include "lobby/login/events.h"
#include "lobby/lottery/events.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/lobby_recharge_panel.h"
#include "lobby/recharge/recharge_tables.h"
#include "lobby/shop/recharge_ui_data.h"
#include "native/loose_json.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"
#include "protocol/messages/payments.h"

using namespace GameMsg;
using namespace GameUI;

namespace {
AnySDK& Platform() { return AnySDK::Instance(); }

// Used for orders the player starts here and for purchases already made in the platform's shop.
// The product's name and RecordRMB stay behind; only what the request has fields for is copied.
Ref<PayCreateOrderRequest> Order(const std::string& account, const CreateOrderParams& order) {
    const auto request = make<PayCreateOrderRequest>();
    request->AccountId = account;
    request->Platform = Platform().GetChannelID();
    request->PayFlag = order.PayFlag;
    request->ProductId = order.productCode;
    request->ProductCount = order.productCount;
    request->ChannelCustom = order.channelCustom;
    return request;
}

// Goes out as a notice and not as a plain request, so it is sent again after a lost connection.
// Without a session id the token is empty.
void SendPayNotifyPaySuccess(const std::string& order, const std::string& account,
                             const std::string& channelCustom, int productCode) {
    const auto request = make<PayNotifyPaySuccessRequest>();
    request->CpOrderId = order;
    request->AccountId = account;
    request->Platform = Platform().GetChannelID();
    request->ChannelCustom = channelCustom;
    request->ProductCode = productCode;
    request->Token = Platform().GetSid().value_or("");
    PaymentNotices::Instance().SendNotice(request);
}
}   // namespace

void PaymentNotices::SendNotice(int id, const Ref<Message>& notice) {
    // The account is stored with the notice, because another player may have logged in by the time
    // it is sent again. It is stored before sending, so an answer finds it in the list.
    unanswered_.push_back({UserInfoManager::Instance().accountid, id, notice});
    AskLobbyInTurn(id, *notice);
}

void PaymentNotices::ResendUnanswered() {
    // Notices of other accounts are passed over but stay in the list, ready for when their account
    // is back.
    for (const auto& [account, id, message] : unanswered_)
        if (account == UserInfoManager::Instance().accountid) AskLobbyInTurn(id, *message);
}

void PaymentNotices::OnAnswer() {
    const Outgoing* const answered = AnsweredRequest();
    if (!answered) return;
    std::erase_if(unanswered_, [answered](const Notice& notice) {
        // The id alone can't tell two notices of the same kind apart, so the bytes are compared
        // too. A message must therefore not change after it was sent, or its answer would no
        // longer match and it would be sent again.
        return notice.id == answered->id && notice.message->SerializeToBytes() == answered->body;
    });
}

void RechargeBusiness::OnStart() {
    using This = RechargeBusiness;
    // Both flags live outside this object, so values from before this start have to be cleared.
    isPaying = RechargeUIDataMgr::Instance().isShowSelectHeroPanel = false;
    Listen<&This::OnPayPaidFeeCallBack>(LobbyEvent::LOBBY_PAY_PAIDFEE_CALLBACK);
    Listen<&This::OnOrderRequest>(LobbyEvent::LOBBY_PAY_SEND_CREATE_ORDER);
    Listen<&This::OnOrder>(LobbyEvent::LOBBY_PAY_CREATE_ORDER_CALLBACK);
    Listen<&This::OnPayResult>(LobbyEvent::LOBBY_PUSH_PAY_RESULT);
    Listen<&This::CheckDelayShowPaySuccess>(LobbyEvent::LOBBY_PAY_CHECK_DELAY_SHOW);
    Listen<&This::OnTier>(LobbyEvent::SHOW_FIRST_RECHARGE_CALC_GET);
    Listen<&This::ShowHero>(LobbyEvent::SHOW_FIRST_RECHARGE_RESULT_GETHERO);
    Listen<&This::ShowSkin>(LobbyEvent::SHOW_FIRST_RECHARGE_RESULT_GETSKIN);
    Listen<&This::ShowRechargePanel>(LobbyEvent::SHOW_RechargePanel);
    Listen<&This::ShowRechargePanelWindowConfirm>(LobbyEvent::SHOW_RechargePanel_WindowConfirm);
    Listen<&This::OnSDKOpenShop>(LobbyEvent::LOBBY_SDK_OPEN_SHOP);
    Listen<&This::ResetPayState>(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
}

// ---- Orders

void RechargeBusiness::OnOrderRequest(const CreateOrderParams& params) {
    if (!GameCtrMgr::Instance().IsModelOpen(CtrModel::RechargeAndVip)) return Window::Hint("9221");
    if (isPaying) return Window::Hint("Pay.IsPaying");
    CreateOrderParams order = params;
    // The parameters arrive as a constant reference, so the channel's part is added to a copy.
    order.channelCustom = Platform().GetChannelPayParams();
    const std::string uid = Platform().GetUid().value_or(""), saved = Platform().GetTmpUid().value_or("");
    // Set before the request leaves, so a second press gets the "is paying" hint. It is released
    // by the lobby's payment result, by an order answer without data, or by a report of failure,
    // cancelling or a pending payment.
    isPaying = true;
    AskLobbyInTurn(*Order(uid.empty() ? saved : uid, order));
    if (uid.empty())
        GameLogging::Fatal(FatalDefine::UidIsEmpty,
                           "The platform sent no account id for the payment; using the stored one, {0}",
                           saved);
}

void RechargeBusiness::OnOrder(const PayCreateOrderResponse& answer) {
    // PaymentBusiness::OnOrder receives the same event and deals with an answer without data.
    if (!answer.HasRes) return;
    const std::string id = answer.Res.CpOrderId.value_or("");
    recordOrderData_.push_back({.orderId = id});
    // Orders made from a shop receipt don't set isPaying. They are already paid, so they must not
    // be handed to the platform again.
    if (!isPaying || !Platform().PaysOrders()) return;   // the platform takes the money by itself
    PayOrder order = PayOrder::AutoCreateInstance();
    order.PayOrderId = id;
    order.PayAmount = answer.Res.PayFee;
    order.ChannelInfo = answer.Res.ChannelCustom.value_or("");
    Platform().Pay(order);
}

void RechargeBusiness::OnPayResult(const PushPayResult& push) {
    const std::string id = push.CpOrderId.value_or("");
    auto order = std::ranges::find(recordOrderData_, id, &OrderData::orderId);
    // A result can arrive for an order that isn't in this list. It gets an entry of its own, so
    // its diamonds are shown too.
    if (order == recordOrderData_.end()) order = recordOrderData_.insert(order, {.orderId = id});
    order->isLobbyCallBackCheck = true;
    order->pay = push.Pay;
    order->emoney = push.Emoney;
    // The entry has to be complete before this call: it raises a refresh, an open recharge panel
    // responds by asking for the pending diamonds, and CheckDelayShowPaySuccess then reads these
    // fields.
    OnPayPaidFeeCallBack(push.TotalPay);
    isPaying = false;
    LogRoleInfo info;
    info.Desc = id;
    info.ItemPrice = push.Pay;
    Platform().OnCashPurchase(info);
}

void RechargeBusiness::OnPayPaidFeeCallBack(int total) {
    // The total amount paid serves directly as the VIP experience, which
    // LobbyRechargePanel::ShowLevel compares with the table.
    RechargeUIDataMgr::Instance().curVIPExp = total;
    Raise(LobbyEvent::LOBBY_PAY_PAIDFEE_CALLBACK_REFRESH);
}

void RechargeBusiness::CheckDelayShowPaySuccess() {
    std::vector<GetItemData> diamonds;
    // An order is marked as shown only once the lobby has confirmed it; one without a result is
    // left for a later call. Two confirmed orders of 60 and 300 diamonds become two entries in one
    // window. Closing the window asks again, which picks up payments confirmed in the meantime and
    // ends when none are left.
    for (OrderData& order : recordOrderData_)
        if (order.isLobbyCallBackCheck && !std::exchange(order.isShown, true))
            diamonds.push_back(
                {GetItemDataGoodsType::Prop, GetItemDataSpecialPropID::Money, order.emoney, {}, {}});
    if (!diamonds.empty())
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                             .itemData = diamonds,
                             .okCallBack = [] { Raise(LobbyEvent::LOBBY_PAY_CHECK_DELAY_SHOW); }});
}

// ---- Reports from the platform

void PaymentBusiness::OnStart() {
    using This = PaymentBusiness;
    Listen<&This::OnOrder>(LobbyEvent::LOBBY_PAY_CREATE_ORDER_CALLBACK);
    Listen<&This::OnPaySDKCallBack>(NormalEvent::SDK_PAY_CALLBACK);
    Listen<&This::OnShopPaySDKCallBack>(NormalEvent::SDK_SHOPPAY_CALLBACK);
    Listen<&This::ResendNotices>(LobbyEvent::Lobby_AllMsg_Done);   // the lobby is connected again
}

void PaymentBusiness::OnOrder(const PayCreateOrderResponse& answer) {
    if (!answer.HasRes) {
        // No payment can follow without an order, so the next attempt must not be blocked.
        RechargeBusiness::isPaying = false;
        return GameLogging::Fatal(FatalDefine::CreateOrderResponseParamNull,
                                  "The lobby created an order, but sent no data for it");
    }
    // The platform's later report has only a result code, so NotifyPaid depends on the order,
    // account and product kept here.
    lastOrderId_ = answer.Res.CpOrderId.value_or("");
    lastAccount_ = UserInfoManager::Instance().accountid;
    lastProductCode_ = answer.Res.ProductCode;
    // Several orders may have waited for the lobby, each with its own receipt from the platform's shop.
    const MaybeText custom = AnsweredRequest<&PayCreateOrderRequest::ChannelCustom>({});
    const auto receipt = LooseJson::Object(*custom);
    // A "package_id" marks the receipt that OnShopPaySDKCallBack put into its request. Such an
    // order is reported with its own receipt, any other with the shop parameters the platform
    // holds now.
    const bool isFromShop = receipt && receipt->Has("package_id");
    SendPayNotifyPaySuccess(lastOrderId_, lastAccount_,
                            isFromShop ? *custom : Platform().GetChannelShopPayParams(), lastProductCode_);
}

void PaymentBusiness::NotifyPaid(int productCode) {
    // The remembered order belongs to the account that made it. After a change of account it must
    // not be reported for the new player.
    if (lastOrderId_.empty() || lastAccount_ != UserInfoManager::Instance().accountid)
        return GameLogging::Error("The platform reports a payment, but there is no order");
    SendPayNotifyPaySuccess(lastOrderId_, Platform().GetUid().value_or(""),
                            Platform().GetChannelAfterPayParams(), productCode);
}

void PaymentBusiness::OnPaySDKCallBack(const std::string& result) {
    // Success doesn't release isPaying here; the lobby's own result in
    // RechargeBusiness::OnPayResult does that.
    if (result == "0") return NotifyPaid(0);
    const bool failed = result == "-1" || result == "-2", cancelled = result == "-4",
               isPending = result == "-5";
    // Codes other than "0", "-1", "-2", "-4" and "-5" change nothing, not even isPaying.
    if (!failed && !cancelled && !isPending) return;
    RechargeBusiness::isPaying = false;
    // A pending payment is reported to the lobby with its product code and gives the player no
    // hint, while success is reported with code 0.
    if (isPending) return NotifyPaid(lastProductCode_);
    Window::Hint(failed ? "Pay.SDK.PayFail" : "Pay.SDK.PayCancel");
}

void PaymentBusiness::OnShopPaySDKCallBack(const std::string& result) {
    // A failed shop purchase ends like any failed payment: the flag is released and the player
    // gets the failure hint.
    if (result == "-1") return OnPaySDKCallBack(result);
    if (result != "0") return;
    const std::string channelCustom = Platform().GetChannelShopPayParams();
    const auto receipt = LooseJson::Object(channelCustom);
    if (!receipt) return GameLogging::Error("The platform's shop didn't say what was bought");
    // In the shop the payment comes first and the order after it. The order is sent as a notice,
    // so a purchase isn't dropped if the lobby doesn't answer at once. The answer reaches
    // PaymentBusiness::OnOrder, which reports the payment with this receipt.
    PaymentNotices::Instance().SendNotice(
        Order(UserInfoManager::Instance().accountid, {.PayFlag = CreateOrderParams::Recharge,
                                                      .productCode = receipt->Text("package_id"),
                                                      .channelCustom = channelCustom}));
}

// ---- Opening the shop

void RechargeBusiness::OnSDKOpenShop(int position) {
    RechargeItemDataMgr& table = RechargeItemDataMgr::Instance();
    const std::vector<int>& ids = table.GetRechargeItemIdData();
    // The position comes from an event, so it is checked first: with six ids, 0 to 5 are valid.
    // Anything else gives null, the same as an id without a row.
    const RechargeItemData* const item =
        position >= 0 && position < int(ids.size()) ? table.GetRechargeItemData(ids[position]) : nullptr;
    if (!item) return GameLogging::Error("There is nothing to buy at index {0}", position);
    GameLogging::Info("Opening the platform's shop for {0}", item->channelCode);
    Platform().OpenShop({{"id", item->channelCode}, {"diamonds", std::to_string(item->rechargeMoney)}});
}

void RechargeBusiness::ShowRechargePanel() {
    if (!DefineConfigMgr::SupportRecharge) return Window::Hint("Tip.WaitDo");
    // Where the platform has no shop, the game's own panel is used. Otherwise the shop opens
    // directly with one fixed pack.
    if (!Platform().IsSupportShop()) return UIHelper::ShowPanel("LobbyRechargePanel", {rechargeTab = "Pay"});
    // Positions count from 0, so 1 is the second pack in the table.
    constexpr int second = 1;
    OnSDKOpenShop(second);
}

void RechargeBusiness::ShowRechargePanelWindowConfirm() {
    if (!DefineConfigMgr::SupportRecharge) return Window::Hint("Shop.NotEnoughEMoney");
    Window::Confirm("WindowComfirm.Recharge.Context",
                    {.title = "WindowComfirm.Recharge.Title", .okCallback = [](bool ok) {
                         // Checked when the player answers, not when the window opens, so it
                         // reflects the panel that is shown at that moment.
                         const bool isSelectingHero =
                             UIUniverseManager::Instance().IsShow("LobbyArenaGroupPanel");
                         if (ok)
                             UIHelper::ShowPanel("LobbyRechargePanel", {isChoosingHero = isSelectingHero});
                     }});
}

// ---- The reward of the first recharge: heroes and skins that are new to the player have windows of their
// own

void RechargeBusiness::OnTier(int tier) {
    // Runs for each claim. Without the reset, a hero or skin from an earlier claim would be
    // presented again.
    heroInReward_ = skinInReward_ = 0;
    RechargeFirstDataMgr& rewards = RechargeFirstDataMgr::Instance();
    auto& heroes = SummonerUserHeroManager::Instance();
    for (const int id : rewards.GetRechargeFirstItemIdData()) {
        const RechargeFirstData* const reward = rewards.GetRechargeFirstData(id);
        if (!reward) GameLogging::Error("First payment reward {0} is missing from its table", id);
        if (reward && reward->propId == 0) GameLogging::Error("First payment reward {0} is empty", id);
        if (!reward || reward->propId == 0 || reward->Tier() != tier) continue;
        const bool isHero = reward->propType == ShopItemType::Hero;
        // Skins are only looked for in tiers other than 1, so a skin in the first pack gets no
        // window of its own.
        const bool isSkin = tier != 1 && reward->propType == ShopItemType::Skin;
        const SummonerUserHero* const hero = isHero   ? heroes.GetSummonerUserHeroByID(reward->propId)
                                             : isSkin ? heroes.GetSummonerUserHeroBySkinID(reward->propId)
                                                      : nullptr;
        // Other kinds of reward have no hero, and neither has an id the hero manager doesn't know;
        // both are passed over.
        if (!hero) continue;
        // The first hero the player doesn't own wins, and later ones don't replace it. If a tier
        // holds heroes 11 and 12 and the player owns 11, the result is 12. Skins follow the same
        // rule below.
        if (isHero && !hero->IsOwn && !heroInReward_) heroInReward_ = reward->propId;
        if (isSkin && !hero->IsOwnThisSkin(reward->propId) && !skinInReward_) skinInReward_ = reward->propId;
    }
}

void RechargeBusiness::ShowHero() {
    const auto skin = [] { Raise(LobbyEvent::SHOW_FIRST_RECHARGE_RESULT_GETSKIN); };
    // The skin follows when the hero's window calls back, so the two don't overlap. Without a new
    // hero, the skin's turn comes at once.
    if (heroInReward_)
        Window::GetHeroHint(heroInReward_, skin);
    else
        skin();
}

void RechargeBusiness::ShowSkin() {
    // The last link of the chain: 0 means that OnTier found no new skin, and nothing more opens.
    if (skinInReward_) Window::GetHeroSkinHint(skinInReward_);
}
