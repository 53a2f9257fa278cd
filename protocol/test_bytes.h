/*
 * Turns spaced hexadecimal into raw bytes and back; Bytes steps by three characters, two digits
 * and a separator, which it skips without checking what it is.
 */
#pragma once
#include "base/format.h"
#include "base/log.h"
#include <string>

// For tests: bytes written as "0A FF".
inline std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i < hex.size(); i += 3)
        bytes += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

inline std::string Hex(std::string_view bytes) {
    std::string hex;
    for (const char byte : bytes) hex += Format(hex.empty() ? "{0:X2}" : " {0:X2}", std::uint8_t(byte));
    return hex;
}
