/*
 * Plays through the aiming of skills with fingers, mouse, keys and gamepad, and checks which
 * events are raised, in which order, and whom or what the skill hits. The Aiming fixture sets up a
 * hero, an enemy soldier and one skill button. Hold connects a skill to that button, and Hand
 * writes the events down as words, so that a test can compare a whole sequence as text. Told
 * returns these words and empties the record, so a comparison covers what has happened since the
 * last call. Input enters through the engine or directly through SkillInputMgr.
 */
#include "base/test_listener.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/events/events.h"
#include "battle/input/battle_input_business.h"
#include "battle/input/events.h"
#include "battle/input/gesture_marks.h"
#include "battle/input/skill_gesture_tips.h"
#include "battle/input/skill_indicator.h"
#include "battle/input/skill_input_kinds.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/minimap/events.h"
#include "battle/records/events.h"
#include "battle/records/record_helper.h"
#include "battle/targets/events.h"
#include "battle/targets/locked_head_panel.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/gamepad/game_pad_business.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/touch/ui_gesture.h"
#include "engine/input/clicks.h"
#include "engine/template.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;

// A skill button: a hot area with a joystick.
struct Button : Object, SkillButtonView {
    Ref<UIPanel> panel;
    UIPanel* Root() const override { return panel.get(); }

    GameUI::Joystick* Joystick() const override {
        return panel->Owner().Find("Joystick")->Get<GameUI::Joystick>();
    }

    void ShowJoystick(const Vector2& touch, int finger) override {
        // The touch is in pixels and the anchor in UI units, hence the division; Show gets the
        // unscaled touch.
        Joystick()->AnchorPosition = touch / UIRoot::Instance().Scale();
        Joystick()->Show(finger, touch);
    }

    void HideJoystick() override { Joystick()->Hide(); }
    void Show(bool show) override { panel->SetActive(show); }
};

struct Aiming : testing::Test, BattleStage {
    Aiming() {
        RegisterBattleInput();
        RegisterBattleTargets();
        // The settings belong to the shared SettingMgr, so both values that decide how a skill is
        // aimed are set here; tests for other devices change them before they create an input.
        settings.OperatorMode.SetValue(ESkillInputType::ESIT_Joystick);
        settings.TargetLockMode.SetValue(ETargetLockType::TargetLock);
        // Most positions below refer to these two: the hero at (50, 50), and an enemy three meters
        // to the right, in the direction (1, 0, 0).
        Hero(7, {50, 0, 50}, TeamB).Soldier(8, {53, 0, 50}, TeamA);
        button->panel = TestStage::Show(R"(
UIPanel Button
    UIGesture Area size=120,120
        + UIHotArea
    Joystick Joystick size=200,200 VirtualArea=0.25
        UIImage Background anchor=fill
        UIImage Arrow size=120,120
        UIImage Thumb size=40,40)");
        auto& area = Find<UIGesture>("Area");
        for (UIGesture::Heard* event : {&area.onTouchDown, &area.onTouchMotion, &area.onTouchUp,
                                        &area.onTouchSwipe, &area.onTouchDrag, &area.onPointHover})
            event->Add(bind<&Hand::OnGesture>(hand.get()));
        UIEventManager& events = UIEventManager::Instance();
        events.AddEventListener(BattleEvent::BATTLE_SKILL_INPUT_EVENT, bind<&Hand::OnInput>(hand.get()));
        events.AddEventListener(BattleEvent::BATTLE_GESTURE_TIP_OPEN, bind<&Hand::OnOpen>(hand.get()));
        events.AddEventListener(BattleEvent::BATTLE_GESTURE_TIP_CLOSE, bind<&Hand::OnClose>(hand.get()));
    }

    // Creates the button for a skill of the hero.
    SkillInput& Hold(SkillType type) { return Hold(ActorSkillHelper::GetSkill(stage[7], type, false)); }

    // Gestures on the button go to the skill that was created last. Earlier inputs still get their
    // keys through SkillInputMgr until they are recycled, so a test that switches skills or
    // devices has to recycle what it no longer needs.
    SkillInput& Hold(const Ref<HeroSkillModel>& skill) {
        skill->Level.SetValue(1);
        skill->Active.SetValue(true);
        hand->input = SkillInputMgr::Instance().CreateSkillInput(*skill);
        hand->input->View = button.get();
        hand->input->SetContext(skill.get());
        return *hand->input;
    }

    // The stage's frames come first, so that input posted to the engine has arrived as a gesture
    // when the manager updates the aim.
    void Aim(int frames = 8) {
        while (frames-- > 0) {
            Frames();
            SkillInputMgr::Instance().Update();
        }
    }

    struct Hand : Object {
        Ref<SkillInput> input;
        std::string told;
        // `true` means that the gesture is on the button itself. Clicks on the battlefield go
        // through SkillInputMgr::OnGesture instead.
        void OnGesture(const Gesture& gesture) { input->OnGesture(gesture, true); }

        void OnInput(const ActorSkillInputArgs& args) {
            // Indexed by the type of the event, so the order must match its enumeration: 1 is a
            // trigger, 4 a cancel.
            static constexpr const char* words[] = {"", "trigger ", "begin ", "end ", "cancel "};
            told += words[args.type];
        }

        void OnOpen() { told += "open "; }
        void OnClose() { told += "close "; }
        void OnSignal() { told += "signal "; }
        void OnPanel() { told += "settings "; }
        void OnLearn(SkillType skill) { told += "learn " + std::to_string(skill - SK_SKILL_1 + 1) + ' '; }
        // Keeps the latest state instead of a word, as tests ask whether the hero is walking now.
        void OnForward(const RTSForwardArgs& args) { walks = args.go; }
        bool walks = false;

        void OnWalk(const KeyboardArgs& args) {
            told += args.held[std::size_t(args.keyCode)] ? "walk " : "stop ";
        }
    };

    std::string Told() { return std::exchange(hand->told, {}); }

    // ---- A desktop with gamepad and mouse
    void Plug() {
        GamePadMgr::Instance().Load();
        // Needed for the keys: during BattleLoading, for example, they are ignored.
        UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
        Scene().BusinessSet().AddBusiness<GamePadBusiness>();
        Business<BattleInputBusiness>();
        UIEventManager::Instance().AddEventListener(BattleEvent::BATTLE_KEY_LEVEL_UP_SKILL,
                                                    bind<&Hand::OnLearn>(hand.get()));
        GameEventManager::Instance().AddEventListener(LevelEventDefine::RTS_MODULE_FORWARD,
                                                      bind<&Hand::OnForward>(hand.get()));
    }

    // The values describe a movement of the stick over time: {0.4, 1, 0} pushes it in two steps
    // and lets it go. Frames pass after each value, so the code sees the intermediate positions,
    // too.
    void Push(const char* axis, std::initializer_list<float> values) {
        for (const float value : values) {
            engine.Input().PostAxis(axis, value);
            Frames();
        }
    }

    void Key(const std::string& name, bool down) {
        engine.Input().PostKey({name}, down);
        Frames();
    }

    void PlaceCamera() {
        RegisterComponents<BattleCamera, Camera>();
        Data<BattleCameraDataMgr>();
        // The camera stands 13 meters high and 9 meters behind the hero. Looking down at 55
        // degrees, it meets the ground 13 / tan(55°) = 9.1 meters ahead, so the hero is almost
        // exactly in the middle of the screen.
        LoadTemplate("Node BattleCamera rotation=55,0,0 position=50,13,41\n"
                     "    + Camera fieldOfView=46 nearPlane=1 farPlane=80\n"
                     "    + BattleCamera\n",
                     "test", nullptr);
        Frames(2);
    }

    void ClickGround(Vector2 at) {   // with the right mouse button
        // The pointer has to be moved separately, because aiming with the mouse reads its position
        // from the engine and not from the gesture.
        engine.Input().PostHover(at);
        Frames();
        Gesture click{GestureKind::FingerDown};
        click.finger = 1;
        click.position = click.start = at;
        SkillInputMgr::Instance().OnGesture(click);
    }

    const Ref<Hand> hand = make<Hand>();
    const Ref<Button> button = make<Button>();
    BattleStage& stage = *this;
    SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    const Vector2 middle{640, 360};
};

