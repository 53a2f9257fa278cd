/*
 * Keeps the state of three kinds of exchange: trades of collected props, a shop that is paid with
 * one item, and a picture to share with a single trade beside it. Each class takes its offers and
 * dates from the server's list in OnDetailData, and later pushes change only counts or the flag.
 * Details must come before pushes, since counts are kept only for offers that are already known.
 * When the player's items change, LIMITED_EXCHANGE_ITEM_REFRESH arrives, and the classes raise
 * events of their own so that pages can follow.
 */
#include "lobby/activities/exchange_activities.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/time_helper.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/events.h"
#include "lobby/items/prop_manager.h"
#include "lobby/items/reward_items.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/events.h"

using namespace GameMsg;
using Answer = QueryAllActivityResponse;
static int Owned(int item) { return PropManager::Instance().GetPropCountByItemId(item); }

// ---- Trades

bool ExchangeHelper::IsCollectExchangeFinished(const CollectExchangeItem& trade) {
    // Other kinds of limit never finish. With limitNum 3, the third exchange finishes the trade.
    return (trade.elimitType == EExchangeLimitType::DAY ||
            trade.elimitType == EExchangeLimitType::ACTIVITY) &&
           trade.exchangeNum >= trade.limitNum;
}

bool ExchangeHelper::IsCollectItemEnough(const CollectExchangeItem& trade) {
    return std::ranges::all_of(trade.arrCollectItem,
                               [](const ActRewardItem& item) { return Owned(item.id) >= item.count; });
}

CollectExchangeActivity::CollectExchangeActivity(ActivityRecord data) : Activity(std::move(data)) {
    IsLimitedTime = true;
    Listen<&CollectExchangeActivity::OnPropItemRefresh>(LobbyEvent::LIMITED_EXCHANGE_ITEM_REFRESH);
}

// The pointer goes into items_ and is valid until OnDetailData rebuilds the list.
const CollectExchangeItem* CollectExchangeActivity::GetCollectExchangeItemById(int id) const {
    const auto found = std::ranges::find(items_, id, &CollectExchangeItem::id);
    return found == items_.end() ? nullptr : &*found;
}

void CollectExchangeActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_LanternExchange>();
    if (!answer) return;
    StartTime = answer->StartTime;
    EndTime = answer->EndTime;
    const auto items = [](const auto& list) {
        std::vector<ActRewardItem> items;
        for (const auto& item : list) items.push_back({ShopItemType::Prop, item.ItemId, item.Num});
        return items;
    };
    items_.clear();
    for (const auto& trade : answer->ExchangeItems)
        items_.push_back(
            {trade.ExchangeId, items(trade.Req), items(trade.Reward), trade.LimitType, trade.MaxNum});
    // Must follow the loop: SetExchangeTimes only changes trades that are already in items_, and
    // ignores entries for others.
    SetExchangeTimes(answer->Items);
    RefreshRedPointState();
}

template <class List> void CollectExchangeActivity::SetExchangeTimes(const List& entries) {
    for (const auto& entry : entries)
        for (CollectExchangeItem& trade : items_)
            if (trade.id == entry.ExchangeId) trade.exchangeNum = entry.Times;
}

void CollectExchangeActivity::OnPushLanternExchangeUpdate(const PushLanternExchangeUpdate& push) {
    SetExchangeTimes(push.Items);
    OnPropItemRefresh();
}

// What the player owns decides whether a trade can be made, so the red point may change with it.
void CollectExchangeActivity::OnPropItemRefresh() {
    RefreshRedPointState();
    Raise(LobbyEvent::LANTERN_EXCHANGE_REFRESH);
}

void CollectExchangeActivity::RefreshRedPointState() {
    SetIsShowRedPoint(std::ranges::any_of(items_, [](const CollectExchangeItem& trade) {
        return !ExchangeHelper::IsCollectExchangeFinished(trade) &&
               ExchangeHelper::IsCollectItemEnough(trade);
    }));
}

// ---- The shop

LimitedExchangeActivity::LimitedExchangeActivity(ActivityRecord data) : Activity(std::move(data)) {
    IsLimitedTime = true;
    // Offers from the file serve until the server's answer replaces them in OnDetailData.
    if (const auto* const record = Data<LimitedExchangeData>()) {
        ReqType = record->reqType;
        ItemDataList = record->itemDataList;
    }
    Listen<&LimitedExchangeActivity::OnExchangeItemRefresh>(LobbyEvent::LIMITED_EXCHANGE_ITEM_REFRESH);
}

bool LimitedExchangeActivity::IsOpen() const {
    const int today = ActivityHelper::Today();
    // Dates like 20261224 compare correctly as plain numbers, and both the first and the last day
    // count.
    return ExchangeStartTime <= today && today <= ExchangeEndTime;
}

void LimitedExchangeActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_LimitedExchange>();
    if (!answer) return;
    ReqType = answer->ItemAward;
    ExchangeStartTime = answer->ExchangeStartTime;
    ExchangeEndTime = answer->ExchangeEndTime;
    ItemDataList.clear();
    items_.clear();
    for (const auto& offer : answer->ExchangeItems) {
        const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(offer.ItemId);
        // An offer whose item isn't in the game's tables is left out, as it has no name or
        // description to show.
        if (!item) continue;
        ItemDataList.push_back({0, offer.ItemId, offer.ReqType, offer.ReqNum, offer.LimitType, offer.MaxNum,
                                item->Name(), item->Description()});
        // Keeps the items in items_ the same as in ItemDataList, so that SetExchangeTimes accepts
        // counts for them.
        items_[offer.ItemId] = 0;
    }
    SetExchangeTimes(answer->Items);
    OnExchangeItemRefresh();
    // Needed although the line above may do it: that one returns early if the count of ReqType
    // hasn't changed, but the offers have.
    RefreshRedPointState();
}

