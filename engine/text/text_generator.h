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
// The names of these values in files.
std::span<const EnumText> EnumTexts(TextAnchor);
std::span<const EnumText> EnumTexts(HorizontalWrapMode);
std::span<const EnumText> EnumTexts(VerticalWrapMode);
std::span<const EnumText> EnumTexts(FontStyle);

struct TextSettings {
    Ref<Font> font;
    int fontSize = 14;   // for dynamic fonts; others have their own
    FontStyle fontStyle = FontStyle::Normal;
    bool bestFit = false;   // takes the largest size from minSize to maxSize at which the whole text fits
    int minSize = 10, maxSize = 40;
    TextAnchor alignment = TextAnchor::UpperLeft;
    bool alignByGeometry = false;   // aligns what is drawn, not the font's measures
    bool richText = true;           // <b> <i> <size=20> <color=#ff0000>, see TextMark
    HorizontalWrapMode horizontalOverflow = HorizontalWrapMode::Wrap;
    VerticalWrapMode verticalOverflow = VerticalWrapMode::Truncate;
    bool generateOutOfBounds = false;   // also generates the lines that are cut off
    float lineSpacing = 1;
    float scaleFactor = 1;   // pixels per unit; results are in pixels
    Color color;
    Vector2 extents, pivot;   // size and pivot of the rectangle to fill, in units
    bool operator==(const TextSettings&) const = default;
};

// Lays out a text in a rectangle. Every UTF-16 unit of the text has one character and four vertices,
// clockwise from the upper left, even if it shows nothing: blanks, marks, line ends. One more character and
// four more vertices stand for the end of the text. Positions are relative to the rectangle's pivot, with y
// up; letters are whole pixels away from the side, corner or middle that they are aligned to.
class TextGenerator {
public:
    // Does nothing if text and settings are the same as last time.
    void Populate(std::string_view text, const TextSettings& settings);
    void Invalidate();

    struct Character {
        float x = 0, width = 0;   // where it starts; distance to the next one
    };

    struct Line {
        int first = 0;   // index of its first unit
        float top = 0, height = 0;
    };

    const std::vector<Vertex>& Vertices() const { return vertices_; }
    const std::vector<Character>& Characters() const { return characters_; }
    const std::vector<Line>& Lines() const { return lines_; }
    int CharacterCount() const { return int(characters_.size()); }
    int VisibleCount() const { return CharacterCount() ? CharacterCount() - 1 : 0; }
    const Rect& Extents() const { return extents_; }   // the rectangle to fill
    int FontSizeUsed() const { return sizeUsed_; }

    // The room that a text needs, in pixels, without cutting anything off; the height is for the width of
    // `extents`. The populated text isn't affected.
    float PreferredWidth(std::string_view text, const TextSettings& settings);
    float PreferredHeight(std::string_view text, const TextSettings& settings);

private:
    struct Look {
        float size = 0;   // 0: the size of the whole text
        FontStyle style = FontStyle::Normal;
        Color32 color;
        std::uint32_t outer = 0;   // index of the look that it is based on
    };

    struct Unit {
        char32_t c = 0;    // 0 shows nothing and takes no room
        float width = 0;   // relative to its size
        std::uint32_t look = 0;
        bool blank = false, mayStartLine = false;
    };

    struct Row {
        int first = 0, end = 0;
        float width = 0;   // without the blanks at which it was wrapped
        float size = 0;    // size of its largest letters
    };

    struct Request {
        std::string text;
        TextSettings settings;
        bool valid = false;
        // Whether they are the same; if not, stores the new ones.
        bool Is(std::string_view text, const TextSettings& settings);
    };

    void Read(std::string_view text, const TextSettings& settings);
    std::uint32_t LookOf(const TextMark& mark, std::uint32_t outer, float scale);
    // Breaks the text into rows, no wider than `width`; 0: unlimited. False if a word had to be cut.
    bool Break(float size, float width);
    float SizeOf(const Unit& unit, float size) const;
    float Height(const TextSettings& settings) const;
    int FitSize(const TextSettings& settings);
    void CutOff(const TextSettings& settings);
    void Place(const TextSettings& settings, float size);
    Rect VisibleBounds(int first, int end) const;
    void Move(int first, int end, Vector2 offset);

    Request populated_, widthOf_, heightOf_;
    std::uint32_t rebuildCount_ = 0;   // value of Font::RebuildCount() when it was populated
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
