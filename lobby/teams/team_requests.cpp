#include "lobby/teams/team_requests.h"
#include "lobby/records/personal_records.h"
#include "net/messages/battle_teams.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/tournaments.h"
#include "net/net_manager.h"

using namespace GameMsg;
using Id = ELobbyMsgProto;
using Requests = BattleTeamMsgMgr;

enum Wait : bool { Waits = true, GoesOn = false };
static bool Send(int id, const Message& request, Wait wait) {
    return NetManager::Instance().SendToServerLobbyProtocol(id, request, PackageType::PKG_DATA, wait);
}
template <class Request> struct ForOwnTeam : Request {
    ForOwnTeam() { this->BattleTeamId = BattleTeamDataMgr::Instance().TeamID(); }
};
template <class Request> static bool SendOf(int id, const std::string& roleID, Wait wait = Waits) {
    ForOwnTeam<Request> request;
    request.TargetId = roleID;
    return Send(id, request, wait);
}

void Requests::QueryMyTeamMemberInfo() {
    Send(Id::QueryMyBattleTeamMember, QueryMyBattleTeamMembersRequest(), Waits);
}
void Requests::SendQueryOtherBattleTeamDataToServer(const std::string& teamID) {
    QueryOtherBattleTeamRequest request;
    request.BattleTeamId = teamID;
    Send(Id::QueryOtherTeam, request, Waits);
}
void Requests::SendCreateMsgToServer(int medal, const std::string& lName, const std::string& sName) {
    CreateBattleTeamRequest request;
    request.Medal = medal;
    request.Name = lName;
    request.NameAbbr = sName;
    Send(Id::CreateBattleTeam, request, Waits);
}
void Requests::SendQuitTeamMsgToServer() {
    Send(Id::QuitBattleTeam, ForOwnTeam<QuiteBattleTeamRequest>(), GoesOn);
}
void Requests::SendDissmissTeamMsgToServer() {
    Send(Id::DissmissBattleTeam, ForOwnTeam<DissmissBattleTeamRequst>(), GoesOn);
}
void Requests::SendEditorDeclarationMsgToServer(const std::string& text) {
    ForOwnTeam<ChangeBattleTeamDecRequest> request;
    request.Content = text;
    Send(Id::ChangeBattleTeamDec, request, Waits);
}
void Requests::SendSetViceCaptainMsgToServer(const std::string& roleID) {
    SendOf<HireMemberToViceCaptainRequest>(Id::HireViceCaptain, roleID);
}
void Requests::SendRMViceCaptainMsgToServer(const std::string& roleID) {
    SendOf<FireMemberFromViceCaptainRequest>(Id::FireViceCaptain, roleID);
}
void Requests::SendChangeCaptainMsgToServer(const std::string& roleID) {
    SendOf<TransferCaptainRequest>(Id::TransferCaptain, roleID);
}
void Requests::SendKickMemberMsgToServer(const std::string& roleID) {
    SendOf<KickMemberFromTeamRequest>(Id::KickOneMember, roleID, GoesOn);
}
void Requests::SendChangeMemberPosMsgToServer(const std::string& roleID, int mainPos, int secondPos) {
    ForOwnTeam<SetMemberPosWayRequest> request;
    request.TargetId = roleID;
    request.PosWay = {mainPos, secondPos};
    Send(Id::SetMemberPos, request, Waits);
}

// ---- Invitations

void Requests::SendQueryFriendStatusToServer(const std::vector<std::string>& uids) {
    QueryInviteUserStatusRequest request;
    request.Uids.assign(uids.begin(), uids.end());
    Send(Id::QueryInviteUsersStatus, request, Waits);
}
void Requests::SendFriendSuggestMsgToServer(const std::vector<std::string>& uids, const std::string& text) {
    ForOwnTeam<InviteFriendToJoinTeamRequest> request;
    request.Uids.assign(uids.begin(), uids.end());
    request.RecContent = text;
    Send(Id::InviteFriendToJoinBattleTeam, request, Waits);
}
void Requests::SendResonseInviteJoinMsgToServer(bool agrees, const std::string& teamId,
                                                const std::string& inviter, const std::string& text) {
    const auto answer = [&](auto request, int id) {
        request.BattleTeamId = teamId;
        request.RecId = inviter;
        if constexpr (requires { request.RecContent; }) request.RecContent = text;
        Send(id, request, GoesOn);
    };
    agrees ? answer(AgreeInvitationOfJoinTeamRequest(), Id::AgreeJoinTeamInvitation)
           : answer(RefuseInvitationOfJoinTeamRequest(), Id::RefuseJoinTeamInvitation);
}

// ---- Whom the team looks for, and who wants to join it

