/*
 * Drives text fields the way a player does: a stage is built from a short description, keys,
 * touches and compositions are posted to the engine's input, and the tests compare text, label,
 * caret and reports. The InputFields fixture opens the field, types into it and logs change and
 * finish reports in their order. Frames must run between posting and checking, which Type does by
 * itself. The last two tests swap in a scripted keyboard and an entry box, and detach them before
 * these local objects are gone.
 */
#include "core/events/game_event_manager.h"
#include "core/ui/events.h"
#include "core/ui/forms/ui_input_field_android.h"
#include "core/ui/forms/ui_input_field_engine.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// Types into fields, and records what they report to their screen.
struct InputFields : testing::Test, TestStage {
    struct Listener : Object {
        std::string log;
        void OnChange(const std::string& text) { log += text + ", "; }
        void OnFinish(const std::string& text) { log += "finished " + text + ", "; }
    };

    // `settings` continues the field's own line, while `more` adds lines after the button. The
    // listeners are set after the first frames, so the log holds no reports from the setup.
    UIInputField& Open(const std::string& settings, const std::string& more = "") {
        Show("UIPanel P\n UIInputField Field size=240,60 " + settings + "\n UIButton Other at=0,-200\n" +
             more);
        UIInputField& field = Find<UIInputField>("Field");
        field.TextLabel().SetFont(Font::Fixed());   // letters are half as wide as high: 14 units
        Frames();
        field.SetValueChangeListener(bind<&Listener::OnChange>(listener.get()));
        field.SetFinishListener(bind<&Listener::OnFinish>(listener.get()));
        return field;
    }

    // "left", "ctrl+shift+left", or a text in quotes.
    void Type(std::initializer_list<std::string_view> keys) {
        for (std::string_view key : keys) {
            // Only the leading quote marks a text; a closing one would be typed as well.
            if (key.starts_with('"')) {
                engine.Input().PostText(key.substr(1));
                Frames();
                continue;
            }
            KeyPress press;
            // The prefixes are tried in this order: "ctrl+shift+left" is split completely, but
            // "shift+ctrl+left" would leave "ctrl+left" as the key.
            for (const auto& [name, held] :
                 {std::pair("ctrl+", &KeyPress::control), std::pair("shift+", &KeyPress::shift)})
                if (key.starts_with(name)) {
                    press.*held = true;
                    key.remove_prefix(std::string_view(name).size());
                }
            press.key = key;
            engine.Input().PostKey(press, true);
            engine.Input().PostKey(press, false);
            Frames(2);
        }
    }

    std::string Told() { return std::exchange(listener->log, {}); }

    // The cast to a reference throws if the field has another implementation, so this is only for
    // tests without the phone's entry box.
    UIInputFieldEngine& Editor() {
        return dynamic_cast<UIInputFieldEngine&>(*Find<UIInputField>("Field").Impl());
    }

    const Ref<Listener> listener = make<Listener>();
};

TEST_F(InputFields, AcceptTypingAndReportChanges) {
    UIInputField& field = Open("lengthLimit=8");
    Type({"\"before"});   // no field has the keyboard yet
    Tap("Field");
    EXPECT_TRUE(field.Focus);
    EXPECT_TRUE(engine.Input().keyboardShown);
    // Typed letters are reported one by one. "left" goes before 你, so the backspace takes the
    // space and d lands between c and 你. The emoji is refused, and leaves neither text nor report.
    Type({"\"ab", "\"c 你", "left", "backspace", "\"🙂d"});
    EXPECT_EQ(Told(), "a, ab, abc, abc , abc 你, abc你, abcd你, ");
    // Five letters are copied, but only three of the eight places are free.
    Type({"ctrl+a", "ctrl+c", "end", "ctrl+v"});
    EXPECT_EQ(field.Text(), "abcd你abc");   // there is no room for more
    Told();
    Type({"return"});
    EXPECT_EQ(Told(), "finished abcd你abc, ");
    EXPECT_FALSE(field.Focus);
    EXPECT_FALSE(engine.Input().keyboardShown);

    Tap("Field");
    // Escape brings back the text from before the tap, and reports it as a change before the
    // finish.
    Type({"\"x", "escape"});   // all of it was selected
    EXPECT_EQ(Told(), "x, abcd你abc, finished abcd你abc, ");
    Tap("Field");
    Tap("Other");
    EXPECT_EQ(Told(), "finished abcd你abc, ");
}

