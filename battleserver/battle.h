#pragma once
#include "battleserver/random.h"
#include "battleserver/world.h"
#include "native/battle/mover.h"
#include "native/battle/sight.h"
#include <array>
#include <map>
#include <memory>
#include <span>

// A whole battle in whole numbers: the same players, random numbers and commands give the same battle on
// every machine. It moves in frames, 20 a second, and knows nothing of connections.
namespace Combat {
using Id = std::uint32_t;                          // of units, as the client has them
constexpr int second = 20, minute = 60 * second;   // frames
constexpr int FramesOf(int ms) { return (ms + 49) / 50; }
constexpr int forever = 1'000'000'000;   // ms: longer than any battle

// What somebody can do, with his level and items.
struct Numbers {
    int life = 1, mana = 0, attack = 0, magic = 0, armour = 0, resist = 0;
    int haste = 0, crit = 0, pierce = 0, magicPierce = 0, drain = 0, cooldown = 0;   // percent
    int speed = 0, range = 0, sight = 0, radius = 0;                                 // mm, a frame
    int period = 0;                     // frames from blow to blow
    int lifeRegen = 0, manaRegen = 0;   // in 5 seconds
};

// What is on somebody for a while.
struct State {
    EffectKind kind{};
    int value = 0;
    int until = 0;   // frame
    Id from = 0;
    int skill = 0;      // that put it there, its id
    Id id = 0;          // its own
    int gathered = 0;   // what a state takes in until it ends
    int since = 0;
};
// The effects of which one can be freed, and free for a while.
constexpr EffectKind harmful[] = {EffectKind::stun,  EffectKind::slow, EffectKind::root, EffectKind::silence,
                                  EffectKind::taunt, EffectKind::burn, EffectKind::weak, EffectKind::reveal};

struct SkillSlot {
    const Skill* skill = nullptr;
    int level = 0;                                      // 0: not yet learnt
    int ready = 0;                                      // frame
    int charges = 0, nextCharge = 0, chargeTakes = 0;   // frames
    Id chargesId = 0;                                   // clients know them as a state, with this id

    int CurrentId() const { return skill->IdAt(std::max(level, 1)); }
};
struct BagItem {
    Id id = 0;
    const Item* item = nullptr;   // none: the place is free
    int amount = 0;
    bool away = false;   // his pet still has it
};
// What a player can take back at the shop: something that he has bought, or sold.
struct Purchase {
    int price = 0;   // negative: he got it
    std::array<BagItem, 6> before;
    int life = 0, mana = 0;   // that it has brought him
};

// A blow, or a skill, from its beginning until he can do something else.
struct Action {
    const Skill* skill = nullptr;   // none: a blow
    int skillId = 0, level = 0;     // level from 0, as effects count
    When when{};                    // of an item: only these of its effects
    int cost = 0;                   // in mana
    Id target = 0;
    Point place;
    Face face = 0;
    int hits = 0, ends = 0;   // frames
    bool hit = false;
    std::uint32_t random = 0;   // for the looks of a blow

