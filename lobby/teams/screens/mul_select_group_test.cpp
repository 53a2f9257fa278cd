/*
 * Taps through a group with a limit of two, a filter option and three others, and checks which
 * options are selected and which callbacks arrive.
 */
#include "base/test_listener.h"
#include "core/ui/test_stage.h"
#include "engine/template.h"
#include "lobby/teams/screens/mul_select_group.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

TEST(MulSelectGroupTest, LimitsTheSelection) {
    RegisterComponents<MulSelectGroup, MulSelectItem>();
    TestStage stage;
    // The options are 100 wide and start 150 apart, so they don't overlap and each tap hits just
    // one.
    stage.Show(R"(
UIPanel Team
    MulSelectGroup Modes size=600,100 maxSelectNum=2 filterItem=Any
        MulSelectItem Any anchor=left size=100,100 selectStateImg=Chosen
            UIImage Chosen
        MulSelectItem Ranked anchor=left at=150,0 size=100,100 value=3
        MulSelectItem Arena anchor=left at=300,0 size=100,100 value=5
        MulSelectItem Fun anchor=left at=450,0 size=100,100 value=7)");
    auto& group = stage.Find<MulSelectGroup>("Modes");
    const auto chosen = [&] {
        std::string names;
        // Names come in this fixed order, whatever the order of the taps.
        for (const char* name : {"Any", "Ranked", "Arena", "Fun"})
            if (stage.Find<MulSelectItem>(name).IsSelected()) names += std::string(name) + " ";
        return names;
    };
    std::string said;
    const TestListener onSelect = [&](const std::string& value) { said += "+" + value + " "; };
    const TestListener onUnSelect = [&](const std::string& value) { said += "-" + value + " "; };
    const TestListener onFull = [&] { said += "full "; };
    group.SelectCallBack = onSelect;
    group.UnSelectCallBack = onUnSelect;
    group.FullSelectCallBack = onFull;

    group.SetDefaultSelect(true);
    EXPECT_EQ(chosen(), "Any ");
    stage.Tap("Ranked");
    stage.Tap("Arena");
    // Two are selected already, so this one is refused and adds `full`.
    stage.Tap("Fun");
    EXPECT_EQ(chosen(), "Ranked Arena ");
    stage.Tap("Ranked");
    // Empties the selection, so Any comes back; that makes no callback and leaves no trace in
    // `said`.
    stage.Tap("Arena");
    EXPECT_EQ(chosen(), "Any ");
    EXPECT_TRUE(stage.Find<UIImage>("Chosen").Active());
    EXPECT_EQ(said, "+3 +5 full -3 -5 ");
    group.SetDefaultSelect(false, std::array{3, 5, 7});   // too many values
    // Any was selected before, and a call with false leaves the filter option as it was.
    EXPECT_EQ(chosen(), "Any ");
    group.SetDefaultSelect(false, std::array{5, 7});
    EXPECT_EQ(chosen(), "Any Arena Fun ");
    stage.Tap("Arena");
    stage.Tap("Fun");
    group.SetInteractable(false);
    // Would select Fun again if the group still accepted changes.
    stage.Tap("Fun");
    EXPECT_EQ(chosen(), "Any ");
}
}   // namespace
