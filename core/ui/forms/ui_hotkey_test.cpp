/*
 * Plays a person at the keyboard on small scenes written as text, and checks which button gets
 * clicked, which field has the focus and what text it holds. The scene is shown first, then Listen
 * connects its buttons to an Ear, which collects the names of the clicked ones in a string. Type
 * posts a key, runs a few frames, and returns and empties that string, so a check sees the clicks
 * since the last one. The number of frames between steps is part of each test: 3 are a quick
 * second press, while 40 are enough for the player to have seen a change.
 */
#include "base/test_listener.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/test_stage.h"
#include "core/ui/ui_button.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// Googletest makes a new fixture for each test, so each begins with an empty Ear whose pointers
// are null.
struct Keyboards : testing::Test, TestStage {
    struct Ear : Object {
        // Clicks by key and by finger both end up here. The trailing space separates the names, so
        // two clicks on Read give "Read Read ". If missing is set, the keyboard is handed over
        // from within the click, like a form that sends the player to the field they forgot.
        void OnClick(UIButton& button) {
            said += button.Owner().Name() + " ";
            if (missing) UIKeyboard::Instance().Give(*missing);
        }

        // Stands in for onEscape and writes to the same string as the clicks, so one comparison
        // shows whether a button or the fallback has answered.
        void OnFree() { said += "free "; }
        // Needs shown to be set before the first text arrives, since it is used without a null
        // check.
        void OnTyped(const std::string& text) { shown->SetActive(!text.empty()); }
        std::string said;
        UIInputField* missing = nullptr;
        UIButton* shown = nullptr;
    };

    // Looks the buttons up by name, so their scene must have been shown. Buttons of a window that
    // is switched off are found too, which some tests rely on.
    void Listen(std::initializer_list<const char*> buttons) {
        for (const char* const name : buttons)
            Find<UIButton>(name).onClick.Add(bind<&Ear::OnClick>(ear.get()));
    }

    // The key goes down and up before the next frame, and three frames let it take effect. The
    // result also contains clicks from earlier taps that nobody has collected yet.
    std::string Type(const KeyPress& key) {
        engine.Input().PostKey(key, true);
        engine.Input().PostKey(key, false);
        Frames(3);
        return std::exchange(ear->said, {});
    }

    const Ref<Ear> ear = make<Ear>();
};

// Password comes first in the scene but lies lower, at -40 against 60, so Tab must go by position
// to reach Account first. Hidden would be the topmost, but it is inactive and must be skipped.
TEST_F(Keyboards, FillAFormAndSendIt) {
    Show(R"(
UIPanel Form
    UIInputField Password at=0,-40 size=240,60 mode=Password
    UIInputField Account at=0,60 size=240,60
    UIInputField Hidden at=0,160 size=240,60 active=false
    UIButton Send at=0,-200
        + UIHotkey)");
    Listen({"Send"});
    // All keys at once, as sent by a fast typist or a program.
    Input& input = engine.Input();
    for (const char* const word : {"ann", "secret"}) {
        input.PostKey({"tab"}, true);
        input.PostKey({"tab"}, false);
        input.PostText(word);
    }
    // Both Tabs and both words are queued before the first frame. Each word must wait for the Tab
    // before it to move the focus, otherwise "ann" would be lost or end up in Password.
    Frames(8);
    EXPECT_EQ(Find<UIInputField>("Account").Text(), "ann");
    EXPECT_EQ(Find<UIInputField>("Password").Text(), "secret");
    Type({.key = "tab", .shift = true});
    EXPECT_TRUE(Find<UIInputField>("Account").Focus);
    EXPECT_EQ(Type({"return"}), "Send ");
    // Sending must have left the keyboard with Account. Without a focused field, Tab would start
    // at the top and reach Account again instead of Password.
    Type({"tab"});
    EXPECT_TRUE(Find<UIInputField>("Password").Focus);
}

