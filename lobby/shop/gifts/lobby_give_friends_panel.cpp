/*
 * Lets the player choose recipients for a gift, then confirm and send it. The first dialog keeps
 * its own copy of the gift and the friends on display, while the chosen recipients live in
 * GiveMgr. Clicks on rows go through SetSelected, which updates GiveMgr, refreshes both lists and
 * raises an event that makes ShowTotal recompute the price. OnGive opens the confirmation, which
 * builds the request from GiveMgr's gift and recipients.
 */
#include "lobby/shop/gifts/lobby_give_friends_panel.h"
#include "base/fatal_define.h"
#include "core/app/global_define.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/events.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/heroes/events.h"
#include "lobby/shop/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/gifts.h"

using namespace GameUI;

static GiveMgr& Gifts() { return GiveMgr::Instance(); }

void GiveFriendRow::Show(const GiveFriendsData& friendData, Look look) {
    // Indexed by Look, so the order must match the enum: Free, Chosen, Barred.
    constexpr Color colors[] = {{}, GlobalDefine::ColorYellow, {0.5f, 0.5f, 0.5f, 1}};
    PlayerRow::ShowHead(*headImage, friendData.LookFace());
    nameText->SetText(friendData.Name());
    nameText->SetColor(colors[int(look)]);
    // Rows without this image show only head and name and never grey the head.
    if (!selectImage) return;
    selectImage->SetActive(look == Look::Chosen);
    UITools::SetGray(*headImage, look == Look::Chosen);
}

// ---- The gift and its price

void LobbyGiveFriendsPanel::OnInit(UIPanel&) {
    descText->SetText(LocalText("LobbyGiveFriendlimitHint"));
    messageInput->SetValueChangeListener(bind<&This::OnInput>(this));
}

void LobbyGiveFriendsPanel::OnShow() {
    Listen<&This::ShowTotal>(LobbyEvent::SELECT_GIVE_FRIENDS);
    Listen<&This::ShowTotal>(LobbyEvent::REMOVE_SELECT_FRIENDS);
    Listen<&This::CloseUI>(LobbyEvent::CLOSE_LOBBYGIVEPANEL);
    Listen<&This::OnStates>(LobbyEvent::CrossServer_FriendServerDataOK);
    Listen<&This::OnFriendGone>(LobbyEvent::FRIEND_DEL_REFRESH_DATA);
    Listen<&This::AskForRecentGifts>(LobbyEvent::LOBBY_SEND_LATELY_SERVER);
    Listen<&This::OnRecentGifts>(LobbyEvent::LOBBY_CREATE_LATELY_VIEW);
    const int id = GetIntentValue(giftId);
    Gifts().SetGiveData(GetIntentValue(giftStore), id);
    // If the goods can't be looked up, the stored gift lacks this id; the result is then null and
    // gift_ stays empty.
    const GiveData* const gift = Gifts().GetGiveData(id);
    gift_ = gift ? std::optional(*gift) : std::nullopt;
    ShowGoods();
    ShowAll();
    // Shows the recent recipients already held; LOBBY_CREATE_LATELY_VIEW repeats this when a new
    // answer has been stored.
    OnRecentGifts();
    Raise(LobbyEvent::FRIEND_REQUEST_ALLSTATE, true);
}

// GiveMgr outlives the dialog, so the recipients would otherwise still be chosen for the next
// gift.
void LobbyGiveFriendsPanel::OnHide() { Gifts().ClearSelectFriends(); }

void LobbyGiveFriendsPanel::ShowGoods() {
    if (!gift_) return;
    const bool isCard = gift_->type == GoodsType::Hero || gift_->type == GoodsType::Skin;
    itemImage->SetActive(isCard);
    bgImage->SetActive(isCard);
    propIconImage->SetActive(!isCard);
    propBgImage->SetActive(!isCard);
    if (!gift_->icon.empty()) {
        if (isCard)
            itemImage->SetTexture(gift_->icon);
        else
            propIconImage->SetSprite(gift_->icon);
    }
    nameText->SetText(gift_->name);
    priceText->SetText(std::to_string(gift_->price));
    goodOrgPriceText->SetActive(gift_->goodOrgPriceState);
    goodOrgPriceText->SetText(LocalText("Shop.OrigionPriceFormat", gift_->giveEmoney));
}

