#pragma once
#include "core/ui/ui_component.h"

namespace GameUI {
// Lifts its control out of the lists and masks that it stands in, to the top of its screen, where it is on
// the screen already: a tip that a row shows.
class UIPopup : public UIToolComponent {
public:
    HAS_FIELDS;
    bool Popup() const { return popup_; }
    void SetPopup(bool popup) { popup_ = popup; }   // counts when the control starts, or with
    void OnSetPopup();

    void OnStart() override;
    void OnDispose() override;

private:
    void MoveTo(SceneObject& parent);

    bool popup_ = true, poppedUp_ = false;
    Weak<SceneObject> oldParent_, panelRoot_;
};
}   // namespace GameUI
