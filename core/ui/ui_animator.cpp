/*
 * Keeps a single pending trigger, which the next update looks up in triggers_ to play the action
 * at the same index on the control's UAComponent. A later SetTrigger replaces an earlier one.
 */
#include "core/ui/ui_animator.h"
#include "core/ui/actions/ua_component.h"

namespace GameUI {
FIELDS(UIAnimator, FIELD_AS("triggers", triggers_), FIELD_AS("actions", actions_))

void UIAnimator::SetTrigger(const std::string& name) { set_ = name; }

void UIAnimator::ResetTrigger(const std::string& name) {
    if (set_ == name) set_.clear();
}

void UIAnimator::OnUpdate(float) {
    if (set_.empty()) return;
    const auto triggerIndex =
        std::size_t(std::find(triggers_.begin(), triggers_.end(), set_) - triggers_.begin());
    // Cleared before the checks, so a trigger that can't be played is dropped and not tried again.
    set_.clear();
    auto* const player = GetUiComponent() ? GetUiComponent()->GetTool<UAComponent>() : nullptr;
    if (!player || triggerIndex >= actions_.size()) return;
    player->Break();
    player->Play(actions_[triggerIndex], 1);
}
}   // namespace GameUI
