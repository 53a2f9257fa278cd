#include "base/call_stack.h"
#include "base/format.h"
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <memory>

static std::string Readable(const char* symbol) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, &status),
                                                      std::free);
    return name ? name.get() : symbol;
}

std::string ClassName(const std::type_info& type) { return Readable(type.name()); }

std::string CallStack() {
    void* frames[64];
    const int count = backtrace(frames, 64);
    std::string stack;
    for (int i = 1; i < count; ++i) {
        Dl_info place{};
        if (dladdr(frames[i], &place) == 0) continue;
        const std::string_view file = place.dli_fname;
        std::string function =
            place.dli_sname
                ? Readable(place.dli_sname)
                : Format("0x{0:x}()", std::uintptr_t(frames[i]) - std::uintptr_t(place.dli_fbase));
        const auto arguments = std::min(function.find('('), function.size());
        std::string name = Replaced(function.substr(0, arguments), "::", ".");
        if (name.find('.') == name.npos) name = Format("{0}.{1}", file.substr(file.rfind('/') + 1), name);
        stack +=
            Format("at {0} {1}\n", name, arguments < function.size() ? function.substr(arguments) : "()");
    }
    return stack;
}
