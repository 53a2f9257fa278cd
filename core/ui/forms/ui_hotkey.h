#pragma once
#include "base/multicast.h"
#include "base/singleton.h"
#include "base/vector.h"
#include "core/ui/ui_component.h"

namespace GameUI {
class UIInputField;
enum class Hotkey : int { Enter, Escape, Both };
std::span<const EnumText> EnumTexts(Hotkey);

// The key of a keyboard that presses its button: Enter sends or agrees, Escape closes.
//
//     UIButton OkButton
//         + UIHotkey key=Enter
struct UIHotkey : UIToolComponent {
    HAS_FIELDS;
    Hotkey key = Hotkey::Enter;
    bool yields = false;   // to what a screen has open: a bar's way back lies over it, and still comes last
    void OnShow() override;
    bool Surprises() const;   // it has just come up by itself: a key that comes now was for what stood there

private:
    double cameUp_ = -1;   // by itself, when
};

// The field that gets what is typed as soon as it is shown, on a machine with a keyboard: that of a chat, or
// the only one of a window.
//
//     UIInputField NameInput
//         + UITakesKeys
struct UITakesKeys : UIToolComponent {
    HAS_FIELDS;
    bool writesOn =
        false;   // after what stands there already; else that is chosen, and the next key replaces it
    void OnShow() override;
};

// What a keyboard does on every screen: Tab goes to the next input field, Enter and Escape press the topmost
// button that a finger could press and that has them. Enter twice is one answer, as a double click is, but
// for whoever writes line after line. Who has sent what he typed, by Enter or by its button, goes on in the
// same field as long as it can be seen: he writes the next line, or mends what was refused.
class UIKeyboard : public TSingleton<UIKeyboard> {
public:
    Callback<void()> onEscape;           // what it does where nothing can be closed
    Multicast<const Vector2&> onPress;   // where the button stands on the screen that a key presses
    void Update();                       // late in each frame: who edits a text has had his keys by then
    void Give(UIInputField& field);      // what is typed next, on a machine with a keyboard
    void OnFingerDown(const UIHotArea* hit);
    double Used() const { return used_; }   // when

private:
    const UIHotkey* Press(Hotkey key, const UIInputField* typed = nullptr);   // null: nobody has it
    static void NextField(bool back);
    void Escape();
    void GoOn();
    Weak<UIInputField> edited_;   // in the frame before: Enter ends that
    Weak<UIInputField> given_;    // gets the keys once nothing covers it; nobody has typed there yet
    double used_ = 0;
    double entered_ = -1;   // when Enter came, but for the second one of two
    double closed_ = -1;    // when Escape pressed a button
};
}   // namespace GameUI
