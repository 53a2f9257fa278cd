/*
 * Tests the packing of pictures from the rectangle tree up to the resource manager, and the cache
 * of images that come from the platform. The atlas test follows one atlas from creation to
 * deletion and checks positions, pixels, messages and the return of loaded files. The last test
 * replaces the platform's image functions with lambdas.
 */
#include "base/log.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/sprite_atlas.h"
#include "core/assets/test_assets.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;
using testing::HasSubstr;

// Makes an opaque picture of one colour. Green, blue and alpha are 255, so a test can tell
// pictures apart by red alone.
std::string Png(int width, int height, std::uint8_t red) {
    Image image{width, height, std::vector<std::uint8_t>(std::size_t(width) * height * 4, 255)};
    for (std::size_t i = 0; i < image.rgba.size(); i += 4) image.rgba[i] = red;
    const auto png = EncodePng(image);
    return {png.begin(), png.end()};
}

TEST(SpriteAtlas, PacksImagesWithPadding) {
    struct {
        int width, height;
        // The padding adds 4 to each side: 508 fills a 512 node exactly, and 509 would need 513.
        AtlasNode::Error error;
    } const cases[] = {{508, 508, AtlasNode::Error::None}, {509, 509, AtlasNode::Error::NoRoom}};
    for (const auto& c : cases) {
        AtlasNode root(0, 0, 512, 512);
        AtlasNode::Error error;
        EXPECT_EQ(root.Insert(c.width, c.height, error) != nullptr, c.error == AtlasNode::Error::None);
        EXPECT_EQ(error, c.error);
    }
    AtlasNode root(0, 0, 512, 512);
    AtlasNode::Error error;
    const AtlasNode* const first = root.Insert(100, 100, error);
    const AtlasNode* const second = root.Insert(100, 100, error);
    const AtlasNode* const third = root.Insert(480, 100, error);
    ASSERT_TRUE(first && second && third);
    EXPECT_EQ(std::pair(first->x, first->y), std::pair(0, 0));
    // The second image goes beside the first in the 104 high row. The third needs a width of 484,
    // more than the 408 left there, so it starts a new row at y 104.
    EXPECT_EQ(std::pair(second->x, second->y), std::pair(104, 0));
    EXPECT_EQ(std::pair(third->x, third->y), std::pair(0, 104));
}

TEST(SpriteAtlas, PackedSpritesReplaceTheirFiles) {
    TestAssets assets;
    assets.Write("a.png", Png(60, 60, 10));
    assets.Write("b.png", Png(30, 20, 20));
    assets.Write("wide.png", Png(600, 100, 0));
    assets.Write("large.png", Png(600, 600, 0));
    auto& mgr = ResourcesMgr::Instance();
    EXPECT_TRUE(mgr.CreateSpriteAtlas("Heads", 128, 128, 0.5f));
    // A name in use is refused and the first atlas keeps its scale of 0.5, as the sizes below
    // show.
    EXPECT_FALSE(mgr.CreateSpriteAtlas("Heads", 128, 128, 1));
    SpriteAtlasPacker& atlas = *mgr.GetSpriteAtlas("Heads");
    const auto sprite = make<Sprite>(make<Texture>(4, 4));
    LogCapture log;
    // "a.png" comes twice but is packed once. "wide.png" passes the size limit because only its
    // width exceeds 512; halved, it is still 300 wide and doesn't fit into 128.
    for (const char* path : {"b.png", "a.png", "a.png", "wide.png", "large.png", "none.png"})
        atlas.AddPackedSprite(path);
    atlas.AddPackedSprite(sprite);
    mgr.ApplyAllSpriteAtlas();
    // The message about "wide" is last because it comes from applying, the others from adding. Its
    // 3 is AtlasNode::Error::NoRoom.
    EXPECT_THAT(log.Lines(),
                ElementsAre(HasSubstr("Picture large is too large for the atlas: 600x600"),
                            "Picture none.png for the atlas is missing", "Can't add wide to the atlas: 3"));
    // Every file the atlas loaded has been given back, including the refused ones.
    EXPECT_TRUE(mgr.Assets().Entities().empty());

    // The manager finds the packed sprite before the file, and the capital letter doesn't matter.
    const auto a = mgr.GetRes<Sprite>("A.png"), b = mgr.GetRes<Sprite>("b.png");
    EXPECT_EQ(a->texture, atlas.GetAtlasTexture());
    EXPECT_EQ(a->area, (Rect{2, 96, 30, 30}));   // the widest picture is placed first, at the top
    // Its node starts at x 34, after the 30 + 4 of the first picture, so left is 36 and bottom is
    // 128 - 10 - 2 = 116.
    EXPECT_EQ(b->area, (Rect{36, 116, 15, 10}));
    const auto red = [&](int x, int y) { return a->texture->Pixels()[std::size_t(y * 128 + x) * 4]; };
    // Two opposite corners of the first picture, the top left of the second, and a padding pixel
    // that stayed empty.
    EXPECT_THAT((std::vector{red(2, 96), red(31, 125), red(36, 125), red(33, 110)}),
                ElementsAre(10, 10, 20, 0));
    EXPECT_TRUE(atlas.GetSprite(SpriteAtlasPacker::KeyOf(*sprite)));
    EXPECT_FALSE(mgr.RecycleRes(a));

    mgr.SaveAllSpriteAtlas();
    EXPECT_TRUE(IFS_ExistFile(assets / "cache/Heads.png"));
    mgr.DeleteAllSpriteAtlas();
    // Without the atlas the same path gives a sprite with a texture of its own.
    EXPECT_NE(mgr.GetRes<Sprite>("a.png")->texture, a->texture);
}

TEST(NativeImages, AreScaledDownAndCachedUntilReleased) {
    TestAssets assets;
    NativeImageMgr& images = ResourcesMgr::Instance().NativeImages();
    // Without the platform's functions there is no image.
    EXPECT_FALSE(images.GetNativeTexture("photo"));
    Vector2 size{2048, 1536};
    // Captures `size` by reference, so the later assignment changes the reported size.
    images.GetImageSize = [&](const std::string&) { return size; };
    images.GetThumbImageDatas = [](const std::string& path, int width, int height) {
        std::vector<std::uint8_t> pixels(std::size_t(width) * height * 4);
        pixels[0] = 9;
        // One byte too few must make the load fail.
        if (path == "damaged") pixels.pop_back();
        return pixels;
    };
    const auto photo = images.GetNativeTexture("photo");
    EXPECT_EQ(Vector2(float(photo->Width()), float(photo->Height())), Vector2(1024, 768));
    // The platform sends the top row first; the texture has it last.
    EXPECT_EQ(photo->Pixels()[767u * 1024 * 4], 9);
    EXPECT_EQ(images.GetNativeTexture("photo"), photo);
    EXPECT_FALSE(images.GetNativeTexture("damaged"));
    size = {500, 100};
    const auto thumb = images.GetNativeThumbTexture("photo", 200, 200);
    // Only the width is over its limit; the height of 100 stays.
    EXPECT_EQ(Vector2(float(thumb->Width()), float(thumb->Height())), Vector2(200, 100));
    // A thumbnail already cached is returned whatever size is asked for.
    EXPECT_EQ(images.GetNativeThumbTexture("photo", 50, 50), thumb);
    EXPECT_TRUE(images.RecycleNativeTexture(photo) && images.RecycleNativeTexture(thumb));
    EXPECT_FALSE(images.RecycleNativeTexture(photo) || images.RecycleNativeTexture(nullptr));
    EXPECT_NE(images.GetNativeTexture("photo"), photo);
}
}   // namespace
