/*
 * Attaches virtual SDL gamepads and checks what their raw axes and buttons become in Input. A
 * pad's Move and Press only set device state; Frame then polls SDL, passes its events through
 * Gamepads and runs the engine, so nothing can be expected before Frame. The fixture starts SDL's
 * controller subsystem before a test attaches its pads, and the pads are gone before it quits.
 */
#include "engine/engine.h"
#include "engine/input/gamepads.h"
#include <gtest/gtest.h>

namespace {
// A gamepad without a device, as SDL can make them.
class VirtualPad {
public:
    ~VirtualPad() {
        SwitchOff();
        SDL_JoystickClose(joystick_);
    }

    // SDL detaches by device index, which shifts as devices come and go, so the index is looked up
    // by instance id. A second call, from the destructor, finds no match and does nothing.
    void SwitchOff() {
        const SDL_JoystickID id = SDL_JoystickInstanceID(joystick_);
        for (int i = 0; i < SDL_NumJoysticks(); ++i)
            if (SDL_JoystickGetDeviceInstanceID(i) == id) SDL_JoystickDetachVirtual(i);
    }

    void Move(int axis, float value) { SDL_JoystickSetVirtualAxis(joystick_, axis, Sint16(value * 32767)); }
    void Press(int button, bool down) { SDL_JoystickSetVirtualButton(joystick_, button, down); }

private:
    SDL_Joystick* joystick_ =
        SDL_JoystickOpen(SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0));
};

class GamepadsTest : public testing::Test {
protected:
    GamepadsTest() { SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER); }
    ~GamepadsTest() override { SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER); }

    void Frame() {
        SDL_Event event;
        while (SDL_PollEvent(&event)) gamepads.Read(event);
        engine.Frame(0.01f);
        engine.Frame(0.01f);   // the first one may have read only which device is used
    }

    Engine engine;
    Input& input = engine.Input();
    Clicks clicks{input};
    Gamepads gamepads{clicks};
};

TEST_F(GamepadsTest, OneThatRestsLeavesTheOtherAlone) {
    VirtualPad used, resting;
    Frame();
    // Axis 5 is a trigger: it trembles near -1, its released end, while the stick's axes tremble
    // around 0.
    const auto tremble = [&](float by) {
        for (const int axis : {0, 1}) resting.Move(axis, by);
        resting.Move(5, by - 1);
    };
    tremble(0.1f);
    used.Move(0, 1);
    used.Move(1, -0.5f);
    used.Move(5, 1);
    Frame();
    // The resting pad now sends the latest events, yet the used pad's values must stay.
    tremble(0.02f);
    Frame();
    EXPECT_EQ(input.Axis("Horizontal"), 1);
    EXPECT_NEAR(input.Axis("Vertical"), 0.5f, 0.01f);
    EXPECT_TRUE(input.Held("joystick button 7"));
    used.Move(0, 0);
    used.Move(1, 0);
    Frame();
    EXPECT_EQ(input.Axis("Horizontal"), 0);
    EXPECT_EQ(input.Axis("Vertical"), 0);
}

TEST_F(GamepadsTest, OnlyOneInUsePausesTheGameWhenItIsSwitchedOff) {
    struct Game : Component {
        // Adds 0 when the game resumes, so only pauses are counted.
        void WhenPaused(bool paused) override { pauses += paused; }
        int pauses = 0;
    };
    const Game& game = SceneObject::Create("Game").Add<Game>();
    VirtualPad first, second, resting;
    Frame();
    for (VirtualPad* const pad : {&first, &second}) {
        pad->Move(0, 1);
        Frame();
    }
    // Neither of these was used last, so the second pad's stick must keep its 1.
    resting.SwitchOff();
    first.SwitchOff();
    Frame();
    EXPECT_EQ(game.pauses, 0);
    EXPECT_EQ(input.Axis("Horizontal"), 1);
    second.SwitchOff();
    Frame();
    EXPECT_EQ(game.pauses, 1);
    EXPECT_EQ(input.Axis("Horizontal"), 0);

    VirtualPad aside;
    Frame();
    aside.Press(0, true);
    Frame();
    aside.Press(0, false);
    // The keyboard has taken over, so losing this pad must not add a second pause.
    clicks.UseKeyboard();
    aside.SwitchOff();
    Frame();
    EXPECT_EQ(game.pauses, 1);
}

TEST_F(GamepadsTest, AWornStickRestsALittleAside) {
    VirtualPad pad;
    Frame();
    pad.Move(0, 0.24f);
    pad.Move(1, -0.24f);
    Frame();
    EXPECT_EQ(input.Axis("Horizontal"), 0);
    EXPECT_EQ(input.Axis("Vertical"), 0);
    EXPECT_TRUE(clicks.IsPadAside());
    // Once one axis is pushed clearly, the other one's 0.24 counts too, and is not cut to 0.
    pad.Move(1, -1);
    Frame();
    EXPECT_NEAR(input.Axis("Horizontal"), 0.24f, 0.01f);
    EXPECT_NEAR(input.Axis("Vertical"), 1, 0.01f);
}

TEST_F(GamepadsTest, TriggersMayRestHalfTheirWay) {
    VirtualPad pad;
    Frame();
    // The raw axis runs from -1 to 1, so 0 is half way. The last step shows that returning there
    // from a full pull also releases the button.
    for (const float place : {0.02f, 1.f, 0.f}) {
        pad.Move(5, place);
        Frame();
        EXPECT_EQ(input.Held("joystick button 7"), place == 1) << place;
    }
}
}   // namespace
