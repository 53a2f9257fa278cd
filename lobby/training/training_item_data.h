#pragma once
#include "core/app/scene_type.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// A battle of the training camp. The player completes them in order: UserInfoManager::TrainingId is the last
// completed step, and its TrainingFlag has a bit for each collected reward.
struct TrainingItemData {
    static constexpr int heroPractice = 6;   // against any hero, as often as the player likes

    int ID = 0;
    std::string name, rewardText;   // keys of texts
    int OpenFlag = 0;               // its step
    int RewardFlag = -1;            // bit of its reward; below 0: none
    int DoneFlag = -1;              // bit that is set if it was completed early; below 0: none
    SceneType Scene{};
    std::string RewardNotice;   // a key: a notice in the lobby until it is completed
    std::string UiTransform;    // its place on the training screen
    bool Opend = true;
    HAS_FIELDS;

    std::string Name() const;
    std::string RewardText() const;
    bool Passed() const;
    bool IsCurrent() const;   // the next one to play
    bool HasReward() const;   // whether one can be collected
};

struct TrainingItemDataObj {
    std::vector<TrainingItemData> m_datas;
    HAS_FIELDS;
};

struct TrainingItemDataMgr
    : TableMgr<TrainingItemDataMgr, &TrainingItemDataObj::m_datas, &TrainingItemData::ID>,
      IReLoad {
    static constexpr const char* path = "Assets/EditorResources/configs/TrainingItem/TrainingItem.asset";
    bool NeedLoad() const override { return true; }

    // Ids of trainings that guides point to; -1: none.
    static int FindRewardGuide();                // the first with a waiting reward
    static int FindBattleGuide();                // the first that isn't completed
    static int FindBattleAndHaveRewardGuide();   // the one with a notice in the lobby, until it is completed
};
