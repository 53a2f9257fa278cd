#include "lobby/home/red_point_mgr.h"
#include "base/fields.h"
#include "base/game_logging.h"
#include "core/app/user_info_manager.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/home/notices.h"
#include "lobby/home/red_point_sources.h"
#include "lobby/profile/society.h"
#include <optional>

namespace {
using namespace RedPointSources;
using State = std::optional<bool>;   // none: it stays as it was
using enum RedPointType;
using Guide = FunctionGuideDataMgr;
using Activity = ActivityManager;
using RunePage = RunePageHelper;
using Master = RuneMasterUIDataMgr;

bool Rune() {
    return Guide::IsNeedGuide(Guide::RuneInlay) ||
           (RunePageMgr::HasCurRunePage() && (RunePage::CheckRedDot() || Master::GetRedPointState()));
}
bool SomebodyWantsToBeFriend() { return !SummonerFriendMgr::Instance().MFriendMsnList.empty(); }
bool FirstRechargeWaits() {
    const int reward = UserInfoManager::Instance().payRewardState.Value();
    return reward == 1 || reward == 2;
}
// Beginners are led to these later.
bool GuideHasComeSoFar() {
    return !NoviceGuideManager::IsOpenGuide() || UserInfoManager::Instance().GuideStep > 2;
}
template <RunePage::RuneType type> State Inlay() {
    if (!RunePageMgr::HasCurRunePage()) return {};
    return RunePage::GetRuneTypeRedPointState(type);
}
template <RunePage::RuneType... types> State Upgrade() {
    if (!RunePageMgr::HasCurRunePage()) return {};
    return (RunePage::CheckRunePageHaveRuneCanUpgrade(types) || ...);
}
template <std::size_t Kind> State Achievement() {
    const std::vector<char> lit = AchievementMgr::TogglesTypeRedPoint();
    if (Kind >= lit.size()) return {};
    return lit[Kind] != 0;
}

// What lights them. The others are never lit, or belong to rows.
#define LIT(...) [] { return State(__VA_ARGS__); }
constexpr struct {
    RedPointType type;
    State (*state)();
} kinds[] = {
    {RuneRed, LIT(Rune())},
    {NamePlateRed,
     LIT((CustomStaticManger::SetMainOrSetPanelRedPos() || SocietyHelp::HasScoreRewardNewRed()) &&
         GuideHasComeSoFar())},
    {EmailRed, LIT(EmailDataMgr::HasNewEmail() || SomebodyWantsToBeFriend())},
    {FriendRed, LIT(PrivateChatDataMgr::GetFriendMessageSum() > 0)},
    {NewBirdSignInRed, LIT(ActivityManager::NewBirdSignInState() == 2)},
    {FirstRechargeRed, LIT(FirstRechargeWaits())},
    {ActivityRed, LIT(NoticeMgr::Instance().IsRedPoint() || Activity::IsShowRedPoint(Activity::Daily) ||
                      Activity::IsShowRedPoint(Activity::Novice))},
    {TaskRed, LIT(AchievementMgr::ListAchievementNumbersCount() + TaskDataMgr::TaskItemNumber() +
                      MainTaskItemDataMgr::GetCompleteNotGetCount() >
                  0)},
    {AchievementGrowUp, Achievement<0>},
    {AchievementGather, Achievement<1>},
    {AchievementSocial, Achievement<2>},
    {Achievementrena, Achievement<3>},
    {AchievementExplore, Achievement<4>},
    {ChatPublic, LIT(PublicChatDataMgr::GetPublicUnreadNum() > 0)},
    {ChatRoom, LIT(ChatManager::GetRoomUnreadNum() > 0)},
    {ChatLegion, LIT(ChatManager::GetLegionUnreadNum() > 0)},
    {EmailSystemRedPoint, LIT(EmailDataMgr::CheckHasNew_System())},
    {EmailLegionRedPoint, LIT(EmailDataMgr::CheckHasNew_Legion())},
    {EmailBattleTeamRedPoint, LIT(EmailDataMgr::CheckHasNew_Team())},
    {EmailFriendAddRedPoint, LIT(SomebodyWantsToBeFriend())},
    {ActivityDay, LIT(Activity::IsShowRedPoint(Activity::Daily))},
    {ActivityNewReward, LIT(Activity::IsShowRedPoint(Activity::Novice))},
    {ActivityNotice, LIT(NoticeMgr::Instance().IsRedPoint())},
    {RuneInlayRed,
     LIT((RunePageMgr::HasCurRunePage() && RunePage::CheckRedDot()) || Guide::IsNeedGuide(Guide::RuneInlay))},
    {RuneShopRed, LIT(Guide::IsNeedGuide(Guide::RuneShop))},
    {RuneMasterRedPoint, LIT(Master::GetRedPointState())},
    {RuneInlayItConcernsRedPoint, Inlay<RunePage::ItConcerns>},
    {RuneInlaySoulIndiaRedPoint, Inlay<RunePage::SoulIndia>},
    {RuneInlayPrintingRedPoint, Inlay<RunePage::Printing>},
    {RuneInlayEssenceRedPoint, Inlay<RunePage::Essence>},
    {RuneMasterGoldRedPoint, LIT(Master::GetRuneMaterRedPointState(Master::GoldOne))},
    {RuneMasterCMoneyRedPoint, LIT(Master::GetRuneMaterRedPointState(Master::PebbleOne))},
    {RuneUpgradeRedPoint,
     Upgrade<RunePage::Essence, RunePage::ItConcerns, RunePage::Printing, RunePage::SoulIndia>},
    {RuneUpgradeItConcernsRedPoint, Upgrade<RunePage::ItConcerns>},
    {RuneUpgradeSoulIndiaRedPoint, Upgrade<RunePage::SoulIndia>},
    {RuneUpgradePrintingRedPoint, Upgrade<RunePage::Printing>},
    {RuneUpgradeEssenceRedPoint, Upgrade<RunePage::Essence>},
    {NameplateCustom, LIT(CustomStaticManger::SetMainOrSetPanelRedPos())},
    {NameplateSociety, LIT(SocietyHelp::HasScoreRewardNewRed())},
    {CustomNpBoxRedPoint, LIT(CustomStaticManger::SetNamePlateBoxRedPos())},
    {CustomNpWindowHeadRedPoint, LIT(CustomStaticManger::SetCustomWindowHeadRedPos())},
    {CustomNpHeadBoxRedPoint, LIT(CustomStaticManger::SetCustomHeadBoxRedPos())},
    {CustomNpDecorationRedPoint, LIT(CustomStaticManger::SetNpDecorateRedPos())},
    {TaskDayPoint, LIT(TaskDataMgr::TaskItemNumber() > 0)},
    {AchievementsRedPoint, LIT(AchievementMgr::ListAchievementNumbersCount() > 0)},
    {MainTasksRedPoint, LIT(MainTaskItemDataMgr::GetCompleteNotGetCount() > 0)},
    {Credit, LIT(CreditStateDataMgr::IsHaveShowRedPoint() && GuideHasComeSoFar())},
    {RedPointType::BattleTeam, LIT(BattleTeamDataMgr::IsNeedWarm())},
    {BattleTeamInfo, LIT(BattleTeamDataMgr::IsInfoRedPoint())},
    {BattleTeamInfoMgr, LIT(BattleTeamDataMgr::IsInfoMgrRedPoint())},
    {BattleTeamInfoMgrApply, LIT(BattleTeamDataMgr::IsHaveApplyListToHandle())},
    {BetGame, LIT(BetGameDataMgr::IsShowActiveRedPoint())},
    {BetGameTask, LIT(BetGameDataMgr::IsShowTaskRedPoint())},
    {BetGameShop, LIT(BetGameDataMgr::IsShowShopRedPoint())},
    {BetGameRecord, LIT(BetGameDataMgr::IsShowRecordRedPoint())},
    {BetGameDailyRecord, LIT(BetGameDataMgr::IsShowDailyRecordRedPoint())},
    {BetGameChampionRecord, LIT(BetGameDataMgr::IsShowChampionRecordRedPoint())},
    {BattleTeamTournamentRedPoint, LIT(TournamentSettingMsgMgr::CanShowRedPoint())},
    {BattleTeamTournamentMsgRedPoint, LIT(TournamentSettingMsgMgr::CanShowMsgRedPoint())},
};
#undef LIT

// The runes' screens show several at once, which are worked out with the one that is asked for.
bool GoTogether(RedPointType asked, RedPointType other) {
    const auto both = [&](RedPointType first, RedPointType last) {
        return std::min(asked, other) >= first && std::max(asked, other) <= last;
    };
    return asked == other || both(RuneInlayItConcernsRedPoint, RuneInlayEssenceRedPoint) ||
           both(RuneMasterGoldRedPoint, RuneMasterCMoneyRedPoint);
}
}   // namespace

