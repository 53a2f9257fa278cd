#pragma once
#include "core/app/scene_type.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// A battle of the training camp. The player goes through them in order: UserInfoManager::TrainingId is the
// last step that he has done, and the bits of its TrainingFlag tell which rewards he has taken.
struct TrainingItemData {
    static constexpr int heroPractice = 6;   // against a hero of his choice, as often as he likes

    int ID = 0;
    std::string name, rewardText;   // keys of texts
    int OpenFlag = 0;               // the step that it is
    int RewardFlag = -1;            // the bit of its reward; below 0: there is none
    int DoneFlag = -1;              // that it was done before its turn; the same
    SceneType Scene{};
    std::string RewardNotice;   // a key: what the lobby tells of it until it is done
    std::string UiTransform;    // where it is shown, on the training's screen
    bool Opend = true;
    HAS_FIELDS;

    std::string Name() const;
    std::string RewardText() const;
    bool Passed() const;
    bool IsCurrent() const;   // the next one to play
    bool HasReward() const;   // that the player may take
};
struct TrainingItemDataObj {
    std::vector<TrainingItemData> m_datas;
    HAS_FIELDS;
};
struct TrainingItemDataMgr
    : TableMgr<TrainingItemDataMgr, &TrainingItemDataObj::m_datas, &TrainingItemData::ID>,
      IReLoad {
    static constexpr const char *path = "Assets/EditorResources/configs/TrainingItem/TrainingItem.asset",
                                *missing = "There is no table of trainings: {0}";
    bool NeedLoad() const override { return true; }

    // The ids of guides that the player may go to; -1: none.
    static int FindRewardGuide();                // the first whose reward waits
    static int FindBattleGuide();                // the first that isn't done
    static int FindBattleAndHaveRewardGuide();   // the one with a notice in the lobby, until it is done
};

void RegisterTraining();
