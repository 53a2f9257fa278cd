/*
 * Reads the table of ladder seasons from the game's resources on first use and answers questions
 * about it. The lookups go through Seasons, which keeps the loaded table, and the lists of ids
 * leave out seasons after the current one once that is known.
 */
#include "lobby/seasons/ladder_seasons.h"
#include "core/app/user_info_manager.h"
#include "core/assets/resources_mgr.h"
#include "engine/text/localization.h"

FIELDS(LadderSeasonData, FIELD(id), FIELD(seasonName), FIELD(startTime), FIELD(endTime), FIELD(m_ShowDays),
       FIELD(m_RewardSkinId))
FIELDS(LadderSeasonCollection, FIELD(ladderSeasonDataList))
FIELDS(LadderSeasonDataObject, FIELD(staticData))

std::string LadderSeasonData::SeasonName() const { return LocalTextOr(seasonName); }
std::string LadderSeasonData::StartTime() const { return LocalTextOr(startTime); }
std::string LadderSeasonData::EndTime() const { return LocalTextOr(endTime); }

const std::vector<LadderSeasonData>& LadderSeasonDataMgr::Seasons() {
    // Static, so that the returned reference stays valid when there is no table. A failed load
    // isn't remembered, and the next call tries again.
    static const std::vector<LadderSeasonData> none;
    if (!collection_)
        if (auto file = ResourcesMgr::Instance().GetRes<LadderSeasonDataObject>(path))
            collection_ = std::move(file->staticData);
    return collection_ ? collection_->ladderSeasonDataList : none;
}

std::vector<int> LadderSeasonDataMgr::GetAllLadderSeason() {
    std::vector<int> ids;
    const int currentId = UserInfoManager::Instance().CurrSeasonId;   // 0: not yet received from the lobby
    // With seasons 1 to 5 and a current id of 3, the result is 1, 2, 3; with 0 it is all five.
    for (const LadderSeasonData& season : Seasons())
        if (currentId == 0 || season.id <= currentId) ids.push_back(season.id);
    return ids;
}

std::vector<int> LadderSeasonDataMgr::GetLadderSeason_WithOut_Before() {
    std::vector<int> ids = GetAllLadderSeason();
    std::erase_if(ids, [](int id) { return id == 1 || id == 2; });
    return ids;
}

// Also finds seasons after the current one, as the table isn't filtered here.
const LadderSeasonData* LadderSeasonDataMgr::GetData(int seasonId) {
    const auto& seasons = Seasons();
    const auto found = std::ranges::find(seasons, seasonId, &LadderSeasonData::id);
    return found == seasons.end() ? nullptr : &*found;
}
