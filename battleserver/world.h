#pragma once
#include "base/fields.h"
#include "battleserver/kinds.h"
#include <algorithm>
#include <string_view>

// What battles are about: heroes, skills, items, soldiers and towers, as assets/configs/Battle/world.json has
// them. Lengths are millimetres, Mm, and times milliseconds or frames of 50.
namespace Combat {

// An effect, whose strength at a level n, from 0, is base + step * n, and so many percent of the caster's
// numbers.
struct Effect {
    EffectKind kind{};
    Whom to{};
    int base = 0, step = 0, attack = 0, magic = 0, ownLife = 0;
    int ms = 0, percent = 0, mm = 0, count = 0;
    int unit = 0;    // which one it summons
    When when{};     // of items
    int below = 0;   // and only while he has less than so many percent of his life
    HAS_FIELDS;
};

struct Skill {
    int id = 0;                  // at level 1
    int slot = 0, section = 0;   // a slot may have several; which one can be cast, the hero's form tells
    Aim operation{};
    Shape show{};
    DamageType damageType{};
    int levels = 1, rangeMm = 0, sizeMm = 0, angle = 0;
    int castMs = 0, delayMs = 0, channelMs = 0, charges = 0, chargeMs = 0, blows = 0;
    std::string form;                                              // "ridden", "enhanced"
    bool creaturesOnly = false;                                    // not for heroes
    std::vector<int> cost, cooldownMs, levelIds, needsHeroLevel;   // by level
    std::vector<Effect> effects;
    HAS_FIELDS;

    // It frees who casts it of what holds him, and so can be cast while that lasts.
    bool Frees() const { return !effects.empty() && effects[0].kind == EffectKind::purify; }
    int IdAt(int level) const { return levelIds.empty() ? id : levelIds[std::size_t(level - 1)]; }
};
// What an item does has an id as skills have: the item's, and a 0.
constexpr bool IsOfItem(int skill) { return skill && skill < 100'000; }

struct Hero {
    struct Values {   // at level 1, and what comes with 10 levels
        int life = 0, lifeGrow = 0, mana = 0, manaGrow = 0, attack = 0, attackGrow = 0, magic = 0,
            magicGrow = 0, armour = 0, armourGrow = 0, resist = 0, resistGrow = 0;
        int blowFrames = 20, rangeMm = 0, speedMmFrame = 0, sightMm = 0, radiusMm = 0;
        int lifeRegen = 0, manaRegen = 0, regenGrow = 0;   // in 5 seconds
        HAS_FIELDS;
    };
    int id = 0;
    std::string role;
    Values values;
    std::vector<int> build, talents;   // items and common skills that suit him
    std::vector<int> lanes;            // where he is at home: see Battle::ShareLanes
    // Percent of his life, attack and magic in battles of two, and where ten fight in one lane.
    int duel = 100, oneLane = 100;
    std::vector<Skill> skills;
    std::vector<Effect> passive;
    HAS_FIELDS;
};

struct Item {
    struct Values {   // percent: haste, crit, pierce, drain, cooldown; centimetres a second: speed
        int life = 0, mana = 0, attack = 0, magic = 0, armour = 0, resist = 0, haste = 0, crit = 0,
            pierce = 0, magicPierce = 0, drain = 0, cooldown = 0, speed = 0;
        HAS_FIELDS;
    };
    int id = 0, type = 0, level = 0, price = 0, maxStack = 1;
    Values values;
    std::vector<int> children;   // it is made of them
    // What it does besides, how far away, and for how long it rests then.
    std::vector<Effect> effects;
    Aim operation = Aim::ESOP_INST;
    int rangeMm = 0, cooldownMs = 0;
    HAS_FIELDS;

    Skill skill;   // made of these: see IsOfItem
    bool Does(When when) const { return std::ranges::count(effects, when, &Effect::when) > 0; }
};

// Whatever fights and isn't a hero.
struct UnitRow {
    int id = 0;
    RoleType roleType{};
    int life = 1, lifeMinute = 0, attack = 0, attackMinute = 0, armour = 0, resist = 0;
    int rangeMm = 0, speedMmFrame = 0, blowFrames = 0, sightMm = 0, radiusMm = 0, gold = 0, experience = 0;
    // Wild creatures: when they first come, how long after their death again, and how many together.
    int bornSecond = 0, againSeconds = 0, count = 1;
    int item = 0;         // of lamps: who wears that item sets up this one
    std::string letter;   // where it stands on the maps
    HAS_FIELDS;
};

// A common skill: each player chooses one; those without unlockLevel everybody has.
struct Talent {
    int id = 0, unlockLevel = 0, cooldownMs = 0, castMs = 0, rangeMm = 0;
    bool creaturesOnly = false;
    Aim operation{};
    DamageType damageType{};
    std::vector<Effect> effects;
    HAS_FIELDS;
};

struct Rules {
    int startGold = 0, goldSecond = 0, experienceSecond = 0, killGold = 0, assistGold = 0;
    std::vector<int> killExperience, nextLevel;   // at level 0, and what each level adds
    std::vector<int> deadSeconds;   // at level 0, what each level adds, and each later minute of the battle
    int deadLongerFromMinute = 0;
    std::vector<int> wave;   // of each lane: soldiers, one after the other; some waves end with a barrow
    int barrow = 0;
    int waveSeconds = 30, firstWaveSecond = 10, barrowEveryWave = 3, barrowsAlwaysFromMinute = 0,
        soldiersGrowTwiceFromMinute = 0;
    int oneLaneBuildings = 100, duelBuildings = 100, lastHitShareNear = 0, sharedExperience = 0;   // percent
    int duelHarmMinute = 0;   // in battles of two, by how many percent all damage grows each minute
    // Who hasn't won by then: the sea comes back and takes the buildings, the bases some minutes later.
    // Everybody is warned before.
    int tideMinute = 0, tideWarnsMinutes = 0, tideTakesPerMille = 0, tideBaseAfter = 0,
        tideTakesBasePerMille = 0;
    HAS_FIELDS;
};

struct Names {   // of the computer's players, by language
    std::vector<std::string> en, zh;
    HAS_FIELDS;
};

struct World {
    Rules rules;
    std::vector<Hero> heroes;
    std::vector<Item> items;
    std::vector<UnitRow> units;
    std::vector<Talent> talents;
    Names names;
    HAS_FIELDS;

    // Throws JsonError.
    static World Read(std::string_view json);

    // None: there is no such row.
    const Hero* FindHero(int id) const;
    const Item* FindItem(int id) const;
    const UnitRow* FindUnit(int id) const;
    const UnitRow* FindUnit(char letter) const;   // on a map
    const Skill* FindCommon(int id) const;        // of the talents, as a skill of one level

private:
    std::vector<Skill> common_;
};
}   // namespace Combat
