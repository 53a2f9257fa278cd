#include "engine/engine.h"
#include "engine/render/window.h"
#include <SDL2/SDL.h>
#include <cstdlib>
#include <gtest/gtest.h>

namespace {
TEST(Windows, PassOnClicksAndWhatIsTyped) {
    Engine engine;
    Input& input = engine.Input();
    setenv("SDL_VIDEODRIVER", "offscreen", 1);   // an invisible screen
    Window window("Test", {640, 360}, false);
    // Debian 13's SDL also says that the window has the keyboard. What follows waits for the next frame.
    SDL_FlushEvent(SDL_WINDOWEVENT);
    EXPECT_FALSE(SDL_IsTextInputActive());
    input.ShowKeyboard(true);
    EXPECT_TRUE(SDL_IsTextInputActive());
    SDL_Event click{.button{.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 100, .y = 60}},
        text{.text{.type = SDL_TEXTINPUT, .text = "a"}};
    SDL_PushEvent(&click);
    SDL_PushEvent(&text);
    window.ReadEvents();
    engine.Frame(0.1f);
    EXPECT_EQ(input.PointerPosition(), Vector2(100, 300));
    ASSERT_EQ(input.Presses().size(), 1);
    EXPECT_EQ(input.Presses()[0].text, "a");
}
}   // namespace
