/*
 * Tests both kinds of masks: stencil masks by the stencil states of the materials drawn, rectangle
 * masks by the clip rectangle and by whether anything is drawn at all. The layouts are texts in
 * which the indentation gives the nesting, and positions are offsets from the parent's center.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/graphics/ui_mask.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Masks : testing::Test, TestStage {
    // The depth becomes the number of leading spaces, which decides the parent.
    static std::string Picture(int depth, const std::string& name, const std::string& settings = {}) {
        return std::string(depth, ' ') + "UIImage " + name + " sprite=ui/panel " + settings + "\n";
    }

    // The first draw call is the one that marks a mask's area; the one that clears it comes later.
    StencilState StencilOf(const std::string& name) { return DrawnBy(name).at(0).material->stencil; }
};

TEST_F(Masks, StencilMasksNestEightDeep) {
    const LogCapture log;
    std::string layout = "UIPanel P\n";
    for (int i = 0; i < 9; ++i)
        layout += Picture(i + 1, "M" + std::to_string(i), "at=1,0") + std::string(i + 2, ' ') + "+ UIMask\n";
    Show(layout + Picture(10, "Inside", "at=1,0") + Picture(10, "Free", "at=1,1 maskable=false"));
    // M0 to M7 use up the eight bits, so only the ninth mask complains.
    EXPECT_EQ(
        log.Lines(),
        std::vector<std::string>{
            "/UI/UIRoot/P/M0/M1/M2/M3/M4/M5/M6/M7/M8 is nested in too many masks and doesn't clip anything"});

    const StencilState third = StencilOf("M2");
    // M2 lies in two masks: its own bit 4 and their 3 make 7, and the test reads only their bits.
    EXPECT_EQ(third.reference, 7);
    EXPECT_EQ(third.readMask, 3);
    EXPECT_EQ(third.writeMask, 7);
    EXPECT_EQ(third.pass, StencilOp::Replace);
    const auto drawn = DrawnBy("M2");
    ASSERT_EQ(drawn.size(), 2u);   // again after everything inside it, to clear its marks
    EXPECT_EQ(drawn[1].material->stencil.reference, 3);
    EXPECT_EQ(drawn[1].material->stencil.colorMask, 0);
    EXPECT_EQ(StencilOf("Inside").compare, Compare::Equal);
    // Free isn't maskable, so no stencil test applies to it although it lies in all the masks.
    EXPECT_EQ(StencilOf("Free").compare, Compare::Always);
}

TEST_F(Masks, AMaskNeedNotBeSeen) {
    Show("UIPanel P\n" + Picture(1, "M") + "  + UIMask showMaskGraphic=false\n" +
         Picture(2, "Inside", "at=1,0"));
    EXPECT_EQ(StencilOf("M").colorMask, 0);
    EXPECT_EQ(StencilOf("Inside").reference, 1);
    EXPECT_EQ(StencilOf("Inside").colorMask, 15);
}

TEST_F(Masks, NestedRectanglesClipToTheirIntersection) {
    Show("UIPanel P\n UIComponent Outer size=200,200\n  + UIRectMask2D\n"
         "  UIComponent Inner size=200,200 at=100,0\n   + UIRectMask2D\n" +
         Picture(3, "Half", "at=-100,0 size=100,100") + Picture(3, "Out", "at=50,0 size=100,100"));
    // The visible area is from the left edge of the inner mask to the right edge of the outer one.
    EXPECT_TRUE(DrawnBy("Half").at(0).clipped);
    // Outer spans -100 to 100 and Inner 0 to 200, which leaves 0 to 100.
    EXPECT_EQ(DrawnBy("Half")[0].clip, (Rect{0, -100, 100, 200}));
    // Out has its center at 150 and spans 100 to 200, while the visible area ends at 100.
    EXPECT_TRUE(DrawnBy("Out").empty());   // it only touches the edge

    auto& out = Find<UIImage>("Out");
    std::vector<bool> told;
    const TestListener onCulled = [&](bool culled) { told.push_back(culled); };
    out.onCullStateChanged.Add(onCulled);
    // Out now spans 0 to 100 and fits the visible area exactly.
    out.rectTransform().SetAnchoredPosition({-50, 0});
    Frames(2);
    EXPECT_EQ(DrawnBy("Out").size(), 1u);
    out.rectTransform().SetAnchoredPosition({500, 0});
    Frames(2);
    EXPECT_TRUE(DrawnBy("Out").empty());
    // Two frames ran after each move, but the listener hears only of changes.
    EXPECT_EQ(told, (std::vector<bool>{false, true}));

    Find<UIComponent>("Inner").rectTransform().SetAnchoredPosition({400, 0});   // they no longer overlap
    Frames();
    EXPECT_TRUE(DrawnBy("Half").empty());
}

TEST_F(Masks, ImagesWithTheirOwnSortingArentClipped) {
    const auto panel =
        Show("UIPanel P\n UIComponent View size=100,100\n  + UIRectMask2D\n  UIComponent Up\n" +
             Picture(3, "A", "at=300,0"));
    // A is centered 300 to the right in a view that reaches only 50 to each side.
    EXPECT_TRUE(DrawnBy("A").empty());
    Object("Up").Add<Canvas>().overrideSorting = true;
    // While the panel is hidden, A moves directly below the mask and then back below the canvas. A
    // mask found on the way must not stick, since the canvas with its own sorting cuts it off.
    panel->SetActive(false);
    Object("A").SetParent(panel->Owner().Find("View"), false);
    Object("A").SetParent(panel->Owner().Find("Up"), false);
    Find<UIImage>("A").SetActive(false);
    panel->SetActive(true);
    Find<UIImage>("A").SetActive(true);
    Find<UIImage>("A").WhenParentChanged();
    Frames();
    EXPECT_FALSE(DrawnBy("A").at(0).clipped);
}
}   // namespace
