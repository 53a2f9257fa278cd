#pragma once
#include "core/ui/ui_component.h"

namespace GameUI {
// Not used yet: layouts have UITipItem (core/panels/windows/ui_tips.h).
// Moves its control out of the lists and masks around it to the top of its screen, without changing its
// position: for a tip in a list's row.
class UIPopup : public UIToolComponent {
public:
    HAS_FIELDS;
    bool Popup() const { return popup_; }
    // Takes effect when the control starts, or with OnSetPopup().
    void SetPopup(bool popup) { popup_ = popup; }
    void OnSetPopup();

    void OnStart() override;
    void OnDispose() override;

private:
    void MoveTo(SceneObject& parent);

    bool popup_ = true, poppedUp_ = false;
    Weak<SceneObject> oldParent_, panelRoot_;
};
}   // namespace GameUI
