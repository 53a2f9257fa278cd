#include "battleserver/battle.h"
#include <algorithm>

// Skills of runes. They trigger automatically, and some of them then have a cooldown. Their numbers are in
// content/runes.json.
namespace Combat {
RunePower* Battle::FindRune(const Unit& unit, RuneSkillId skill) {
    if (!unit.own) return nullptr;
    const auto power = std::ranges::find(unit.own->powers, int(skill), &RunePower::id);
    return power == unit.own->powers.end() ? nullptr : &*power;
}

const RunePower* Battle::TriggerRune(Unit& unit, RuneSkillId skill) {
    RunePower* const power = FindRune(unit, skill);
    if (!power || frame_ < power->readyFrame || !unit.HasLifeBelow(power->below)) return nullptr;
    power->readyFrame = frame_ + FramesOf(power->cooldownMs);
    return power;
}

// The additional damage of a hero's blow.
int Battle::RunesOnBlow(Unit& unit, const Unit& target) {
    if (const RunePower* const kindling = TriggerRune(unit, RuneSkillId::kindling)) {
        HeroPart& own = *unit.own;
        const int pauseFrames = content_.rules.fighting.blowsInRowSeconds * second;
        own.blowsInRow = frame_ - own.lastBlowFrame <= pauseFrames ? own.blowsInRow + 1 : 1;
        own.lastBlowFrame = frame_;
        if (own.blowsInRow >= kindling->count) {
            own.blowsInRow = 0;
            AddState(unit, EffectKind::rage, kindling->percent, kindling->ms, unit, kindling->id);
        }
    }
    const RunePower* const flint = target.own ? TriggerRune(unit, RuneSkillId::struckFlint) : nullptr;
    return flint ? flint->base + flint->step * unit.level : 0;
}

// What the target's runes leave of a skill's damage. They reduce all hits of that skill, as long as it goes
// on.
int Battle::RunesOnSkillDamage(Unit& target, int amount, Id attacker, int skill) {
    const RunePower* const shell = FindRune(target, RuneSkillId::closedShell);
    if (!shell) return amount;
    Wound& reduced = target.own->reducedSkill;
    constexpr int maxPauseFrames = second;   // longest pause between two hits of one skill
    const bool goesOn =
        reduced.by == attacker && reduced.skill == skill && frame_ - reduced.frame <= maxPauseFrames;
    if (!goesOn && !TriggerRune(target, RuneSkillId::closedShell)) return amount;
    reduced = {.by = attacker, .skill = skill, .frame = frame_};
    return amount * (100 - shell->percent) / 100;
}

void Battle::RunesOnDamage(Unit& target) {
    if (target.life <= 0) return;
    if (const RunePower* const conch = TriggerRune(target, RuneSkillId::deepConch))
        AddState(target, EffectKind::armour, conch->base, conch->ms, target, conch->id);
}

void Battle::RunesOnKill(Unit& hero, const Unit& fallen) {
    if (fallen.own)
        if (const RunePower* const fire = TriggerRune(hero, RuneSkillId::grassFire)) {
            hero.own->burnsUntil = frame_ + FramesOf(fire->ms);
            UpdateAttributes(hero);
        }
    if (fallen.Is(Kinds::wild))
        if (const RunePower* const resin = TriggerRune(hero, RuneSkillId::oldResin)) {
            Heal(hero, hero.now.life * resin->percent / 100, resin->id, hero.id);
            hero.mana = std::min(hero.mana + hero.now.mana * resin->percent / 100, hero.now.mana);
        }
}

// The runes of a hero lengthen the stuns and roots it causes, and strengthen the shields it gets.
int Battle::RunesOnDuration(Unit* from, EffectKind kind, int ms) {
    const bool holds = kind == EffectKind::stun || kind == EffectKind::root;
    const RunePower* const amber = from && holds ? TriggerRune(*from, RuneSkillId::caughtInAmber) : nullptr;
    return amber ? ms * (100 + amber->percent) / 100 : ms;
}

int Battle::RunesOnShield(Unit& unit, EffectKind kind, int value) {
    const bool shields = kind == EffectKind::shield || kind == EffectKind::absorb;
    const RunePower* const pearl = shields ? TriggerRune(unit, RuneSkillId::motherOfPearl) : nullptr;
    return pearl ? value * (100 + pearl->percent) / 100 : value;
}
}   // namespace Combat
