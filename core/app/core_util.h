#pragma once
#include "base/reuse_proxy.h"
#include "base/timer.h"
#include "base/type_id.h"
#include "core/app/scene_type.h"
#include "core/app/universe_ui.h"
#include "core/assets/core_res.h"
#include "engine/routine.h"

// Runs coroutines that stop when their owner is destroyed.
class SceneCoroutineProxy {
public:
    SceneCoroutineProxy() = default;
    SceneCoroutineProxy(const SceneCoroutineProxy&) = delete;
    SceneCoroutineProxy& operator=(const SceneCoroutineProxy&) = delete;
    ~SceneCoroutineProxy() { Dispose(); }

    RoutineId Start(Routine routine);
    void Stop(RoutineId routine);
    void Dispose();

private:
    Ref<Component> runner_;   // created on first use
};

using ICoroutine = SceneCoroutineProxy;

// What the parts and panels of one universe work with: panels, timers, coroutines, reuse pools. Each is
// created on first use and ends with the universe.
class CoreUtil {
public:
    explicit CoreUtil(BaseUniverse* context = nullptr);   // null for an owner outside the universe tree
    ~CoreUtil();
    CoreUtil(const CoreUtil&) = delete;
    CoreUtil& operator=(const CoreUtil&) = delete;

    BaseUniverse* Context() const { return context_; }
    ::SceneType SceneType() const { return sceneType_; }   // the scene that this universe belongs to
    void RefreshSceneType();

    IUIUtil& UI() { return ui_; }
    ITimerUtil& Timer();
    ICoroutine& Coroutine() { return coroutine_; }
    IRes& Resource();

    // This universe's access to a reuse pool: Core().Proxy<FxActorFactory>().Get(id)
    template <class Factory> auto& Proxy() {
        using Proxy = IReuseProxy<typename Factory::Role, typename Factory::Key>;
        for (const auto& [factory, proxy] : proxies_)
            if (factory == typeId<Factory>) return static_cast<Proxy&>(*proxy);
        proxies_.emplace_back(typeId<Factory>, ReuseProxyCreator::Create<Factory>());
        return static_cast<Proxy&>(*proxies_.back().second);
    }

    void Release();   // frees the idle objects of its pools
    void Dispose();

private:
    BaseUniverse* const context_;
    ::SceneType sceneType_ = ::SceneType::Root;
    IUIUtil ui_;
    Ref<SceneTimerProxy> timer_;
    SceneCoroutineProxy coroutine_;
    std::unique_ptr<IRes> resource_;
    std::vector<std::pair<TypeId, std::shared_ptr<IRelease>>> proxies_;
};

using ICoreUtil = CoreUtil;

// All CoreUtil objects, so that they can free idle objects when memory runs low.
struct CoreRegistry {
    static void ReleaseAll();
};
