#pragma once
#include "lobby/chat/screens/chat_panel.h"

// What the player was about to share when they opened the list of channels. It is meant for the channel that
// they choose there, and not for any other chat.
inline constexpr PanelValue<std::string> waitingShare{"WaitingShare"};

namespace GameUI {
// The chat's tab for the public channel.
class LobbyPublicChatPanel final : public ChatPanel {
    using This = LobbyPublicChatPanel;
    Ctl<UIButton> bannedButton{this, "BannedBtn", click<&This::OnBannedClick>},
        moreChannelButton{this, "MoreChannelBtn", click<&This::OnClickMoreChannel>};

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    int Count() const override;
    ChatData* MessageAt(int index) const override;
    Ref<UIListItemBusiness> NewRow() const override;
    void SetRead() override;
    void OnClickSendMessage() override;

    void OnChannel(int channelId);
    void OnUnread(int count);
    void OnMessage();
    void ShowUnreadBtn();
    void RefreshBannedBtn();
    void OnBannedClick();
    void OnClickMoreChannel();

public:
    LobbyPublicChatPanel() : ChatPanel({.newKey = "Friend.unreadMsg", .maxWidth = 120}) {}
};

// All public channels, and how full they are.
class LobbyMoreChannelPanel final : public UIPanelBusinessBase {
    class Row final : public PanelRow<LobbyMoreChannelPanel> {
    public:
        using PanelRow::PanelRow;

    private:
        Ctl<UIButton> channelButton{this, "ButtonChannel", click<&Row::EnterPubChannel>};
        Ctl<UIText> nameText{this, "Text_Name"}, stateText{this, "Text_State"};
        Ctl<UIImage> hereImage{this, "Here"};   // marks the player's current channel
        void OnRefresh() override;
        void EnterPubChannel();
    };

    Ctl<UIList> channelList{this, "ChannelList", rows<Row>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void BackUI() override;
    void OnChannels();
};
}   // namespace GameUI
