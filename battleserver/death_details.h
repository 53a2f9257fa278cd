#pragma once
#include "base/object.h"
#include "battleserver/battle.h"
#include <set>

namespace GameMsg {
struct MsgKillPlayBack;
}

namespace Combat {

// Reports who killed a hero, and with what.
class DeathDetails {
public:
    void OnDeath(const Unit& unit, int frame);
    Ref<GameMsg::MsgKillPlayBack> Of(const Unit& hero, const Battle& battle) const;   // of its latest death

private:
    std::map<Id, int> diedAt_;   // heroes; frame
    std::set<Id> ruins_;         // destroyed buildings
};
}   // namespace Combat
