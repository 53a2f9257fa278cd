/*
 * Applies a module's open or closed state to registered controls, either by toggling their
 * visibility or by swapping a button's click action, and skips controls whose weak reference is
 * empty.
 */
#include "core/unused/ctr_group.h"
#include "core/ui/ui_button.h"

using namespace GameUI;

void HideAndShowGroup::RegisterUIComponent(const std::vector<UIComponent*>& components) {
    componentList_.assign(components.begin(), components.end());
}

void HideAndShowGroup::Switch(bool active) {
    for (const auto& component : componentList_)
        if (component) component->SetActive(active);
}

void ButtonInteractionGroup::RegisterButtonClick(UIButton& button, const Action& orgAction,
                                                 const Action& newAction) {
    button_ = &button;
    orgAction_ = orgAction;
    newAction_ = newAction;
}

void ButtonInteractionGroup::Become(const Action& action) {
    if (!button_) return;
    // Handlers added elsewhere are removed too; an empty action leaves none.
    button_->onClick.Clear();
    if (action) button_->onClick.Add(action);
}

void ButtonInteractionGroup::Clear() {
    // Needs `button_`, so it comes before the reset.
    Become(orgAction_);
    button_ = {};
}
