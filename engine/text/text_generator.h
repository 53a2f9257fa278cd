#pragma once
#include "engine/render/mesh.h"
#include "engine/text/font.h"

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

struct TextSettings {
    Ref<Font> font;
    int fontSize = 14;
    FontStyle fontStyle = FontStyle::Normal;
    bool bestFit = false;   // the largest size between these two at which all of it fits
    int minSize = 10, maxSize = 40;
    TextAnchor alignment = TextAnchor::UpperLeft;
    bool alignByGeometry = false;   // by what is drawn, not by the font's measures
    bool richText = true;           // <b> <i> <size=20> <color=#ff0000>
    HorizontalWrapMode horizontalOverflow = HorizontalWrapMode::Wrap;
    VerticalWrapMode verticalOverflow = VerticalWrapMode::Truncate;
    float lineSpacing = 1;
    float scaleFactor = 1;   // pixels for one unit; results are in pixels
    Color color;
    Vector2 extents, pivot;   // of the rectangle that it fills, in units
    bool operator==(const TextSettings&) const = default;
};

// Lays a text out in a rectangle. Every UTF-16 unit of the text has its character and its four vertices, from
// the upper left one clockwise, also those that show nothing: blanks, tags, line ends. Four more vertices and
// one more character stand for the text's end. Positions count from the rectangle's pivot, y up.
class TextGenerator {
public:
    void Populate(std::string_view text,
                  const TextSettings& settings);   // the same as last time: does nothing
    void Invalidate() { valid_ = false; }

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
    const Rect& Extents() const { return drawn_; }
    int FontSizeUsed() const { return sizeUsed_; }

    // In pixels, like all the rest; the height is that for the extents' width.
    float PreferredWidth(std::string_view text, const TextSettings& settings);
    float PreferredHeight(std::string_view text, const TextSettings& settings);

private:
    struct Unit {
        char32_t c = 0;    // 0 shows nothing and takes no room
        float scale = 1;   // of the size it is laid out at, when `size` is 0
        int size = 0;
        FontStyle style = FontStyle::Normal;
        Color32 color;
    };
    struct Row {
        int first, end;
        float width, ascent, descent;
    };
    void Read(std::string_view text, const TextSettings& settings);
    void ReadTags(const TextSettings& settings);
    int SizeOf(const Unit& unit, int size) const { return unit.size ? unit.size : size; }
    bool Break(const TextSettings& settings, int size,
               float width);   // into rows; false: a word had to be cut
    float Height(float spacing) const;
    int FitSize(const TextSettings& settings, int size);
    void Place(const TextSettings& settings, int size);

    std::string text_;
    TextSettings settings_;
    bool valid_ = false;
    std::vector<Unit> units_;
    std::vector<Row> rows_;
    std::vector<Vertex> vertices_;
    std::vector<Character> characters_;
    std::vector<Line> lines_;
    Rect drawn_;
    int sizeUsed_ = 0;
};
