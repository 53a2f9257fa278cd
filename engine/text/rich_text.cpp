/*
 * Finds marks in two steps: MarkAt reads a single mark and checks its name and value, then
 * FindTextMarks pairs opening and closing marks with a stack and drops those without a partner.
 * BrokenTextMark runs the same search and reports what resembles a mark but wasn't accepted, so
 * the two can't disagree about what is valid. Positions and lengths count UTF-16 units, not bytes
 * or whole characters.
 */
#include "engine/text/rich_text.h"
#include <charconv>

namespace {
constexpr std::size_t maxMarkLength = 100;   // characters between < and >
constexpr float maxFontSize = 300;
using Kind = TextMark::Kind;
constexpr std::pair<std::string_view, Kind> kinds[] = {
    {"b", Kind::Bold},      {"i", Kind::Italic},          {"size", Kind::Size},
    {"color", Kind::Color}, {"material", Kind::Material}, {"quad", Kind::Quad}};
constexpr std::pair<std::string_view, Color32> colors[] = {
    {"aqua", {0, 255, 255}},        {"black", {0, 0, 0}},      {"blue", {0, 0, 255}},
    {"brown", {165, 42, 42}},       {"cyan", {0, 255, 255}},   {"darkblue", {0, 0, 160}},
    {"fuchsia", {255, 0, 255}},     {"green", {0, 128, 0}},    {"grey", {128, 128, 128}},
    {"lightblue", {173, 216, 230}}, {"lime", {0, 255, 0}},     {"magenta", {255, 0, 255}},
    {"maroon", {128, 0, 0}},        {"navy", {0, 0, 128}},     {"olive", {128, 128, 0}},
    {"orange", {255, 165, 0}},      {"purple", {128, 0, 128}}, {"red", {255, 0, 0}},
    {"silver", {192, 192, 192}},    {"teal", {0, 128, 128}},   {"white", {255, 255, 255}},
    {"yellow", {255, 255, 0}}};

// The value after a name and '=', without the blanks and quotation marks around it.
std::string_view ValueOf(std::string_view inside, std::string_view name) {
    // The name must be at the start or after a blank and be followed by '=', so "size" isn't found
    // within "fontsize=3". For `quad size = "20" width=2` the size is 20.
    for (std::size_t at = 0; (at = inside.find(name, at)) != inside.npos; at += name.size()) {
        if (at > 0 && inside[at - 1] != ' ') continue;
        std::string_view rest = inside.substr(at + name.size());
        rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size()));
        if (rest.empty() || rest[0] != '=') continue;
        rest.remove_prefix(std::min(rest.find_first_not_of("= \""), rest.size()));
        return rest.substr(0, rest.find_first_of(" \"/"));
    }
    return {};
}

// A failed parse leaves `read` at 0. The negated comparison rejects that, negative numbers and
// NaN, and `number` then keeps its old value. Characters after the number are ignored: "20px" is
// 20.
bool Read(std::string_view value, float& number, float most) {
    float read = 0;
    std::from_chars(value.data(), value.data() + value.size(), read);
    if (!(read > 0)) return false;
    number = std::min(read, most);
    return true;
}

bool Read(std::string_view value, Color32& color) {
    for (const auto& [name, named] : colors)
        if (name == value) {
            color = named;
            return true;
        }
    Color parsed;
    // The '#' is required here, so ParseValue isn't asked about other ways to write a color.
    if (value.empty() || value[0] != '#' || !ParseValue(value, parsed)) return false;
    color = parsed;
    return true;
}

