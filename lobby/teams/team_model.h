#pragma once
#include "base/singleton.h"
#include "core/assets/table_mgr.h"
#include "lobby/players/summoner_info.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/teams/recruiting.h"

// Battle teams: who is in the player's, and in the one that he looks at.
enum class TeamMemberStatus : int { NONE = -1, Captain = 1, ViceCaptain, Member };
enum class TeamPosDef : int { None, Tank, ADC, APC, Wild, Help };

struct BattleTeamMedalData {   // a team's emblem
    int id = 0;
    std::string iconPath;
    HAS_FIELDS;
};
struct BattleTeamPosData {
    int posDef = 0;       // a TeamPosDef
    std::string posDes;   // a key
    HAS_FIELDS;
};
struct BattleTeamInviteFriendSuggestMsgData {   // what may be written to who is invited
    int id = 0;
    std::string msg;   // a key
    HAS_FIELDS;
    std::string Msg() const;
};
struct BattleTeamTournamentData {   // what it is called, and what a team gets there
    int id = 0;
    std::string des;   // a key
    std::string firstIcon, secondIcon, thirdIcon, otherIcon;
    std::string waitIcon;   // until it has a place
    HAS_FIELDS;
    std::string Des() const;
};
enum class FormatPatternEnum : int { BO1 = 1, BO3 = 3, BO5 = 5 };   // the best of so many battles
struct BattleTeamTournamentSessionData {                            // a stage
    int id = 0;
    std::string specialName;   // a key
    FormatPatternEnum formatPattern = FormatPatternEnum::BO1;
    HAS_FIELDS;
    std::string SpecialName() const;
    std::string FormatPattern() const;   // "BO3"
};
struct BattleTeamSessionRecordData {   // a stage of one tournament: that one's id * 10000 + the stage's
    int id = 0;
    std::string name;   // a key
    HAS_FIELDS;
    std::string Name() const;
};
struct BattleTeamSerializeData {
    std::vector<BattleTeamMedalData> medalData;
    std::vector<BattleTeamPosData> teamPosData;
    std::vector<BattleTeamInviteFriendSuggestMsgData> inviteSuggestData;
    std::vector<BattleTeamTournamentData> tournamentData;
    std::vector<BattleTeamTournamentSessionData> tournamentSessionData;
    std::vector<BattleTeamSessionRecordData> sessionRecordData;
    HAS_FIELDS;
};

struct BattleTeamBaseInfo {
    std::string TeamID, TeamLName, TeamSName, TeamDeclaration;
    int TeamMedal = 0;

    // What the player is in his own team.
    ::TeamMemberStatus Status() const { return status_; }
    void SetStatus(::TeamMemberStatus status);
    bool Manages() const {
        return status_ == TeamMemberStatus::Captain || status_ == TeamMemberStatus::ViceCaptain;
    }

    // How many want to join it. When more do, who manages the team is to look at them; so is who has just
    // begun to.
    void SetApplyNum(int count);
    void SetApplyListHadRead() { applyListHaveRead_ = true; }
    bool HasNewApplies() const { return applyNumRose_ && !applyListHaveRead_ && Manages(); }

    // Takes over a message; names that are empty there stay.
    template <class Info> void Take(const Info& info) {
        if (info.HasBattleTeamId) TeamID = *info.BattleTeamId;
        if (info.HasMedal) TeamMedal = info.Medal;
        if (!info.Name->empty()) TeamLName = *info.Name;
        if (!info.NameAbbr->empty()) TeamSName = *info.NameAbbr;
        if (info.HasAnnouncement) TeamDeclaration = *info.Announcement;
        if constexpr (requires { info.ApplyNum; })
            if (info.HasApplyNum) SetApplyNum(info.ApplyNum);
    }

private:
    ::TeamMemberStatus status_ = TeamMemberStatus::NONE;
    int applyNum_ = 0;
    bool applyNumRose_ = false, applyListHaveRead_ = false;
};

