#pragma once
#include <string>

// A phone's on-screen keyboard. It has its own edit line, and the client's field follows that.
class ScreenKeyboard {
public:
    enum class State { Closed, Open, Done, Cancelled };   // Done, Cancelled: closed by the player

    struct Settings {
        int type = 0;   // one of the platform's keyboard types; 0 for any text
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

// A phone's own text box, on top of everything in the client. Whoever needs a text sets it up; what is typed
// comes back through the device's events. Desktops have none: there, texts are typed into the field itself.
class TextEntryBox {
public:
    virtual ~TextEntryBox() = default;
    virtual void SetText(const std::string& text) = 0;
    virtual void SetHint(const std::string& hint) = 0;
    virtual void SetMode(int mode) = 0;   // which characters are allowed, numbered as in input fields
    virtual void SetFilters(int filters) = 0;
    virtual void SetLengthLimit(int limit) = 0;   // below 1: unlimited
    virtual void Request() = 0;
    virtual void Cancel() = 0;
};

// For tests, which type on it through its members.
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
