#pragma once
#include "base/fields.h"
#include "battleserver/kinds.h"
#include "protocol/messages/battle_kinds.h"
#include <algorithm>
#include <string_view>

// The data of battles: heroes, skills, items, soldiers and towers, as read from
// assets/configs/Battle/world.json. Lengths (Mm) are in millimeters, times in milliseconds or in frames of 50
// milliseconds.
namespace Combat {

// An effect. Its strength at level n, counted from 0, is base + perLevel * n, plus percentages of the
// caster's attributes.
struct Effect {
    EffectKind kind{};
    Whom to{};
    int base = 0, perLevel = 0, attackPercent = 0, magicPercent = 0, ownLifePercent = 0;
    int ms = 0, percent = 0, mm = 0, count = 0;
    int unit = 0;               // the unit to summon
    When when{};                // for items
    int belowLifePercent = 0;   // only while the unit has less than this percentage of its life
    HAS_FIELDS;
};

struct Skill {
    int id = 0;   // at level 1
    int slot = 0;
    bool isSecond = false;   // of its slot: the hero's form decides which of both can be cast
    ESkillOperationType aim{};
    ESkillShowType shape{};
    SkillDamageType damageType{};
    int levels = 1, rangeMm = 0, sizeMm = 0, angle = 0;
    int castMs = 0, delayMs = 0, channelMs = 0, charges = 0, chargeMs = 0, blows = 0;
    SkillForm form{};
    bool creaturesOnly = false;                                    // can't be cast on heroes
    std::vector<int> cost, cooldownMs, levelIds, needsHeroLevel;   // by level
    std::vector<Effect> effects;
    HAS_FIELDS;

    bool Has(EffectKind kind) const { return std::ranges::count(effects, kind, &Effect::kind) > 0; }

    bool MovesCaster() const {
        return Has(EffectKind::dash) || Has(EffectKind::blink) || Has(EffectKind::leap);
    }

    // Takes long to begin, like the way home. Until then, the next order or a hit can end it.
    bool IsSlow() const { return castMs > 1000; }

