/*
 * Creates a universe's tools when they are first asked for, and takes them down in a fixed order.
 * Each CoreUtil enters itself in a common list when constructed and leaves it in Dispose(), so
 * ReleaseAll() reaches those not yet disposed. All coroutine proxies share one scene object but
 * have a component each, so one can stop its routines without touching the others'.
 */
#include "core/app/core_util.h"
#include "core/app/scene_universe.h"
#include "engine/engine.h"

namespace {
std::vector<CoreUtil*> cores;

// Coroutines need a component to run on; this one does nothing else.
class CoroutineMono : public Component {};

SceneObject& CoroutineRoot() {
    // Weak, so that a new object is created if the engine has destroyed the old one.
    static Weak<SceneObject> root;
    if (!root) root = &SceneObject::Create("CoroutineRoot");
    return *root;
}
}   // namespace

RoutineId SceneCoroutineProxy::Start(Routine routine) {
    if (!runner_) runner_ = &CoroutineRoot().Add<CoroutineMono>();
    return Engine::Get().Routines().Start(*runner_, std::move(routine));
}

void SceneCoroutineProxy::Stop(RoutineId routine) { Engine::Get().Routines().Stop(routine); }

void SceneCoroutineProxy::Dispose() {
    // Cleared first, so that a second Dispose(), such as the destructor's, finds nothing to do.
    const Ref<Component> runner = std::exchange(runner_, nullptr);
    if (!runner) return;   // never used, or already destroyed by the engine
    Engine::Get().Routines().Stop(*runner);
    runner->Owner().DestroyComponent(*runner);
}

CoreUtil::CoreUtil(BaseUniverse* context) : context_(context), ui_(context) { cores.push_back(this); }
CoreUtil::~CoreUtil() { Dispose(); }

void CoreUtil::RefreshSceneType() { sceneType_ = GameUniverseHelper::GetSceneType(context_); }

ITimerUtil& CoreUtil::Timer() {
    if (!timer_) timer_ = make<SceneTimerProxy>();
    return *timer_;
}

IRes& CoreUtil::Resource() {
    if (!resource_) resource_ = std::make_unique<IRes>();
    return *resource_;
}

void CoreUtil::Release() {
    for (std::size_t i = proxies_.size(); i-- > 0;) proxies_[i].second->Release();
    if (resource_) resource_->Release();
}

void CoreUtil::Dispose() {
    std::erase(cores, this);
    while (!proxies_.empty()) {   // newest first: a proxy may use older ones while it ends
        // Moved out before it is destroyed, so that the list no longer holds a proxy that is
        // ending.
        const auto last = std::move(proxies_.back());
        proxies_.pop_back();
    }
    coroutine_.Dispose();
    if (timer_) timer_->Dispose();
    resource_ = nullptr;
}

void CoreRegistry::ReleaseAll() {
    for (std::size_t i = 0; i < cores.size(); ++i) cores[i]->Release();
}
