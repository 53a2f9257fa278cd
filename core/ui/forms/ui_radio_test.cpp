/*
 * Plays taps, drags and calls against a radio group and against linked check boxes, and compares
 * what they report with an expected text. Selections, guide events, box changes and sound events
 * all go to one log in the order they happen, so a test checks their order too. Told() empties the
 * log as it reads it, so what it returns covers only the time since the last reading.
 */
#include "core/sound/wwise_controller.h"
#include "core/ui/events.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/novice_helper.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Choices : testing::Test, TestStage {
    struct Listener : Object {
        std::string log;
        void OnRadio(UIRadio& radio) { log += radio.Key + " "; }
        void OnGuide(const SetBehaviorEventArgs& event) { log += "guide:" + event.value + " "; }
        void OnBox(UICheckBox& box, bool on) { log += box.Name() + (on ? "=on " : "=off "); }
    };

    Choices() {
        WwiseController::Instance().IsVoicePackageEvent = [this](const std::string& event) {
            listener->log += event + " ";
            return false;
        };
        UIEventManager::Instance().AddEventListener(NormalEvent::SceneBehavior_SetEvent,
                                                    bind<&Listener::OnGuide>(listener.get()));
    }

    std::string Told() { return std::exchange(listener->log, {}); }
    const Ref<Listener> listener = make<Listener>();
};

TEST_F(Choices, OnlyOneRadioOfAGroupIsSelected) {
    Show(R"(
UIPanel P
    UIRadioGroup Group
        UIRadio A group=Group key=a at=-250,0
        UIRadio B group=Group key=b
        UIRadio C group=Group key=c at=250,0
)");
    auto& group = Find<UIRadioGroup>("Group");
    const auto chosen = [&] {
        std::string keys;
        for (const Ref<UIRadio>& radio : group.Radios())
            if (radio->Selected()) keys += radio->Key;
        return keys;
    };
    EXPECT_EQ(chosen(), "a");
    group.AddSelectedListener(bind<&Listener::OnRadio>(listener.get()));
    EXPECT_EQ(Told(), "a ");
    Tap("B");
    EXPECT_EQ(chosen(), "b");
    EXPECT_EQ(Told(), "b guide:b ui_all_left_toggle ");
    // Neither a tap on the radio already selected nor a touch that begins on C and moves 100 away
    // may report anything.
    Tap("B");
    finger.Drag(Middle("C"), Middle("C") + Vector2(0, 100));
    Frames(8);
    EXPECT_EQ(Told(), "");
    // Selecting from code tells the listener, but sends no guide event and plays no sound.
    group.SelectRadio("c");
    EXPECT_EQ(Told(), "c ");
    group.SelectRadio("nothing");
    EXPECT_EQ(chosen(), "");
    // SelectedRadio() still gives the last one chosen after all are deselected, so Selected() is
    // what tells the state.
    EXPECT_EQ(group.SelectedRadio()->Key, "c");
    group.SelectRadio(0);
    EXPECT_EQ(chosen(), "a");
    // An index out of range keeps the selection, unlike an unknown key.
    group.SelectRadio(7);
    EXPECT_EQ(chosen(), "a");
}

TEST_F(Choices, CheckBoxesSetTheirLinkedBoxes) {
    Show(R"(
UIPanel P
    UICheckBox All boxes=One sound=tick
    UICheckBox One boxes=Last at=0,100
    UICheckBox Last at=0,200
)");
    for (const char* name : {"All", "One", "Last"})
        Find<UICheckBox>(name).onValueChanged.Add(bind<&Listener::OnBox>(listener.get()));
    Tap("All");
    // One is set silently, and the change stops there: Last, which is linked to One, stays off.
    EXPECT_EQ(Told(), "All=on tick ");
    EXPECT_TRUE(Find<UICheckBox>("One").isOn());
    EXPECT_FALSE(Find<UICheckBox>("Last").isOn());
    Tap("One");
    Find<UICheckBox>("All").SetIsOn(true);   // it doesn't change; only the others follow
    EXPECT_EQ(Told(), "One=off ");
    EXPECT_TRUE(Find<UICheckBox>("One").isOn());
    Find<UICheckBox>("All").SetInteractable(false);
    Tap("All");
    EXPECT_EQ(Told(), "");
}
}   // namespace
