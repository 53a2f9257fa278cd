#pragma once
#include "battleserver/couriers.h"
#include "battleserver/random.h"
#include "battleserver/rewards.h"
#include "battleserver/rune_skills.h"
#include "battleserver/shop.h"
#include "battleserver/unit.h"
#include "native/battle/sight.h"
#include <span>

// A whole battle, calculated in integers: the same players, random numbers and commands give the same battle
// on every machine. It runs in frames, 20 a second, and knows nothing about connections.
namespace Combat {
struct Player {
    std::string uid, name;
    int hero = 0, skin = 0, talent = 0, pet = 0, camp = 0, level = 30;
    bool isComputer = false;
    bool isDisconnected = false;   // the computer plays until the player returns; nobody waits
    int petSpeed = 0;              // percent by which the pet is faster than others
    int lampItem = 0;              // item that decides which lamp the player places; 0: the plain one
    int mastery = 0;               // for this hero, in points
    Runes runes;
};

// Cheats for developers and for training; see Setup::cheatsAllowed.
enum class Cheat {
    Money,
    UpLevel,
    Life,
    Mana,
    God,
    NoCooldown,
    ClearCooldown,
    Win,
    Lose,
    ResetLevel,
    AddBuff,   // 1: the gift of the leader of wild creatures, 2: that of the boss
    RemoveBuff,
    HoldWaves,     // 1: no more soldiers come, 0: they do
    ClearWaves,    // removes all soldiers on the map
    RespawnWild,   // 2: ordinary creatures, 3: the small boss, 4: the big boss
    Teleport       // to any place
};

// A player's command, or one that the server gives for them. Behind each field stand the kinds that use it.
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
        Cheat,
        SetComputerControl,
        SetLineBroken
    } kind = Hold;
    Id unit = 0;
    Face face = 0;                   // Steer
    bool letsGo = false;             // Hold: of the stick, so a blow that was just ordered still comes
    Point place;                     // GoTo, Cast, Use, Cheat; for a direction: any point that way
    Id target = 0;                   // Attack, Cast
    int skill = 0;                   // Cast, Learn, Enhance: its id at any level
    int itemType = 0;                // Buy
    Id item = 0;                     // Sell, Use: its id in the bag
    Combat::Cheat cheat{};           // Cheat
    int amount = 0;                  // Cheat
    bool playedByComputer = false;   // SetComputerControl; false once the player is back
    bool isLineBroken = false;       // SetLineBroken
};

// A place where wild creatures live.
struct Den {
    const UnitRow* row;
    Point place;
    int next;   // frame at which they appear; 0: already there
};

// Receives what happens in a battle. Override what you need.
struct Audience {
    enum Change { Removed, Added, Renewed };
    // How a kill is announced.
    enum KillKind { Plain, FirstBlood, ShutDown, Ace, Streak, MultiKill, SmallBoss, Boss, Building };

    struct Damage {
        Id by = 0;
        int skill = 0;
        int amount = 0;   // negative: regained life
        DamageType type{};
        int effects = 0;   // bits of DamageEffect
    };

    struct Kill {
        KillKind kind = Plain;
        int count = 0;   // for Streak and MultiKill
        Id killer = 0, victim = 0;
        std::vector<Id> helpers;
    };

    virtual ~Audience() = default;
    virtual void OnAppear(const Unit&) {}   // not for heroes, who are always there
    virtual void OnDisappear(const Unit&) {}
    virtual void OnLooksChange(const Unit&) {}   // its visibility or sight has changed, or whether it is led
    virtual void OnActionStage(const Unit&, const Action&, SkillStage) {}
    virtual void OnDamage(const Unit& /*target*/, const Damage&) {}
    virtual void OnState(const Unit&, const State&, Change) {}
    virtual void OnDeath(const Unit&, int /*frames until it revives*/) {}
    virtual void OnRevive(const Unit&) {}
    virtual void OnSkillLearned(const Unit&, const SkillSlot&, int /*previous id; 0: new*/) {}
    virtual void OnSkillRemoved(const Unit&, const SkillSlot&) {}
    virtual void OnSkillEnhanced(const Unit&, const SkillSlot& /*now*/, const SkillSlot& /*before*/) {}
    virtual void OnCooldown(const Unit&, int /*skill*/, int /*frames*/) {}
    virtual void OnCharges(const Unit&, const SkillSlot&) {}
    virtual void OnResisted(const Unit&, Id /*the unit it came from*/) {}
    virtual void OnGold(const Unit&, int /*amount*/, const Unit& /*the fallen unit*/) {}
    virtual void OnKill(const Kill&) {}
    virtual void OnItemChange(const Unit&, const BagItem&, int /*previous amount*/) {}
    virtual void OnItemUsed(const Unit&, const BagItem&) {}
    virtual void OnPath(const Unit&) {}       // the path on which the unit is led
    virtual void OnDenChange(const Den&) {}   // its creatures have appeared or are dead
};

