/*
 * Tests the windows from the outside: they are opened through Window, tapped and timed on a
 * PanelStage, and judged by the texts on the screen and the answers that reach the callbacks. The
 * fixture Windows turns answers into words, which a test collects with Heard. Frames and Seconds
 * let the queue, the panels and their timers move on, so the order of opening, waiting and
 * checking matters in these tests. The last test checks no texts but draws the windows as pictures
 * for several screens and languages.
 */
#include "base/test_listener.h"
#include "core/app/ports.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/events.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/common_window_mgr.h"
#include "core/panels/windows/must_choose.h"
#include "core/panels/windows/ui_tips.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/text/ui_text.h"
#include "protocol/messages/answer_codes.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// The callbacks made by Hear hold a pointer to this fixture and append to heard. The words end in
// a space, so that two answers in a row would be seen as "yes yes " and not pass for one.
struct Windows : testing::Test, PanelStage {
    std::string Text(const char* name, const char* panel = "WindowConfirmPanel") {
        return panels.FindUI(panel)->View()->Owner().Find(name)->Get<UIText>()->text();
    }

    // An empty result stands for a closed panel, which lets a test compare with "" instead of
    // asking Open first.
    std::string Shown() { return Open() ? Text("ContentText") : ""; }
    bool Open() { return panels.IsShow("WindowConfirmPanel"); }

    // Records the player's answers, in words.
    WindowOptions Hear(WindowOptions options = {}) {
        // All three callbacks are replaced, whatever the given options had; the other options are
        // kept.
        options.okCallback = [this](bool ok) { heard += ok ? "yes " : "no "; };
        options.closeCallback = [this] { heard += "closed "; };
        options.timeoutCallback = [this] { heard += "late "; };
        return options;
    }

    // Reading empties the record, so the next check sees only what came after this one.
    std::string Heard() { return std::exchange(heard, {}); }
    std::string heard;
};

using enum UIEnum::WindowsPriority;

TEST_F(Windows, CanBeClosedByAClickAndReopened) {
    // The second round shows that nothing of the first answer is left: a panel that still counted
    // as answered would ignore the tap.
    for (int i = 0; i < 2; ++i) {
        Window::Alert("You are the champion", Hear());
        Frames(2);
        EXPECT_EQ(Shown(), "You are the champion");
        EXPECT_EQ(Text("TitleText") + Text("AlertText"), "NoticeOK");
        Tap("AlertButton");
        EXPECT_EQ(Heard(), "yes ");
        EXPECT_FALSE(Open());
    }
    Window::Confirm("Message.Quit", Hear({.okStr = "Really"}));   // only the first text is a key
    Frames(2);
    EXPECT_EQ(Shown() + Text("OKText") + Text("CancelText"), "QuitReallyCancel");
    // Windows are modal unless told otherwise, so a tap on the area around them does nothing.
    Tap("Box");
    EXPECT_TRUE(Open());
    Tap("CancelButton");
    EXPECT_EQ(Heard(), "no ");
}

// Follows one queue through several steps: a higher priority goes first, among equals the newer
// one does, and a window that was pushed aside comes back later.
TEST_F(Windows, AreShownByPriority) {
    Window::Alert("first");
    Frames();
    Window::Confirm("second", {.timeout = 10});
    Frames();
    EXPECT_EQ(Shown(), "second");   // it is the newer one
    Window::Alert("lost", {.priority = Disconnect});
    Window::Alert("third");
    Frames();
    EXPECT_EQ(Shown(), "lost");
    // Time spent behind other windows counts too. Of the 10 seconds of "second", 3 pass here, so
    // it returns with 7, and one more second leaves the 6 checked below.
    Seconds(3);
    Tap("AlertButton");
    EXPECT_EQ(Shown(), "third");
    Tap("AlertButton");
    EXPECT_EQ(Shown(), "second");
    Seconds(1);
    EXPECT_EQ(Text("OKText"), "OK (6)");
    Tap("CancelButton");
    EXPECT_EQ(Shown(), "first");
    // Its 2 seconds run out while "urgent" covers it, so it is never seen, and "first" comes next.
    Window::Alert("forgotten", {.timeout = 2, .priority = Default});
    Window::Alert("urgent", {.priority = Error});
    Seconds(2);
    Tap("AlertButton");
    EXPECT_EQ(Shown(), "first");
    Window::Alert("settled");
    Frames(2);
    // A window can be taken back by its text, without a tap; the one from before is shown again.
    CommonWindowMgr::Instance().Withdraw("settled");
    Frames(2);
    EXPECT_EQ(Shown(), "first");
    Window::CloseAllTipPanel();
    Frames(2);
    EXPECT_EQ(Shown(), "");
}

