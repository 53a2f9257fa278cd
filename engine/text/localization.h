#pragma once
#include <string>
#include <string_view>

// The texts of the language the player reads, by key. assets/texts has a file for each language; a line is a
// key, blanks and the text, in which \n is a new line.
void LoadTexts(const std::string& language);
const std::string& LocalText(std::string_view key);   // empty: there is none. Good until the next LoadTexts.
// What is no key is shown as it stands.
inline std::string LocalTextOr(std::string_view text) {
    const std::string& found = LocalText(text);
    return found.empty() ? std::string(text) : found;
}
