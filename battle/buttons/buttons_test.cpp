/*
 * Tests the skill buttons on a battle stage whose hero has the id 7. The fixture changes the
 * hero's skill table, sets up the data and business classes, and adds helpers that play the
 * server's messages and read what a button shows. The tests then raise events, change the hero's
 * numbers or move scripted fingers, let some frames pass, and compare the result. Several of them
 * depend on the length of a frame: their numbers fit 0.05 seconds, so 20 frames make one second.
 */
#include "base/files.h"
#include "base/test_listener.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/buttons/auxiliary_skill_button_business.h"
#include "battle/buttons/battle_skill_button_business.h"
#include "battle/buttons/battle_skill_position.h"
#include "battle/buttons/events.h"
#include "battle/buttons/skill_button_states.h"
#include "battle/buttons/skill_point_controller.h"
#include "battle/control/events.h"
#include "battle/hud/events.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/scene/battle_scene_input.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/ui_component_helper.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include <gmock/gmock.h>

using namespace GameUI;

namespace {
namespace Event = LevelEventDefine;
using GameMsg::MsgUserSkill;
using testing::ElementsAre;
using Says = SkillButtonState;

struct Buttons : testing::Test, BattleStage {
    // The changed skill table is written before the hero is created, so that the hero gets the
    // special skills.
    Buttons() {
        RegisterBattleButtons();
        AddSpecialSkills();
        Data<SkillButtonModelDataMgr>().Data<BattleSkillButtonDataMgr>();
        Data<SkillButtonDiyManager>().Data<SkillPositionDataMgr>();
        Business<SkillButtonActorBusiness>().Business<BattleSkillPositionBusiness>();
        Business<AuxiliarySkillButtonBusiness>().Business<BattleSkillButtonBusiness>();
        Hero(7).Frames(2);
    }

    // Makes the first skill enhanceable, and gives the third one two charges.
    void AddSpecialSkills() {
        // The table is read from below own/ and written to the same path without that prefix, so
        // the source stays as it was.
        const std::string path = Format("configs/skill/skill_{0}.json", int(StageHero));
        SkillDataObject table;
        ReadJson(table, *ReadFile(files / ("own/" + path)), path);
        auto& skills = table.staticData.ListSkillData;
        for (SkillData& skill : skills)
            for (SkillLevel& level : skill.listLevel) {
                if (skill.SkillModel.Type == SK_SKILL_1) level.MaxEnhanceNum = 1;
                if (skill.SkillModel.Type == SK_SKILL_3) {
                    level.MaxTierLevel = 2;
                    level.TierCD = 8;
                }
            }
        // Copied after the loop, so the enhanced skill has the changed levels too. It is a value,
        // not a reference, because push_back may move the table's elements.
        SkillData enhanced =
            *std::ranges::find(skills, SK_SKILL_1, [](const SkillData& s) { return s.SkillModel.Type; });
        enhanced.SkillModel.ID = Of(250);
        // Section 1 keeps the enhanced skill from getting a button of its own, since the business
        // creates buttons for section 0. It takes over the button of the first skill instead.
        enhanced.SkillModel.Section = 1;
        enhanced.SkillModel.learnWay = Learn_Enhance;
        enhanced.SkillModel.SkillEnableUpgradeLevel = {12};
        // Shifts the ids of the levels as far as 250 is from 210, to keep them apart from those of
        // the skill it was copied from.
        for (SkillLevel& level : enhanced.listLevel) level.ID += 40;
        skills.push_back(enhanced);
        Write(path, WriteJson(table));
    }

    DynamicCharacter& hero() { return (*this)[7]; }
    static int Of(int skill) { return SkillOf(StageHero, skill); }
    Ref<HeroSkillModel> Skill(SkillType type) { return ActorSkillHelper::GetSkill(hero(), type, false); }

    // Throws if the button is missing, which fails the test with the button's type instead of
    // crashing on a null pointer.
    SkillButtonActor& Button(SkillType type) {
        SkillButtonActor* const button = Scene().ToolSet().Find<SkillButtonManager>()->FindActor(type);
        if (!button) throw std::invalid_argument("no button of type " + std::to_string(type));
        return *button;
    }