TEST_F(Keyboards, ReturnToTheFieldAfterSending) {
    Show("UIPanel Beside\n    UIButton Help at=0,300");
    // The margin leaves a strip uncovered, so Help on the screen below can still be tapped, while
    // a tap on Form stays within the form.
    const Ref<UIPanel> form = Show(R"(
UIPanel Form
    UIImage Back anchor=fill margin=0,0,0,120
        + UIHotArea
    UIInputField Name at=0,60 size=240,60
    UIButton Send at=0,-200
        + UIHotkey)");
    const Ref<UIPanel> refusal = Show(R"(
UIPanel Refusal
    UIImage Dark anchor=fill
        + UIHotArea
    UIButton Ok
        + UIHotkey key=Both)");
    refusal->SetActive(false);
    Listen({"Send", "Ok"});
    const UIInputField& name = Find<UIInputField>("Name");
    const auto write = [&](const char* text) {
        engine.Input().PostText(text);
        Frames(3);
        return name.Text();
    };
    Type({"tab"});
    EXPECT_EQ(write("ann"), "ann");
    // Each closes the refusal, and the field keeps the keyboard.
    for (const char* const key : {"return", "escape"}) {
        EXPECT_EQ(Type({"return"}), "Send ");
        refusal->SetActive(true);
        // Lets more than half a second pass. Sooner, the key would count as part of the Return
        // that pressed Send, and the refusal would stay unanswered.
        Frames(40);
        EXPECT_EQ(Type({key}), "Ok ");
        refusal->SetActive(false);
        Frames(40);
        EXPECT_TRUE(name.Focus) << key;
        EXPECT_EQ(write("bob"), "bob");   // replaces the refused name
    }

    // Sending by finger also finishes the text, so "cleo" replaces "bob". A tap within the form
    // merely pauses, so "patra" is added to it. A tap on another screen takes the keyboard away,
    // and "x" goes nowhere.
    Tap("Send");
    EXPECT_EQ(write("cleo"), "cleo");
    Tap("Form");
    EXPECT_EQ(write("patra"), "cleopatra") << "they haven't sent it yet";
    Tap("Help");
    EXPECT_EQ(write("x"), "cleopatra") << "they have left it";
}

// However the player answers a window that appears while they are typing.
TEST_F(Keyboards, KeepTypingWhenAWindowCoversTheField) {
    Show(R"(
UIPanel Form
    UIInputField Name at=0,60 size=240,60
    UIButton Send at=0,-200
        + UIHotkey)");
    const Ref<UIPanel> call = Show(R"(
UIPanel Call
    UIImage Dark anchor=fill
        + UIHotArea
    UIButton Ok
        + UIHotkey key=Both)");
    Listen({"Send", "Ok"});
    // The text expected so far. It grows by "a" and "b" in each of the three rounds and ends as
    // "abababc", so a letter lost or a text replaced in one round also fails the later checks.
    std::string written;
    const auto write = [&](const char* text) {
        engine.Input().PostText(text);
        Frames(3);
        EXPECT_EQ(Find<UIInputField>("Name").Text(), written += text);
    };
    call->SetActive(false);
    Type({"tab"});
    for (const char* const way : {"escape", "return", "finger"}) {
        write("a");
        call->SetActive(true);
        Frames(40);
        // The window already covers the field, yet the letter must still reach it.
        write("b");
        if (way == std::string("return")) EXPECT_EQ(Type({way}), "") << "it was for their line";
        if (way == std::string("finger")) Tap("Ok");
        // No key is called "finger", so in that round the click is taken straight from the Ear.
        // After "return", this is the second press: the first was swallowed, and this one presses
        // Ok without a wait.
        EXPECT_EQ(way == std::string("finger") ? std::exchange(ear->said, {}) : Type({way}), "Ok ");
        call->SetActive(false);
        Frames(40);
    }
    write("c");
}

// Like a new account before its terms are accepted.
TEST_F(Keyboards, KeepTypingWhileSendingIsDisabled) {
    Show(R"(
UIPanel Form
    UIInputField Name at=0,60 size=240,60
    UIButton Send at=0,-200 interactable=false
        + UIHotkey)");
    Type({"tab"});
    // A Return that presses nothing must not count as sending. Otherwise "patra" would replace
    // "cleo" instead of continuing it.
    for (const char* const part : {"cleo", "patra"}) {
        engine.Input().PostText(part);
        Type({"return"});
    }
    EXPECT_EQ(Find<UIInputField>("Name").Text(), "cleopatra");
}

