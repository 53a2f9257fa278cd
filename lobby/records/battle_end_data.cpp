/*
 * Keeps the rewards of the last battle and turns its numbers into grades, keys and picture paths.
 */
#include "lobby/records/battle_end_data.h"
#include "base/fields.h"
#include "lobby/heroes/skin_tables.h"

std::string BattleEndHonorData::key() const { return PrintField(shapeOf<HonorType>, &type); }

std::string_view BattleEndScoreChest::Grade() const {
    // Each number is the first score that no longer gets the grade, and the first match wins, so
    // they must ascend: 74 is a C, 75 already a B. Scores below 0 or from 1000 on get no grade.
    static constexpr std::pair<int, std::string_view> grades[] = {
        {0, ""}, {45, "E"}, {60, "D"}, {75, "C"}, {90, "B"}, {100, "A"}, {120, "S"}, {1000, "SS"}};
    for (const auto& [above, grade] : grades)
        if (MyScore < above) return grade;
    return "";
}

bool BattleEndDataMgr::CreatorHonorData(HonorType type, int data) {
    // Negative counts are dropped like 0, so the list holds only honors that were earned.
    if (data > 0) listHonorData.push_back({type, data});
    return data > 0;
}

bool BattleEndDataMgr::CreatorRankData(HonorType type, int data) {
    if (data > 0) rankData = {type, data};
    return data > 0;
}

void BattleEndDataMgr::Clear() {
    lstReward.clear();
    listHonorData.clear();
    mastery.reset();
    ScoreChest.reset();
    LegionActive.reset();
    rankData.reset();
    heroInfos.clear();
    curShowType = BattleEndShowType::NONE;
}

std::string BattleEndHelper::GetSkinPicturePathBy(int skinId) {
    const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    return skin ? skin->skinPicturePath : "";
}
