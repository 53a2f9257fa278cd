#include "base/log.h"
#include "base/singleton.h"
#include <gtest/gtest.h>

namespace {
std::string steps;
struct Manager : TSingleton<Manager> {
    int value = 0;
    void Init() override { steps += 'i'; }
    ~Manager() override { steps += 'x'; }
    void Dispose() override {
        TSingleton::Dispose();
        value = 5;   // still there until the call is over
    }
};
struct Table : TDataSingleton<Table> {
    bool OnLoad() override {
        steps += Loaded() ? '?' : 'l';
        return false;   // a failed load counts all the same
    }
    bool OnUnload() override {
        steps += NoRef() ? 'u' : '?';
        return true;
    }
};

TEST(Singleton, MadeOnceAndAgainAfterDispose) {
    steps.clear();
    Manager::Instance().value = 1;
    EXPECT_EQ(&Manager::Instance(), &Manager::GetInstance());
    Manager::Instance().Dispose();
    EXPECT_EQ(Manager::Instance().value, 0);
    EXPECT_EQ(steps, "ii");
    Singletons::Reset();
    EXPECT_EQ(steps, "iixx");
    EXPECT_FALSE(Manager::Made());
}

TEST(Singleton, DataIsThereWhileAnybodyLoadedIt) {
    steps.clear();
    Table& table = Table::Instance();
    EXPECT_FALSE(table.Loaded());
    table.Load();
    table.Load();
    table.Unload();
    EXPECT_EQ(steps, "l");
    EXPECT_TRUE(table.Unload());
    LogCapture log;
    EXPECT_FALSE(table.Unload());
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"框架出BUG了,Unload次数多于Load!0"});
    table.Load();
    EXPECT_EQ(steps, "lul");
    Singletons::Reset();
}
}   // namespace