TEST_F(Aiming, TheSettingsDecideHowSkillsAreAimed) {
    using enum ESkillInputType;
    // The device alone doesn't decide. With a joystick, the same target skill is aimed by gesture
    // or by stick depending on the lock mode, while a gamepad's kind depends on the shape that is
    // shown. Skills without an aim get the direct kind even if the device is set to gestures. The
    // rows with ESOT_None record combinations for which there is no way to aim.
    const struct {
        ESkillOperationType operation;
        ESkillShowType shown;
        ESkillInputType mode;
        ETargetLockType lock;
        ESkillInputOperatorType wanted;
    } cases[] = {
        {ESOP_TARGET, ESST_NONE, ESIT_Joystick, ETargetLockType::TargetPrecise, ESOT_Target_Gesture},
        {ESOP_TARGET, ESST_NONE, ESIT_Joystick, ETargetLockType::TargetLockHead, ESOT_Target_Joystick},
        {ESOP_TARGET, ESST_NONE, ESIT_Click, ETargetLockType::TargetPrecise, ESOT_Target_Click},
        {ESOP_INST, ESST_NONE, ESIT_Gesture, ETargetLockType::None, ESOT_Direct_Joystick},
        {ESOP_DIR, ESST_SECTOR, ESIT_Gamepad, ETargetLockType::None, ESOT_Direction_Gamepad_Sector},
        {ESOP_DIR, ESST_TTT, ESIT_Gamepad, ETargetLockType::None, ESOT_Direction_Gamepad_Rectangle},
        {ESOP_DIR, ESST_CROSS, ESIT_Joystick, ETargetLockType::None, ESOT_None},
        {ESOP_POSITION, ESST_WALL, ESIT_Gesture, ETargetLockType::None, ESOT_Position_Joystick},
        {ESOP_POSITION, ESST_NONE, ESIT_None, ETargetLockType::None, ESOT_None},
        {ESOP_RANGE_TARGET, ESST_NONE, ESIT_Click, ETargetLockType::None, ESOT_Position_Target_Joystick},
    };
    // OperatorTypeOf takes only the skill as an argument and reads the rest from the settings, so
    // these must be set before the call.
    for (const auto& c : cases) {
        settings.OperatorMode.SetValue(c.mode);
        settings.TargetLockMode.SetValue(c.lock);
        SkillModel skill;
        skill.OperationType = c.operation;
        skill.ShowRangeType = c.shown;
        EXPECT_EQ(SkillInputKind::OperatorTypeOf(skill), c.wanted) << c.operation << ' ' << c.shown;
    }
}

TEST_F(Aiming, ATapAimsAutomatically) {
    SkillInput& input = Hold(SK_SKILL_1);
    EXPECT_TRUE(input.Enable());
    finger.Press(middle);
    Aim(2);
    EXPECT_TRUE(input.Show());
    EXPECT_EQ(SkillInputMgr::Instance().CurrentSkillInput(), &input);
    finger.Lift();
    Aim(2);
    EXPECT_EQ(Told(), "begin trigger end ");
    EXPECT_EQ(stage[7].CurrentTarget.Value(), &stage[8]);
    // The finger never moved, so this direction comes from the soldier, who is exactly to the
    // right.
    EXPECT_EQ(input.Aim()->place, Vector3(1, 0, 0));

    // Without a target, directional skills are cast forward; skills that need a target aren't cast.
    Kill(8).Frames();
    // Otherwise the direction left over from the first cast could satisfy the check of the length
    // below.
    input.Data.Direction = {};
    finger.Tap(middle);
    Aim(2);
    EXPECT_EQ(Told(), "begin trigger end ");
    EXPECT_NEAR(input.Aim()->place.Length(), 1, 0.001f);
    Hold(SK_SKILL_3);
    finger.Tap(middle);
    Aim(2);
    // The aim begins with the press as usual, but on release there is nobody to hit, so it ends
    // with a cancel and without a trigger.
    EXPECT_EQ(Told(), "begin end cancel ");

    // If a skill only works on allies, the hint says that there are none.
    std::string hint;
    Window::reader = [&](const std::string& text) { hint = text; };
    SkillData forFriends = ActorSkillHelper::GetSkill(stage[7], SK_SKILL_3, false)->Data;
    // With these masks only allied heroes qualify. The soldier is dead and no other hero is on the
    // stage, so the caster evidently doesn't count as a target.
    forFriends.SkillModel.EnemyMask = 0;
    forFriends.SkillModel.TeamMask = EROLE_HEROS;
    Hold(make<HeroSkillModel>(forFriends, stage[7], true));
    finger.Tap(middle);
    Aim(2);
    // The reader refers to a local variable, so it must not stay in place after the test.
    Window::reader = {};
    EXPECT_EQ(Told(), "begin end cancel ");
    EXPECT_EQ(hint, "Battle.NobodyToHelp");
}

TEST_F(Aiming, TheStickAimsAndTheReleaseCasts) {
    SkillInput& input = Hold(SK_SKILL_2);   // targets a position up to 4 meters away
    finger.Press(middle);
    Aim(2);
    finger.Move(middle + Vector2(0, 95));
    Aim();
    // A push of 95 counts as a full one, so the aim is at the end of the range: 50 + 4 = 54.
    EXPECT_NEAR(input.Data.Position.z, 54, 0.1f);
    finger.Move(middle + Vector2(0, 40));
    Aim();
    // The distance isn't proportional to the push: 4 * 0.6^0.8 is about 2.66, so the aim lies at
    // 52.66.
    EXPECT_NEAR(input.Data.Position.z, 50 + 4 * std::pow(0.6f, 0.8f), 0.1f);
    finger.Lift();
    Aim(2);
    EXPECT_NEAR(input.Aim()->place.x, 50, 0.1f);
    EXPECT_EQ(Told(), "begin trigger end ");

    // Team A sees the map turned by 180 degrees.
    battle.PlayerTeam.SetValue(TeamA);
    Hold(SK_SKILL_1);
    finger.Press(middle);
    Aim(2);
    finger.Move(middle + Vector2(90, 0));
    Aim();
    EXPECT_NEAR(hand->input->Data.Direction.x, -1, 0.01f);
    EXPECT_NEAR(hand->input->Data.Angle, 180, 0.01f);
    finger.Lift();
}

TEST_F(Aiming, TheStickSelectsTheTargetNearestItsDirection) {
    // Aims a new skill in a direction on the screen, releases it and returns the hero's target. If
    // nothing was cast, this is still the target from the call before, which the last of the three
    // expectations relies on.
    const auto pointed = [&](Vector2 way) {
        SkillInput& input = Hold(SK_SKILL_3);
        finger.Press(middle);
        Aim(2);
        finger.Move(middle + way);
        Aim();
        finger.Lift();
        Aim(2);
        Told();
        const int found = GetCurrentEnemyId(stage[7]);
        SkillInputMgr::Instance().RecycleSkillInput(&input);
        return found;
    };
    Hero(9, {52, 0, 51.2f}, TeamA).Hero(10, {52, 0, 47}, TeamA);   // at angles of 31 and 56 degrees
    EXPECT_EQ(pointed({90, 0}), 9);                                // heroes have priority over the soldier
    // This push points 63 degrees downwards, which is 7 degrees from hero 10.
    EXPECT_EQ(pointed({40, -80}), 10);
    EXPECT_EQ(pointed({-90, 0}), 10);   // nobody is there, so it isn't cast

    // Actors that were only aimed at are no longer marked.
    SkillInput& input = Hold(SK_SKILL_3);
    finger.Press(middle);
    Aim(2);
    finger.Move(middle + Vector2(90, 0));
    Aim();
    EXPECT_TRUE(stage[9].Selected.Value());
    // Cancelling takes back the mark of the hero who was aimed at, but must leave the one that
    // belongs to the current target from the last cast.
    input.CancelSkill();
    EXPECT_FALSE(stage[9].Selected.Value());
    EXPECT_TRUE(stage[10].Selected.Value());   // the hero's current target

    // A quick flick finds a target, too.
    finger.Lift();
    Told();
    for (int flicks = 0; flicks < 3; ++flicks) {
        finger.Press(middle);
        finger.Move(middle + Vector2(90, 0), 2);
        Aim(1);
        finger.Lift();
        Aim(2);
        EXPECT_EQ(Told(), "begin trigger end ");
    }
    finger.Press(middle);
    for (const bool isDown : {true, false})   // within a single frame
        engine.Input().PostFinger(0, isDown, middle + Vector2(40, -80));
    // The move and the release arrive together, so the aim has to take in the last position
    // although no frame passed while the finger was there.
    Aim(2);
    EXPECT_EQ(Told(), "begin trigger end ");
    EXPECT_EQ(GetCurrentEnemyId(stage[7]), 10);
}

