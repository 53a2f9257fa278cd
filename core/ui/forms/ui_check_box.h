#pragma once
#include "core/ui/graphics/ui_graphic.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
// A check box. It changes as soon as it is touched.
//
//     UICheckBox SoundBox styleSelected=Tick
//         UIImage Tick ...
class UICheckBox : public UIInteractableComponent, public IUITouchDownEvent {
public:
    HAS_FIELDS;
    Multicast<UICheckBox&, bool> onValueChanged;

    bool isOn() const { return isOn_; }
    void SetIsOn(bool value);   // also changes the connected boxes, but without their callbacks
    void Set(bool value, bool sendCallback);

    bool OnUITouchDown(const Gesture& gesture) override;
    void OnSubmit() { InternalToggle(); }

protected:
    void OnShow() override;

private:
    void InternalToggle();
    void ShowValue();

    Weak<UIComponent> styleNormal_, styleSelected_;   // shown while it is off, and on
    std::vector<Weak<UIGraphic>> display_;            // bright while it is on, otherwise dimmed
    std::vector<Weak<UICheckBox>> followers_;         // boxes that follow this one
    std::string sound_;
    bool isOn_ = false;
};
}   // namespace GameUI
