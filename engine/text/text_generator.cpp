#include "engine/text/text_generator.h"
#include "base/text.h"
#include <charconv>

namespace {
bool IsBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
bool IsIdeograph(char32_t c) {
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xAC00 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFF00 && c < 0xFFF0) || c >= 0x20000;
}
// What may not start a line, and what may not end one.
bool StaysBack(char32_t c) {
    return std::u32string_view(U"!%),.:;?]}¢°’”…‰℃、。々〉》」』】〕〗！％），．：；？］｝～").find(c) !=
           std::u32string_view::npos;
}
bool StaysAhead(char32_t c) {
    return std::u32string_view(U"([{£¥‘“〈《「『【〔〖（［｛￡￥").find(c) != std::u32string_view::npos;
}
bool MayBreak(char32_t a, char32_t b) {
    if (IsBlank(b)) return false;
    if (IsBlank(a) || a == '-') return true;
    return (IsIdeograph(a) || IsIdeograph(b)) && !StaysAhead(a) && !StaysBack(b);
}

struct Tag {
    std::string_view name, value;
    bool closes = false;
    std::size_t length = 0;
};
// The tag at the front of an ASCII text that holds one.
Tag TagAt(std::string_view text) {
    const auto end = text.find('>');
    if (end == text.npos || end > 64) return {};
    Tag tag;
    tag.length = end + 1;
    std::string_view inside = text.substr(1, end - 1);
    if (!inside.empty() && inside[0] == '/') {
        tag.closes = true;
        inside.remove_prefix(1);
    }
    const auto equals = std::min(inside.find('='), inside.size());
    tag.name = inside.substr(0, equals);
    tag.value = inside.substr(std::min(equals + 1, inside.size()));
    if (tag.value.size() > 1 && tag.value.front() == '"' && tag.value.back() == '"')
        tag.value = tag.value.substr(1, tag.value.size() - 2);
    const bool plain = tag.name == "b" || tag.name == "i", valued = tag.name == "size" || tag.name == "color";
    if (!(plain || valued) || (!tag.closes && valued == tag.value.empty())) return {};
    return tag;
}
bool ParseColor(std::string_view text, Color& color) {
    constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"black", "#000000"},    {"blue", "#0000ff"},    {"brown", "#a52a2a"},  {"cyan", "#00ffff"},
        {"darkblue", "#0000a0"}, {"green", "#008000"},   {"grey", "#808080"},   {"lightblue", "#add8e6"},
        {"lime", "#00ff00"},     {"magenta", "#ff00ff"}, {"orange", "#ffa500"}, {"purple", "#800080"},
        {"red", "#ff0000"},      {"silver", "#c0c0c0"},  {"white", "#ffffff"},  {"yellow", "#ffff00"}};
    for (const auto& [name, value] : names)
        if (name == text) text = value;
    return !text.empty() && text[0] == '#' && ParseValue(text, color);
}
}   // namespace

void TextGenerator::Read(std::string_view text, const TextSettings& settings) {
    units_.clear();
    const std::u16string utf16 = ToUtf16(text);
    units_.reserve(utf16.size());
    const Unit plain{0, 1, 0, settings.fontStyle, settings.color};
    for (std::size_t i = 0; i < utf16.size(); ++i) {
        Unit& unit = units_.emplace_back(plain);
        unit.c = utf16[i];
        if ((utf16[i] & 0xFC00) == 0xD800 && i + 1 < utf16.size()) {
            unit.c = (char32_t(utf16[i]) << 10) + utf16[i + 1] - 0x35FDC00;
            units_.emplace_back(plain);   // the other half shows nothing
            ++i;
        }
    }
    if (settings.richText && text.find('<') != text.npos) ReadTags(settings);
}

