/*
 * Translates a skill's data, cooldown and shield values into calls on the button's
 * SkillButtonModelBehavior, and runs the button's aiming joystick. InitEngineObject must come
 * first, because it finds the controls that the other methods use; Dispose gives the joystick
 * back. Calls that need a missing root, image layer or joystick skip that part, but the behaviour
 * returned by View() has to exist.
 */
#include "battle/buttons/skill_button_model.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_root.h"

using namespace GameUI;

void SkillButtonModel::InitEngineObject(SceneObject& object) {
    root_ = UIComponent::GetUIComponentFromSceneObject(&object);
    view_ = object.Get<SkillButtonModelBehavior>();
    SceneObject* const picture = object.Find("IgnoreCast");
    ignoreCast_ = picture ? picture->Get<UIComponent>() : nullptr;
    if (root_) joystick_ = dynamic_cast<GameUI::Joystick*>(root_->AddChild("Joystick", ""));
    if (joystick_) joystick_->SetActive(false);
    ActorModel::InitEngineObject(object);
}

void SkillButtonModel::Dispose() {
    // Emptying joystick_ first makes a second Dispose() harmless, while the local reference keeps
    // the stick alive until it has been recycled.
    if (const Ref<GameUI::Joystick> stick = std::exchange(joystick_, nullptr)) {
        stick->SetActive(false);
        UIComponent::RecycleUIComponent(stick);
    }
    ActorModel::Dispose();
}

void SkillButtonModel::Show(bool show) {
    if (root_) root_->SetActive(show);
}

void SkillButtonModel::SetActive(bool active) {
    if (ignoreCast_) ignoreCast_->SetActive(active);
    View().SetActive(active);
}

void SkillButtonModel::SetParent(UIComponent& place) {
    if (!root_) return;
    place.AddChild(root_.get(), "");
    const float scale = staticData().Scale;
    root_->Owner().SetScale({scale, scale, scale});
    root_->UiRect().SetPositionUi({});
}

void SkillButtonModel::RefreshHeroSkillModel(const HeroSkillModel& skill) {
    const SkillModel& row = skill.Model();
    // Without an icon path, the picture, the dark image and Passive keep what the previous skill
    // gave them.
    if (!row.IconPath.empty()) {
        if (row.learnWay == Learn_Enhance) View().OnImageShow(skill.Level.Value() < 1, Img_Dark);
        Passive.SetValue(row.Passive);
        if (skill.Type != SK_ATTACK) View().OnSetIcon(row.IconPath);
    }
    if (skill.Type >= SK_SKILL_1 && skill.Type <= SK_SKILL_4)
        View().OnSetLevelRing(row.MaxLevel, row.Passive);
    // Absorbing is tested first, so a passive skill with an AbsorbValue of 50 gets the absorb
    // look.
    if (skill.LevelModel && skill.LevelModel->AbsorbValue > 0)
        View().OnAbsorb();
    else if (row.Passive)
        View().OnPassive();
    else
        View().OnNormal();
}

void SkillButtonModel::ShowCD(float seconds, float max) {
    View().OnDigit(seconds, ESkillButtonDigitType::CD);
    View().OnImageShow(true, Img_Dark);
    // With 3 of 12 seconds left, a quarter of the ring is filled. A max of 0 is replaced by 1, so
    // that 0 seconds give 0 and not NaN.
    View().OnFillAmount(seconds / (max == 0 ? 1 : max), Img_CDRing);
}

void SkillButtonModel::HideCD() {
    View().OnImageShow(false, Img_Dark);
    View().OnDigit(0, ESkillButtonDigitType::CD);
    View().OnFillAmount(0, Img_CDRing);
}

void SkillButtonModel::ShowAbsorbValue(int value, int max) {
    if (max == 0) return;
    View().OnImageShow(true, Img_Mask);
    // The mask covers the part that is missing: 30 of 120 gives 90 / 120 = 0.75. At or above max
    // the amount is 0, and OnFillAmount hides the mask that the line before has shown.
    View().OnFillAmount(float(std::max(max - value, 0)) / float(max), Img_Mask);
}

// Shows the joystick at the finger or over the button, moved if necessary to stay on the screen. Shift
// compensates for that, so that the finger still aims correctly.
void SkillButtonModel::ShowJoystick(const Vector2& touchPosition, int finger) {
    if (!joystick_ || !root_) return;
    UIRoot& screen = UIRoot::Instance();
    joystick_->SetActive(true);
    joystick_->ResetRadius();
    const bool overButton = SettingMgr::Instance().CurrentSetting().JoystickPositionCenter.Value();
    const Vector2 middle =
        (overButton ? screen.Camera()->WorldToScreen(root_->Owner().WorldPosition()).XY() : touchPosition) /
        screen.Scale();
    const Vector2 half = joystick_->rectTransform().Size() / 2, canvas = screen.Mount().Size();
    // On a canvas smaller than the stick, size - margin falls below margin. The inner max keeps
    // the bounds in order, which std::clamp requires.
    const auto within = [](float value, float margin, float size) {
        return std::clamp(value, margin, std::max(margin, size - margin));
    };
    joystick_->AnchorPosition = {within(middle.x, half.x, canvas.x), within(middle.y, half.y, canvas.y)};
    // On a canvas 1000 wide, a stick 200 wide wanted at x = 950 is placed at 900 and gets a Shift
    // of 50.
    joystick_->Shift = middle - joystick_->AnchorPosition;
    joystick_->Show(finger, touchPosition);
    SetActive(false);
}

void SkillButtonModel::HideJoystick() {
    if (!joystick_) return;
    joystick_->Hide();
    SetActive(true);
    joystick_->SetActive(false);
}
