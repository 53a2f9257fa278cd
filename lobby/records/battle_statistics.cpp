/*
 * Files statistics under a kind of battle and a season, and finds a hero's win rate in those kept
 * for all seasons.
 */
#include "lobby/records/battle_statistics.h"

std::pair<MapType, int> BattleStatistics::KeyOf(MapType mapType, int seasonId) {
    return {mapType, mapType == MapType::Valley ? seasonId : AllSeasons};
}

int BattleStatisticsManager::GetWinRate(MapType mapType, int heroID) const {
    if (const auto data = datas_.Get(mapType))
        for (const auto& hero : data->firstThreeInfo)
            if (hero.heroId == heroID) return hero.WinRate();
    return 0;
}
