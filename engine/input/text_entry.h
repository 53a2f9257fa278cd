#pragma once
#include <string>

// The keyboard that a phone shows on its screen. It has an edit line of its own, which the client's follows.
class ScreenKeyboard {
public:
    enum class State { Closed, Open, Done, Cancelled };   // the last two by the player
    struct Settings {
        int type = 0;   // of the platform's kinds; 0 for any text
        bool autocorrection = false, multiline = false, secure = false;
    };
    virtual ~ScreenKeyboard() = default;
    virtual void Open(const std::string& text, const Settings& settings) = 0;
    virtual void Close() = 0;
    virtual State GetState() const = 0;
    virtual std::string Text() const = 0;
    virtual void SetText(const std::string& text) = 0;
    virtual void HideEditLine(bool hide) = 0;   // the client shows the text itself
};

// A phone's own box for a text, over everything that the client shows. It is set up for whoever wants a text
// next; what is typed into it comes back through the device's events. A desktop has none: texts are typed
// where they stand.
class TextEntryBox {
public:
    virtual ~TextEntryBox() = default;
    virtual void SetText(const std::string& text) = 0;
    virtual void SetHint(const std::string& hint) = 0;
    virtual void SetMode(int mode) = 0;   // what may be typed, as input fields number it
    virtual void SetFilters(int filters) = 0;
    virtual void SetLengthLimit(int limit) = 0;   // below 1: none
    virtual void Request() = 0;
    virtual void Cancel() = 0;
};

// One for tests, which type on it through its members.
struct ScriptedKeyboard : ScreenKeyboard {
    void Open(const std::string& t, const Settings& s) override {
        text = t;
        settings = s;
        state = State::Open;
    }
    void Close() override { state = State::Closed; }
    State GetState() const override { return state; }
    std::string Text() const override { return text; }
    void SetText(const std::string& t) override { text = t; }
    void HideEditLine(bool hide) override { editLineHidden = hide; }

    State state = State::Closed;
    Settings settings;
    std::string text;
    bool editLineHidden = false;
};
