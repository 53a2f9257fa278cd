#pragma once
#include "base/event_arg.h"
#include "engine/animation/animation.h"
#include "engine/render/renderer.h"

// What screens can change about a running effect. They sit on objects of its template, and a screen calls
// them by their keys: image->fxSprite()->SetVariety("lamps", 0.5f).
namespace GameUI {
class UIFxVarietyBase : public Component {
public:
    HAS_FIELDS;
    const std::string& Key() const { return key_; }
    virtual void SetParameter(const EventArg& par) = 0;

private:
    std::string key_;
};

enum class AnimatorSetType : int { SetTrigger, SetBool, SetInteger, SetFloat };
std::span<const EnumText> EnumTexts(AnimatorSetType);
struct UIFxVarietyAnimatorParameter {
    AnimatorSetType m_type = AnimatorSetType::SetTrigger;
    std::string m_name, m_value;   // triggers need a value, too, whatever it is
};

// Sets a parameter of an animator: EventArg::Record(UIFxVarietyAnimatorParameter).
class UIFxVarietyAnimator : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& par) override;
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

// Plays the clip of that name.
class UIFxVarietyPlayAnimation : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& par) override;

protected:
    Weak<Animation> animation_;
};
class UIFxVarietyPlayAnimation_Const : public UIFxVarietyPlayAnimation {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg&) override;

private:
    std::string animationName_;
};

// Sets a number of a renderer's material, which then is its own.
class UIFxVarietySetMaterialValue : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& par) override;

private:
    Weak<MeshRenderer> render_;
    std::string fieldName_;
};

// Countdowns of festivals, from 0.88, with all of the time left, down to 0.12.
// One lamp after the other is lit.
class UIFxVarietySetChristmasLamp : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& par) override;

private:
    std::vector<Weak<SceneObject>> lamps_;
};
// A spark runs along a fuse, which burns away behind it.
class UIFxVarietySpringFestivalFuse : public UIFxVarietyBase {
public:
    HAS_FIELDS;
    void SetParameter(const EventArg& par) override;

private:
    Weak<MeshRenderer> render_;
    std::string fieldName_;   // of the texture that moves
    Vector2 offsetStart_, offsetEnd_;
    Weak<SceneObject> fire_;
    Vector3 startPos_, endPos_;
};

void RegisterVarieties();
}   // namespace GameUI
