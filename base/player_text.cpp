#include "base/player_text.h"

std::string WithoutTextMarks(std::string_view text) {
    constexpr std::string_view zeroWidthSpace = "\u200B";   // invisible, and after a < it prevents a mark
    std::string plain;
    for (const char c : text) {
        plain += c;
        if (c == '<') plain += zeroWidthSpace;
    }
    return plain;
}
