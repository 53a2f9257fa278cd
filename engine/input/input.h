#pragma once
#include "engine/input/gestures.h"
#include "engine/input/text_entry.h"
#include <deque>
#include <map>
#include <set>

// A press of a key, which has a name: "a", "left", "backspace", "joystick button 0"; or typed text.
struct KeyPress {
    std::string key;
    bool control = false, shift = false, alt = false, command = false;
    std::string text{};   // typed text, which has no key
};

// Everything that players do with the device. A window, or a script instead, posts it; at the start of the
// next frame it becomes states and gestures. Nothing is too short to be seen: a key that was pressed and
// released between two frames is released one frame later.
class Input : public GestureRecognizer {
public:
    void PostFinger(int finger, bool down, Vector2 position);   // also called whenever it moves
    void PostHover(Vector2 position);
    void PostKey(const KeyPress& press, bool down);
    void PostText(std::string_view text);          // typed, or chosen from an input method's list
    void PostComposition(std::string_view text);   // text that is still being composed
    void PostAxis(const std::string& axis, float value);

    bool Held(std::string_view key) const { return held_.contains(key); }
    bool Pressed(std::string_view key) const { return pressed_.contains(key); }   // during this frame
    bool Released(std::string_view key) const { return released_.contains(key); }
    float Axis(std::string_view name) const;
    // The presses of this frame in order, including repeats and typed text.
    const std::vector<KeyPress>& Presses() const { return presses_; }
    const std::string& Composition() const { return composition_; }
    Vector2 PointerPosition() const { return pointer_; }   // of the mouse, or of the finger that moved last

    // Whose fingers are used for gestures; null: the screen's.
    void SetFingerProvider(FingerProvider* provider) { provider_ = provider; }
    FingerProvider& Screen() { return screen_; }

    // System services, if there is a window; otherwise they only store the values.
    std::function<std::string()> GetClipboard = [this] { return clipboard_; };
    std::function<void(const std::string&)> SetClipboard = [this](const std::string& text) {
        clipboard_ = text;
    };
    // Starts or ends text input. Characters may be composed from several keys; PlaceCandidates sets where the
    // candidates are listed.
    std::function<void(bool)> ShowKeyboard = [this](bool show) { keyboardShown = show; };
    std::function<void(Vector2)> PlaceCandidates = [this](Vector2 position) { candidatePosition = position; };
    bool keyboardShown = false;
    Vector2 candidatePosition;
    ScreenKeyboard* screenKeyboard = nullptr;   // null if the device has none
    TextEntryBox* entryBox = nullptr;           // null if the device has none

    void OnFrame(float seconds, Vector2 screen);   // called by the engine

private:
    struct Event {
        enum Kind : std::uint8_t { Finger, Hover, Key, Text, Composition, Axis } kind;
        int finger = 0;
        bool down = false;
        Vector2 position{};   // for an axis, x is its value
        KeyPress press{};     // `key` is also an axis's name, `text` also a composition
    };

    struct ScreenFingers : FingerProvider {
        static constexpr int maxFingers = 10;

        struct Touch {
            bool down = false, changed = false;   // changed: in this frame
            Vector2 position;
        };

        int MaxSimultaneousFingers() const override { return maxFingers; }
        bool GetInputState(int finger, Vector2& position) override;
        std::array<Touch, maxFingers> touches;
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

// A finger for tests: presses, moves and lifts, each followed by a frame.
class ScriptedFinger {
public:
    explicit ScriptedFinger(int finger = 0) : finger_(finger) {}
    void Press(Vector2 position);
    void Move(Vector2 to, int frames = 1);
    void Lift();

    void Tap(Vector2 position) {
        Press(position);
        Lift();
    }

    void Drag(Vector2 from, Vector2 to, int frames = 5) {
        Press(from);
        Move(to, frames);
        Lift();
    }

private:
    void Post(bool down);
    int finger_;
    Vector2 position_;
};
