#pragma once
#include "base/game_time.h"
#include "battleserver/content.h"
#include "battleserver/hero_orders.h"
#include "native/battle/mover.h"
#include "protocol/messages/rune_types.h"
#include <array>
#include <cmath>
#include <map>
#include <memory>

// What a battle knows about each unit: heroes, soldiers, towers, creatures and all others.
namespace Combat {
constexpr int second = 1000 / VirtualTime::ONE_FRAME_TIME, minute = 60 * second;   // frames
constexpr int forever = 1'000'000'000;   // ms: longer than any battle

constexpr int FramesOf(int ms) {
    return (ms + VirtualTime::ONE_FRAME_TIME - 1) / VirtualTime::ONE_FRAME_TIME;
}

constexpr std::uint32_t MsOf(int frames) {
    return std::uint32_t(std::max(frames, 0)) * VirtualTime::ONE_FRAME_TIME;
}

// A unit's attributes, with what its level and items add.
struct Attributes {
    int maxLife = 1, maxMana = 0, attack = 0, magic = 0, armour = 0, magicResistance = 0;
    // In percent.
    int attackSpeed = 0, criticalHits = 0, armourPenetration = 0, magicPenetration = 0, lifeSteal = 0,
        cooldownReduction = 0;
    int speed = 0, range = 0, sight = 0, radius = 0;   // mm; speed: mm per frame
    int blowFrames = 0;                                // frames from one blow to the next
    int lifePerFiveSeconds = 0, manaPerFiveSeconds = 0;
};

// A temporary state of a unit.
struct State {
    EffectKind kind{};
    int value = 0;
    int until = 0;   // frame
    Id from = 0;
    int skill = 0;   // the one that caused it
    Id id = 0;       // its own id
    int absorbedDamage = 0;
    int blowsLeft = 0;   // for edge
    int since = 0;       // frame
};

// Effects that a unit can be freed of, and be immune to for a while.
constexpr EffectKind harmful[] = {EffectKind::stun,  EffectKind::slow, EffectKind::root, EffectKind::silence,
                                  EffectKind::taunt, EffectKind::burn, EffectKind::weak, EffectKind::reveal};

struct SkillSlot {
    const Skill* skill = nullptr;
    int level = 0;   // 0: not learned yet
    int readyFrame = 0, cooldownFrames = 0;
    int charges = 0, nextChargeFrame = 0, chargeFrames = 0;
    Id chargesStateId = 0;   // clients see the charges as a state with this id

    int CurrentId() const { return skill->IdAt(std::max(level, 1)); }
};

struct BagItem {
    Id id = 0;
    const Item* item = nullptr;   // null: the place is free
    int amount = 0;
    bool carriedByPet = false;
};

// A purchase or sale that the player can undo at the shop.
struct Purchase {
    int price = 0;   // negative: a sale
    std::array<BagItem, 6> bagBefore;
    int life = 0, mana = 0;   // gained by the purchase
};

// A blow or a skill, from its start until the unit can do something else.
struct Action {
    const Skill* skill = nullptr;   // null: a blow
    int skillId = 0, level = 0;     // level counts from 0, as for effects
    When when{};                    // for items: only effects with this trigger
    int cost = 0;                   // in mana
    Id target = 0;
    Point place;
    Face face = 0;
    int hitFrame = 0, endFrame = 0;
    bool hit = false;
    std::uint32_t random = 0;   // picks the animation of a blow

    bool IsRunning() const { return endFrame > 0; }
    bool IsSlow() const { return !hit && skill && skill->IsSlow(); }     // so it can still be ended
    bool Channels() const { return hit && skill && skill->channelMs; }   // the hero has to stand still for it
};

// A hero's statistics, from which the result is made.
struct HeroStatistics {
    int kills = 0, deaths = 0, assists = 0, streak = 0, longestStreak = 0, multiKill = 0,
        largestMultiKill = 0, lastKillFrame = -1000;
    int damage = 0, damageToHeroes = 0, damageTaken = 0, healed = 0;
    int towers = 0, buildings = 0, soldiers = 0, wild = 0, smallBosses = 0, bosses = 0;
};

// A hit that a hero took recently: decides, for instance, who has killed it.
struct Wound {
    Id by = 0;   // 0 if it was no unit's blow, as when the enemy's kettle burns the hero
    int skill = 0, amount = 0, frame = 0;
    SkillDamageType type{};
};

// The bonuses of a player's rune page, in hundredths of points or percent, and the ids of its skills.
struct Runes {
    int attack = 0, armourPenetration = 0, attackSpeed = 0, lifeSteal = 0, life = 0, lifeRegeneration = 0,
        armour = 0, magicResistance = 0, manaRegeneration = 0, magicPenetration = 0, magic = 0,
        cooldownReduction = 0, criticalHits = 0, speed = 0, mana = 0;
    std::vector<int> skills;
};

struct Courier {   // a player's pet
    PetStatus state = PetStatus::AtHome;
    int next = 0;   // frame at which it continues
    Id pet = 0;     // 0: none
};

struct RunePower : RuneNumbers {   // a rune skill that a hero has
    int readyFrame = 0;
};

struct HeroPart {
    Runes runes;
    std::vector<RunePower> powers;
    int blowsInRow = 0, lastBlowFrame = 0, burnsUntil = 0;   // for rune skills
    int blowsTaken = 0;
    Wound reducedSkill;   // the skill whose damage a rune skill is reducing
    int lampRole = 0;     // of the lamp that the hero places
    int experience = 0, gold = 0, goldEarned = 0, points = 1;
    std::vector<SkillSlot> skills;
    std::array<BagItem, 6> bag;
    std::map<int, int> itemReadyFrames;   // by skill id
    Courier courier;
    HeroStatistics statistics;
    std::vector<Wound> wounds;
    HeroOrders orders;                // of the player; if the computer plays, only the way home
    bool reportedSuspended = false;   // HeroOrders::IsSteeringSuspended, as last reported to clients
    bool isRiding = false;
    bool isInvulnerable = false;
    bool hasNoCooldowns = false;   // skills are free and always ready
    bool playedByComputer = false;
    int lane = 0;   // where the computer plays
    bool roamsWoods = false;
    bool isRetreating = false;
    int stepsAsideUntil = 0;   // frame
    int spendsFromFrame = 0;   // the computer may spend a player's gold and points from then on
    std::vector<Purchase> undoablePurchases;

