/*
 * Turns the lobby's answers about legions into the data its screens read, and decides what a rank
 * may do to whom. LegionInfoData::Init and MemberInfoData::Init read the same answer, one for the
 * legion and one for the player's place in it; InitUserUpdate later changes the latter field by
 * field as pushes come in. Portraits, frames, badges and rank names are looked up in shared
 * tables, and an unknown portrait or frame id falls back to a default.
 */
#include "lobby/legion/legion_data.h"
#include "lobby/legion/legion_tables.h"
#include "lobby/profile/rank_names.h"
#include "protocol/messages/legions.h"

using Job = LegionJobType;

// Ranks compare as numbers, and a smaller one is higher, so `who <= lowestJob` admits that rank
// and those above it; None is shut out separately. Evict asks for a strictly lower rank: a vice
// leader can put out a plain member, but neither the leader nor another vice leader.
bool LegionRights::May(Job who, LegionRight what, Job whom) {
    // The lowest rank that has each right, and over whom.
    static constexpr struct {
        LegionRight what;
        Job lowestJob;
        bool (*over)(Job who, Job whom);
    } rights[] = {
        {LegionRight::Lead, Job::SubLeader, nullptr},
        {LegionRight::Transfer, Job::MainLeader, nullptr},
        {LegionRight::Appoint, Job::MainLeader, [](Job, Job whom) { return whom != Job::SubLeader; }},
        {LegionRight::Dismiss, Job::MainLeader, [](Job, Job whom) { return whom == Job::SubLeader; }},
        {LegionRight::Evict, Job::SubLeader, [](Job who, Job whom) { return whom > who; }},
    };
    // The right's number is the index, so the rows must keep the order of LegionRight: Lead is row
    // 0 and Evict row 4. A new right needs its row at the same place.
    const auto& right = rights[int(what)];
    return who != Job::None && who <= right.lowestJob && (!right.over || right.over(who, whom));
}

std::string LegionFace::HeadPath(int headId) {
    UserHeadDataMgr& heads = UserHeadDataMgr::Instance();
    const UserHeadData* head = heads.GetUserHeadData(headId);
    if (!head) head = heads.GetUserHeadData(1);
    return head ? head->headPath : "";
}

int LegionFace::HeadBox(int headFrame) {
    constexpr int plainBoxId = 160000;
    if (UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(headFrame)) return headFrame;
    // Ids up to the plain frame's fall back silently: 0 gives 160000 without an entry in the log,
    // while an unknown 160005 gives 160000 and an error.
    if (headFrame > plainBoxId) GameLogging::Error("Portrait frame {0} is missing", headFrame);
    return plainBoxId;
}

std::string LegionFace::HeadBoxPath(int headFrame) {
    const UserHeadBoxData* const box = UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(HeadBox(headFrame));
    return box ? box->headBoxPath : "";
}

void LegionFace::Know(const std::string& uid, bool hasSex, int sex, bool hasAuth, int auth) {
    // Callers pass ids unchecked, such as that of an applicant's recommender, so an empty one is
    // dropped before an entry is made for it.
    if (uid.empty()) return;
    const Ref<SocietyInfo> society = SocietyHelp::CreateSociety(uid);
    if (hasSex) society->Nameplate.Sex = SexType(sex);
    if (hasAuth) society->Type = SocietyType(auth);
}

PlayerLook LegionMemberListItemData::Look() const {
    return {.name = PlayerName,
            .vipLevel = PlayerVip,
            .headgear = PlayerHeadgear,
            .lookFace = summonerInfo->LookFace,
            .headFrame = summonerInfo->HeadBox};
}

// ---- The player's own legion

void LegionInfoData::Init(const GameMsg::LegionQueryMyLegionInfoResponse& answer) {
    const auto& legion = answer.LegionInfo;
    LegionId = *legion.Id;
    LegionName = *legion.Name;
    Type = legion.Type;
    // OnCreated and OnSupported set this flag ahead of the answer; from here on it follows the
    // type.
    IsBeingResponse = Type == LegionType::Founding;
    LegionLevel = legion.Level;
    Medal = legion.Medal;
    LeaderUID = *legion.Commander;
    LeaderName = *legion.CommanderName;
    LeaderVip = legion.CommanderVipLev;
    LeaderHeadgear = legion.CommanderHeadgear;
    LeaderLookFace =
        HeadId(legion.CommanderLookFace, legion.CommanderCustomLookFace, legion.CommanderSignCustomLookFace);
    LeaderLookFaceFrame = legion.CommanderHeadFrame;
    LegionFace::KnowLeader(LeaderUID, legion);
    WeekActive = legion.ThisWeekActiveness;
    WeekActiveRank = legion.Rank;
    TotalActive = legion.TotalActiveness;
    CountNow = int(legion.MemberList.size());
    Announcement = *legion.Announcement;
    Declaration = *legion.Manifesto;
    LegionQQ = *legion.Qq;
    LegionWC = *legion.Wx;
    LegionEMoney = legion.Lemoney;
    DonRank = legion.ReqLadderLevel;
    TotalSignInNum = legion.TotalSignInNum;
    if (legion.HasEndPrepareTime) EndPrepareTime = legion.EndPrepareTime;
    SwitchFlag = legion.SwitchFlag;
}

