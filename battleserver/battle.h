#pragma once
#include "battleserver/random.h"
#include "battleserver/world.h"
#include "native/battle/mover.h"
#include "native/battle/sight.h"
#include <array>
#include <map>
#include <memory>
#include <span>

// A whole battle, calculated in integers: the same players, random numbers and commands give the same battle
// on every machine. It runs in frames, 20 a second, and knows nothing about connections.
namespace Combat {
using Id = std::uint32_t;                          // a unit's id, as known to the client
constexpr int second = 20, minute = 60 * second;   // frames
constexpr int FramesOf(int ms) { return (ms + 49) / 50; }
constexpr std::uint32_t MsOf(int frames) { return std::uint32_t(std::max(frames, 0)) * 50; }
constexpr int forever = 1'000'000'000;   // ms: longer than any battle

// A unit's attributes, including its level and items.
struct Numbers {
    int life = 1, mana = 0, attack = 0, magic = 0, armour = 0, resist = 0;
    int haste = 0, crit = 0, pierce = 0, magicPierce = 0, drain = 0, cooldown = 0;   // percent
    int speed = 0, range = 0, sight = 0, radius = 0;   // mm; speed: mm per frame
    int period = 0;                                    // frames from one blow to the next
    int lifeRegen = 0, manaRegen = 0;                  // per 5 seconds
};

// A temporary state of a unit.
struct State {
    EffectKind kind{};
    int value = 0;
    int until = 0;   // frame
    Id from = 0;
    int skill = 0;      // id of the skill that caused it
    Id id = 0;          // its own id
    int gathered = 0;   // the damage absorbed so far, or the number of blows left
    int since = 0;
};
// Effects that a unit can be freed of, and be immune to for a while.
constexpr EffectKind harmful[] = {EffectKind::stun,  EffectKind::slow, EffectKind::root, EffectKind::silence,
                                  EffectKind::taunt, EffectKind::burn, EffectKind::weak, EffectKind::reveal};

struct SkillSlot {
    const Skill* skill = nullptr;
    int level = 0;                                      // 0: not learned yet
    int ready = 0;                                      // frame
    int charges = 0, nextCharge = 0, chargeTakes = 0;   // frames
    Id chargesId = 0;                                   // clients see the charges as a state with this id

    int CurrentId() const { return skill->IdAt(std::max(level, 1)); }
};
struct BagItem {
    Id id = 0;
    const Item* item = nullptr;   // null: the place is free
    int amount = 0;
    bool away = false;   // the player's pet is still carrying it
};
// A purchase or sale that the player can undo at the shop.
struct Purchase {
    int price = 0;   // negative: a sale
    std::array<BagItem, 6> before;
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
    int hits = 0, ends = 0;   // frames
    bool hit = false;
    std::uint32_t random = 0;   // picks the animation of a blow

