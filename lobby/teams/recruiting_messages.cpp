/*
 * Applies lobby answers about recruiting to the shared data managers and raises events for
 * listeners; where a handler does both, the event comes last, so that listeners find the new data.
 * One half serves managers of a team, with its post, the applications and the decisions on them.
 * The other half serves players who look for a team: the teams they have applied to, then pages of
 * further teams, where answers to outdated requests are dropped. A table at the end ties the
 * message types to their handlers.
 */
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/teams/events.h"
#include "lobby/teams/team_model.h"
#include "lobby/teams/teams_module.h"
#include "net/ask_lobby.h"
#include "net/receivers.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/team_types.h"

// Messages from the lobby about teams looking for members, and about applications.
namespace {
using namespace GameMsg;
namespace Event = BattleTeamEvent;
BattleTeamApplyMsgDataMgr& Applications() { return BattleTeamApplyMsgDataMgr::Instance(); }
RecruitDataMgr& Recruiting() { return RecruitDataMgr::Instance(); }

// ---- For managers of a team

void OnPost(const QueryBattleTeamRecruitResponse& answer) {
    BattleTeamDataMgr::Instance().PostRecruitData = {.MinRankLevel = answer.ReqLadderLevel,
                                                     .PosDef = answer.ReqPosWay,
                                                     .IsOn = answer.SwitchFlag == 1,
                                                     .Des = *answer.ReqExplain,
                                                     .CdTime = answer.CdRecruit};
    Raise(Event::LOBBY_BATTLETEAM_REQUESTPOSTRECRUIT);
}

void OnPostSet(const SetBattleTeamRecruitResponse& answer) {
    // -1 stands for an answer without CdRecruit. The stored post isn't changed here; only the
    // event carries the value.
    Raise(Event::LOBBY_BATTLETEAM_RECUPDATESUCCESS, answer.HasCdRecruit ? answer.CdRecruit : -1);
}

std::optional<ApplyMail> MakeLetter(const MaybeText& text, const MaybeText& writer, int state) {
    // Without text there is no letter at all. DefaultSortMsgList relies on this, as it ranks by
    // whether a letter exists.
    if (text->empty()) return {};
    return ApplyMail{*writer, *text, state == 1};
}

void OnApplications(const QueryBattleTeamApplyListResponse& answer) {
    // Without this, AddApplyMsg would keep the old entry of an applicant who is already listed,
    // with outdated letters and level.
    Applications().Clear();
    for (const auto& record : answer.List) {
        BattleTeamApplyMsg application;
        application.SetLook(
            {.name = *record.ReqName,
             .vipLevel = record.ReqVipLev,
             .headgear = record.ReqHeadgear,
             .sex = SexType(record.ReqSex),
             .auth = SocietyType(record.ReqAuth),
             .lookFace = HeadId(record.ReqLookFace, record.ReqCustomLookFace, record.ReqSignCustomLookFace),
             .headFrame = record.ReqHeadFrame});
        application.applyID = *record.ReqId;
        application.level = record.ReqLevel;
        application.rankLev = record.ReqLadderLevel;
        application.selfMail = MakeLetter(record.ReqContent, record.ReqName, record.ReqState);
        application.otherMail = MakeLetter(record.RecContent, record.RecName, record.RecState);
        application.applyTime = record.Time;
        Applications().AddApplyMsg(std::move(application));
    }
    Raise(Event::LOBBYBATTLETEAM_QUERYAPPLYLISTSUCCESS);
}

// Applications that can't be decided anymore also leave the list; if the team was full, they stay.
template <class M, auto event> void OnDecided(const M& answer) {
    // Comes before the check for a full team, so that this code reaches HintIfRefused too. The
    // list itself isn't changed here; listeners get an event.
    const bool refused = HintIfRefused(answer.Code);
    if (answer.Code != AnswerCode::TeamIsFull) Raise(refused ? Event::LOBBYBATTLETEAM_ERASEAPPLYMSG : event);
}

void OnAllRefused(const RefuseAllApplyMsgResponse&) {
    Applications().Clear();
    Raise(Event::LOBBYBATTLETEAM_APPLYMSG_BATCHREFUSE);
}

void OnRead(const SetApplyContentStateResponse& answer) {
    // Type 1 means the applicant's own letter, 2 that of the recommending member; other values
    // change nothing. The event goes out even if the applicant is no longer listed.
    if (answer.Type == 1) {
        Applications().SetSelfMailBeRead(*answer.TargetId);
        Raise(Event::LOBBYBATTLETEAM_APPLYMSG_SELFMAILREAD);
    } else if (answer.Type == 2) {
        Applications().SetOtherMailBeRead(*answer.TargetId);
        Raise(Event::LOBBYBATTLETEAM_APPLYMSG_OTHERMAILREAD);
    }
}

// ---- For players looking for a team

template <class Record> RecruitData CreateRecruitData(const Record& record) {
    // Serves the records of applied teams and of both kinds of pages, which share these field
    // names. C++ wants the initializers in the order in which RecruitData and PlayerLook declare
    // their members.
    return {.teamId = *record.BattleTeamId,
            .teamLName = *record.Name,
            .teamSName = *record.NameAbbr,
            .detailRecruitReq = *record.ReqExplain,
            .captain = {.name = *record.CaptainName,
                        .vipLevel = record.CaptainVipLev,
                        .headgear = record.CaptainHeadgear,
                        .sex = SexType(record.CaptainSex),
                        .auth = SocietyType(record.CaptainAuth),
                        .lookFace = HeadId(record.CaptainLookFace, record.CaptainCustomLookFace,
                                           record.CaptainSignCustomLookFace),
                        .headFrame = record.CaptainHeadFrame},
            .level = record.CaptainLevel,
            .captainLadderLevel = record.CaptainLadderLevel,
            .teamMedalID = record.Medal,
            .haveMember = record.Num,
            .minLadderReq = record.ReqLadderLevel,
            .posWay = record.ReqPosWay,
            .isOn = record.SwitchFlag == 1};
}

void OnApplied(const QueryMyApplyRecruitTeamResponse& answer) {
    // Also drops the teams of earlier pages, so that in a sorted query the applied ones lead the
    // list. The query and its offset stay.
    Recruiting().Clear();
    for (const auto& record : answer.List) {
        Recruiting().SetApplyMailData({*record.BattleTeamId, *record.ReqContent, record.ReqState == 1});
        Recruiting().SetHaveApplyDataList(CreateRecruitData(record));
    }
    Raise(Event::LOBBYBATTLETEAM_CONTINUEQUERYRECRUITDATA);
}

// The sort order or the name may have changed since the request, or a row may have sent it twice.
template <class M> bool IsNextPage() {
    // An answer without a known request is accepted. Example of a double: two requests for offset
    // 10 are sent, the first answer moves the offset to 20, and the second is dropped because its
    // 10 no longer matches.
    const RecruitDataMgr& teams = Recruiting();
    if constexpr (std::is_same_v<M, QueryRecruitTeamBySortResponse>) {
        const auto request = AnsweredRequest<QueryRecruitTeamBySortRequest>();
        return !request || (teams.QueryType() == DataQueryTypeEnum::Sort &&
                            request->Sort == int(teams.SortType()) && request->Offset == teams.OffSet());
    } else {
        const auto request = AnsweredRequest<QuerySearchRecruitTeamRequest>();
        return !request || (teams.QueryType() == DataQueryTypeEnum::Search &&
                            *request->Name == teams.SearchPattern() && request->Offset == teams.OffSet());
    }
}

template <class M, int last> void OnPage(const M& answer) {   // `last`: the code of the last page
    // Must come before SetAnchorData, which overwrites the offset that this check compares with.
    if (!IsNextPage<M>()) return;
    // The code of the last page isn't a refusal, so its teams are still added. After a refusal the
    // offset stays, and the same page can be requested again.
    if (answer.Code != last && HintIfRefused(answer.Code)) return;
    for (const auto& record : answer.List) Recruiting().SetAllRecruitData(CreateRecruitData(record));
    Recruiting().SetAnchorData(answer.Code != last, answer.Offset);
    Raise(Event::LOBBY_BATTLETEAM_RECCHANGE);
}

void OnApplication(const ApplyBattleTeamResponse& answer) {
    if (answer.Flag == SignFlag::SignUp) {
        // A team counts as applied to while it has an entry among the letters, so this adds an
        // empty one. OnLetter can fill in the text later.
        Recruiting().ApplyTeam(*answer.BattleTeamId);
        Raise(Event::LOBBY_BATTLETEAM_JOINSUCCESS);
    } else if (answer.Flag == SignFlag::Withdraw) {
        Recruiting().CancelApplyTeam(*answer.BattleTeamId);
        Raise(Event::LOBBY_BATTLETEAM_CANCELJOINSUCCESS);
    }
}

void OnLetter(const CommitApplyContentResponse& answer) {
    // Without an application there is no entry, and nothing is stored. A new text counts as unread
    // again.
    if (ApplyMailData* const letter = Recruiting().MailData(*answer.BattleTeamId)) {
        letter->recommendMsg = *answer.ReqContent;
        letter->beRead = false;
    }
    Raise(Event::LOBBY_BATTLETEAM_RECOMMENDSUCCESS);
}

// Goes without Hint(), as OnDecided passes the code to HintIfRefused itself. The word `template`
// is needed because the type of Receive<M>() depends on M.
template <class M, auto event> constexpr Receiver DecisionReceiver() {
    return Receive<M>().template Call<OnDecided<M, event>>();
}

// Also without Hint(): OnPage has to tell the code of the last page from a refusal first.
template <class M, int last> constexpr Receiver PageReceiver() {
    return Receive<M>().template Call<OnPage<M, last>>();
}

constexpr Receiver receivers[] = {
    Receive<QueryBattleTeamRecruitResponse>().Hint().Call<OnPost>(),
    Receive<SetBattleTeamRecruitResponse>().Hint().Call<OnPostSet>(),
    Receive<QueryBattleTeamApplyListResponse>().Hint().Call<OnApplications>(),
    DecisionReceiver<AgreeApplyMsgResponse, Event::LOBBYBATTLETEAM_APPLYMSG_ACCEPT>(),
    DecisionReceiver<RefuseApplyMsgResponse, Event::LOBBYBATTLETEAM_APPLYMSG_REFUSE>(),
    Receive<RefuseAllApplyMsgResponse>().Hint().Call<OnAllRefused>(),
    Receive<SetApplyContentStateResponse>().Hint().Call<OnRead>(),

    Receive<QueryMyApplyRecruitTeamResponse>().Hint().Call<OnApplied>(),
    PageReceiver<QueryRecruitTeamBySortResponse, QueryRecruitTeamBySortResponse::LastSortedPage>(),
    PageReceiver<QuerySearchRecruitTeamResponse, QuerySearchRecruitTeamResponse::LastFoundPage>(),
    Receive<ApplyBattleTeamResponse>().Hint().Call<OnApplication>(),
    Receive<CommitApplyContentResponse>().Hint().Call<OnLetter>(),
};
}   // namespace

// The table has static storage, so the span stays valid after the call.
std::span<const Receiver> RecruitingMessages() { return receivers; }
