/*
 * Checks the screen measurements of UIControl on a wide display, and the blur of UICamera by
 * counting its draw calls frame by frame.
 */
#include "core/ui/graphics/ui_image.h"
#include "core/ui/test_stage.h"
#include "core/ui/ui_camera.h"
#include "core/ui/ui_control.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

TEST(UIControl, MeasuresTheScreen) {
    TestStage stage({1560, 720});
    UIControl& control = UIControl::Instance();
    EXPECT_FLOAT_EQ(control.ScreenRatio(), 1560 / 720.f);
    EXPECT_FLOAT_EQ(control.ResolutionRate(), 1560 / 1280.f);
    EXPECT_FLOAT_EQ(control.EffectScale() * control.DefaultScale(), 1);
    control.ApplySafeArea({78, 0, 1404, 720});   // a notch on the left
    // The width is scaled by 1560 / 1280 = 1.21875, so 78 becomes 64 and 1404 becomes 1152. The
    // height of 720 stays as it is.
    EXPECT_EQ(control.SafeArea, (Rect{64, 0, 1152, 720}));
}

TEST(UICamera, BlursABackdropStepByStep) {
    struct Device : RecordingDevice {
        int halves = 0;   // halves of passes: along y, then along x
        std::vector<Color> tints;

        void Draw(const DrawCall& call) override {
            ++halves;
            tints.push_back(call.material->Get<Color>("_TintColor"));
        }
    } device;
    Engine engine;
    const auto renderer = make<Renderer>(device);
    UIRoot::Instance();
    GameLogic::UICamera& camera = *GameLogic::UICamera::Instance();
    // The wanted number of passes and the number done: 0 is raised to 1, and 20 is cut to 10.
    const std::tuple<int, int> cases[] = {{0, 1}, {4, 4}, {20, 10}};
    for (const auto& [wanted, passes] : cases) {
        device.halves = 0;
        device.tints.clear();
        const auto blurred = camera.GetBlurredTexture(Texture::White(), 0.1f, wanted, 2, 0.5f);
        // The first pass is drawn within the call, the others in later frames.
        EXPECT_EQ(device.halves, 2);
        EXPECT_EQ(device.tints[0], (Color{0.5f, 0.5f, 0.5f, 1}));
        // More frames than the longest case needs, so extra passes would be noticed.
        for (int i = 0; i < 15; ++i) engine.Frame(0.1f);
        EXPECT_EQ(device.halves, passes * 2) << wanted;
        // Only the first pass darkens; otherwise each further one would darken the picture again.
        EXPECT_EQ(device.tints.back(), passes > 1 ? Color() : device.tints[0]);
        EXPECT_EQ(blurred->Width(), 512);
    }
    camera.ReleaseTexture();
    // Releasing twice in a row has to work as well.
    camera.ReleaseTexture();
    ResetSingletons();
}
}   // namespace
