#pragma once
#include "base/event_arg.h"
#include "core/app/universe_parts.h"
#include "lobby/items/prop_manager.h"
#include "lobby/items/use_results.h"

namespace GameMsg {
struct ItemQueryBagNumResponse;
struct ItemQueryResponse;
struct ItemSortAllResponse;
struct ItemUseGroupItemResponse;
struct ItemUseMultiGiftResponse;
struct ItemUseResponse;
struct PushItemAdd;
struct PushItemUpdate;
}   // namespace GameMsg

// Keeps the player's bag in step with the server, and handles the use of items: from the row that a screen
// passes, through the server's response, to the windows that show the results.
class PropBusiness final : public BaseSceneBusiness {
protected:
    void OnStart() override;

private:
    // The bag.
    void OnReceiveItemQueryResponse(const GameMsg::ItemQueryResponse& answer);
    void OnReceiveQueryBagNum(const GameMsg::ItemQueryBagNumResponse& size);
    void OnReceiveSortAll(GameMsg::ItemSortAllResponse& answer);
    void OnReceiveItemAdd(const GameMsg::PushItemAdd& item);
    void OnReceiveItemUpdate(const GameMsg::PushItemUpdate& item);
    void OnBagChanged();

    // Using one item.
    void OnUse(const LobbyBagItemViewData& row);
    void OnReceiveUseItem(GameMsg::ItemUseResponse& answer);
    void OnUsed(const GameMsg::ItemUseResponse& answer);
    void OnFinalCallback(const EventArg& argument);

    // Using several at once: their number is announced first.
    void OnUseCount(int count);
    void OnUseInGroup(const LobbyBagItemViewData& row);
    void CountDown();
    void SendUseGroup();
    void OnGroupUsed(const GameMsg::ItemUseGroupItemResponse& answer);
    void OnCallBackUseMultiGift(const GameMsg::ItemUseMultiGiftResponse& answer);

    const Ref<UseResults> results_ = make<UseResults>();
    MultiUseCache curUse_;                                // the latest request
    std::vector<MultiUseCache> collected_, usingGroup_;   // being collected; sent to the lobby
    int awaitedCount_ = 0;                                // items still missing from the group
};
