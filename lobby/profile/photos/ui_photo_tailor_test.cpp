/*
 * Tests the cropping control with simulated fingers, and the helper that measures rectangles for
 * it. The fixture builds the control from a template and gives it a texture. Move and Lift post
 * finger events and run frames so that they take effect, then Place tells where the photo lies
 * relative to the frame.
 */
#include "core/ui/test_stage.h"
#include "engine/template.h"
#include "lobby/profile/photos/ui_photo_tailor.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// A photo of 400 x 300 in a control of 300 x 600 with a frame of 200 x 200.
struct Tailor : testing::Test, TestStage {
    Tailor() {
        RegisterComponents<UIPhotoTailor>();
        Show(R"(
UIPanel P
    UIPhotoTailor Tailor size=300,600 photoGraphic=Photo maskMesh=Cover clipArea=Frame
        UIRawImage Photo
        UIImage Cover anchor=fill sprite=ui/window
            + UISlice49Mesh
        Object Frame size=200,200)");
        Shown().SetTexture(make<Texture>(400, 300));
    }

    // The first call for a finger puts it down, and later ones move it until Lift.
    void Move(int finger, const Vector2& to) {
        device_.PostFinger(finger, true, to);
        Frames(2);
    }

    void Lift(int finger, const Vector2& at) {
        device_.PostFinger(finger, false, at);
        Frames(2);
    }

    Rect Place() {   // from the frame's lower left corner
        Rect place;
        ClipTextureHelper::CalculateRect(&dynamic_cast<RectObject&>(Object("Frame")),
                                         &dynamic_cast<RectObject&>(Object("Photo")), place,
                                         ECoordinateSystemType::UISystem);
        // Rounded, so that small floating point errors don't fail the exact comparisons.
        return {std::round(place.x), std::round(place.y), std::round(place.w), std::round(place.h)};
    }

    UIPhotoTailor& Shown() { return Find<UIPhotoTailor>("Tailor"); }
    Input& device_ = engine.Input();
};

TEST_F(Tailor, ThePhotoIsSeenWhileItIsCropped) {
    Frames(2);
    const auto drawn =
        std::ranges::find(device.calls, Find<UIRawImage>("Photo").texture(), &DrawCall::texture);
    ASSERT_NE(drawn, device.calls.end());
    // The photo is drawn in its full width of 800, not cut to the frame. One unit is left for
    // rounding.
    EXPECT_GE(drawn->mesh->Max().x - drawn->mesh->Min().x, 799);
}

TEST_F(Tailor, ThePhotoAlwaysFillsTheFrame) {
    // The photo is as high as the control, 600, and so 800 wide. Centred on the frame, it starts
    // at (200 - 800) / 2 = -300 and (200 - 600) / 2 = -200.
    EXPECT_EQ(Place(), Rect(-300, -200, 800, 600));
    const Vector2 middle = Middle("Tailor");
    Move(0, middle);
    Move(0, middle + Vector2(50, -30));
    EXPECT_EQ(Place(), Rect(-250, -230, 800, 600));
    Move(0, middle + Vector2(900, 0));   // no gap opens
    // The finger moved 850 to the right, which would put the left edge at 600. It is held at the
    // frame's edge, 0, while y follows the finger by 30 to -200.
    EXPECT_EQ(Place(), Rect(0, -200, 800, 600));
    Move(1, middle);   // two fingers move together: the photo shrinks until it just fills the frame
    // The gap closes from 900 to 30, far more than the photo can shrink, so it gets its least
    // size: 200 high and 200 * 4 / 3 = 267 wide.
    Move(0, middle + Vector2(30, 0));
    EXPECT_EQ(Place().h, 200);
    EXPECT_NEAR(Place().w, 267, 1);
    Lift(0, middle);
    Lift(1, middle);

    Shown().SetTexture(make<Texture>(300, 400));
    // A new texture starts afresh, centred again: 600 * 3 / 4 = 450 wide, from (200 - 450) / 2 =
    // -125.
    EXPECT_EQ(Place(), Rect(-125, -200, 450, 600));
    const Ref<Texture> cut = Shown().GetTailoredTexture();
    // The cut has the frame's size, not that of the texture's pixels below it.
    EXPECT_EQ(std::pair(cut->Width(), cut->Height()), std::pair(200, 200));
}

TEST(ClipTextureHelperTest, LocatesPhotosWithinTheirFrame) {
    TestStage stage;
    stage.Show(R"(
UIPanel P
    UIComponent Frame size=100,50 at=40,0
        UIRawImage Photo size=40,20 at=0,10
)");
    const auto& frame = stage.Find<UIComponent>("Frame").rectTransform();
    const auto& photo = stage.Find<UIComponent>("Photo").rectTransform();
    Rect place;
    ClipTextureHelper::CalculateRect(&frame, &photo, place, ECoordinateSystemType::UISystem);
    // Centred, the photo would be at 30, 15, and its offset raises it by 10.
    EXPECT_EQ(place, (Rect{30, 25, 40, 20}));
    ClipTextureHelper::CalculateRect(&frame, &photo, place, ECoordinateSystemType::GLSystem);
    // Here y counts from the top: 50 - 25 - 20 = 5.
    EXPECT_EQ(place, (Rect{30, 5, 40, 20}));
    ClipTextureHelper::CalculateRect(&frame, nullptr, place, ECoordinateSystemType::UISystem);
    // Without a photo the rectangle keeps its earlier values.
    EXPECT_EQ(place.y, 5);
}
}   // namespace
