/*
 * Turns a text into four vertices per UTF-16 unit, with positions of characters and lines. Read
 * makes units and looks from the text, Break divides the units into rows at a given size, CutOff
 * drops rows that don't fit, and Place writes the results. They share their data through members
 * and must run in this order. The preferred sizes reuse Read and Break and so overwrite units and
 * rows, but not the placed results.
 */
#include "engine/text/text_generator.h"
#include "base/text.h"
#include "engine/text/line_breaks.h"

// Place calculates with these numbers: the remainder by 3 is the column, the quotient the row.
std::span<const EnumText> EnumTexts(TextAnchor) {
    static constexpr EnumText texts[] = {{"UpperLeft", 0},  {"UpperCenter", 1},  {"UpperRight", 2},
                                         {"MiddleLeft", 3}, {"MiddleCenter", 4}, {"MiddleRight", 5},
                                         {"LowerLeft", 6},  {"LowerCenter", 7},  {"LowerRight", 8}};
    return texts;
}

std::span<const EnumText> EnumTexts(HorizontalWrapMode) {
    static constexpr EnumText texts[] = {{"Wrap", 0}, {"Overflow", 1}};
    return texts;
}

std::span<const EnumText> EnumTexts(VerticalWrapMode) {
    static constexpr EnumText texts[] = {{"Truncate", 0}, {"Overflow", 1}};
    return texts;
}

// Used as bits: bold 1 and italic 2 combine to 3.
std::span<const EnumText> EnumTexts(FontStyle) {
    static constexpr EnumText texts[] = {{"Normal", 0}, {"Bold", 1}, {"Italic", 2}, {"BoldAndItalic", 3}};
    return texts;
}

namespace {
// Just above the last Unicode character, 0x10FFFF, so no letter of a text can equal it.
constexpr char32_t picture = 0x110000;    // leaves room for a picture that others draw
constexpr float pictureBottom = -0.12f;   // relative to its size: aligned like a Chinese character
constexpr float tolerance = 0.05f;        // pixels, since callers divide and multiply sizes

// Only dynamic fonts can change size, so others ignore both the font size and the scale. A font
// size of 20 at a scale of 1.5 gives 30 pixels.
float PlainSize(const TextSettings& s) {
    if (!s.font->Dynamic()) return float(s.font->Size());
    return float(s.fontSize > 0 ? s.fontSize : s.font->Size()) * s.scaleFactor;
}

// 0 tells Break not to wrap.
float WrapWidth(const TextSettings& s) {
    return s.horizontalOverflow == HorizontalWrapMode::Wrap ? s.extents.x * s.scaleFactor : 0;
}

float LineHeight(const Font& font) { return font.Ascent() + font.Descent(); }
}   // namespace

// Also stores the new request, so after false the caller must update its result: the next equal
// call gets true.
bool TextGenerator::Request::Is(std::string_view t, const TextSettings& s) {
    if (valid && text == t && settings == s) return true;
    text = t;
    settings = s;
    valid = true;
    return false;
}

void TextGenerator::Invalidate() { populated_.valid = widthOf_.valid = heightOf_.valid = false; }

void TextGenerator::Populate(std::string_view text, const TextSettings& settings) {
    // A rebuild of a font's texture moves its letters, so even an unchanged text needs new texture
    // coordinates.
    if (populated_.Is(text, settings) && rebuildCount_ == Font::RebuildCount()) return;
    const Vector2 space = settings.extents * settings.scaleFactor;
    // The pivot becomes the origin: with a pivot of 0.5, 0.5 and a space of 200 by 100, the left
    // bottom corner is at -100, -50.
    extents_ = {-settings.pivot.x * space.x, -settings.pivot.y * space.y, space.x, space.y};
    if (!settings.font) {
        vertices_.clear();
        characters_.clear();
        lines_.clear();
        sizeUsed_ = 0;
        return;
    }
    Read(text, settings);
    const float size =
        settings.bestFit && settings.font->Dynamic() ? float(FitSize(settings)) : PlainSize(settings);
    sizeUsed_ = int(std::lround(size));
    // Needed after FitSize too, as its last attempt may have been a size that didn't fit.
    Break(size, WrapWidth(settings));
    CutOff(settings);
    for (int tries = 0; tries < 2; ++tries) {   // its own letters may fill the font's texture
        // Taken before placing, so that a rebuild during Place is noticed and the letters are
        // placed again. If the second try causes one as well, the counts still differ and the next
        // Populate starts anew.
        rebuildCount_ = Font::RebuildCount();
        Place(settings, size);
        if (rebuildCount_ == Font::RebuildCount()) break;
    }
}

