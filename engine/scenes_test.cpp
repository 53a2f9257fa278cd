/*
 * Loads and unloads scenes through an Engine, with a Source that makes up a small file for any
 * name but "void".
 */
#include "base/log.h"
#include "engine/engine.h"
#include <gtest/gtest.h>

namespace {
TEST(Scenes, LoadAndUnloadIndependently) {
    Engine engine;
    Scenes& scenes = engine.Scenes();
    scenes.Source = [](const std::string& name) -> std::optional<Scenes::File> {
        if (name == "void") return std::nullopt;
        return Scenes::File{name + ".scene", "Node Ground\n"};
    };
    EXPECT_TRUE(scenes.Load("lobby"));
    const auto battle = scenes.LoadAsync("battle"), leaving = scenes.UnloadAsync("lobby");
    EXPECT_EQ(engine.Root().ChildCount(), 1u);
    // One operation is handled per frame, so the unloading requested second has to wait for the
    // next frame.
    engine.Frame(0.1f);
    EXPECT_TRUE(battle->done);
    EXPECT_FALSE(leaving->done);
    EXPECT_TRUE(scenes.Find("battle")->Find("Ground"));
    engine.Frame(0.1f);
    EXPECT_FALSE(scenes.Find("lobby"));

    LogCapture log;
    EXPECT_FALSE(scenes.Load("void"));
    EXPECT_FALSE(scenes.LoadAsync("void"));
    // Only Load logs the missing scene; LoadAsync just returns null.
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"Missing scene 'void'"});
}
}   // namespace
