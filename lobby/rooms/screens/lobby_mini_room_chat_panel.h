#pragma once
#include "core/panels/panel.h"
#include "lobby/chat/chat_data.h"

namespace GameUI {
// The latest message in the room, and buttons for the room's chat, the chat with friends, and ready-made
// phrases.
class LobbyMiniRoomChatPanel final : public UIPanelBusinessBase {
    using This = LobbyMiniRoomChatPanel;
    Ctl<UIText> channelNameText{this, "ChannelName"}, chatContentText{this, "ChatContent"},
        friendUnreadText{this, "TextFriendUnread"}, speedyText{this, "SpeedyText"};
    Ctl<UIButton> friendButton{this, "ButtonFriend", click<&This::OpenFriendPanel>},
        chatButton{this, "ButtonChat", click<&This::OpenRoomChatPanel>},
        speedyButton{this, "ButtonSpeedy", click<&This::OnButtonSpeedyClick>};
    Ctl<UIImage> markImage{this, "MarkImg"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnRoomChatRefresh(const ChatData& message);
    void OnRefreshFriendMessageSum();
    void SetRoomChatPlaceholder(int seconds);   // until the player may write again
    void OpenChatPanel(EChatTabType tab);
    void OpenRoomChatPanel() { OpenChatPanel(EChatTabType::Room); }
    void OpenFriendPanel() { OpenChatPanel(EChatTabType::Friend); }
    void OnButtonSpeedyClick();
};
}   // namespace GameUI
