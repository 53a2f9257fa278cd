/*
 * Shows a control's selection state as a color, a sprite or an animation, and reports its use to
 * the guide. Derived buttons store a state with SetCurrentSelectionState and then call ShowState,
 * which passes it to DoStateTransition, or passes Disabled while the control isn't interactable.
 * Storing has to come first, as ShowState reads the stored state.
 */
#include "core/ui/touch/ui_press_component.h"
#include "core/ui/novice_helper.h"
#include "core/ui/ui_animator.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(Transition) {
    static constexpr EnumText texts[] = {{"None", 0}, {"ColorTint", 1}, {"SpriteSwap", 2}, {"Animation", 3}};
    return texts;
}
FIELDS_ON(UIPressComponent, UIInteractableComponent, FIELD_AS("targetGraphic", targetGraphic_),
          FIELD_AS("transition", transition_), FIELD_AS("normalColor", colors_.normal),
          FIELD_AS("highlightedColor", colors_.highlighted), FIELD_AS("pressedColor", colors_.pressed),
          FIELD_AS("disabledColor", colors_.disabled), FIELD_AS("colorMultiplier", colors_.multiplier),
          FIELD_AS("fadeDuration", colors_.fadeDuration),
          FIELD_AS("highlightedSprite", spriteState_.highlighted),
          FIELD_AS("pressedSprite", spriteState_.pressed), FIELD_AS("disabledSprite", spriteState_.disabled),
          FIELD_AS("normalTrigger", animationTriggers_.normal),
          FIELD_AS("highlightedTrigger", animationTriggers_.highlighted),
          FIELD_AS("pressedTrigger", animationTriggers_.pressed),
          FIELD_AS("disabledTrigger", animationTriggers_.disabled), FIELD_AS("sound", sound_),
          FIELD_AS("uiEvent", uiEvent_))

void UIPressComponent::DoStateTransition(SelectionState state, bool instant) {
    if (!Visiable()) return;   // UIButton sets the right state when it is shown
    const auto s = std::size_t(state);
    UIGraphic* const graphic = targetGraphic();
    switch (transition_) {
    case Transition::None: return;
    case Transition::ColorTint: {
        // The state is the index, so this order must follow SelectionState: Pressed is 2 and picks
        // the third color. The same goes for the sprites and triggers below.
        const Color colors[] = {colors_.normal, colors_.highlighted, colors_.pressed, colors_.disabled};
        if (graphic)
            graphic->CrossFadeColor(colors[s] * colors_.multiplier, instant ? 0 : colors_.fadeDuration, true,
                                    true);
        return;
    }
    case Transition::SpriteSwap: {
        const Ref<Sprite> sprites[] = {nullptr, spriteState_.highlighted, spriteState_.pressed,
                                       spriteState_.disabled};
        // Normal hands over null, since it has no sprite of its own here; a graphic that isn't a
        // UIImage is left as it is.
        if (auto* image = dynamic_cast<UIImage*>(graphic)) image->SetOverrideSprite(sprites[s]);
        return;
    }
    case Transition::Animation: {
        const TransitionTriggers& t = animationTriggers_;
        const std::string* const triggers[] = {&t.normal, &t.highlighted, &t.pressed, &t.disabled};
        auto* const animator = GetTool<UIAnimator>();
        // A state without a trigger stops before the resets, so a trigger still pending from the
        // previous state stays pending.
        if (!animator || !animator->ActiveAndEnabled() || triggers[s]->empty()) return;
        for (const std::string* trigger : triggers) animator->ResetTrigger(*trigger);
        animator->SetTrigger(*triggers[s]);
        return;
    }
    }
}

void UIPressComponent::OnInteractable() {
    UIInteractableComponent::OnInteractable();
    // The stored state isn't touched, so a control that is disabled while held looks pressed again
    // once it is enabled.
    ShowState();
}

void UIPressComponent::TellGuide() {
    if (uiEvent_ == "none" || uiEvent_ == "None") return;
    NoviceHelper::SetNoviceEvent(BehaviorEventDef::ButtonEvent, uiEvent_.empty() ? Name() : uiEvent_);
}
}   // namespace GameUI
