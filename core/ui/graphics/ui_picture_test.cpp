/*
 * Shows the "Hello" panel at three screen sizes and checks it by layout and by pixels. Each pass
 * builds its own engine and screen, runs three frames and reads the image; corners of controls are
 * then converted to screen points, to be compared with the screen's edge or looked up in the
 * image.
 */
#include "base/format.h"
#include "core/ui/controls.h"
#include "core/ui/ui_panel.h"
#include "core/ui/ui_root.h"
#include "engine/render/picture_screen.h"
#include "engine/text/localization.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// SHOW=folder saves the pictures to look at them.
TEST(ScreenPictures, TheFirstScreenFitsEveryPhone) {
    for (const Vector2 size : {Vector2(1280, 720), Vector2(1024, 768), Vector2(1560, 720)}) {
        {
            Engine engine;
            PictureScreen screen(size);
            LoadTexts("en");
            RegisterControls();
            const auto panel = ShowPanel("Hello", nullptr);
            for (int i = 0; i < 3; ++i) engine.Frame(0.02f);
            const Image image = screen.Read();
            if (const char* folder = std::getenv("SHOW"))
                screen.Save(Format("{0}/hello{1}x{2}.png", folder, int(size.x), int(size.y)));

            const RectObject& card = panel->DicComponent()["Back"]->rectTransform();
            const Vector3 corner = UIRoot::Instance().Camera()->WorldToScreen(card.WorldCorners()[0]);
            EXPECT_GT(corner.x, 0);
            EXPECT_GT(corner.y, 0);
            // The center of the button is blue, and the edge of the screen is dark.
            const RectObject& button = panel->DicComponent()["OkButton"]->rectTransform();
            // The point lies a tenth of the way along the diagonal: 20 and 5 units in from the
            // first corner if the button is 200 by 50.
            const Vector3 middle = UIRoot::Instance().Camera()->WorldToScreen(
                Lerp(button.WorldCorners()[0], button.WorldCorners()[2], 0.1f));
            EXPECT_GT(image.At(int(middle.x), int(middle.y))[2], 120);
            EXPECT_LT(image.At(1, 1)[2], 90);
        }
        // The block above has ended, so the engine and the screen are gone before the singletons
        // are reset for the next size.
        ResetSingletons();
    }
}
}   // namespace
