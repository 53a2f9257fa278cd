/*
 * Checks when graphics rebuild their meshes, what hiding does to them, and how tints and mesh
 * effects show in the result. The tests lay out a small panel from text, change its graphics, let
 * the stage run frames, and then look at rebuild counts, the canvas renderer or the device's draw
 * calls. Rebuilds wait for a frame, so counts are compared only after Frames has run.
 */
#include "base/log.h"
#include "core/ui/graphics/mesh_effects.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// Counts how often it is rebuilt.
struct Picture : UIMaskableGraphic {
    int meshes = 0;
    std::function<void()> when = [] {};

    void OnPopulateMesh(VertexBuilder& mesh) override {
        // Counted before the hook runs, so a rebuild that throws is counted too.
        ++meshes;
        when();
        const Rect r = GetPixelAdjustedRect();
        mesh.AddQuad({r.x, r.y}, {r.Right(), r.Top()}, color(), {0, 0}, {1, 1});
    }
};

struct Graphics : testing::Test, TestStage {
    Graphics() { RegisterComponent<Picture>("Picture"); }
};

TEST_F(Graphics, AreRebuiltOnlyAfterChanges) {
    Show("UIPanel P\n Picture A\n Picture B");
    auto &a = Find<Picture>("A"), &b = Find<Picture>("B");
    Frames(3);
    EXPECT_EQ(a.meshes, 1);
    a.SetColor({});   // the same color as before
    Frames();
    EXPECT_EQ(a.meshes, 1);
    // Two changes before the next frame cost one rebuild: the count goes from 1 to 2, not to 3.
    a.SetColor({1, 0, 0, 1});
    a.rectTransform().SetSizeDelta({50, 60});
    Frames(2);
    EXPECT_EQ(a.meshes, 2);
    EXPECT_EQ(b.meshes, 1);
    a.rectTransform().SetSizeDelta({-1, 60});   // nothing is visible
    Frames();
    // An empty area clears the renderer without a call to OnPopulateMesh.
    EXPECT_EQ(a.meshes, 2);
    EXPECT_TRUE(a.canvasRenderer()->Empty());
}

TEST_F(Graphics, HiddenPanelsKeepMeshesHiddenControlsDont) {
    const auto panel = Show("UIPanel P\n Picture A\n  Picture Inside\n Picture B");
    auto &a = Find<Picture>("A"), &b = Find<Picture>("B");
    EXPECT_EQ(device.calls.size(), 3u);
    panel->SetActive(false);
    // The rebuild for this change is made up for once the panel shows again: B ends at 2, the
    // untouched A stays at 1.
    b.SetColor({0, 1, 0, 1});
    Frames();
    EXPECT_EQ(device.calls.size(), 0u);
    EXPECT_FALSE(a.canvasRenderer()->Empty());
    panel->SetActive(true);
    Frames();
    EXPECT_EQ(device.calls.size(), 3u);
    EXPECT_EQ(a.meshes, 1);
    EXPECT_EQ(b.meshes, 2);

    a.SetActive(false);
    Frames();
    EXPECT_TRUE(a.canvasRenderer()->Empty());
    // Inside goes with its parent A, which leaves only B.
    EXPECT_EQ(device.calls.size(), 1u);
    panel->SetActive(false);
    b.SetActive(false);   // while its panel hides it
    // Empty at once, without a frame in between.
    EXPECT_TRUE(b.canvasRenderer()->Empty());
    a.SetActive(true);
    panel->SetActive(true);
    Frames();
    EXPECT_EQ(a.meshes, 2);
    EXPECT_EQ(device.calls.size(), 2u);
}

TEST_F(Graphics, ALayoutMayHideThemAtFirst) {
    Show("UIPanel P\n Picture A active=false");
    EXPECT_TRUE(device.calls.empty());
    Find<Picture>("A").SetActive(true);
    Frames();
    EXPECT_EQ(device.calls.size(), 1u);
}

TEST_F(Graphics, AFailingOneDoesntStopTheOthers) {
    Show("UIPanel P\n Picture A\n Picture B");
    auto &a = Find<Picture>("A"), &b = Find<Picture>("B");
    a.when = [] { throw std::runtime_error("no picture"); };
    a.SetAllDirty();
    b.SetAllDirty();
    const LogCapture log;
    Frames();
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"/UI/UIRoot/P/A: no picture"});
    EXPECT_EQ(b.meshes, 2);

    // B asks for a rebuild while A's is running. The request adds a second line to the log, and
    // B's count stays at 2.
    a.when = [&] { b.SetVerticesDirty(); };   // too late for this frame
    a.SetAllDirty();
    Frames();
    EXPECT_EQ(b.meshes, 2);
    EXPECT_EQ(log.Lines().size(), 2u);
}

TEST_F(Graphics, TintsFadeOverTime) {
    Show("UIPanel P\n Picture A");
    auto& a = Find<Picture>("A");
    const auto tint = [&] { return a.canvasRenderer()->GetColor(); };
    a.CrossFadeColor({1, 0, 0, 0}, 0.1f, true, false);
    Frames(3);
    // Green falls from 1 to 0 in 0.1 seconds. It is at 0.4 after three frames, so a frame takes
    // 0.02 seconds. Alpha stays at 1 because the last argument keeps it out of the fade.
    EXPECT_NEAR(tint().g, 0.4f, 0.01f);
    EXPECT_EQ(tint().a, 1);
    a.CrossFadeAlpha(0.5f, 0.04f, true);   // replaces the fade before it
    Frames(5);
    EXPECT_NEAR(tint().g, 0.4f, 0.01f);
    EXPECT_EQ(tint().a, 0.5f);
    a.CrossFadeColor({0, 0, 0, 1}, 0, true, true);
    EXPECT_EQ(tint(), (Color{0, 0, 0, 1}));
    engine.SetTimeScale(0);
    a.CrossFadeColor({}, 0.02f, false, true);   // uses game time
    Frames(3);
    EXPECT_EQ(tint().r, 0);
}

TEST_F(Graphics, EffectsDrawBehindTheOriginal) {
    Show("UIPanel P\n UIImage A sprite=ui/panel color=#ff0000\n  + Shadow distance=3,-4 color=#000000");
    const auto drawn = DrawnBy("A");
    ASSERT_EQ(drawn.size(), 1u);
    const auto& vertices = drawn[0].mesh->vertices;
    ASSERT_EQ(vertices.size(), 8u);
    // Vertices 0 to 3 are the shadow's, 4 to 7 the image's own; the later quad covers the earlier
    // one.
    EXPECT_EQ(vertices[0].position, vertices[4].position + Vector3(3, -4, 0));
    EXPECT_EQ(vertices[0].color, Color32(0, 0, 0));
    EXPECT_EQ(vertices[4].color, Color32(255, 0, 0));
}
}   // namespace