// If the program corrects a selected number, the next key still replaces it.
TEST_F(Keyboards, HandleTextSetByTheProgram) {
    Show(R"(
UIPanel Form
    UIInputField Number at=0,60 size=240,60
        + UITakesKeys)");
    UIInputField& number = Find<UIInputField>("Number");
    const auto write = [&](const char* text) {
        engine.Input().PostText(text);
        Frames(2);
        return number.Text();
    };
    // Gives UITakesKeys time to hand over the keyboard, so that the texts below are set in a field
    // being edited.
    Frames(2);
    number.SetText("5");
    number.SetText("10");
    EXPECT_EQ(write("7"), "107");   // a text set in an empty field isn't selected
    UIKeyboard::Instance().Give(number);
    Type({.key = "a", .control = true});
    // The selection must cover the new text as well. If it were lost, "30" would be added to
    // "250".
    number.SetText("250");
    EXPECT_EQ(write("30"), "30");
    number.SetText("");   // it was sent
    write("4");
    // Escape takes back the "4" and returns to the text before it. That must be the empty one set
    // by the program, not the "30" from before.
    Type({"escape"});
    EXPECT_EQ(number.Text(), "") << "what was sent isn't there again";
}

// Otherwise the rest of the line would give orders in a battle. Only what the player opens over the chat gets
// the keys, until it is closed.
TEST_F(Keyboards, StayInAChatUntilItIsClosed) {
    Show("UIPanel Battle\n    UIButton Skill at=0,-200\n    UIButton Shop at=0,200");
    Show(R"(
UIPanel Chat
    UIInputField Line at=0,60 size=240,60
        + UITakesKeys writesOn
    UIButton Channel at=0,-60)");
    const Ref<UIPanel> goods = Show(R"(
UIPanel Goods
    UIImage Back anchor=fill
        + UIHotArea
    UIButton Close at=0,-60
        + UIHotkey key=Escape)");
    goods->SetActive(false);
    const TestListener<void()> onShop = [&] { goods->SetActive(true); },
                               onClose = [&] { goods->SetActive(false); };
    Find<UIButton>("Shop").onClick.Add(onShop);
    Find<UIButton>("Close").onClick.Add(onClose);
    UIInputField& line = Find<UIInputField>("Line");
    std::string sent;
    // Confirmed tells a sent line from editing that ended in another way, so opening the shop
    // doesn't change sent.
    const TestListener onEnd = [&](const std::string& text) {
        if (line.Confirmed) sent = text;
    };
    line.SetFinishListener(onEnd);
    Frames(2);
    // Channel belongs to the chat, Skill and Battle lie outside it, and Shop opens a window over
    // it. After each of the first three taps the next "go " must still reach the line, which then
    // holds it four times.
    for (const char* const button : {"Channel", "Skill", "Battle", "Shop"}) {
        engine.Input().PostText("go ");
        Frames(2);
        Tap(button);
    }
    EXPECT_FALSE(line.Focus);
    // Goods has the keys now. If the "n" reached the chat, the line sent below would end in
    // "nnow".
    engine.Input().PostText("n");   // buys something
    Type({"escape"});
    engine.Input().PostText("now");
    Type({"return"});
    EXPECT_EQ(sent, "go go go go now");

    // While heroes are chosen, players can write without opening the chat.
    line.Owner().Get<UITakesKeys>()->SetEnabled(false);
    line.SetText("");
    engine.Input().PostText("I take ");
    Frames(2);
    Tap("Skill");
    engine.Input().PostText("him");
    Type({"return"});
    EXPECT_EQ(sent, "I take him");

    // Escape throws the whole line away.
    for (const char* const part : {"or ", "her"}) {
        engine.Input().PostText(part);
        Frames(2);
        Tap("Skill");
    }
    // Both parts must go, not just "her", which was typed after the last tap.
    Type({"escape"});
    EXPECT_EQ(line.Text(), "");
}

// However the player has left a window in which they were typing.
TEST_F(Keyboards, ReturnToTheChatWhenAWindowCloses) {
    Show(R"(
UIPanel Chat
    UIInputField Line at=0,60 size=240,60
        + UITakesKeys writesOn)");
    const Ref<UIPanel> search = Show(R"(
UIPanel Search
    UIImage Dark anchor=fill
        + UIHotArea
    UIInputField Name at=0,60 size=240,60
        + UITakesKeys
    UIButton Close at=0,-60
        + UIHotkey key=Escape)");
    const UIInputField &line = Find<UIInputField>("Line"), &name = Find<UIInputField>("Name");
    // In the "answer" round the player does nothing and the program closes the window. In the
    // other two, the chat must still wait until the window is really gone.
    for (const char* const way : {"escape", "finger", "answer"}) {
        Frames(2);
        EXPECT_TRUE(name.Focus) << way;
        if (way == std::string("escape")) Type({way});
        if (way == std::string("finger")) Tap("Close");
        EXPECT_FALSE(line.Focus) << way;
        search->SetActive(false);
        Frames(2);
        EXPECT_TRUE(line.Focus) << way;
        // Showing the window again lets its UITakesKeys take the keyboard back from the chat for
        // the next round.
        search->SetActive(true);
    }
}

