/*
 * Demangles names from the C++ ABI and rewrites them with dots; the short form is cut from the
 * full one.
 */
#include "base/class_name.h"
#include <cstdlib>
#include <cxxabi.h>
#include <memory>

std::string ReadableSymbol(const char* symbol) {
    // __cxa_demangle allocates with malloc, so free must release it; null means that the symbol
    // can't be demangled.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, nullptr),
                                                      std::free);
    return name ? name.get() : symbol;
}

std::string ClassName(const std::type_info& type) {
    std::string name = ReadableSymbol(type.name());
    // Drops one colon and overwrites the other: "A::B", "A:B", "A.B".
    for (std::size_t at; (at = name.find("::")) != name.npos; name[at] = '.') name.erase(at, 1);
    return name;
}

std::string ShortClassName(const std::type_info& type) {
    const std::string name = ClassName(type);
    return name.substr(name.rfind('.') + 1);
}
