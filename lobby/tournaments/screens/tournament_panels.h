/*
 * Declares the panels of the current tournament and the notice that leads to the next match. The
 * tab panel switches between the current tournament and the past ones. The current view keeps
 * nearly no state of its own: it chooses among three roots by the state of the shared tournament
 * and redraws when events arrive. The schedule is the exception, as it works on its own copy of a
 * tournament, which its rows refer to.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_value_widgets.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/tournaments/tournament_model.h"

// Announces the player's next match when they enter the lobby.
struct LobbyTournamentPopUnit {
    // The name is passed on unchanged with the event that asks for the pop-up. True means that
    // this event was raised.
    static bool OnPop(const std::string& bindPanel);   // false if there is none soon
};

namespace GameUI {
// The tournaments in the screen of the player's team: a tab for the current one, and one for those already
// played.
class LobbyBattleTeamTournamentPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamTournamentPanel;
    // Each entry pairs the key of a tab with the name of the panel it shows, so renaming either
    // panel means changing it here too.
    Ctl<UITab> tabs{this, "TabGroup",
                    keys("MsgTab=LobbyBattleteamTournamentMsgPanel", "RecordTab=LobbyBattleTeamSeasonPanel")};
    Ctl<UIImage> messageRedImage{this, "MsgRedImage"};
    Ctl<UIButton> ruleButton{this, "BtnRule", click<&This::OnRule>};
    void OnShow() override;
    void OnRule();
    void RefreshRedPoint();
};

// The current tournament: first the sign-up, later the way to the next match. What is shown depends on its
// state.
class LobbyBattleteamTournamentMsgPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleteamTournamentMsgPanel;
    // At most one of the first three roots is visible; while there is no tournament state, none
    // is. The other two are nested steps: the next match, and within it the opponent if known.
    Ctl<UIComponent> noApplyRoot{this, "NoApplyShowCtrRoot"}, haveApplyRoot{this, "HaveApplyShowCtrRoot"},
        applyRoot{this, "ApplyShowCtrRoot"}, opponentMessageRoot{this, "NextPlayerRoot"},
        opponentTeamMessageRoot{this, "TeamMsgRoot"};
    // The roots have their own buttons for the same actions, which share a handler. The handlers
    // therefore take what they need from the current tournament and not from the button.
    Ctl<UIButton> noApplyRewardButton{this, "NoApplyRewardBtn", click<&This::OnReward>},
        noApplyTableButton{this, "NoApplyPromotedTableBth", click<&This::OnTable>},
        noApplyScheduleButton{this, "NoApplySessionMsgBtn", click<&This::OnSchedule>},
        haveApplyRewardButton{this, "HaveApplyRewardBtn", click<&This::OnReward>},
        haveApplyRoomButton{this, "HaveApplyRoomBth", click<&This::OnRoom>},
        haveApplyTableButton{this, "HaveApplyPromotedTableBth", click<&This::OnTable>},
        haveApplyScheduleButton{this, "HaveApplySessionMsgBtn", click<&This::OnSchedule>},
        applyRewardButton{this, "ApplyRewardBtn", click<&This::OnReward>},
        applyNoCostButton{this, "ApplyNoCostBth", click<&This::OnApply>},
        applyHaveCostButton{this, "ApplyHaveCostBth", click<&This::OnApply>},
        cancelApplyButton{this, "CancelApplyBth", click<&This::OnCancel>},
        lookOtherTeamButton{this, "lookOtherTeamBtn", click<&This::OnLookOtherTeam>};
    Ctl<UIImage> applyNumRoot{this, "AlreadyApplyNumRoot"}, applyCostImage{this, "ApplyCostImg"},
        enoughTag{this, "AlreadyEnoughTag"}, dateBgImage{this, "DateCtr"}, selfMedal{this, "SelfMedal"},
        otherMedal{this, "OtherMedal"};
    // dateLabel serves several states: the sign-up dates, the wait for the first match, being out,
    // and the end. Whoever draws last decides its text, so drawing for the wrong state would
    // replace it.
    Ctl<UIText> waitingLabel{this, "WaitingLabel"}, dateLabel{this, "DateLabel"},
        applyNumText{this, "AlreadyApplyNumText"}, applyCostNumText{this, "ApplyCostNumLabel"},
        stepStartTimeText{this, "StepDate"}, nextStepText{this, "Step"}, selfNameText{this, "SelfName"},
        otherNameText{this, "OtherName"}, opponentStaText{this, "StateMsg"};

    void OnShow() override;
    void OnHide() override;
    void RequestDetails();   // the state of its matches; the response updates the panel
    void OnDetails();
    // Static, as it depends on nothing but the current tournament and the clock.
    static bool IsOver();
    // The entry point for a full redraw; it calls ShowSignUp or ShowMatches as the state requires.
    void ShowState();
    void OnStateChange();
    // Also called alone after a sign-up response, when the root is already visible and only its
    // contents change.
    void ShowSignUp();
    void ShowMatches();
    void ShowNextMatch(const OpponentVersus& match);
    void OnSigned();
    // Opens the table once its data is there; OnTable merely asks for it.
    void OnTableReady(int tournament);
    void OnScheduleReady(int tournament);

    void OnReward();
    void OnTable();
    void OnSchedule();
    void OnRoom();
    void OnApply();
    void OnCancel();
    void OnLookOtherTeam();

    // Cleared whenever the panel is shown and set by OnDetails, so the search for a following
    // tournament is made at most once per showing.
    bool hasRequestedNext_ = false;   // once this tournament is over
};

// Shows the stages of one tournament along a line, or a text if it has none. The tournament is
// given by the id in the intent with which the panel is opened.
class LobbyBattleTeamTournamentSchedulePanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamTournamentSchedulePanel;

    // One stage on the line. It is a ControlOwner as well, so that the controls below can take it
    // as their owner.
    class SliderBusiness final : public DynamicSliderBusiness, public ControlOwner {
    public:
        explicit SliderBusiness(const TournamentSettingMsg& tournament) : tournament_(tournament) {}

    private:
        void OnInit(UIListItem& item) override;
        void OnRefresh(int index) override;
        Ctl<UIImage> doingStateImage{this, "DoingStateImg"}, waitStateImage{this, "WaitState"};
        Ctl<UIText> nameText{this, "nameText"}, modeText{this, "modeText"};
        Ctl<UIComponent> descRoot{this, "desRoot"};
        float side_ = 0;   // the side of the line that its text has in the layout
        // Refers to settingMsg_ of the panel, which must outlive the rows. They see a new schedule
        // without being created again, but need a refresh to draw it.
        const TournamentSettingMsg& tournament_;
    };

    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::CloseUI>};
    Ctl<DynamicSlider> slider{this, "DynamicSlider"};
    Ctl<UIText> noScheduleAlertText{this, "NoScheduleAlert"};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    TournamentSettingMsg settingMsg_;
};

// Needs no code beyond closing, as it fills in nothing when it is shown.
class LobbyBattleTeamTournamentRewardPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamTournamentRewardPanel;
    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::CloseUI>};
};

// Tells players about tournaments for which their team hasn't signed up.
class LobbyBattleTeamTournamentShowPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamTournamentShowPanel;
    Ctl<UIButton> joinButton{this, "JointBtn", click<&This::OnJoin>},
        closeButton{this, "CloseBtn", click<&This::CloseUI>};
    void OnShow() override;
    // Leads to the tournament, or first to joining a team if the player has none.
    void OnJoin();
};

// The notice itself: both teams with medal, name and score, and when and at which stage they meet.
// It reads the current match when it is shown and not when the notice was raised, so it has to
// cope with a match that is gone by then.
class LobbyBattleTeamTournamentPopPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamTournamentPopPanel;
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&This::OnClose>};
    Ctl<UIText> stepDateText{this, "StepDate"}, stepTitleText{this, "StepTitle"},
        selfNameText{this, "SelfName"}, selfScoreText{this, "SelfScore"}, otherNameText{this, "OtherName"},
        otherScoreText{this, "OtherScore"}, noteText{this, "Note"};
    Ctl<UIImage> selfMedal{this, "SelfMedal"}, otherMedal{this, "OtherMedal"};
    void OnShow() override;
    // Used in place of CloseUI, since the lobby also has to hear that this pop-up is done.
    void OnClose();
};
}   // namespace GameUI
