#include "core/assets/core_res.h"
#include "base/async_id_getter.h"
#include "base/class_name.h"
#include "base/fatal_define.h"
#include "core/assets/resources_mgr.h"

namespace {

// Finds the ResRole that an object or a request's number belongs to.
struct ResRoleRegistry {
    // By object; one has several roles if its path was written in different ways.
    std::unordered_multimap<const Object*, ResRole*> roles;
    std::unordered_map<int, ResRole*> asyncs;

    ResRoleRegistry() {
        roles.reserve(512);
        asyncs.reserve(256);
    }
};

ResRoleRegistry& Registry() { return Singleton<ResRoleRegistry>::Instance(); }

Ref<ResRole> RoleOf(const Ref<Object>& object) {
    const auto role = Registry().roles.find(object.get());
    if (role != Registry().roles.end()) return role->second;
    GameLogging::Fatal(FatalDefine::ResRoleException, "Released a {0} that was never loaded",
                       ClassName(typeid(*object)));
    return nullptr;
}
}   // namespace

void ResRole::Take(const Ref<Object>& object) {
    res_ = object;
    if (!object.Empty()) Registry().roles.emplace(object.get(), this);
    status_ = LoadStatus::Loaded;
    loadId_ = 0;
    const Ref<ResRole> alive = this;
    while (status_ == LoadStatus::Loaded && !waiting_.empty()) {   // a callback may stop requests behind it
        const AsyncElement next = std::move(waiting_.front());
        waiting_.erase(waiting_.begin());
        Registry().asyncs.erase(next.id);
        next.callback(object.get(), next.id);
    }
}

Ref<Object> ResRole::Load() {
    const bool ended = !res_.Empty() && !res_;   // the object was destroyed instead of being given back
    if (status_ == LoadStatus::Loaded && !ended) return res_;
    if (ended) Dispose();
    auto& resources = ResourcesMgr::Instance();
    resources.StopLoad(loadId_);
    Take(resources.GetRes(path_, type_, LoadType::Normal));
    return res_;
}

int ResRole::LoadAsync(const Give& callback, LoadType loadType) {
    if (status_ == LoadStatus::Loaded) {
        callback(Load().get(), 0);
        return 0;
    }
    const int id = AsyncIDGetter::Get();
    waiting_.push_back({id, callback});
    Registry().asyncs[id] = this;
    if (status_ == LoadStatus::Notload) {
        status_ = LoadStatus::Loading;
        const int loadId = ResourcesMgr::Instance().Assets().GetResAsync(
            path_, type_, loadType, AssetCallback([this](Object* object) { Take(object); }));
        if (status_ == LoadStatus::Loading) loadId_ = loadId;
    }
    return status_ == LoadStatus::Loading ? id : 0;
}

void ResRole::StopAsync(int asyncId) {
    Registry().asyncs.erase(asyncId);
    std::erase_if(waiting_, [&](const AsyncElement& e) { return e.id == asyncId; });
    if (waiting_.empty()) StopLoad();
}

void ResRole::StopLoad() {
    for (const AsyncElement& element : waiting_) Registry().asyncs.erase(element.id);
    waiting_.clear();
    if (status_ != LoadStatus::Loading) return;
    ResourcesMgr::Instance().StopLoad(std::exchange(loadId_, 0));
    status_ = LoadStatus::Notload;
}

void ResRole::Dispose() {
    StopLoad();
    std::erase_if(Registry().roles, [this](const auto& entry) { return entry.second == this; });
    ResourcesMgr::Instance().RecycleRes(std::exchange(res_, nullptr));
    status_ = LoadStatus::Notload;
}

Ref<ResRole> ResRoleFactory::Create(const std::string&, std::span<const EventArg> expara) {
    const Request* const request = expara[0].As<Request>();
    return make<ResRole>(request->path, request->type);
}

Ref<ResRole> CoreRes::Role(const std::string& path, const AssetClass& type) {
    ResRoleFactory::Request request{path, type};
    return proxy_->Get(ResRole::KeyOf(path, type), {EventArg::Record(request)});
}

void CoreRes::RecycleRes(const Ref<Object>& object) {
    if (object.Empty()) return;
    if (const Ref<ResRole> role = RoleOf(object)) proxy_->Recycle(role);
}

void CoreRes::DisposeRes(const Ref<Object>& object) {
    if (object.Empty()) return;
    if (const Ref<ResRole> role = RoleOf(object)) proxy_->Destroy(role);
}

void CoreRes::StopAsync(int asyncId) {
    const auto waiting = Registry().asyncs.find(asyncId);
    if (waiting == Registry().asyncs.end())
        return GameLogging::Fatal(FatalDefine::ResRoleException,
                                  "Can't stop loading {0}: it has ended or never started", asyncId);
    const Ref<ResRole> role = waiting->second;
    role->StopAsync(asyncId);
    proxy_->Recycle(role);
}
