/*
 * Shows the pages on which players trade items or tokens for rewards, and sends their requests to
 * the lobby. Fill subscribes to a refresh event, writes the fixed parts and then the parts that
 * change; the event later repeats just the changing parts. Rows work out in OnRefresh whether a
 * trade is possible and keep the result in fields, which their click handlers read. A click that
 * can't succeed gives a hint instead of a request. Pages look their activity up on each call,
 * because it may be gone by then.
 */
#include "lobby/activities/screens/exchange_contents.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "base/string_helper.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/events.h"
#include "lobby/activities/screens/reward_slot_item.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/share/events.h"
#include "lobby/share/share_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/events.h"
#include <numeric>

namespace GameUI {
namespace {
// Shows the item used as currency.
void ShowToken(int item, UIImage& icon, UIText& tip) {
    const PropItemData* const token = PropItemDataMgr::Instance().Get(item);
    if (!token)
        return GameLogging::Error("Item {0}, required for an exchange, is missing from the item table", item);
    icon.SetSprite(token->iconPath);
    tip.SetText(LocalText("Activity.ExchangeTip1", token->Name()));
}

// How often the player has traded, and how often that is allowed; empty if unlimited.
std::string LimitText(EExchangeLimitType limit, int times, int maxTimes) {
    // A limit of 5 per day after 2 trades gives the day text with 2 and 5. A limit type other than
    // these two gives an empty string, which RefreshLimit takes as a sign to hide the label.
    return limit == EExchangeLimitType::DAY        ? LocalText("Activity.ExchangeDayLimit", times, maxTimes)
           : limit == EExchangeLimitType::ACTIVITY ? LocalText("Activity.ExchangeLimit", times, maxTimes)
                                                   : "";
}
}   // namespace

// ---- The shop

void LimitedExchangeContent::Fill() {
    // Subscribing comes before the check for the activity, so the page still hears the event if
    // the activity is missing now.
    Listen<&LimitedExchangeContent::OnExchangeRefresh>(LobbyEvent::LIMITED_EXCHANGE_REFRESH);
    auto* const activity = Get<LimitedExchangeActivity>();
    if (!activity) return;
    activity->SetExchangeTip(false);
    ShowToken(activity->ReqType, *ownRewardIcon, *ownTipText);
    headText->SetText(StringHelper::Format(
        activity->Data().Description(),
        ActivityHelper::FormatDays(activity->ExchangeStartTime, activity->ExchangeEndTime)));
    itemList->Show(activity->ItemDataList);
    OnExchangeRefresh();
}

// The token count decides which rows are gray, so a change in it refreshes the rows along with the
// number.
void LimitedExchangeContent::OnExchangeRefresh() {
    const auto* const activity = Get<LimitedExchangeActivity>();
    if (!activity) return;
    ownCountText->SetText(std::to_string(activity->ExchangeItemCount()));
    itemList->RefreshAll();
}

void LimitedExchangeContent::LobbyLimitedExchangeItem::OnRefresh() {
    // The row has no reference to its page, so it finds the activity by using the type's number as
    // the id.
    const auto* const activity =
        ActivityManager::Instance().GetActivity<LimitedExchangeActivity>(int(EActivityType::LimitedExchange));
    if (!activity) return;
    const auto offer = Entry(activity->ItemDataList);
    if (!offer)
        return GameLogging::Fatal(FatalDefine::LobbyLimitedExchangeItemNullException,
                                  "There is no exchange at index {0} in the activity", Index());
    // This return also protects RefreshLimit, which looks the same item up again and uses it
    // without a check.
    const PropItemData* const item = PropItemDataMgr::Instance().Get(offer->itemId);
    if (!item) return;
    itemId_ = offer->itemId;
    reqNum_ = offer->reqNum;
    nameText->SetText(offer->name);
    tip->SetText(offer->name, offer->description);
    countText->SetText(LocalText("Activity.NumExchange", reqNum_));
    // CheckOwn sets owned_ and RefreshLimit sets maxExTimes_. Both have to run before the gray
    // state is worked out below, or it would be based on the entry that the row showed before.
    CheckOwn(*item);
    SetIconSize(*item);
    RefreshLimit(*activity, *offer);
    if (const PropItemData* const token = PropItemDataMgr::Instance().Get(activity->ReqType))
        exIcon->SetSpriteAsync(token->iconPath);
    else
        GameLogging::Error("Item {0}, required for an exchange, is missing from the item table",
                           activity->ReqType);
    // Gray changes only the look. The button still takes clicks, and OnClickExchangeBtn then tells
    // the player which condition failed. With 40 tokens and a price of 50, for example, the row is
    // gray and a click hints at the missing tokens.
    const bool gray = owned_ || activity->ExchangeItemCount() < reqNum_ || maxExTimes_ < 1;
    UITools::SetGray(*bg, gray);
    UITools::SetGray(*icon, gray);
}

static bool IsHeroCard(const PropItemData& item) {
    return item.typeId == PropTypeID::HeroEpCard || item.typeId == PropTypeID::HeroExCard;
}

static bool IsSkinCard(const PropItemData& item) {
    return item.typeId == PropTypeID::SkinEpCard || item.typeId == PropTypeID::SkinExCard;
}

void LimitedExchangeContent::LobbyLimitedExchangeItem::CheckOwn(const PropItemData& item) {
    // A row is refreshed many times, perhaps for another entry, so an earlier hint must be cleared
    // before the checks.
    owned_ = nullptr;
    auto& heroes = SummonerUserHeroManager::Instance();
    // What intParam means depends on the item's type: a hero's id for hero cards, a skin's id for
    // skin cards. Only permanent ownership blocks the trade, so a player who has the hero or skin
    // for a limited time can still get it here.
    if (IsHeroCard(item)) {
        const SummonerUserHero* const hero = heroes.GetSummonerUserHeroByID(item.intParam);
        if (hero && hero->IsOwnedForever()) owned_ = "Activity.ExOwnHero";
    } else if (IsSkinCard(item)) {
        const SummonerUserHero* const hero = heroes.GetSummonerUserHeroBySkinID(item.intParam);
        if (hero && hero->IsOwnThisSkinForever(item.intParam)) owned_ = "Activity.ExOwnSkin";
    }
}

void LimitedExchangeContent::LobbyLimitedExchangeItem::SetIconSize(const PropItemData& item) {
    constexpr Vector2 cardSize{90, 90};
    const bool isCard = IsHeroCard(item) || IsSkinCard(item);
    // Cards get a fixed 90 by 90 rectangle, whatever the size of their picture. The scale is
    // written on each refresh, also when it is 1, so that a row which showed a HeadBox at 0.7 goes
    // back to full size for its next entry.
    icon->SetSpriteAsync(item.iconPath, !isCard, {});
    if (isCard) icon->UiRect().SetSize(cardSize);
    const float scale = item.typeId == PropTypeID::HeadBox ? 0.7f : 1;
    icon->UiRect().SetScale({scale, scale, scale});
}

void LimitedExchangeContent::LobbyLimitedExchangeItem::RefreshLimit(const LimitedExchangeActivity& activity,
                                                                    const LimitedExchangeItemData& offer) {
    constexpr int unlimited = 99;
    const PropItemData* const item = PropItemDataMgr::Instance().Get(offer.itemId);
    const bool limited =
        offer.limitType == LimitExchangeType::Daily || offer.limitType == LimitExchangeType::Total;
    exTimes_ = activity.GetExchangeTimes(offer.itemId);
    // From here on this is the number of trades left, not the limit itself: with a maxNum of 5 and
    // 2 trades made it is 3. Offers without a limit get 99, which is also the highest count that
    // the exchange window is given for one purchase.
    maxExTimes_ = limited ? offer.maxNum - exTimes_ : unlimited;
    // A hero or skin card that can be traded once shows no limit text. A card with a maxNum of 2,
    // or another kind of item with a maxNum of 1, does show it. This affects the text only;
    // maxExTimes_ still counts the limit.
    const bool showsLimit = offer.maxNum > 1 || !(IsHeroCard(*item) || IsSkinCard(*item));
    limitTip_ = showsLimit ? LimitText(offer.limitType, exTimes_, offer.maxNum) : "";
    limitText->SetText(limitTip_);
    limitText->SetActive(!limitTip_.empty());
}

void LimitedExchangeContent::LobbyLimitedExchangeItem::OnClickExchangeBtn() {
    const auto* const activity =
        ActivityManager::Instance().GetActivity<LimitedExchangeActivity>(int(EActivityType::LimitedExchange));
    const PropItemData* const item = PropItemDataMgr::Instance().Get(itemId_);
    if (!activity || !item) return;
    // The tokens are counted afresh at the click, while the price, the trades left and the
    // ownership date from the last OnRefresh. The order decides which hint wins if several
    // conditions fail: tokens first, then the limit, then ownership.
    if (activity->ExchangeItemCount() < reqNum_) return Window::Hint("Activity.NoExchangeMoney");
    if (maxExTimes_ < 1) return Window::Hint("Activity.ExchangeLimitTip");
    if (owned_) return Window::Hint(owned_);
    // Nothing is sent to the lobby here; the window receives the values the row has worked out,
    // and the item's id.
    LobbyPanelManager::OpenExchangeItem({.price = reqNum_,
                                         .exTimes = exTimes_,
                                         .name = item->Name(),
                                         .attri = item->Description(),
                                         .limit = limitTip_,
                                         .sprite = icon->sprite(),
                                         .exSprite = exIcon->sprite(),
                                         .spriteScale = item->icoScale,
                                         .maxCount = maxExTimes_,
                                         .ownMoney = activity->ExchangeItemCount()},
                                        itemId_);
}

void LimitedExchangeTaskContent::Fill() {
    RewardListContent::Fill();
    // The two events update different parts: progress in the tasks redraws the rows, and a change
    // in the tokens rewrites only the count.
    Listen<&LimitedExchangeTaskContent::RefreshRows>(LobbyEvent::LIMITED_EXCHANGE_TASK_REFRESH);
    Listen<&LimitedExchangeTaskContent::OnRefreshReqType>(LobbyEvent::LIMITED_EXCHANGE_REFRESH);
    if (const auto* const activity = Get<LimitedExchangeTaskActivity>())
        ShowToken(activity->ReqType, *ownRewardIcon, *ownTipText);
    OnRefreshReqType();
}

void LimitedExchangeTaskContent::OnRefreshReqType() {
    if (const auto* const activity = Get<LimitedExchangeTaskActivity>())
        ownCountText->SetText(std::to_string(activity->ExchangeItemCount()));
}

// ---- Trades

void CollectExchangeContent::Fill() {
    Listen<&CollectExchangeContent::OnLanternExchangeRefresh>(LobbyEvent::LANTERN_EXCHANGE_REFRESH);
    ShowHeading(*headText);
    // Show takes SortList, so the order has to be worked out before it.
    Sort();
    collectList->Show(SortList);
}

// Fills SortList with indices into the activity's trades, unfinished ones first. The partition is
// stable, so both groups keep the activity's own order: if only trade 1 of four is finished, the
// result is 0, 2, 3, 1. If the activity is gone, the previous order stays.
void CollectExchangeContent::Sort() {
    const auto* const activity = Get<CollectExchangeActivity>();
    if (!activity) return;
    const auto& trades = activity->ArrCollectExItem();
    SortList.resize(trades.size());
    std::iota(SortList.begin(), SortList.end(), 0);
    std::ranges::stable_partition(
        SortList, [&](int index) { return !ExchangeHelper::IsCollectExchangeFinished(trades[index]); });
}

void CollectExchangeContent::OnLanternExchangeRefresh() {
    // The rows read SortList again when they refresh, so sorting has to come first. A trade that
    // has just been finished moves behind the unfinished ones this way.
    Sort();
    collectList->RefreshAll();
}

void CollectExchangeContent::LobbyCollectExchangeItem::OnRefresh() {
    const auto* const activity = content_.Get<CollectExchangeActivity>();
    // Entry gives the value at this row's place in SortList, which is the trade's index and not
    // the row's number. With the order 0, 2, 3, 1 the second row shows trade 2.
    const auto place = Entry(content_.SortList);
    if (!activity || !place) return;
    const auto index = std::size_t(*place);
    if (index >= activity->ArrCollectExItem().size())   // the lobby has sent a shorter list
        return GameLogging::Fatal(FatalDefine::LobbyCollectExchangeItemNullException,
                                  "There is no longer an exchange at index {0} in the activity", index);
    const CollectExchangeItem& trade = activity->ArrCollectExItem()[index];
    exchangeId_ = trade.id;
    const int itemCount = std::min(int(trade.arrCollectItem.size()), CollectExchangeItem::MaxCollectCount);
    itemContent->DynamicAddItems(itemCount);
    constexpr float room = 3;   // this many fit at full size
    // Up to 3 items stay at full size, and more are shrunk to fit the same room: 5 items give 3 /
    // 5 = 0.6. The lower bound of 1 keeps an empty trade from dividing by zero.
    const float scale = std::min(1.f, room / float(std::max(itemCount, 1)));
    itemContent->UiRect().SetScale({scale, scale, 1});
    for (int i = 0; i < itemContent->DataCount(); ++i)
        if (auto* const cell = dynamic_cast<LobbyActivityRewardSlotItem*>((*itemContent)[i]))
            cell->Refresh(trade.arrCollectItem[i], false);
    ShowRewards(*rewardContent, trade.arrRewardItem);
    targetText->SetText(LimitText(trade.elimitType, trade.exchangeNum, trade.limitNum));
    const bool finished = ExchangeHelper::IsCollectExchangeFinished(trade);
    // A finished trade loses its button and shows the exchanged text instead. An unfinished one
    // that lacks items keeps the button, in gray, and a click on it gives the hint.
    isExchangeEnable_ = !finished && ExchangeHelper::IsCollectItemEnough(trade);
    exchangeButton->SetActive(!finished);
    exchangedText->SetActive(finished);
    UITools::SetGray(*buttonBg, !isExchangeEnable_);
}

void CollectExchangeContent::LobbyCollectExchangeItem::OnClickExchangeBtn() {
    if (!isExchangeEnable_) return Window::Hint("Activity.ItemNotEnough");
    // The arguments follow the order of the fields named in the template: the page's activity id
    // goes to ActId and the trade's id to ExchangeId.
    AskLobbyInTurn<&GameMsg::LanternExchangeItemRequest::ActId,
                   &GameMsg::LanternExchangeItemRequest::ExchangeId>(content_.ActID(), exchangeId_);
}

// ---- The picture of the day

void ShareExchangeContent::Fill() {
    Listen<&This::RefreshShareExchange>(LobbyEvent::LANTERN_SHARE_REFRESH);
    // The page is kept and filled again, so the picture from an earlier fill is dropped first. If
    // there is no current picture the path stays empty, and OnClickShareBtn then does nothing.
    shareImage_ = {};
    const auto* const activity = Get<ShareExchangeActivity>();
    if (!activity) return;
    if (const auto* const data = activity->Data<ShareExchangeData>()) {
        shareRewardText->SetText(LocalText(data->shareRewardTip));
        collectExchangeText->SetText(LocalText(data->collectExchangeTip));
    }
    // The picture is copied, so the player shares the one chosen when the page was filled, even if
    // the activity's current picture changes while the page is open.
    if (const auto* const image = activity->GetCurrentShareImage()) shareImage_ = *image;
    if (!shareImage_.shareImagePath.empty()) bgImage->SetSprite(shareImage_.shareImagePath);
    RefreshShareExchange();
}

// None shows the share button and its text; Shared shows the receive button, the text and the
// rewards; Rewarded hides them all. The exchange button does not depend on this flag.
void ShareExchangeContent::RefreshShareExchange() {
    using Flag = EShareFlag;
    const auto* const activity = Get<ShareExchangeActivity>();
    if (!activity) return;
    const bool shared = activity->Flag() == Flag::Shared;
    shareButton->SetActive(activity->Flag() == Flag::None);
    receiveButton->SetActive(shared);
    shareRewardText->SetActive(activity->Flag() != Flag::Rewarded);
    rewardUiContent->SetActive(shared);
    if (shared) ShowRewards(*rewardUiContent, activity->ShareReward());
}

void ShareExchangeContent::OnClickShareBtn() {
    if (shareImage_.shareImagePath.empty()) return;
    auto& shares = ShareManage::Instance().DicShareData;
    const Ref<ShareActivityData> data = make<ShareActivityData>();
    data->shareImgPath = shareImage_.shareImagePath;
    data->eLogoPos = shareImage_.shareLogoPos;
    // Other entries are removed, so that the activity's picture is the only thing on offer. The
    // data has to be in place before the event is raised, since the event carries none of it.
    shares.clear();
    shares[ShareType::ActivityShare] = data;
    Raise(LobbyEvent::SHARE_TYPE_ACTIVITY_SHARE);
}

void ShareExchangeContent::OnClickRecvBtn() { AskLobbyInTurn(GameMsg::GetLanternShareRewardRequest()); }

void ShareExchangeContent::OnClickExchangeBtn() {
    const auto* const activity = Get<ShareExchangeActivity>();
    if (!activity) return;
    // Unlike the rows of CollectExchangeContent, this checks the items at the moment of the click
    // and keeps no flag for it.
    if (!ExchangeHelper::IsCollectItemEnough(activity->ExchangeItem()))
        return Window::Hint("Activity.ItemNotEnough");
    AskLobbyInTurn<&GameMsg::LanternShareExchangeItemRequest::ItemId>(activity->ExchangeItem().id);
}
}   // namespace GameUI
