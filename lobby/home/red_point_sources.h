/*
 * Gives the red points and the lobby's bar something to call for features that are still to be
 * built. Each struct takes the name of a feature's manager and holds only ports, with enums for
 * the arguments of some. The ports are static, so a caller needs no object, and all callers share
 * the one port behind each question. Many answer yes or no, but others give a count, a state or a
 * list, so a caller has to turn those into lit or unlit itself.
 */
#pragma once
#include "core/app/port.h"
#include <string>
#include <vector>

// TODO: what the red points and the lobby's bar ask of features that aren't built yet; see core/app/port.h.
// Each is named as the feature names it. Whoever builds the feature calls it in place of the port, which then
// goes.
namespace RedPointSources {
// Makes one static member whose type carries the signature and whose text is built from both
// names, for example "EmailDataMgr.HasNewEmail". It is inline, so the header can be included in
// several places without a definition elsewhere. The signature comes last and as variable
// arguments, so that a comma between its parameters wouldn't split it.
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(lobby/tasks)
struct AchievementMgr {
    PORT(AchievementMgr, ListAchievementNumbersCount, int());         // rewards to take
    // The kinds are told apart only by their place in the list, so check its length before reading
    // an element.
    PORT(AchievementMgr, TogglesTypeRedPoint, std::vector<char>());   // of the five kinds of achievements
};
struct TaskDataMgr {
    PORT(TaskDataMgr, TaskItemNumber, int());
};
struct MainTaskItemDataMgr {
    PORT(MainTaskItemDataMgr, GetCompleteNotGetCount, int());
};
// TODO(lobby/novice)
struct FunctionGuideDataMgr {
    // RuneShop follows on as 10011. Both convert to the plain int that IsNeedGuide takes.
    enum { RuneInlay = 10010, RuneShop };
    PORT(FunctionGuideDataMgr, IsNeedGuide, bool(int guide));
};
struct NoviceGuideManager {
    PORT(NoviceGuideManager, IsOpenGuide, bool());
};
// TODO(lobby/runes)
struct RunePageMgr {
    PORT(RunePageMgr, HasCurRunePage, bool());
};
struct RunePageHelper {   // of the current page
    // Counts from 0, so Essence is 3. It has to stand above the ports because two of their
    // signatures name it.
    enum RuneType { ItConcerns, SoulIndia, Printing, Essence };
    PORT(RunePageHelper, CheckRedDot, bool());
    PORT(RunePageHelper, GetRuneTypeRedPointState, bool(RuneType));
    PORT(RunePageHelper, CheckRunePageHaveRuneCanUpgrade, bool(RuneType));
};
struct RuneMasterUIDataMgr {
    enum { GoldOne = 1, PebbleOne = 5 };
    PORT(RuneMasterUIDataMgr, GetRedPointState, bool());
    PORT(RuneMasterUIDataMgr, GetRuneMaterRedPointState, bool(int kind));
};
// TODO(lobby/profile)
struct CustomStaticManger {
    PORT(CustomStaticManger, SetMainOrSetPanelRedPos, bool());
    PORT(CustomStaticManger, SetNamePlateBoxRedPos, bool());
    PORT(CustomStaticManger, SetCustomWindowHeadRedPos, bool());
    PORT(CustomStaticManger, SetCustomHeadBoxRedPos, bool());
    PORT(CustomStaticManger, SetNpDecorateRedPos, bool());
};
struct CreditStateDataMgr {
    PORT(CreditStateDataMgr, IsHaveShowRedPoint, bool());
};
// TODO(lobby/mail)
struct EmailDataMgr {
    PORT(EmailDataMgr, HasNewEmail, bool());
    PORT(EmailDataMgr, CheckHasNew_System, bool());
    PORT(EmailDataMgr, CheckHasNew_Legion, bool());
    PORT(EmailDataMgr, CheckHasNew_Team, bool());
    PORT(EmailDataMgr, SetEmailIndexRedPointState, bool(int index));
};
// TODO(lobby/chat)
struct PrivateChatDataMgr {
    PORT(PrivateChatDataMgr, GetFriendMessageSum, int());
    // Asks about one friend, while GetFriendMessageSum gives a single number without naming any.
    PORT(PrivateChatDataMgr, GetFriendChatRedPointState, bool(const std::string& uid));
};
struct PublicChatDataMgr {
    PORT(PublicChatDataMgr, GetPublicUnreadNum, int());
};
struct ChatManager {
    PORT(ChatManager, GetRoomUnreadNum, int());
    PORT(ChatManager, GetLegionUnreadNum, int());
};
// TODO(lobby/activities)
struct ActivityManager {
    enum { Daily = 1, Novice };
    PORT(ActivityManager, IsShowRedPoint, bool(int kind));
    PORT(ActivityManager, SetActivityDayIndexRedPointState, bool(int id));
    // Compare this with 2: used as a yes or no, any other state but 0 would light the point too.
    PORT(ActivityManager, NewBirdSignInState, int());   // UIEnum.NewBirdSignInState: 2 is RedPoint
};
struct BetGameDataMgr {
    PORT(BetGameDataMgr, IsShowActiveRedPoint, bool());
    PORT(BetGameDataMgr, IsShowTaskRedPoint, bool());
    PORT(BetGameDataMgr, IsShowShopRedPoint, bool());
    PORT(BetGameDataMgr, IsShowRecordRedPoint, bool());
    PORT(BetGameDataMgr, IsShowDailyRecordRedPoint, bool());
    PORT(BetGameDataMgr, IsShowChampionRecordRedPoint, bool());
};
// TODO(lobby/teams)
struct BattleTeamDataMgr {
    PORT(BattleTeamDataMgr, IsNeedWarm, bool());
    PORT(BattleTeamDataMgr, IsInfoRedPoint, bool());
    PORT(BattleTeamDataMgr, IsInfoMgrRedPoint, bool());
    PORT(BattleTeamDataMgr, IsHaveApplyListToHandle, bool());
};
struct TournamentSettingMsgMgr {
    PORT(TournamentSettingMsgMgr, CanShowRedPoint, bool());
    PORT(TournamentSettingMsgMgr, CanShowMsgRedPoint, bool());
};
#undef PORT
}   // namespace RedPointSources
