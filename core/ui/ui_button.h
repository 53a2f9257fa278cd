#pragma once
#include "base/notifier.h"
#include "base/timer.h"
#include "core/ui/touch/ui_press_component.h"

namespace GameUI {
// The button of every screen. It is clicked when the finger that went down on it is lifted there. In what
// scrolls, a finger that drags means the list.
class UIButton : public UIPressComponent {
public:
    HAS_FIELDS;
    UIButton() { sound_ = "ui_common_btn"; }

    Multicast<UIButton&> onClick;
    TSimpleNotifierEnum<SelectionState> selectionState;

    enum UIButtonSoundMask : int { PRESS = 1, CLICK = 2, CANCEL = 4 };
    int SoundMask() const { return soundMask_; }          // which of its sounds it makes
    const std::string& Sound() const { return sound_; }   // of a click; empty: it makes none
    void SetSound(std::string sound) { sound_ = std::move(sound); }

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;

protected:
    void OnShow() override;
    void OnHide() override;
    void SetCurrentSelectionState(SelectionState state) override;

private:
    bool Refuses() const { return !Visiable() || !Interactable() || intervalTimer_; }
    void Post(UIButtonSoundMask which, std::string_view ending);
    void OnInterval(int);
    void Become(SelectionState state);

    bool held_ = false;   // a finger that went down on it hasn't been lifted yet
    int interval_ = 0;    // milliseconds after a click in which it refuses the next
    int soundMask_ = PRESS | CLICK | CANCEL;
    std::vector<Weak<UIGraphic>> display_;   // lit while it is pressed, dimmed else
    Ref<ITimer> intervalTimer_;
};
}   // namespace GameUI
