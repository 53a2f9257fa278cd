#pragma once
#include "core/assets/asset_loader.h"
#include "core/mono_singleton.h"
#include <list>
#include <set>

// Loads assets over several frames. Files are read and pictures decoded by worker threads; whoever waits for
// the same asset shares one load, and whoever needs the same bundle one opening.
class AssetLoaderAsync final : public MonoSingleton<AssetLoaderAsync> {
public:
    using Answer = std::function<void(const Ref<Asset>&)>;   // none: it can't be loaded

    // The load's number; 0: the answer came already.
    int LoadAsync(const std::string& path, const AssetClass& wanted, LoadType loadType, Answer answer);
    bool Stop(int loadId);   // the answer never comes; false: it came already

    // Loads everything within the call that asks for it: the game is not being played, and may stand still.
    void SetAtOnce(bool atOnce) { atOnce_ = atOnce; }

    // For loaders of other kinds: `load` is started unless somebody waits for the same asset already, and
    // ends with a Finish().
    int Request(const std::string& loadPath, const AssetClass& wanted, const Answer& answer,
                const std::function<Routine()>& load);
    // The file's bytes, or nothing.
    Routine Read(std::string file, bool builtIn, std::optional<AssetFile>& result);
    bool Wanted(const std::string& loadPath, const AssetClass& wanted) const;   // somebody still waits
    void Finish(const std::string& loadPath, const AssetClass& wanted, const Ref<Asset>& asset);

private:
    struct Waiting {
        int loadId;
        Answer answer;
    };
    using Key = std::pair<std::string, const AssetClass*>;
    class Locks;

    int LoadNormal(const std::string& path, const AssetClass& wanted, const Answer& answer);
    Routine LoadBundle(int key, std::string file, const AssetClass& wanted);
    Routine LoadResource(std::string loadPath, const AssetClass& wanted);
    Routine Open(int key, std::string file, Locks& locks);

    int loadId_ = 0;
    bool atOnce_ = false;
    std::map<Key, std::vector<Waiting>> requests_;
    std::list<std::vector<Waiting>> answered_;   // of requests that have ended: who is still to be told
    std::set<int> opening_;                      // bundles
};
