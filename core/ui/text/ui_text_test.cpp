/*
 * Checks the mesh, the preferred size, the settings and the translation of plain texts on the test
 * stage. Most tests use a fixed font whose letters are half as wide as high, so that widths can be
 * worked out by hand. The last two deal with rebuilt font textures, once by filling the texture up
 * and once by raising the event directly.
 */
#include "base/text.h"
#include "core/ui/test_stage.h"
#include "core/ui/text/ui_text.h"
#include "engine/text/localization.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Texts : testing::Test, TestStage {
    using TestStage::TestStage;

    UIText& Open(const std::string& settings) {
        Show("UIPanel P\n UIText A size=400,100 " + settings);
        auto& text = Find<UIText>("A");
        text.SetFont(Font::Fixed());   // letters are half as wide as high
        Frames();
        return text;
    }
};

TEST_F(Texts, DrawAQuadForEachCharacter) {
    auto& text = Open("fontSize=20 text=\"a <b>b</b>\" alignment=UpperLeft");
    ASSERT_EQ(DrawnBy("A").size(), 1u);
    // Characters of the markup get quads too, ten in all, but no width: only a, the blank and b
    // count, at 10 each.
    EXPECT_EQ(DrawnBy("A")[0].mesh->vertices.size(), 10u * 4);
    EXPECT_EQ(text.preferredWidth(), 30);
    text.SetText("<b>open");   // shown as written
    // The unclosed tag counts as seven ordinary letters.
    EXPECT_EQ(text.preferredWidth(), 70);
    text.SetActive(false);
    // Set while hidden, the new text must appear once the control is active again.
    text.SetText("x");
    Frames();
    EXPECT_TRUE(DrawnBy("A").empty());
    text.SetActive(true);
    Frames();
    EXPECT_EQ(DrawnBy("A")[0].mesh->vertices.size(), 4u);
}

TEST_F(Texts, KeepTheirSizeOnEveryScreen) {
    auto& text = Open("fontSize=20 text=abcd");
    const float width = text.preferredWidth();
    // Vertex 13 is the second one of the fourth quad, the upper right corner of the letter d.
    const auto right = [&] { return DrawnBy("A")[0].mesh->vertices[13].position.x; };
    const float before = right();
    device.SetScreenSize({2560, 1440});
    Frames(2);
    EXPECT_EQ(text.pixelsPerUnit(), 2);
    EXPECT_EQ(text.preferredWidth(), width);
    // Rounding to whole pixels may differ between the two scales, hence the tolerance.
    EXPECT_NEAR(right(), before, 0.5f);
    text.SetFont(Font::Fixed(32));   // this font has only one size
    // 32 divided by the font size of 20.
    EXPECT_EQ(text.pixelsPerUnit(), 1.6f);
}

TEST_F(Texts, FontSizesAreClamped) {
    // The expected numbers are the size, then the smallest and largest size for best fit. In the
    // second case the size becomes 0 and pulls the smallest down with it.
    const std::tuple<const char*, int, int, int> cases[] = {
        {"fontSize=500 minSize=20 maxSize=10", 300, 20, 300},
        {"fontSize=-3", 0, 0, 40},
        {"fontSize=14", 14, 10, 40}};
    for (const auto& [settings, size, min, max] : cases) {
        auto& text = Open(settings);
        EXPECT_EQ(std::tuple(text.fontSize(), text.resizeTextMinSize(), text.resizeTextMaxSize()),
                  std::tuple(size, min, max))
            << settings;
        text.Owner().Destroy();
    }
}

TEST_F(Texts, TranslateTheirKeyOnlyOnce) {
    LoadTexts("en");
    auto& text = Open("key=Hello.Greeting text=x");
    EXPECT_EQ(text.text(), "Welcome");
    // The first key has already been looked up, so this one must not replace the text set next.
    text.SetKey("Hello.Button");
    text.SetText("y");
    EXPECT_EQ(text.text(), "y");
    text.Owner().Destroy();
    EXPECT_EQ(Open("key=Nobody.Knows text=x").text(), "x");
}

TEST_F(Texts, StayCompleteWhenTheFontTextureFillsUp) {
    Show("UIPanel P\n UIText A fontSize=300 size=900,700\n UIText B at=0,-300 text=abcdef");
    auto& text = Find<UIText>("A");
    const std::uint32_t rebuilds = Font::RebuildCount();
    // Each new character takes more room in the texture until it has to be rebuilt. Both texts
    // must keep all their quads in that frame, although B is redrawn while A is being filled. The
    // assertion ends the loop after 512 characters.
    for (char32_t c = 0x4E00; Font::RebuildCount() == rebuilds; ++c) {
        ASSERT_LT(c, 0x5000);
        text.SetText(ToUtf8(std::u16string(1, char16_t(c))));
        Frames();
        EXPECT_EQ(DrawnBy("A")[0].mesh->vertices.size(), 4u);
        EXPECT_EQ(DrawnBy("B")[0].mesh->vertices.size(), 24u);
    }
}

TEST_F(Texts, UpdateWhenTheFontTextureIsRebuilt) {
    auto& text = Open("text=abc");
    // A font of its own, so that the event raised below concerns this text.
    const auto font = make<Font>("Another", std::vector<std::string>{});
    text.SetFont(font);
    Frames();
    const auto changes = [&] { return text.canvasRenderer() ? DrawnBy("A").at(0).mesh->ChangeCount() : 0; };
    const auto before = changes();
    Frames();
    // A frame without any change must leave the mesh alone; otherwise the last check would prove
    // nothing.
    EXPECT_EQ(changes(), before);
    Font::TextureRebuilt()(*font);
    Frames();
    EXPECT_GT(changes(), before);
}
}   // namespace