int LegionInfoData::CountMax() const { return LegionItemDataMgr::MemberCount(LegionLevel); }
std::string LegionInfoData::LegionIconPath() const { return LegionBadgeItemDataMgr::IconPathOrFirst(Medal); }

static std::string RequiredRankName(int level) {
    return UserRankNameIconDataMgr::Instance().GetRankNameForLegion(level);
}

std::string LegionInfoData::DonRankName() const { return RequiredRankName(DonRank); }

void MemberInfoData::Init(const GameMsg::LegionQueryMyLegionInfoResponse& answer) {
    const auto& member = answer.MemberInfo;
    BanTalkTimeLength = member.BanTalkTimeLength;
    BanTalkTime = member.BanTalkTime;
    Lmoney.SetValue(member.Lmoney);
    EmailCount = member.EmailCount;
    LegionJob = member.Title;
    SignInTime = member.SignInTime;
    if (member.HasThisWeekActiveness) ThisWeekActiveness = member.ThisWeekActiveness;
    if (member.HasTotalActiveness) TotalActiveness = member.TotalActiveness;
    if (member.HasRedEMoneyNum) RedEMoneyNum = member.RedEMoneyNum;
    if (member.HasRedCMoneyNum) RedCMoneyNum = member.RedCMoneyNum;
    if (member.HasLastDayActiveness) LastDayActiveness = member.LastDayActiveness;
    if (member.HasCurrDayActiveness) CurrDayActiveness = member.CurrDayActiveness;
    // The fresh count replaces the one from the last query, so the counter of envelopes since then
    // restarts at 0. Without a fresh count both numbers stay. New fields belong above this line,
    // or the early return can skip them.
    if (!member.HasRedEnvelopeRedNum) return;
    RedEnvelopRedNum = member.RedEnvelopeRedNum;
    NewRedOpenNum = 0;
}

void MemberInfoData::InitUserUpdate(const GameMsg::PushLegionUserUpdate& push) {
    if (push.HasLmoney) Lmoney.SetValue(push.Lmoney);
    if (push.HasThisWeekActiveness) ThisWeekActiveness = push.ThisWeekActiveness;
    if (push.HasTotalActiveness) TotalActiveness = push.TotalActiveness;
    if (push.HasBanTalkTime) BanTalkTime = push.BanTalkTime;
    if (push.HasRedEMoneyNum) RedEMoneyNum = push.RedEMoneyNum;
    if (push.HasRedCMoneyNum) RedCMoneyNum = push.RedCMoneyNum;
    if (push.HasCurrDayActiveness) CurrDayActiveness = push.CurrDayActiveness;
}

std::string MemberInfoData::LegionJobName() const {
    return LegionMemberItemDataMgr::MemberName(int(LegionJob));
}

void MemberInfoData::Clear() {
    // Resets the whole base part to its defaults, so a field added to LegionMembership is covered.
    // Lmoney lies outside it and stays the same notifier, only with the value 0.
    LegionMembership::operator=({});
    Lmoney.SetValue(0);
}

// ---- Rows of lists

std::string LegionRowData::LegionIconPath() const { return LegionBadgeItemDataMgr::IconPathOrFirst(Medal); }
int LegionRowData::CountMax() const { return LegionItemDataMgr::MemberCount(LegionLevel); }
std::string LegionListItemData::DonRankName() const { return RequiredRankName(DonRank); }

std::string LegionMemberListItemData::DonRankName() const {
    return UserRankNameIconDataMgr::Instance().GetRankName(DonRank, LadderStatusFlag);
}

std::string LegionMemberListItemData::Job() const {
    return LegionMemberItemDataMgr::MemberName(int(JobType));
}
