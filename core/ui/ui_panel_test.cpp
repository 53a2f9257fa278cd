/*
 * Runs panels through their whole lives on a test stage. Layouts come as indented text, a logic
 * object is attached to them, and the tests then compare callbacks, log lines, lookups and draw
 * calls with what is expected. Mail is the logic used where the order of the steps matters: its
 * steps append a word to one string, so a single comparison checks both which steps ran and in
 * what order.
 */
#include "base/log.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/test_stage.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_component_helper.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// Controls are bound by their names in the layout. The optional one may be absent without a log
// line, but one of the wrong type is still reported.
struct Mail : UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIButton> closeButton{this, "CloseButton"};
    Ctl<UIButton> replyButton{this, "ReplyButton", optional};
    std::string turns;

    void OnInit(UIPanel&) override {
        titleText->SetText("You have mail");
        closeButton->onClick.Add(bind<&Mail::OnClose>(this));
        turns += "init ";
    }

    void OnStart() override { turns += "start "; }
    void OnShow() override { turns += "show "; }
    void OnHide() override { turns += "hide "; }
    void OnEnd() override { turns += "end "; }
    void OnDeinit() override { turns += "deinit "; }

    // Runs inside the click of a button that belongs to the panel being recycled, so the panel
    // goes away while its own handler is still on the stack.
    void OnClose() {
        UIComponent::RecycleUIComponent(Proxy());
        titleText->SetText("closed");   // it is still safe to touch
    }
};

struct Panels : testing::Test, TestStage {};

// One logic object serves two panels in turn. The second round shows that its controls are bound
// anew and that its click handler works on the new button.
TEST_F(Panels, CanBeClosedByAClickAndReopened) {
    const auto mail = make<Mail>();
    for (int i = 0; i < 2; ++i) {
        const auto panel = Show("UIPanel P\n UIText TitleText\n UIButton CloseButton at=0,-100", mail);
        EXPECT_EQ(Find<UIText>("TitleText").text(), "You have mail");
        EXPECT_FALSE(mail->replyButton);
        // Hiding and showing again adds "hide show" but no second "start", which belongs to the
        // first showing only.
        panel->SetActive(false);
        panel->SetActive(true);
        Tap("CloseButton");
        // The reference turns false although it was never reset, because the panel it refers to
        // has ended.
        EXPECT_FALSE(panel);
        // The exchange also empties the string, so the second round starts from nothing.
        EXPECT_EQ(std::exchange(mail->turns, {}), "init start show hide show hide end deinit ");
        EXPECT_TRUE(UIHotAreaRegistry::Instance().Elements().empty());
        Frames();
        EXPECT_TRUE(device.calls.empty());
    }
}

TEST_F(Panels, WorkWithoutControlsThatTheirLayoutLacks) {
    const LogCapture log;
    const auto mail = make<Mail>();
    // One control is missing and two have the wrong type. Each gives one log line, and the missing
    // optional one would have given none.
    Show("UIPanel P\n UIImage CloseButton\n UIText ReplyButton", mail);
    EXPECT_EQ(log.Lines(),
              (std::vector<std::string>{"P has no GameUI.UIText TitleText",
                                        "P: CloseButton is a GameUI.UIImage, not a GameUI.UIButton",
                                        "P: ReplyButton is a GameUI.UIText, not a GameUI.UIButton"}));
    // OnInit uses the title and the close button without checking them, and still has to get to
    // its end.
    EXPECT_EQ(mail->turns, "init start show ");
}

TEST_F(Panels, DrawInTheirOrder) {
    Show("UIPanel A\n UIImage First sprite=ui/panel");
    Show("UIPanel B\n UIImage Second sprite=ui/close");
    // What is drawn last is on top, so the last draw call tells which panel is in front.
    const auto last = [&] { return device.calls.back().texture->name; };
    EXPECT_EQ(last(), "close");
    // B was in front as the later one; an order of 100 lifts A above it.
    Find<UIPanel>("A").SetOrder(100);
    Frames();
    EXPECT_EQ(last(), "panel");
}

TEST_F(Panels, ControlsAreFoundByTheirPath) {
    // Two texts share a name, so only the parent tells which of them was found.
    const auto panel = Show("UIPanel P\n UIContainer Row\n  UIText Name\n UIText Name");
    const LogCapture log;
    EXPECT_EQ(UIComponentHelper::FindUIComponent(panel.get(), {"Row", "Name"})->Parent()->Name(), "Row");
    // A control that exists but has another type gives null without a log line.
    EXPECT_EQ(UIComponentHelper::FindUIComponent<UIButton>(panel.get(), {"Row"}), nullptr);
    EXPECT_EQ(UIComponentHelper::FindUIComponent(panel.get(), {"<unknown>:[3]"}), nullptr);

    const auto listed = Show("UIPanel Q\n UIList L\n  + UIGridLayout\n  UIListItem Row size=100,100");
    UIList& list = Find<UIList>("L");
    list.SetCount(2);
    // Steps in angle brackets call a function instead of naming a child. Indexes start at 0: with
    // two items, [1] is the last one and [2] gives null.
    EXPECT_EQ(UIComponentHelper::FindUIComponent(listed.get(), {"L", "<getlistitem>:[1]"}),
              list.GetListItemAtIndex(1));
    EXPECT_EQ(UIComponentHelper::FindUIComponent(listed.get(), {"L", "<getlistitem>:[2]"}), nullptr);
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"Unknown function <unknown> in a control's steps"});
    EXPECT_EQ(UIComponentHelper::GetUIComponent<UIText>(panel.get(), "", true)->Parent(), panel.get());
    // A row's controls are its own.
    EXPECT_EQ(panel->DicComponent()["Name"]->Parent(), panel.get());
}

TEST_F(Panels, AreCreatedFromTemplatesByName) {
    const LogCapture log;
    EXPECT_FALSE(UIComponent::CreateUIComponent("Nowhere"));
    const Ref<UIComponent> hello = UIComponent::CreateUIComponent("Hello");
    ASSERT_TRUE(hello);
    const Ref<UIComponent> copy = UIComponent::CloneUiComponent(&hello->Owner());
    EXPECT_EQ(copy->Children().size(), hello->Children().size());
    // A clone can't be recycled by itself: the call is logged and the clone stays alive, while the
    // instance made by name does end.
    UIComponent::RecycleUIComponent(copy);
    UIComponent::RecycleUIComponent(hello);
    EXPECT_FALSE(hello);
    EXPECT_TRUE(copy);
    EXPECT_EQ(log.Lines(), (std::vector<std::string>{"Unknown screen or control Nowhere",
                                                     "Can't recycle Hello alone: it belongs to its screen"}));
}
}   // namespace