template <class List> void LimitedExchangeActivity::SetExchangeTimes(const List& entries) {
    for (const auto& entry : entries)
        if (const auto item = items_.find(entry.ItemId); item != items_.end()) item->second = entry.Num;
}

void LimitedExchangeActivity::OnPushLimitedExchangeUpdate(const PushLimitedExchangeUpdate& push) {
    if (!push.HasItems) return;
    SetExchangeTimes(push.Items);
    RefreshRedPointState();
    Raise(LobbyEvent::LIMITED_EXCHANGE_REFRESH);
}

void LimitedExchangeActivity::OnExchangeItemRefresh() {
    const int count = Owned(ReqType);
    // Goes on only if the count of the item that pays has changed, which saves the page needless
    // updates. std::exchange stores the new count and gives the old one.
    if (std::exchange(exchangeItemCount_, count) == count) return;
    RefreshRedPointState();
    Raise(LobbyEvent::LIMITED_EXCHANGE_REFRESH);
}

bool LimitedExchangeActivity::CanExchange(int itemId) const {
    const auto offer = std::ranges::find(ItemDataList, itemId, &LimitedExchangeItemData::itemId);
    if (offer == ItemDataList.end() || exchangeItemCount_ < offer->reqNum) return false;
    // A maxNum below 1 means no limit, except for Daily offers, where 0 allows none at all. With
    // maxNum 3, 2 earlier exchanges allow another, 3 don't.
    return (offer->limitType != LimitExchangeType::Daily && offer->maxNum < 1) ||
           GetExchangeTimes(itemId) < offer->maxNum;
}

int LimitedExchangeActivity::GetExchangeTimes(int itemId) const {
    const auto item = items_.find(itemId);
    return item == items_.end() ? 0 : item->second;
}

void LimitedExchangeActivity::SetExchangeTip(bool tip) {
    if (std::exchange(isExchangeEnableTip_, tip) != tip) RefreshRedPointState();
}

void LimitedExchangeActivity::RefreshRedPointState() {
    SetIsShowRedPoint(isExchangeEnableTip_ &&
                      std::ranges::any_of(ItemDataList, [this](const LimitedExchangeItemData& offer) {
                          return CanExchange(offer.itemId);
                      }));
}

// ---- The picture of the day

ShareExchangeActivity::ShareExchangeActivity(ActivityRecord data) : Activity(std::move(data)) {
    IsLimitedTime = true;
    Listen<&ShareExchangeActivity::OnPropItemRefresh>(LobbyEvent::LIMITED_EXCHANGE_ITEM_REFRESH);
}

void ShareExchangeActivity::SetFlag(EShareFlag flag) {
    // A number outside the enum's range becomes None. The red point shows only in Shared, while
    // the reward is still to be claimed.
    flag_ = flag >= EShareFlag::None && flag <= EShareFlag::Rewarded ? flag : EShareFlag::None;
    SetIsShowRedPoint(flag_ == EShareFlag::Shared);
}

void ShareExchangeActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_LanternShare>();
    if (!answer) return;
    StartTime = answer->StartTime;
    EndTime = answer->EndTime;
    rewards_ = RewardItems(answer->ShareReward);
    const auto& trade = answer->ExchangeItems;
    constexpr ShopItemType item = ShopItemType::Prop;
    // There is just one trade, so its item's id serves as the trade's id;
    // OnLanternShareExchangeUpdate compares pushes with it.
    exchangeItem_ = {trade.ItemId,
                     {{item, trade.ReqType, trade.ReqNum}},
                     {{item, trade.ItemId, trade.ItemNum}},
                     trade.LimitType,
                     trade.MaxNum,
                     answer->Num};
    SetFlag(answer->Flag);
}

void ShareExchangeActivity::OnLanternShareUpdate(const PushLanternShareUpdate& push) {
    SetFlag(push.Flag);
    Raise(LobbyEvent::LANTERN_SHARE_REFRESH);
}

void ShareExchangeActivity::OnLanternShareExchangeUpdate(const PushLanternShareExchangeUpdate& push) {
    if (exchangeItem_.id != push.ItemId) return;
    exchangeItem_.exchangeNum = push.Num;
    Raise(LobbyEvent::LANTERN_SHARE_REFRESH);
}

void ShareExchangeActivity::OnPropItemRefresh() { Raise(LobbyEvent::LANTERN_SHARE_REFRESH); }

const ShareExchangeData::ShareImage* ShareExchangeActivity::GetCurrentShareImage() const {
    const auto* const data = Data<ShareExchangeData>();
    if (!data) return nullptr;
    const auto elapsed = TimeHelper::LobbyNow() - ActivityHelper::ConvertToDateTime(StartTime);
    // If it started on 20261224, then on 26 December at 15:00, 2 days and 15 hours have passed:
    // floor gives 2, the third picture. Before the start the number is negative and max makes it
    // 0, the first picture. After the last picture there is none.
    const auto day = std::max(0, int(std::chrono::floor<std::chrono::days>(elapsed).count()));
    return day < int(data->shareImgList.size()) ? &data->shareImgList[day] : nullptr;
}