TEST_F(InputFields, TakeWhatWasBeingComposedWhenThePlayerLeavesThem) {
    UIInputField& field = Open("", " UIInputField Next at=0,200\n");
    UIInputField& next = Find<UIInputField>("Next");
    next.TextLabel().SetFont(Font::Fixed());
    Tap("Field");
    Type({"\"a"});
    engine.Input().PostComposition("ni");
    Frames(2);
    EXPECT_EQ(field.TextLabel().text(), "ani");
    finger.Press(Middle("Next"));
    Frames();
    // Three checks in one: the first field's text and label are both "ani", and the next field's
    // label is empty, so the composition has not moved on to it.
    EXPECT_EQ(field.Text() + field.TextLabel().text() + next.TextLabel().text(), "aniani");
    finger.Lift();
    Frames(2);
    // Tab leads back to the first field with its text selected, so "b" replaces "ani".
    Type({"tab", "\"b"});   // keys are no longer left to the input method
    EXPECT_EQ(field.Text(), "b");
}

TEST_F(InputFields, MoveTheCaretAsPlayersExpect) {
    Open("");
    Tap("Field");
    Type({"\"one two"});
    // The backspace shows whether a selection is left. After "ctrl+a", "right" drops the selection
    // at its end, 7, and "left" goes to 6, so only the w is deleted. With two letters selected by
    // shift the caret is also at 2, but both letters go.
    const struct {
        std::initializer_list<std::string_view> keys;
        int caret;
        const char* deleted;   // what is left after a backspace
    } cases[] = {
        {{"home", "ctrl+right"}, 4, "onetwo"},          {{"end", "ctrl+left"}, 4, "onetwo"},
        {{"home", "right", "ctrl+left"}, 0, "one two"}, {{"home", "shift+right", "shift+right"}, 2, "e two"},
        {{"ctrl+a", "right", "left"}, 6, "one to"},     {{"home", "shift+end"}, 7, ""},
    };
    for (const auto& [keys, caret, deleted] : cases) {
        Find<UIInputField>("Field").SetText("one two");
        Type(keys);
        EXPECT_EQ(Editor().caretPosition(), caret) << deleted;
        Type({"backspace"});
        EXPECT_EQ(Find<UIInputField>("Field").Text(), deleted);
    }
}

TEST_F(InputFields, ScrollToTheCaret) {
    Open("");   // 200 units wide: 14 letters
    Tap("Field");
    // Of twenty letters the last 14 fit, as 14 * 14 is 196 of 200 units. Deleting the last one
    // later moves the start from g to f, which keeps the label full.
    Type({"\"abcdefghijklmnopqrst"});
    UIText& label = Find<UIInputField>("Field").TextLabel();
    EXPECT_EQ(label.text(), "ghijklmnopqrst");
    Type({"home"});
    EXPECT_EQ(label.text(), "abcdefghijklmn");
    Type({"end", "backspace"});
    EXPECT_EQ(label.text(), "fghijklmnopqrs");
    Frames(20);                   // two quick taps would select the word
    // The label starts at index 5 here, so seven letters further is position 12.
    finger.Tap(Middle("Text"));   // between the seventh and the eighth letter
    Frames(2);
    EXPECT_EQ(Editor().caretPosition(), 12);
    finger.Press(Middle("Text"));
    // The edge is 100 units from the middle, so the finger ends 10 units outside. Scrolling then
    // extends the selection from 12 to 0, and the backspace leaves the last seven letters.
    finger.Move(Middle("Text") - Vector2(110, 0), 3);   // leaves the label on the left side
    Frames(30);
    finger.Lift();
    Frames(2);
    EXPECT_EQ(label.text(), "abcdefghijklmn");
    Type({"backspace"});
    EXPECT_EQ(Find<UIInputField>("Field").Text(), "mnopqrs");
}

