/*
 * Loads assets in routines that can run over several frames. LoadAsync() chooses a file, and
 * Request() enters the caller in requests_, starting a routine if that file and class have none
 * yet. The routine reads the file, makes the asset if somebody still waits for it, and ends with
 * Finish(), which moves the callers to answered_ and calls them in turn. Bundles are held by Locks
 * until the routine has ended.
 */
#include "core/assets/asset_loader_async.h"
#include "base/game_logging.h"
#include "base/thread_pool.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/assets/http_asset_loader.h"
#include "native/packages/ifs.h"
#include <atomic>

// Keeps the bundles open that a load needs, until it ends.
class AssetLoaderAsync::Locks {
public:
    Locks() = default;
    Locks(const Locks&) = delete;

    // Each lock is released before its bundle is closed, since it would still keep the bundle
    // open. A key that was locked twice is listed twice, so the counts balance.
    ~Locks() {
        for (const int key : keys_) {
            AssetBundleManifest::Instance().ChangeLockCount(key, -1);
            AssetBundleManifest::Instance().CloseIfUnused(key);
        }
    }

    void Lock(int key) {
        AssetBundleManifest::Instance().ChangeLockCount(key, 1);
        keys_.push_back(key);
    }

private:
    std::vector<int> keys_;
};

int AssetLoaderAsync::LoadAsync(const std::string& path, const AssetClass& type, LoadType loadType,
                                Answer answer) {
    int id = 0;
    if (!path.empty() && loadType != LoadType::LOD) id = LoadNormal(path, type, answer);
    // Takes the first variant that exists, even if reading it fails later.
    if (!path.empty() && loadType == LoadType::LOD)
        for (const std::string& variant : LODAssetLoader::Variants(path))
            if ((id = LoadNormal(variant, type, answer))) break;
    if (!path.empty() && !id && loadType == LoadType::Http)
        id = HttpAssetLoader::LoadAsync(path, type, answer);
    if (!id) answer(nullptr);
    // The load may have ended within this call, as with atOnce_. Its number is then no longer in
    // requests_, and the caller gets 0.
    const auto isThis = [&](const Waiting& w) { return w.loadId == id; };
    for (const auto& [key, waiting] : requests_)
        if (std::any_of(waiting.begin(), waiting.end(), isThis)) return id;
    return 0;
}

// Returns 0 if there is no such asset.
int AssetLoaderAsync::LoadNormal(const std::string& path, const AssetClass& type, const Answer& answer) {
    int key = 0;
    // Requests go by the file found, so different paths to the same file share a load. The routine
    // must pass the same string to Wanted() and Finish().
    if (std::string file; IFS_ExistHash(path, key, file) == ZFE_OK)
        return Request(file, type, answer, [&] { return LoadBundle(key, file, type); });
    const std::string loadPath = ResourcesLoader::FormatPath(path);
    if (!ResourcesLoader::Exist(loadPath)) return 0;
    return Request(loadPath, type, answer, [&] { return LoadResource(loadPath, type); });
}

int AssetLoaderAsync::Request(const std::string& loadPath, const AssetClass& type, const Answer& answer,
                              const std::function<Routine()>& load) {
    // Zero stands for "no load", so the numbers start again at 1 after max() - 1.
    const int id = loadId_ = loadId_ == std::numeric_limits<int>::max() - 1 ? 1 : loadId_ + 1;
    const auto [request, isNew] = requests_.try_emplace({loadPath, &type});
    // The caller must be entered before the start, because the routine may reach Finish() within
    // Start().
    request->second.push_back({id, answer});
    if (isNew) Engine::Get().Routines().Start(*this, load());
    return id;
}

// A request stays in requests_ even when its last caller leaves: its routine still runs, Finish()
// needs the entry, and new callers can join it.
bool AssetLoaderAsync::Stop(int loadId) {
    const auto remove = [&](std::vector<Waiting>& waiting) {
        return std::erase_if(waiting, [&](const Waiting& w) { return w.loadId == loadId; }) > 0;
    };
    return std::ranges::any_of(answered_, remove) ||
           std::ranges::any_of(requests_, [&](auto& request) { return remove(request.second); });
}

bool AssetLoaderAsync::Wanted(const std::string& loadPath, const AssetClass& type) const {
    const auto request = requests_.find({loadPath, &type});
    return request != requests_.end() && !request->second.empty();
}

