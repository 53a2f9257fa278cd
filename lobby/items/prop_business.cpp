/*
 * Handles the server's messages about the bag and carries out the use of items. Bag messages
 * update PlayerLobbyBag and LobbyItemMgr, then OnBagChanged tells the screens. A single use goes
 * from OnUse, by way of a question if a status is still active, to a request or a panel, and its
 * response comes back through OnReceiveUseItem to OnUsed. A group starts with OnUseCount, gathers
 * its rows in collected_, and is sent as one request when awaitedCount_ reaches zero. results_
 * shows what was received and holds the callback to run at the end.
 */
#include "lobby/items/prop_business.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/localization.h"
#include "lobby/activities/events.h"
#include "lobby/chat/events.h"
#include "lobby/common/jumps.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/events.h"
#include "lobby/items/optional_reward.h"
#include "lobby/items/prop_status.h"
#include "lobby/items/reward_items.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/runes/events.h"
#include "lobby/windows/message_show_consumable_gift_panel.h"
#include "net/ask_lobby.h"
#include "protocol/messages/items.h"
#include "protocol/messages/named_goods.h"

using namespace GameMsg;
using namespace GameUI;

void PropBusiness::OnStart() {
    using This = PropBusiness;
    Listen<&This::OnReceiveItemQueryResponse>(LobbyEvent::LOBBY_ITEM_QUERY);
    Listen<&This::OnReceiveQueryBagNum>(LobbyEvent::LOBBY_ITEM_QUERY_BAG_NUM);
    Listen<&This::OnReceiveSortAll>(LobbyEvent::LOBBY_ITEM_SORT_ALL);
    Listen<&This::OnReceiveUseItem>(LobbyEvent::LOBBY_ITEM_USE);
    Listen<&This::OnReceiveItemAdd>(LobbyEvent::LOBBY_PUSH_ITEM_ADD);
    Listen<&This::OnBagChanged>(LobbyEvent::LOBBY_PUSH_ITEM_DEL);
    Listen<&This::OnReceiveItemUpdate>(LobbyEvent::LOBBY_PUSH_ITEM_UPDATE);
    Listen<&This::OnFinalCallback>(LobbyEvent::LOBBY_SET_GETITEM_FINALOKCALLBACK);
    Listen<&This::OnCallBackUseMultiGift>(LobbyEvent::SHOW_GETITEMHINT);
    Listen<&This::OnUse>(LobbyEvent::LOBBY_USEITEM_BEFORESEND);
    Listen<&This::OnUsed>(LobbyEvent::LOBBY_USEITEM_AFTERSHOWGET);
    Listen<&This::OnUseInGroup>(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi);
    Listen<&This::OnGroupUsed>(LobbyEvent::LOBBY_USEITEM_AFTERSHOWGET_Multi);
    Listen<&This::OnUseCount>(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi_GetCount);
}

// ---- The bag

template <class T> static Ref<LobbyItemSlot> AddOrUpdateItem(const T& entry) {
    // The item is created first because the slot refers to it. AddProp returns null if there is no
    // item, the bag is full or the id is already in it; no useTime is stored then.
    const auto item = LobbyItemMgr::Instance().AddItem(entry.Id, entry.ItemType);
    const auto slot = PropManager::Instance().PlayerLobbyBag().AddProp(entry.Id, item, entry.StackNum);
    if (slot) slot->useTime = entry.UseTime;
    return slot;
}

void PropBusiness::OnReceiveItemQueryResponse(const ItemQueryResponse& answer) {
    LobbyBag& bag = PropManager::Instance().PlayerLobbyBag();
    // Loops over a copy, because DeleteProp erases from the list that ListSlots() returns. Removal
    // comes before adding, since a full bag refuses new stacks: with room for two, a bag of 1 and
    // 2 can become 2 and 3 only once 1 is gone.
    for (const auto& slot : std::vector(bag.ListSlots()))   // the response lists everything; the rest is gone
        if (!std::ranges::count(answer.Items, slot->Item, [](const auto& item) { return item.Id; })) {
            // The bag goes first, so its onDelete listeners run before LobbyItemMgr drops the
            // item.
            bag.DeleteProp(slot->Item);
            LobbyItemMgr::Instance().DeleteItem(slot->Item);
        }
    for (const auto& item : answer.Items)
        if (!bag.UpdateProp(item.Id, item.StackNum)) AddOrUpdateItem(item);
    OnBagChanged();
}

void PropBusiness::OnReceiveQueryBagNum(const ItemQueryBagNumResponse& size) {
    UserInfoManager::Instance().BagNums.SetValue(size.BagNum);
}

