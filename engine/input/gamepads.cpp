/*
 * Translates SDL's gamepad events into the engine's keys and axes. Read sends each event to the
 * code for buttons, sticks or triggers; a press or a clear push also makes that gamepad the one in
 * use and ends PadAside. Which gamepad last pushed each stick and which triggers are held is
 * remembered between events, so that a resting gamepad doesn't disturb another and a trigger posts
 * only its changes.
 */
#include "engine/input/gamepads.h"
#include "engine/engine.h"

namespace {
void PostButton(int number, bool down) {
    Engine::Get().Input().PostKey({"joystick button " + std::to_string(number)}, down);
}

// The directional pad is a pair of axes; up and left are negative.
void ReadButton(const SDL_ControllerButtonEvent& e) {
    Input& input = Engine::Get().Input();
    const bool down = e.type == SDL_CONTROLLERBUTTONDOWN;
    // A release posts 0 on the pad's axis, which centers it.
    const float value = down ? 1 : 0;
    switch (e.button) {
    case SDL_CONTROLLER_BUTTON_DPAD_UP: return input.PostAxis("DPadY", -value);
    case SDL_CONTROLLER_BUTTON_DPAD_DOWN: return input.PostAxis("DPadY", value);
    case SDL_CONTROLLER_BUTTON_DPAD_LEFT: return input.PostAxis("DPadX", -value);
    case SDL_CONTROLLER_BUTTON_DPAD_RIGHT: return input.PostAxis("DPadX", value);
    case SDL_CONTROLLER_BUTTON_A: return PostButton(0, down);
    case SDL_CONTROLLER_BUTTON_B: return PostButton(1, down);
    case SDL_CONTROLLER_BUTTON_X: return PostButton(2, down);
    case SDL_CONTROLLER_BUTTON_Y: return PostButton(3, down);
    // Numbers 6 and 7 are missing here because ReadTrigger posts them.
    case SDL_CONTROLLER_BUTTON_LEFTSHOULDER: return PostButton(4, down);
    case SDL_CONTROLLER_BUTTON_RIGHTSHOULDER: return PostButton(5, down);
    case SDL_CONTROLLER_BUTTON_LEFTSTICK: return PostButton(8, down);
    case SDL_CONTROLLER_BUTTON_RIGHTSTICK: return PostButton(9, down);
    case SDL_CONTROLLER_BUTTON_START: return PostButton(10, down);
    default: return;
    }
}
}   // namespace

void Gamepads::Use(SDL_JoystickID id) {
    used_ = id;
    clicks_.PutPadAside(false);
}

// Releases what was held on a gamepad in use without casting anything, as when the application is paused.
void Gamepads::OnSwitchedOff(SDL_JoystickID id) {
    SDL_GameControllerClose(SDL_GameControllerFromInstanceID(id));
    triggersHeld_.erase(id);
    // Nothing of this gamepad can be held if another one is in use or the player has put it aside.
    if (id != used_ || clicks_.IsPadAside()) return;
    Engine::Get().Pause(true);
    Engine::Get().Pause(false);
}

void Gamepads::ReadStick(SDL_JoystickID id, bool right) {
    SDL_GameController* const pad = SDL_GameControllerFromInstanceID(id);
    const auto read = [&](SDL_GameControllerAxis left, SDL_GameControllerAxis ofRightStick) {
        // SDL's range is -32768 to 32767, so a full push to the left gives slightly less than -1.
        return float(SDL_GameControllerGetAxis(pad, right ? ofRightStick : left)) / 32767;
    };
    const float x = read(SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_AXIS_RIGHTX),
                y = -read(SDL_CONTROLLER_AXIS_LEFTY, SDL_CONTROLLER_AXIS_RIGHTY);   // up is positive
    constexpr float maxRest = 0.25f;   // worn sticks come to rest that far aside, and that far up
    // Both axes are read for an event of either, since one that is pushed far enough lets the
    // other count too.
    const bool isPushed = std::abs(x) >= maxRest || std::abs(y) >= maxRest;
    if (isPushed) {
        Use(id);
        pushed_[right] = id;
    }
    // Without this, the small movements of a resting stick would post 0 and stop what the other
    // gamepad steers. The one that pushed last does get through, so letting go posts its 0.
    if (pushed_[right] != id) return;   // it rests while another gamepad is in use
    const auto post = [&](const char* axis, float value) {
        constexpr float minAside = 0.15f;   // so that heroes can walk straight up
        // With x = 0.1 and y = 0.9 only y is posted and x becomes 0; with 0.2 and 0.9 both are.
        // With 0.2 and 0.2 the stick isn't pushed, and both are 0.
        Engine::Get().Input().PostAxis(axis, isPushed && std::abs(value) >= minAside ? value : 0);
    };
    post(right ? "RStickX" : "Horizontal", x);
    post(right ? "RStickY" : "Vertical", y);
}

// The triggers are buttons. Some rest half their way, at 16384.
void Gamepads::ReadTrigger(const SDL_ControllerAxisEvent& e) {
    const bool right = e.axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT, down = e.value > 22000;
    // A trigger sends many events on its way. Going through 20000, 23000 and 25000 it posts one
    // press, at 23000.
    if (std::exchange(triggersHeld_[e.which][right], down) == down) return;
    if (down) Use(e.which);
    PostButton(right ? 7 : 6, down);
}

void Gamepads::Read(const SDL_Event& event) {
    switch (event.type) {
    // `which` is a device index here, but an instance id in the other events. SDL reports buttons
    // and axes only for opened controllers.
    case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;
    case SDL_CONTROLLERDEVICEREMOVED: OnSwitchedOff(event.cdevice.which); break;
    // Only a press puts the gamepad in use; a release goes straight to ReadButton, which tells the
    // two apart by the event's type.
    case SDL_CONTROLLERBUTTONDOWN: Use(event.cbutton.which); [[fallthrough]];
    case SDL_CONTROLLERBUTTONUP: ReadButton(event.cbutton); break;
    case SDL_CONTROLLERAXISMOTION:
        // Relies on SDL's order of axes: left stick, right stick, then the triggers.
        if (event.caxis.axis >= SDL_CONTROLLER_AXIS_TRIGGERLEFT)
            ReadTrigger(event.caxis);
        else
            ReadStick(event.caxis.which, event.caxis.axis >= SDL_CONTROLLER_AXIS_RIGHTX);
        break;
    default: break;
    }
}