// The player was removed from a room. The chat that replaces the room's is public.
TEST_F(Keyboards, DontTypeIntoAChatThatReplacedAnother) {
    const Ref<UIPanel> room = Show("UIPanel Room\n UIInputField Team size=240,60\n  + UITakesKeys writesOn"),
                       town = Show("UIPanel Town\n UIInputField All size=240,60\n  + UITakesKeys writesOn\n"
                                   " UIButton Send at=0,-200\n  + UIHotkey\n UIButton Hat at=0,200");
    town->SetActive(false);
    Listen({"Send"});
    Frames(2);
    engine.Input().PostText("We mu");
    Frames(2);
    EXPECT_EQ(Find<UIInputField>("Team").Text(), "We mu");
    // Called before the rooms are exchanged, so that Town's field can't receive the rest of "We
    // must hide" when it appears.
    UIKeyboard::Instance().IgnoreTyping();
    room->SetActive(false);
    town->SetActive(true);
    // The second round shows that neither 40 frames nor the ignored Return ends the silence. The
    // tap on Hat below does.
    for (int i = 0; i < 2; ++i) {
        engine.Input().PostText("st hide");
        Frames(40);
        EXPECT_EQ(Type({"return"}), "");
        EXPECT_EQ(Find<UIInputField>("All").Text(), "");
    }
    Tap("Hat");
    EXPECT_TRUE(Find<UIInputField>("All").Focus);
}

// Tab goes to the input field first, although Read lies above it, and then through the other
// controls from top to bottom: Read, Agree, Female.
TEST_F(Keyboards, ReachAllOfAForm) {
    Show(R"(
UIPanel Form
    UIButton Read at=0,300
    UIInputField Name at=0,100 size=240,60
    UICheckBox Agree at=0,0
    UIRadio Female at=0,-100
    UIButton Send at=0,-200
        + UIHotkey)");
    Listen({"Read", "Send"});
    const UICheckBox& agree = Find<UICheckBox>("Agree");
    const auto isMarked = [&](const char* name) { return Find<UIComponent>(name).Owner().Find("KeyRing"); };
    Type({"space"});
    EXPECT_FALSE(agree.isOn()) << "nobody has gone there";
    Type({"tab"});
    EXPECT_TRUE(Find<UIInputField>("Name").Focus);
    Type({"tab"});
    EXPECT_FALSE(Find<UIInputField>("Name").Focus);
    EXPECT_TRUE(isMarked("Read"));
    // The button reached with Tab comes before Send, although Send has the Enter key. Both presses
    // count, even in quick succession.
    EXPECT_EQ(Type({"space"}) + Type({"return"}), "Read Read ");
    Type({"tab"});
    EXPECT_FALSE(isMarked("Read"));
    EXPECT_TRUE(isMarked("Agree"));
    Type({"space"});
    EXPECT_TRUE(agree.isOn());
    Type({"tab"});
    Type({"space"});
    EXPECT_TRUE(Find<UIRadio>("Female").Selected());
    Frames(40);
    // Return doesn't press the radio that was reached last, so it goes to Send, and the keyboard
    // returns to the form's field.
    EXPECT_EQ(Type({"return"}), "Send ");
    EXPECT_TRUE(Find<UIInputField>("Name").Focus) << "to mend it";
}

TEST_F(Keyboards, CloseDrawersBeforeTheirScreen) {
    Show(R"(
UIPanel Screen
    UIButton Drawer at=0,-100
        + UIHotkey key=Escape
    UIButton Leave at=0,300
        + UIHotkey key=Escape yields)");
    Listen({"Drawer", "Leave"});
    EXPECT_EQ(Type({"escape"}), "Drawer ");
    // No wait is needed before the next Escape, unlike after an Enter.
    Find<UIButton>("Drawer").SetActive(false);
    EXPECT_EQ(Type({"escape"}), "Leave ");
}

