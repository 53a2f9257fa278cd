#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "net/message_args.h"
#include <deque>

namespace GameUI {
// The chat of a room's players while they choose their heroes. The latest messages appear beside the senders'
// seats; a view with all of them can be opened.
class LobbyArenaSelectHeroChatPanel final : public UIPanelBusinessBase {
    // Stays beside a seat until its animation ends.
    struct SeatTalk : Object, ControlOwner {
        explicit SeatTalk(UIContainer& container);
        void Show();
        void Hide() { container_->SetActive(false); }

    private:
        void OnStage(UAComponent&, UAComponent::EPlayStage stage);
        Ref<UIContainer> container_;
    };

    struct UIUserTalk final : SeatTalk {   // a message
        Ctl<UIText> text{this, "txtContent"};
        explicit UIUserTalk(UIContainer& container) : SeatTalk(container) { BindControls(container); }
    };

    struct UIHeroTalk final : SeatTalk {   // a hero, with the sender's record
        Ctl<UIText> heroTalkText{this, "txtTip"}, winRateText{this, "txtRate"},
            battleTimesText{this, "txtTimes"};
        explicit UIHeroTalk(UIContainer& container) : SeatTalk(container) { BindControls(container); }
    };

    struct HistoryListItemBusiness final : PanelRow<LobbyArenaSelectHeroChatPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIText> contentText{this, "txtContent"};
    };

    struct QuickListItemBusiness final : PanelRow<LobbyArenaSelectHeroChatPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSay();
        Ctl<UIText> contentText{this, "txtContent"};
        Ctl<UIButton> sayButton{this, "SayBtn", click<&QuickListItemBusiness::OnSay>};
    };

    // A message about a hero: the sender has it, or would like to have it.
    struct Talk {
        bool claimsHero = false;
        int heroId = 0, talkId = 0, winRate = 0, battleTimes = 0;
        std::string Words() const;
    };

    using This = LobbyArenaSelectHeroChatPanel;
    Ctl<UIComponent> view{this, "View"}, chatView{this, "comChatView"};
    Ctl<UIScroll> chatHistory{this, "scrollChatHistory"};
    Ctl<UIList> chatHistoryList{this, "lstChatHistory", rows<HistoryListItemBusiness>},
        chatFastList{this, "lstChatFast", rows<QuickListItemBusiness>};
    Ctl<UIInputField> chatInputField{this, "ChatInputField"};
    Ctl<UIButton> sendButton{this, "SendBtn", click<&This::OnSend>},
        hideChatButton{this, "HideChatBtn", click<&This::CloseView>},
        showChatButton{this, "ShowChatBtn", click<&This::OnShowChat>},
        bannedButton{this, "BannedBtn", click<&This::OnBanned>},
        voiceButton{this, "btnVoice", click<&This::OnVoice>},
        microphoneButton{this, "btnMicphone", click<&This::OnMicrophone>};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

    void OnSend();
    void OnShowChat();
    void OnBanned();
    void OnVoice();
    void OnMicrophone();
    void OpenView();
    void CloseView();
    void EnableKeys(bool enable);
    void HideContent() { view->SetActive(false); }
    void ShowContent() { view->SetActive(true); }
    void OnTyped(const std::string& text) { sendButton->SetActive(!text.empty()); }
    void SetInput(const std::string& hint, const std::string& text);
    void RefreshBanned();
    void RefreshVoice();

    bool SendChatMessage(const std::string& text);   // false if it wasn't sent
    void OnHeroTalk(const RoomHeroTalkArgs& talk);
    void OnResultCode(const ResultCodeArgs& result);
    void OnRoomChat(const RoomChatArgs& chat) { AddLine(chat.summerId, chat.chatString); }
    void OnWantBP(const std::string& text);
    void OnReconnect() { unconfirmedLines_.clear(); }   // their responses are lost
    void OnHeroBattle(int slot);

    void AddLine(const std::string& speaker, const std::string& text);
    void ShowHeroTalk(const std::string& speaker, const Talk& talk);
    void ShowUserTalk(const std::string& speaker, const std::string& text);
    static std::optional<Talk> ReadTalk(const std::string& text);   // none if it is an ordinary message
    static int SlotOf(const std::string& speaker);   // the slot beside the sender's seat; -1 if there is none
    std::string LastLine() const;                    // the field's own hint if there are no messages
    static std::string WithSpeaker(const RoomChatArgs& line);   // empty if the sender isn't known

    std::vector<Ref<UIUserTalk>> chatBubbles_;
    std::vector<Ref<UIHeroTalk>> heroTalks_;
    std::vector<RoomChatArgs> roomChats_;
    std::vector<std::string> quickTexts_;
    std::string placeholder_;          // the field's own hint
    std::string currentInputString_;   // typed, but not sent, while the view was open
    std::deque<std::string> unconfirmedLines_;
};
}   // namespace GameUI
