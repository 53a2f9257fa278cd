#include "base/game_logging.h"
#include "base/log.h"
#include "base/singleton.h"
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <iostream>

// Runs a folder's tests, from wherever it is called. The engine's log shows only what failing tests wrote.
namespace {
std::optional<LogCapture> written;   // by the present test

void Show() {
    if (!written) return;
    for (const std::string& line : written->Lines()) std::cerr << "    " << line << '\n';
}
[[maybe_unused]] void Crash(int signal) {
    Show();
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

struct ShowsTheLogOfFailures : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { written.emplace(); }
    void OnTestEnd(const testing::TestInfo& test) override {
        if (test.result()->Failed()) Show();
        written.reset();
        ResetSingletons();
        GameLogging::Close();   // the client may have started
    }
};
}   // namespace

#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
extern "C" void __sanitizer_set_death_callback(void (*)());
#endif

int main(int count, char** arguments) {
    std::filesystem::current_path(PROJECT_FOLDER);
    setenv("LP_NUM_THREADS", "0", 0);   // the graphics driver's: they can trip the search for leaks
    GTEST_FLAG_SET(brief, true);
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
    __sanitizer_set_death_callback(Show);
#else
    for (const int signal : {SIGABRT, SIGSEGV}) std::signal(signal, Crash);
#endif
#ifdef __SANITIZE_THREAD__
    GTEST_FLAG_SET(filter, "*Threads*");   // only what several threads may use
#endif
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new ShowsTheLogOfFailures);
    return RUN_ALL_TESTS();
}
