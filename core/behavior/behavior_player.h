#pragma once
#include "base/reuse_proxy.h"
#include "core/app/core_util.h"
#include "core/app/universe_parts.h"
#include "core/behavior/base_node.h"
#include "core/behavior/black_board.h"

class BehaviorPlayer;

struct ReactorData : Object {};   // what a tree is played for, such as a hit

// A behaviour tree that can be played: a script of tasks that shows a cast, or guides a beginner.
class BehaviorTreeRole final : public Object {
public:
    explicit BehaviorTreeRole(std::string path) : Path(std::move(path)) {}

    const std::string Path;
    int Tag = 0;   // of whom it tells: an actor's id, for example

    // What it is played with; the first two may be none.
    Ref<ReactorData> data;
    Ref<BlackBoard> blackBoard;   // that it shares with other trees
    ICoreUtil* core = nullptr;
    BehaviorPlayer* Player = nullptr;

    void Reset() {}   // as the reuse pools want it
    void Dispose() {}

private:
    friend class BehaviorFactory;
    friend class BehaviorPlayer;
    friend class BehaviorManager;
    void Tick();
    void Rest();   // back into the pool

    Ref<BaseNode> root_;
    Weak<BehaviorPlayer> home_;   // who has played it last
    bool ticking_ = false;
};

// Makes trees of their files, see tree_tasks.h. Where there is no file, a task that bears its name does.
class BehaviorFactory final : public IReuseFactory<BehaviorTreeRole, std::string> {
public:
    Ref<BehaviorTreeRole> Create(const std::string& path, std::span<const EventArg>) override;
    std::string IdentifyKey(const BehaviorTreeRole& role) override { return role.Path; }
    static std::string GetBehaviorClassName(const std::string& path);
};

// Plays the trees of a scene. Their first tasks run at once, the others from frame to frame.
class BehaviorPlayer : public BaseGameTool {
public:
    // Plays the tree of a path, any number of times at once. None, with a line in the log: there is no such
    // tree.
    Ref<BehaviorTreeRole> StartBehavior(const std::string& path, int tag,
                                        const Ref<ReactorData>& data = nullptr,
                                        const Ref<BlackBoard>& blackBoard = nullptr);
    void StartBehavior(const Ref<BehaviorTreeRole>& role);   // from the pool of its Core()
    void StopBehavior(const Ref<BehaviorTreeRole>& role);
    void StopBehavior(int byTag);
    void StopBehavior(const std::string& byPath);
    void StopBehaviorAll();

protected:
    void OnDispose() override { StopBehaviorAll(); }

private:
    template <class Which> void StopThose(const Which& which);
};

// Steps all trees that are played.
class BehaviorManager : public TSingleton<BehaviorManager> {
public:
    void Update();   // by the main loop

private:
    friend class BehaviorPlayer;
    std::vector<Ref<BehaviorTreeRole>> running_, stepping_;
};
