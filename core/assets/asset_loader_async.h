#pragma once
#include "core/assets/asset_loader.h"
#include "core/mono_singleton.h"
#include <list>
#include <set>

// Loads assets over several frames. Worker threads read files and decode pictures. Requests for the same
// asset share one load, and loads that need the same bundle share its opening.
class AssetLoaderAsync final : public MonoSingleton<AssetLoaderAsync> {
public:
    using Answer = std::function<void(const Ref<Asset>&)>;   // null if it can't be loaded

    // Returns the load's number, or 0 if the callback was called already.
    int LoadAsync(const std::string& path, const AssetClass& type, LoadType loadType, Answer answer);
    bool Stop(int loadId);   // the callback is never called; false if it was called already

    // If set, loads finish within the call that requests them, for times when the game may stand still.
    void SetAtOnce(bool atOnce) { atOnce_ = atOnce; }

    // For other kinds of loaders: starts `load`, which must end with Finish(), unless the same asset is being
    // loaded already.
    int Request(const std::string& loadPath, const AssetClass& type, const Answer& answer,
                const std::function<Routine()>& load);
    // Reads the file into `result`, which stays empty on failure.
    Routine Read(std::string file, bool builtIn, std::optional<AssetFile>& result);
    // Whether a caller still waits for it.
    bool Wanted(const std::string& loadPath, const AssetClass& type) const;
    void Finish(const std::string& loadPath, const AssetClass& type, const Ref<Asset>& asset);

private:
    struct Waiting {
        int loadId;
        Answer answer;
    };

    using Key = std::pair<std::string, const AssetClass*>;
    class Locks;

    int LoadNormal(const std::string& path, const AssetClass& type, const Answer& answer);
    Routine LoadBundle(int key, std::string file, const AssetClass& type);
    Routine LoadResource(std::string loadPath, const AssetClass& type);
    Routine Open(int key, std::string file, Locks& locks);

    int loadId_ = 0;
    bool atOnce_ = false;
    std::map<Key, std::vector<Waiting>> requests_;
    std::list<std::vector<Waiting>> answered_;   // callers still to be notified, of requests that have ended
    std::set<int> opening_;                      // keys of bundles that are being opened
};
