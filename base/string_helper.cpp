/*
 * Formats a text and turns a FormatError into a log entry.
 */
#include "base/string_helper.h"
#include "base/log.h"

std::string StringHelper::FormatLogged(std::string_view pattern, std::initializer_list<FormatArg> args) {
    std::string text;
    try {
        AppendFormat(text, pattern, args);
    } catch (const FormatError& error) {
        // The pattern is passed as an argument, so its braces aren't parsed again.
        EngineError("Can't format a text: {0}", ::Format("{0} \"{1}\"", error.what(), pattern));
    }
    return text;
}
