#pragma once
#include "core/assets/test_assets.h"
#include "core/behavior/behavior_player.h"

// For tests of tasks: plays trees that the test writes.
//
//     const auto tree = PlayTree(stage.files, player, "Until { IsActorDead }");
//     stage.Frames(3);
//     EXPECT_EQ(tree->Player, nullptr);   // it has ended
inline Ref<BehaviorTreeRole> PlayTree(OwnFiles& files, BehaviorPlayer& player, const std::string& text,
                                      const Ref<ReactorData>& data = nullptr,
                                      const Ref<BlackBoard>& blackBoard = nullptr) {
    static int count = 0;
    const std::string name = "test" + std::to_string(++count);
    files.Add(name + ".tree", text);
    return player.StartBehavior("Assets/EditorResources/" + name + ".asset", 1, data, blackBoard);
}
