/*
 * Checks how much UIFillMesh draws, where, and with how many rectangles. Fill sets up a mesh,
 * draws it once into a square of 8 by 8 and measures the result, so most checks need no scene. The
 * last test puts the tool on an image on a stage and looks at the mesh that is drawn there.
 */
#include "core/ui/graphics/ui_fill_mesh.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Fill {
    UIFillMesh mesh;
    VertexBuilder drawn;

    Fill(FillMethod method, int origin, float amount, bool clockwise = true) {
        mesh.SetFillMethod(method);
        mesh.SetFillOrigin(origin);
        mesh.SetFillAmount(amount);
        mesh.SetFillClockwise(clockwise);
        // The setters must come first, because Draw uses the values of that moment.
        mesh.Draw(drawn, {0, 0, 8, 8}, {0, 0, 1, 1}, {});
    }

    // The area of all triangles, as a fraction of the whole.
    float Area() const {
        // Half the cross product of two sides is the area of a triangle. A corner that was cut
        // away leaves a triangle with area 0, which adds nothing.
        float area = 0;
        for (std::size_t i = 0; i < drawn.indices.size(); i += 3) {
            const auto at = [&](std::size_t k) { return drawn.vertices[drawn.indices[i + k]].position; };
            const Vector3 a = at(1) - at(0), b = at(2) - at(0);
            area += std::abs(a.x * b.y - a.y * b.x) / 2;
        }
        return area / 64;
    }

    Vector2 Middle() const {
        Vector3 sum;
        for (const Vertex& vertex : drawn.vertices) sum = sum + vertex.position;
        // An average of the corners, which is the true middle for whole rectangles but not for cut
        // ones. An empty mesh gives (0, 0) instead of a division by zero.
        return sum.XY() / float(std::max<std::size_t>(drawn.Count(), 1));
    }
};

TEST(FillMesh, CoversItsFillAmount) {
    using enum FillMethod;
    // Amounts of 0.5 and, below, steps of an eighth put the hand at multiples of 45 degrees, where
    // the share of the angle equals the share of the area. The setter limits 1.7 to 1.
    for (const FillMethod method : {Horizontal, Vertical, Radial90, Radial180, Radial360})
        for (int origin = 0; origin < 4; ++origin)
            for (const bool clockwise : {true, false})
                for (const float amount : {0.f, 0.5f, 1.f, 1.7f})
                    EXPECT_NEAR(Fill(method, origin, amount, clockwise).Area(), std::min(amount, 1.f), 1e-5f)
                        << int(method) << origin << clockwise;
    for (int eighths = 0; eighths <= 8; ++eighths)
        EXPECT_NEAR(Fill(Radial360, 1, float(eighths) / 8).Area(), float(eighths) / 8, 1e-5f);
}

TEST(FillMesh, StartsAtItsOrigin) {
    using enum FillMethod;
    // These amounts give whole rectangles, so Middle is exact. Half of Radial360 from the bottom
    // is the two left quarters, with middles (2, 2) and (2, 6), together (2, 4).
    const struct {
        FillMethod method;
        int origin;
        float amount;
        Vector2 middle;
        std::size_t quads;
    } parts[] = {
        {Horizontal, 0, 0.25f, {1, 4}, 1}, {Horizontal, 1, 0.25f, {7, 4}, 1},
        {Vertical, 1, 0.25f, {4, 7}, 1},   {Radial180, 0, 0.5f, {2, 4}, 1},
        {Radial180, 1, 0.5f, {4, 6}, 1},   {Radial360, 0, 0.25f, {2, 2}, 1},
        {Radial360, 1, 0.25f, {6, 2}, 1},  {Radial360, 2, 0.25f, {6, 6}, 1},
        {Radial360, 0, 0.5f, {2, 4}, 2},
    };
    for (const auto& part : parts) {
        const Fill fill(part.method, part.origin, part.amount);
        EXPECT_NEAR((fill.Middle() - part.middle).Length(), 0, 1e-4f) << int(part.method) << part.origin;
        EXPECT_EQ(fill.drawn.Count(), part.quads * 4);
    }
    const Fill bar(Horizontal, 0, 0.25f);
    EXPECT_EQ(bar.mesh.SetFxImgPos(), Vector3(2, 0, 0));
    EXPECT_EQ(bar.drawn.vertices[2].uv0, Vector2(0.25f, 1));
}

TEST(FillMesh, ChangesTheImageItSitsOn) {
    TestStage stage;
    stage.Show("UIPanel P\n UIImage Bar sprite=ui/white\n  + UIFillMesh method=Horizontal amount=0.5");
    auto& image = stage.Find<UIImage>("Bar");
    EXPECT_EQ(image.fillAmount(), 0.5f);
    image.SetFillAmount(0.25f);
    stage.Frames();
    // The bar reaches from -50 to 50, and a quarter of it ends at -50 + 25.
    EXPECT_EQ(stage.DrawnBy("Bar").at(0).mesh->Max().x, -25);   // it is 100 wide
}
}   // namespace
