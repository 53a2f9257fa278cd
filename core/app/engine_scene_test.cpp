/*
 * Loads and unloads two tiny scenes in both ways, with a missing one between them that must not
 * stop the others. The tests look for the scenes in the engine and step its frames themselves,
 * because unloading and gradual loading need them.
 */
#include "core/app/engine_scene.h"
#include "core/start/app_fixture.h"

namespace {
class EngineScenes : public App {
protected:
    void SetUp() override {
        for (const char* const scene : {"a", "b"})
            assets.Write("maps/" + std::string(scene) + ".scene", "Node Tree");
        assets.Open();
    }

    const std::string path = "Assets/EditorResources/maps/";
    bool There(const char* scene) { return engine.Scenes().Find(scene); }
};

TEST_F(EngineScenes, LoadAndUnloadTogether) {
    SyncEngineScene scenes({path + "a.scene", path + "none.scene", path + "b.scene"});
    scenes.Load();
    EXPECT_TRUE(scenes.Loaded() && There("a") && There("b"));
    scenes.Unload();
    EXPECT_FALSE(scenes.Loaded());
    // Unload() only starts the work; the scenes are expected to be gone after these two frames.
    engine.Frame(0.1f);
    engine.Frame(0.1f);
    EXPECT_FALSE(There("a") || There("b"));
}

TEST_F(EngineScenes, ReportTheirLoadingProgress) {
    AsyncEngineScene scenes({path + "a.scene", path + "none.scene", path + "b.scene"});
    std::string percent;
    for (scenes.LoadSync(); !scenes.Progress().Done(); engine.Frame(0.1f))
        percent += std::to_string(scenes.Progress().Percentage()) + " ";
    // The missing scene still counts in the divisor, hence 33 and not 49. The loop ends at 100
    // before that is written.
    EXPECT_EQ(percent, "0 33 ");
    EXPECT_TRUE(There("a") && There("b"));
    for (scenes.UnloadSync(); !scenes.Progress().Done();) engine.Frame(0.1f);
    EXPECT_FALSE(There("a") || There("b"));

    AsyncEngineScene emptyScene({});
    // Without scenes the run reaches 100 inside LoadSync(), before any frame.
    EXPECT_TRUE(emptyScene.LoadSync().Done());
}
}   // namespace
