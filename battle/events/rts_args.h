#pragma once
#include "base/callback.h"
#include "native/battle/battle_map.h"

// Asks to be told the way that an actor of the battle's map takes; of the event RTS_MODULE_REGISTER_ONPATH.
struct RTSPathArgs {
    Callback<void(const BattleMap::Where& place, BattleMap::Events::PathStep step)> onPathDelegate;
    std::uint32_t extraParam = 0;   // the actor's id
    bool add = true;                // false: no more
};