struct Setup {
    std::vector<Player> players;
    std::uint64_t random = 1;
    bool cheatsAllowed = false;
    bool hasPracticeDummy = false;   // near the first player's home
    bool hasQuickSkills = false;     // skills are free and soon ready again
};

class Battle {
public:
    Battle(const Content& content, const WalkMap& map, const Setup& setup, Audience& audience);
    Battle(const Battle&) = delete;

    void Begin();                                   // fills the map, and tells the audience
    void Step(std::span<const Command> commands);   // runs one frame
    void GiveUp(int camp) { winner_ = 1 - camp; }
    void PlayAutomatically();   // from now on the computer plays all heroes, and they meet in the middle

    int Frame() const { return frame_; }
    int Winner() const { return winner_; }   // the camp; -1: still undecided
    const Content& GetContent() const { return content_; }
    const WalkMap& Map() const { return map_; }
    // Whether neither a wall nor a building stands on the straight way.
    bool IsFree(Point from, Point to) const { return map_.IsFree(from, to, obstacles_); }
    Point FreePlaceNear(Point place) const { return FreePlace(place, map_, obstacles_); }
    const std::map<Id, Unit>& Units() const { return units_; }
    const std::vector<Den>& Dens() const { return dens_; }
    const Unit* Find(Id id) const;
    // Units that started, turned, stopped or were moved in the last step.
    const std::vector<MoverPlace>& MovedUnits() const { return movedUnits_; }
    std::uint64_t Digest() const;

    // The hero of a player, who is given by index from 0, and the reverse.
    static Id HeroOf(int player) { return Id(player + 1); }
    static int PlayerOf(Id hero) { return int(hero) - 1; }
    int ExperienceForNextLevel(int level) const;
    Point HomeOf(int camp) const { return homes_[camp]; }   // where its kettle stands
    bool NearShop(const Unit& unit) const;
    // The team's own kettle heals, the enemy's burns.
    bool NearKettle(const Unit& unit, int camp) const {
        return Distance(unit.mover.at, HomeOf(camp)) < kettleRangeMm_;
    }
    bool Sees(const Unit& unit, const Unit& other) const;
    const Unit* TauntedBy(const Unit& unit) const;   // the unit that it is forced to attack; null: none

    static bool IsSteeringSuspended(const Unit& unit) {
        return unit.IsHero() && unit.own->orders.IsSteeringSuspended();
    }

    int UnhinderedSpeedOf(const Unit& unit) const;
    static bool IsReplaced(const Unit& hero, const SkillSlot& slot);   // by its enhanced form, once learned
    int PriceOf(const Item& item, std::array<BagItem, 6>& bag) const { return shop_.PriceOf(item, bag); }

    // ---- What a unit can do. Only the battle itself and the classes beside it have a unit that isn't const.
    void WalkTo(Unit& unit, Point goal, int near = 0);   // around walls, until it is that near
    void Stop(Unit& unit, MoveKind kind = MoveKind::Stands);
    void Fight(Unit& unit, const Unit& target);   // walks there, and strikes once it is near enough
    // Begin a blow or a skill. Return false if the unit can't do that now.
    bool Strike(Unit& unit, const Unit& target);
    bool Cast(Unit& unit, SkillSlot& slot, Point place, Id target);
    void Interrupt(Unit& unit);   // ends its action
    void Learn(Unit& hero, int skill);
    void Enhance(Unit& hero, int skill);
    void Buy(Unit& hero, int type) { shop_.Buy(hero, type); }
    void UseItem(Unit& hero, Id item, Point place);

    // ---- What happens to a unit
    void Earn(Unit& hero, int gold, int experience, const Unit* from = nullptr);   // from: who has fallen
    void UpdateAttributes(Unit& unit);
    // Returns null if the unit withstands the state.
    State* AddState(Unit& unit, EffectKind kind, int value, int ms, const Unit& from, int skill = 0);
    void Heal(Unit& unit, int amount, int skill, Id healerId,
              DamageType type = DamageType_SkillRestoreHealth);
    void Teleport(Unit& unit, Point place);
    // One more barrow comes with each of this side's next waves.
    void AddBarrows(int camp) { extraBarrowWaves_[camp] = content_.rules.gifts.anchorWaves; }

private:
    void AddHero(const Player& player);
    void AddPet(Unit& hero, const Player& player);
    void AddPracticeTargets(int camp);   // for the players of this side
    void PopulateMap();                  // creates everything that stands on the map
    void AssignLanes();                  // among the heroes of each side
    void SendWaves();
    void RefillDens();
    void RaiseTide();
    Unit* Get(Id id);

