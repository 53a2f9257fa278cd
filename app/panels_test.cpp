#include "app/modules.h"
#include "base/log.h"
#include "core/panels/panel_stage.h"
#include <gtest/gtest.h>

namespace {
struct AllPanels : testing::Test, GameUI::PanelStage {
    AllPanels() : PanelStage({1280, 720}, "en", RegisterModules) { Frames(100); }   // the start is over
};

// Every screen that is built opens, finds its controls, closes and opens again; nothing is told meanwhile.
TEST_F(AllPanels, Open) {
    int opened = 0;
    for (const std::string& name : PanelClasses::Names()) {
        if (!PanelClasses::Has(name)) continue;
        // Those before the login go on to the next scene by themselves.
        if (name == "UnZipPackagePanel" || name.starts_with("CheckUpdatePanel_")) continue;
        const LogCapture log;
        for (int i = 0; i < 2; ++i) {
            panels.Show(name);
            Frames(2);
            const UIUniverse* const universe = panels.FindUI(name);
            ASSERT_TRUE(universe && universe->View()) << name;
            panels.HideUI(name);
            Frames();
        }
        panels.Destroy(name);
        std::vector<std::string> told = log.Lines();
        std::erase_if(told, [](const std::string& line) { return line.starts_with("SDK "); });   // no errors
        EXPECT_EQ(told, std::vector<std::string>()) << name;
        ++opened;
    }
    EXPECT_GT(opened, 0);
}

TEST_F(AllPanels, HaveTheirLinesInTheTables) {
    for (const std::string& name : PanelClasses::Names()) {
        const UIUniverseInfo* const info = UIUniverseInfoMgr::Instance().GetInfo(name);
        ASSERT_TRUE(info) << name;
    }
}
}   // namespace
