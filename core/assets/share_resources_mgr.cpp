/*
 * Loads each shared object once per path and hands it to whoever asked for it. Requests queue up
 * under their path until Deliver() empties the queue, and later requests are answered at once from
 * the stored object. Cancelling a request stops the load only when nobody else waits for it.
 */
#include "core/assets/share_resources_mgr.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "engine/scene_object.h"

int ShareResourcesMgr::LoadRes(const std::string& path, const Receiver& first, const Receiver& share,
                               bool async, LoadType loadType) {
    Shared& shared = shared_[path];
    if (shared.object) {
        if (share) share(shared.object);
        return 0;
    }
    const int id = ++lastId_;
    // Queued before any loading starts, because Deliver() serves only what is in the queue.
    shared.waiting.push_back({id, first, share});
    auto& resources = ResourcesMgr::Instance();
    if (!async) {
        // A synchronous request replaces a pending asynchronous load; its Deliver() also serves
        // the callers that waited for that load.
        resources.StopLoad(std::exchange(shared.loadId, 0));
        Deliver(path, resources.GetRes<SceneObject>(path, loadType));
    } else if (!shared.loadId) {
        shared.loadId = resources.Assets().GetResAsync(path, assetClass<SceneObject>, loadType,
                                                       AssetCallback([this, path](Object* object) {
                                                           Deliver(path, static_cast<SceneObject*>(object));
                                                       }));
    }
    return shared.waiting.empty() ? 0 : id;
}

void ShareResourcesMgr::Deliver(const std::string& path, const Ref<SceneObject>& object) {
    Shared& shared = shared_[path];
    shared.loadId = 0;
    // The queue is emptied before receivers run, so one that calls LoadRes() again can't change
    // the list being walked. After a failure no receiver is called, and the next request starts a
    // new load.
    const std::vector<Waiting> waiting = std::exchange(shared.waiting, {});
    if (!object) return GameLogging::Error("Can't load the shared asset {0}", path);
    shared.object = object;
    // Preparation comes before any sharing. If the earliest caller has cancelled, the next in the
    // queue prepares the object.
    if (!waiting.empty() && waiting[0].first) waiting[0].first(object);
    for (const Waiting& one : waiting)
        if (one.share) one.share(object);
}

void ShareResourcesMgr::StopRes(int id) {
    for (auto& [path, shared] : shared_)
        if (std::erase_if(shared.waiting, [&](const Waiting& w) { return w.id == id; }) &&
            shared.waiting.empty())
            ResourcesMgr::Instance().StopLoad(std::exchange(shared.loadId, 0));
}

void ShareResourcesMgr::OnUnload() {
    for (const auto& [path, shared] : std::exchange(shared_, {})) {
        ResourcesMgr::Instance().StopLoad(shared.loadId);
        ResourcesMgr::Instance().RecycleRes(shared.object);
    }
}
