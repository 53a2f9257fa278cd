#pragma once
#include "lobby/activities/activity.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/task_states.h"
#include <map>

namespace GameMsg {
struct PushLimitedExchangeUpdate;
struct PushLanternExchangeUpdate;
struct PushLanternShareUpdate;
struct PushLanternShareExchangeUpdate;
}   // namespace GameMsg

using EExchangeLimitType = LimitExchangeType;

// Items that the player hands in together, and the rewards for them.
struct CollectExchangeItem {
    static constexpr int MaxCollectCount = 6;   // at most this many kinds are shown

    int id = 0;
    std::vector<ActRewardItem> arrCollectItem, arrRewardItem;
    EExchangeLimitType elimitType = EExchangeLimitType::NONE;
    int limitNum = 0, exchangeNum = 0;   // how often it is allowed; how often it was done
};

struct ExchangeHelper {
    static bool IsCollectExchangeFinished(const CollectExchangeItem& trade);
    static bool IsCollectItemEnough(const CollectExchangeItem& trade);   // the player has all it takes
};

// Trades collected items for rewards.
class CollectExchangeActivity final : public Activity {
public:
    explicit CollectExchangeActivity(ActivityRecord data);
    const std::vector<CollectExchangeItem>& ArrCollectExItem() const { return items_; }
    const CollectExchangeItem* GetCollectExchangeItemById(int id) const;   // null if there is none

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& detail) override;
    void OnPushLanternExchangeUpdate(const GameMsg::PushLanternExchangeUpdate& push);

private:
    template <class List> void SetExchangeTimes(const List& entries);
    void OnPropItemRefresh();
    void RefreshRedPointState();
    std::vector<CollectExchangeItem> items_;
};

// A shop whose currency is an item earned in tasks: see LimitedExchangeTaskActivity.
class LimitedExchangeActivity final : public Activity {
public:
    explicit LimitedExchangeActivity(ActivityRecord data);
    int ReqType = 0;                                     // the item used as currency
    std::vector<LimitedExchangeItemData> ItemDataList;   // what the shop offers
    int ExchangeStartTime = 0, ExchangeEndTime = 0;
    int ExchangeItemCount() const { return exchangeItemCount_; }   // how many of it the player has
    void SetExchangeTip(bool tip);   // whether a red point shows that the player can afford something

    bool CanExchange(int itemId) const;
    int GetExchangeTimes(int itemId) const;

    bool IsOpen() const override;
    void OnDetailData(const EventArg& detail) override;
    void OnPushLimitedExchangeUpdate(const GameMsg::PushLimitedExchangeUpdate& push);

private:
    template <class List> void SetExchangeTimes(const List& entries);
    void OnExchangeItemRefresh();
    void RefreshRedPointState();
    std::map<int, int> items_;   // how often each item was taken
    int exchangeItemCount_ = 0;
    bool isExchangeEnableTip_ = true;
};

// A reward for sharing the picture of the day, and one trade.
class ShareExchangeActivity final : public Activity {
public:
    explicit ShareExchangeActivity(ActivityRecord data);
    EShareFlag Flag() const { return flag_; }
    const std::vector<ActRewardItem>& ShareReward() const { return rewards_; }
    const CollectExchangeItem& ExchangeItem() const { return exchangeItem_; }
    const ShareExchangeData::ShareImage* GetCurrentShareImage() const;   // null if there is none today

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& detail) override;
    void OnLanternShareUpdate(const GameMsg::PushLanternShareUpdate& push);
    void OnLanternShareExchangeUpdate(const GameMsg::PushLanternShareExchangeUpdate& push);

private:
    void SetFlag(EShareFlag flag);
    void OnPropItemRefresh();
    EShareFlag flag_{};
    std::vector<ActRewardItem> rewards_;
    CollectExchangeItem exchangeItem_;
};
