#pragma once
#include "battle/events/effect_args.h"
#include "core/app/universe_parts.h"
#include <map>

// Records the maximum number of effects and shots of each kind that a battle has at the same time, as a basis
// for preloading. One client of each battle records, if the feature is enabled.
class ActorResStatisticsTool {
public:
    // Call this whenever one is created or removed. The key is id * 100 + skin.
    static void Report(StatisticsType type, std::int64_t key, ActorStatisticsArgs::ActionType action);

    void Add(std::int64_t key, int count);
    void Remove(std::int64_t key, int count);
    // One line for each key with a maximum of at least 2. With `players`, the maximum is per player who
    // brings it.
    std::string SaveStatistics(const std::map<std::int64_t, int>* players) const;

private:
    std::map<std::int64_t, int> current_, maxCounts_;
};

class ActorResStatisticsManager final : public BaseSceneBusiness {
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void OnActorStatistics(const ActorStatisticsArgs& args);
    void CountPlayers();
    int MinSeconds() const;   // shorter battles aren't recorded

    std::map<StatisticsType, ActorResStatisticsTool> tools_;
    // How many players bring each key.
    std::map<StatisticsType, std::map<std::int64_t, int>> playerCounts_;
    std::map<std::string, bool> scenes_;
    std::string bucket_;
    std::int64_t start_ = 0;
    bool isCounting_ = false;
};