float TextGenerator::PreferredWidth(std::string_view text, const TextSettings& settings) {
    if (widthOf_.Is(text, settings)) return preferredWidth_;
    // Set before the font is checked, so that a repeated request without a font also returns 0.
    preferredWidth_ = 0;
    if (!settings.font) return 0;
    Read(text, settings);
    // Without wrapping, the widest row is the longest line between new lines. The result is in
    // scaled pixels.
    Break(PlainSize(settings), 0);
    for (const Row& row : rows_) preferredWidth_ = std::max(preferredWidth_, row.width);
    return preferredWidth_;
}

float TextGenerator::PreferredHeight(std::string_view text, const TextSettings& settings) {
    if (heightOf_.Is(text, settings)) return preferredHeight_;
    preferredHeight_ = 0;
    if (!settings.font) return 0;
    Read(text, settings);
    // Rows are not cut off here, so this is the height the whole text needs.
    Break(PlainSize(settings), WrapWidth(settings));
    return preferredHeight_ = Height(settings);
}

// Units have the same indices as the UTF-16 text, so marks, invisible characters and second halves
// of pairs keep empty units (c is 0) that take no room.
void TextGenerator::Read(std::string_view text, const TextSettings& settings) {
    const std::u16string utf16 = ToUtf16(text);
    marks_.clear();
    if (settings.richText) FindTextMarks(utf16, marks_);
    looks_.assign(1, {0, settings.fontStyle, settings.color});
    units_.assign(utf16.size(), {});
    const Font& font = *settings.font;
    // With 0, size marks come out as size 0, which SizeOf takes as the text's own size: fonts that
    // aren't dynamic ignore them.
    const float scale = font.Dynamic() ? settings.scaleFactor : 0;
    std::uint32_t look = 0;
    char32_t before = 0;
    auto mark = marks_.begin();
    for (std::size_t i = 0; i < utf16.size(); ++i) {
        Unit& unit = units_[i];
        if (mark != marks_.end() && mark->at == int(i)) {
            const TextMark& m = *mark++;
            if (m.kind == TextMark::Kind::Quad) {
                const bool mayStartLine = before && MayBreakBetween(before, picture);
                // The picture's look is for this unit alone; `look` stays as it is for the letters
                // after it.
                unit = {picture, m.width, LookOf(m, look, scale), false, mayStartLine};
                before = picture;
            } else {
                // Works because FindTextMarks leaves only nested pairs, so the current look is the
                // one this mark closes.
                look = m.isClosing ? looks_[look].outer : LookOf(m, look, scale);
            }
            // The loop adds the last 1. `before` is kept, so a mark within a word doesn't allow a
            // break there.
            i += m.length - 1;
            continue;
        }
        // The pair D83D DE00 becomes 0x1F600, kept in the unit of the first half.
        char32_t c = utf16[i];
        // The second half of a pair shows nothing.
        if ((c & 0xFC00) == 0xD800 && i + 1 < utf16.size()) c = (c << 10) + utf16[++i] - 0x35FDC00;
        if (IsInvisible(c)) continue;
        unit.c = c;
        unit.look = look;
        unit.blank = IsBlank(c) || c == '\n';
        // Widths are relative to the letter size, so Break can try other sizes without reading
        // again. A tab is as wide as four blanks.
        if (c != '\n')
            unit.width = font.Advance(c == '\t' ? ' ' : c, looks_[look].style) * (c == '\t' ? 4 : 1);
        unit.mayStartLine = before && MayBreakBetween(before, c);
        // A new line already starts a row, so the character after it offers no further break.
        before = c == '\n' ? 0 : c;
    }
}

// Copies the outer look and changes only what the mark sets, so italic within bold gives both.
std::uint32_t TextGenerator::LookOf(const TextMark& mark, std::uint32_t outer, float scale) {
    Look look = looks_[outer];
    look.outer = outer;
    if (mark.size > 0) look.size = mark.size * scale;
    if (mark.kind == TextMark::Kind::Color) look.color = mark.color;
    if (mark.kind == TextMark::Kind::Bold) look.style = FontStyle(int(look.style) | int(FontStyle::Bold));
    if (mark.kind == TextMark::Kind::Italic) look.style = FontStyle(int(look.style) | int(FontStyle::Italic));
    looks_.push_back(look);
    return std::uint32_t(looks_.size()) - 1;
}

// Letters with a size mark keep their size whatever size is passed, also while FitSize searches.
float TextGenerator::SizeOf(const Unit& unit, float size) const {
    const float ownSize = looks_[unit.look].size;
    return ownSize > 0 ? ownSize : size;
}

