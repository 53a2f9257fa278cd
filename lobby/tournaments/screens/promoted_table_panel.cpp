/*
 * Fills the knockout table of a tournament, with one tree for the title and one for third place.
 * OnInit gives both trees a factory for Node logic, which must be there before ShowTree first
 * places the nodes. OnShow replaces shown_ and then refreshes the trees, whose nodes read shown_
 * through their reference to the panel. The trees share the Node class and differ in the getter it
 * uses to find a team by level and index.
 */
#include "lobby/tournaments/screens/promoted_table_panel.h"
#include "lobby/teams/screens/team_panels.h"
#include "lobby/teams/team_requests.h"
#include "lobby/tournaments/screens/panel_values.h"
#include "lobby/tournaments/screens/tournament_views.h"

namespace GameUI {

void LobbyBattleTeamPromotedTablePanel::OnInit(UIPanel&) {
    const auto nodes = [this](GetNode getNode) {
        return [this, getNode] { return make<Node>(*this, getNode); };
    };
    championTree->BindNodeBusiness = nodes(&BattleTeamPromotedTableMsg::GetNodeFromChampionTree);
    thirdPlaceTree->BindNodeBusiness = nodes(&BattleTeamPromotedTableMsg::GetNodeFromThirdTree);
}

void LobbyBattleTeamPromotedTablePanel::OnDeinit() {
    // The copied items were made by the trees, so the trees have to destroy them.
    thirdPlaceTree->DisposeTree();
    championTree->DisposeTree();
}

void LobbyBattleTeamPromotedTablePanel::OnShow() {
    // An opening without an id repeats the last tournament: after 7, an intent value of 0 leaves
    // lastCpId_ at 7.
    if (const int id = GetIntentValue(tournamentId)) lastCpId_ = id;
    shown_ = TournamentSettingMsgMgr::Instance().GetOneTournamentSettingMsg(lastCpId_);
    const BattleTeamDataMgr& teams = BattleTeamDataMgr::Instance();
    for (const int step : shown_.PromotedTableMsg.Steps()) {
        const auto* const stage = teams.GetSessionData(step);
        if (!stage) continue;
        // Writes the stage's format to the labels if the current step is the one asked for. Steps
        // without a label here, such as the match for third place, match none of the calls.
        const auto say = [&](int which, std::initializer_list<UIText*> labels) {
            if (step != which) return;
            for (UIText* const label : labels) label->SetText(stage->FormatPattern());
        };
        say(SessionTypeEnum::To4, {leftEightText.get(), rightEightText.get()});
        say(SessionTypeEnum::To2, {leftFourText.get(), rightFourText.get()});
        say(SessionTypeEnum::Champion, {championText.get()});
    }
    const auto& dates = shown_.GamingDateGroup;
    timeLabel->SetText(DatesText(DateText(dates.StartDateTime, "BetGameRecordDateFormat"),
                                 DateText(dates.ShowEndDateTime, "BetGameRecordDateFormat")));
    if (const auto* const tournament = teams.GetTournamentData(shown_.TournamentId))
        gameLabel->SetText(LocalText("Battleteam_PromotedTitle", tournament->Des()));
    // Comes after shown_ is set, because placing a node at once reads its team from there.
    championTree->ShowTree();
    thirdPlaceTree->ShowTree();
}

void LobbyBattleTeamPromotedTablePanel::OnClose() {
    // Any status other than Member leads to the captain's panel.
    const bool isMember = BattleTeamDataMgr::Instance().Status() == TeamMemberStatus::Member;
    Core()->UI().Show(isMember ? "LobbyBattleTeamPanel_Member" : "LobbyBattleTeamPanel_Captain",
                      {teamTab = "TournamentTab"});
}

// ---- A team's place

void LobbyBattleTeamPromotedTablePanel::Node::OnInit(UIListItem& item) {
    item_ = &item;
    // Hidden until OnRefresh shows it. As that returns early for level 0, the root's item stays
    // hidden.
    item.SetActive(false);
    BindControls(item);
}

void LobbyBattleTeamPromotedTablePanel::Node::OnRefresh(int levelIndex, int nodeIndex) {
    if (!item_ || levelIndex == 0) return;   // the root has no team
    item_->SetActive(true);
    // Kept for OnInteraction, which needs the team that was last shown.
    node_ = (panel_.shown_.PromotedTableMsg.*getNode_)(levelIndex, nodeIndex);
    const bool hasTeam = node_.NodeState == TreeNodeState::CatchTeam;
    messageRoot->SetActive(hasTeam);
    dirtyText->SetActive(!hasTeam);
    used->SetActive(hasTeam);
    empty->SetActive(!hasTeam);
    dirtyText->SetText(LocalText(node_.NodeState == TreeNodeState::Empty ? "WaitTeam" : "DirtyTeam"));
    dirtyText->SetColor({0.5f, 0.5f, 0.5f, 1});
    if (!hasTeam) return;
    using enum TeamMsgStateEnum;
    // The first match decides, so a win takes precedence over the other two results. Without a
    // result the tag is hidden.
    const char* const result = node_.Is(Win)          ? "Win"
                               : node_.Is(Lucky)      ? "LuckyTeam"
                               : node_.Is(Abstention) ? "Abstention"
                                                      : nullptr;
    tag->SetActive(result != nullptr);
    if (result) stateText->SetText(LocalText(result));
    teamLNameText->SetText(node_.Team.BothNames());
    ShowMedal(*teamMedal, node_.Team.Medal);
}

void LobbyBattleTeamPromotedTablePanel::Node::RefreshState(int levelIndex, int nodeIndex,
                                                           const Vector2& selfPos, const Vector2& parentPos) {
    if (!item_ || levelIndex == 0) return;
    // Fetched here instead of taken from node_, because PlaceNode calls RefreshState before
    // OnRefresh and node_ would still be the old one.
    const TeamPromotedTreeNode node = (panel_.shown_.PromotedTableMsg.*getNode_)(levelIndex, nodeIndex);
    // The first half of a level lies on the left. Level 2 has 4 places, so 0 and 1 give 0 while 2
    // and 3 give 1.
    const int half = nodeIndex < (1 << levelIndex) / 2 ? 0 : 1;
    const bool isFinalist = levelIndex == 1, isUpper = nodeIndex % 2 == 0;
    const float width = std::abs(selfPos.x - parentPos.x), height = std::abs(selfPos.y - parentPos.y);
    for (int i = 0; i < 2; ++i) {
        diffRoots[i]->SetActive(!isFinalist && i == half);
        sameRoots[i]->SetActive(isFinalist && i == half);
    }
    // The line from a winner to its next place is lit.
    const bool light = node.Is(TeamMsgStateEnum::Win) || (!isFinalist && node.Is(TeamMsgStateEnum::Lucky));
    // Lights or greys one line and returns the rectangle of the variant in use, so just that one
    // gets resized.
    const auto show = [&](const Line& line, bool shown) {
        line.light->SetActive(shown && light);
        line.grey->SetActive(shown && !light);
        return (light ? line.light : line.grey)->UiRect();
    };
    if (isFinalist) {
        UIRect line = show(same[half], true);
        // The two finalists' lines are straight: they stretch to the parent and keep their
        // thickness.
        line.SetSize({width, line.Size().y});
        return;
    }
    show((isUpper ? lower : upper)[half], false);
    // Two of the four elbows are rotated by 90 degrees.
    const bool isRotated = isUpper == (half == 1);
    show((isUpper ? upper : lower)[half], true)
        .SetSize(isRotated ? Vector2{height, width} : Vector2{width, height});
}

void LobbyBattleTeamPromotedTablePanel::Node::OnInteraction() {
    const std::string& team = node_.Team.TeamId;
    // Places without a team and the player's own team don't react to a click.
    if (node_.NodeState == TreeNodeState::CatchTeam && team != BattleTeamDataMgr::Instance().TeamID())
        BattleTeamMsgMgr::SendQueryOtherBattleTeamDataToServer(team);
}
}   // namespace GameUI
