#pragma once
#include <string>

// Keeps control characters out of what players type, and everything outside the basic multilingual plane,
// such as most emoji.
struct FilterEmoji {
    static constexpr bool IsEmojiCharacter(char16_t c) {
        const bool allowed = c == 0 || c == 9 || c == 10 || c == 13 || (c >= 0x20 && c <= 0xD7FF) ||
                             (c >= 0xE000 && c <= 0xFFFD);
        return !allowed;
    }

    // For input fields, see UIInputFieldEngine::onValidateInput.
    static char16_t OnValidateInput(const std::u16string&, int, char16_t addedChar) {
        return IsEmojiCharacter(addedChar) ? 0 : addedChar;
    }
};
