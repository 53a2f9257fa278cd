#pragma once
#include "core/app/universe_parts.h"
#include "core/panels/windows/window_structs.h"
#include "net/message.h"

namespace GameMsg {
struct PayCreateOrderResponse;
struct PushPayResult;
}   // namespace GameMsg
struct RechargeFirstData;

// What somebody wants to pay for; LOBBY_PAY_SEND_CREATE_ORDER brings it.
struct CreateOrderParams {
    enum { Recharge = 1, GrowthFund = 2 };   // PayFlag

    int RecordRMB = -1;   // its price, as the player saw it
    int PayFlag = -1;
    std::string productName, productCode;
    int productCount = 1;
    std::string channelCustom;   // the platform's own, which the lobby checks
};

// An order as far as the client knows it.
struct OrderData {
    std::string orderId;   // the lobby's
    int pay = -1, emoney = -1;
    bool isLobbyCallBackCheck = false;   // it is paid
    bool isShown = false;                // and the player has seen what he got
};

// What the lobby has to hear of payments, until it has answered: money was paid, so neither a lost connection
// nor another scene forgets it. The lobby counts a payment once, however often it hears of it.
class PaymentNotices : public TSingleton<PaymentNotices> {
public:
    void Tell(const Ref<GameMsg::Message>& notice);
    void Repeat();   // those of the present account
    template <class Request> void OnAnswer() {
        Request asked;
        OnAnswer(asked);
    }

private:
    void OnAnswer(GameMsg::Message& asked);
    struct Notice {
        std::string account;
        Ref<GameMsg::Message> message;
    };
    std::vector<Notice> unanswered_;   // in their order
};

// Hears in all scenes of what was paid, and tells the lobby: a battle may begin while the player still pays.
class PaymentBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnOrder(const GameMsg::PayCreateOrderResponse& answer);
    void OnPaySDKCallBack(const std::string& result);
    void OnShopPaySDKCallBack(const std::string& result);
    void NotifyPaid(int productCode);
    void RepeatNotices() { PaymentNotices::Instance().Repeat(); }

    // The last order that was made.
    std::string lastOrderId_, lastAccount_;
    int lastProductCode_ = 0;
};

// Paying with money. The platform takes it, the lobby decides whether it came: a purchase becomes an order
// there, and only PushPayResult says that it is paid.
class RechargeBusiness final : public BaseSceneBusiness {
public:
    static inline bool isPaying = false;   // a purchase within the game is under way; there is one at a time

protected:
    void OnStart() override;

private:
    void SendPayCreateOrder(const CreateOrderParams& wanted);
    void PayOrderCallback(const GameMsg::PayCreateOrderResponse& answer);
    void PushPayResultBack(const GameMsg::PushPayResult& push);
    void OnPayPaidFeeCallBack(int paid);
    void CheckDelayShowPaySuccess();
    void TimeOutPayStateReset() { isPaying = false; }

    void OnSDKOpenShop(int position);
    void ShowRechargePanel();
    void ShowRechargePanelWindowConfirm();

    void CalcHeroAndSkin(int tier);
    void ShowHero();
    void ShowSkin();

    std::vector<OrderData> recordOrderData_;
    int heroInReward_ = 0, skinInReward_ = 0;   // new with the first recharge's reward; 0: none
};
