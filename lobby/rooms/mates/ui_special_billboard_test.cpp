/*
 * Checks on a small stage that icons and bands of a billboard follow the direction in which their
 * points face. Three points sit in front, at the side and at the back of a globe, with one link
 * from front to side. The test measures them at rest, turns the globe by half and measures again,
 * then hides the billboard.
 */
#include "core/ui/graphics/ui_image.h"
#include "core/ui/test_stage.h"
#include "engine/template.h"
#include "lobby/rooms/mates/ui_special_billboard.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

TEST(UISpecialBillboard, ShowsWhatFacesThePlayer) {
    RegisterComponents<UISpecialBillboard, ImageInfo>();
    TestStage stage;
    const Ref<UIPanel> panel = stage.Show(R"(
UIPanel P
    UISpecialBillboard Ball trans=Globe canvas=Heads UIscale=2
        Node Globe
        Object Heads
            + Canvas
            UIComponent Front
                + ImageInfo vert=0,0,-100 img=Face links=1
                UIImage Face sprite=ui/white
            UIComponent Side
                + ImageInfo vert=100,0,0 img=Cheek
                UIImage Cheek sprite=ui/white
            UIComponent Back
                + ImageInfo vert=0,0,100 bkg=Neck
                UIImage Neck sprite=ui/white)");
    // Dividing by the layout's UIscale of 2 gives back the bare facing value, next to the
    // picture's alpha.
    const auto measure = [&](const char* head, const char* picture) {
        return Vector2{stage.Object(head).Scale().x / 2, stage.Find<UIImage>(picture).color().a};
    };
    const auto expect = [](const Vector2& measured, float facing) {
        EXPECT_NEAR(measured.x, facing, 0.001f);
        EXPECT_NEAR(measured.y, 0.4f + 0.6f * facing, 0.001f);
    };
    stage.Frames(2);
    expect(measure("Front", "Face"), 1);
    // The side has cosine 0, and 0.174 / 1.174 = 0.148.
    expect(measure("Side", "Cheek"), 0.148f);
    // Neck is a background, not an icon, so this also covers the dimming of bkg.
    expect(measure("Back", "Neck"), 0);
    const auto& bands = stage.Find<MeshRenderer>("Bands");
    // One link makes one quad.
    ASSERT_EQ(bands.mesh->vertices.size(), 4u);
    EXPECT_EQ(bands.mesh->vertices[0].color.a, Color32(Color{1, 1, 1, 0.8f}).a);
    // Vertices 0 and 1 are the two edges of the band at its front end, 0.2 effect units to either
    // side of the point.
    EXPECT_NEAR(Distance(bands.mesh->vertices[0].position, bands.mesh->vertices[1].position), 20, 0.01f);
    const int order = panel->GetCanvas()->sortingOrder;
    EXPECT_EQ(bands.sortingOrder, order + 1);
    EXPECT_EQ(stage.Find<Canvas>("Heads").sortingOrder, order + 2);

    // Half a turn about y takes z from -100 to 100 and so swaps front and back.
    stage.Object("Globe").SetRotation(Quaternion::Euler({0, 180, 0}));
    stage.Frames(2);
    expect(measure("Front", "Face"), 0);
    expect(measure("Back", "Neck"), 1);
    stage.Find<UIComponent>("Ball").SetActive(false);
    EXPECT_FALSE(bands.ActiveAndEnabled());
}
}   // namespace
