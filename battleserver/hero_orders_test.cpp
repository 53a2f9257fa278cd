/*
 * Plays scripted and random key presses against a running battle session and checks what becomes
 * of the hero. A press goes through `Hands`, which tells the client's map and sends the message to
 * the server; `Fights::Step` then runs a frame and lets the hands hear the result. Tests read the
 * outcome from the battle itself: a changed `nextBlowFrame` means a blow, a `readyFrame` above 0 a
 * skill that was cast, and the position shows where the hero went. The random tests use their loop
 * index as the seed, so the index in a failure's trace is enough to repeat it.
 */
#include "battleserver/test_player.h"
#include "protocol/messages/battle_commands.h"

// Players press and let go at random, as in a fight. Whatever else they do, they get what they want.
namespace {
using namespace Combat;
using namespace GameMsg;

// These are the ids that go into `Idskill`. The hero gets `stun` as the talent in the setup below.
constexpr int bash = 1001011, shield = 1001021, dash = 1001031, stun = 700700,   // stun needs a target
    wayHome = 100870;
enum Press { Turn, Veer, LetGo, Strike, Bash, Shield, Click };   // Veer: not away from the enemy

// A player on the client's real map. Everything arrives in the next frame.
class Hands : public NearPlayer {
public:
    using NearPlayer::NearPlayer;

    // Only the client's map learns `isTooFar`; the message names just the attacker and the target.
    // The flag must therefore fit the distance that the test has chosen.
    void Attack(bool isTooFar, Id target = 2) {
        map.OnAttack(isTooFar);
        MsgPlayerAttackTarget attack;
        attack.IdUser = 1;
        attack.IdTarget = target;
        Say(attack);
    }

    // The message names the enemy as target whatever the skill. `east` is the aim: 1 points away
    // from the enemy, who stands in the west, and -1 at them.
    void Cast(int skill, bool isTooFar, float east = 1) {
        map.OnAttack(isTooFar);
        MsgSkillActive cast;
        cast.IdUser = 1;
        cast.IdTarget = 2;
        cast.Idskill = std::uint32_t(skill);
        cast.Dx = east;
        Say(cast);
    }

    // `place` is in the battle's units, while the map and the message both take metres.
    void GoTo(Point place) {
        MsgPlayerMoveRequest walk;
        walk.IdUser = 1;
        walk.Dx = Metres(place.x);
        walk.Dy = Metres(place.y);
        map.GoTo(1, walk.Dx, walk.Dy);
        Say(walk);
    }

private:
    // Steering has no message of its own in `Do`: tests call `map.GoForward`, and the move or hold
    // message is sent from this callback. When `go` is false, the direction is ignored.
    void OnGoForward(std::uint32_t, float direction, bool go) override {
        MsgPlayerMoveByDirection move;
        move.User = 1;
        move.Dir = direction;
        MsgPlayerHoldRequest hold;
        hold.IdUser = 1;
        if (go)
            Say(move);
        else
            Say(hold);
    }
};

// A fight between the player's hero, unit 1, and a passive enemy, unit 2, who is kept at a fixed
// distance. Tests may change `distance` in the middle of a fight to let the enemy leave or come
// near.
class Fights {
public:
    // Logs in with the uid and token that the setup below lists for the first player, then
    // prepares both heroes so that only the test's presses matter.
    Fights(int random, int distance) : distance(distance), dice{std::uint64_t(random)} {
        hands.LogIn("7", "secret");
        hands.Load();
        Step(2);
        // Long random fights must not end with a death. The test that needs a dead enemy sets
        // `reviveFrame` itself.
        for (const Id id : {1, 2}) UnitOf(session.GetBattle(), id).own->isInvulnerable = true;
        // The setup lets the computer play this hero. From here on it is moved by `Step` alone.
        enemy.own->playedByComputer = false;
        for (SkillSlot& slot : hero.own->skills) slot.level = 1;
        session.Order(
            {.kind = Command::Cheat, .unit = 1, .place = {62'000, 13'000}, .cheat = Cheat::Teleport});
        // The enemy is placed before the session runs, so it can take a second step until it
        // stands beside the hero's new place.
        Step(2);
    }

    void Step(int frames = 1) {
        while (frames--) {
            // The enemy moves along with the hero, who can neither reach nor shake them off by
            // walking. A hero who follows a target out of reach thus goes on walking west until
            // the order ends.
            enemy.mover.at = hero.mover.at - Point{distance, 0};
            session.Step();
            hands.Hear();
        }
    }

