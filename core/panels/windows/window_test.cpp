#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "core/panels/windows/window_confirm_panel.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Windows : testing::Test, PanelStage {
    std::string Text(std::string_view name) { return Find<UIText>(name).text(); }
    bool Open() { return panels.IsShow("WindowConfirmPanel"); }
};

TEST_F(Windows, OpenFromTheQueueAndCloseInTheirOwnClick) {
    std::string heard;
    Window::Alert("You are the champion", {.okCallback = [&](bool ok) { heard += ok ? "yes " : "no "; }});
    Frames(3);
    EXPECT_EQ(Text("ContentText"), "You are the champion");
    Tap("AlertButton");
    EXPECT_EQ(heard, "yes ");
    EXPECT_FALSE(Open());
}
}   // namespace

// Look at them: build/windows/*.png
TEST(WindowPictures, AreWholeOnEveryScreen) {
    for (const Vector2 size : {Vector2(1280, 720), Vector2(1024, 768), Vector2(1560, 720)})
        for (const std::string language : {"en", "zh"}) {
            PanelStage stage(size, language);
            PictureScreen screen(size);
            ShowPanel("Hello", nullptr);
            const std::string name =
                "build/windows/" + language + std::to_string(int(size.x)) + "x" + std::to_string(int(size.y));
            const auto save = [&](const char* what) {
                stage.Frames(10);
                EXPECT_TRUE(screen.Save(name + what + ".png"));
            };
            Window::Alert(
                language == "zh"
                    ? "你的队友邀请你加入房间，是否接受？房间号 10231，模式：5V5 匹配"
                    : "Your friend Ayla invites you to her room. It is number 10231, for five against five.",
                {.timeout = 9});
            save("_alert");
            Window::ConfirmClose("Notice.Friendly", {.title = "Notice.Friendly"});
            save("_confirm");
            Window::Hint("Update.NotWIFI");
            save("_hint");
            Window::SmallConfirm("Update.NotWIFI");
            save("_small");
        }
}
