#pragma once
#include "base/reuse_proxy.h"
#include "core/app/core_util.h"
#include "core/app/universe_parts.h"
#include "core/behavior/base_node.h"
#include "core/behavior/black_board.h"

class BehaviorPlayer;

struct ReactorData : Object {};   // the reason why a tree is played, such as a hit

// A behavior tree that can be played: a script of tasks that shows a skill being cast, or guides a new
// player.
class BehaviorTreeRole final : public Object {
public:
    explicit BehaviorTreeRole(std::string path) : Path(std::move(path)) {}

    const std::string Path;
    int Tag = 0;   // identifies what the tree is about, such as an actor's id

    // Set while the tree is played; the first two may be null.
    Ref<ReactorData> data;
    Ref<BlackBoard> blackBoard;   // shared with other trees
    ICoreUtil* core = nullptr;
    BehaviorPlayer* Player = nullptr;

    void Reset() {}   // required by the reuse pools
    void Dispose() {}

private:
    friend class BehaviorFactory;
    friend class BehaviorPlayer;
    friend class BehaviorManager;
    void Tick();
    void ReturnToPool();

    Ref<BaseNode> root_;
    Weak<BehaviorPlayer> home_;   // the BehaviorPlayer that played it last
    bool ticking_ = false;
};

// Creates trees from their files, see tree_tasks.h. A path without a file stands for the task with that name.
class BehaviorFactory final : public IReuseFactory<BehaviorTreeRole, std::string> {
public:
    Ref<BehaviorTreeRole> Create(const std::string& path, std::span<const EventArg>) override;
    std::string IdentifyKey(const BehaviorTreeRole& role) override { return role.Path; }
    static std::string GetBehaviorClassName(const std::string& path);
};

// Plays the behavior trees of a scene. A tree's first tasks run at once, the others frame by frame.
class BehaviorPlayer : public BaseGameTool {
public:
    // Plays the tree at a path; it can be played several times at once. Returns null if there is no such
    // tree, which is logged.
    Ref<BehaviorTreeRole> StartBehavior(const std::string& path, int tag,
                                        const Ref<ReactorData>& data = nullptr,
                                        const Ref<BlackBoard>& blackBoard = nullptr);
    // `role` must come from the pool of this player's Core().
    void StartBehavior(const Ref<BehaviorTreeRole>& role);
    void StopBehavior(const Ref<BehaviorTreeRole>& role);
    void StopBehavior(int byTag);
    void StopBehavior(const std::string& byPath);
    void StopBehaviorAll();

protected:
    void OnDispose() override { StopBehaviorAll(); }

private:
    template <class Which> void StopWhere(const Which& which);
};

// Updates all trees that are being played.
class BehaviorManager : public TSingleton<BehaviorManager> {
public:
    void Update();   // called by the main loop

private:
    friend class BehaviorPlayer;
    std::vector<Ref<BehaviorTreeRole>> running_, stepping_;
};
