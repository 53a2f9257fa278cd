#pragma once
#include "battleserver/unit.h"

namespace Combat {
class Battle;

// Skills of runes. They trigger automatically, and some of them then have a cooldown. Their numbers are in
// content/runes.json.
class RuneSkills {
public:
    explicit RuneSkills(Battle& battle) : battle_(battle) {}

    // Null if the unit doesn't have this skill.
    static RunePower* Find(const Unit& unit, RuneSkillId skill);
    // The same, and starts the skill's cooldown. Also null while the skill is still cooling down, or while
    // the unit has too much life for it.
    const RunePower* Trigger(Unit& unit, RuneSkillId skill);

    // These return the damage, the duration or the shield after the runes have changed it.
    int OnSkillDamage(Unit& target, int amount, Id attacker, int skill);
    int OnDuration(Unit* from, EffectKind kind, int ms);
    int OnShield(Unit& unit, EffectKind kind, int value);
    int OnBlow(Unit& unit, const Unit& target);   // returns additional damage
    void OnDamage(Unit& target);
    void OnKill(Unit& hero, const Unit& fallen);

private:
    Battle& battle_;
};
}   // namespace Combat
