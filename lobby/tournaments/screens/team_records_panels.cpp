/*
 * Shows a team's tournaments as a row of cards that open to their battles, and a ranking of the
 * best teams. Queries go out for TeamId(), replies come back as events, and the handlers rebuild
 * the rows from shared managers. Open switches the expanded card and asks for its battles if none
 * are loaded, while the last card asks for further tournaments. The ranking is drawn from the data
 * at hand first and again when the reply arrives.
 */
#include "lobby/tournaments/screens/team_records_panels.h"
#include "base/game_time.h"
#include "core/app/global_define.h"
#include "core/panels/windows/window.h"
#include "lobby/profile/events.h"
#include "lobby/teams/team_requests.h"
#include "lobby/tournaments/events.h"
#include "lobby/tournaments/screens/tournament_views.h"

namespace GameUI {
namespace Event = BattleTeamEvent;
using Requests = BattleTeamMsgMgr;
static BattleTeamDataMgr& Teams() { return BattleTeamDataMgr::Instance(); }
static BattleTeamTournamentDataMgr& Records() { return BattleTeamTournamentDataMgr::Instance(); }

// ---- A team's tournaments

std::string LobbyBattleTeamSeasonPanel::TeamId() const { return Teams().TeamID(); }

// Read anew for each query and battle row, so TempTeamInfo has to keep the same team while the
// panel is shown.
std::string LobbyBattleTeamOtherSeasonPanel::TeamId() const {
    return Teams().TempTeamInfo.BaseTeamInfo.TeamID;
}

void LobbyBattleTeamSeasonPanel::OnInit(UIPanel&) {
    contentList->GetCellSizeByIndex = [this](int index) {
        const Rect view = scroll->UiRect().Rect();
        // The open card fills the view and the others keep cardWidth. The result depends on open_,
        // so a change to it needs RefreshLayout.
        return Vector2{index == open_ ? view.w : cardWidth, view.h};
    };
}

void LobbyBattleTeamSeasonPanel::OnShow() {
    Listen<&This::ShowTournaments>(Event::LOBBYBATTLETEAM_TOURNAMENT_RESPONSE);
    Listen<&This::ShowBattles>(Event::LOBBYBATTLETEAM_QUERY_ONETOURNAMENTSESSIONMSG);
    Listen<&This::ShowRecord>(LobbyEvent::LOBBY_PERSONAL_SHOW_BATTLERESULT);
    // The records are shared with the panel for other teams, so what is left from there must go
    // before the first query starts at offset 0.
    Records().Clear();
    Records().CanContinueQuery = true;
    Records().QueryOffSet = 0;
    // Until the reply arrives an empty list doesn't mean that there are no tournaments.
    noMore->SetActive(false);
    contentList->SetCount(0);
    QueryTournamentData();
}

void LobbyBattleTeamSeasonPanel::OnHide() {
    // Resets the open card but not returnTournamentId_, which has to survive until the panel is
    // shown again.
    open_ = -1;
    scroll->SetInteractable(true);
    contentList->SetCount(0);
    Records().Clear();
}

void LobbyBattleTeamSeasonPanel::QueryTournamentData() {
    Requests::QueryTournamentRecords(TeamId(), Records().QueryOffSet);
}

void LobbyBattleTeamSeasonPanel::ShowTournaments() {
    const int count = int(Records().Tournament().size());
    noMore->SetActive(count == 0);
    scroll->SetActive(count > 0);
    contentList->Show(Records().Tournament());
    // Reopens the card that was open when a battle's record was shown. The exchange makes this
    // happen once, and if the tournament isn't in the list by then, it is forgotten.
    if (const int id = std::exchange(returnTournamentId_, 0)) {
        const auto& all = Records().Tournament();
        const auto left = std::ranges::find(all, id, &BattleTeamTournament::TournamentID);
        if (left != all.end()) Open(int(left - all.begin()));
    }
}

void LobbyBattleTeamSeasonPanel::ShowRecord() {
    const auto& all = Records().Tournament();
    // Noted before the details panel is shown, because OnHide resets open_ and clears the records.
    // The id is kept instead of the index, since the list is loaded anew.
    if (open_ >= 0 && open_ < int(all.size())) returnTournamentId_ = all[open_].TournamentID;
    Core()->UI().Show(DetailsPanel());
}

void LobbyBattleTeamSeasonPanel::Open(int index) {
    // An index of -1 passes the second test and closes the open card. A repeated call for the same
    // card changes nothing.
    if (index == open_ || index >= int(Records().Tournament().size())) return;
    open_ = index;
    // An open card fills the view, so scrolling is off until it is closed.
    scroll->SetInteractable(index < 0);
    // Must follow the change of open_, which decides the cell sizes.
    contentList->RefreshLayout();
    if (index >= 0) {
        UIRect place = contentList->UiRect();
        // The cards before the open one have the normal width, so this moves its left edge to the
        // start of the view. With a cardWidth of 300, index 2 gives -600.
        place.SetPositionUi({-cardWidth * float(index), place.PositionUi().y});
        const auto& tournament = Records().Tournament()[index];
        // Battles that are already loaded aren't queried again.
        if (tournament.Sessions.empty())
            Requests::QueryOneTournamentSessionsRecords(TeamId(), tournament.TournamentID);
    }
    contentList->SetViewPortDirty();
    // Refreshes the other cards too, so the one that was open before drops its tick and its
    // battles.
    contentList->RefreshAll();
}

void LobbyBattleTeamSeasonPanel::Card::OnRefresh() {
    const auto& all = Records().Tournament();
    const auto shown = Entry(all);
    if (!shown) return;   // the screen is closing
    // A copy, so sorting the battles in ShowBattles doesn't reorder the shared record. The battle
    // rows index into this copy.
    tournament_ = *shown;
    const std::int64_t now = Clocks::Lobby().NowSeconds();
    // The start belongs to the running time and the end doesn't. With opening at 100 and closing
    // at 200, 99 is upcoming, 100 to 199 is hot and 200 is over.
    const bool isUpcoming = tournament_.OpenDateTime > now,
               hot = !isUpcoming && tournament_.CloseDateTime > now, open = panel.open_ == Index();
    hotBg->SetActive(hot);
    normalBg->SetActive(!hot);
    // Both boxes get the same tick, but just the one that goes with the current background is
    // visible.
    for (const auto* const box : {&checkBox, &hotStateCheckBox}) {
        (*box)->SetActive((box == &hotStateCheckBox) == hot);
        (*box)->Set(open, false);
    }
    const int ranking = tournament_.Ranking;
    stateText->SetText(isUpcoming ? LocalText("BattleTeam_Tournament_Wait")
                       : hot      ? LocalText("BattleTeam_Tournament_HOT")
                                  : LocalText("BattleTeam_Tournament_Ranking", ranking));
    const auto* const row = Teams().GetTournamentData(tournament_.TournamentID);
    // A missing row is reported for finished tournaments alone; the name stays empty and the icon
    // hidden in the other cases too.
    if (!row && !isUpcoming && !hot)
        GameLogging::Error("Tournament {0} is missing from the tournament table", tournament_.TournamentID);
    nameText->SetText(row ? row->Des() : "");
    rankIcon->SetActive(row != nullptr);
    // Places 4 to 16 share one icon. A tournament that isn't over, or a place outside 1 to 16,
    // gets the waiting icon.
    if (row)
        rankIcon->SetSpriteAsync(isUpcoming || hot || ranking < 1 || ranking > 16 ? row->waitIcon
                                 : ranking == 1                                   ? row->firstIcon
                                 : ranking == 2                                   ? row->secondIcon
                                 : ranking == 3                                   ? row->thirdIcon
                                                                                  : row->otherIcon);
    dateText->SetText(
        DatesText(DateText(tournament_.OpenDateTime, "BattleTeam_Tournament_OpenDateTimeFormat"),
                  DateText(tournament_.CloseDateTime, "BattleTeam_Tournament_CloseDateTimeFormat")));
    ShowBattles(open);
    // Showing the last card loads more: with 10 tournaments that is index 9. CanContinueQuery ends
    // this.
    if (Index() + 1 == int(all.size()) && Records().CanContinueQuery) panel.QueryTournamentData();
}

// Removing the tick closes the card through the index -1.
void LobbyBattleTeamSeasonPanel::Card::OnCheck(UICheckBox&, bool on) { panel.Open(on ? Index() : -1); }

void LobbyBattleTeamSeasonPanel::Card::ShowBattles(bool open) {
    tournament_.SortSession();
    // A closed card counts as having no battles, so it keeps no rows for them.
    const int count = open ? int(tournament_.Sessions.size()) : 0;
    expandRoot->SetActive(open);
    recordScroll->SetActive(count > 0);
    noMore->SetActive(count == 0);
    listContent->SetCount(count);
}

void LobbyBattleTeamSeasonPanel::Card::Battle::OnRefresh() {
    const auto battle = Entry(card_.tournament_.Sessions);
    if (!battle) return;
    const std::string team = card_.panel.TeamId();
    const auto* const name =
        Teams().GetSessionRecordData(card_.tournament_.TournamentID, battle->SessionType);
    battleNameText->SetText(name ? name->Name() : "");
    battleDateText->SetText(DateText(battle->JoinDateTime, "BattleTeam_Tournament_SessionJoinTimeFormat"));
    // Seen from the team whose panel this is: its own result goes to one side and the opponent's
    // to the other.
    self.Show(battle->GetSessionInfoByTeamID(team));
    other.Show(battle->GetSessionInfoExceptTeamID(team));
}

void LobbyBattleTeamSeasonPanel::Card::Battle::Side::Show(const SessionJoinTeamInfo* team) const {
    // A null team blanks the whole side, so nothing stays from an earlier refresh of the row.
    ShowMedal(*medal, team ? team->Medal : 0);
    nameText->SetText(team ? team->TeamSName : "");
    killText->SetText(team ? std::to_string(team->killNum) : "");
    stateText->SetText(!team ? ""
                             : LocalText(team->isWin ? "BattleTeam_TournamentSession_Win"
                                                     : "BattleTeam_TournamentSession_Fail"));
}

void LobbyBattleTeamSeasonPanel::Card::Battle::OnClick() {
    const auto battle = Entry(card_.tournament_.Sessions);
    if (!battle) return;
    // Without an id there is no record to ask for, so the player gets a hint instead.
    if (battle->BattleId.empty()) return Window::Hint("Cup.NoBattle");
    const auto* const team = battle->GetSessionInfoByTeamID(card_.panel.TeamId());
    // The camp is -1 if the team isn't found in this battle.
    Requests::QueryBattleRecord(battle->BattleId, team ? team->Camp : -1);
}

// ---- The best teams

static BattleTeamRankDataMgr& RankData() { return BattleTeamRankDataMgr::Instance(); }

void LobbyBattleTeamRankPanel::OnShow() {
    Listen<&LobbyBattleTeamRankPanel::Refresh>(Event::LOBBYBATTLETEAM_RANK);
    // Shows the ranking that is already loaded, so the player needn't wait for the reply, which
    // calls Refresh again.
    Refresh();
    Requests::QueryBattleteamRank();   // another tournament may have ended
}

void LobbyBattleTeamRankPanel::Refresh() {
    worldList->Show(RankData().AllRankData);
    // The flag serves as the number of rows: one for the player's own team, or none without a
    // team.
    playerList->SetCount(Teams().IsHaveBattleTeam());
}

// order counts from 1, and 0 means unranked. An order of 2 lights the second medal, and 5 shows
// the number instead; 0 shows neither.
void LobbyBattleTeamRankPanel::Row::Show(const TournamentTeam& team, int order, bool isOwn) {
    for (int i = 0; i < 3; ++i) medals[i]->SetActive(order == i + 1);
    rankText->SetActive(order > 3);
    rankText->SetText(std::to_string(order));
    noRankText->SetActive(false);
    lNameText->SetText(team.TeamLName);
    sNameText->SetText(team.TeamSName);
    scoreNumText->SetText(std::to_string(team.Score));
    ShowMedal(*headIcon, team.Medal);
    const Color color = isOwn ? GlobalDefine::ColorYellow : Color();
    rankText->SetColor(color);
    // Set for other teams as well, so a row that showed the own team before loses its yellow.
    for (UIText* const text : {lNameText.get(), sNameText.get(), scoreNumText.get()}) text->SetColor(color);
}

void LobbyBattleTeamRankPanel::PlayerListUIListItemBusiness::OnRefresh() {
    const BattleTeamBaseInfo* const ownTeam = Teams().TeamBaseInfo();
    if (!ownTeam) return;
    const int order = RankData().RankOf(ownTeam->TeamID);
    checkmarkImage->SetActive(false);
    // RankOf counts from 1 and the list from 0, so rank 3 reads entry 2. An unranked team gets a
    // score of 0 without touching the list.
    Show({ownTeam->TeamID, ownTeam->TeamLName, ownTeam->TeamSName, ownTeam->TeamMedal,
          order ? RankData().AllRankData[order - 1].Score : 0},
         order, true);
}

// Null after the list was cleared, such as when the player has left their team.
const TournamentTeam* LobbyBattleTeamRankPanel::WorldListUIListItemBusiness::Team() const {
    return Entry(RankData().AllRankData).get();
}

void LobbyBattleTeamRankPanel::WorldListUIListItemBusiness::OnRefresh() {
    checkmarkImage->SetActive(Index() % 2 == 0);
    // The place shown is the position in AllRankData, which therefore has to be in ranking order.
    if (Team()) Show(*Team(), Index() + 1, Team()->TeamId == Teams().TeamID());
}

void LobbyBattleTeamRankPanel::WorldListUIListItemBusiness::OnClick() {
    // A click on the own team or on a row without an entry sends no query.
    if (Team() && Team()->TeamId != Teams().TeamID())
        Requests::SendQueryOtherBattleTeamDataToServer(Team()->TeamId);
}
}   // namespace GameUI
