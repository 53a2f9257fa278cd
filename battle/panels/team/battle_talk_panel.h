#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/chat/chat_channel.h"

// Lets the player write to the team or to everybody, send quick phrases, and read the log of the battle.
class BattleTalkPanel final : public GameUI::UIPanelBusinessBase {
    using This = BattleTalkPanel;
    template <class T> using Ctl = GameUI::Ctl<T>;
    using Button = Ctl<GameUI::UIButton>;
    template <auto Method> static constexpr auto click = GameUI::click<Method>;

    // One of the player's quick phrases.
    class TalkItemBusiness final : public GameUI::UIListItemBusiness {
        Ctl<GameUI::UIText> txtContent{this, "txtContent"};
        void OnRefresh() override;
        void OnClick() override;
        This& panel_;

    public:
        explicit TalkItemBusiness(This& panel) : panel_(panel) {}
    };
    // A line of the log. Its sender can be muted.
    class BattleChatLogUIListItemBusiness final : public GameUI::UIListItemBusiness {
        Ctl<GameUI::UIHyperText> text{this, "HyperText"};
        Button button{this, "Button", click<&BattleChatLogUIListItemBusiness::OnMute>};
        Ctl<GameUI::UIImage> image{this, "Image"};
        void OnRefresh() override;
        void OnMute();
        This& panel_;

    public:
        explicit BattleChatLogUIListItemBusiness(This& panel) : panel_(panel) {}
    };

    void HidePanel() { Core()->UI().Hide("BattleTalkPanel"); }
    void OnPingBiBtnClick();
    void OnBannedBtnClick();
    void OnClickChannelBtn();

    Ctl<GameUI::UIList> logList{this, "ChatLogUIList", GameUI::rows<BattleChatLogUIListItemBusiness>},
        talkList{this, "Content", GameUI::rows<TalkItemBusiness>};
    Ctl<GameUI::UIScroll> scroll{this, "Scroll"};
    Ctl<GameUI::UIImage> inputFront{this, "InputFront"}, checkMark{this, "CheckMark"};
    Ctl<GameUI::UIInputField> inputField{this, "InputField"};
    Ctl<GameUI::UIText> channelName{this, "ChannelName"};
    Ctl<GameUI::UIComponent> chatView{this, "ChatView"};
    Button closeBtn{this, "CloseButton", click<&This::HidePanel>},
        strikeBtn{this, "strikeBOX", click<&This::HidePanel>},
        pingBiBtn{this, "PingBiBtn", click<&This::OnPingBiBtnClick>},
        bannedBtn{this, "BannedBtn", click<&This::OnBannedBtnClick>},
        channelBtn{this, "ChannelBtn", click<&This::OnClickChannelBtn>};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnUpdate() override;
    void RefreshTalkSettings();
    void RefreshFocusChannelName();
    void RefreshBannedBtn();
    void OnLogViewRefresh();
    void OnValueChange(const std::string& text);
    void OnInputEndEdit(const std::string& text);
    void OnTimerHide(int) { HidePanel(); }

    bool isPingBi_ = true;                                      // prevents muting players by accident
    std::vector<int> talks_;                                    // the player's quick phrases
    eChatChannelType channel_ = eChatChannelType::BattleTeam;   // reset when the panel opens
};
