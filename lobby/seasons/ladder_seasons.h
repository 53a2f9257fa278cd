#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include <optional>
#include <vector>

// A season of the ladder.
struct LadderSeasonData {
    int id = 0;                                   // the server's id
    std::string seasonName, startTime, endTime;   // keys or plain text; see the functions below
    int m_ShowDays = 0;                           // number of days it counts as new
    int m_RewardSkinId = 0;                       // the season's reward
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

// All seasons, loaded on first use.
class LadderSeasonDataMgr : public TDataSingleton<LadderSeasonDataMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LadderSeason/LadderSeason.asset";

    std::vector<int> GetAllLadderSeason();   // ids of the seasons that have begun
    // Without the two seasons before the ladder's records began.
    std::vector<int> GetLadderSeason_WithOut_Before();
    const LadderSeasonData* GetData(int seasonId);   // null if there is none

private:
    const std::vector<LadderSeasonData>& Seasons();
    std::optional<LadderSeasonCollection> collection_;
};