TEST_F(Aiming, AGamepadsStickAimsWhileTheKeyIsHeld) {
    using enum KeyboardEvent::KeyCode;
    using enum KeyboardEvent::KeyEvent;
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Gamepad);
    SkillInputMgr& inputs = SkillInputMgr::Instance();
    // Goes straight to SkillInputMgr, so for the engine the stick is still at rest. The cases
    // below in which the stick was pushed before the key use PostAxis, because at key down the
    // gesture asks the engine for the stick's position.
    const auto push = [&](Vector2 axis, float angle) {
        inputs.OnGamepadJoystick(GamepadEvent::PadJoystickIndex::RightJoystick, axis, angle);
    };
    SkillInput& input = Hold(SK_SKILL_2);
    EXPECT_FALSE(inputs.OnKey(Skill1, KeyDown));   // the key of another skill
    EXPECT_TRUE(inputs.OnKey(Skill2, KeyDown));
    EXPECT_NEAR(input.Data.Position.x, 53, 0.1f);   // at the position of the target
    push({0, 1}, 90);
    Aim(1);
    const float firstZ = input.Data.Position.z;   // moves gradually
    EXPECT_GT(firstZ, 50);
    EXPECT_LT(firstZ, 53);
    Aim(40);
    EXPECT_NEAR(input.Data.Position.z, 54, 0.1f);
    EXPECT_TRUE(inputs.OnKey(Skill2, KeyUp));
    EXPECT_EQ(Told(), "begin trigger end ");
    EXPECT_NEAR(input.Aim()->place.z, 54, 0.1f);
    // Also if it was pushed before the key.
    engine.Input().PostAxis("RStickY", -1);
    Frames();
    inputs.OnKey(Skill2, KeyDown);
    Aim(60);
    // A full push downwards: 50 - 4 = 46.
    EXPECT_NEAR(input.Data.Position.z, 46, 0.1f);
    inputs.OnKey(Skill2, KeyUp);
    // Then even a quick tap finds the target.
    engine.Input().PostAxis("RStickY", 0);
    engine.Input().PostAxis("RStickX", 1);
    Frames();
    Hold(SK_SKILL_3);
    Told();
    // The gamepad's Update searches for a target only in every third call. If its counter weren't
    // reset at key down, some of three short taps in a row would pass without a search and cast
    // nothing.
    for (int taps = 0; taps < 3; ++taps) {
        inputs.OnKey(Skill3, KeyDown);
        Aim(1);
        inputs.OnKey(Skill3, KeyUp);
        Aim(2);
        EXPECT_EQ(Told(), "begin trigger end ");
    }
}

TEST_F(Aiming, KeysCastAndAttackWithoutAMouse) {
    using enum KeyboardEvent::KeyCode;
    using enum KeyboardEvent::KeyEvent;
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    // In this mode releasing the key casts. In the others the aim would stay until a click.
    settings.ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
    SkillInputMgr& inputs = SkillInputMgr::Instance();
    // Holding a skill's key shows its aim, releasing it casts. There is no mouse yet, so it finds a target
    // itself.
    SkillInput& skill = Hold(SK_SKILL_1);
    inputs.OnKey(Skill1, KeyDown);
    EXPECT_TRUE(skill.Show());
    EXPECT_EQ(Told(), "begin ");
    inputs.OnKey(Skill1, KeyUp);
    Aim(2);
    EXPECT_EQ(Told(), "trigger end ");
    EXPECT_EQ(stage[7].CurrentTarget.Value(), &stage[8]);

    // The attack key attacks when pressed, and continues with the next target while held.
    SkillInput& attack = Hold(SK_ATTACK);
    inputs.OnKey(Attack, KeyDown);
    // An attack isn't aimed, so it raises neither a begin nor an end.
    EXPECT_EQ(Told(), "trigger ");
    EXPECT_EQ(stage[7].CurrentTarget.Value(), &stage[8]);
    Soldier(9, {51, 0, 50}, TeamA).Kill(8).Frames();
    attack.ContinueAttack();
    EXPECT_EQ(stage[7].CurrentTarget.Value(), &stage[9]);
    // Prefers a target in range to one that runs away.
    Soldier(10, {55.2f, 0, 50}, TeamA).Frames();
    ChangeCurrentTarget(stage[7], &stage[10]);
    attack.ContinueAttack();
    EXPECT_EQ(stage[7].CurrentTarget.Value(), &stage[9]);
    // For a tower, the distance to its wall counts, but not what a skill has added to the range.
    float& range = attack.Context()->RangeLength;
    stage.Add(11, StageTower, {50.3f + range, 0, 50}, TeamA);
    stage.Add(13, StageTower, {50.8f + range, 0, 50}, TeamA).Frames();
    // Raised only after the towers were placed, as their positions are calculated from the
    // original range. Their centers are 0.3 and 0.8 meters beyond it, and now both within the
    // raised one. Tower 11 is attacked because its wall is near enough; tower 13 would be, too, if
    // the added meter counted, but the attack goes to soldier 9 instead.
    range += 1;
    for (const auto& [tower, attacked] : {std::pair(11, 11), {13, 9}}) {
        ChangeCurrentTarget(stage[7], &stage[tower]);
        attack.ContinueAttack();
        EXPECT_EQ(stage[7].CurrentTarget.Value(), &stage[attacked]);
    }
    Kill(9).Kill(10).Kill(11).Kill(13).Frames();
    attack.ContinueAttack();
    inputs.OnKey(Attack, KeyUp);
    EXPECT_EQ(Told(), "");                                              // no target, and no hint either
    settings.TargetLockMode.SetValue(ETargetLockType::TargetPrecise);   // where touches attack on release
    Soldier(12, {51, 0, 50}, TeamA).Frames();
    inputs.OnKey(Attack, KeyDown);
    EXPECT_EQ(Told(), "trigger ");
}

TEST_F(Aiming, AClickOnTheLastHitButtonAttacks) {
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    SkillData skill = ActorSkillHelper::GetSkill(stage[7], SK_SKILL_3, false)->Data;
    // Changes a copy of the third skill's data, so the hero's own skill stays as it is. With the
    // mouse, an ordinary skill would keep aiming after this click and wait for the next one.
    skill.SkillModel.Type = SK_LASTHIT;
    skill.SkillModel.ID = SkillDefine::SKILL_LastHit;
    Hold(make<HeroSkillModel>(skill, stage[7], true));
    finger.Tap(middle);
    Aim(2);
    EXPECT_EQ(GetCurrentEnemyId(stage[7]), 8);
    EXPECT_FALSE(SkillInputMgr::Instance().CurrentSkillInput()) << "the next click is for the battle";
}

// Otherwise the right mouse button would move the hero. The mouse may move on before the release.
TEST_F(Aiming, ClickingABodyAttacksIt) {
    PlaceCamera();
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    Soldier(9, {53, 0, 51.5f}, TeamA).Add(10, StageTower, {46, 0, 57}, TeamA).Frames();
    Hold(SK_ATTACK);
    const auto click = [&](const Vector3& point) {
        engine.Input().PostHover(BattleCameraHelper::WorldToScreenPoint(point));
        Frames();
        // Cleared right before the click, so that a result other than 0 can only come from this
        // click.
        ChangeCurrentTarget(stage[7], nullptr);
        SkillInputMgr::Instance().OnGesture({.kind = GestureKind::FingerDown, .finger = 0});
        return GetCurrentEnemyId(stage[7]);
    };
    // Seen from about 55 degrees, a body 2 meters high covers 2 / tan(55°) = 1.4 meters of the
    // ground behind it. Soldier 9 stands 1.5 meters behind soldier 8, so with the width of the
    // body a click on his feet still hits 8. From a height of 1 meter upwards he is visible
    // himself. The tower stands apart and is hit at all three heights.
    for (const int id : {8, 9, 10})   // the second actor stands behind the first one, which is 2 meters high
        for (const float height : {0.f, 1.f, 1.9f})
            EXPECT_EQ(click(stage[id].Position() + Vector3(0, height, 0)), id == 9 && height < 1 ? 8 : id)
                << id << " " << height;
    // Both points are farther from the enemies' bodies than the half meter that a click may miss
    // by. The first is one meter from the hero, who isn't a target for his own attack.
    EXPECT_EQ(click({51, 0, 50}), 0);
    EXPECT_EQ(click({53, 0, 55}), 0);
}

