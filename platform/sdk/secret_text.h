#pragma once
#include "base/text.h"
#include <functional>

// Texts that are stored on the device and must stay secret: the player's password. They are encrypted with a
// key of this user, which is in the system's credential store or, if there is none, in a file of the client
// that only this user can read. Everything here is for the main thread.
struct SecretText {
    // The credential store may wait for the player, even forever, so it is asked only once, in the
    // background. `then` runs when it has answered, or immediately if it already has. After three seconds
    // `then` runs without the answer, using the key in the file, and once more if the answer still arrives.
    static void WhenReady(std::function<void()> then);
    // If no key can be stored, logs an error and returns an empty text.
    static std::string Protect(const std::string& text);
    static bool IsProtected(std::string_view stored);
    static std::string Reveal(const std::string& stored);   // empty if the key has changed

    static inline bool hasCredentialStore = true;   // false in tests, as it is the developer's own
};
