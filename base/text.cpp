/*
 * Converts between UTF-8 and UTF-16, hashes text by its UTF-16 units, and replaces, splits and
 * cuts text. TakeCharacter does the decoding: ToUtf16 and both hashes reach it through
 * ForEachUnit, which splits large characters into surrogate pairs, while Utf16Length calls it
 * directly. In the other direction, ToUtf8 joins pairs and Append writes the bytes.
 */
#include "base/text.h"

namespace {
constexpr char32_t replacement = 0xFFFD;

void Append(std::string& out, char32_t c) {
    if (c < 0x80) {
        out += char(c);
    } else if (c < 0x800) {
        out += {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
    } else if (c < 0x10000) {
        out += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
    } else {
        out += {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)),
                char(0x80 | (c & 0x3F))};
    }
}

template <class Use> void ForEachUnit(std::string_view text, Use use) {
    while (!text.empty()) {
        const char32_t c = TakeCharacter(text);
        if (c < 0x10000) {
            use(char16_t(c));
        } else {
            // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 that a pair leaves out.
            // U+1F600 gives 0xD7C0 + 0x7D = 0xD83D, then 0xDE00.
            use(char16_t(0xD7C0 + (c >> 10)));
            use(char16_t(0xDC00 | (c & 0x3FF)));
        }
    }
}
}   // namespace

char32_t TakeCharacter(std::string_view& text) {
    const auto byte = [&](std::size_t i) { return std::uint8_t(text[i]); };
    const std::uint8_t first = byte(0);
    if (first < 0x80) {
        text.remove_prefix(1);
        return first;
    }
    // Length 0 marks bytes that can't start a character: continuation bytes, 0xC0 and 0xC1, which
    // would only begin overlong forms, and 0xF5 and up. The loop is then skipped, and one byte is
    // removed as U+FFFD.
    const std::size_t length = first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF5 ? 4 : 0;
    char32_t c = first & (0x7F >> length);
    std::size_t read = 1;
    while (read < length && read < text.size() && (byte(read) & 0xC0) == 0x80) {
        c = c << 6 | (byte(read) & 0x3F);
        ++read;
        // The second byte reveals overlong forms, surrogates and values beyond the last character.
        if (read == 2 && ((length == 3 && (c < 0x20 || (c >= 0x360 && c < 0x380))) ||
                          (length == 4 && (c < 0x10 || c >= 0x110)))) {
            // Only the first byte goes; those after it are read again by themselves, so ED A0 80
            // becomes three replacements.
            text.remove_prefix(1);
            return replacement;
        }
    }
    // A sequence that breaks off is removed up to the byte that doesn't fit, so E4 B8 z gives one
    // replacement and keeps the z.
    text.remove_prefix(read);
    return read == length ? c : replacement;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    // Enough for any text, since no character has more units than bytes.
    units.reserve(text.size());
    ForEachUnit(text, [&](char16_t unit) { units += unit; });
    return units;
}

std::string ToUtf8(std::u16string_view units) {
    std::string text;
    text.reserve(units.size());
    for (std::size_t i = 0; i < units.size(); ++i) {
        char32_t c = units[i];
        if (c >= 0xD800 && c < 0xE000) {
            const bool isPair = c < 0xDC00 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
            // The constant is (0xD800 << 10) + 0xDC00 - 0x10000, which turns D83D DE00 back into
            // U+1F600. The ++i also skips the second half of the pair.
            c = isPair ? (c << 10) + units[++i] - 0x35FDC00 : replacement;
        }
        Append(text, c);
    }
    return text;
}

std::size_t Utf16Length(std::string_view text) {
    std::size_t units = 0;
    while (!text.empty()) units += TakeCharacter(text) < 0x10000 ? 1 : 2;
    return units;
}

std::int32_t JavaHashCode(std::string_view text) {
    // Unsigned, so that overflow wraps around instead of being undefined.
    std::uint32_t hash = 0;
    ForEachUnit(text, [&](char16_t unit) { hash = 31 * hash + unit; });
    return std::int32_t(hash);
}

std::int32_t JavaHashCodeIgnoreCase(std::string_view text) {
    std::uint32_t hash = 0;
    ForEachUnit(
        text, [&](char16_t unit) { hash = 31 * hash + unit + (unit >= 'A' && unit <= 'Z' ? 'a' - 'A' : 0); });
    return std::int32_t(hash);
}

std::string EncodingString(std::string_view content) {
    std::string bytes(content);
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) std::swap(bytes[i], bytes[i + 1]);
    std::reverse(bytes.begin(), bytes.end());
    // The swapping works on bytes and can tear characters apart; the round trip turns the
    // ill-formed remains into U+FFFD, so the result is valid UTF-8.
    return ToUtf8(ToUtf16(bytes));
}

std::string Replaced(std::string_view text, std::string_view from, std::string_view to) {
    std::string out;
    out.reserve(text.size());
    // The search goes on behind each match, so inserted text isn't searched again. An empty `from`
    // would be found at 0 forever, hence the check.
    for (std::size_t at; !from.empty() && (at = text.find(from)) != text.npos;) {
        out.append(text.substr(0, at)).append(to);
        text.remove_prefix(at + from.size());
    }
    return out.append(text);
}

std::string make_linux(std::string_view path) { return Replaced(path, "\\", "/"); }
std::string make_windows(std::string_view path) { return Replaced(path, "/", "\\"); }

std::vector<std::string> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string> pieces;
    // With <=, a separator at the very end still yields a last, empty piece, and an empty text
    // yields one.
    for (std::size_t from = 0, to; from <= text.size(); from = to + 1) {
        to = std::min(text.find_first_of(separators, from), text.size());
        pieces.emplace_back(text.substr(from, to - from));
    }
    return pieces;
}

std::vector<std::string> SplitNonEmpty(std::string_view text, std::string_view separators) {
    std::vector<std::string> pieces = Split(text, separators);
    std::erase(pieces, "");
    return pieces;
}

std::string_view TakeLine(std::string_view& text) {
    const auto end = std::min(text.find('\n'), text.size());
    std::string_view line = text.substr(0, end);
    // The last line may have no '\n'; end + 1 would then lie beyond the text.
    text.remove_prefix(std::min(end + 1, text.size()));
    if (!line.empty() && line.back() == '\r') line.remove_suffix(1);
    return line;
}