    Says Shown(SkillType type) {
        return Says(Button(type).FindController<TBSkillButtonController>()->CurrentState());
    }

    bool Visible(SkillType type, ESkillButtonImageType image) {
        return Button(type).ButtonModel().View().GetImage(image)->Visiable();
    }

    // Hidden text counts as empty, so an expected "" means that the player sees no number,
    // whatever the control still contains.
    std::string Digits(SkillType type, ESkillButtonDigitType digit = ESkillButtonDigitType::CD) {
        const auto* const text = Button(type).ButtonModel().View().GetMyTextImage(digit);
        return text->Visiable() ? text->text() : "";
    }

    // A control that doesn't exist counts as unseen. A misspelt name would therefore satisfy
    // EXPECT_FALSE, which is why the tests also expect the same names to be seen at some point.
    bool Sees(SkillType type, std::string_view control) {
        const auto* const found =
            UIComponentHelper::GetUIComponent<UIComponent>(Button(type).ButtonModel().Root(), control, true);
        return found && found->Visiable();
    }

    // Plays a message about one skill of the hero. For Switch_Skill, `id` is the old skill and
    // `data` the new one.
    void Told(MsgUserSkill::ActionType action, int id, int level, int data = 0) {
        UserSkillArgs args{.userID = 7, .action = action};
        MsgUserSkill::SkillInfo& info = args.skillInfo.emplace_back();
        info.IdSkill = std::uint32_t(id);
        info.Skilllev = std::uint32_t(level);
        info.Data = std::uint32_t(data);
        RaiseActorEvent(7, Event::ELE_USER_SKILL, args);
    }

    void Learn(int skill) { Told(MsgUserSkill::Add_Skill, Of(skill), 1); }
    void Set(EACTORDATA number, int value) { hero().DynamicData.ModifyCurrentValue(number, value); }

    // Asks the buttons to change, as the battle does through ELE_ACTOR_SKILL_EVENT.
    void Change(ActorSkillButtonArgs args) {
        GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_SKILL_EVENT, &hero(), args);
    }
};

TEST_F(Buttons, ShowTheStateOfTheirSkill) {
    EXPECT_EQ(Shown(SK_SKILL_1), Says::Inactive);
    Learn(210);
    EXPECT_EQ(Shown(SK_SKILL_1), Says::Ready);
    EXPECT_TRUE(Button(SK_SKILL_1).SkillInput()->Enable());

    // States of the hero, with increasing priority.
    const std::pair<std::function<void(bool)>, Says> cases[] = {
        // The skill doesn't move the hero.
        {[&](bool on) { hero().State.Set(STATE_IMPRISONMENT, on, 1); }, Says::Ready},
        {[&](bool on) { Set(HERO_CURR_MP, on ? 10 : 1000); }, Says::NoMana},
        {[&](bool on) {
             hero().State.Set(STATE_STUN, on, 1);
             RaiseActorEvent(7, Event::ELE_ACTOR_ABNORMAL, ActorAbnormalArgs{.isOn = on});
         },
         Says::Disable},
        {[&](bool on) { hero().State.Set(STATE_DYING, on, 1); }, Says::Dead},
    };
    // Each state is switched off again before the next one, so a case shows its own effect and
    // also that the button recovers. The input has to agree with the picture: it is enabled in the
    // state Ready and in no other of these.
    for (const auto& [happen, shown] : cases) {
        happen(true);
        EXPECT_EQ(Shown(SK_SKILL_1), shown);
        EXPECT_EQ(Button(SK_SKILL_1).SkillInput()->Enable(), shown == Says::Ready);
        happen(false);
        EXPECT_EQ(Shown(SK_SKILL_1), Says::Ready);
    }
    // The basic attack is ready although this test hasn't taught it to the hero.
    EXPECT_EQ(Shown(SK_ATTACK), Says::Ready);
}

