#pragma once
#include "engine/input/gestures.h"
#include "engine/input/text_entry.h"
#include <deque>
#include <map>
#include <set>

// A press of a key, by its name: "a", "left", "backspace", "joystick button 0"; or text that was typed.
struct KeyPress {
    std::string key;
    bool control = false, shift = false, alt = false, command = false;
    std::string text{};   // of a typed text, which has no key
};

// All that players do to the device. A window, or a script in its place, posts it; at the start of the next
// frame it becomes states and gestures. Nothing is too short to be seen: what was pressed and released
// between two frames is released one frame later.
class Input : public GestureRecognizer {
public:
    void PostFinger(int finger, bool down, Vector2 position);   // also each time it moves
    void PostHover(Vector2 position);
    void PostKey(const KeyPress& press, bool down);
    void PostText(std::string_view text);          // typed, or chosen from an input method's list
    void PostComposition(std::string_view text);   // not chosen yet
    void PostAxis(const std::string& axis, float value);

    bool Held(std::string_view key) const { return held_.contains(key); }
    bool Pressed(std::string_view key) const { return pressed_.contains(key); }   // during this frame
    bool Released(std::string_view key) const { return released_.contains(key); }
    float Axis(std::string_view name) const;
    // The presses of this frame in their order, with repeats and texts.
    const std::vector<KeyPress>& Presses() const { return presses_; }
    const std::string& Composition() const { return composition_; }
    Vector2 PointerPosition() const { return pointer_; }   // of the mouse, or of the finger that moved last

    // Whose fingers make the gestures; the screen's when null.
    void SetFingerProvider(FingerProvider* provider) { provider_ = provider; }
    FingerProvider& Screen() { return screen_; }

    // Services of the system, where there is a window; else they only remember.
    std::function<std::string()> GetClipboard = [this] { return clipboard_; };
    std::function<void(const std::string&)> SetClipboard = [this](const std::string& text) {
        clipboard_ = text;
    };
    // Text is wanted: characters may be composed from several keys, listing the candidates at the position.
    std::function<void(bool)> ShowKeyboard = [this](bool show) { keyboardShown = show; };
    std::function<void(Vector2)> PlaceCandidates = [this](Vector2 position) { candidates = position; };
    bool keyboardShown = false;
    Vector2 candidates;
    ScreenKeyboard* screenKeyboard = nullptr;   // null: the device has none
    TextEntryBox* entryBox = nullptr;           // null: the device has none

    void OnFrame(float seconds, Vector2 screen);   // by the engine

private:
    struct Event {
        enum Kind : std::uint8_t { Finger, Hover, Key, Text, Composition, Axis } kind;
        int finger = 0;
        bool down = false;
        Vector2 position{};   // x of an axis: its value
        KeyPress press{};     // its text also of the axis and the composition
    };
    struct ScreenFingers : FingerProvider {
        static constexpr int most = 10;
        struct Touch {
            bool down = false, changed = false;   // changed: in this frame
            Vector2 position;
        };
        int MaxSimultaneousFingers() const override { return most; }
        bool GetInputState(int finger, Vector2& position) override;
        std::array<Touch, most> touches;
    };
    bool Take(Event& event);

    std::deque<Event> events_;
    ScreenFingers screen_;
    FingerProvider* provider_ = nullptr;
    Vector2 pointer_;
    std::set<std::string, std::less<>> held_, pressed_, released_;
    std::vector<KeyPress> presses_;
    std::map<std::string, float, std::less<>> axes_;
    std::string composition_, clipboard_;
};

// A finger for tests: it presses, moves and lifts, with frames between.
class ScriptedFinger {
public:
    explicit ScriptedFinger(int finger = 0) : finger_(finger) {}
    void Press(Vector2 at);
    void Move(Vector2 to, int frames = 1);
    void Lift();
    void Tap(Vector2 at) { Press(at), Lift(); }
    void Drag(Vector2 from, Vector2 to, int frames = 5) { Press(from), Move(to, frames), Lift(); }

private:
    void Post(bool down);
    int finger_;
    Vector2 at_;
};
