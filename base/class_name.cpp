#include "base/class_name.h"
#include <cstdlib>
#include <cxxabi.h>
#include <memory>

std::string ClassName(const std::type_info& type) {
    const std::unique_ptr<char, void (*)(void*)> text(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    std::string name = text ? text.get() : type.name();
    for (std::size_t at; (at = name.find("::")) != name.npos; name[at] = '.') name.erase(at, 1);
    return name;
}
