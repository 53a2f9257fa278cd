#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "lobby/records/battle_records.h"
#include "protocol/messages/map_types.h"
#include <map>

// A player's statistics by kind of battle and, in the valley, by season of the ladder.
class BattleStatistics {
public:
    static constexpr int AllSeasons = -1;

    bool Add(MapType mapType, const Ref<BattleStatisticsData>& data, int seasonId = AllSeasons) {
        return data && datas_.try_emplace(KeyOf(mapType, seasonId), data).second;   // false if there is one
    }

    void Set(MapType mapType, const Ref<BattleStatisticsData>& data, int seasonId) {
        datas_[KeyOf(mapType, seasonId)] = data;
    }

    Ref<BattleStatisticsData> Get(MapType mapType, int seasonId = AllSeasons) const {
        const auto found = datas_.find(KeyOf(mapType, seasonId));
        return found == datas_.end() ? nullptr : found->second;
    }

    void Clear() { datas_.clear(); }

private:
    static std::pair<MapType, int> KeyOf(MapType mapType, int seasonId);
    std::map<std::pair<MapType, int>, Ref<BattleStatisticsData>> datas_;
};

// The local player's statistics, kept until a profile closes or the lobby opens.
class BattleStatisticsManager : public TDataSingleton<BattleStatisticsManager>, public IClear {
public:
    bool AddBattleStatisticsData(MapType mapType, const Ref<BattleStatisticsData>& data, int seasonId) {
        return datas_.Add(mapType, data, seasonId);
    }

    Ref<BattleStatisticsData> GetBattleStatisticsData(MapType mapType, int seasonId) const {
        return datas_.Get(mapType, seasonId);
    }

    int GetWinRate(MapType mapType, int heroID) const;   // in percent, over all seasons
    void Clear() override { datas_.Clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    BattleStatistics datas_;
};
