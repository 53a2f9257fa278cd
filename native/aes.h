#pragma once
#include <optional>
#include <string>

// Encrypts and decrypts with a key of 16, 24 or 32 bytes. Nothing if the key has another length. A wrong key
// usually results in nothing, too, but now and then in garbage.
enum class AesMode { ECB, CBC };
enum class AesDirection { Decipher, Encipher };
std::optional<std::string> Aes(AesMode mode, AesDirection direction, const std::string& text,
                               const std::string& key, const std::string& iv = {});
