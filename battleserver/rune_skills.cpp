/*
 * Applies the rune skills of heroes to blows, damage, kills, durations and shields. Find() just
 * looks a power up, while Trigger() also checks its cooldown and life limit and, if it may be
 * used, starts the cooldown at once. Conditions such as the kind of target or effect are therefore
 * tested before Trigger() is called, or a cooldown would be spent for nothing. What has to be
 * remembered between calls is kept in the hero's own part of the unit.
 */
#include "battleserver/battle.h"
#include <algorithm>

namespace Combat {
RunePower* RuneSkills::Find(const Unit& unit, RuneSkillId skill) {
    if (!unit.IsHero()) return nullptr;
    const auto power = std::ranges::find(unit.own->powers, int(skill), &RunePower::id);
    return power == unit.own->powers.end() ? nullptr : &*power;
}

const RunePower* RuneSkills::Trigger(Unit& unit, RuneSkillId skill) {
    RunePower* const power = Find(unit, skill);
    // Returning here leaves readyFrame as it was, so a failed try costs nothing.
    if (!power || battle_.Frame() < power->readyFrame || !unit.HasLifeBelow(power->belowLifePercent))
        return nullptr;
    power->readyFrame = battle_.Frame() + FramesOf(power->cooldownMs);
    return power;
}

// The additional damage of a hero's blow.
int RuneSkills::OnBlow(Unit& unit, const Unit& target) {
    if (const RunePower* const kindling = Trigger(unit, RuneSkillId::kindling)) {
        HeroPart& own = *unit.own;
        const int pauseFrames = battle_.GetContent().rules.fighting.blowsInRowSeconds * second;
        // With a count of 3, blows close together count 1, 2, 3; the third brings rage and sets
        // the count to 0, so the next blow is 1 again. A longer pause also starts again at 1.
        own.blowsInRow = battle_.Frame() - own.lastBlowFrame <= pauseFrames ? own.blowsInRow + 1 : 1;
        own.lastBlowFrame = battle_.Frame();
        if (own.blowsInRow >= kindling->count) {
            own.blowsInRow = 0;
            battle_.AddState(unit, EffectKind::rage, kindling->percent, kindling->ms, unit, kindling->id);
        }
    }
    const RunePower* const flint = target.IsHero() ? Trigger(unit, RuneSkillId::struckFlint) : nullptr;
    return flint ? flint->base + flint->perLevel * unit.level : 0;
}

// What the target's runes leave of a skill's damage. They reduce all hits of that skill, as long as it goes
// on.
int RuneSkills::OnSkillDamage(Unit& target, int amount, Id attacker, int skill) {
    const RunePower* const shell = Find(target, RuneSkillId::closedShell);
    if (!shell) return amount;
    Wound& reduced = target.own->reducedSkill;
    constexpr int maxPauseFrames = second;   // longest pause between two hits of one skill
    // Each reduced hit renews the frame below, so a skill that hits every half second stays
    // reduced to its end, though the cooldown has long begun. Another attacker, another skill or a
    // longer pause needs Trigger() again.
    const bool goesOn =
        reduced.by == attacker && reduced.skill == skill && battle_.Frame() - reduced.frame <= maxPauseFrames;
    if (!goesOn && !Trigger(target, RuneSkillId::closedShell)) return amount;
    reduced = {.by = attacker, .skill = skill, .frame = battle_.Frame()};
    return amount * (100 - shell->percent) / 100;
}

void RuneSkills::OnDamage(Unit& target) {
    if (target.life <= 0) return;
    if (const RunePower* const conch = Trigger(target, RuneSkillId::deepConch))
        battle_.AddState(target, EffectKind::armour, conch->base, conch->ms, target, conch->id);
}

void RuneSkills::OnKill(Unit& hero, const Unit& fallen) {
    if (fallen.IsHero())
        if (const RunePower* const fire = Trigger(hero, RuneSkillId::grassFire)) {
            hero.own->burnsUntil = battle_.Frame() + FramesOf(fire->ms);
            battle_.UpdateAttributes(hero);
        }
    if (fallen.Is(Kinds::wild))
        if (const RunePower* const resin = Trigger(hero, RuneSkillId::oldResin)) {
            battle_.Heal(hero, hero.now.maxLife * resin->percent / 100, resin->id, hero.id);
            // Stops at the maximum: 850 of 900 mana and 10 percent make 900, not 940.
            hero.mana = std::min(hero.mana + hero.now.maxMana * resin->percent / 100, hero.now.maxMana);
        }
}

// The runes of a hero lengthen the stuns and roots it causes, and strengthen the shields it gets.
int RuneSkills::OnDuration(Unit* from, EffectKind kind, int ms) {
    const bool holds = kind == EffectKind::stun || kind == EffectKind::root;
    // Other effects and a missing causer must not use up the cooldown, so both are checked before
    // Trigger().
    const RunePower* const amber = from && holds ? Trigger(*from, RuneSkillId::caughtInAmber) : nullptr;
    return amber ? ms * (100 + amber->percent) / 100 : ms;
}

int RuneSkills::OnShield(Unit& unit, EffectKind kind, int value) {
    const bool shields = kind == EffectKind::shield || kind == EffectKind::absorb;
    const RunePower* const pearl = shields ? Trigger(unit, RuneSkillId::motherOfPearl) : nullptr;
    return pearl ? value * (100 + pearl->percent) / 100 : value;
}
}   // namespace Combat
