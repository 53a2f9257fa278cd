/*
 * Turns the lobby's messages about orders, payments and VIP rewards into events for the rest of
 * the lobby, and tells the player when one is refused. Answers to orders and payment notices also
 * go to PaymentNotices, and failures clear RechargeBusiness::isPaying, which admits one purchase
 * at a time. RegisterRecharge adds these receivers together with the panels and businesses, so it
 * has to run before the messages arrive.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "lobby/lobby_module.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/lobby_first_recharge_panel.h"
#include "lobby/recharge/lobby_recharge_panel.h"
#include "lobby/recharge/recharge_business.h"
#include "lobby/recharge/vip_panels.h"
#include "net/receivers.h"
#include "protocol/messages/payments.h"
#include "protocol/messages/store.h"

using namespace GameUI;
using namespace GameMsg;

namespace {
constexpr int creationFailedCode = 1;

// A refusal is an answer, too, so OnAnswer is called before the code is looked at. On success
// isPaying stays set, since an order only starts a purchase.
void OnOrder(PayCreateOrderResponse& answer) {
    PaymentNotices::Instance().OnAnswer();
    if (answer.Code == 0) {
        GameLogging::Info("Order {0} created", answer.Res.CpOrderId);
        return Raise(LobbyEvent::LOBBY_PAY_CREATE_ORDER_CALLBACK, &answer);
    }
    RechargeBusiness::isPaying = false;
    if (answer.Code != creationFailedCode) return Window::ShowErrorCodeTip(answer.Code);
    Window::Hint("Pay.CreateOrder.PayFail");
    GameLogging::Info("The lobby can't create the order");
}

void OnNotified(const PayNotifyPaySuccessResponse& answer) {
    PaymentNotices::Instance().OnAnswer();
    GameLogging::Info("The lobby answered the payment notice: {0}", answer.Code);
    // Neither code ends the purchase: isPaying is left alone, because only PushPayResult confirms
    // a payment.
    if (answer.Code == 0 || answer.Code == creationFailedCode) return;
    RechargeBusiness::isPaying = false;
    Window::ShowErrorCodeTip(answer.Code);
}

void OnPaid(PushPayResult& push) {
    GameLogging::Info("Order {0} paid", push.CpOrderId);
    Raise(LobbyEvent::LOBBY_PUSH_PAY_RESULT, &push);
}

constexpr Receiver receivers[] = {
    Receive<PayCreateOrderResponse>().Call<OnOrder>(),
    Receive<PayNotifyPaySuccessResponse>().Call<OnNotified>(),
    Receive<PayQueryPaidFeeResponse>().Tip().Raise<&PayQueryPaidFeeResponse::PaidFee>(
        LobbyEvent::LOBBY_PAY_PAIDFEE_CALLBACK),
    Receive<PushPayResult>().Call<OnPaid>(),
    Receive<UserGetVipRewardResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_VIP_SHOW_VIPVIPREWARD),
};
}   // namespace

void RegisterRecharge() {
    Receivers::Add(receivers);
    PanelClasses::Add<LobbyRechargePanel, LobbyRechargePayPanel, LobbyRechargeVIPGrowPanel,
                      LobbyRechargeVIPPrivilegePanel, LobbyFirstRechargePanel>();
    UniverseClasses::Add<VipItemDataMgr, VipPrivilegeItemDataMgr, RechargeBusiness, PaymentBusiness>();
}
