/*
 * Checks the drawer from the outside: it places nodes, lets the drawer run and compares the
 * rectangles of its mesh with the expected lines. Connect() does this for one arrangement and
 * clears the nodes first, so one test can call it repeatedly. The drawer's center is the origin,
 * so its area reaches from -200 to 200 across and from -100 to 100 upward.
 */
#include "core/ui/test_stage.h"
#include "engine/template.h"
#include "lobby/prepare/items/ui_shop_line_drawer.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// Columns of nodes in a drawer of 400 x 200.
struct ShopLines : testing::Test, TestStage {
    ShopLines() {
        RegisterComponents<UIShopLineDrawer>();
        Show("UIPanel P\n UIShopLineDrawer Lines size=400,200 lineGroupNum=1\n  Object A size=10,10\n"
             "  Object B size=10,10\n  Object C size=10,10");
    }

    // The corners of each line, as left, bottom, right, top.
    std::vector<Rect> Connect(Vector2 left, std::vector<Vector2> right) {
        auto& lines = Find<UIShopLineDrawer>("Lines");
        lines.SetAllowDraw(false);
        lines.ClearNodes();
        const auto node = [&](const char* name, const Vector2& at) {
            auto& object = dynamic_cast<RectObject&>(Object(name));
            object.SetAnchoredPosition(at);
            return Weak<RectObject>(&object);
        };
        lines.TransNodes()[0].push_back(node("A", left));
        for (std::size_t i = 0; i < right.size(); ++i)
            lines.TransNodes()[1].push_back(node(i ? "C" : "B", right[i]));
        lines.SetAllowDraw(true);
        lines.StartDraw();
        Frames();
        std::vector<Rect> drawn;
        for (const DrawCall& call : DrawnBy("Lines"))
            for (std::size_t i = 0; i + 4 <= call.mesh->vertices.size(); i += 4) {
                // Vertices 0 and 2 of each group of four are taken as opposite corners; min and
                // max put them in order whichever way the quad is wound.
                const Vector3 &a = call.mesh->vertices[i].position, &b = call.mesh->vertices[i + 2].position;
                const auto rounded = [](float value) { return std::round(value); };
                drawn.push_back({rounded(std::min(a.x, b.x)), rounded(std::min(a.y, b.y)),
                                 rounded(std::max(a.x, b.x)), rounded(std::max(a.y, b.y))});
            }
        return drawn;
    }
};

// Lines are 2 wide, so the trunk at x = 0 covers -1 to 1, and the branch to a node at y = 40
// covers 39 to 41.
TEST_F(ShopLines, JoinAnItemAndItsParts) {
    EXPECT_EQ(Connect({-100, 0}, {{50, 40}, {50, -40}}),
              (std::vector<Rect>{{-100, -1, -1, 1}, {1, 39, 50, 41}, {1, -41, 50, -39}, {-1, -41, 1, 41}}));
    // A node that was scrolled out of view has no line, but the trunk extends toward it.
    EXPECT_EQ(Connect({-100, 0}, {{50, 40}, {50, 300}}),
              (std::vector<Rect>{{-100, -1, -1, 1}, {1, 39, 50, 41}, {-1, -1, 1, 101}}));
    // The nodes are outside on opposite sides: neither gets a line, but the trunk crosses the
    // whole height plus half a line width at each end.
    EXPECT_EQ(Connect({-100, -300}, {{50, 300}}), (std::vector<Rect>{{-1, -101, 1, 101}}));
    EXPECT_TRUE(Connect({-100, 300}, {{50, 300}}).empty());
}
}   // namespace
