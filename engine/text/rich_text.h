#pragma once
#include "engine/render/mesh.h"

// A mark within a text that changes how the letters after it look: <b>, <i>, <size=20>, <color=#ff8000> or
// <color=red>, until it is closed by </b> and so on. <material=1> changes nothing. <quad size=20 width=1.5>
// keeps room for a picture, as wide as its size times its width.
struct TextMark {
    enum class Kind : std::uint8_t { Bold, Italic, Size, Color, Material, Quad };
    Kind kind = Kind::Bold;
    bool closes = false;
    bool counts = false;   // it has its counterpart
    int at = 0, length = 0;
    float size = 0, width = 1;
    Color32 color;
};

// The marks in the order of the text. What isn't closed, or isn't well formed, is no mark but text.
void FindTextMarks(std::u16string_view text, std::vector<TextMark>& marks);

// The first that was meant as a mark and is none, for whoever wrote the text; empty: all are well.
std::string BrokenTextMark(std::string_view text);