TEST_F(Buttons, AClickOnTheCancelSignEndsTheAim) {
    RegisterBattleInput();
    PanelStage::Open("BattleCancelSkillPanel");
    Learn(210);
    const Ref<SkillInput> skill = Button(SK_SKILL_1).SkillInput();
    // Starts the aim directly, without a finger on the button, so that the tap below is the first
    // touch.
    skill->SetShow(true);
    Frames(2);
    // Collects over all gestures with |=, so a later one that isn't a tap can't erase an earlier
    // tap.
    bool alsoClicksTheBattle = false;
    const TestListener onBattle = [&](const Gesture& gesture) {
        alsoClicksTheBattle |= gesture.kind == GestureKind::Tap;
    };
    InputDispatcher::Instance().ToScene.Add(onBattle);
    Tap("Cancel_Near");
    EXPECT_FALSE(skill->Show());
    EXPECT_FALSE(alsoClicksTheBattle) << "it would attack whoever stands behind the sign";
}

// The description covers the hero, whom right clicks also send where a button is.
TEST_F(Buttons, AreDescribedToReadersButNotToWalkers) {
    RegisterBattlePanels();
    auto& aims = SettingMgr::Instance().CurrentSetting().OperatorMode;
    aims.SetValue(ESkillInputType::ESIT_Click);
    // The same finger number as in the gesture that isShownAfterClick sends.
    InputDispatcher::Instance().sceneFinger = 1;
    // Moves the pointer without a click, waits, and tells whether the description is open then.
    const auto pointAt = [&](Vector2 place, int frames) {
        engine.Input().PostHover(place);
        Frames(frames);
        return panels.IsShow("BattleSingleSkillDesPanel");
    };
    const auto isShownAfterClick = [&] {
        NormalBattleSceneInput().OnGesture({GestureKind::FingerDown, 1});
        Frames(20);
        return panels.IsShow("BattleSingleSkillDesPanel");
    };
    const Vector2 button = Middle("SK_SKILL_1");
    // Five frames are less than the delay, so the description is still waiting. The click that
    // follows must stop it for good, not just for the moment: 20 more frames don't open it.
    EXPECT_FALSE(pointAt(button, 5));
    EXPECT_FALSE(isShownAfterClick());
    // The pointer has to leave the button and come back to ask for the description again.
    EXPECT_FALSE(pointAt({640, 300}, 2));
    EXPECT_TRUE(pointAt(button, 20));
    // This time the description is already open, and the click has to close it.
    EXPECT_FALSE(isShownAfterClick());
    // Nor does it cover the aim, or stay when a gamepad takes over.
    Learn(210);
    const std::function<void()> ends[] = {
        [&] {
            SkillInputMgr::Instance().OnKey(KeyboardEvent::KeyCode::Skill1, KeyboardEvent::KeyEvent::KeyDown);
        },
        [&] { aims.SetValue(ESkillInputType::ESIT_Gamepad); }};
    // Makes four runs: both ways to end the description, while it still waits (5 frames) and while
    // it is open (20 frames). In each of them the pointer stays on the button, and the description
    // mustn't come back.
    for (const auto& end : ends)
        for (const int frames : {5, 20}) {
            // Clears what the previous run left behind: its aim, and the pointer on the button.
            SkillInputMgr::Instance().DropAim();
            pointAt({640, 300}, 2);
            EXPECT_EQ(pointAt(button, frames), frames == 20);
            end();
            EXPECT_FALSE(pointAt(button, 20));
            aims.SetValue(ESkillInputType::ESIT_Click);
        }
}

TEST_F(Buttons, CountDown) {
    Learn(210);
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_CD, ActorSkillCDArgs{7, 0, {{Of(210), 8}}});
    Frames(2);
    EXPECT_EQ(Shown(SK_SKILL_1), Says::CD);
    // Two frames leave about 7.9 of the 8 seconds, and whole seconds are rounded down.
    EXPECT_EQ(Digits(SK_SKILL_1), "7");
    EXPECT_TRUE(Visible(SK_SKILL_1, Img_CDRing));
    hero().State.Set(STATE_SILENCE, true, 1);
    // Silence alone would disable the button, but the countdown goes first, so the player still
    // sees when the skill returns.
    EXPECT_EQ(Shown(SK_SKILL_1), Says::CD);
    hero().State.Set(STATE_SILENCE, false, 1);
    // Makes 150 frames in all, or 7.5 seconds. The last second is shown with a decimal, hence 0.5.
    Frames(148);
    EXPECT_EQ(Digits(SK_SKILL_1), "0.5");
    hero().State.Set(STATE_IMPRISONMENT, true, 1);   // the skill doesn't move the hero
    // Passes the end of the countdown: 161 frames are 8.05 seconds.
    Frames(11);
    EXPECT_EQ(Shown(SK_SKILL_1), Says::Ready);
    EXPECT_EQ(Digits(SK_SKILL_1), "");
    EXPECT_FALSE(Visible(SK_SKILL_1, Img_Dark));
}

