#pragma once
#include "core/ui/graphics/ui_graphic.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
// A box to be ticked. It changes as soon as a finger goes down on it.
//
//     UICheckBox SoundBox styleSelected=Tick
//         UIImage Tick ...
class UICheckBox : public UIInteractableComponent, public IUITouchDownEvent {
public:
    HAS_FIELDS;
    Multicast<UICheckBox&, bool> onValueChanged;

    bool isOn() const { return isOn_; }
    void SetIsOn(bool value);   // the connected boxes, too, which tell nobody
    void Set(bool value, bool sendCallback);

    bool OnUITouchDown(const Gesture& gesture) override;
    void OnSubmit() { InternalToggle(); }

protected:
    void OnShow() override;

private:
    void InternalToggle();
    void ShowValue();

    Weak<UIComponent> styleNormal_, styleSelected_;   // shown while it is off, and on
    std::vector<Weak<UIGraphic>> display_;            // lit while it is on, dimmed else
    std::vector<Weak<UICheckBox>> listBox_;           // that follow it
    std::string sound_;
    bool isOn_ = false;
};
}   // namespace GameUI
