#pragma once
#include "base/date_time.h"
#include "base/notifier.h"
#include "core/app/port.h"
#include <functional>
#include <optional>
#include <string>
#include <vector>

// What the lobby's main screen and its businesses ask of features that aren't built yet; see core/app/port.h.
// Each is named as the feature names it. Whoever builds the feature calls it in place of the port, which then
// goes.
namespace MainSources {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }
using Number = TSimpleNotifier<int>;
using Flag = TSimpleNotifier<bool>;

// TODO(battle/skills)
struct SkillPositionDataMgr {
    PORT(SkillPositionDataMgr, SkillPositionVersion, int(int page));   // of the page's saved copy
};

// TODO(lobby/profile)
struct NamePlateMedalDataMgr {
    PORT(NamePlateMedalDataMgr, HasMedalToShow, bool());   // completed, and no other is being shown
};

struct CustomServerManager {
    PORT(CustomServerManager, LsHeadgear, std::vector<int>());   // honours that the player has
};

// TODO(lobby/ranks)
struct LobbyPersonalRecordsMgr {
    PORT(LobbyPersonalRecordsMgr, Clear, void());
};
struct RankListUIDataMgr {
    enum RankAreaType { all = 1, friends };
    struct SelfRank {
        int rank = 0;
        std::string donRankIconPath;
    };
    PORT(RankListUIDataMgr, selectedArea, int());
    PORT(RankListUIDataMgr, GetSelfDonInMain, SelfRank());
    PORT(RankListUIDataMgr, isDirtyMySelfRankInMain, bool());   // it may have changed
    PORT(RankListUIDataMgr, DirtyMySelfRankInMain, void());
};
struct NewSeasonMgr {
    PORT(NewSeasonMgr, IsNewSeason, std::optional<bool>());   // none: the season isn't known
};
struct LadderDataManager {
    PORT(LadderDataManager, NotReceiveLadderReward, bool());
};

// TODO(lobby/chat). A line of the chat, in LOBBY_CHAT_REFRESH and the events beside it.
enum class EChatTabType { None, Public, WorldChannel, Friend, Legion, Room };
struct ChatData {
    EChatTabType tabType{};
    bool qjTalk = false;   // a voice message
    std::string name, content;
};
struct ChatManager {
    PORT(ChatManager, SetBroadNumber, void(int));   // how often the player may speak to everybody
    PORT(ChatTools, CheckChatString, std::string(const std::string& text));   // without what nobody may say
};
struct PublicChatDataMgr {
    PORT(PublicChatDataMgr, CurChannelId, int());   // below 1: none
};

// TODO(lobby/novice)
struct TrainingItemDataMgr {
    PORT(TrainingItemDataMgr, FindBattleAndHaveRewardGuide, int());   // a lesson, above 0: there is one
    PORT(TrainingItemDataMgr, RewardNotice, std::string(int lesson));
};
struct NoviceBehaviorPlayer {   // of the scene that has the focus
    PORT(NoviceBehaviorPlayer, GetData, int(int key));
    PORT(NoviceBehaviorPlayer, SetData, void(int key, int value));
};

// TODO(lobby/runes)
struct RunePageMgr {
    PORT(RunePageMgr, RunePageNotifier, TSimpleNotifier<Ref<Object>>*());   // the current page
};
struct RuneMasterUIDataMgr {
    PORT(RuneMasterUIDataMgr, CheckRedImage, void());
};
struct RuneUpgradeDataMgr {
    PORT(RuneUpgradeDataMgr, upgradeCommonChipNum, Number*());
    PORT(RuneUpgradeDataMgr, upgradeEssenceChipNum, Number*());
};

// TODO(lobby/legion)
struct LegionUIDataMgr {
    PORT(LegionUIDataMgr, LegionRedImageTag, Number*());   // above 0: there is something to see
};

// TODO(lobby/teams)
struct BattleTeamDataMgr {
    enum TeamMemberStatus { NONE = -1, Captain = 1, ViceCaptain, Member };
    PORT(BattleTeamDataMgr, LevelLimit, int());
    PORT(BattleTeamDataMgr, HeroNumLimit, int());
    PORT(BattleTeamDataMgr, TeamMemberStatus, std::optional<int>());   // none: he has no team
};
struct TournamentSettingMsgMgr {
    enum CpRoomState { InCunstructTeam = 1, InSelectHero };
    struct ActiveMsg {
        bool IsHaveApplyTeam = false;
        int roomState = 0;
        std::int64_t startTime = 0;   // of the room, in seconds
    };
    PORT(TournamentSettingMsgMgr, CurrentActiveMsg, ActiveMsg());
    PORT(TournamentSettingMsgMgr, IsHaveActiveMsg, bool());
    PORT(TournamentSettingMsgMgr, CanShowMainNewRedPoint, bool());
    PORT(TournamentSettingMsgMgr, StartRedPointTimeMachine, void());
    PORT(TournamentSettingMsgMgr, EndRedPointTimeMachine, void());
};

