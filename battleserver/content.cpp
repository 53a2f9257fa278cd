#include "battleserver/content.h"
#include "base/fields_json.h"
#include <algorithm>

// No rule may be missing: it would be 0, and battles would go on with that.
#define RULE(member) Required(FIELD(member))

namespace Combat {
FIELDS(Effect, FIELD(kind), FIELD(to), FIELD(base), FIELD(step), FIELD(attack), FIELD(magic), FIELD(ownLife),
       FIELD(ms), FIELD(percent), FIELD(mm), FIELD(count), FIELD(unit), FIELD(when), FIELD(below))
FIELDS(Skill, FIELD(id), FIELD(slot), FIELD(section), FIELD(operation), FIELD(show), FIELD(damageType),
       FIELD(levels), FIELD(rangeMm), FIELD(sizeMm), FIELD(angle), FIELD(castMs), FIELD(delayMs),
       FIELD(channelMs), FIELD(charges), FIELD(chargeMs), FIELD(blows), FIELD(form), FIELD(cost),
       FIELD(cooldownMs), FIELD(levelIds), FIELD(needsHeroLevel), FIELD(effects))
FIELDS(Hero::Values, FIELD(life), FIELD(lifeGrow), FIELD(mana), FIELD(manaGrow), FIELD(attack),
       FIELD(attackGrow), FIELD(magic), FIELD(magicGrow), FIELD(armour), FIELD(armourGrow), FIELD(resist),
       FIELD(resistGrow), FIELD(blowFrames), FIELD(rangeMm), FIELD(speedMmFrame), FIELD(sightMm),
       FIELD(radiusMm), FIELD(lifeRegen), FIELD(manaRegen), FIELD(regenGrow))
FIELDS(Hero, FIELD(id), FIELD(role), FIELD(values), FIELD(build), FIELD(talents), FIELD(lanes), FIELD(duel),
       FIELD(oneLane), FIELD(skills), FIELD(passive))
FIELDS(Item::Values, FIELD(life), FIELD(mana), FIELD(attack), FIELD(magic), FIELD(armour), FIELD(resist),
       FIELD(haste), FIELD(crit), FIELD(pierce), FIELD(magicPierce), FIELD(drain), FIELD(cooldown),
       FIELD(speed))
FIELDS(Item, FIELD(id), FIELD(type), FIELD(level), FIELD(price), FIELD(maxStack), FIELD(values),
       FIELD(children), FIELD(effects), FIELD(operation), FIELD(rangeMm), FIELD(cooldownMs))
FIELDS(UnitRow, FIELD(id), FIELD(roleType), FIELD(life), FIELD(lifeMinute), FIELD(attack),
       FIELD(attackMinute), FIELD(armour), FIELD(resist), FIELD(rangeMm), FIELD(speedMmFrame),
       FIELD(blowFrames), FIELD(sightMm), FIELD(radiusMm), FIELD(gold), FIELD(experience), FIELD(bornSecond),
       FIELD(againSeconds), FIELD(count), FIELD(item), FIELD(letter))
FIELDS(Talent, FIELD(id), FIELD(unlockLevel), FIELD(cooldownMs), FIELD(castMs), FIELD(operation),
       FIELD(rangeMm), FIELD(creaturesOnly), FIELD(damageType), FIELD(effects))
FIELDS(RuneNumbers, FIELD(id), FIELD(base), FIELD(step), FIELD(percent), FIELD(ms), FIELD(count),
       FIELD(cooldownMs), FIELD(below))
FIELDS(Rules::Heroes, RULE(startGold), RULE(goldSecond), RULE(experienceSecond), RULE(nextLevel),
       RULE(maxLevel), RULE(enhanceLevel), RULE(hasteLevel), RULE(deadSeconds), RULE(deadLongerFromMinute))
FIELDS(Rules::Rewards, RULE(killGold), RULE(assistGold), RULE(assistSeconds), RULE(killExperience),
       RULE(nearMm), RULE(nearGoldPercent), RULE(sharedExperiencePercent))
FIELDS(Rules::Gifts, RULE(redlegsPercent), RULE(redlegsSlowPercent), RULE(redlegsSlowSeconds),
       RULE(redlegsSeconds), RULE(barnaclePercent), RULE(barnacleSeconds), RULE(anchorWaves))
FIELDS(Rules::Soldiers, RULE(wave), RULE(barrow), RULE(firstWaveSecond), RULE(waveSeconds),
       RULE(barrowEveryWave), RULE(barrowsAlwaysFromMinute), RULE(growTwiceFromMinute), RULE(attackMm),
       RULE(ramPercent))
FIELDS(Rules::Creatures, RULE(leashMm), RULE(angrySeconds), RULE(healAfterSeconds), RULE(healPercent))
FIELDS(Rules::Buildings, RULE(oneLanePercent), RULE(duelPercent), RULE(nextBlowPercent), RULE(strongerBlows),
       RULE(defendSeconds), RULE(baseHeal), RULE(baseHealAfterSeconds), RULE(kettleHealPercent),
       RULE(kettleBurnPercent))
FIELDS(Rules::Fighting, RULE(critPercent), RULE(outOfCombatSeconds), RULE(blowsInRowSeconds),
       RULE(maxWeakPercent), RULE(minSpeedPercent), RULE(maxCooldownPercent), RULE(duelDamagePercent),
       RULE(duelDamageFromMinute))
FIELDS(Rules::Skills, RULE(fireCooldownPercent), RULE(alliesMm), RULE(bounceMm), RULE(absorbMm),
       RULE(edgeSeconds), RULE(helperLife), RULE(helperAttack))
FIELDS(Rules::Tide, RULE(minute), RULE(warnMinutes), RULE(towersPerMille), RULE(basesAfterMinutes),
       RULE(basesPerMille))
FIELDS(Rules, RULE(heroes), RULE(rewards), RULE(gifts), RULE(soldiers), RULE(creatures), RULE(buildings),
       RULE(fighting), RULE(skills), RULE(tide))
FIELDS(Names, FIELD(en), FIELD(zh))
FIELDS(Content, FIELD(rules), FIELD(heroes), FIELD(items), FIELD(units), FIELD(talents), FIELD(runeSkills),
       FIELD(names))

namespace {
template <class Row> const Row* Find(const std::vector<Row>& rows, int id) {
    const auto row = std::ranges::find(rows, id, &Row::id);
    return row == rows.end() ? nullptr : &*row;
}
}   // namespace

Content Content::Read(std::string_view json) {
    Content content;
    ReadJson(content, json, "world.json");
    for (const Talent& talent : content.talents)
        content.talentSkills_.push_back({.id = talent.id,
                                         .operation = talent.operation,
                                         .damageType = talent.damageType,
                                         .rangeMm = talent.rangeMm,
                                         .castMs = talent.castMs,
                                         .creaturesOnly = talent.creaturesOnly,
                                         .cost = {0},
                                         .cooldownMs = {talent.cooldownMs},
                                         .effects = talent.effects});
    for (Item& item : content.items)
        item.skill = {.id = SkillOfItem(item.id),
                      .operation = item.operation,
                      .rangeMm = item.rangeMm,
                      .cooldownMs = {item.cooldownMs},
                      .effects = item.effects};
    return content;
}

const Hero* Content::FindHero(int id) const { return Find(heroes, id); }
const Item* Content::FindItem(int id) const { return Find(items, id); }
const UnitRow* Content::FindUnit(int id) const { return Find(units, id); }

const UnitRow* Content::FindUnit(char letter) const {
    const auto row = std::ranges::find(units, std::string_view(&letter, 1), &UnitRow::letter);
    return row == units.end() ? nullptr : &*row;
}

const Skill* Content::FindTalent(int id) const { return Find(talentSkills_, id); }
const RuneNumbers* Content::FindRuneSkill(int id) const { return Find(runeSkills, id); }
}   // namespace Combat
