/*
 * Checks the layouts of TextGenerator with a fixed font, so that the expected positions can be
 * worked out by hand. Plain gives the settings that the tests start from and then vary, and
 * LineStarts reduces a layout to the index at which each line begins. Indexes count UTF-16 units,
 * including those of the marks.
 */
#include "base/text.h"
#include "engine/text/text_generator.h"
#include <gtest/gtest.h>

namespace {
TextSettings Plain(Vector2 extents) {
    TextSettings s;
    s.font = Font::Fixed();   // letters of 5 x 10 at size 10
    s.fontSize = 10;
    s.extents = extents;
    return s;
}

std::vector<int> LineStarts(std::string_view text, const TextSettings& s) {
    TextGenerator g;
    g.Populate(text, s);
    std::vector<int> starts;
    for (const auto& line : g.Lines()) starts.push_back(line.first);
    return starts;
}

TEST(TextGenerator, EveryUnitHasItsFourVertices) {
    TextGenerator g;
    // Units 2 to 4 are the <b>, 5 is the b, 6 to 9 are the </b> and 10 is the line end. The emoji
    // takes units 11 and 12, which makes the c unit 13.
    const std::string text = "a <b>b</b>\n\U0001F600c";
    g.Populate(text, Plain({100, 100}));
    EXPECT_EQ(g.Vertices().size(), 4 * Utf16Length(text) + 4);
    EXPECT_EQ(g.Characters().size(), Utf16Length(text) + 1);
    EXPECT_EQ(g.Characters()[5].x, 10);   // the b, after a mark that takes no room
    // Vertices 20 to 23 belong to unit 5: 20 is its upper left corner, 22 its lower right one. The
    // letter is drawn 8 high in a line of 10.
    EXPECT_EQ(g.Vertices()[20].position, Vector3(10, 100, 0));
    EXPECT_EQ(g.Vertices()[22].position, Vector3(15, 92, 0));
    EXPECT_EQ(g.Vertices()[4].position, g.Vertices()[6].position);   // the blank shows nothing
    EXPECT_EQ(g.Lines()[1].first, 11);
    EXPECT_EQ(g.Characters()[13].x, 5);
    EXPECT_EQ(g.Extents(), Rect(0, 0, 100, 100));
    g.Populate("", Plain({100, 100}));
    EXPECT_EQ(g.Vertices().size(), 4u);
    EXPECT_EQ(g.Lines()[0].height, 10);   // room for a caret
}

TEST(TextGenerator, LinesBreakWherePeopleBreakThem) {
    // A letter is 5 wide, so a width of 35 holds "one two"; the blank after it stays on that line,
    // and "three" starts at 8. At 10, 好 moves down with its comma, which mustn't begin a line.
    struct {
        const char* text;
        float width;
        std::vector<int> starts;
    } rows[] = {{"one two three", 35, {0, 8}},
                {"one  two", 20, {0, 5}},
                {"abcdefgh", 20, {0, 4}},
                {"Wi-Fi -5", 30, {0, 6}},   // a sign stays with its number
                {"你好，世界", 10, {0, 1, 3}},
                {"你好（世界）", 15, {0, 2, 4}},
                {"你好世界", 12, {0, 2}},
                {"你ab cd", 15, {0, 4}},
                {"a <b>bc</b> d", 10, {0, 5, 12}},
                {"a\n\nb", 50, {0, 2, 3}},
                {"a\r\n", 50, {0, 3}},
                {"", 50, {0}}};
    for (const auto& row : rows)
        EXPECT_EQ(LineStarts(row.text, Plain({row.width, 100})), row.starts) << row.text;
}

TEST(TextGenerator, TextIsAlignedInWholePixels) {
    TextSettings s = Plain({50.5f, 30.25f});
    s.pivot = {0.5f, 0.5f};
    // In the order of TextAnchor. The text is 15 by 10, so on the right it starts at 25.25 - 15 =
    // 10.25, and at the bottom its upper edge is at -15.125 + 10 = -5.125. Centered, it would
    // start at -7.5, which becomes -8.
    const Vector2 corners[] = {{-25.25f, 15.125f}, {-8, 15.125f}, {10.25f, 15.125f},
                               {-25.25f, 5},       {-8, 5},       {10.25f, 5},
                               {-25.25f, -5.125f}, {-8, -5.125f}, {10.25f, -5.125f}};
    TextGenerator g;
    for (int anchor = 0; anchor < 9; ++anchor) {
        s.alignment = TextAnchor(anchor);
        g.Populate("abc", s);
        EXPECT_EQ(g.Vertices()[0].position.XY(), corners[anchor]) << anchor;
    }
    s.scaleFactor = 2;   // twice as many pixels
    g.Populate("abc", s);
    // The anchor is still LowerRight. The text is now 30 by 20 pixels: 50.5 - 30 = 20.5 and -30.25
    // + 20 = -10.25.
    EXPECT_EQ(g.Vertices()[0].position, Vector3(20.5f, -10.25f, 0));
    EXPECT_EQ(g.Extents(), Rect(-50.5f, -30.25f, 101, 60.5f));
    s = Plain({50, 30});
    s.alignment = TextAnchor::LowerCenter;
    s.alignByGeometry = true;
    g.Populate("  abc", s);
    // Vertex 11 is the lower left corner of the a. The blanks don't count: the drawn 15 would
    // start at 17.5, which becomes 17, and the letters stand on the lower edge itself.
    EXPECT_EQ(g.Vertices()[11].position, Vector3(17, 0, 0));
    EXPECT_EQ(g.Characters()[5].x, g.Characters()[4].x + 5);
}

TEST(TextGenerator, TagsApplyOnlyWhenClosed) {
    struct {
        const char* text;
        // A mark that isn't applied is visible text, so unit 1 of it has the width of a letter.
        // The quad's first unit has the whole width, 20 * 1.5 = 30.
        int letter;   // index of the unit to check
        float width;
        Color32 color;
    } rows[] = {{"<color=red>a</color>", 11, 5, {255, 0, 0}},
                {"<color=\"#00ff0080\">a</color>b", 19, 5, {0, 255, 0, 128}},
                {"<color=red>a</color>b", 20, 5, {}},
                {"<size=20>a</size>", 9, 10, {}},
                {"<color=red><size=20>a</size></color>", 20, 10, {255, 0, 0}},
                {"<color=red><i>a</color>", 12, 5, {255, 0, 0}},   // the <i> is shown as text
                {"<color=red>a", 1, 5, {}},
                {"<color=rad>a</color>", 1, 5, {}},
                {"a<quad size=20 width=1.5>b", 1, 30, {}},
                {"1 < 2 <b>b</b>", 2, 5, {}}};
    TextGenerator g;
    for (const auto& row : rows) {
        g.Populate(row.text, Plain({500, 100}));
        EXPECT_EQ(g.Characters()[row.letter].width, row.width) << row.text;
        EXPECT_EQ(g.Vertices()[std::size_t(row.letter) * 4].color, row.color) << row.text;
    }
    std::string hostile;
    // 80000 units in which no <b> is closed and no </i> has been opened.
    for (int i = 0; i < 20000; ++i) hostile += i % 2 ? "<b>" : "</i><";
    g.Populate(hostile, Plain({500, 100}));
    EXPECT_EQ(g.Lines()[0].first, 0);
}

TEST(TextGenerator, TruncatesOrShrinksLongText) {
    TextGenerator g;
    TextSettings s = Plain({40, 25});
    s.alignment = TextAnchor::LowerRight;
    // Eight letters fit in a line, so the lines start at 0, 8 and 14, and the height of 25 has
    // room for two. That leaves 14 units, and with the end (14 + 1) * 4 = 60 vertices.
    g.Populate("one two three four", s);
    EXPECT_EQ(g.Lines().size(), 2u);
    EXPECT_EQ(g.VisibleCount(), 14);
    EXPECT_EQ(g.Vertices().size(), 60u);
    EXPECT_EQ(g.Lines()[1].top, 10);
    s.generateOutOfBounds = true;
    g.Populate("one two three four", s);
    EXPECT_EQ(g.VisibleCount(), 18);
    s.bestFit = true;
    s.minSize = 2;
    g.Populate("one two three four", s);
    // At 8, a line holds 40 / 4 = 10 letters, and two lines are enough. At 9 it holds 8, and three
    // lines need 27 of the 25.
    EXPECT_EQ(g.FontSizeUsed(), 8);
    s.extents = {400, 400};
    g.Populate("one two three four", s);
    EXPECT_EQ(g.FontSizeUsed(), s.maxSize);
}

TEST(TextGenerator, CalculatesThePreferredSize) {
    TextGenerator g;
    TextSettings s = Plain({40, 0});
    s.lineSpacing = 1.5f;
    EXPECT_EQ(g.PreferredWidth("ab\nabc ", s), 20);
    // Two lines: the spacing stretches the step from one to the next, but not the last line, so 10
    // * 1.5 + 10 = 25.
    EXPECT_EQ(g.PreferredHeight("one two three", s), 25);
    s.extents = {g.PreferredWidth("one two", s) / 3 * 3, 10};   // as callers divide and multiply
    g.Populate("one two", s);
    EXPECT_EQ(g.Lines().size(), 1u);
    s.font = Font::Fixed(32);   // the font's only size
    EXPECT_EQ(g.PreferredWidth("ab", s), 32);
    s.font = nullptr;
    g.Populate("one two", s);
    EXPECT_TRUE(g.Vertices().empty() && g.Lines().empty());
}
}   // namespace
