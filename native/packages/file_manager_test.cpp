/*
 * Checks the text functions for paths, the move of an older desktop data folder, and operations on
 * real files. The path tests compare returned text and need no folders. The file tests share a
 * fixture that points the manager at four folders below a temporary one and resets the singletons
 * at the end, so that each test starts with its own folders. Failing operations are followed by
 * checks that existing files are intact or that the log has the expected line.
 */
#include "base/log.h"
#include "base/system_time.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/packages/test_folder.h"
#include <gtest/gtest.h>

namespace {
using F = FileManager;

TEST(FilePaths, AreCombinedAndSplit) {
    // CombinePath drops at most one slash on each side of the joint: "a//" and "//b" become "a/" +
    // "/" + "/b". GetExtension finds nothing unless there is text on both sides of the dot. The
    // bundle of "ABC.asset" is named by the hash of "abc": 97*961 + 98*31 + 99 = 96354.
    const std::pair<std::string, std::string_view> cases[] = {
        {F::CombinePath("a", "b"), "a/b"},
        {F::CombinePath("a/", "/b"), "a/b"},
        {F::CombinePath("a//", "//b"), "a///b"},
        {F::CombinePath("a", ""), "a/"},
        {F::CombinePaths({"a", "b/", "/c"}), "a/b/c"},
        {F::CombinePaths({"a"}), "a/"},
        {F::CombinePaths({}), ""},
        {std::string(F::NoExtension("a.b/c.d")), "a.b/c"},
        {std::string(F::NoExtension(".hidden")), ".hidden"},
        {std::string(F::GetExtension("a.json")), ".json"},
        {std::string(F::GetExtension(".json")), ""},
        {std::string(F::GetExtension("a.")), ""},
        {std::string(F::GetFullName("a/b/c.d")), "c.d"},
        {std::string(F::GetFullName("/c.d")), "/c.d"},
        {std::string(F::GetNameNoExtension("/c.d")), "c"},
        {std::string(F::GetFullDirectory("a/b/c.d")), "a/b"},
        {std::string(F::NoPrefix("x/Assets/Resources/y")), "y"},
        {F::RelativeToAbsolutePath("a/./b/../c"), "a/c"},
        {F::RelativeToAbsolutePath("..\\a//b"), "../a//b"},
        {F::GetLoadJsonConfigPath("a/b.asset", ".json"), "a/b.json"},
        {F::GetLoadJsonConfigPath("a/b", ".json"), "a/b.json"},
        {F::AssemblyAssetBundlePath("ABC.asset"), "Android/96354"},
        {F::GetAudioPath(), "APKAssets/Audio"},
        {F::GetAudioPath("x.bnk"), "Audio/x.bnk"},
        {F::GetTempVersionTxtName(AssetsType::Channel), "TempChannelVersion.av"}};
    for (const auto& [path, expected] : cases) EXPECT_EQ(path, expected);

    // 1000 ms after 1970 are 10,000,000 units of 100 ns, on top of the 116444736000000000 units
    // from 1601 to 1970.
    FakeTime time(1000);
    EXPECT_EQ(F::ToFileTimeUtc(), "116444736010000000");
    EXPECT_EQ(F::ToUploadAssetPath("7", "a/ABC.png"),
              Format("Navite/7/116444736010000000_{0}.png", JavaHashCodeIgnoreCase("a/abc.png")));
    EXPECT_EQ(F::GetGuid().size(), 36u);
    EXPECT_NE(F::GetGuid(), F::GetGuid());
}

TEST(ClientFolders_, OfEarlierVersionsAreMovedUnlessThereAreNewOnes) {
    // A copy, because setenv may change the text that getenv points to.
    const std::string before = std::getenv("XDG_DATA_HOME");
    const TestFolder home;
    setenv("XDG_DATA_HOME", (home / "").c_str(), 1);
    // Asks for the folders anew at each call, so that each call can trigger the move.
    const auto settings = [] {
        return IFS_LoadFileContent(ClientFolders::ForDesktop().persistentData + "/settings").value_or("");
    };
    home.Write("client/settings", "the player's");
    EXPECT_EQ(settings(), "the player's");
    // The new folder exists by now, so a folder with the old name must stay where it is.
    home.Write("client/settings", "of another program");
    EXPECT_EQ(settings(), "the player's");
    EXPECT_EQ(home.Read("client/settings"), "of another program");
    setenv("XDG_DATA_HOME", before.c_str(), 1);
}

class Files : public testing::Test {
protected:
    Files() {
        F::SetFolders({folder / "app", folder / "data", folder / "cache", folder / "libs"});
        F::Instance();
    }

    // Runs before `folder` is destroyed, so the manager is gone before its folders are.
    ~Files() override { ResetSingletons(); }
    TestFolder folder;
};

TEST_F(Files, AreWrittenWholeAndMoved) {
    F& files = F::Instance();
    const std::string path = files.GetCachePath("a/b.txt");
    EXPECT_TRUE(files.WriteFile(path, "longer than the next"));
    // Overwriting in place without truncation would leave "shortr than the next".
    EXPECT_TRUE(files.WriteFile(path, "short"));
    EXPECT_EQ(files.ReadFile(path), "short");
    EXPECT_EQ(files.GetFileSize(path), 5);
    // "x" exists on both sides and must be replaced, while "y" exists only in the target and must
    // survive the merge.
    folder.Write("cache/so/arm/x", "new");
    folder.Write("libs/so/arm/x", "old");
    folder.Write("libs/so/y", "kept");
    EXPECT_TRUE(files.MoveDirectory(folder / "cache/so", folder / "libs"));
    EXPECT_EQ(folder.Read("libs/so/arm/x") + folder.Read("libs/so/y"), "newkept");
    EXPECT_FALSE(files.IsDirectoryExist(folder / "cache/so"));

    LogCapture log;
    // `path` is a file, so no folder can be created there.
    EXPECT_FALSE(files.WriteFile(path + "/c", "below a file"));
    EXPECT_FALSE(files.DeleteFile(folder / "none"));
    EXPECT_FALSE(files.CopyFile(folder / "none", path));
    EXPECT_EQ(files.ReadFile(path), "short");
    EXPECT_EQ(log.Lines().back(), Format("CopyFile failed for {0}**{1}", folder / "none", path));
}

TEST_F(Files, ClearRemovesDownloadedUpdates) {
    F& files = F::Instance();
    files.WriteFile(files.GetIFSUpdatePath("a/b"), "x");
    // A leftover beside the update folder must not keep Clear from working.
    files.WriteFile(files.GetIFSUpdatePath() + "__tobedelete/old", "of a run that was cut short");
    // The second pass finds the folders already emptied, and must still succeed and leave them in
    // place.
    for (const bool inBackground : {true, false}) {
        files.Clear(inBackground);
        EXPECT_FALSE(files.IsFileExist(files.GetIFSUpdatePath("a/b")));
        EXPECT_TRUE(files.IsDirectoryExist(files.GetIFSUpdatePath()) &&
                    files.IsDirectoryExist(files.GetDownloadPath()));
    }
    // With the download folder missing, Clear must log that once and still create the folder
    // again.
    files.DeleteDirectory(files.GetDownloadPath(), false);
    LogCapture log;
    files.Clear(false);
    const auto lines = log.Lines();
    EXPECT_EQ(
        std::count(lines.begin(), lines.end(), "Can't delete the downloads: " + files.GetDownloadPath()), 1);
    EXPECT_TRUE(files.IsDirectoryExist(files.GetDownloadPath()));
}
}   // namespace
