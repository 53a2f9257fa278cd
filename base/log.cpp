/*
 * Gives each line to the newest living LogCapture, or prints it to standard error if there is
 * none. Captures form a stack through outer_; one mutex guards it and the lines.
 */
#include "base/log.h"
#include <cstdio>
#include <mutex>

namespace {
std::mutex mutex;
LogCapture* newest = nullptr;
}   // namespace

void EngineLog(std::string_view line) {
    const std::lock_guard lock(mutex);
    if (newest)
        newest->lines_.emplace_back(line);
    else
        std::fprintf(stderr, "%.*s\n", int(line.size()), line.data());
}

LogCapture::LogCapture() {
    const std::lock_guard lock(mutex);
    outer_ = std::exchange(newest, this);
}

LogCapture::~LogCapture() {
    const std::lock_guard lock(mutex);
    // Captures must therefore be destroyed in the reverse order of their creation.
    newest = outer_;
}

std::vector<std::string> LogCapture::Lines() const {
    const std::lock_guard lock(mutex);
    return lines_;
}

std::vector<std::string> LogCapture::TakeNewLines() {
    const std::lock_guard lock(mutex);
    if (!newest) return {};
    const auto& lines = newest->lines_;
    // With 3 lines of which 2 were reported, returns the third and sets the count to 3.
    return {lines.begin() + std::ptrdiff_t(std::exchange(newest->reportedCount_, lines.size())), lines.end()};
}