// The mark at the front of a text that begins with '<'.
std::optional<TextMark> MarkAt(std::u16string_view text) {
    char letters[maxMarkLength];
    std::size_t length = 0;
    for (std::size_t i = 1;; ++i) {
        // Another '<' ends the attempt, so in "a < <b>" the search goes on to the real mark.
        // Refusing everything from 0x80 up makes the cast to char below lossless.
        if (i == text.size() || i > maxMarkLength || text[i] == '<' || text[i] >= 0x80) return std::nullopt;
        if (text[i] == '>') break;
        letters[length++] = char(text[i]);
    }
    std::string_view inside(letters, length);
    TextMark mark;
    // Includes both brackets: "<size=20>" has 7 letters inside and a length of 9.
    mark.length = int(length) + 2;
    mark.isClosing = !inside.empty() && inside[0] == '/';
    if (mark.isClosing) inside.remove_prefix(1);
    const std::string_view name = inside.substr(0, inside.find_first_of(" =/"));
    const auto* const kind =
        std::find_if(std::begin(kinds), std::end(kinds), [&](auto& k) { return k.first == name; });
    if (kind == std::end(kinds)) return std::nullopt;
    mark.kind = kind->second;
    bool isValid = true;
    // Relies on Bold and Italic being the first kinds. These and closing marks take no value, so
    // "<b=1>" and "</size=20>" are plain text.
    if (mark.isClosing || mark.kind <= Kind::Italic)
        isValid = inside == name;
    else if (mark.kind == Kind::Size)
        isValid = Read(ValueOf(inside, "size"), mark.size, maxFontSize);
    else if (mark.kind == Kind::Color)
        isValid = Read(ValueOf(inside, "color"), mark.color);
    else if (mark.kind == Kind::Quad) {
        // The results are ignored on purpose: without a valid size or width, a picture keeps the
        // defaults 0 and 1. It needs no closing mark, so it counts at once.
        Read(ValueOf(inside, "size"), mark.size, maxFontSize);
        Read(ValueOf(inside, "width"), mark.width, 50);
        mark.counts = true;
    }
    return isValid ? std::optional(mark) : std::nullopt;
}
}   // namespace

// In "<b>x<i>y</b>" the closing mark takes <i> off the stack, pairs with <b>, and <i> stays plain
// text. The marks that remain are thus properly nested, which TextGenerator needs to return to the
// outer look.
void FindTextMarks(std::u16string_view text, std::vector<TextMark>& marks) {
    marks.clear();
    // Indices into `marks`, not pointers, because the vector grows meanwhile.
    std::vector<std::size_t> open;
    // How many marks of each kind are on the stack; it must change with every push and pop.
    int openCounts[std::size(kinds)] = {};
    for (auto at = text.find(u'<'); at != text.npos; at = text.find(u'<', at + 1)) {
        std::optional<TextMark> mark = MarkAt(text.substr(at));
        if (!mark) continue;
        mark->at = int(at);
        int& waiting = openCounts[int(mark->kind)];
        if (mark->isClosing) {   // marks opened since then and still open are plain text
            if (!waiting) continue;
            // Can't run past the bottom of the stack, since `waiting` says that a mark of this
            // kind is in it.
            while (marks[open.back()].kind != mark->kind) {
                --openCounts[int(marks[open.back()].kind)];
                open.pop_back();
            }
            --waiting;
            marks[open.back()].counts = mark->counts = true;
            open.pop_back();
        } else if (!mark->counts) {
            ++waiting;
            open.push_back(marks.size());
        }
        marks.push_back(*mark);
    }
    // Removed only now, as erasing earlier would shift the indices in `open`.
    std::erase_if(marks, [](const TextMark& mark) { return !mark.counts; });
}

// The part is returned with its placeholders already replaced: "<color={0}>" is reported as
// "<color=112233>", because the '#' is missing.
std::string BrokenTextMark(std::string_view text) {
    if (text.find('<') == text.npos) return {};
    std::string filled(text);
    // Placeholders get a value that is valid both as a color and as a size.
    for (std::size_t at = 0; (at = filled.find('{', at)) != filled.npos;)
        filled.replace(at, filled.find('}', at) - at + 1, "112233");
    const std::u16string letters = ToUtf16(filled);
    std::vector<TextMark> marks;
    FindTextMarks(letters, marks);
    for (auto at = letters.find(u'<'); at != letters.npos; at = letters.find(u'<', at + 1)) {
        const std::string rest = ToUtf8(letters.substr(at, letters.find(u'>', at) - at + 1));
        const std::string_view name = std::string_view(rest).substr(rest.starts_with("</") ? 2 : 1);
        // Only known names are reported, so "a < b" or "<hello>" in a text is fine.
        const bool looksLikeMark = std::any_of(std::begin(kinds), std::end(kinds), [&](auto& kind) {
            return name.substr(0, name.find_first_of(" =/>")) == kind.first;
        });
        const bool counts =
            std::any_of(marks.begin(), marks.end(), [&](auto& mark) { return mark.at == int(at); });
        if (looksLikeMark && !counts) return rest;
    }
    return {};
}