TEST_F(Windows, OfTheStartScenesShareTheQueue) {
    // Looks at the panel of the start scenes. Adding its text to Shown() below proves that only
    // one of the two panels is visible, since a second one would add its own text.
    const auto earlyText = [&] {
        return panels.IsShow("UIWindowConfirmPanel") ? Text("ContentText", "UIWindowConfirmPanel") : "";
    };
    StartSourcesWindow::Confirm("Use mobile data?");
    Frames(2);
    EXPECT_EQ(earlyText(), "Use mobile data?");
    // The more urgent alert uses the other panel, so the question has to be hidden there and
    // brought back after the tap.
    Window::Alert("lost", {.priority = Disconnect});
    Frames(2);
    EXPECT_EQ(Shown() + earlyText(), "lost");
    Tap("AlertButton");
    EXPECT_EQ(Shown() + earlyText(), "Use mobile data?");
    Window::CloseAlert();
    EXPECT_EQ(earlyText(), "");
}

TEST_F(Windows, WaitBehindRequestsFromOtherPlayers) {
    // The queue learns about the panel with the other players' requests only by these events, and
    // gets a frame to react to them.
    const auto raise = [&](EventWith<> event) {
        Raise(event);
        Frames();
    };
    Window::Alert("ordinary");
    raise(LobbyEvent::LOBBY_COMMON_WINDOW_USERCHECKPANEL_SHOW);
    EXPECT_EQ(Shown(), "");
    Window::Alert("newer");
    EXPECT_EQ(Shown(), "");
    // An error is important enough to be shown in spite of that panel. When the panel closes, the
    // error stays until it is answered, and then "newer" comes before "ordinary".
    Window::Alert("urgent", {.priority = Error});
    EXPECT_EQ(Shown(), "urgent");
    raise(LobbyEvent::LOBBY_COMMON_WINDOW_USERCHECKPANEL_CLOSE);
    EXPECT_EQ(Shown(), "urgent");
    Tap("AlertButton");
    EXPECT_EQ(Shown(), "newer");
}

