/*
 * Finds and loads assets within the call. LODAssetLoader turns a path into its quality variants
 * and passes each to UpdateAssetLoader, which asks AssetBundleLoader first and ResourcesLoader
 * second, so packages take precedence over built-in assets. A path that isn't found gives null
 * without a message from these loaders, which lets the next place or variant be tried.
 */
#include "core/assets/asset_loader.h"
#include "base/game_logging.h"
#include "base/text.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/assets/resources_manifest.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"

const char* ToString(LoadType type) {
    // The enum's values are the indices, so the names must keep its order.
    static constexpr const char* names[] = {"Normal", "LOD", "Http"};
    return names[int(type)];
}

Ref<Asset> AssetBundleLoader::Load(const std::string& path, const AssetClass& type) {
    int key = 0;
    std::string file;
    if (path.empty() || IFS_ExistHash(path, key, file) != ZFE_OK) return nullptr;
    auto& bundles = AssetBundleManifest::Instance();
    // Dependencies are opened before the bundle itself. They stay open if the asset loads;
    // otherwise each bundle is closed again unless it has other users.
    const std::vector<int> dependencies = IFS_GetDependencies(key);
    for (const int dependency : dependencies)
        if (std::string found; IFS_ExistHashInt(dependency, found) == ZFE_OK) bundles.Open(dependency, found);
    AssetBundleEntity* const entity = bundles.Open(key, file);
    if (const Ref<Object> object = entity ? entity->LoadAsset(type) : nullptr)
        return make<Asset>(object, key);
    bundles.CloseIfUnused(key);
    for (const int dependency : dependencies) bundles.CloseIfUnused(dependency);
    return nullptr;
}

std::string ResourcesLoader::FormatPath(std::string_view path) {
    constexpr std::string_view folder = ResourcesManifest::AssetKey;
    // "Assets/Resources/ui/box.png" and "ui/box.png" both give "ui/box".
    const std::string_view name = FileManager::NoExtension(path);
    return path.starts_with(folder) ? Replaced(name, folder, "") : std::string(name);
}

bool ResourcesLoader::Exist(std::string_view loadPath) {
    return !loadPath.empty() && ResourcesManifest::Instance().Exist(loadPath);
}

std::optional<AssetFile> ResourcesLoader::ReadFile(const std::string& loadPath) {
    int key = 0;
    std::string file;
    // Files built into the program can be found by this path, too.
    if (IFS_ExistHash("Assets/EditorResources/" + loadPath, key, file) != ZFE_OK) return std::nullopt;
    auto content = IFS_LoadFileContent(file);
    return content ? std::optional(AssetFile(file, std::move(*content), true)) : std::nullopt;
}

Ref<Asset> ResourcesLoader::Load(const std::string& path, const AssetClass& type) {
    const std::string loadPath = FormatPath(path);
    if (!Exist(loadPath)) return nullptr;
    // Logged if the manifest lists the asset but ReadFile() returns nothing; an exception puts its
    // own message here.
    std::string reason = "file not found";
    try {
        if (auto file = ReadFile(loadPath)) return make<Asset>(type.read(*file), AssetType::Resources);
    } catch (const std::exception& error) {
        reason = error.what();
    }
    GameLogging::Error("Can't read {0} from {1}: {2}", path, loadPath, reason);
    return nullptr;
}

Ref<Asset> UpdateAssetLoader::Load(const std::string& path, const AssetClass& type) {
    Ref<Asset> asset = AssetBundleLoader::Load(path, type);
    return asset ? asset : ResourcesLoader::Load(path, type);
}

std::vector<std::string> LODAssetLoader::Variants(std::string_view path) {
    const auto& quality = AssetQualityMgr::Instance();
    const QualityType head = quality.CurQualityType();
    const auto dot = std::min(path.rfind('.'), path.size());
    std::vector<std::string> variants;
    QualityType type = head;
    // GetNextQualityType() must lead back to `head`, or the loop doesn't end. With a key of "_x",
    // "ui/box.png" becomes "ui/box_x.png"; a path without a dot gets the key at its end.
    do {
        variants.push_back(std::string(path.substr(0, dot)) + quality.GetLODKey(type) +
                           std::string(path.substr(dot)));
        type = quality.GetNextQualityType(head, type);
    } while (type != head);
    return variants;
}

// Each variant is looked for in both places before the next one, so a better match built into the
// program wins over a lesser one in the packages.
Ref<Asset> LODAssetLoader::Load(const std::string& path, const AssetClass& type) {
    if (path.empty()) return nullptr;
    for (const std::string& variant : Variants(path))
        if (Ref<Asset> asset = UpdateAssetLoader::Load(variant, type)) return asset;
    return nullptr;
}
