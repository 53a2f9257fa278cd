#pragma once
#include "base/notifier.h"
#include "base/timer.h"
#include "core/ui/touch/ui_press_component.h"

namespace GameUI {
// The button used by all screens. It is clicked when the finger that touched it is lifted on it. If it is
// inside something that scrolls, dragging it scrolls instead.
class UIButton : public UIPressComponent {
public:
    HAS_FIELDS;
    UIButton() { sound_ = "ui_common_btn"; }

    Multicast<UIButton&> onClick;
    TSimpleNotifierEnum<SelectionState> selectionState;

    enum UIButtonSoundMask : int { PRESS = 1, CLICK = 2, CANCEL = 4 };
    int SoundMask() const { return soundMask_; }          // which sounds it plays
    const std::string& Sound() const { return sound_; }   // sound of a click; empty: none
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
    void Post(UIButtonSoundMask mask, std::string_view ending);
    void OnInterval();
    void Become(SelectionState state);

    bool held_ = false;   // the finger that touched it hasn't been lifted yet
    int interval_ = 0;    // milliseconds after a click in which it ignores the next one
    int soundMask_ = PRESS | CLICK | CANCEL;
    std::vector<Weak<UIGraphic>> display_;   // bright while it is pressed, otherwise dimmed
    Ref<ITimer> intervalTimer_;
};
}   // namespace GameUI
