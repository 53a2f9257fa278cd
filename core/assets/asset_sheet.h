#pragma once
#include "base/singleton.h"
#include <map>
#include <string>
#include <vector>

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

// A list of assets that the packages must contain, as a text file of lines HASH,TYPE,PATH. For the tools that
// make them.
class GameAssetSheet {
public:
    explicit GameAssetSheet(std::string path);

    const GameAsset* GetAsset(int hash) const;                       // null: there is none
    int RecordAsset(const std::string& path, EgameAssetType type);   // its hash; 0 without a path
    bool Save() const;
    void CleanUnusedAssets(const std::vector<int>& used);   // keeps these, and saves
    void Delete();                                          // with its file

private:
    void Read();
    const std::string path_;
    std::map<int, GameAsset> assets_;
};

// All sheets of a folder, by their names without ".txt".
class GameAssetLibrary {
public:
    explicit GameAssetLibrary(const std::string& folder);
    const GameAsset* GetAsset(const std::string& path) const;   // of the first sheet that has it
    GameAssetSheet* Sheet(std::string_view name);

private:
    std::map<std::string, GameAssetSheet, std::less<>> sheets_;
};

// The paths that a pattern stands for: each {i} takes one value after the other from values[i]. As many as
// all of them have.
std::vector<std::string> GetAssets(std::string_view format,
                                   const std::vector<std::vector<std::string>>& values);
