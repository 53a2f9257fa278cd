/*
 * Turns the current thread's return addresses into text. Each frame's symbol is demangled and cut
 * at its first parenthesis into a dotted name and its arguments; frames that dladdr can't place
 * are left out.
 */
#include "base/call_stack.h"
#include "base/class_name.h"
#include "base/format.h"
#include <dlfcn.h>
#include <execinfo.h>

std::string CallStack() {
    void* frames[64];
    const int count = backtrace(frames, 64);
    std::string stack;
    // Frame 0 is this function itself, so the list starts with its caller.
    for (int i = 1; i < count; ++i) {
        Dl_info place{};
        if (dladdr(frames[i], &place) == 0) continue;
        const std::string_view file = place.dli_fname;
        std::string function =
            place.dli_sname
                ? ReadableSymbol(place.dli_sname)
                : Format("0x{0:x}()", std::uintptr_t(frames[i]) - std::uintptr_t(place.dli_fbase));
        const auto arguments = std::min(function.find('('), function.size());
        std::string name = Replaced(function.substr(0, arguments), "::", ".");
        // A name without a dot gets its module in front: "0x1f3a" in ".../client" becomes
        // "client.0x1f3a".
        if (name.find('.') == name.npos) name = Format("{0}.{1}", file.substr(file.rfind('/') + 1), name);
        stack +=
            Format("at {0} {1}\n", name, arguments < function.size() ? function.substr(arguments) : "()");
    }
    return stack;
}
