#pragma once
#include <openssl/types.h>
#include <string>
#include <string_view>

// What identifies a server whose certificate no authority has signed: the first 32 hexadecimal digits of the
// certificate's SHA-256. This many can't be forged, and can still be typed.
std::string FingerprintOf(const X509* certificate);

// How a server that only speaks TLS refuses a client that doesn't: an alert.
inline constexpr std::string_view tlsRequired("\x15\3\3\0\2\2\x46", 7);
