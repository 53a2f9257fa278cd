/*
 * Plays battles frame by frame and checks what comes of them; others of these tests check how
 * content is read and how computer players are drawn. A test sets up a battle, often changes
 * positions or life directly, gives orders with Do and lets time pass with Step. Some results are
 * read right after Do, because an order has to act at once there. The Duels fixture supplies two
 * opposing heroes for tests of single orders. Durations are counted in frames, through the
 * constants second and minute.
 */
#include "base/fields_json.h"
#include "battleserver/line_up.h"
#include "battleserver/test_battle.h"
#include <functional>
#include <gtest/gtest.h>

namespace {
using namespace Combat;

// Heroes are numbered from 1001 and the sides alternate: a count of 2 gives 1001 to camp 0 and
// 1002 to camp 1, and a count of 10 gives five heroes to each side.
std::vector<Player> Computers(int count) {
    std::vector<Player> players;
    for (int i = 0; i < count; ++i) players.push_back({.hero = 1001 + i, .camp = i % 2, .isComputer = true});
    return players;
}

// The first two battles are set up alike and must develop alike. The third differs only in its
// last argument, 8, and must take another course, which shows that the digest notices differences.
TEST(Battles, BetweenComputersEndAndAreReproducible) {
    TestBattle battle(Computers(2)), again(Computers(2)), other(Computers(2), "SingleWay1v1", 8);
    while (battle->Winner() < 0 && battle->Frame() < 25 * minute) battle.Step();
    // A negative winner means undecided. The loop also stops at 25 minutes, so a battle that never
    // ends fails here instead of hanging the test.
    EXPECT_GE(battle->Winner(), 0);
    EXPECT_GT(battle->Frame(), 6 * minute);
    EXPECT_GT(battle[1].own->statistics.kills + battle[2].own->statistics.kills, 0);
    again.Step(4 * minute);
    other.Step(4 * minute);
    // The first battle has long passed the fourth minute, so its state at that time comes from the
    // recorded digests. The index shows that there is one for every 100 frames.
    EXPECT_EQ(again->Digest(), battle.digests.at(4 * minute / 100));
    EXPECT_NE(other->Digest(), again->Digest());
}

// The map's center is the middle between each unit of one side and one of the other.
TEST(Battles, GiveBothSidesTheSamePlaces) {
    for (const char* const name : {"SingleWay1v1", "BattleScene5V5"}) {
        TestBattle battle(Computers(10), name);
        const Point size = battle->Map().Size();
        const auto check = [&](int kinds) {
            // A multiset, because several units may share one place; a plain set would hide that
            // one side has fewer of them there.
            std::multiset<std::tuple<bool, int, int>> places[2];   // by side, of heroes and others
            for (const auto& [id, unit] : battle->Units()) {
                if (unit.camp == neutral || !unit.Is(kinds)) continue;
                // Places of camp 0 are reflected through the map's center. On a map 100000 wide, a
                // unit at x = 20000 is compared with one at x = 80000 on the other side.
                const Point at = unit.camp == 0 ? size - unit.mover.at : unit.mover.at;
                places[unit.camp].emplace(unit.IsHero(), at.x, at.y);
            }
            // Two empty collections would be equal, and the comparison below would prove nothing.
            EXPECT_FALSE(places[0].empty());
            EXPECT_EQ(places[0], places[1]) << name;
        };
        // All bits are set, so units of every kind are compared at the start. After the first wave
        // only soldiers are, since heroes may have walked anywhere by then.
        check(~0);
        battle.Step(TestBattle::Content().rules.soldiers.firstWaveSecond * second);
        check(EROLE_SOLIDER);
    }
}

TEST(Battles, TakePlaceInThreeLanesAndTheWoods) {
    TestBattle battle(Computers(10), "BattleScene5V5");
    std::set<int> wild, lanes;
    int beaten = 0;
    // Looks once a second instead of only at the end, so that soldiers and creatures that are
    // beaten in between are noticed too.
    while (battle->Frame() < 4 * minute + second) {
        battle.Step(second);
        for (const auto& [id, unit] : battle->Units()) {
            if (unit.Is(Kinds::wild)) wild.insert(unit.role);
            if (unit.Is(EROLE_SOLIDER)) lanes.insert(unit.lane);
        }
    }
    for (const auto& [id, unit] : battle->Units()) {
        if (!unit.IsHero()) continue;
        EXPECT_GT(unit.own->statistics.soldiers + unit.own->statistics.wild, 0) << id;
        // Each hero must have beaten a soldier or a creature, but creatures are only required of
        // all heroes together: not everybody has to go to the woods.
        beaten += unit.own->statistics.wild;
    }
    EXPECT_GT(beaten, 0);
    // Equality works both ways: a missing role fails, and so does an additional one such as 4502,
    // which another test brings in with a cheat.
    EXPECT_EQ(wild, (std::set{4401, 4402, 4403, 4501}));
    EXPECT_EQ(lanes.size(), 3u);
}

TEST(Battles, CreaturesTurnBackAfterAFight) {
    TestBattle battle({{.hero = 1001}}, "BattleScene5V5");
    battle.Step(31 * second);
    const auto crab =
        std::ranges::find(battle->Units(), 4401, [](const auto& each) { return each.second.role; });
    // ASSERT leaves the test at once. With EXPECT, the next line would dereference the end
    // iterator.
    ASSERT_NE(crab, battle->Units().end());
    const auto& [id, unit] = *crab;
    // A copy, whereas `unit` refers to the living creature and shows its current face in the
    // checks below.
    const Face atRest = unit.mover.face;
    battle[1].mover.at = unit.home + Point{1500, 0};
    battle.Step(second);   // until it is seen
    battle.Do({.kind = Command::Attack, .unit = 1, .target = id});
    battle.Step(2 * second);
    EXPECT_NE(unit.mover.face, atRest) << "it strikes back";
    // The hero is taken home and told to stop, so that nothing keeps the fight going while the
    // creature returns to its rest.
    battle[1].mover.at = battle[1].home;
    battle.Do({.kind = Command::Hold, .unit = 1});
    battle.Step(15 * second);
    EXPECT_EQ(unit.mover.face, atRest);
}

TEST(Battles, MotherBarnacleStrikesTheNextIfTheFirstStepsBack) {
    TestBattle battle({{.hero = 1002, .camp = 1}, {.hero = 1001, .camp = 1}}, "BattleScene5V5");
    // The cheat saves waiting for the boss: one second later a creature of role 4502 has to be on
    // the map.
    battle.Do({.kind = Command::Cheat, .unit = 1, .cheat = Combat::Cheat::RespawnWild, .amount = 4});
    battle.Step(second);
    const auto boss =
        std::ranges::find(battle->Units(), 4502, [](const auto& each) { return each.second.role; });
    ASSERT_NE(boss, battle->Units().end());
    const auto& [id, unit] = *boss;
    // Places a hero `mm` to the left of the boss and lets it attack. The second in between
    // matters, as a target has to be seen before it can be attacked.
    const auto attackFrom = [&](Id hero, int mm) {
        battle[hero].mover.at = unit.home - Point{mm, 0};
        battle.Step(second);   // until it is seen
        battle.Do({.kind = Command::Attack, .unit = hero, .target = id});
        battle.Step(second);
    };
    attackFrom(1, 6000);
    // The first hero drew the boss from 6000 away and now stands at 7500, while the second strikes
    // from 1500. If the boss clung to its first target, the second hero would stay without wounds.
    battle[1].mover.at = unit.home - Point{7500, 0};
    battle.Do({.kind = Command::Hold, .unit = 1});
    attackFrom(2, 1500);
    battle.Step(3 * second);
    EXPECT_FALSE(battle[2].own->wounds.empty());
}

TEST(Battles, TheComputersHeroesStepAsideBesideATowerToo) {
    TestBattle battle({{.hero = 1001, .camp = 1},
                       {.hero = 1002, .camp = 1, .isComputer = true},
                       {.hero = 1003, .camp = 0}});
    const auto tower = std::ranges::find_if(battle->Units(), [](const auto& each) {
        return each.second.Is(Kinds::towers) && each.second.camp == 1;
    });
    ASSERT_NE(tower, battle->Units().end());
    // The tower's radius plus that of a hero's body: the hero just touches the tower here and
    // can't step aside towards it.
    const Point edge = tower->second.mover.at + Point{tower->second.now.radius + WalkMap::body, 0};
    battle[2].mover.at = edge;
    // The two heroes of camp 1 start 400 apart, with the enemy another 1200 further on. They must
    // end up more than 800 apart.
    battle[1].mover.at = edge + Point{400, 0};
    battle[3].mover.at = edge + Point{1600, 0};
    battle.Step(3 * second);
    EXPECT_GT(Distance(battle[1].mover.at, battle[2].mover.at), 800);
    // Counts the enemy's wounds that come from hero 2. Stepping aside must not keep the computer's
    // hero from attacking.
    EXPECT_GT(std::ranges::count(battle[3].own->wounds, Id(2), &Wound::by), 0) << "it fights on";
}

TEST(Battles, TheComputersHeroesDontRunToAndFro) {
    std::vector<Player> players;
    for (int hero = 1001; hero <= 1005; ++hero) players.push_back({.hero = hero, .isComputer = true});
    TestBattle battle(players);
    int turns = 0;   // back where they came from
    // Everything starts at zero. In the first frame `way` is therefore the hero's whole position,
    // but the product with a zero vector is 0 and no turn is counted.
    std::array<Point, 5> places{}, ways{};
    for (int frame = 0; frame < minute; ++frame) {
        battle.Step();
        for (int i = 0; i < 5; ++i) {
            const Point at = battle[Battle::HeroOf(i)].mover.at, way = at - places[i];
            // The scalar product is negative if the directions differ by more than a right angle.
            // Going (-80, 60) after (100, 0) gives -8000, a turn; going (0, 100) gives 0, which is
            // none. Doubles keep the product from overflowing an int.
            turns += double(way.x) * ways[i].x + double(way.y) * ways[i].y < 0;
            places[i] = at;
            // Frames in which the hero stands still don't replace the last direction, so walking
            // back after a pause counts as a turn as well.
            if (way != Point{}) ways[i] = way;
        }
    }
    // Five heroes share this limit, so it allows fewer than 12 turns each in a minute on average.
    EXPECT_LT(turns, 60);
}

TEST(Battles, TheComputersHeroesDontTrembleBesideAPlayer) {
    TestBattle battle({{.hero = 1001}, {.hero = 1002, .isComputer = true}});
    battle.Step(29 * second);   // the computer's hero waits at a tower for the soldiers
    // Puts the player's hero within 300 of the computer's, which is closer than the computer
    // should put up with.
    battle[1].mover.at = battle[2].mover.at - Point{300, 0};
    int walked = 0;
    // Adds up the way of each frame rather than comparing start and end: a hero that trembles
    // covers a long way without getting anywhere. From 300 to 800 apart takes about 500, so a
    // limit of 2500 leaves room for a detour.
    for (int frame = 0; frame < 4 * second; ++frame) {
        const Point from = battle[2].mover.at;
        battle.Step();
        walked += Distance(from, battle[2].mover.at);
    }
    EXPECT_GT(Distance(battle[1].mover.at, battle[2].mover.at), 800);
    EXPECT_LT(walked, 2500) << "it steps aside, and stays there";
}

TEST(Battles, TheComputersHeroesFindAWayAroundATower) {
    TestBattle battle({{.hero = 1006, .camp = 1, .isComputer = true}}, "BattleScene5V5");
    battle.Step(35 * second);
    const Point besideATower{90137, 44233};   // on the short way to the hero's soldiers
    battle[1].mover.at = besideATower;
    battle[1].own->lane = 2;
    // The hero has been moved by hand, so a way planned from its former place must go; it has to
    // find a new one from beside the tower.
    battle[1].way.clear();
    battle.Step(10 * second);
    EXPECT_GT(Distance(battle[1].mover.at, besideATower), 15000);
}

TEST(Battles, TheComputersHeroesDontWaitAtHome) {
    TestBattle battle({{.hero = 1006, .camp = 1, .isComputer = true}}, "BattleScene5V5");
    battle.Step(35 * second);
    battle[1].mover.at = battle[1].home;
    battle[1].own->lane = 0;
    battle[1].way.clear();
    for (const auto& [id, unit] : battle->Units()) {
        // Units of the other lanes are left alone. The loop sees the units as const, so changes go
        // through battle[id].
        if (unit.lane || !unit.Is(EROLE_SOLIDER | Kinds::towers)) continue;
        if (unit.camp == 0) battle[id].reviveFrame = 10 * minute;
        // The short way to them leads past a tower of the middle lane.
        if (unit.Is(EROLE_SOLIDER)) battle[id].mover.at = {76000, 98000};
    }
    battle.Step(5 * second);
    // Having left home by more than 5000 shows that the hero has found a way to its lane and isn't
    // stuck at the start.
    EXPECT_GT(Distance(battle[1].mover.at, battle[1].home), 5000);
}

TEST(Battles, ComputerPlayersGetVaryingHeroesAndNames) {
    const Content& content = TestBattle::Content();
    std::set<int> heroes;
    std::set<std::string> names;
    for (std::uint64_t match = 1; match <= 20; ++match) {
        // The match number is the seed, so the same twenty matches are drawn in every run and a
        // failure can be repeated.
        Random random{match};
        const int player = 1002;
        // The player's hero counts as taken and as the first of its side. Four more are drawn to
        // complete that side, then five for the other one.
        std::vector<int> taken{player}, side{player};
        std::vector<std::string> known{"Ann"};
        std::set<std::string> roles{content.FindHero(player)->role};
        while (taken.size() < 10) {
            // Only the side and its roles start afresh. `taken` goes on growing, because no hero
            // may appear twice in the whole match.
            if (taken.size() == 5) {   // now for the other side
                EXPECT_EQ(roles.size(), 5u);
                side.clear();
                roles.clear();
            }
            const DrawnHero drawn = DrawHero(content, taken, side, random);
            // Has to be checked before the hero is added to `taken` below, where it would find
            // itself.
            EXPECT_EQ(std::ranges::count(taken, drawn.hero), 0);
            EXPECT_TRUE(content.FindTalent(drawn.talent)) << drawn.talent;
            taken.push_back(drawn.hero);
            side.push_back(drawn.hero);
            roles.insert(content.FindHero(drawn.hero)->role);
            known.push_back(DrawName(content, known, "Ann", random));
            names.insert(known.back());
        }
        EXPECT_EQ(roles.size(), 5u);
        // A set drops duplicates, so equal sizes mean that all ten names differ, the player's own
        // included.
        EXPECT_EQ(std::set(known.begin(), known.end()).size(), known.size());
        heroes.insert(taken.begin(), taken.end());
        // A player with a Chinese name gets companions from the Chinese list. A count of 1 also
        // shows that the name stands there only once.
        const std::string chinese = DrawName(content, {}, "林听雨", random);
        EXPECT_EQ(std::ranges::count(content.names.zh, chinese), 1);
    }
    // Twenty matches with ten heroes each make 200 places, and every hero of the content must have
    // turned up in at least one of them.
    EXPECT_EQ(heroes.size(), content.heroes.size());
    // Each match draws nine names, 180 in all; more than 40 of them must be different.
    EXPECT_GT(names.size(), 40u);
}

TEST(Battles, NobodyStrikesATowerFromOutOfItsRange) {
    TestBattle battle({{.hero = 1008, .camp = 1}});
    battle.Step();
    // CanBeHit matters here, because an inner tower takes no damage while the outer one stands,
    // and attacking it would prove nothing.
    const auto found = std::ranges::find_if(battle->Units(), [](const auto& each) {
        return each.second.Is(Kinds::towers) && each.second.camp == 0 && each.second.CanBeHit();
    });
    ASSERT_NE(found, battle->Units().end());
    const Unit& tower = found->second;
    constexpr int addsReach = 1008031;
    battle[1].own->FindSkill(addsReach)->level = 1;
    // Starts 8100 away, so that the skill's longer reach could tempt the hero to strike from where
    // the tower can't answer.
    battle[1].mover.at = tower.mover.at - Point{8100, 0};
    battle.Do({.kind = Command::Cast, .unit = 1, .skill = addsReach});
    battle.Step(5);
    battle.Do({.kind = Command::Attack, .unit = 1, .target = tower.id});
    battle.Step(2 * second);
    // Both checks are needed: the tower has been hit, so the hero did attack, and by then the hero
    // stands within the tower's own range.
    EXPECT_LT(tower.life, tower.now.maxLife);
    EXPECT_LE(Distance(battle[1].mover.at, tower.mover.at), tower.now.range);
}

TEST(Battles, WoundedHeroesHealNearTheirKettle) {
    TestBattle battle(Computers(2));
    Unit& hero = battle[1];
    const Unit* kettle = nullptr;
    for (const auto& [id, unit] : battle->Units())
        if (unit.kind == EROLE_BASE && unit.camp == hero.camp) kettle = &unit;
    // The vector leads from the kettle to the hero's home and is continued for 3900 beyond it, so
    // the hero stands on the side away from the kettle.
    hero.mover.at = hero.home + WithLength(hero.home - kettle->mover.at, 3900);   // just outside its range
    hero.life = hero.now.maxLife / 10;
    battle.Step(20 * second);
    // Multiplied out to avoid integer division: with a maximum of 1000, a life of 801 gives 8010 >
    // 8000 and passes, so the hero must be above 80 percent.
    EXPECT_GT(hero.life * 10, hero.now.maxLife * 8);
}

TEST(Battles, AreRefusedIfARuleIsMissing) {
    std::string text = TestBattle::ContentText();
    const std::string rule = "\"kettleHealPercent\"";
    // Renames the key instead of cutting it out, so the text remains valid JSON and only the rule
    // is missing. If the key weren't found, replace would throw std::out_of_range and the test
    // would fail.
    text.replace(text.find(rule), rule.size(), "\"other\"");
    try {
        Content::Read(text);
        FAIL() << "It has been read";
    } catch (const JsonError& error) {
        // The message has to give the whole path to the rule, so that whoever edits the tables can
        // find the place.
        EXPECT_TRUE(std::string_view(error.what()).ends_with("rules.buildings.kettleHealPercent is missing"))
            << error.what();
    }
}

TEST(Battles, TheSeaIsAnnouncedBeforeItTakesTheBuildings) {
    // A copy, so that the changed rules don't reach the other tests, which share the original
    // content.
    Content content = TestBattle::Content();
    content.rules.tide.minute = 2;
    // With the tide at minute 2 and a warning 1 minute ahead, the announcement is due at minute 1.
    // The checks below lie on either side of both times.
    content.rules.tide.warnMinutes = 1;
    const WalkMap map(TestBattle::MapText("SingleWay1v1"));
    Audience nobody;
    Battle battle(content, map, {.players = {{.hero = 1001}}}, nobody);
    battle.Begin();
    // Steps without any commands up to the given frame, then adds up what the towers have lost of
    // their life.
    const auto damageUntil = [&](int frame) {
        while (battle.Frame() < frame) battle.Step({});
        int missing = 0;
        for (const auto& [id, unit] : battle.Units())
            if (unit.Is(Kinds::towers)) missing += unit.now.maxLife - unit.life;
        return missing;
    };
    damageUntil(minute - second);
    EXPECT_FALSE(battle.Find(1)->Has(EffectKind::tide));
    EXPECT_EQ(damageUntil(minute + second), 0);
    ASSERT_TRUE(battle.Find(1)->Has(EffectKind::tide));
    // The state was added last, so it is at the back. It must last until the sea arrives, not just
    // for the moment of the announcement.
    EXPECT_EQ(battle.Find(1)->states.back().until, 2 * minute);
    EXPECT_GT(damageUntil(2 * minute + 10 * second), 0);
    EXPECT_TRUE(battle.Find(1)->Has(EffectKind::tide));
}

// One hero on the left and one on the right, both controlled by the test.
class Duels : public testing::Test {
protected:
    // Units are numbered in this order: unit 1 is hero 1001 of camp 1, and unit 2 is hero 1002 of
    // camp 0. Each test gets a fixture of its own, so nothing carries over between them.
    TestBattle battle{
        {{.hero = 1001, .talent = 700500, .camp = 1}, {.hero = 1002, .talent = 700700, .camp = 0}}};
    // Takes thousands: Put(1, 60) places unit 1 at x = 60000, y = 13000, which is the height at
    // which the duels take place.
    void Put(Id hero, int x, int y = 13) { battle[hero].mover.at = {x * 1000, y * 1000}; }