void PropBusiness::OnReceiveSortAll(ItemSortAllResponse& answer) {
    if (!ShowIfRefused(answer.Code)) Raise(LobbyEvent::ITEM_SORTALL, &answer);
}

void PropBusiness::OnReceiveItemAdd(const PushItemAdd& item) {
    if (!AddOrUpdateItem(item)) GameLogging::Info("Can't add item {0} to the bag", item.ItemType);
    OnBagChanged();
}

void PropBusiness::OnReceiveItemUpdate(const PushItemUpdate& item) {
    PropManager::Instance().PlayerLobbyBag().UpdateProp(item.Id, item.StackNum);
    OnBagChanged();
}

void PropBusiness::OnBagChanged() {
    // Refreshed before the events are raised, so that their listeners find it up to date.
    PropManager::Instance().RefreshHasAllHeroCard();
    Raise(LobbyEvent::SHOP_PET_REFRESH_STONE);
    Raise(LobbyEvent::LIMITED_EXCHANGE_ITEM_REFRESH);
    Raise(LobbyEvent::LOBBY_REFRESH_RUNECHIP_NUM);
    Raise(LobbyEvent::LOBBY_REFRESH_BROADCAST_NUMBER);
}

// ---- Using one item

static MultiUseCache UseOf(const LobbyBagItemViewData& row) {
    // Needs row.Data, which callers check, and the number to use in GoingToUseNum.
    MultiUseCache use{.curBagId = row.ItemId,
                      .curUseType = row.UseType,
                      .curUseNum = row.GoingToUseNum,
                      .curUserName = row.Data->Name()};
    // Only rows of type PROP are looked up, so the id of a rune isn't mistaken for that of a prop.
    const auto* const item =
        row.ItemType == LobbyBagItemViewData::PROP ? PropItemDataMgr::Instance().Get(row.Data->id) : nullptr;
    if (item && (item->typeId == PropTypeID::SkinEpCard || item->typeId == PropTypeID::SkinExCard))
        use.skinCardIcon = item->iconPath;
    return use;
}

// Calls use(). If the item's status is still active, the player is asked first, and answered() gets the
// answer; it gets false for a status that has no question.
template <class Use, class Answered>
static void CheckStatus(int itemId, const Use& use, const Answered& answered) {
    const LobbyItemSlot::Status status = LobbyItemSlot::GetStatus(itemId);
    const std::int64_t remaining =
        PropStatusManager::Instance().GetPropStatusSurplusTime(status.type, status.effect1);
    // Nothing is left of the status, so there is no question, and answered() isn't called.
    if (remaining == 0) return use();
    std::string question;
    switch (status.type) {
    case PropStatusType::GoldTimes:
    // These statuses last for a number of uses, so the remainder goes into the text as it is. The
    // next two last for a time, which is split into days, hours and minutes.
    case PropStatusType::ExpTimes: question = LocalText("Bag.ExistPropTip3", remaining); break;
    case PropStatusType::GoldTime:
    case PropStatusType::ExpTime: {
        const TimeParts time(remaining);
        question = LocalText("Bag.ExistPropTip1", time.days, time.hours, time.minutes);
        break;
    }
    default: return answered(false);
    }
    // Captures by value, since the window calls back after this function has returned. On consent
    // use() runs before answered(true).
    Window::Confirm(question, {.okCallback = [=](bool ok) {
                        if (ok) use();
                        answered(ok);
                    }});
}

void PropBusiness::OnUse(const LobbyBagItemViewData& row) {
    if (!row.Data) return GameLogging::Error("Can't use an item: none selected");
    const MaybeText skinCard = curUse_.skinCardIcon;   // kept until another card is used
    curUse_ = UseOf(row);
    if (!curUse_.skinCardIcon) curUse_.skinCardIcon = skinCard;
    switch (row.UseType) {
    case PropItemData::UseInBag:
        // Captures a copy of the use, as curUse_ may describe another item by the time the player
        // answers.
        return CheckStatus(
            row.Data->id, [use = curUse_] { LobbyPanelManager::UseItem(use.curBagId, use.curUseNum); },
            [results = results_](bool) { results->OnGetItemFinalOkCallBack(); });
    case PropItemData::Rename:
        if (row.Data->id == GoodsId::LegionRenameCard && !LegionUIDataMgr::Instance().IsInLegion)
            return Window::Hint("Prop.NeedsLegion");
        return LobbyPanelManager::ChangeUserNameByPropId(row.ItemId);
    case PropItemData::ConsumableGift:
        return UIHelper::ShowPanel("MessageShowConsumableGiftPanel", {openedGift = row});
    case PropItemData::OptionalReward:
        // The three strings are parallel lists of types, ids and counts. The offer and the bag id
        // are stored before the panel opens, because it takes its choices from
        // PropOptionalRewardMgr.
        PropOptionalRewardHelp::AddPropOptionalItems(row.SubTypeString, row.HeroAndSkinId, row.BuyNumber);
        PropOptionalRewardHelp::SetPropServerId(row.ItemId);
        return UIHelper::ShowPanel("WindowOptionalRewardPanel");
    case PropItemData::Broadcast: return LobbyPanelManager::SendBroadcast();
    default:
        // Higher use types are jumps to another screen; a lower one without a case above does
        // nothing.
        if (row.UseType >= lowestJump) UIHelper::UISkip(row.UseType);
    }
}

