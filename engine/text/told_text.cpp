#include "engine/text/told_text.h"
#include "base/text.h"
#include "engine/text/localization.h"

std::string ToldText(std::string_view told) {
    if (!told.starts_with("Told.")) return std::string(told);
    const std::vector<std::string> words = Split(told, "\t");
    std::string text = LocalText(words[0]);
    if (text.empty()) return std::string(told);
    for (std::size_t i = 1; i < words.size(); ++i) {
        const std::string place = '{' + std::to_string(i - 1) + '}';
        const std::string& word = words[i];
        const bool isKey = word.starts_with('<') && word.ends_with('>');
        if (const std::size_t at = text.find(place); at != text.npos)
            text.replace(at, place.size(), isKey ? LocalTextOr(word.substr(1, word.size() - 2)) : word);
    }
    return text;
}
