#pragma once
#include "base/multicast.h"
#include "base/vector.h"
#include "engine/input/drawn_shape.h"
#include <span>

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

// An action of fingers, or of a mouse instead. Positions are in pixels of the screen, from its lower left
// corner.
struct Gesture {
    GestureKind kind;
    int finger = 0, otherFinger = -1;   // otherFinger: the second one of a pinch or twist
    Vector2 position, start;            // current or last position; where the finger went down
    // How far the finger has moved since the last event of this kind; for FingerUp in its last frame, for a
    // swipe in total.
    Vector2 move;
    GesturePhase phase = GesturePhase::None;
    SwipeDirection direction = SwipeDirection::Right;
    int taps = 0;
    float seconds = 0;              // since the finger went down
    float gap = 0, gapChange = 0;   // between two fingers
    float turn = 0;                 // rotation of two fingers, in degrees since the last event
    std::string_view shape{};       // name of the shape that was drawn
    Weak<SceneObject> target;       // the object that the finger went down on, set by the code that finds it
};

// Knows for each finger whether it is down, and where. By default this is the screen; a replay or a cursor
// can replace it.
class FingerProvider {
public:
    virtual ~FingerProvider() = default;
    virtual int MaxSimultaneousFingers() const = 0;
    // Whether the finger is down. If not, `position` is where it was lifted, or (0, 0).
    virtual bool GetInputState(int finger, Vector2& position) = 0;
};

// Recognizes gestures. Everything that a finger does in a frame is reported before its FingerUp, even a tap.
class GestureRecognizer {
public:
    struct Settings {                  // distances are fractions of the screen's height
        float dragDistance = 0.015f;   // a finger that moves less is a tap
        float longPress = 1, longPressDistance = 0.07f;
        float swipeDistance = 0.08f, swipeSeconds = 0.35f;
        float pinchDistance = 0.01f, turnDegrees = 4;
        float minShapeSimilarity = 0.9f;
    } settings;
    std::vector<DrawnShape> shapes;   // shapes that players can draw

    enum class FingerPhase { None, Begin, Moving, Held };

    struct Finger {
        int index = 0;
        FingerPhase phase = FingerPhase::None;
        bool down = false;
        Vector2 position, start;
        Vector2 move;   // its movement in the last frame
        float seconds = 0;

        bool dragging = false, longPressed = false;
        bool movedAway = false;   // too far from its start for a long press
        Vector2 lastDragPosition;
        std::vector<Vector2> path;
    };

    Multicast<const Gesture&> OnGesture;
    Multicast<std::span<const Finger>> OnFingers;   // all fingers, down or not, after each frame's gestures

    std::span<const Finger> Fingers() const { return fingers_; }

    bool IsDown(int finger) const { return std::size_t(finger) < fingers_.size() && fingers_[finger].down; }

protected:
    void Recognize(FingerProvider& provider, float seconds, float screenHeight);
    void Tell(const Gesture& gesture);

private:
    template <class... Args> static void Call(Multicast<Args...>& listeners, Args... args);
    void Follow(Finger& finger, bool hasMoved, float height);
    void FollowPair(float height);

    std::vector<Finger> fingers_;

    struct Now {
        bool down = false;
        Vector2 position;
    };

    std::vector<Now> now_;   // the provider's answers in this frame

    struct Pair {
        int a = -1, b = -1;
        float gap = 0, angle = 0;
        bool pinching = false, turning = false;
    } pair_;
};
