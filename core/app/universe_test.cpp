/*
 * Tests the order in which a universe tree and its parts run, and what happens when the tree
 * changes in the middle of a step. Universes and parts say their name with a mark: i for init, +
 * for start, ~ for update, - for end and x for disposal. Taken() returns the words since its last
 * call, so one string checks both what ran and in which order.
 */
#include "base/test_listener.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe.h"
#include "core/start/app_fixture.h"

namespace {

// Initializes itself, so Make() returns a node that is ready to start. `started` and `updated` let
// a test change the tree from inside a step.
struct Universe : BaseUniverse {
    explicit Universe(std::string n) : name(std::move(n)) { Initialize(); }

    void OnStart() override {
        App::Say(name + "+");
        if (started) started();
    }

    void OnEnd() override { App::Say(name + "-"); }

    void OnUpdate(float) override {
        App::Say(name + "~");
        if (updated) updated();
    }

    const std::string name;
    std::function<void()> started, updated;
};

// Each Number makes a class of its own, which is needed because a set holds one part per class.
// Tool<3> says "T3+" when it starts, Business<3> "B3+".
template <class Kind, int Number> struct Part : Kind, IUpdate {
    static std::string Name() {
        return (std::is_same_v<Kind, BaseGameTool> ? "T" : "B") + std::to_string(Number);
    }

    void OnInit() override { App::Say(Name() + "i"); }
    void OnStart() override { App::Say(Name() + "+"); }
    void OnEnd() override { App::Say(Name() + "-"); }
    void OnDispose() override { App::Say(Name() + "x"); }
    void OnUpdate(float) override { App::Say(Name() + "~"); }
};

template <int Number> using Tool = Part<BaseGameTool, Number>;
template <int Number> using Business = Part<BaseGameBusiness, Number>;

struct Data : TDataSingleton<Data>, IReLoad {
    // Counts real loads, not calls of Load().
    void OnLoad() override { ++loads; }
    bool NeedLoad() const override { return true; }
    int loads = 0;
};

class UniverseTree : public App {
protected:
    Ref<Universe> Make(const char* name) { return make<Universe>(name); }
};

TEST_F(UniverseTree, StartsUpdatesAndStopsInOrder) {
    const auto root = Make("R"), child = Make("C");
    root->ToolSet().Add<Tool<1>>();
    root->BusinessSet().AddBusiness<Business<1>>();
    root->BusinessSet().AddBusiness<Business<2>>();
    child->ToolSet().Add<Tool<3>>();
    child->BusinessSet().AddBusiness<Business<3>>();
    root->AddChild(child);
    // Drops the words of OnInit, which ran as the parts were added.
    Taken();

    root->Update(1);
    EXPECT_EQ(Taken(), "");
    root->Start();
    root->Start();
    // The child runs as a whole (T3, C, B3) between the root's tool and the root itself. The
    // second Start() adds nothing.
    EXPECT_EQ(Taken(), "T1+ T3+ C+ B3+ R+ B1+ B2+ ");
    root->Update(1);
    EXPECT_EQ(Taken(), "C~ T3~ B3~ R~ T1~ B1~ B2~ ");
    root->Stop();
    EXPECT_EQ(Taken(), "B1- B2- B3- C- T3- R- T1- ");
    root->Start();
    Taken();
    child->Dispose();
    // The running parent stops the child first; then the child's business is disposed before its
    // tool.
    EXPECT_EQ(Taken(), "B3- C- T3- B3x T3x ");
    EXPECT_FALSE(child);
    EXPECT_EQ(child->Parent(), nullptr);
    EXPECT_TRUE(root->Children().empty());
}

TEST_F(UniverseTree, HoldsOnePartOfEachClass) {
    struct Derived : Business<1> {};
    const auto root = Make("R");
    GameBusinessSet& set = root->BusinessSet();
    EXPECT_TRUE(set.AddBusiness<Derived>());
    EXPECT_TRUE(set.AddBusiness<Business<1>>());   // only the exact class counts
    EXPECT_FALSE(set.AddBusiness<Business<1>>());
    EXPECT_EQ(&root->ToolSet().Add<Tool<1>>(), &root->ToolSet().Add<Tool<1>>());

    const auto child = Make("C");
    root->AddChild(child);
    EXPECT_EQ(child->FindTool<Tool<1>>(), root->FindTool<Tool<1>>());
    EXPECT_EQ(child->FindTool<Tool<2>>(), nullptr);
    EXPECT_EQ(child->FindParent<BaseUniverse>(), child.get());

    root->Start();
    Taken();
    EXPECT_TRUE(set.RemoveBusiness<Business<1>>());
    // Derived would say the same words, so a single pair shows that it was left alone.
    EXPECT_EQ(Taken(), "B1- B1x ");
    EXPECT_FALSE(set.RemoveBusiness<Business<1>>());
}

TEST_F(UniverseTree, PartsAddedDuringItsStartStartOnce) {
    const auto root = Make("R");
    root->started = [&] { root->BusinessSet().AddBusiness<Business<1>>(); };
    root->Start();
    // The universe counts as started during OnStart, so the business begins when it is added; the
    // set's own start then passes over it.
    EXPECT_EQ(Taken(), "R+ B1i B1+ ");
}

TEST_F(UniverseTree, CanChangeDuringItsUpdate) {
    const auto root = Make("R"), a = Make("a"), b = Make("b"), c = Make("c");
    for (const auto& child : {a, b, c}) root->AddChild(child);
    a->BusinessSet().AddBusiness<Business<1>>();
    root->Start();
    a->updated = [&] {
        a->Dispose();
        root->AddChild(Make("d"));
    };
    b->updated = [&] {
        // In the second frame c is already gone.
        if (c) c->Dispose();
    };
    Taken();
    root->Update(1);   // removed children are skipped; new ones are updated from the next frame on
    // a is disposed inside its own OnUpdate, so "B1~" isn't heard. d starts at once but isn't in
    // the copy being walked, and c is disposed before its turn.
    EXPECT_EQ(Taken(), "a~ B1- a- B1x d+ b~ c- R~ ");
    root->Update(1);
    EXPECT_EQ(Taken(), "b~ d~ R~ ");
}

TEST_F(UniverseTree, KeepsDataLoadedWhileInUse) {
    Data& data = Data::Instance();
    const auto a = Make("a"), b = Make("b");
    EXPECT_TRUE(a->DataSet().Add(data));
    EXPECT_TRUE(b->DataSet().Add(data));
    EXPECT_EQ(a->FindData<Data>(), &data);
    a->Dispose();
    EXPECT_TRUE(data.Loaded());
    // Both universes added the data, but only the first had to load it.
    EXPECT_EQ(data.loads, 1);
    b->DataSet().Reload();
    EXPECT_EQ(data.loads, 2);
    EXPECT_TRUE(b->DataSet().Remove(data));
    EXPECT_FALSE(b->DataSet().Remove(data));
    EXPECT_FALSE(data.Loaded());
}

TEST_F(UniverseTree, StopsItsTimersAndRoutinesWhenDisposed) {
    int ticks = 0;
    const TestListener onTick = [&] { ++ticks; };
    const auto universe = Make("U"), other = Make("O");
    const auto count = [](int& steps) -> Routine {
        // Doesn't end by itself, so disposal has to stop it. `steps` grows on resuming, once per
        // frame.
        for (;; ++steps) co_await EndOfFrame{};
    };
    int steps = 0, othersSteps = 0;
    universe->Core().Coroutine().Start(count(steps));
    other->Core().Coroutine().Start(count(othersSteps));
    universe->Core().Timer().AddTimer(1, onTick, true);
    const auto frame = [&] {
        TimerManagerBase::StaticUpdate(1);
        engine.Frame(1);
    };
    frame();
    frame();
    universe->Dispose();
    frame();
    EXPECT_EQ(steps, 2);
    // Three frames ran; the routine of the disposed universe missed the last one.
    EXPECT_EQ(othersSteps, 3);
    EXPECT_EQ(ticks, 1);
    // A universe that isn't inside a scene reports Root.
    EXPECT_EQ(GameUniverseHelper::GetSceneType(other.get()), SceneType::Root);
}
}   // namespace
