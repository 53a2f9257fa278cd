#pragma once
#include "base/singleton.h"
#include "core/assets/asset_loader_async.h"

// Argument of GameEventManager's event ELE_IFS_LOAD_PROGRESS, which is raised while an asset is downloaded:
// list rows use it to fill their progress bars.
struct LoadProgressArgs {
    std::string key;      // the requested path
    float progress = 0;   // 0 to 1
};

// Loads players' own pictures and voice messages from cloud storage, where they are found by keys. The lobby
// signs an address for reading one, which is valid for a while. Downloads are kept in the cache until it
// grows too large.
struct HttpAssetLoader {
    // `path` is a key, or the path of a file on the device. See AssetLoaderAsync::Request.
    static int LoadAsync(const std::string& path, const AssetClass& type,
                         const AssetLoaderAsync::Answer& answer);

private:
    static void RaiseLoadProgress(const std::string& path, float progress);
    static Routine Load(std::string path, const AssetClass& type);
    static Routine Download(std::string path, std::string key, std::string file, bool& done);
};

// The signed addresses of files in cloud storage, by key.
class HttpURLManifest : public TSingleton<HttpURLManifest>, public Object {
public:
    static constexpr double OverTime = 6;   // seconds that a load waits for its address

    void AddHttpURL(const std::string& key, std::string sign) { urls_[key] = std::move(sign); }
    void RemoveHttpURL(const std::string& key) { urls_.erase(key); }
    // Returns an empty text if there is none yet, and requests it from the lobby.
    std::string TryGetURL(const std::string& key);
    bool Contains(const std::string& key) const { return urls_.contains(key); }

    void Init() override;

private:
    void OnSigned(const struct StorageSignArgs& signs);
    std::unordered_map<std::string, std::string> urls_;
};
