/*
 * Turns the JSON text of the battle data into a Content and finds its rows by id or by map letter.
 * The field lists name the members that are read for each type; those of the rules are required.
 * Content::Read first fills all rows from the JSON and then derives a Skill from each talent and
 * each item, so that their effects come in the same form as the skills of heroes. The Find
 * functions are plain searches over the finished rows.
 */
#include "battleserver/content.h"
#include "base/fields_json.h"
#include <algorithm>

// No rule may be missing: it would be 0, and battles would go on with that.
#define RULE(member) Required(FIELD(member))

namespace Combat {
// A member that isn't listed here isn't read from the JSON, so a new one needs an entry besides
// its declaration. Some are left out because Read sets them: Item::skill is built there, and
// Skill::creaturesOnly gets its value there from a talent, while it stays false for the skills of
// heroes.
FIELDS(Effect, FIELD(kind), FIELD(to), FIELD(base), FIELD(perLevel), FIELD(attackPercent),
       FIELD(magicPercent), FIELD(ownLifePercent), FIELD(ms), FIELD(percent), FIELD(mm), FIELD(count),
       FIELD(unit), FIELD(when), FIELD(belowLifePercent))
FIELDS(Skill, FIELD(id), FIELD(slot), FIELD(isSecond), FIELD(aim), FIELD(shape), FIELD(damageType),
       FIELD(levels), FIELD(rangeMm), FIELD(sizeMm), FIELD(angle), FIELD(castMs), FIELD(delayMs),
       FIELD(channelMs), FIELD(charges), FIELD(chargeMs), FIELD(blows), FIELD(form), FIELD(cost),
       FIELD(cooldownMs), FIELD(levelIds), FIELD(needsHeroLevel), FIELD(effects))
FIELDS(Hero::Values, FIELD(life), FIELD(lifePerTenLevels), FIELD(mana), FIELD(manaPerTenLevels),
       FIELD(attack), FIELD(attackPerTenLevels), FIELD(magic), FIELD(magicPerTenLevels), FIELD(armour),
       FIELD(armourPerTenLevels), FIELD(magicResistance), FIELD(magicResistancePerTenLevels),
       FIELD(blowFrames), FIELD(rangeMm), FIELD(speedMmPerFrame), FIELD(sightMm), FIELD(radiusMm),
       FIELD(lifePerFiveSeconds), FIELD(manaPerFiveSeconds), FIELD(regenerationPerTenLevels))
FIELDS(Hero, FIELD(id), FIELD(role), FIELD(values), FIELD(build), FIELD(talents), FIELD(lanes),
       FIELD(duelStrengthPercent), FIELD(oneLaneStrengthPercent), FIELD(skills), FIELD(passive))
FIELDS(Item::Values, FIELD(life), FIELD(mana), FIELD(attack), FIELD(magic), FIELD(armour),
       FIELD(magicResistance), FIELD(attackSpeed), FIELD(criticalHits), FIELD(armourPenetration),
       FIELD(magicPenetration), FIELD(lifeSteal), FIELD(cooldownReduction), FIELD(speed))
FIELDS(Item, FIELD(id), FIELD(page), FIELD(level), FIELD(price), FIELD(maxStack), FIELD(values),
       FIELD(madeOf), FIELD(effects), FIELD(aim), FIELD(rangeMm), FIELD(cooldownMs))
FIELDS(UnitRow, FIELD(id), FIELD(type), FIELD(life), FIELD(lifePerMinute), FIELD(attack),
       FIELD(attackPerMinute), FIELD(armour), FIELD(magicResistance), FIELD(rangeMm), FIELD(speedMmPerFrame),
       FIELD(blowFrames), FIELD(sightMm), FIELD(radiusMm), FIELD(gold), FIELD(experience),
       FIELD(appearsAtSecond), FIELD(returnsAfterSeconds), FIELD(count), FIELD(item), FIELD(letter))
FIELDS(Talent, FIELD(id), FIELD(unlockLevel), FIELD(cooldownMs), FIELD(castMs), FIELD(aim), FIELD(rangeMm),
       FIELD(creaturesOnly), FIELD(damageType), FIELD(effects))
FIELDS(RuneNumbers, FIELD(id), FIELD(base), FIELD(perLevel), FIELD(percent), FIELD(ms), FIELD(count),
       FIELD(cooldownMs), FIELD(belowLifePercent))
FIELDS(Rules::Heroes, RULE(startGold), RULE(goldPerSecond), RULE(experiencePerSecond), RULE(nextLevel),
       RULE(maxLevel), RULE(enhanceLevel), RULE(attackSpeedPerLevel), RULE(deadSeconds),
       RULE(deadLongerFromMinute))
FIELDS(Rules::Rewards, RULE(killGold), RULE(assistGold), RULE(assistSeconds), RULE(killExperience),
       RULE(nearMm), RULE(nearGoldPercent), RULE(sharedExperiencePercent))
FIELDS(Rules::Gifts, RULE(redlegsSpeedPercent), RULE(redlegsSlowPercent), RULE(redlegsSlowSeconds),
       RULE(redlegsSeconds), RULE(barnacleDamagePercent), RULE(barnacleSeconds), RULE(anchorWaves))
FIELDS(Rules::Soldiers, RULE(wave), RULE(barrow), RULE(firstWaveSecond), RULE(waveSeconds),
       RULE(barrowEveryWave), RULE(barrowsAlwaysFromMinute), RULE(growTwiceFromMinute), RULE(attackMm),
       RULE(ramPercent))
FIELDS(Rules::Creatures, RULE(leashMm), RULE(angrySeconds), RULE(healAfterSeconds), RULE(healPercent))
FIELDS(Rules::Buildings, RULE(oneLaneLifePercent), RULE(duelLifePercent), RULE(nextBlowPercent),
       RULE(strongerBlows), RULE(defendSeconds), RULE(baseHealPerSecond), RULE(baseHealAfterSeconds),
       RULE(kettleHealPercent), RULE(kettleBurnPercent))
FIELDS(Rules::Fighting, RULE(criticalHitPercent), RULE(outOfCombatSeconds), RULE(blowsInRowSeconds),
       RULE(maxWeakPercent), RULE(minSpeedPercent), RULE(maxCooldownPercent), RULE(duelDamagePercent),
       RULE(duelDamageFromMinute))
FIELDS(Rules::Skills, RULE(fireCooldownPercent), RULE(alliesMm), RULE(bounceMm), RULE(absorbMm),
       RULE(edgeSeconds), RULE(helperLifePerLevel), RULE(helperAttackPerLevel))
FIELDS(Rules::Tide, RULE(minute), RULE(warnMinutes), RULE(towersPerMille), RULE(basesAfterMinutes),
       RULE(basesPerMille))
FIELDS(Rules, RULE(heroes), RULE(rewards), RULE(gifts), RULE(soldiers), RULE(creatures), RULE(buildings),
       RULE(fighting), RULE(skills), RULE(tide))
FIELDS(Names, FIELD(en), FIELD(zh))
FIELDS(Content, FIELD(rules), FIELD(heroes), FIELD(items), FIELD(units), FIELD(talents), FIELD(runeSkills),
       FIELD(names))

namespace {
// Goes through the rows in order, so if two have the same id, the first one wins. Works for any
// row type with a member `id`.
template <class Row> const Row* Find(const std::vector<Row>& rows, int id) {
    const auto row = std::ranges::find(rows, id, &Row::id);
    // Points into the vector itself: the caller doesn't own the row, and the pointer is no longer
    // valid once the vector grows or is destroyed.
    return row == rows.end() ? nullptr : &*row;
}
}   // namespace

// Nothing is caught here, so a caller gets either a complete Content or the exception.
Content Content::Read(std::string_view json) {
    Content content;
    // Has to come first, as both loops below build on the rows that it fills.
    ReadJson(content, json, "world.json");
    // A talent has a single level, so the lists by level get one entry each, and the empty
    // levelIds make IdAt return the talent's own id. unlockLevel isn't carried over; whoever needs
    // it must look in `talents`. A new member of Talent that matters for casting has to be copied
    // here too.
    for (const Talent& talent : content.talents)
        content.talentSkills_.push_back({.id = talent.id,
                                         .aim = talent.aim,
                                         .damageType = talent.damageType,
                                         .rangeMm = talent.rangeMm,
                                         .castMs = talent.castMs,
                                         .creaturesOnly = talent.creaturesOnly,
                                         .cost = {0},
                                         .cooldownMs = {talent.cooldownMs},
                                         .effects = talent.effects});
    // Item 1101 gets skill 11010, and ItemOfSkill leads back to 1101. IsItemSkill accepts only ids
    // below 100000, so item ids must stay below 10000: 9999 gives 99990, but 10000 would give
    // 100000. Unlike for talents, `cost` stays empty here.
    for (Item& item : content.items)
        item.skill = {.id = SkillOfItem(item.id),
                      .aim = item.aim,
                      .rangeMm = item.rangeMm,
                      .cooldownMs = {item.cooldownMs},
                      .effects = item.effects};
    // The derived skills hold copies of the effects, so a later change to a talent's or an item's
    // own effects wouldn't reach them.
    return content;
}

const Hero* Content::FindHero(int id) const { return Find(heroes, id); }
const Item* Content::FindItem(int id) const { return Find(items, id); }
const UnitRow* Content::FindUnit(int id) const { return Find(units, id); }

// The type of the argument picks the overload: FindUnit('7') looks for the mark 7, FindUnit(7) for
// the id.
const UnitRow* Content::FindUnit(char letter) const {
    // Compares the whole mark with this one character, so a row with an empty or a longer mark is
    // never found.
    const auto row = std::ranges::find(units, std::string_view(&letter, 1), &UnitRow::letter);
    return row == units.end() ? nullptr : &*row;
}

// Searches the derived skills instead of `talents`, so it finds nothing in a Content that wasn't
// made by Read.
const Skill* Content::FindTalent(int id) const { return Find(talentSkills_, id); }
const RuneNumbers* Content::FindRuneSkill(int id) const { return Find(runeSkills, id); }
}   // namespace Combat
