/*
 * Shows the player's own legion and lets its leaders raise its level, fund it and change its
 * settings. The panels draw from the shared data in Legion(), send requests, and redraw when a
 * lobby event reports a change. Settings that are still awaiting an answer are displayed as
 * requested, so that older data doesn't flip them back. The rank list talks to the settings panel
 * through an event and sends nothing itself.
 */
#include "lobby/legion/screens/lobby_legion_info_panel.h"
#include "base/regex_tools.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/forms/typed_amount.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/prop_manager.h"
#include "lobby/items/reward_items.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/legion/legion_tables.h"
#include "lobby/profile/rank_names.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_business.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/limits.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/store.h"

namespace GameUI {
namespace Event = LobbyEvent;
namespace Id = GameMsg::ELobbyMsgProto;
namespace {
constexpr Color white{1, 1, 1, 1}, red = amissColor;
// Callers take null to mean that the table has no such level, which is how the highest level is
// recognized.
const LegionItemData* LevelOf(int level) { return LegionItemDataMgr::Instance().GetLegionItemById(level); }

std::string TextOrPlaceholder(const std::string& text) {
    return text.empty() ? LocalText("LobbyLegionInfo.EmptyString") : text;
}
}   // namespace

// ---- At a glance

void LobbyLegionInfoPanel::OnShow() {
    Listen<&This::Refresh>(Event::LEGION_INFOPANEL_REFRESH_INFO, Event::LEGION_LIST_MEMBERS_REFRESH_LIST,
                           Event::LEGION_UPDATE_VIEW);
    Listen<&This::RefreshLevel>(Event::LEGION_INFOPANEL_REFRESH_INFO_LEVEL);
    Listen<&This::RefreshAnnouncement>(Event::LEGION_INFOPANEL_REFRESH_INFO_ANNOU);
    Listen<&This::RefreshDeclaration>(Event::LEGION_INFOPANEL_REFRESH_INFO_MANIFESTO);
    Listen<&This::OnActivity>(Event::LEGION_INFOPANEL_REFRESH_INFO_GET_ACTIVE);
    Legion().LegionRedImageTag.AddListener(whileShown.bind<&This::OnRedImage>(this));
    // Draws the data at hand at once; the query comes afterwards, and the listeners above pick up
    // later changes.
    Refresh();
    LegionRequests::QueryMyLegion();
}

// A level change may still be waiting for its timer. ShowLevel(false) removes that timer, so no
// effect or sound starts on a hidden panel. The reset to 0 must come last, because ShowLevel
// stores the level; with 0, the next show writes the level without celebrating.
void LobbyLegionInfoPanel::OnHide() {
    if (lvUpEffTimer_) ShowLevel(false);
    shownLevel_ = 0;
}

bool LobbyLegionInfoPanel::HasNextLevel() const { return LevelOf(Legion().myLegionInfoData.LegionLevel + 1); }

void LobbyLegionInfoPanel::Refresh() {
    const LegionInfoData& legion = Legion().myLegionInfoData;
    badgeImage->SetSpriteAsync(legion.LegionIconPath());
    legionResText->SetText(std::to_string(legion.LegionEMoney));
    legionNameText->SetText(legion.LegionName);
    RefreshLevel();
    commanderBar->SetPlayer(legion.LeaderUID, legion.Leader());
    memberCountText->SetText(Format("{0}/{1}", legion.CountNow, legion.CountMax()));
    weekActiveText->SetText(std::to_string(legion.WeekActive));
    // A rank of 0 or less, or one beyond rankedPlaces, is shown as not ranked.
    inRankText->SetText(legion.WeekActiveRank > 0 && legion.WeekActiveRank <= rankedPlaces
                            ? std::to_string(legion.WeekActiveRank)
                            : LocalText("Legion.WeekActive.NotInRank"));
    RefreshDeclaration();
    RefreshAnnouncement();
    reqLadderLevelText->SetText(legion.DonRankName());
    const bool hasLeaderRights = Legion().myMemberInfoData.HasLeaderRights();
    for (const auto* const button : {&editDeclarationButton, &editAnnouncementButton, &managerButton})
        (*button)->SetActive(hasLeaderRights);
    // Set here only, not by RefreshLevel, so the button can outlive the last possible level for a
    // while. OnLevelUp therefore checks again.
    levelUpButton->SetActive(hasLeaderRights && HasNextLevel());
}

void LobbyLegionInfoPanel::RefreshDeclaration() {
    declarationText->SetText(TextOrPlaceholder(Legion().myLegionInfoData.Declaration));
}

void LobbyLegionInfoPanel::RefreshAnnouncement() {
    const LegionInfoData& legion = Legion().myLegionInfoData;
    announcementText->SetText(TextOrPlaceholder(legion.Announcement));
    // Without a contact the whole line is blank, so no label stands there alone.
    const auto contactText = [](const char* key, const std::string& contact) {
        return contact.empty() ? "" : LocalText(key, contact);
    };
    legionResQqText->SetText(contactText("LobbyLegionInfo.QQ", legion.LegionQQ));
    legionResWcText->SetText(contactText("LobbyLegionInfo.WC", legion.LegionWC));
}

// The first level after opening is shown at once. Later calls restart the timer, so a burst gives
// one update: messages at 0, 10 and 30 ms lead to a single ShowLevel(true) at about 80 ms. Calls
// without a new level are harmless, as ShowLevel compares before it celebrates.
void LobbyLegionInfoPanel::RefreshLevel() {
    constexpr int levelDelayMs = 50;   // leaves time for all messages about a new level
    // Also taken as long as the legion's level itself is 0, so the first real level to arrive
    // isn't celebrated as a gain.
    if (shownLevel_ == 0) return ShowLevel(false);
    Core()->Timer().RemoveTimer(lvUpEffTimer_);
    lvUpEffTimer_ = Core()->Timer().AddTimer(levelDelayMs, bind<&This::OnLevelTime>(this));
    Legion().RefreshRedImageTag();
}

// Writes the level and ends any pending delay. Effect and sound need both the flag and a rise: 3
// to 4 celebrates, while 4 to 4 or 4 to 3 only rewrites the text.
void LobbyLegionInfoPanel::ShowLevel(bool celebrates) {
    constexpr int celebrationEffectId = 1196;
    const int level = Legion().myLegionInfoData.LegionLevel;
    // Clearing the handle together with the timer keeps the test in OnHide true to whether a delay
    // is pending.
    if (lvUpEffTimer_) Core()->Timer().RemoveTimer(std::exchange(lvUpEffTimer_, nullptr));
    if (celebrates && level > shownLevel_) {
        levelUpEffect->Play(celebrationEffectId, true);
        WwiseHelper::PostUISoundEvent("ui_common_get");
    }
    // Stored after the comparison above, which needs the old level.
    shownLevel_ = level;
    legionLevelText->SetText(std::to_string(level));
}

// Shows the gained activity as if it were an item with that count. No hint appears if the item
// can't be created.
void LobbyLegionInfoPanel::OnActivity(std::int64_t gain) {
    if (auto item = ItemHelper::CreateItemData(ShopItemType::Prop, GoodsId::LegionActivityItem, int(gain)))
        Window::GetItemHint(
            {.title = LocalText("WindowGetItem.Title.CongratulationGet"), .itemData = {std::move(*item)}});
}

// The tag is a set of bits; the others don't concern this panel.
void LobbyLegionInfoPanel::OnRedImage(int tag) {
    levelUpRedImage->SetActive(tag & LegionRedImageType::LevelUp);
}

void LobbyLegionInfoPanel::OnEditDeclaration() { Core()->UI().Show("LobbyLegionDeclarationEidtPanel"); }
void LobbyLegionInfoPanel::OnEditAnnouncement() { Core()->UI().Show("LobbyLegionAnnouEidtPanel"); }
void LobbyLegionInfoPanel::OnDonate() { Core()->UI().Show("LobbyLegionDonatePanel"); }
void LobbyLegionInfoPanel::OnManage() { Core()->UI().Show("LobbyLegionManagePanel"); }
void LobbyLegionInfoPanel::OnHelp() { LegionRuleDataMgr::ShowRules(ELegionRuleType::DONATE); }

// Checks the table anew, since the button may have been drawn for an earlier level.
void LobbyLegionInfoPanel::OnLevelUp() {
    if (HasNextLevel())
        Core()->UI().Show("LobbyLegionLevelUpPanel");
    else
        Window::Hint("Legion.LevelMax");
}

// ---- The next level

void LobbyLegionLevelUpPanel::OnShow() {
    // Closes on any change of level, whoever caused it, because the figures shown then belong to a
    // step already taken.
    Listen<&This::CloseUI>(Event::LEGION_INFOPANEL_REFRESH_INFO_LEVEL);
    Listen<&This::Refresh>(Event::LEGION_UPDATE_VIEW);   // another leader may have been faster
    Refresh();
}

// Compares the table rows of the current and the next level. The panel closes if either is
// missing, which includes the case that the highest level has been reached meanwhile.
void LobbyLegionLevelUpPanel::Refresh() {
    const LegionInfoData& legion = Legion().myLegionInfoData;
    const LegionItemData* const now = LevelOf(legion.LegionLevel);
    const LegionItemData* const next = LevelOf(legion.LegionLevel + 1);
    if (!now || !next) return CloseUI();
    constexpr const char* change = "{0} → <color=#6bd680>{1}</color>";
    // lmoneyAward is a fraction: 0.5 is multiplied to 50 and gets a percent sign.
    const auto percent = [](const LegionItemData& level) { return Format("{0}%", level.lmoneyAward * 100); };
    effectCountText->SetText(Format(change, now->memberCount, next->memberCount));
    effectBattleText->SetText(Format(change, percent(*now), percent(*next)));
    // The price stands in the row of the next level, but the required activity in the row of the
    // current one: going from 3 to 4 reads upgradeEMoney from row 4 and maxActive from row 3.
    needMoneyText->SetText(Format("{0}/{1}", legion.LegionEMoney, next->upgradeEMoney));
    needMoneyText->SetColor(legion.LegionEMoney < next->upgradeEMoney ? red : white);
    needActiveText->SetText(Format("{0}/{1}", legion.TotalActive, now->maxActive));
    needActiveText->SetColor(legion.TotalActive < now->maxActive ? red : white);
    badgeImage->SetSpriteAsync(legion.LegionIconPath());
    legionNameText->SetText(legion.LegionName);
    legionLevelText->SetText(std::to_string(legion.LegionLevel));
    UITools::SetButtonGray(levelUpButton.get(), !Legion().IsCanLevelUp());
}

// The request names neither level nor price. The panel stays open until the level event arrives,
// so a refused request leaves it in place.
void LobbyLegionLevelUpPanel::OnLevelUp() {
    LegionRequests::AskInTurn(GameMsg::LegionUpgradeLegionRequest());
}

// ---- The legion's funds

void LobbyLegionDonatePanel::OnInit(UIPanel&) {
    inputField->SetValueChangeListener(bind<&This::OnTyped>(this));
    inputField->SetFinishListener(bind<&This::OnTypedAll>(this));
}

void LobbyLegionDonatePanel::OnShow() {
    Listen<&This::OnDone>(Event::LEGION_DONATEPANEL_DONATE_CALLBACK);
    Listen<&This::ShowFunds>(Event::LEGION_UPDATE_VIEW);
    inputField->SetText("100");
    ShowFunds();
}

void LobbyLegionDonatePanel::ShowFunds() {
    currentText->SetText(LocalText("LobbyLegionInfo.DonateCurText", Legion().myLegionInfoData.LegionEMoney));
}

// Reads the amount from the field each time instead of keeping a copy, with the player's EMoney as
// the limit. The field is passed by reference, so the call can also correct its text.
int LobbyLegionDonatePanel::Amount() {
    return TypedAmount(*inputField, UserInfoManager::Instance().EMoney.Value());
}

// Only after Enter: if the player leaves the field for "Donate", raising the amount to the minimum would give
// more than was typed.
void LobbyLegionDonatePanel::OnTypedAll() {
    // A step of 0 adds nothing and merely brings the amount within its limits.
    if (inputField->Confirmed) Change(0);
}

// Applies the minimum first and what the player owns second, so ownership wins. With 250 owned,
// 200 plus 100 gives 250, and 10 minus 10 gives 10. With 4 owned the field gets 4, which OnSend
// then refuses.
void LobbyLegionDonatePanel::Change(int step) {
    const int owned = UserInfoManager::Instance().EMoney.Value();
    inputField->SetText(std::to_string(std::min(std::max(Amount() + step, minAmount), owned)));
}

void LobbyLegionDonatePanel::OnSend() {
    const int amount = Amount();
    // Corrects the field but sends nothing, so the player sees the raised amount and has to
    // confirm it with another press.
    if (amount < minAmount) {
        Change(0);
        return Window::Hint("LobbyLegionInfo.DonateMoreTen");
    }
    LegionRequests::AskInTurn<&GameMsg::LegionLegionDonateRequest::Emoney>(amount);
}

// Tells the info panel, and whoever else listens, to redraw before this panel goes away.
void LobbyLegionDonatePanel::OnDone() {
    Raise(Event::LEGION_INFOPANEL_REFRESH_INFO);
    CloseUI();
}

// ---- The leaders' settings

void LobbyLegionManagePanel::OnInit(UIPanel&) {
    switchButtonApply->onSelected.Add(bind<&This::OnApplySwitch>(this));
    switchButtonCheck->onSelected.Add(bind<&This::OnCheckSwitch>(this));
}

void LobbyLegionManagePanel::OnShow() {
    // Raised by the rank list's OnOk, with the chosen row as the rank.
    Listen<&This::ChangeRequiredRank>(Event::LEGION_INFOPANEL_REFRESH_Req_DonRank);
    Listen<&This::OnRank>(Event::LEGION_INFOPANEL_REFRESH_INFO_REQLADDERLEVEL);
    Listen<&This::OnSwitchAnswered>(Event::LEGION_SWITCH_ANSWERED);
    Listen<&This::Refresh>(Event::LEGION_INFOPANEL_REFRESH_INFO);
    Listen<&This::ForgetRequests>(Event::LOBBY_LOGIN_Reconnect);
    Listen<&This::OnGoods>(Event::SHOP_QUERY_FINISHED_CALLBACK);
    ForgetRequests();
}

// Requests have no response if the connection was lost.
void LobbyLegionManagePanel::ForgetRequests() {
    // Both marks are dropped before Refresh, because a pending rank takes precedence over the
    // legion's data and an awaited switch keeps ShowSwitches from drawing.
    recordRank_ = -1;
    awaitedSwitch_.reset();
    Refresh();
}

void LobbyLegionManagePanel::Refresh() {
    const LegionInfoData& legion = Legion().myLegionInfoData;
    badgeImage->SetSpriteAsync(legion.LegionIconPath());
    legionNameText->SetText(legion.LegionName);
    legionLevelText->SetText(std::to_string(legion.LegionLevel));
    ShowRank();
    ShowSwitches();
}

// The pending rank if there is one, otherwise the legion's own. Steps thus build on each other:
// from 3, two quick presses of "up" ask for 4 and then 5 without waiting for an answer.
int LobbyLegionManagePanel::RequiredRank() const {
    return recordRank_ < 0 ? Legion().myLegionInfoData.DonRank : recordRank_;
}

// "Up" is grayed when the table has no next rank, "down" at 0, which stands for no requirement.
void LobbyLegionManagePanel::ShowRank() {
    reqLadderLevelText->SetText(UserRankNameIconDataMgr::Instance().GetRankNameForLegion(RequiredRank()));
    UITools::SetButtonGray(reqLadderLevelUpButton.get(),
                           !UserRankNameIconDataMgr::Instance().Get(RequiredRank() + 1));
    UITools::SetButtonGray(reqLadderLevelDownButton.get(), RequiredRank() == 0);
}

// Serves both the step buttons and the rank list. Rank 0 has no need of a table row; any other
// rank without one is ignored. The new rank is displayed at once, ahead of the answer.
void LobbyLegionManagePanel::ChangeRequiredRank(int level) {
    if (level != 0 && !UserRankNameIconDataMgr::Instance().Get(level)) return;
    recordRank_ = level;
    LegionRequests::AskInTurn<&GameMsg::LegionChangeReqLadderLevelRequest::NewLadderLevel>(level);
    ShowRank();
}

// Ends the wait only if the answer belongs to the latest request. After requests for 4 and 5, the
// answer to 4 leaves 5 on display; the answer to 5 clears the mark, and the legion's data is shown
// again.
void LobbyLegionManagePanel::OnRank() {
    if (AnsweredRequest<&GameMsg::LegionChangeReqLadderLevelRequest::NewLadderLevel>(-1) == recordRank_)
        recordRank_ = -1;
    ShowRank();
}

void LobbyLegionManagePanel::ShowSwitches() {
    // While an answer is pending, the switches keep the player's choice, though the legion's data
    // may still hold the old flags.
    if (awaitedSwitch_) return;
    // switchFlags_ is set before the switches move. If SetState reports back through onSelected,
    // OnSwitch finds the position already matching and sends no request.
    const int flags = switchFlags_ = Legion().myLegionInfoData.SwitchFlag;
    switchButtonApply->SetState(flags & LegionSwitchFlagTag::CloseApply ? 1 : 0);
    switchButtonCheck->SetState(flags & LegionSwitchFlagTag::CloseCheck ? 1 : 0);
}

// An answer counts only if both flag and action match the last request. If a switch was turned on
// and off again quickly, the answer to "set" is passed over and the one to "clear" ends the wait.
void LobbyLegionManagePanel::OnSwitchAnswered() {
    const auto request = AnsweredRequest<GameMsg::LegionSetSwitchFlagRequest>();
    if (request && awaitedSwitch_ == std::pair(request->Type, request->Action)) awaitedSwitch_.reset();
    ShowSwitches();
}

void LobbyLegionManagePanel::OnMore() {
    // Hands over the pending rank if there is one, so the list opens on what this panel displays.
    Core()->UI().Show("LobbyLegionMoreLadderLevelPanel", {selectedRank = RequiredRank()});
}

// Position 1 means that the flag is set. Calls for the position being left, or for the state
// already requested, do nothing; this also guarantees that the toggle below goes the right way.
// With flags 0 and position 1, the flag is switched on and a "set" request goes out.
void LobbyLegionManagePanel::OnSwitch(int flag, int position, bool on) {
    if (!on || position == (switchFlags_ & flag ? 1 : 0)) return;
    switchFlags_ ^= flag;
    // Remembers just one request. Changing the other switch meanwhile replaces it, and
    // ShowSwitches then waits for the later one.
    awaitedSwitch_ = {flag, position == 1 ? FlagAction::Set : FlagAction::Clear};
    LegionRequests::AskInTurn<&GameMsg::LegionSetSwitchFlagRequest::Type,
                              &GameMsg::LegionSetSwitchFlagRequest::Action>(flag, awaitedSwitch_->second);
}

void LobbyLegionManagePanel::OnBadge() { Core()->UI().Show("LobbyLegionChangeBadgePanel"); }

// Asks for the new name if the bag holds a rename card, and otherwise leads to buying one.
void LobbyLegionManagePanel::OnName() {
    if (PropManager::Instance().PlayerLobbyBag().HasPropType(GoodsId::LegionRenameCard))
        return Window::Prompt({.tip = LocalText("LobbyLegionInfo.ChangeName.Tip"),
                               .title = LocalText("LobbyLegionInfo.ChangeName.Title"),
                               .callback = bind<&This::Rename>(this)});
    Window::Alert("Tip.BuyChangeNameCard",
                  {.title = "Message.Title", .okCallback = [self = Weak(this)](bool) {
                       // The weak reference lets the dialog outlast this panel: a late answer then
                       // does nothing.
                       if (self) self->BuyCard();
                   }});
}

void LobbyLegionManagePanel::Rename(const std::string& name) {
    constexpr int maxWidth = 12;
    // The message receives half the width and the full width, here 6 and 12.
    if (!RegexTools::CheckCharLen(name, maxWidth))
        return Window::Hint(LocalText("Login.RoleNameToLong", maxWidth / 2, maxWidth));
    if (!UIToolsOld::IsConformInput(name, maxWidth, Legion().myLegionInfoData.LegionName)) return;
    if (!LegionRequests::Ask<&GameMsg::LegionChangeLegionNameRequest::NewName>(name)) return;
    // Set only after Ask has accepted the request. The callback owns a copy of the name and no
    // reference to this panel, so it still works once the panel is closed. It changes the data
    // before raising the event, as the listeners redraw from that data.
    Legion().fnChangeNameCallback = [name] {
        Legion().myLegionInfoData.LegionName = name;
        Raise(Event::LEGION_INFOPANEL_REFRESH_INFO);
    };
}

// Offers the card at once if the shop's goods are known, otherwise queries them and lets OnGoods
// continue.
void LobbyLegionManagePanel::BuyCard() {
    if (OfferCard()) return;
    // Raised before the query, so that an answer arriving during the call isn't missed. A false
    // result takes it down again.
    waitsForStore_ = true;
    waitsForStore_ = ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::OtherProp);
}

