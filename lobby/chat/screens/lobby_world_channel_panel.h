#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/chat/chat_bar.h"
#include "lobby/chat/lobby_pub_chat_index.h"

struct Content;

namespace GameUI {
// Shows messages to everybody, and an input field for them. Each message costs an item.
class LobbyWorldChannelPanel final : public UIPanelBusinessBase {
    using This = LobbyWorldChannelPanel;

    class LobbyWorldChannelIndex final : public UIListItemBusiness {
    public:
        explicit LobbyWorldChannelIndex(const LobbyWorldChannelPanel& panel) : panel_(panel) {}

    private:
        // Controls of a row that only this screen uses.
        struct Bar : ControlOwner {
            Bar(const char* type, const char* back)
                : broadTypeNameText{this, type}, chatBgImage{this, back} {}
            void Init(UIChatBar& bar) { BindControls(bar); }
            Ctl<UIText> broadTypeNameText;   // the kind of sender, if it isn't a player
            Ctl<UIImage> chatBgImage;
        };

        Ctl<UIChatBar> self{this, "self"}, other{this, "other"};
        Bar right_{"Text_BroadTypeNameRight", "imgRightChatBg"},
            left_{"Text_BroadTypeNameLeft", "imgLeftChatBg"};
        Ctl<UIImage> broadImage{this, "BroadImg"};
        void OnInit() override;
        void OnRefresh() override;
        void OnHead();
        Ref<Content> ShownContent() const;
        const LobbyWorldChannelPanel& panel_;
    };

    Ctl<UIScroll> chatScroll{this, "ScrollView"};
    Ctl<UIList> chatList{this, "ChatList", rows<LobbyWorldChannelIndex>};
    Ctl<UIInputField> inputField{this, "InputMessage"};
    Ctl<UIText> broadcastNumberText{this, "TxtNumber"};   // how many messages the player can send
    Ctl<UIButton> sendButton{this, "ButtonSendMessage", click<&This::OnSend>};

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

    static constexpr int maxWidth = 40;   // letters, or half as many Chinese characters
    Subscriptions whileStarted_;
    int hornCount_ = 0;
};
}   // namespace GameUI
