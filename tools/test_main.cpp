#include "base/fuzz.h"
#include "base/game_logging.h"
#include "base/log.h"
#include "base/singleton.h"
#include <csignal>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iostream>
#include <thread>
#include <unistd.h>

// Runs a folder's tests, from any working directory. The engine's log is only shown for failing tests.
namespace {
std::optional<LogCapture> testLog;   // lines written by the current test

void Show() {
    for (const std::string& line : LogCapture::TakeNewLines()) std::cerr << "    " << line << '\n';
}

[[maybe_unused]] void Crash(int signal) {
    std::cerr << "Crashed: " << strsignal(signal) << '\n';
    Show();
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

constexpr int timeoutMinutes = 15;   // minutes for each test, if nobody is watching

void Hang(int) {
    const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
    std::cout   // gtest hides cerr while a test runs in a process of its own
        << test.test_suite_name() << '.' << test.name() << " hasn't ended after " << timeoutMinutes
        << " minutes" << std::endl;
    Show();
    _exit(1);
}

// Shows what led to a failure right below it. A failed ASSERT ends the whole test, also from within a
// function that the test has called.
struct ReportsFailures : testing::EmptyTestEventListener {
    void OnTestIterationStart(const testing::UnitTest& tests, int) override {
        if (GTEST_FLAG_GET(shuffle))
            std::cout << "In the order of GTEST_RANDOM_SEED=" << tests.random_seed() << std::endl;
    }

    void OnTestStart(const testing::TestInfo&) override {
        testLog.emplace();
        if (std::getenv("CTEST_INTERACTIVE_DEBUG_MODE")) alarm(timeoutMinutes * 60);   // ctest runs it
    }

    void OnTestPartResult(const testing::TestPartResult& result) override {
        if (result.failed()) Show();
        // An exception has no line, and has ended the test already. Nobody would catch one on another thread.
        if (result.fatally_failed() && result.line_number() > 0 && std::this_thread::get_id() == thread_)
            throw testing::AssertionException(result);
    }

    void OnTestEnd(const testing::TestInfo& test) override {
        if (test.result()->Failed()) Show();
        testLog.reset();
        ResetSingletons();
        GameLogging::Close();   // the test may have started the client
        alarm(0);
    }

private:
    const std::thread::id thread_ = std::this_thread::get_id();
};

// Inputs that fuzzers have found must stay harmless.
struct Corpus : testing::Test {
    Corpus(const FuzzTarget& target, const std::string& folder)
        : target_(target), folder_(folder + "/corpus/" + target.name) {}

    void TestBody() override {
        int files = 0;
        for (const auto& entry : std::filesystem::directory_iterator(folder_)) {
            SCOPED_TRACE(entry.path());
            std::ifstream file(entry.path(), std::ios::binary);
            target_.read(std::string(std::istreambuf_iterator<char>(file), {}));
            ++files;
        }
        EXPECT_GT(files, 0);
    }

    const FuzzTarget& target_;
    const std::string folder_;
};

void AddCorpora(const std::string& program) {   // of the folder in the program's name
    const std::string folder = program.substr(0, program.rfind("_test"));
    for (const FuzzTarget* const target : FuzzTarget::All())
        testing::RegisterTest("Corpus", target->name, nullptr, nullptr, __FILE__, __LINE__,
                              [=] { return new Corpus(*target, folder); });
}

constexpr std::string_view sanitizers = SANITIZE;   // those of the build; empty without
}   // namespace

extern "C" void __sanitizer_set_death_callback(void (*)());

int main(int count, char** arguments) {
    AddCorpora(std::filesystem::path(arguments[0]).filename());
    std::filesystem::current_path(PROJECT_FOLDER);
    // All files of the tests are in a folder of this process, which is deleted at its end.
    std::string folder = std::filesystem::temp_directory_path() / "testsXXXXXX";
    if (!mkdtemp(folder.data())) throw std::runtime_error("can't create the tests' folder");
    for (const char* const place : {"TMPDIR", "XDG_DATA_HOME", "XDG_CACHE_HOME"})
        setenv(place, folder.c_str(), 1);
    setenv("no_proxy", "*", 1);             // the tests' servers are on this machine
    setenv("SDL_AUDIODRIVER", "none", 1);   // no loudspeaker and no microphone
    setenv("LP_NUM_THREADS", "0", 0);       // the graphics driver's threads can disturb the leak check
    GTEST_FLAG_SET(brief, true);
    if constexpr (sanitizers.empty()) {
        for (const int signal : {SIGABRT, SIGSEGV}) std::signal(signal, Crash);
    } else {
        __sanitizer_set_death_callback(Show);   // sanitizers report crashes themselves
    }
    if (sanitizers == "thread")
        GTEST_FLAG_SET(filter, "*Threads*");   // only tests of code for several threads
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new ReportsFailures);
    std::signal(SIGALRM, Hang);
    const int failed = RUN_ALL_TESTS();
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return failed;
}