    bool Runs() const { return ends > 0; }
    bool Channels() const { return hit && skill && skill->channelMs; }   // he has to stand still for it
};

struct Order {
    enum Kind { None, GoTo, Attack, Cast } kind = None;
    Point place;
    Id target = 0;
    int skill = 0;   // as the client calls it
    int given = 0;   // frame
};

// How a hero does; of these the result is made.
struct Record {
    int kills = 0, deaths = 0, assists = 0, serial = 0, longestSerial = 0, once = 0, mostOnce = 0,
        lastKill = -1000;
    int damage = 0, damageToHeroes = 0, taken = 0, healed = 0;
    int towers = 0, buildings = 0, soldiers = 0, wild = 0, smallBosses = 0, bosses = 0;
};
// Who hurt a hero lately, of what he died.
struct Wound {
    Id by = 0;
    int skill = 0, amount = 0, frame = 0;
    DamageType type{};
};

// What a player's page of runes adds, in hundredths of points or percent, and the ids of its skills.
struct Runes {
    int attack = 0, pierce = 0, haste = 0, drain = 0, life = 0, lifeRegen = 0, armour = 0, resist = 0,
        manaRegen = 0, magicPierce = 0, magic = 0, cooldown = 0, crit = 0, speed = 0, mana = 0;
    std::vector<int> skills;
};
enum class RuneSkill {   // the ids that clients know them by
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
    bool away =
        false;   // has lost his connection: nobody waits for him, and the computer plays until he comes
    int petSpeed = 0;   // percent by which his pet is faster than others
    int lamp = 0;       // the item whose lamp he sets up; 0: the plain one
    int mastery = 0;    // of his hero, in points
    Runes runes;
};
struct Courier {   // a player's pet
    enum State { AtHome, Transport, Arrive, Wait, Cancel } state = AtHome;
    int next = 0;   // frame at which it goes on
    Id pet = 0;     // 0: he has none
};
struct RunePower {
    int skill = 0, ready = 0;   // a RuneSkill; frame
};
struct Chase {   // how far he goes after somebody by himself: `far` from that place
    Point from;
    int far = 0, wished = -1000;   // wished: when his player last wanted it
};
struct HeroPart {
    Runes runes;
    std::vector<RunePower> powers;                 // of the runes' skills
    int blows = 0, lastBlow = 0, burnsUntil = 0;   // for them: blows in a row, frames
    Wound weaker;                                  // by the skill that one of them softens
    int lamp = 0;                                  // which one he sets up, its role
    int experience = 0, gold = 0, earned = 0, points = 1;
    std::vector<SkillSlot> skills;
    std::array<BagItem, 6> bag;
    std::map<int, int> rests;   // what items do, by its id: until that frame
    Courier courier;
    Record record;
    std::vector<Wound> wounds;
    bool steered = false;   // by his player, in this direction; he walks as soon as he can
    Face steer = 0;
    bool sent = false;   // IsSent, as the clients know it
    Chase chase;
    bool rides = false;
    bool god = false, tireless = false;   // nothing hurts him; his skills cost nothing, and are ready at once
    bool computer = false;                // plays him,
    int lane = 0;                         // there
    bool roams = false;                   // plays in the woods, too
    bool goesHome = false;                // the computer has had enough
    int spendsFrom = 0;                   // the frame from which it may spend a player's gold and points
    std::vector<Purchase> undo;
};

struct Unit {
    Id id = 0, owner = 0;
    int role = 0, skin = 0, camp = 0;   // camp 2: wild
    RoleType kind{};
    int level = 1;   // of heroes; else minutes
    const UnitRow* row = nullptr;
    const Hero* hero = nullptr;
    std::unique_ptr<HeroPart> own;   // of heroes

    MoverPlace mover;
    Numbers now;
    int life = 1, mana = 0;
    int returns = 0;   // frame at which he who is dead lives again; 0: he lives
    int until = 0;     // frame at which it goes; 0: it stays
    int lasts = 0;     // frames from its beginning to that
    std::vector<State> states;
    Action action;
    Order order;
    std::vector<Point> way;
    Id target = 0;
    int nextBlow = 0, hurtAt = -1000, foughtAt = -1000;
    int heat = 0;                // a tower's blows on the same hero; other's blows
    int lane = -1, corner = 0;   // of soldiers, and of towers
    Point home;                  // of wild creatures
    Point pushed;                // a frame
    int pushes = 0;              // frames
    int putAt = 0;               // frame

