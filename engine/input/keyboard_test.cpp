/*
 * Feeds hand-made SDL events through a Keyboard and compares what the engine's input then holds.
 * Press and Text queue events in the order of their calls. Read hands the queue over as one frame,
 * runs the engine for that frame and joins the presses into one string.
 */
#include "engine/engine.h"
#include "engine/input/keyboard.h"
#include <gtest/gtest.h>

namespace {
constexpr SDL_Keysym d{SDL_SCANCODE_D, SDLK_d}, enter{SDL_SCANCODE_RETURN, SDLK_RETURN},
    space{SDL_SCANCODE_SPACE, SDLK_SPACE};

// The test stands for SDL, which reports keys and text in this order.
struct Typing : testing::Test {
    Engine engine;
    Clicks clicks{engine.Input()};
    Keyboard keyboard{clicks};
    std::vector<SDL_Event> events;   // of the next frame

    void Press(const SDL_Keysym& key, bool repeats = false) {
        events.push_back({.key{.type = SDL_KEYDOWN, .repeat = repeats, .keysym = key}});
    }

    void Text(const char* text, SDL_EventType type = SDL_TEXTINPUT) {
        SDL_Event& e = events.emplace_back();
        e.type = type;
        SDL_utf8strlcpy(type == SDL_TEXTINPUT ? e.text.text : e.edit.text, text, sizeof(e.text.text));
    }

    // A key adds its name and a text adds itself, each followed by a bar: Enter after a word reads
    // as "요|return|".
    std::string Read() {
        keyboard.Read(std::exchange(events, {}), [](const SDL_Event&) {});
        engine.Frame(0.1f);
        std::string read;
        for (const KeyPress& press : engine.Input().Presses()) read += press.key + press.text + '|';
        return read;
    }
};

TEST_F(Typing, AWordComesBeforeTheKeyThatEndsIt) {
    keyboard.Show(true);
    const auto compose = [&] {
        Text("요", SDL_TEXTEDITING);
        Read();
    };
    compose();
    Press(enter);
    Text("요");
    EXPECT_EQ(Read(), "요|return|");
    compose();
    // Space types something, so the text directly after it stays with the key. The second text
    // follows a text, so it counts as the composed word and moves to the front.
    Press(space);
    Text(" ");
    Text("요");
    EXPECT_EQ(Read(), "요|space| |");
}

// Some input methods send it again once the next field has the keyboard.
TEST_F(Typing, AWordStaysInTheFieldThatThePlayerLeaves) {
    const auto goToNextField = [&] {
        keyboard.Show(true);
        Text("ㅋ", SDL_TEXTEDITING);
        Read();
        // Hiding the keyboard remembers the unfinished "ㅋ", and the first equal text after that is
        // dropped.
        keyboard.Show(false);
        keyboard.Show(true);
    };
    goToNextField();
    Text("ㅋ");
    EXPECT_EQ(Read(), "");
    goToNextField();
    Text("ㅋ", SDL_TEXTEDITING);   // they write the same there
    Text("ㅋ");
    EXPECT_EQ(Read(), "ㅋ|");
}

TEST_F(Typing, AKeyThatIsHeldToWalkTypesNothing) {
    // Pressed before any field has the keyboard, so the repeats below post the key but not its
    // text. Only a new press changes that.
    Press(d);
    Read();
    keyboard.Show(true);
    const auto repeat = [&] {
        Press(d, true);
        Text("d");
        return Read();
    };
    EXPECT_EQ(repeat(), "d|");
    Press(d);
    Text("d");
    EXPECT_EQ(Read(), "d|d|");
    EXPECT_EQ(repeat(), "d|d|");
}

TEST_F(Typing, KeysCountByTheirPlaceAndCommandsByTheirLetter) {
    const struct {
        SDL_Keysym key;
        const char* text;
        const char* read;
    } cases[] = {
        {{SDL_SCANCODE_W, 'z'}, "z", "w|z|"},              // a French keyboard
        {{SDL_SCANCODE_Q, 'a', KMOD_LCTRL}, "", "a|"},     // the same
        {{SDL_SCANCODE_C, U'с', KMOD_LCTRL}, "с", "c|"},   // a Russian one
        {{SDL_SCANCODE_Q, 'q', KMOD_LCTRL | KMOD_RALT}, "@", "q|@|"},
        {{SDL_SCANCODE_CAPSLOCK, SDLK_BACKSPACE}, "", "backspace|"},   // as the player has set it
    };
    for (const auto& c : cases) {
        // The key's name depends on the modifiers in the event, but whether its text counts
        // depends on SDL's global state, so both must agree. Ctrl alone drops the Russian "с",
        // while Ctrl with Alt keeps the "@".
        SDL_SetModState(SDL_Keymod(c.key.mod));
        Press(c.key);
        if (*c.text) Text(c.text);
        EXPECT_EQ(Read(), c.read);
    }
    // The state is global and would otherwise reach later tests.
    SDL_SetModState(KMOD_NONE);
}
}   // namespace