void RedPointMgr::Dispose() {
    lit_.clear();
    sources_.clear();
    TSingleton::Dispose();
}
void RedPointMgr::Compute(RedPointType type) {
    for (const auto& kind : kinds)
        if (GoTogether(type, kind.type))
            if (const State state = kind.state()) lit_[kind.type] = *state;
}
bool RedPointMgr::GetRedTypeState(RedPointType type) {
    const auto source = sources_.find(type);
    if (source != sources_.end()) switch (source->second) {
        case RedPointInitStateSource::Server:
            GameLogging::Error("走新的协议{0}", PrintField(shapeOf<RedPointType>, &type));
            break;
        case RedPointInitStateSource::Cofig: GameLogging::Error("红点数据客户端配置"); break;
        case RedPointInitStateSource::BusinessServer:
            // Buttons that sum up others are also shown where no feature has told of them.
            for (const RedPointType sum : {TaskRed, EmailRed, ActivityRed, RuneRed, Credit}) Compute(sum);
            Compute(type);
            break;
        default: break;
        }
    const auto lit = lit_.find(type);
    return lit != lit_.end() && lit->second;
}

void RedPointMgr::SetListItemRedPoint(RedPointType type, const std::string& uid) {
    if (type == FriendIndexRedPont && !uid.empty())
        lit_[type] = PrivateChatDataMgr::GetFriendChatRedPointState(uid);
}
void RedPointMgr::SetListItemRedPoint(RedPointType type, int index) {
    switch (type) {
    case EmailSystemIndexRedPoint:
    case EmailLegionIndexRedPoint:
    case EmailBattleTeamIndexRedPoint: lit_[type] = EmailDataMgr::SetEmailIndexRedPointState(index); break;
    case ActivityDayIndex: lit_[type] = ActivityManager::SetActivityDayIndexRedPointState(index); break;
    default: break;
    }
}