struct GoodAtHeroMsg {
    int hero = 0, battleCount = 0;
    float winRate = 0;   // 0 to 1
};
struct TeamMemberMsg {
    ::TeamMemberStatus memberStatus = TeamMemberStatus::Member;
    std::string roleID, name, headImg, headBox;   // pictures by their paths
    int level = 0, rankLevel = 0, maxLadderLevel = 0, ladderStatus = 0, headgear = 0, vip = 0, sex = 0;
    int societyType = 0;              // a SocietyType
    int mainPos = 0, secondPos = 0;   // where he plays
    std::vector<GoodAtHeroMsg> goodAtHeroMsg;
    GoodAtHeroMsg resultMsg;   // his battles for the team, whoever he played
    SummonerState state{};
    int punishTime = 0, forbidTime = 0, lastLogout = 0, time = 0;   // as in SummonerInfo
    int allowWatch = 0;
    bool isInLine() const { return state != SummonerState::OutLine; }
};

class BattleTeamMemberMgr : public TSingleton<BattleTeamMemberMgr> {
public:
    const std::vector<TeamMemberMsg>& MemberList() const { return members_; }
    TeamMemberMsg* GetTeamMember(const std::string& roleID);   // null: he is none
    void AddTeamMember(const TeamMemberMsg& member);           // in place of the one with his id
    void RemoveTeamMember(const std::string& roleID);
    void Clear() { members_.clear(); }
    // The player, the captain, his vice captains, then who has played most for the team.
    std::vector<TeamMemberMsg> GetTeamMemberAndPutSelfAtFirst() const;

private:
    std::vector<TeamMemberMsg> members_;
};

class BattleTeamDataMgr : public TDataSingleton<BattleTeamDataMgr>, public IReLoad, public IClear {
public:
    static constexpr const char* battleDataPath =
        "Assets/EditorResources/configs/BattleTeam/BattleTeamSerializeData.asset";
    bool NeedLoad() const override { return true; }

    int QueryCamp = -1;   // of the team whose battle is looked at
    const BattleTeamSerializeData& Config() const { return config_; }
    std::string GetPosDes(int position) const;   // in the player's language
    // Null: there is none.
    const BattleTeamMedalData* GetMedal(int id) const;
    const BattleTeamTournamentData* GetTournamentData(int id) const;
    const BattleTeamTournamentSessionData* GetSessionData(int step) const;
    const BattleTeamSessionRecordData* GetSessionRecordData(int tournament, int step) const;
    // What the ladder's rules say of teams.
    static int LevelLimit();
    static int HeroNumLimit();
    static int CreateTeamCost();   // diamonds
    static int TeamMemberLimit();
    static int TeamApplyLimit();   // to so many teams at once

    BattleTeamBaseInfo* TeamBaseInfo() { return baseInfo_ ? &*baseInfo_ : nullptr; }   // null: he has no team
    bool IsHaveBattleTeam() const { return baseInfo_.has_value(); }
    std::string TeamID() const { return baseInfo_ ? baseInfo_->TeamID : ""; }
    SimpleTeamData TeamNames() const;
    ::TeamMemberStatus Status() const { return baseInfo_ ? baseInfo_->Status() : TeamMemberStatus::NONE; }
    void CreateBattleTeamInfo(BattleTeamBaseInfo info) { baseInfo_ = std::move(info); }
    void ClearBattleTeamInfo();
    void Clear() override;
    bool IsHaveApplyListToHandle() const { return baseInfo_ && baseInfo_->HasNewApplies(); }
    void SetApplyListHadRead();

    std::optional<BattleTeamPostRecruitData> PostRecruitData;   // while its screen is open
    bool wasRecommended = false;   // by a member, when he last said yes to a team: that only applies for him

    // Another team, which the player looks at.
    struct {
        BattleTeamBaseInfo BaseTeamInfo;
        std::vector<TeamMemberMsg> Members;
    } TempTeamInfo;

protected:
    void OnLoad() override;

private:
    BattleTeamSerializeData config_;
    std::optional<BattleTeamBaseInfo> baseInfo_;
};
