/*
 * Checks that a MonoSingleton is made on first use, that the first of two existing components is
 * the instance, and that the other replaces it once it is destroyed.
 */
#include "core/mono_singleton.h"
#include <gtest/gtest.h>

namespace GameUI {
struct Root : MonoSingleton<Root> {
    int inits = 0;
    void Init() override { ++inits; }
};

struct Second : MonoSingleton<Second> {
    int inits = 0;
    void Init() override { ++inits; }
};

TEST(MonoSingleton, IsFoundOrMade) {
    Engine engine;
    EXPECT_EQ(Root::Reference(), nullptr);
    Root& root = Root::Instance();
    EXPECT_EQ(root.Owner().Name(), "GameUI.Root");
    EXPECT_EQ(root.inits, 1);

    Second& first = SceneObject::Create("a").Add<Second>();
    SceneObject::Create("b").Add<Second>();   // isn't the instance, but calls the instance's Init() again
    EXPECT_EQ(&Second::Instance(), &first);
    EXPECT_EQ(first.inits, 2);
    // Empties the weak reference, so Instance() searches the scene again.
    first.Owner().Destroy();
    EXPECT_EQ(Second::Instance().Owner().Name(), "b");
}
}   // namespace GameUI