void LobbyGiveFriendsPanel::ShowTotal() {
    const int count = int(Gifts().Selected().size());
    UITools::SetButtonGray(buyButton.get(), count < 1);
    if (!gift_)
        return GameLogging::Fatal(FatalDefine::LobbyGiveFriendsPanelNullException,
                                  "The gift dialog was opened without a gift");
    // Both totals cover all recipients: 3 of them at 80 instead of 100 give 240, with 300 as the
    // usual price. price_ is kept for the check in OnGive.
    price_ = count * gift_->price;
    // The usual total belongs to the buy button, which is hidden during a search.
    totalSendOrgPriceText->SetActive(count > 0 && gift_->goodOrgPriceState && !isSeek_);
    totalSendOrgPriceText->SetText(LocalText("Shop.OrigionPriceFormat", count * gift_->giveEmoney));
    buyButtonText->SetText(std::to_string(price_));
    buyButtonText->SetColor(UserInfoManager::Instance().EMoney.Value() < price_ ? amissOnGoldColor : Color());
}

void LobbyGiveFriendsPanel::OnGive() {
    if (!gift_) return;
    if (UserInfoManager::Instance().EMoney.Value() < price_) return Window::Hint("8011");
    // The gift is passed by value for the text of the confirmation; the recipients are read from
    // GiveMgr there.
    UIHelper::ShowPanel("LobbyGiveFriendsHintPanel", {chosenGift = *gift_});
}

// ---- Recipients

void LobbyGiveFriendsPanel::ShowFriends(std::vector<GiveFriendsData> friends) {
    friends_ = std::move(friends);
    gridList->Show(friends_);
}

void LobbyGiveFriendsPanel::ShowAll() {
    isSeek_ = false;
    found_ = 0;
    buyButton->SetActive(true);
    selectFriendButton->SetActive(false);
    noFriendHintText->SetActive(false);
    // OnInput calls ShowAll for an empty text, so clearing only a filled field keeps the two from
    // calling each other endlessly.
    if (!messageInput->Text().empty()) messageInput->SetText("");
    ShowFriends(Gifts().GiveFriends());
    hintText->SetActive(friends_.empty());
    ShowTotal();
}

void LobbyGiveFriendsPanel::OnStates() {   // may be called while the player is typing
    // During a search the full list would replace the matches, so new states wait until ShowAll.
    if (!isSeek_) ShowFriends(Gifts().GiveFriends());
}

void LobbyGiveFriendsPanel::OnFriendGone(const std::string& uid) {
    // A copy, because SetSelected erases from the very list that Selected refers to. Its event
    // also closes an open confirmation, whose recipients would no longer be right.
    const std::vector<GiveFriendsData> selected = Gifts().Selected();
    for (const GiveFriendsData& friendData : selected)
        if (friendData.Uid() == uid) SetSelected(friendData, false);
    OnStates();
}

void LobbyGiveFriendsPanel::AskForRecentGifts() {
    AskLobbyInTurn(GameMsg::StoreQueryLatelyGiftRecordsRequest());
}

void LobbyGiveFriendsPanel::OnRecentGifts() {
    latelyGiveList->Show(Gifts().LatelyFriends);
    latelyGiveListHintText->SetActive(Gifts().LatelyFriends.empty());
}

void LobbyGiveFriendsPanel::OnUpdate() {
    UITools::SetButtonGray(seekButton.get(), messageInput->Text().empty());
}

// Typing doesn't search yet; that takes the seek button. Emptying the field ends the search.
void LobbyGiveFriendsPanel::OnInput(const std::string& text) {
    if (text.empty()) return ShowAll();
    selectFriendButtonText->SetText(LocalText("GiveFriendDescription_Back"));
}

void LobbyGiveFriendsPanel::OnSeek() {
    const std::string& name = messageInput->Text();
    // Set before ShowTotal, which hides the usual total while it is true. Recipients chosen
    // earlier stay chosen and keep counting in the price.
    isSeek_ = true;
    found_ = 0;
    buyButton->SetActive(false);
    selectFriendButton->SetActive(true);
    ShowFriends(Gifts().GetSeekFriends(name));
    ShowTotal();
    noFriendHintText->SetActive(friends_.empty());
    noFriendHintText->SetText(LocalText("LobbyGiveNoFriendsHint", name));
}