    void Do(Press press) {
        switch (press) {
        // A full turn has 65536 steps, so this may lead anywhere, also away from the enemy.
        case Turn: return hands.map.GoForward(1, Radians(Face(dice.Below(65536))), true);
        // East is 0 and west, where the enemy is, 32768. The range from 17000 to 47999 is about 93
        // to 264 degrees, so each of these directions leads at least a little to the west.
        case Veer: return hands.map.GoForward(1, Radians(Face(17'000 + dice.Below(31'000))), true);
        case LetGo: return hands.map.GoForward(1, 0, false);
        case Strike: return hands.Attack(false);
        case Bash: return hands.Cast(bash, false);
        case Shield: return hands.Cast(shield, false);
        case Click:
            // Up to 3000 to the east or west, and up to 1000 to the other sides. Braces evaluate
            // their values from left to right, so a seed gives the same place each time.
            return hands.GoTo(hero.mover.at + Point{dice.Below(6000) - 3000, dice.Below(2000) - 1000});
        }
    }

    // Presses any of these every now and then.
    void Play(int frames, std::initializer_list<Press> presses) {
        // Each round of the inner loop has a chance of one in three, so two frames in three pass
        // without a press, and some get several. That makes half a press per frame on average, or
        // about ten in 20 frames. `presses` must not be empty.
        for (int i = 0; i < frames; ++i) {
            while (!dice.Below(3)) Do(*(presses.begin() + dice.Below(int(presses.size()))));
            Step();
        }
    }

    int distance;   // the enemy is always that far to the west of the player's hero
    Random dice;
    // Members are initialised in the order of declaration: the session needs this map, the hands
    // need the session, and the two references below need its units.
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, [] {
                        Session::Setup setup;
                        setup.players = {{.uid = "7", .hero = 1001, .talent = stun, .camp = 1},
                                         {.hero = 1002, .isComputer = true}};
                        setup.tokens = {"secret", ""};
                        return setup;
                    }()};
    Hands hands{session};
    // Taken once, so the units have to stay at the same address for the whole fight.
    Unit &hero = UnitOf(session.GetBattle(), 1), &enemy = UnitOf(session.GetBattle(), 2);
};

TEST(Hands, GetTheBlowThatTheyOrder) {
    for (int random = 0; random < 100; ++random) {
        SCOPED_TRACE(random);
        Fights fight(random, 900);
        fight.Play(20, {Turn, LetGo, Strike, Bash, Shield, Click});
        fight.Play(13, {Turn, LetGo, Bash, Shield, Click});   // else the key would count as held
        fight.Do(Strike);
        // The next blow will move this frame on, which is how the loop notices it.
        const int before = fight.hero.nextBlowFrame;
        int idleFrames = 0;
        while (fight.hero.nextBlowFrame == before && idleFrames < 2) {
            // Turn and Click are left out because they may rightly call off the blow: one by
            // leading away from the enemy, the other by sending the hero elsewhere.
            fight.Play(1, {Veer, LetGo, Bash, Shield});
            const bool canStrike =
                !fight.hero.action.IsRunning() && fight.session.GetBattle().Frame() >= before;
            // Counts frames in a row in which the hero was free to strike but didn't. One is
            // tolerated, the second fails the test; a skill that runs in between starts the count
            // again.
            idleFrames = canStrike ? idleFrames + 1 : 0;
        }
        EXPECT_LT(idleFrames, 2);
    }
}

TEST(Hands, GetTheSkillThatTheyChoose) {
    for (int random = 0; random < 100; ++random) {
        SCOPED_TRACE(random);
        Fights fight(random, 900);
        // Bash is left out here, so its `readyFrame` is still 0 when the press that counts is
        // made.
        fight.Play(20, {Turn, LetGo, Strike, Shield, Click});
        fight.Do(Bash);
        fight.Play(20, {Turn, LetGo, Strike, Shield, Click});
        EXPECT_GT(fight.hero.own->FindSkill(bash)->readyFrame, 0);
    }
}

TEST(Hands, StopTheHeroWhenTheyLetGo) {
    for (int random = 0; random < 100; ++random) {
        SCOPED_TRACE(random);
        Fights fight(random, 900);
        fight.Play(20, {Turn, LetGo, Strike, Bash});
        // Makes sure that a direction is held, whatever the random presses have left, so that
        // there is something to let go of.
        fight.Do(Turn);
        fight.Step(3);
        fight.Do(LetGo);
        // The message arrives in the next frame, and the hero gets one more to stop.
        fight.Step(2);
        for (int i = 0; i < 20; ++i) {
            EXPECT_FALSE(fight.hero.mover.IsMoving());
            fight.Step();
        }
    }
}

