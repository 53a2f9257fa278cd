/*
 * Checks the battle controllers from outside: a test raises the events that the server or an input
 * device would cause, lets frames pass, and reads the actors' values, models and raised events.
 * The fixture prepares the actors, and its helpers wrap attributes and hits into event arguments.
 * One frame lasts 50 ms, so 20 frames make a second. Many tests build on the state left by their
 * earlier lines, so the order of calls matters.
 */
#include "base/test_listener.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_model.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_stage.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/input/events.h"
#include "lobby/rooms/room_mgr.h"
#include <gmock/gmock.h>

namespace {
namespace Event = LevelEventDefine;
using GameMsg::MsgUserAttrib;
using testing::ElementsAre;

// Each test starts with hero 7 and soldier 8 at x = 3. Tests add further actors under other IDs.
struct Control : testing::Test, BattleStage {
    BattleStage& stage = Hero(7).Soldier(8, {3, 0, 0});

    // The default order of -1 marks an update without a sequence number, which is accepted
    // whatever came before.
    void Attrib(int id, MsgUserAttrib::USERATTR type, int value, int order = -1) {
        UserAttribArgs args{.ActorID = id, .AttribInfos = {{type, value, 0, order}}};
        RaiseActorEvent(id, Event::ELE_ACTOR_ATTRIB, args);
    }

