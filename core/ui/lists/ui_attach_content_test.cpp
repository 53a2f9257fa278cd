#include "core/assets/test_assets.h"
#include "core/ui/lists/ui_attach_content.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Reward : UIContentItem {
    void Refresh() override { ++refreshed; }
    int refreshed = 0;
};

TEST(UIAttachContent, HasAnItemForEachOfItsData) {
    TestFiles files;
    files.Write("layouts/RewardItem.layout", "Reward RewardItem");
    files.Write("layouts/Other.layout", "UIComponent Other");
    TestStage stage;
    RegisterComponents<Reward>();
    stage.Show(R"(
UIPanel P
    UIAttachContent Rewards itemPath=RewardItem content=Upper,Lower
        UIComponent Upper
        UIComponent Lower
    UIAttachContent Wrong itemPath=Other)");
    auto& rewards = stage.Find<UIAttachContent>("Rewards");
    const auto inGroup = [&](const char* name) { return stage.Find<UIComponent>(name).Children().size(); };
    rewards.DynamicAddItems(7);
    EXPECT_EQ(inGroup("Upper"), 5u);
    EXPECT_EQ(inGroup("Lower"), 2u);
    rewards.DynamicAddItems(3);
    rewards.InitAddItems(2);
    EXPECT_EQ(rewards.DataCount(), 5);
    EXPECT_EQ(rewards[4]->Index, 4);
    EXPECT_EQ(dynamic_cast<Reward*>(rewards[2])->refreshed, 2);
    EXPECT_EQ(dynamic_cast<Reward*>(rewards[4])->refreshed, 0);
    EXPECT_EQ(rewards[5], nullptr);
    rewards.ClearItem();
    EXPECT_EQ(inGroup("Upper") + inGroup("Lower"), 0u);
    auto& wrong = stage.Find<UIAttachContent>("Wrong");
    wrong.DynamicAddItems(2);
    EXPECT_EQ(wrong.DataCount(), 0);
}
}   // namespace
