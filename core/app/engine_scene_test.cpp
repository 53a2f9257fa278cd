#include "core/app/app_fixture.h"
#include "core/app/engine_scene.h"
#include "core/app/ports.h"

namespace {
class EngineScenes : public App {
protected:
    void SetUp() override {
        engine.Scenes().Source = [](const std::string& name) { return Scenes::File{name, "Node Tree"}; };
        Ports::ResourcesMgr::GetScene = [](const std::string& name) {
            return name == "none" ? nullptr
                                  : make<SceneAsset>(SceneAsset::SceneType::Resources, "maps/" + name);
        };
        Ports::ResourcesMgr::RecycleRes = [](const Ref<Object>&) { Say("back"); };
    }
    bool There(const char* scene) { return engine.Scenes().Find(scene); }
};

TEST_F(EngineScenes, ComeAndGoTogether) {
    SyncEngineScene scenes({"a", "none", "b"});
    scenes.Load();
    EXPECT_TRUE(scenes.Loaded() && There("a") && There("b"));
    scenes.Unload();
    EXPECT_EQ(Taken(), "back back ");
    EXPECT_FALSE(scenes.Loaded());
    engine.Frame(0.1f), engine.Frame(0.1f);
    EXPECT_FALSE(There("a") || There("b"));
}

TEST_F(EngineScenes, TellHowFarTheyAre) {
    AsyncEngineScene scenes({"a", "none", "b"});
    std::string percent;
    for (scenes.LoadSync(); !scenes.Progress().Done(); engine.Frame(0.1f))
        percent += std::to_string(scenes.Progress().Percentage()) + " ";
    EXPECT_EQ(percent, "0 33 ");
    EXPECT_TRUE(There("a") && There("b"));
    for (scenes.UnloadSync(); !scenes.Progress().Done();) engine.Frame(0.1f);
    EXPECT_FALSE(There("a") || There("b"));

    AsyncEngineScene nothing({});
    EXPECT_TRUE(nothing.LoadSync().Done());
}
}   // namespace
