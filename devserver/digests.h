#pragma once
#include <string>
#include <string_view>

// All as hexadecimal digits.
namespace DevServer {
std::string RandomText(int bytes);   // nobody can guess them
std::string Md5(std::string_view text);
std::string TokenDigest(std::string_view token);
// Slow and hungry for memory on purpose: who has stolen digests can't try many passwords.
std::string PasswordDigest(std::string_view password, std::string_view salt);
bool SameDigest(std::string_view a, std::string_view b);   // takes as long for any two
}   // namespace DevServer
