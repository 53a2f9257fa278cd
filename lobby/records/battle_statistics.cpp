#include "lobby/records/battle_statistics.h"
#include "core/ui/ui_enum.h"

std::pair<int, int> BattleStatistics::KeyOf(int mapType, int seasonId) {
    return {mapType, mapType == int(UIEnum::MapType::Valley) ? seasonId : AllSeasons};
}

int BattleStatisticsManager::GetWinRate(int mapType, int heroID) const {
    if (const auto data = datas_.Get(mapType))
        for (const auto& hero : data->firstThreeInfo)
            if (hero.heroId == heroID) return hero.WinRate();
    return 0;
}
