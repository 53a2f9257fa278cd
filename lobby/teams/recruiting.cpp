/*
 * Keeps two lists in memory: applications to the player's team, which can be looked up by
 * applicant and sorted, and teams the player may join, with a letter for each team applied to. The
 * second manager also holds the current query and the offset of its next page.
 * SwitchQueryOperation changes the query but keeps the teams found so far, while Clear drops teams
 * and letters but keeps the query, so a fresh start needs both.
 */
#include "lobby/teams/recruiting.h"
#include "base/game_time.h"
#include <algorithm>
#include <tuple>

// Zero or less once the time has passed: a CdTime of 1000 gives 60 at 940 and -5 at 1005.
std::int64_t BattleTeamPostRecruitData::RemainingSeconds() const {
    return CdTime - Clocks::Lobby().NowSeconds();
}

// ---- Applications

BattleTeamApplyMsg* BattleTeamApplyMsgDataMgr::Find(const std::string& applyID) {
    // The pointer leads into the vector, so it must not be kept while the list is changed or
    // sorted.
    const auto found = std::ranges::find(list_, applyID, &BattleTeamApplyMsg::applyID);
    return found == list_.end() ? nullptr : &*found;
}

void BattleTeamApplyMsgDataMgr::AddApplyMsg(BattleTeamApplyMsg application) {
    if (!Find(application.applyID)) list_.push_back(std::move(application));
}

void BattleTeamApplyMsgDataMgr::RemoveApplyMsg(const std::string& applyID) {
    std::erase_if(list_, [&](const auto& application) { return application.applyID == applyID; });
}

void BattleTeamApplyMsgDataMgr::SetSelfMailBeRead(const std::string& applyID) {
    if (BattleTeamApplyMsg* const found = Find(applyID); found && found->selfMail)
        found->selfMail->isRead = true;
}

void BattleTeamApplyMsgDataMgr::SetOtherMailBeRead(const std::string& applyID) {
    if (BattleTeamApplyMsg* const found = Find(applyID); found && found->otherMail)
        found->otherMail->isRead = true;
}

void BattleTeamApplyMsgDataMgr::DefaultSortMsgList() {
    std::ranges::stable_sort(list_, std::greater(), [](const auto& a) {
        // Tuples compare from the left, and true ranks above false, so a recommended applicant of
        // level 3 precedes one of level 50 without a recommendation.
        return std::tuple(a.otherMail.has_value(), a.selfMail.has_value(), a.rankLev, a.level, a.applyTime);
    });
}

void BattleTeamApplyMsgDataMgr::DefineSortMsgList(ApplyDefineSortType order) {
    using enum ApplyDefineSortType;
    // `highestFirst` names the order that sorts downwards: LevelAsc turns 3, 9, 5 into 9, 5, 3.
    // Default matches none of the calls below and leaves the list as it is.
    const auto sort = [&](auto key, ApplyDefineSortType highestFirst) {
        if (order == highestFirst)
            std::ranges::stable_sort(list_, std::greater(), key);
        else
            std::ranges::stable_sort(list_, std::less(), key);
    };
    if (order == LevelAsc || order == LevelDesc) sort(&BattleTeamApplyMsg::level, LevelAsc);
    if (order == RankLevelAsc || order == RankLevelDesc) sort(&BattleTeamApplyMsg::rankLev, RankLevelAsc);
    if (order == ApplyTimeAsc || order == ApplyTimeDesc) sort(&BattleTeamApplyMsg::applyTime, ApplyTimeAsc);
}

// ---- Teams looking for members

void RecruitDataMgr::SwitchQueryOperation(DataQueryTypeEnum type, DataSortTypeEnum sort,
                                          const std::string& pattern) {
    type_ = type;
    sort_ = sort;
    pattern_ = pattern;
    SetAnchorData(false, 0);
}

void RecruitDataMgr::SetAnchorData(bool canContinue, int offset) {
    canContinue_ = canContinue;
    offset_ = offset;
}

void RecruitDataMgr::SetHaveApplyDataList(const RecruitData& team) {
    // In a search the team isn't listed, but IsApply still knows it.
    if (type_ == DataQueryTypeEnum::Sort) all_.push_back(team);
    ApplyTeam(team.teamId);
}

// A team may have moved to another page in the meantime.
void RecruitDataMgr::SetAllRecruitData(const RecruitData& team) {
    if (!std::ranges::count(all_, team.teamId, &RecruitData::teamId)) all_.push_back(team);
}

void RecruitDataMgr::ApplyTeam(const std::string& teamId) {
    // Keeps a letter that is already there, so its text isn't blanked.
    letters_.try_emplace(teamId, ApplyMailData{.teamID = teamId});
}

void RecruitDataMgr::CancelApplyTeam(const std::string& teamId) { letters_.erase(teamId); }

ApplyMailData* RecruitDataMgr::MailData(const std::string& teamId) {
    const auto letter = letters_.find(teamId);
    return letter == letters_.end() ? nullptr : &letter->second;
}

void RecruitDataMgr::Clear() {
    all_.clear();
    letters_.clear();
}

void RecruitDataMgr::OnUnload() {
    SwitchQueryOperation({}, {}, "");
    Clear();
}
