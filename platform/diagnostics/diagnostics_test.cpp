/*
 * Tests the console, the memory samples, the upload of old logs and the loading profiler. The
 * console tests share a table of commands that note their arguments in done, so a test can compare
 * both the answer and what was really called. The first two use Console directly, and the third
 * types into the panel on a test stage. The other tests set up their own samples or files and
 * check the resulting text, log or counts.
 */
#include "base/log.h"
#include "core/assets/test_assets.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/test_stage.h"
#include "native/packages/file_manager.h"
#include "platform/diagnostics/console.h"
#include "platform/diagnostics/debug_console.h"
#include "platform/diagnostics/game_memory.h"
#include "platform/diagnostics/loading_profiler.h"
#include "platform/diagnostics/log_file_manager.h"
#include <gmock/gmock.h>

using namespace GameUI;
using testing::ElementsAre;

namespace {
// What the commands below were called with, in order. It is shared by the tests, so the fixture
// empties it before each one.
std::vector<std::string> done;
constexpr const char* names[] = {"uplevel", "money"};
// The table covers a switch, two required numbers, a text with an optional second one, and a
// command that throws. It is static because Console keeps pointers to its elements.
const ConsoleCommand commands[] = {
    {"MapHack", "command", "whole map", [](OnOff s) { done.push_back(s.on ? "on" : "off"); }},
    {"MapHeight", "x z", "height", [](float x, float z) { done.push_back(Format("{0} {1}", x, z)); }},
    {"PM", "name args", "server",
     [](std::string name, std::optional<std::string> args) {
         // The dash makes a missing argument visible: "PM win" notes win|-.
         done.push_back(name + "|" + args.value_or("-"));
     },
     names},
    {"Fails", "", "fails", [] { throw std::invalid_argument("no room"); }},
};

struct ConsoleTest : testing::Test {
    ConsoleTest() {
        done.clear();
        Console::Instance().Add(commands);
    }

