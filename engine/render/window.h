#pragma once
#include "base/vector.h"
#include <memory>
#include <string>
#include <utility>

// The window on a desktop, or the whole screen of a phone, with a drawing context. It hands what players do
// to the engine's input.
class Window {
public:
    Window(const std::string& title, Vector2 size,
           bool fullScreen = false);   // throws where there is no display
    ~Window();
    Window(const Window&) = delete;

    Vector2 Size() const;   // in pixels
    void ReadEvents();      // once a frame, before it
    void Show();            // what was drawn
    bool Closed() const { return closed_; }
    bool TakeUncovered() { return std::exchange(uncovered_, false); }   // what it showed is gone

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
    bool closed_ = false, uncovered_ = false;
};