void LobbyLegionManagePanel::OnGoods(GoodsType store) {
    // Answers about other stores leave the flag alone. The right one lowers it before the offer,
    // so a shop without the card leads to neither a second attempt nor a loop of queries.
    if (store == GoodsType::OtherProp && std::exchange(waitsForStore_, false)) OfferCard();
}

bool LobbyLegionManagePanel::OfferCard() {
    const ShopItem* const goods =
        ShopItemManager::Instance().GetTypeShopItemById(GoodsType::OtherProp, GoodsId::LegionRenameCard);
    const PropItemData* const card = PropItemDataMgr::Instance().GetPropItemById(GoodsId::LegionRenameCard);
    if (!goods || !card) return false;
    // Copies the goods into the callback, which runs later and must not depend on the pointer into
    // the shop's data.
    const auto buy = [goods = *goods](int buyType, int count) {
        if (buyType != BuyType::Diamond) return;
        ShopBusiness::Buy(Id::StoreBuyPreferentialStoreItem,
                          {.id = goods.id,
                           .num = count,
                           .buyType = BuyServerType::Diamond,
                           .storeType = GoodsType::OtherProp,
                           .action = [=] {
                               LobbyPanelManager::ShowGetItemHint(
                                   {{GetItemDataGoodsType::Prop, goods.id, count}});
                               AnySDK::Instance().OnShopItemBuy(goods, count, BuyServerType::Diamond);
                           }});
    };
    MessageBox::MessageBuyBox(*card, goods, {.buyTypeFlg = BuyType::Diamond}, buy);
    return true;
}

