/*
 * Ties three tournament screens to their layouts, whose controls are found by name. The rows of
 * the match screen are nested classes that read the panel's lists by their own index and call back
 * into it, so they hold no match data. Where a screen shows two teams, a small struct groups the
 * controls of one side, and the same routine fills both.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_clock_text.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/effects/ui_roll_text.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll_rect.h"
#include "lobby/tournaments/competition_end.h"
#include "lobby/tournaments/tournament_records.h"

// Screens for single matches of a tournament.
namespace GameUI {
// For organizers of a tournament: opens a custom room in which two of its teams meet.
class LobbyCustomMatchCpSelectPanel final : public UIPanelBusinessBase {
    using This = LobbyCustomMatchCpSelectPanel;
    using Matches = BattleTeamMatchSessionMgr;

    // A stage of the tournament. Selecting it makes the panel replace the pairings shown.
    class Step final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIText> stepText{this, "StepText"};
        Ctl<UIImage> selected{this, "Selected"};
    };

    // A pairing of the selected stage. Its index is a position in pairs_, so a change to pairs_
    // must be followed by a new Show of the list.
    class Pair final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnCreate() { panel.CreateRoom(*Entry(panel.pairs_)); }
        Ctl<UIImage> firstTeamMedal{this, "firstTeamMedal"}, secondTeamMedal{this, "SecondTeamMedal"};
        Ctl<UIText> firstNameLabel{this, "FirstNameLabel"}, secondNameLabel{this, "SecondNameLabel"},
            overText{this, "OverLabel"};
        Ctl<UIButton> createButton{this, "CreateBtn", click<&Pair::OnCreate>};
    };

    Ctl<UIButton> closeButton{this, "CloseBtn", click<&This::OnClose>};
    Ctl<UIList> stepList{this, "StepContent", rows<Step>},
        teamMessageList{this, "TeamMsgContent", rows<Pair>};
    Ctl<UIScrollRect> teamMessageScroll{this, "TeamMsgScroll"};
    Ctl<UIImage> noMore{this, "NoMore"};

    void OnShow() override;
    void OnClose();
    void ShowStep(int index);
    void CreateRoom(const Matches::BattleSessionPairs& pair) const;
    // Taken from the intent at each opening and passed on to the room that is created.
    int cpId_ = 0;
    // Stays empty if the tournament is unknown.
    Matches::MatchCompetition competition_;
    // A sorted copy, so a position here differs from the one in competition_.
    std::vector<Matches::BattleSessionPairs> pairs_;   // of the selected stage, finished ones first
};

// Spares the teams in such a room the penalty for being late.
class LobbyPenalizeWaiverPanel final : public UIPanelBusinessBase {
    using This = LobbyPenalizeWaiverPanel;

    // One team that can be ticked. The blue side must stay bound to the Team1 controls and red to
    // Team2, because OnConfirmed turns their ticks into the ids of BlueTeam and RedTeam.
    struct Team {
        Team(ControlOwner* owner, const char* check, const char* medal, const char* name)
            : check(owner, check), medal(owner, medal), nameText(owner, name) {}

        Ctl<UICheckBox> check;
        Ctl<UIImage> medal;
        Ctl<UIText> nameText;
    } blue{this, "Team1Check", "Team1Img", "Team1Name"}, red{this, "Team2Check", "Team2Img", "Team2Name"};
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&This::CloseUI>},
        waiverButton{this, "WaiverBtn", click<&This::OnWaiverBtnClick>};
    void OnShow() override;
    void OnWaiverBtnClick();
    // Answering no leaves the panel open with its ticks.
    void OnConfirmed(bool yes);
};

// The result of a battle between two teams, and whether the player's team advances.
class CompetitionEndPanel final : public UIPanelBusinessBase {
    using This = CompetitionEndPanel;

    // Control names are the camp plus a fixed ending, so "Blue" finds "BlueMedalImg" and
    // "BlueRollText". A control renamed in the layout must be renamed for both camps.
    struct Side {
        Side(ControlOwner* owner, std::string camp)
            : medal(owner, camp + "MedalImg"),
              nameAbbrText(owner, camp + "NameAbbrText"),
              nameText(owner, camp + "NameText"),
              score(owner, camp + "RollText"),
              rollEffect(owner, camp + "RollFxImg") {}

        Ctl<UIImage> medal;
        Ctl<UIText> nameAbbrText, nameText;
        // Its Finished event moves the screen on to OnRollFinished.
        Ctl<UIRollText> score;
        Ctl<UIFxImage> rollEffect;
    } blue{this, "Blue"}, red{this, "Red"};
    Ctl<UIButton> continueButton{this, "ContinueBtn", click<&This::OnContinueBtnClick>};
    Ctl<UIText> clockText{this, "ClockText"}, riseText{this, "RiseText"};
    Ctl<UIFxImage> riseEffect{this, "RiseFxImg"};

    void OnShow() override;
    void OnHide() override;
    bool RefreshTeamInfo(const CompetitionEndData& end);   // false if no score is rolling
    void RefreshTimer(const CompetitionEndData& end);
    void OnRollFinished();
    void RefreshRiseFx();
    // The end of the chain, reached at once without a roll, after the roll if the player's team
    // doesn't advance, or after the rise effect.
    void ShowContinue() { continueButton->SetActive(true); }
    void OnContinueBtnClick();
    // Replaces a step that is still waiting.
    void RunAfter(int milliseconds, const TimePassedDelegate& step);
    // The timer of the latest step, which may have fired already; null after OnHide.
    Ref<ITimer> delay_;
};
}   // namespace GameUI
