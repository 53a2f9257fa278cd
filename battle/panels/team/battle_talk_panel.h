#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/chat/chat_channel.h"

inline constexpr PanelValue<bool> onlyToWrite{"OnlyToWrite"};   // without the quick phrases

namespace GameUI {
// Lets the player write to the team or to everybody, send quick phrases, and read the log of the battle.
class BattleTalkPanel final : public UIPanelBusinessBase {
    using This = BattleTalkPanel;
    using Button = Ctl<UIButton>;

    // One of the player's quick phrases.
    class TalkItemBusiness final : public PanelRow<This> {
        Ctl<UIText> contentText{this, "txtContent"};
        void OnRefresh() override;
        void OnClick() override;

    public:
        using PanelRow::PanelRow;
    };

    // A line of the log. Its sender can be muted.
    class BattleChatLogUIListItemBusiness final : public PanelRow<This> {
        Ctl<UIHyperText> text{this, "HyperText"};
        Button button{this, "Button", click<&BattleChatLogUIListItemBusiness::OnMute>};
        Ctl<UIImage> image{this, "Image"};
        void OnRefresh() override;
        void OnMute();

    public:
        using PanelRow::PanelRow;
    };

    void HidePanel() { Core()->UI().Hide("BattleTalkPanel"); }
    void OnBattlefieldTouched();
    void OnPingBiBtnClick();
    void OnBannedBtnClick();
    void OnClickChannelBtn();

    Ctl<UIList> logList{this, "ChatLogUIList", rows<BattleChatLogUIListItemBusiness>},
        talkList{this, "Content", rows<TalkItemBusiness>};
    Ctl<UIScroll> scroll{this, "Scroll"};
    Ctl<UIImage> frontInput{this, "InputFront"}, checkMark{this, "CheckMark"};
    Ctl<UIInputField> inputField{this, "InputField"};
    Ctl<UIText> channelNameText{this, "ChannelName"};
    Ctl<UIComponent> chatView{this, "ChatView"};
    Button closeBtn{this, "CloseButton", click<&This::HidePanel>},
        strikeBtn{this, "strikeBOX", click<&This::HidePanel>},
        pingBiBtn{this, "PingBiBtn", click<&This::OnPingBiBtnClick>},
        bannedBtn{this, "BannedBtn", click<&This::OnBannedBtnClick>},
        channelBtn{this, "ChannelBtn", click<&This::OnClickChannelBtn>};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnUpdate() override;
    void RefreshTalkSettings();
    void RefreshFocusChannelName();
    void RefreshBannedBtn();
    void OnLogViewRefresh();
    void OnValueChange(const std::string& text);
    void OnInputEndEdit(const std::string& text);
    void OnTimerHide() { HidePanel(); }

    bool isMutingLocked_ = true;                                // prevents muting players by accident
    std::vector<int> talks_;                                    // the player's quick phrases
    eChatChannelType channel_ = eChatChannelType::BattleTeam;   // reset when the panel opens
};
}   // namespace GameUI
