#pragma once
#include "engine/input/clicks.h"
#include <SDL2/SDL.h>

// Posts what the player does with a gamepad. Other gamepads may be switched on, too: they send events even
// while nobody touches them.
class Gamepads {
public:
    explicit Gamepads(Clicks& clicks) : clicks_(clicks) {}
    void Read(const SDL_Event& event);   // ignores those of other devices

private:
    void Use(SDL_JoystickID id);
    void OnSwitchedOff(SDL_JoystickID id);
    void ReadStick(SDL_JoystickID id, bool right);
    void ReadTrigger(const SDL_ControllerAxisEvent& e);

    Clicks& clicks_;
    SDL_JoystickID used_ = -1;              // the one that was used last
    SDL_JoystickID pushed_[2] = {-1, -1};   // whose left and right stick was pushed last
    std::map<SDL_JoystickID, std::array<bool, 2>> triggersHeld_;
};
