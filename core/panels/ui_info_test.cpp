/*
 * Tests how the path of a template is chosen: by the aspect ratio of the screen, and by the theme
 * that is active at a given time. The first test applies a theme by hand, the second lets
 * ThemeManager choose one from files under a faked clock. Both work on singletons, so they take
 * back their theme or unload it.
 */
#include "base/system_time.h"
#include "core/assets/test_assets.h"
#include "core/panels/theme_manager.h"
#include "core/panels/ui_info.h"
#include "core/ui/ui_control.h"
#include "engine/render/renderer.h"
#include <gtest/gtest.h>

namespace {
TEST(UIManifest, HasTemplatesForEachAspectRatio) {
    TestAssets assets;
    assets.Write("configs/UI/uimanifest.json", R"({"uiManifest": [
        {"uiName": "Mail", "asset16r9": "mail", "asset17r9": "mail_wide", "asset4r3": "mail_narrow"},
        {"uiName": "Shop", "asset16r9": "shop"}]})");
    RecordingDevice device({1280, 720});
    const Ref<Renderer> renderer = make<Renderer>(device);
    auto& manifest = UIManifestMgr::Instance();
    // The rows lie around the two limits. 1.7787777 is the upper limit itself and still counts as
    // normal, 1.34 is just above the lower one, and 4/3 is below it.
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
        // Shop has one template, which must serve for each ratio.
        EXPECT_EQ(manifest.GetPanelPath("Shop"), "shop") << ratio;
    }
    GameTheme theme;
    // The key is the path from the table, "shop", and not the template's name, "Shop".
    theme.UI.Manifest["shop"] = "shop_in_spring";
    manifest.ApplyTheme(&theme);
    EXPECT_EQ(manifest.GetPanelPath("Shop"), "shop_in_spring");
    // The ratio is still 4/3 from the last row, and the theme has no entry for this path.
    EXPECT_EQ(manifest.GetPanelPath("Mail"), "mail_narrow");
    manifest.ApplyTheme(nullptr);
    EXPECT_EQ(manifest.GetPanelPath("Shop"), "shop");
}

TEST(Themes, TheFirstActiveThemeIsUsed) {
    TestAssets assets;
    // Spring comes first and wins while it is valid. Lost has no file and must not stop the others
    // from loading.
    assets.Write("XML/ThemeConfig.txt", R"({"themes": ["Spring", "Lost", "Plain"]})");
    // The two dates are written differently on purpose, to cover slashes, a missing time and
    // points in the time.
    assets.Write("configs/Themes/Spring.json", R"({"name": "Spring", "timeLimitBegin": "2027/2/5",
        "timeLimitEnd": "2027-02-07 12.30.00", "uiBasePath": "ui/", "uiThemPath": "spring/",
        "uiManifest": ["spring/shop"]})");
    // Without an end the begin is ignored, so Plain is valid even years before 2030.
    assets.Write("configs/Themes/Plain.json", R"({"name": "Plain", "timeLimitBegin": "2030-01-01"})");
    assets.Write("configs/UI/uimanifest.json",
                 R"({"uiManifest": [{"uiName": "Shop", "asset16r9": "ui/shop"}]})");
    assets.Open();
    ThemeManager& themes = ThemeManager::Instance();
    // The second before the limit, its first and last seconds, and the second after: both ends
    // belong to the period.
    const struct {
        DateTime now;
        const char *theme, *shop;
    } days[] = {{{2027, 2, 4, 23, 59, 59}, "Plain", "ui/shop"},
                {{2027, 2, 5}, "Spring", "spring/shop"},
                {{2027, 2, 7, 12, 30}, "Spring", "spring/shop"},
                {{2027, 2, 7, 12, 30, 1}, "Plain", "ui/shop"}};
    for (const auto& [now, theme, shop] : days) {
        // The clock must be set before Load, which chooses the theme once. That is why each row
        // loads and unloads again.
        const FakeTime time(now.Stamp() * 1000);
        themes.Load();
        EXPECT_TRUE(themes.IsTheme(theme)) << now.ToString("yyyy-MM-dd HH:mm:ss");
        EXPECT_EQ(UIManifestMgr::Instance().GetPanelPath("Shop"), shop);
        themes.Unload();
        EXPECT_FALSE(themes.IsTheme(theme));
    }
}
}   // namespace
