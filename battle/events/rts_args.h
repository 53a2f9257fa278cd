#pragma once
#include "base/callback.h"
#include "native/battle/battle_map.h"

// RTS_MODULE_REGISTER_ONPATH: subscribes to the path that an actor takes on the battle's map.
struct RTSPathArgs {
    Callback<void(const BattleMap::Position& place, BattleMap::Events::PathStep step)> onPathDelegate;
    std::uint32_t extraParam = 0;   // the actor's id
    bool add = true;                // false: unsubscribes
};