void LobbyGiveFriendsPanel::SetSelected(const GiveFriendsData& friendData, bool isSelected) {
    // GiveMgr must change first, since the rows and the listeners of the event read the selection
    // from it.
    Gifts().Select(friendData, isSelected);
    gridList->RefreshAll();
    latelyGiveList->RefreshAll();   // the recipient may be in both lists
    Raise(isSelected ? LobbyEvent::SELECT_GIVE_FRIENDS : LobbyEvent::REMOVE_SELECT_FRIENDS);
}

void LobbyGiveFriendsPanel::FriendRow::OnRefresh() {
    const std::string& uid = Friend().Uid();
    // Chosen takes precedence, so a chosen friend is never shown as barred.
    Show(Friend(), Gifts().IsSelected(uid)                                    ? Look::Chosen
                   : CrossServerDataMgr::Instance().IsServerVersionEqual(uid) ? Look::Free
                                                                              : Look::Barred);
}

void LobbyGiveFriendsPanel::FriendRow::OnClick() {
    // A copy, so that it stays valid if friends_ is replaced while the selection events are
    // handled.
    const GiveFriendsData friendData = Friend();
    const bool isSelecting = !Gifts().IsSelected(friendData.Uid());
    // This check and the next apply only to adding, so that a recipient who no longer qualifies
    // can still be removed.
    if (isSelecting && !CrossServerDataMgr::Instance().IsServerVersionEqual(friendData.Uid()))
        return Window::Hint("CrossServerData.VersionDiffForbitGive");
    if (isSelecting &&
        friendData.summoner->SummonerInfo->platFormType != UserInfoManager::Instance().platform)
        return Window::Hint("LobbyGiveLimitHint");
    if (friendData.Uid().empty()) return;
    if (panel.isSeek_) {
        // The count starts at 0 with each search, so removing somebody chosen before it would give
        // -1; it is held at 0. Above 0 the button offers to add the players, otherwise just to go
        // back.
        panel.found_ = std::max(panel.found_ + (isSelecting ? 1 : -1), 0);
        panel.selectFriendButtonText->SetText(
            LocalText(panel.found_ > 0 ? "GiveFriendDescription_Add" : "GiveFriendDescription_Back"));
    }
    panel.SetSelected(friendData, isSelecting);
}

void LobbyGiveFriendsPanel::LobbyGiveLatelyFriendsListIndex::OnRefresh() {
    if (const auto friendData = Entry(Gifts().LatelyFriends))
        Show(*friendData, Gifts().IsSelected(friendData->Uid()) ? Look::Chosen : Look::Free);
}

void LobbyGiveFriendsPanel::LobbyGiveLatelyFriendsListIndex::OnClick() {
    if (const auto friendData = Entry(Gifts().LatelyFriends))
        panel.SetSelected(GiveFriendsData(*friendData), !Gifts().IsSelected(friendData->Uid()));
}

// ---- The confirmation

void LobbyGiveFriendsHintPanel::OnShow() {
    Listen<&This::CloseUI>(LobbyEvent::REMOVE_SELECT_FRIENDS);   // when a recipient is no longer a friend
    const int count = int(Gifts().Selected().size());
    gridList->Show(Gifts().Selected());
    const auto gift = GetIntentValue(chosenGift);
    hintText->SetText(LocalText("LobbyGiveFriendsPanelHint", gift.name, count * gift.price));
}

void LobbyGiveFriendsHintPanel::OnBtnOkClick() {
    CloseUI();
    const GiveData* const gift = Gifts().GetDefGiveData();
    if (!gift) return;
    GameMsg::StoreGiveFriendStoreItemRequest request;
    request.StoreType = int(gift->type);
    // The lobby expects the hero's id here, not that of the default skin in gift->id.
    request.ItemId = gift->GoodsId();
    // The recipients must still be in GiveMgr at this point; hiding the gift dialog clears them.
    for (const GiveFriendsData& friendData : Gifts().Selected()) request.FriUids.push_back(friendData.Uid());
    AskLobbyInTurn(request);
}

void LobbyGiveFriendsHintPanel::LobbySelectGiveFriends::OnRefresh() {
    // Everybody listed here is chosen, so the rows use the plain look instead of marking each one.
    if (const auto friendData = Entry(Gifts().Selected())) Show(*friendData, Look::Free);
}
