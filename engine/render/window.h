#pragma once
#include "engine/render/texture.h"
#include <memory>
#include <string>
#include <utility>

// A window on a desktop, or the whole screen of a phone, with a drawing context. It passes what players do to
// the engine's input.
class Window {
public:
    // Throws if there is no display. If it may fit the screen, it opens twice as large where there is room
    // for that, and maximized where there is none for its size.
    Window(const std::string& title, Vector2 size, bool mayFitScreen);
    ~Window();
    Window(const Window&) = delete;

    Vector2 Size() const;   // in pixels
    void SetIcon(const Image& picture);
    void ReadEvents();             // called before each frame; F11 and Alt+Enter toggle full screen
    void HoldPointer(bool hold);   // in full screen without touch, keeps clicks off other screens
    void Show();                   // shows what was drawn
    static void Resize(Vector2 size, bool fillScreen);   // does nothing without a window
    bool Closed() const { return closed_; }
    bool TakeUncovered() { return std::exchange(uncovered_, false); }   // its content may be lost

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
    void OnFocus(bool hasKeyboard);
    bool IsFullScreen() const;
    void SetFullScreen(bool fill);
    bool closed_ = false, uncovered_ = false, holdsPointer_ = false;
};
