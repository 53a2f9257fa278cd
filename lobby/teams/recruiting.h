#pragma once
#include "base/singleton.h"
#include "lobby/players/player_look.h"
#include <map>
#include <optional>
#include <string>
#include <vector>

// Brings battle teams and players without a team together.

// The members that the player's team is looking for.
struct BattleTeamPostRecruitData {
    int MinRankLevel = 0;
    std::vector<int> PosDef;   // of TeamPosDef; empty: any
    bool IsOn = false;
    std::string Des;
    std::int64_t CdTime = 0;   // when the team can look for members again, in seconds of lobby time
    bool IsInCoding() const { return RemainingSeconds() > 0; }
    std::int64_t RemainingSeconds() const;
};

// ---- Applications to the player's team

enum class ApplyDefineSortType : int {
    Default,
    LevelAsc,   // highest first; the next one: lowest first
    LevelDesc,
    RankLevelAsc,
    RankLevelDesc,
    ApplyTimeAsc,   // latest first
    ApplyTimeDesc
};

enum class ApplyMsgState : int { None, Accept, Refuse };

struct ApplyMail {
    std::string writer, contentMsg;
    bool isRead = false;
};

struct BattleTeamApplyMsg : PlayerLook {
    std::string applyID;   // the applicant's uid
    int level = 0, rankLev = 0;
    std::optional<ApplyMail> selfMail, otherMail;   // the applicant's, and that of a recommending member
    ApplyMsgState applyMsgState = ApplyMsgState::None;
    std::int64_t applyTime = 0;   // in seconds since 1970
};

class BattleTeamApplyMsgDataMgr : public TSingleton<BattleTeamApplyMsgDataMgr> {
public:
    const std::vector<BattleTeamApplyMsg>& List() const { return list_; }
    void AddApplyMsg(BattleTeamApplyMsg application);   // keeps only the first one of each applicant
    void RemoveApplyMsg(const std::string& applyID);
    void SetSelfMailBeRead(const std::string& applyID);
    void SetOtherMailBeRead(const std::string& applyID);
    void Clear() { list_.clear(); }
    void DefaultSortMsgList();   // recommended first, then with a letter, then by rank, level and time
    void DefineSortMsgList(ApplyDefineSortType order);

private:
    BattleTeamApplyMsg* Find(const std::string& applyID);
    std::vector<BattleTeamApplyMsg> list_;
};

// ---- Teams looking for members

enum class DataQueryTypeEnum : int { Search, Sort };

enum class DataSortTypeEnum : int {
    None,
    PeopleAsc = 11,
    PeopleDesc,
    LadderAsc = 21,
    LadderDesc,
    PosAsc = 31,
    PosDesc
};

struct RecruitData {
    std::string teamId, teamLName, teamSName, detailRecruitReq;
    PlayerLook captain;
    int level = 0, captainLadderLevel = 0;   // the captain's
    int teamMedalID = 0, haveMember = 0, minLadderReq = 0;
    std::vector<int> posWay;
    bool isOn = false;
};

struct ApplyMailData {   // the player's letter to a team
    std::string teamID, recommendMsg;
    bool beRead = false;   // the team has read it
};

class RecruitDataMgr : public TDataSingleton<RecruitDataMgr> {
public:
    static constexpr int OnePageNum = 10;

    void SwitchQueryOperation(DataQueryTypeEnum type, DataSortTypeEnum sort, const std::string& pattern);
    DataQueryTypeEnum QueryType() const { return type_; }
    DataSortTypeEnum SortType() const { return sort_; }
    const std::string& SearchPattern() const { return pattern_; }
    int OffSet() const { return offset_; }   // for the next page
    bool CanContinueQuery() const { return canContinue_; }
    void SetAnchorData(bool canContinue, int offset);

    // The teams the player has applied to, except in a search by name, then the pages.
    const std::vector<RecruitData>& AllRecruitData() const { return all_; }
    void SetHaveApplyDataList(const RecruitData& team);
    void SetAllRecruitData(const RecruitData& team);   // from a page
    void ApplyTeam(const std::string& teamId);
    void CancelApplyTeam(const std::string& teamId);
    bool IsApply(const std::string& teamId) const { return letters_.contains(teamId); }
    int HaveApplyTeamCount() const { return int(letters_.size()); }
    void SetApplyMailData(const ApplyMailData& letter) { letters_[letter.teamID] = letter; }
    ApplyMailData* MailData(const std::string& teamId);   // null if the player hasn't applied there
    void Clear();

protected:
    void OnUnload() override;

private:
    std::vector<RecruitData> all_;
    std::map<std::string, ApplyMailData> letters_;   // one for each team the player has applied to
    DataQueryTypeEnum type_ = DataQueryTypeEnum::Search;
    DataSortTypeEnum sort_ = DataSortTypeEnum::None;
    std::string pattern_;
    int offset_ = 0;
    bool canContinue_ = false;
};
