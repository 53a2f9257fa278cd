/*
 * Runs the frame around the lobby's chats: it picks the tab, shows its title and unread marks, and
 * decides where the back button leads. The selected tab lives in the chat model's CurChatTabType.
 * A click goes through OnTab into the model, and a change in the model comes back through
 * OnCurrent to the radio button. OnShow attaches the listeners and reads the caller's intent, and
 * OnBack later uses what was stored from it.
 */
#include "lobby/chat/screens/lobby_chat_panel.h"
#include "core/panels/ui_universe.h"
#include "core/ui/forms/ui_hotkey.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/public_chat.h"
#include "lobby/chat/voice_messages.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"
#include "lobby/records/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/runes/rune_share.h"
#include "lobby/shop/shop_items.h"

namespace GameUI {
// OnBack reads this flag too: while it is set, and no page name is stored, going back calls BackUI
// instead of opening the main panel.
static void SetRuneShare(bool open) { RuneShareMgr::Instance().IsRuneShareOpenPanel.SetValue(open); }

void LobbyChatPanel::OnInit(UIPanel& panel) {
    navigation_ = UINavigation::AddTo(panel, "User.Friends", bind<&This::OnBack>(this));
}

void LobbyChatPanel::OnStart() {
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::HotSell, false);
}

void LobbyChatPanel::OnShow() {
    Raise(LobbyEvent::LOBBY_REFRESH_BROADCAST_NUMBER);
    ChatModel& model = LobbyChatModel();
    // Tabs must be visible before one of them can be selected.
    TabOf(EChatTabType::Public).radio->SetActive(PublicChatDataMgr::Instance().CurChannelId() > 0);
    model.LegionChannel.AddListener(whileShown.bind<&This::OnTabAvailable<EChatTabType::Legion>>(this));
    model.TeamingRoomChannel.AddListener(whileShown.bind<&This::OnTabAvailable<EChatTabType::Room>>(this));
    QJFriendTalkMgr::Instance().BroadActive.AddListener(whileShown.bind<&This::OnBroadActive>(this));
    model.broadNumber.AddListener(whileShown.bind<&This::OnBroadNumber>(this));
    model.PublicUnreadNum.AddListener(whileShown.bind<&This::OnUnread<EChatTabType::Public>>(this));
    model.AllFriendUnreadNum.AddListener(whileShown.bind<&This::OnUnread<EChatTabType::Friend>>(this));
    model.LegionUnreadNum.AddListener(whileShown.bind<&This::OnUnread<EChatTabType::Legion>>(this));
    model.RoomUnreadNum.AddListener(whileShown.bind<&This::OnUnread<EChatTabType::Room>>(this));
    model.PublicChannelId.AddListener(whileShown.bind<&This::OnChannel>(this));
    Listen<&This::OnShareBattleResult>(LobbyEvent::LOBBY_SHARE_PUBCHAT);

    // When a page above has closed, the origin, the page below and the tab stored earlier stay in
    // force.
    const bool isNewlyOpened = !Proxy()->Context()->GetIntent().Empty();   // else a page above it has closed
    if (isNewlyOpened) {
        openFromType_ = GetIntentValue(chatOpenedFrom);
        fromPage_ = GetIntentValue(pageBelowChat);
        model.SetCurChatTabType(GetIntentValue(chatTab));
    }
    // Comes after the intent is read, so a requested tab that is hidden is replaced as well.
    if (!TabOf(model.CurChatTabType.Value()).radio->Active())
        model.SetCurChatTabType(EChatTabType::WorldChannel);   // the last chat has closed
    // Attached only now, because OnCurrent refuses a hidden tab with an error.
    model.CurChatTabType.AddListener(whileShown.bind<&This::OnCurrent>(this));
    // Stays last: OnTab writes the same flag, so a tab selected after this line would overwrite
    // the caller's value.
    if (isNewlyOpened) SetRuneShare(GetIntentValue(sharesRunePage));
}