    bool Runs() const { return ends > 0; }
    bool Channels() const { return hit && skill && skill->channelMs; }   // the hero has to stand still for it
};

struct Order {
    enum Kind { None, GoTo, Attack, Cast } kind = None;
    Point place;
    Id target = 0;
    int skill = 0;   // the id used by the client
    int given = 0;   // frame
};

// A hero's statistics, from which the result is made.
struct Record {
    int kills = 0, deaths = 0, assists = 0, serial = 0, longestSerial = 0, once = 0, mostOnce = 0,
        lastKill = -1000;
    int damage = 0, damageToHeroes = 0, taken = 0, healed = 0;
    int towers = 0, buildings = 0, soldiers = 0, wild = 0, smallBosses = 0, bosses = 0;
};
// A hit that a hero took recently, for the details of its death.
struct Wound {
    Id by = 0;
    int skill = 0, amount = 0, frame = 0;
    DamageType type{};
};

// The bonuses of a player's rune page, in hundredths of points or percent, and the ids of its skills.
struct Runes {
    int attack = 0, pierce = 0, haste = 0, drain = 0, life = 0, lifeRegen = 0, armour = 0, resist = 0,
        manaRegen = 0, magicPierce = 0, magic = 0, cooldown = 0, crit = 0, speed = 0, mana = 0;
    std::vector<int> skills;
};
enum class RuneSkill {   // the ids used by clients
    struckFlint = 705000,
    kindling = 705010,
    grassFire = 705020,
    closedShell = 705030,
    motherOfPearl = 705040,
    deepConch = 705050,
    drift = 705060,
    firmGround = 705070,
    flotsam = 705080,
    oldResin = 705090,
    caughtInAmber = 705100
};
struct Player {
    std::string uid, name;
    int hero = 0, skin = 0, talent = 0, pet = 0, camp = 0, level = 30;
    bool computer = false;
    bool away = false;   // connection lost: the computer plays until the player returns; nobody waits
    int petSpeed = 0;    // percent by which the pet is faster than others
    int lamp = 0;        // item that decides which lamp the player places; 0: the plain one
    int mastery = 0;     // for this hero, in points
    Runes runes;
};
struct Courier {   // a player's pet
    enum State { AtHome, Transport, Arrive, Wait, Cancel } state = AtHome;
    int next = 0;   // frame at which it continues
    Id pet = 0;     // 0: none
};
struct RunePower {
    int skill = 0, ready = 0;   // a RuneSkill; frame
};
struct Chase {   // how far the hero chases a target on its own: up to `far` from `from`
    Point from;
    int far = 0, wished = -1000;   // wished: when the player last asked for it
};
struct HeroPart {
    Runes runes;
    std::vector<RunePower> powers;                 // from rune skills
    int blows = 0, lastBlow = 0, burnsUntil = 0;   // for rune skills: blows in a row, frames
    Wound weaker;                                  // the skill whose damage a rune skill is reducing
    int lamp = 0;                                  // role of the lamp that the hero places
    int experience = 0, gold = 0, earned = 0, points = 1;
    std::vector<SkillSlot> skills;
    std::array<BagItem, 6> bag;
    std::map<int, int> rests;   // cooldowns of items, by skill id: frame at which they end
    Courier courier;
    Record record;
    std::vector<Wound> wounds;
    bool steered = false;   // by the player, towards `steer`; the hero walks there as soon as it can
    Face steer = 0;
    bool sent = false;   // IsSent, as last reported to clients
    Chase chase;
    bool rides = false;
    bool god = false, tireless = false;   // takes no damage; skills are free and always ready
    bool computer = false;                // the computer plays this hero
    int lane = 0;                         // the lane where the computer plays
    bool roams = false;                   // also plays in the woods
    bool goesHome = false;                // the computer is retreating
    int spendsFrom = 0;   // frame from which the computer may spend a player's gold and points
    std::vector<Purchase> undo;
};

struct Unit {
    Id id = 0, owner = 0;
    int role = 0, skin = 0, camp = 0;   // camp 2: neutral
    RoleType kind{};
    int level = 1;   // for heroes; for others, the minute of the battle
    const UnitRow* row = nullptr;
    const Hero* hero = nullptr;
    std::unique_ptr<HeroPart> own;   // only for heroes

    MoverPlace mover;
    Numbers now;
    int life = 1, mana = 0;
    int returns = 0;   // frame at which a dead unit revives; 0: alive
    int until = 0;     // frame at which it disappears; 0: never
    int lasts = 0;     // its whole lifetime in frames
    std::vector<State> states;
    Action action;
    Order order;
    std::vector<Point> way;
    Id target = 0;
    int nextBlow = 0, hurtAt = -1000, foughtAt = -1000;
    int heat = 0;                // a tower's blows on the same hero; for others, the blows they took
    int lane = -1, corner = 0;   // for soldiers and towers
    Point home;                  // where it lives or revives
    Point pushed;                // per frame
    int pushes = 0;              // frames
    int putAt = 0;               // frame

