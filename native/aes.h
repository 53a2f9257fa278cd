#pragma once
#include <optional>
#include <string>

// Encrypts and decrypts with a key of 16, 24 or 32 bytes. Nothing if the key has another length, or the text
// to be decrypted wasn't encrypted with it.
enum class AesMode { ECB, CBC };
enum class AesDirection { Decipher, Encipher };
std::optional<std::string> Aes(AesMode mode, AesDirection direction, const std::string& text,
                               const std::string& key, const std::string& iv = {});
