/*
 * Shows a batch of received goods and decides what the player can do with them: just accept them,
 * use them at once, or go to the voice packages. ShowRewards walks through the batch, and OfferUse
 * collects the usable items in nextOpenData_, which OnBtnCommit works from later. The opener's
 * callback is run by OnClickOK, or handed on by an event when ordinary items are used.
 * GetItemBusiness draws the single rows from the same list of rewards.
 */
#include "lobby/windows/window_get_item_panel.h"
#include "base/fatal_define.h"
#include "base/regex_tools.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/start/events.h"
#include "lobby/items/events.h"
#include "lobby/items/goods_look.h"
#include "lobby/items/prop_manager.h"
#include "lobby/mail/events.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/windows/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/item_use.h"
#include "protocol/messages/named_goods.h"

using namespace GameUI;

namespace {
constexpr int worldChannel = 2;                  // a tab in the chat
constexpr int maxPerItem = 20, maxRewards = 5;   // limits for offering to use them

// The listed types are refused whatever their use type is. For the rest, the comparison relies on
// the order of PropTypeID: types after PetEpCard are refused too, even if they are used in the
// bag.
bool CanBeUsed(const PropItemData& item) {
    switch (item.typeId) {
    case PropTypeID::Special:
    case PropTypeID::RuneRelative:
    case PropTypeID::NpDecorate: return false;
    default: return item.typeId <= PropTypeID::PetEpCard && item.useType == PropItemData::UseInBag;
    }
}

// The player's stack of an item, with the number to use from the bag. None, with a line in the log, if the
// player has none.
std::optional<LobbyBagItemViewData> FindInBag(const GetItemData& reward) {
    const auto prop = PropManager::Instance().GetPropByItemId(reward.getItemId);
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(reward.getItemId);
    if (prop && item) {
        LobbyBagItemViewData row = LobbyBagItemViewData::Of(*prop, *item);
        // Only the number just received is put forward, not the whole stack: with 3 received and
        // 10 in the bag, it is 3.
        row.GoingToUseNum = reward.number;
        return row;
    }
    GameLogging::Error("Can't show a reward: the lobby hasn't put item {0} into the bag", reward.getItemId);
    return {};
}
}   // namespace

// Frames and nameplates aren't in the bag: they are put on.
static bool PutOn(int itemId) {
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(itemId);
    const bool isFrame = item && item->typeId == PropTypeID::HeadBox;
    // False tells OnBtnCommit to go on with the ordinary use. That holds for other types, for ids
    // missing from the table, and when the bag already reports the item.
    if ((!isFrame && !(item && item->typeId == PropTypeID::NpBox)) ||
        PropManager::Instance().PlayerLobbyBag().HasPropType(itemId))
        return false;
    CustomManager::Instance().Kind(isFrame ? CustomType::HeadBox : CustomType::NameplateBox).Choose(itemId);
    return true;
}

void WindowGetItemPanel::OnInit(UIPanel&) {
    // Lets other code replace the callback while the window is in use. Both subscriptions last
    // until OnDeinit.
    ListenTo<&WindowGetItemPanel::OnCallback>(listening_, this, LobbyEvent::WINDOW_GET_SET_OK_CALLBACK);
    ListenTo<&WindowGetItemPanel::ClearOkCallBack>(listening_, this, LobbyEvent::LOBBY_USER_MESSAGE_CLEAR);
}

void WindowGetItemPanel::OnCallback(const EventArg& callBack) {
    const auto* const found = callBack.As<Answer<>>();
    // A payload of another type clears the callback instead of keeping the old one.
    okCallBack_ = found ? *found : Answer<>();
}

void WindowGetItemPanel::OnShow() {
    const auto window = GetIntentValue(itemWindow);
    effect->Play(1115);
    WwiseHelper::PostUISoundEvent("ui_common_get");
    titleText->SetText(window.title);
    bottomText->SetText(window.bottom);
    bottomText->SetActive(!window.bottom.empty());
    if (window.itemData.empty()) return;   // everything else stays as it was
    ShowRewards(window.itemData);
    okCallBack_ = window.okCallBack;
}

