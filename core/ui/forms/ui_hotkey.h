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
    double cameUp = -1;   // when, if by itself
};

// A window with it comes because of somebody else, as an invitation does.
//
//     UIPanel InvitationPanel
//         + UIUnasked
struct UIUnasked : Component {};

// The field that gets what is typed as soon as it is shown, on a machine with a keyboard: that of a chat, or
// the only one of a window.
//
//     UIInputField NameInput
//         + UITakesKeys
struct UITakesKeys : UIToolComponent {
    HAS_FIELDS;
    // As in a chat: after what stands there already, and whatever else is pressed on its screen. Else what
    // stands there is chosen, and the next key replaces it.
    bool writesOn = false;
    void OnShow() override;
};

// What a keyboard does on every screen: Tab goes to the next input field, Enter and Escape press the topmost
// button that a finger could press and that has them.
//
// One field has the keys. It lends them to what opens over it, and has them again once that is closed. Who
// sends its text, by Enter or by its button, goes on there: he writes the next line, or mends what was
// refused. Escape takes them away, and so does a finger that presses something else, but on the screen of a
// chat they are for its field.
//
// A key is for what the player has seen, which takes him half a second. So two quick Enters are one answer,
// as a double click is, and what has come up by itself isn't answered by a key that was for something else.
class UIKeyboard : public TSingleton<UIKeyboard> {
public:
    static UIInputField* Edited();       // what is typed goes there; null: the keys are free
    Callback<void()> onEscape;           // what it does where nothing can be closed
    Multicast<const Vector2&> onPress;   // where the button stands on the screen that a key presses
    void Update();                       // late in each frame: who edits a text has had his keys by then
    void Give(UIInputField& field);      // what is typed next, on a machine with a keyboard
    void OnFingerDown(const UIHotArea* hit);
    double Used() const { return used_; }   // when

private:
    // False: no button has the key. One that has it isn't pressed if the key was for something else.
    bool Press(Hotkey key, const UIInputField* typed = nullptr);
    static void NextField(bool back);
    void Enter();
    void Escape();
    void GoOn();
    Weak<UIInputField> field_;   // that has the keys, also while it has lent them
    bool writes_ = false;        // the player has typed since he pressed something
    double used_ = 0;
    double answered_ = -1;   // when a key has pressed a button
};
}   // namespace GameUI
