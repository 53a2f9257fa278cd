/*
 * Checks the geometry that image tools and HUD meshes produce. The shapes are drawn on a real
 * stage and measured by area, bounds and colour, which leaves their triangulation free; the sliced
 * frames and the screen quads are checked at single vertices, and so depend on the order in which
 * cells and corners are written. In each rectangle the third vertex lies opposite the first.
 */
#include "core/ui/graphics/ui_base_mesh.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/graphics/ui_shape_meshes.h"
#include "core/ui/graphics/ui_slice_meshes.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Shapes : testing::Test, TestStage {
    // The mesh that a tool makes of a 100 x 60 image.
    const Mesh& Draw(const std::string& tool) {
        // The previous panel has to go first, or there would be two images named I.
        if (panel) panel->Owner().Destroy();
        panel = Show("UIPanel P\n UIImage I size=100,60 sprite=ui/white color=#ff0000\n  + " + tool);
        Frames(2);
        const auto drawn = DrawnBy("I");
        // A tool that yields no triangles may leave nothing to draw; an empty mesh then gives an
        // area of 0.
        mesh = drawn.empty() ? make<Mesh>() : drawn[0].mesh;
        return *mesh;
    }

    static float Area(const Mesh& mesh) {
        float area = 0;
        for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
            const auto at = [&](std::size_t k) { return mesh.vertices[mesh.indices[i + k]].position; };
            const Vector3 a = at(1) - at(0), b = at(2) - at(0);
            // Half the cross product of two sides. Its sign is dropped, so the winding doesn't
            // matter, but overlapping triangles would count twice.
            area += std::abs(a.x * b.y - a.y * b.x) / 2;
        }
        return area;
    }

    Ref<UIPanel> panel;
    Ref<Mesh> mesh;
};

TEST_F(Shapes, AreCutOutOfTheirImages) {
    // Expected areas: the triangle has half of 100 x 30, so 1500. Four segments of radius 30 make
    // a diamond of 2 x 30 x 30 = 1800. Cutting four corners of 10 x 10 / 2 from 6000 leaves 5800.
    // A radius of 99 is limited to 30, half the height, which leaves a middle of 40 x 60 = 2400
    // and two rounded ends.
    const struct {
        const char* tool;
        float area;
        Vector2 min, max;
    } shapes[] = {
        {"UIPolygonMesh points=\"-0.5,-0.5 -0.5,0.5 0.5,0.5 0.5,-0.5\"", 6000, {-50, -30}, {50, 30}},
        {"UIPolygonMesh points=\"-0.5,0 0,0.5 0.5,0\"", 1500, {-50, 0}, {50, 30}},
        {"UIPolygonMesh points=\"-0.5,0 0,0.5\"", 0, {}, {}},
        {"UIRegularPolygonMesh", 2813, {-30, -30}, {30, 30}},
        {"UIRegularPolygonMesh segments=4 pivot=0.5,0", 1800, {0, -30}, {60, 30}},
        {"UIRoundCornerMesh segments=1 radius=10", 5800, {-50, -30}, {50, 30}},
        {"UIRoundCornerMesh segments=20 radius=99", 2400 + 2824.5f, {-50, -30}, {50, 30}},
        {"UIOverturnMesh", 6000, {-50, -30}, {50, 30}},
    };
    for (const auto& s : shapes) {
        const Mesh& drawn = Draw(s.tool);
        EXPECT_NEAR(Area(drawn), s.area, 2) << s.tool;
        EXPECT_NEAR((drawn.Min().XY() - s.min).Length() + (drawn.Max().XY() - s.max).Length(), 0, 0.01f)
            << s.tool;
        for (const Vertex& vertex : drawn.vertices) EXPECT_EQ(vertex.color, Color32(255, 0, 0));
    }
    Draw("UIOverturnMesh");
    // Area and bounds equal those of the plain image, so only the texture coordinates can show
    // that it is upside down.
    EXPECT_GT(mesh->vertices[0].uv0.y, mesh->vertices[1].uv0.y);
}

TEST_F(Shapes, AreDrawnAfterScalingUpFromZero) {
    Show("UIPanel P\n UIImage I size=100,60 scale=0,0,1 sprite=ui/white");
    // Frames pass at scale zero, and afterwards only the scale changes; that alone must bring the
    // image back.
    Frames(2);
    Object("I").SetScale({1, 1, 1});
    Frames();
    EXPECT_EQ(DrawnBy("I").at(0).mesh->Max(), Vector3(50, 30, 0));
}

