/*
 * Stores the player's own team, its members and the configured tables for emblems, positions and
 * tournaments. BattleTeamDataMgr holds the team as an optional, whose absence means that the
 * player has none, while BattleTeamMemberMgr keeps the member list separately. Clearing the team
 * therefore has to clear the members and the other managers that depend on it as well. OnLoad
 * fills the tables, and until then lookups by id find nothing. Limits come from the ladder's
 * rules, with defaults for when those aren't loaded.
 */
#include "lobby/teams/team_model.h"
#include "base/put_by_key.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/rank_names.h"
#include "lobby/teams/events.h"
#include "lobby/tournaments/tournament_records.h"

FIELDS(BattleTeamMedalData, FIELD(id), FIELD(iconPath))
FIELDS(BattleTeamPosData, FIELD(posDef), FIELD(posDes))
FIELDS(BattleTeamInviteFriendSuggestMsgData, FIELD(id), FIELD(msg))
FIELDS(BattleTeamTournamentData, FIELD(id), FIELD(des), FIELD(firstIcon), FIELD(secondIcon), FIELD(thirdIcon),
       FIELD(otherIcon), FIELD(waitIcon))
FIELDS(BattleTeamTournamentSessionData, FIELD(id), FIELD(specialName), FIELD(formatPattern))
FIELDS(BattleTeamSessionRecordData, FIELD(id), FIELD(name))
FIELDS(BattleTeamSerializeData, FIELD(medalData), FIELD(teamPosData), FIELD(inviteSuggestData),
       FIELD(tournamentData), FIELD(tournamentSessionData), FIELD(sessionRecordData))

std::string BattleTeamInviteFriendSuggestMsgData::Msg() const { return LocalTextOr(msg); }
std::string BattleTeamTournamentData::Des() const { return LocalTextOr(des); }
std::string BattleTeamTournamentSessionData::SpecialName() const { return LocalTextOr(specialName); }

std::string BattleTeamTournamentSessionData::FormatPattern() const {
    // The enum's value is the number of battles, so BO3 gives "BO" + "3".
    return "BO" + std::to_string(int(formatPattern));
}

std::string BattleTeamSessionRecordData::Name() const { return LocalTextOr(name); }

void BattleTeamBaseInfo::SetStatus(::TeamMemberStatus status) {
    status_ = status;
    applyListHaveRead_ = false;
}

// Going from 0 to 3 applications sets the reminder and makes the list unread. Going from 3 to 2
// ends the reminder, even if nobody has looked. The same number again changes nothing, so a
// repeated message can't bring back a reminder that was already read.
void BattleTeamBaseInfo::SetApplyNum(int count) {
    if (count == applyNum_) return;
    applyNumRose_ = count > applyNum_;
    if (applyNumRose_) applyListHaveRead_ = false;
    applyNum_ = count;
}

// ---- Members

TeamMemberMsg* BattleTeamMemberMgr::GetTeamMember(const std::string& roleID) {
    const auto member = std::ranges::find(members_, roleID, &TeamMemberMsg::roleID);
    return member == members_.end() ? nullptr : &*member;
}

// The member is added if the id is new, so callers needn't check first. Pointers from
// GetTeamMember shouldn't be kept across this call, because the vector may move its elements.
void BattleTeamMemberMgr::AddTeamMember(const TeamMemberMsg& member) {
    PutByKey(members_, member, &TeamMemberMsg::roleID);
}

void BattleTeamMemberMgr::RemoveTeamMember(const std::string& roleID) {
    std::erase_if(members_, [&](const TeamMemberMsg& member) { return member.roleID == roleID; });
}

std::vector<TeamMemberMsg> BattleTeamMemberMgr::GetTeamMemberAndPutSelfAtFirst() const {
    std::vector<TeamMemberMsg> members = members_;
    // Sorts a copy, so the stored order stays. False comes before true, which puts the player
    // first, and roles follow in the order of the enum's values. Battles and rank are negated to
    // sort downwards: 30 battles become -30 and come before -12. Members who are equal in
    // everything keep their order.
    std::ranges::stable_sort(members, {}, [](const TeamMemberMsg& member) {
        return std::tuple(member.roleID != SummonerMgr::Instance().PlayerUid, member.memberStatus,
                          -member.resultMsg.battleCount, -member.rankLevel);
    });
    return members;
}

// ---- Teams

