#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include <optional>
#include <vector>

// A season of the ladder.
struct LadderSeasonData {
    int id = 0;                                   // as the server has it
    std::string seasonName, startTime, endTime;   // keys, or plain texts; see below
    int m_ShowDays = 0;                           // for so many days it is new
    int m_RewardSkinId = 0;                       // which it brings
    HAS_FIELDS;

    std::string SeasonName() const;   // in the player's language
    std::string StartTime() const;
    std::string EndTime() const;
};
struct LadderSeasonCollection {
    std::vector<LadderSeasonData> ladderSeasonDataList;
    HAS_FIELDS;
};
struct LadderSeasonDataObject {
    LadderSeasonCollection staticData;
    HAS_FIELDS;
};

// All seasons, read at its first use.
class LadderSeasonDataMgr : public TDataSingleton<LadderSeasonDataMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LadderSeason/LadderSeason.asset";

    std::vector<int> GetAllLadderSeason();   // ids of those that have begun
    std::vector<int>
    GetLadderSeason_WithOut_Before();   // without the two of the time before the ladder's records
    const LadderSeasonData* GetData(int seasonId);   // null: there is none

private:
    const std::vector<LadderSeasonData>& Seasons();
    std::optional<LadderSeasonCollection> collection_;
};
