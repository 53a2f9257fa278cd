/*
 * Checks layer changes, delayed appearance and jittering by stepping an Engine by hand with fixed
 * frame times, so the results don't depend on a clock.
 */
#include "core/unused/engine_object_utility.h"
#include "core/unused/object_scripts.h"
#include "engine/layers.h"
#include "engine/template.h"
#include <gtest/gtest.h>

namespace {
TEST(EngineObject, ChangesLayersOfWholeTrees) {
    Engine engine;
    const std::string layers[] = {"Default", "UI", "PostProcess"};
    NameLayers(layers);
    SceneObject& top = SceneObject::Create("top");
    SceneObject& heat = SceneObject::Create("heat", &top);
    heat.Add<MeshRenderer>().materials = {make<Material>("Fx/Distortion")};
    SceneObject& below = SceneObject::Create("below", &heat);
    EngineObjectUtilityEx::ChangeLayersRecursivelyExceptPPS(top, "UI");
    // Layers are numbered by their place in the list: heat gets PostProcess (2) for its distortion
    // material, while its child still gets UI (1).
    EXPECT_EQ((std::vector{top.Layer(), heat.Layer(), below.Layer()}), (std::vector{1, 2, 1}));
    EXPECT_EQ(EngineObjectUtilityEx::GetPath(below), "/top/heat/below");
}

TEST(EngineObject, DelayedObjectsAppearLater) {
    Engine engine;
    SceneObject& object = SceneObject::Create("late");
    object.Add<Delay>();
    engine.Frame(0.5f);
    EXPECT_FALSE(object.Active());
    // The delay starts within the first frame, whose 0.5 s don't count: 0.6 s have passed after
    // this frame and 1.2 s after the next, against a delay of 1 s.
    engine.Frame(0.6f);
    EXPECT_FALSE(object.Active());
    engine.Frame(0.6f);
    EXPECT_TRUE(object.Active());
}

TEST(EngineObject, JittersEachTimeItIsShown) {
    Engine engine;
    RegisterComponents<MeshRenderer, RandomInCircle>();
    SceneObject* top = LoadTemplate(
        "Node Flash\n + RandomInCircle relatedRenderer=Model\n Node Model\n  + MeshRenderer\n", "t", nullptr);
    auto* model = top->Find("Model")->Get<MeshRenderer>();
    std::vector<float> places;
    for (int i = 0; i < 3; ++i) {
        // Ten frames of 0.05 s outlast the move of 0.15 s, so the object rests on its offset.
        for (int frame = 0; frame < 10; ++frame) engine.Frame(0.05f);
        places.push_back(top->Position().x);
        model->SetEnabled(false);
        engine.Frame(0.05f);
        EXPECT_EQ(top->Position().x, 0);
        model->SetEnabled(true);
    }
    // The first three entries are 41, 1 and 45, each times 0.02 minus 1. The index is static, so
    // the test relies on starting at entry 0.
    EXPECT_NEAR(places[0], -0.18f, 1e-5f);
    EXPECT_NEAR(places[1], -0.98f, 1e-5f);
    EXPECT_NEAR(places[2], -0.1f, 1e-5f);
}
}   // namespace
