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

// Assigns a key to a button: Enter sends or agrees, Escape closes.
//
//     UIButton OkButton
//         + UIHotkey key=Enter
struct UIHotkey : UIToolComponent {
    HAS_FIELDS;
    Hotkey key = Hotkey::Enter;
    // Other buttons with this key come first: for a bar's back button, which is above an open screen.
    bool yields = false;
    bool opensChat = false;   // also soon after the last line was sent: players write one after another
    void OnShow() override;
    double appearedAt = -1;   // when it appeared without being asked for; otherwise -1
};

// Marks a window that appears because of somebody else, such as an invitation.
//
//     UIPanel InvitationPanel
//         + UIUnasked
struct UIUnasked : Component {};

// Gives its field the keyboard as soon as it is shown, if the machine has one. For the field of a chat, or
// the only field of a window.
//
//     UIInputField NameInput
//         + UITakesKeys
struct UITakesKeys : UIToolComponent {
    HAS_FIELDS;
    // If set, as in a chat, typing continues the existing text. Otherwise that text is selected, and the next
    // key replaces it.
    bool writesOn = false;
    void OnShow() override;
};

bool IsChatField(const SceneObject& field);

// Handles the keyboard for all screens. Tab moves through the input fields and, in a form, also through its
// boxes, radios and buttons, which Space presses. Enter and Escape press the topmost button that has this key
// and that a finger could press.
//
// One field has the keyboard, whatever is pressed on its screen. After its text has been sent, typing starts
// the next line, or replaces a text that was refused. If another screen opens over the field, that screen
// gets the keys until it is closed. Escape takes the keyboard away from the field, and so does a touch
// outside its screen, except by the scene's own finger (InputDispatcher). Then, or when the field is gone,
// the chat below gets the keyboard. A chat keeps it until it is closed, whatever is touched: otherwise the
// rest of a line would give orders in a battle.
//
// A key is only meant for what the player has already seen, which takes half a second. So two quick Enters
// count as one answer, like a double click, and a window that has appeared by itself isn't answered by a key
// that was meant for something else.
class UIKeyboard : public TSingleton<UIKeyboard> {
public:
    static UIInputField* FocusedField();   // the field that gets typed text; null if there is none
    static bool IsReachable(const UIInputField& field);   // whether nothing covers it
    Callback<void()> onEscape;                            // called by Escape if there is nothing to close
    Callback<void()> onEnter;                             // called by Enter if there is nothing to press
    Multicast<const Vector2&> onPress;   // a key presses a button, at this position on the screen
    void Update();   // called late in each frame, after the edited field has handled its keys
    void Give(UIInputField& field);   // gives it the keyboard, if the machine has one
    void IgnoreTyping();   // until the player presses something: the receivers of the text are gone
    void OnFingerDown(const UIHotArea* hit);
    double LastInputAt() const;

private:
    // Returns false if no button has the key. A button isn't pressed if the key was meant for something else.
    bool Press(Hotkey key, const UIInputField* field = nullptr);
    void Touch(UIInteractableComponent& control, const Vector2& place);
    void NextField(bool backwards);
    void SetReached(UIInteractableComponent* control);
    bool PressReached();
    void Leave();   // takes the keyboard away from the field
    void Pause();   // the player has pressed something, but may continue the text
    void Enter();
    void Escape();
    void ResumeEditing();
    Weak<UIInputField> field_;                // has the keyboard, even while another screen gets the keys
    Weak<UIInteractableComponent> reached_;   // the button or box that the player has moved to with Tab
    Weak<UIComponent> ring_;                  // surrounds reached_
    // The field's text. Written: typed since the player last pressed something; Begun: typed before that;
    // Left: they last pressed something outside the chat; Done: sent, or not typed by the player. If it is
    // done, the next key replaces it, except in a chat.
    enum class Text { Written, Begun, Left, Done } text_ = Text::Done;
    bool ignoresTyping_ = false;
    double lastInputAt_ = 0;
    double lastButtonPressAt_ = -1;   // by a key
    bool lastButtonIsOfChat_ = false;
};
}   // namespace GameUI
