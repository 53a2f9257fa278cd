#pragma once
#include "core/ui/actions/ua_component.h"

namespace GameUI {
// For screens: quickly plays the actions of all controls backwards before the screen is hidden.
class UAGroupController : public UIToolComponent {
public:
    using UAGroupInverseDelegate = Callback<void(UIComponent& control, bool played)>;
    void InverseBack(const UAGroupInverseDelegate& callback);
    void InverseFinish();   // at once, without the callback
    bool IsReversing() const { return !inverseList_.empty(); }

    void OnInit(UIComponent& host) override;

private:
    void OnStage(UAComponent& action, UAComponent::EPlayStage stage);

    std::vector<Weak<UAComponent>> uaOnHide_, inverseList_;
    UAGroupInverseDelegate inverseCallback_;
};
}   // namespace GameUI
