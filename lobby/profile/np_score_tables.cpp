/*
 * Looks up score tiers, score rewards and praise titles in the item tables. The three score tables
 * keep their rows in separate files, so a list of ids is loaded first to learn how many rows there
 * are, and the searches then walk the ids by number. The praise titles come from one table that is
 * loaded whole.
 */
#include "lobby/profile/np_score_tables.h"
#include "engine/text/localization.h"
#include <random>

// The ids of a table's rows. Each table has a file with one of these lists.
struct NpScoreIDData {
    std::vector<int> ids;
    HAS_FIELDS;
};

struct NpScoreIDDataObject {
    NpScoreIDData m_NpScoreGetIDData, m_NpScoreIconIDData, m_NpScoreRewardIDData;
    HAS_FIELDS;
};

FIELDS(NpScoreIDData, FIELD(ids))
FIELDS(NpScoreIDDataObject, FIELD(m_NpScoreGetIDData), FIELD(m_NpScoreIconIDData),
       FIELD(m_NpScoreRewardIDData))
FIELDS(NpScoreGetData, FIELD(id), FIELD(name), FIELD(skipId), FIELD(iconPath), FIELD(maxScore))
FIELDS(NpScoreGetDataObject, FIELD(m_NpScoreGetData))
FIELDS(NpScoreIconData, FIELD(id), FIELD(score), FIELD(iconPath), FIELD(overTake))
FIELDS(NpScoreIconDataObject, FIELD(m_NpScoreIconData))
FIELDS(NpScoreRewardData, FIELD(id), FIELD(score), FIELD(rewardType), FIELD(rewardId), FIELD(rewardNum),
       FIELD(isBigReward), FIELD(bigRewardIds), FIELD(bigRewardNames), FIELD(bigRewardDescs))
FIELDS(NpScoreRewardDataObject, FIELD(m_NpScoreRewardData))
FIELDS(ClickGoodLevelData, FIELD(id), FIELD(name), FIELD(clickGoodTime), FIELD(icon), FIELD(iconWithBg))
FIELDS(ClickGoodLevelDataObject, FIELD(m_ClickGoodLevelDataInfo))

namespace {
// Picks the list to count by a pointer to member, so one function serves the three tables. A list
// that can't be loaded counts as 0, and the searches then find no rows. Just the number of ids is
// used, so the walks below need ids without gaps.
int CountOf(const char* table, NpScoreIDData NpScoreIDDataObject::* rows) {
    const std::string path = Format("Assets/EditorResources/configs/Item/{0}/{0}IDData", table);
    const auto file = ResourcesMgr::Instance().GetRes<NpScoreIDDataObject>(path);
    return file ? int(((*file).*rows).ids.size()) : 0;
}
}   // namespace

std::string NpScoreGetData::Name() const { return LocalTextOr(name); }

int NpScoreGetDataMgr::Count() { return CountOf("NpScoreGet", &NpScoreIDDataObject::m_NpScoreGetIDData); }
int NpScoreIconDataMgr::Count() { return CountOf("NpScoreIcon", &NpScoreIDDataObject::m_NpScoreIconIDData); }

int NpScoreRewardDataMgr::Count() {
    return CountOf("NpScoreReward", &NpScoreIDDataObject::m_NpScoreRewardIDData);
}

// Finds the first tier that needs more than the score and steps back by one. With minimum scores
// 0, 500 and 1000, a score of 700 stops at id 2 and gives 1, and 1000 stops nowhere and gives the
// last id, 2. This relies on scores that rise with the id.
int NpScoreIconDataMgr::GetIdByScore(int score) {
    const int count = Count();
    if (count < 1) return 1;
    for (int id = 0; id < count; ++id)
        if (const NpScoreIconData* const tier = Get(id); tier && tier->score > score) return id - 1;
    return count - 1;
}

std::string NpScoreIconDataMgr::GetIconPathByScore(int score) {
    const int id = GetIdByScore(score);
    const NpScoreIconData* const tier = Get(id);
    if (tier && !tier->iconPath.empty()) return tier->iconPath;
    GameLogging::Error("Nameplate rank {0} has no picture", id);
    return "";
}

float NpScoreIconDataMgr::GetOverTakeByScore(int score, bool rollsAgain) {
    static std::minstd_rand random(std::random_device{}());
    // The offset is kept between calls and shared by all scores, so the shown percentage stays
    // still until a new roll is asked for. Before the first roll it is 0.
    if (rollsAgain) overtakeParam_ = std::uniform_real_distribution<float>(-5, 5)(random);
    const NpScoreIconData* const tier = Get(GetIdByScore(score));
    // The offset can leave the range of a percentage: 98 + 4 becomes 99.99. Without a tier the
    // result is 0.01.
    return std::clamp(tier ? overtakeParam_ + float(tier->overTake) : 0, 0.01f, 99.99f);
}

std::vector<const NpScoreRewardData*> NpScoreRewardDataMgr::GetListForNowScore(int score) {
    constexpr int step = 500;
    // Adding 999 before the division rounds score + 500 up: 1350 gives 2349 / 500 = 4, so rewards
    // up to 2000 are shown. A score of 0 gives 1, which is raised to 2 and so to 1000.
    const int bound = step * std::max(2, (score + 2 * step - 1) / step);
    std::vector<const NpScoreRewardData*> shown;
    for (int id = 1, count = Count(); id <= count; ++id)
        if (const NpScoreRewardData* const reward = Get(id); reward && reward->score <= bound)
            shown.push_back(reward);
    // Rewards with equal scores stay in the order of their ids.
    std::stable_sort(shown.begin(), shown.end(), [](auto* a, auto* b) { return a->score < b->score; });
    return shown;
}

ClickGoodLevelDataMgr::Level ClickGoodLevelDataMgr::GetClickGoodLevelDataByNum(int praises) const {
    if (All().empty()) {
        GameLogging::Error("The praise level table is missing");
        return {};
    }
    Level level{All().front(), false};
    // The last row that is reached wins, so the rows have to be in ascending order of
    // clickGoodTime.
    for (const ClickGoodLevelData& row : All())
        if (praises >= row.clickGoodTime) level = {row, true};
    return level;
}
