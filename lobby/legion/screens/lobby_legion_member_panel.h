#pragma once
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/legion/screens/legion_parts.h"

namespace GameUI {
// The members of the player's legion, sorted by a column.
class LobbyLegionMemberPanel final : public LegionPanel {
    using This = LobbyLegionMemberPanel;
    class MemberListBusiness final : public UIListItemBusiness {
    public:
        explicit MemberListBusiness(This& panel) : panel_(panel) {}
        void OnRefresh() override;

    private:
        void OnOperate();
        Ctl<UIComponent> Bgmark{this, "Bgmark"};
        Ctl<UIButton> Checkmark{this, "Checkmark", click<&MemberListBusiness::OnOperate>};
        Ctl<UIText> OnlineText{this, "OnlineText"}, ActivePointText{this, "ActivePointText"},
            WeekActiveText{this, "WeekActiveText"}, DonRankText{this, "DonRankText"},
            JobText{this, "JobText"}, Text_Lv{this, "Text_Lv"};
        Ctl<UINameBar> NameBar{this, "NameBar"};
        Ctl<UIImage> ImageUserHead{this, "ImageUserHead"}, HeadBoxImage1{this, "HeadBoxImage1"};
        This& panel_;
    };

    Ctl<UIComponent> ListScrollView{this, "ListScrollView"};
    Ctl<UIList> list{this, "ListScrollViewContent", rows<MemberListBusiness>};
    Ctl<UIText> TxtMemberCount{this, "TxtMemberCount"};
    Ctl<UIButton> BtnEmail{this, "BtnEmail", click<&This::OnEmail>},
        BtnLookLegion{this, "BtnLookLegion", click<&This::OnLook>},
        BtnExitLegion{this, "BtnExitLegion", click<&This::OnExit>},
        BtnRecuit{this, "BtnRecuit", click<&This::OnRecruit>},
        BtnDismiss{this, "BtnDismiss", click<&This::OnDismiss>};   // hidden: the lobby can't dissolve legions
    Ctl<UIRadioGroup> Titles{this, "Titles", keys("Job", "DonRank", "WeekActive", "ActivePoint", "Online"),
                             click<&This::OnColumn>};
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
    void ShowFriends() { friends_->Refresh(); }
    void ShowEviction();
    void OnEmail();
    void OnLook();
    void OnExit();
    void OnRecruit();
    void OnDismiss();
    Ref<LegionFriendsPart> friends_;
};

// The menu for a member. "ItemY" is the position of the member's row, "IsUpResult" whether the menu opens
// above it.
class LobbyLegionMemberListOperationPanel final : public LegionPanel {
    using This = LobbyLegionMemberListOperationPanel;
    Ctl<UIButton> background{this, "CloseCreditButton", click<&This::CloseUI>};
    Ctl<UIImage> OperateList{this, "OperateList"};
    Ctl<UIText> JoinInfoText{this, "JoinInfoText"};
    Ctl<UIButton> BtnTransfer{this, "BtnTransfer", click<&This::OnTransfer>},
        BtnAppoint{this, "BtnAppoint", click<&This::OnAppoint>},
        BtnDisAppoint{this, "BtnDisAppoint", click<&This::OnDisAppoint>},
        BtnOut{this, "BtnOut", click<&This::OnEvict>}, BtnChat{this, "BtnChat"},
        BtnPlayerInfo{this, "BtnPlayerInfo", click<&This::OnPlayerInfo>},
        BtnFriend{this, "BtnFriend", click<&This::OnFriend>};
    void OnShow() override;
    void ShowButtons();
    template <class Request> void Ask();
    void OnTransfer();
    void OnAppoint();
    void OnDisAppoint();
    void OnEvict();
    void OnPlayerInfo();
    void OnFriend();
    Ref<LegionMemberListItemData> member_;
};

// Asks for the reason before a member is removed.
class LobbyLegionOutMemberPanel final : public LegionPanel {
    using This = LobbyLegionOutMemberPanel;
    Ctl<UIButton> BtnCommit{this, "BtnCommit", click<&This::OnCommit>},
        close{this, "CloseButton", click<&This::CloseUI>};
    Ctl<UIText> Heading{this, "Heading"};
    Ctl<UIInputField> InputReason{this, "InputReason"};
    Ctl<UIRadioGroup> RadioGroup{this, "RadioGroup"};
    CtlRow<UIRadio> toggles{this, "Toggle_{0}", 5, 1};
    CtlRow<UIText> labels{this, "Label_{0}", 4, 1};
    void OnInit(UIPanel&) override { Limit(InputReason, 80, bind<&This::OnTyped>(this)); }
    void OnShow() override;
    void OnHide() override;
    void OnMember(const std::string& uid);
    void OnTyped(const std::string& reason);
    void OnCommit();
    void OnDone();
    std::string roleId_;
};
}   // namespace GameUI
