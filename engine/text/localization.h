#pragma once
#include "base/format.h"

// The texts in the player's language, by key. assets/texts has a folder for each language; a line of
// its files is a key, blanks and the text, in which \n is a new line.
void LoadTexts(const std::string& language);
const std::string& LocalText(std::string_view key);   // empty if there is none; valid until LoadTexts
// The text of a key with its placeholders filled (base/format.h). If they don't fit, that is logged, and the
// text is returned as it is.
std::string FilledText(std::string_view key, std::initializer_list<FormatArg> values);

template <class A, class... More>
std::string LocalText(std::string_view key, const A& value, const More&... more) {
    return FilledText(key, {FormatArg(value), FormatArg(more)...});
}

// The text of a key; anything that isn't a key is returned as it is.
inline std::string LocalTextOr(std::string_view text) {
    const std::string& found = LocalText(text);
    return found.empty() ? std::string(text) : found;
}
