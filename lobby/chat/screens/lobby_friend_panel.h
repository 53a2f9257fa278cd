#pragma once
#include "lobby/chat/screens/chat_panel.h"

namespace GameUI {
// The friends' page of the chat: all of them, and what was said with the chosen one.
class LobbyFriendPanel final : public VoiceChatPanel {
    using This = LobbyFriendPanel;
    Ctl<UIComponent> screenBG{this, "ScreenBG"};   // lies over the chat until it stands at its newest line
    Ctl<UIButton> hintBtn{this, "HintBtn", click<&This::OnHint>};   // while nobody is chosen
    Ctl<UIText> silent{this, "Silent"};                             // in place of messages

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    int Count() const override;
    ChatData* MessageAt(int index) const override;
    Ref<UIListItemBusiness> NewRow() const override;
    void SetRead() override;
    std::string WritesTo() const override;
    void OnClickSendMessage() override;
    void OnTalkDown() override;
    void OnTalkDrag(const Gesture& gesture) override;
    void OnTalkUp() override;

    void OnSelected(const std::string& uid, const std::string&);
    void OnRefresh(bool, bool) { ShowMessages(); }
    void OnHint();
    void ToNewest();   // once all has its place
    void AtNewest();

    Ref<ITimer> timer_;

public:
    LobbyFriendPanel() : VoiceChatPanel({.send = "ButtonSendMessage", .newKey = "Friend.unreadMsg"}) {}
};
}   // namespace GameUI