// A share isn't kept for the next time.
void LobbyChatPanel::OnHide() { ChatManager::Instance().ClearTypeAhead(); }

// ---- Tabs

void LobbyChatPanel::OnCurrent(EChatTabType type) {
    UIRadio& radio = *TabOf(type).radio;
    if (!radio.Active()) return GameLogging::Error("Can't select chat tab {0}: it isn't shown", int(type));
    // OnTab writes the model, which leads back here; leaving a radio alone that is already
    // selected ends the circle.
    if (tab->SelectedRadio() != &radio) tab->SelectRadio(radio);
}

void LobbyChatPanel::OnTab(UIRadio& radio) {
    // Radios are matched by address, and one that isn't in tabs_ changes nothing.
    for (const TabInfo& info : tabs_) {
        if (info.radio.get() != &radio) continue;
        LobbyChatModel().SetCurChatTabType(info.type);
        ShowTitle(info);
        SetRuneShare(info.type == EChatTabType::Friend);
        broadButton->SetActive(info.type != EChatTabType::WorldChannel);
        BroadcastWorldChannelMgr::Instance().EType = int(info.type);
    }
}

void LobbyChatPanel::ShowTitle(const TabInfo& info) {
    if (navigation_)
        navigation_->SetTitle(
            info.titleKey ? LocalText(info.titleKey)
                          : LobbyChannelHelper::GetChannelName(LobbyChatModel().PublicChannelId.Value()));
}

void LobbyChatPanel::OnChannel() {
    if (LobbyChatModel().CurChatTabType.Value() == EChatTabType::Public)
        ShowTitle(TabOf(EChatTabType::Public));
}

// Counts of 0 or less give no text and no red point, 1 to 99 show the number, and from 100 on the
// text is "...".
template <EChatTabType type> void LobbyChatPanel::OnUnread(int count) {
    TabOf(type).unreadNumText->SetText(count < 1 ? "" : count >= 100 ? "..." : std::to_string(count));
    TabOf(type).redPointImage->SetActive(count > 0);
}

template <EChatTabType type> void LobbyChatPanel::OnTabAvailable(bool isAvailable) {
    TabOf(type).radio->SetActive(isAvailable);
    // What the player is typing isn't meant for the next tab.
    if (!isAvailable && LobbyChatModel().CurChatTabType.Value() == type)
        UIKeyboard::Instance().IgnoreTyping();
}

// ---- Broadcasts

void LobbyChatPanel::OnBroadNumber(int number) {
    // A single broadcast shows no number: 1 hides the text, 2 shows it.
    broadNumberText->SetText(std::to_string(number));
    broadNumberText->SetActive(number > 1);
}

void LobbyChatPanel::OnBroadActive(bool voice) {
    broadButton->SetActive(!voice && LobbyChatModel().CurChatTabType.Value() != EChatTabType::WorldChannel);
}

void LobbyChatPanel::OnBroadBtnClick() {
    SetRuneShare(false);
    Raise(LobbyEvent::LOBBY_BroadBtnClick);
}

void LobbyChatPanel::OnShareBattleResult() { Core()->UI().Show("LobbyDetailsPanel_Other"); }

// A stored page name wins and is used up by the exchange, so a second press takes the normal way
// below.
void LobbyChatPanel::OnBack() {
    // If the chat was already open before that page, the page is no longer below it.
    if (const std::string page = std::exchange(fromPage_, ""); !page.empty())
        return Core()->UI().BackPage(page);
    // The comparison relies on the order of eChatOpenFromType: a value added after RankRoom also
    // leads to BackUI.
    if (openFromType_ > eChatOpenFromType::RankRoom ||
        RuneShareMgr::Instance().IsRuneShareOpenPanel.Value() || MobaRoom::RoomMgr::Instance().CurRoom())
        return BackUI();
    Core()->UI().Show("LobbyMainNewPanel");
}
}   // namespace GameUI
