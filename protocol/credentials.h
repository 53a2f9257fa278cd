#pragma once
#include <rapidjson/fwd.h>
#include <string>
#include <string_view>

// Keeps passwords, sessions, tokens and other keys out of the logs: every message is filtered here before it
// is logged.

// Whether a JSON key of a message names a credential.
bool IsCredential(std::string_view key);
// The JSON with each credential replaced by "***", also in JSON texts nested within it.
std::string WithoutCredentials(const rapidjson::Value& json);
std::string WithoutCredentials(std::string_view json);
// The JSON with credentials replaced by empty texts and zeros, so that it can still be read as a message.
std::string BlankCredentials(const rapidjson::Value& json);
std::string BlankCredentials(std::string_view json);
