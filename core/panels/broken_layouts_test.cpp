/*
 * Shows a layout with seven mistakes for a panel class that expects certain controls, then taps
 * the one button that is bound properly. The test passes if the tap still reaches its handler and
 * the log holds one line for each mistake, in the expected order.
 */
#include "base/log.h"
#include "core/assets/test_assets.h"
#include "core/panels/panel.h"
#include "core/ui/test_stage.h"
#include "engine/render/texture.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct MailPanel : UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIButton> replyButton{this, "ReplyButton", click<&MailPanel::OnReply>};
    Ctl<UIButton> readButton{this, "ReadButton", click<&MailPanel::OnRead>};
    int replies = 0, reads = 0;
    void OnReply() { ++replies; }
    // The layout has no TitleText, so the tap also exercises a call on a control that was never
    // bound.
    void OnRead() { titleText->SetText("You have read " + std::to_string(++reads)); }
};

// The author of a layout finds each mistake in a line of the log; players have a screen that works.
TEST(BrokenLayouts, LogOneLinePerMistake) {
    TestFiles files;
    const auto png = EncodePng({1, 1, {255, 255, 255, 255}});
    files.Write("ui/button.png", {png.begin(), png.end()});
    // This file exists but holds no picture, whereas ui/lost isn't written at all; the two give
    // different messages.
    files.Write("ui/torn.png", "no picture");
    files.Open();
    TestStage stage;
    const LogCapture log;
    const auto mail = make<MailPanel>();
    stage.Show(R"(
UIPanel Mail
    UIImage Stamp sprite=ui/torn
    UIImage Seal sprite=ui/lost
    UIText HintText text="<color=#ff0000>Read me"
    UIText ReplyButton at=0,200
    UIButton ReadButton at=0,-100 colour=red
    UIBotton DeleteButton
)",
               mail);
    stage.Tap("ReadButton");
    EXPECT_EQ(mail->reads, 1);
    EXPECT_EQ(log.Lines(), (std::vector<std::string>{
                               "test.layout:7: UIButton has no setting 'colour'",
                               "test.layout:8: unknown component 'UIBotton'",
                               "Can't read ui/torn from ui/torn: not a supported picture",
                               "test.layout:4: missing sprite ui/lost",
                               "/Mail/HintText: <color=#ff0000> has no matching tag or an invalid value",
                               "Mail has no GameUI.UIText TitleText",
                               "Mail: ReplyButton is a GameUI.UIText, not a GameUI.UIButton",
                           }));
}
}   // namespace
