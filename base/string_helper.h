#pragma once
#include "base/format.h"

// The formatter for most callers: if a pattern doesn't fit its arguments, that is logged, and the text ends
// there.
class StringHelper {
public:
    template <class... A> static std::string Format(std::string_view pattern, const A&... args) {
        return FormatLogged(pattern, {FormatArg(args)...});
    }

    // The same, but throws FormatError for such a pattern.
    template <class... A> static std::string ThreadSafeFormat(std::string_view pattern, const A&... args) {
        return ::Format(pattern, args...);
    }

    static std::string FormatLogged(std::string_view pattern, std::initializer_list<FormatArg> args);
};