TEST_F(Windows, AnswerAutomaticallyOnTimeout) {
    // The same 3 seconds are run for each kind of window. Without defaultConfirm, the big question
    // closes with no answer at all, while the small one says no. The row with isTimeoutCancel
    // shows its time on the cancel button and still ends with yes.
    const struct {
        // Calls through a pointer have no default arguments, so the options are passed in all
        // cases.
        void (*show)(const std::string&, const WindowOptions&);
        WindowOptions options;
        // The control, its text after one second, and the answer in the end.
        const char *text, *after, *heard;
    } cases[] = {
        {Window::Alert, {}, "AlertText", "OK (2)", "yes "},
        {Window::Confirm, {.okStr = "Go"}, "OKText", "OK (2)", "yes "},
        {Window::Confirm, {.defaultConfirm = false}, "OKText", "OK (2)", ""},
        {Window::Confirm, {.cancelStr = "No", .isTimeoutCancel = true}, "CancelText", "Cancel (2)", "yes "},
        {Window::ConfirmClose, {}, "OKText", "OK (2)", "closed "},
        {Window::ConfirmHint, {}, "ContentText", "text (2)", "late "},
        {Window::SmallConfirm, {}, "OKText", "OK (2)", "yes "},
        {Window::SmallConfirm, {.defaultConfirm = false}, "CancelText", "Cancel (2)", "no "},
    };
    for (const auto& c : cases) {
        WindowOptions options = Hear(c.options);
        // Set after Hear, so that the rows needn't repeat it: after 1 second 2 are left, as in the
        // expected texts, and 2 more end it.
        options.timeout = 3;
        c.show("text", options);
        Seconds(1);
        // The small question has a panel of its own, so its text must be looked up there.
        const bool isSmall = c.show == Window::SmallConfirm;
        EXPECT_EQ(Text(c.text, isSmall ? "WindowSmallConfirmPanel" : "WindowConfirmPanel"), c.after);
        Seconds(2);
        EXPECT_FALSE(Open() || panels.IsShow("WindowSmallConfirmPanel"));
        EXPECT_EQ(Heard(), c.heard) << c.text;
    }
}

TEST_F(Windows, DontKeepOptionsOfThePreviousOne) {
    // Both values differ from the defaults, so they would be noticed if the next window kept them.
    Window::Alert("terms", {.contentFontSize = 20, .contentAlignment = TextAnchor::MiddleLeft});
    Frames(2);
    Tap("AlertButton");
    Window::Confirm("Leave?", {.timeout = 2, .defaultConfirm = false});
    Window::Alert("behind it");
    Frames(2);
    EXPECT_EQ(Find<UIText>("ContentText").fontSize(), WindowOptions().contentFontSize);
    EXPECT_EQ(Find<UIText>("ContentText").alignment(), TextAnchor::MiddleCenter);
    // This is longer than the 2 seconds of "Leave?". It ends without an answer, and that must not
    // block the queue for the alert.
    Seconds(3);
    EXPECT_EQ(Shown(), "behind it");
    Tap("AlertButton");
}

TEST_F(Windows, CanOpenAnotherFromTheirCallback) {
    // The alert is opened while the question is still being answered. The question must then not
    // hide the panel that already shows its successor.
    Window::Confirm("Delete it?", {.okCallback = [](bool) { Window::Alert("It is gone"); }});
    Frames(2);
    Tap("OkButton");
    EXPECT_EQ(Shown(), "It is gone");
    Tap("AlertButton");
    EXPECT_EQ(Shown(), "");
    // A callback that throws must not leave its window on the screen, where it would block those
    // behind it.
    Window::Confirm("Fail?", {.okCallback = [](bool) { throw std::runtime_error("broken"); }});
    Frames(2);
    Tap("OkButton");
    EXPECT_EQ(Shown(), "");
}

TEST_F(Windows, CloseOnAnOutsideTapUnlessModal) {
    Window::Confirm("text", Hear({.model = false}));
    Frames(2);
    // The title belongs to the window, so this tap isn't one beside it, even though the window
    // isn't modal.
    finger.Tap(Middle("TitleText"));   // on the window
    Frames(2);
    EXPECT_TRUE(Open());
    const auto beside = [&] {
        // A point near the corner of the screen, which the window doesn't cover.
        finger.Tap({40, 40});
        Frames(2);
    };
    beside();
    EXPECT_EQ(Heard(), "no ");
    // The same tap gives another answer here: a window with a close button calls closeCallback,
    // not okCallback with false.
    Window::ConfirmClose("text", Hear({.model = false}));
    Frames(2);
    beside();
    EXPECT_EQ(Heard(), "closed ");
}

