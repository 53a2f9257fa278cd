/*
 * Finds the .tree files below the configs folder and has the behavior factory create each one by
 * its editor path.
 */
#include "app/modules.h"
#include "base/files.h"
#include "base/log.h"
#include "core/behavior/behavior_player.h"
#include "core/panels/panel_stage.h"
#include <filesystem>
#include <gtest/gtest.h>

// Every behavior tree can be created: its tasks exist, and have the fields that it sets.
TEST(AllTrees, CanBeMade) {
    const GameUI::PanelStage stage({1280, 720}, "en", RegisterModules);
    const std::string folder = AssetFolder() + "/";
    // Captures what the factory logs, so that a failure can name its cause.
    const LogCapture log;
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder + "configs")) {
        if (file.path().extension() != ".tree") continue;
        const std::string name = file.path().string().substr(folder.size());
        // For example, configs/a/b.tree becomes Assets/EditorResources/configs/a/b.asset.
        const std::string path = "Assets/EditorResources/" + name.substr(0, name.rfind('.')) + ".asset";
        EXPECT_TRUE(BehaviorFactory().Create(path, {})) << path << ": " << log.Lines().back();
        ++count;
    }
    // Otherwise an empty folder would pass.
    EXPECT_GT(count, 100);
}
