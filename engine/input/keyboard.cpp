#include "engine/input/keyboard.h"
#include "base/ascii.h"
#include "engine/engine.h"
#include "engine/text/font.h"

namespace {
bool IsSign(SDL_Keycode key) { return key >= ' ' && key != SDLK_DELETE && !(key & SDLK_SCANCODE_MASK); }

// Letters and signs are named by their position on a US keyboard: W A S D are together on every keyboard. But
// commands such as Ctrl+C use the player's own letters, if these are Latin, and all other keys have the
// meaning that the player gave them: Caps Lock may be mapped to Backspace.
std::string KeyName(const SDL_Keysym& key) {
    const bool command = key.mod & (KMOD_CTRL | KMOD_GUI), isLatin = key.sym >= 'a' && key.sym <= 'z';
    const char* const name = (command && isLatin) || !IsSign(key.sym) ? SDL_GetKeyName(key.sym) : "";
    return ToLower(std::string_view(*name ? name : SDL_GetScancodeName(key.scancode)));
}

// Whether the key types something. SDL reports this text directly after the key's press.
bool Types(const SDL_Keysym& key) {
    const bool isOnKeypad =
        key.sym >= SDLK_KP_DIVIDE && key.sym <= SDLK_KP_PERIOD && key.sym != SDLK_KP_ENTER;
    return !(key.mod & KMOD_CTRL) && (IsSign(key.sym) || isOnKeypad);
}

// Some input methods end a word at a key that they leave to the game, such as Enter. SDL reports that key
// before the word, but players have typed the word first.
std::vector<SDL_Event> PutKeysLast(const std::vector<SDL_Event>& events) {
    std::vector<SDL_Event> sorted, keys;
    bool isTyped = false;   // whether a text that follows now is typed by a key
    for (const SDL_Event& e : events) {
        const bool isKey =
            e.type == SDL_KEYDOWN || e.type == SDL_KEYUP || (e.type == SDL_TEXTINPUT && isTyped);
        (isKey ? keys : sorted).push_back(e);
        isTyped = e.type == SDL_KEYDOWN && Types(e.key.keysym);
    }
    sorted.insert(sorted.end(), keys.begin(), keys.end());
    return sorted;
}
}   // namespace

void Keyboard::Read(std::vector<SDL_Event> events, const std::function<void(const SDL_Event&)>& passOn) {
    Input& input = Engine::Get().Input();
    const bool isComposing = !input.Composition().empty();
    if (isComposing) events = PutKeysLast(events);
    SDL_Event last{};
    for (const SDL_Event& e : events) {
        switch (e.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            if (ReadKey(e.key)) passOn(e);
            break;
        case SDL_TEXTINPUT:
            // Some input methods still send it, but its field has taken it already.
            if (e.text.text == std::exchange(leftWord_, "")) break;
            // The player has clicked a chat while holding a key to walk, and the key repeats.
            if (last.type == SDL_KEYDOWN && last.key.repeat && !lastKeyIsTyped_) break;
            // Also sent for Ctrl+A, on keyboards without Latin letters.
            if (const int modifiers = SDL_GetModState();
                isComposing || !(modifiers & KMOD_CTRL) || (modifiers & KMOD_ALT))
                input.PostText(e.text.text);
            break;
        case SDL_TEXTEDITING:
            if (*e.edit.text) leftWord_.clear();
            input.PostComposition(e.edit.text);
            break;
        case SDL_TEXTEDITING_EXT:   // a long composition
            input.PostComposition(e.editExt.text);
            SDL_free(e.editExt.text);
            break;
        default: passOn(e);
        }
        last = e;
    }
}

bool Keyboard::ReadKey(const SDL_KeyboardEvent& e) {
    const bool down = e.type == SDL_KEYDOWN;
    std::string& name = names_[e.keysym.scancode];   // released under the name that it was pressed with
    if (down && !e.repeat) {
        name = KeyName(e.keysym);
        lastKeyIsTyped_ = isShown_;
        clicks_.UseKeyboard();
    }
    const KeyPress press{name, (e.keysym.mod & KMOD_CTRL) != 0, (e.keysym.mod & KMOD_SHIFT) != 0,
                         (e.keysym.mod & KMOD_ALT) != 0, (e.keysym.mod & KMOD_GUI) != 0};
    if (down && (name == "f11" || (name == "return" && press.alt))) return !e.repeat;
    if (!name.empty()) Engine::Get().Input().PostKey(press, down);
    return false;
}

void Keyboard::Show(bool show) {
    isShown_ = show;
    if (show) return SDL_StartTextInput();
    SDL_StopTextInput();
    leftWord_ = Engine::Get().Input().Composition();
}

std::string Keyboard::Label(const std::string& key) {
    const SDL_Scancode place = SDL_GetScancodeFromName(key.c_str());
    SDL_Keycode letter = SDL_GetKeyFromScancode(place);
    const auto isOf = [&](int first, int last) { return letter >= first && letter <= last; };
    if ((isOf(U'α', U'ω') && letter != U'ς') || isOf(U'а', U'я')) letter -= 32;   // a capital
    if (isOf(U'ѐ', U'џ')) letter -= 80;
    if (letter == U'ı') letter = 'I';
    // The fonts have no Arabic or Thai letters, for example.
    const bool isKnown = Font::Find("Default")->HasGlyph(char32_t(letter));
    return std::string(isKnown ? SDL_GetKeyName(letter) : SDL_GetScancodeName(place));
}
