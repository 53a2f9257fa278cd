#pragma once
#include <functional>

namespace GameUI {
// Answers a question whose cancel does something, too, as ending the game: Escape presses neither of its
// buttons.
//
//     Window::Confirm("Server.Lost", {.okCallback = MustChoose{[](bool again) { again ? Retry() : Quit();
//     }}});
struct MustChoose {
    std::function<void(bool ok)> answer;
    void operator()(bool ok) const { answer(ok); }
};
}   // namespace GameUI