TEST_F(InputFields, KeepPasswordsToThemselves) {
    UIInputField& field = Open("mode=Password");
    Tap("Field");
    Type({"\"secret", "ctrl+a", "ctrl+c"});
    EXPECT_EQ(field.TextLabel().text(), "******");
    EXPECT_EQ(engine.Input().GetClipboard(), "");
    EXPECT_EQ(field.Text(), "secret");
    Type({"ctrl+x"});
    EXPECT_EQ(field.Text(), "");
    EXPECT_TRUE(field.HintLabel().Visiable());
}

TEST_F(InputFields, OfSeveralLinesScrollToTheCaret) {
    UIInputField& field = Open("mulitLine size=240,110");
    field.TextLabel().SetVerticalOverflow(VerticalWrapMode::Truncate);
    Tap("Field");
    Type({"\"one", "return", "\"two", "return", "\"three", "return", "\"four", "return", "\"five"});
    EXPECT_EQ(field.Text(), "one\ntwo\nthree\nfour\nfive");
    EXPECT_EQ(field.TextLabel().text(), "three\nfour\nfive");
    // The caret goes from 23 over 18 and 12 to 7, the end of the shorter "two". Only the last step
    // leaves the shown part, and scrolls it by one line.
    Type({"up", "up", "up"});
    EXPECT_EQ(field.TextLabel().text(), "two\nthree\nfour");
    Type({"backspace"});
    EXPECT_EQ(field.Text(), "one\ntw\nthree\nfour\nfive");   // in the second line, below the e of "five"
}

// In a text with several lines, a click places the caret and selects nothing.
TEST_F(InputFields, WithSeveralLinesKeepTheirTextWhenRefocused) {
    UIInputField& field = Open("mulitLine size=240,110");
    Tap("Field");
    Type({"\"Dear all"});
    Tap("Other");
    finger.Tap(Middle("Field"));
    Frames(3);
    Type({"end", "\"!"});
    EXPECT_EQ(field.Text(), "Dear all!");
    Type({"ctrl+a", "\"x"});
    EXPECT_EQ(field.Text(), "x");
    // The second SetText must leave the caret at the end, or the "!" would land elsewhere.
    field.SetText("");   // it was sent, and comes back
    field.SetText("Dear all");
    Type({"\"!"});
    EXPECT_EQ(field.Text(), "Dear all!");
}

TEST_F(InputFields, SelectTextWithTheMouse) {
    UIInputField& field = Open("");   // letters of 14 units, from the label's left side
    field.SetText("one two three");
    const auto corners = field.TextLabel().rectTransform().WorldCorners();
    // Starts in the middle of the label's left side. The 2 extra units stay in the left half of a
    // letter, so the point maps to that letter's own index. They are added on the screen, which
    // counts on one pixel per unit.
    const auto letter = [&](int index) {
        return UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[1]) / 2).XY() +
               Vector2(14.f * float(index) + 2, 0);
    };
    finger.Drag(letter(0), letter(4));   // also works with the first touch of the field
    Frames(8);
    Type({"\"X"});
    EXPECT_EQ(field.Text(), "Xtwo three");
    // Index 6 is the h of "three", and two quick taps select that word.
    finger.Tap(letter(6));
    finger.Tap(letter(6));
    Frames(8);
    Type({"ctrl+c", "\"Y"});
    EXPECT_EQ(field.Text(), "Xtwo Y");
    Type({"ctrl+c", "ctrl+backspace", "ctrl+v"});   // nothing is selected, so the clipboard keeps its text
    EXPECT_EQ(field.Text(), "Xtwo three");
}