    ~ConsoleTest() override { ResetSingletons(); }
};

TEST_F(ConsoleTest, RunsWhatIsTyped) {
    // A null done means that no command may have been called, as for a line with too few, too many
    // or unreadable words.
    const struct {
        const char *line, *done, *answer;
    } cases[] = {
        {"MapHack on", "on", ""},
        {"maphack ON", "off", ""},   // only the exact word
        {"MapHeight 1.5  -2", "1.5 -2", ""},
        {"MapHeight 1.5 far", nullptr, "MapHeight x:float z:float   height"},
        {"MapHeight 1.5", nullptr, "MapHeight x:float z:float   height"},
        {"MapHeight 1 2 3", nullptr, "MapHeight x:float z:float   height"},
        {"PM win", "win|-", ""},
        {"PM \"uplevel 17\" 1,2", "uplevel 17|1,2", ""},
        {"  ", nullptr, ""},
        {"Fly", nullptr, "Unknown command Fly; help lists all"},
        {"Fails", nullptr, "Fails: no room"},
    };
    for (const auto& c : cases) {
        // Emptied for each case, so that a call from the case before can't pass for one of this
        // line.
        done.clear();
        EXPECT_EQ(Console::Instance().Run(c.line), c.answer) << c.line;
        EXPECT_EQ(done, c.done ? std::vector<std::string>{c.done} : std::vector<std::string>()) << c.line;
    }
}

TEST_F(ConsoleTest, HelpsWithTyping) {
    const Console& console = Console::Instance();
    // The commands come in the order of their lower-case names, but in the spelling of the table.
    EXPECT_THAT(console.Complete("map"), ElementsAre("MapHack", "MapHeight"));
    EXPECT_THAT(console.Complete("MapHack o"), ElementsAre("MapHack on", "MapHack off"));
    EXPECT_THAT(console.Complete("PM up"), ElementsAre("PM uplevel"));
    // The suggestions belong to the first argument, so the second one has nothing to offer.
    EXPECT_THAT(console.Complete("PM uplevel "), ElementsAre());
}

TEST_F(ConsoleTest, OpensOverTheScreen) {
    TestStage stage;
    DefineConfigMgr::SupportPM = true;
    // The panel below has an input field of its own, to check at the end that it receives text
    // again once the console is closed.
    stage.Show(R"(
UIPanel Talk
    UIInputField Words at=0,0 size=240,60
        + UITakesKeys writesOn)");
    SceneObject::Create("Console").Add<DebugConsole>();
    stage.Frames(3);
    const auto press = [&](const char* key) {
        stage.engine.Input().PostKey({.key = key}, true);
        // The key that opens the console also produces a character. The exact texts expected below
        // would fail if it ended up in one of the input fields.
        if (key == std::string("`")) stage.engine.Input().PostText(key);
        stage.engine.Input().PostKey({.key = key}, false);
        stage.Frames(3);
    };
    const auto line = [&] { return stage.Find<UIInputField>("CommandInput").Text(); };
    press("`");
    stage.engine.Input().PostText("maph");
    stage.Frames(2);
    press("tab");
    // Both MapHack and MapHeight fit, so Tab extends the word to their common start and takes over
    // its spelling.
    EXPECT_EQ(line(), "MapH");
    // "MapHa" fits one command only, so Tab adds a blank after it and "on" can follow directly.
    stage.engine.Input().PostText("a");
    stage.Frames(2);
    press("tab");
    stage.engine.Input().PostText("on");
    stage.Frames(2);
    press("return");
    EXPECT_THAT(done, ElementsAre("on"));
    EXPECT_EQ(line(), "");
    // The command succeeds with an empty answer, which the panel shows as done.
    EXPECT_EQ(stage.Find<UIText>("OutputText").text(), "> MapHack on\ndone\n");
    press("up");
    EXPECT_EQ(line(), "MapHack on");
    press("`");
    EXPECT_FALSE(DebugConsole::Instance().IsOpen());
    stage.engine.Input().PostText("on my way");
    stage.Frames(2);
    EXPECT_EQ(stage.Find<UIInputField>("Words").Text(), "on my way");
    // The setting is static, so it is put back for the tests that follow.
    DefineConfigMgr::SupportPM = false;
}

TEST(GameMemory, SumsUpItsSamples) {
    GameMemoryDataMgr samples;
    for (const int value : {100, 300, 200}) samples.Add(value);
    EXPECT_EQ(samples.gameMemoryModel->ToString(), "GameMemoeyInfo_=_Peak_=_300_Average_=_200_Current_=_200");
    // The averages are 100, 400 / 2 = 200 and 600 / 3 = 200, and the peak stays at 300 when the
    // last sample is lower.
    EXPECT_EQ(samples.File(), "<0:100:100:100>\n<1:300:300:200>\n<2:200:300:200>\n");
    samples.Clear();
    samples.Add(50);
    // After Clear the numbering starts at 0 again, and neither the old peak nor the old sum has an
    // influence.
    EXPECT_EQ(samples.File(), "<0:50:50:50>\n");
}

// Without a player nothing is uploaded, but the log names each file that would be.
TEST(LogFiles, AreUploadedOnceTheirDayIsOver) {
    Engine engine;
    TestFiles files;
    // With January 9 as the date, just the first name qualifies: the second is of that day itself,
    // the third names a day that doesn't exist, and the next two don't have the form of a dated
    // log.
    for (const char* name :
         {"Date2026-01-08.log3", "Date2026-01-09.log3", "Date2026-02-31.log3", "DateX.log3", "game.log",
          "Date2026-01-07.log0"})   // the last one is from this run
        FileManager::Instance().WriteFile(LogFileManager::Folder() + "/" + name, "1");
    LogCapture log;
    LogFileManager().CheckLogFiles(DateTime(2026, 1, 9));
    EXPECT_THAT(log.Lines(), ElementsAre(testing::HasSubstr(LogFileManager::Folder() +
                                                            "/Date2026-01-08.log3: it doesn't exist")));
    ResetSingletons();
}

TEST(LoadingProfiler, WritesHowLongAssetsTook) {
    TestStage stage;
    OwnFiles files;
    // The second asset doesn't exist, to show that a failed load is counted and gets its row in
    // the table. The line break at the end must not count as a third path.
    files.Add("XML/LoadingPrefabs.txt",
              "Assets/EditorResources/Prefabs/Debug/ShowRange.prefab\nAssets/none.prefab\n");
    LoadingProfiler& profiler = LoadingProfiler::Instance();
    profiler.LoadProfiler();
    EXPECT_EQ(profiler.LoadedCount(), 2);
    const std::string table =
        FileManager::Instance().ReadFile(FileManager::Instance().GetCachePath("LoadingPrefabs.csv"));
    EXPECT_THAT(table,
                testing::AllOf(testing::HasSubstr("资源路径,总耗时"), testing::HasSubstr("ShowRange.prefab,"),
                               testing::HasSubstr("Assets/none.prefab,")));
    // The component is there merely to give the routine something to run on.
    stage.engine.Routines().Start(SceneObject::Create("Test").Add<DebugConsole>(),
                                  profiler.TestPrefabsAsync(1));
    // The count is still 2 from the blocking run until Begin sets it to 0, so waiting for 1 can't
    // end too early. The limit of 100 rounds keeps a load that never finishes from hanging the
    // test.
    for (int i = 0; i < 100 && profiler.LoadedCount() != 1; ++i) {
        usleep(2000);
        stage.Frames();
    }
    EXPECT_EQ(profiler.LoadedCount(), 1);
}
}   // namespace
