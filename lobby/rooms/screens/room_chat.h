/*
 * Declares the room's chat as one base panel with two screens on top, and the ready-made phrases
 * that two panels offer. A phrase panel owns a SpeedyPhrases, which fills its list; each row reads
 * its text from there by index and hands a tapped phrase back to the panel's SendSpeedyChat. The
 * panel then decides how to send it and how to close the phrases.
 */
#pragma once
#include "lobby/chat/phrases.h"
#include "lobby/chat/screens/chat_panel.h"

namespace GameUI {
// The chat of a room's members. Two screens use it, each with its own names.
class RoomChatPanel : public ChatPanel {
protected:
    using ChatPanel::ChatPanel;
    void OnShow() override;
    // An unsent draft isn't kept when the panel closes.
    void OnHide() override { chatInput->SetText(""); }
    int Count() const override;
    ChatData* MessageAt(int index) const override;
    Ref<UIListItemBusiness> NewRow() const override;
    void SetRead() override;
    void OnClickSendMessage() override;

private:
    void OnRoomChatRefresh();
};

// The room's page in the chat, with players to invite beside it.
class LobbyRoomChatPanel final : public RoomChatPanel {
public:
    LobbyRoomChatPanel() : RoomChatPanel(Look()) {}

private:
    void OnShow() override;
    void OnHide() override;
    void RefreshBannedBtn();
    void OnBannedBtnClick();
    void OnShareBattleResultCallback();
    Ctl<UIButton> bannedButton{this, "BannedBtn", click<&LobbyRoomChatPanel::OnBannedBtnClick>};
    Weak<UIUniverse> curChatList_;
};

// Ready-made phrases, each sent with a tap.
class SpeedyPhrases {
public:
    void Show(UIList& list, SpeedyType type);   // shows nothing if there are no phrases of that kind
    std::string At(int index) const;

private:
    // Points to the list that SpeedyChatDataMgr handed out, which has to outlive this object. Null
    // before the first Show and when there are no phrases of the kind, and At then returns an
    // empty text.
    const std::vector<SpeedyChatData>* phrases_ = nullptr;
};

// Works with a Panel that has a public member phrases and a public SendSpeedyChat, which is why
// both panels below expose them.
template <class Panel> class SpeedyListUIListItemBusiness final : public UIListItemBusiness {
    using This = SpeedyListUIListItemBusiness;
    Ctl<UIText> speedText{this, "SpeedText"};
    Ctl<UIButton> sendButton{this, "SendBtn", click<&This::OnSendBtnClick>};

public:
    explicit SpeedyListUIListItemBusiness(Panel& panel) : panel_(panel) {}
    void OnRefresh() override { speedText->SetText(panel_.phrases.At(Index())); }
    // Looks the phrase up again by index instead of reading the label, so it sends what the list
    // holds at the time of the tap.
    void OnSendBtnClick() { panel_.SendSpeedyChat(panel_.phrases.At(Index())); }

private:
    // Not owned; the row must not outlive its panel.
    Panel& panel_;
};

// The ready-made phrases beside a room's seats.
class LobbyRoomSpeedyChatPanel final : public UIPanelBusinessBase {
    Ctl<UIComponent> viewPanel{this, "ViewPanel"};
    Ctl<UIList> speedyList{this, "SpeedyList", rows<SpeedyListUIListItemBusiness<LobbyRoomSpeedyChatPanel>>};

    void OnShow() override;
    void OnHide() override { viewPanel->SetActive(false); }
    void OnSpeedyChatView();

public:
    void SendSpeedyChat(const std::string& phrase);
    SpeedyPhrases phrases;
};

// The chat in the room for two.
class LobbyDetachedRoomChatPanel final : public RoomChatPanel {
    using This = LobbyDetachedRoomChatPanel;
    Ctl<UIText> titleText{this, "TitleText"}, descText{this, "DesText"};
    // SpeedyBtn toggles the phrases and reloads them each time, while SpeedyCloseBtn only hides
    // them.
    Ctl<UIButton> speedyButton{this, "SpeedyBtn", click<&This::OnSpeedyBtnClick>},
        microphoneButton{this, "MicrophoneBtn", click<&This::OnMicrophoneBtnClick>},
        voiceButton{this, "VoiceBtn", click<&This::OnVoiceBtnClick>},
        speedyCloseButton{this, "SpeedyCloseBtn", click<&This::OnSpeedyCloseBtnClick>};
    Ctl<UIComponent> speedyArea{this, "SpeedyArea"};
    Ctl<UIList> speedyList{this, "SpeedyList",
                           rows<SpeedyListUIListItemBusiness<LobbyDetachedRoomChatPanel>>};

    void OnShow() override;
    Ref<UIListItemBusiness> NewRow() const override;
    // Swaps the send button and the voice buttons while the text is being edited.
    void OnValueChange(const std::string&) override { SetButtonsActive(); }
    void OnFinish(const std::string& text) override;
    void SetButtonsActive();
    void RefreshTitleText(const EventArg& change);
    void RefreshVoipState();
    void OnSpeedyBtnClick();
    void OnSpeedyCloseBtnClick() { speedyArea->SetActive(false); }
    void OnMicrophoneBtnClick();
    void OnVoiceBtnClick();

public:
    LobbyDetachedRoomChatPanel()
        : RoomChatPanel({.input = "InputFiled", .scroll = "ChatScroll", .waitKey = "Chat.HolderTime"}) {}

    void SendSpeedyChat(const std::string& phrase);
    SpeedyPhrases phrases;
};
}   // namespace GameUI
