#pragma once
#include <cstdint>

// What is told of visual effects; behind each stands its event, which is raised on the effect. They live for
// the call.
struct FXActorLimitRangeArgs {   // ELE_FXACTOR_LIMIT_RANGE
    float maxRange = 0;          // metres from its aim: beyond that it is shown by the model of this key
    int changeModelKey = 0;
    float minRange = 0;   // of a line: shorter, it ends
    float lifeTime = 0;   // seconds, 0: as long as it takes
};
struct FXActorChaneModeArgs {   // ELE_FXACTOR_CHANGE_MODE
    int changeModelKey = 0;
};

// What is counted of what a battle needs.
enum class StatisticsType { Actor, FXActor, AIActor, UIFx };
struct ActorStatisticsArgs {   // ELE_ACTOR_STATISTICS
    enum ActionType { None, Add, Remove } action = None;
    StatisticsType type = StatisticsType::Actor;
    std::int64_t key = 0;   // its id * 100 + its skin
    int count = 1;
};