// The player changes from key to key, and strikes or stuns the pursuer.
TEST(Hands, NeverTakeAFleeingHeroBack) {
    for (int random = 0; random < 100; ++random) {
        SCOPED_TRACE(random);
        // Odd seeds stun and even ones strike, each from a distance at which the hero would have
        // to walk back to the enemy.
        const bool stuns = random % 2;
        Fights fight(random, stuns ? 9000 : 4500);
        int x = fight.hero.mover.at.x;
        for (int i = 0; i < 8; ++i) {
            // Gives -0.5, 0 or 0.5 radians, at most 29 degrees off east. Each of these leads away
            // from the enemy, so x may never shrink.
            fight.hands.map.GoForward(1, float(fight.dice.Below(3) - 1) / 2, true);
            const int held = 3 + fight.dice.Below(5), pause = 1 + fight.dice.Below(3);
            for (int frame = 0; frame < held + pause; ++frame) {
                if (frame == held) fight.Do(LetGo);
                // The attack key is also pressed in the pauses, when no direction is held and the
                // hero would be most tempted to turn back.
                if (!fight.dice.Below(4)) {
                    if (stuns)
                        fight.hands.Cast(stun, true);
                    else
                        fight.hands.Attack(true);
                }
                fight.Step();
                EXPECT_GE(fight.hero.mover.at.x, x);
                x = fight.hero.mover.at.x;
            }
        }
    }
}

// They tap the attack key while they walk, or hold it, and then only flee.
TEST(Hands, LetTheHeroFleeWithoutALastBlow) {
    for (int random = 0; random < 100; ++random) {
        SCOPED_TRACE(random);
        Fights fight(random, 900);
        // Taps come every 17 frames, while a press every 5 frames counts as a held key.
        const bool taps = random % 2;
        const int frames = 5 + fight.dice.Below(60);
        for (int i = 0; i < frames; ++i) {
            if (i % (taps ? 17 : 5) == 0) fight.Do(Strike);
            fight.Play(1, {taps ? Veer : Turn});
        }
        int before = 0;
        for (int i = 0; i < 40; ++i) {
            if (i % 5 == 0) fight.hands.map.GoForward(1, float(fight.dice.Below(3) - 1) / 2, true);
            fight.Step();
            // A blow that was already due may still come in the first nine frames of the flight.
            // None may follow in the 31 after that.
            if (i == 8) before = fight.hero.nextBlowFrame;
        }
        EXPECT_EQ(fight.hero.nextBlowFrame, before);
    }
}

TEST(Hands, CanSendTheHeroAwayFromASkillsTarget) {
    Fights fight(1, 6000);
    fight.hands.Cast(stun, true);
    fight.Step(2);
    const Point place = fight.hero.mover.at + Point{1000, 0};
    // The place is in the east, the stun's target in the west, so the hero can only arrive if the
    // click ends the walk to the target.
    fight.hands.GoTo(place);
    fight.Step(40);
    EXPECT_LT(Distance(fight.hero.mover.at, place), 500);
}

// During a blow, the player sends the hero home, and then does something else.
TEST(Hands, CanChangeTheirMindAboutTheWayHome) {
    // Each press with whether the hero still goes home after it. Only letting go leaves the way
    // home as it was.
    const std::pair<Press, bool> presses[] = {
        {LetGo, true}, {Turn, false}, {Strike, false}, {Shield, false}, {Click, false}};
    for (const auto& [press, goesHome] : presses) {
        Fights fight(1, 900);
        fight.Do(Turn);
        fight.Step(3);
        fight.Do(Strike);
        fight.Step();
        // The way home has to be chosen while a blow runs, so that it is still waiting when the
        // next press comes.
        ASSERT_TRUE(fight.hero.action.IsRunning());
        fight.hands.Cast(wayHome, false);
        fight.Step();
        fight.Do(press);
        fight.Step(15);
        EXPECT_EQ(fight.hero.action.skillId == wayHome, goesHome) << press;
    }
}

