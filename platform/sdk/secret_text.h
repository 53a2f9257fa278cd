#pragma once
#include "base/text.h"
#include <functional>

// Texts that the device keeps and that nobody else may read: the player's password. They are encrypted by a
// key of this user, which the system's credential store keeps. Where there is none, it lies in a file of the
// client that only the user can read. All of it is for the main thread.
struct SecretText {
    // The credential store may wait for the player, or for ever: it is asked once, in the background. `then`
    // runs when it has answered, at once if it has. After three seconds it runs without, and again if the
    // answer comes still; until then the file's key must do.
    static void WhenReady(std::function<void()> then);
    static std::string
    Protect(const std::string& text);   // empty, with a line in the log: no key can be kept
    static bool IsProtected(std::string_view stored);
    static std::string Reveal(const std::string& stored);   // empty: the key is another one by now

    static inline bool hasCredentialStore = true;   // false in tests: it is the developer's own
};
