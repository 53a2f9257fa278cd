#pragma once
#include <optional>
#include <string>

// Encodes bytes as text, in the standard alphabet with "=" at the end.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);   // nothing if it isn't base64
