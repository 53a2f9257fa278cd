/*
 * Builds the messages about battle teams, invitations, applications and tournaments and hands them
 * to the lobby connection. Small templates derived from the message types fill in the ids that
 * many requests share, so a method sets just the fields that are left. The own team's id is read
 * from BattleTeamDataMgr while a message is being built, and browsing takes its offset and sort
 * order from RecruitDataMgr, so both must be current before a call. No method returns the lobby's
 * answer.
 */
#include "lobby/teams/team_requests.h"
#include "lobby/records/personal_records.h"
#include "net/ask_lobby.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/tournaments.h"

using namespace GameMsg;

// Adds no fields, so it can be sent wherever a Request is expected. The id is a snapshot from the
// moment of construction: build the message right before sending it, not ahead of a change of
// team.
template <class Request> struct ForOwnTeam : Request {
    // The base depends on the template parameter, so without this-> the compiler wouldn't look for
    // the field there.
    ForOwnTeam() { this->BattleTeamId = BattleTeamDataMgr::Instance().TeamID(); }
};

// The team's id is already set when this constructor runs, since the base is constructed first.
// Request needs both a BattleTeamId and a TargetId, or the instantiation fails to compile.
template <class Request> struct AboutPlayer : ForOwnTeam<Request> {   // or an applicant
    explicit AboutPlayer(const std::string& roleID) { this->TargetId = roleID; }
};

void BattleTeamMsgMgr::QueryMyTeamMemberInfo() { AskLobbyInTurn(QueryMyBattleTeamMembersRequest()); }

void BattleTeamMsgMgr::SendQueryOtherBattleTeamDataToServer(const std::string& teamID) {
    // The member pointer names the field that receives the argument, which spares a local request.
    // The id comes from the caller because the team needn't be the player's own.
    AskLobbyInTurn<&QueryOtherBattleTeamRequest::BattleTeamId>(teamID);
}

void BattleTeamMsgMgr::SendCreateMsgToServer(int medal, const std::string& lName, const std::string& sName) {
    // Fields and arguments are paired by position. Name and NameAbbr both take strings, so
    // swapping them would compile and send the names the wrong way round.
    AskLobbyInTurn<&CreateBattleTeamRequest::Medal, &CreateBattleTeamRequest::Name,
                   &CreateBattleTeamRequest::NameAbbr>(medal, lName, sName);
}

void BattleTeamMsgMgr::SendQuitTeamMsgToServer() { TellLobby(ForOwnTeam<QuiteBattleTeamRequest>()); }
void BattleTeamMsgMgr::SendDismissTeamMsgToServer() { TellLobby(ForOwnTeam<DissmissBattleTeamRequst>()); }

void BattleTeamMsgMgr::SendEditorDeclarationMsgToServer(const std::string& text) {
    ForOwnTeam<ChangeBattleTeamDecRequest> request;
    request.Content = text;
    AskLobbyInTurn(request);
}

void BattleTeamMsgMgr::SendSetViceCaptainMsgToServer(const std::string& roleID) {
    AskLobbyInTurn(AboutPlayer<HireMemberToViceCaptainRequest>(roleID));
}

void BattleTeamMsgMgr::SendRMViceCaptainMsgToServer(const std::string& roleID) {
    AskLobbyInTurn(AboutPlayer<FireMemberFromViceCaptainRequest>(roleID));
}

void BattleTeamMsgMgr::SendChangeCaptainMsgToServer(const std::string& roleID) {
    AskLobbyInTurn(AboutPlayer<TransferCaptainRequest>(roleID));
}

void BattleTeamMsgMgr::SendKickMemberMsgToServer(const std::string& roleID) {
    TellLobby(AboutPlayer<KickMemberFromTeamRequest>(roleID));
}

void BattleTeamMsgMgr::SendChangeMemberPosMsgToServer(const std::string& roleID, int mainPos, int secondPos) {
    ForOwnTeam<SetMemberPosWayRequest> request;
    request.TargetId = roleID;
    // The order carries the meaning: the main position comes first, the second one after it.
    request.PosWay = {mainPos, secondPos};
    AskLobbyInTurn(request);
}

// ---- Invitations

void BattleTeamMsgMgr::SendQueryFriendStatusToServer(const std::vector<std::string>& uids) {
    QueryInviteUserStatusRequest request;
    // Copies the ids by iterators in the caller's order; an empty list still sends a request.
    request.Uids.assign(uids.begin(), uids.end());
    AskLobbyInTurn(request);
}