void LobbyLegionMoreLadderLevelPanel::LobbyLegionMoreLadderLevelUIListItemBusiness::OnRefresh() {
    // The row number is the rank itself, and row 0 is "none".
    text->SetText(UserRankNameIconDataMgr::Instance().GetRankNameForLegion(Index()));
    // Needed besides OnSelected, because a row that is redrawn for another index has to take over
    // that index's mark.
    selectedImage->SetActive(Item()->Context()->SelectedIndex() == Index());
}

void LobbyLegionMoreLadderLevelPanel::OnShow() {
    // One row more than there are ranks, for "none" at the top.
    list->SetCount(UserRankNameIconDataMgr::Instance().GetRankNameCount() + 1);
    list->SelectAtIndex(GetIntentValue(selectedRank));
    // Scrolls from a timer, after OnShow has finished filling the list.
    Core()->Timer().AddTimer(1, whileShown.bind<&This::ScrollToChosen>(this));
}

// Turns the row into a fraction of the way: row 5 of 21 gives 5/20, or 0.25. The lower limit of 1
// avoids dividing by zero in a list with one row.
void LobbyLegionMoreLadderLevelPanel::ScrollToChosen() {
    scroll->ScrollToValue({0, float(list->SelectedIndex()) / float(std::max(1, list->Count() - 1))});
}

// The settings panel takes the row as the new rank and sends the request. Choosing the current
// rank again also raises the event.
void LobbyLegionMoreLadderLevelPanel::OnOk() {
    Raise(Event::LEGION_INFOPANEL_REFRESH_Req_DonRank, list->SelectedIndex());
    CloseUI();
}
}   // namespace GameUI