    bool PetIsLoaded() const { return std::ranges::any_of(bag, &BagItem::carriedByPet); }

    SkillSlot* FindSkill(int id) {   // by the id at any level; null if the hero doesn't have it
        const auto slot = std::ranges::find_if(skills, [&](const SkillSlot& each) {
            return each.skill->id == id || std::ranges::count(each.skill->levelIds, id);
        });
        return slot == skills.end() ? nullptr : &*slot;
    }
};

namespace Kinds {
constexpr int heroes = EROLE_HEROS, soldiers = EROLE_SOLIDERS, towers = EROLE_TOWER, wild = EROLE_BEAST,
              pets = EROLE_PETS;
constexpr int buildings = towers | EROLE_HOME;
constexpr int bosses = EROLE_SMALL_BOSS | EROLE_BOSS;
constexpr int lamps = EROLE_EYE | EROLE_EYE_TRUE;
constexpr int untouchable = EROLE_BASE | EROLE_SHOP | EROLE_FXWALL;
}   // namespace Kinds

constexpr int neutral = 2;   // the camp of wild creatures

// From the base of a camp to that of the other one.
constexpr Face FaceOfCamp(int camp) { return camp == 0 ? 32768 : 0; }

struct Unit {
    Id id = 0, owner = 0;
    int role = 0, skin = 0, camp = 0;   // role: the id of its row
    EACTORROLETYPE kind{};
    int level = 1;                   // for heroes; for others, the minute of the battle
    const UnitRow* row = nullptr;    // null for heroes
    const Hero* heroRow = nullptr;   // null for all others, like `own`
    std::unique_ptr<HeroPart> own;

    MoverPlace mover;
    Attributes now;
    int life = 1, mana = 0;
    int reviveFrame = 0;   // 0: alive
    int expireFrame = 0;   // 0: never
    int lifetimeFrames = 0;
    std::vector<State> states;
    Action action;
    std::vector<Point> way;
    Id target = 0;
    int nextBlowFrame = 0, hurtAt = -1000, foughtAt = -1000;
    int blowsOnTarget = 0;       // a tower's, in a row on the same hero
    int lane = -1, corner = 0;   // for soldiers and towers
    Point home;                  // where it lives or revives
    Point pushStep;              // per frame
    int pushFrames = 0;
    int teleportFrame = 0;

    bool IsAlive() const { return !reviveFrame; }
    bool Is(int kinds) const { return int(kind) & kinds; }
    bool IsHero() const { return own != nullptr; }   // Kinds::heroes also has the practice dummy

    bool Has(EffectKind state) const {
        return std::ranges::find(states, state, &State::kind) != states.end();
    }

    int Total(EffectKind kind) const {   // of the values of such states
        int sum = 0;
        for (const State& state : states)
            if (state.kind == kind) sum += state.value;
        return sum;
    }

    // Whether the unit has less than this percentage of its life. 0 stands for any life.
    bool HasLifeBelow(int percent) const { return !percent || life * 100 < now.maxLife * percent; }

    bool CanBeHit() const {
        return IsAlive() && !Is(Kinds::untouchable | Kinds::pets) && !Has(EffectKind::sheltered);
    }

    int BlowId() const { return role * 1000 + 1; }   // clients know its plain blows by this skill id
    int Range() const { return now.range + Total(EffectKind::range); }
    // Towers strike farther than every hero, whatever its skills add.
    int RangeTo(const Unit& target) const { return target.Is(Kinds::buildings) ? now.range : Range(); }

    // Buildings at their edge. Clients calculate the same for their player (HeroSkillModel::Reaches).
    bool Reaches(const Unit& target, int range) const {
        const int body = target.Is(Kinds::buildings) ? target.now.radius : 0;
        return Distance(mover.at, target.mover.at) <= range + body;
    }
};

inline bool AreFoes(const Unit& unit, const Unit& other) { return unit.camp != other.camp; }

// Calls `act` with each living unit of these kinds that is at most `range` from the place. `units` are those
// of a battle, by id.
template <class Units, class Do> void ForEachNear(Units& units, Point place, int range, int kinds, Do act) {
    for (auto& [id, unit] : units) {
        const Point way = unit.mover.at - place;
        if (!unit.Is(kinds) || !unit.IsAlive() || std::abs(way.x) > range || std::abs(way.y) > range)
            continue;
        if (Length(way) <= range) act(unit);
    }
}
}   // namespace Combat
