#include "engine/engine.h"
#include "engine/render/window.h"
#include <SDL2/SDL.h>
#include <cstdlib>
#include <gtest/gtest.h>

namespace {
// A window on an invisible screen. The test stands for SDL, which reports keys and text in this order.
struct Windows : testing::Test {
    Engine engine;
    const int driver = setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Window window{"Test", {640, 360}, false};

    // Debian 13's SDL also says that the window has the keyboard. What follows waits for the next frame.
    Windows() { SDL_FlushEvent(SDL_WINDOWEVENT); }

    static void Press(SDL_Keycode key, bool repeats = false) {
        SDL_Event e{};
        e.key = {.type = SDL_KEYDOWN, .repeat = repeats};
        e.key.keysym = {.scancode = SDL_GetScancodeFromKey(key), .sym = key};
        SDL_PushEvent(&e);
    }

    static void Text(const char* text, SDL_EventType type = SDL_TEXTINPUT) {
        SDL_Event e{};
        e.type = type;
        SDL_utf8strlcpy(type == SDL_TEXTINPUT ? e.text.text : e.edit.text, text, sizeof(e.text.text));
        SDL_PushEvent(&e);
    }

    std::string Read() {
        window.ReadEvents();
        engine.Frame(0.1f);
        std::string read;
        for (const KeyPress& press : engine.Input().Presses()) read += press.key + press.text + '|';
        return read;
    }
};

TEST_F(Windows, AWordComesBeforeTheKeyThatEndsIt) {
    engine.Input().ShowKeyboard(true);
    const auto compose = [&] {
        Text("요", SDL_TEXTEDITING);
        Read();
    };
    compose();
    Press(SDLK_RETURN);
    Text("요");
    EXPECT_EQ(Read(), "요|return|");
    compose();
    Press(SDLK_SPACE);
    Text(" ");
    Text("요");
    EXPECT_EQ(Read(), "요|space| |");
}

// Some input methods send it again once the next field has the keyboard.
TEST_F(Windows, AWordStaysInTheFieldThatThePlayerLeaves) {
    const auto goToNextField = [&] {
        engine.Input().ShowKeyboard(true);
        Text("ㅋ", SDL_TEXTEDITING);
        Read();
        engine.Input().ShowKeyboard(false);
        engine.Input().ShowKeyboard(true);
    };
    goToNextField();
    Text("ㅋ");
    EXPECT_EQ(Read(), "");
    goToNextField();
    Text("ㅋ", SDL_TEXTEDITING);   // they write the same there
    Text("ㅋ");
    EXPECT_EQ(Read(), "ㅋ|");
}

TEST_F(Windows, AKeyThatIsHeldToWalkTypesNothing) {
    Press(SDLK_d);
    Read();
    engine.Input().ShowKeyboard(true);
    const auto repeat = [&] {
        Press(SDLK_d, true);
        Text("d");
        return Read();
    };
    EXPECT_EQ(repeat(), "d|");
    Press(SDLK_d);
    Text("d");
    EXPECT_EQ(Read(), "d|d|");
    EXPECT_EQ(repeat(), "d|d|");
}
}   // namespace
