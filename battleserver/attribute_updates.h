#pragma once
#include "battleserver/battle.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_attributes.h"

namespace Combat {

// Clients expect the percentages of life steal, critical hits and cooldowns in hundredths, regeneration in
// hundredths per second, and the time between blows as a bonus to the usual one.
constexpr int Share(int percent) { return percent * 100; }
constexpr int PerSecond(int in5Seconds) { return in5Seconds * 100 / 5; }
int AttackSpeedBonus(const Attributes& now, int percent, int usualBlowTime = GameMsg::BlowTime::ofHeroes);

// The attributes that clients show for units. Remembers what has been sent: usually only changes are sent.
class AttributeUpdates {
public:
    // The attributes that have changed since the last call, or `all` of them. Null if there are none. The
    // first changes of units other than heroes are left out: clients got these attributes when the unit
    // appeared.
    Ref<GameMsg::MsgUserAttrib> Take(const Unit& unit, const Battle& battle, bool all);
    void Forget(Id unit) { sent_.erase(unit); }   // all attributes count as changed
    void ForgetLife(Id unit);                     // after another message has told clients the unit's life

private:
    std::map<Id, std::vector<int>> sent_;
};
}   // namespace Combat
