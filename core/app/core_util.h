#pragma once
#include "base/reuse_proxy.h"
#include "base/timer.h"
#include "base/type_id.h"
#include "core/app/scene_type.h"
#include "core/app/universe_ui.h"
#include "core/assets/core_res.h"
#include "engine/routine.h"

// Routines that end with their owner.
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
    Ref<Component> runner_;   // made when it is needed
};
using ICoroutine = SceneCoroutineProxy;

// What the parts and panels of one universe work with: panels, timers, routines, reuse pools. Each comes with
// its first use and ends with the universe.
class CoreUtil {
public:
    explicit CoreUtil(BaseUniverse* context = nullptr);   // without: of somebody outside the tree
    ~CoreUtil();
    CoreUtil(const CoreUtil&) = delete;
    CoreUtil& operator=(const CoreUtil&) = delete;

    BaseUniverse* Context() const { return context_; }
    ::SceneType SceneType() const { return sceneType_; }   // of the scene around it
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

    void Release();   // what its proxies hold idle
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

// All cores, so that they can make room when memory runs short.
struct CoreRegistry {
    static void ReleaseAll();
};