// A tag counts when it is closed, in the right order; any other is shown as it was written.
void TextGenerator::ReadTags(const TextSettings& settings) {
    std::string ascii;
    for (const Unit& unit : units_) ascii += unit.c && unit.c < 0x80 ? char(unit.c) : '\x7F';
    struct Open {
        Tag tag;
        std::size_t at;
    };
    struct Pair {
        Open open;
        std::size_t end, closeLength;
    };
    std::vector<Open> open;
    std::vector<Pair> pairs;
    for (std::size_t i = ascii.find('<'); i != ascii.npos; i = ascii.find('<', i + 1)) {
        const Tag tag = TagAt(std::string_view(ascii).substr(i));
        if (!tag.length) continue;
        if (!tag.closes)
            open.push_back({tag, i});
        else if (!open.empty() && open.back().tag.name == tag.name) {
            pairs.push_back({open.back(), i, tag.length});
            open.pop_back();
        }
    }
    std::sort(pairs.begin(), pairs.end(),
              [](auto& a, auto& b) { return a.open.at < b.open.at; });   // outer ones first
    for (const Pair& pair : pairs) {
        const Tag& tag = pair.open.tag;
        int size = 0;
        Color color;
        if (tag.name == "size") std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), size);
        const bool colored = tag.name == "color" && ParseColor(tag.value, color);
        for (std::size_t i = pair.open.at; i < pair.end; ++i) {
            Unit& unit = units_[i];
            if (size > 0) unit.size = int(std::lround(std::min(size, 300) * settings.scaleFactor));
            if (colored) unit.color = color;
            if (tag.name == "b") unit.style = FontStyle(int(unit.style) | 1);
            if (tag.name == "i") unit.style = FontStyle(int(unit.style) | 2);
        }
        for (std::size_t i = 0; i < tag.length; ++i) units_[pair.open.at + i].c = 0;
        for (std::size_t i = 0; i < pair.closeLength; ++i) units_[pair.end + i].c = 0;
    }
}

bool TextGenerator::Break(const TextSettings& settings, int size, float width) {
    rows_.clear();
    Font& font = *settings.font;
    const bool wraps = settings.horizontalOverflow == HorizontalWrapMode::Wrap && width > 0;
    bool whole = true;
    const int count = int(units_.size());
    for (int first = 0; first <= count;) {
        float x = 0, inked = 0, inkedAtBreak = 0;
        int end = first, lastBreak = first;
        char32_t before = 0;
        bool wrapped = false;
        for (; end < count; ++end) {
            const Unit& unit = units_[std::size_t(end)];
            if (!unit.c) continue;
            if (unit.c == '\n') break;
            if (before && MayBreak(before, unit.c)) {
                lastBreak = end;
                inkedAtBreak = inked;
            }
            x += font.Get(unit.c, SizeOf(unit, size), unit.style).advance;
            if (wraps && before && !IsBlank(unit.c) && x > width) {
                wrapped = true;
                if (lastBreak > first) {
                    end = lastBreak;
                    inked = inkedAtBreak;
                } else {
                    whole = false;
                }
                break;
            }
            before = unit.c;
            if (!IsBlank(unit.c)) inked = x;
        }
        Row row{first, end, inked, 0, 0};
        for (int i = first; i <= end; ++i) {
            const bool real = i < end && units_[std::size_t(i)].c;
            if (!real && !(i == end && row.ascent == 0))
                continue;   // an empty line is as high as the text's own letters
            const Font::Metrics m = font.At(real ? SizeOf(units_[std::size_t(i)], size) : size);
            row.ascent = std::max(row.ascent, m.ascent);
            row.descent = std::max(row.descent, m.descent);
        }
        rows_.push_back(row);
        if (end >= count && !wrapped) break;
        first = wrapped ? end : end + 1;   // the line's end belongs to its line
    }
    return whole;
}

float TextGenerator::Height(float spacing) const {
    float height = 0;
    for (const Row& row : rows_) height += (row.ascent + row.descent) * (&row == &rows_.back() ? 1 : spacing);
    return height;
}

int TextGenerator::FitSize(const TextSettings& s, int size) {
    if (!s.bestFit) return size;
    const Vector2 space = s.extents * s.scaleFactor;
    int low = std::max(1, int(std::lround(s.minSize * s.scaleFactor))),
        high = std::max(low, int(std::lround(s.maxSize * s.scaleFactor)));
    while (low < high) {
        const int middle = (low + high + 1) / 2;
        bool fits = Break(s, middle, space.x) && Height(s.lineSpacing) <= space.y;
        for (const Row& row : rows_) fits = fits && row.width <= space.x;
        if (fits)
            low = middle;
        else
            high = middle - 1;
    }
    return low;
}

void TextGenerator::Populate(std::string_view text, const TextSettings& settings) {
    if (valid_ && text == text_ && settings == settings_) return;
    text_ = text;
    settings_ = settings;
    valid_ = true;
    vertices_.clear();
    characters_.clear();
    lines_.clear();
    drawn_ = {};
    if (settings.font == nullptr) return;
    Read(text, settings);
    sizeUsed_ = FitSize(settings, int(std::lround(settings.fontSize * settings.scaleFactor)));
    if (sizeUsed_ <= 0) return;
    Break(settings, sizeUsed_, settings.extents.x * settings.scaleFactor);
    std::uint32_t rebuilds;
    do {   // a texture that grew meanwhile has moved the letters placed before
        rebuilds = settings.font->Rebuilds();
        Place(settings, sizeUsed_);
    } while (rebuilds != settings.font->Rebuilds());
}

