#pragma once
#include "base/format.h"

// The formatter as most callers want it: a pattern that doesn't fit its arguments is logged, and the text
// ends where it stopped fitting.
class StringHelper {
public:
    template <class... A> static std::string Format(std::string_view pattern, const A&... args) {
        return FormatLogged(pattern, {FormatArg(args)...});
    }
    // Formats, too, but throws FormatError for such a pattern.
    template <class... A> static std::string ThreadSafeFormat(std::string_view pattern, const A&... args) {
        return ::Format(pattern, args...);
    }

    static std::string FormatLogged(std::string_view pattern, std::initializer_list<FormatArg> args);
};