    // ---- units.cpp
    Unit& Add(int role, int camp, Point place);
    Unit& AddQuietly(int role, int camp, Point place);   // without notifying anybody
    // Creates a unit for a limited time, stronger than its table row by `life` and `attack`.
    void Summon(int role, const Unit& owner, Point place, int ms, int life = 0, int attack = 0);
    void Remove(Unit& unit);
    void Revive(Unit& hero);
    Attributes AttributesOfHero(const Unit& unit) const;
    Attributes AttributesOfOther(const Unit& unit) const;
    void UpdateEachSecond(Unit& unit);

    // ---- walking.cpp
    int CurrentSpeedOf(const Unit& unit) const;   // 0 while something holds it
    void Move(Unit& unit);                        // for one frame, on its way or where it is pushed
    void Push(Unit& unit, Point offset, int frames);

    // ---- commands.cpp
    void ExecuteCommand(const Command& command);
    void ApplyCheat(Unit& hero, const Command& command);

    // ---- fighting.cpp
    struct Hit {
        int amount = 0;   // before armor and the like
        SkillDamageType type{};
        int skill = 0;     // the id of the skill or blow; 0: neither
        int effects = 0;   // bits of DamageEffect
        bool isBlow = false;
    };

    void ProtectBuildings();   // by those in front of them
    int CooldownFrames(const Unit& unit, const Skill& skill, int ms) const;
    void ContinueAction(Unit& unit);
    void SetCharges(Unit& unit, SkillSlot& slot, int charges);
    void LandShots();   // and delayed skills
    void HitWithBlow(Unit& unit, Unit& target);
    // Returns the damage after armor and the like. `attacker` is null if no unit causes it.
    int DealDamage(Unit* attacker, Unit& target, const Hit& hit);
    void Die(Unit& unit, Unit* attacker);
    void EndStates(Unit& unit, EffectKind kind);
    void UpdateStates(Unit& unit);
    void ShowRiding(Unit& unit);

    // ---- effects.cpp
    struct DelayedSkill {
        int frame = 0;
        Id by = 0;
        Action action;
    };

    struct Shot {   // from a blow, or from a skill that flies in a line
        Id by = 0, target = 0;
        int landFrame = 0;
        Point at;
        int left = 0;
        Action action;
    };

    void ReleaseSkill(Unit& unit, const Action& action);
    // `damageDealt`: by the blow that causes it
    void ApplySkill(Unit& unit, const Action& action, const std::vector<Unit*>& targets, int damageDealt = 0);
    void ApplyEffect(Unit& caster, const Action& action, const Effect& effect, Unit& target, int strength,
                     int& damageDealt);
    void PushOrPull(const Unit& caster, const Action& action, const Effect& effect, Unit& target);
    void Dash(Unit& caster, const Action& action, const Effect& effect);
    void TravelTo(Unit& caster, Point place);
    void BuildWall(const Unit& caster, const Action& action, const Effect& effect);
    void SummonHelper(const Unit& caster, const Action& action, const Effect& effect);
    std::vector<Unit*> FindTargets(Unit& unit, const Action& action, Point from);

    // ---- goods.cpp
    // A permanent effect of a worn item; null if there is none.
    static const Effect* WornEffect(const Unit& unit, EffectKind kind);
    static bool IsTriggered(const Unit& unit, const Effect& effect, When when);
    void TriggerWornItems(Unit& unit, When when, Unit* other = nullptr, int damageDealt = 0);
    void StartItemCooldown(Unit& hero, const Item& item);

    enum class Mode {
        ThreeLanes,
        OneLane,
        Duel,      // one against one, on any map
        Practice   // lasts as long as the player likes
    };

    static Mode ModeOf(const Setup& setup, const WalkMap& map);

    const Content& content_;
    const WalkMap& map_;
    const Setup setup_;
    const Mode mode_;
    Audience& audience_;
    int frame_ = 0, winner_ = -1;
    Random random_;
    std::map<Id, Unit> units_;
    Id lastId_ = 1000, lastState_ = 0;
    std::vector<Id> removedIds_;
    std::vector<Obstacle> obstacles_;
    Sight sight_;
    RuneSkills runes_{*this};
    Rewards rewards_{*this, units_, runes_, audience_};
    Shop shop_{*this, audience_};
    Couriers couriers_{*this, shop_};
    OrderExecutor executor_{*this, audience_};
    std::vector<DelayedSkill> delayed_;
    std::vector<Shot> shots_;
    std::vector<MoverPlace> movedUnits_;
    std::vector<Den> dens_;
    std::array<int, 2> extraBarrowWaves_{};   // by camp: how many of the next waves have one more barrow
    std::array<Point, 2> homes_{}, shops_{};
    int kettleRangeMm_ = 0, shopRangeMm_ = 0;
    bool wavesHeld_ = false;
};
}   // namespace Combat