void Requests::QueryBattleTeamPostRecruitInfo() {
    Send(Id::QueryBattleTeamPostRecruit, ForOwnTeam<QueryBattleTeamRecruitRequest>(), Waits);
}
void Requests::SendRecruitMsgMsgToServer(const BattleTeamPostRecruitData& post) {
    ForOwnTeam<SetBattleTeamRecruitRequest> request;
    request.SwitchFlag = post.IsOn;
    request.ReqLadderLevel = post.MinRankLevel;
    request.ReqPosWay = post.PosDef;
    request.ReqExplain = post.Des;
    Send(Id::SetBattleTeamPostRecruit, request, Waits);
}
void Requests::SendQueryApplyListMsgToServer() {
    Send(Id::QueryTeamApplyList, ForOwnTeam<QueryBattleTeamApplyListRequest>(), Waits);
}
bool Requests::SendAcceptMsgOfApplyInfoToServer(const std::string& applyID) {
    return SendOf<AgreeApplyMsgRequest>(Id::AgreeApplyMsg, applyID);
}
bool Requests::SendRefuseMsgOfApplyInfoToServer(const std::string& applyID) {
    return SendOf<RefuseApplyMsgRequse>(Id::RefuseApplyMsg, applyID);
}
void Requests::SendBatchRefuseMsgOfApplyInfoToServer() {
    Send(Id::RefuseAllApplyMsg, ForOwnTeam<RefuseAllApplyMsgRequest>(), Waits);
}
static void SendRead(const std::string& applyID, int letter) {
    ForOwnTeam<SetApplyContentStateRequest> request;
    request.TargetId = applyID;
    request.Type = letter;
    Send(Id::SetApplyContentState, request, GoesOn);
}
void Requests::SendSelfMailReadMsgToServer(const std::string& applyID) { SendRead(applyID, 1); }
void Requests::SendOtherMailReadMsgToServer(const std::string& applyID) { SendRead(applyID, 2); }

// ---- Who looks for a team

static void SendApplication(const std::string& team, int flag) {
    ApplyBattleTeamRequest request;
    request.BattleTeamId = team;
    request.Flag = flag;
    Send(Id::ApplyBattleTeam, request, Waits);
}
void Requests::SendToJoinMsgToServer(const std::string& team) { SendApplication(team, 1); }
void Requests::SentToCancelJoinMsgToServer(const std::string& team) { SendApplication(team, 2); }
void Requests::SendRecommendMail(const std::string& team, const std::string& content) {
    CommitApplyContentRequest request;
    request.BattleTeamId = team;
    request.ReqContent = content;
    Send(Id::CommitApplyContent, request, Waits);
}
void Requests::SendQueryMyApplyRecruitData() {
    QueryMyApplyRecruitTeamRequest request;
    request.Sort = int(RecruitDataMgr::Instance().SortType());
    Send(Id::QueryMyApplyRecruitTeam, request, Waits);
}
void Requests::SendQueryRecruitDataToServer() {
    QueryRecruitTeamBySortRequest request;
    request.Offset = RecruitDataMgr::Instance().OffSet();
    request.Sort = int(RecruitDataMgr::Instance().SortType());
    request.Count = RecruitDataMgr::OnePageNum;
    Send(Id::QueryRecruitTeamBySort, request, Waits);
}
void Requests::SendSearchRecruitDataToServer(const std::string& pattern) {
    QuerySearchRecruitTeamRequest request;
    request.Offset = RecruitDataMgr::Instance().OffSet();
    request.Name = pattern;
    Send(Id::SearchRecruitTeam, request, Waits);
}

// ---- Tournaments

template <class Request> struct About : Request {
    explicit About(int tournamentId) { this->CpId = tournamentId; }
};
void Requests::SignCompetition(int tournamentId, SignFlag flag) {
    About<ForOwnTeam<SignCompetitionRequest>> request(tournamentId);
    request.Flag = flag;
    Send(Id::SignCompetition, request, Waits);
}
// It goes out beside what the screen around it has just asked for.
void Requests::QueryAll() { Send(Id::QueryAllCompetition, QueryAllCompetitionRequest(), GoesOn); }
void Requests::QueryMyCpDetail(int tournamentId) {
    Send(Id::QueryMyCpDetail, About<ForOwnTeam<QueryMyCpDetailRequest>>(tournamentId), GoesOn);
}
void Requests::QuerySchedule(int tournamentId) {
    Send(Id::QueryCpSchedule, About<ForOwnTeam<QueryCpScheduleRequest>>(tournamentId), GoesOn);
}
void Requests::QueryCpVersusList(int tournamentId) {
    About<QueryCpVersusListRequest> request(tournamentId);
    request.LookTopStep = 8;
    Send(Id::QueryCpVersusList, request, GoesOn);
}
void Requests::QueryCustomMatchListMsg(int tournamentId) {
    Send(Id::QueryCusomMatchList, About<QueryCustomMatchListRequest>(tournamentId), Waits);
}
void Requests::QueryTournamentRecords(const std::string& team, int offset) {
    QueryCpRecordsRequest request;
    request.BattleTeamId = team;
    request.Offset = offset;
    request.Count = 20;
    Send(Id::QueryCpRecords, request, Waits);
}
void Requests::QueryOneTournamentSessionsRecords(const std::string& team, int tournamentId) {
    About<QueryCpVersusesRequest> request(tournamentId);
    request.BattleTeamId = team;
    Send(Id::QueryCpVersuses, request, Waits);
}
void Requests::QueryBattleRecord(const std::string& record, int camp) {
    BattleTeamDataMgr::Instance().QueryCamp = camp;
    DetailsHelper::OnQueryBattleRecordBefore(record, BattleRecordsData::BattleTeam);
}
void Requests::QueryBattleteamRank() {
    Send(Id::QueryBattleteamRaceRanks, QueryBattleteamRaceRankRequest(), Waits);
}
