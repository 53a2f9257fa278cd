#pragma once
#include "engine/input/clicks.h"
#include <SDL2/SDL.h>

// Posts the keys that the player presses, and the text that they type or compose with an input method.
class Keyboard {
public:
    explicit Keyboard(Clicks& clicks) : clicks_(clicks) {}

    // Reads a frame's events, and passes on those of other devices. It also passes on the presses of F11 and
    // Alt+Enter, which turn full screen on and off.
    void Read(std::vector<SDL_Event> events, const std::function<void(const SDL_Event&)>& passOn);

    void Show(bool show);                               // starts or ends text input
    static std::string Label(const std::string& key);   // see KeyLabel

private:
    bool ReadKey(const SDL_KeyboardEvent& e);   // true if it turns full screen on or off

    Clicks& clicks_;
    std::map<SDL_Scancode, std::string> names_;   // of the keys, as they were posted
    bool isShown_ = false;                        // a field has the keyboard
    bool lastKeyIsTyped_ = false;                 // it was pressed while a field had the keyboard
    std::string leftWord_;                        // was being composed when its field lost the keyboard
};
