#pragma once
#include "base/multicast.h"
#include "base/vector.h"
#include <set>
#include <string>
#include <vector>

enum class GestureKind : std::uint8_t {
    FingerDown,
    FingerMotion,
    FingerUp,
    Hover,
    Tap,
    Drag,
    Swipe,
    LongPress,
    LongPressEnd,
    Pinch,
    Twist
};
enum class GesturePhase : std::uint8_t { None, Started, Updated, Ended };

// What fingers do, or a mouse in their place. Positions are pixels of the screen, from its lower left corner.
struct Gesture {
    GestureKind kind;
    int finger = 0, otherFinger = -1;   // the other one of a pinch or twist
    Vector2 position, start;
    Vector2 move;   // since the last event of its kind
    GesturePhase phase = GesturePhase::None;
    int taps = 0;
    float seconds = 0;              // since the finger went down
    float gap = 0, gapChange = 0;   // between two fingers
    float turn = 0;                 // of two fingers, in degrees since the last event
};

// A key of the keyboard, by its name: "a", "left", "backspace", "joystick button 0".
struct KeyPress {
    std::string key;
    bool control = false, shift = false;
};

// All that players do to the device. A window, or a script in its place, posts events; at the start of the
// next frame they become states and gestures.
class Input {
public:
    struct Settings {   // distances as parts of the screen's height
        float dragDistance = 0.015f, swipeDistance = 0.08f, pinchDistance = 0.01f;
        float longPress = 0.5f, swipeSeconds = 0.35f, turnDegrees = 4;
    } settings;
    Multicast<const Gesture&> OnGesture;

    void PostFinger(int finger, bool down, Vector2 position);   // also each time it moves
    void PostHover(Vector2 position);
    void PostKey(const KeyPress& press, bool down);
    void PostText(std::string_view text);   // typed, or chosen from an input method's list
    void PostComposition(std::string text) { composition_ = std::move(text); }   // not chosen yet
    void PostAxis(const std::string& axis, float value);

    bool Held(std::string_view key) const { return held_.find(key) != held_.end(); }
    bool Pressed(std::string_view key) const;   // during this frame
    bool Released(std::string_view key) const;
    float Axis(std::string_view name) const;
    const std::vector<KeyPress>& Presses() const { return presses_; }   // of this frame, with repeats
    const std::string& Text() const { return text_; }                   // of this frame
    const std::string& Composition() const { return composition_; }
    int FingersDown() const;
    Vector2 FingerPosition(int finger) const;

    // The system's clipboard and on-screen keyboard, where there is a window; else they only remember.
    std::function<std::string()> GetClipboard = [this] { return clipboard_; };
    std::function<void(const std::string&)> SetClipboard = [this](const std::string& text) {
        clipboard_ = text;
    };
    std::function<void(bool)> ShowKeyboard = [this](bool show) { keyboardShown = show; };
    bool keyboardShown = false;

    void OnFrame(float seconds, Vector2 screen);   // by the engine

private:
    struct Finger {
        bool down = false, dragging = false, longPressed = false;
        Vector2 start, position, dragged;
        float seconds = 0;
    };
    struct Event {
        enum Kind { Down, Move, Up, Over } kind;
        int finger;
        Vector2 position;
    };
    void Tell(GestureKind kind, int finger, GesturePhase phase = GesturePhase::None, Vector2 move = {},
              int taps = 0);
    void Take(const Event& event, float height);
    void WatchPair(float height);

    std::vector<Event> events_;
    Finger fingers_[5];
    struct Pair {
        int a = -1, b = -1;
        float gap = 0, angle = 0;
        bool pinching = false, turning = false;
    } pair_;
    std::set<std::string, std::less<>> held_;
    std::vector<KeyPress> pendingPresses_, presses_;
    std::vector<std::string> pendingDown_, pendingUp_, down_, up_;
    std::map<std::string, float, std::less<>> axes_;
    std::string pendingText_, text_, composition_, clipboard_;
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
    int finger_;
    Vector2 at_;
};