// They tap the attack key during a blow, and steer for a moment before the next one.
TEST(Hands, GetOneBlowForATapBeforeAStep) {
    enum { Step, OtherDirection, OtherKey };   // only the first one is a step
    for (const int change : {Step, OtherDirection, OtherKey}) {
        SCOPED_TRACE(change);
        Fights fight(1, 900);
        fight.Do(Strike);
        fight.Step(10);
        // In the other two cases a direction is held before the tap. What follows is then a turn
        // or a change of keys, not the beginning of a step.
        if (change != Step) fight.hands.map.GoForward(1, 2.4f, true);
        fight.Step(3);
        const int first = fight.hero.nextBlowFrame;
        fight.Do(Strike);
        fight.Step();
        if (change == OtherKey) {
            fight.Do(LetGo);
            // So short a pause counts as going from one key to the next.
            fight.Step(2);
        }
        fight.hands.map.GoForward(1, change == Step ? 0 : 3, true);
        fight.Step(2);
        fight.Do(LetGo);
        fight.Step(15);
        const int second = fight.hero.nextBlowFrame;
        EXPECT_GT(second, first);
        fight.Step(25);
        // The tap has had its blow by now. After a step the hero leaves it at that; otherwise it
        // goes on striking by itself.
        EXPECT_EQ(fight.hero.nextBlowFrame == second, change == Step);
    }
}

// The same, but the enemy leaves before the blow.
TEST(Hands, CallOffAChaseByAStepAway) {
    for (const bool isAway : {true, false}) {
        Fights fight(1, 900);
        fight.Do(Strike);
        fight.Step(13);
        fight.Do(Strike);
        fight.Step();
        fight.hands.map.GoForward(1, isAway ? 0 : 3, true);
        fight.Step(2);
        fight.Do(LetGo);
        // Out of reach from now on, so a hero who still wants the blow has to run after the enemy,
        // and covers 2000 or more in the 60 frames.
        fight.distance = 3000;
        fight.Step();
        const Point from = fight.hero.mover.at;
        fight.Step(60);
        EXPECT_EQ(Distance(fight.hero.mover.at, from) < 2000, isAway);
    }
}

// They choose a skill for somebody out of reach, before or during a step, and let go.
TEST(Hands, CallOffASkillByAStepAwayFromItsTarget) {
    for (const auto& [isAway, isDuringStep] : {std::pair(true, false), {true, true}, {false, true}}) {
        Fights fight(1, 6000);
        // 0 is due east, and 3 radians are about 172 degrees, almost straight at the target.
        const float direction = isAway ? 0 : 3;
        if (isDuringStep) fight.hands.map.GoForward(1, direction, true);
        fight.Step();
        fight.hands.Cast(stun, true);
        fight.Step();
        fight.hands.map.GoForward(1, direction, true);
        fight.Step(6);
        fight.Do(LetGo);
        fight.Step(2);
        const int x = fight.hero.mover.at.x;
        fight.Step(6);
        EXPECT_EQ(fight.hero.mover.at.x < x, !isAway);
        // Even a hero who no longer walks to the target keeps the skill waiting for a while, and
        // casts it once the target is in reach.
        fight.distance = 4000;
        fight.Step(2);
        EXPECT_GT(fight.hero.own->FindSkill(stun)->readyFrame, 0) << "the target has come nearer";
    }
}

// They choose a skill for somebody out of reach, who then dies.
TEST(Hands, StopTheHeroOnceASkillHasNoTarget) {
    Fights fight(1, 7000);
    fight.hands.Cast(stun, true);
    fight.Step(10);
    EXPECT_TRUE(fight.hero.mover.IsMoving());
    // This counts as dead, without a blow that the invulnerable enemy would survive.
    fight.enemy.reviveFrame = forever;
    fight.Step();
    EXPECT_FALSE(fight.hero.mover.IsMoving());
}

// They send the hero home instead. Some seconds later, the target comes and is struck.
TEST(Hands, NoLongerWantASkillAfterItsSecond) {
    Fights fight(1, 6000);
    fight.hands.Cast(stun, true);
    fight.Step(2);
    fight.hands.Cast(wayHome, false);
    fight.Step(40);
    // The stun would now be in reach. Were it still waiting, it would be cast along with the blow.
    fight.distance = 900;
    fight.Do(Strike);
    fight.Step(3);
    EXPECT_EQ(fight.hero.own->FindSkill(stun)->readyFrame, 0);
}

// They choose a skill for somebody out of reach, and click on a soldier beside the hero.
TEST(Hands, CanStrikeInsteadOfFollowingASkillsTarget) {
    Fights fight(1, 7000);
    // Gives the first soldiers time to appear.
    fight.Step(11 * second);
    const auto& units = fight.session.GetBattle().Units();
    const auto soldier = std::ranges::find_if(units, [&](const auto& each) {
        return each.second.Is(Kinds::soldiers) && AreFoes(each.second, fight.hero);
    });
    ASSERT_NE(soldier, units.end());
    fight.hands.Cast(stun, true);
    fight.Step(2);
    // On the hero's own spot the soldier is surely in reach, while the stun's target remains 7000
    // away.
    UnitOf(fight.session.GetBattle(), soldier->first).mover.at = fight.hero.mover.at;
    fight.hands.Attack(false, soldier->first);
    fight.Step();
    EXPECT_EQ(fight.hero.action.target, soldier->first);
}

