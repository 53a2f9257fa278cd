/*
 * Checks when singletons are created, disposed of and destroyed. The sample classes append a word
 * to `story` at each such step, and the tests compare its order. The fixture clears it before each
 * test and resets the singletons after it, so no instance reaches the next test.
 */
#include "base/callback.h"
#include "base/log.h"
#include "base/singleton.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

std::vector<std::string> story;

struct Singletons : testing::Test {
    Singletons() { story.clear(); }
    ~Singletons() override { ResetSingletons(); }
};

struct Bus : TSingleton<Bus> {
    ~Bus() override { story.push_back("~Bus"); }
    void Init() override { story.push_back("Bus"); }
};

struct Manager : Object, TSingleton<Manager> {
    ~Manager() override { story.push_back("~Manager " + state); }

    void Init() override {
        // Bus is created inside this Init, so it is kept before the Manager, and the reset, which
        // starts at the back, destroys it later.
        Bus::Instance();
        EXPECT_EQ(&Instance(), this);
        story.push_back("Manager");
    }

    void Dispose() override {
        TSingleton::Dispose();
        state = "disposed";
    }

    void OnEvent() {}
    std::string state = "ready";
};

TEST_F(Singletons, AreDestroyedOnlyByResetBeforeTheirDependencies) {
    Manager& first = Manager::Instance();
    const Callback<void()> listener = bind<&Manager::OnEvent>(&first);
    EXPECT_EQ(&Manager::Instance(), &first);
    first.Dispose();
    EXPECT_TRUE(listener);
    EXPECT_NE(&Manager::Instance(), &first);
    // The second Manager finds the Bus already there, hence a single "Bus".
    EXPECT_THAT(story, ElementsAre("Bus", "Manager", "Manager"));

    story.clear();
    ResetSingletons();
    EXPECT_THAT(story, ElementsAre("~Manager ready", "~Manager disposed", "~Bus"));
    EXPECT_FALSE(listener);
    EXPECT_EQ(Manager::Instance().state, "ready");
}

TEST_F(Singletons, OfPlainClassesCallDisposeIfPresent) {
    struct Factory {
        // Init is called only for classes derived from TSingleton, so this one must stay silent.
        void Init() { ADD_FAILURE(); }
        void Dispose() { story.push_back("Dispose"); }
    };
    // Without an instance this neither creates one nor calls Dispose, so the story gets only one
    // entry.
    Singleton<Factory>::Dispose();
    Factory& first = Singleton<Factory>::Instance();
    Singleton<Factory>::Dispose();
    EXPECT_NE(&Singleton<Factory>::Instance(), &first);
    EXPECT_THAT(story, ElementsAre("Dispose"));
    Singleton<int>::Instance() = 5;
    Singleton<int>::Dispose();
    EXPECT_EQ(Singleton<int>::Instance(), 0);
}

struct Table : TDataSingleton<Table> {
    // The count rises after OnLoad and falls before OnUnload, so Loaded() is false in both.
    void OnLoad() override { story.push_back(Loaded() ? "loaded twice" : "load"); }
    void OnUnload() override { story.push_back(NoRef() ? "unload" : "still used"); }
};

TEST_F(Singletons, DataIsLoadedForTheFirstUserAndReleasedAfterTheLast) {
    Table& table = Table::Instance();
    EXPECT_FALSE(table.Loaded());
    table.Load();
    table.Load();
    EXPECT_TRUE(table.Unload());
    EXPECT_TRUE(table.Loaded());
    EXPECT_TRUE(table.Unload());
    const LogCapture log;
    // The surplus release leaves the count at 0, not -1, so the next Load() loads again.
    EXPECT_FALSE(table.Unload());
    EXPECT_THAT(log.Lines(), ElementsAre("Data was released more often than it was loaded"));
    table.Load();
    EXPECT_THAT(story, ElementsAre("load", "unload", "load"));
}
}   // namespace