    bool IsAlive() const { return !returns; }
    bool Is(int kinds) const { return int(kind) & kinds; }
};

namespace Kinds {
constexpr int heroes = int(RoleType::EROLE_HERO) | int(RoleType::EROLE_WOOD_HERO);
constexpr int soldiers = int(RoleType::EROLE_SOLIDER) | int(RoleType::EROLE_SUMMON_MONSTER);
constexpr int towers = int(RoleType::EROLE_TOWER_OUTTER) | int(RoleType::EROLE_TOWER_MIDDLE) |
                       int(RoleType::EROLE_TOWER_HOME) | int(RoleType::EROLE_TOWER_HEIGHT);
constexpr int buildings = towers | int(RoleType::EROLE_HOME);
constexpr int wild = int(RoleType::EROLE_MONSTER) | int(RoleType::EROLE_MONSTER_LEADER) |
                     int(RoleType::EROLE_SMALL_BOSS) | int(RoleType::EROLE_BOSS);
constexpr int bosses = int(RoleType::EROLE_SMALL_BOSS) | int(RoleType::EROLE_BOSS);
constexpr int lamps = int(RoleType::EROLE_EYE) | int(RoleType::EROLE_EYE_TRUE);
constexpr int pets = int(RoleType::EROLE_GROUNDPET) | int(RoleType::EROLE_FLYPET);
constexpr int untouchable =
    int(RoleType::EROLE_BASE) | int(RoleType::EROLE_SHOP) | int(RoleType::EROLE_FXWALL);
}   // namespace Kinds

// Favors for developers and for training; see Setup::favours.
enum class Favour {
    Money,
    UpLevel,
    Life,
    Mana,
    God,
    NoCooldown,
    ClearCooldown,
    Win,
    Lose,
    FirstLevel,
    Boon,   // 1: the boon of the leader of wild creatures, 2: that of the boss
    NoBoon,
    HoldWaves,     // 1: no more soldiers come, 0: they do
    ClearWaves,    // removes all soldiers on the map
    RefreshWild,   // 2: ordinary creatures, 3: the small boss, 4: the big boss
    Travel         // to any place
};

// A command from a player, or from the computer in their place.
struct Command {
    enum Kind {
        Steer,
        Hold,
        GoTo,
        Attack,
        Cast,
        Learn,
        Enhance,
        Buy,
        Sell,
        Use,
        Undo,
        Favour,
        Lead   // `id` 1: the player has left, and the computer plays until they return; 0: they are back
    } kind = Hold;
    Id unit = 0;
    Face face = 0;
    Point place;   // for a direction: any point that way
    Id target = 0;
    int id = 0;    // the skill's id, the item type, or the Favour
    Id item = 0;   // the item in the bag, or the amount of the favor
};

// A place where wild creatures live.
struct Den {
    const UnitRow* row;
    Point place;
    int next;   // frame at which they appear; 0: already there
};

// Receives what happens in a battle. Override what you need.
struct Audience {
    enum Stage { Begins = 100, Casts = 150, Recovers = 250, Fails = 300, Ends = 400 };
    enum Change { Removed = 1, Added, Renewed };
    // How a kill is announced.
    enum Killed { Plain, FirstBlood, ShutDown, Ace, Serial, AtOnce, SmallBoss, Boss, Building };
    virtual ~Audience() = default;
    virtual void OnAppear(const Unit&) {}
    virtual void OnDisappear(const Unit&) {}
    virtual void OnLooksChange(const Unit&) {}   // its visibility or its range of sight has changed
    virtual void OnStage(const Unit&, const Action&, Stage) {}
    // What a target lost, or gained if the amount is negative. `type` is one from SkillDamageArgs.
    virtual void OnHarm(Id, int /*skill*/, const Unit& /*target*/, int /*amount*/, int /*type*/,
                        int /*effect*/) {}
    virtual void OnState(const Unit&, const State&, Change) {}
    virtual void OnDeath(const Unit&, int /*frames until it revives*/) {}
    virtual void OnRevive(const Unit&) {}
    virtual void OnSkill(const Unit&, const SkillSlot&, int /*previous id; 0: new*/) {}
    virtual void OnSkillRemoved(const Unit&, const SkillSlot&) {}
    virtual void OnEnhanced(const Unit&, const SkillSlot& /*now*/, const SkillSlot& /*before*/) {}
    virtual void OnCooldown(const Unit&, int /*skill*/, int /*frames*/) {}
    virtual void OnCharges(const Unit&, const SkillSlot&) {}
    virtual void OnResisted(const Unit&, Id /*the unit it came from*/) {}
    virtual void OnGold(const Unit&, int /*amount*/, const Unit& /*the fallen unit*/) {}
    virtual void OnKill(Killed, int /*count, for Serial and AtOnce*/, Id /*killer*/, Id /*victim*/,
                        const std::vector<Id>& /*helpers*/) {}
    virtual void OnItem(const Unit&, const BagItem&, int /*previous amount*/) {}
    virtual void OnUsed(const Unit&, const BagItem&) {}
    virtual void OnPath(const Unit&) {}   // the path on which the unit is led
    virtual void OnDen(const Den&) {}     // its creatures have appeared or are dead
};

struct Setup {
    std::vector<Player> players;
    std::uint64_t random = 1;
    bool favours = false;      // players may use them
    bool woodenHero = false;   // a practice dummy stands near the first player's home
    bool quick = false;        // skills are free and soon ready again
};

class Battle {
public:
    Battle(const World& world, const WalkMap& map, const Setup& setup, Audience& audience);
    Battle(const Battle&) = delete;