TEST_F(InputFields, LimitPastedTextAndFilterNumbers) {
    UIInputField& field = Open("");
    Tap("Field");
    engine.Input().SetClipboard(std::string(200'000, 'a'));
    Type({"ctrl+v"});
    EXPECT_EQ(field.Text().size(), 5000u);
    // The pasted text has no comma, so a single one in the log means one report for the whole
    // paste.
    EXPECT_EQ(std::ranges::count(Told(), ','), 1);
    field.SetMode(InputFieldMode::IntegerNumber);
    Type({"ctrl+a", "\"1a-.2"});
    EXPECT_EQ(field.Text(), "12");
}

TEST_F(InputFields, FollowTheOnScreenKeyboard) {
    ScriptedKeyboard keyboard;
    engine.Input().screenKeyboard = &keyboard;
    UIInputField& field = Open("mode=Password lengthLimit=4");
    Tap("Field");
    EXPECT_EQ(keyboard.state, ScreenKeyboard::State::Open);
    EXPECT_TRUE(keyboard.settings.secure);
    // One letter too many: the field cuts the text and writes it back, so that keyboard and field
    // agree.
    keyboard.text = "12345";
    Frames();
    EXPECT_EQ(field.Text(), "1234");
    EXPECT_EQ(keyboard.text, "1234");
    keyboard.state = ScreenKeyboard::State::Cancelled;
    Frames();
    EXPECT_EQ(Told(), "1234, , finished , ");
    EXPECT_FALSE(field.Focus);
    engine.Input().screenKeyboard = nullptr;
}

// A stand-in for the phone's own text box, which records the calls.
struct Box : TextEntryBox {
    std::string log;
    void SetText(const std::string& text) override { log += "text=" + text + " "; }
    void SetHint(const std::string& hint) override { log += "hint=" + hint + " "; }
    void SetMode(int mode) override { log += "mode=" + std::to_string(mode) + " "; }
    void SetFilters(int filters) override { log += "filters=" + std::to_string(filters) + " "; }
    void SetLengthLimit(int limit) override { log += "limit=" + std::to_string(limit) + " "; }
    void Request() override { log += "open "; }
    void Cancel() override { log += "close "; }
    std::string Told() { return std::exchange(log, {}); }
};

TEST_F(InputFields, ShowTextFromThePhonesEntryBox) {
    Box box;
    // Set before Open, because the field sends its mode, limit and filters while it is being set
    // up.
    engine.Input().entryBox = &box;
    UIInputField& field = Open("lengthLimit=30 Hint.text=Name");
    EXPECT_EQ(box.Told(), "mode=0 limit=30 filters=1 ");
    const auto say = [&](UIInputFieldArgs::InputFieldAction action, const char* text) {
        UIInputFieldArgs args{action, text};
        Raise(LevelEventDefine::UI_InputField, args);
    };
    using enum UIInputFieldArgs::InputFieldAction;
    // No entry is open yet, so this must be ignored; the empty "text=" below shows that it was.
    say(Change, "early");
    Tap("Field");
    EXPECT_EQ(box.Told(), "limit=30 mode=0 text= hint=Name open ");
    say(Change, "abcdefghijklmnopqrst");
    EXPECT_EQ(field.TextLabel().text(), "abcdefghijklmn");   // as many letters as fit
    say(Done, "abc");
    EXPECT_EQ(Told(), "abcdefghijklmnopqrst, finished abc, ");
    EXPECT_EQ(box.Told(), "close ");
    Tap("Field");
    // Cancel keeps the text that comes with it, but reports nothing.
    say(Cancel, "ab");
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(field.Text(), "ab");
    Tap("Field");
    box.Told();
    Find<UIPanel>("P").SetActive(false);
    EXPECT_EQ(box.Told(), "close ");
    engine.Input().entryBox = nullptr;
}
}   // namespace
