#pragma once
#include "engine/input/input.h"

// Posts what a mouse and fingers do, and with each press whether it is the second one of a double click: the
// axis DoubleClick is 1 until it is lifted, or 0.5 for a slow one.
class Clicks {
public:
    explicit Clicks(Input& input) : input_(input) {}
    // Once a frame, before what was done meanwhile: how long the last one took, and how high the screen is.
    void OnFrame(std::uint32_t milliseconds, float height);
    void Press(int finger, Vector2 place);
    void Move(int finger, Vector2 place);
    void Lift(int finger, Vector2 place);

private:
    float Near() const { return height_ / 20; }   // as far the two may be from one another

    Input& input_;
    float height_ = 0;
    struct {   // that another may follow
        bool isClick = false, isLifted = false, isDone = false;
        int finger = 0;
        Vector2 place;
        std::uint32_t age = 0;
    } first_;
};