// Fills each row until a letter doesn't fit, then returns to the last place where it may end. With
// letters 10 wide and a width of 100, "hello world" overflows at 'd': the first row is "hello "
// with width 50, and reading resumes at 'w'. Returns false if a word had to be split.
bool TextGenerator::Break(float size, float width) {
    rows_.clear();
    const int count = int(units_.size());
    bool wordsIntact = true;
    Row row, wrapped;   // the row so far, and up to the last place where it may end
    float x = 0;        // including blanks
    const auto end = [&](int at) {
        row.end = at;
        // Blanks at the end of a paragraph count, but when wrapping only up to the width: 90 of
        // letters and 20 of blanks make 100.
        row.width = width > 0 ? std::max(row.width, std::min(x, width)) : x;
        // An empty line still needs a height.
        if (row.size == 0) row.size = size;
        rows_.push_back(row);
    };
    for (int i = 0; i < count; ++i) {
        const Unit& unit = units_[i];
        if (!unit.c) continue;
        if (unit.c == '\n') {
            end(i + 1);
            row = {i + 1};
            wrapped = {};
            x = 0;
            continue;
        }
        // A break before the row's first unit would give an empty row and return to the same unit
        // forever. It also keeps `wrapped.end` above 0, which stands for no place found.
        if (unit.mayStartLine && i > row.first) {
            wrapped = row;
            wrapped.end = i;
        }
        const float letter = SizeOf(unit, size), next = x + unit.width * letter;
        // Blanks may hang over the edge. `x > 0` lets a letter wider than the whole line have its
        // own row, or the loop would never get past it.
        if (width > 0 && next > width + tolerance && x > 0 && !unit.blank) {
            if (!wrapped.end) {
                wrapped = row;
                wrapped.end = i;
                wordsIntact = false;
            }
            rows_.push_back(wrapped);
            // The loop's increment then leads to the first unit of the new row.
            i = wrapped.end - 1;
            row = {wrapped.end};
            wrapped = {};
            x = 0;
            continue;
        }
        x = next;
        // Leaves out blanks at the end, so they don't shift centered or right-aligned rows.
        if (!unit.blank) row.width = x;
        row.size = std::max(row.size, letter);
    }
    // Gives even an empty text one row, on which the calls of rows_.back() depend.
    end(count);
    return wordsIntact;
}

float TextGenerator::Height(const TextSettings& settings) const {
    float height = 0;
    for (const Row& row : rows_) height += row.size * (&row == &rows_.back() ? 1 : settings.lineSpacing);
    return height * LineHeight(*settings.font);
}

// Searches for the largest whole size that fits by halving the range: from 10 to 40 it tries 25,
// then 33 or 17. The smallest size is used without a test, even if the text doesn't fit.
int TextGenerator::FitSize(const TextSettings& s) {
    const Vector2 space = s.extents * s.scaleFactor + Vector2(tolerance, tolerance);
    int low = std::max(1, int(std::lround(float(s.minSize) * s.scaleFactor)));
    // Not rounded up: the text would be wider than PreferredWidth says.
    int high = std::max(low, int(float(s.maxSize) * s.scaleFactor + tolerance));
    while (low < high) {
        // Rounded up, since with 10 and 11 a middle of 10 would leave `low` unchanged forever.
        const int middle = (low + high + 1) / 2;
        const bool fits =
            Break(float(middle), WrapWidth(s)) && Height(s) <= space.y &&
            std::all_of(rows_.begin(), rows_.end(), [&](const Row& r) { return r.width <= space.x; });
        if (fits)
            low = middle;
        else
            high = middle - 1;
    }
    return low;
}

// The first line is always kept.
void TextGenerator::CutOff(const TextSettings& s) {
    if (s.verticalOverflow == VerticalWrapMode::Overflow || s.generateOutOfBounds) return;
    float room = extents_.h + tolerance;
    std::size_t rows = 0;
    for (; rows < rows_.size(); ++rows) {
        const float height = rows_[rows].size * LineHeight(*s.font);
        // Rows of height 24 in a room of 50 with a spacing of 1 leave 26, then 2, so the third is
        // dropped.
        if (rows > 0 && height > room) break;
        room -= height * s.lineSpacing;
    }
    rows_.resize(rows);
}