TEST_F(Windows, ShowTheTimeOfAStatus) {
    int left = 125;
    // Stands in for the player's statuses. It reads left by reference, so the test can move the
    // clock by changing that variable; types other than 4 have no time.
    Ports::PropStatusManager::SurplusTimes = [&](int type) {
        return type == 4 ? std::optional(left) : std::nullopt;
    };
    Window::Alert("Double gold: {0}", Hear({.statusType = 4, .contentFontSize = 22}));
    Frames(2);
    // 125 seconds are 2 minutes and 5 seconds. The braces in the text are replaced anew on each
    // update.
    EXPECT_EQ(Shown(), "Double gold: 02:05");
    // No tap follows: the alert answers itself with OK once nothing is left.
    left = 0;
    Frames(2);
    EXPECT_EQ(Heard(), "yes ");
}

TEST_F(Windows, HintsCloseAutomatically) {
    const auto gone = [this] { heard += "gone "; };
    // An empty message is replaced by the standard text for an unknown error.
    Window::Hint("", 2, gone);
    Frames(2);
    EXPECT_EQ(Text("ContentText", "WindowHintPanel"), "Something went wrong.");
    // Only half of its 2 seconds have passed, so the callback mustn't have been called yet.
    Seconds(1);
    EXPECT_EQ(Heard(), "");
    Window::Hint("second", 2, gone);   // replaces it, with its own duration
    Frames(2);
    EXPECT_EQ(Heard(), "gone ");
    EXPECT_EQ(Text("ContentText", "WindowHintPanel"), "second");
    // The first hint would have ended about now. If its timer were still running, it would close
    // the second one too early.
    Seconds(1);
    EXPECT_TRUE(panels.IsShow("WindowHintPanel"));
    Seconds(2);
    EXPECT_EQ(Heard(), "gone ");
    // This code is marked, so it is shown as a hint and doesn't enter the queue; 8151 isn't, and
    // becomes an alert.
    Window::ShowErrorCodeTip(AnswerCode::NotToBeSeen);
    Window::ShowErrorCodeTip(8151);
    EXPECT_TRUE(panels.IsShow("WindowHintPanel"));
    Frames(2);
    EXPECT_EQ(Shown(), "8151");
}

TEST_F(Windows, ShowRepeatedErrorsOnce) {
    Window::Alert("another");
    Frames();
    // No frames pass between the calls, so the queue has to know a request as soon as it was made,
    // not only when it is shown.
    for (int request = 0; request < 4; ++request) Window::ShowErrorCodeTip(8151);
    Frames(2);
    EXPECT_EQ(Shown(), "8151");
    Tap("AlertButton");
    EXPECT_EQ(Shown(), "another");
    // If one of the repeated errors had been queued as well, it would come up here instead of an
    // empty screen.
    Tap("AlertButton");
    EXPECT_EQ(Shown(), "");
}

// As when several results are shown one after another.
TEST_F(Windows, AHintMayBeFollowedByTheNextOne) {
    // Both hints use the same panel, and the second is opened by the first one's callback. Called
    // too early, it would be closed together with the first.
    Window::Hint("first", 1, [this] { Window::Hint("second", 1, [this] { heard += "told "; }); });
    Seconds(1);
    // The callback is handed to the main thread and not called directly, so it needs some frames
    // before the second hint appears.
    Frames(5);
    EXPECT_EQ(Text("ContentText", "WindowHintPanel"), "second");
    EXPECT_TRUE(panels.IsShow("WindowHintPanel"));
    Seconds(2);
    EXPECT_EQ(Heard(), "told ");
}

TEST_F(Windows, EscapeDoesntAnswerIfAChoiceIsRequired) {
    // Fails the test if the key gets past the window, which must swallow it even when it doesn't
    // answer.
    const TestListener below = [] { ADD_FAILURE() << "Escape has reached what is below"; };
    UIKeyboard::Instance().onEscape = below;
    const auto escape = [&](bool mustChoose) {
        WindowOptions options = Hear();
        // The callback is wrapped, not replaced, so an answer would still be recorded. The panel
        // recognises the wrapper by its type.
        if (mustChoose) options.okCallback = MustChoose{options.okCallback};
        Window::Confirm("again or quit?", options);
        Frames(40);   // the player has read it
        // Pressed and then released, like a real key.
        for (const bool down : {true, false}) engine.Input().PostKey({"escape"}, down);
        Frames(3);
        return Heard();
    };
    EXPECT_EQ(escape(false), "no ");
    EXPECT_EQ(escape(true), "");
    // The question is still waiting for one of its buttons.
    EXPECT_TRUE(Open());
}

