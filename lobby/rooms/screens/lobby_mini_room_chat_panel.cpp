/*
 * Keeps a small chat bar in a room up to date: the latest room message, the number of unread
 * messages from friends, and the wait until the player may write again. OnShow fills in the
 * current values and then registers the same three methods as listeners, so the first fill and
 * later updates share one path. Clicks open the chat's screen or are passed on as events.
 */
#include "lobby/rooms/screens/lobby_mini_room_chat_panel.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/private_chat.h"
#include "lobby/friends/events.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/rooms/events.h"

namespace GameUI {
// Where the chat's screen is opened from.
static eChatOpenFromType OpenFrom(eChatChannelType channel) {
    switch (channel) {
    case eChatChannelType::CustomRoom:
    case eChatChannelType::CustomSingle: return eChatOpenFromType::CustomRoom;
    case eChatChannelType::Match5V5Room:
    case eChatChannelType::MatchAI5V5Room:
    case eChatChannelType::MatchSingle: return eChatOpenFromType::MatchRoom;
    case eChatChannelType::RankRoom: return eChatOpenFromType::RankRoom;
    default: return eChatOpenFromType::Public;
    }
}

void LobbyMiniRoomChatPanel::OnInit(UIPanel&) {
    channelNameText->SetText(LocalText("Chat.RoomChannel"));
    friendButton->SetActive(false);
}

void LobbyMiniRoomChatPanel::OnShow() {
    OnRefreshFriendMessageSum();
    const ChatManager& chats = ChatManager::Instance();
    // With no messages yet the index is -1, and the null result expected for it clears the text
    // left from an earlier show.
    const ChatData* const latest = chats.GetRoomMessageByIndex(chats.GetRoomMessageCount() - 1);
    if (latest)
        OnRoomChatRefresh(*latest);
    else
        chatContentText->SetText("");
    SetRoomChatPlaceholder(chats.TeamingRoomChannel() ? chats.TeamingRoomChannel()->GetChatCD() : 0);
    Listen<&This::OnRoomChatRefresh>(LobbyEvent::LOBBY_ROOMCHAT_REFRESH);
    Listen<&This::OnRefreshFriendMessageSum>(LobbyEvent::FRIEND_CHATPRIVATE);
    Listen<&This::SetRoomChatPlaceholder>(LobbyEvent::LOBBY_ROOM_CHAT_PLACEHOLDER_UPDATE);
}

void LobbyMiniRoomChatPanel::OnRoomChatRefresh(const ChatData& message) {
    chatContentText->SetText(LocalText("Chat.Line", message.name, message.ShowText()));
}

void LobbyMiniRoomChatPanel::OnRefreshFriendMessageSum() {
    const int unread = PrivateChatDataMgr::Instance().GetFriendMessageSum();
    friendButton->SetActive(unread > 0);
    if (unread > 0) friendUnreadText->SetText(LocalText("Chat.RoomUnreadFriend", unread));
}

// The seconds aren't counted down here; the number changes when the event brings a new value. Zero
// restores the button's normal look and name.
void LobbyMiniRoomChatPanel::SetRoomChatPlaceholder(int seconds) {
    UITools::SetButtonGray(speedyButton.get(), seconds > 0);
    UITools::SetGray(*markImage, seconds > 0);
    speedyText->SetText(seconds > 0 ? std::to_string(seconds) : LocalText("RoomSpeedyButtonName"));
}

// The origin is taken from the room's channel for the friends' tab too, so it depends on the kind
// of room and not on the button.
void LobbyMiniRoomChatPanel::OpenChatPanel(EChatTabType tab) {
    ChatTools::Open(*Core(), tab, OpenFrom(ChatManager::Instance().GetRoomChannelType()));
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
}

void LobbyMiniRoomChatPanel::OnButtonSpeedyClick() { Raise(LobbyEvent::REFRESH_ROOM_SPEEDY_VIEW); }
}   // namespace GameUI
