#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/touch/ui_gesture.h"
#include "lobby/chat/events.h"
#include "lobby/chat/lobby_pub_chat_index.h"
#include "lobby/chat/talk_recorder.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"

namespace GameUI {
// Base of the chats' screens: the messages, the number of unread ones, and an input field.
class ChatPanel : public UIPanelBusinessBase {
protected:
    struct Look {
        const char *input = "InputMessage", *scroll = "ScrollView", *send = "SendBtn";
        const char *newKey = "Chat.UnreadMsg", *waitKey = "Chat.PlaceholderTime";
        int maxWidth = 60;   // letters that fit into the field, or half as many Chinese characters
    };

    explicit ChatPanel(const Look& look);

    void OnInit(UIPanel&) override;
    virtual int Count() const = 0;
    virtual ChatData* MessageAt(int index) const = 0;
    virtual Ref<UIListItemBusiness> NewRow() const = 0;
    virtual void SetRead() = 0;   // all messages
    // Marks messages as read in the next frame. The chat opens with its last tab first, and moves on to the
    // requested one before the player sees anything.
    void MarkReadWhenSeen() { marksReadWhenSeen_ = true; }
    void OnUpdate() override;
    virtual void OnClickSendMessage() = 0;
    virtual void OnValueChange(const std::string& text);
    virtual void OnFinish(const std::string&) {}
    virtual std::string Recipient() const { return ""; }   // the uid if the chat is with one player
    virtual float RowHeight(const ChatData& message, float text) const;

    float Width() const { return chatScroll->UiRect().Rect().w; }
    void ShowMessages() { chatList->SetCount(Count()); }
    void OnUnreadNum(int count);
    void ShowWait(int seconds);   // until the player may write again
    void ShowShare();             // puts the pending share into the input field
    std::string FittingText(const std::string& text) const;
    // Sends the text in the field with the pending share, and clears the field.
    void SendTypedText(EventWith<SendChatDataArgs> event, const std::string& recipient = "");

    // Puts messages back into the field that the lobby refused or a broken connection lost.
    template <class Request> void RestoreLostMessages() {
        Listen<&ChatPanel::OnLost<Request>>(LobbyEvent::LOBBY_LOGIN_Reconnect);
        Listen<&ChatPanel::OnRefused<Request>>(LobbyEvent::LOBBY_CHAT_REFUSED);
    }

    Ctl<UIInputField> chatInput;
    Ctl<UIScroll> chatScroll;
    Ctl<UIButton> sendButton;
    Ctl<UIButton> unreadMessageButton{this, "UnreadMsgTip", click<&ChatPanel::OnClickUnreadMsgTip>};

private:
    const Look look_;
    bool marksReadWhenSeen_ = false;
    Ctl<UIList> chatList{this, "ChatList"};
    Ctl<UIText> measureText{this, "tmpTxtGenerator"};   // invisible; measures texts
    Ctl<UIText> unreadMessageText{this, "UnreadNumberText"};

    template <class Request> void OnLost() { RestoreInput(LostRequests<Request>()); }

    template <class Request> void OnRefused(GameMsg::Message& message) {
        if (auto* const request = dynamic_cast<Request*>(&message))
            RestoreInput(std::vector<Ref<Request>>{request});
    }

    void RestoreInput(const auto& requests) {
        std::string text;
        for (const auto& request : requests) {
            if (request->Flag == ChatType::SHARE) continue;
            if constexpr (requires { request->TargetId; })
                if (*request->TargetId != Recipient()) continue;
            text += (text.empty() ? "" : " ") + *request->Content;
        }
        if (text.empty()) return;
        const std::string& newText = chatInput->Text();
        if (!newText.empty()) text += " " + newText;
        if (newText.empty() || FittingText(text) == text) chatInput->SetText(text);
    }

    Vector2 GetCellSizeByIndex(int index);
    void OnClickUnreadMsgTip();
};

// A chat that also records voice messages while the player holds a button.
class VoiceChatPanel : public ChatPanel {
protected:
    using ChatPanel::ChatPanel;
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    virtual void OnTalkDown() = 0;
    virtual void OnTalkDrag(const Gesture& gesture) = 0;
    virtual void OnTalkUp() = 0;
    void ShowTalk(QJTalkType state);
    void RefreshBannedBtn();

    Ctl<UIGesture> recordGesture{this, "RecordGesture"};
    Ctl<UIImage> recordGestureImage{this, "RecordGestureImage"};

private:
    using This = VoiceChatPanel;
    void OnBroadActive(bool voice);
    void OnMicroBtn();
    void OnKeyboardBtn() { Raise(LobbyEvent::LOBBY_REFRESH_BROADBTN_ACTIVE, false); }
    void OnBanned() { Raise(LobbyEvent::LOBBY_USER_BANNED); }
    void OnDown();
    void OnUp();

    Ctl<UIComponent> microphoneInput{this, "InputMicrophone"}, tip{this, "Tip"};
    Ctl<UIButton> bannedButton{this, "BannedBtn", click<&This::OnBanned>},
        microButton{this, "MicroBtn", click<&This::OnMicroBtn>},
        keyboardButton{this, "KeyboardBtn", click<&This::OnKeyboardBtn>};
    Ctl<UIText> recordGestureText{this, "RecordGestureText"}, microTipText{this, "MicroTipText"};
    Ctl<UIImage> warn{this, "Warn"}, cancel{this, "Cancel"}, ok{this, "OK"}, red{this, "Red"};
};
}   // namespace GameUI
