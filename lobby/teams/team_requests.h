/*
 * Declares static senders without state of their own, each of which passes one request on towards
 * the lobby. They return nothing, so success or failure doesn't show at the call; a caller has to
 * watch the data managers for the change. Methods without a team parameter mostly act for the
 * player's current team, whose id they look up when called.
 */
#pragma once
#include "lobby/teams/recruiting.h"
#include "lobby/teams/team_model.h"
#include "protocol/messages/team_types.h"

// Requests to the lobby about battle teams.
struct BattleTeamMsgMgr {
    static void QueryMyTeamMemberInfo();
    // Works for a team that the player doesn't belong to.
    static void SendQueryOtherBattleTeamDataToServer(const std::string& teamID);
    // The full name comes before the short one, as in "Night Owls" and "OWL".
    static void SendCreateMsgToServer(int medal, const std::string& lName, const std::string& sName);
    static void SendQuitTeamMsgToServer();
    static void SendDismissTeamMsgToServer();
    static void SendEditorDeclarationMsgToServer(const std::string& text);
    static void SendSetViceCaptainMsgToServer(const std::string& roleID);
    static void SendRMViceCaptainMsgToServer(const std::string& roleID);
    static void SendChangeCaptainMsgToServer(const std::string& roleID);
    static void SendKickMemberMsgToServer(const std::string& roleID);
    // Sends both positions together, so pass the unchanged one along with the new one.
    static void SendChangeMemberPosMsgToServer(const std::string& roleID, int mainPos, int secondPos);

    static void SendQueryFriendStatusToServer(const std::vector<std::string>& uids);
    static void SendFriendSuggestMsgToServer(const std::vector<std::string>& uids, const std::string& text);
    // The text is sent only if the chosen answer's message has a field for it.
    static void SendResponseInviteJoinMsgToServer(bool accepts, const std::string& teamId,
                                                  const std::string& inviter, const std::string& text);

    // For teams looking for members.
    static void QueryBattleTeamPostRecruitInfo();
    static void SendRecruitMsgMsgToServer(const BattleTeamPostRecruitData& post);
    static void SendQueryApplyListMsgToServer();
    static void SendAcceptMsgOfApplyInfoToServer(const std::string& applyID);
    // For one applicant; the batch version below takes no id and covers the team's whole list.
    static void SendRefuseMsgOfApplyInfoToServer(const std::string& applyID);
    static void SendBatchRefuseMsgOfApplyInfoToServer();
    static void SendSelfMailReadMsgToServer(const std::string& applyID);
    static void SendOtherMailReadMsgToServer(const std::string& applyID);
    // For players looking for a team.
    static void SendToJoinMsgToServer(const std::string& team);
    // Sends the same message as SendToJoinMsgToServer, with the opposite flag.
    static void SentToCancelJoinMsgToServer(const std::string& team);
    static void SendRecommendMail(const std::string& team, const std::string& content);
    static void SendQueryMyApplyRecruitData();
    // Takes its page and order from RecruitDataMgr, so set them there before calling.
    static void SendQueryRecruitDataToServer();
    static void SendSearchRecruitDataToServer(const std::string& pattern);

    // For tournaments.
    static void SignCompetition(int tournamentId, SignFlag flag);
    static void QueryAll();   // lists all tournaments
    static void QueryMyCpDetail(int tournamentId);
    static void QuerySchedule(int tournamentId);
    static void QueryCpVersusList(int tournamentId);         // the knockout table
    static void QueryCustomMatchListMsg(int tournamentId);   // the pairings
    // Returns at most one page, starting from the offset.
    static void QueryTournamentRecords(const std::string& team, int offset);
    static void QueryOneTournamentSessionsRecords(const std::string& team, int tournamentId);
    // Also remembers the camp in BattleTeamDataMgr, replacing that of the previous query.
    static void QueryBattleRecord(const std::string& record, int camp);
    static void QueryBattleteamRank();
};