    bool Lives() const { return !returns; }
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

// What developers can have, and who trains: see Setup::favours.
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
    Boon,   // 1: what the leader of wild creatures leaves, 2: the boss
    NoBoon,
    HoldWaves,     // 1: no soldiers come, 0: they do
    ClearWaves,    // those who are there go
    RefreshWild,   // 2: ordinary creatures, 3: the small boss, 4: the great one
    Travel         // anywhere
};

// What a player wants, or the computer for him.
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
        TakeBack,
        Favour,
        Lead   // his player has gone (`id` 1): until he is back (0), the computer plays him
    } kind = Hold;
    Id unit = 0;
    Face face = 0;
    Point place;   // or for a direction, any point that way
    Id target = 0;
    int id = 0;    // of the skill, or the type of the item; or which Favour
    Id item = 0;   // in the bag; or how much of the favour
};

// Where wild creatures live.
struct Den {
    const UnitRow* row;
    Point place;
    int next;   // frame in which they come; 0: they are there
};

// Who is told what happens; all that isn't overridden is of no interest.
struct Audience {
    enum Stage { Begins = 100, Casts = 150, Recovers = 250, Fails = 300, Ends = 400 };
    enum Change { Removed = 1, Added, Renewed };
    // How a kill is told.
    enum Killed { Plain, FirstBlood, ShutDown, Ace, Serial, AtOnce, SmallBoss, Boss, Building };
    virtual ~Audience() = default;
    virtual void OnAppear(const Unit&) {}
    virtual void OnGone(const Unit&) {}
    virtual void OnLooks(const Unit&) {}   // who sees it, or how far it sees
    virtual void OnStage(const Unit&, const Action&, Stage) {}
    // What a target lost, or with a negative amount got back; type: of SkillDamageArgs.
    virtual void OnHarm(Id, int /*skill*/, const Unit& /*target*/, int /*amount*/, int /*type*/,
                        int /*effect*/) {}
    virtual void OnState(const Unit&, const State&, Change) {}
    virtual void OnDeath(const Unit&, int /*frames until he returns*/) {}
    virtual void OnReturn(const Unit&) {}
    virtual void OnSkill(const Unit&, const SkillSlot&, int /*id before; 0: it is new*/) {}
    virtual void OnForgotten(const Unit&, const SkillSlot&) {}
    virtual void OnEnhanced(const Unit&, const SkillSlot& /*now*/, const SkillSlot& /*before*/) {}
    virtual void OnCooldown(const Unit&, int /*skill*/, int /*frames*/) {}
    virtual void OnCharges(const Unit&, const SkillSlot&) {}
    virtual void OnWithstood(const Unit&, Id /*what came from him*/) {}
    virtual void OnGold(const Unit&, int /*amount*/, const Unit& /*for whom*/) {}
    virtual void OnKill(Killed, int /*how many, for Serial and AtOnce*/, Id /*killer*/, Id /*victim*/,
                        const std::vector<Id>& /*helpers*/) {}
    virtual void OnItem(const Unit&, const BagItem&, int /*amount before*/) {}
    virtual void OnUsed(const Unit&, const BagItem&) {}
    virtual void OnPath(const Unit&) {}   // where he is led
    virtual void OnDen(const Den&) {}     // its creatures have come, or are dead
};

struct Setup {
    std::vector<Player> players;
    std::uint64_t random = 1;
    bool favours = false;      // players may have them
    bool woodenHero = false;   // stands near the first player's home, to be hit
    bool quick = false;        // skills cost nothing, and are soon ready again
};

class Battle {
public:
    Battle(const World& world, const WalkMap& map, const Setup& setup, Audience& audience);
    Battle(const Battle&) = delete;

    void Step(std::span<const Command> commands);   // one frame

    int Frame() const { return frame_; }
    int Winner() const { return winner_; }   // the camp; -1: it goes on
    void GiveUp(int camp) { winner_ = 1 - camp; }
    const std::map<Id, Unit>& Units() const { return units_; }
    void PlayItself();   // from now on the computer has all heroes, and they meet in the middle
    const std::vector<Den>& Dens() const { return dens_; }
    const Unit* Find(Id id) const;
    const WalkMap& Map() const { return map_; }
    // Who starts, turns, stops or is put somewhere with the last step.
    const std::vector<MoverPlace>& Moved() const { return moved_; }
    std::uint64_t Digest() const;

