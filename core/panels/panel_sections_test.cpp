/*
 * Checks how a section selects a tab from a "group,radio" text, calling SelectRadio directly on a
 * section that is initialized but never enabled.
 */
#include "core/panels/panel_sections.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

TEST(PanelSections, OpenAtTheRequestedTab) {
    TestStage stage;
    const Ref<UIPanel> panel = stage.Show(R"(
UIPanel Friends
    UIContainer Head
        UIRadioGroup Tabs
            UIRadio Near group=Tabs key=Near
            UIRadio All group=Tabs key=All
)");
    const auto section = make<UIPanelEnableBase>();
    section->Init(*panel);
    const auto selected = [&] { return stage.Find<UIRadioGroup>("Tabs").SelectedRadio()->Key; };
    EXPECT_EQ(selected(), "Near");
    // In turn: empty, no comma, a group that the panel lacks, and an empty group name; none may
    // move the selection.
    for (const char* key : {"", "All", "Pages,All", ",All"}) section->SelectRadio(key);
    EXPECT_EQ(selected(), "Near");
    section->SelectRadio("Tabs,All,0");
    EXPECT_EQ(selected(), "All");
}
}   // namespace
