/*
 * Plays a table of small scripted battles and compares the number measured in each with what the
 * game's text promises. The test at the end builds a fresh Bout for each row, with the last hero
 * as the enemy of the others, and passes it to that row's lambda. The lambdas mix real orders with
 * direct writes into units, so the order of their lines matters: a value set before Strike may be
 * overwritten by it. Yes-or-no promises return 1 or 0, and sums of several numbers let one
 * comparison cover them together.
 */
#include "battleserver/test_battle.h"
#include <functional>
#include <gtest/gtest.h>

// Promises that texts make to players about items, skills and rules, one per line: each must hold in a
// battle.
namespace {
using namespace Combat;
constexpr int boots = 1104, potion = 1105, belt = 1108, beam = 1301, breakwater = 1304, coat = 1305,
              buoy = 1307, weight = 1308, knife = 1310, lantern = 1312;
constexpr int home = SkillDefine::SKILL_TOWN_PORTAL, freshShirt = SkillDefine::SKILL_Talent_Purify,
              shoo = SkillDefine::SKILL_Talent_Discipline, ferry = SkillDefine::SKILL_Talent_Deliver,
              sandbag = SkillDefine::SKILL_Talent_SandBag;

// Adds shortcuts to Trial for scenes that would take long to reach by play. Heroes have the ids 1,
// 2 and so on, in the order of Promise::heroes.
class Bout : public Trial {
public:
    using Trial::Trial;

    // Fills the bag from its first place, overwriting what is there, without a shop or gold. The
    // list must fit into the bag, as nothing checks its length. An item's id is 900 plus its type,
    // so a potion, 1105, can be used or sold as 2005; equal items share one id.
    void Carry(Id hero, std::initializer_list<int> items, bool byPet = false) {
        auto place = (*this)[hero].own->bag.begin();
        for (const int item : items)
            *place++ = {
                .id = Id(900 + item), .item = Content().FindItem(item), .amount = 1, .carriedByPet = byPet};
    }

    // With an attack of 1000, and no armor on the target.
    int Strike(Id attacker, Id target) {
        (*this)[attacker].now.attack = 1000;
        // This is a reference, so the changes stay in the unit after the blow. Without
        // regeneration, the life lost is exactly the damage, and 100'000 life lets the target
        // survive it.
        Attributes& numbers = (*this)[target].now;
        numbers.armour = numbers.lifePerFiveSeconds = 0;
        const int life = (*this)[target].life = numbers.maxLife = 100'000;
        Do({.kind = Command::Attack, .unit = attacker, .target = target});
        // The blow lands within these 12 frames. Hold then prevents a second one, which would be
        // counted too or disturb the next Strike.
        Step(12);
        Do({.kind = Command::Hold, .unit = attacker});
        const int lost = life - (*this)[target].life;
        Step(20);   // until the next blow is possible
        return lost;
    }

    // The skill is aimed at a point that lies this many mm ahead of the caster along x. With 0
    // frames, it returns right after the order, so that a test can interfere before the skill
    // takes effect.
    void Cast(Id hero, int skill, Id target = 0, int ahead = 0, int frames = 8) {
        Do({.kind = Command::Cast,
            .unit = hero,
            .place = (*this)[hero].mover.at + Point{ahead, 0},
            .target = target,
            .skill = skill});
        Step(frames);
    }

    void Buy(int item) { Do({.kind = Command::Buy, .unit = 1, .itemType = item}); }
    void Undo() { Do({.kind = Command::Undo, .unit = 1}); }
    // Moves the hero at once, without walking. The tests do this before they buy, sell or undo.
    void GoHome(Id hero) { (*this)[hero].mover.at = (*this)[hero].home; }
    // Hero 2 ends up on the side to which Cast aims, so Apart(7000) and a cast 7000 ahead meet at
    // the same point.
    void Apart(int mm) { (*this)[2].mover.at = (*this)[1].mover.at + Point{mm, 0}; }

    // Adds the state directly, without a skill or blow that causes it. Its end lies so many frames
    // ahead that it doesn't run out during a test.
    void Give(Id hero, EffectKind kind, Id from, int value = 0) {
        (*this)[hero].states.push_back(
            {.kind = kind, .value = value, .until = 1 << 30, .from = from, .since = (*this)->Frame()});
    }

