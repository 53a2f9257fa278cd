#pragma once
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UIRadioGroup;

// One of several options, often a tab. Selecting it deselects the others in its group.
//
//     UIRadioGroup SexRadio
//         UIRadio Male group=SexRadio key=Male styleSelected=MaleChosen
//             UIImage MaleChosen ...
class UIRadio : public UIInteractableComponent,
                public IUITouchDownEvent,
                public IUITouchUpEvent,
                public IUIDragEvent {
public:
    HAS_FIELDS;
    int UIType() const override { return 2; }

    bool Selected() const { return selected_; }
    void Focus();   // like a tap, but without sound
    void Blur();
    std::string Key;          // identifies it in its group, and for the guide for new players
    std::string Value;        // for any use by the screen
    void SetUIRadioValue();   // sets Value to the names of its panel and its own object

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;

protected:
    void OnInit() override;
    void OnShow() override;
    void OnDispose() override;

private:
    void SetSelected();
    void SetNormal();

    Weak<UIComponent> styleNormal_, styleSelected_;
    Weak<UIRadioGroup> group_;
    std::string sound_ = "ui_all_left_toggle";
    bool selected_ = false;
    bool isDragged_ = false;   // the touch that began on it has become something else
};

// A group of radios of which at most one is selected. If none is selected when it is first shown, it selects
// one.
class UIRadioGroup : public UIComponent {
public:
    HAS_FIELDS;
    using Listener = Callback<void(UIRadio&)>;
    int UIType() const override { return 3; }

    const std::vector<Ref<UIRadio>>& Radios() const { return radios_; }
    int Count() const { return int(radios_.size()); }
    UIRadio* operator[](std::string_view key) const;   // null if there is none
    UIRadio* SelectedRadio() const { return selectedRadio_.get(); }

    virtual void SelectRadio(UIRadio& radio);
    virtual void SelectRadio(std::string_view name);   // by its key; an unknown key deselects all
    void SelectRadio(int index);
    void SetSelectedRadio(UIRadio& radio);
    virtual void Register(UIRadio* radio);
    virtual void UnRegister(UIRadio* radio);
    virtual void ShowMenu(bool visible);

    // These also call the new listener at once, for existing radios or the current selection.
    void AddRegisterListener(const Listener& listener);
    void AddSelectedListener(const Listener& listener);
    void AddUnRegisterListener(const Listener& listener) { onUnRegister_.Add(listener); }
    void RemoveRegisterListener(const Listener& listener) { onRegister_.Remove(listener); }
    void RemoveSelectedListener(const Listener& listener) { onSelected_.Remove(listener); }
    void RemoveUnRegisterListener(const Listener& listener) { onUnRegister_.Remove(listener); }

protected:
    virtual void OnSelected(UIRadio& radio) { onSelected_(radio); }
    virtual void OnReRegister(UIRadio& radio) { onRegister_(radio); }
    virtual void OnUnRegister(UIRadio& radio) { onUnRegister_(radio); }
    void OnShow() override;
    void OnDispose() override;

private:
    UIRadio* FindSelectedRadio();

    bool selectedDefault_ = true;   // selects the first radio if none is selected
    std::vector<Ref<UIRadio>> radios_;
    Weak<UIRadio> selectedRadio_;
    Multicast<UIRadio&> onSelected_, onRegister_, onUnRegister_;
};
}   // namespace GameUI
