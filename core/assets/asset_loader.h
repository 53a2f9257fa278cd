#pragma once
#include "core/assets/asset.h"

// How a path is resolved: from the packages or else from what is built in; the same in the quality that fits
// the settings; or, over several frames only, from the web if it isn't there.
enum class LoadType { Normal, LOD, Http };
const char* ToString(LoadType type);

// Each loader gives its asset at once. None: there is no such one, or, with a line in the log, it can't be
// read.
//
// Loads from the asset's bundle; the bundles it depends on are opened with it.
struct AssetBundleLoader {
    static Ref<Asset> Load(const std::string& path, const AssetClass& wanted);
};

// Loads what comes with the program itself, without the packages: paths below "Assets/Resources/".
struct ResourcesLoader {
    static Ref<Asset> Load(const std::string& path, const AssetClass& wanted);
    // The name of such an asset: its path without that folder and without extension.
    static std::string FormatPath(std::string_view path);
    static bool Exist(std::string_view loadPath);
    static std::optional<AssetFile> ReadFile(const std::string& loadPath);
};

struct UpdateAssetLoader {
    static Ref<Asset> Load(const std::string& path, const AssetClass& wanted);
};
struct LODAssetLoader {
    static Ref<Asset> Load(const std::string& path, const AssetClass& wanted);
    // The names of the variants of a path, the one that fits best first.
    static std::vector<std::string> Variants(std::string_view path);
};
