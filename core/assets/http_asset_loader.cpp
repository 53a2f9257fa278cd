/*
 * Provides pictures, texts and sounds from local files, downloading them first where needed.
 * LoadAsync starts the coroutine Load, which looks for the file and otherwise awaits Download.
 * Download gets the address from HttpURLManifest, which is filled by StorageSignUrl events, and
 * reports success through `done`. Load then reads the file and hands the asset to
 * AssetLoaderAsync::Finish, or null after a failure.
 */
#include "core/assets/http_asset_loader.h"
#include "base/game_logging.h"
#include "base/text.h"
#include "base/thread_pool.h"
#include "core/app/ports.h"
#include "core/assets/events.h"
#include "core/assets/storage_sign_args.h"
#include "core/assets/web_assets.h"
#include "core/events/game_event_manager.h"
#include "engine/render/jpeg.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include <filesystem>

namespace fs = std::filesystem;

namespace {
std::string Folder() { return FileManager::Instance().GetCachePath("Http"); }

// The file in which a download is kept. Its name isn't taken from the key, because strangers choose the key.
std::string LocalFile(const std::string& key) {
    std::string extension(FileManager::GetExtension(key.substr(0, key.find('?'))));
    // The extension still comes from the key, so it is dropped if it is long or has a slash, which
    // would lead into another folder.
    if (extension.size() > 5 || extension.find('/') != extension.npos) extension.clear();
    return Folder() + "/" + IFS_MD5_String(key) + extension;
}

// A small file can contain a picture that uses up the memory of every player who sees it. The largest valid
// ones are the server's full-screen adverts.
bool IsTooLarge(const std::string& file) {
    // A picture of exactly 1920 x 1200 passes. Either side alone can exceed the limit.
    const auto [width, height] = PictureSize(IFS_LoadFileContent(file).value_or(""));
    return width > 1920 || height > 1200;
}

// Deletes the files that haven't been used for the longest time. Runs on a worker thread.
void TrimCache(const std::string& folder) {
    constexpr std::uintmax_t maxSize = 100 << 20;
    // Sorted from the newest to the oldest; a multimap, because files can have the same time.
    std::multimap<fs::file_time_type, fs::path, std::greater<>> files;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
        files.emplace(entry->last_write_time(error), entry->path());
    std::uintmax_t size = 0;
    for (const auto& [time, file] : files)
        if ((size += fs::file_size(file, error)) > maxSize) fs::remove(file, error);
}
}   // namespace

void HttpAssetLoader::RaiseLoadProgress(const std::string& path, float progress) {
    LoadProgressArgs args{path, progress};
    Raise(LevelEventDefine::ELE_IFS_LOAD_PROGRESS, args);
}

// Players choose the keys, so an address in one is ignored: only the lobby says where a file is.
std::string HttpURLManifest::TryGetURL(const std::string& key) {
    // Each call without a known address sends another request. The answer arrives as an event, so
    // this call returns an empty text even if it comes at once.
    if (const auto url = urls_.find(key); url != urls_.end()) return url->second;
    Ports::StorageHelper::RequestSign(StorageSignArgs::MethodGet, key, "");
    return "";
}

void HttpURLManifest::Init() {
    GameEventManager::Instance().AddEventListener(SocialityEventDefine::StorageSignUrl,
                                                  bind<&HttpURLManifest::OnSigned>(this));
    ThreadPoolMgr::Instance().DoJob([] {
        // Earlier versions kept the files among the assets.
        IFS_DeleteDirectory(FileManager::Instance().GetIFSUpdatePath("Http"));
        TrimCache(Folder());
    });
}

void HttpURLManifest::OnSigned(const StorageSignArgs& signs) {
    // Signatures for other methods don't give an address to read from.
    if (signs.method != StorageSignArgs::MethodGet) return;
    for (const auto& file : signs.lsSign) AddHttpURL(file.key, file.sign);
}