// Targets, and when the attack ends, don't depend on the input device.
TEST_F(Aiming, TheNextTargetIsTheSameForAllInputDevices) {
    using enum KeyboardEvent::KeyCode;
    using enum KeyboardEvent::KeyEvent;
    // `ways` is indexed by this enumeration, so their orders must match.
    enum Way { ByStick, ByKeys, ByPad, ByMouse };
    static constexpr const char* ways[] = {"stick", "keys", "gamepad", "mouse"};
    // The soldier is 3 meters to the right, the hero 2 meters.
    constexpr int soldier = 8, hero = 9, other = 11;
    // The kind of actor matters as well as the distance. After the walk, the soldier is 3 + 2 = 5
    // meters away and is forgotten, while the hero is 2 + 3 = 5 meters away and is kept. After 2 +
    // 8 = 10 meters the hero is forgotten, too.
    const struct {
        const char* what;
        int first;     // first target
        float walks;   // meters to the left, where another hero stands
        bool flees;    // the first target runs away as soon as the hero stops
        int next;      // next target there
        bool casts;    // a skill for itself, on the way
    } cases[] = {
        {"a soldier is forgotten", soldier, 2, false, other},
        {"a hero close by isn't", hero, 3, false, hero},
        {"nor if it runs away then", hero, 3, true, hero},
        {"one that is left behind is", hero, 8, false, other},
        {"also if a skill is used on the way", hero, 8, false, other, true},
    };
    Plug();
    PlaceCamera();
    Hero(hero, {52, 0, 50}, TeamA).Hero(other, {20, 0, 50}, TeamA);
    // Kept in a Ref of its own because the next Hold replaces hand->input, and its context is
    // needed for each case.
    const Ref<SkillInput> attack = &Hold(SK_ATTACK);
    Hold(SK_SKILL_4);
    MoveJoystick& stick = MoveJoystick::Instance();
    for (const Way way : {ByStick, ByKeys, ByPad, ByMouse})
        for (const auto& c : cases) {
            SCOPED_TRACE(std::string(c.what) + ", by " + ways[way]);
            settings.OperatorMode.SetValue(way == ByStick ? ESkillInputType::ESIT_Joystick
                                                          : ESkillInputType::ESIT_Click);
            // Puts everyone back for the next case. The other hero waits 30 meters away, so that
            // he can't become a target during the walk.
            Move(7, {50, 0, 50}).Move(hero, {52, 0, 50}).Move(other, {20, 0, 50}).Frames();
            ChangeCurrentTarget(stage[7], &stage[c.first]);
            ActorSkillHelper::SendAttack(stage[7], &stage[c.first], attack->Context()->SkillID.Value());

            if (way == ByKeys) Key("a", true);
            if (way == ByPad) Push("Horizontal", {-0.4f, -1});
            if (way == ByMouse) ClickGround({500, 360});
            for (int i = 1; i <= 20; ++i) {
                // The stick reports its position again at each step, while keys, gamepad and mouse
                // were set once before the loop.
                if (way == ByStick) stick.OnMove({-1, 0}, 180);
                if (c.casts && i == 10) SkillInputMgr::Instance().OnKey(Skill4, KeyDown);
                Move(7, {50 - c.walks * float(i) / 20, 0, 50}).Frames();
            }
            // A click sends the hero to a position instead of steering in a direction, so it
            // doesn't set this.
            if (way != ByMouse) EXPECT_TRUE(hand->walks);
            if (way == ByStick) stick.OnMoveEnd();
            if (way == ByKeys) Key("a", false);
            if (way == ByPad) Push("Horizontal", {-0.4f, 0});
            // The test moves the hero itself, so it also has to raise the event that ends the walk
            // to the clicked position.
            if (way == ByMouse)
                RaiseActorEvent(7, LevelEventDefine::ELE_ACTOR_GOAL, RTSMoveArgs{.type = GOALTYPE_FOLLOW});
            EXPECT_FALSE(hand->walks);
            EXPECT_FALSE(stick.IsSteering(stage[7]));

            // One meter to the left of where the hero has stopped. He is now the nearest enemy,
            // and therefore the next target if the first one has been forgotten.
            Move(other, {49 - c.walks, 0, 50});
            // With a walk of 3 meters the hero is at 47, so the target is now 13 meters away. It
            // is kept all the same, since it was still close when the hero stopped.
            if (c.flees) Move(c.first, {60, 0, 50});
            Frames(3);
            SkillInputMgr::Instance().OnKey(Attack, KeyDown);
            SkillInputMgr::Instance().OnKey(Attack, KeyUp);
            EXPECT_EQ(GetCurrentEnemyId(stage[7]), c.next);
        }
}

// A second finger takes over the joystick without stopping the hero.
TEST_F(Aiming, ASecondFingerCanTakeOverTheStick) {
    Plug();
    BattleDataManager::Instance().ActivePlayer.SetValue(&stage[7]);
    PanelStage::Open("MoveJoystickPanel");
    const auto stickAngle = [] { return MoveJoystick::Instance().deviceAngles[MoveJoystick::Stick]; };
    ScriptedFinger first, second(1);
    first.Press({200, 200});
    Frames(2);
    first.Move({290, 200}, 5);
    Frames(10);
    EXPECT_NEAR(stickAngle(), 0, 1);
    second.Press({300, 300});
    Frames(2);
    first.Lift();
    // Checked after each step, because a stop of a moment would already interrupt the hero's walk.
    for (int i = 0; i < 10; ++i) {
        Frames();
        EXPECT_TRUE(hand->walks) << i;
    }
    EXPECT_NEAR(stickAngle(), 0, 1);
    // Taking over leaves the thumb where it was, so the stick's center is now 59 units to the left
    // of the second finger, at (241, 300). From there (241, 390) is straight up, which is 90
    // degrees.
    second.Move({241, 390}, 5);   // the thumb was 59 units to the right
    Frames(10);
    EXPECT_NEAR(stickAngle(), 90, 5);
    second.Lift();
    Frames(2);
    EXPECT_FALSE(hand->walks);
}

TEST_F(Aiming, AHeldStickSteersAgainAfterRespawn) {
    Plug();
    BattleDataManager::Instance().ActivePlayer.SetValue(&stage[7]);
    PanelStage::Open("MoveJoystickPanel");
    ScriptedFinger thumb;
    const auto dies = [&](bool dead) {
        stage[7].Alive.SetValue(!dead);
        Frames(5);
    };
    thumb.Press({200, 200});
    thumb.Move({290, 200}, 5);
    // The first round starts with a thumb that was put down while the hero was alive, the second
    // with the one that was put down again below while he was dead. In both, the hero must walk
    // without a further touch.
    for (const char* const when : {"it stayed there", "it came meanwhile"}) {
        Frames(5);
        EXPECT_TRUE(hand->walks) << when;
        dies(true);
        EXPECT_FALSE(hand->walks) << when;
        thumb.Lift();
        thumb.Press({200, 200});
        thumb.Move({290, 200}, 5);
        EXPECT_FALSE(hand->walks) << when;
        dies(false);
    }
    thumb.Lift();
    Frames(2);
    EXPECT_FALSE(hand->walks);
}

// A desktop's touch screen. The first touch already steers, and so does the first click afterwards.
TEST_F(Aiming, AFingerGetsTheStickUntilMouseOrKeysAreUsed) {
    using enum ESkillInputType;
    settings.OperatorMode.SetValue(ESIT_Click);
    Plug();
    BattleDataManager::Instance().ActivePlayer.SetValue(&stage[7]);
    PanelStage::Open("MoveJoystickPanel");
    engine.Input().PostAxis("Touch", 1);
    finger.Press({200, 200});
    finger.Move({290, 200}, 5);
    Frames(2);
    EXPECT_TRUE(hand->walks);
    // From here on the mouse counts as the device in use. The walk has to end although the finger
    // is lifted only at the end of the test.
    engine.Input().PostAxis("Touch", 0);
    Frames(2);
    EXPECT_FALSE(hand->walks);
    EXPECT_EQ(settings.OperatorMode.Value(), ESIT_Click);
    finger.Lift();
}

