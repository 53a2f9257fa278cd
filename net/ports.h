#pragma once
#include "core/app/port.h"
#include <string>

// What the connections ask of windows and of the login, which stand on them or aren't built yet.
namespace Ports {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(windows): call the windows themselves. Texts are keys of the language's table, or texts.
struct CommonWindows {
    PORT(CommonWindows, ShowErrorCodeTip, void(int code));
};
#undef PORT
}   // namespace Ports