void TextGenerator::Place(const TextSettings& s, float size) {
    Font& font = *s.font;
    // Rows follow each other without gaps from unit 0, so each unit before this one gets its
    // vertices below. The extra one is the end of the text.
    const auto count = std::size_t(rows_.back().end);
    vertices_.resize((count + 1) * 4);
    characters_.resize(count + 1);
    lines_.clear();
    // MiddleRight is 5, which gives 1 across and 0.5 down.
    const float across = float(int(s.alignment) % 3) / 2, down = float(int(s.alignment) / 3) / 2;
    const Vector2 from{extents_.x + extents_.w * across, extents_.Top() - extents_.h * down};
    float top = Height(s) * down, x = 0, base = 0;   // relative to `from`
    const auto put = [&](std::size_t unit, const Rect& box, const Vector4& uv, const Color32& color) {
        // Only the drawn position is rounded. `x` keeps its fraction, so rounding errors don't add
        // up along a row.
        const float l = from.x + std::round(x) + box.x, b = from.y + base + box.y;
        const float r = l + box.w, t = b + box.h;
        // The corners go from top left clockwise; VisibleBounds relies on 1 being the top right
        // and 3 the bottom left.
        Vertex* const v = &vertices_[unit * 4];
        v[0].position = {l, t, 0};
        v[0].uv0 = {uv.x, uv.w};
        v[1].position = {r, t, 0};
        v[1].uv0 = {uv.z, uv.w};
        v[2].position = {r, b, 0};
        v[2].uv0 = {uv.z, uv.y};
        v[3].position = {l, b, 0};
        v[3].uv0 = {uv.x, uv.y};
        for (int i = 0; i < 4; ++i) v[i].color = color;
    };
    for (const Row& row : rows_) {
        const float height = row.size * LineHeight(font);
        lines_.push_back({row.first, from.y + top, height});
        x = -row.width * across;
        base = std::round(top - row.size * font.Ascent());
        for (auto i = std::size_t(row.first); i < std::size_t(row.end); ++i) {
            const Unit& unit = units_[i];
            const Look& look = looks_[unit.look];
            const float letter = SizeOf(unit, size), width = unit.width * letter;
            characters_[i] = {from.x + x, width};
            // An empty box keeps the indices in step with the text, and VisibleBounds skips it.
            if (!unit.c || unit.blank) {
                put(i, {}, {}, look.color);
            } else if (unit.c == picture) {
                // At size 20 the box begins 2 pixels below the baseline.
                put(i, {0, std::round(letter * pictureBottom), width, letter}, {}, look.color);
            } else {
                // May rebuild the font's texture and so outdate coordinates written earlier in
                // this loop, which Populate checks afterwards.
                const Font::Glyph& glyph =
                    font.Get(unit.c, std::max(1, int(std::lround(letter))), look.style);
                put(i, glyph.box, glyph.uv, look.color);
            }
            x += width;
        }
        top -= height * s.lineSpacing;
    }
    characters_[count] = {from.x + x, 0};
    put(count, {}, {}, Color32(s.color));
    // From here on, what is visible is aligned instead of the widths and heights given by the
    // font.
    if (!s.alignByGeometry) return;
    for (const Row& row : rows_) {
        const Rect bounds = VisibleBounds(row.first, row.end);
        const int end = row.end + (&row == &rows_.back());   // including the end of the text
        // Visible letters from -18 to 22, centered on 0, have their middle at 2 and move by -2.
        Move(row.first, end, {std::round(from.x - bounds.x - bounds.w * across), 0});
    }
    // Measured after the rows have moved. All rows move up or down together, which keeps their
    // distances.
    const Rect bounds = VisibleBounds(0, int(count));
    const float up = std::round(from.y - bounds.Top() + bounds.h * down);
    Move(0, int(count) + 1, {0, up});
    // Move changes only characters and vertices, so the lines have to follow here.
    for (Line& line : lines_) line.top += up;
}

// The bounding box of everything visible in these units.
Rect TextGenerator::VisibleBounds(int first, int end) const {
    constexpr float far = 1e9f;
    Vector2 min{far, far}, max{-far, -far};
    for (auto i = std::size_t(first) * 4; i < std::size_t(end) * 4; i += 4) {
        const Vector3 &a = vertices_[i + 3].position, &b = vertices_[i + 1].position;
        if (a.x == b.x) continue;
        min = {std::min(min.x, a.x), std::min(min.y, a.y)};
        max = {std::max(max.x, b.x), std::max(max.y, b.y)};
    }
    // If nothing is visible, `min` is still above `max` and the box is empty.
    return min.x < max.x ? Rect{min.x, min.y, max.x - min.x, max.y - min.y} : Rect{};
}

void TextGenerator::Move(int first, int end, Vector2 offset) {
    for (auto i = std::size_t(first); i < std::size_t(end); ++i) {
        characters_[i].x += offset.x;
        for (std::size_t corner = 0; corner < 4; ++corner) vertices_[i * 4 + corner].position += offset;
    }
}
