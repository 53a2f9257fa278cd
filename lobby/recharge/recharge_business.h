#pragma once
#include "core/app/universe_parts.h"
#include "core/panels/windows/window_structs.h"
#include "protocol/message_id.h"

namespace GameMsg {
struct PayCreateOrderResponse;
struct PushPayResult;
}   // namespace GameMsg

// A purchase for money, carried by LOBBY_PAY_SEND_CREATE_ORDER.
struct CreateOrderParams {
    enum { Recharge = 1, GrowthFund = 2 };   // PayFlag

    int RecordRMB = -1;   // the price that the player has seen
    int PayFlag = -1;
    std::string productName, productCode;
    int productCount = 1;
    std::string channelCustom;   // the platform's own data, which the lobby checks
};

// What the client knows about an order.
struct OrderData {
    std::string orderId;   // from the lobby
    int pay = -1, emoney = -1;
    bool isLobbyCallBackCheck = false;   // the lobby has confirmed the payment
    bool isShown = false;                // the player has seen the diamonds
};

// Reports payments to the lobby until it responds: money was paid, so neither a lost connection nor another
// scene may lose them. The lobby counts a payment once, however often it is reported.
class PaymentNotices : public TSingleton<PaymentNotices> {
public:
    template <class Request> void SendNotice(const Ref<Request>& notice) {
        SendNotice(GameMsg::sentId<Request>, notice);
    }

    void ResendUnanswered();   // those of the current account

    void OnAnswer();

private:
    void SendNotice(int id, const Ref<GameMsg::Message>& notice);

    struct Notice {
        std::string account;
        int id;
        Ref<GameMsg::Message> message;
    };

    std::vector<Notice> unanswered_;   // oldest first
};

// Reports the platform's payments to the lobby, in all scenes: a battle may begin while the player is still
// paying.
class PaymentBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnOrder(const GameMsg::PayCreateOrderResponse& answer);
    void OnPaySDKCallBack(const std::string& result);
    void OnShopPaySDKCallBack(const std::string& result);
    void NotifyPaid(int productCode);
    void ResendNotices() { PaymentNotices::Instance().ResendUnanswered(); }

    // The last order.
    std::string lastOrderId_, lastAccount_;
    int lastProductCode_ = 0;
};

// Purchases for money. The platform takes the money, and the lobby checks whether it has arrived: each
// purchase becomes an order there, and only PushPayResult confirms that it is paid.
class RechargeBusiness final : public BaseSceneBusiness {
public:
    static inline bool isPaying = false;   // a purchase within the game is in progress; only one at a time

protected:
    void OnStart() override;

private:
    void OnOrderRequest(const CreateOrderParams& params);
    void OnOrder(const GameMsg::PayCreateOrderResponse& answer);
    void OnPayResult(const GameMsg::PushPayResult& push);
    void OnPayPaidFeeCallBack(int total);
    void CheckDelayShowPaySuccess();
    void ResetPayState() { isPaying = false; }

    void OnSDKOpenShop(int position);
    void ShowRechargePanel();
    void ShowRechargePanelWindowConfirm();

    void OnTier(int tier);
    void ShowHero();
    void ShowSkin();

    std::vector<OrderData> recordOrderData_;
    int heroInReward_ = 0, skinInReward_ = 0;   // new ones from the first recharge's reward; 0: none
};
