#pragma once
#include <optional>
#include <string>

// Enciphers and deciphers with a key of 16, 24 or 32 bytes. None: it isn't of that length, or what shall be
// deciphered wasn't enciphered with it.
enum class AesMode { ECB, CBC };
enum class AesDirection { Decipher, Encipher };
std::optional<std::string> Aes(AesMode mode, AesDirection direction, const std::string& text,
                               const std::string& key, const std::string& iv = {});