int HttpAssetLoader::LoadAsync(const std::string& path, const AssetClass& type,
                               const AssetLoaderAsync::Answer& answer) {
    return AssetLoaderAsync::Instance().Request(path, type, answer, [&] { return Load(path, type); });
}

// `path` is taken by value because the coroutine outlives the caller's string. `type` is a
// reference and must stay valid until the end.
Routine HttpAssetLoader::Load(std::string path, const AssetClass& type) {
    auto& loader = AssetLoaderAsync::Instance();
    RaiseLoadProgress(path, 0);
    // Classes are compared by address. Any other class goes straight to Finish with a null asset,
    // without a look at the disk or the network.
    constexpr const AssetClass* supported[] = {&assetClass<Texture>, &assetClass<Sprite>,
                                               &assetClass<TextByteAsset>, &assetClass<AudioAsset>};
    Ref<Asset> asset;
    if (std::find(std::begin(supported), std::end(supported), &type) != std::end(supported)) {
        // Both spellings of a path thus share one address and one cached file. Events and Finish
        // keep the path as it was requested.
        const std::string key = Replaced(path, "\\", "/");
        std::string file = key;
        bool isStored = key.starts_with('/') && IFS_ExistFile(file);
        // From here on, `file` differs from `key` exactly if it is in the cache. The steps below
        // use this to leave files of the device alone.
        if (!isStored) isStored = IFS_ExistFile(file = LocalFile(key));
        if (!isStored) co_await Download(path, key, file, isStored);
        std::error_code ignored;
        // TrimCache takes the write time for the time of last use, so each use has to renew it.
        if (file != key) fs::last_write_time(file, fs::file_time_type::clock::now(), ignored);
        std::optional<AssetFile> read;
        // A rejected picture stays in the cache, so the next attempt refuses it without another
        // download.
        if (isStored && file != key && IsTooLarge(file)) {
            GameLogging::Error("{0} was downloaded, but the picture is too large", path);
            isStored = false;
        }
        if (isStored) co_await loader.Read(file, false, read);
        // Damaged content can make `read` throw. The exception is caught so that Finish is still
        // reached and the request gets its answer.
        try {
            if (read) asset = make<Asset>(type.read(*read), AssetType::HttpResources);
        } catch (const std::exception& error) {
            GameLogging::Error("{0} was downloaded, but can't be read: {1}", path, error.what());
            if (file != key) IFS_DeleteFile(file);   // so that the next attempt downloads it again
        }
    }
    loader.Finish(path, type, asset);
    RaiseLoadProgress(path, 1);
}

Routine HttpAssetLoader::Download(std::string path, std::string key, std::string file, bool& done) {
    auto& manifest = HttpURLManifest::Instance();
    std::string url = manifest.TryGetURL(key);
    if (url.empty()) {
        const double timeoutAt = Engine::Get().RealTime() + HttpURLManifest::OverTime;
        co_await Until{[&] { return manifest.Contains(key) || Engine::Get().RealTime() >= timeoutAt; }};
        // Contains is asked first because TryGetURL would send a second request after a timeout.
        if (manifest.Contains(key)) url = manifest.TryGetURL(key);
    }
    std::string error = "unknown URL";
    if (!url.empty()) {
        IFS_CreateDirectory(Folder());
        const Ref<WebTask> task =
            Engine::Get().Web().Start({.url = url, .toFile = file, .maxResponseBytes = 8 << 20});
        while (!task->Done()) {
            RaiseLoadProgress(path, task->Progress());
            co_await EndOfFrame{};
        }
        error = task->Error();
        done = !task->Failed();
    }
    if (done) {
        ThreadPoolMgr::Instance().DoJob([folder = Folder()] { TrimCache(folder); });
        co_return;
    }
    // The query of the address carries the signature, so it is cut off before logging.
    GameLogging::Error("Can't download {0} from {1}: {2}", key, url.substr(0, url.find('?')), error);
    // The address may have expired. Without it, the next attempt requests a new one.
    manifest.RemoveHttpURL(key);
}
