#pragma once
#include "core/ui/test_stage.h"
#include "engine/input/clicks.h"

namespace GameUI {
// A stage with a mouse: its button is told as a window does.
struct MouseStage : TestStage {
    void Pass(int milliseconds) {   // in one frame
        engine.Frame(float(milliseconds) / 1000);
        mouse.OnFrame(std::uint32_t(milliseconds), engine.ScreenSize().y);
    }
    void Click(Vector2 at, int milliseconds = 10) {   // that the client is busy with it
        mouse.Press(0, at);
        mouse.Lift(0, at);
        for (const int frame : {10, milliseconds}) Pass(frame);
    }
    Clicks mouse{engine.Input()};
};
}   // namespace GameUI
