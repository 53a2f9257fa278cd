/*
 * Finds assets in several sources, in a fixed order. Sprites are first looked up in the atlases
 * filled at runtime; other requests, and sprites not found there, go to the asset cache. Records
 * take their own route through ReadRecord, which prefers a JSON file at the requested path and
 * otherwise parses a text asset from the cache. Init must open a package before the manifests are
 * set up.
 */
#include "core/assets/resources_mgr.h"
#include "base/fields_json.h"
#include "base/files.h"
#include "base/game_logging.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/assets/resources_manifest.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"

// Defined here, as otherwise every file that calls Instance() compiles them.
ResourcesMgr::ResourcesMgr() = default;
ResourcesMgr::~ResourcesMgr() = default;

void ResourcesMgr::Init() {
    // Tools and tests that open no packages read the files directly from assets/.
    if (IFS_Exist(ResourcesManifest::ManifestPath) == ZFE_NO_PACKAGE)
        IFS_Init(AssetFolder(), FileManager::GetIFSWorkPath(), AssetFolder());
    // The results aren't used: the calls set up the manifests now that packages can be read.
    AssetBundleManifest::Instance();
    ResourcesManifest::Instance();
}

Ref<Object> ResourcesMgr::GetRes(const std::string& path, const AssetClass& type, LoadType loadType) {
    // Asset classes are told apart by the address of their description. A sprite found in an atlas
    // doesn't pass through the cache.
    if (&type == &assetClass<Sprite>)
        if (const Ref<Sprite> packed = atlasPacker_.GetSprite(path)) return packed;
    Ref<Object> object = assets_.GetRes(path, type, loadType);
    // A file that exists but can't be loaded isn't reported as missing. The insertion comes last,
    // so only missing paths are remembered, and it succeeds just once for each.
    if (!object && !path.empty() && !Exist(path) && missing_.insert(path).second)
        GameLogging::Error("Missing {0} {1}", type.name, path);
    return object;
}

bool ResourcesMgr::Exist(const std::string& path) const {
    int key = 0;
    std::string file;
    // The key and file name are outputs that the call requires; only its result matters here.
    return IFS_ExistHash(path, key, file) == ZFE_OK ||
           ResourcesLoader::Exist(ResourcesLoader::FormatPath(path));
}

bool ResourcesMgr::ReadRecord(const std::string& path, LoadType loadType, const FieldTable& fields,
                              void* record) {
    // For "configs/Heroes.asset" this is "configs/Heroes.json".
    const std::string json = FileManager::GetLoadJsonConfigPath(path, ".json");
    try {
        if (const MaybeText text = GetBytesFromExternal(json)) {
            ReadJson(fields, record, *text, json);
            return true;
        }
        const Ref<TextAsset> table =
            static_cast<TextAsset*>(assets_.GetRes(path, assetClass<TextAsset>, loadType).get());
        if (!table) return false;
        // Given back before parsing, so that a JsonError can't skip it; the reference is still
        // used below.
        RecycleRes(table);
        ReadJson(fields, record, table->text, table->file);
        return true;
    } catch (const JsonError& error) {
        // The record may be partly filled by now; GetRes discards it when this returns false.
        GameLogging::Error(error.what());
        return false;
    }
}

MaybeText ResourcesMgr::GetBytesFromExternal(const std::string& path) const {
    std::optional<std::string> content = IFS_LoadFileContent(path);
    // An empty file counts as missing, so ReadRecord goes on to the text asset.
    if (!content || content->empty()) return {};
    return std::move(*content);
}

MaybeText ResourcesMgr::GetStreamReaderFromExternal(const std::string& path) const {
    const MaybeText content = GetBytesFromExternal(path);
    // These three bytes are the UTF-8 byte-order mark.
    return content && content->starts_with("\xEF\xBB\xBF") ? MaybeText(content->substr(3)) : content;
}
