/*
 * Works out which red points of the lobby are lit by asking the features behind them.
 * GetRedTypeState() is the way in: for a type whose source in sources_ is the business server, it
 * has Compute() run the matching entries of the kinds table, which write to lit_, and then reads
 * the answer from lit_. The points of single list rows have no entry in that table;
 * SetListItemRedPoint() stores their state, so it has to run before the state is read. An entry
 * may also give no answer, and then the earlier state in lit_ stands.
 */
#include "lobby/home/red_point_mgr.h"
#include "base/fields.h"
#include "base/game_logging.h"
#include "core/app/user_info_manager.h"
#include "lobby/activities/activity.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/home/notices.h"
#include "lobby/ports/achievements.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/ports/chat.h"
#include "lobby/ports/games.h"
#include "lobby/ports/guide.h"
#include "lobby/ports/mail.h"
#include "lobby/ports/profile.h"
#include "lobby/ports/runes.h"
#include "lobby/ports/tasks.h"
#include "lobby/ports/teams.h"
#include "lobby/ports/tournaments.h"
#include "lobby/profile/society.h"
#include "lobby/runes/rune_pages.h"
#include <optional>

namespace {
using State = std::optional<bool>;   // none: it stays as it was
using enum RedPointType;
namespace Guide = Ports::FunctionGuideDataMgr;
namespace RunePage = Ports::RunePageHelper;
namespace Master = Ports::RuneMasterUIDataMgr;

ActivityManager& Activities() { return ActivityManager::Instance(); }
// The guide lights it even when there is no current rune page; the other two reasons count only
// with one.
bool RuneIsLit() {
    return Guide::IsNeedGuide(Guide::RuneInlay) ||
           (RunePageMgr::Instance().CurRunePage() && (RunePage::CheckRedDot() || Master::GetRedPointState()));
}
// Shared by the mail button and its friends' tab, so that both light up for the same requests.
bool SomebodyWantsToBeFriend() { return !SummonerFriendMgr::Instance().MFriendMsnList.empty(); }
// Lit for the reward states 1 and 2; 0 or 3, for example, leaves it dark.
bool FirstRechargeWaits() {
    const int reward = UserInfoManager::Instance().payRewardState.Value();
    return reward == 1 || reward == 2;
}
// Beginners are led to these later.
bool GuideHasComeSoFar() {
    // With the guide closed the step doesn't matter. With it open, step 2 still holds the points
    // back and step 3 lets them through.
    return !Ports::NoviceGuideManager::IsOpenGuide() || UserInfoManager::Instance().GuideStep > 2;
}
// Gives none without a current page, so Compute() keeps the last known state instead of storing
// false.
template <RunePage::RuneType type> State Inlay() {
    if (!RunePageMgr::Instance().CurRunePage()) return {};
    return RunePage::GetRuneTypeRedPointState(type);
}
// One template serves the sum and the single kinds: with four types it is lit if any of them has a
// rune to upgrade, with one it speaks for that type alone.
template <RunePage::RuneType... types> State Upgrade() {
    if (!RunePageMgr::Instance().CurRunePage()) return {};
    // The fold stops at the first type that says yes, so the later ones aren't asked.
    return (RunePage::CheckRunePageHaveRuneCanUpgrade(types) || ...);
}
// Kind is the place in the list of the achievements' toggles, so the entries below must follow the
// order of that list.
template <std::size_t Kind> State Achievement() {
    const std::vector<char> lit = Ports::AchievementMgr::TogglesTypeRedPoint();
    // A list that is too short says nothing about this kind: with three entries, kinds 3 and 4
    // keep their state.
    if (Kind >= lit.size()) return {};
    return lit[Kind] != 0;
}

// What lights them. The others are never lit, or belong to rows.
#define LIT(...) [] { return State(__VA_ARGS__); }
// The functions capture nothing and so fit in plain pointers. Entries made with LIT always give a
// state, true or false; the templates may give none. A new type that should light up by itself
// needs an entry here, or Compute() passes it by.
constexpr struct {
    RedPointType type;
    State (*state)();
} kinds[] = {
    {RuneRed, LIT(RuneIsLit())},
    {NamePlateRed,
     LIT((Ports::CustomStaticManger::SetMainOrSetPanelRedPos() || SocietyHelp::HasScoreRewardNewRed()) &&
         GuideHasComeSoFar())},
    {EmailRed, LIT(Ports::EmailDataMgr::HasNewEmail() || SomebodyWantsToBeFriend())},
    {FriendRed, LIT(Ports::PrivateChatDataMgr::GetFriendMessageSum() > 0)},
    {NewBirdSignInRed, LIT(Activities().newBirdSingState == ActivityManager::NewBirdSignInState::RedPoint)},
    {FirstRechargeRed, LIT(FirstRechargeWaits())},
    {ActivityRed,
     LIT(NoticeMgr::Instance().IsRedPoint() || Activities().IsShowRedPoint(EActivityFamily::Daily) ||
         Activities().IsShowRedPoint(EActivityFamily::Novice))},
    {TaskRed,
     LIT(Ports::AchievementMgr::ListAchievementNumbersCount() + Ports::TaskDataMgr::TaskItemNumber() +
             Ports::MainTaskItemDataMgr::GetCompleteNotGetCount() >
         0)},
    {AchievementGrowUp, Achievement<0>},
    {AchievementGather, Achievement<1>},
    {AchievementSocial, Achievement<2>},
    {Achievementrena, Achievement<3>},
    {AchievementExplore, Achievement<4>},
    {ChatPublic, LIT(Ports::PublicChatDataMgr::GetPublicUnreadNum() > 0)},
    {ChatRoom, LIT(ChatManager::Instance().GetRoomUnreadNum() > 0)},
    {ChatLegion, LIT(ChatManager::Instance().GetLegionUnreadNum() > 0)},
    {EmailSystemRedPoint, LIT(Ports::EmailDataMgr::CheckHasNew_System())},
    {EmailLegionRedPoint, LIT(Ports::EmailDataMgr::CheckHasNew_Legion())},
    {EmailBattleTeamRedPoint, LIT(Ports::EmailDataMgr::CheckHasNew_Team())},
    {EmailFriendAddRedPoint, LIT(SomebodyWantsToBeFriend())},
    {ActivityDay, LIT(Activities().IsShowRedPoint(EActivityFamily::Daily))},
    {ActivityNewReward, LIT(Activities().IsShowRedPoint(EActivityFamily::Novice))},
    {ActivityNotice, LIT(NoticeMgr::Instance().IsRedPoint())},
    {RuneInlayRed, LIT((RunePageMgr::Instance().CurRunePage() && RunePage::CheckRedDot()) ||
                       Guide::IsNeedGuide(Guide::RuneInlay))},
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
    {NameplateCustom, LIT(Ports::CustomStaticManger::SetMainOrSetPanelRedPos())},
    {NameplateSociety, LIT(SocietyHelp::HasScoreRewardNewRed())},
    {CustomNpBoxRedPoint, LIT(Ports::CustomStaticManger::SetNamePlateBoxRedPos())},
    {CustomNpWindowHeadRedPoint, LIT(Ports::CustomStaticManger::SetCustomWindowHeadRedPos())},
    {CustomNpHeadBoxRedPoint, LIT(Ports::CustomStaticManger::SetCustomHeadBoxRedPos())},
    {CustomNpDecorationRedPoint, LIT(Ports::CustomStaticManger::SetNpDecorateRedPos())},
    {TaskDayPoint, LIT(Ports::TaskDataMgr::TaskItemNumber() > 0)},
    {AchievementsRedPoint, LIT(Ports::AchievementMgr::ListAchievementNumbersCount() > 0)},
    {MainTasksRedPoint, LIT(Ports::MainTaskItemDataMgr::GetCompleteNotGetCount() > 0)},
    {Credit, LIT(Ports::CreditStateDataMgr::IsHaveShowRedPoint() && GuideHasComeSoFar())},
    {RedPointType::BattleTeam, LIT(Ports::BattleTeamDataMgr::IsNeedWarm())},
    {BattleTeamInfo, LIT(Ports::BattleTeamDataMgr::IsInfoRedPoint())},
    {BattleTeamInfoMgr, LIT(Ports::BattleTeamDataMgr::IsInfoMgrRedPoint())},
    {BattleTeamInfoMgrApply, LIT(Ports::BattleTeamDataMgr::IsHaveApplyListToHandle())},
    {BetGame, LIT(Ports::BetGameDataMgr::IsShowActiveRedPoint())},
    {BetGameTask, LIT(Ports::BetGameDataMgr::IsShowTaskRedPoint())},
    {BetGameShop, LIT(Ports::BetGameDataMgr::IsShowShopRedPoint())},
    {BetGameRecord, LIT(Ports::BetGameDataMgr::IsShowRecordRedPoint())},
    {BetGameDailyRecord, LIT(Ports::BetGameDataMgr::IsShowDailyRecordRedPoint())},
    {BetGameChampionRecord, LIT(Ports::BetGameDataMgr::IsShowChampionRecordRedPoint())},
    {BattleTeamTournamentRedPoint, LIT(Ports::TournamentSettingMsgMgr::CanShowRedPoint())},
    {BattleTeamTournamentMsgRedPoint, LIT(Ports::TournamentSettingMsgMgr::CanShowMsgRedPoint())},
};
#undef LIT

// The runes' screens show several at once, which are worked out with the one that is asked for.
bool GoTogether(RedPointType asked, RedPointType other) {
    // True when both types lie between first and last, in whichever order they come. It compares
    // the enum's values, so each group has to stay together in RedPointType, and a type put
    // between its ends joins the group.
    const auto both = [&](RedPointType first, RedPointType last) {
        return std::min(asked, other) >= first && std::max(asked, other) <= last;
    };
    // Asking for RuneMasterCMoneyRedPoint also works out RuneMasterGoldRedPoint, as both lie in
    // the last range. Types outside the two ranges match just themselves.
    return asked == other || both(RuneInlayItConcernsRedPoint, RuneInlayEssenceRedPoint) ||
           both(RuneMasterGoldRedPoint, RuneMasterCMoneyRedPoint);
}
}   // namespace