// Also if the player changes it during the battle.
TEST_F(Aiming, AReplayAimsWithWhatThePlayerUsed) {
    using enum ESkillInputType;
    DefineConfigMgr::SupportGamepad = true;
    RecordInfoManager::SetModel(SimulationPlayState::Rec);
    SettingConfig replayed;
    // Stands in for a replay: each recorded frame is decoded and applied to separate settings,
    // which then must show the device that the player used. The assertion also means that nothing
    // but settings may be recorded during this test.
    const TestListener onFrame = [&](const EventArg& data) {
        SettingConfigRecord record;
        ASSERT_EQ(DecodeData(record, *data.As<FrameData>()), AnyInputError::Success);
        RecordHelper::OnSettingConfig(replayed, record.content);
    };
    // Has to listen before the settings change and the input starts, or the first record with the
    // initial device would be missed.
    UIEventManager::Instance().AddEventListener(NormalEvent::RECORD_REC_FRAMEDATA, onFrame);
    settings.OperatorMode.SetValue(ESIT_Click);
    Plug();
    EXPECT_EQ(replayed.OperatorMode.Value(), ESIT_Click);
    for (const auto& [touches, used] : {std::pair(1.f, ESIT_Joystick), {0.f, ESIT_Click}}) {
        engine.Input().PostAxis("Touch", touches);
        Frames(2);
        EXPECT_EQ(replayed.OperatorMode.Value(), used);
    }
    Push("Horizontal", {1, 1, 0});
    EXPECT_EQ(replayed.OperatorMode.Value(), ESIT_Gamepad);
    // This and the gamepad's flag are global, so they would otherwise affect the tests that
    // follow.
    RecordInfoManager::SetModel(SimulationPlayState::NONE);
    DefineConfigMgr::SupportGamepad = false;
}

// A hero who attacks while walking keeps its target between two attacks.
TEST_F(Aiming, AttackingWhileWalkingKeepsTheTarget) {
    Plug();
    Hold(SK_ATTACK);
    Key("d", true);
    Key("space", true);
    SkillInputMgr::Instance().OnKey(KeyboardEvent::KeyCode::Attack, KeyboardEvent::KeyEvent::KeyDown);
    for (int i = 0; i < 30; ++i) {
        // Read before the next frames run, so that the target is also checked directly after the
        // first attack. A gap between two attacks would show up as 0.
        EXPECT_EQ(GetCurrentEnemyId(stage[7]), 8) << i;
        Frames();
    }
    Key("space", false);
    // The hero is still walking here, but no longer attacking, and then the target is dropped.
    Frames(12);
    EXPECT_EQ(GetCurrentEnemyId(stage[7]), 0);
}

TEST_F(Aiming, GamepadInputsDontInterfere) {
    using enum KeyboardEvent::KeyCode;
    using enum KeyboardEvent::KeyEvent;
    const std::string a = "joystick button 0", r1 = "joystick button 5", r2 = "joystick button 7",
                      rightStick = "joystick button 9";
    Plug();
    // One push of the right stick is one level.
    Push("RStickX", {0.2f, 0.6f, 0.9f, 1, 0.7f, 0.3f, 0});
    EXPECT_EQ(Told(), "learn 2 ");
    Push("RStickY", {0.3f, 1, 0.4f, 0});
    EXPECT_EQ(Told(), "learn 4 ");
    // A push that has aimed doesn't count, even if the skill can't be used yet.
    SkillInput& skill = Hold(SK_SKILL_2);
    for (const bool ready : {true, false}) {
        skill.SetEnable(ready);
        Key(a, true);
        // Key tells the engine that the button is down, and this passes the skill's key to the
        // manager; the test needs both.
        SkillInputMgr::Instance().OnKey(Skill2, KeyDown);
        Push("RStickX", {0.5f, 1});
        SkillInputMgr::Instance().OnKey(Skill2, KeyUp);
        Key(a, false);
        // The skill's key was released with the stick still fully pushed. Its way back to the
        // center must not be taken for a new push that learns a skill; the fresh push after the
        // loop learns one again.
        Push("RStickX", {0.8f, 0.5f, 0.2f, 0});
        EXPECT_EQ(Told(), ready ? "begin trigger end " : "");
    }
    Push("RStickX", {1, 0});
    EXPECT_EQ(Told(), "learn 2 ");

    // A held attack continues until its button is released, regardless of other buttons.
    Hold(SK_ATTACK);
    // Removes the target and gives the attack 12 frames to find another. The result is therefore
    // true only if the hero is still attacking, and not because of an earlier blow.
    const auto strikes = [&] {
        ChangeCurrentTarget(stage[7], nullptr);
        Frames(12);
        return bool(stage[7].CurrentTarget.Value());
    };
    Key(r1, true);
    EXPECT_TRUE(strikes());
    Frames(220);   // eleven seconds
    EXPECT_TRUE(strikes());
    // The other buttons go down before the attack's button is released and stay down, so the
    // release has to be noticed for this one button and not when all are up.
    Key(r2, true);
    Key(a, true);
    Key(r1, false);
    EXPECT_FALSE(strikes());
    Key(a, false);
    Key(r2, false);
    // Attacking and walking stop when the gamepad becomes a cursor.
    Key(r1, true);
    Push("Horizontal", {1});
    EXPECT_TRUE(hand->walks && strikes());
    // Pressing the stick switches to the cursor and, further below, back again. The attack's
    // button and the walking stick stay held meanwhile.
    Key(rightStick, true);
    Key(rightStick, false);
    EXPECT_FALSE(hand->walks || strikes());
    // Released while the gamepad was a cursor. After switching back, the attack must not go on as
    // if the button were still down, whereas the walk resumes.
    Key(r1, false);
    Key(rightStick, true);
    Key(rightStick, false);
    EXPECT_FALSE(strikes());
    EXPECT_TRUE(hand->walks) << "the stick is still pushed";
    // The first push after a pause counts.
    Push("Horizontal", {0});
    // As above, 220 frames are eleven seconds; without input for so long the gamepad's mode falls
    // back to None. The next push has to wake it and move the hero at the same time.
    Frames(220);
    ASSERT_EQ(GamePadMgr::Instance().Mode.Value(), GamePadMode::None);
    Push("Horizontal", {1});
    EXPECT_TRUE(hand->walks);
}

TEST_F(Aiming, AFingerOnTheAttackButtonKeepsAttacking) {
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
    Business<BattleInputBusiness>();
    Hold(SK_ATTACK);
    const auto strikes = [&] {
        ChangeCurrentTarget(stage[7], nullptr);
        Frames(12);
        return bool(stage[7].CurrentTarget.Value());
    };
    finger.Press(middle);
    Frames(2);
    EXPECT_TRUE(strikes());
    // The first call has removed the target once already, so this shows that the attack goes on
    // and wasn't a single blow from the press.
    EXPECT_TRUE(strikes());
    // The finger stays on the button all the time: the attack pauses while the player is away and
    // resumes on return without a new press.
    for (const bool isAway : {true, false}) {   // another window has the keyboard
        engine.Input().PostAxis("Away", isAway);
        Frames(2);
        EXPECT_EQ(strikes(), !isAway);
    }
    finger.Lift();
    Frames(2);
    EXPECT_FALSE(strikes());
    // A button that is hidden loses its finger.
    finger.Press(middle);
    Frames(2);
    EXPECT_TRUE(strikes());
    button->panel->SetActive(false);
    EXPECT_FALSE(strikes());
}

TEST_F(Aiming, TheMouseTakesOverFromAGamepadAtOnce) {
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    Plug();
    Hold(SK_ATTACK);
    Clicks mouse(engine.Input());
    ESkillInputType atPress{};
    const TestListener onGesture = [&](const Gesture& gesture) {
        // Notes the device at the moment of the press. Asking only after the frames below would
        // also accept a switch that came too late for this click.
        if (gesture.kind == GestureKind::FingerDown) atPress = settings.OperatorMode.Value();
    };
    engine.Input().OnGesture.Add(onGesture);
    // Both the left and the right button have to switch, each time starting from a gamepad that
    // has just been used.
    for (const int button : {0, 1}) {
        mouse.PutPadAside(false);
        Push("Horizontal", {1, 1, 0});
        EXPECT_EQ(settings.OperatorMode.Value(), ESkillInputType::ESIT_Gamepad);
        mouse.PutPadAside(true);
        mouse.Press(button, {100, 100});
        Frames(2);
        EXPECT_EQ(atPress, ESkillInputType::ESIT_Click) << "the first click already counts";
        mouse.Lift(button, {100, 100});
        Frames(2);
    }
}

TEST_F(Aiming, AGamepadIsACursorWhileAWindowCoversTheBattle) {
    const auto& mode = GamePadMgr::Instance().Mode;
    const std::string r1 = "joystick button 5";
    Plug();
    Hold(SK_ATTACK);
    Push("Horizontal", {1, 0});
    ASSERT_EQ(mode.Value(), GamePadMode::GamePad);
    const Ref<UIPanel> window = TestStage::Show("UIPanel Window\n    UIButton Cover anchor=fill");
    int answers = 0;
    const TestListener<void()> onAnswer = [&] { ++answers; };
    Find<UIButton>("Cover").onClick.Add(onAnswer);
    Frames(2);
    EXPECT_EQ(mode.Value(), GamePadMode::Cursor);
    // Returns the total number of clicks on the window so far, so the expected values below are 0
    // and then 1.
    const auto press = [&] {
        for (const bool down : {true, false}) {
            Key(r1, down);
            Frames(2);
        }
        return answers;
    };
    // The window has just appeared, and a player in a fight may still be pressing the attack's
    // button. A press this early must not click what lies under the cursor; after 12 more frames
    // it does.
    EXPECT_EQ(press(), 0) << "this was another attack";
    Frames(12);
    EXPECT_EQ(press(), 1);
    window->SetActive(false);
    Frames(2);
    EXPECT_EQ(mode.Value(), GamePadMode::GamePad);
}

