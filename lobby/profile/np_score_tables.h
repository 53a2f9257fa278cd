#pragma once
#include "core/assets/table_mgr.h"
#include "protocol/messages/goods.h"

// The sources of a nameplate's score, and the rewards for it.

// A source of score.
struct NpScoreGetData {
    int id = 0;   // starting at 1
    std::string name, iconPath;
    int skipId = 0;     // the screen where the score is earned
    int maxScore = 0;   // limit for this source; 0: unlimited
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
};

struct NpScoreGetDataObject {
    NpScoreGetData m_NpScoreGetData;
    HAS_FIELDS;
};

// A tier of the score, with the nameplate's picture.
struct NpScoreIconData {
    int id = 0;      // starting at 0, in ascending order
    int score = 0;   // minimum score
    std::string iconPath;
    int overTake = 0;   // percentage of players with a lower score
    HAS_FIELDS;
};

struct NpScoreIconDataObject {
    NpScoreIconData m_NpScoreIconData;
    HAS_FIELDS;
};

// A reward for reaching a score.
struct NpScoreRewardData {
    int id = 0;   // starting at 1
    int score = 0;
    ShopItemType rewardType{};
    int rewardId = 0, rewardNum = 0;
    int isBigReward = 0;   // not 0: a large reward; 2: it shines
    std::vector<int> bigRewardIds;
    std::vector<std::string> bigRewardNames, bigRewardDescs;
    HAS_FIELDS;
};

struct NpScoreRewardDataObject {
    NpScoreRewardData m_NpScoreRewardData;
    HAS_FIELDS;
};

struct NpScoreGetDataMgr : RowFilesMgr<NpScoreGetDataMgr, &NpScoreGetDataObject::m_NpScoreGetData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/NpScoreGet/item_{0}";
    static int Count();
};

class NpScoreIconDataMgr : public RowFilesMgr<NpScoreIconDataMgr, &NpScoreIconDataObject::m_NpScoreIconData> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/NpScoreIcon/item_{0}.asset";
    static int Count();
    int GetIdByScore(int score);   // -1: below the lowest tier
    std::string GetIconPathByScore(int score);
    // The percentage of players with a lower score, with a small random offset that only changes with
    // `rollsAgain`.
    float GetOverTakeByScore(int score, bool rollsAgain);

private:
    float overtakeParam_ = 0;
};

struct NpScoreRewardDataMgr
    : RowFilesMgr<NpScoreRewardDataMgr, &NpScoreRewardDataObject::m_NpScoreRewardData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/NpScoreReward/item_{0}.asset";
    static int Count();
    // The rewards to show at a score, lowest first: up to 500 points above it, rounded up to a multiple of
    // 500, and at least up to 1000.
    std::vector<const NpScoreRewardData*> GetListForNowScore(int score);
};

// A title for players who are praised often.
struct ClickGoodLevelData {
    int id = 0;
    std::string name;
    int clickGoodTime = 0;   // praises needed
    std::string icon, iconWithBg;
    HAS_FIELDS;
};

struct ClickGoodLevelDataObject {
    std::vector<ClickGoodLevelData> m_ClickGoodLevelDataInfo;
    HAS_FIELDS;
};

struct ClickGoodLevelDataMgr
    : TableMgr<ClickGoodLevelDataMgr, &ClickGoodLevelDataObject::m_ClickGoodLevelDataInfo,
               &ClickGoodLevelData::id> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/ClickGoodLevel/items.asset";

    struct Level {
        ClickGoodLevelData data;
        bool reached;   // false: the first level, not reached yet
    };

    Level GetClickGoodLevelDataByNum(int praises) const;
};