    void Step(std::span<const Command> commands);   // runs one frame

    int Frame() const { return frame_; }
    int Winner() const { return winner_; }   // the camp; -1: still undecided
    void GiveUp(int camp) { winner_ = 1 - camp; }
    const std::map<Id, Unit>& Units() const { return units_; }
    void PlayAutomatically();   // from now on the computer plays all heroes, and they meet in the middle
    const std::vector<Den>& Dens() const { return dens_; }
    const Unit* Find(Id id) const;
    const WalkMap& Map() const { return map_; }
    // Units that started, turned, stopped or were moved in the last step.
    const std::vector<MoverPlace>& Moved() const { return moved_; }
    std::uint64_t Digest() const;

    // The hero of a player, who is given by index from 0.
    Id HeroOf(int player) const { return Id(player + 1); }
    int NextLevel(int level) const;
    bool NearShop(const Unit& unit) const;
    int Count(const Unit& unit, EffectKind kind) const;   // sum of the values of such states; 0: none
    bool Has(const Unit& unit, EffectKind kind) const;
    // Whether the hero is on its way to a place although a direction is held, too. It continues in that
    // direction from there.
    static bool IsSent(const Unit& unit) {
        return unit.own && unit.own->steered && unit.order.kind == Order::GoTo;
    }
    int PaceOf(const Unit& unit) const;                            // walking speed, if nothing holds the unit
    static const SkillSlot* FindSkill(const Unit& hero, int id);   // by the id at any level
    static bool IsReplaced(const Unit& hero, const SkillSlot& slot);   // by its enhanced form, once learned

private:
    // ---- units.cpp: which units exist, and their attributes
    Unit& Make(int role, int camp, Point place);   // without notifying anybody
    Unit& Add(int role, int camp, Point place);
    // Creates a unit for a limited time, stronger than its table row by `life` and `attack`.
    void Summon(int role, const Unit& owner, Point place, int ms, int life = 0, int attack = 0);
    void Fill(Unit& unit);     // calculates its attributes
    void Place();              // creates everything that stands on the map
    void ProtectBuildings();   // protects buildings by those in front of them
    void AssignLanes();        // among the computer's heroes
    void Waves();
    void Wild();
    void Tide();
    void Remove(Unit& unit);
    void Live(Unit& unit);               // called once a second
    void Put(Unit& unit, Point place);   // moves it there at once

