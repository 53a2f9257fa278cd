#pragma once
#include "core/ui/touch/ui_hot_area.h"

namespace GameUI {
// Base class of every control that can be touched. While it isn't interactable, touches ignore it.
class UIInteractableComponent : public UIComponent {
public:
    HAS_FIELDS;

    bool Interactable() const { return interactable_; }
    void SetInteractable(bool interactable);
    UIHotArea* HotArea() const { return hotArea_.get(); }
    std::string_view clickMethod;   // what a click calls, if a screen declares that with `click`; see Ctl

protected:
    void AddMissing() override;
    void OnInit() override;
    virtual void OnInteractable() {}

private:
    Weak<UIHotArea> hotArea_;
    bool interactable_ = true;
};
}   // namespace GameUI