void TextGenerator::Place(const TextSettings& s, int size) {
    vertices_.clear();
    characters_.clear();
    lines_.clear();
    const Vector2 space = s.extents * s.scaleFactor;
    std::size_t shown = rows_.size();
    if (s.verticalOverflow == VerticalWrapMode::Truncate)   // the first line stays in any case
        while (shown > 1) {
            float height = 0;
            for (std::size_t i = 0; i < shown; ++i)
                height += (rows_[i].ascent + rows_[i].descent) * (i + 1 < shown ? s.lineSpacing : 1);
            if (height <= space.y + 0.5f) break;
            --shown;
        }
    rows_.resize(shown);

    const int across = int(s.alignment) % 3, down = int(s.alignment) / 3;
    const float left = -s.pivot.x * space.x;
    float top = (1 - s.pivot.y) * space.y - (space.y - Height(s.lineSpacing)) * float(down) / 2;
    float inkLeft = 1e9f, inkRight = -1e9f, inkTop = -1e9f, inkBottom = 1e9f;
    float x = left;
    for (const Row& row : rows_) {
        x = left + (space.x - row.width) * float(across) / 2;
        const float baseline = std::round(top - row.ascent);
        lines_.push_back({row.first, top, row.ascent + row.descent});
        const int end = &row == &rows_.back() ? row.end : (&row)[1].first;
        for (int i = row.first; i < end; ++i) {
            const Unit& unit = units_[std::size_t(i)];
            const bool blank = !unit.c || unit.c == '\n';
            const Font::Glyph glyph =
                blank ? Font::Glyph{} : s.font->Get(unit.c, SizeOf(unit, size), unit.style);
            characters_.push_back({x, glyph.advance});
            const float pen = std::round(x), l = pen + glyph.box.x, b = baseline + glyph.box.y;
            const float r = l + glyph.box.w, t = b + glyph.box.h;
            const Vector4& uv = glyph.uv;
            vertices_.push_back({{l, t, 0}, unit.color, {uv.x, uv.w}});
            vertices_.push_back({{r, t, 0}, unit.color, {uv.z, uv.w}});
            vertices_.push_back({{r, b, 0}, unit.color, {uv.z, uv.y}});
            vertices_.push_back({{l, b, 0}, unit.color, {uv.x, uv.y}});
            if (glyph.box.w > 0) {
                inkLeft = std::min(inkLeft, l), inkRight = std::max(inkRight, r);
                inkTop = std::max(inkTop, t), inkBottom = std::min(inkBottom, b);
            }
            x += glyph.advance;
        }
        top -= (row.ascent + row.descent) * s.lineSpacing;
    }
    characters_.push_back({x, 0});
    const float endBase = lines_.back().top - rows_.back().ascent;
    for (int i = 0; i < 4; ++i) vertices_.push_back({{x, endBase, 0}, Color32(s.color), {}});
    if (inkRight < inkLeft) return;
    drawn_ = {inkLeft, inkBottom, inkRight - inkLeft, inkTop - inkBottom};
    if (!s.alignByGeometry) return;
    const float high = (1 - s.pivot.y) * space.y;
    const Vector2 move{std::round(left + (space.x - drawn_.w) * float(across) / 2 - inkLeft),
                       std::round(high - (space.y - drawn_.h) * float(down) / 2 - inkTop)};
    for (Vertex& v : vertices_) v.position += move;
    for (Character& c : characters_) c.x += move.x;
    for (Line& l : lines_) l.top += move.y;
    drawn_.x += move.x;
    drawn_.y += move.y;
}

float TextGenerator::PreferredWidth(std::string_view text, const TextSettings& settings) {
    if (settings.font == nullptr) return 0;
    Invalidate();
    Read(text, settings);
    Break(settings, int(std::lround(settings.fontSize * settings.scaleFactor)), 0);
    float width = 0;
    for (const Row& row : rows_) width = std::max(width, row.width);
    return width;
}
float TextGenerator::PreferredHeight(std::string_view text, const TextSettings& settings) {
    if (settings.font == nullptr) return 0;
    Invalidate();
    Read(text, settings);
    Break(settings, int(std::lround(settings.fontSize * settings.scaleFactor)),
          settings.extents.x * settings.scaleFactor);
    return Height(settings.lineSpacing);
}
