/*
 * Plays behavior trees. A player gets a role from the pool, which BehaviorFactory fills, enters it
 * in BehaviorManager's list and ticks it at once; Update() then ticks it each frame. `Player` is
 * set exactly while the role is being played. Stopping clears it first, and the role returns to
 * the pool only when its own Tick is over.
 */
#include "core/behavior/behavior_player.h"
#include "core/assets/resources_mgr.h"
#include "core/behavior/tree_tasks.h"

void BehaviorTreeRole::Tick() {
    // Stopping takes the role off running_, which may hold the last reference to it.
    const Ref<BehaviorTreeRole> self = this;
    // If a task throws, this value remains, and the tree is stopped below like one that has
    // finished.
    TaskStatus status = TaskStatus::Failure;
    ticking_ = true;
    try {
        status = root_->Tick();
    } catch (const std::exception& error) {
        GameLogging::Error("Behavior tree {0} failed: {1}", Path, error.what());
    }
    // Must come before StopBehavior below, which returns the role to the pool only if it isn't
    // ticking.
    ticking_ = false;
    if (!Player)
        ReturnToPool();   // stopped by one of its tasks
    else if (status != TaskStatus::Running)
        Player->StopBehavior(self);
}

// Drops the data, so that a pooled role doesn't keep it alive. `Player` is already null here,
// which is why home_ is kept as well.
void BehaviorTreeRole::ReturnToPool() {
    data = nullptr;
    blackBoard = nullptr;
    core = nullptr;
    if (home_) home_->Core().Proxy<BehaviorFactory>().Recycle(this);   // otherwise the scene has ended
}

// A file takes precedence over a task class with the same name. If the file has an error, the
// result is null, without trying the class.
Ref<BehaviorTreeRole> BehaviorFactory::Create(const std::string& path, std::span<const EventArg>) {
    auto& resources = ResourcesMgr::Instance();
    const Ref<BehaviorTreeRole> role = make<BehaviorTreeRole>(path);
    NodeText tree{.name = GetBehaviorClassName(path)};
    if (const Ref<TextAsset> file = resources.GetRes<TextAsset>(path)) {
        resources.RecycleRes(file);
        try {
            role->root_ = TreeTasks::Create(NodeText::Parse(file->text), *role);
            return role;
        } catch (const std::exception& error) {
            GameLogging::Error("{0}: {1}", file->file, error.what());
            return nullptr;
        }
    }
    if (!TreeTasks::Has(tree.name)) {
        GameLogging::Error("Behavior tree {0} not found, neither as a file nor as a class", path);
        return nullptr;
    }
    role->root_ = TreeTasks::Create(tree, *role);
    return role;
}

// "Somewhere/StopAll.asset" gives "StopAll". Without a slash, rfind gives npos, and npos + 1 is 0,
// so the name starts at the beginning.
std::string BehaviorFactory::GetBehaviorClassName(const std::string& path) {
    const std::string name = path.substr(path.rfind('/') + 1);
    return name.substr(0, name.rfind('.'));
}

Ref<BehaviorTreeRole> BehaviorPlayer::StartBehavior(const std::string& path, int tag,
                                                    const Ref<ReactorData>& data,
                                                    const Ref<BlackBoard>& blackBoard) {
    const Ref<BehaviorTreeRole> role = Core().Proxy<BehaviorFactory>().Get(path);
    if (!role) return nullptr;
    role->Tag = tag;
    role->data = data;
    role->blackBoard = blackBoard;
    // The data must be set by now, as the first tasks run in this call. The tree may even have
    // ended when it returns.
    StartBehavior(role);
    return role;
}

void BehaviorPlayer::StartBehavior(const Ref<BehaviorTreeRole>& role) {
    if (!role) return;
    if (role->Player) return GameLogging::Error("Behavior tree {0} is already running", role->Path);
    role->home_ = role->Player = this;
    role->core = &Core();
    // Listed before the first tick, so that a task that stops the tree finds it there to remove.
    BehaviorManager::Instance().running_.push_back(role);
    role->Tick();
}

void BehaviorPlayer::StopBehavior(const Ref<BehaviorTreeRole>& role) {
    if (!role) return GameLogging::Error("Can't stop a null behavior tree");
    if (role->Player != this)
        return GameLogging::Error("Behavior tree {0} belongs to another player; not stopped", role->Path);
    // Cleared before the tasks are stopped, so that StopWhere skips this role if one of them stops
    // trees in its End().
    role->Player = nullptr;
    std::erase(BehaviorManager::Instance().running_, role);
    role->root_->Stop();
    if (!role->ticking_) role->ReturnToPool();   // else a running task may still need its data
}

template <class Which> void BehaviorPlayer::StopWhere(const Which& which) {
    // A copy, because StopBehavior removes roles from the list. `Player` is checked for each role,
    // as stopping one tree may have stopped another.
    const auto running = BehaviorManager::Instance().running_;
    for (const Ref<BehaviorTreeRole>& role : running)
        if (role->Player == this && which(*role)) StopBehavior(role);
}

void BehaviorPlayer::StopBehavior(int byTag) {
    StopWhere([&](const BehaviorTreeRole& role) { return role.Tag == byTag; });
}

void BehaviorPlayer::StopBehavior(const std::string& byPath) {
    StopWhere([&](const BehaviorTreeRole& role) { return role.Path == byPath; });
}

void BehaviorPlayer::StopBehaviorAll() {
    StopWhere([](const BehaviorTreeRole&) { return true; });
}

void BehaviorManager::Update() {
    stepping_ = running_;   // trees started meanwhile have already run once
    for (const Ref<BehaviorTreeRole>& role : stepping_)
        if (role->Player) role->Tick();
    stepping_.clear();
}
