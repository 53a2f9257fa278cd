#pragma once
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UISwitch;

// The track of a switch, with its knob. A tap toggles the switch; if it has more than two states, or if they
// are named on it, it selects the tapped one. After dragging, the knob moves to the nearest state.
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

    void SetToIndex(int index);                          // moves the knob, and then reports the new state
    void ScrollToIndex(int index);                       // only moves the knob, and shows the state
    float ScrollValue() const { return CalcValue(0); }   // position of the knob, 0 to 1

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;

private:
    float Travel() const;                 // how far the knob can move
    float KnobPlace() const;              // how far it has moved
    float CalcValue(float delta) const;   // the value if the knob moved by `delta`
    float CalcDownValue(const Vector2& screenPoint) const;
    int CalcEndState();   // returns the nearest state, which becomes the target
    void SetScrollState(ScrollState state);
    void ScrollToValue(float value);
    void MoveKnob(float delta);

    Weak<UISwitch> switchButton_;
    Weak<RectObject> content_, viewPort_;   // the knob, and the area in which it moves
    bool vertical_ = false;                 // from top to bottom; otherwise from left to right
    bool named_ = false;                    // the names of its states are written on it
    int stateIndex_ = 0;
    ScrollState state_ = ScrollState::Idle;
    bool isScrolling_ = false;
    float scrollToTarget_ = 0;
    Vector2 touchDown_;
};

// A switch that slides between two or more states. Each state has a control that is shown while it is
// selected, and another one for the rest of the time.
class UISwitch : public UIInteractableComponent {
public:
    HAS_FIELDS;
    int UIType() const override { return 6; }
    // Called for each state when the knob has stopped, with whether it is selected.
    Multicast<int, bool> onSelected;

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
    std::vector<Weak<UIComponent>> stateListSelected_, stateListUnSelected_;   // by state
};
}   // namespace GameUI
