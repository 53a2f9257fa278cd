/*
 * Declares three recruiting panels and the rows of two of their lists. Rows keep no data of their
 * own: they look up their entry by index in what the panel shows and pass taps back through panel.
 * What the player has chosen lives in a few plain fields of the panels, such as a selected index,
 * a page count or a draft of the settings. The handlers read these fields later, when a button is
 * tapped or an event arrives.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/name_bar.h"
#include "lobby/teams/recruiting.h"
#include "lobby/teams/screens/mul_select_group.h"
#include "lobby/teams/screens/recommend_mail_panel.h"

namespace GameUI {
// Teams looking for members, sorted or searched by name. The player can apply to them.
class LobbyBattleTeamRecruitPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamRecruitPanel;
    // SwitchSortType computes the query's sort number from the values of this enum and the next,
    // so their order must stay.
    enum class SortClass : int { People, Ladder, Pos };
    enum class SortTypeEnum : int { ASC, DESC };

    class Row final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void ShowRequirements(const RecruitData& team);
        void OnMail();
        Ctl<UIImage> medal{this, "ImgRegionIcon"}, ladderImage{this, "ladderImg"},
            checkmark{this, "Checkmark"}, bgmark{this, "Bgmark"};
        // On for a team to which the player has applied.
        Ctl<UIComponent> applied{this, "ImgRedTip"};
        Ctl<UIText> nameText{this, "LNameText"}, peopleText{this, "TxtPeople"},
            ladderText{this, "ladderText"}, posText{this, "posText"};
        Ctl<UIButton> mailButton{this, "MailBtn", click<&Row::OnMail>};
    };

    Ctl<UIList> list{this, "ListScrollViewContent", rows<Row>};
    // An answer with a sorted list turns on either content or noMoreCreate, never both. In the
    // same way, normalState and cancelAndRec take turns for the chosen team.
    Ctl<UIComponent> content{this, "Content"}, noMoreCreate{this, "NoMoreCreate"},
        normalState{this, "normalState"}, cancelAndRec{this, "CanelAndRec"};
    Ctl<UICheckBox> people{this, "People"}, ladder{this, "Ladder"}, pos{this, "Pos"};
    Ctl<UIInputField> nameInput{this, "InputName"};
    Ctl<UIText> haveApplyText{this, "HaveApplyText"}, declarationText{this, "TxtDeclaration"};
    Ctl<UINameBar> nameBar{this, "UINameBar"};
    Ctl<UIImage> icon{this, "icon"}, headBox{this, "HeadBoxImage"};
    // cancelJoinButton and recCancelJoinButton do the same; which one is of use depends on whether
    // a letter can still be written.
    Ctl<UIButton> searchButton{this, "SearchBtn", click<&This::OnSearchBtnClick>},
        joinButton{this, "BtnJoin", click<&This::OnBtnJoinClick>},
        cancelJoinButton{this, "BtnCanelJoin", click<&This::OnBtnCancelJoinClick>},
        recCancelJoinButton{this, "RecCancellJoin", click<&This::OnBtnCancelJoinClick>},
        recMailButton{this, "RecMailBtn", click<&This::OnRecMailBtnClickListener>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void ResetState();
    void SwitchSortType(SortClass sortClass, SortTypeEnum sortType);
    void OnSortBox(UICheckBox& box, bool on);
    void OnSearchBtnClick();
    void OnInputSearchNameValueChange(const std::string& text);
    void OnRecruitDataChangeEventListener();
    void OnSelectRecruitItem(int index);
    void ShowApplyCount();
    void RefreshChosen();
    void OnApplied();
    // Also run by OnApplied, as both events change the count and the chosen team's buttons.
    void OnCancelled();
    void OnBtnJoinClick();
    void OnBtnCancelJoinClick();
    void OnRecMailBtnClickListener();
    void OpenLetter(BattleTeamRecommendMailPanelEnum type);

    // The teams behind the rows, replaced as a whole by each answer that holds any.
    std::vector<RecruitData> shown_;
    // The order of the last sorted query. A search does not touch it.
    SortClass sortClass_ = SortClass::People;
    SortTypeEnum sortType_ = SortTypeEnum::DESC;
    int pageCount_ = -1;   // index of the last page received; -1: none yet
    // Position in shown_, or -1 until a row is selected, which the button handlers check before
    // they use it.
    int selectedIndex_ = -1;
};

// The applications to the player's team.
class LobbyBattleTeamApplyMgrPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamApplyMgrPanel;

    class ContentUIListItemBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        // The four handlers pass the row itself, from which the panel gets the entry.
        void OnSelfMail() { panel.ReadLetter(*this, true); }
        void OnOtherMail() { panel.ReadLetter(*this, false); }
        void OnAgree() { panel.Decide(*this, true); }
        void OnDisagree() { panel.Decide(*this, false); }
        // bg1 is for rows with an odd index and bg2 for even ones. stateImage is on only after a
        // decision.
        Ctl<UIImage> bg1{this, "bg1"}, bg2{this, "bg2"}, head{this, "head"}, headBox{this, "headBox"},
            rankImage{this, "rankImg"}, stateImage{this, "StateImage"};
        Ctl<UINameBar> nameBar{this, "namebar"};
        Ctl<UIText> levelText{this, "levelText"}, timeText{this, "timeText"}, stateText{this, "StateText"};
        Ctl<UIComponent> selfMailReadTag{this, "selfMailReadTag"}, otherMailReadTag{this, "otherMailReadTag"};
        Ctl<UIButton> selfMailButton{this, "selfMail", click<&ContentUIListItemBusiness::OnSelfMail>},
            otherMailButton{this, "otherMail", click<&ContentUIListItemBusiness::OnOtherMail>},
            agreeButton{this, "AgreeBtn", click<&ContentUIListItemBusiness::OnAgree>},
            disagreeButton{this, "DeAgreeBtn", click<&ContentUIListItemBusiness::OnDisagree>};
    };

    Ctl<UIList> contentList{this, "Content", rows<ContentUIListItemBusiness>};
    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::CloseUI>},
        batchClearButton{this, "BatchClearBtn", click<&This::OnRefuseAll>};
    Ctl<UICheckBox> levelBox{this, "LevelCheckBox"}, rankBox{this, "RankBox"}, timeBox{this, "TimeCheckBox"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnSortBox(UICheckBox& box, bool on);
    void ShowList();
    // isOwn picks selfMail, otherwise otherMail is shown.
    void ReadLetter(const ContentUIListItemBusiness& row, bool isOwn);
    void Decide(const ContentUIListItemBusiness& row, bool accepts);
    void OnDecided();
    // Redraws only the row whose letter was opened last.
    void OnLetterRead() { contentList->RefreshAtIndex(operationIndexRecord_); }
    void OnRefuseAll();
    // Set by ReadLetter; -1 before the first letter is opened.
    int operationIndexRecord_ = -1;
};

// Whether the player's team is looking for members, and for which.
class LobbyBattleTeamRecruitMgrPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamRecruitMgrPanel;
    // closeButton and cancelButton leave without sending the draft; only checkButton submits it.
    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::CloseUI>},
        cancelButton{this, "CancelBtn", click<&This::CloseUI>},
        checkButton{this, "CheckBtn", click<&This::OnCheck>}, addButton{this, "Add", click<&This::OnAdd>},
        minusButton{this, "Minus", click<&This::OnMinus>};
    Ctl<UIInputField> messageInput{this, "MsgInput"}, rankLevelInput{this, "UIInputField"};
    Ctl<UISwitch> stateSwitch{this, "SwitchButton"};
    Ctl<MulSelectGroup> group{this, "Group"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnSwitchStateListener(int index, bool on);
    void OnSwitchPanelState(bool isOpen);
    // Sets the switch from code, in such a way that OnSwitchStateListener neither asks nor checks
    // anything.
    void MoveSwitch(bool on);
    // Neither step needs a check of its own, as SetLevel keeps the level in range.
    void OnAdd() { SetLevel(data_.MinRankLevel + 1); }
    void OnMinus() { SetLevel(data_.MinRankLevel - 1); }
    void SetLevel(int level);
    void OnPosition(const std::string& position);
    void OnNoPosition(const std::string& position);
    void OnFull();
    // An empty list stands for any position; OnShow tells the group so through the first argument
    // of SetDefaultSelect.
    void OnAnyPosition() { data_.PosDef.clear(); }
    void OnCheck();
    // The draft: filled in OnShow, changed by the handlers and sent as a whole by OnCheck.
    BattleTeamPostRecruitData data_;
    int indexRecord_ = -1;   // the switch's last position
};
}   // namespace GameUI
