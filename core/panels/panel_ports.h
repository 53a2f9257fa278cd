#pragma once
#include "core/app/port.h"
#include <string>

// What the panels of core/panels/ ask of features that stand on them; see core/app/port.h.
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

namespace Ports {
struct ThemeManager {
    PORT(ThemeManager, IsTheme, bool(std::string_view name));
};
}   // namespace Ports
#undef PORT
