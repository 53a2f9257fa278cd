/*
 * Works out which red points are lit by asking the managers of the features, and keeps the results
 * in lit_. GetRedTypeState() first looks up the source of a point: if it is the business server,
 * the summarizing points and the requested one are computed from the table of conditions;
 * otherwise the stored state is used as it is. Rows of lists are set separately by
 * SetListItemRedPoint(), and all rows of a kind share one entry. A point without an entry counts
 * as dark.
 */
#include "lobby/common/red_point_mgr.h"
#include "base/fields.h"
#include "core/app/user_info_manager.h"
#include "lobby/achievements/achievements.h"
#include "lobby/activities/activity.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/private_chat.h"
#include "lobby/chat/public_chat.h"
#include "lobby/common/notices.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/guide/function_guide.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/profile/info/credit.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/profile/society.h"
#include "lobby/runes/rune_master.h"
#include "lobby/runes/rune_page_helper.h"
#include "lobby/tasks/daily_tasks.h"
#include "lobby/tasks/main_tasks.h"
#include "lobby/teams/team_model.h"
#include "lobby/tournaments/tournament_model.h"
#include "protocol/messages/task_states.h"
#include <optional>

namespace {
using State = std::optional<bool>;   // empty: unchanged
using enum RedPointType;
using Guide = FunctionGuideHelper;

ActivityManager& Activities() { return ActivityManager::Instance(); }
BetGameDataMgr& Bets() { return BetGameDataMgr::Instance(); }
RuneMasterUIDataMgr& Master() { return RuneMasterUIDataMgr::Instance(); }
// Can be null, so each condition that needs the page tests it first.
const Ref<RunePage>& CurrentPage() { return RunePageMgr::Instance().CurRunePage(); }
int DailyRewards() { return TaskDataMgr::Instance().WaitingRewardCount(); }

// The guide lights the point even without a page. The rune master's state counts here only if
// there is a page, whereas RuneMasterRedPoint asks for it regardless.
bool RuneIsLit() {
    return FunctionGuideDataMgr::Instance().IsNeedGuide(Guide::RuneGuide) ||
           (CurrentPage() && (RunePageHelper::CheckRedDot(*CurrentPage()) || Master().GetRedPointState()));
}

// Used for the point of the mail as a whole and for the one of its friend requests, which keeps
// the two consistent.
bool HasFriendRequests() { return !SummonerFriendMgr::Instance().MFriendMsnList.empty(); }

// Lit in exactly these two states; any other value leaves the point dark.
bool HasFirstRechargeReward() {
    const int reward = UserInfoManager::Instance().payRewardState.Value();
    return reward == FirstRechargeState::SmallPack || reward == FirstRechargeState::LargePack;
}

// The guide introduces these features later.
bool IsPastFirstGuide() {
    // With the guide open, step 2 still gives false and step 3 gives true. With the guide off, the
    // step doesn't matter.
    return !NoviceGuideManager::IsOpenGuide() || UserInfoManager::Instance().GuideStep > 2;
}

// Without a page the result is empty rather than false: Compute() then keeps the previous state
// instead of putting the point out.
template <RuneType type> State Inlay() {
    if (!CurrentPage()) return {};
    return RunePageHelper::GetRuneTypeRedPointState(*CurrentPage(), type);
}

// Lit if any of the given types has a rune to upgrade; the fold stops at the first one found. With
// a single type it is just that type's state. As above, no page means no change.
template <RuneType... types> State Upgrade() {
    if (!CurrentPage()) return {};
    return (bool(RunePageHelper::CheckRunePageHaveRuneCanUpgrade(*CurrentPage(), types)) || ...);
}

// Kind is a position in the result of TogglesTypeRedPoint(), so the numbers used in the table must
// follow the order there.
template <std::size_t Kind> State Achievement() {
    return AchievementMgr::Instance().TogglesTypeRedPoint()[Kind];
}

// The condition for each point. All others are never lit, or belong to rows.
#define LIT(...) [] { return State(__VA_ARGS__); }
// The lambdas capture nothing, which lets them become plain function pointers in a constexpr
// table. The conditions are evaluated anew at each computation, not when the table is built. A new
// point needs a row here, or Compute() will never set it.
constexpr struct {
    RedPointType type;
    // An empty result leaves the stored state untouched.
    State (*state)();
} kinds[] = {
    {RuneRed, LIT(RuneIsLit())},
    {NamePlateRed,
     LIT((CustomManager::Instance().HasNew() || SocietyHelp::HasScoreRewardNewRed()) && IsPastFirstGuide())},
    {EmailRed, LIT(EmailDataMgr::Instance().HasNewEmail() || HasFriendRequests())},
    {FriendRed, LIT(PrivateChatDataMgr::Instance().GetFriendMessageSum() > 0)},
    {NewBirdSignInRed, LIT(Activities().newBirdSingState == ActivityManager::NewBirdSignInState::RedPoint)},
    {FirstRechargeRed, LIT(HasFirstRechargeReward())},
    {ActivityRed,
     LIT(NoticeMgr::Instance().IsRedPoint() || Activities().IsShowRedPoint(EActivityFamily::Daily) ||
         Activities().IsShowRedPoint(EActivityFamily::Novice))},
    {TaskRed, LIT(AchievementMgr::Instance().ListAchievementNumbersCount() + DailyRewards() +
                      MainTaskItemDataMgr::Instance().GetCompleteNotGetCount() >
                  0)},
    {AchievementGrowUp, Achievement<0>},
    {AchievementGather, Achievement<1>},
    {AchievementSocial, Achievement<2>},
    {Achievementrena, Achievement<3>},
    {AchievementExplore, Achievement<4>},
    {ChatPublic, LIT(PublicChatDataMgr::Instance().GetPublicUnreadNum() > 0)},
    {ChatRoom, LIT(ChatManager::Instance().GetRoomUnreadNum() > 0)},
    {ChatLegion, LIT(ChatManager::Instance().GetLegionUnreadNum() > 0)},
    {EmailSystemRedPoint, LIT(EmailDataMgr::Instance().CheckHasNew(EmailData::System))},
    {EmailLegionRedPoint, LIT(EmailDataMgr::Instance().CheckHasNew(EmailData::Legion))},
    {EmailBattleTeamRedPoint, LIT(EmailDataMgr::Instance().CheckHasNew(EmailData::BattleTeam))},
    {EmailFriendAddRedPoint, LIT(HasFriendRequests())},
    {ActivityDay, LIT(Activities().IsShowRedPoint(EActivityFamily::Daily))},
    {ActivityNewReward, LIT(Activities().IsShowRedPoint(EActivityFamily::Novice))},
    {ActivityNotice, LIT(NoticeMgr::Instance().IsRedPoint())},
    {RuneInlayRed, LIT((CurrentPage() && RunePageHelper::CheckRedDot(*CurrentPage())) ||
                       FunctionGuideDataMgr::Instance().IsNeedGuide(Guide::RuneGuide))},
    {RuneShopRed, LIT(FunctionGuideDataMgr::Instance().IsNeedGuide(Guide::RuneShopGuide))},
    {RuneMasterRedPoint, LIT(Master().GetRedPointState())},
    {RuneInlayItConcernsRedPoint, Inlay<RuneType::ItConcerns>},
    {RuneInlaySoulIndiaRedPoint, Inlay<RuneType::SoulIndia>},
    {RuneInlayPrintingRedPoint, Inlay<RuneType::Printing>},
    {RuneInlayEssenceRedPoint, Inlay<RuneType::Essence>},
    {RuneMasterGoldRedPoint, LIT(Master().GetRuneMasterRedPointState(RuneMasterBuyType::GoldOne))},
    {RuneMasterCMoneyRedPoint, LIT(Master().GetRuneMasterRedPointState(RuneMasterBuyType::PebbleOne))},
    {RuneUpgradeRedPoint,
     Upgrade<RuneType::Essence, RuneType::ItConcerns, RuneType::Printing, RuneType::SoulIndia>},
    {RuneUpgradeItConcernsRedPoint, Upgrade<RuneType::ItConcerns>},
    {RuneUpgradeSoulIndiaRedPoint, Upgrade<RuneType::SoulIndia>},
    {RuneUpgradePrintingRedPoint, Upgrade<RuneType::Printing>},
    {RuneUpgradeEssenceRedPoint, Upgrade<RuneType::Essence>},
    {NameplateCustom, LIT(CustomManager::Instance().HasNew())},
    {NameplateSociety, LIT(SocietyHelp::HasScoreRewardNewRed())},
    {CustomNpBoxRedPoint, LIT(CustomManager::Instance().HasNew(CustomType::NameplateBox))},
    {CustomNpWindowHeadRedPoint, LIT(CustomManager::Instance().HasNew(CustomType::Head))},
    {CustomNpHeadBoxRedPoint, LIT(CustomManager::Instance().HasNew(CustomType::HeadBox))},
    {CustomNpDecorationRedPoint, LIT(CustomManager::Instance().HasNew(CustomType::DecorationBox))},
    {TaskDayPoint, LIT(DailyRewards() > 0)},
    {AchievementsRedPoint, LIT(AchievementMgr::Instance().ListAchievementNumbersCount() > 0)},
    {MainTasksRedPoint, LIT(MainTaskItemDataMgr::Instance().GetCompleteNotGetCount() > 0)},
    {Credit, LIT(CreditStateDataMgr::Instance().IsHaveShowRedPoint() && IsPastFirstGuide())},
    {RedPointType::BattleTeam, LIT(BattleTeamDataMgr::Instance().IsHaveApplyListToHandle())},
    {BattleTeamInfo, LIT(BattleTeamDataMgr::Instance().IsHaveApplyListToHandle())},
    {BattleTeamInfoMgr, LIT(BattleTeamDataMgr::Instance().IsHaveApplyListToHandle())},
    {BattleTeamInfoMgrApply, LIT(BattleTeamDataMgr::Instance().IsHaveApplyListToHandle())},
    {BetGame, LIT(Bets().IsShowActiveRedPoint())},
    {BetGameTask, LIT(Bets().IsShowTaskRedPoint())},
    {BetGameShop, LIT(Bets().IsShowShopRedPoint())},
    {BetGameRecord, LIT(Bets().IsShowRecordRedPoint())},
    {BetGameDailyRecord, LIT(Bets().RecordCache.DailyNew)},
    {BetGameChampionRecord, LIT(Bets().RecordCache.ChampionNew)},
    {BattleTeamTournamentRedPoint, LIT(TournamentSettingMsgMgr::Instance().CanShowRedPoint())},
    {BattleTeamTournamentMsgRedPoint, LIT(TournamentSettingMsgMgr::Instance().CanShowRedPoint())},
};
#undef LIT

// The rune screens show several points at once, which are calculated together.
bool AreLinked(RedPointType type, RedPointType other) {
    // Compares enumerators by value, both ends included, so the points of a group must be adjacent
    // in RedPointType; one inserted between them would become linked as well. Taking the minimum
    // and maximum makes the order of the two arguments irrelevant.
    const auto both = [&](RedPointType first, RedPointType last) {
        return std::min(type, other) >= first && std::max(type, other) <= last;
    };
    // RuneMasterGoldRedPoint and RuneMasterCMoneyRedPoint are the bounds of the last range
    // themselves, so asking for either computes both. Paired with a point outside the range, one
    // of the comparisons fails and only the requested point is computed.
    return type == other || both(RuneInlayItConcernsRedPoint, RuneInlayEssenceRedPoint) ||
           both(RuneMasterGoldRedPoint, RuneMasterCMoneyRedPoint);
}
}   // namespace

