#pragma once
#include "battle/events/effect_args.h"
#include "core/app/universe_parts.h"
#include <map>

// How many effects and shots of each kind a battle has at the same time, at most: for those who prepare
// battles. One client of each battle counts, if the feature is switched on.
class ActorResStatisticsTool {
public:
    // Whoever makes or removes one tells it here. The key is its id * 100 + its skin.
    static void Report(StatisticsType type, std::int64_t key, ActorStatisticsArgs::ActionType action);

    void Add(std::int64_t key, int count);
    void Remove(std::int64_t key, int count);
    // A line for each that was there twice or more: how many a player needs who brings it.
    std::string SaveStatistics(const std::map<std::int64_t, int>* players) const;

private:
    std::map<std::int64_t, int> current_, most_;
};

class ActorResStatisticsManager final : public BaseSceneBusiness {
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void OnActorStatistics(const ActorStatisticsArgs& args);
    void CountPlayers();
    int LeastSeconds() const;   // a shorter battle tells nothing

    std::map<StatisticsType, ActorResStatisticsTool> tools_;
    std::map<StatisticsType, std::map<std::int64_t, int>> players_;   // how many bring each
    std::map<std::string, bool> scenes_;
    std::string bucket_;
    std::int64_t start_ = 0;
    bool counts_ = false;
};
