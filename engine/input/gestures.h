#pragma once
#include "base/multicast.h"
#include "base/vector.h"
#include "engine/input/drawn_shape.h"

class SceneObject;

enum class GestureKind : std::uint8_t {
    FingerDown,
    FingerMotion,
    FingerUp,
    Hover,
    Tap,
    Drag,
    Swipe,
    PointCloud,   // a shape was drawn
    LongPress,
    LongPressEnd,
    Pinch,
    Twist
};
enum class GesturePhase : std::uint8_t { None, Started, Updated, Ended };
// The directions of a swipe, counter-clockwise.
enum class SwipeDirection : std::uint8_t {
    Right,
    UpperRight,
    Up,
    UpperLeft,
    Left,
    LowerLeft,
    Down,
    LowerRight
};

// What fingers do, or a mouse in their place. Positions are pixels of the screen, from its lower left corner.
struct Gesture {
    GestureKind kind;
    int finger = 0, otherFinger = -1;   // the other one of a pinch or twist
    Vector2 position, start;            // now, or where it was last; and where it went down
    // How far the finger has moved since the last event of its kind; a lifted one in its last frame, a swipe
    // in all.
    Vector2 move;
    GesturePhase phase = GesturePhase::None;
    SwipeDirection direction = SwipeDirection::Right;
    int taps = 0;
    float seconds = 0;              // since the finger went down
    float gap = 0, gapChange = 0;   // between two fingers
    float turn = 0;                 // of two fingers, in degrees since the last event
    std::string_view shape{};       // the name of the one that was drawn
    Weak<SceneObject> target;       // what the finger went down on, noted by who finds it
};

// Says for each finger whether it is down and where. The screen is one; a replay or a cursor can stand in.
class FingerProvider {
public:
    virtual ~FingerProvider() = default;
    virtual int MaxSimultaneousFingers() const = 0;
    // Whether it is down. The position of one that is not is where it was lifted, or (0, 0).
    virtual bool GetInputState(int finger, Vector2& position) = 0;
};

// Recognises what fingers mean. In each frame all that a finger does is told before it is up: its tap too.
class GestureRecognizer {
public:
    struct Settings {                  // distances as parts of the screen's height
        float dragDistance = 0.015f;   // a finger that moved less has tapped
        float longPress = 1, longPressDistance = 0.07f;
        float swipeDistance = 0.08f, swipeSeconds = 0.35f;
        float pinchDistance = 0.01f, turnDegrees = 4;
        float shapeLikeness = 0.9f;
    } settings;
    std::vector<DrawnShape> shapes;   // that can be drawn

    enum class FingerPhase { None, Begin, Moving, Held };
    struct Finger {
        int index = 0;
        FingerPhase phase = FingerPhase::None;
        bool down = false;
        Vector2 position, start;
        Vector2 move;   // in its last frame
        float seconds = 0;

        bool dragging = false, longPressed = false;
        bool away = false;   // too far from its start for a long press
        Vector2 dragged;     // the position that a drag told last
        std::vector<Vector2> path;
    };

    Multicast<const Gesture&> OnGesture;
    Multicast<std::span<const Finger>> OnFingers;   // all of them, down or not, after each frame's gestures

    std::span<const Finger> Fingers() const { return fingers_; }
    bool IsDown(int finger) const {
        return std::size_t(finger) < fingers_.size() && fingers_[std::size_t(finger)].down;
    }

protected:
    void Recognize(FingerProvider& provider, float seconds, float screenHeight);
    void Tell(const Gesture& gesture);

private:
    template <class... Args> static void Call(Multicast<Args...>& listeners, Args... args);
    void Follow(Finger& finger, bool moved, float height);
    void FollowPair(float height);

    std::vector<Finger> fingers_;
    struct Now {
        bool down = false;
        Vector2 position;
    };
    std::vector<Now> now_;   // what the provider says in this frame
    struct Pair {
        int a = -1, b = -1;
        float gap = 0, angle = 0;
        bool pinching = false, turning = false;
    } pair_;
};