    // The hero must have this skill, since the result is dereferenced unchecked.
    SkillSlot& Slot(Id hero, int skill) { return *(*this)[hero].own->FindSkill(skill); }

    // Frames until the skill is ready: 180 if that is in frame 300 and now is 120, and 0 from
    // frame 300 on.
    int Rests(Id hero, int skill) { return std::max(Slot(hero, skill).readyFrame - (*this)->Frame(), 0); }

    // The building with this role and camp.
    Unit& Tower(int role, int camp) {
        // The loop sees units as const, so the match is looked up again by its id to get one that
        // tests can change. With no match it throws, rather than let a test measure the wrong
        // unit.
        for (const auto& [id, unit] : (*this)->Units())
            if (unit.role == role && unit.camp == camp) return (*this)[id];
        throw std::runtime_error("There is no such tower");
    }
};

// One row of the table. The last of the heroes is the enemy, and all players get the same talent.
struct Promise {
    const char* text;
    int expected;
    std::function<int(Bout&)> measure;
    std::vector<int> heroes = {1001, 1002};
    int talent = 0;
};

const Promise promises[] = {
    // ---- Items
    {"after a skill, the next blow hits 50% harder, even with three of these items", 1500,
     [](Bout& bout) {
         // One bonus makes 1500 of 1000. If the three added up, it would be 2500.
         bout.Carry(1, {weight, weight, weight});
         bout.Cast(1, 1001021);
         return bout.Strike(1, 2);
     }},
    {"only the next blow hits harder", 1000,
     [](Bout& bout) {
         bout.Carry(1, {weight});
         bout.Cast(1, 1001021);
         // This blow uses up the bonus, so its damage is ignored and only the second blow is
         // measured.
         bout.Strike(1, 2);
         return bout.Strike(1, 2);
     }},
    {"an interrupted skill doesn't count", 1000,
     [](Bout& bout) {
         bout.Carry(1, {weight});
         bout.Cast(1, home);
         // Steering breaks off the skill, which takes about 6 s and so is still running after
         // Cast's 8 frames. Hold then ends the walk before the blow.
         bout.Do({.kind = Command::Steer, .unit = 1});
         bout.Do({.kind = Command::Hold, .unit = 1});
         return bout.Strike(1, 2);
     }},
    {"returns 15% of a blow's damage, however many of these items there are", 150,
     [](Bout& bout) {
         bout.Carry(2, {breakwater, breakwater, breakwater, breakwater, breakwater, breakwater});
         const int life = bout[1].life = bout[1].now.maxLife = 5000;
         // Strike stops only the target's regeneration. The attacker's must stop here, or it would
         // make up for part of the 150 returned.
         bout[1].now.lifePerFiveSeconds = 0;
         bout.Strike(1, 2);
         return life - bout[1].life;
     }},
    {"a second knife adds less, so five leave 18% of the armour", 1000 * 100 / (100 + 36),
     [](Bout& bout) {
         bout.GoHome(1);
         bout[1].own->gold = 20'000;
         for (int i = 0; i < 5; ++i) bout.Buy(knife);
         // Back from the shop to the target, to be within reach of it.
         bout[1].mover.at = bout[2].mover.at;
         bout.Step();   // until they see each other
         // Strike sets the target's own armour to 0, so the 200 come from a state, which it leaves
         // alone. Five knives leave 18% of them, 36, and 1000 * 100 / 136 is 735.
         bout.Give(2, EffectKind::armour, 2, 200);
         return bout.Strike(1, 2);
     }},
    {"+40 speed, as only the best pair counts", 20,   // mm in a frame
     [](Bout& bout) {
         bout.GoHome(1);
         bout[1].own->gold = 1000;
         // Measured before the purchase. Two pairs that both counted would add 40 mm in a frame
         // instead of 20.
         const int barefoot = bout[1].now.speed;
         for (int i = 0; i < 2; ++i) bout.Buy(boots);
         return bout[1].now.speed - barefoot;
     }},
    {"items that the pet still carries have no effect", 0,
     [](Bout& bout) {
         bout.Carry(2, {breakwater}, true);
         const int life = bout[1].life = bout[1].now.maxLife = 5000;
         bout.Strike(1, 2);
         return life - bout[1].life;
     }},
    {"if the returned damage kills, the hero with the item gets the kill", 1,
     [](Bout& bout) {
         bout.Carry(2, {breakwater});
         // With 1 life left, the attacker dies of the 150 that its own blow of 1000 sends back.
         bout[1].life = 1;
         bout.Strike(1, 2);
         return bout[2].own->statistics.kills;
     }},
    {"regains 1% health every 2 s", 500,
     [](Bout& bout) {
         bout.Carry(1, {coat, coat});
         bout[1].now.maxLife = 10'000;
         bout[1].now.lifePerFiveSeconds = 0;
         const int life = bout[1].life = 1000;
         // 10 s hold five heals of 1% of 10'000, so 500. Two coats that added up would give 1000.
         bout.Step(10 * second);
         return bout[1].life - life;
     }},
    {"undoing a purchase returns its price, and keeps the gold earned meanwhile", 1000 + 30 * 4,
     [](Bout& bout) {
         bout.GoHome(1);
         bout[1].own->gold = 1000;
         bout.Buy(1101);
         // The undo gives back the whole price, so what remains on top of the 1000 is the income
         // of 30 s at 4 gold each: 1120.
         bout.Step(30 * second - 2);
         bout.Undo();
         return bout[1].own->gold;
     }},
    {"a sale can be undone, too", 1000,
     [](Bout& bout) {
         bout.GoHome(1);
         bout.Carry(1, {1101});
         bout[1].own->gold = 1000;
         bout.Do({.kind = Command::Sell, .unit = 1, .item = 900 + 1101});
         bout.Undo();
         // Rounding down to tens hides the little gold earned meanwhile: 1004 still counts as
         // 1000.
         return bout[1].own->gold / 10 * 10;
     }},
    {"buying and undoing gives no life", 100,
     [](Bout& bout) {
         bout.GoHome(1);
         bout[1].own->gold = 5000;
         bout[1].life = 100;
         // Life gained in one round would add up over three.
         for (int i = 0; i < 3; ++i) {
             bout.Buy(belt);
             bout.Undo();
         }
         return std::min(bout[1].life, 100 + bout[1].now.maxLife / 10) / 100 * 100;   // the kettle heals, too
     }},
    {"the shields of a buoy and of a lantern add up", 450,
     [](Bout& bout) {
         bout.Carry(1, {buoy, lantern});
         bout.Do({.kind = Command::Use, .unit = 1, .item = 900 + buoy});
         bout[1].now.maxLife = 10'000;
         bout[1].life = 2000;
         bout.Give(1, EffectKind::burn, 2, 1);
         bout.Step(11);
         // Rounds up to tens, so what is left of the shields may be 441 to 450.
         return (bout[1].Total(EffectKind::shield) + 9) / 10 * 10;   // the burn has used up some of it
     }},
    {"each blow slows by 15%, even with the heron's gift", 85,
     [](Bout& bout) {
         bout.Carry(1, {beam});
         bout.Give(1, EffectKind::redlegs, 1, 10);
         bout[1].now.attack = 1;
         bout.Do({.kind = Command::Attack, .unit = 1, .target = 2});
         bout.Step(12);
         // The added 99 makes up for a slowed speed that was rounded down. With a speed of 210,
         // 85% is cut to 178, and 17'899 / 210 still gives 85, where 17'800 / 210 would give 84.
         return (bout->UnhinderedSpeedOf(bout[2]) * 100 + 99) / bout[2].now.speed;
     }},
    {"heals by 150 in 10 s, and can't be used again meanwhile", 150 + 1,
     [](Bout& bout) {
         bout.Carry(1, {potion});
         // Two potions, so that the second order could work if the rule failed. The amount left
         // must be 1, and it is added to the life gained, which is rounded down to a multiple of
         // 50: 150 + 1.
         bout[1].own->bag[0].amount = 2;
         const int life = bout[1].life = 100;
         for (int i = 0; i < 2; ++i) {
             bout.Do({.kind = Command::Use, .unit = 1, .item = 900 + potion});
             bout.Step(5 * second);
         }
         return (bout[1].life - life) / 50 * 50 + bout[1].own->bag[0].amount;   // includes some regeneration
     }},

    // ---- Orders, and what interrupts them
    {"taunted enemies must attack, whatever direction their player holds",
     1,
     [](Bout& bout) {
         bout.Apart(5000);
         // This direction leads away from hero 2. During the taunt, the distance must nevertheless
         // shrink from 5000 to below 3000, and afterwards grow again by more than 1000 without a
         // new order.
         bout.Do({.kind = Command::Steer, .unit = 1, .face = 32768});
         bout.Cast(2, 1003041, 0, 0, 25);
         const int far = Distance(bout[1].mover.at, bout[2].mover.at);
         bout.Step(40);   // then the hero goes on
         return far < 3000 && Distance(bout[1].mover.at, bout[2].mover.at) > far + 1000;
     },
     {1001, 1003}},
    {"the computer's heroes must, too",
     0,
     [](Bout& bout) {
         bout[1].own->playedByComputer = true;
         bout.Give(1, EffectKind::taunt, 2);
         bout.said.clear();
         for (int i = 0; i < 30; ++i) {
             bout.Step();
             // Takes away the points in each frame, so that the computer has none to spend.
             bout[1].own->points = 0;
         }
         // 0 means that "casts" was reported as often as hero 2 was wounded. A skill cast instead
         // of a blow would leave one too many.
         return int(bout.said.count("casts")) - int(bout[2].own->wounds.size());
     },
     {1001, 1003}},
    {"a skill interrupted before its effect costs nothing", 5000,
     [](Bout& bout) {
         bout[1].now.manaPerFiveSeconds = 0;
         bout.Cast(1, 1001041, 0, 0, 0);
         bout.Give(1, EffectKind::stun, 2);
         bout.Step(2);
         // Spent mana would lower this sum and a cooldown would raise it, so one number checks
         // both. That needs the mana regeneration to be off.
         return bout[1].mana + bout.Rests(1, 1001041);
     }},
    {"the ferry costs nothing either if a hit interrupts it",
     0,
     [](Bout& bout) {
         bout.Cast(1, ferry, 0, 0, 20);
         bout.Give(1, EffectKind::burn, 2, 10);
         bout.Step(11);
         return bout[1].action.IsRunning() + bout.Rests(1, ferry);
     },
     {1001, 1002},
     ferry},
    {"a skill that has taken effect keeps its cooldown", 1,
     [](Bout& bout) {
         // 3 frames are enough for the effect, so the order to walk comes too late to save the
         // cooldown.
         bout.Cast(1, 1001041, 0, 0, 3);
         bout.Do({.kind = Command::Steer, .unit = 1});
         return bout.Rests(1, 1001041) > 0;
     }},
    {"a hero whose player holds a direction walks on after reviving", 1,
     [](Bout& bout) {
         bout.Do({.kind = Command::Steer, .unit = 1});
         bout[1].life = 1;
         bout.Strike(2, 1);
         // Strike has set the hero's life to 100'000, so it takes a burn this strong to kill it.
         // The 15 s cover both the death and the revival, with no new order to walk.
         bout.Give(1, EffectKind::burn, 2, 1'000'000);
         bout.Step(15 * second);
         return bout[1].mover.kind == MoveKind::Walks;
     }},
    {"it also walks on after a skill for which it stood still", 1,
     [](Bout& bout) {
         bout.Do({.kind = Command::Steer, .unit = 1});
         // The skill ends after 6 s, and a place near home proves that it wasn't interrupted. The
         // held direction must then work again by itself.
         bout.Cast(1, home, 0, 0, 6 * second + 5);
         return bout[1].mover.kind == MoveKind::Walks && Distance(bout[1].mover.at, bout[1].home) < 3000;
     }},
    {"free of all harmful effects for 1.5 s, including those of blows",
     0,
     [](Bout& bout) {
         bout.Carry(1, {beam});
         bout.Cast(2, freshShirt, 0, 0, 4);
         bout.Strike(1, 2);
         return bout[2].Has(EffectKind::slow);
     },
     {1001, 1002},
     freshShirt},
    {"towers attack a sandbag first",
     UnitRole::Sandbag,
     [](Bout& bout) {
         Unit& tower = bout.Tower(4201, 1);
         bout[2].mover.at = tower.mover.at + Point{3000, 0};
         // Gives the tower time to choose the hero, so that the sandbag has to draw it away from a
         // target it already has.
         bout.Step(20);
         bout.Cast(2, sandbag, 0, 2000, 30);
         const Unit* const target = bout->Find(tower.target);
         return target ? target->role : 0;
     },
     {1001, 1002},
     sandbag},
    {"a sandbag doesn't appear inside the hero who places it",
     UnitRole::Sandbag,
     [](Bout& bout) {
         bout.Cast(1, sandbag);
         // Units are ordered by id, so the last one is the newest, here the sandbag. It was aimed
         // at the hero's own place, which makes it move aside.
         const Unit& bag = bout->Units().rbegin()->second;
         return Distance(bag.mover.at, bout[1].mover.at) > 600 ? bag.role : 0;
     },
     {1001, 1002},
     sandbag},
    {"a tower attacks whoever strikes a hero near it", 2,
     [](Bout& bout) {
         Unit& tower = bout.Tower(4201, 1);
         bout[1].mover.at = tower.mover.at + Point{2000, 0};
         bout[2].mover.at = tower.mover.at + Point{3500, 0};
         bout.Step();
         bout.Strike(2, 1);
         // A later wound by somebody else must not make the tower forget that hero 2 struck, too.
         bout[1].own->wounds.push_back({.by = 1000, .frame = bout->Frame()});   // from a soldier
         bout.Step(20);
         return int(tower.target);
     }},
    {"a tower doesn't attack hidden heroes", 0,
     [](Bout& bout) {
         Unit& tower = bout.Tower(4201, 1);
         bout[1].mover.at = tower.mover.at + Point{2000, 0};
         bout[2].mover.at = tower.mover.at + Point{3500, 0};
         bout.Give(2, EffectKind::hide, 2);
         // Written in directly, so that hero 2 is known as the one who struck without having to
         // come out of hiding.
         bout[1].own->wounds.push_back({.by = 2, .frame = bout->Frame()});
         bout.Step(20);
         return int(tower.target);
     }},
    {"each further blow of a tower does 25% more damage", 150 + 187 + 225,
     [](Bout& bout) {
         // The raise is 25% of the first blow each time, not of the one before: 150, then 187
         // (187.5 rounded down), then 225.
         Unit& tower = bout.Tower(4201, 1);
         bout[2].now.armour = 0;
         const int life = bout[2].life = bout[2].now.maxLife = 100'000;
         bout[2].now.lifePerFiveSeconds = 0;
         bout[2].mover.at = tower.mover.at + Point{3000, 0};
         while (bout[2].own->wounds.size() < 3) bout.Step();
         return life - bout[2].life;
     }},
    {"the cloud ends when its caster moves",
     1,
     [](Bout& bout) {
         bout.Cast(1, 1012041, 0, 1000, 20);
         // Checked before the caster moves. Otherwise the test would also pass if the cloud had
         // never reached hero 2.
         const bool burnt = bout[2].Has(EffectKind::burn);
         bout.Do({.kind = Command::Steer, .unit = 1, .face = 32768});
         bout.Step(2);
         return burnt && !bout[2].Has(EffectKind::burn);
     },
     {1012, 1002}},
    {"a tower can be hit once the one in front of it has fallen", 1,
     [](Bout& bout) {
         Unit &outer = bout.Tower(4201, 0), &inner = bout.Tower(4202, 0);
         const auto isSheltered = [&](const Unit& unit) { return unit.Has(EffectKind::sheltered); };
         // Only the outer tower may be open at first. When it falls, the inner one opens but the
         // base stays sheltered, so the shelter goes step by step.
         const bool before =
             !isSheltered(outer) && isSheltered(inner) && isSheltered(bout.Tower(UnitRole::Base, 0));
         outer.life = 1;
         bout.Give(outer.id, EffectKind::burn, 1, 100);
         bout.Step(12);
         return before && !isSheltered(inner) && isSheltered(bout.Tower(UnitRole::Base, 0));
     }},

    // ---- Skills and passives
    {"a blow from hiding hits 15% harder",
     1000 + 1150,
     [](Bout& bout) {
         bout.Step(6 * second);   // a long time without fighting doesn't count as hiding
         const int plain = bout.Strike(1, 2);
         bout.Give(1, EffectKind::hide, 1);
         return plain + bout.Strike(1, 2);
     },
     {1005, 1002}},
    {"400 damage + 40 per level to a soldier or creature",
     440,
     [](Bout& bout) {
         bout.Step(12 * second);
         for (const auto& [id, unit] : bout->Units()) {
             if (!unit.Is(EROLE_SOLIDER) || unit.camp == bout[1].camp) continue;
             Unit& soldier = bout[id];
             bout[1].mover.at = soldier.mover.at + Point{2000, 0};
             // If the resistance lessened this damage, it would fall short of the 440 promised at
             // level 1.
             soldier.now.magicResistance = 100;
             soldier.life = 10'000;
             bout.Step();
             bout.Cast(1, shoo, id, 0, 4);
             return 10'000 - soldier.life;
         }
         // No enemy soldier was found, which fails the test instead of skipping it.
         return 0;
     },
     {1001, 1002},
     shoo},
    {"the honey heals its caster, and allies at its place",
     1,
     [](Bout& bout) {
         // Heroes 1 and 2 are allies here, and the third is the enemy. Both must gain more than
         // 30, which leaves room for ordinary regeneration.
         for (const Id id : {1, 2}) bout[id].life = 100;
         bout.Apart(7000);
         bout.Cast(1, 1015011, 0, 7000);
         return bout[1].life > 130 && bout[2].life > 130;
     },
     {1015, 1002, 1001}},
    {"shorter cooldowns also apply to charges",
     5 * second,
     [](Bout& bout) {
         bout[1].own->skills[0].charges = 3;
         bout[1].now.cooldownReduction = 37;
         bout.Cast(1, 1008011, 0, 1000);
         return bout.Slot(1, 1008011).chargeFrames;
     },
     {1008, 1002}},
    {"all charges are there when the hero revives",
     3,
     [](Bout& bout) {
         bout[1].own->skills[0].charges = 0;
         // Puts the next charge far into the future, so that the three charges can come only from
         // reviving.
         bout[1].own->skills[0].nextChargeFrame = 1 << 30;
         bout.Give(1, EffectKind::burn, 2, 1'000'000);
         bout.Step(12 * second);
         return bout[1].own->skills[0].charges;
     },
     {1008, 1002}},
    {"nobody can aim at a pet", 0,
     [](Bout& bout) {
         Unit& pet = bout[bout[1].own->courier.pet];
         // At the caster's own place, the pet is surely within range, so distance can't be why the
         // skill isn't cast.
         pet.mover.at = bout[2].mover.at;
         bout.Step();
         bout.Cast(2, 1002031, pet.id, 0, 3);
         return bout.Rests(2, 1002031);
     }},
    {"the enhanced form of a skill replaces the normal one",
     0,
     [](Bout& bout) {
         // With a level, the enhanced form takes over. The order for the normal one must then be
         // refused, which shows as no cooldown.
         bout.Slot(1, 1016111).level = 1;
         bout.Cast(1, 1016011, 0, 1000);
         return bout.Rests(1, 1016011);
     },
     {1016, 1002}},
};

TEST(Promises, InTheGamesTextsAreKept) {
    for (const Promise& promise : promises) {
        std::vector<Player> players;
        for (const int hero : promise.heroes)   // the last one is the enemy
            players.push_back({.hero = hero, .talent = promise.talent, .camp = 1});
        players.back().camp = 0;
        Bout bout(players);
        // A broken promise is reported with its text, and the rest are still checked.
        EXPECT_EQ(promise.measure(bout), promise.expected) << promise.text;
    }
}
}   // namespace
