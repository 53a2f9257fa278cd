#pragma once
#include "lobby/chat/screens/chat_panel.h"

namespace GameUI {
// The chat's tab for friends: a list of them, and the messages of the selected one.
class LobbyFriendPanel final : public VoiceChatPanel {
    using This = LobbyFriendPanel;
    Ctl<UIComponent> screenBg{this, "ScreenBG"};   // covers the chat while it scrolls to the newest line
    Ctl<UIButton> hintButton{this, "HintBtn", click<&This::OnHint>};   // shown while nobody is selected
    Ctl<UIText> silentText{this, "Silent"};                            // shown when there are no messages

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    int Count() const override;
    ChatData* MessageAt(int index) const override;
    Ref<UIListItemBusiness> NewRow() const override;
    void SetRead() override;
    std::string Recipient() const override;
    void OnClickSendMessage() override;
    void OnTalkDown() override;
    void OnTalkDrag(const Gesture& gesture) override;
    void OnTalkUp() override;

    void OnSelected(const std::string& uid, const std::string& last);
    void OnRefresh() { ShowMessages(); }
    void OnHint();
    void ScrollToNewest();   // once all messages are in place
    void OnMessagesPlaced();

    Ref<ITimer> timer_;

public:
    LobbyFriendPanel() : VoiceChatPanel({.send = "ButtonSendMessage", .newKey = "Friend.unreadMsg"}) {}
};
}   // namespace GameUI
