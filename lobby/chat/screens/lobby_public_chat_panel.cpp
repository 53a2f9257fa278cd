/*
 * Shows the public channel's messages and, in a second panel, the list of channels to change to.
 * Opening the list hands the waiting share over in the intent, and LobbyMoreChannelPanel::BackUI
 * puts it back, whether the player chose a channel or just went back. The unread count and the
 * scroll position together decide whether the unread button shows. The channel list grows by
 * pages: refreshing its last row asks for more.
 */
#include "lobby/chat/screens/lobby_public_chat_panel.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/signal_colors.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/public_chat.h"
#include "lobby/common/top_bar.h"
#include "lobby/items/prop_status.h"
#include "net/ask_lobby.h"

namespace GameUI {
static PublicChatDataMgr& PublicChats() { return PublicChatDataMgr::Instance(); }

int LobbyPublicChatPanel::Count() const { return PublicChats().GetCurPubChatCount(); }

ChatData* LobbyPublicChatPanel::MessageAt(int index) const {
    return PublicChats().GetPubChatDataByIndex(index);
}

Ref<UIListItemBusiness> LobbyPublicChatPanel::NewRow() const {
    return make<LobbyPubChatIndex>(ChannelType::Public, Width());
}

void LobbyPublicChatPanel::SetRead() { PublicChats().ClearPublicUnreadNum(); }

void LobbyPublicChatPanel::OnStart() {
    // Added in OnStart, since it isn't tied to whileShown; adding it at each OnShow would pile up
    // handlers.
    chatScroll->OnValueChanged.Add(bind<&This::ShowUnreadBtn>(this));
    ShowSub("LobbyNearbyPlayerPanel", "FriendList");
}

void LobbyPublicChatPanel::OnShow() {
    MarkReadWhenSeen();
    LobbyChatModel().PublicChannelId.AddListener(whileShown.bind<&This::OnChannel>(this));
    LobbyChatModel().PublicUnreadNum.AddListener(whileShown.bind<&This::OnUnread>(this));
    LobbyChatModel().PubChatCD.AddListener(whileShown.bind<&This::ShowWait>(this));
    Listen<&This::OnMessage>(LobbyEvent::LOBBY_CHAT_REFRESH);
    RestoreLostMessages<GameMsg::ChatPubChannelChatRequest>();
    Listen<&This::RefreshBannedBtn>(LobbyEvent::DELETE_BANNED_BANWAR);
    // The event reports only later changes, so the present state is fetched here.
    RefreshBannedBtn();
    // Counts the view as being at the newest message, so OnMessage marks new ones as read until
    // this changes.
    chatScroll->IsScrollBottom = true;
    ShowShare();
}

void LobbyPublicChatPanel::OnHide() {
    ShowWait(0);
    unreadMessageButton->SetActive(false);
}

void LobbyPublicChatPanel::OnMessage() {
    if (chatScroll->IsScrollBottom) SetRead();
    ShowMessages();
}

void LobbyPublicChatPanel::OnChannel(int channelId) {
    // With a negative ID a channel is requested first, and the messages are shown when another ID
    // arrives here.
    if (channelId < 0)
        Raise(LobbyEvent::LOBBY_PublicChatBusiness_DoQuicklyEnterPubChannel);
    else
        ShowMessages();
}

void LobbyPublicChatPanel::OnUnread(int count) {
    OnUnreadNum(count);
    ShowUnreadBtn();
}

// The button for unread messages is hidden while the newest ones are in view.
void LobbyPublicChatPanel::ShowUnreadBtn() {
    // With 3 unread messages the button shows at a scroll value of 0.5 and is hidden at 0.99.
    constexpr float bottomScrollValue = 0.98f;
    unreadMessageButton->SetActive(LobbyChatModel().PublicUnreadNum.Value() > 0 &&
                                   chatScroll->ScrollValue().y < bottomScrollValue);
}

// The first check that fails ends the attempt: level 4 is refused and 5 passes, then the cool-down
// must have run out, and an empty input drops the waiting share instead of sending.
void LobbyPublicChatPanel::OnClickSendMessage() {
    constexpr int minLevel = 5;
    if (UserInfoManager::Instance().Level.Value() < minLevel) {
        Window::Hint("Share.Level.Not.Enough.Chat");
        return Core()->UI().Hide("LobbyShareRoomPanel");
    }
    if (LobbyChatModel().PubChatCD.Value() > 0) return Window::Hint("Chat.TalkToQuick");
    if (chatInput->Text().empty()) return ChatManager::Instance().ClearTypeAhead();
    SendTypedText(LobbyEvent::LOBBY_PUBCHAT_SEND);
}

void LobbyPublicChatPanel::RefreshBannedBtn() {
    bannedButton->SetActive(PropStatusManager::Instance().IsBanned());
}

void LobbyPublicChatPanel::OnBannedClick() { Raise(LobbyEvent::LOBBY_USER_BANNED); }

// The chat drops its share when it closes, and gets it back from the list.
void LobbyPublicChatPanel::OnClickMoreChannel() {
    Core()->UI().Show("LobbyMoreChannelPanel", {waitingShare = ChatManager::Instance().typeAhead});
}

// ---- All channels

void LobbyMoreChannelPanel::OnInit(UIPanel& panel) {
    UINavigation::AddTo(panel, "Friend.PublicChat", bind<&LobbyMoreChannelPanel::BackUI>(this));
}

void LobbyMoreChannelPanel::OnShow() {
    // Listening starts before the request, so an answer raised at once isn't missed.
    Listen<&LobbyMoreChannelPanel::OnChannels>(LobbyEvent::LOBBY_CHATCHANNEL_REFRESH);
    Raise(LobbyEvent::LOBBY_PublicChatBusiness_RefreshChannelsList);
}

void LobbyMoreChannelPanel::BackUI() {
    // Restored before the panel closes, so the chat finds the share when it is shown again.
    ChatManager::Instance().SetTypeAhead(GetIntentValue(waitingShare));
    UIPanelBusinessBase::BackUI();
}

void LobbyMoreChannelPanel::OnChannels() { channelList->SetCount(PublicChats().GetChannelsCount()); }

void LobbyMoreChannelPanel::Row::OnRefresh() {
    const ChannelInfo* const channel = PublicChats().GetChannelInfoByIndex(Index());
    Item()->SetActive(channel);
    if (!channel) return;
    const ChannelNameData& names = ChannelNameMgr::Instance().GetChannelNameData();
    // A count equal to a limit belongs to the fuller group: with NumFew 50 and NumMuch 100, 49
    // users are few, 50 and 99 are much, and 100 is full.
    const auto& [key, color] = channel->userNum < names.NumFew ? std::pair("Chat.NumFew", wellColor)
                               : channel->userNum < names.NumMuch
                                   ? std::pair("Chat.NumMuch", Color{1, 50 / 255.f, 1, 1})
                                   : std::pair("Chat.NumFull", amissColor);
    hereImage->SetActive(channel->channelId == PublicChats().CurChannelId());
    nameText->SetText(LobbyChannelHelper::GetChannelName(channel->channelId));
    stateText->SetText(LocalText(key));
    nameText->SetColor(color);
    stateText->SetColor(color);
    // With 20 channels loaded, the row with index 19 triggers this.
    if (Index() + 1 == PublicChats().GetChannelsCount())
        Raise(LobbyEvent::LOBBY_PublicChatBusiness_OnEndDragRefresh);   // requests the next page
}

void LobbyMoreChannelPanel::Row::EnterPubChannel() {
    const ChannelInfo* const channel = PublicChats().GetChannelInfoByIndex(Index());
    if (!channel) return;
    // Choosing the current channel sends no request; either way the panel then goes back.
    if (channel->channelId != PublicChats().CurChannelId())
        AskLobbyInTurn<&GameMsg::ChatEnterPubChannelRequest::ChannelId>(channel->channelId);
    panel.BackUI();
}
}   // namespace GameUI
