#include "engine/text/told_text.h"
#include "base/text.h"
#include "engine/text/localization.h"

static std::string LocalizedWord(const std::string& word) {
    const bool isKey = word.starts_with('<') && word.ends_with('>');
    return isKey ? LocalTextOr(word.substr(1, word.size() - 2)) : word;
}

std::string ToldText(std::string_view told) {
    if (!told.starts_with("Told.")) return std::string(told);
    const std::vector<std::string> words = Split(told, "\t");
    const std::string text = LocalText(words[0]);
    if (text.empty()) return std::string(told);
    std::string said;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '{' || text.find('}', i) != i + 2) {
            said += text[i];
            continue;
        }
        const auto word = std::size_t(text[i + 1] - '0') + 1;
        if (word < words.size()) said += LocalizedWord(words[word]);   // older servers send fewer values
        i += 2;
    }
    return said;
}