// The player can't have read yet what appears after the first Enter.
TEST_F(Keyboards, TwoQuickEntersAnswerOnlyOneWindow) {
    Show("UIPanel Page\n    UIButton Go\n        + UIHotkey");
    const Ref<UIPanel> question = Show(R"(
UIPanel Question
    UIImage Dark anchor=fill
        + UIHotArea
    UIButton Yes
        + UIHotkey)");
    Listen({"Go", "Yes"});
    EXPECT_EQ(Type({"return"}), "Yes ");
    EXPECT_EQ(Type({"return"}), "");   // still counts as the same answer
    question->SetActive(false);
    // Posted six frames after the Return that pressed Yes, so Go must not react, although nothing
    // covers it any more. The last Return follows 39 frames after Yes and counts as new.
    EXPECT_EQ(Type({"return"}), "");
    Frames(30);
    EXPECT_EQ(Type({"return"}), "Go ");   // after a pause, it is a new answer
}

// In a battle, the second line would give orders if the chat stayed closed.
TEST_F(Keyboards, WriteOneLineAfterAnother) {
    Show("UIPanel Battle\n    UIButton Open\n        + UIHotkey opensChat");
    const Ref<UIPanel> chat = Show(R"(
UIPanel Chat
    UIInputField Line size=240,60
        + UITakesKeys writesOn
    UIButton Close at=0,-200
        + UIHotkey key=Both)");
    Listen({"Open", "Close"});
    Frames(2);
    engine.Input().PostText("gg");
    Frames(2);
    EXPECT_EQ(Type({"return"}), "Close ");
    chat->SetActive(false);
    EXPECT_EQ(Type({"return"}), "") << "a double press";
    // Open is pressed 16 frames after Close, sooner than another button would be, because it opens
    // the chat and Close belonged to one. After Open itself, 13 frames aren't enough.
    Frames(10);
    EXPECT_EQ(Type({"return"}), "Open ");
    Frames(10);
    EXPECT_EQ(Type({"return"}), "") << "the last button wasn't one of the chat";
}

// The key was meant for what the player saw before.
TEST_F(Keyboards, IgnoreWindowsThatJustAppeared) {
    Show("UIPanel Page\n    UIButton Close\n        + UIHotkey key=Both");
    const Ref<UIPanel> call = Show(R"(
UIPanel Call
    UIImage Dark anchor=fill
        + UIHotArea
    UIButton NotNow
        + UIHotkey key=Both)");
    Listen({"Close", "NotNow"});
    call->SetActive(false);
    // Puts the last input far into the past, so the window counts as one that appeared by itself.
    Frames(100);
    call->SetActive(true);
    EXPECT_EQ(Type({"escape"}), "");
    EXPECT_EQ(Type({"return"}), "");
    Frames(40);
    EXPECT_EQ(Type({"escape"}), "NotNow ");
    call->SetActive(false);
    call->SetActive(true);   // this one was asked for by the player
    EXPECT_EQ(Type({"escape"}), "NotNow ");
}

// A player who has just pressed something else hasn't asked for an invitation, either.
TEST_F(Keyboards, IgnoreInvitationsThatJustAppeared) {
    Show("UIPanel Page\n    UIButton Next at=0,-200\n        + UIHotkey key=Escape");
    const Ref<UIPanel> invitation = Show(
        "UIPanel Invitation\n    + UIUnasked\n    UIButton No size=4000,4000\n        + UIHotkey key=Escape");
    invitation->SetActive(false);
    Listen({"Next", "No"});
    EXPECT_EQ(Type({"escape"}), "Next ");
    // Appears just after a key press, which would normally make it count as asked for. UIUnasked
    // prevents that, so the next Escape is ignored.
    invitation->SetActive(true);
    EXPECT_EQ(Type({"escape"}), "");
    Frames(40);
    EXPECT_EQ(Type({"escape"}), "No ");
}

// A menu covers the center of the area behind it.
TEST_F(Keyboards, CloseAMenuInFrontOfItsCover) {
    // Back lies in front of Cover and hides its center, but a finger could still press Cover
    // around the menu. Testing the center alone would miss it. Cover also lies over Leave, which
    // must wait until the menu is gone.
    Show(R"(
UIPanel Screen
    UIButton Leave at=0,300
        + UIHotkey key=Escape
    UIComponent Menu size=200,200 at=300,0
        UIButton Cover size=4000,4000
            + UIHotkey key=Escape
        UIImage Back anchor=fill
            + UIHotArea)");
    Listen({"Leave", "Cover"});
    EXPECT_EQ(Type({"escape"}), "Cover ");
    Find<UIComponent>("Menu").SetActive(false);
    EXPECT_EQ(Type({"escape"}), "Leave ");
}