    // Frees its caster from stuns and the like, and so can be cast during them.
    bool FreesCaster() const { return !effects.empty() && effects[0].kind == EffectKind::purify; }
    int IdAt(int level) const { return levelIds.empty() ? id : levelIds[level - 1]; }
};

// The effects of an item have an id like a skill: the item's, followed by a 0.
constexpr int SkillOfItem(int item) { return item * 10; }
constexpr int ItemOfSkill(int skill) { return skill / 10; }
constexpr bool IsItemSkill(int skill) { return skill && skill < 100'000; }

struct Hero {
    struct Values {   // at level 1, and the growth over 10 levels
        int life = 0, lifePerTenLevels = 0, mana = 0, manaPerTenLevels = 0, attack = 0,
            attackPerTenLevels = 0, magic = 0, magicPerTenLevels = 0, armour = 0, armourPerTenLevels = 0,
            magicResistance = 0, magicResistancePerTenLevels = 0;
        int blowFrames = 20, rangeMm = 0, speedMmPerFrame = 0, sightMm = 0, radiusMm = 0;
        int lifePerFiveSeconds = 0, manaPerFiveSeconds = 0, regenerationPerTenLevels = 0;
        HAS_FIELDS;
    };

    int id = 0;
    std::string role;
    Values values;
    std::vector<int> build, talents;   // items and talents that suit the hero
    std::vector<int> lanes;            // the hero's usual lanes; see Battle::AssignLanes
    // Percentages of the hero's life, attack and magic in duels, and in battles of ten on one lane.
    int duelStrengthPercent = 100, oneLaneStrengthPercent = 100;
    std::vector<Skill> skills;
    std::vector<Effect> passive;
    HAS_FIELDS;
};

struct Item {
    struct Values {   // from attackSpeed to cooldownReduction in percent; speed in centimeters per second
        int life = 0, mana = 0, attack = 0, magic = 0, armour = 0, magicResistance = 0, attackSpeed = 0,
            criticalHits = 0, armourPenetration = 0, magicPenetration = 0, lifeSteal = 0,
            cooldownReduction = 0, speed = 0;
        HAS_FIELDS;
    };

    int id = 0, page = 0, level = 0, price = 0, maxStack = 1;
    Values values;
    std::vector<int> madeOf;   // items
    // Effects beyond the values, their range and their cooldown.
    std::vector<Effect> effects;
    ESkillOperationType aim = ESOP_INST;
    int rangeMm = 0, cooldownMs = 0;
    HAS_FIELDS;

    Skill skill;   // made from the fields above; see IsItemSkill
    bool HasTrigger(When when) const { return std::ranges::count(effects, when, &Effect::when) > 0; }
};

// Units that aren't heroes.
struct UnitRow {
    int id = 0;
    EACTORROLETYPE type{};
    int life = 1, lifePerMinute = 0, attack = 0, attackPerMinute = 0, armour = 0, magicResistance = 0;
    int rangeMm = 0, speedMmPerFrame = 0, blowFrames = 0, sightMm = 0, radiusMm = 0, gold = 0, experience = 0;
    // For wild creatures: when they first appear, how long after their death they return, and how many there
    // are.
    int appearsAtSecond = 0, returnsAfterSeconds = 0, count = 1;
    int item = 0;         // for lamps: the item that makes its wearer place this one
    std::string letter;   // its mark on the maps
    HAS_FIELDS;
};

// A talent: each player chooses one; those without unlockLevel belong to everybody.
struct Talent {
    int id = 0, unlockLevel = 0, cooldownMs = 0, castMs = 0, rangeMm = 0;
    bool creaturesOnly = false;
    ESkillOperationType aim{};
    SkillDamageType damageType{};
    std::vector<Effect> effects;
    HAS_FIELDS;
};

// The numbers of a skill that rune pages bring. What they mean is in rune_skills.cpp.
struct RuneNumbers {
    int id = 0;                   // a RuneSkillId
    int base = 0, perLevel = 0;   // `perLevel` is added for each level of the hero, the first one included
    int percent = 0, ms = 0, count = 0, cooldownMs = 0;
    int belowLifePercent = 0;   // only while the hero has less than this percentage of its life
    HAS_FIELDS;
};

// The numbers of content/rules.json, in the same groups. content/README.md explains each.
struct Rules {
    struct Heroes {
        int startGold = 0, goldPerSecond = 0, experiencePerSecond = 0;
        std::vector<int> nextLevel;   // from level 1, and the increase per level
        int maxLevel = 0, enhanceLevel = 0, attackSpeedPerLevel = 0;
        std::vector<int> deadSeconds;   // at level 0, and the increase per level and per later minute
        int deadLongerFromMinute = 0;
        HAS_FIELDS;
    };

    struct Rewards {
        int killGold = 0, assistGold = 0, assistSeconds = 0;
        std::vector<int> killExperience;   // at level 0, and the increase per level
        int nearMm = 0, nearGoldPercent = 0, sharedExperiencePercent = 0;
        HAS_FIELDS;
    };

    struct Gifts {   // of wild creatures
        int redlegsSpeedPercent = 0, redlegsSlowPercent = 0, redlegsSlowSeconds = 0, redlegsSeconds = 0;
        int barnacleDamagePercent = 0, barnacleSeconds = 0;
        int anchorWaves = 0;
        HAS_FIELDS;
    };

    struct Soldiers {
        std::vector<int> wave;   // on each lane, one after the other; some waves end with a barrow
        int barrow = 0, firstWaveSecond = 0, waveSeconds = 0, barrowEveryWave = 0,
            barrowsAlwaysFromMinute = 0;
        int growTwiceFromMinute = 0, attackMm = 0, ramPercent = 0;
        HAS_FIELDS;
    };

    struct Creatures {
        int leashMm = 0, angrySeconds = 0, healAfterSeconds = 0, healPercent = 0;
        HAS_FIELDS;
    };

    struct Buildings {
        int oneLaneLifePercent = 0, duelLifePercent = 0;
        int nextBlowPercent = 0, strongerBlows = 0, defendSeconds = 0;
        int baseHealPerSecond = 0, baseHealAfterSeconds = 0;
        int kettleHealPercent = 0, kettleBurnPercent = 0;
        HAS_FIELDS;
    };

    struct Fighting {
        int criticalHitPercent = 0, outOfCombatSeconds = 0, blowsInRowSeconds = 0;
        int maxWeakPercent = 0, minSpeedPercent = 0, maxCooldownPercent = 0;
        int duelDamagePercent = 0, duelDamageFromMinute = 0;
        HAS_FIELDS;
    };

    struct Skills {
        int fireCooldownPercent = 0;
        int alliesMm = 0, bounceMm = 0, absorbMm = 0, edgeSeconds = 0;
        int helperLifePerLevel = 0, helperAttackPerLevel = 0;
        HAS_FIELDS;
    };

    struct Tide {
        int minute = 0, warnMinutes = 0, towersPerMille = 0, basesAfterMinutes = 0, basesPerMille = 0;
        HAS_FIELDS;
    };

    Heroes heroes;
    Rewards rewards;
    Gifts gifts;
    Soldiers soldiers;
    Creatures creatures;
    Buildings buildings;
    Fighting fighting;
    Skills skills;
    Tide tide;
    HAS_FIELDS;
};

struct Names {   // for computer players, by language
    std::vector<std::string> en, zh;
    HAS_FIELDS;
};

struct Content {
    Rules rules;
    std::vector<Hero> heroes;
    std::vector<Item> items;
    std::vector<UnitRow> units;
    std::vector<Talent> talents;
    std::vector<RuneNumbers> runeSkills;
    Names names;
    HAS_FIELDS;

    // Throws JsonError.
    static Content Read(std::string_view json);

    // Null if there is no such row.
    const Hero* FindHero(int id) const;
    const Item* FindItem(int id) const;
    const UnitRow* FindUnit(int id) const;
    const UnitRow* FindUnit(char letter) const;   // by its mark on a map
    const Skill* FindTalent(int id) const;        // as a skill with one level
    const RuneNumbers* FindRuneSkill(int id) const;

private:
    std::vector<Skill> talentSkills_;
};
}   // namespace Combat
