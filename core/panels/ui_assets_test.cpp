/*
 * Tests three things that show or hold assets: sets that give out assets by index, sprites with
 * their transparency in a second texture, and the developers' list of loaded assets. The tests
 * build small layouts on a TestStage or write their own files, and capture the log where a missing
 * asset must be reported.
 */
#include "base/log.h"
#include "core/assets/common_assets.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/test_assets.h"
#include "core/assets/ui_asset_set.h"
#include "core/panels/res_gui_mgr.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/test_stage.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;
using testing::Contains;
using testing::HasSubstr;

TEST(AssetSets, ReturnAssetsByIndex) {
    TestStage stage;
    stage.Show("UIPanel P\n UIImage A\n  + UISpriteSet assets=ui/close,ui/emblem");
    auto& image = stage.Find<UIImage>("A");
    const auto& set = stage.Find<UISpriteSet>("A");
    // Indices start at 0, so 1 is the second asset, ui/emblem.
    image.SetUISpriteSetIndex(set, 1);
    EXPECT_EQ(image.sprite()->texture->name, "emblem");
    LogCapture log;
    // One past the end: the image must lose its old sprite instead of keeping it, and the log must
    // say so.
    image.SetUISpriteSetIndex(set, 2);
    EXPECT_FALSE(image.sprite());
    EXPECT_THAT(log.Lines(), Contains(HasSubstr("asset 2 of 2")));

    // The set is indented like B and C, so it belongs to Q itself. Its order is that of its own
    // list, so index 1 is B although B comes first in the layout.
    stage.Show("UIPanel Q\n UIImage B\n UIText C\n + UIObjectSet assets=C,B");
    EXPECT_EQ(stage.Find<UIObjectSet>("Q").Get(1), &stage.Object("B"));
}

TEST(AlphaAtlases, StoreTransparencySeparately) {
    TestStage stage;
    TestFiles files;
    // One picture serves for all the files, as the test compares names and not pixels.
    const auto png = EncodePng({1, 1, {9, 9, 9, 255}});
    const std::string picture(png.begin(), png.end());
    for (const char* file : {"ui/heads.png", "ui/whole.png", "Image/AlphaAtlas/heads_alpha.png"})
        files.Write(file, picture);
    // "heads" is listed and has an alpha file, "lost" is listed without one, and "whole" isn't
    // listed.
    files.Write("configs/AlphaAtlas/Manifest.json", R"({"atlasName": ["heads", "lost"]})");
    auto& mgr = ResourcesMgr::Instance();
    EXPECT_EQ(mgr.GetRes<Sprite>("ui/heads")->alpha->name, "heads_alpha");
    EXPECT_FALSE(mgr.GetRes<Sprite>("ui/whole")->alpha);
    auto& atlases = AlphaAtlasTextureMgr::Instance();
    EXPECT_TRUE(atlases.GetAlphaTexture(mgr.GetRes<Sprite>("ui/heads")));
    LogCapture log;
    // Both lookups run, because the first one gives nothing. The last log line is still about
    // "lost", so an unlisted name isn't reported after it.
    EXPECT_FALSE(atlases.GetAlphaTexture("lost") || atlases.GetAlphaTexture("other"));
    EXPECT_EQ(log.Lines().back(),
              "The alpha texture is missing: Assets/EditorResources/Image/AlphaAtlas/lost_alpha.png");
}

TEST(ResGUIMgr, ShowsWhatIsLoaded) {
    TestStage stage;
    // Kept in a variable so that the asset stays in use while the panel lists it.
    const auto emblem = ResourcesMgr::Instance().GetRes<Sprite>("Assets/EditorResources/ui/emblem.png");
    ResGUIMgr::Open(true);
    // The panel writes its text in its update, so frames must pass after each change before the
    // text is read.
    stage.Frames(2);
    const auto text = [&] { return stage.Find<UIText>("ListText").text(); };
    EXPECT_THAT(text(), HasSubstr("Path:Assets/EditorResources/ui/emblem.png   AssetType:AssetBundle   "
                                  "ReferenceCount:1"));
    stage.Find<UIInputField>("FilterInput").SetText("emblem");
    stage.Frames(2);
    EXPECT_THAT(text(), HasSubstr("searchCount:1"));
    // The filter still says "emblem" here, but the totals line appears whether or not a bundle
    // matches.
    stage.Tap("AssetBundleButton");
    stage.Frames(2);
    EXPECT_THAT(text(), HasSubstr("AssetBundle Count:"));
    // The size includes the totals line: "Emblem" matches nothing because of its capital and gives
    // 1, "emblem" gives 2.
    EXPECT_EQ(ResGUIMgr::Lines(ResGUIMgr::GUIType::Asset, "Emblem").size(), 1u);
    EXPECT_EQ(ResGUIMgr::Lines(ResGUIMgr::GUIType::Asset, "emblem").size(), 2u);
    ResGUIMgr::Open(false);
    EXPECT_EQ(stage.engine.Root().Find("ResGUI"), nullptr);
}
}   // namespace
