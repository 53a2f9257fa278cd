/*
 * Three panels that work as a chain: the member list, the menu for one member, and the dialog
 * before a removal. The menu receives the member itself, through chosenMember, while the dialog
 * gets only an id, through an event. The panels share no fields; what they have in common is the
 * data behind Legion(). Most controls are tied to their handlers where they are declared.
 */
#pragma once
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/legion/screens/legion_parts.h"

// The typed key under which a row passes its member to the menu. Both sides must use this same
// object. Being inline, it is one object for all files that include the header.
inline constexpr PanelValue<Ref<LegionMemberListItemData>> chosenMember{"Member"};

namespace GameUI {
// The members of the player's legion, sorted by a column.
class LobbyLegionMemberPanel final : public LegionPanel {
    using This = LobbyLegionMemberPanel;

    class MemberListBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;

    private:
        void OnOperate();
        Ctl<UIComponent> bgmark{this, "Bgmark"};
        // The control named "Checkmark" acts as a button here and opens the menu for the row.
        Ctl<UIButton> operateButton{this, "Checkmark", click<&MemberListBusiness::OnOperate>};
        Ctl<UIText> onlineText{this, "OnlineText"}, activePointText{this, "ActivePointText"},
            weekActiveText{this, "WeekActiveText"}, donRankText{this, "DonRankText"},
            jobText{this, "JobText"}, levelText{this, "Text_Lv"};
        Ctl<UINameBar> nameBar{this, "NameBar"};
        Ctl<UIImage> userHeadImage{this, "ImageUserHead"}, headBoxImage1{this, "HeadBoxImage1"};
    };

    Ctl<UIComponent> listScrollView{this, "ListScrollView"};
    Ctl<UIList> list{this, "ListScrollViewContent", rows<MemberListBusiness>};
    Ctl<UIText> memberCountText{this, "TxtMemberCount"};
    Ctl<UIButton> emailButton{this, "BtnEmail", click<&This::OnEmail>},
        lookLegionButton{this, "BtnLookLegion", click<&This::OnLook>},
        exitLegionButton{this, "BtnExitLegion", click<&This::OnExit>},
        recruitButton{this, "BtnRecuit", click<&This::OnRecruit>},
        dismissButton{this, "BtnDismiss",
                      click<&This::OnDismiss>};   // hidden: the lobby can't dissolve legions
    // The keys have to match the table in OnColumn, and "Online" is also the column selected when
    // the panel is shown.
    Ctl<UIRadioGroup> titles{this, "Titles", keys("Job", "DonRank", "WeekActive", "ActivePoint", "Online"),
                             click<&This::OnColumn>};
    // The order must follow the numbers of EMemberListSortField, because OnSortType uses the field
    // as the index. A swap here would turn the wrong arrow.
    Ctl<UICheckBox> checks[5] = {{this, "JobCheck", click<&This::OnDirection>},
                                 {this, "DonRankCheck", click<&This::OnDirection>},
                                 {this, "WeekActiveCheck", click<&This::OnDirection>},
                                 {this, "ActivePointCheck", click<&This::OnDirection>},
                                 {this, "OnlineCheck", click<&This::OnDirection>}};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnColumn(UIRadio& title);
    void OnDirection(UICheckBox& check, bool down);
    void OnSortType(EMemberListSortType type);
    void QueryActivity();
    void ShowMembers();
    void ShowButtons();
    // Handles two events: a change in the friends list and a change in the members, since either
    // can alter who may be invited.
    void ShowFriends() { friends_->Refresh(); }
    void ShowEviction();
    void OnEmail();
    void OnLook();
    void OnExit();
    void OnRecruit();
    void OnDismiss();
    Ref<LegionFriendsPart> friends_;
};

// The menu for a member, beside the member's row.
class LobbyLegionMemberListOperationPanel final : public LegionPanel {
    using This = LobbyLegionMemberListOperationPanel;
    Ctl<UIButton> backgroundButton{this, "CloseCreditButton", click<&This::CloseUI>};
    Ctl<UIImage> operateList{this, "OperateList"};
    Ctl<UIText> joinInfoText{this, "JoinInfoText"};
    // A new button here also needs a show call in ShowButtons, or the menu's width will not allow
    // for it.
    Ctl<UIButton> transferButton{this, "BtnTransfer", click<&This::OnTransfer>},
        appointButton{this, "BtnAppoint", click<&This::OnAppoint>},
        disAppointButton{this, "BtnDisAppoint", click<&This::OnDisAppoint>},
        outButton{this, "BtnOut", click<&This::OnEvict>}, chatButton{this, "BtnChat"},
        playerInfoButton{this, "BtnPlayerInfo", click<&This::OnPlayerInfo>},
        friendButton{this, "BtnFriend", click<&This::OnFriend>};
    void OnShow() override;
    void ShowButtons();
    // Defined in the .cpp file, so it can only be used there. Request must have a ToMember field
    // that takes the member's id.
    template <class Request> void Ask();
    void OnTransfer();
    void OnAppoint();
    void OnDisAppoint();
    void OnEvict();
    void OnPlayerInfo();
    void OnFriend();
    // Set anew each time the menu is shown and possibly null. The handlers use it without a check
    // and rely on the menu being hidden in that case.
    Ref<LegionMemberListItemData> member_;
};

// Asks for the reason before a member is removed.
class LobbyLegionOutMemberPanel final : public LegionPanel {
    using This = LobbyLegionOutMemberPanel;
    Ctl<UIButton> commitButton{this, "BtnCommit", click<&This::OnCommit>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    Ctl<UIText> headingText{this, "Heading"};
    Ctl<UIInputField> reasonInput{this, "InputReason"};
    Ctl<UIRadioGroup> radioGroup{this, "RadioGroup"};
    // There must be one toggle more than there are labels. The extra one stands for a typed
    // reason, and OnTyped finds it at index labels.size().
    CtlRow<UIRadio> toggles{this, "Toggle_{0}", 5, 1};
    CtlRow<UIText> labels{this, "Label_{0}", 4, 1};
    // The input is limited to 80 and tied to OnTyped once, at init, not each time the dialog is
    // shown.
    void OnInit(UIPanel&) override { Limit(reasonInput, 80, bind<&This::OnTyped>(this)); }
    void OnShow() override;
    void OnHide() override;
    void OnMember(const std::string& uid);
    void OnTyped(const std::string& reason);
    void OnCommit();
    void OnDone();
    // Arrives by event after the dialog has been shown, not with the call that opens it. OnCommit
    // sends it as it stands.
    std::string roleId_;
};
}   // namespace GameUI
