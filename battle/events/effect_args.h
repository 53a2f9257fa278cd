#pragma once
#include <cstdint>

// Arguments of events about visual effects. Each struct names its event. All are valid only during the
// call.
struct FXActorLimitRangeArgs {   // ELE_FXACTOR_LIMIT_RANGE
    float maxRange = 0;          // meters from its target; beyond that, changeModelKey's model is shown
    int changeModelKey = 0;
    float minRange = 0;   // a line shorter than this ends
    float lifeTime = 0;   // seconds; 0: the effect's own duration
};

struct FXActorChaneModeArgs {   // ELE_FXACTOR_CHANGE_MODE
    int changeModelKey = 0;
};

// Resources that a battle uses, for statistics.
enum class StatisticsType { Actor, FXActor, AIActor, UIFx };

struct ActorStatisticsArgs {   // ELE_ACTOR_STATISTICS
    enum ActionType { None, Add, Remove } action = None;
    StatisticsType type = StatisticsType::Actor;
    std::int64_t key = 0;   // id * 100 + skin
    int count = 1;
};
