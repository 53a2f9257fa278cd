#pragma once
#include "base/format.h"

// The texts of the language the player reads, by key. assets/texts has a file for each language; a line is a
// key, blanks and the text, in which \n is a new line.
void LoadTexts(const std::string& language);
const std::string& LocalText(std::string_view key);   // empty: there is none. Good until the next LoadTexts.
// The text of a key with its placeholders filled (base/format.h). Where these are wrong, that is logged and
// the text comes as it is.
std::string FilledText(std::string_view key, std::initializer_list<FormatArg> values);
template <class A, class... More>
std::string LocalText(std::string_view key, const A& value, const More&... more) {
    return FilledText(key, {FormatArg(value), FormatArg(more)...});
}
// The text of a key; what is no key is shown as it stands.
inline std::string LocalTextOr(std::string_view text) {
    const std::string& found = LocalText(text);
    return found.empty() ? std::string(text) : found;
}