TEST_F(Buttons, OfferTheNextLevel) {
    using Points = SkillButtonSkillPointController;
    // The index is the hero's level, from 0 to 18, and the value is the highest level the skill
    // may have then. The first skill gains one at the levels 1, 3, 5, 7 and 9.
    EXPECT_THAT(Points::CapsOf(SK_SKILL_1, {}),
                ElementsAre(0, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5));
    // The fourth skill has its own rule when the list is empty: one level each at 6, 11 and 16.
    EXPECT_THAT(Points::CapsOf(SK_SKILL_4, {}),
                ElementsAre(0, 0, 0, 0, 0, 0, 1, 1, 1, 1, 1, 2, 2, 2, 2, 2, 3, 3, 3));
    // A list from the tables replaces the rule. Its entries 2, 4 and 6 raise the cap to 3, while
    // 25 lies beyond the last index and has no effect.
    EXPECT_THAT(Points::CapsOf(SK_SKILL_1, {2, 4, 6, 25}),
                ElementsAre(0, 0, 1, 1, 2, 2, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3));

    EXPECT_FALSE(Sees(SK_SKILL_2, "LevelUp"));
    Set(HERO_CURR_SKILL_POINT, 1);
    EXPECT_TRUE(Sees(SK_SKILL_2, "LevelUp"));
    EXPECT_FALSE(Sees(SK_SKILL_4, "LevelUp"));   // not before level six
    Learn(220);
    // The point is still there, but the skill has reached its cap for the hero's level.
    EXPECT_FALSE(Sees(SK_SKILL_2, "LevelUp"));
    // Level 40 is far beyond the last index of the caps, and the next levels must still be
    // offered.
    Set(HERO_CURR_LEVEL, 40);
    EXPECT_TRUE(Sees(SK_SKILL_2, "LevelUp"));
    EXPECT_TRUE(Sees(SK_SKILL_4, "LevelUp"));
    Set(HERO_CURR_SKILL_ENHANCE_POINT, 1);   // has priority
    EXPECT_FALSE(Sees(SK_SKILL_2, "LevelUp"));
}

TEST_F(Buttons, CanTemporarilyShowAnotherSkill) {
    Learn(210);
    Learn(220);
    const Ref<HeroSkillModel> own = Skill(SK_SKILL_1), other = Skill(SK_SKILL_2);
    Change({.action = SkillButtonAction::ChangeSkillByID,
            .oldSkillID = Of(210),
            .newSkillID = Of(220),
            .time = 2,
            .fadeOutTime = 0.5f});
    // Five frames are 0.25 seconds, within the fade-out of 0.5. Until that is over, the button
    // keeps its own skill and shows a countdown.
    Frames(5);
    EXPECT_EQ(Button(SK_SKILL_1).Context(), own);
    EXPECT_NE(Digits(SK_SKILL_1), "");
    // 17 frames, or 0.85 seconds, are past the fade-out, so the other skill is there now.
    Frames(12);
    EXPECT_EQ(Button(SK_SKILL_1).Context(), other);
    EXPECT_TRUE(Visible(SK_SKILL_1, Img_EffectRing));
    // Three more seconds exceed the time of 2, and the button returns to its own skill by itself.
    Frames(60);
    EXPECT_EQ(Button(SK_SKILL_1).Context(), own);

    // Without a fade-out the change is immediate. The hero's death then has to end it early, long
    // before the 2 seconds are over.
    Change({.action = SkillButtonAction::ChangeSkillByID,
            .oldSkillID = Of(210),
            .newSkillID = Of(220),
            .time = 2});
    Frames(2);
    EXPECT_EQ(Button(SK_SKILL_1).Context(), other);
    Kill(7).Frames();
    EXPECT_EQ(Button(SK_SKILL_1).Context(), own);
}

