#pragma once
#include "base/event_arg.h"
#include "core/app/port.h"
#include "core/panels/windows/window_structs.h"
#include "lobby/profile/custom_type.h"

namespace GameMsg {
struct EnterEnterResponse;
}   // namespace GameMsg
struct BattleRecordsData;

// What the login and the messages of the player's own role ask of features that aren't built yet; see
// core/app/port.h. Each is named as the feature names it. Whoever builds the feature calls it in place of the
// port, which then goes.
namespace Features {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(chat). How to log in to the voice service, in QJCAHT_LOGIN_INIT; the first two are enciphered.
struct GVoiceInfoArgs {
    std::string appId, appKey, url;
};

// TODO(localserver). Battles that are played without a network.
struct LocalServerMgr {
    PORT(LocalServerMgr, Running, bool());
    PORT(LocalServerMgr, StopServer, void());
};

// TODO(profile)
struct CustomManager {
    PORT(CustomManager, OnRefresh, void(CustomType page));
};
struct CustomServerManager {
    PORT(CustomServerManager, SetHeadgears, void(const std::vector<int>& ids));
    PORT(CustomServerManager, AddNewHead, void(int id));      // marked new until the player has seen it
    PORT(CustomServerManager, RemoveNewHead, bool(int id));   // false: it wasn't
    PORT(CustomServerManager, AddNewHeadBox, void(int id));   // once
    PORT(CustomServerManager, RemoveNewHeadBox, void(int id));
};
struct CreditStateDataMgr {
    struct Award {
        int maxReputation;
        std::int64_t timeLimit, currTime;   // in seconds
        int skinID, closeTime;
    };
    PORT(CreditStateDataMgr, SetData, void(const Award&));
    PORT(CreditStateDataMgr, UpdateData, void(const Award&, int reputation));
};
struct CreditDataManager {
    struct CreditRecord {
        int reason, score;
        std::int64_t date;   // seconds since 1970
    };
    PORT(CreditDataManager, SetRecords, void(std::vector<CreditRecord>));   // the newest first
};

// TODO(seasons), with records of battles
struct NewSeasonMgr {
    PORT(NewSeasonMgr, SetSeason, void(int id, int beginTime));
};
struct RankListUIDataMgr {
    PORT(RankListUIDataMgr, SetDirtyMySelfRank, void());
};
struct BaseDetailsDataMgr {
    PORT(BaseDetailsDataMgr, Add, void(const Ref<BattleRecordsData>&));
    PORT(BaseDetailsDataMgr, SetOtherTmpData, void(const Ref<BattleRecordsData>&));   // which is looked at
};

// TODO(stores)
struct GoldStoreManager {
    enum MoneyType { Money, EMoney, StoneGold, CMoney };
    PORT(GoldStoreManager, SetMoneyValue, void(MoneyType, int value));   // shown once the draw was
    PORT(GoldStoreManager, TakeGolding, bool());   // whether a draw was going on; it isn't any more
    PORT(GoldStoreManager, SetSkillPoint, void(int));
    PORT(GoldStoreManager, SetSkillPointCopy, void(int));
    PORT(GoldStoreManager, SetForgingCount, void(int item, int count));
};
struct ShopItemManager {
    PORT(ShopItemManager, SetRewardNumber, void(int rewardType, int draws));
};

// TODO(activities)
struct WeeklyLoginMgr {
    PORT(WeeklyLoginMgr, SetWeekLoginNum, void(int days));
    PORT(WeeklyLoginMgr, SetWeekLoginFlag, void(int bits));
};
// TODO(training)
struct TrainingGlobalInfoMgr {
    PORT(TrainingGlobalInfoMgr, SetTrainingSelfUseHeroes, void(const std::vector<int>& ids));
    PORT(TrainingGlobalInfoMgr, SetTrainingTargetUseHeroes, void(const std::vector<int>& ids));
};
#undef PORT
}   // namespace Features
