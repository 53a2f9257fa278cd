/*
 * Declares the battle team screens, which tie named controls of their layouts to handlers and keep
 * the little state needed between taps. A screen is given its opening values through the
 * PanelValue constants and reads them when shown. Two base classes hold what the views of a team
 * share: one is the frame with its tabs, the other the member list, which leaves to its subclasses
 * what a tap on a member does. Nested row classes reach their screen through panel, where shared
 * state such as the selection lives, so a row can be redrawn from that state.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/forms/ui_toggle.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/common/top_bar.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/name_bar.h"
#include "lobby/teams/team_model.h"

namespace GameMsg {
// The header uses it only through Ref and by reference, so a declaration is enough. Code that
// reads the answer needs the full message.
struct QueryInviteUserStatusResponse;
}

// The constant ties the key to its type, so the code that opens a screen and the code that reads
// the value cannot disagree on either. An empty value keeps the current tab.
inline constexpr PanelValue<std::string> teamTab{"SelectTab"};    // "BaseInfoTab" or "TournamentTab"
inline constexpr PanelValue<bool> asksToRecruit{"ShowRecruit"};   // for a new captain
// Counts from 0. A hidden tab gives way to the next active one, and an index out of range leaves
// the selection alone.
inline constexpr PanelValue<int> joinTabIndex{"Select"};          // of LobbyBattleTeamJoinPanel
// May be null; LobbyBattleTeamInviteFriendPanel then has no heroes or team to judge its friends
// by.
inline constexpr PanelValue<Ref<GameMsg::QueryInviteUserStatusResponse>> friendStates{"FriendStatusData"};

namespace GameUI {
// The screen of a battle team, with tabs for the team itself and for its tournaments.
class LobbyBattleTeamMemberPanel : public UIPanelBusinessBase {
protected:
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    // Applies teamTab. It is apart from OnShow so that a subclass can select the tab without the
    // base's subscriptions.
    void SwitchShowTab();
    // Opens the main lobby. Virtual because a team that is merely looked at should lead back to
    // the previous screen.
    virtual void OnNavigationOnBack();
    // Made in OnInit and kept so that a subclass can change the title.
    Ref<UINavigation> navigate;
    // Open to subclasses because the screen of another team has to switch them off.
    Ctl<UIImage> baseInfoRedPoint{this, "BaseInfoRedImage"}, tournamentRedPoint{this, "TournamentRedImage"};

private:
    using This = LobbyBattleTeamMemberPanel;
    void OnRefreshRedPoint();
    void OnBattleTeamDissMissSuccess();
    void OnQuitTeamSuccessEventListener();
    Ctl<UITab> pageSwitchTab{this, "TabGrounp"};
};

// Differs from the base on show alone, where it may go on to ask a new captain about recruiting.
class LobbyBattleTeamCaptainPanel final : public LobbyBattleTeamMemberPanel {
    void OnShow() override;
};

class LobbyBattleTeamOtherPanel final : public LobbyBattleTeamMemberPanel {   // another team's
    void OnShow() override;
    // The base version would end in the main lobby wherever the player came from.
    void OnNavigationOnBack() override { BackUI(); }
};

// The members of a team, with their best heroes or their results for the team.
class LobbyBattleTeamInfoForMemberPanel : public UIPanelBusinessBase {
protected:
    // A tapped row is handed to OnMember together with its member, so a screen can use the row's
    // place or controls.
    class Row : public PanelRow<LobbyBattleTeamInfoForMemberPanel> {
    public:
        using PanelRow::PanelRow;

    protected:
        void OnRefresh() override;
        void OnClick() override;

    private:
        void ShowPositions(const TeamMemberMsg& member);
        void ShowHeroes(const std::vector<GoodAtHeroMsg>& heroes);
        // Takes the same message type as a hero in ShowHeroes, but a single one in place of a
        // list.
        void ShowResults(const GoodAtHeroMsg& results);
        Ctl<UIImage> yellowBg{this, "YellowBg"}, blueBg{this, "BlueBg"}, headImage{this, "HeadImg"},
            headBox{this, "HeadBox"};
        Ctl<UIButton> addFriendButton{this, "AddFriendBtn", click<&Row::OnAddFriend>};
        // Passes the tap to the screen, whose AddFriend does nothing unless overridden. The button
        // therefore has no effect for another team, where LobbyBattleTeamInfoForOtherPanel keeps
        // the default.
        void OnAddFriend() { panel.AddFriend(); }
        Ctl<UINameBar> nameBar{this, "NameBar"};
        Ctl<UIText> rankLevelText{this, "RankLevel"}, posShowText{this, "PosMgrText"},
            competitionText{this, "CompetitionText"}, windRateText{this, "WindRateText"},
            addFriendDescText{this, "addDes"};
        Ctl<UIComponent> member{this, "MemberRoot"}, goodAtHeroRoot{this, "GoodAtHeroRoot"},
            battleDataStatistics{this, "BattleDataStatistics"}, captainTag{this, "CaptainTag"},
            viceCaptainTag{this, "ViceCaptainTag"}, heroDataList{this, "HeroDataList"},
            battleDataRoot{this, "BattleDataRoot"}, goodAtHeroNoHave{this, "GoodAtHeroNoHaveTile"},
            battleDataNoHave{this, "BattleDataNoHaveTile"};

        // Groups the controls of one hero, so that code can go through the three by index. A row
        // has room for no more than three heroes.
        struct Slot {
            // The names are passed in full because they follow no common pattern: the first count
            // is HeroBattleCountNumTextOne, the second BattleCountNumTextTwo. In the initializers,
            // the name before the bracket is the field and the one inside is the parameter.
            Slot(ControlOwner* owner, const char* root, const char* head, const char* count, const char* rate)
                : root(owner, root), head(owner, head), countText(owner, count), rateText(owner, rate) {}

            Ctl<UIComponent> root;
            Ctl<UIImage> head;
            Ctl<UIText> countText, rateText;
        } slots[3] = {
            {this, "TeamMemberGootHeroItemOne", "HeroHeadImgOne", "HeroBattleCountNumTextOne",
             "HeroWinRateTextOne"},
            {this, "TeamMemberGootHeroItemTwo", "HeroHeadImgTwo", "BattleCountNumTextTwo", "WinRateTextTwo"},
            {this, "TeamMemberGootHeroItemThree", "HeroHeadImgThree", "BattleCountNumTextThree",
             "HeroWinRateTextThree"}};
    };

    void OnShow() override;
    void ShowTeam(const BattleTeamBaseInfo& team);
    // Has no default, so every concrete screen must decide what a tap on a member does.
    virtual void OnMember(const TeamMemberMsg& member, Row& row) = 0;   // the member was tapped
    virtual void AddFriend() {}
    virtual std::string InvitationText() const { return ""; }
    virtual bool MarksOfflineMembers() const { return false; }   // grays them out

    Ctl<UIImage> medalIcon{this, "SelfMedalIcon"};
    Ctl<UIText> declarationText{this, "SelfDeclarationInput"}, teamNameText{this, "SelfTeamNameText"};
    Ctl<UIList> contentList{this, "Content", rows<Row>};
    // The two keys name the radios for heroes and for results. The choice applies to the whole
    // list, which is why it is held by the screen and not by a row.
    Ctl<UITab> dataShowTab{this, "DataShowTab", keys("GoodAtHeroTabItem", "BattleDataTabItem"),
                           click<&LobbyBattleTeamInfoForMemberPanel::OnDataShowTabSelected>};
    // Holds copies and not pointers into the manager's list, so it has to be filled again before a
    // change in the team can show.
    std::vector<TeamMemberMsg> members_;

private:
    void OnDataShowTabSelected(UIRadio& radio);
    bool showsResults_ = false;   // instead of heroes
};

// Overrides the tap on a member but not the friend or offline hooks, so those keep their passive
// defaults.
class LobbyBattleTeamInfoForOtherPanel final : public LobbyBattleTeamInfoForMemberPanel {
    void OnShow() override;
    void OnMember(const TeamMemberMsg& member, Row& row) override;
};

// The player's own team, with the actions that their rank in it allows.
class LobbyBattleTeamInfoForSelfPanel final : public LobbyBattleTeamInfoForMemberPanel {
    using This = LobbyBattleTeamInfoForSelfPanel;
    // The controls serve two overlays that open and close separately: the menu in
    // detailManagerRoot, closed by bgButton, and the actions on one member in operateArea, closed
    // by closeOperationsButton. quitButton and quitTeamButton share OnQuit, so a change there
    // affects both.
    Ctl<UIButton> quitButton{this, "QuitBtn", click<&This::OnQuit>},
        managerButton{this, "MgrBtn", click<&This::OnMenu>}, bgButton{this, "BgBtn", click<&This::CloseMenu>},
        recruitManagerButton{this, "RecruitMgrBtn", click<&This::OnRecruit>},
        applyManagerButton{this, "ApplyMgrBtn", click<&This::OnApplies>},
        memberPosManagerButton{this, "MemberPosMgrBtn", click<&This::OnPositions>},
        quitTeamButton{this, "QuitTeamBtn", click<&This::OnQuit>},
        dismissTeamButton{this, "DissmissTeamBtn", click<&This::OnDismiss>},
        editorButton{this, "EditorBtn", click<&This::OnEdit>},
        changeCaptainButton{this, "ButtonChangeCaptain", click<&This::OnChangeCaptain>},
        setViceCaptainButton{this, "ButtonSetViceCaptain", click<&This::OnSetViceCaptain>},
        removeViceCaptainButton{this, "ButtonRemoveViceCaptain", click<&This::OnRemoveViceCaptain>},
        forceQuitButton{this, "ButtonForceQuite", click<&This::OnForceQuit>},
        lookInfoButton{this, "ButtonLookInfo", click<&This::OnLookInfo>},
        closeOperationsButton{this, "ButtonClose", click<&This::CloseOperations>};
    Ctl<UIComponent> detailManagerRoot{this, "DetailMgrRoot"}, operateArea{this, "OperateArea"};
    Ctl<UIImage> menu{this, "Menu"}, operationRoot{this, "OperationRoot"}, managerRedImage{this, "MgrRedImg"},
        managerApplyRedImage{this, "MgrApplyRedImg"};

    void OnShow() override;
    void OnHide() override;
    void OnMember(const TeamMemberMsg& member, Row& row) override;
    void AddFriend() override;
    std::string InvitationText() const override;
    bool MarksOfflineMembers() const override { return true; }
    void SwitchPanelStatus();
    void SetInfoData();
    void RefreshMemberList();
    void ShowRedPoints();
    // Receives the same type of answer that friendStates carries to
    // LobbyBattleTeamInviteFriendPanel.
    void OnInviteStates(GameMsg::QueryInviteUserStatusResponse& states);

    // Switches the menu, so a second tap on the same button closes it, whereas CloseMenu can be
    // called in either state.
    void OnMenu() { detailManagerRoot->SetActive(!detailManagerRoot->Active()); }
    void CloseMenu() { detailManagerRoot->SetActive(false); }
    void OnRecruit();
    void OnApplies();
    void OnPost();
    void OnApplications();
    void OnPositions();
    // Nothing is awaited here: the editor sends its own request and closes itself on success.
    void OnEdit() { Core()->UI().Show("LobbyBattleTeamEditorDeclarationPanel"); }
    void OnQuit();
    void OnDismiss();
    // Only hides the area; selectedMember_ keeps its value.
    void CloseOperations() { operateArea->SetActive(false); }
    // Asks for confirmation first. The text may contain the selected member's name.
    void ConfirmAction(const char* title, const char* text, void (*request)(const std::string& roleID));
    // A request given to ConfirmAction is a plain function pointer. It can be a static function or
    // a lambda without captures, and gets the role ID as its argument instead of capturing it.
    void OnChangeCaptain();
    void OnSetViceCaptain();
    void OnRemoveViceCaptain();
    void OnForceQuit();
    void OnLookInfo();
    // A copy, so it stays usable if the member list is rebuilt while a confirmation is open.
    TeamMemberMsg selectedMember_;
};

// For players without a team: tabs with teams looking for members, and for creating one.
class LobbyBattleTeamJoinPanel final : public UIPanelBusinessBase {
    // joinTabIndex counts the radios of this tab in their order, hidden ones included, so
    // reordering them changes what callers open.
    Ctl<UITab> tab{this, "TabGrounp"};
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnBack();
};

// Gathers a medal and two names and sends them together. The screen leaves for the captain's view
// when the success event comes, not on the tap.
class LobbyBattleTeamCreatePanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamCreatePanel;

    // Keeps no medal of its own but finds it by row index in the configuration, the same list that
    // OnShow hands to contentList.
    struct Medal final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        // Called for the row that gains the selection and for the one that loses it, which is what
        // the parameter tells apart.
        void OnSelected(bool selected) override;
        Ctl<UIImage> selectBar{this, "selectBar"}, icon{this, "Icon"};
    };

    Ctl<UIList> contentList{this, "content", rows<Medal>};
    Ctl<UIInputField> lNameInput{this, "LNameInput"}, sNameInput{this, "SNameInput"};
    Ctl<UIButton> createButton{this, "createBtn", click<&This::OnCreateBtnClick>};
    Ctl<UIText> priceText{this, "priceText"};
    // The colour is taken once, before OnShow can change it. Read at each show, the warning colour
    // of an earlier visit could be taken for the original.
    void OnInit(UIPanel&) override { orgPriceColor_ = priceText->color(); }
    void OnShow() override;
    void OnCreateBtnClick();
    void OnCreateTeamSuccess();
    Color orgPriceColor_;
    // The ID of the chosen medal, not its index. It is 0 until a row has been selected, which
    // OnShow brings about by choosing the first.
    int medal_ = 0;
};

// Sends a new declaration for the team. The field starts empty at each show, and closeButton
// leaves without sending.
class LobbyBattleTeamEditorDeclarationPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamEditorDeclarationPanel;
    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::CloseUI>},
        checkButton{this, "CheckBtn", click<&This::OnCheck>};
    Ctl<UIInputField> input{this, "DeclarationEditorInput"};
    void OnShow() override;
    void OnCheck();
};

// Assigns the members' positions.
class LobbyBattleTeamMemberPosMgrPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamMemberPosMgrPanel;

    class MemberPosMgrItemBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        // Passes the button along as well, because the chooser is placed over the one that was
        // tapped. Both positions share one chooser, and the flag tells them apart.
        void OnMain() { panel.ShowChooser(Index(), true, *mainPosButton); }
        void OnSecond() { panel.ShowChooser(Index(), false, *secPosButton); }
        Ctl<UIImage> bg1{this, "bg1"}, bg2{this, "bg2"}, icon{this, "IconImage"}, box{this, "BoxImage"};
        Ctl<UINameBar> nameBar{this, "NameText"};
        Ctl<UIText> mainPosTitleText{this, "MainPosTitle"}, secondPosTitleText{this, "SecondPosTitle"};
        Ctl<UIButton> mainPosButton{this, "mainPosBtn", click<&MemberPosMgrItemBusiness::OnMain>},
            secPosButton{this, "secPosBtn", click<&MemberPosMgrItemBusiness::OnSecond>};
    };

    // maskButton is active only while the chooser is, so a tap beside the choices closes them. The
    // other two buttons that hide the chooser do no harm when it is already hidden.
    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::CloseUI>},
        maskButton{this, "maskBtn", click<&This::HideChooser>},
        panelBgButton{this, "panelBgBtn", click<&This::HideChooser>},
        opButton{this, "opBtn", click<&This::HideChooser>};
    // The key of a toggle is the number of its position as text: position 3 selects "3", and a tap
    // on "3" is parsed back to 3. A key that is no number is ignored.
    Ctl<UIToggleGroup> positions{this, "CircletoggleGroup"};
    Ctl<UIList> contentList{this, "Content", rows<MemberPosMgrItemBusiness>};
    Ctl<UIText> opTitleText{this, "Optitle"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { HideChooser(); }
    // Here member is an index into members_, which must be the list that the rows were shown from.
    void ShowChooser(int member, bool isMain, const UIButton& button);
    void HideChooser();
    void OnToggleSelectListener(UIToggle& toggle);
    void OnChanged();
    std::vector<std::string> members_;   // members whose position the player may change
    // A role ID and not an index. The member is looked up again when a position is chosen, and
    // nothing is sent if they have left by then.
    std::string member_;                 // the one whose position is being chosen
    // True for the main position, false for the second. Like member_ it is set by ShowChooser and
    // has no meaning before that.
    bool isMain_ = true;
};

// Friends that the player can invite into the team, or recommend to it.
class LobbyBattleTeamInviteFriendPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamInviteFriendPanel;

    class FriendCell final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnChoose();
        // The toggle is a plain image without a state of its own; it is visible while the friend's
        // ID is in selectedUids_.
        Ctl<UIImage> headImage{this, "HeadImage"}, iconBg{this, "IconBg"}, toggle{this, "Toggle"};
        Ctl<UINameBar> nameBar{this, "NameText"};
        Ctl<UIText> rankLevelText{this, "RankLevelText"};
        Ctl<UIButton> heroHeadButton{this, "heroHeadBtn", click<&FriendCell::OnChoose>};
    };

    // A ready-made phrase from the configuration. Tapping it fills messageInput and closes the
    // suggestions.
    class Suggestion final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnSend();
        Ctl<UIText> speedText{this, "SpeedText"};
        Ctl<UIButton> sendButton{this, "SendBtn", click<&Suggestion::OnSend>};
    };

    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIComponent> noFriendHint{this, "TxtNoFriendHint"}, suggestArea{this, "SuggestArea"};
    Ctl<UIList> gridList{this, "Grid", rows<FriendCell>}, suggestList{this, "SuggestList", rows<Suggestion>};
    Ctl<UIInputField> messageInput{this, "InputMessage"};
    Ctl<UIButton> suggestButton{this, "SuggestBtn", click<&This::OnSuggestBtnClick>},
        suggestMessageButton{this, "SuggestMsgBtn", click<&This::OnSuggestions>},
        closeSuggestButton{this, "CloseSuggestBtn", click<&This::CloseSuggestions>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};

    void OnShow() override;
    void OnHide() override;
    // Runs on show and whenever the friend list changes. It sorts anew and keeps the selection, so
    // it can be called while the player is choosing.
    void ShowFriends();
    void OnSuggestBtnClick();
    // Opens or closes the phrases with the same button. OnShow closes them, so a visit starts
    // without them.
    void OnSuggestions() { suggestArea->SetActive(!suggestArea->Active()); }
    void CloseSuggestions() { suggestArea->SetActive(false); }
    void OnInvited();

    // True for a plain member only; captains, vice captains and other statuses get the wording for
    // invitations. It is asked anew at each use, so the texts follow a change of rank while the
    // screen is open.
    static bool CanOnlyRecommend() {
        return BattleTeamDataMgr::Instance().Status() == TeamMemberStatus::Member;
    }

    // What the server reported about one friend. Look it up with find and not with [], which would
    // insert 0 heroes for an unknown friend and so put them below a hero limit above 0.
    struct State {
        int heroes = 0;
        bool isInTeam = false;
    };

    // Cells find their friend by index, so a change of order has to be followed by showing the
    // list again, as ShowFriends does.
    std::vector<Ref<Summoner>> friends_;   // best first
    std::map<std::string, State> states_;
    // Holds IDs because indices change when the friends are sorted again: someone chosen at index
    // 2 may be at 0 after a refresh. The order is that of the taps.
    std::vector<std::string> selectedUids_;
};
}   // namespace GameUI
