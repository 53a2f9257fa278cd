#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/chat/chat_bar.h"
#include "lobby/chat/lobby_pub_chat_index.h"

struct Content;

namespace GameUI {
// What was said to everybody, with a line to speak oneself, which costs an item.
class LobbyWorldChannelPanel final : public UIPanelBusinessBase {
    using This = LobbyWorldChannelPanel;
    class LobbyWorldChannelIndex final : public UIListItemBusiness {
    public:
        explicit LobbyWorldChannelIndex(const LobbyWorldChannelPanel& panel) : panel_(panel) {}

    private:
        Ctl<UIChatBar> self{this, "self"}, other{this, "other"};
        Ctl<UIText> broadTypeNameRight{this, "Text_BroadTypeNameRight"},
            broadTypeNameLeft{this, "Text_BroadTypeNameLeft"};
        Ctl<UIImage> imgBroad{this, "BroadImg"}, imgLeftChatBg{this, "imgLeftChatBg"},
            imgRightChatBg{this, "imgRightChatBg"};
        Ctl<UIButton> buttonHead{this, "ButtonHead", click<&LobbyWorldChannelIndex::OnHead>};
        void OnRefresh() override;
        void OnHead();
        Ref<Content> Said() const;
        const LobbyWorldChannelPanel& panel_;
    };
    Ctl<UIScroll> chatScroll{this, "ScrollView"};
    Ctl<UIList> chatView{this, "ChatList", rows<LobbyWorldChannelIndex>};
    Ctl<UIInputField> inputField{this, "InputMessage"};
    Ctl<UIText> txtBroadcastNumber{this, "TxtNumber"};   // how often he can speak
    Ctl<UIButton> sendBtn{this, "ButtonSendMessage", click<&This::OnSend>};

    void OnInit(UIPanel&) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnValueChange(const std::string& text);
    void OnSend();
    void Send();
    void ShowNumber();
    void ShowAll();
    void OnPlayers();

    static constexpr int widest = 40;   // letters, or half as many ideographs
    Subscriptions whileStarted_;
};
}   // namespace GameUI
