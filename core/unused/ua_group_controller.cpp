/*
 * Plays the show actions of a screen backwards and reports when the last has finished. OnInit
 * collects the actions, InverseBack starts the visible ones and lists them in inverseList_, and
 * OnStage takes them out as they finish. The screen counts as reversing as long as that list isn't
 * empty.
 */
#include "core/unused/ua_group_controller.h"

namespace GameUI {
void UAGroupController::OnInit(UIComponent& host) {
    UIToolComponent::OnInit(host);
    uaOnHide_.clear();
    for (UAComponent* const action : Owner().GetAllBelow<UAComponent>())
        if (action->Id() > 0 && action->AutoMode() == UAComponent::EUAAutoPlayMode::PlayOnShow &&
            action->HideInverse())
            uaOnHide_.push_back(action);
}

void UAGroupController::InverseBack(const UAGroupInverseDelegate& callback) {
    inverseCallback_ = callback;
    if (IsReversing()) return;   // only the last caller gets the callback
    for (const Weak<UAComponent>& one : uaOnHide_)
        if (UAComponent* const action = one.get(); action && action->Visiable()) {
            action->OnStageAction.Add(bind<&UAGroupController::OnStage>(this));
            inverseList_.push_back(action);
            action->Play(-4);
        }
    // Nothing was visible to play, so the caller hears of it at once, with false.
    if (inverseList_.empty()) callback(*GetUiComponent(), false);
}

void UAGroupController::OnStage(UAComponent& action, UAComponent::EPlayStage stage) {
    if (stage != UAComponent::EPlayStage::Finish) return;
    action.OnStageAction.Remove(bind<&UAGroupController::OnStage>(this));
    // Destroyed actions go too, so they can't hold back the callback once a living one finishes.
    std::erase_if(inverseList_, [&](const auto& one) { return !one || one.get() == &action; });
    if (inverseList_.empty()) inverseCallback_(*GetUiComponent(), true);
}

void UAGroupController::InverseFinish() {
    // The list is emptied and the handler removed before Finish, so this doesn't lead to OnStage
    // and the callback.
    for (const Weak<UAComponent>& one : std::exchange(inverseList_, {}))
        if (UAComponent* const action = one.get()) {
            action->OnStageAction.Remove(bind<&UAGroupController::OnStage>(this));
            action->Finish();
        }
}
}   // namespace GameUI