TEST_F(Aiming, KeysAreIgnoredWhileTypingOrWhileTheBattleIsHidden) {
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
    Business<BattleInputBusiness>();
    UIEventManager::Instance().AddEventListener(BattleEvent::BATTLE_KEY_SIGNAL_ATTACK,
                                                bind<&Hand::OnSignal>(hand.get()));
    GameEventManager::Instance().AddEventListener(LevelEventDefine::ELE_KEY_EVENT,
                                                  bind<&Hand::OnWalk>(hand.get()));
    TestStage::Show("UIPanel Chat\n    UIInputField Field size=240,60 at=0,-200");
    // Posts the press and the release together and returns what they caused. As this empties the
    // record, anything of interest from before must be read first.
    const auto type = [&](const char* key) {
        engine.Input().PostKey({key}, true);
        engine.Input().PostKey({key}, false);
        Frames(2);
        return Told();
    };
    EXPECT_EQ(type("g"), "signal ");
    Tap("Field");
    ASSERT_TRUE(Find<UIInputField>("Field").Focus);
    EXPECT_EQ(type("g"), "");
    // Not released on purpose: the key is still down when the typing ends, and only then may it
    // move the hero.
    engine.Input().PostKey({"d"}, true);   // about to keep walking
    EXPECT_EQ(type("g"), "");
    EXPECT_EQ(type("return"), "") << "it may be the last letter of the line";
    Frames(3);
    // By now the field no longer has the keyboard, so the key held since the typing has started
    // the walk. The word is fetched here because the call of `type` below would return it together
    // with its own.
    const std::string held = Told();
    EXPECT_EQ(held + type("g"), "walk signal ");
    // Keys are also ignored while the settings or the loading screen cover the battle.
    panels.Show("BattleSettingPanelTab");
    Frames(2);
    EXPECT_EQ(type("g"), "");
    panels.HideUI("BattleSettingPanelTab");
    Frames(2);
    EXPECT_EQ(type("g"), "signal ");
    UIEventManager::Instance().AddEventListener(BattleEvent::BATTLE_UIPANELBUSINESS,
                                                bind<&Hand::OnPanel>(hand.get()));
    EXPECT_EQ(type("escape"), "settings ");
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::BattleLoading);
    // During loading, neither the signal nor the key for the settings may have an effect, though
    // both worked a moment ago.
    EXPECT_EQ(type("g") + type("escape"), "");
}

TEST_F(Aiming, OnlyOneUsableSkillIsAimedAtATime) {
    SkillInput& first = Hold(SK_SKILL_1);
    SkillInput& second = Hold(SK_SKILL_4);
    first.SetShow(true);
    second.SetShow(true);
    // Showing the second aim ends the first one. It is neither triggered nor cancelled, so there
    // is just an end between the two begins.
    EXPECT_EQ(Told(), "begin end begin ");
    EXPECT_FALSE(first.Show());
    second.SetEnable(false, SkillInputEnableEnum::TIER_DISPLAY_ENABLE);
    EXPECT_EQ(Told(), "end ");
    second.SetEnable(true);
    // A skill can be disabled for several reasons at once. The call above lifts only the default
    // one, so the one for TIER_DISPLAY_ENABLE still holds, and the tap below does nothing.
    EXPECT_FALSE(second.Enable());
    finger.Tap(middle);
    Aim(2);
    EXPECT_EQ(Told(), "");
    // Skills without an aim are cast at the hero itself.
    EXPECT_EQ(second.Aim()->target, 7);
}

TEST_F(Aiming, OpeningAScreenCancelsTheCast) {
    Hold(SK_SKILL_1);
    finger.Press(middle);
    Aim(2);
    finger.Move(middle + Vector2(90, 0));
    Aim();
    // A button that fills the screen covers the battle, like a shop that opens while the finger is
    // still aiming.
    const Ref<UIPanel> shop = TestStage::Show("UIPanel Shop\n    UIButton Cover anchor=fill");
    Aim(2);
    EXPECT_EQ(Told(), "begin end cancel ");
    finger.Lift();
    Aim(2);
    // The cast was already cancelled when the screen opened, so lifting the finger afterwards must
    // not raise a second set of events.
    EXPECT_EQ(Told(), "");
    // A chat that was already open doesn't prevent casting with a key.
    hand->input->SetShow(true);
    Aim(2);
    EXPECT_EQ(Told(), "begin ");
}

TEST_F(Aiming, ALongPressShowsTheDescriptionInsteadOfCasting) {
    Business<SkillGestureExTips>();
    Hold(SK_SKILL_1);
    finger.Press(middle);
    Aim(40);
    // The aim has begun with the press; holding still for this long opens the description as well.
    // From then on the release closes it and cancels the skill.
    EXPECT_EQ(Told(), "begin open ");
    finger.Lift();
    Aim(2);
    EXPECT_EQ(Told(), "close end cancel ");
    finger.Press(middle);
    Aim(2);
    // A movement of 31 is enough to count as aiming. The same waiting time then opens no
    // description, and the release casts.
    finger.Move(middle + Vector2(31, 0));
    Aim(40);
    finger.Lift();
    Aim(2);
    EXPECT_EQ(Told(), "begin trigger end ");
}

TEST_F(Aiming, HoveringShowsTheDescriptionEvenOnCooldown) {
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    SkillInput& skill = Hold(SK_SKILL_1);
    const auto point = [&](const Vector2& at) {
        engine.Input().PostHover(at);
        Aim(2);
        return Told();
    };
    EXPECT_EQ(point(middle), "open ");
    skill.SetEnable(false);
    // The skill is disabled while its description is open. Leaving the button must still close it,
    // and pointing at it again must open it.
    EXPECT_EQ(point(middle + Vector2(300, 0)), "close ");
    EXPECT_EQ(point(middle), "open ");
    // While aiming, descriptions stay closed.
    skill.SetEnable(true);
    finger.Press(middle);
    Aim(2);
    EXPECT_EQ(Told(), "close begin ");
    // Leaving the button always raises a close, even if no description is open. Coming back while
    // aiming raises nothing, which is checked next.
    EXPECT_EQ(point(middle + Vector2(300, 0)), "close ");
    EXPECT_EQ(point(middle), "");
}

TEST_F(Aiming, ASwipeCastsAtTheHeroWithItsMark) {
    settings.TargetLockMode.SetValue(ETargetLockType::TargetPrecise);
    for (int id = 20; id < 26; ++id) Hero(id, {52, 0, 50}, TeamA);
    std::string marks;
    for (int id = 20; id < 26; ++id) marks += std::to_string(stage[id].GestureType.Value());
    // These are the values of the gestures in the order in which they are handed out: up 1, left
    // 3, down 2, right 4 and drag-in 5. The sixth hero finds none left and stays at 0.
    EXPECT_EQ(marks, "132450");
    Hold(SK_SKILL_3);
    // A swipe downwards is the mark of hero 22. The six heroes stand at the same place, so neither
    // distance nor direction could have selected him.
    finger.Drag(middle, middle + Vector2(0, -150), 3);
    Aim(2);
    EXPECT_EQ(GetCurrentEnemyId(stage[7]), 22);
    EXPECT_EQ(Told(), "begin trigger end ");

    // After two minutes out of view, an enemy's gesture goes to the next one.
    stage[21].SetScreenVisible(false);
    const auto wait = [&](float seconds) {
        for (const float step : {seconds, 0.f}) stage[21].Core->Timer().Update(step);
    };
    // The limit is 120 seconds: after 119 the mark must still be there, and after 119 + 2 = 121 it
    // must be free.
    wait(119);
    EXPECT_EQ(stage[21].GestureType.Value(), EGT_Left);
    wait(2);
    EXPECT_EQ(stage[21].GestureType.Value(), EGT_None);
    Hero(30, {52, 0, 50}, TeamA);
    // The gesture that hero 21 lost is the only free one. Hero 25 came too late for one but
    // doesn't get it, as a hero asks for a mark only when its visibility or the settings change.
    EXPECT_EQ(stage[30].GestureType.Value(), EGT_Left);
    settings.TargetLockMode.SetValue(ETargetLockType::TargetLock);
    EXPECT_EQ(stage[30].GestureType.Value(), EGT_None);
    settings.TargetLockMode.SetValue(ETargetLockType::TargetPrecise);
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);   // a mouse makes no gestures
    EXPECT_EQ(stage[20].GestureType.Value(), EGT_None);
}

