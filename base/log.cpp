#include "base/log.h"
#include <cstdio>
#include <mutex>

namespace {
std::mutex mutex;
std::vector<std::string>* captured = nullptr;
}   // namespace

void EngineLog(std::string_view line) {
    const std::lock_guard lock(mutex);
    if (captured)
        captured->emplace_back(line);
    else
        std::fprintf(stderr, "%.*s\n", int(line.size()), line.data());
}

LogCapture::LogCapture() {
    const std::lock_guard lock(mutex);
    outer_ = std::exchange(captured, &lines_);
}
LogCapture::~LogCapture() {
    const std::lock_guard lock(mutex);
    captured = outer_;
}
std::vector<std::string> LogCapture::Lines() const {
    const std::lock_guard lock(mutex);
    return lines_;
}