TEST_F(Buttons, ShowTheEnhancedSkillOnceLearned) {
    Learn(210);
    Set(HERO_CURR_SKILL_POINT, 1);
    EXPECT_FALSE(Sees(SK_SKILL_1, "EnhanceBtn"));
    // Level 12 is what the table demands for the enhanced skill. The sign for it takes the place
    // of the ordinary one, although the first skill could also rise by a level.
    Set(HERO_CURR_LEVEL, 12);
    EXPECT_TRUE(Sees(SK_SKILL_1, "EnhanceBtn"));
    EXPECT_FALSE(Sees(SK_SKILL_1, "LevelUp"));
    EXPECT_FALSE(Sees(SK_SKILL_2, "EnhanceBtn"));
    // Starts the cooldown on the old skill, to see below that the enhanced one takes it over.
    // Otherwise enhancing a skill would make it ready at once.
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_CD, ActorSkillCDArgs{7, 0, {{Of(210), 8}}});
    // The server's answer.
    Learn(250);
    // The enhanced skill has to be learned before the switch, which refers to it by its id.
    Told(MsgUserSkill::Switch_Skill, Of(210), 1, Of(250));
    Set(HERO_CURR_SKILL_POINT, 0);
    EXPECT_EQ(Button(SK_SKILL_1).Context()->RootID, Of(250));
    EXPECT_EQ(Shown(SK_SKILL_1), Says::CD);
    EXPECT_FALSE(Sees(SK_SKILL_1, "EnhanceBtn"));
    // A new point makes sure that the sign is missing because of the skill, not for want of
    // points.
    Set(HERO_CURR_SKILL_POINT, 1);
    EXPECT_FALSE(Sees(SK_SKILL_1, "LevelUp"));   // can't be upgraded anymore
}

TEST_F(Buttons, CountTheirCharges) {
    using enum ESkillButtonDigitType;
    Learn(230);
    // One of two charges is left, and 3000 of the 8000 milliseconds until the next one remain. The
    // skill can be used meanwhile, so the ring runs on an enabled button.
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_TIERLEVEL, SkillTierArgs{Of(230), 1, 8000, 3000});
    Frames(2);
    EXPECT_EQ(Digits(SK_SKILL_3, Trie), "1");
    EXPECT_TRUE(Visible(SK_SKILL_3, Img_TierRing));
    EXPECT_TRUE(Button(SK_SKILL_3).SkillInput()->Enable());
    // With no charge left, the number of charges disappears, and the ordinary countdown takes
    // over: 2.9 seconds, rounded down.
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_TIERLEVEL, SkillTierArgs{Of(230), 0, 8000, 3000});
    Frames(2);
    EXPECT_EQ(Digits(SK_SKILL_3, Trie), "");
    EXPECT_EQ(Digits(SK_SKILL_3), "2");   // seconds until the next charge
    EXPECT_FALSE(Button(SK_SKILL_3).SkillInput()->Enable());
    // Both charges are back, so there is nothing left to wait for and the ring goes.
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_TIERLEVEL, SkillTierArgs{Of(230), 2, 8000, 0});
    Frames(2);
    EXPECT_FALSE(Visible(SK_SKILL_3, Img_TierRing));
    EXPECT_TRUE(Button(SK_SKILL_3).SkillInput()->Enable());
}

TEST_F(Buttons, StandWhereThePlayerWantsThem) {
    // A button is moved by giving it another parent, so the parent's name tells where it stands.
    const auto placeOf = [&](SkillType type) { return Button(type).ButtonModel().Root()->Parent()->Name(); };
    EXPECT_EQ(placeOf(SK_SKILL_1), "POS1");
    EXPECT_EQ(placeOf(SK_ATTACK), "POS15");
    // 1002 is the page of DiySkillMode_2. Swapping the entries 0 and 3 exchanges the places of the
    // first and the fourth skill.
    SkillDiyInfo page{1002, "", SkillDiyInfo::Default()};
    std::swap(page.DiySkillLst[0], page.DiySkillLst[3]);
    SkillButtonDiyManager::Instance().AddSkillDiyInfo(1002, page);
    SettingMgr::Instance().CurrentSetting().DiySkillMode.SetValue(DiySkillMode::DiySkillMode_2);
    EXPECT_EQ(placeOf(SK_SKILL_1), "POS4");
    EXPECT_EQ(placeOf(SK_SKILL_4), "POS1");
    // The default mode has no page of its own here, so the buttons go back to their original
    // positions.
    SettingMgr::Instance().CurrentSetting().DiySkillMode.SetValue(DiySkillMode::DiySkillMode_Default);
    EXPECT_EQ(placeOf(SK_SKILL_1), "POS1");
    page.DiySkillLst[5] = 40;   // as in a damaged file
    // The number 40 is no index of a button, so the whole page is refused when it is added.
    EXPECT_FALSE(SkillButtonDiyManager::Instance().AddSkillDiyInfo(1003, page));
}