TEST_F(Aiming, ASkillDroppedOnAPortraitHitsThatHero) {
    PlaceCamera();
    Data<BattleLockedHeadDataMgrNew>();
    Business<BattleLockedHeadBusinessNew>();
    settings.TargetLockMode.SetValue(ETargetLockType::TargetLockHead);
    // Hero 12 is the nearest, at one meter, so a hit on hero 11 can only come from the portrait.
    Kill(8).Hero(11, {52, 0, 50}, TeamA).Hero(12, {51, 0, 50}, TeamA);
    PanelStage::Open("BattleLockedHeroPanel");
    for (const auto device : {ESkillInputType::ESIT_Joystick, ESkillInputType::ESIT_Click}) {
        settings.OperatorMode.SetValue(device);
        ChangeCurrentTarget(stage[7], nullptr);
        // The way of aiming depends on the settings, so the input for the previous device is
        // replaced by one created after the change.
        SkillInputMgr::Instance().RecycleSkillInput(hand->input);
        Hold(SK_SKILL_3);
        Aim(4);
        finger.Press(middle);
        finger.Move(Middle("uiGeature"), 8);   // the first hero's, who isn't the nearest
        Aim(3);
        SkillInputMgr::Instance().OnGesture({GestureKind::FingerUp, 1});   // it has sent the hero before
        EXPECT_FALSE(stage[7].CurrentTarget.Value());
        finger.Lift();
        Aim(3);
        EXPECT_EQ(GetCurrentEnemyId(stage[7]), 11) << int(device);
    }
    // If the aim is dropped just before, nothing is cast.
    finger.Press(middle);
    finger.Move(Middle("uiGeature"), 8);
    Aim(3);
    ChangeCurrentTarget(stage[7], nullptr);
    // The finger is still over the portrait at this point. Its release must not cast the skill
    // that was dropped.
    hand->input->CancelSkill();
    finger.Lift();
    EXPECT_FALSE(stage[7].CurrentTarget.Value());
    // With the mouse, skills with a direction go to the hero, too, and not to where the portrait is.
    SkillInputMgr::Instance().RecycleSkillInput(hand->input);
    Hold(SK_SKILL_1);
    Aim(4);
    finger.Press(middle);
    finger.Move(Middle("uiGeature"), 8);
    Aim(3);
    finger.Lift();
    Aim(3);
    // Both heroes stand exactly to the right, so this is the direction to the hero. The ground
    // under the portrait lies in another one.
    EXPECT_EQ(hand->input->Aim()->place, Vector3(1, 0, 0));
    // With a key, they go to where the player points, even if a portrait lies there.
    SkillInputMgr::Instance().OnKey(KeyboardEvent::KeyCode::Skill1, KeyboardEvent::KeyEvent::KeyDown);
    Aim(2);
    // The direction has length 1, so an x below 0.99 means that it is at least 8 degrees off the
    // line to the heroes.
    EXPECT_LT(hand->input->Aim()->place.x, 0.99f);
    SkillInputMgr::Instance().OnKey(KeyboardEvent::KeyCode::Skill1, KeyboardEvent::KeyEvent::KeyUp);
    SkillInputMgr::Instance().RecycleSkillInput(hand->input);
    Hold(SK_SKILL_3);
    Aim(4);
    // With a key, the mouse only points at the portrait.
    settings.ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
    for (const Vector2 way : {middle, Middle("uiGeature")}) {
        engine.Input().PostHover(way);
        Aim(2);
    }
    const auto pressKey = [&] {
        ChangeCurrentTarget(stage[7], nullptr);
        SkillInputMgr::Instance().OnKey(KeyboardEvent::KeyCode::Skill3, KeyboardEvent::KeyEvent::KeyDown);
        Aim(2);
        SkillInputMgr::Instance().OnKey(KeyboardEvent::KeyCode::Skill3, KeyboardEvent::KeyEvent::KeyUp);
        return GetCurrentEnemyId(stage[7]);
    };
    // A skill with a target takes the hero of the portrait even with a key, unlike the directional
    // skill before.
    EXPECT_EQ(pressKey(), 11);
    // While the right button steers the hero, too, the skill goes to where the mouse is now.
    ScriptedFinger steers{1};
    steers.Press(Middle("uiGeature"));
    steers.Move(middle, 3);
    // The pointer is now in the middle of the screen, close to the caster. Hero 12 is about one
    // meter from there and within the tolerance of 1.2 meters, hero 11 is two meters away and
    // isn't.
    EXPECT_EQ(pressKey(), 12);
    steers.Lift();
}

// A stun ends the aim, and dragging a skill to a portrait.
TEST_F(Aiming, SkillsInterruptedByAStunArentCastLater) {
    Data<BattleLockedHeadDataMgrNew>();
    Business<BattleLockedHeadBusinessNew>();
    settings.TargetLockMode.SetValue(ETargetLockType::TargetLockHead);
    Kill(8).Hero(11, {52, 0, 50}, TeamA);
    PanelStage::Open("BattleLockedHeroPanel");
    Frames(4);
    SkillInput& skill = Hold(SK_SKILL_3);
    finger.Press(middle);
    Aim(3);
    finger.Move(Middle("uiGeature"), 8);
    Aim(3);
    // Without this the checks below would pass even if the skill had never reached the portrait.
    ASSERT_TRUE(SkillInputMgr::Instance().DragInSkill);
    // This is the stun. It comes while the finger is still down, so the release that follows finds
    // the skill disabled.
    skill.SetEnable(false);
    finger.Lift();
    Aim(5);
    EXPECT_FALSE(SkillInputMgr::Instance().DragInSkill);   // otherwise the next attack would cast it
    EXPECT_FALSE(BattleLockedHeadDataMgrNew::Instance().ListData[0].Selected);
}

// Holding a mouse button on the ground aims; only resting on the skill's button shows the description.
TEST_F(Aiming, HoldingTheMouseOnTheGroundStillCasts) {
    PlaceCamera();
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    Business<SkillGestureExTips>();
    Hold(SK_SKILL_2);
    // With the mouse, a click on the button starts an aim that stays after the release. The events
    // of this click are discarded, so that the result below belongs to the click on the ground.
    finger.Tap(middle);
    Aim(2);
    Told();
    Gesture click{GestureKind::FingerDown};
    click.position = click.start = {700, 300};
    engine.Input().PostHover(click.position);
    Aim(2);
    SkillInputMgr::Instance().OnGesture(click);
    // Much longer than the 40 frames that open a description on the button. Here no "open" may
    // appear, and the release still casts.
    Aim(150);
    click.kind = GestureKind::FingerUp;
    SkillInputMgr::Instance().OnGesture(click);
    Aim(3);
    EXPECT_EQ(Told(), "trigger end ");
}

// Just before, the left button may have attacked, and the right one sent the hero somewhere.
TEST_F(Aiming, OnlyClicksThatBeginDuringTheAimCastOrDropIt) {
    using enum KeyboardEvent::KeyEvent;
    PlaceCamera();
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    settings.ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
    Hold(SK_SKILL_2);
    const auto click = [&](GestureKind kind, int button = 1) {
        Gesture gesture{kind, button};
        gesture.position = gesture.start = middle;
        SkillInputMgr::Instance().OnGesture(gesture);
    };
    const auto key = [&](KeyboardEvent::KeyEvent event) {
        SkillInputMgr::Instance().OnKey(KeyboardEvent::KeyCode::Skill2, event);
        Aim(2);
    };
    // The button goes down before the key, so its release belongs to an earlier action: the left
    // one must not cast and the right one must not drop the aim. Then the key's release casts as
    // usual.
    for (const int button : {0, 1}) {
        click(GestureKind::FingerDown, button);
        key(KeyDown);
        click(GestureKind::FingerUp, button);
        EXPECT_EQ(Told(), "begin ") << button;
        key(KeyUp);
        EXPECT_EQ(Told(), "trigger end ");
    }
    key(KeyDown);
    Aim(15);   // longer than a tap
    click(GestureKind::FingerDown, 0);
    click(GestureKind::FingerUp, 0);
    EXPECT_EQ(Told(), "begin trigger end ");
    // The left click has already cast the skill, so the release of the key mustn't cast it again.
    key(KeyUp);
    EXPECT_EQ(Told(), "");
    key(KeyDown);
    Aim(15);
    click(GestureKind::FingerUp, 0);   // the click began on a control that is gone
    click(GestureKind::FingerDown);
    key(KeyUp);
    click(GestureKind::FingerUp);
    // The left release without a press does nothing. The right click drops the aim, and the key
    // that is released in the middle of this click doesn't cast, either.
    EXPECT_EQ(Told(), "begin end cancel ");
    // In the other mode only a click casts, however soon it comes.
    settings.ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Normal);
    key(KeyDown);
    // The key is released between the press and the release of the mouse button. The click still
    // casts, and exactly once.
    click(GestureKind::FingerDown, 0);
    key(KeyUp);
    click(GestureKind::FingerUp, 0);
    EXPECT_EQ(Told(), "begin trigger end ");
}

