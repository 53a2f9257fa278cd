#pragma once
#include "base/event_arg.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"
#include "lobby/items/prop_manager.h"
#include "lobby/items/use_results.h"

namespace GameMsg {
struct ItemQueryBagNumResponse;
struct ItemQueryResponse;
struct ItemUseGroupItemResponse;
struct ItemUseMultiGiftResponse;
struct ItemUseResponse;
struct PushItemAdd;
struct PushItemUpdate;
}   // namespace GameMsg

// Keeps the player's bag as the server says it is, and carries the use of what lies in it: from the row that
// a screen hands over, by way of the server's answer, to the windows that tell what came of it.
class PropBusiness final : public BaseSceneBusiness {
protected:
    void OnStart() override;

private:
    // The bag.
    void OnReceiveItemQueryResponse(const GameMsg::ItemQueryResponse& answer);
    void OnReceiveQueryBagNum(const GameMsg::ItemQueryBagNumResponse& size);
    void OnReceiveSortAll(const EventArg& answer);
    void OnReceiveItemAdd(const GameMsg::PushItemAdd& item);
    void OnReceiveItemUpdate(const GameMsg::PushItemUpdate& item);
    void OnBagChanged();

    // Uses one item.
    void UseItemBeforeSend(const EventArg& row);
    void OnReceiveUseItem(GameMsg::ItemUseResponse& answer);
    void UseItemAfterShowGet(const GameMsg::ItemUseResponse& answer);
    void SetGetItemFinalOkCallBack(const EventArg& action);

    // Several at once: their number comes first.
    void SetMultiCount(int announced);
    void UseItemBeforeSend_Multi(const EventArg& row);
    void CountDown();
    void SendUseGroup();
    void UseItemAfterShowGet_Multi(const GameMsg::ItemUseGroupItemResponse& answer);
    void OnCallBackUseMultiGift(const GameMsg::ItemUseMultiGiftResponse& answer);

    const Ref<UseResults> results_ = make<UseResults>();
    MultiUseCache curUse_;                                      // asked for last
    std::vector<MultiUseCache> lsMultiUseCache_, usingGroup_;   // being collected; asked of the lobby
    int multiCount_ = 0;                                        // for how many more the group waits
};