TEST(Hands, GoHomeOnceIfTheyPressTwice) {
    Fights fight(1, 9000);
    for (int i = 0; i < 2; ++i) {
        fight.hands.Cast(wayHome, false);
        fight.Step(110);
    }
    // A second way home left waiting by the second press would show here as a running action.
    EXPECT_FALSE(fight.hero.action.IsRunning());
}

// They tap the attack key again during a blow, and then choose a skill.
TEST(Hands, GetTheBlowThatTheyTapBeforeASkill) {
    for (const int frames : {3, 5, 9}) {   // 5: as often as a held key
        Fights fight(1, 900);
        fight.Do(Strike);
        fight.Step(frames);
        fight.Do(Strike);
        fight.Step();
        const int before = fight.hero.nextBlowFrame;
        fight.Do(Bash);
        fight.Step(40);
        EXPECT_GT(fight.hero.nextBlowFrame, before) << frames;
    }
}

// They hold the attack key, and then only want to get away.
TEST(Hands, DashAwayWithoutALastBlowAndGoOnAfterADashAtTheEnemy) {
    for (const bool isAway : {true, false}) {
        Fights fight(1, 900);
        // Six presses, five frames apart, count as a held key.
        for (int i = 0; i < 6; ++i) {
            fight.Do(Strike);
            fight.Step(5);
        }
        fight.hands.Cast(dash, false, isAway ? 1.f : -1.f);
        fight.Step();
        const int before = fight.hero.nextBlowFrame;
        fight.Step(40);
        // The enemy is moved along and is 900 away after either dash. If no blow comes, it is
        // because the order has ended, not for want of reach.
        EXPECT_EQ(fight.hero.nextBlowFrame == before, isAway);
    }
}

TEST(Hands, GoOnToTheClickedPlaceAfterASkill) {
    Fights fight(1, 900);
    const Point place = fight.hero.mover.at + Point{4000, 0};
    fight.hands.GoTo(place);
    fight.Step(5);
    fight.Do(Shield);
    fight.Step(60);
    EXPECT_LT(Distance(fight.hero.mover.at, place), 500);
}

TEST(Hands, DontRunBackToTheClickedPlaceAfterADash) {
    Fights fight(1, 3000);
    const int x = fight.hero.mover.at.x;
    fight.hands.GoTo(fight.hero.mover.at + Point{2000, 0});
    fight.Step(2);
    fight.hands.Cast(dash, false);
    fight.Step(60);
    // The clicked place is only 2000 away. A hero who still wanted to go there would have turned
    // round after the dash.
    EXPECT_GT(fight.hero.mover.at.x, x + 4000);
}

TEST(Hands, DontRunBackAfterASkill) {
    Fights fight(1, 4500);
    fight.hands.map.GoForward(1, 0, true);
    fight.Step(5);
    fight.hands.Attack(true);
    // The blow is out of reach and the shield needs no walk, so neither may draw the hero west
    // after the key is let go.
    fight.Do(Shield);
    fight.Step(4);
    fight.Do(LetGo);
    fight.Step();
    const int x = fight.hero.mover.at.x;
    fight.Step(20);
    EXPECT_GE(fight.hero.mover.at.x, x);
}

TEST(Hands, GetThreeSkillsInARow) {
    Fights fight(1, 900);
    fight.Do(Strike);
    fight.Step();
    for (const int skill : {dash, bash, shield}) {
        fight.hands.Cast(skill, false);
        fight.Step(2);
    }
    fight.Step(40);
    // The last skill has waited for both others, so it is the one that would be lost first.
    EXPECT_GT(fight.hero.own->FindSkill(shield)->readyFrame, 0);
}

TEST(Hands, AimASkillAheadOfADash) {
    Fights fight(1, 900);
    fight.hands.Cast(dash, false);
    fight.Step(2);
    fight.hands.Cast(bash, false);
    fight.Step(25);
    EXPECT_GT(fight.hero.own->FindSkill(bash)->readyFrame, 0);
    // As a signed number, a face just below a full turn is slightly negative: 65000 becomes -536.
    // The limit of 0x1000 is 22.5 degrees to either side of east, so a bash aimed at the enemy in
    // the west would fail.
    EXPECT_LT(std::abs(std::int16_t(fight.hero.mover.face)), 0x1000);
}
}   // namespace
