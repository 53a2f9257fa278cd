#pragma once
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UISwitch;

// The track of a switch and the knob in it. A tap turns it on or off; where there are more states, or each
// has its name on it, it chooses the tapped one. Let go by a dragging finger the knob goes to the nearest.
class UISwitchBar : public UIInteractableComponent,
                    public IUITouchDownEvent,
                    public IUITouchUpEvent,
                    public IUIDragEvent,
                    public IUIResponseChildrenEvent,
                    public IUIDisallowTransmitParentEvent {
public:
    HAS_FIELDS;
    enum class ScrollState : int { Idle, Scroll, Stopping };

    UISwitch* BtnSwitch() const { return switchButton_.get(); }
    void SetBtnSwitch(UISwitch* button) { switchButton_ = button; }
    int StateIndex() const { return stateIndex_; }
    ScrollState scrollState() const { return state_; }

    void SetToIndex(int index);                          // and tells of it, once the knob is there
    void ScrollToIndex(int index);                       // only the knob, and what shows the states
    float ScrollValue() const { return CalcValue(0); }   // 0 to 1: where the knob is

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;

private:
    float Travel() const;                 // how far the knob can go
    float KnobPlace() const;              // of that
    float CalcValue(float delta) const;   // where it were if it moved by so much
    float CalcDownValue(const Vector2& screenPoint) const;
    int CalcEndState();   // the nearest state, which becomes the target
    void SetScrollState(ScrollState state);
    void ScrollToValue(float value);
    void MoveKnob(float delta);

    Weak<UISwitch> switchButton_;
    Weak<RectObject> content_, viewPort_;   // the knob, and where it moves
    bool vertical_ = false;                 // from the top down; else from the left to the right
    bool named_ = false;                    // its states have their names on them
    int stateIndex_ = 0;
    ScrollState state_ = ScrollState::Idle;
    bool isScrolling_ = false;
    float scrollToTarget_ = 0;
    Vector2 touchDown_;
};

// A switch that slides between two states, or more. Each has something that is shown while it is chosen, and
// something for the rest of the time.
class UISwitch : public UIInteractableComponent {
public:
    HAS_FIELDS;
    int UIType() const override { return 6; }
    Multicast<int, bool>
        onSelected;   // each state, and whether it is the one: once the knob has come to rest

    int SwitchCount() const { return switchCount_; }
    int SwitchState() const;
    void SetState(int index);   // only moves the knob; see SwitchBar()->SetToIndex
    UISwitchBar* SwitchBar() const { return switchBar_.get(); }

    virtual void OnStateSelected(int index, bool isOn);
    void ChangeStateToIndex(int index);
    void PlayDownSound() const;
    void PlayUpSound() const;

protected:
    void OnInit() override;

private:
    int switchCount_ = 2;
    Weak<UISwitchBar> switchBar_;
    std::string downSoundEvent_, upSoundEvent_;
    std::vector<Weak<UIComponent>> stateListSelected_, stateListUnSelected_;   // by their state
};
}   // namespace GameUI
