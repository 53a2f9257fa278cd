#pragma once
#include <rapidjson/fwd.h>
#include <string>
#include <string_view>

// Passwords, sessions, tokens and other keys appear in no log: what of a message goes there comes through
// here.

// Whether a JSON key of a message names one.
bool IsCredential(std::string_view key);
// The JSON with each of them as "***", also in the JSON texts that it holds.
std::string WithoutCredentials(const rapidjson::Value& json);
std::string WithoutCredentials(std::string_view json);
// The JSON with empty texts and zeros in their place, for whoever reads the message again.
std::string BlankCredentials(const rapidjson::Value& json);
std::string BlankCredentials(std::string_view json);