TEST_F(Buttons, AppearForUsableItems) {
    const int item = SkillOf(StageSoldier, 150);   // any skill that the hero doesn't have
    // Loads the table that the borrowed skill comes from, before the hero gets it.
    SkillDataMgr::Instance().GetSkillDataSet(StageSoldier);
    ActorSkillHelper::AddItemSkill(hero(), item, 5001, 3);
    EXPECT_TRUE(Button(SK_ITEM_1).Enable());
    EXPECT_EQ(Digits(SK_ITEM_1, ESkillButtonDigitType::Item), "3");
    // Used up is not the same as removed: at 0 the button stays, disabled, and it disappears with
    // the skill itself.
    ActorSkillHelper::UpdateItemSkill(hero(), item, 5001, 0);
    EXPECT_FALSE(Button(SK_ITEM_1).Enable());
    ActorSkillHelper::RemoveItemSkill(hero(), item);
    EXPECT_FALSE(Scene().ToolSet().Find<SkillButtonManager>()->FindActor(SK_ITEM_1));
}

TEST_F(Buttons, KeepTheirFingersWhileItemsComeAndGo) {
    SettingMgr::Instance().CurrentSetting().OperatorMode.SetValue(ESkillInputType::ESIT_Joystick);
    std::string cast;
    const TestListener onSkillInput = [&](const ActorSkillInputArgs& args) {
        if (args.type == ActorSkillInputArgs::SET_Trigger) cast = ToString(args.skillType);
    };
    UIEventManager::Instance().AddEventListener(BattleEvent::BATTLE_SKILL_INPUT_EVENT, onSkillInput);
    const int item = SkillOf(StageSoldier, 150);   // any skill that the hero doesn't have
    SkillDataMgr::Instance().GetSkillDataSet(StageSoldier);
    Learn(210);
    ActorSkillHelper::AddItemSkill(hero(), item, 5001, 2);
    Frames(2);

    // The changes build on each other: the item goes from 2 uses to 1, is removed, and comes back.
    // Together they update, delete and create a button while the fingers are down.
    const std::function<void()> changes[] = {
        [&] { ActorSkillHelper::UpdateItemSkill(hero(), item, 5001, 1); },
        [&] { ActorSkillHelper::RemoveItemSkill(hero(), item); },
        [&] { ActorSkillHelper::AddItemSkill(hero(), item, 5001, 1); },
    };
    for (const auto& change : changes) {
        ScriptedFinger thumb(0), other(1);
        // One finger holds the attack and the other aims a skill. The item's event places the
        // buttons again, and neither finger may lose its button by that.
        thumb.Press(Middle("SK_ATTACK"));
        other.Press(Middle("SK_SKILL_1"));
        other.Move(Middle("SK_SKILL_1") + Vector2(-60, 60), 3);
        change();
        Frames(2);
        EXPECT_TRUE(Button(SK_ATTACK).SkillInput()->IsAttackHeld());
        // Emptied right before the finger is lifted, so what is found afterwards was triggered by
        // this release.
        cast.clear();
        other.Lift();
        Frames(2);
        EXPECT_EQ(cast, "SK_SKILL_1");
        thumb.Lift();
        // Lets the released attack come to rest before the next round presses it again.
        Frames(20);
        EXPECT_FALSE(Button(SK_ATTACK).SkillInput()->IsAttackHeld());
    }
}

