#pragma once
#include "base/singleton.h"
#include "core/assets/asset_loader_async.h"

// Comes with event ELE_IFS_LOAD_PROGRESS of GameEventManager, while an asset comes from the web: rows of a
// list fill their progress bars by it.
struct LoadProgressArgs {
    std::string key;      // the path that was asked for
    float progress = 0;   // 0 to 1
};

// Players' own pictures and voice messages. They lie in cloud storage under keys; an address to read one is
// signed by the lobby, and good for a while. What was downloaded once is kept in the
// cache, until there is too much of it.
struct HttpAssetLoader {
    // `path` is a key, the path of a file on the device, or an address. Works as AssetLoaderAsync::Request
    // does.
    static int LoadAsync(const std::string& path, const AssetClass& wanted,
                         const AssetLoaderAsync::Answer& answer);

private:
    static void RaiseLoadProgress(const std::string& path, float progress);
    static Routine Load(std::string path, const AssetClass& wanted);
    static Routine Download(std::string path, std::string key, std::string file, bool& done);
};

// The signed addresses of what lies in cloud storage, by key.
class HttpURLManifest : public TSingleton<HttpURLManifest>, public Object {
public:
    static constexpr double OverTime = 6;   // seconds that a load waits for an address

    void AddHttpURL(const std::string& key, std::string sign) { urls_[key] = std::move(sign); }
    void RemoveHttpURL(const std::string& key) { urls_.erase(key); }
    // Empty: there is none yet, and the lobby was asked for it.
    std::string TryGetURL(const std::string& key);
    bool Contains(const std::string& key) const { return urls_.contains(key); }

    void Init() override;

private:
    void OnSigned(const EventArg&, const EventArg& args);
    std::unordered_map<std::string, std::string> urls_;
};
