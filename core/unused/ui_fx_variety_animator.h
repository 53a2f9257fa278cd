#pragma once
#include "base/event_arg.h"
#include "core/ui/effects/ui_fx_varieties.h"
#include "engine/animation/animation.h"
#include "engine/render/renderer.h"

namespace GameUI {
enum class AnimatorSetType : int { SetTrigger, SetBool, SetInteger, SetFloat };

std::span<const EnumText> EnumTexts(AnimatorSetType);

struct UIFxVarietyAnimatorParameter {
    AnimatorSetType m_type = AnimatorSetType::SetTrigger;
    std::string m_name, m_value;   // triggers need a value, too, but it has no effect
};

// Sets a parameter of an animator: EventArg::Record(UIFxVarietyAnimatorParameter).
class UIFxVarietyAnimator : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& argument) override;
    static void AnimatorSetVariety(Animator* animator, const UIFxVarietyAnimatorParameter& parameter);

protected:
    Weak<Animator> animator_;
};

// Always sets the same parameter of an animator.
class UIFxVarietyAnimator_Const : public UIFxVarietyAnimator {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg&) override { AnimatorSetVariety(animator_.get(), parameter_); }

private:
    UIFxVarietyAnimatorParameter parameter_;
};

// Sets a number of a renderer's material, which is copied first if it is shared.
class UIFxVarietySetMaterialValue : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& argument) override;

private:
    Weak<MeshRenderer> render_;
    std::string fieldName_;
};

// These two show countdowns of festivals, from 0.88, when all of the time is left, down to 0.12. Lights one
// lamp after another.
class UIFxVarietySetChristmasLamp : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& argument) override;

private:
    std::vector<Weak<SceneObject>> lamps_;
};

// Moves a spark along a fuse, which burns down behind it.
class UIFxVarietySpringFestivalFuse : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& argument) override;

private:
    Weak<MeshRenderer> render_;
    std::string fieldName_;   // the texture that is moved
    Vector2 offsetStart_, offsetEnd_;
    Weak<SceneObject> fire_;
    Vector3 startPos_, endPos_;
};
}   // namespace GameUI