void AssetLoaderAsync::Finish(const std::string& loadPath, const AssetClass& type, const Ref<Asset>& asset) {
    // Taken out of requests_ first, so that a callback asking for the same asset starts a new
    // load. answered_ is a list because `waiting` must stay valid when a callback makes other
    // loads finish.
    const auto waiting =
        answered_.insert(answered_.end(), std::move(requests_.extract({loadPath, &type}).mapped()));
    while (!waiting->empty()) {   // a callback may stop requests behind it
        const Waiting next = std::move(waiting->front());
        waiting->erase(waiting->begin());
        Guard(*this, [&] { next.answer(asset); });
    }
    answered_.erase(waiting);
}

Routine AssetLoaderAsync::Read(std::string file, bool builtIn, std::optional<AssetFile>& result) {
    // Shared with the worker, which may still write to it after the routine is gone.
    struct Reading {
        std::optional<AssetFile> file;
        std::atomic<bool> done = false;
    };
    const auto read = [file = std::move(file), builtIn](Reading& reading) {
        try {
            if (auto content = IFS_LoadFileContent(file))
                reading.file.emplace(file, std::move(*content), builtIn);
        } catch (const std::exception& error) {   // such as running out of memory
            GameLogging::Error("Can't read {0}: {1}", file, error.what());
        }
        // Set last, and also after an exception: it tells the waiting routine that `file` won't
        // change any more.
        reading.done = true;
    };
    const auto reading = std::make_shared<Reading>();
    if (atOnce_ || !ThreadPoolMgr::Instance().DoJob([=] { read(*reading); }))
        read(*reading);
    else
        do co_await EndOfFrame{};
        while (!reading->done);
    result = std::move(reading->file);
}

Routine AssetLoaderAsync::Open(int key, std::string file, Locks& locks) {
    auto& bundles = AssetBundleManifest::Instance();
    // Waits while another load opens this bundle. The bundle is looked up afterwards because that
    // load may have failed, or closed it again.
    co_await Until{[this, key] { return !opening_.contains(key); }};
    if (!bundles.Find(key)) {
        opening_.insert(key);
        std::optional<AssetFile> read;
        co_await Read(file, false, read);
        opening_.erase(key);
        if (read)
            bundles.Add(key, std::move(*read));
        else
            GameLogging::Error("Can't read package {0}", file);
    }
    // No co_await lies between finding the bundle and locking it, so no other routine can close it
    // in between.
    if (bundles.Find(key)) locks.Lock(key);
}

Routine AssetLoaderAsync::LoadBundle(int key, std::string file, const AssetClass& type) {
    Locks locks;
    const std::vector<int> dependencies = IFS_GetDependencies(key);
    for (const int dependency : dependencies)
        if (std::string found; IFS_ExistHashInt(dependency, found) == ZFE_OK)
            co_await Open(dependency, found, locks);
        else
            GameLogging::Error("{0} (hash {1}) needs package {2}, one of {3}, which is missing", file, key,
                               dependency, dependencies.size());
    co_await Open(key, file, locks);
    Ref<Asset> asset;
    AssetBundleEntity* const entity = AssetBundleManifest::Instance().Find(key);
    // The callers may have stopped their loads while the bundles were opened. Finish() is called
    // even then, to remove the request.
    if (entity && Wanted(file, type))
        if (const Ref<Object> object = entity->LoadAsset(type)) asset = make<Asset>(object, key);
    Finish(file, type, asset);
}

Routine AssetLoaderAsync::LoadResource(std::string loadPath, const AssetClass& type) {
    std::string file;
    int key = 0;
    IFS_ExistHash("Assets/EditorResources/" + loadPath, key, file);
    std::optional<AssetFile> read;
    co_await Read(file, true, read);
    Ref<Asset> asset;
    // The reader throws if the file is wrong; catching that here lets Finish() still answer the
    // callers, with null.
    try {
        if (read && Wanted(loadPath, type)) asset = make<Asset>(type.read(*read), AssetType::Resources);
    } catch (const std::exception& error) {
        GameLogging::Error("Can't read {0}: {1}", loadPath, error.what());
    }
    Finish(loadPath, type, asset);
}
