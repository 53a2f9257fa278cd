#pragma once
#include "engine/input/input.h"

// Whether two presses are a double click: 1, 0.5 for a slow one, 0 if not. The axis DoubleClick has this
// value while the second one lasts.
float DoubleClick(std::int64_t milliseconds, float distance, float screenHeight);

// Posts what a mouse and fingers do.
class Clicks {
public:
    explicit Clicks(Input& input) : input_(input) {}
    // Called once a frame, before that frame's clicks: how long the last frame took, and the screen's height.
    void OnFrame(std::uint32_t milliseconds, float height);
    void Press(int finger, Vector2 place);
    void Move(int finger, Vector2 place);
    void Lift(int finger, Vector2 place);

    // The axis Touch is 1 while the player uses a touch screen, instead of mouse and keyboard: battles have
    // other controls for it.
    void UseTouchScreen(bool use);

    void UseKeyboard();   // not under a thumb: it goes on steering while the other hand presses a key

    // The axis PadAside is 1 after the player has put the gamepad aside, until they use it again. Each change
    // takes a frame, so only a press puts it aside: while a finger and a stick move at the same time, all
    // input would come later and later.
    void PutPadAside(bool aside);
    bool IsPadAside() const { return isPadAside_; }

private:
    Input& input_;
    float height_ = 0;
    bool usesTouchScreen_ = false, isPadAside_ = true;

    struct {   // the click that a second one may follow
        bool isClick = false, isLifted = false, isDone = false;
        int finger = 0;
        Vector2 place;
        std::uint32_t ageMs = 0;
    } first_;
};
