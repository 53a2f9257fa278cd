#pragma once
#include <string>
#include <string_view>

// All results are hexadecimal digits.
namespace DevServer {
std::string RandomText(int bytes);   // impossible to guess
std::string Md5(std::string_view text);
std::string TokenDigest(std::string_view token);
// Deliberately needs much time and memory, so that stolen digests don't allow trying many passwords.
std::string PasswordDigest(std::string_view password, std::string_view salt);
bool SameDigest(std::string_view a, std::string_view b);   // takes the same time for any two digests
}   // namespace DevServer
