#include "battleserver/battle.h"
#include <algorithm>

// Skills of runes. They trigger automatically, and some of them then have a cooldown.
namespace Combat {
bool Battle::TriggerRune(Unit& unit, RuneSkill skill, int seconds) {
    if (!unit.own) return false;
    const auto power = std::ranges::find(unit.own->powers, int(skill), &RunePower::skill);
    if (power == unit.own->powers.end() || frame_ < power->ready) return false;
    power->ready = frame_ + seconds * second;
    return true;
}

// The additional damage of a hero's blow.
int Battle::RunesOnBlow(Unit& unit, const Unit& target) {
    if (TriggerRune(unit, RuneSkill::kindling)) {
        HeroPart& own = *unit.own;
        own.blowsInRow = frame_ - own.lastBlowFrame <= 3 * second ? own.blowsInRow + 1 : 1;
        own.lastBlowFrame = frame_;
        if (own.blowsInRow % 3 == 0)
            AddState(unit, EffectKind::rage, 10, 3000, unit, int(RuneSkill::kindling));
    }
    return target.own && TriggerRune(unit, RuneSkill::struckFlint, 8) ? 30 + 5 * unit.level : 0;
}

// What the target's runes leave of a skill's damage. They reduce all hits of that skill, as long as it goes
// on.
int Battle::RunesOnSkillDamage(Unit& target, int amount, Id by, int skill) {
    if (!target.own) return amount;
    Wound& weaker = target.own->reducedSkill;
    constexpr int maxPauseFrames = second;   // longest pause between two hits of one skill
    const bool goesOn = weaker.by == by && weaker.skill == skill && frame_ - weaker.frame <= maxPauseFrames;
    if (!goesOn && !TriggerRune(target, RuneSkill::closedShell, 12)) return amount;
    weaker = {.by = by, .skill = skill, .frame = frame_};
    return amount * 85 / 100;
}

void Battle::RunesOnDamage(Unit& target) {
    if (target.life > 0 && target.life * 4 < target.now.life && TriggerRune(target, RuneSkill::deepConch, 60))
        AddState(target, EffectKind::armour, 30, 4000, target, int(RuneSkill::deepConch));
}

void Battle::RunesOnKill(Unit& hero, const Unit& fallen) {
    if (fallen.own && TriggerRune(hero, RuneSkill::grassFire)) {
        hero.own->burnsUntil = frame_ + 20 * second;
        UpdateAttributes(hero);
    }
    if (fallen.Is(Kinds::wild) && TriggerRune(hero, RuneSkill::oldResin)) {
        Heal(hero, hero.now.life * 3 / 100, int(RuneSkill::oldResin), hero.id);
        hero.mana = std::min(hero.mana + hero.now.mana * 3 / 100, hero.now.mana);
    }
}

// The runes of a hero lengthen the stuns and roots it causes, and strengthen the shields it gets.
int Battle::RunesOnDuration(Unit* from, EffectKind kind, int ms) {
    const bool holds = kind == EffectKind::stun || kind == EffectKind::root;
    return from && holds && TriggerRune(*from, RuneSkill::caughtInAmber) ? ms * 108 / 100 : ms;
}

int Battle::RunesOnShield(Unit& unit, EffectKind kind, int value) {
    const bool shields = kind == EffectKind::shield || kind == EffectKind::absorb;
    return shields && TriggerRune(unit, RuneSkill::motherOfPearl) ? value * 112 / 100 : value;
}
}   // namespace Combat
