#pragma once
#include "base/string_helper.h"
#include <vector>

// The engine's own log, on standard error, for errors below the game's log or before it is open. Any thread
// may write to it.
void EngineLog(std::string_view line);

// A message without arguments is written as it is.
template <class... A> void EngineError(std::string_view message, const A&... args) {
    if constexpr (sizeof...(A) == 0)
        EngineLog(message);
    else
        EngineLog(StringHelper::Format(message, args...));
}

// Collects the log's lines instead of printing them, for as long as it lives. For tests.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    std::vector<std::string> Lines() const;
    // What the newest capture has collected since this was last called.
    static std::vector<std::string> TakeNewLines();

private:
    friend void EngineLog(std::string_view line);
    LogCapture* outer_;
    std::vector<std::string> lines_;
    std::size_t reportedCount_ = 0;
};