    // ---- walking.cpp
    int SpeedOf(const Unit& unit) const;
    int RangeOf(const Unit& unit) const { return unit.now.range + Count(unit, EffectKind::range); }
    void Stop(Unit& unit, Going how = Going::Stands);
    void Lead(Unit& unit, Point goal, int near = 0);   // leads it there, around walls
    void Walk(Unit& unit);
    void Push(Unit& unit, Point way, int frames);

    // ---- orders.cpp: carries out commands
    void Obey(const Command& command);
    void Follow(Unit& unit);
    Unit* TauntedBy(const Unit& unit);   // the unit that it is forced to attack; null: none
    void Want(Unit& unit, Id target);
    bool CanChase(const Unit& unit, const Unit& target, int range) const;
    bool Reaches(const Unit& unit, const Unit& target, int range) const;
    void Learn(Unit& hero, int skill);
    void Enhance(Unit& hero, int skill);
    void Grant(Unit& hero, const Command& wish);

    // ---- fighting.cpp
    bool CanBeHit(const Unit& target) const;
    bool Blow(Unit& unit, Unit& target);
    bool Cast(Unit& unit, SkillSlot& slot, const Order& order);
    int CooldownFrames(const Unit& unit, const Skill& skill, int ms) const;   // frames of a cooldown of `ms`
    void Act(Unit& unit);
    void Break(Unit& unit);   // interrupts its current action
    void SetCharges(Unit& unit, SkillSlot& slot, int charges);
    void Land();   // lands shots and delayed effects
    void HitWithBlow(Unit& unit, Unit& target);
    int Hurt(Unit* by, Unit& target, int amount, DamageType type, int skill, int effect = 0,
             bool blow = false);
    void Heal(Unit& unit, int amount, int skill, Id by);
    void Die(Unit& unit, Unit* by);
    // Puts a state on a unit. Returns null if the unit withstands it.
    State* Give(Unit& unit, EffectKind kind, int value, int ms, const Unit& from, int skill);
    void Lose(Unit& unit, EffectKind kind);
    void Saddle(Unit& hero);
    void Age(Unit& unit);   // updates its states

    // ---- effects.cpp: effects of skills
    struct Later {
        int frame = 0;
        Id by = 0;
        Action action;
    };
    struct Shot {   // from a blow, or from a skill that flies in a line
        Id by = 0, target = 0;
        int lands = 0;
        Point at;
        int left = 0;
        Action action;
    };
    void Release(Unit& unit, const Action& action);
    // `dealt`: damage of the blow that causes it
    void Apply(Unit& unit, const Action& action, const std::vector<Unit*>& targets, int dealt = 0);
    void ApplyTo(Unit& by, const Action& action, const Effect& effect, Unit& target, int strength,
                 int& dealt);
    int Strength(const Unit& by, const Effect& effect, int level) const;
    std::vector<Unit*> Targets(Unit& unit, const Action& action, Point from);

    // ---- runes.cpp
    bool Uses(Unit& unit, RuneSkill skill, int seconds = 0);   // false: not owned, or still cooling down
    int RunesOnBlow(Unit& unit, const Unit& target);
    int RunesOnSkill(Unit& target, int amount, Id by, int skill);
    void RunesOnHarm(Unit& target);
    void RunesOnFall(Unit& hero, const Unit& fallen);
    int RunesOnTime(Unit* from, EffectKind kind, int ms);
    int RunesOnShield(Unit& unit, EffectKind kind, int value);

    // ---- rewards.cpp
    void Reward(Unit& fallen, Unit* by);
    void Earn(Unit& hero, int gold, int experience, const Unit* from = nullptr);