    // A player's hero, by the player's number from 0.
    Id HeroOf(int player) const { return Id(player + 1); }
    int NextLevel(int level) const;
    bool NearShop(const Unit& unit) const;
    int Count(const Unit& unit, EffectKind kind) const;   // the values of such states, or 0
    bool Has(const Unit& unit, EffectKind kind) const;
    // Whether he is on his way to a place, though a direction is held, too: in that he goes on from there.
    static bool IsSent(const Unit& unit) {
        return unit.own && unit.own->steered && unit.order.kind == Order::GoTo;
    }
    int PaceOf(const Unit& unit) const;   // how fast he walks, when nothing keeps him
    static const SkillSlot* FindSkill(const Unit& hero, int id);       // by the id of any of its levels
    static bool IsReplaced(const Unit& hero, const SkillSlot& slot);   // by the better form, which he has

private:
    // ---- units.cpp: who is there, and what they can do
    Unit& Make(int role, int camp, Point place);   // nobody is told
    Unit& Add(int role, int camp, Point place);
    // Makes a creature for so long, and as much stronger than its row says.
    void Summon(int role, const Unit& owner, Point place, int ms, int life = 0, int attack = 0);
    void Fill(Unit& unit);   // its numbers
    void Place();            // what stands on the map
    void Shelter();          // buildings, by those before them
    void ShareLanes();       // among the computer's heroes
    void Waves();
    void Wild();
    void Tide();
    void Remove(Unit& unit);
    void Live(Unit& unit);               // once a second
    void Put(Unit& unit, Point place);   // there, at once

    // ---- walking.cpp
    int SpeedOf(const Unit& unit) const;
    int RangeOf(const Unit& unit) const { return unit.now.range + Count(unit, EffectKind::range); }
    void Stop(Unit& unit, Going how = Going::Stands);
    void Lead(Unit& unit, Point goal, int near = 0);   // on a way around walls
    void Walk(Unit& unit);
    void Push(Unit& unit, Point way, int frames);

    // ---- orders.cpp: what he was told, until it is done
    void Obey(const Command& command);
    void Follow(Unit& unit);
    Unit* TauntedBy(const Unit& unit);   // whom he must hit; none: nobody
    void Want(Unit& unit, Id target);
    bool GoesAfter(const Unit& unit, const Unit& target, int range) const;
    bool Reaches(const Unit& unit, const Unit& target, int range) const;
    void Learn(Unit& hero, int skill);
    void Enhance(Unit& hero, int skill);
    void Grant(Unit& hero, const Command& wish);

    // ---- fighting.cpp
    bool CanBeHit(const Unit& target) const;
    bool Blow(Unit& unit, Unit& target);
    bool Cast(Unit& unit, SkillSlot& slot, const Order& order);
    int RestOf(const Unit& unit, const Skill& skill, int ms) const;   // frames of a cooldown of so long
    void Act(Unit& unit);
    void Break(Unit& unit);   // what he was doing
    void SetCharges(Unit& unit, SkillSlot& slot, int charges);
    void Land();   // shots, and what comes later
    void HitWithBlow(Unit& unit, Unit& target);
    int Hurt(Unit* by, Unit& target, int amount, DamageType type, int skill, int effect = 0,
             bool blow = false);
    void Heal(Unit& unit, int amount, int skill, Id by);
    void Die(Unit& unit, Unit* by);
    // Puts an effect on a unit. None: it withstands that.
    State* Give(Unit& unit, EffectKind kind, int value, int ms, const Unit& from, int skill);
    void Lose(Unit& unit, EffectKind kind);
    void Saddle(Unit& hero);
    void Age(Unit& unit);   // its states

