#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_stage.h"
#include "battle/input/gesture_marks.h"
#include "battle/input/input_module.h"
#include "battle/input/skill_gesture_tips.h"
#include "battle/input/skill_indicator.h"
#include "battle/input/skill_input_kinds.h"
#include "battle/input/skill_input_mgr.h"
#include "core/events/battle.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/touch/ui_gesture.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;
using Id = LevelEventDefine;

// A skill's button: a hot area with a stick.
struct Button : Object, SkillButtonView {
    Ref<UIPanel> panel;
    UIPanel* Root() const override { return panel.get(); }
    GameUI::Joystick* Joystick() const override {
        return panel->Owner().Find("Joystick")->Get<GameUI::Joystick>();
    }
    void ShowJoystick(const Vector2& touch, int finger) override {
        Joystick()->AnchorPosition = touch / UIRoot::Instance().Scale();
        Joystick()->Show(finger);
    }
    void HideJoystick() override { Joystick()->Hide(); }
    void Show(bool show) override { panel->SetActive(show); }
};

struct Aiming : testing::Test, BattleStage {
    Aiming() {
        RegisterBattleInput();
        settings.OperatorMode.SetValue(ESkillInputType::ESIT_Joystick);
        settings.TargetLockMode.SetValue(ETargetLockType::TargetLock);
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
        for (UIGesture::Heard* heard :
             {&area.onTouchDown, &area.onTouchMotion, &area.onTouchUp, &area.onTouchSwipe})
            heard->Add(bind<&Hand::OnGesture>(hand.get()));
    }
    // The button of that skill of the hero.
    SkillInput& Hold(SkillType type) {
        const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(stage[7], type, false);
        skill->Level.SetValue(1);
        skill->Active.SetValue(true);
        hand->input = SkillInputMgr::Instance().CreateSkillInput(*skill, *stage[7].Core);
        hand->input->View = button.get();
        hand->input->SetContext(skill.get());
        return *hand->input;
    }
    void Aim(int frames = 8) {
        while (frames-- > 0) {
            Frames();
            SkillInputMgr::Instance().Update();
        }
    }

    struct Hand : Object {
        Ref<SkillInput> input;
        void OnGesture(const Gesture& gesture) { input->OnGesture(gesture, true); }
    };
    const Ref<Hand> hand = make<Hand>();
    const Ref<Button> button = make<Button>();
    BattleStage& stage = *this;
    SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    const Vector2 middle{640, 360};
};

TEST_F(Aiming, ATapCastsAtWhoeverIsThere) {
    SkillInput& input = Hold(SK_SKILL_1);
    EXPECT_TRUE(input.Enable());
    finger.Press(middle);
    Aim(2);
    EXPECT_TRUE(input.Show());
    EXPECT_EQ(SkillInputMgr::Instance().CurrentSkillInput(), &input);
    finger.Lift();
    Aim(2);
    EXPECT_FALSE(input.Show());
    EXPECT_EQ(stage[7].CurrentTarget.Value(), &stage[8]);
    EXPECT_EQ(input.Aim()->place, Vector3(1, 0, 0));
}
}   // namespace
