#pragma once
#include "core/assets/asset.h"

// How a path is resolved. Normal: from the packages, or else from the assets built into the program. LOD: the
// same, in the quality that fits the settings. Http: asynchronous only, also from the web if the device has
// no such file.
enum class LoadType { Normal, LOD, Http };
const char* ToString(LoadType type);

// Each loader returns its asset at once, or null if there is none or it can't be read; the latter is logged.
//
// Loads from the asset's bundle, and opens the bundles it depends on.
struct AssetBundleLoader {
    static Ref<Asset> Load(const std::string& path, const AssetClass& type);
};

// Loads assets that are built into the program instead of the packages: paths below "Assets/Resources/".
struct ResourcesLoader {
    static Ref<Asset> Load(const std::string& path, const AssetClass& type);
    // The name of such an asset: its path without that folder and the extension.
    static std::string FormatPath(std::string_view path);
    static bool Exist(std::string_view loadPath);
    static std::optional<AssetFile> ReadFile(const std::string& loadPath);
};

struct UpdateAssetLoader {
    static Ref<Asset> Load(const std::string& path, const AssetClass& type);
};

struct LODAssetLoader {
    static Ref<Asset> Load(const std::string& path, const AssetClass& type);
    // The names of a path's variants, best match first.
    static std::vector<std::string> Variants(std::string_view path);
};