// Quick hands press the next key, or send the hero on, before they have released the last one.
TEST_F(Aiming, ATappedSkillIsCastEvenIfItsKeyIsReleasedLater) {
    using enum KeyboardEvent::KeyCode;
    using enum KeyboardEvent::KeyEvent;
    PlaceCamera();
    settings.ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
    SkillInputMgr& inputs = SkillInputMgr::Instance();
    const auto key = [&](KeyboardEvent::KeyCode key, KeyboardEvent::KeyEvent event) {
        inputs.OnKey(key, event);
        Aim(1);
        return Told();
    };
    for (const ESkillInputType mode : {ESkillInputType::ESIT_Click, ESkillInputType::ESIT_Gamepad}) {
        settings.OperatorMode.SetValue(mode);
        const Ref<SkillInput> first = &Hold(SK_SKILL_1), second = &Hold(SK_SKILL_2);
        // The second key comes while the first may still be a tap, so its aim has to wait. It
        // begins as soon as the first skill has been cast by the release of its key.
        EXPECT_EQ(key(Skill1, KeyDown) + key(Skill2, KeyDown), "begin ");
        EXPECT_EQ(key(Skill1, KeyUp), "trigger end begin ");
        EXPECT_EQ(key(Skill2, KeyUp), "trigger end ");
        // Whoever has aimed for longer has changed their mind.
        key(Skill1, KeyDown);
        Aim(15);
        // After 15 frames the first key no longer counts as a tap. The second one then ends that
        // aim without casting, and the late release of the first key has no effect.
        EXPECT_EQ(key(Skill2, KeyDown), "end begin ");
        EXPECT_EQ(key(Skill1, KeyUp) + key(Skill2, KeyUp), "trigger end ");
        inputs.RecycleSkillInput(first);
        inputs.RecycleSkillInput(second);
    }
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    Hold(SK_SKILL_1);
    for (const bool isReleasedFirst : {false, true}) {
        key(Skill1, KeyDown);
        // Calls the manager directly, as `key` would let a frame pass. So the release and the
        // click reach the same update; in the other round the click comes before the release. Both
        // times the skill must be cast and the hero sent.
        if (isReleasedFirst) inputs.OnKey(Skill1, KeyUp);
        ClickGround(middle);
        EXPECT_EQ(Told() + key(Skill1, KeyUp), "trigger end ");
        EXPECT_TRUE(MoveJoystick::Instance().wasSentToPosition);
    }
    // What needs no aim is cast when its key is pressed, but not before the skill that was tapped first.
    Hold(SK_SKILL_4);
    key(Skill1, KeyDown);
    // The skill that needs no aim is held back until the tapped one has been cast, so its trigger
    // comes last.
    EXPECT_EQ(key(Skill4, KeyDown) + key(Skill1, KeyUp), "trigger end trigger ");
    // Whoever keeps the key down is aiming: then only its release casts the skill.
    key(Skill1, KeyDown);
    key(Skill4, KeyDown);
    ClickGround(middle);
    Aim(5);
    // `key` has discarded the words up to the press of the fourth skill, yet its trigger appears
    // here. It was held back while the first key could still be a tap, and came when that time was
    // over. The click on the ground hasn't ended the aim.
    EXPECT_EQ(Told(), "trigger ");
    EXPECT_EQ(key(Skill1, KeyUp), "trigger end ");
}

// With another finger, or another key.
TEST_F(Aiming, BlowsAndPotionsDontEndAnAim) {
    using enum KeyboardEvent::KeyCode;
    using enum ESkillInputType;
    PlaceCamera();
    settings.ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
    for (const ESkillInputType mode : {ESIT_Joystick, ESIT_Click, ESIT_Gamepad}) {
        settings.OperatorMode.SetValue(mode);
        const Ref<SkillInput> inputs[] = {&Hold(SK_SKILL_1), &Hold(SK_ATTACK), &Hold(SK_SKILL_4)};
        // The index selects a skill in `inputs` and its key in `keys`, so their orders must match.
        // It also serves as the number of the finger, so that each skill is pressed by another
        // one.
        const auto press = [&](int skill, bool down) {
            static constexpr KeyboardEvent::KeyCode keys[] = {Skill1, Attack, Skill4};
            if (mode == ESIT_Joystick)
                inputs[skill]->OnGesture({down ? GestureKind::FingerDown : GestureKind::FingerUp, skill},
                                         true);
            else
                SkillInputMgr::Instance().OnKey(keys[skill], down ? KeyboardEvent::KeyEvent::KeyDown
                                                                  : KeyboardEvent::KeyEvent::KeyUp);
            Aim(1);
        };
        press(0, true);
        for (const int skill : {1, 2})
            for (const bool down : {true, false}) press(skill, down);
        Aim(5);
        // There is no end between the words: attack and instant skill were both triggered while
        // the aim of the first skill stayed open.
        EXPECT_EQ(Told(), "begin trigger trigger ") << int(mode);
        press(0, false);
        EXPECT_EQ(Told(), "trigger end ") << int(mode);
        // Otherwise the inputs of this device would still answer to the same keys in the next
        // round.
        for (const Ref<SkillInput>& input : inputs) SkillInputMgr::Instance().RecycleSkillInput(input);
    }
}

TEST_F(Aiming, XDropsTheAimWhateverIsReleasedFirst) {
    using enum KeyboardEvent::KeyEvent;
    PlaceCamera();
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    Hold(SK_SKILL_2);
    SkillInputMgr& inputs = SkillInputMgr::Instance();
    inputs.OnKey(KeyboardEvent::KeyCode::Skill2, KeyDown);
    // Here the key is still held when the aim is dropped, and its later release must not cast. The
    // second half does the same with a drag from the button.
    inputs.DropAim();
    inputs.OnKey(KeyboardEvent::KeyCode::Skill2, KeyUp);
    EXPECT_EQ(Told(), "begin end cancel ");
    finger.Press(middle);
    // Far enough from the button that lifting the finger would cast the skill if the aim hadn't
    // been dropped.
    finger.Move(middle + Vector2(300, 0), 4);
    inputs.DropAim();
    finger.Lift();
    Aim(2);
    EXPECT_EQ(Told(), "close begin end cancel ");
}

// Allies have no portraits next to the button: the joystick aims at them, and its arrow is visible.
TEST_F(Aiming, TheStickShowsItsArrowWhenAimingAtFriends) {
    Hero(9, {52, 0, 50}, TeamB);
    settings.TargetLockMode.SetValue(ETargetLockType::TargetLockHead);
    SkillData skill = ActorSkillHelper::GetSkill(stage[7], SK_SKILL_3, false)->Data;
    // Only allied heroes remain as targets, so the stick has to find hero 9 and must ignore the
    // enemy soldier, who is in the same direction.
    skill.SkillModel.EnemyMask = 0;
    skill.SkillModel.TeamMask = EROLE_HEROS;
    Hold(make<HeroSkillModel>(skill, stage[7], true));
    finger.Press(middle);
    Aim(2);
    finger.Move(middle + Vector2(90, 0));
    Aim(10);
    EXPECT_TRUE(stage[9].Selected.Value());
    int figures = 0;   // the range, and the arrow
    // A mark that was shown once keeps its scene object and is only deactivated when hidden, so
    // just the active ones may be counted.
    for (const MeshRenderer* const mesh : engine.Root().GetAllBelow<MeshRenderer>())
        figures += mesh->Owner().Name() == "GroundMark" && mesh->Owner().Active();
    EXPECT_EQ(figures, 2);
    finger.Lift();
}
}   // namespace
