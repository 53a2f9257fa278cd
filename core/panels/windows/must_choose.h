#pragma once
#include <functional>

namespace GameUI {
// For questions whose cancel button has an effect, too, such as ending the game: Escape then presses neither
// button.
//
//     Window::Confirm("Server.Lost", {.okCallback = MustChoose{[](bool again) { again ? Retry() : Quit();
//     }}});
struct MustChoose {
    std::function<void(bool ok)> answer;
    void operator()(bool ok) const { answer(ok); }
};
}   // namespace GameUI