// The maps are cleared before the base class disposes of the singleton, so no member is used
// afterwards. Without entries in sources_, GetRedTypeState() computes nothing until they are set
// again.
void RedPointMgr::Dispose() {
    lit_.clear();
    sources_.clear();
    TSingleton::Dispose();
}

// Searches the whole table, since a linked point can be in any row; one call may therefore set
// several entries. A type that neither has a row nor is linked to one changes nothing.
void RedPointMgr::Compute(RedPointType type) {
    for (const auto& kind : kinds)
        if (AreLinked(type, kind.type))
            if (const State state = kind.state()) lit_[kind.type] = *state;
}

bool RedPointMgr::GetRedTypeState(RedPointType type) {
    // A point with no known source, or with another one, skips the computation and shows what was
    // last stored in lit_.
    const auto source = sources_.find(type);
    if (source != sources_.end() && source->second == RedPointInitStateSource::BusinessServer) {
        // Points that summarize others are needed even if no feature has announced them.
        for (const RedPointType sum : {TaskRed, EmailRed, ActivityRed, RuneRed, Credit}) Compute(sum);
        // Needed for points that aren't among the sums above, so that the state read below is
        // current.
        Compute(type);
    }
    // Uses find() so that asking about an unknown point doesn't add an entry.
    const auto lit = lit_.find(type);
    return lit != lit_.end() && lit->second;
}

// There is one entry for all friends, holding the state for the uid passed last. If a friend with
// unread messages is followed by one without, the entry ends up false, so a row has to set it
// right before reading it.
void RedPointMgr::SetListItemRedPoint(RedPointType type, const std::string& uid) {
    if (type == FriendIndexRedPont && !uid.empty())
        lit_[type] = PrivateChatDataMgr::Instance().GetFriendChatRedPointState(uid);
}

// Here too, the rows of a kind overwrite one another's state, so setting and reading belong
// together for each row.
void RedPointMgr::SetListItemRedPoint(RedPointType type, int index) {
    switch (type) {
    // The three kinds of mail are looked up by index alone; the type only selects the entry that
    // receives the result.
    case EmailSystemIndexRedPoint:
    case EmailLegionIndexRedPoint:
    case EmailBattleTeamIndexRedPoint:
        lit_[type] = EmailDataMgr::Instance().SetEmailIndexRedPointState(index);
        break;
    case ActivityDayIndex:
        lit_[type] = ActivityManager::Instance().SetActivityDayIndexRedPointState(index);
        break;
    // Other types are ignored, so a row can't overwrite a state that Compute() maintains.
    default: break;
    }
}
