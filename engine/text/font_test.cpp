/*
 * Tests fonts with the program's own font files, from the choice of the file up to pixels on the
 * screen. The first test covers missing letters, fonts and files, the second fills the shared
 * texture until it is rebuilt, and the third draws a page of texts and compares one letter with
 * its source in the texture. The texture and the fonts found by name outlive a single test, so the
 * tests compare with the state they find instead of assuming an empty texture.
 */
#include "base/files.h"
#include "base/log.h"
#include "base/test_listener.h"
#include "engine/engine.h"
#include "engine/render/gl_device.h"
#include "engine/render/renderer.h"
#include "engine/text/text_generator.h"
#include <gtest/gtest.h>

namespace {
TEST(Font, FallsBackToTheNextFileForMissingGlyphs) {
    LogCapture log;
    const Ref<Font> font = Font::Find("Default");
    EXPECT_TRUE(font->HasGlyph('a') && font->HasGlyph(U'你'));
    // The last two lie beyond the range that is searched in the files, and the very last is the
    // largest possible value, so they check the limit of the letter table.
    EXPECT_FALSE(font->HasGlyph(0xE123) || font->HasGlyph(0x10FFFF) || font->HasGlyph(0xFFFFFFFF));
    EXPECT_EQ(font->Advance(U'你', FontStyle::Normal), 1);
    EXPECT_TRUE(log.Lines().empty());
    EXPECT_EQ(Font::Find("Nobody's"), font);
    // The second search must find the remembered replacement, so the log still has one line
    // afterwards.
    EXPECT_EQ(Font::Find("Nobody's"), font);
    EXPECT_EQ(log.Lines().size(), 1u);
    const auto broken = make<Font>("Broken", std::vector<std::string>{"/nowhere.ttf"});
    EXPECT_EQ(log.Lines().size(), 2u);
    // Without a file, each letter is half as wide as high: 10 / 2 = 5.
    EXPECT_EQ(broken->Get('a', 10).advance, 5);   // only boxes, but something is visible
}

TEST(Font, GlyphsStayInPlaceUntilTheTextureIsFull) {
    const Ref<Font> font = Font::Find("Default");
    TextSettings settings;
    settings.font = font;
    settings.extents = {100, 100};
    TextGenerator text;
    text.Populate("ab", settings);
    std::vector<std::string> rebuilt;
    const TestListener onRebuilt = [&](Font& font) {
        rebuilt.push_back(font.name);
        // Runs in the middle of a rebuild, when the texture has just been cleared, and gets the
        // letters anew as real users of a font must.
        text.Populate("ab", settings);
    };
    Font::TextureRebuilt().Add(onRebuilt);
    const Ref<Texture> texture = font->GlyphTexture();
    const Vector4 before = font->Get('a', 14).uv;
    const std::uint32_t rebuilds = Font::RebuildCount();
    // Letters of size 900 are drawn at 256 pixels, so they fill the texture quickly. The limit
    // allows 512 of them before the test gives up.
    for (char32_t c = 0x4E00; Font::RebuildCount() == rebuilds; ++c) {
        EXPECT_EQ(font->Get('a', 14).uv, before);
        font->Get(c, 900);
        ASSERT_LT(c, 0x5000);
    }
    // A rebuild clears the texture but keeps the object, so those who hold it needn't fetch it
    // again.
    EXPECT_EQ(font->GlyphTexture(), texture);
    // Other fonts that exist at this time are notified too, so only the entries of this one are
    // counted.
    EXPECT_EQ(std::ranges::count(rebuilt, "Default"), 1);
    const Font::Glyph a = font->Get('a', 14);
    EXPECT_NE(a.uv, before);
    // The fourth vertex of a quad is its lower left corner. The listener's text must already have
    // the new place of the letter.
    EXPECT_EQ(text.Vertices()[3].uv0, Vector2(a.uv.x, a.uv.y));
}

// SHOW=folder saves the picture.
TEST(Font, PicturesOfTextsAreSharp) {
    Engine engine;
    OffscreenContext context;
    GlDevice device({960, 720}, GlDevice::Screen::Memory);
    const auto renderer = make<Renderer>(device);
    RectObject& top = RectObject::Create("canvas");
    // Equal to the size of the device, so one unit of the canvas is one pixel.
    top.Add<Canvas>().referenceResolution = {960, 720};
    const auto show = [&](const Rect& area, const char* text, TextSettings s) {   // y down
        if (!s.font) s.font = Font::Find("Default");
        s.extents = {area.w, area.h};
        TextGenerator g;
        g.Populate(text, s);
        VertexBuilder quads;
        for (std::size_t i = 0; i + 4 < g.Vertices().size(); i += 4) {
            const Vertex* const v = &g.Vertices()[i];
            quads.AddQuad({v[0], v[1], v[2], v[3]});
        }
        Mesh mesh;
        quads.CopyTo(mesh);
        RectObject& o = RectObject::Create("text", &top);
        // Turns y around: the object hangs from the top left of the canvas, and its origin is the
        // lower left corner of the area. For {20, 10, 440, 90} that is 20,-100.
        o.SetAnchors({0, 1}, {0, 1});
        o.SetPivot({0, 0});
        o.SetAnchoredPosition({area.x, -area.y - area.h});
        auto& r = o.Add<CanvasRenderer>();
        r.SetMesh(mesh);
        r.SetMaterialCount(1);
        // The mesh keeps the texture coordinates it got from Populate(), so the texture must not
        // be rebuilt before the frame is drawn.
        r.SetTexture(s.font->GlyphTexture());
    };
    const char* const both =
        "The quick brown fox jumps over the lazy dog. 敏捷的棕色狐狸跳过了懒狗，然后回家（真的）。"
        "“你好！”Wi-Fi 5G";
    const auto rgb = [](float r, float g, float b) { return Color{r, g, b, 1}; };
    show({20, 10, 440, 90}, both, {.fontSize = 20});
    show({500, 10, 440, 90}, both,
         {.fontSize = 20, .fontStyle = FontStyle::Bold, .alignment = TextAnchor::UpperRight});
    show({20, 100, 440, 60}, both, {.fontSize = 14, .alignment = TextAnchor::MiddleCenter});
    show({500, 100, 440, 60}, both, {.fontSize = 12, .fontStyle = FontStyle::Italic, .lineSpacing = 1.5f});
    show({20, 170, 920, 80}, "VICTORY 胜利",
         {.font = Font::Find("Title"),
          .fontSize = 60,
          .alignment = TextAnchor::MiddleCenter,
          .color = rgb(1, 0.8f, 0.2f)});
    // Covers the tags, also nested ones and one that is never closed.
    show({20, 260, 920, 50},
         "Gold <color=#ffd24a>1,250</color> <size=32>big</size> <b>bold</b> <i>slanted</i> <color=lime>胜率 "
         "56.7%</color> [<quad size=24>] <b><i>both 都</i></b> <b>open",
         {.fontSize = 20});
    show({20, 320, 300, 110}, both, {.bestFit = true, .minSize = 8, .maxSize = 40});
    show({340, 320, 280, 110}, both, {.fontSize = 24});
    // The nine alignments all share one area, so each name must appear at its own place in it.
    for (int i = 0; i < 9; ++i) {
        const char* const names[] = {"上左", "Top",  "Right 右", "Left", "中 Middle\n二",
                                     "Ag",   "下左", "Down",     "gy"};
        show({640, 320, 300, 110}, names[i], {.fontSize = 18, .alignment = TextAnchor(i)});
    }
    show({20, 450, 920, 250},
         "<color=#ffd24a>[World] Li Lei:</color> 大家好，有人一起打排位吗？ Looking for a jungler, we start "
         "at 20:30!\n"
         "<color=#7fd7ff>[Team] 韩梅梅:</color> 我来！请稍等……我先换一下符文。OK, give me two minutes.\n"
         "<color=#7fd7ff>[Team] 小明:</color> 《王者归来》真好看——你们看了吗？价格是￥35（学生半价），周末 "
         "10% off.\n"
         "<color=#ff8080>[System]</color> The server restarts at 04:00. "
         "服务器将于四点重启，请提前下线，以免丢失数据。",
         {.fontSize = 22});
    engine.Frame(0.1f);
    const Image image = device.Read(nullptr);
    if (const char* const folder = std::getenv("SHOW")) {
        const auto png = EncodePng(image);
        WriteFile(std::string(folder) + "/text.png", {reinterpret_cast<const char*>(png.data()), png.size()});
    }

    // On the screen, the first letter has exactly the same pixels as in the texture.
    const Ref<Font> font = Font::Find("Default");
    // The first text starts with this letter in the same size and style, so this is the glyph it
    // used.
    const Font::Glyph t = font->Get('T', 20);
    const Texture& letters = *font->GlyphTexture();
    // Rows count from the bottom here. The text's area begins 10 below the top, and the baseline
    // is the rounded ascent further down: with an ascent of 0.8 it would be 720 - 10 - 16 = 694.
    const int left = 20 + int(t.box.x),
              bottom = 720 - 10 - int(std::round(20 * font->Ascent())) + int(t.box.y);
    const int x = int(t.uv.x * float(letters.Width())), y = int(t.uv.y * float(letters.Height()));
    int ink = 0;
    for (int row = 0; row < int(t.box.h); ++row)
        for (int column = 0; column < int(t.box.w); ++column) {
            // The texture has one value per pixel, the coverage. White on black, it is equal to
            // the red on the screen, apart from rounding.
            const int alpha = letters.Pixels()[std::size_t(y + row) * letters.Width() + x + column];
            EXPECT_NEAR(image.At(left + column, bottom + row)[0], alpha, 2) << column << "," << row;
            ink += alpha;
        }
    // Two empty areas would also be equal, so the letter must have more ink than 20 full pixels.
    EXPECT_GT(ink, 255 * 20);
}
}   // namespace
