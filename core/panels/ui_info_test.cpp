#include "core/assets/test_assets.h"
#include "core/panels/game_theme.h"
#include "core/panels/ui_info.h"
#include "core/ui/ui_control.h"
#include "engine/render/renderer.h"
#include <gtest/gtest.h>

namespace {
TEST(UIManifest, HasATemplateForEachShapeOfScreen) {
    TestAssets assets;
    assets.Write("configs/UI/uimanifest.json", R"({"uiManifest": [
        {"uiName": "Mail", "asset16r9": "mail", "asset17r9": "mail_wide", "asset4r3": "mail_narrow"},
        {"uiName": "Shop", "asset16r9": "shop"}]})");
    RecordingDevice device({1280, 720});
    const Ref<Renderer> renderer = make<Renderer>(device);
    auto& manifest = UIManifestMgr::Instance();
    const struct {
        float ratio;
        const char* mail;
    } screens[] = {{2, "mail_wide"},
                   {1.7787777f, "mail"},
                   {16 / 9.f, "mail"},
                   {1.34f, "mail"},
                   {4 / 3.f, "mail_narrow"}};
    for (const auto& [ratio, mail] : screens) {
        UIControl::Instance().SetScreenRatio(ratio);
        EXPECT_EQ(manifest.GetPanelPath("Mail"), mail) << ratio;
        EXPECT_EQ(manifest.GetPanelPath("Shop"), "shop") << ratio;
    }
    GameTheme theme;
    theme.UI.Manifest["shop"] = "shop_in_spring";
    manifest.ApplyTheme(&theme);
    EXPECT_EQ(manifest.GetPanelPath("Shop"), "shop_in_spring");
    EXPECT_EQ(manifest.GetPanelPath("Mail"), "mail_narrow");
    manifest.ApplyTheme(nullptr);
    EXPECT_EQ(manifest.GetPanelPath("Shop"), "shop");
}
}   // namespace
