/*
 * Translates a server's text by looking up its key and putting the values that follow it into the
 * placeholders. A key without a text returns the server's text unchanged.
 */
#include "engine/text/told_text.h"
#include "base/text.h"
#include "engine/text/localization.h"

static std::string LocalizedWord(const std::string& word) {
    const bool isKey = word.starts_with('<') && word.ends_with('>');
    return isKey ? LocalTextOr(word.substr(1, word.size() - 2)) : word;
}

std::string ToldText(std::string_view serverText) {
    if (!serverText.starts_with("Told.")) return std::string(serverText);
    const std::vector<std::string> words = Split(serverText, "\t");
    const std::string text = LocalText(words[0]);
    if (text.empty()) return std::string(serverText);
    std::string filled;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A placeholder is exactly three characters long, like {0}. Other braces, as in {10}, are
        // copied.
        if (text[i] != '{' || text.find('}', i) != i + 2) {
            filled += text[i];
            continue;
        }
        // The key is words[0], so {0} takes words[1].
        const auto wordIndex = std::size_t(text[i + 1] - '0') + 1;
        if (wordIndex < words.size())
            filled += LocalizedWord(words[wordIndex]);   // older servers send fewer values
        i += 2;
    }
    return filled;
}