TEST_F(Windows, ADoubleClickAnswersOneOfThem) {
    // Two alerts are needed: when the first one is gone, the second has its button in the same
    // place, under the finger.
    for (const char* const text : {"first", "second"}) Window::Alert(text, Hear());
    Frames(2);
    for (const float isSecond : {0, 1}) {
        // The first tap is marked with 0 and the second with 1, as the second half of a double
        // click. That half must not answer the alert that has just appeared.
        engine.Input().PostAxis("DoubleClick", isSecond);
        Tap("AlertButton");
    }
    EXPECT_EQ(Heard(), "yes ");
    EXPECT_TRUE(Open());
}

TEST_F(Windows, AskForALineOfText) {
    // Only the tip is a key here, so it appears as "Quit", while the title stays as it is.
    const auto ask = [&](bool model = true) {
        Window::Prompt({.placeHold = "name",
                        .tip = "Message.Quit",
                        .title = "Rename",
                        .callback = [this](const std::string& text) { heard += "'" + text + "' "; },
                        .model = model});
        Frames(2);
    };
    const auto open = [&] { return panels.IsShow("WindowPromptPanel"); };
    ask();
    EXPECT_EQ(Text("TitleText", "WindowPromptPanel") + Text("TipLabel", "WindowPromptPanel"), "RenameQuit");
    Find<UIInputField>("UIInputField").SetText("Ayla");
    Tap("OKButton");
    EXPECT_EQ(Heard(), "'Ayla' ");
    ask();
    // The field was cleared when the prompt closed, so "Ayla" is gone. Empty text is passed on
    // too; refusing it is up to the callback.
    Tap("OKButton");
    EXPECT_EQ(Heard(), "'' ");
    ask();
    Tap("CancelButton");
    EXPECT_FALSE(open());
    // In a prompt, model has the opposite effect from the one in WindowOptions: true lets a tap
    // outside close it. ClosePrompt then cleans up for the round where it stayed open.
    for (const bool model : {false, true}) {
        ask(model);
        finger.Tap({40, 40});   // outside the window
        Frames(2);
        EXPECT_EQ(open(), !model);
        Window::ClosePrompt();
        Frames(2);
    }
    // Neither the cancel button, the outside tap nor ClosePrompt calls the callback.
    EXPECT_EQ(Heard(), "");
}

TEST_F(Windows, KeepWhatWasTypedUntilItIsAccepted) {
    Window::Prompt({.callback = [](const std::string& name) {
        // Showing a hint is how a callback refuses the text: the prompt stays open if a hint is
        // visible afterwards.
        if (name.find(' ') != name.npos) Window::Hint("Hint.NoInput");
    }});
    Frames(2);
    auto& input = Find<UIInputField>("UIInputField");
    input.SetText("Ay la");
    // The second press happens while the hint of the first is still there, and the text must
    // survive both.
    for (int i = 0; i < 2; ++i) {
        Tap("OKButton");
        EXPECT_TRUE(panels.IsShow("WindowPromptPanel"));
        EXPECT_EQ(input.Text(), "Ay la");
    }
    // The prompt hides an old hint before it calls the callback. Otherwise this accepted text
    // would look refused.
    input.SetText("Ayla");   // the last hint is still visible
    Tap("OKButton");
    EXPECT_FALSE(panels.IsShow("WindowPromptPanel"));
}