void WindowGetItemPanel::OnHide() {
    titleText->SetText("");
    ClearOkCallBack();
    // OfferUse sets this flag only for props. Without the reset, a later batch of voice packages
    // alone would still offer to use the earlier chest.
    isOptionalReward_ = false;
}

void WindowGetItemPanel::ShowRewards(const std::vector<GetItemData>& rewards) {
    curItemData_ = rewards;
    // Four or more rewards get the wider background; its height stays as it is.
    back->UiRect().SetSize({rewards.size() >= 4 ? 860.f : 760.f, back->UiRect().Size().y});
    GoodsRow::Arrange(*scrollList, int(rewards.size()));
    // Must be emptied before the loop, as OfferUse only adds to it or clears it.
    nextOpenData_.clear();
    int acceptedCount = 0;
    bool showsGoTo = false;
    for (const GetItemData& reward : rewards)
        if (reward.itemType == GetItemDataGoodsType::Prop)
            OfferUse(reward, acceptedCount);
        else if (reward.itemType == GetItemDataGoodsType::VoicePackage)
            showsGoTo = !Core()->UI().IsShow("LobbyPrepareWarPanel");

    // An optional reward can be used whatever its number, even next to a voice package. For
    // ordinary items the go-to button takes precedence. The first element is read only after the
    // check that there is one.
    const bool use =
        isOptionalReward_ || (!nextOpenData_.empty() && nextOpenData_[0].number <= maxPerItem && !showsGoTo);
    // OK stands alone when there is nothing else to do; otherwise cancel appears beside either the
    // use button or the go-to button.
    okButton->SetActive(!use && !showsGoTo);
    cancelButton->SetActive(use || showsGoTo);
    commitButton->SetActive(use);
    goToButton->SetActive(!use && showsGoTo);
}

void WindowGetItemPanel::OfferUse(const GetItemData& reward, int& acceptedCount) {
    const PropItemData* const item = PropItemDataMgr::Instance().Get(reward.getItemId);
    if (!item)
        return GameLogging::Fatal(FatalDefine::WindowGetItemPanelNullException,
                                  "Can't show a reward: item {0} is missing from the item table",
                                  reward.getItemId);
    // Each prop overwrites these flags, so a rename card followed by a horn leaves only
    // isBroadCastItem_ set.
    isChangeNameCard_ = reward.getItemId == GoodsId::RenameCard;
    isBroadCastItem_ = reward.getItemId == GoodsId::Horn;
    isOptionalReward_ = item->useType == PropItemData::OptionalReward;
    if (isOptionalReward_) optionalReward_ = reward;
    if (!CanBeUsed(*item)) return;
    // A sixth usable reward finds the count at 5 and empties the list. The count never goes down,
    // so the list then stays empty for the rest of the batch.
    if (acceptedCount >= maxRewards || reward.number > maxPerItem) return nextOpenData_.clear();
    nextOpenData_.push_back(reward);
    ++acceptedCount;
}

void WindowGetItemPanel::OnClickOK() {
    // Taken out of the member before the call, so the same callback can't run a second time.
    const Answer<> callBack = std::exchange(okCallBack_, {});
    Guard(*Proxy(), [&] { callBack(); });
    CloseUI();
    // The panel for a new name is requested only while the personal info panel is open. Likewise,
    // the horn's editor needs the open chat, on a tab other than the world channel.
    if (isChangeNameCard_ && Core()->UI().IsShow("LobbyPersonalInfoPanel")) {
        Raise(LobbyEvent::LOBBY_USER_OPEN_CHANGE_NAME_PANEL);
        isChangeNameCard_ = false;
    }
    if (isBroadCastItem_ && Core()->UI().IsShow("LobbyChatPanel") &&
        BroadcastWorldChannelMgr::Instance().EType != worldChannel) {
        Raise(LobbyEvent::LOBBY_SHOW_BROADCASTEDITPANEL);
        isBroadCastItem_ = false;
    }
}

void WindowGetItemPanel::OnGoToClick() {
    constexpr int voicePackages = 1451;
    CloseUI();
    UIHelper::UISkip(voicePackages);
}

