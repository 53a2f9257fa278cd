/*
 * Runs the store against real files in a temporary folder and checks what a newly opened store
 * reads back. Beyond plain saving, the tests overfill the store, damage its file, kill a process
 * while it saves and make system calls fail. Most compare the log as well, since an intact file
 * must open silently and a damaged one must be reported once.
 */
#include "base/descriptor.h"
#include "base/failing_files.h"
#include "base/files.h"
#include "base/log.h"
#include "engine/store/key_value_store.h"
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
class Store : public testing::Test {
protected:
    Store() : folder(std::filesystem::temp_directory_path() / ("store" + std::to_string(getpid()))) {
        std::filesystem::create_directories(folder);
    }

    ~Store() override { std::filesystem::remove_all(folder); }
    std::filesystem::path folder;
    // Has to be declared after folder, because members are initialized in this order.
    std::string path = folder / "settings";
};

TEST_F(Store, KeepsValuesOfEachKind) {
    KeyValueStore store(path);
    // Both the key and the text need escaping; their line in the file is "s a%3d=really%0a100%25".
    store.SetString("a=", "really\n100%");
    store.SetInt("n", -5);
    store.SetFloat("f", 0.1f);
    EXPECT_TRUE(store.Save());
    store.SetInt("n", 6);   // not saved
    const KeyValueStore reopened(path);
    EXPECT_EQ(reopened.GetString("a="), "really\n100%");
    EXPECT_EQ(reopened.GetInt("n"), -5);
    EXPECT_EQ(reopened.GetFloat("f"), 0.1f);
    EXPECT_EQ(reopened.GetInt("f", 7), 7);   // stored as another type
    EXPECT_EQ(reopened.GetString("none"), "");
}

// Whatever else the player does is still saved, such as a logout.
TEST_F(Store, WhatAServerSendsWithoutEndIsRefused) {
    for (int run = 0; run < 2; ++run) {
        KeyValueStore store(path);
        store.SetString("password", "secret");
        store.SetString("notice", "short");
        store.SetString("notice", std::string(2 << 20, 'x'));
        // Each key has about 100,000 bytes, so ten fit into the first run's megabyte. The second
        // run counts from zero again and takes the other ten, about 2,000,000 bytes in total,
        // which is below the 3 MiB checked at the end.
        for (int i = 0; i < 20; ++i) store.SetInt(std::string(100'000, 'k') + std::to_string(i), i);
        store.SetString("password", "");
        EXPECT_TRUE(store.Save());
    }
    const KeyValueStore reopened(path);
    EXPECT_EQ(reopened.GetString("password", "none"), "");
    EXPECT_EQ(reopened.GetString("notice"), "short");
    EXPECT_LT(std::filesystem::file_size(path), std::size_t(3) << 20);
}

TEST_F(Store, ErasedValuesLeaveNoTraceOnDisk) {
    // After two runs, the file contains secret1 and its backup secret0, so both have to be
    // overwritten.
    for (int run = 0; run < 2; ++run) {
        KeyValueStore store(path);
        store.SetString("password", "secret" + std::to_string(run));
        store.Save();
    }
    KeyValueStore store(path);
    store.DeleteAll();
    EXPECT_TRUE(store.Save());
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        EXPECT_EQ(ReadFile(entry.path())->find("secret"), std::string::npos) << entry.path();
}

TEST_F(Store, DamagedFilesAreLoggedAndKept) {
    // Writes no file, since nothing has changed.
    KeyValueStore(path).Save();
    for (const int value : {1, 2}) {   // two runs
        KeyValueStore store(path);
        for (const char* key : {"a", "b", "c"}) store.SetInt(key, value);
        store.Save();
    }
    const std::string intact = *ReadFile(path);
    std::string changed = intact;
    changed[intact.find('2')] = '3';
    struct {
        std::string file, values, place;
    } cases[] = {{intact.substr(0, 8), "211", ":2: "},
                 {"i a=2\ni b=x\ni c=2\nend 3\n", "212", ":2: "},
                 {changed, "322", ":4: "},
                 {"", "111", ":1: "},
                 {std::string(4096, '\0'), "111", ":1: "}};
    for (const auto& damaged : cases) {
        WriteFile(path, damaged.file);
        LogCapture log;
        KeyValueStore reopened(path);
        std::string values;
        for (const char* key : {"a", "b", "c"}) values += std::to_string(reopened.GetInt(key));
        EXPECT_EQ(values, damaged.values);
        ASSERT_EQ(log.Lines().size(), 1u);
        EXPECT_NE(log.Lines()[0].find(damaged.place + "the file is damaged"), std::string::npos)
            << log.Lines()[0];
        EXPECT_EQ(*ReadFile(path + ".damaged"), damaged.file);
        // Leaves the backup as it is, so the next case finds 1 for each key there again.
        EXPECT_TRUE(reopened.Save());
        EXPECT_EQ(KeyValueStore(path).GetInt("a"), values[0] - '0');   // intact again
        EXPECT_EQ(log.Lines().size(), 1u);
    }
}

TEST_F(Store, SavedValuesSurviveAKill) {
    for (int round = 0; round < 20; ++round) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const Descriptor confirmations(ends[0]);
        Descriptor toConfirm(ends[1]);
        const pid_t child = fork();
        if (child == 0) {
            KeyValueStore store(path);
            for (int i = store.GetInt("count");;) {
                store.SetInt("count", ++i);
                store.SetString("big", std::string(20000, char('a' + i % 26)));
                if (store.Save() && write(toConfirm.Get(), &i, sizeof i) < 0) _exit(1);
            }
        }
        // Leaves the child with the only write end, so that the reads below reach the end of the
        // pipe once it is dead instead of waiting forever.
        toConfirm.Close();
        int confirmed = 0;
        EXPECT_EQ(read(confirmations.Get(), &confirmed, sizeof confirmed), ssize_t(sizeof confirmed));
        usleep(useconds_t(round * 700));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (int i; read(confirmations.Get(), &i, sizeof i) == sizeof i;) confirmed = i;
        LogCapture log;
        const KeyValueStore store(path);
        // The kill may come between a save and its confirmation, so the count can be higher.
        EXPECT_GE(store.GetInt("count"), confirmed);
        EXPECT_TRUE(log.Lines().empty());
    }
}

// Whichever system call fails during Save(), the file stays intact; and if Save() returns true, it is the new
// one.
TEST_F(Store, DiskErrorsAreLoggedAndLeaveAnIntactFile) {
    int failures = 0;
    // Goes on as long as each Save() so far has failed. If values 1 to 12 fail and 13 is saved,
    // failures stays 12 and the loop ends.
    for (int value = 1; failures == value - 1; ++value) {
        KeyValueStore store(path);
        store.SetInt("a", value);
        LogCapture log;
        callsUntilFailure = value;
        const bool saved = store.Save();
        callsUntilFailure = 0;
        failures += !saved;
        EXPECT_EQ(log.Lines().size(), saved ? 0u : 1u);
        const KeyValueStore reopened(path);
        EXPECT_EQ(log.Lines().size(), saved ? 0u : 1u);
        // After a failure, either the old or the new file may be in place.
        EXPECT_GE(reopened.GetInt("a"), saved ? value : value - 1);
        EXPECT_TRUE(store.Save());   // the next try
        EXPECT_EQ(KeyValueStore(path).GetInt("a"), value);
    }
    EXPECT_GE(failures, 10);
}
}   // namespace