TEST_F(Windows, TipsStandAboveTheFinger) {
    Show(R"(
UIPanel Bag
    UITipItem Middle size=60,60
    UITipItem Left anchor=left size=60,60
    UITipItem Right anchor=right size=60,60
    UITipItem Top anchor=top size=60,60)");
    // A negative `lower` is the expected lower edge of the tip, and 0 means that its upper edge
    // touches the top of the screen, where there is no room above the item. At the sides, the tip
    // is kept on the screen, so its left edge is 0 for "Left" and not centred on the item.
    const struct {
        const char* item;
        float left, lower;   // edges of its tip, from the screen's upper left corner
    } cases[] = {{"Middle", 440, -300}, {"Left", 0, -300}, {"Right", 880, -300}, {"Top", 440, 0}};
    for (const auto& [name, left, lower] : cases) {
        Find<UITipItem>(name).SetText("Sword", "It cuts.");
        finger.Press(Middle(name));
        Frames(2);
        const UIRect tip = Find<UINormalTipContent>("UINormalTipContent").UiRect();
        EXPECT_EQ(Text("DescriptionText", "TipsPanel"), "It cuts.");
        EXPECT_NEAR(tip.PositionUi().x, left, 1) << name;
        // Heights grow upwards from the upper left corner, so the lower edge is the position less
        // the height. Edges may be off by 1.
        EXPECT_NEAR(tip.PositionUi().y - (lower < 0 ? tip.Size().y : 0), lower, 1) << name;
        // The finger is still down: leaving the item is enough to close the tip, and lifting comes
        // only after the check.
        finger.Move({640, 600}, 2);   // off the item
        Frames(4);
        EXPECT_FALSE(panels.IsShow("TipsPanel")) << name;
        finger.Lift();
        Frames(2);
    }
}

// Writes pictures to look at: build/windows/*.png
TEST(WindowPictures, AreDrawnForEveryScreenAndLanguage) {
    // Three sizes and two languages make 6 stages with 6 pictures each, 36 in all. The test fails
    // only if one can't be drawn; how they look is for a person to judge.
    for (const Vector2 size : {Vector2(1280, 720), Vector2(1024, 768), Vector2(1560, 720)})
        for (const std::string language : {"en", "zh"}) {
            // A new stage for each round, so that windows left open in one don't appear in the
            // pictures of the next.
            PanelStage stage(size, language);
            ShowPanel("Hello", nullptr);
            // The size and the language are part of the name, as in en1280x720_alert.png, so that
            // no picture overwrites another.
            const std::string name =
                "build/windows/" + language + std::to_string(int(size.x)) + "x" + std::to_string(int(size.y));
            const auto save = [&](const char* what) { EXPECT_TRUE(stage.Draw(name + what + ".png")); };
            Window::Alert(
                language == "zh"
                    ? "你的队友邀请你加入房间，是否接受？房间号 10231，模式：5V5 匹配"
                    : "Your friend Ayla invites you to her room. It is number 10231, for five against five.",
                {.timeout = 9});
            save("_alert");
            Window::ConfirmClose("Decompress.Fail", {.title = "Notice.Friendly"});
            save("_confirm");
            std::string letter;
            // Twelve texts in six lines are far more than a usual message, to show how the panel
            // shrinks long ones.
            for (int i = 0; i < 6; ++i)
                letter += LocalText("Decompress.Fail") + LocalText("Update.NotStorage") + "\n";
            Window::Alert(letter);
            save("_letter");
            Window::Hint("Update.NotWIFI");
            save("_hint");
            Window::Prompt({.placeHold = "UI.Login.RoleName",
                            .tip = "Login.RoleNameNull",
                            .title = "UI.Login.CreateRole"});
            save("_prompt");
            // Closed first, so that the prompt isn't in the picture of the small question.
            Window::ClosePrompt();
            Window::SmallConfirm("Update.NotWIFI");
            save("_small");
        }
}
}   // namespace
