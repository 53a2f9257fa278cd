#pragma once
#include "base/notifier.h"
#include "lobby/players/summoner_info.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/society.h"
#include "protocol/messages/legion_types.h"
#include <optional>

namespace GameMsg {
struct LegionQueryMyLegionInfoResponse;
struct PushLegionUserUpdate;
}   // namespace GameMsg

enum class LegionRight : int {
    Lead,       // texts, badge, name, level, admission, letters to all members, calls for members
    Transfer,   // make another member the leader
    Appoint,    // make a member a vice leader
    Dismiss,    // make a vice leader a plain member
    Evict
};

struct LegionRights {
    // `whom` only matters for Appoint, Dismiss and Evict.
    static bool May(LegionJobType who, LegionRight what, LegionJobType whom = LegionJobType::Member);
};

enum class ELegionLogType : int { DONATE_LOG = 1, ALL_LOG };

struct LegionRedImageType {   // reasons for a red point: bits
    enum : int { LevelUp = 1, ApplyNew = 2, SignIn = 4 };
};

// Sprite paths for a player in a list. Unknown ids get the default portrait or frame.
struct LegionFace {
    static std::string HeadPath(int headId);
    static std::string HeadBoxPath(int headFrame);
    static int HeadBox(int headFrame);   // the id of the frame to show
    // Updates what name bars show of a player; only values with a `has…` flag count.
    static void Know(const std::string& uid, bool hasSex, int sex, bool hasAuth, int auth);

    template <class Legion> static void KnowLeader(const std::string& uid, const Legion& legion) {
        Know(uid, legion.HasCommanderSex, legion.CommanderSex, legion.HasCommanderAuth, legion.CommanderAuth);
    }
};

// ---- The player's own legion

struct LegionMyWelfareListItemData {   // the player's activity and rewards of last week
    int lastWeekRank = 0, rankReward = 0, activenessReward = 0, rewardFlag = 0, dayRewardActiveness = 0;
    std::int64_t lastWeekActiveness = 0;
    bool IsActivenessRewarded() const { return rewardFlag & 1; }   // the reward has been claimed
    bool IsRankRewarded() const { return rewardFlag & 2; }

    bool HasReward() const {
        return (rankReward > 0 && !IsRankRewarded()) || (activenessReward > 0 && !IsActivenessRewarded());
    }
};

struct LegionInfoData {
    std::string LegionId, LegionName;   // no id: not in a legion, or not known yet
    LegionType Type = LegionType::None;
    bool IsBeingResponse = false;   // still being founded
    int LegionLevel = 0, Medal = 0;
    std::string LeaderUID, LeaderName;
    int LeaderVip = 0, LeaderHeadgear = 0, LeaderLookFace = 0, LeaderLookFaceFrame = 0;
    std::int64_t WeekActive = 0, WeekActiveRank = 0, TotalActive = 0;
    int CountNow = 0;                                            // number of members
    std::string Announcement, Declaration, LegionQQ, LegionWC;   // for members; for all; contacts elsewhere
    std::string Location;
    int LegionEMoney = 0;     // the legion's funds, in diamonds
    int DonRank = 0;          // ladder rank needed to join; 0: none
    int TotalSignInNum = 0;   // sign-ins today
    int EndPrepareTime = 0;   // deadline for founding it, in seconds of lobby time
    int SwitchFlag = 0;
    LegionMyWelfareListItemData myLegionWelfareListItemData;

    void Init(const GameMsg::LegionQueryMyLegionInfoResponse& answer);

    PlayerLook Leader() const {
        return {.name = LeaderName, .vipLevel = LeaderVip, .headgear = LeaderHeadgear};
    }

    int CountMax() const;   // limit for the number of members
    std::string LegionIconPath() const;
    std::string DonRankName() const;
};

struct LegionMembership {
    int BanTalkTimeLength = 0, BanTalkTime = 0;   // ban from the chat: length; end in seconds of lobby time
    int EmailCount = 0;                           // letters to all members that the player has sent this week
    int SignInTime = 0;                           // day of the last sign-in, such as 20261231
    std::int64_t ThisWeekActiveness = 0, TotalActiveness = 0;
    LegionJobType LegionJob{};
    int RedEMoneyNum = 0, RedCMoneyNum = 0;   // envelopes sent today: with diamonds, with pebbles
    int LastDayActiveness = 0, CurrDayActiveness = 0;
    int RedEnvelopRedNum = 0, NewRedOpenNum = 0;   // unopened envelopes: at the last query, since then
};

struct MemberInfoData : LegionMembership {
    TSimpleNotifier<int> Lmoney;   // legion gold

    void Init(const GameMsg::LegionQueryMyLegionInfoResponse& answer);
    void InitUserUpdate(const GameMsg::PushLegionUserUpdate& push);
    std::string LegionJobName() const;
    bool HasLeaderRights() const { return LegionRights::May(LegionJob, LegionRight::Lead); }
    void Clear();
};

// ---- Rows of lists

// A legion in a list.
struct LegionRowData {
    std::string LegionId, LegionName, Declaration;
    std::string Location;   // empty: the lobby doesn't know any locations yet
    int LegionLevel = 0, Medal = 0, CountNow = 0;
    std::string LeaderName, LeaderRoleId, LeaderIconPath, LeaderHeadBoxPath;
    int LeaderVip = 0, LeaderHeadgear = 0, LeaderLevel = 0;

    PlayerLook Leader() const {
        return {.name = LeaderName, .vipLevel = LeaderVip, .headgear = LeaderHeadgear};
    }

