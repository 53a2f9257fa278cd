#pragma once
#include "core/app/port.h"
#include <string>
#include <vector>

// What the login's screens ask of features that aren't built yet; see core/app/port.h.
namespace Features {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(chat)
struct SensitiveWord {
    PORT(SensitiveWord, GetContainsFilterChar, std::vector<std::string>(const std::string& text));
};
// TODO(records)
struct RecordFileTools {
    PORT(RecordFileTools, LessenCompressSize, void());   // records may take half the room from now on
};
#undef PORT
}   // namespace Features