// Of two skills that are tapped with two fingers, the second one may be released first.
TEST_F(Buttons, ATapBesideTheMiddleDoesntAim) {
    SettingMgr::Instance().CurrentSetting().OperatorMode.SetValue(ESkillInputType::ESIT_Joystick);
    Learn(210);
    Learn(220);
    Frames(2);
    ScriptedFinger first(0), second(1);
    first.Press(Middle("SK_SKILL_1"));
    // The tap lands 40 units beside the middle while the first finger is still down. If that
    // offset counted as a direction, the axis wouldn't be zero.
    second.Tap(Middle("SK_SKILL_2") + Vector2(40, 0));
    first.Lift();
    Frames(2);
    EXPECT_EQ(Button(SK_SKILL_2).SkillInput()->Data.Axis, Vector2());
}

TEST_F(Buttons, AHeldAttackGoesOnInARidersNextForm) {
    SettingMgr::Instance().CurrentSetting().OperatorMode.SetValue(ESkillInputType::ESIT_Joystick);
    Hero(9).Frames(2);
    finger.Press(Middle("SK_ATTACK"));
    // Replaces the buttons while the finger is down, like a change of form. The business has to
    // carry the finger over to the new attack input, since the new button never saw it go down.
    battle.ActivePlayer.SetValue(&(*this)[9]);
    Frames(2);
    EXPECT_TRUE(Button(SK_ATTACK).SkillInput()->IsAttackHeld());
    // The carried finger also has to end the attack. Pressing elsewhere afterwards shows that it
    // isn't remembered any longer.
    finger.Lift();
    EXPECT_FALSE(Button(SK_ATTACK).SkillInput()->IsAttackHeld());
    finger.Press({100, 100});
    EXPECT_FALSE(Button(SK_ATTACK).SkillInput()->IsAttackHeld());
}

TEST_F(Buttons, RecommendSkillsToLearn) {
    // Without a skill point there is nothing to recommend, which is 0.
    EXPECT_EQ(hero().RecommendSkillPoint.Value(), 0);
    Set(HERO_CURR_SKILL_POINT, 1);
    EXPECT_EQ(hero().RecommendSkillPoint.Value(), SK_SKILL_4);   // recommended from level one in the tables
    // The recommendation moves on as soon as the recommended skill has been learned.
    Learn(240);
    EXPECT_EQ(hero().RecommendSkillPoint.Value(), SK_SKILL_1);
}

TEST_F(Buttons, DisappearWithTheirHero) {
    Learn(210);
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_CD, ActorSkillCDArgs{7, 0, {{Of(210), 8}}});
    // Without an active hero the buttons are removed, not just hidden.
    battle.ActivePlayer.SetValue(nullptr);
    EXPECT_FALSE(Scene().ToolSet().Find<SkillButtonManager>()->FindActor(SK_SKILL_1));
    Frames(2);
    battle.ActivePlayer.SetValue(&hero());
    // The button is a new one, so its countdown must come from the hero's skill rather than from
    // the button that was removed.
    EXPECT_EQ(Shown(SK_SKILL_1), Says::CD);
    // Removes the hero while it still has its buttons. Nothing is compared afterwards; the frames
    // just have to run without it.
    director->RemoveDynamicCharacter(hero());
    Frames(5);
}

TEST_F(Buttons, AClickBringsTheCameraBackFromUnderAFinger) {
    auto& device = SettingMgr::Instance().CurrentSetting().OperatorMode;
    device.SetValue(ESkillInputType::ESIT_Joystick);
    eCameraMode camera = eCameraMode::FixedMode;
    const TestListener onCamera = [&](eCameraMode mode) { camera = mode; };
    UIEventManager::Instance().AddEventListener(BattleEvent::Battle_Set_CameraMode, onCamera);
    PanelStage::Open("BattleMoveCameraPanel");
    ScriptedFinger finger;
    finger.Press({900, 500});
    // Dragging on the free area frees the camera from the hero.
    finger.Move({800, 500}, 3);
    EXPECT_EQ(camera, eCameraMode::MoveCameraMode);
    // The device changes while the finger is still down. The panel has to give the camera back
    // right then, without waiting for the finger to be lifted.
    device.SetValue(ESkillInputType::ESIT_Click);
    EXPECT_EQ(camera, eCameraMode::FixedMode);
    finger.Lift();
}
}   // namespace