    // ---- goods.cpp
    void Buy(Unit& hero, int type);
    void Sell(Unit& hero, Id item);
    void Use(Unit& hero, const Command& command);
    void Undo(Unit& hero);
    void SetBag(Unit& hero, const std::array<BagItem, 6>& bag);
    int PriceOf(const Unit& hero, const Item& item, std::array<BagItem, 6>& bag) const;
    // Calls `act` once for each kind of item that the unit carries, however many there are.
    template <class Do> static void ForEachWornItem(const Unit& unit, Do act);
    // A permanent effect of a worn item; null if there is none.
    static const Effect* Worn(const Unit& unit, EffectKind kind);
    static bool IsTriggered(const Unit& unit, const Effect& effect, When when);
    void TriggerWornItems(Unit& unit, When when, Unit* other = nullptr, int dealt = 0);
    void StartCooldown(Unit& hero, const Item& item);

    // ---- couriers.cpp
    bool Carries(const HeroPart& hero) const;   // whether the hero's pet carries something
    void ThinkPet(Unit& pet);
    void Deliver(Unit& hero);

    // ---- minds.cpp: units that no player controls
    void Think(Unit& unit);
    void Fight(Unit& unit, Unit* target);
    void ThinkSoldier(Unit& unit);
    void ThinkTower(Unit& unit);
    void ThinkKettle(Unit& unit);
    void ThinkWild(Unit& unit);
    void ThinkHero(Unit& unit);
    Unit* Nearest(const Unit& unit, int range, int kinds);
    bool TryCast(Unit& unit, Unit* foe);
    void FreeItself(Unit& unit);
    bool Escape(Unit& unit);
    int Advantage(int camp) const;
    Unit* FindPrey(const Unit& unit);
    Unit* FindSiegeTarget(const Unit& unit);
    Unit* FindPlayersTarget(const Unit& unit);
    int LaneOf(const Unit& hero) const;
    void UseGoods(Unit& unit);
    void BuyNextItem(Unit& unit);

    // The team's own kettle heals, the enemy's burns.
    bool NearKettle(const Unit& unit, int camp) const {
        return Distance(unit.mover.at, homes_[std::size_t(camp)]) < 6000;
    }
    Unit* Get(Id id);
    bool Sees(const Unit& unit, const Unit& other) const;
    bool AreFoes(const Unit& unit, const Unit& other) const { return unit.camp != other.camp; }
    template <class Do> void ForEachNear(Point place, int range, int kinds, Do act);

    const World& world_;
    const WalkMap& map_;
    Audience& audience_;
    int frame_ = 0, winner_ = -1;
    Random random_;
    std::map<Id, Unit> units_;
    Id lastId_ = 1000, lastState_ = 0, lastItem_ = 0;
    std::vector<Id> gone_;
    std::vector<Obstacle> obstacles_;
    Sight sight_;
    const bool isPractice_;   // lasts as long as the player likes
    const bool isDuel_;       // one against one
    const bool isQuick_;      // see Setup::quick
    std::vector<Later> later_;
    std::vector<Shot> shots_;
    std::vector<MoverPlace> moved_;
    std::vector<Den> dens_;
    std::array<int, 2> barrows_{};   // extra ones in the next waves
    std::array<Point, 2> homes_{}, shops_{};
    bool firstBlood_ = false, wavesHeld_ = false;
};

template <class Do> void Battle::ForEachWornItem(const Unit& unit, Do act) {
    if (!unit.own) return;
    const auto& bag = unit.own->bag;
    for (auto place = bag.begin(); place != bag.end(); ++place) {
        const auto isSame = [&](const BagItem& other) { return other.item == place->item && !other.away; };
        if (place->item && !place->away && std::none_of(bag.begin(), place, isSame)) act(*place->item);
    }
}
template <class Do> void Battle::ForEachNear(Point place, int range, int kinds, Do act) {
    for (auto& [id, unit] : units_) {
        const Point way = unit.mover.at - place;
        if (!unit.Is(kinds) || !unit.IsAlive() || std::abs(way.x) > range || std::abs(way.y) > range)
            continue;
        if (Length(way) <= range) act(unit);
    }
}
}   // namespace Combat
