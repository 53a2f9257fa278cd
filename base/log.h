#pragma once
#include "base/format.h"
#include <vector>

// The engine's own log, on standard error: what goes wrong below the game's log or before it is open.
// Any thread may write to it.
void EngineLog(std::string_view line);

// Never fails: a pattern that doesn't fit its arguments is written as it stands.
template <class... A> void EngineError(std::string_view pattern, const A&... args) {
    std::string line;
    try {
        AppendFormat(line, pattern, {FormatArg(args)...});
    } catch (const FormatError&) {
        line = pattern;
    }
    EngineLog(line);
}

// Collects the lines instead of printing them for as long as it lives. For tests.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    std::vector<std::string> Lines() const;

private:
    std::vector<std::string>* outer_;
    std::vector<std::string> lines_;
};