void WindowGetItemPanel::OnBtnCommit() {
    if (std::exchange(isOptionalReward_, false)) {
        // Copied because OnClickOK runs the callback, which could show another batch and overwrite
        // optionalReward_.
        const GetItemData chest = optionalReward_;
        OnClickOK();   // closes first, as another window, such as a new hero's, may be waiting
        if (auto bagItem = FindInBag(chest)) Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND, *bagItem);
        return;
    }
    // A frame or nameplate that has been put on needs no further step, so OnClickOK runs the
    // callback right here.
    if (nextOpenData_.size() == 1 && PutOn(nextOpenData_[0].getItemId)) return OnClickOK();
    // The callback is called at the end.
    Raise(LobbyEvent::LOBBY_SET_GETITEM_FINALOKCALLBACK, EventArg::Record(okCallBack_));
    if (nextOpenData_.empty()) return;
    if (nextOpenData_.size() == 1)
        NextOpen_Single(nextOpenData_[0]);
    else
        NextOpen_Multi();
    CloseUI();
}

void WindowGetItemPanel::NextOpen_Single(const GetItemData& reward) {
    using enum PropTypeID;
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(reward.getItemId);
    if (!item) return;
    // These two types are used by a direct request with the full number received. Other types go
    // through the event below, with their row from the bag.
    if (item->typeId == Gift || item->typeId == Vip) {
        GameMsg::ItemUseMultiGiftRequest request;
        auto& gift = request.Items.emplace_back();
        gift.ItemId = reward.getItemId;
        gift.Num = reward.number;
        AskLobbyInTurn(request);
        return;
    }
    // This event comes in addition to the one below, and only while the bag is open.
    if ((item->typeId == MoneyCard || item->typeId == ExpCard) && Core()->UI().IsShow("LobbyBagPanel"))
        Raise(LobbyEvent::ITEM_USE_CARD, item->Name());
    if (auto bagItem = FindInBag(reward)) Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND, *bagItem);
}

void WindowGetItemPanel::NextOpen_Multi() {
    std::vector<LobbyBagItemViewData> bagItems;
    // Rewards that aren't in the bag are left out: if one of three is missing, the count below is
    // 2 and two rows follow.
    for (const GetItemData& reward : nextOpenData_)
        if (const auto row = FindInBag(reward); row && row->UseType == PropItemData::UseInBag)
            bagItems.push_back(*row);
    // The count goes out before the first row and matches the number of row events that follow.
    Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi_GetCount, int(bagItems.size()));
    for (LobbyBagItemViewData& row : bagItems) Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi, row);
}

void GetItemBusiness::OnRefresh() {
    // Cleared first, since the early returns below would otherwise leave the texts of the row's
    // previous reward.
    for (UIText* const text : {nameText.get(), numText.get(), levelText.get()}) text->SetText("");
    attrText->SetText("");
    iconBgImage->SetActive(true);
    specialShowImage->SetActive(false);
    const auto reward = Entry(rewards_);
    if (!reward) return;
    // Set before the look is known, so goods without one still show their number.
    ShowCount(reward->number);
    const auto look = LookOf(reward->itemType, reward->getItemId);
    if (!look) return;
    const bool hasNewName = reward->newName && !look->item;   // an item's is a sentence, for hints
    nameText->SetText(hasNewName ? *reward->newName : look->name);
    levelText->SetText(look->Level());
    if (look->kind == GetItemDataGoodsType::Rune) {
        std::string attributes = look->description;   // one per line
        // A line break is added after each closing type tag, which puts every attribute on its own
        // line.
        RegexTools::ReplaceSpecialKey("</type>", attributes, "</type>\n");
        attrText->SetText(attributes);
    }
    // A path that comes with the reward takes precedence over the icon from the tables.
    ShowIcon(reward->fixIconPath ? *reward->fixIconPath : look->icon, look->sizeKey);
    tip->SetText(look->name, look->description);
    if (!look->item) return;
    // Head frames are shown without the icon background; for goods that aren't items the defaults
    // from above remain.
    iconBgImage->SetActive(look->item->typeId != PropTypeID::HeadBox);
    specialShowImage->SetActive(look->item->specialShow == SpecialShowType::Special);
}