    void Raise(Id hero, int level) {
        const int points = battle[hero].own->points;
        while (battle[hero].level < level) {
            battle[hero].own->experience += battle->ExperienceForNextLevel(battle[hero].level);
            battle.Step(second);   // earns the level
        }
        battle[hero].own->points = points + level;
    }
};

TEST_F(Duels, HeroesWalkWhereTheyAreSteered) {
    const Point from = battle[1].mover.at;
    battle.Do({.kind = Command::Steer, .unit = 1, .face = 0});
    battle.Step(20);
    // The hero covers 172 in a frame, so 20 frames make 3440. The tolerance of 200 is a little
    // more than one frame's way.
    EXPECT_NEAR(battle[1].mover.at.x, from.x + 20 * 172, 200);
    EXPECT_EQ(battle[1].mover.kind, MoveKind::Walks);
    battle.Do({.kind = Command::Hold, .unit = 1});
    // Read without a step after the command: Hold has to stop the hero at once, not in the next
    // frame.
    const Point stood = battle[1].mover.at;
    battle.Step(5);
    EXPECT_EQ(battle[1].mover.at, stood);
    battle.Do({.kind = Command::GoTo, .unit = 1, .place = {30000, 13000}});
    battle.Step(10 * second);
    EXPECT_LT(Distance(battle[1].mover.at, {30000, 13000}), 500) << "past the base";
}

// A direction that is held meanwhile waits until the hero has arrived, also if it is released on the way.
TEST_F(Duels, MoveOrdersComeBeforeTheHeldDirection) {
    for (const bool letsGo : {false, true}) {
        // The place lies 5000 further along x, while the held direction 0x8000 leads the opposite
        // way. Following the stick first would therefore take the hero away from it.
        Put(1, 40);
        const Point from = battle[1].mover.at, place = from + Point{5000, 0};
        battle.Do({.kind = Command::Steer, .unit = 1, .face = 0x8000});
        battle.Do({.kind = Command::GoTo, .unit = 1, .place = place});
        battle.Step(10);
        if (letsGo) battle.Do({.kind = Command::Hold, .unit = 1});
        // The smallest distance is kept, because a hero whose stick is still held reaches the
        // place and then leaves it again. The final distance alone couldn't show the arrival.
        int nearest = 9999;
        for (int i = 0; i < 3 * second; ++i) {
            battle.Step();
            nearest = std::min(nearest, Distance(battle[1].mover.at, place));
        }
        EXPECT_LT(nearest, 500);
        // If the stick was released on the way, the hero stands at the place in the end; otherwise
        // it has turned to the held direction and walks off.
        EXPECT_EQ(battle[1].mover.IsMoving(), !letsGo);
        EXPECT_EQ(Distance(battle[1].mover.at, place) < 500, letsGo);
    }
}

TEST_F(Duels, AMoveOrderOntoARockEndsBesideIt) {
    Put(1, 40);
    battle.Do({.kind = Command::Steer, .unit = 1, .face = 0x8000});
    battle.Do({.kind = Command::GoTo, .unit = 1, .place = {42'000, 0}});
    // Steering waits for as long as the move order lasts. The order can't reach its exact place,
    // so it has to end beside the rock, or the stick would stay dead for good.
    EXPECT_TRUE(Battle::IsSteeringSuspended(battle[1]));
    battle.Step(10 * second);
    EXPECT_FALSE(Battle::IsSteeringSuspended(battle[1]));
}

// Otherwise clients would show the hero running there.
TEST_F(Duels, TeleportsAreReportedEvenWhileSteering) {
    battle.Do({.kind = Command::Steer, .unit = 1});
    battle.Do(
        {.kind = Command::Cheat, .unit = 1, .place = {60'000, 13'000}, .cheat = Combat::Cheat::Teleport});
    // Must be read before the next step: the hero is being steered, so one frame later it walks
    // again, and only the battle's own report of this kind tells clients about the jump.
    EXPECT_EQ(battle[1].mover.kind, MoveKind::PutThere);
    battle.Step();
    EXPECT_EQ(battle[1].mover.kind, MoveKind::Walks);
}

TEST_F(Duels, HeroesAreKilledAndRespawn) {
    Put(1, 60);
    Put(2, 61);
    battle[2].life = 200;
    // One frame in which the heroes come to see each other; only then can one attack the other.
    battle.Step();
    battle.Do({.kind = Command::Attack, .unit = 1, .target = 2});
    const int gold = battle[1].own->gold;
    // Stops as soon as the enemy has fallen, and after a minute at the latest. The ASSERT then
    // ends the test if nobody died.
    for (int i = 0; i < 60 * second && battle[2].IsAlive(); ++i) battle.Step();
    ASSERT_FALSE(battle[2].IsAlive());
    // A lower bound rather than an exact sum, as the hero may earn other gold during the fight.
    EXPECT_GE(battle[1].own->gold, gold + 200);
    EXPECT_EQ(battle[1].own->statistics.kills, 1);
    EXPECT_EQ(battle[2].own->statistics.deaths, 1);
    EXPECT_EQ(battle.said.count("first blood"), 1u);
    // At level 1 this makes 7 seconds. The hero is checked 5 frames before that time and 5 frames
    // after it, so the delay has to be right almost to the frame.
    const int deadSeconds = 5 + 2 * battle[2].level;
    battle.Step(deadSeconds * second - 5);
    EXPECT_FALSE(battle[2].IsAlive());
    battle.Step(10);
    EXPECT_TRUE(battle[2].IsAlive());
    EXPECT_EQ(battle[2].life, battle[2].now.maxLife);
    EXPECT_LT(Distance(battle[2].mover.at, battle[2].home), 1000);
}

// While the attack key is held, the command is repeated: all of that is one chase, which only goes so far.
// Pressing the key again starts a new one.
TEST_F(Duels, FleeingTargetsArentChasedFar) {
    Put(1, 50);
    Put(2, 54);
    const Point from = battle[1].mover.at;
    battle.Do({.kind = Command::Steer, .unit = 2, .face = 0});
    // Repeats the attack every 5 frames, 40 times, as a held key does. The result is the distance
    // from where the hero stood first, not from where this chase began.
    const auto chase = [&] {
        for (int i = 0; i < 40; ++i) {
            battle.Do({.kind = Command::Attack, .unit = 1, .target = 2});
            battle.Step(5);
        }
        return Distance(battle[1].mover.at, from);
    };
    const int first = chase();
    EXPECT_GT(first, 5000);
    // The target runs for 200 frames, so a hero without a limit would follow it further than 8000.
    EXPECT_LT(first, 8000);
    battle.Step(20);   // the player releases the key and presses it again
    Put(2, 62);
    // Both results count from the same start: if the first chase ended 6000 away, the second must
    // lead beyond 10000. The pause of 20 frames is what makes it a new chase.
    EXPECT_GT(chase(), first + 4000);
}

TEST_F(Duels, WhoeverStopsFleeingIsFollowedAgain) {
    Put(1, 50);
    Put(2, 53);
    battle.Do({.kind = Command::Steer, .unit = 2, .face = 0});
    for (int i = 0; i < 30; ++i) {
        // After 50 frames the hero has given up. The target stops now, while the attack goes on
        // being repeated without a pause, so no new press of the key can explain why the hero sets
        // off again.
        if (i == 10) {
            EXPECT_FALSE(battle[1].mover.IsMoving());   // it has given up
            battle.Do({.kind = Command::Hold, .unit = 2});
        }
        battle.Do({.kind = Command::Attack, .unit = 1, .target = 2});
        battle.Step(5);
    }
    EXPECT_LT(Distance(battle[1].mover.at, battle[2].mover.at), 2000);
}

TEST_F(Duels, AnAttackRightAfterASkillIsAChase) {
    // The heroes are 6000 apart, too far for a blow. The distance can shrink only if the attack
    // makes the hero run, although it has just cast a skill without a target.
    Put(1, 55);
    Put(2, 61);
    const int skill = 1001011;   // cast in a direction, so without a target
    battle[1].own->FindSkill(skill)->level = 1;
    battle.Do({.kind = Command::Cast, .unit = 1, .place = battle[2].mover.at, .skill = skill});
    for (int i = 0; i < 10; ++i) {
        battle.Do({.kind = Command::Attack, .unit = 1, .target = 2});
        battle.Step(5);
    }
    EXPECT_LT(Distance(battle[1].mover.at, battle[2].mover.at), 2500);
}

TEST_F(Duels, SkillsAreReadyWhenLearntAgain) {
    constexpr int skill = 1001011;
    const Command learn{.kind = Command::Learn, .unit = 1, .skill = skill},
        cast{.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = skill};
    battle.Do(learn);
    battle.Do(cast);
    battle.Step(second);
    // Takes the level of the skill away after it has been cast, while it would still be cooling
    // down. Learning it again has to clear that.
    battle.Do({.kind = Command::Cheat, .unit = 1, .cheat = Cheat::ResetLevel});
    battle.Do(learn);
    battle.Do(cast);
    // No step lies between the cast and this check. If the old cooldown still counted, the second
    // cast would be refused and another action, or none, would be found.
    EXPECT_EQ(battle[1].action.skillId, skill);
}

TEST_F(Duels, ASkillIsAChaseOfItsOwn) {
    Put(2, 55);
    Put(1, 62);
    // The hero must survive the blows, or the skill would find nobody to stun.
    battle[1].own->isInvulnerable = true;
    battle.Do({.kind = Command::Steer, .unit = 1, .face = 0});
    for (int i = 0; i < 30; ++i) {   // until the hero gives up, while the key is still held
        battle.Do({.kind = Command::Attack, .unit = 2, .target = 1});
        battle.Step(5);
    }
    battle.Do({.kind = Command::Hold, .unit = 1});
    // Places the target 7500 away, so that the caster has to walk first. The chase that the
    // attacks began is used up; the skill may only get there if it counts its way anew.
    battle[1].mover.at = battle[2].mover.at + Point{7500, 0};
    constexpr int stuns = 700700;
    battle.Do({.kind = Command::Cast, .unit = 2, .target = 1, .skill = stuns});
    int stunnedFrames = 0;
    for (int i = 0; i < 2 * second; ++i) {
        battle.Step();
        // Adds 1 for every frame in which the hero is stunned. A single look at the end could miss
        // a stun that has already worn off.
        stunnedFrames += battle[1].Has(EffectKind::stun);
    }
    EXPECT_GT(stunnedFrames, 0);
}

TEST_F(Duels, AnotherSkillEndsTheWayHome) {
    Put(1, 55);
    constexpr int wayHome = 100870, skill = 1001011;
    battle[1].own->FindSkill(skill)->level = 1;
    // Returns a copy of the action as it is two frames after the cast, so the results of several
    // casts can be compared.
    const auto cast = [&](int id) {
        battle.Do({.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = id});
        battle.Step(2);
        return battle[1].action;
    };
    const int arrival = cast(wayHome).hitFrame;
    // A journey that started again would arrive later than the first one.
    EXPECT_EQ(cast(wayHome).hitFrame, arrival) << "pressing it again changes nothing";
    EXPECT_EQ(cast(skill).skillId, skill);
}

// Players have no button for the way home there, so the computer's heroes walk, too.
TEST(Skills, NobodyTravelsHomeOnOneLane) {
    constexpr int wayHome = 100870;
    // This needs both things: the ten players do have the skill on the map with three lanes, so
    // its absence below is due to the single lane.
    EXPECT_TRUE(TestBattle(Computers(10), "BattleScene5V5")[1].own->FindSkill(wayHome));
    EXPECT_TRUE(TestBattle(Computers(1))[1].own->FindSkill(wayHome)) << "a lesson teaches it";
    TestBattle battle(Computers(10));
    EXPECT_FALSE(battle[1].own->FindSkill(wayHome));
    battle.Step();
    Unit& hurt = battle[1];
    // Wounded and 30000 from home, the hero can only recover this much by going back to its kettle
    // on foot.
    hurt.mover.at = hurt.home + Toward(FaceOfCamp(hurt.camp), 30000);
    hurt.life = hurt.now.maxLife / 10;
    battle.Step(30 * second);
    EXPECT_GT(hurt.life, hurt.now.maxLife / 2);
}

TEST_F(Duels, SkillsNeedLearningManaAndACooldown) {
    Put(1, 60);
    Put(2, 62);
    const int skill = 1001011;
    battle.Do({.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = skill});
    battle.Step(10);
    EXPECT_EQ(battle[2].life, battle[2].now.maxLife) << "not learnt yet";
    battle.Do({.kind = Command::Learn, .unit = 1, .skill = skill});
    // The second order must be refused, since the only point has been spent on the first.
    battle.Do({.kind = Command::Learn, .unit = 1, .skill = skill});
    EXPECT_EQ(battle[1].own->FindSkill(skill)->level, 1) << "there was one point";
    const int mana = battle[1].mana;
    battle.Do({.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = skill});
    battle.Step(10);
    EXPECT_LT(battle[2].life, battle[2].now.maxLife);
    EXPECT_TRUE(battle[2].Has(EffectKind::slow));
    // The skill costs 40. The margin of 5 allows for the mana that comes back during the 10
    // frames.
    EXPECT_NEAR(battle[1].mana, mana - 40, 5);
    const int life = battle[2].life;
    battle.Do({.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = skill});
    battle.Step(10);
    // Not an equality, because the enemy recovers a little life by itself; what matters is that it
    // loses none.
    EXPECT_GE(battle[2].life, life) << "not again so soon";
    // Together with the 10 frames before, this is enough for the cooldown to pass, so the last
    // cast must hit again.
    battle.Step(7 * second);
    battle.Do({.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = skill});
    battle.Step(10);
    EXPECT_LT(battle[2].life, life);
}

TEST(Skills, QueuedCastsExpire) {
    TestBattle battle({{.hero = 1012, .camp = 1}, {.hero = 1002, .camp = 0}});
    for (SkillSlot& slot : battle[1].own->skills) slot.level = 1;
    // Returns the slot rather than a result: its readyFrame stays 0 until the skill is really
    // cast, and so shows later what became of the order.
    const auto cast = [&](int skill) {
        battle.Do({.kind = Command::Cast, .unit = 1, .place = {30000, 13000}, .skill = skill});
        return battle[1].own->FindSkill(skill);
    };
    const SkillSlot* const cloud = cast(1012041);   // keeps the hero busy for three seconds
    battle.Step(20);
    EXPECT_GT(cloud->readyFrame, 0);
    const SkillSlot* const wind = cast(1012021);
    // Longer than the cloud lasts. If the waiting order were kept until then, the second skill
    // would be cast late and its readyFrame would no longer be 0.
    battle.Step(4 * second);
    EXPECT_EQ(wind->readyFrame, 0);
    // The same order works now that the hero is free, so the skill was refused before only because
    // its time had run out.
    cast(1012021);
    battle.Step(5);
    EXPECT_GT(wind->readyFrame, 0);
}

// What players order while their line is broken arrives once it is back.
TEST_F(Duels, LateOrdersStartNoFight) {
    const int skill = 1001011;
    battle.Do({.kind = Command::Learn, .unit = 1, .skill = skill});
    Put(1, 60);
    Put(2, 61);
    // Gives both kinds of orders and tells whether one of them has made the hero act at once.
    const auto fights = [&] {
        battle.Do({.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = skill});
        battle.Do({.kind = Command::Attack, .unit = 1, .target = 2});
        return battle[1].action.IsRunning();
    };
    battle.Do({.kind = Command::SetLineBroken, .unit = 1, .isLineBroken = true});
    battle.Step(3 * second);
    EXPECT_FALSE(fights());
    battle.Do({.kind = Command::SetLineBroken, .unit = 1});
    // The line is back, but 3 frames later orders still count as late. After 5 more they don't, so
    // the period of grace ends somewhere between 3 and 8 frames.
    battle.Step(3);
    EXPECT_FALSE(fights());
    battle.Step(5);
    EXPECT_TRUE(fights());
}

// The player has sent the hero far away, and then orders something else while the line is broken.
TEST_F(Duels, LateBlowsAndSkillsEndTheWayBefore) {
    // The flag tells whether the hero keeps walking. A late attack or cast isn't carried out, but
    // it still ends the way before; using an item leaves the way alone.
    const std::pair<Command, bool> orders[] = {
        {{.kind = Command::Attack, .unit = 1, .target = 2}, false},
        {{.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = 1001011}, false},
        {{.kind = Command::Use, .unit = 1, .item = 1}, true}};
    for (const auto& [order, walksOn] : orders) {
        Put(1, 40);
        Put(2, 50);
        battle.Do({.kind = Command::GoTo, .unit = 1, .place = {90000, 13000}});
        // Breaks the line and restores it in the same frame, so that the next order falls into the
        // time in which orders count as late.
        battle.Do({.kind = Command::SetLineBroken, .unit = 1, .isLineBroken = true});
        battle.Do({.kind = Command::SetLineBroken, .unit = 1});
        battle.Do(order);
        battle.Step(second);
        EXPECT_EQ(battle[1].mover.IsMoving(), walksOn) << order.kind;
    }
}

// The player keeps steering, or holds the attack key, while the hero is still striking.
TEST_F(Duels, SkillsWaitForTheCurrentBlow) {
    const int skill = 1001011;
    battle.Do({.kind = Command::Learn, .unit = 1, .skill = skill});
    // Each of these arrives after the cast and must not push it out while it waits for the blow to
    // end.
    const Command others[] = {{.kind = Command::Steer, .unit = 1},
                              {.kind = Command::Hold, .unit = 1},
                              {.kind = Command::Attack, .unit = 1, .target = 2}};
    for (const Command& other : others) {
        Put(1, 60);
        Put(2, 61);
        battle[2].life = battle[2].now.maxLife;
        // The rounds share one battle, so the hero is stopped and given 30 frames to finish what
        // the last round began.
        battle.Do({.kind = Command::Hold, .unit = 1});
        battle.Step(30);
        battle.Do({.kind = Command::Attack, .unit = 1, .target = 2});
        ASSERT_TRUE(battle[1].action.IsRunning());
        battle.Do({.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = skill});
        battle.Do(other);
        battle.Step(15);
        SkillSlot& slot = battle[1].own->skills[0];
        // A readyFrame in the future shows that the skill has been cast. The exchange sets it to 0
        // as well, so that the skill is ready for the next round.
        EXPECT_GT(std::exchange(slot.readyFrame, 0), battle->Frame()) << other.kind;
    }
}

// The hero has yet to strike in passing, or is too far away for that, when the player lets go of the stick.
TEST_F(Duels, ABlowThatWaitsOutlastsTheStick) {
    // In thousands: at 1000 the enemy is within reach and only the time for the blow is missing,
    // while at 3000 the hero also has to walk there.
    for (const int distance : {1, 3}) {
        Put(1, 60);
        Put(2, 60 + distance);
        battle[2].life = battle[2].now.maxLife;
        battle.Do({.kind = Command::Steer, .unit = 1, .face = 0x4000});
        // Delays the next blow by 5 frames. The stick is released after 2, so the blow is certain
        // to be still waiting.
        battle[1].nextBlowFrame = battle->Frame() + 5;
        battle.Do({.kind = Command::Attack, .unit = 1, .target = 2});
        battle.Step(2);
        // letsGo marks a released stick. A plain Hold is an order to stop and would be free to
        // cancel the blow.
        battle.Do({.kind = Command::Hold, .unit = 1, .letsGo = true});
        battle.Step(2 * second);
        EXPECT_LT(battle[2].life, battle[2].now.maxLife) << distance;
    }
}

// The player holds the attack key, with the enemy behind the hero, and changes from one key to another.
TEST_F(Duels, AHeroWhoFleesDoesntStepBackBetweenTwoKeys) {
    Put(2, 60);
    Put(1, 63);
    const Command attack{.kind = Command::Attack, .unit = 1, .target = 2};
    // Flees for two frames, then attacks for one while still steering, then releases the stick and
    // repeats the attack, as a held key does.
    const auto letGo = [&] {
        battle.Do({.kind = Command::Steer, .unit = 1, .face = 0});
        battle.Step(2);
        battle.Do(attack);
        battle.Step();
        battle.Do({.kind = Command::Hold, .unit = 1, .letsGo = true});
        battle.Do(attack);
    };
    letGo();
    const int x = battle[1].mover.at.x;
    // Two frames are the gap between two keys. The enemy is at the smaller x, so a hero who used
    // this gap to turn round would end with a smaller x than before.
    battle.Step(2);
    battle.Do({.kind = Command::Steer, .unit = 1, .face = 0x4000});
    battle.Step(2);
    EXPECT_GE(battle[1].mover.at.x, x);
    letGo();
    battle.Step(2 * second);   // the player presses no other key
    // Without another key the hero isn't fleeing any more, so the attack that is still wanted must
    // bring it back to the enemy. This keeps the delay from turning into a refusal.
    EXPECT_LT(Distance(battle[1].mover.at, battle[2].mover.at), 2000);
}

// The hero is steered after somebody who flees, while the attack key is held.
TEST_F(Duels, AChaseBeginsWhereThePlayerLetsGoOfTheStick) {
    Put(1, 50);
    Put(2, 53);
    for (const Id hero : {1, 2}) battle.Do({.kind = Command::Steer, .unit = hero, .face = 0});
    const Command attack{.kind = Command::Attack, .unit = 1, .target = 2};
    // Twelve rounds of 5 frames make 60, more than the 50 after which a standing hero gives up its
    // chase in another test here.
    for (int i = 0; i < 12; ++i) {
        battle.Do(attack);
        battle.Step(5);
    }
    battle.Do(attack);
    battle.Do({.kind = Command::Hold, .unit = 1, .letsGo = true});
    battle.Step(5);
    // If the chase were counted from the first attack, it would be used up by now and the hero
    // would stop together with the stick.
    EXPECT_TRUE(battle[1].mover.IsMoving());
}

TEST_F(Duels, ItemsAreMadeOfTheirParts) {
    // Writes the bag as text, such as "1105*2 " for two pieces of item 1105. Empty places are
    // skipped, so it doesn't matter where an item lies.
    const auto kinds = [&] {
        std::string found;
        for (const BagItem& place : battle[1].own->bag)
            if (place.item)
                found += std::to_string(place.item->id) + "*" + std::to_string(place.amount) + " ";
        return found;
    };
    const int attack = battle[1].now.attack;
    HeroPart& own = *battle[1].own;
    own.gold = 1000;
    battle.Do({.kind = Command::Buy, .unit = 1, .itemType = 1101});
    battle.Do(
        {.kind = Command::Buy, .unit = 1, .itemType = 1202});   // costs 950, minus 350 for the first item
    EXPECT_EQ(kinds(), "1202*1 ");
    // 1000 - 350 for the part, then 950 - 350 = 600 for the rest, leaves 50. The margin of 5
    // covers gold that comes in by itself.
    EXPECT_NEAR(own.gold, 50, 5);
    EXPECT_EQ(battle[1].now.attack, attack + 32);
    battle.Do({.kind = Command::Undo, .unit = 1});
    // Only the last purchase is undone: the part returns to the bag, and 50 + 600 = 650 gold are
    // there again.
    EXPECT_EQ(kinds(), "1101*1 ");
    battle.Do({.kind = Command::Sell, .unit = 1, .item = own.bag[0].id});
    // Selling brings 175, half of the price of 350.
    EXPECT_NEAR(own.gold, 650 + 175, 5);
    battle.Do({.kind = Command::Buy, .unit = 1, .itemType = ItemType::Potion});
    battle.Do({.kind = Command::Buy, .unit = 1, .itemType = ItemType::Potion});
    EXPECT_EQ(kinds(), "1105*2 ");
    // Away from home, where the kettle would heal the hero and hide whether the potion works.
    Put(1, 60);
    battle[1].life = 100;
    battle.Do({.kind = Command::Use, .unit = 1, .item = own.bag[0].id});
    EXPECT_EQ(kinds(), "1105*1 ");
    battle.Step(10 * second);
    EXPECT_GE(battle[1].life, 250);
}

// While a player is gone only for a moment, the computer neither spends the gold they are saving nor learns a
// skill for them.
TEST_F(Duels, TheComputerDelaysSpendingForAbsentPlayers) {
    battle.Step(2 * second);
    const HeroPart& own = *battle[1].own;
    const int points = own.points;
    // Without a point and some gold to spend, the checks below would pass or fail for the wrong
    // reason.
    ASSERT_TRUE(points && own.gold > 400);
    battle.Do({.kind = Command::SetComputerControl, .unit = 1, .playedByComputer = true});
    // After 9 seconds nothing may be spent yet, and after 11 the point has to be used: the delay
    // lies between the two.
    battle.Step(9 * second);
    EXPECT_EQ(own.points, points);
    EXPECT_GT(own.gold, 400);
    battle.Step(2 * second);
    EXPECT_EQ(own.points, 0);
}

// Covers whatever the table of equipment may contain.
TEST(Items, EffectsHaveTheirOwnTriggersAndTargets) {
    // Gives the same effects to the item and to the skill that it carries, so one helper serves
    // items that work by themselves as well as those that are used.
    const auto wears = [](std::vector<Effect> effects) {
        return Item{.id = 1399, .page = 6, .effects = effects, .skill = {.id = 13990, .effects = effects}};
    };
    const Item coat = wears({{.kind = EffectKind::thorns, .percent = 15, .when = When::hurt},
                             {.kind = EffectKind::shield,
                              .to = Whom::self,
                              .base = 200,
                              .ms = 3000,
                              .when = When::hurt,
                              .belowLifePercent = 30}});
    Item jar = wears({{.kind = EffectKind::damage, .base = 100, .when = When::used}});
    jar.rangeMm = jar.skill.rangeMm = 4000;
    jar.skill.aim = ESOP_INST;
    Trial battle({{.hero = 1001, .camp = 1}, {.hero = 1002, .camp = 0}});
    // The bag only points to the items. Both are declared before the battle, and so outlive it.
    battle[2].own->bag[0] = {.id = 901, .item = &coat, .amount = 1};
    battle[1].own->bag[0] = {.id = 902, .item = &jar, .amount = 1};
    // One exchange of blows: 12 frames for the attack, then 20 at rest. It tells whether the enemy
    // has a shield afterwards.
    const auto strike = [&] {
        battle.Do({.kind = Command::Attack, .unit = 1, .target = 2});
        battle.Step(12);
        battle.Do({.kind = Command::Hold, .unit = 1});
        battle.Step(20);
        return battle[2].Has(EffectKind::shield);
    };
    EXPECT_FALSE(strike());
    EXPECT_LT(battle[1].life, battle[1].now.maxLife) << "the thorns";
    // A quarter is 25 percent, below the limit of 30, so the same blow that brought no shield at
    // full life must bring one now.
    battle[2].life = battle[2].now.maxLife / 4;
    EXPECT_TRUE(strike());
    battle.Step(2 * second);
    const int life = battle[2].life;
    battle.Do({.kind = Command::Use, .unit = 1, .item = 902});
    // Checked without a step, since using the jar has to harm its target at once.
    EXPECT_LT(battle[2].life, life);
}

TEST_F(Duels, PetsDeliverRemotePurchases) {
    const int attack = battle[1].now.attack;
    HeroPart& own = *battle[1].own;
    own.gold = 1000;
    // Far from home, so that what the hero buys has to be brought by the pet.
    Put(1, 60);
    const auto buy = [&](int item) { battle.Do({.kind = Command::Buy, .unit = 1, .itemType = item}); };
    buy(1101);
    EXPECT_TRUE(own.bag[0].carriedByPet);
    battle.Do({.kind = Command::Undo, .unit = 1});
    EXPECT_FALSE(own.bag[0].item);
    battle.Step(5 * second);   // until the pet is ready again
    buy(1101);
    buy(1202);   // the hero already has a part of it
    EXPECT_EQ(own.bag[0].item->id, 1202);
    // Items that are still on their way are in the bag already, but they must not strengthen the
    // hero yet.
    EXPECT_EQ(battle[1].now.attack, attack);
    battle.Step(4 * second);
    EXPECT_EQ(own.courier.state, PetStatus::Transport);
    own.gold = 1000;
    buy(1102);
    // The pet is under way and can take nothing more. The purchase must be refused before it costs
    // anything, so the gold is exactly what it was.
    EXPECT_EQ(own.gold, 1000);
    battle.Step(25 * second);
    EXPECT_FALSE(own.bag[0].carriedByPet);
    EXPECT_EQ(battle[1].now.attack, attack + 32);
    EXPECT_EQ(own.courier.state, PetStatus::AtHome);
    battle.Do({.kind = Command::Undo, .unit = 1});
    EXPECT_EQ(own.bag[0].item->id, 1202) << "that was too late";
}

TEST_F(Duels, TheKettleTargetsTheEnemyItBurns) {
    const Unit* kettle = nullptr;
    for (const auto& [id, unit] : battle->Units())
        if (unit.kind == EROLE_BASE && unit.camp == 0) kettle = &unit;
    const Point near = kettle->mover.at - Point{5000, 0};
    battle[1].mover.at = near;
    battle.Step(5);
    // The target is what players see of the attack. It has to be set when the hero comes near, and
    // go back to 0, which is nobody, when the hero leaves.
    EXPECT_EQ(kettle->target, 1u);
    battle.Step(second);
    EXPECT_LT(battle[1].life, battle[1].now.maxLife);
    Put(1, 60);
    battle.Step(5);
    EXPECT_EQ(kettle->target, 0u);
}

TEST_F(Duels, TowersFallFromTheOutsideIn) {
    // Finds a building of camp 0 by its role and returns 0 if there is none. The ids are fetched
    // before the first tower falls, as a destroyed one can't be found any more.
    const auto post = [&](int role) {
        for (const auto& [id, unit] : battle->Units())
            if (unit.role == role && unit.camp == 0) return id;
        return Id(0);
    };
    const Id outer = post(4201), inner = post(4202);
    Unit& hero = battle[1];
    const auto strengthen = [&] {   // needed again after each level, which resets the hero's attributes
        hero.now.attack = 3000;
        hero.life = hero.now.maxLife = 100000;
    };
    strengthen();
    // Goes past the outer tower to the inner one. Even with an attack of 3000, the inner tower
    // must not lose anything while the outer one stands.
    Put(1, 88);
    battle.Do({.kind = Command::Attack, .unit = 1, .target = inner});
    battle.Step(5 * second);
    EXPECT_EQ(battle[inner].life, battle[inner].now.maxLife);
    Put(1, 72);
    battle.Do({.kind = Command::Attack, .unit = 1, .target = outer});
    battle.Step(5 * second);
    // A fallen tower is removed from the battle, so Find returns null.
    EXPECT_FALSE(battle->Find(outer));
    strengthen();
    battle.Do({.kind = Command::Attack, .unit = 1, .target = inner});
    battle.Step(15 * second);
    EXPECT_FALSE(battle->Find(inner));
    strengthen();
    battle.Do({.kind = Command::Attack, .unit = 1, .target = post(UnitRole::Base)});
    battle.Step(20 * second);
    EXPECT_EQ(battle->Winner(), 1);
}

TEST_F(Duels, CommonSkillsHaveTheirLimits) {
    // The fixture's heroes have other talents, so this test needs a battle of its own with 701000
    // and 700600.
    TestBattle otherBattle(
        {{.hero = 1001, .talent = 701000, .camp = 1}, {.hero = 1002, .talent = 700600, .camp = 0}});
    for (const Id id : {1, 2}) otherBattle[id].mover.at = {60000 + int(id) * 1000, 13000};
    otherBattle.Step();
    otherBattle.Do({.kind = Command::Cast, .unit = 1, .target = 2, .skill = 701000});
    otherBattle.Step(10);
    EXPECT_EQ(otherBattle[2].life, otherBattle[2].now.maxLife) << "it is for soldiers and wild creatures";

    // Supplies a point and clears the cooldown each time, so that neither can be the reason if the
    // slowing fails.
    const auto slow = [&] {
        otherBattle[1].own->points = 1;
        otherBattle[1].own->skills[0].readyFrame = 0;
        otherBattle.Do({.kind = Command::Learn, .unit = 1, .skill = 1001011});
        otherBattle.Do({.kind = Command::Cast, .unit = 1, .place = {70000, 13000}, .skill = 1001011});
        otherBattle.Step(10);
        return otherBattle[2].Has(EffectKind::slow);
    };
    EXPECT_TRUE(slow());
    // The slowed hero frees itself. The next attempt then has to fail although the skill hits,
    // which the battle reports as "withstands".
    otherBattle.Do({.kind = Command::Cast, .unit = 2, .skill = 700600});
    otherBattle.Step(8);
    EXPECT_FALSE(otherBattle[2].Has(EffectKind::slow));
    EXPECT_FALSE(slow()) << "free of it for a while";
    EXPECT_TRUE(otherBattle.said.contains("withstands"));
}

// Whatever a rune's skill does, the hero who has it does better.
TEST(Runes, HaveSkillsThatWork) {
    const auto hero = [](TestBattle& battle) -> Unit& { return battle[1]; };
    const auto foe = [](TestBattle& battle) -> Unit& { return battle[2]; };
    const auto attack = [](TestBattle& battle, Id target, int frames) {
        battle.Do({.kind = Command::Attack, .unit = 1, .target = target});
        battle.Step(frames);
    };
    const auto burn = [&](TestBattle& battle) {   // a skill of the enemy
        // Puts the state on the hero directly instead of having the enemy cast something. Its end,
        // 1 << 30, lies far beyond any of these battles, so it burns all the while.
        hero(battle).states.push_back({.kind = EffectKind::burn,
                                       .value = 100,
                                       .until = 1 << 30,
                                       .from = 2,
                                       .skill = 1002011,
                                       .since = battle->Frame()});
        battle.Step(11);
    };
    const auto leftOf = [&](TestBattle& battle, EffectKind kind) {   // duration of such a state in frames
        for (const State& state : foe(battle).states)
            if (state.kind == kind) return state.until - state.since;
        return 0;
    };
    // One row for each rune: how to make its skill work, and a number that must be greater with it
    // than without.
    const struct {
        RuneSkillId skill;
        std::function<int(TestBattle&)> measure;
        const char* map = "SingleWay1v1";
    } rows[] = {
        {RuneSkillId::struckFlint,
         [&](TestBattle& battle) {
             attack(battle, 2, 16);
             // Negated, because here less life of the enemy is the better result.
             return -foe(battle).life;
         }},
        {RuneSkillId::kindling,
         [&](TestBattle& battle) {
             attack(battle, 2, 70);
             return battle[1].Total(EffectKind::rage);
         }},
        {RuneSkillId::grassFire,
         [&](TestBattle& battle) {
             // With 1 life left the first blow kills, and the rune is measured by what the kill
             // brings.
             foe(battle).life = 1;
             attack(battle, 2, 16);
             return battle[1].now.magic;
         }},
        {RuneSkillId::closedShell,
         [&](TestBattle& battle) {
             burn(battle);
             return battle[1].life;
         }},
        {RuneSkillId::motherOfPearl,
         [&](TestBattle& battle) {
             battle.Do({.kind = Command::Learn, .unit = 1, .skill = 1001021});
             battle.Do({.kind = Command::Cast, .unit = 1, .skill = 1001021});
             battle.Step(6);
             return battle[1].Total(EffectKind::shield);
         }},
        {RuneSkillId::deepConch,
         [&](TestBattle& battle) {
             hero(battle).life = battle[1].now.maxLife / 4;
             burn(battle);
             return battle[1].Total(EffectKind::armour);
         }},
        {RuneSkillId::drift,
         [&](TestBattle& battle) {
             battle.Step(6 * second);
             return int(battle[1].mover.speed);
         }},
        {RuneSkillId::firmGround,
         [&](TestBattle& battle) {
             battle.Do({.kind = Command::Cast, .unit = 1, .skill = 100870});
             battle.Step(7 * second);
             return battle[1].Total(EffectKind::haste);
         }},
        {RuneSkillId::flotsam,
         [&](TestBattle& battle) {
             // Neither hero can be killed, so the gold earned in this minute doesn't depend on who
             // wins a fight.
             hero(battle).own->isInvulnerable = foe(battle).own->isInvulnerable = true;
             battle.Step(minute);
             return battle[1].own->goldEarned;
         }},
        {RuneSkillId::oldResin,
         [&](TestBattle& battle) {
             hero(battle).own->isInvulnerable = true;
             battle.Step(2 * minute);
             for (const auto& [id, unit] : battle->Units())
                 if (unit.role == 4401) {
                     hero(battle).mover.at = unit.mover.at + Point{1500, 0};
                     // Little mana leaves room for a gain, and a creature with 1 life falls to the
                     // first blow. Only one creature is needed, hence the break.
                     hero(battle).mana = 10;
                     battle[id].life = 1;
                     battle.Step();   // now the hero sees it
                     attack(battle, id, 19);
                     break;
                 }
             return battle[1].mana;
         },
         "BattleScene5V5"},
        {RuneSkillId::caughtInAmber,
         [&](TestBattle& battle) {
             battle.Do({.kind = Command::Cast, .unit = 1, .target = 2, .skill = 700700});
             battle.Step(4);
             return leftOf(battle, EffectKind::stun);
         }},
    };
    for (const auto& row : rows) {
        const auto measured = [&](std::vector<int> skills) {
            // Each measurement takes a new battle with the same set-up, so the rune's skill is the
            // only difference between the two numbers.
            TestBattle battle(
                {{.hero = 1001, .talent = 700700, .camp = 1, .runes = {.skills = std::move(skills)}},
                 {.hero = 1002, .camp = 0}},
                row.map);
            for (const Id id : {1, 2}) battle[id].mover.at = {60000 + int(id) * 1000, 13000};
            battle.Step();
            return row.measure(battle);
        };
        EXPECT_GT(measured({int(row.skill)}), measured({})) << int(row.skill);
    }
}

TEST(Skills, MountingTogglesTheRideState) {
    TestBattle battle({{.hero = 1007, .camp = 0}, {.hero = 1003, .camp = 1}});
    EXPECT_TRUE(battle[1].Has(EffectKind::ride));
    for (SkillSlot& slot : battle[1].own->skills) slot.level = 1;
    // The hero starts mounted, so the first cast has to dismount and the second to mount again.
    // The 12 seconds let the skill become ready in between.
    for (const bool rides : {false, true}) {
        battle.Do({.kind = Command::Cast, .unit = 1, .skill = 1007031});
        battle.Step(12 * second);
        EXPECT_EQ(battle[1].Has(EffectKind::ride), rides);
    }
}

TEST(Skills, CastOnAFriendAlsoAffectNearbyEnemies) {
    for (const int skill : {1006031, 1011041}) {
        // The skill's number contains its hero: 1006031 / 1000 is 1006, and 1011041 / 1000 is
        // 1011.
        Trial battle(
            {{.hero = skill / 1000, .camp = 1}, {.hero = 1001, .camp = 1}, {.hero = 1002, .camp = 0}});
        // Takes the caster 10'000 away from the others, so what happens to the enemy comes from
        // being near the friend and not near the caster.
        battle[1].mover.at.x -= 10'000;
        battle.Step();
        const int life = battle[2].life;
        battle.Do({.kind = Command::Cast, .unit = 1, .target = 2, .skill = skill});
        battle.Step(10);
        EXPECT_TRUE(battle[2].Has(EffectKind::shield)) << skill;
        EXPECT_EQ(battle[2].life, life) << skill;
        EXPECT_FALSE(battle[2].Has(EffectKind::reveal));
        // The two skills affect enemies differently: the first reveals them, the second harms
        // them. The friend gets a shield from both, and must neither lose life nor be revealed.
        if (skill == 1006031)
            EXPECT_TRUE(battle[3].Has(EffectKind::reveal));
        else
            EXPECT_LT(battle[3].life, battle[3].now.maxLife);
    }
}

// The hero stands still for the cloud as long as no command leads it away.
TEST(Skills, ANewMoveInterruptsAChanneledCloud) {
    const struct {
        const char* how;
        bool held, ends;   // held: the hero was being steered before, and still is
        Command then;
    } cases[] = {
        {"steered anew", false, true, {.kind = Command::Steer, .unit = 1, .face = 9000}},
        {"turned", true, false, {.kind = Command::Steer, .unit = 1, .face = 9000}},
        {"let go", true, false, {.kind = Command::Hold, .unit = 1}},
        {"clicked away", false, true, {.kind = Command::GoTo, .unit = 1, .place = {50'000, 13'000}}},
        {"taunted", false, true, {.kind = Command::Cast, .unit = 2, .target = 1, .skill = 1003041}},
    };
    for (const auto& [how, held, ends, then] : cases) {
        Trial battle({{.hero = 1012, .camp = 1}, {.hero = 1003, .camp = 0}});
        // Steering begins before the cast in the cases with `held`. Turning or releasing that
        // stick later is no new move, and so must not end the cloud.
        if (held) battle.Do({.kind = Command::Steer, .unit = 1});
        battle.Do({.kind = Command::Cast, .unit = 1, .place = battle[2].mover.at, .skill = 1012041});
        battle.Step(15);
        // Burning shows that the cloud works. Without this, the cases in which it ends would pass
        // even if it had never begun.
        ASSERT_TRUE(battle[2].Has(EffectKind::burn)) << how;
        battle.Do(then);
        battle.Step(12);
        // Asks for a skill too, because an ordinary blow also counts as a running action.
        EXPECT_EQ(battle[1].action.IsRunning() && battle[1].action.skill, !ends) << how;
        EXPECT_EQ(battle[2].Has(EffectKind::burn), !ends) << how;
    }
}

TEST(Skills, SomeCanBreakAStun) {
    Trial battle({{.hero = 1014, .talent = 700600, .camp = 1}, {.hero = 1001, .talent = 700700, .camp = 0}});
    for (const int frees : {1014031, 700600}) {
        // The enemy has to stun twice, so its skills are made ready again for the second round.
        for (SkillSlot& slot : battle[2].own->skills) slot.readyFrame = 0;
        battle.Do({.kind = Command::Cast, .unit = 2, .target = 1, .skill = 700700});
        battle.Step(8);
        ASSERT_TRUE(battle[1].Has(EffectKind::stun));
        // An ordinary skill must not start during the stun. That shows that the hero really is
        // held, and that the one cast next is an exception.
        battle.Do({.kind = Command::Cast, .unit = 1, .skill = 1014011});
        battle.Step(2);
        EXPECT_FALSE(battle[1].action.IsRunning());
        battle.Do({.kind = Command::Cast, .unit = 1, .skill = frees});
        battle.Step(5);
        EXPECT_FALSE(battle[1].Has(EffectKind::stun)) << frees;
    }
}

TEST(Skills, EnhancedOnesShareTheOriginalsLevel) {
    Trial battle({{.hero = 1016, .camp = 1}, {.hero = 1001, .camp = 0}});
    battle[1].level = 12;
    battle[1].own->points = 3;
    const auto level = [&](int skill) { return battle[1].own->FindSkill(skill)->level; };
    battle.Do({.kind = Command::Learn, .unit = 1, .skill = 1016111});
    // Learning the enhanced skill directly is refused, so all three points are still there for
    // what follows.
    EXPECT_EQ(level(1016111), 0) << "it is to be enhanced first";
    battle.Do({.kind = Command::Enhance, .unit = 1, .skill = 1016011});
    EXPECT_EQ(level(1016111), 1);
    battle.Do({.kind = Command::Learn, .unit = 1, .skill = 1016111});
    // Enhancing gave level 1 and learning adds one more. The original must show 2 as well, since
    // both read the same level.
    EXPECT_EQ(level(1016111), 2);
    EXPECT_EQ(level(1016011), 2);
}

TEST(Skills, DontMoveACreatureThatCantWalk) {
    TestBattle battle({{.hero = 1011}}, "BattleScene5V5");
    battle.Do({.kind = Command::Cheat, .unit = 1, .cheat = Cheat::RespawnWild, .amount = 4});
    battle.Step(second);
    const auto found =
        std::ranges::find(battle->Units(), EROLE_BOSS, [](const auto& each) { return each.second.kind; });
    ASSERT_NE(found, battle->Units().end());
    const Unit& barnacle = found->second;
    constexpr int hook = 1011011;
    battle[1].own->FindSkill(hook)->level = 1;
    // 6000 from the creature on the line towards the hero's home, so the hook flies straight at
    // it.
    battle[1].mover.at = barnacle.home + WithLength(battle[1].home - barnacle.home, 6000);
    battle.Do({.kind = Command::Cast, .unit = 1, .place = barnacle.home, .skill = hook});
    battle.Step(2 * second);
    // The damage proves that the hook has hit; only then does it mean something that the creature
    // is still in its place.
    EXPECT_LT(barnacle.life, barnacle.now.maxLife);
    EXPECT_EQ(barnacle.mover.at, barnacle.home);
}

TEST(Skills, AreFreeAndSoonReadyInAQuickBattle) {
    const WalkMap map(TestBattle::MapText("SingleWay1v1"));
    Audience nobody;
    // Casts the skill once in a new battle and returns what it cost: frames until it is ready
    // again, and the mana that is missing.
    const auto costs = [&](bool hasQuickSkills, int id, int heroId = 1001) {   // cooldown in frames, and mana
        Battle battle(TestBattle::Content(), map,
                      {.players = {{.hero = heroId, .talent = 700500}}, .hasQuickSkills = hasQuickSkills},
                      nobody);
        battle.Begin();
        Unit& hero = UnitOf(battle, 1);
        hero.own->FindSkill(id)->level = 1;
        const Command cast{.kind = Command::Cast, .unit = 1, .place = {60000, 13000}, .skill = id};
        // One frame with exactly this command. The cooldown is read straight afterwards, so it is
        // still complete.
        battle.Step({&cast, 1});
        return std::pair(hero.own->FindSkill(id)->readyFrame - battle.Frame(), hero.now.maxMana - hero.mana);
    };
    const auto [usual, mana] = costs(false, 1001011);
    // The skill has to cost something in a usual battle, or the 0 expected in the quick one would
    // prove nothing.
    EXPECT_GT(mana, 0);
    // The cooldown falls to a fifth and the mana to nothing, but a talent keeps both its usual
    // values.
    EXPECT_EQ(costs(true, 1001011), std::pair(usual / 5, 0));
    EXPECT_EQ(costs(true, 700500), costs(false, 700500)) << "a talent";
    EXPECT_EQ(costs(true, 1005031, 1005).first, 5 * second) << "being invisible, which lasts half as long";
}

// Even if somebody has all that shortens cooldowns.
TEST(Skills, HideOrHoldNobodyForMoreThanHalfOfAQuickBattle) {
    const WalkMap map(TestBattle::MapText("SingleWay1v1"));
    Audience nobody;
    const Rules& rules = TestBattle::Content().rules;
    // The two reductions multiply instead of adding up. If the rules said 40 and 80, what remains
    // would be 60 * 80 / 100 = 48, so the reduction would be 52 percent.
    const int mostCooldownPercent =
        100 - (100 - rules.fighting.maxCooldownPercent) * rules.skills.fireCooldownPercent / 100;
    for (const Hero& hero : TestBattle::Content().heroes)
        for (const Skill& skill : hero.skills) {
            Battle battle(TestBattle::Content(), map,
                          {.players = {{.hero = hero.id, .camp = 1}, {.hero = 1003, .camp = 0}},
                           .hasQuickSkills = true},
                          nobody);
            battle.Begin();
            Unit &caster = UnitOf(battle, 1), &foe = UnitOf(battle, 2);
            caster.own->FindSkill(skill.id)->level = skill.levels;
            // Some skills exist only in the saddle, so the hero is mounted or not as the skill
            // demands.
            caster.own->isRiding = skill.form == SkillForm::ridden;
            const Command cast{
                .kind = Command::Cast, .unit = 1, .place = {61'000, 13'000}, .target = 2, .skill = skill.id};
            int frames = 0;
            // The command is repeated in every frame, so the skill is cast again as soon as it is
            // ready, which is the worst case for the enemy.
            for (int i = 0; i < 100 * second; ++i) {
                // Skills may move either hero, and the enemy would die in time. Places, life and
                // cooldown reduction are therefore restored before every frame.
                caster.mover.at = {60'000, 13'000};
                foe.mover.at = cast.place;
                foe.life = foe.now.maxLife;
                caster.now.cooldownReduction = mostCooldownPercent;
                battle.Step({&cast, 1});
                // Adds at most 1 for a frame, even if several of these states hold at once.
                frames += caster.Has(EffectKind::hide) || foe.Has(EffectKind::stun) ||
                          foe.Has(EffectKind::root) || foe.Has(EffectKind::silence) ||
                          foe.Has(EffectKind::taunt);
            }
            // Half of the 100 seconds, with one second to spare for a cast that falls at the edge.
            EXPECT_LE(frames, 51 * second) << skill.id;
        }
}

// Whatever a skill does, it has a visible effect in the battle.
TEST(Skills, AllDoSomething) {
    for (const Hero& hero : TestBattle::Content().heroes)
        for (const Skill& skill : hero.skills) {
            TestBattle battle(
                {{.hero = hero.id, .camp = 1}, {.hero = 1003, .camp = 0}, {.hero = 1006, .camp = 1}});
            Unit& caster = battle[1];
            const auto put = [&](Id id, int x) { battle[id].mover.at = {x, 13000}; };
            caster.level = 18;
            caster.mana = caster.now.maxMana = 5000;
            // Only the skill under test is learnt, so whatever is reported below can't come from
            // another one of the caster's skills.
            for (SkillSlot& slot : caster.own->skills)
                if (slot.skill == &skill) {
                    slot.level = 1;
                    slot.charges = skill.charges;
                }
            // Hero 1007 starts mounted, so its plain skills need this as well: the saddle is set
            // only for the form that requires it.
            if (skill.form != SkillForm::plain || hero.id == 1007)
                caster.own->isRiding = skill.form == SkillForm::ridden;
            put(1, 60000);
            put(2, 62000);
            put(3, 58500);
            // With only 100 life left, the caster and the friend can both be healed visibly.
            caster.life = battle[3].life = 100;
            // The first effect decides whom the skill is aimed at: unit 3 is the friend and unit 2
            // the enemy. A skill without effects is aimed at the enemy.
            const bool forFriend = !skill.effects.empty() && skill.effects[0].to != Whom::foes;
            battle.Step();   // now they see each other
            // What was reported while the heroes caught sight of each other is discarded, or it
            // could pass for the work of the skill.
            battle.said.clear();
            battle.Do({.kind = Command::Cast,
                       .unit = 1,
                       .place = {62000, 13000},
                       .target = Id(forFriend ? 3 : 2),
                       .skill = skill.id});
            battle.Step(3 * second);
            EXPECT_TRUE(battle.said.count("casts")) << skill.id;
            EXPECT_FALSE(battle.said.count("fails")) << skill.id;
            // A leap may be all that a skill does, so having moved by more than 500 counts as an
            // effect, like harm, a state or something that appears.
            const bool moved = std::abs(battle[1].mover.at.x - 60000) > 500;
            EXPECT_TRUE(moved || battle.said.count("harm") || battle.said.count("state") ||
                        battle.said.count("appears"))
                << skill.id;
        }
}
}   // namespace
