#pragma once
#include "base/notifier.h"
#include "lobby/players/summoner_info.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/society.h"
#include <optional>

namespace GameMsg {
struct LegionQueryMyLegionInfoResponse;
struct PushLegionUserUpdate;
}   // namespace GameMsg

// The ranks in a legion, as messages number them. Only the first two may do more than the others.
enum class LegionJobType : int {
    None,
    MainLeader,
    SubLeader,
    Admiral,
    ViceAdmiral,
    MajorGeneral,
    Colonel,
    LieutenantColonel,
    Major,
    Captain,
    FirstLieutenant,
    SecondLieutenant,
    Elite,
    Member
};
enum class LegionRight : int {
    Lead,       // its texts, badge, name and level, who comes in, mail to all, calls for members
    Transfer,   // make another one the leader
    Appoint,    // make him a vice leader,
    Dismiss,    // and a member again
    Evict
};
struct LegionRights {
    // Whom it is done to counts for the last three.
    static bool May(LegionJobType who, LegionRight what, LegionJobType whom = LegionJobType::Member);
};

enum class LegionType : int { None = -1, Founding, Formed };
struct LegionSwitchFlagTag {                                   // bits
    enum : int { None = 0, CloseApply = 1, CloseCheck = 2 };   // takes no applications; doesn't check them
};
enum class ELegionLogType : int { DONATE_LOG = 1, ALL_LOG };
struct LegionRedImageType {   // what there is to see in the legion: bits
    enum : int { LevelUp = 1, ApplyNew = 2, SignIn = 4 };
};

// The pictures of a player in a list: their paths. What the tables lack is shown by the first head.
struct LegionFace {
    static std::string HeadPath(int headId);
    static std::string HeadBoxPath(int headFrame);   // empty: he has none
    // For the bars with his name. What a message doesn't tell stays as it was.
    static void Know(const std::string& uid, bool hasSex, int sex, bool hasAuth, int auth);
    template <class Legion> static void KnowLeader(const std::string& uid, const Legion& told) {
        Know(uid, told.HasCommanderSex, told.CommanderSex, told.HasCommanderAuth, told.CommanderAuth);
    }
};

// ---- The player's own legion

struct LegionMyWelfareListItemData {   // of last week
    int lastWeekRank = 0, rankReward = 0, activenessReward = 0, rewardFlag = 0, dayRewardActiveness = 0;
    std::int64_t lastWeekActiveness = 0;
    bool IsActivenessRewarded() const { return rewardFlag & 1; }   // he has taken it, as the next
    bool IsRankRewarded() const { return rewardFlag & 2; }
    bool HasReward() const {
        return (rankReward > 0 && !IsRankRewarded()) || (activenessReward > 0 && !IsActivenessRewarded());
    }
};

struct LegionInfoData {
    std::string LegionId, LegionName;   // no id: he has none, or it isn't known yet
    LegionType Type = LegionType::None;
    bool IsBeingResponse = false;   // it is being founded
    int LegionLevel = 0, Medal = 0;
    std::string LeaderUID, LeaderName;
    int LeaderVip = 0, LeaderHeadgear = 0, LeaderLookFace = 0, LeaderLookFaceFrame = 0;
    std::int64_t WeekActive = 0, WeekActiveRank = 0, TotalActive = 0;
    int CountNow = 0;                                            // members
    std::string Announcement, Declaration, LegionQQ, LegionWC;   // for members; for others; ways to reach it
    std::string Location;
    int LegionEMoney = 0;     // its funds
    int DonRank = 0;          // of the ladder, that who wants in needs; 0: none
    int TotalSignInNum = 0;   // today
    int EndPrepareTime = 0;   // until when it has to be founded, in seconds of lobby time
    int SwitchFlag = 0;
    LegionMyWelfareListItemData myLegionWelfareListItemData;

    void Init(const GameMsg::LegionQueryMyLegionInfoResponse& answer);
    int CountMax() const;   // members that it may have
    std::string LegionIconPath() const;
    std::string DonRankName() const;
};

struct LegionMembership {
    int BanTalkTimeLength = 0, BanTalkTime = 0;   // until then he may not write, in seconds of lobby time
    int EmailCount = 0;                           // mails to all that he has sent
    int SignInTime = 0;                           // the last day that he did: 20261231
    std::int64_t ThisWeekActiveness = 0, TotalActiveness = 0;
    LegionJobType LegionJob{};
    int RedEMoneyNum = 0, RedCMoneyNum = 0;   // envelopes that he has sent, by what was in them
    int LastDayActiveness = 0, CurrDayActiveness = 0;
    int RedEnvelopRedNum = 0, NewRedOpenNum = 0;   // envelopes that wait for him, and those since then
};
struct MemberInfoData : LegionMembership {
    TSimpleNotifier<int> Lmoney;   // his legion gold

    void Init(const GameMsg::LegionQueryMyLegionInfoResponse& answer);
    void InitUserUpdate(const GameMsg::PushLegionUserUpdate& push);
    std::string LegionJobName() const;
    bool Leads() const { return LegionRights::May(LegionJob, LegionRight::Lead); }
    void Clear();
};

// ---- Rows of lists

// A legion.
struct LegionRowData {
    std::string LegionId, LegionName, Declaration;
    std::string Location;   // the lobby knows none yet, also of the own one
    int LegionLevel = 0, Medal = 0, CountNow = 0;
    std::string LeaderName, LeaderRoleId, LeaderIconPath, LeaderHeadBoxPath;
    int LeaderVip = 0, LeaderHeadgear = 0, LeaderLevel = 0;