// Afterwards every type counts as unlit and without a source, until somebody sets them again.
void RedPointMgr::Dispose() {
    lit_.clear();
    sources_.clear();
    TSingleton::Dispose();
}
void RedPointMgr::Compute(RedPointType type) {
    // The condition tests whether there is an answer, not whether it is true: a false is stored
    // and puts the point out, while none leaves the entry in lit_ untouched.
    for (const auto& kind : kinds)
        if (GoTogether(type, kind.type))
            if (const State state = kind.state()) lit_[kind.type] = *state;
}
// Asking may change lit_, as the state is worked out on demand for types of the business server.
// For the others it returns what was stored last.
bool RedPointMgr::GetRedTypeState(RedPointType type) {
    const auto source = sources_.find(type);
    // A type that nobody gave a source skips the switch and goes straight to the lookup.
    if (source != sources_.end()) switch (source->second) {
        // This source and the next one log an error and work nothing out; the lookup below still
        // answers from lit_.
        case RedPointInitStateSource::Server:
            GameLogging::Error("走新的协议{0}", PrintField(shapeOf<RedPointType>, &type));
            break;
        case RedPointInitStateSource::Cofig: GameLogging::Error("红点数据客户端配置"); break;
        case RedPointInitStateSource::BusinessServer:
            // Buttons that sum up others are also shown where no feature has told of them.
            for (const RedPointType sum : {TaskRed, EmailRed, ActivityRed, RuneRed, Credit}) Compute(sum);
            // Types without an entry in kinds, such as FriendIndexRedPont, pass through here
            // unchanged, which keeps what SetListItemRedPoint() stored for them.
            Compute(type);
            break;
        default: break;
        }
    // Looks it up with find(), so a type that was never worked out reads as unlit and gets no
    // entry.
    const auto lit = lit_.find(type);
    return lit != lit_.end() && lit->second;
}

// There is one place in lit_ for the type, not one for each friend. A list has to set a row and
// read it with GetRedTypeState() before it goes on to the next: after a lit friend and then an
// unlit one, the answer is false.
void RedPointMgr::SetListItemRedPoint(RedPointType type, const std::string& uid) {
    // An empty uid or another type changes nothing, so a read after it gives the state of the row
    // before.
    if (type == FriendIndexRedPont && !uid.empty())
        lit_[type] = Ports::PrivateChatDataMgr::GetFriendChatRedPointState(uid);
}
// The same for lists whose rows go by their index: each type has a single place, which the next
// row overwrites.
void RedPointMgr::SetListItemRedPoint(RedPointType type, int index) {
    switch (type) {
    case EmailSystemIndexRedPoint:
    case EmailLegionIndexRedPoint:
    case EmailBattleTeamIndexRedPoint:
        lit_[type] = Ports::EmailDataMgr::SetEmailIndexRedPointState(index);
        break;
    case ActivityDayIndex:
        lit_[type] = ActivityManager::Instance().SetActivityDayIndexRedPointState(index);
        break;
    // Other types are ignored and keep their state.
    default: break;
    }
}
