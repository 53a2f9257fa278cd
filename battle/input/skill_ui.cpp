/*
 * Draws the extras around a skill's button while it is aimed. Create picks the class from the
 * input's Kind. SkillInput then calls Show when the aim starts, Update in each frame and Hide at
 * the end. The base class only plays an effect for attacks, and both derived classes call it first
 * in their own Show.
 */
#include "battle/input/skill_ui.h"
#include "battle/actors/character_director.h"
#include "battle/actors/character_helper.h"
#include "battle/buttons/skill_button_effects.h"
#include "battle/input/skill_input_kinds.h"
#include "core/ui/effects/ui_fx_image.h"

using namespace GameUI;

namespace {
// The small joystick under the finger.
struct SkillUIJoystick final : SkillUI {
    using SkillUI::SkillUI;

    void Show() override {
        SkillUI::Show();
        const HeroSkillModel& skill = *input_.Context();
        if (skill.Type != SK_ATTACK && skill.SkillID.Value() != SkillDefine::SKILL_Talent_Discipline &&
            !SkillButtonHelper::IsAuxiliaryBtn(skill.Type) && input_.View)
            input_.View->ShowJoystick(input_.Data.TouchPosition, input_.Data.FingerID);
    }

    // Show may have skipped the joystick, and HideParts may run more than once for an aim, so this
    // must also work with nothing shown.
    void Hide() override {
        if (input_.View) input_.View->HideJoystick();
    }
};

// Four arrows around the button, one for each swipe direction; gray if no target is there.
class SkillUIGesture final : public SkillUI {
public:
    using SkillUI::SkillUI;
    ~SkillUIGesture() override { UIComponent::RecycleUIComponent(arrows_); }

    void Show() override {
        SkillUI::Show();
        if (SkillButtonHelper::IsAuxiliaryBtn(input_.Context()->Type) || !input_.View) return;
        // The arrows are created at the first Show and only deactivated by Hide, so later aims
        // reuse them until the destructor recycles them.
        if (!arrows_) arrows_ = input_.View->Root()->AddChild("Gestures", "");
        if (arrows_) arrows_->SetActive(true);
        // All four start gray; Update lights those that have a target.
        for (const EGestureType mark : {EGT_Up, EGT_Down, EGT_Left, EGT_Right}) SetColor(mark, true);
    }

    void Hide() override {
        if (arrows_) arrows_->SetActive(false);
    }

    void Update() override {
        const HeroSkillModel& skill = *input_.Context();
        const DynamicCharacter& caster = *skill.Context();
        caster.director()->ForEach(EROLE_HEROS, [&](DynamicCharacter& hero) {
            // Skips the wrong side: if the skill targets enemies, allies give true == true and are
            // left out; if it doesn't, enemies give false == false.
            if (hero.IsAlly() == skill.Model().IsTargetEnemy()) return;
            // A hero that has died or left the range turns its arrow gray again.
            const bool isInRange = hero.Alive.Value() && CompareDistanceEx(caster, hero, skill.RangeLength);
            SetColor(hero.GestureType.Value(), !isInRange);
        });
    }

private:
    void SetColor(EGestureType mark, bool grey) {
        // Indexed by EGestureType, so the order must follow that enum. The null entries at both
        // ends have no arrow.
        static constexpr const char* names[] = {nullptr, "Up", "Down", "Left", "Right", nullptr};
        if (!arrows_ || !names[mark]) return;
        // Each direction has two children, such as Normal_Up and Gray_Up, and exactly one of them
        // is active.
        Find("Normal_", names[mark])->SetActive(!grey);
        Find("Gray_", names[mark])->SetActive(grey);
    }

    UIComponent* Find(std::string kind, const char* direction) {
        return arrows_->Owner().Find(kind + direction)->Get<UIComponent>();
    }

    Ref<UIComponent> arrows_;
};
}   // namespace

Ref<SkillUI> SkillUI::Create(SkillInput& input) {
    switch (input.Kind.SkillUI) {
    case ESUIT_Joystick: return make<SkillUIJoystick>(input);
    case ESUIT_Gesture: return make<SkillUIGesture>(input);
    case ESUIT_Null: return nullptr;
    // Kinds such as ESUIT_Big and ESUIT_Gamepad get the base class, which shows nothing except the
    // attack effect.
    default: return make<SkillUI>(input);
    }
}

void SkillUI::Show() {
    static constexpr int attackEffect = 1015;
    if (input_.Context()->Type != SK_ATTACK || !input_.View) return;
    if (UIFxImage* const effect = input_.View->Root()->PlayUIEffect(attackEffect))
        effect->Owner().SetScale({0.8f, 0.8f, 0.8f});
}
