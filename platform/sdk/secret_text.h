#pragma once
#include "base/text.h"

// Texts that the device keeps and that nobody else may read: the player's password. They are encrypted by a
// key of this user, which the system's credential store keeps. Where there is none, it lies in a file of the
// client that only the user can read.
struct SecretText {
    static std::string
    Protect(const std::string& text);   // empty, with a line in the log: no key can be kept
    static bool IsProtected(std::string_view stored);
    static std::string Reveal(const std::string& stored);   // empty: the key is another one by now

    static inline bool hasCredentialStore = true;   // false in tests: it is the developer's own
};
