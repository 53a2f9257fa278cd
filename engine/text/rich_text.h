#pragma once
#include "engine/render/mesh.h"

// A mark within a text, which changes the look of the letters after it: <b>, <i>, <size=20>, <color=#ff8000>
// or <color=red>, until it is closed by </b> and so on. <material=1> has no effect. <quad size=20 width=1.5>
// leaves room for a picture, whose width is its size times `width`.
struct TextMark {
    enum class Kind : std::uint8_t { Bold, Italic, Size, Color, Material, Quad };
    Kind kind = Kind::Bold;
    bool isClosing = false;
    bool counts = false;   // has a matching mark
    int at = 0, length = 0;
    float size = 0, width = 1;
    Color32 color;
};

// Finds the marks, in the order of the text. Anything unclosed or malformed is plain text.
void FindTextMarks(std::u16string_view text, std::vector<TextMark>& marks);

// The first part that looks like a mark but isn't a valid one, for the text's author; empty if there is none.
std::string BrokenTextMark(std::string_view text);