void BattleTeamMsgMgr::SendFriendSuggestMsgToServer(const std::vector<std::string>& uids,
                                                    const std::string& text) {
    ForOwnTeam<InviteFriendToJoinTeamRequest> request;
    request.Uids.assign(uids.begin(), uids.end());
    request.RecContent = text;
    AskLobbyInTurn(request);
}

// The team's id comes from the invitation and not from BattleTeamDataMgr, because the player is
// answering for a team that isn't theirs yet.
void BattleTeamMsgMgr::SendResponseInviteJoinMsgToServer(bool accepts, const std::string& teamId,
                                                         const std::string& inviter,
                                                         const std::string& text) {
    // Accepting and refusing use unrelated message types with the same field names, so a generic
    // lambda fills in either. It takes the request by value and changes its own copy.
    const auto answer = [&](auto request) {
        request.BattleTeamId = teamId;
        request.RecId = inviter;
        // The check depends on the type of the request, so a message without RecContent still
        // compiles, and the text is then dropped.
        if constexpr (requires { request.RecContent; }) request.RecContent = text;
        TellLobby(request);
    };
    if (accepts)
        answer(AgreeInvitationOfJoinTeamRequest());
    else
        answer(RefuseInvitationOfJoinTeamRequest());
}

// ---- Looking for members, and applications

void BattleTeamMsgMgr::QueryBattleTeamPostRecruitInfo() {
    AskLobbyInTurn(ForOwnTeam<QueryBattleTeamRecruitRequest>());
}

// Sends the whole post each time, including the switch, so the caller has to fill in the fields
// that it doesn't mean to change, too.
void BattleTeamMsgMgr::SendRecruitMsgMsgToServer(const BattleTeamPostRecruitData& post) {
    ForOwnTeam<SetBattleTeamRecruitRequest> request;
    request.SwitchFlag = post.IsOn;
    request.ReqLadderLevel = post.MinRankLevel;
    request.ReqPosWay = post.PosDef;
    request.ReqExplain = post.Des;
    AskLobbyInTurn(request);
}

void BattleTeamMsgMgr::SendQueryApplyListMsgToServer() {
    AskLobbyInTurn(ForOwnTeam<QueryBattleTeamApplyListRequest>());
}

// The applicant's id goes into TargetId, the same field that holds a member's id in the requests
// above.
void BattleTeamMsgMgr::SendAcceptMsgOfApplyInfoToServer(const std::string& applyID) {
    AskLobbyInTurn(AboutPlayer<AgreeApplyMsgRequest>(applyID));
}

void BattleTeamMsgMgr::SendRefuseMsgOfApplyInfoToServer(const std::string& applyID) {
    AskLobbyInTurn(AboutPlayer<RefuseApplyMsgRequse>(applyID));
}

void BattleTeamMsgMgr::SendBatchRefuseMsgOfApplyInfoToServer() {
    AskLobbyInTurn(ForOwnTeam<RefuseAllApplyMsgRequest>());
}

// Both read marks share one message and differ only in Type: 1 for the applicant's own letter, 2
// for the other one.
static void SendRead(const std::string& applyID, int letter) {
    ForOwnTeam<SetApplyContentStateRequest> request;
    request.TargetId = applyID;
    request.Type = letter;
    TellLobby(request);
}

void BattleTeamMsgMgr::SendSelfMailReadMsgToServer(const std::string& applyID) { SendRead(applyID, 1); }
void BattleTeamMsgMgr::SendOtherMailReadMsgToServer(const std::string& applyID) { SendRead(applyID, 2); }

// ---- Looking for a team

static void SendApplication(const std::string& team, SignFlag flag) {
    // Applying and withdrawing are the same message; only the flag tells them apart.
    AskLobbyInTurn<&ApplyBattleTeamRequest::BattleTeamId, &ApplyBattleTeamRequest::Flag>(team, flag);
}

void BattleTeamMsgMgr::SendToJoinMsgToServer(const std::string& team) {
    SendApplication(team, SignFlag::SignUp);
}

void BattleTeamMsgMgr::SentToCancelJoinMsgToServer(const std::string& team) {
    SendApplication(team, SignFlag::Withdraw);
}

