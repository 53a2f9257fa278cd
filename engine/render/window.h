#pragma once
#include "engine/render/texture.h"
#include <memory>
#include <string>
#include <utility>

// The window on a desktop, or the whole screen of a phone, with a drawing context. It hands what players do
// to the engine's input.
class Window {
public:
    Window(const std::string& title, Vector2 size);   // throws where there is no display
    ~Window();
    Window(const Window&) = delete;

    Vector2 Size() const;   // in pixels
    void SetIcon(const Image& picture);
    void ReadEvents();             // once a frame, before it; F11 and Alt+Enter fill the screen, or end it
    void HoldPointer(bool hold);   // where it fills the screen: another screen beside it gets no click
    void Show();                   // what was drawn
    static void Resize(Vector2 size, bool fillScreen);   // nothing, where there is none
    bool Closed() const { return closed_; }
    bool TakeUncovered() { return std::exchange(uncovered_, false); }   // what it showed is gone

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
    bool FillsScreen() const;
    void FillScreen(bool fill);
    bool closed_ = false, uncovered_ = false, holdsPointer_ = false;
};
