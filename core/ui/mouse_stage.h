#pragma once
#include "core/ui/test_stage.h"
#include "engine/input/clicks.h"

namespace GameUI {
// A stage with a mouse, whose button sends the same events as in a window.
struct MouseStage : TestStage {
    void Pass(int milliseconds) {   // passes this time in one frame
        engine.Frame(float(milliseconds) / 1000);
        mouse.OnFrame(std::uint32_t(milliseconds), engine.ScreenSize().y);
    }

    // `milliseconds`: how long the client is busy with the click.
    void Click(Vector2 at, int milliseconds = 10) {
        mouse.Press(0, at);
        mouse.Lift(0, at);
        for (const int frame : {10, milliseconds}) Pass(frame);
    }

    Clicks mouse{engine.Input()};
};
}   // namespace GameUI