    // ---- effects.cpp: what skills do
    struct Later {
        int frame = 0;
        Id by = 0;
        Action action;
    };
    struct Shot {   // of a blow; or of a skill, in a line
        Id by = 0, target = 0;
        int lands = 0;
        Point at;
        int left = 0;
        Action action;
    };
    void Release(Unit& unit, const Action& action);
    // `dealt`: of a blow that brings it
    void Apply(Unit& unit, const Action& action, const std::vector<Unit*>& targets, int dealt = 0);
    void ApplyTo(Unit& by, const Action& action, const Effect& effect, Unit& target, int strength,
                 int& dealt);
    int Strength(const Unit& by, const Effect& effect, int level) const;
    std::vector<Unit*> Targets(Unit& unit, const Action& action, Point from);

    // ---- runes.cpp
    bool Uses(Unit& unit, RuneSkill skill, int seconds = 0);   // false: he hasn't got it, or it rests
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
    void TakeBack(Unit& hero);
    void SetBag(Unit& hero, const std::array<BagItem, 6>& bag);
    int PriceOf(const Unit& hero, const Item& item, std::array<BagItem, 6>& bag) const;
    // Does it for each kind of item that he has with him, once, however many there are.
    template <class Do> static void ForWorn(const Unit& unit, Do act);
    static const Effect* Worn(const Unit& unit,
                              EffectKind kind);   // what an item always does; none: he has none
    static bool Happens(const Unit& unit, const Effect& effect, When when);
    void UseWorn(Unit& unit, When when, Unit* other = nullptr, int dealt = 0);
    void StartResting(Unit& hero, const Item& item);

    // ---- couriers.cpp
    bool Carries(const HeroPart& hero) const;   // his pet does
    void ThinkPet(Unit& pet);
    void Deliver(Unit& hero);

    // ---- minds.cpp: who isn't steered by a player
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
    Unit* Prey(const Unit& unit);
    Unit* Breach(const Unit& unit);
    Unit* StruckByPlayer(const Unit& unit);
    int LaneOf(const Unit& hero) const;
    void UseGoods(Unit& unit);
    void ShopFor(Unit& unit);

    // That of the own side heals, the other one burns.
    bool NearKettle(const Unit& unit, int camp) const {
        return Distance(unit.mover.at, homes_[std::size_t(camp)]) < 6000;
    }
    Unit* Get(Id id);
    bool Sees(const Unit& unit, const Unit& other) const;
    bool AreFoes(const Unit& unit, const Unit& other) const { return unit.camp != other.camp; }
    template <class Do> void ForNear(Point place, int range, int kinds, Do act);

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
    const bool isPractice_;   // it lasts as long as the player likes
    const bool isDuel_;       // one against one
    const bool isQuick_;      // see Setup::quick
    std::vector<Later> later_;
    std::vector<Shot> shots_;
    std::vector<MoverPlace> moved_;
    std::vector<Den> dens_;
    std::array<int, 2> barrows_{};   // more in the next waves
    std::array<Point, 2> homes_{}, shops_{};
    bool firstBlood_ = false, wavesHeld_ = false;
};

template <class Do> void Battle::ForWorn(const Unit& unit, Do act) {
    if (!unit.own) return;
    const auto& bag = unit.own->bag;
    for (auto place = bag.begin(); place != bag.end(); ++place) {
        const auto isSame = [&](const BagItem& other) { return other.item == place->item && !other.away; };
        if (place->item && !place->away && std::none_of(bag.begin(), place, isSame)) act(*place->item);
    }
}
template <class Do> void Battle::ForNear(Point place, int range, int kinds, Do act) {
    for (auto& [id, unit] : units_) {
        const Point way = unit.mover.at - place;
        if (!unit.Is(kinds) || !unit.Lives() || std::abs(way.x) > range || std::abs(way.y) > range) continue;
        if (Length(way) <= range) act(unit);
    }
}
}   // namespace Combat
