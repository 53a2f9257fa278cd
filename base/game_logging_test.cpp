/*
 * Runs the log against real files in a temporary folder, with lambdas as its services. The logger
 * and the reporter are shared by the whole process, so the fixture resets both after each test.
 * LogCapture collects the engine's lines, which shows whether a line fell back to that log or
 * reached the configured files.
 */
#include "base/game_logging.h"
#include "base/log.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>
#include <thread>

namespace {
namespace fs = std::filesystem;
using Lines = std::vector<std::string>;

// Writes log files into a folder of its own; afterwards lines go to the engine's log again.
struct GameLoggingTest : testing::Test {
    // The process id keeps test processes that run side by side out of each other's files.
    const fs::path folder = fs::temp_directory_path() / ("game_logging_test." + std::to_string(getpid()));
    // Serves as the key-value store: Init reads the start counter from it and writes the next one
    // back, so a second Init acts as the next start.
    int stored = 0;

    void Init(const std::string& document) {
        GameLogging::Init(
            {.readFile = [&](const std::string&) { return document; },
             .readInt = [&](const std::string& key, int) { return key == "LogTimes" ? stored : -1; },
             .writeInt = [&](const std::string&, int value) { stored = value; },
             .folder = folder});
    }

    std::string Read(const std::string& name) const {
        std::stringstream text;
        text << std::ifstream(folder / name).rdbuf();
        return text.str();
    }

    // An empty log element yields no sinks and so closes the log. The reporter has to go too,
    // because its lambda may refer to variables of the finished test.
    ~GameLoggingTest() override {
        Init("<log/>");
        GameLogging::SetReporter({});
        fs::remove_all(folder);
    }
};

TEST_F(GameLoggingTest, WritesToItsFilesByLevel) {
    Init(R"(<log level="Info"><file name="{LogName}"/><file name="run{LogTimes}.log" level="Error"/></log>)");
    const LogCapture engine;
    GameLogging::Debug("unseen");
    GameLogging::Info("room {0}", 5);
    // Without arguments the text is no pattern, so {0} must arrive unchanged.
    GameLogging::Warn("100% {0}");
    GameLogging::Error("lost", std::runtime_error("no {0} route"));
    const std::string all = Read("game.log"), errors = Read("run0.log");
    // Info, Warn and Error pass the level of the log element and Debug doesn't; run0.log takes
    // just the error.
    EXPECT_EQ(std::count(all.begin(), all.end(), '\n'), 3) << all;
    EXPECT_NE(all.find("room 5\n"), all.npos);
    EXPECT_NE(all.find("100% {0}\n"), all.npos);
    EXPECT_NE(errors.find("lost no {0} route\n"), errors.npos);
    EXPECT_EQ(std::count(errors.begin(), errors.end(), '\n'), 1) << errors;
    EXPECT_EQ(engine.Lines(), Lines());
}

TEST_F(GameLoggingTest, CountsTheStarts) {
    Init("<log/>");
    EXPECT_EQ(GameLogging::LogTimes(), 0);
    EXPECT_EQ(stored, 1);
    // The largest int: this start still uses it in names, while the stored count goes on at 1.
    stored = 2147483647;
    Init("<log/>");
    EXPECT_EQ(GameLogging::LogTimes(), 2147483647);
    EXPECT_EQ(stored, 1);
}

TEST_F(GameLoggingTest, BeginsNewFilesByDayAndBySize) {
    Init(R"(<log><file name="Date{Date}.log{LogTimes}"/><file name="small.log" maxKB="1" keep="2"/></log>)");
    // The text alone makes 40 * 90 = 3600 bytes, more than three files of 1024 bytes can hold, so
    // the size limit also has to discard an old file.
    for (int i = 0; i < 40; ++i) GameLogging::Info("{0}", std::string(90, 'x'));
    int dated = 0, small = 0;
    for (const auto& file : fs::directory_iterator(folder)) {
        const std::string name = file.path().filename();
        // 19 characters are "Date" (4), a date such as 2024-01-05 (10) and ".log0" (5).
        dated += name.starts_with("Date20") && name.ends_with(".log0") && name.size() == 19;
        small += name.starts_with("small");
    }
    EXPECT_EQ(dated, 1);
    // The current file and the two older ones that keep="2" allows.
    EXPECT_EQ(small, 3);
}

TEST_F(GameLoggingTest, GoesOnWithoutAConfigurationThatWorks) {
    const LogCapture engine;
    // Each of the three calls fails in its own way and logs one line: no service to read with,
    // malformed XML, and a path that is just the folder.
    GameLogging::Init({});
    Init("<log><file");
    Init(R"(<log><file name=""/></log>)");
    GameLogging::Error("still {0}", "here");
    // Argument 1 doesn't exist, so this makes two lines: the complaint, and the text up to the bad
    // placeholder.
    GameLogging::Warn("bad {1}", 1);
    const Lines lines = engine.Lines();
    ASSERT_EQ(lines.size(), 6u);
    EXPECT_EQ(lines[0], "The log configuration is missing: XML/LogConfig.xml");
    EXPECT_EQ(lines[3], "still here");
    EXPECT_EQ(lines[4].substr(0, 21), "Can't format a text: ");
    EXPECT_EQ(lines[5], "bad ");
}

TEST_F(GameLoggingTest, FatalReportsGoToTheirReporterOnly) {
    const LogCapture engine;
    Lines reports;
    GameLogging::SetReporter([&](const std::string& name, const std::string& text, const std::string& stack) {
        // A call stack differs from build to build, so one that begins as expected is replaced by
        // a fixed word.
        reports.push_back(name + '|' + text + '|' + (stack.find("at ") == 0 ? "stack" : stack));
    });
    // As a pattern the open brace would be malformed; without arguments it is plain text.
    GameLogging::Fatal(3038, "x{");
    GameLogging::Fatal(1030, "Login Fail,code:{0}", 5);
    GameLogging::Fatal("broken", std::out_of_range("seat 11"));
    GameLogging::FatalFormatStackTrace(9000, "Array Out Of Range!!!");
    EXPECT_EQ(reports,
              (Lines{"GameException(3038)|3038:->x{|", "GameException(1030)|1030:->Login Fail,code:5|",
                     "std.out_of_range|broken seat 11|",
                     "GameException(9000)|9000:->Array Out Of Range!!!|stack"}));
    EXPECT_EQ(engine.Lines(), Lines());
}

// The threads start first, so Init and SetReporter swap the logger and the reporter while both are
// in use. How many lines reach the file depends on timing, so just the last one is checked.
TEST_F(GameLoggingTest, ThreadsLogWhileItIsOpened) {
    const LogCapture engine;
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t)
        threads.emplace_back([] {
            for (int i = 0; i < 200; ++i) {
                GameLogging::Info("line {0}", i);
                GameLogging::Fatal(6000, "thread {0}", i);
            }
        });
    Init(R"(<log><file name="{LogName}"/></log>)");
    GameLogging::SetReporter([](auto&, auto&, auto&) {});
    for (std::thread& thread : threads) thread.join();
    // Written after the joins, so it must be the last line; Info also flushes, which lets Read see
    // it.
    GameLogging::Info("end");
    const std::string text = Read("game.log");
    EXPECT_TRUE(text.ends_with("end\n"));
}
}   // namespace
