/*
 * Checks that an update survives failures and kills at awkward moments. Prepare builds a client
 * and a server; a first run is then disturbed, by one failing file operation or by SIGKILL, and
 * TheNextStartWorks runs the client again on the same folder. That run must find no half-written
 * file and end at the login with the update installed. The folders written by the client are
 * removed between rounds, while its package and the server stay.
 */
#include "base/failing_files.h"
#include "base/log.h"
#include "platform/update/update_road.h"
#include <gtest/gtest.h>
#include <random>

namespace {
// Answers the update request and serves the archives. A client that already has version 8 is told
// that there is nothing new. "Range: bytes=500-" gives 500 as the start and a 206 answer with the
// rest; a start at or after the end gives 416. The pause of 10 ms between blocks of 1000000 bytes
// stretches a download of 8 MiB to at least 80 ms, which leaves time to kill the client within it.
constexpr char handler[] = R"(
    def do_GET(self):
        path = self.path.split('?')[0]
        name = 'answer.json' if path.endswith('dynamicUpdate.act.php') else path[1:]
        if 'resversion=8' in self.path: text = b'{"code": 0}'
        else: text = open(folder + '/' + name, 'rb').read()
        start = int((self.headers.get('Range') or 'bytes=0-')[6:-1])
        if start and start >= len(text): return self.send_error(416)
        self.send_response(206 if start else 200)
        if start: self.send_header('Content-Range', 'bytes %d-%d/%d' % (start, len(text) - 1, len(text)))
        self.send_header('Content-Length', str(len(text) - start))
        self.end_headers()
        for at in range(start, len(text), 1000000):
            if at > start: time.sleep(0.01)
            self.wfile.write(text[at:at + 1000000])
)";

// Such bytes hardly compress, so an archive is about as large as its content. The fixed seeds make
// each run use the same data, and different seeds keep the old and new contents apart.
std::string Noise(std::size_t size, unsigned seed) {
    std::string noise(size, '\0');
    std::generate(noise.begin(), noise.end(), std::minstd_rand(seed));
    return noise;
}

std::string ResVersion(int code) {
    return Format("<r><version name=\"versionCode\" value=\"{0}\"/></r>", code);
}

// A client with an archive in its package, and a server with an update of two archives.
class Interrupted : public testing::Test {
protected:
    void Prepare(std::size_t size) {
        packaged = Noise(size, 1);
        updated = Noise(size, 2);
        folder.Write("app/XML/ResVersionConfig.xml", ResVersion(7));
        // UnZipPackagePanel::Begin reads this file and trusts it, which lets the client accept the
        // test server's certificate.
        folder.Write("app/XML/IFS.crt", server.Authority());
        LoadTexts("en");
        UpdateRoad::Pack(folder / "app");
        folder.Archive({{"TempSourcesVersion.av", "1"}, {"a", packaged}, {"b", packaged}},
                       "app/SourcesAssets.7z");
        std::string items;
        // The update replaces "a", adds "c/d" and leaves "b" alone, so the final check can tell
        // the three cases apart. The new version number is in the second archive.
        const std::map<std::string, std::string> archives[] = {
            {{"a", updated}}, {{"c/d", updated}, {"XML/TempResVersionConfig.xml", ResVersion(8)}}};
        for (int i = 0; i < 2; ++i) {
            const std::string name = std::to_string(i) + ".7z";
            folder.Archive(archives[i], name);
            std::filesystem::copy(folder / name, server.Folder() + "/" + name);
            items += Format(R"({0}{{"urls": ["{1}/{2}"], "size": {3}, "version": {4}, "md5": "{5}"}})",
                            i ? "," : "", server.Url(), name, std::filesystem::file_size(folder / name), i,
                            IFS_MD5_File(folder / name));
        }
        WriteFile(server.Folder() + "/answer.json", R"({"code": 1, "sutype": 4, "patch": [)" + items + "]}");
    }

    // Checks that no file is incomplete, and that the client is up to date afterwards.
    // True if it had to be repaired.
    bool TheNextStartWorks() {
        // The loop allows a single repair: the first "restart" continues with repaired set, and a
        // second one fails the check for "login".
        for (bool repaired = false;; repaired = true) {
            UpdateRoad road(folder / "");
            road.UseServer(server.Port());
            // Checked before the client runs, so it sees what the interruption left behind and not
            // what the repair made of it.
            EXPECT_TRUE(Whole("a") && Whole("b") && Whole("c/d"));
            road.Run([&] { return !road.Text("RepairText").empty(); });
            if (road.end.empty()) road.Draw("repair");
            road.Run([&] { return !road.Text("TipTxt3").empty(); });
            if (road.end.empty()) road.Draw("repaired");
            road.Run();
            if (road.end == "restart" && !repaired) continue;
            EXPECT_EQ(road.end, "login");
            EXPECT_TRUE(IFS_LoadFileContent("a") == updated && IFS_LoadFileContent("b") == packaged &&
                        IFS_LoadFileContent("c/d") == updated);
            EXPECT_EQ(APKAssetVersion::Instance().ResVersion(), 8);
            return repaired;
        }
    }

