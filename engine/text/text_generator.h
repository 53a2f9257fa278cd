#pragma once
#include "base/fields.h"
#include "engine/render/mesh.h"
#include "engine/text/font.h"
#include "engine/text/rich_text.h"

enum class TextAnchor : int {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};
enum class HorizontalWrapMode : int { Wrap, Overflow };
enum class VerticalWrapMode : int { Truncate, Overflow };
// The names of anchors in files.
std::span<const EnumText> EnumTexts(TextAnchor);
std::span<const EnumText> EnumTexts(HorizontalWrapMode);
std::span<const EnumText> EnumTexts(VerticalWrapMode);
std::span<const EnumText> EnumTexts(FontStyle);

struct TextSettings {
    Ref<Font> font;
    int fontSize = 14;   // of a dynamic font; the others have their own
    FontStyle fontStyle = FontStyle::Normal;
    bool bestFit = false;   // the largest size between these two at which all of it fits
    int minSize = 10, maxSize = 40;
    TextAnchor alignment = TextAnchor::UpperLeft;
    bool alignByGeometry = false;   // by what is drawn, not by the font's measures
    bool richText = true;           // <b> <i> <size=20> <color=#ff0000>, see TextMark
    HorizontalWrapMode horizontalOverflow = HorizontalWrapMode::Wrap;
    VerticalWrapMode verticalOverflow = VerticalWrapMode::Truncate;
    bool generateOutOfBounds = false;   // also the lines that are cut off
    float lineSpacing = 1;
    float scaleFactor = 1;   // pixels for one unit; results are in pixels
    Color color;
    Vector2 extents, pivot;   // of the rectangle that it fills, in units
    bool operator==(const TextSettings&) const = default;
};

// Lays a text out in a rectangle. Every UTF-16 unit of the text has its character and its four vertices, from
// the upper left one clockwise, also those that show nothing: blanks, marks, line ends. Four more vertices
// and one more character stand for the text's end. Positions count from the rectangle's pivot, y up; letters
// stand whole pixels away from the side, corner or middle that they are aligned to.
class TextGenerator {
public:
    // Does nothing when text and settings are those of last time.
    void Populate(std::string_view text, const TextSettings& settings);
    void Invalidate();

    struct Character {
        float x = 0, width = 0;   // where it starts, and how far the next one stands
    };
    struct Line {
        int first = 0;   // unit
        float top = 0, height = 0;
    };
    const std::vector<Vertex>& Vertices() const { return vertices_; }
    const std::vector<Character>& Characters() const { return characters_; }
    const std::vector<Line>& Lines() const { return lines_; }
    int CharacterCount() const { return int(characters_.size()); }
    int VisibleCount() const { return CharacterCount() ? CharacterCount() - 1 : 0; }
    const Rect& Extents() const { return extents_; }   // the rectangle that was there to fill
    int FontSizeUsed() const { return sizeUsed_; }

    // How much room a text wants, in pixels, without cutting off anything; the height is that for the
    // extents' width. What was populated stays.
    float PreferredWidth(std::string_view text, const TextSettings& settings);
    float PreferredHeight(std::string_view text, const TextSettings& settings);

private:
    struct Look {
        float size = 0;   // 0: that of the whole text
        FontStyle style = FontStyle::Normal;
        Color32 color;
        std::uint32_t outer = 0;   // the look that it was made from
    };
    struct Unit {
        char32_t c = 0;    // 0 shows nothing and takes no room
        float width = 0;   // for its size
        std::uint32_t look = 0;
        bool blank = false, mayStartLine = false;
    };
    struct Row {
        int first = 0, end = 0;
        float width = 0;   // without blanks at which it was wrapped
        float size = 0;    // of its largest letters
    };
    struct Request {
        std::string text;
        TextSettings settings;
        bool valid = false;
        bool Is(std::string_view text, const TextSettings& settings);   // else it becomes it
    };
    void Read(std::string_view text, const TextSettings& settings);
    std::uint32_t LookOf(const TextMark& mark, std::uint32_t outer, float scale);
    // Breaks the text into rows, none wider than `width` unless that is 0. False: a word had to be cut.
    bool Break(float size, float width);
    float SizeOf(const Unit& unit, float size) const;
    float Height(const TextSettings& settings) const;
    int FitSize(const TextSettings& settings);
    void CutOff(const TextSettings& settings);
    void Place(const TextSettings& settings, float size);
    Rect Drawn(int first, int end) const;
    void Move(int first, int end, Vector2 way);

    Request populated_, widthOf_, heightOf_;
    std::uint32_t rebuilds_ = 0;   // of the font's texture, when it was populated
    float preferredWidth_ = 0, preferredHeight_ = 0;
    std::vector<Look> looks_;
    std::vector<Unit> units_;
    std::vector<TextMark> marks_;
    std::vector<Row> rows_;
    std::vector<Vertex> vertices_;
    std::vector<Character> characters_;
    std::vector<Line> lines_;
    Rect extents_;
    int sizeUsed_ = 0;
};
