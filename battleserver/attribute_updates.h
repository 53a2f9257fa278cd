#pragma once
#include "battleserver/battle.h"
#include "net/messages/battle_attributes.h"

namespace Combat {

// Clients expect percentages in hundredths, and regeneration in hundredths per second. Unless told of haste,
// they assume 1.3 seconds between the blows of heroes, and 1.7 for other units.
constexpr int Share(int percent) { return percent * 100; }
constexpr int PerSecond(int in5Seconds) { return in5Seconds * 100 / 5; }
int Haste(const Numbers& now, int percent, int usual = 130);

// The attributes that clients show for units. Remembers what has been sent, as usually only changes are.
class AttributeUpdates {
public:
    // The attributes that have changed since the last call, or all of them. Null if there are none, and for
    // new units that aren't heroes: clients get their attributes when they appear.
    Ref<GameMsg::MsgUserAttrib> Take(const Unit& unit, const Battle& battle, bool all);
    void Forget(Id unit) { sent_.erase(unit); }   // all attributes count as changed

private:
    std::map<Id, std::vector<int>> sent_;
};
}   // namespace Combat
