#pragma once
#include "core/assets/table_mgr.h"

// What gives a player's nameplate its score, and what the score gives him.

// A source of score.
struct NpScoreGetData {
    int id = 0;   // from 1 on
    std::string name, iconPath;
    int skipId = 0;     // the screen where the score is earned
    int maxScore = 0;   // that this gives; 0: there is no limit
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
};
struct NpScoreGetDataObject {
    NpScoreGetData m_NpScoreGetData;
    HAS_FIELDS;
};
// A tier, with the picture that the nameplate then has.
struct NpScoreIconData {
    int id = 0;      // from 0 on; each is higher than the one before
    int score = 0;   // from which it is reached
    std::string iconPath;
    int overTake = 0;   // how many of all players have less, in percent
    HAS_FIELDS;
};
struct NpScoreIconDataObject {
    NpScoreIconData m_NpScoreIconData;
    HAS_FIELDS;
};
// What the player may take once he has so much.
struct NpScoreRewardData {
    int id = 0;   // from 1 on
    int score = 0, rewardType = 0, rewardId = 0, rewardNum = 0;
    int isBigReward = 0;   // 2: it is, with the contents that the next three tell
    std::vector<int> bigRewardIds;
    std::vector<std::string> bigRewardNames, bigRewardDescs;
    HAS_FIELDS;
};
struct NpScoreRewardDataObject {
    NpScoreRewardData m_NpScoreRewardData;
    HAS_FIELDS;
};

struct NpScoreGetDataMgr : RowFilesMgr<NpScoreGetDataMgr, &NpScoreGetDataObject::m_NpScoreGetData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/NpScoreGet/item_{0}",
                                *missing = "";
    static int Count();
};

class NpScoreIconDataMgr : public RowFilesMgr<NpScoreIconDataMgr, &NpScoreIconDataObject::m_NpScoreIconData> {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/Item/NpScoreIcon/item_{0}.asset",
                                *missing = "There is no picture for a name plate's rank: {0}";
    static int Count();
    int GetIdByScore(int score);   // -1: below the lowest tier
    std::string GetIconPathByScore(int score);
    // How many players have less, in percent, give or take a little that is the same until `anew`.
    float GetOverTakeByScore(int score, bool anew);

private:
    float OverTakeParam_ = 0;
};

struct NpScoreRewardDataMgr
    : RowFilesMgr<NpScoreRewardDataMgr, &NpScoreRewardDataObject::m_NpScoreRewardData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/NpScoreReward/item_{0}.asset",
                                *missing = "";
    static int Count();
    // The rewards that are shown to who has so much, the cheapest first: some hundreds ahead, and at least up
    // to 1000.
    std::vector<const NpScoreRewardData*> GetListForNowScore(int score);
};

// A title for who was praised often.
struct ClickGoodLevelData {
    int id = 0;
    std::string name;
    int clickGoodTime = 0;   // how often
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
    static constexpr const char *path = "Assets/EditorResources/configs/Item/ClickGoodLevel/items.asset",
                                *missing = "There is no table of the levels of praise: {0}";
    struct Level {
        ClickGoodLevelData data;
        bool reached;   // false: it is the first one, for which he lacks some
    };
    Level GetClickGoodLevelDataByNum(int praises) const;
};
