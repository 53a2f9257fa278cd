/*
 * Places an arrow on a bare object and checks its position, scale, rotation and color.
 */
#include "core/ui/test_stage.h"
#include "core/unused/arrow_indicator.h"
#include <gtest/gtest.h>

namespace {
TEST(ArrowIndicator, LiesBetweenTwoPoints) {
    GameUI::TestStage stage;
    SceneObject& object = SceneObject::Create("Arrow");
    auto& renderer = object.Add<MeshRenderer>();
    const auto shared = make<Material>("Mesh/Arrow");
    shared->Set("_Color", Color(0, 1, 0, 1));
    renderer.materials = {shared};
    // The renderer needs its material before this, since the arrow copies it on creation and
    // doesn't look for it again.
    auto& arrow = object.Add<ArrowIndicator>();

    // The middle between z = 0 and z = 4 is 2, and the scale is (1, 4, 1) / 2.
    arrow.SetPosition({0, 0, 0}, {0, 0, 4}, 2, 1);
    EXPECT_EQ(object.WorldPosition(), Vector3(0, 0, 2));
    EXPECT_EQ(object.Scale(), Vector3(0.5f, 2, 0.5f));
    EXPECT_EQ(renderer.materials[0]->Get<float>("_Length"), 4);
    EXPECT_LT(Distance(object.Rotation() * Vector3(0, 1, 0), {0, 0, 1}), 1e-5f);
    const Quaternion before = object.Rotation();
    arrow.SetPosition_Edge({1, 0, 1}, {1, 0, 1});
    EXPECT_EQ(object.Rotation(), before);

    // Coloring must change the arrow's copy, not the material that others may share.
    arrow.SetColor({1, 0, 0, 1});
    EXPECT_EQ(shared->Get<Color>("_Color"), Color(0, 1, 0, 1));
    arrow.RollBackColor();
    EXPECT_EQ(arrow.GetColor(), Color(0, 1, 0, 1));
}
}   // namespace