    std::string LegionIconPath() const;
    int CountMax() const;

protected:
    template <class Entry>
    explicit LegionRowData(const Entry& told)
        : LegionId(*told.Id),
          LegionName(*told.Name),
          Declaration(*told.Manifesto),
          LegionLevel(told.Level),
          Medal(told.Medal),
          CountNow(told.CurrNum),
          LeaderName(*told.CommanderName),
          LeaderRoleId(*told.CommanderRoleId),
          LeaderIconPath(LegionFace::HeadPath(HeadId(told.CommanderLookFace, told.CommanderCustomLookFace,
                                                     told.CommanderSignCustomLookFace))),
          LeaderHeadBoxPath(LegionFace::HeadBoxPath(told.CommanderHeadFrame)),
          LeaderVip(told.CommanderVipLev),
          LeaderHeadgear(told.CommanderHeadgear),
          LeaderLevel(told.CommanderLevel) {
        LegionFace::KnowLeader(LeaderRoleId, told);
    }
};
struct LegionListItemData : LegionRowData {   // that takes members
    template <class Entry>
    explicit LegionListItemData(const Entry& told, bool applied = false)
        : LegionRowData(told),
          WeekActive(told.LastWeekActiveness),
          DonRank(told.ReqLadderLevel),
          isApply(applied) {}
    std::int64_t WeekActive;
    int DonRank;
    bool isApply;   // the player has asked to come in
    std::string DonRankName() const;
};
struct LegionPrepareListItemData : LegionRowData {   // that is being founded
    template <class Entry>
    explicit LegionPrepareListItemData(const Entry& told)
        : LegionRowData(told), RemainTime(told.EndPrepareTime) {}
    int RemainTime;                    // until then it has to be, in seconds of lobby time
    static constexpr int Target = 5;   // members that it needs
};

// A member of the player's legion.
struct LegionMemberListItemData : Object {
    std::string PlayerUID, PlayerName, PlayerIconPath, PlayerHeadBoxPath;
    int PlayerVip = 0, PlayerHeadgear = 0, Level = 0, DonRank = 0, LadderStatusFlag = 0, JoinTime = 0;
    LegionJobType JobType{};
    SummonerState OnlineState{};
    std::int64_t totalActiveness = 0, thisWeekActiveness = 0, lastWeekActiveness = 0;
    Ref<SummonerInfo> summonerInfo = make<SummonerInfo>();   // his times, and his head

    bool IsAway() const { return OnlineState == SummonerState::OutLine; }
    std::string DonRankName() const;
    std::string Job() const;

    template <class M> void Take(const M& told);   // what a message tells of him
};

struct LegionRequireListItemData {   // who would like to come in
    std::string PlayerUID, PlayerName, PlayerIconPath, DonRankName, Recommend, RecommendId;
    int PlayerVip = 0, PlayerHeadgear = 0, PlayerLevel = 0, RecommendVip = 0, RecommendHeadgear = 0;
};
struct LegionStoreData {
    int type = 0, itemType = 0, itemId = 0, buyLimit = 0, money = 0, bought = 0, lifetimeLimit = 0;
    int Left() const { return buyLimit - bought; }
};
struct LegionLogData {
    std::string logStr, date;   // the date stands with the first line of its day
};

template <class M> void LegionMemberListItemData::Take(const M& told) {
    const auto take = [](bool has, auto& known, const auto& value) {
        if (has) known = std::remove_reference_t<decltype(known)>(value);
    };
    if (told.HasRoleId) PlayerUID = *told.RoleId;
    if (told.HasName) PlayerName = *told.Name;
    if (told.HasLookFace) {
        summonerInfo->LookFace = HeadId(told);
        PlayerIconPath = LegionFace::HeadPath(summonerInfo->LookFace);
    }
    if (told.HasHeadFrame)
        PlayerHeadBoxPath = LegionFace::HeadBoxPath(summonerInfo->HeadBox = told.HeadFrame);
    take(told.HasVipLev, PlayerVip, told.VipLev);
    take(told.HasHeadgear, PlayerHeadgear, told.Headgear);
    take(told.HasLevel, Level, told.Level);
    take(told.HasLadderLevel, DonRank, told.LadderLevel);
    take(told.HasLadderStatusFlag, LadderStatusFlag, told.LadderStatusFlag);
    take(told.HasTitle, JobType, told.Title);
    take(told.HasState, OnlineState, told.State);
    take(told.HasThisWeekActiveness, thisWeekActiveness, told.ThisWeekActiveness);
    take(told.HasTotalActiveness, totalActiveness, told.TotalActiveness);
    take(told.HasTime, summonerInfo->Time, told.Time);
    take(told.HasForbidTime, summonerInfo->ForbidTime, told.ForbidTime);
    take(told.HasLastLogout, summonerInfo->LastLogout, told.LastLogout);
    if constexpr (requires { told.PunishTime; })
        take(told.HasPunishTime, summonerInfo->PunishTime, told.PunishTime);
    if constexpr (requires { told.JoinTime; }) take(told.HasJoinTime, JoinTime, told.JoinTime);
    if (told.HasSex) SocietyHelp::CreateSociety(PlayerUID)->Nameplate.Sex = told.Sex;
    if (told.HasAuth) SocietyHelp::CreateSociety(PlayerUID)->Type = SocietyType(told.Auth);
}
