/*
 * Runs a failing, a successful and a needless merge on the same file, to check that a failure
 * leaves no file and an existing one is kept.
 */
#include "base/log.h"
#include "base/unused/merge_package_thread.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

namespace {
TEST(MergePackageThread, LeavesNoHalfPackage) {
    const std::string file = testing::TempDir() + "merged.package";
    std::filesystem::remove(file);
    const auto merge = [&](bool fails) {
        GameUtil::MergePackageThread thread(
            "old", "patch", file,
            [&](const std::string& old, const std::string& patch, const std::string& to) {
                // Writes before it throws, so that there is a half package for Start() to remove.
                std::ofstream(to) << old << '+' << patch;
                if (fails) throw std::runtime_error("patch is damaged");
            });
        EXPECT_FALSE(thread.IsDone());
        thread.Start();
        EXPECT_TRUE(thread.IsDone());
        return std::filesystem::exists(file);
    };
    {
        const LogCapture log;
        EXPECT_FALSE(merge(true));
        EXPECT_THAT(log.Lines(), testing::ElementsAre(testing::HasSubstr(": patch is damaged")));
    }
    // Merges anew, since the failed run left no file.
    EXPECT_TRUE(merge(false));
    EXPECT_TRUE(merge(true));   // an existing file is left alone
    std::filesystem::remove(file);
}
}   // namespace