    std::string LegionIconPath() const;
    int CountMax() const;

protected:
    template <class Entry>
    explicit LegionRowData(const Entry& entry)
        : LegionId(*entry.Id),
          LegionName(*entry.Name),
          Declaration(*entry.Manifesto),
          LegionLevel(entry.Level),
          Medal(entry.Medal),
          CountNow(entry.CurrNum),
          LeaderName(*entry.CommanderName),
          LeaderRoleId(*entry.CommanderRoleId),
          LeaderIconPath(LegionFace::HeadPath(HeadId(entry.CommanderLookFace, entry.CommanderCustomLookFace,
                                                     entry.CommanderSignCustomLookFace))),
          LeaderHeadBoxPath(LegionFace::HeadBoxPath(entry.CommanderHeadFrame)),
          LeaderVip(entry.CommanderVipLev),
          LeaderHeadgear(entry.CommanderHeadgear),
          LeaderLevel(entry.CommanderLevel) {
        LegionFace::KnowLeader(LeaderRoleId, entry);
    }
};

struct LegionListItemData : LegionRowData {   // a legion that accepts members
    template <class Entry>
    explicit LegionListItemData(const Entry& entry, bool applied = false)
        : LegionRowData(entry),
          WeekActive(entry.LastWeekActiveness),
          DonRank(entry.ReqLadderLevel),
          isApply(applied) {}

    std::int64_t WeekActive;
    int DonRank;
    bool isApply;   // the player has applied to join
    std::string DonRankName() const;
};

struct LegionPrepareListItemData : LegionRowData {   // a legion that is being founded
    template <class Entry>
    explicit LegionPrepareListItemData(const Entry& entry)
        : LegionRowData(entry), RemainTime(entry.EndPrepareTime) {}

    int RemainTime;   // deadline for founding it, in seconds of lobby time
};

// A member of the player's legion.
struct LegionMemberListItemData : Object {
    std::string PlayerUID, PlayerName, PlayerIconPath, PlayerHeadBoxPath;
    int PlayerVip = 0, PlayerHeadgear = 0, Level = 0, DonRank = 0, LadderStatusFlag = 0, JoinTime = 0;
    LegionJobType JobType{};
    SummonerState OnlineState{};
    std::int64_t totalActiveness = 0, thisWeekActiveness = 0, lastWeekActiveness = 0;
    Ref<SummonerInfo> summonerInfo = make<SummonerInfo>();   // for times, portrait and frame

    PlayerLook Look() const;
    bool IsOffline() const { return OnlineState == SummonerState::OutLine; }
    std::string DonRankName() const;
    std::string Job() const;

    template <class M> void CopyFrom(const M& message);   // only the fields that the message has
};

struct LegionRequireListItemData {   // a player who has applied to join
    std::string PlayerUID, PlayerName, PlayerIconPath, DonRankName, Recommend, RecommendId;
    int PlayerVip = 0, PlayerHeadgear = 0, PlayerLevel = 0, RecommendVip = 0, RecommendHeadgear = 0;

    PlayerLook Look() const {
        return {.name = PlayerName, .vipLevel = PlayerVip, .headgear = PlayerHeadgear};
    }

    PlayerLook Recommender() const {
        return {.name = Recommend, .vipLevel = RecommendVip, .headgear = RecommendHeadgear};
    }
};

struct LegionStoreData {
    int type = 0, itemType = 0, itemId = 0, buyLimit = 0, money = 0, bought = 0, lifetimeLimit = 0;
    int Left() const { return buyLimit - bought; }
};

struct LegionLogData {
    std::string logStr, date;   // the date is only set for the first line of a day
};

template <class M> void LegionMemberListItemData::CopyFrom(const M& message) {
    const auto take = [](bool has, auto& field, const auto& value) {
        if (has) field = std::remove_reference_t<decltype(field)>(value);
    };
    if (message.HasRoleId) PlayerUID = *message.RoleId;
    if (message.HasName) PlayerName = *message.Name;
    if (message.HasLookFace) {
        summonerInfo->LookFace = HeadId(message);
        PlayerIconPath = LegionFace::HeadPath(summonerInfo->LookFace);
    }
    if (message.HasHeadFrame)
        PlayerHeadBoxPath = LegionFace::HeadBoxPath(summonerInfo->HeadBox = message.HeadFrame);
    take(message.HasVipLev, PlayerVip, message.VipLev);
    take(message.HasHeadgear, PlayerHeadgear, message.Headgear);
    take(message.HasLevel, Level, message.Level);
    take(message.HasLadderLevel, DonRank, message.LadderLevel);
    take(message.HasLadderStatusFlag, LadderStatusFlag, message.LadderStatusFlag);
    take(message.HasTitle, JobType, message.Title);
    take(message.HasState, OnlineState, message.State);
    take(message.HasThisWeekActiveness, thisWeekActiveness, message.ThisWeekActiveness);
    take(message.HasTotalActiveness, totalActiveness, message.TotalActiveness);
    take(message.HasTime, summonerInfo->Time, message.Time);
    take(message.HasForbidTime, summonerInfo->ForbidTime, message.ForbidTime);
    take(message.HasLastLogout, summonerInfo->LastLogout, message.LastLogout);
    if constexpr (requires { message.PunishTime; })
        take(message.HasPunishTime, summonerInfo->PunishTime, message.PunishTime);
    if constexpr (requires { message.JoinTime; }) take(message.HasJoinTime, JoinTime, message.JoinTime);
    if (message.HasSex) SocietyHelp::CreateSociety(PlayerUID)->Nameplate.Sex = SexType(message.Sex);
    if (message.HasAuth) SocietyHelp::CreateSociety(PlayerUID)->Type = SocietyType(message.Auth);
}
