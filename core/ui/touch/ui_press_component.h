#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
enum class Transition : int { None, ColorTint, SpriteSwap, Animation };
std::span<const EnumText> EnumTexts(Transition);
enum class SelectionState : int { Normal, Highlighted, Pressed, Disabled };

// The look of each state, for each way to show it.
struct TransitionColors {
    Color normal, highlighted{245 / 255.f, 245 / 255.f, 245 / 255.f, 1},
        pressed{200 / 255.f, 200 / 255.f, 200 / 255.f, 1},
        disabled{200 / 255.f, 200 / 255.f, 200 / 255.f, 128 / 255.f};
    float multiplier = 1, fadeDuration = 0.1f;
    bool operator==(const TransitionColors&) const = default;
};

struct TransitionSprites {
    Ref<Sprite> highlighted, pressed, disabled;   // normal is the image's own
    bool operator==(const TransitionSprites&) const = default;
};

struct TransitionTriggers {
    std::string normal, highlighted, pressed, disabled;   // triggers of the control's animations
    bool operator==(const TransitionTriggers&) const = default;
};

// Base class of buttons: a control with a graphic that shows whether it is pressed or disabled.
class UIPressComponent : public UIInteractableComponent,
                         public IUITouchDownEvent,
                         public IUITouchUpEvent,
                         public IUIDragEvent {
public:
    HAS_FIELDS;
    int UIType() const override { return 1; }

    UIGraphic* targetGraphic() const { return targetGraphic_.get(); }
    UIGraphic* Graphic() const { return targetGraphic(); }
    Transition transition() const { return transition_; }
    const TransitionColors& colors() const { return colors_; }
    const TransitionSprites& spriteState() const { return spriteState_; }
    void SetSpriteState(const TransitionSprites& sprites) { Change(spriteState_, sprites); }
    const TransitionTriggers& animationTriggers() const { return animationTriggers_; }

    virtual void DoStateTransition(SelectionState state, bool instant);

protected:
    SelectionState CurrentState() const { return state_; }
    virtual void SetCurrentSelectionState(SelectionState state) { state_ = state; }
    void ShowState() { DoStateTransition(Interactable() ? state_ : SelectionState::Disabled, false); }
    void OnInteractable() override;
    void TellGuide();   // the guide for new players may wait for this button
    std::string sound_;

private:
    template <class T> void Change(T& field, const T& value) {
        if (value == field) return;
        field = value;
        ShowState();
    }

    Transition transition_ = Transition::ColorTint;
    TransitionColors colors_;
    TransitionSprites spriteState_;
    TransitionTriggers animationTriggers_;
    Weak<UIGraphic> targetGraphic_;
    std::string uiEvent_;   // for the guide; empty: the object's name, "none": nothing
    SelectionState state_ = SelectionState::Normal;
};
}   // namespace GameUI