TEST_F(Shapes, KeepTheirBorders) {
    // Without a graphic, the picture's size counts as 100 x 100.
    VertexBuilder drawn;
    UISlice9Mesh frame;
    *static_cast<Rect*>(FindField(frame, "border").second) = {0.25f, 0.25f, 0.5f, 0.5f};
    frame.Draw(drawn, {0, 0, 200, 150}, {0, 0, 1, 1}, {});
    ASSERT_EQ(drawn.Count(), 36u);
    // Nine cells of four vertices make 36, and the middle cell is number 4. Its borders are 0.25 x
    // 100 = 25 wide, so it reaches from 25 to 200 - 25 = 175.
    const std::size_t middle = 16;
    EXPECT_EQ(drawn.vertices[middle].position, Vector3(25, 25, 0));
    EXPECT_EQ(drawn.vertices[middle + 2].position, Vector3(175, 125, 0));
    EXPECT_EQ(drawn.vertices[middle + 2].uv0, Vector2(0.75f, 0.75f));

    UISlice49Mesh cover;
    const auto set = [&](const char* name, const Rect& value) {
        *static_cast<Rect*>(FindField(cover, name).second) = value;
    };
    set("borderOuter", {0.1f, 0.1f, 0.8f, 0.8f});
    set("borderMiddle", {0.3f, 0.3f, 0.4f, 0.4f});
    set("borderInner", {0.4f, 0.4f, 0.2f, 0.2f});
    cover.SetInnerRect({100, 50, 80, 60});
    cover.Draw(drawn, {10, 0, 310, 200}, {0, 0, 1, 1}, {});
    // 49 cells of four vertices; the 36 from the previous drawing are gone.
    ASSERT_EQ(drawn.Count(), 196u);
    const std::size_t window = (3 * 7 + 3) * 4;
    // The inner rectangle starts at 10 + 100, 50. The ring between the middle and inner borders is
    // (0.4 - 0.3) x 100 = 10 wide, so the window begins at 120, 60 and keeps 60 x 40 of the 80 x
    // 60.
    EXPECT_NEAR(Distance(drawn.vertices[window].position, {120, 60, 0}), 0, 1e-3f);
    EXPECT_NEAR(Distance(drawn.vertices[window + 2].position, {180, 100, 0}), 0, 1e-3f);
    EXPECT_NEAR(Distance(drawn.vertices[window].uv0, {0.4f, 0.4f}), 0, 1e-5f);
}

TEST(UIBaseMesh, BuildsQuadsInScreenCoordinates) {
    TestStage stage;
    auto& camera = SceneObject::Create("Eye").Add<Camera>();
    // Half the height is 9 units, so 720 pixels are 18 units, or 40 pixels a unit, and the corners
    // lie at 16 and 9.
    camera.orthographicSize = 9;
    HudSpace::Follow(camera);
    const auto hud = make<UIColorMesh>(camera.Owner(), "Bars", Material::DefaultUI(), 3, 4);
    const auto at = [&](int i) { return hud->mesh()->vertices.at(i).position; };

    const int first = hud->BuildQuad_LT({0, 0, 1280, 720}, 100, 50, {10, 10, 20, 20}),
              second = hud->BuildQuad_Simple({640, 360, 10, 10}, {1, 0, 0, 1});
    EXPECT_EQ(second, 4);
    EXPECT_EQ(at(first), Vector3(-16, -9, 1));
    EXPECT_EQ(at(first + 2), Vector3(16, 9, 1));
    // The far corner of the part is 30, 30 in a texture of 100 x 50.
    EXPECT_EQ(hud->mesh()->vertices[2].uv0, Vector2(0.3f, 0.6f));
    EXPECT_EQ(hud->mesh()->vertices[5].color, Color32(255, 0, 0));
    hud->SetVertPosDelta(second, {40, 0}, 2);
    // The quad began at the centre of the screen, and 40 pixels are one unit.
    EXPECT_NEAR(Distance(at(second), {1, 0, 2}), 0, 1e-5f);

    const auto changes = hud->mesh()->ChangeCount();
    hud->EndDraw();
    hud->EndDraw();   // nothing new
    EXPECT_EQ(hud->mesh()->ChangeCount(), changes + 1);
    // Two rectangles use vertices 0 to 7. Clearing from 8 is ignored, while SetVertPos below
    // throws for it.
    hud->ClearVerts(8, 4);   // there is no such rectangle
    hud->ClearVerts(second, 4);
    EXPECT_EQ(at(second + 2), Vector3());
    EXPECT_NE(at(first), Vector3());
    EXPECT_THROW(hud->SetVertPos(8, Rect(), 1), std::out_of_range);

    const UIBaseMesh::Corners whole{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}};
    const auto plain = make<UIBaseMesh>(camera.Owner(), "Icons", Material::DefaultUI(), 3, 4);
    // The refused rectangle uses up no vertices: the next one still starts at 0.
    EXPECT_EQ(plain->BuildQuad_Alter({}, whole, {}), -1);
    EXPECT_EQ(plain->BuildQuad_Alter({}, whole), 0);
    plain->SetMainTex(Texture::White());
    EXPECT_FALSE(hud->MainTex());   // each mesh has its own
    hud->Reset();
    EXPECT_EQ(hud->BuildQuad_Simple({}), 0);
    hud->Dispose();
    EXPECT_EQ(camera.Owner().Find("Bars"), nullptr);
}
}   // namespace
