/*
 * Tests images from loading to finished vertices: which sprites stay loaded, where sliced, tiled
 * and fitted corners end up, which material is chosen, and what a missing sprite does. Open builds
 * a panel with one image, gives it a sprite and runs a frame; Vertices reads what was drawn for
 * it. After a further change to the image, a frame has to run before its vertices are read again.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/test_assets.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/test_stage.h"
#include "core/ui/ui_tools.h"
#include <gtest/gtest.h>
#include <unistd.h>

namespace {
using namespace GameUI;

struct Images : testing::Test, TestStage {
    UIImage& Open(const std::string& settings, const Ref<Sprite>& sprite) {
        Show("UIPanel P\n UIImage A " + settings);
        auto& image = Find<UIImage>("A");
        image.SetSprite(sprite);
        Frames();
        return image;
    }

    const std::vector<Vertex>& Vertices() {
        // Kept in the fixture because the result refers to a mesh of these draw calls; the next
        // call replaces them.
        drawn = DrawnBy("A");
        static const std::vector<Vertex> none;
        return drawn.empty() ? none : drawn[0].mesh->vertices;
    }

    std::vector<DrawCall> drawn;
};

TEST_F(Images, ReleaseSpritesLoadedByPath) {
    TestFiles files;
    for (const char* name : {"a.png", "b.png", "c.png", "d.png"}) {
        const auto png = EncodePng({30, 20, std::vector<std::uint8_t>(30 * 20 * 4)});
        files.Write(name, {png.begin(), png.end()});
    }
    const auto loaded = [] {   // pictures that haven't been given back
        Singleton<CoreRes>::Instance().Release();
        return ResourcesMgr::Instance().Assets().Entities().size();
    };
    auto& image = Open("", nullptr);
    EXPECT_TRUE(Vertices().empty());
    image.SetSprite("a");
    image.SetSprite("a");
    EXPECT_EQ(loaded(), 1u);
    image.SetSprite(make<Sprite>(Texture::White()));   // not loaded by its path
    // The image gave back the sprite from the path when the new one took its place.
    EXPECT_EQ(loaded(), 0u);
    image.SetSprite("a", true);
    EXPECT_EQ(image.rectTransform().Size(), Vector2(30, 20));

    int calls = 0;
    const TestListener onLoaded = [&] { ++calls; };
    const Ref<Sprite> a = image.sprite();
    image.SetSpriteAsync("b", false, onLoaded);
    image.SetSpriteAsync("b", false, onLoaded);   // it is already being loaded
    image.SetSpriteAsync("c", false, onLoaded);
    // The old sprite stays until a new one has arrived.
    EXPECT_EQ(image.sprite(), a);
    // At most 1000 rounds of a millisecond or more, so a load that never ends fails the test
    // instead of hanging it.
    for (int i = 0; i < 1000 && calls == 0; ++i) {
        usleep(1000);
        Frames();
    }
    // Of the three requests, only the last one reports back.
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(image.sprite()->texture->name, "c");
    // Only c counts, although the variable a still refers to the first sprite: what matters is
    // that the image has given it back.
    EXPECT_EQ(loaded(), 1u);
    image.SetSpriteAsync("d");
    // A stopped load can be asked for again. Clearing the sprite, however, doesn't stop the load
    // under way: d still arrives.
    image.StopAsyncLoad();
    image.SetSpriteAsync("d");
    image.SetSprite(nullptr);   // while it is being loaded
    for (int i = 0; i < 1000 && !image.sprite(); ++i) {
        usleep(1000);
        Frames();
    }
    EXPECT_EQ(image.sprite()->texture->name, "d");
    image.SetSpriteAsync("a");
    // Disposed during a load, the image leaves nothing loaded and nothing loading.
    image.Dispose();
    EXPECT_EQ(loaded(), 0u);
    EXPECT_TRUE(ResourcesMgr::Instance().Assets().Loading().empty());
}

TEST_F(Images, AreStretchedSlicedOrTiled) {
    const auto texture = make<Texture>(100, 100);
    const auto bordered = make<Sprite>(texture, Rect{0, 0, 100, 100}, Vector4{20, 10, 20, 10});
    const auto plain = make<Sprite>(texture, Rect{0, 0, 40, 20});

    auto& image = Open("size=200,100 type=Sliced", bordered);
    EXPECT_EQ(Vertices().size(), 9u * 4);
    image.SetFillCenter(false);
    Frames();
    EXPECT_EQ(Vertices().size(), 8u * 4);
    image.rectTransform().SetSizeDelta({30, 100});   // narrower than its borders, which then meet
    Frames();
    // The borders of 20 and 20 shrink to 15 each on a width that runs from -15 to 15. Vertex 2 is
    // the upper right corner of the first piece, where they meet.
    EXPECT_EQ(Vertices()[2].position.x, 0);
    image.SetSprite(plain);   // without borders
    Frames();
    // One quad, even with the center turned off, because a sprite without borders is drawn as a
    // simple one.
    EXPECT_EQ(Vertices().size(), 4u);

    image.SetFillCenter(true);
    image.SetType(UIImageType::Tiled);
    image.rectTransform().SetSizeDelta({100, 20});   // two tiles and a half
    Frames();
    ASSERT_EQ(Vertices().size(), 3u * 4);
    // A tile is 40 wide, so the third piece runs from 30 to 50 and shows half of it. The sprite
    // covers 0 to 0.4 of the texture's width, and half of that is 0.2.
    EXPECT_EQ(Vertices()[11].position, Vector3(50, -10, 0));
    EXPECT_FLOAT_EQ(Vertices()[11].uv0.x, 0.2f);

    image.SetType(UIImageType::Simple);
    image.SetPreserveAspect(true);
    image.rectTransform().SetSizeDelta({100, 100});
    image.rectTransform().SetPivot({0.5f, 0});   // aligned to the lower edge
    Frames();
    // The sprite of 40 by 20 grows to 100 by 50, and the pivot at the bottom makes it run from 0
    // up to 50.
    EXPECT_EQ(Vertices()[0].position, Vector3(-50, 0, 0));
    EXPECT_EQ(Vertices()[2].position, Vector3(50, 50, 0));
}

TEST_F(Images, ChooseTheGrayMaterialForTheirTexture) {
    const auto split = make<Sprite>(make<Texture>(4, 4));
    split->alpha = make<Texture>(4, 4);
    auto& image = Open("", split);
    EXPECT_EQ(DrawnBy("A")[0].material, Material::DefaultUISplitAlpha());
    EXPECT_EQ(DrawnBy("A")[0].alpha, split->alpha);
    image.SetMaterial(UITools::Gray());
    Frames();
    EXPECT_EQ(DrawnBy("A")[0].material, UITools::Gray_AlphaSplit());
    // This sprite has no alpha texture, so the image returns to the plain gray material.
    image.SetOverrideSprite(make<Sprite>(make<Texture>(4, 4)));
    Frames();
    EXPECT_EQ(DrawnBy("A")[0].material, UITools::Gray());
}

TEST_F(Images, RawImagesShowPartOfATexture) {
    Show("UIPanel P\n UIRawImage A uvRect=0.5,0,0.5,1");
    auto& image = Find<UIRawImage>("A");
    EXPECT_TRUE(Vertices().empty());
    image.SetTexture(make<Texture>(64, 32));
    image.SetNativeSize();
    Frames();
    // Half of the 64 pixels are shown across, and all 32 upwards.
    EXPECT_EQ(image.rectTransform().Size(), Vector2(32, 32));
    EXPECT_EQ(Vertices().at(0).uv0, Vector2(0.5f, 0));
    EXPECT_EQ(Vertices()[2].uv0, Vector2(1, 1));
}

TEST_F(Images, AMissingSpriteIsLoggedOnce) {
    const LogCapture log;
    Show("UIPanel P\n UIImage A sprite=ui/nowhere\n UIImage B sprite=ui/panel");
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"test.layout:2: missing sprite ui/nowhere"});
    // A draws nothing without its sprite; the one call is B's.
    EXPECT_EQ(device.calls.size(), 1u);
}
}   // namespace
