/*
 * Runs three screens around single tournament matches: picking a pairing and opening its room,
 * waiving penalties for teams in the current room, and presenting a battle's result. In the first,
 * a selected stage row calls ShowStep, which fills pairs_ for the pair rows to read. The second
 * finds the room anew whenever it needs it. The third is a chain in which a finished score roll
 * leads to the rise effect and then to the continue button, with delay_ holding the pending step.
 */
#include "lobby/tournaments/screens/match_panels.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_args.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/tournaments/events.h"
#include "lobby/tournaments/screens/panel_values.h"
#include "lobby/tournaments/screens/tournament_views.h"

namespace GameUI {
namespace Event = BattleTeamEvent;

// ---- Pairings

void LobbyCustomMatchCpSelectPanel::OnShow() {
    cpId_ = GetIntentValue(tournamentId);
    const auto* const competition = Matches::Instance().FindCompetition(cpId_);
    // A copy, so the row indexes keep their meaning even if the manager's records change while the
    // panel is open. An unknown id gives an empty competition.
    competition_ = competition ? *competition : Matches::MatchCompetition();
    stepList->UnSelect();
    stepList->Show(competition_);
    // Without stages no row can be selected, so ShowStep is called directly to clear the pairs of
    // an earlier opening. Otherwise selecting row 0 gets there through Step::OnSelected.
    if (competition_.empty()) return ShowStep(-1);
    stepList->SelectAtIndex(0);
}

void LobbyCustomMatchCpSelectPanel::OnClose() {
    CloseUI();
    Raise(Event::LOBBYBATTLETEAM_MATCHLISTTEAMMSG);
}

void LobbyCustomMatchCpSelectPanel::Step::OnRefresh() {
    // Row n stands for the nth stage in the iteration order of competition_; ShowStep counts the
    // same way.
    stepText->SetText(StageName(std::next(panel.competition_.begin(), Index())->first));
    selected->SetActive(Item()->Context()->SelectedIndex() == Index());
}

void LobbyCustomMatchCpSelectPanel::Step::OnSelected(bool isSelected) {
    selected->SetActive(isSelected);
    if (isSelected) panel.ShowStep(Index());
}

void LobbyCustomMatchCpSelectPanel::ShowStep(int index) {
    pairs_.clear();
    if (index >= 0) pairs_ = std::next(competition_.begin(), index)->second;
    // Sorts the copy in pairs_ and leaves competition_ as it is. It must come before Show, since
    // rows find their pairing by position. Pairings with equal flags keep their order.
    std::ranges::stable_sort(pairs_, std::greater(), &Matches::BattleSessionPairs::Flag);
    noMore->SetActive(pairs_.empty());
    teamMessageList->SetActive(!pairs_.empty());
    teamMessageScroll->SetInteractable(!pairs_.empty());
    teamMessageList->Show(pairs_);
}

void LobbyCustomMatchCpSelectPanel::Pair::OnRefresh() {
    const auto& [id, flag, teams] = *Entry(panel.pairs_);
    // With fewer than two teams both sides are blanked, even the one that is known, and neither
    // the button nor the label for a finished match appears.
    const bool complete = teams.size() >= 2;
    if (!complete) GameLogging::Error("A tournament match has only {0} of its teams", teams.size());
    const auto show = [&](UIImage& medal, UIText& name, std::size_t team) {
        ShowMedal(medal, complete ? teams[team].Medal : 0);
        name.SetText(complete ? teams[team].BothNames() : "");
    };
    show(*firstTeamMedal, *firstNameLabel, 0);
    show(*secondTeamMedal, *secondNameLabel, 1);
    overText->SetActive(complete && flag == Matches::BeOver);
    createButton->SetActive(complete && flag == Matches::BeWaiting);
}

void LobbyCustomMatchCpSelectPanel::CreateRoom(const Matches::BattleSessionPairs& pair) const {
    // The row hides its button by the same test; repeating it here keeps the rule independent of
    // what the row shows.
    if (pair.Flag != Matches::BeWaiting) return;
    using MobaRoom::RoomType;
    MobaRoom::RoomHelper::CreateNewRoom(GetIntentValue(isDraft) ? RoomType::CpCustomBp : RoomType::CpCustom,
                                        {.cpId = cpId_, .cpVsId = pair.VsId});
}

// ---- Punishments

static const MobaRoom::CpRoomInfo* TournamentRoom() {   // null if the player isn't in one
    // The pointer reaches into the current room without keeping it alive, so use it at once and
    // don't store it. It is also null in a room that has no tournament data.
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    return room && room->RoomInfo->CpInfo ? &*room->RoomInfo->CpInfo : nullptr;
}

void LobbyPenalizeWaiverPanel::OnShow() {
    const MobaRoom::CpRoomInfo* const room = TournamentRoom();
    const auto show = [](const Team& shown, const MobaRoom::CpRoomTeamInfo* team) {
        // Ticks from an earlier opening must not carry over to another room's teams.
        shown.check->SetIsOn(false);
        shown.nameText->SetText(team ? Format("{0} ({1})", team->Name, team->NameAbbr) : "");
        ShowMedal(*shown.medal, team ? team->Medal : 0);
    };
    show(blue, room ? room->BlueTeam() : nullptr);
    show(red, room ? room->RedTeam() : nullptr);
}

void LobbyPenalizeWaiverPanel::OnWaiverBtnClick() {
    // With no team ticked there is nothing to waive. This notice has no callback, so the panel
    // just stays open.
    if (!blue.check->isOn() && !red.check->isOn())
        return Window::Confirm("BattleTeam_PenalizeWaiver_NoChoiceConfirmDes",
                               {.title = "BattleTeam_PenalizeWaiver_NoChoiceConfirmTitle"});
    Window::Confirm(
        "BattleTeam_PenalizeWaiver_ConfirmDes",
        {.title = "BattleTeam_PenalizeWaiver_ConfirmTitle", .okCallback = bind<&This::OnConfirmed>(this)});
}

void LobbyPenalizeWaiverPanel::OnConfirmed(bool yes) {
    if (!yes) return;
    // The room is looked up again, as the player may have left it while the question was open. In
    // that case no event is raised and the panel still closes.
    if (const MobaRoom::CpRoomInfo* const room = TournamentRoom()) {
        MobaRoom::PenalizeWaiverArgs args{.CpId = room->CpId};
        // A tick counts only if its team is still there: with both ticked but no red team, just
        // the blue id is sent.
        if (blue.check->isOn() && room->BlueTeam()) args.TeamIds.push_back(room->BlueTeam()->TeamId);
        if (red.check->isOn() && room->RedTeam()) args.TeamIds.push_back(room->RedTeam()->TeamId);
        MobaRoom::RoomMgr::Instance().CurRoom()->RaiseEvent(RoomEventDefine::ROOM_PENALIZE_WAIVER, args);
    }
    CloseUI();
}

// ---- The result of a battle

void CompetitionEndPanel::OnShow() {
    // Connected before RefreshTeamInfo starts a roll, so that its end can't be missed.
    for (const Side* const side : {&blue, &red})
        side->score->Finished.Add(whileShown.bind<&This::OnRollFinished>(this));
    riseEffect->SetActive(false);
    continueButton->SetActive(false);
    const auto& end = CompetitionEndDataMgr::Instance().CpEndData;
    if (!end) GameLogging::Error("The tournament battle has no result");
    if (!end || !RefreshTeamInfo(*end)) ShowContinue();   // nothing else would show it
    if (end) RefreshTimer(*end);
}

void CompetitionEndPanel::OnHide() {
    for (const Side* const side : {&blue, &red}) side->rollEffect->SetActive(false);
    // The pending step goes before the event below, because RefreshRiseFx reads the result which
    // that event is about to discard.
    Core()->Timer().RemoveTimer(std::exchange(delay_, nullptr));
    Raise(UILogicEventDefine::UILogicEvent_DestroyCpEndData);
}

// A score rolls just for the side whose camp is WinCamp. If neither matches, both scores are plain
// text, no Finished event is due, and false makes OnShow offer the continue button itself.
bool CompetitionEndPanel::RefreshTeamInfo(const CompetitionEndData& end) {
    const auto *const blueTeam = end.GetBlueTeam(), *const redTeam = end.GetRedTeam();
    if (!blueTeam || !redTeam) {
        GameLogging::Error("The tournament battle has too few teams");
        return false;
    }
    constexpr Color normalColor{190 / 255.f, 190 / 255.f, 190 / 255.f, 1},
        highlightColor{231 / 255.f, 212 / 255.f, 95 / 255.f, 1};
    bool isRolling = false;
    const auto show = [&](const Side& side, const CompetitionEndArgs::CompetitionEndTeamData& team,
                          int other) {
        ShowMedal(*side.medal, team.Medal);
        side.nameText->SetText(team.Name);
        side.nameAbbrText->SetText(team.NameAbbr);
        // The colour follows the scores and the roll follows WinCamp. At 2:1 the first side is
        // highlighted; at 1:1 neither is.
        side.score->SetColor(team.Score > other ? highlightColor : normalColor);
        const bool won = team.Camp == end.WinCamp;
        side.rollEffect->SetActive(won);
        if (!won) return side.score->SetText(std::to_string(team.Score));
        side.score->SetInteger(team.Score);
        WwiseHelper::PostUISoundEvent("ui_competition_end_score");
        isRolling = true;
    };
    show(blue, *blueTeam, redTeam->Score);
    show(red, *redTeam, blueTeam->Score);
    return isRolling;
}

void CompetitionEndPanel::RefreshTimer(const CompetitionEndData& end) {
    UIClockText* const clock = clockText->Owner().Get<UIClockText>();
    if (!clock) return;
    // Stopped first, so a clock from an earlier showing doesn't run on when less than a second is
    // left now.
    clock->StopClock();
    if (end.LeftTime() < 1) return;
    clock->SetClock(end.LeftTime(), ClockType::MinSec, {}, LocalText("CompetitionEnd_NextTimeDes"));
    clock->StartClock();
}

void CompetitionEndPanel::RunAfter(int milliseconds, const TimePassedDelegate& step) {
    // The new timer takes the place of the old one, which is then removed, so at most one step is
    // pending. When a step schedules its successor, the removed timer is the one that has just
    // fired.
    Core()->Timer().RemoveTimer(std::exchange(delay_, Core()->Timer().AddTimer(milliseconds, step)));
}

void CompetitionEndPanel::OnRollFinished() {
    for (const Side* const side : {&blue, &red}) side->rollEffect->SetActive(false);
    RunAfter(1000, bind<&This::RefreshRiseFx>(this));
}

void CompetitionEndPanel::RefreshRiseFx() {
    const auto& end = CompetitionEndDataMgr::Instance().CpEndData;
    // The effect is for the player's own camp alone. If the other camp advances or the result is
    // gone, the chain ends here with the button.
    if (!end || end->RiseCamp != end->SelfCamp) return ShowContinue();
    // The final and the match for third place have no next round, so they announce a win; other
    // steps announce that the team goes on.
    riseText->SetText(LocalText(end->CpStep == SessionTypeEnum::Champion     ? "Cup.Won"
                                : end->CpStep == SessionTypeEnum::ThirdPlace ? "Cup.WonThird"
                                                                             : "UI.Cup.GoesOn"));
    riseEffect->SetActive(true);
    WwiseHelper::PostUISoundEvent("ui_competition_end_rise");
    RunAfter(1000, bind<&This::ShowContinue>(this));
}

void CompetitionEndPanel::OnContinueBtnClick() {
    // Read before closing, since OnHide asks for the result data to be destroyed.
    const bool isTournament = CompetitionEndDataMgr::Instance().IsBattleCpGame();
    CloseUI();
    if (isTournament)
        Raise(UILogicEventDefine::UILogicEvent_BattleEndPanelNew);   // ends the scene and this panel
}
}   // namespace GameUI
