#include "engine/engine.h"
#include "engine/files.h"
#include "engine/render/gl_device.h"
#include "engine/render/renderer.h"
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
    const std::string text = "a <b>b</b>\n\U0001F600c";
    g.Populate(text, Plain({100, 100}));
    EXPECT_EQ(g.Vertices().size(), 4 * Utf16Length(text) + 4);
    EXPECT_EQ(g.Characters().size(), Utf16Length(text) + 1);
    EXPECT_EQ(g.Characters()[5].x, 10);   // the b, behind a tag that takes no room
    EXPECT_EQ(g.Vertices()[20].position, Vector3(10, 100, 0));
    EXPECT_EQ(g.Vertices()[22].position, Vector3(15, 92, 0));
    EXPECT_EQ(g.Lines()[1].first, 11);
    EXPECT_EQ(g.Characters()[13].x, 5);
}

TEST(TextGenerator, LinesBreakWherePeopleBreakThem) {
    struct {
        const char* text;
        float width;
        std::vector<int> starts;
    } rows[] = {{"one two three", 35, {0, 8}}, {"one  two", 20, {0, 5}},
                {"abcdefgh", 20, {0, 4}},      {"你好，世界", 10, {0, 1, 3}},
                {"你好世界", 12, {0, 2}},      {"a\n\nb", 50, {0, 2, 3}},
                {"a\n", 50, {0, 2}},           {"", 50, {0}}};
    for (const auto& row : rows)
        EXPECT_EQ(LineStarts(row.text, Plain({row.width, 100})), row.starts) << row.text;
}

TEST(TextGenerator, TagsCountWhenTheyAreClosed) {
    TextGenerator g;
    g.Populate("<color=red>a</color><size=20>b</size><b>c<i>", Plain({500, 100}));
    EXPECT_EQ(g.Vertices()[4 * 11].color, Color32(255, 0, 0));
    EXPECT_EQ(g.Characters()[29].width, 10);
    EXPECT_EQ(g.Characters()[37].width, 5);   // an open tag is text
}

TEST(TextGenerator, FitsAndCuts) {
    TextGenerator g;
    TextSettings s = Plain({40, 25});
    s.alignment = TextAnchor::LowerRight;
    g.Populate("one two three four", s);
    EXPECT_EQ(g.Lines().size(), 2u);
    EXPECT_EQ(g.VisibleCount(), 14);
    EXPECT_EQ(g.Lines()[1].top, 10);
    s.bestFit = true;
    s.minSize = 2;
    g.Populate("one two three four", s);
    EXPECT_EQ(g.FontSizeUsed(), 8);
    EXPECT_EQ(g.PreferredWidth("ab\nabc", s), 15);
    EXPECT_EQ(g.PreferredHeight("one two three", s), 20);
}

TEST(TextGenerator, LettersComeFromTheFontsOfTheProgram) {
    const Ref<Font> font = Font::Find("Default");
    EXPECT_TRUE(font->HasGlyph('a') && font->HasGlyph(U'你'));
    const char* path = std::getenv("SHOW");
    if (!path) return;
    Engine engine;
    OffscreenContext context;
    GlDevice device({900, 560}, GlDevice::Screen::Memory);
    const auto renderer = make<Renderer>(device);
    RectObject& top = RectObject::Create("canvas");
    top.Add<Canvas>().referenceResolution = {900, 560};
    const auto show = [&](Vector2 at, Vector2 size, const char* text, auto change) {
        TextSettings s;
        s.font = font;
        s.extents = size;
        s.fontSize = 20;
        change(s);
        TextGenerator g;
        g.Populate(text, s);
        Mesh mesh;
        mesh.vertices.assign(g.Vertices().begin(), g.Vertices().end() - 4);
        for (std::uint32_t i = 0; i < mesh.vertices.size(); i += 4)
            for (std::uint32_t k : {0, 1, 2, 2, 3, 0}) mesh.indices.push_back(i + k);
        RectObject& o = RectObject::Create("text", &top);
        o.SetAnchors({0, 1}, {0, 1});
        o.SetPivot({0, 0});
        o.SetAnchoredPosition({at.x, -at.y - size.y});
        auto& r = o.Add<CanvasRenderer>();
        r.SetMesh(mesh);
        r.SetMaterialCount(1);
        r.SetTexture(font->GlyphTexture());
    };
    const char* both =
        "The quick brown fox jumps over the lazy dog. 敏捷的棕色狐狸跳过了懒狗，然后回家（真的）。Wi-Fi 5G";
    show({20, 10}, {400, 120}, both, [](auto&) {});
    show({460, 10}, {400, 120}, both,
         [](auto& s) { s.fontStyle = FontStyle::Bold, s.alignment = TextAnchor::UpperRight; });
    show({20, 140}, {400, 120}, both,
         [](auto& s) { s.fontSize = 14, s.alignment = TextAnchor::MiddleCenter; });
    show({460, 140}, {400, 120}, both, [](auto& s) { s.fontSize = 11, s.fontStyle = FontStyle::Italic; });
    show({20, 270}, {860, 70}, "VICTORY 胜利", [](auto& s) {
        s.fontSize = 60, s.alignment = TextAnchor::MiddleCenter, s.color = {1, 0.8f, 0.2f, 1};
    });
    show({20, 360}, {860, 80},
         "Gold <color=#ffd24a>1,250</color> <size=32>big</size> <b>bold</b> <i>slanted</i> <color=lime>胜率 "
         "56.7%</color>",
         [](auto&) {});
    show({20, 440}, {300, 100}, both, [](auto& s) { s.bestFit = true, s.minSize = 8, s.maxSize = 40; });
    engine.Frame(0.1f);
    const auto png = EncodePng(device.Read(nullptr));
    WriteFile(path, {reinterpret_cast<const char*>(png.data()), png.size()});
}
}   // namespace
