#include "base/log.h"
#include "engine/files.h"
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
    std::string path = folder / "settings";
};

TEST_F(Store, KeepsValuesOfEachKind) {
    KeyValueStore store(path);
    store.SetString("a=b", "100%\nreally");
    store.SetInt("n", -5);
    store.SetFloat("f", 0.1f);
    EXPECT_TRUE(store.Save());
    store.SetInt("n", 6);   // not saved
    const KeyValueStore again(path);
    EXPECT_EQ(again.GetString("a=b"), "100%\nreally");
    EXPECT_EQ(again.GetInt("n"), -5);
    EXPECT_EQ(again.GetFloat("f"), 0.1f);
    EXPECT_EQ(again.GetInt("f", 7), 7);   // of another kind
    EXPECT_EQ(again.GetString("none"), "");
}

TEST_F(Store, ADamagedFileIsToldAndKept) {
    KeyValueStore store(path);
    for (const char* key : {"a", "b", "c"}) store.SetInt(key, 1);
    store.Save();
    const std::string whole = *ReadFile(path);
    for (const std::string& damaged : {whole.substr(0, 8), std::string("i a=1\ni b=x\ni c=1\nend 3\n")}) {
        WriteFile(path, damaged);
        LogCapture log;
        const KeyValueStore again(path);
        EXPECT_EQ(again.GetInt("a"), 1);
        ASSERT_EQ(log.Lines().size(), 1u);
        EXPECT_NE(log.Lines()[0].find(":2: the file is damaged"), std::string::npos) << log.Lines()[0];
        EXPECT_EQ(*ReadFile(path + ".damaged"), damaged);
    }
}

TEST_F(Store, WhatWasSavedSurvivesAKill) {
    for (int round = 0; round < 20; ++round) {
        int tell[2];
        ASSERT_EQ(pipe(tell), 0);
        const pid_t child = fork();
        if (child == 0) {
            KeyValueStore store(path);
            for (int i = store.GetInt("count");;) {
                store.SetInt("count", ++i);
                store.SetString("big", std::string(20000, char('a' + i % 26)));
                if (store.Save() && write(tell[1], &i, sizeof i) < 0) _exit(1);
            }
        }
        usleep(useconds_t(1000 + round * 700));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        close(tell[1]);
        int confirmed = 0;
        for (int i; read(tell[0], &i, sizeof i) == sizeof i;) confirmed = i;
        close(tell[0]);
        LogCapture log;
        const KeyValueStore store(path);
        EXPECT_GE(store.GetInt("count"), confirmed);
        EXPECT_TRUE(log.Lines().empty());
    }
}

TEST_F(Store, AFailedSaveIsToldAndLeavesTheOldFile) {
    KeyValueStore store(path);
    store.SetInt("a", 1);
    store.Save();
    store.SetInt("a", 2);
    std::filesystem::create_directories(path + ".new/x");
    LogCapture log;
    EXPECT_FALSE(store.Save());
    EXPECT_EQ(log.Lines().size(), 1u);
    EXPECT_EQ(KeyValueStore(path).GetInt("a"), 1);
}
}   // namespace