    // The life is what the victim has left after the hit, not a difference. It can also be one of
    // the markers in SkillDamageArgs.
    void Hit(int attacker, int victim, int power, int life) {
        RaiseActorEvent(
            attacker, Event::ELE_SKILL_DAMAGE,
            SkillDamageArgs{attacker, SkillOf(StageHero, 150), {{victim, power, life, DamageType_Normal}}});
    }
};

TEST_F(Control, IgnoresOutdatedAttributes) {
    const auto after = [&](int order) {
        // Grows with each call, so a refused update is noticed: the second call sends 2 while the
        // life stays at 1.
        static int value = 0;
        Attrib(8, MsgUserAttrib::_USERATTRIB_LIFE, ++value, order);
        return stage[8].Value(HERO_CURR_HP) == value;
    };
    EXPECT_TRUE(after(5));
    EXPECT_FALSE(after(3));
    // An equal order is accepted; just smaller ones are outdated.
    EXPECT_TRUE(after(5));
    // A jump this far ahead is refused too, and isn't remembered, otherwise 6 would fail below.
    EXPECT_FALSE(after(10'000'006));
    // Applied without resetting the remembered order, which is still 5: hence 0 and 4 fail, and 6
    // passes.
    EXPECT_TRUE(after(-1));
    EXPECT_FALSE(after(0));
    EXPECT_FALSE(after(4));
    EXPECT_TRUE(after(6));
}

TEST_F(Control, AddsUpTeamStatistics) {
    Hero(9, {}, TeamA);
    Attrib(7, MsgUserAttrib::_USERATTRIB_TOTAL_MONEY, 300);
    // Replaces the 300 instead of adding to it, so the team has 450 + 200 = 650.
    Attrib(7, MsgUserAttrib::_USERATTRIB_TOTAL_MONEY, 450);
    Attrib(9, MsgUserAttrib::_USERATTRIB_TOTAL_MONEY, 200);
    EXPECT_EQ(battle.GetTeamStatistics(TeamA).m_TotalGold.Value(), 650);
    // The distance arrives in hundredths: 650 becomes a range of 6.5.
    Attrib(7, MsgUserAttrib::_USERATTRIB_ATTACK_DIST, 650);
    EXPECT_EQ(ActorSkillHelper::GetSkill(stage[7], SK_ATTACK, true)->RangeLength, 6.5f);

    Hero(10, {}, TeamB).Add(11, StageBoss);
    RaiseActorEvent(7, Event::ELE_ACTOR_KILL_INFO, KillInfoArgs{7, 10, {9}});
    // A boss counts for the team but not as a killed hero, so hero 7 stays at one kill.
    RaiseActorEvent(7, Event::ELE_ACTOR_KILL_INFO, KillInfoArgs{7, 11});
    EXPECT_EQ(stage[7].Value(HERO_STATICS_KILL_HERO_NUM), 1);
    EXPECT_EQ(stage[9].Value(HERO_STATICS_ASSIST_NUM), 1);
    EXPECT_EQ(stage[10].Value(HERO_STATICS_DEAD_NUM), 1);
    EXPECT_EQ(battle.GetTeamStatistics(TeamA).m_KillBoss.Value(), 1);
    // -2: red.
    EXPECT_EQ(battle.GetSituationAnalyticalData(HERO_STATICS_TOTAL_MONEY).listData.back().bossEvent, -2);
}

TEST_F(Control, AppliesDamageFromRemovedAttackers) {
    Hit(7, 8, 100, 900);
    EXPECT_EQ(stage[8].HitFrame, 0);   // flashes because the player's hero has hit it
    EXPECT_EQ(stage[8].Value(HERO_CURR_HP), 900);
    // There is no actor 99 on the stage, yet the victim's life must still follow the message.
    Hit(99, 8, 100, 800);
    EXPECT_EQ(stage[8].Value(HERO_CURR_HP), 800);
    // Without a reliable order, the power is subtracted from the current life: 800 - 30 = 770.
    Hit(7, 8, 30, SkillDamageArgs::unordered);
    // Displays the damage but leaves the life at 770.
    Hit(7, 8, 30, SkillDamageArgs::onlyShown);
    EXPECT_EQ(stage[8].Value(HERO_CURR_HP), 770);
}

TEST_F(Control, AFireMatchShowsAThousandTimesTheDamage) {
    const auto room = make<MobaRoom::Room>();
    room->RoomInfo = make<MobaRoom::RoomInfo>(MobaRoom::RoomType::FireMatch5V5);
    // Must match the ID given to SetCurRoom, which selects the room whose type decides the scale.
    room->RoomInfo->Id = 3;
    MobaRoom::RoomMgr::Instance().AddRoom(room);
    MobaRoom::RoomMgr::Instance().SetCurRoom(3);
    int shown = 0;
    const TestListener onDamage = [&](const ActorDamageArgs& damage) { shown = damage.power; };
    // Listens on the victim, because the damage event is raised there and not on the attacker.
    stage[8].AddEventListener(Event::ELE_ACTOR_DAMAGE, onDamage);
    Hit(7, 8, 30, 970);
    // 30 becomes 30,000 plus a random part from -1000 to 999. The life isn't scaled.
    EXPECT_NEAR(shown, 30'000, 1000);
    EXPECT_EQ(stage[8].Value(HERO_CURR_HP), 970);
}

TEST_F(Control, RemovesDeadActorsAfterADelay) {
    Add(9, StageMonster, {5, 0, 0});
    Kill(8).Kill(9);
    // 19 frames are 0.95 seconds, just before the soldier is hidden.
    Frames(19);
    EXPECT_TRUE(stage[8].Visiable.Value());
    Frames(22);   // hidden after one second, removed after two; other actors after three
    EXPECT_FALSE(Has(8));
    EXPECT_TRUE(Has(9));
    // That makes 61 frames or 3.05 seconds since the monster died.
    Frames(20);
    EXPECT_FALSE(Has(9));

    Soldier(10);
    stage[10].SetScreenVisible(false);
    Kill(10);
    EXPECT_FALSE(Has(10));   // removed at once, as it was off screen
}

TEST_F(Control, BringsHeroesBack) {
    Add(9, StageMonster, {5, 0, 0});
    Kill(7, 3000).Kill(9).Frames(10);
    EXPECT_FALSE(stage[7].Alive.Value());
    EXPECT_EQ(stage[7].Value(HERO_CURR_HP), 0);
    // Ten frames take 500 ms off the 3000.
    EXPECT_EQ(stage[7].Value(HERO_ALIVE_CD), 2500);
    // 80 frames are four seconds, longer than the three after which a dead monster would be
    // removed.
    Revive(7).Revive(9).Frames(80);
    EXPECT_TRUE(stage[7].Alive.Value() && stage[7].Visiable.Value());
    EXPECT_TRUE(stage[9].Alive.Value() && stage[9].Visiable.Value());   // its removal was canceled
}

TEST_F(Control, MovesAndTurnsActors) {
    Move(8, {10, 1, 4}, GOALTYPE_SEEK, 0);
    EXPECT_TRUE(stage[8].Moving.Value());
    EXPECT_EQ(stage[8].RoleModel()->Position(), Vector3(10, 1, 4));
    // Angle 0 points along x, which is a rotation of 90 degrees around the y axis.
    EXPECT_NEAR(stage[8].Rotation().EulerAngles().y, 90, 0.01f);
    EXPECT_NEAR(stage[8].RoleModel()->Rotation().EulerAngles().y, 0, 0.01f);   // the model turns a bit later
    Frames(4);
    EXPECT_NEAR(stage[8].RoleModel()->Rotation().EulerAngles().y, 90, 10);

    // Off screen, the model stays where it was. It catches up as soon as the actor is visible
    // again.
    stage[8].SetScreenVisible(false);
    Move(8, {20, 0, 4});
    EXPECT_EQ(stage[8].RoleModel()->Position(), Vector3(10, 1, 4));
    stage[8].SetScreenVisible(true);
    EXPECT_EQ(stage[8].RoleModel()->Position(), Vector3(20, 0, 4));

    stage[8].State.Set(STATE_JUMP, true, 1);
    stage[8].State.Set(STATE_MOVECASTING, true, 1);
    // While both states are set, neither the height of 5 nor the angle of 3 takes effect.
    Move(8, {21, 5, 4}, GOALTYPE_SEEK, 3);
    EXPECT_EQ(stage[8].RoleModel()->Position(), Vector3(21, 0, 4));
    EXPECT_NEAR(stage[8].Rotation().EulerAngles().y, 90, 0.01f);
    RaiseActorEvent(8, Event::ELE_ACTOR_GOAL, RTSMoveArgs{.type = GOALTYPE_SEEK});
    EXPECT_FALSE(stage[8].Moving.Value());
}

TEST_F(Control, SteersThePlayersHero) {
    std::vector<int> steps;
    const TestListener onForward = [&](const RTSForwardArgs& args) {
        // Notes a direction in whole degrees, or the negative ID when the hero stops: -7.
        steps.push_back(args.go && args.id == 7 ? int(args.dir * 57.3f) : -int(args.id));
    };
    GameEventManager& events = GameEventManager::Instance();
    events.AddEventListener(Event::RTS_MODULE_FORWARD, onForward);
    MoveJoystick& stick = MoveJoystick::Instance();
    stick.OnMove({}, 90);
    stick.OnMove({}, -1);
    stick.OnMoveEnd();
    // The keys are held in the order up, left, down, right, so this is left: 180 degrees on
    // screen, 360 on the map.
    KeyboardArgs left{KeyboardEvent::KeyCode::Left, KeyboardEvent::KeyEvent::KeyDown, {false, true}};
    events.RaiseEvent(Event::ELE_KEY_EVENT, {}, left);
    EXPECT_THAT(steps, ElementsAre(270, -7, 360));   // team A sees the map turned by 180 degrees
    using enum KeyboardEvent::KeyCode;
    using enum KeyboardEvent::KeyEvent;
    // Up and left give 135 + 180 = 315. Releasing left so soon after a press turns the hero at
    // once, to 270.
    for (KeyboardArgs key : {KeyboardArgs{Up, KeyDown, {true, true}}, {Left, KeyUp, {true}}, {Up, KeyUp}})
        events.RaiseEvent(Event::ELE_KEY_EVENT, {}, key);
    EXPECT_THAT(std::exchange(steps, {}), ElementsAre(270, -7, 360, 315, 270, -7));
    // With joystick and key at the same time, the one held longer continues.
    events.RaiseEvent(Event::ELE_KEY_EVENT, {}, left);
    // The stick takes over with 270. When it ends, the held key brings back 360.
    stick.OnMove({}, 90);
    stick.OnMoveEnd();
    KeyboardArgs none{Left, KeyUp};
    events.RaiseEvent(Event::ELE_KEY_EVENT, {}, none);
    EXPECT_THAT(std::exchange(steps, {}), ElementsAre(360, 270, 360, -7));
    // Nobody releases two keys at once.
    stage.Hero(10, {}, TeamB);
    FakeTime time;
    enum { LetsGo, KeepsOne, StrikesMeanwhile, MountsMeanwhile };
    // Each round presses up and left (315) and releases left after 100 ms, which delays the turn
    // to 270. The rounds differ in what happens before up is released: nothing, so 270 never
    // appears, or one of three things that bring the turn about.
    for (const int player : {LetsGo, KeepsOne, StrikesMeanwhile, MountsMeanwhile}) {
        KeyboardArgs two{Up, KeyDown, {true, true}}, one{Left, KeyUp, {true}};
        events.RaiseEvent(Event::ELE_KEY_EVENT, {}, two);
        time.Pass(100);
        // The clock must take over the faked time, or the press would still count as recent and
        // the hero would turn at once.
        Clocks::Client().Update();
        events.RaiseEvent(Event::ELE_KEY_EVENT, {}, one);
        if (player == StrikesMeanwhile) stick.OnAttack(false);
        // Hero 10 adds no step, as it isn't the player's. Enabling hero 7 again makes up for the
        // pending turn.
        if (player == MountsMeanwhile)
            for (const int rider : {10, 7})
                for (const bool isOn : {false, true}) stage[rider].SetEnable(isOn);
        // Lets the 50 ms of the release delay pass, so the timer turns the hero.
        if (player == KeepsOne)
            for (const float seconds : {0.05f, 0.f}) stage[7].Core->Timer().Update(seconds);
        events.RaiseEvent(Event::ELE_KEY_EVENT, {}, none);
    }
    // Somebody else mounts just as the player lets go of a gamepad's stick.
    stick.deviceAngles[MoveJoystick::Pad] = 90;
    // Must add nothing after the last -7, even with the pad's angle set.
    for (const bool isOn : {false, true}) stage[10].SetEnable(isOn);
    EXPECT_THAT(steps, ElementsAre(315, -7, 315, 270, -7, 315, 270, -7, 315, 270, -7));
}

TEST_F(Control, TellsWhatActorsDo) {
    std::vector<ActorFSMState> states;
    const TestListener onState = [&](const ActorFSMArgs& args) { states.push_back(args.fsmState); };
    stage[7].AddEventListener(Event::ELE_ACTOR_CHARACTER_FSM, onState);
    Move(7, {1, 0, 0}).Move(7, {2, 0, 0});
    const auto cast = [&](SkillStage stage) {
        RaiseActorEvent(7, Event::ELE_SKILL_MASTER,
                        SkillMasterArgs{.actor = 7, .id = SkillOf(StageHero, 210), .stage = stage});
    };
    cast(SK_CP);
    cast(SK_CBS);
    cast(SK_FINISH);
    Kill(7);
    using enum ActorFSMState;
    // Six actions give four events: the second move and one of the two cast stages add none.
    EXPECT_THAT(states, ElementsAre(Run, Battle, Idle, Death));
}
}   // namespace
