/*
 * Builds units and keeps their numbers current. A new unit gets an id, a row and a level first,
 * then attributes worked out from these, then full life, and only then is the audience told.
 * Attributes are recomputed whole from level, items and runes instead of being adjusted, so
 * whatever changes one of these must call UpdateAttributes afterwards. The update of each second
 * ties it together: it pays heroes, levels towers, ends timed bonuses and heals.
 */
#include "battleserver/minds.h"
#include <algorithm>

// How units appear, leave and revive, and what their attributes are.
namespace Combat {
namespace {
// Adds the values of an item, or of runes. Those of runes are in hundredths: `parts` is 100 for them.
template <class Values> void AddValues(Attributes& now, const Values& values, int parts = 1) {
    // Rounds to the nearest whole for positive values: with 100 parts, 250 becomes 3 and 249
    // becomes 2. Items pass 1 part and stay as they are.
    const auto whole = [&](int value) { return (value + parts / 2) / parts; };
    now.maxLife += whole(values.life);
    now.maxMana += whole(values.mana);
    now.attack += whole(values.attack);
    now.magic += whole(values.magic);
    now.armour += whole(values.armour);
    now.magicResistance += whole(values.magicResistance);
    now.attackSpeed += whole(values.attackSpeed);
    now.criticalHits += whole(values.criticalHits);
    // Each item ignores its percent of what the others leave, so some armour always counts.
    now.armourPenetration += (100 - now.armourPenetration) * whole(values.armourPenetration) / 100;
    // With 40 from one item and 30 from the next, the sum goes from 40 to 40 + 60 * 30 / 100 = 58,
    // not 70.
    now.magicPenetration += (100 - now.magicPenetration) * whole(values.magicPenetration) / 100;
    now.lifeSteal += whole(values.lifeSteal);
    now.cooldownReduction += whole(values.cooldownReduction);
}
}   // namespace

// Leaves the audience uninformed, so that Summon can still set owner, lifetime and bonuses before
// clients see the unit. The role must have a row, since the result of FindUnit is used unchecked
// here.
Unit& Battle::AddQuietly(int role, int camp, Point place) {
    Unit& unit = units_[++lastId_];
    unit.id = unit.mover.id = lastId_;
    unit.role = role;
    unit.row = content_.FindUnit(role);
    unit.kind = unit.row->type;
    unit.camp = camp;
    // Late arrivals start stronger: whoever appears during the fourth minute, after three full
    // ones, gets level 4.
    unit.level = frame_ / minute + 1;
    unit.home = place;
    unit.mover.face = camp == neutral ? wildFace : FaceOfCamp(camp);
    // Needs the row, kind, camp and level set above, and must come before life and mana, which are
    // filled from its result.
    UpdateAttributes(unit);
    unit.life = unit.now.maxLife;
    unit.mana = unit.now.maxMana;
    const bool isObstacle = unit.Is(Kinds::buildings | EROLE_FXWALL | EROLE_SHOP);
    // The :: is needed because the member Add hides the free function. Obstacles keep their exact
    // place, while others are moved to a free one nearby.
    if (isObstacle) ::Add(obstacles_, {unit.id, place, unit.now.radius});
    unit.mover.at = isObstacle ? place : FreePlaceNear(place);
    unit.mover.kind = MoveKind::PutThere;
    unit.mover.speed = std::uint16_t(CurrentSpeedOf(unit));
    if (unit.now.sight) sight_.Look(unit.id, camp, place, unit.now.sight);
    return unit;
}

Unit& Battle::Add(int role, int camp, Point place) {
    Unit& unit = AddQuietly(role, camp, place);
    audience_.OnAppear(unit);
    return unit;
}

void Battle::Summon(int role, const Unit& owner, Point place, int ms, int life, int attack) {
    const UnitRow* const row = content_.FindUnit(role);
    if (!row) return;
    const bool isLamp = int(row->type) & Kinds::lamps;
    // A lamp set up by a hero takes the role his own part names, whatever role was asked for.
    Unit& unit = AddQuietly(isLamp && owner.IsHero() ? owner.own->lampRole : role, owner.camp, place);
    unit.owner = owner.id;
    unit.lifetimeFrames = FramesOf(ms);
    unit.expireFrame = frame_ + unit.lifetimeFrames;
    // Raises the maximum and starts the unit at that new maximum. Both bonuses exist only in
    // `now`, which UpdateAttributes replaces whole, so a later call for this unit would drop them.
    unit.life = unit.now.maxLife += life;
    unit.now.attack += attack;
    audience_.OnAppear(unit);
}

void Battle::Remove(Unit& unit) {
    // Heroes stay in the battle when they die, and a unit already on the list is not announced as
    // gone twice.
    if (unit.IsHero() || std::ranges::find(removedIds_, unit.id) != removedIds_.end()) return;
    std::erase_if(obstacles_, [&](const Obstacle& obstacle) { return obstacle.id == unit.id; });
    sight_.Forget(unit.id);
    // A frame no battle reaches: at 50 ms each, about 621 days away.
    unit.reviveFrame = 1 << 30;
    removedIds_.push_back(unit.id);   // deleted later, as code in this step may still use it
    audience_.OnDisappear(unit);
}

void Battle::Revive(Unit& hero) {
    hero.reviveFrame = 0;
    hero.life = hero.now.maxLife;
    hero.mana = hero.now.maxMana;
    Teleport(hero, hero.home);
    audience_.OnRevive(hero);
    audience_.OnLooksChange(hero);
    ShowRiding(hero);
    // Skills not yet learned have level 0 and are passed over, as are those already full.
    for (SkillSlot& slot : hero.own->skills)
        if (slot.level && slot.charges < slot.skill->charges) SetCharges(hero, slot, slot.skill->charges);
}

void Battle::Teleport(Unit& unit, Point place) {
    unit.mover.at = FreePlaceNear(place);
    unit.mover.kind = MoveKind::PutThere;
    // Move leaves the unit alone in this frame, so PutThere isn't overwritten. The old way and any
    // push are dropped too, or they would carry on from the new place.
    unit.teleportFrame = frame_;
    unit.way.clear();
    unit.pushFrames = 0;
}

// Swaps in fresh attributes but keeps the old ones to see how far the maximums rose. A rise is
// also given as life: 300 of 500 becomes 400 of 600. A fall only cuts what exceeds the new
// maximum, and a living unit keeps at least 1 life. The dead get new numbers without any life.
void Battle::UpdateAttributes(Unit& unit) {
    const Attributes before =
        std::exchange(unit.now, unit.heroRow ? AttributesOfHero(unit) : AttributesOfOther(unit));
    if (!unit.IsAlive()) return;
    unit.life = std::clamp(unit.life + std::max(unit.now.maxLife - before.maxLife, 0), 1, unit.now.maxLife);
    unit.mana = std::clamp(unit.mana + std::max(unit.now.maxMana - before.maxMana, 0), 0, unit.now.maxMana);
}

void Battle::Earn(Unit& hero, int gold, int experience, const Unit* from) {
    HeroPart& own = *hero.own;
    own.gold += gold;
    own.goldEarned += gold;
    if (from && gold) audience_.OnGold(hero, gold, *from);
    own.experience += experience;
    // Experience counts from the current level, and one payment may bring several. If the next
    // levels cost 100 and 150, 280 gives two levels and leaves 30. A cost of 0 ends the loop.
    for (int next; (next = ExperienceForNextLevel(hero.level)) && own.experience >= next;) {
        own.experience -= next;
        ++hero.level;
        ++own.points;
        UpdateAttributes(hero);
    }
}

Attributes Battle::AttributesOfHero(const Unit& unit) const {
    Attributes now;
    const Hero::Values& values = unit.heroRow->values;
    const int levelsGained = unit.level - 1;
    // Growth is given for ten levels and multiplied before dividing, to keep fractions: 85 at
    // level 4 adds 85 * 3 / 10 = 25.
    const auto atLevel = [&](int base, int grow) { return base + grow * levelsGained / 10; };
    const int share = mode_ == Mode::Duel      ? unit.heroRow->duelStrengthPercent
                      : mode_ == Mode::OneLane ? unit.heroRow->oneLaneStrengthPercent
                                               : 100;
    // The mode's share scales the hero's own life, attack and magic. Items and runes are added
    // later and count in full.
    now.maxLife = atLevel(values.life, values.lifePerTenLevels) * share / 100;
    now.maxMana = atLevel(values.mana, values.manaPerTenLevels);
    now.attack = atLevel(values.attack, values.attackPerTenLevels) * share / 100;
    now.magic = atLevel(values.magic, values.magicPerTenLevels) * share / 100;
    now.armour = atLevel(values.armour, values.armourPerTenLevels);
    now.magicResistance = atLevel(values.magicResistance, values.magicResistancePerTenLevels);
    now.attackSpeed = content_.rules.heroes.attackSpeedPerLevel * levelsGained;
    now.speed = values.speedMmPerFrame;
    now.range = values.rangeMm;
    now.sight = values.sightMm;
    now.radius = values.radiusMm;
    now.blowFrames = values.blowFrames;
    now.lifePerFiveSeconds = atLevel(values.lifePerFiveSeconds, values.regenerationPerTenLevels);
    now.manaPerFiveSeconds = atLevel(values.manaPerFiveSeconds, values.regenerationPerTenLevels);
    int bootsSpeed = 0;   // only the best pair counts
    for (const BagItem& place : unit.own->bag) {
        if (!place.item || place.carriedByPet) continue;
        AddValues(now, place.item->values);
        bootsSpeed = std::max(bootsSpeed, place.item->values.speed);
    }
    // From centimetres a second to millimetres a frame: with 20 frames a second, 45 gives 22.
    now.speed += bootsSpeed * 10 / second;
    const Runes& runes = unit.own->runes;
    AddValues(now, runes, 100);
    now.lifePerFiveSeconds += (runes.lifeRegeneration + 50) / 100;
    // Unlike the life above, this is a share of the mana regeneration so far, in hundredths of a
    // percent: 500 adds 5 percent.
    now.manaPerFiveSeconds += now.manaPerFiveSeconds * runes.manaRegeneration / 10'000;
    if (const RunePower* const grassFire = RuneSkills::Find(unit, RuneSkillId::grassFire);
        grassFire && frame_ < unit.own->burnsUntil) {
        now.attack += grassFire->base;
        now.magic += grassFire->base;
    }
    now.speed += now.speed * runes.speed / 10'000;
    now.cooldownReduction = std::min(now.cooldownReduction, content_.rules.fighting.maxCooldownPercent);
    // Applied after the cap, so the result may exceed it: a reduction of 40 with a
    // fireCooldownPercent of 50 gives 100 - 60 * 50 / 100 = 70.
    if (setup_.hasQuickSkills)
        now.cooldownReduction =
            100 - (100 - now.cooldownReduction) * content_.rules.skills.fireCooldownPercent / 100;
    return now;
}

Attributes Battle::AttributesOfOther(const Unit& unit) const {
    Attributes now;
    const UnitRow& row = *unit.row;
    const Rules::Buildings& buildings = content_.rules.buildings;
    const int doubleGrowthMinute = content_.rules.soldiers.growTwiceFromMinute;
    // Minutes past the limit count twice. With a limit of 10, level 13 has 12 ordinary steps and 2
    // extra ones, 14 in all.
    const int levelsGained = unit.level - 1 + std::max(unit.level - 1 - doubleGrowthMinute, 0);
    now.maxLife = row.life + row.lifePerMinute * levelsGained;
    now.attack = row.attack + row.attackPerMinute * levelsGained;
    if (unit.Is(Kinds::buildings) && mode_ != Mode::ThreeLanes)
        now.maxLife = now.maxLife *
                      (mode_ == Mode::Duel ? buildings.duelLifePercent : buildings.oneLaneLifePercent) / 100;
    now.armour = row.armour;
    now.magicResistance = row.magicResistance;
    now.speed = row.speedMmPerFrame;
    now.range = row.rangeMm;
    // With a sight of 0, AddQuietly doesn't register wild creatures with sight_.
    now.sight = unit.camp == neutral ? 0 : row.sightMm;
    now.radius = row.radiusMm;
    now.blowFrames = row.blowFrames;
    return now;
}

void Battle::UpdateEachSecond(Unit& unit) {
    const Rules::Heroes& heroes = content_.rules.heroes;
    const Rules::Buildings& buildings = content_.rules.buildings;
    // Stands before the check for life, so dead heroes earn too.
    if (unit.IsHero()) Earn(unit, heroes.goldPerSecond, heroes.experiencePerSecond);
    // The bonus of grassFire is baked into the attributes, so they must be computed again once it
    // has run out.
    if (unit.IsHero() && unit.own->burnsUntil && frame_ >= unit.own->burnsUntil) {
        unit.own->burnsUntil = 0;
        UpdateAttributes(unit);
    }
    if (!unit.IsAlive()) return;
    // True during the first second of each minute, so with one call a second a tower levels once a
    // minute. Other units that aren't heroes keep the level they appeared with.
    if (frame_ % minute < second && unit.Is(Kinds::towers)) {
        unit.level = frame_ / minute + 1;
        UpdateAttributes(unit);
    }
    // Stops at `most` but doesn't pull down a value already above it: 510 with a limit of 500
    // stays 510.
    const auto grow = [&](int& value, int most, int amount) {
        value = std::min(value + amount, std::max(most, value));
    };
    if (unit.IsHero()) {
        if (!NearShop(unit) && !unit.own->PetIsLoaded()) unit.own->undoablePurchases.clear();
        std::erase_if(unit.own->wounds,
                      [&](const Wound& wound) { return wound.frame < frame_ - 15 * second; });
        const int seconds = frame_ / second;   // the regeneration of 5 seconds, in even parts
        // Differences of running totals, so rounding loses nothing over 5 seconds: 7 is paid as 1,
        // 1, 2, 1, 2.
        const auto part = [&](int regeneration) {
            return regeneration * (seconds % 5 + 1) / 5 - regeneration * (seconds % 5) / 5;
        };
        int life = part(unit.now.lifePerFiveSeconds);
        // The percentage is spread over the effect's time: 2 percent in 5000 ms at 3000 life gives
        // 3000 * 2 * 10 / 5000 = 12 a second.
        if (const Effect* const mend = WornEffect(unit, EffectKind::mend))
            life += unit.now.maxLife * mend->percent * 10 / mend->ms;
        for (const Effect& passive : unit.heroRow->passive)
            if (passive.kind == EffectKind::mend &&
                frame_ - std::max(unit.hurtAt, unit.foughtAt) > FramesOf(passive.ms))
                life += unit.now.maxLife * passive.percent / 100;
        const int kettlePercent = NearKettle(unit, unit.camp) ? buildings.kettleHealPercent : 0;
        grow(unit.life, unit.now.maxLife, life + unit.now.maxLife * kettlePercent / 100);
        grow(unit.mana, unit.now.maxMana,
             part(unit.now.manaPerFiveSeconds) + unit.now.maxMana * kettlePercent / 100);
        // Heroes' camps are 0 and 1, so this is the enemy's kettle. Its harm has no attacker and
        // follows the healing.
        if (NearKettle(unit, 1 - unit.camp))
            DealDamage(nullptr, unit,
                       {.amount = unit.now.maxLife * buildings.kettleBurnPercent / 100,
                        .type = SkillDamageType::Real});
    } else if (unit.kind == EROLE_HOME && frame_ - unit.hurtAt > buildings.baseHealAfterSeconds * second)
        grow(unit.life, unit.now.maxLife, buildings.baseHealPerSecond);
    else if (unit.kind == EROLE_WOOD_HERO && frame_ - unit.hurtAt > 3 * second)
        unit.life = unit.now.maxLife;
}
}   // namespace Combat