void BattleTeamMsgMgr::SendRecommendMail(const std::string& team, const std::string& content) {
    AskLobbyInTurn<&CommitApplyContentRequest::BattleTeamId, &CommitApplyContentRequest::ReqContent>(team,
                                                                                                     content);
}

void BattleTeamMsgMgr::SendQueryMyApplyRecruitData() {
    AskLobbyInTurn<&QueryMyApplyRecruitTeamRequest::Sort>(int(RecruitDataMgr::Instance().SortType()));
}

// Asks for one page of OnePageNum teams. The offset and the order aren't parameters: whoever turns
// the page or changes the order must update RecruitDataMgr first, or the same page is requested
// again.
void BattleTeamMsgMgr::SendQueryRecruitDataToServer() {
    QueryRecruitTeamBySortRequest request;
    request.Offset = RecruitDataMgr::Instance().OffSet();
    request.Sort = int(RecruitDataMgr::Instance().SortType());
    request.Count = RecruitDataMgr::OnePageNum;
    AskLobbyInTurn(request);
}

void BattleTeamMsgMgr::SendSearchRecruitDataToServer(const std::string& pattern) {
    // Shares the offset with the browsing above but sends neither an order nor a page size.
    AskLobbyInTurn<&QuerySearchRecruitTeamRequest::Offset, &QuerySearchRecruitTeamRequest::Name>(
        RecruitDataMgr::Instance().OffSet(), pattern);
}

// ---- Tournaments

template <class Request> struct ForTournament : Request {
    explicit ForTournament(int tournamentId) { this->CpId = tournamentId; }
};

void BattleTeamMsgMgr::SignCompetition(int tournamentId, SignFlag flag) {
    // The templates nest: the inner one has set the team's id before the outer one sets the
    // tournament's.
    ForTournament<ForOwnTeam<SignCompetitionRequest>> request(tournamentId);
    request.Flag = flag;
    AskLobbyInTurn(request);
}

// Sent immediately, beside the request of the surrounding screen.
void BattleTeamMsgMgr::QueryAll() { TellLobby(QueryAllCompetitionRequest()); }

void BattleTeamMsgMgr::QueryMyCpDetail(int tournamentId) {
    TellLobby(ForTournament<ForOwnTeam<QueryMyCpDetailRequest>>(tournamentId));
}

void BattleTeamMsgMgr::QuerySchedule(int tournamentId) {
    TellLobby(ForTournament<ForOwnTeam<QueryCpScheduleRequest>>(tournamentId));
}

void BattleTeamMsgMgr::QueryCpVersusList(int tournamentId) {
    // Without ForOwnTeam, as the table belongs to the tournament and not to one team.
    ForTournament<QueryCpVersusListRequest> request(tournamentId);
    request.LookTopStep = 8;
    TellLobby(request);
}

void BattleTeamMsgMgr::QueryCustomMatchListMsg(int tournamentId) {
    AskLobbyInTurn(ForTournament<QueryCustomMatchListRequest>(tournamentId));
}

void BattleTeamMsgMgr::QueryTournamentRecords(const std::string& team, int offset) {
    // The page size is fixed at 20, so a caller that pages through the records should move the
    // offset in steps of 20.
    AskLobbyInTurn<&QueryCpRecordsRequest::BattleTeamId, &QueryCpRecordsRequest::Offset,
                   &QueryCpRecordsRequest::Count>(team, offset, 20);
}

void BattleTeamMsgMgr::QueryOneTournamentSessionsRecords(const std::string& team, int tournamentId) {
    ForTournament<QueryCpVersusesRequest> request(tournamentId);
    // Set by hand instead of through ForOwnTeam, so that other teams' battles can be queried as
    // well.
    request.BattleTeamId = team;
    AskLobbyInTurn(request);
}

void BattleTeamMsgMgr::QueryBattleRecord(const std::string& record, int camp) {
    // The helper isn't given the camp, so it is left in BattleTeamDataMgr before the query starts.
    // There is one such value, and the next query overwrites it.
    BattleTeamDataMgr::Instance().QueryCamp = camp;
    DetailsHelper::OnQueryBattleRecordBefore(record, BattleRecordsData::BattleTeam);
}

void BattleTeamMsgMgr::QueryBattleteamRank() { AskLobbyInTurn(QueryBattleteamRaceRankRequest()); }