// A screen that waits for its turn is outside the visible area.
TEST_F(Keyboards, IgnoreButtonsOutsideTheScreen) {
    // Go is active and nothing covers it, so its position is what keeps the keys from pressing it.
    Show("UIPanel Next\n    UIButton Go at=5000,5000\n        + UIHotkey key=Both");
    Listen({"Go"});
    EXPECT_EQ(Type({"return"}), "");
    EXPECT_EQ(Type({"escape"}), "");
}

TEST_F(Keyboards, TypeIntoTheFieldOfANewWindow) {
    Show("UIPanel Page\n    UIButton Ask\n        + UIHotkey");
    const Ref<UIPanel> window = Show(R"(
UIPanel Window
    UIImage Dark anchor=fill
        + UIHotArea
    UIInputField Name at=0,60 size=240,60
        + UITakesKeys
    UIButton Ok at=0,-60
        + UIHotkey)");
    const UIInputField& name = Find<UIInputField>("Name");
    window->SetActive(false);
    Listen({"Ask", "Ok"});
    EXPECT_FALSE(name.Focus);
    EXPECT_EQ(Type({"return"}), "Ask ");
    window->SetActive(true);
    EXPECT_EQ(Type({"return"}), "") << "the second of two quick ones";
    engine.Input().PostText("ann");
    Frames(2);
    EXPECT_EQ(name.Text(), "ann");
    EXPECT_EQ(Type({"return"}), "Ok ") << "whoever has typed something knows what they answer";
    // From now on the old text is continued: "ann" and "a" give "anna". Without this, the text
    // would be selected on showing and replaced by "a".
    name.Owner().Get<UITakesKeys>()->writesOn = true;
    window->SetActive(false);
    window->SetActive(true);
    Frames(2);
    engine.Input().PostText("a");
    Frames(2);
    EXPECT_EQ(name.Text(), "anna");
}

TEST_F(Keyboards, MoveToAFieldLeftEmpty) {
    Show(R"(
UIPanel Form
    UIInputField Account at=0,60 size=240,60
    UIInputField Password at=0,-40 size=240,60
    UIButton Send at=0,-200
        + UIHotkey)");
    Listen({"Send"});
    ear->missing = &Find<UIInputField>("Password");
    Type({"tab"});
    engine.Input().PostText("ann");
    Frames(3);
    EXPECT_EQ(Type({"return"}), "Send ");
    // The field chosen during the click must win over the usual return to Account, which was being
    // edited.
    EXPECT_TRUE(Find<UIInputField>("Password").Focus);
}

TEST_F(Keyboards, PressASendButtonThatTypingRevealed) {
    Show("UIPanel Chat\n UIInputField Line size=240,60\n  + UITakesKeys writesOn\n"
         " UIButton Send at=0,-200 active=false\n  + UIHotkey");
    Listen({"Send"});
    ear->shown = &Find<UIButton>("Send");
    Find<UIInputField>("Line").SetValueChangeListener(bind<&Ear::OnTyped>(ear.get()));
    // Without recent input, Send would count as appearing by itself. The typing that reveals it
    // must make it count as asked for, so that Return works two frames later.
    Frames(100);
    engine.Input().PostText("hi");
    Frames(2);
    EXPECT_EQ(Type({"return"}), "Send ");
}

TEST_F(Keyboards, AnswerOnlyTheTopmostWindow) {
    UIKeyboard::Instance().onEscape = bind<&Ear::OnFree>(ear.get());
    Show("UIPanel Screen\n    UIButton Back at=0,300\n        + UIHotkey key=Escape");
    const Ref<UIPanel> window = Show(R"(
UIPanel Question
    UIImage Dark anchor=fill
        + UIHotArea
    UIButton Yes at=-150,0
        + UIHotkey
    UIButton No at=150,0
        + UIHotkey key=Escape)");
    Listen({"Back", "Yes", "No"});
    EXPECT_EQ(Type({"return"}), "Yes ");
    EXPECT_EQ(Type({"escape"}), "No ");
    // The window stays open but has no button left for Escape. Back is still covered, so after the
    // pause the key goes to onEscape.
    Find<UIButton>("No").SetInteractable(false);
    EXPECT_EQ(Type({"escape"}), "") << "they haven't seen yet that it closed";
    Frames(40);
    EXPECT_EQ(Type({"escape"}), "free ");
    window->SetActive(false);
    EXPECT_EQ(Type({"escape"}), "Back ");
    EXPECT_EQ(Type({"return"}), "");
}
}   // namespace
