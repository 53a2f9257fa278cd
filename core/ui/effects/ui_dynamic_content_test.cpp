/*
 * Checks the counting of UIDynamicContent after given numbers of frames, with one control that
 * drives both a text and a bar.
 */
#include "core/ui/effects/ui_dynamic_content.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/test_stage.h"
#include "core/ui/text/ui_text.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

TEST(UIDynamicContent, CountsUp) {
    TestStage stage;
    stage.Show(R"(
UIPanel P
    UIDynamicContent Gold type=ALL text=Number image=Bar
        UIText Number
        UIImage Bar sprite=ui/white
            + UIFillMesh)");
    auto& gold = stage.Find<UIDynamicContent>("Gold");
    const auto& text = stage.Find<UIText>("Number").text();
    const auto fill = [&] { return stage.Find<UIImage>("Bar").fillAmount(); };
    gold.SetParam(0, 100, "+", " gold", 200);
    stage.Frames(15);
    // Fifteen steps of about 3.33 add up to slightly less than 50 in floats, and the cast to int
    // cuts that to 49.
    EXPECT_EQ(text, "+49 gold");
    stage.Frames(17);
    EXPECT_EQ(text, "+100 gold");
    EXPECT_NEAR(fill(), 0.5f, 0.001f);
    // The empty strings keep "+" and " gold". std::stoi accepts the plus sign and stops at the
    // space.
    gold.SetParam(0, 1000, "", "", 1000);
    int most = 0;
    for (int i = 0; i < 40; ++i) {
        stage.Frames();
        most = std::max(most, std::stoi(text));
    }
    EXPECT_EQ(most, 1000);   // never more than the final number
    EXPECT_EQ(text, "+1000 gold");
    // A lower target is reached in the first frame, and a negative number drops both affixes.
    gold.SetParam(5, -3, "", "", 0);
    stage.Frames();
    EXPECT_EQ(text, "-3");
}
}   // namespace
