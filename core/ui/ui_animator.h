#pragma once
#include "core/ui/ui_component.h"

namespace GameUI {
// Not used yet. The animation controller of a control: a trigger starts an action of assets/configs/UAItems/,
// from the state in which the previous action has left the control.
//
//     UIButton Fight transition=Animation normalTrigger=Up pressedTrigger=Down
//         + UAComponent playMode=None
//         + UIAnimator triggers=Up;Down actions=3;2
class UIAnimator : public UIToolComponent {
public:
    HAS_FIELDS;
    void SetTrigger(const std::string& name);   // it starts with the next frame
    void ResetTrigger(const std::string& name);

    void OnUpdate(float elapse) override;

private:
    std::vector<std::string> triggers_;
    std::vector<int> actions_;   // by trigger
    std::string set_;            // the pending trigger
};
}   // namespace GameUI