    bool Whole(const char* name) const {
        // A missing file is accepted, since it can be unpacked again. Both contents are valid, as
        // the interruption may come before or after the update of that file; anything else is a
        // partial write.
        const auto content = IFS_LoadFileContent(name);
        return !content || *content == packaged || *content == updated;
    }

    TestServer server{handler};
    TestFolder folder{"app", "data"};
    std::string packaged, updated;
};

TEST_F(Interrupted, AnyFailedFileOperationIsMendedByTheNextStart) {
    Prepare(5000);
    failingFolder = folder / "";
    int operation = 0;
    // Round n lets the n-th file operation fail, starting from a fresh installation, until a run
    // has fewer than n operations.
    for (bool more = true; more;) {
        for (const char* name : {"data", "libs", "cache", "settings"})
            std::filesystem::remove_all(folder / name);
        {
            // The block ends the disturbed client before the next one starts on the same folder.
            LogCapture log;
            callsUntilFailure = ++operation;
            UpdateRoad road(folder / "");
            road.UseServer(server.Port());
            road.agrees = false;
            int frames = 0;   // a screen doesn't open if its files are missing
            road.Run([&] { return ++frames > 200 && !road.HasScreen(); });
            // A counter at 0 means that the failure took place, so there may be a later operation
            // to try. If some of it is left, the run got through without one and the test is
            // complete.
            more = callsUntilFailure == 0;
            callsUntilFailure = 0;
        }
        SCOPED_TRACE("operation " + std::to_string(operation) + " on " + failedPath);
        TheNextStartWorks();
    }
    // Guards against a test that passes because hardly any operation was counted.
    EXPECT_GT(operation, 50);
}

// Runs in a separate program, and kills it while it unpacks its package (-3), downloads an update (-4) or
// unpacks that (-5).
TEST(InterruptedProgram, DISABLED_Run) {
    // The three environment variables must be set, which KilledProgramsStartAgain does; that is
    // why this test is disabled in a normal run.
    const std::string folder = std::getenv("UPDATE_FOLDER");
    const int killPoint = std::atoi(std::getenv("UPDATE_KILL"));
    failingFolder = folder;
    killedThere = true;
    UpdateRoad road(folder);
    road.UseServer(std::atoi(std::getenv("UPDATE_PORT")));
    Ports::AnySDK::SetValue = [&](const std::string&, const std::string& step) {
        road.steps += step + ' ';
        // For -3 and -5 the countdown begins only when the matching step is reported, so the kill
        // comes some file operations into the unpacking and not at its start.
        if (step == (killPoint == -3 ? "1012" : killPoint == -5 ? "1020" : "")) callsUntilFailure = 100;
    };
    road.Run([&] {
        const auto* const view = road.Find<GameUI::UIUpdateProgressView>("UIUpdateProgressView");
        // The download is killed between 20% and 90%, so there is a part to resume and a part
        // still to load.
        if (killPoint == -4 && road.steps.ends_with("1019 ") && view && view->progress() > 0.2f &&
            view->progress() < 0.9f)
            kill(getpid(), SIGKILL);
        // The run is never stopped from here; it should end by the kill.
        return false;
    });
}

TEST_F(Interrupted, KilledProgramsStartAgain) {
    Prepare(8 << 20);
    for (const int killPoint : {-3, -4, -5}) {
        const pid_t child = fork();
        if (child == 0) {
            // Set after the fork, so the environment of the test program itself doesn't change.
            setenv("UPDATE_FOLDER", (folder / "").c_str(), 1);
            setenv("UPDATE_KILL", std::to_string(killPoint).c_str(), 1);
            setenv("UPDATE_PORT", std::to_string(server.Port()).c_str(), 1);
            // Starts this same program afresh, since a forked copy would have only the calling
            // thread. The second option is needed because the filter alone doesn't run a disabled
            // test.
            execl("/proc/self/exe", "test", "--gtest_filter=InterruptedProgram.*",
                  "--gtest_also_run_disabled_tests", "--gtest_brief=1", nullptr);
            // Reached only if execl fails. The child then exits normally, and the check for
            // SIGKILL below reports it.
            _exit(1);
        }
        int status = 0;
        waitpid(child, &status, 0);
        EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << killPoint;
        // Kills during unpacking (-3 and -5) must lead to exactly one repair, a kill during the
        // download (-4) to none.
        EXPECT_EQ(TheNextStartWorks(), killPoint != -4) << killPoint;   // a download is resumed
        for (const char* name : {"data", "libs", "cache", "settings"})
            std::filesystem::remove_all(folder / name);
    }
}
}   // namespace
