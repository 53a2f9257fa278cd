#pragma once
#include "base/singleton.h"
#include "core/assets/table_mgr.h"
#include "lobby/players/summoner_info.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/teams/recruiting.h"
#include "protocol/messages/team_types.h"

// Battle teams: the members of the player's team, and of the one being viewed.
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

struct BattleTeamInviteFriendSuggestMsgData {   // a suggested text for invitations
    int id = 0;
    std::string msg;   // a key
    HAS_FIELDS;
    std::string Msg() const;
};

struct BattleTeamTournamentData {   // its name, and a team's trophies
    int id = 0;
    std::string des;   // a key
    std::string firstIcon, secondIcon, thirdIcon, otherIcon;
    std::string waitIcon;   // while the place is undecided
    HAS_FIELDS;
    std::string Des() const;
};

enum class FormatPatternEnum : int { BO1 = 1, BO3 = 3, BO5 = 5 };   // best of that many battles

struct BattleTeamTournamentSessionData {   // a stage
    int id = 0;
    std::string specialName;   // a key
    FormatPatternEnum formatPattern = FormatPatternEnum::BO1;
    HAS_FIELDS;
    std::string SpecialName() const;
    std::string FormatPattern() const;   // "BO3"
};

struct BattleTeamSessionRecordData {   // a stage of one tournament; id: tournament * 10000 + stage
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

    // The player's role in their own team.
    ::TeamMemberStatus Status() const { return status_; }
    void SetStatus(::TeamMemberStatus status);

    bool CanManage() const {
        return status_ == TeamMemberStatus::Captain || status_ == TeamMemberStatus::ViceCaptain;
    }

    // The number of applications. When it rises, those who manage the team are reminded to look at them, and
    // so is a player who has just become a manager.
    void SetApplyNum(int count);
    void SetApplyListHadRead() { applyListHaveRead_ = true; }
    bool HasNewApplies() const { return applyNumRose_ && !applyListHaveRead_ && CanManage(); }

    // Takes over a message; fields that are empty there stay unchanged.
    template <class Info> void TakeInfo(const Info& info) {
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

struct TeamMemberMsg : PlayerLook {
    ::TeamMemberStatus memberStatus = TeamMemberStatus::Member;
    std::string roleID;
    int level = 0, rankLevel = 0, maxLadderLevel = 0, ladderStatus = 0;
    int mainPos = 0, secondPos = 0;   // positions
    std::vector<GoodAtHeroMsg> goodAtHeroMsg;
    GoodAtHeroMsg resultMsg;   // all battles for the team, with any hero
    SummonerState state{};
    int punishTime = 0, forbidTime = 0, lastLogout = 0, time = 0;   // as in SummonerInfo
    int allowWatch = 0;
    bool isInLine() const { return state != SummonerState::OutLine; }
};

class BattleTeamMemberMgr : public TSingleton<BattleTeamMemberMgr> {
public:
    const std::vector<TeamMemberMsg>& MemberList() const { return members_; }
    TeamMemberMsg* GetTeamMember(const std::string& roleID);   // null if not a member
    void AddTeamMember(const TeamMemberMsg& member);           // replaces the one with the same id
    void RemoveTeamMember(const std::string& roleID);
    void Clear() { members_.clear(); }
    // The player, the captain, the vice captains, then by battles played for the team.
    std::vector<TeamMemberMsg> GetTeamMemberAndPutSelfAtFirst() const;

private:
    std::vector<TeamMemberMsg> members_;
};

class BattleTeamDataMgr : public TDataSingleton<BattleTeamDataMgr>, public IReLoad, public IClear {
public:
    static constexpr const char* battleDataPath =
        "Assets/EditorResources/configs/BattleTeam/BattleTeamSerializeData.asset";
    bool NeedLoad() const override { return true; }

    int QueryCamp = -1;   // of the team whose battle is being viewed
    const BattleTeamSerializeData& Config() const { return config_; }
    std::string GetPosDes(int position) const;   // in the player's language
    // Null if there is none.
    const BattleTeamMedalData* GetMedal(int id) const;
    const BattleTeamTournamentData* GetTournamentData(int id) const;
    const BattleTeamTournamentSessionData* GetSessionData(int step) const;
    const BattleTeamSessionRecordData* GetSessionRecordData(int tournament, int step) const;
    // Limits from the ladder's rules.
    static int LevelLimit();
    static int HeroNumLimit();
    static int CreateTeamCost();   // in diamonds
    static int TeamMemberLimit();
    static int TeamApplyLimit();   // applications at the same time

    BattleTeamBaseInfo* TeamBaseInfo() { return baseInfo_ ? &*baseInfo_ : nullptr; }   // null without a team
    bool IsHaveBattleTeam() const { return baseInfo_.has_value(); }
    std::string TeamID() const { return baseInfo_ ? baseInfo_->TeamID : ""; }
    SimpleTeamData TeamNames() const;
    ::TeamMemberStatus Status() const { return baseInfo_ ? baseInfo_->Status() : TeamMemberStatus::NONE; }
    void CreateBattleTeamInfo(BattleTeamBaseInfo info) { baseInfo_ = std::move(info); }
    void ClearBattleTeamInfo();
    void Clear() override;
    bool IsHaveApplyListToHandle() const { return baseInfo_ && baseInfo_->HasNewApplies(); }
    void SetApplyListHadRead();

    std::optional<BattleTeamPostRecruitData> PostRecruitData;   // only set while its screen is open
    // The last accepted invitation came from an ordinary member, so accepting it only sent an application.
    bool wasRecommended = false;

    // Another team that the player is viewing.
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
