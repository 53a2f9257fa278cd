#pragma once
#include "base/singleton.h"
#include <map>
#include <string>
#include <vector>

// Not used yet: packages contain all assets (native/packages/pack_assets.h).
enum class EgameAssetType {
    Unknown = -1,
    Image,
    ImagePack,
    Prefab,
    PrefabLod,
    PrefabUi,
    Font,
    Shader,
    Material,
    Scene,
    ScriptableObject,
    JsonableObject,
    FontStyle,
};

struct GameAsset {
    int Hash = 0;
    std::string Path;
    EgameAssetType Type = EgameAssetType::Unknown;
};

// A list of assets that the packages must contain, as a text file of lines HASH,TYPE,PATH. Used by the tools
// that make the packages.
class GameAssetSheet {
public:
    explicit GameAssetSheet(std::string path);

    const GameAsset* GetAsset(int hash) const;   // null if there is none
    // Returns its hash; 0 if the path is empty.
    int RecordAsset(const std::string& path, EgameAssetType type);
    bool Save() const;
    void CleanUnusedAssets(const std::vector<int>& used);   // removes all others, and saves
    void Delete();                                          // also deletes its file

private:
    void Read();
    const std::string path_;
    std::map<int, GameAsset> assets_;
};

// All sheets of a folder, by their names without ".txt".
class GameAssetLibrary {
public:
    explicit GameAssetLibrary(const std::string& folder);
    const GameAsset* GetAsset(const std::string& path) const;   // from the first sheet that contains it
    GameAssetSheet* Sheet(std::string_view name);

private:
    std::map<std::string, GameAssetSheet, std::less<>> sheets_;
};

// The paths that a pattern stands for: in the first one, {i} is replaced by the first text of values[i], and
// so on. There are as many paths as the shortest of these lists has texts.
std::vector<std::string> GetAssets(std::string_view format,
                                   const std::vector<std::vector<std::string>>& values);
