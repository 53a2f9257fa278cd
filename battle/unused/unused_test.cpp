/*
 * Checks the button columns, long presses, the pet's radar and the byte stores. Tests that need
 * scene objects or a layout use the UnusedButtons fixture; the other two call the classes
 * directly.
 */
#include "base/test_listener.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/unused/byte_memory.h"
#include "battle/unused/fly_pet_height_controller.h"
#include "battle/unused/long_press_event_trigger.h"
#include "battle/unused/ui_skill_button_animate.h"
#include "core/ui/touch/ui_gesture.h"

using namespace GameUI;

namespace {
// The BattleStage base is constructed before the constructor's body registers the classes.
struct UnusedButtons : testing::Test, BattleStage {
    UnusedButtons() { RegisterUnusedBattle(); }
};

// Hidden buttons move to a second column.
TEST_F(UnusedButtons, HiddenOnesLeaveNoGapInTheColumn) {
    OrderedMap<SkillType, Ref<SceneObject>> column;
    for (const SkillType type : {SK_SKILL_1, SK_SKILL_2, SK_SKILL_3, SK_SKILL_4}) {
        SceneObject& button = SceneObject::Create("Button");
        // The size is read before the button is inserted, so the buttons get y 0, -100, -200 and
        // -300.
        button.SetPosition({0, float(column.size()) * -100, 0});
        column[type] = &button;
    }
    UISkillButtonAnimate buttons;
    buttons.Init(column);
    const auto places = [&] {
        std::vector<Vector2> all;
        for (const auto& button : buttons.Buttons()) all.push_back(button.coordinate);
        return all;
    };
    // SK_ATTACK has no button here and must be ignored.
    buttons.PlayAnimate({{SK_SKILL_2, false}, {SK_ATTACK, false}});
    // The hidden button keeps row 1 in the second column, while the third and fourth move up by
    // one.
    EXPECT_EQ(places(), (std::vector<Vector2>{{0, 0}, {1, 1}, {0, 1}, {0, 2}}));
    buttons.PlayAnimate({{SK_SKILL_2, true}});
    EXPECT_EQ(places(), (std::vector<Vector2>{{0, 0}, {0, 1}, {0, 2}, {0, 3}}));
    // The coordinate is already in the first column, but the object stands one column to the
    // right, in row 1 at y -100.
    EXPECT_EQ(column[SK_SKILL_2]->Position(), Vector3(UISkillButtonAnimate::columnDistance, -100, 0));
}

TEST_F(UnusedButtons, ReportLongPresses) {
    Show("UIPanel Pad\n    UIGesture Area size=200,200\n        + LongPressEventTrigger isLongPressEnabled "
         "durationThreshold=0.5");
    auto& press = *Find<UIGesture>("Area").Owner().Get<LongPressEventTrigger>();
    std::string told;
    const TestListener onDown = [&] { told += "down "; };
    const TestListener onLong = [&] { told += "long "; };
    const TestListener onUp = [&] { told += "up "; };
    press.onPressDown.Add(onDown);
    press.onLongPress.Add(onLong);
    press.onPressUp.Add(onUp);
    ScriptedFinger finger;
    // Relies on 2 frames being shorter than the threshold of 0.5 seconds and 40 frames being
    // longer.
    for (const int frames : {2, 40}) {
        finger.Press({640, 360});
        PanelStage::Frames(frames);
        finger.Lift();
        PanelStage::Frames(2);
    }
    // The second touch ends without "up" because its long press was reported.
    EXPECT_EQ(told, "down up down long ");
}

TEST(PetRadar, AssumesFlatGroundWithoutAMap) {
    PetRadar radar;
    // Nothing has been explored yet, so the starting value comes back.
    EXPECT_EQ(radar.GetMini(), Vector3(100, 100, 100));
    // The ground ahead is lower than the pet's height of 5, which gives the fixed sinking step.
    EXPECT_FLOAT_EQ(radar.GetHeight({0, 5, 0}, {-1, 5, 0}), -0.08f);   // flat without a map
}

TEST(RecordBytes, AreUsedAgain) {
    ByteMemoryManager& buffers = ByteMemoryManager::Instance();
    const Ref<RepByte> first = buffers.Get(8, RepByteArea::CombatMsg),
                       second = buffers.Get(8, RepByteArea::CombatMsg);
    // Written so that the check for zeros below proves that recycling clears the bytes.
    first->context = "12345678";
    // The wrong area must leave the buffer where it is, so that the next call still finds it.
    EXPECT_FALSE(buffers.RecycleByRepByteID(RepByteArea::Common, first->ID));
    EXPECT_TRUE(buffers.RecycleByRepByteID(RepByteArea::CombatMsg, first->ID));
    // Taken with NONE, so the RecycleByArea call below returns only `second`.
    EXPECT_EQ(buffers.Get(8, RepByteArea::NONE), first);
    EXPECT_EQ(first->context, std::string(8, '\0'));
    buffers.RecycleByArea(RepByteArea::CombatMsg);
    EXPECT_EQ(buffers.Get(8, RepByteArea::NONE), second);
    // Two buffers of 8 bytes were created; the later calls reused them. This needs a pool that no
    // earlier test has used.
    EXPECT_EQ(buffers.TotalByte(), 16);

    UnmanagedDataManager& bytes = UnmanagedDataManager::Instance();
    // The empty string is refused and adds nothing to the counts.
    EXPECT_TRUE(bytes.Save("one") && bytes.Save("three") && !bytes.Save(""));
    std::deque<std::string> taken;
    bytes.Get(taken);
    EXPECT_EQ(taken, (std::deque<std::string>{"one", "three"}));
    EXPECT_EQ(bytes.curMemory(), 0);
    // The peak of 3 + 5 bytes remains after the queue was emptied.
    EXPECT_EQ(bytes.maxMemory(), 8);
}
}   // namespace