void BattleTeamDataMgr::OnLoad() {
    // Reset first, so that a failed load leaves empty tables and not those of an earlier load.
    config_ = {};
    if (const auto file = ResourcesMgr::Instance().GetRes<BattleTeamSerializeData>(battleDataPath))
        config_ = *file;
    using enum RedPointType;
    for (const RedPointType point : {BattleTeam, BattleTeamInfo, BattleTeamInfoMgr, BattleTeamInfoMgrApply,
                                     BattleTeamTournamentRedPoint, BattleTeamTournamentMsgRedPoint})
        RedPointMgr::Instance().SetInitSourceRedData(point, RedPointInitStateSource::BusinessServer);
}

// A position without a row, such as one that a member hasn't chosen, gets the text for "not set".
std::string BattleTeamDataMgr::GetPosDes(int position) const {
    const auto row = std::ranges::find(config_.teamPosData, position, &BattleTeamPosData::posDef);
    return row == config_.teamPosData.end() ? LocalText("BattleTeamMgrPosNoSet") : LocalTextOr(row->posDes);
}

// The id is 64 bits wide so that combined ids can be passed without overflow. The result points
// into the configuration and is only valid until OnLoad runs again.
template <class Row> static const Row* RowOf(const std::vector<Row>& rows, std::int64_t id) {
    const auto row = std::ranges::find(rows, id, &Row::id);
    return row == rows.end() ? nullptr : &*row;
}

const BattleTeamMedalData* BattleTeamDataMgr::GetMedal(int id) const { return RowOf(config_.medalData, id); }

const BattleTeamTournamentData* BattleTeamDataMgr::GetTournamentData(int id) const {
    return RowOf(config_.tournamentData, id);
}

const BattleTeamTournamentSessionData* BattleTeamDataMgr::GetSessionData(int step) const {
    return RowOf(config_.tournamentSessionData, step);
}

const BattleTeamSessionRecordData* BattleTeamDataMgr::GetSessionRecordData(int tournament, int step) const {
    // Tournament 12 and stage 3 give 120003. Stages must stay below 10000, or they would run into
    // the next tournament's ids.
    return RowOf(config_.sessionRecordData, std::int64_t(tournament) * 10000 + step);
}

// The default only applies while there are no rules at all. Without them a team needs level 20 and
// 10 heroes, for example; once they are loaded, their value is used as it is.
static int Limit(ERankConfigType type, int defaultLimit) {
    const RankConfig* const rules = UserRankNameIconDataMgr::Instance().GetRankConfig();
    return rules ? rules->GetIntParam(type) : defaultLimit;
}

int BattleTeamDataMgr::LevelLimit() { return Limit(ERankConfigType::BattleTeamLevelLimit, 20); }
int BattleTeamDataMgr::HeroNumLimit() { return Limit(ERankConfigType::BattleTeamHeroLimit, 10); }
int BattleTeamDataMgr::CreateTeamCost() { return Limit(ERankConfigType::BattleTeamCreateCost, 3000); }
int BattleTeamDataMgr::TeamMemberLimit() { return Limit(ERankConfigType::BattleTeamMemberLimit, 9); }
int BattleTeamDataMgr::TeamApplyLimit() { return Limit(ERankConfigType::BattleTeamApplyLimit, 5); }

SimpleTeamData BattleTeamDataMgr::TeamNames() const {
    return baseInfo_ ? SimpleTeamData{baseInfo_->TeamLName, baseInfo_->TeamSName} : SimpleTeamData();
}

// Removes everything that belongs to membership in the team, including an unfinished recruitment
// post. The viewed team in TempTeamInfo stays, since it doesn't depend on the player's own.
void BattleTeamDataMgr::ClearBattleTeamInfo() {
    baseInfo_.reset();
    BattleTeamMemberMgr::Instance().Clear();
    BattleTeamApplyMsgDataMgr::Instance().Clear();
    PostRecruitData.reset();
    BattleTeamRankDataMgr::Instance().Clear();
    BattleTeamTournamentDataMgr::Instance().Clear();
}

// The full reset also drops the viewed team and the tournament settings, which outlive a change of
// team.
void BattleTeamDataMgr::Clear() {
    ClearBattleTeamInfo();
    TempTeamInfo = {};
    TournamentSettingMsgMgr::Instance().Clear();
}

// Does nothing without a team. The mark is set before the event, so that listeners who ask
// IsHaveApplyListToHandle get the new answer.
void BattleTeamDataMgr::SetApplyListHadRead() {
    if (!baseInfo_) return;
    baseInfo_->SetApplyListHadRead();
    Raise(BattleTeamEvent::LOBBYBATTLETEAM_REFRESHREDPOINT);
}