void PropBusiness::OnReceiveUseItem(ItemUseResponse& answer) {
    // A voice package has its own display, so the events below aren't raised and OnUsed doesn't
    // show the response a second time.
    if (answer.HasVoicePackage) return results_->ShowVoicePackage(answer, curUse_.curUserName);
    Raise(LobbyEvent::ITEM_USE, &answer);
    // Comes back to this class: OnUsed listens to it and shows the response together with curUse_.
    Raise(LobbyEvent::LOBBY_USEITEM_AFTERSHOWGET, &answer);
    Raise(LobbyEvent::SAVE_CUSTOM_NP_NAMEPLATE);
}

void PropBusiness::OnUsed(const ItemUseResponse& answer) { results_->Show(answer, curUse_); }

void PropBusiness::OnFinalCallback(const EventArg& argument) {
    const auto* const action = argument.As<Answer<>>();
    // An argument that holds no callback clears the one set before.
    results_->SetGetItemFinalOkCallBack(action ? *action : Answer<>());
}

// ---- Using several at once

void PropBusiness::OnUseCount(int count) {
    // Has to come before the rows of the group. The count covers the rows that have data and are
    // used in the bag, as OnUseInGroup doesn't count down for others.
    awaitedCount_ = count;
    collected_.clear();   // drops an incomplete group
}

void PropBusiness::OnUseInGroup(const LobbyBagItemViewData& row) {
    if (!row.Data) return;
    if (awaitedCount_ < 1) return GameLogging::Error("Can't use several items: no count given");
    const MultiUseCache use = UseOf(row);
    if (use.curUseType != PropItemData::UseInBag) return;
    CheckStatus(
        row.Data->id,
        [self = Weak(this), use] {
            if (!self) return;
            self->collected_.push_back(use);
            self->CountDown();
        },
        [self = Weak(this)](bool uses) {   // don't hold up the others if the player keeps this one
            // Consent was already counted by the function above; counting it here too would end
            // the group early.
            if (self && !uses) self->CountDown();
        });
}

void PropBusiness::CountDown() {
    // Each decided row counts once, used or not. With three rows, one used at once, one declined
    // and one confirmed, the count goes 2, 1, 0 and two uses are sent.
    if (awaitedCount_ < 1 || --awaitedCount_ > 0) return;
    if (collected_.empty())
        results_->OnGetItemFinalOkCallBack();
    else
        SendUseGroup();
}

void PropBusiness::SendUseGroup() {
    ItemUseGroupItemRequest request;
    for (const MultiUseCache& use : collected_) {
        auto& item = request.Items.emplace_back();
        item.ItemId = use.curBagId;
        item.Num = use.curUseNum;
    }
    // The uses stay in the order sent, because OnGroupUsed matches the response by position. If
    // AskLobby returns false, collected_ is left as it is until the next OnUseCount.
    if (AskLobby(request)) usingGroup_ = std::exchange(collected_, {});
}

void PropBusiness::OnGroupUsed(const ItemUseGroupItemResponse& answer) {
    std::vector<UseShowGetCache> results;
    int index = 0;
    for (const auto& entry : answer.Res) {
        // Entries beyond the uses that were sent have nothing to be matched with.
        if (index == int(usingGroup_.size())) break;
        if (auto result = UseShowGetCache::Create(entry, usingGroup_[index])) {
            // The position in the group sent, not in results: if the second of three uses gives
            // nothing, the results carry 0 and 2.
            result->subIndex = index;
            results.push_back(std::move(*result));
        }
        ++index;
    }
    usingGroup_.clear();
    if (results.empty()) GameLogging::Info("The items were used, but gave nothing");
    // Also called with an empty list, after the line has been logged.
    results_->ShowGroup(std::move(results));
}

void PropBusiness::OnCallBackUseMultiGift(const ItemUseMultiGiftResponse& answer) {
    // The final callback is handed to the window instead of being called here.
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"),
                         .itemData = ItemHelper::CreateItems(answer.Gift),
                         .okCallBack = results_->FinalOkCallback()});
}
