#pragma once
#include "base/multicast.h"
#include "base/singleton.h"
#include "base/vector.h"
#include "core/ui/ui_component.h"

namespace GameUI {
class UIInputField;
class UIInteractableComponent;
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
    // As in a chat: after what stands there already. Else that is chosen, and the next key replaces it.
    bool writesOn = false;
    void OnShow() override;
};

// What a keyboard does on every screen: Tab goes through the input fields and, in a form, through its boxes,
// radios and buttons, too, which Space presses; Enter and Escape press the topmost button that a finger could
// press and that has them.
//
// One field has the keys, whatever is pressed on its screen: who has sent its text writes the next line, or
// another one in place of what was refused. It lends them to what opens over it, and has them again once that
// is closed. Escape takes them away, and so does a finger that presses something beside its screen. Then, or
// when that has gone, the chat below has them.
//
// A key is for what the player has seen, which takes him half a second. So two quick Enters are one answer,
// as a double click is, and what has come up by itself isn't answered by a key that was for something else.
class UIKeyboard : public TSingleton<UIKeyboard> {
public:
    static UIInputField* Edited();                    // what is typed goes there; null: the keys are free
    static bool InReach(const UIInputField& field);   // nothing lies over it
    Callback<void()> onEscape;                        // what it does where nothing can be closed
    Multicast<const Vector2&> onPress;   // where the button stands on the screen that a key presses
    void Update();                       // late in each frame: who edits a text has had his keys by then
    void Give(UIInputField& field);      // what is typed next, on a machine with a keyboard
    void Rest();   // whom the player writes to has gone: until he presses something, nobody gets the rest
    void OnFingerDown(const UIHotArea* hit);
    double Used() const;   // when

private:
    // False: no button has the key. One that has it isn't pressed if the key was for something else.
    bool Press(Hotkey key, const UIInputField* typed = nullptr);
    void Touch(UIInteractableComponent& control, const Vector2& place);
    void NextField(bool back);
    void StandOn(UIInteractableComponent* control);
    bool PressReached();
    void Leave();   // the field that has the keys
    void Pause();   // he has pressed something, and may write on
    void Enter();
    void Escape();
    void GoOn();
    Weak<UIInputField> field_;                // that has the keys, also while it has lent them
    Weak<UIInteractableComponent> reached_;   // the button or box to which he has gone from there
    Weak<UIComponent> ring_;                  // around it
    // The field's text: typed since he pressed something, or before, or sent. Then the next key replaces it,
    // but in a chat.
    enum class Text { Written, Begun, Done } text_ = Text::Done;
    bool rests_ = false;
    double used_ = 0;
    double answered_ = -1;   // when a key has pressed a button
};
}   // namespace GameUI