// Goods that are sold, or tasks that run, for some days.
enum class PanelActiveState { Close, Open, OutOfDate, GetReward, Rewardok, BuyOutTimes };
struct HeroBookingDataMgr {
    PORT(HeroBookingDataMgr, PanelState, PanelActiveState());
    PORT(HeroBookingDataMgr, TickState, void());
};

// TODO(lobby/activities)
struct FullScaleTaskMgr {
    enum UserTaskState { NotComplete, CompleteNotGet, CompleteAndGet = 3 };
    PORT(FullScaleTaskMgr, PanelState, PanelActiveState());
    PORT(FullScaleTaskMgr, UserTkState, int());
    PORT(FullScaleTaskMgr, TickState, void());
};
struct ActivityManager {
    PORT(ActivityManager, RefreshRedPointState, void());
    PORT(ActivityManager, SetNewBirdSignInBtnState, void());   // of the sign-in of new players, if it runs
};
struct TaskBindActiveDataMgr {
    enum ActiveState { Close = 1, Open, OutOfDate };
    PORT(TaskBindActiveDataMgr, EasterEggActiveState, Number*());
    PORT(TaskBindActiveDataMgr, EasterEggRedPoint, Flag*());
    PORT(TaskBindActiveDataMgr, BestWizardActiveState, Number*());
    PORT(TaskBindActiveDataMgr, BestWizardRedPoint, Flag*());
    PORT(TaskBindActiveDataMgr, TickState, void());
};
struct LobbyAdRewardDataMgr {
    PORT(LobbyAdRewardDataMgr, ActivityBtn, Flag*());
    PORT(LobbyAdRewardDataMgr, isRedPoint, Flag*());
};
struct QuestionMgr {
    PORT(QuestionMgr, questionnaireBtnState, Flag*());
    PORT(QuestionMgr, GetState, bool());
    PORT(QuestionMgr, GetQuestionUrl, std::optional<std::string>());
};

// TODO(lobby/games)
struct LobbyPowerfulShooterDataMgr {
    PORT(LobbyPowerfulShooterDataMgr, ActivityBtn, Flag*());
    PORT(PowerFulShooterHelper, ShowPanel, void());
};
struct LobbyLuckyDialDataMgr {
    PORT(LobbyLuckyDialDataMgr, ActivityBtn, Flag*());
    PORT(LobbyLuckyDialHelper, ShowPanel, void());
};
struct RichBossDataMgr {
    PORT(RichBossDataMgr, IsActiveOpen, bool());
    PORT(RichBossDataMgr, CurrentHaveDice, int());
    PORT(RichBossDataMgr, DiceNumLimit, int());
    PORT(RichBossDataMgr, IsHaveTaskCanGot, bool());
};
struct BetGameDataMgr {
    enum BetGameActiveState { NotOpen, InDoin, Close };
    PORT(BetGameDataMgr, ActiveOpenDateTime, DateTime());
    PORT(BetGameDataMgr, ActiveCloseDateTime, DateTime());
    PORT(BetGameDataMgr, ActiveState, int());
};

// TODO(lobby/shop)
struct DisccountActivityManager {
    PORT(DisccountActivityManager, CheckActiveyState, bool());
    PORT(DisccountActivityManager, IsRedPoint, bool());
};
enum BuyType { Coin = 1, Diamond = 2 };
struct ShopItem {
    int id = 0, goodsType = 0;
    int nowMoney = 0, nowEmoney = 0, nowCmoney = 0;   // what it costs
};
struct ShopItemManager {
    PORT(ShopItemManager, IsShowRedPoint, bool());
    PORT(ShopItemManager, GetTypeShopItemById, std::optional<ShopItem>(int goodsType, int id));
};
struct MessageBox {   // asks how many of something the player buys, and with what
    struct BuyBox {
        int propId, shopItemId;
        int buyTypes;   // that he may choose from
        int style;
        int maxCount = 99;
    };
    PORT(MessageBox, MessageBuyBox, void(const BuyBox&, std::function<void(int buyType, int count)>));
};
// Of SHOP_BUY_NORMAL_STORE_ITEM.
struct BuyNormalStoreItemData {
    int itemId, num, buyType, storeType;
    std::function<void()> action;   // once he has it
};
struct RechargeUIDataMgr {
    PORT(RechargeUIDataMgr, SetRecordVIPItemBuyNumber,
         void(int));   // of what is bought just now, if anything
};

// TODO(platform/sdk)
struct GlobalSDKDataMgr {
    PORT(GlobalSDKDataMgr, GW_Status, Number*());
};
#undef PORT
}   // namespace MainSources
