/*
 * Turns a name into a file on disk or an entry of an opened package, and reads it. Relative names
 * are looked for in the update folder, then the application folder, then the packages; if that
 * finds nothing, a name ending in a number is looked up as a key in the bundle manifest. All
 * functions share one tree: lookups lock it shared, while opening, closing and storing a manifest
 * lock it exclusively. IFS_Init has to come before manifests with relative names are loaded, since
 * these are read through the same tree.
 */
#include "native/packages/ifs.h"
#include "base/log.h"
#include "base/text.h"
#include "native/packages/manifest.h"
#include "native/packages/package_file.h"
#include <charconv>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <set>
#include <shared_mutex>

namespace fs = std::filesystem;

namespace {
// What is open. Never destroyed, since jobs may still use it while the program ends.
struct Tree {
    // Guards all the fields below. It isn't recursive, so the helpers that expect a locked tree
    // don't lock it again.
    std::shared_mutex mutex;
    // An empty `application` means that nothing is open. `workPath` has no slash at its end.
    std::string application, workPath, update;
    // Sorted by path; the first one that contains a name wins. Shared, so that a read in progress
    // can outlive IFS_Uninit.
    std::vector<std::shared_ptr<const PackageFile>> packages;
    Manifest bundles, resources;
};

Tree& tree = *new Tree;

// What a name refers to: a file on disk, or one in a package.
struct Place {
    // A path on disk if `package` is null, otherwise the name within that package.
    std::string path;
    std::shared_ptr<const PackageFile> package;
    zFileError error = ZFE_OK;
};

bool IsFile(const std::string& path) {
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

// Takes the part after the last slash, so "Android/96354" gives 96354. Text after the digits, or a
// number beyond 32 bits, gives nothing.
std::optional<std::int32_t> ParseKey(std::string_view name) {
    name = name.substr(name.rfind('/') + 1);
    std::int32_t key = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), key);
    if (error != std::errc() || end != name.data() + name.size()) return std::nullopt;
    return key;
}

// Call it with the tree locked.
Place FindFile(std::string_view name) {
    // Absolute paths come first, so they work even while nothing is open.
    if (name.starts_with('/')) {
        std::string path(name);
        return IsFile(path) ? Place{std::move(path), {}} : Place{.error = ZFE_NO_PATH};
    }
    if (tree.application.empty()) return {.error = ZFE_NO_PACKAGE};
    // The slash is required, so that "APKAssets2/x" isn't taken for a name below "APKAssets".
    const bool packageOnly =
        name.starts_with(tree.workPath) && name.substr(tree.workPath.size()).starts_with('/');
    if (packageOnly) name.remove_prefix(tree.workPath.size() + 1);
    // Checked after the work root is removed, because this remainder is what gets appended to the
    // folders.
    if (!StaysInside(name)) {
        EngineError("Path outside the package: {0}", name);
        return {.error = ZFE_ARGS};
    }
    // The order makes updates replace what was shipped, and loose files hide entries of packages.
    for (const std::string* folder : {&tree.update, &tree.application}) {
        if (packageOnly && folder == &tree.update) continue;
        std::string path = *folder + '/' + std::string(name);
        if (IsFile(path)) return {std::move(path), {}};
    }
    for (const auto& package : tree.packages)
        if (package->Contains(name)) return {std::string(name), package};
    return {.error = ZFE_NO_PATH};
}

Place Find(std::string_view name) {
    Place place = FindFile(name);
    // Only a missing file leads to the search by key; a real file with a numeric name takes
    // precedence.
    if (place.error != ZFE_NO_PATH) return place;
    const auto key = ParseKey(name);
    const Manifest::Asset* const asset = key ? tree.bundles.FindBundle(*key) : nullptr;
    return asset ? FindFile(asset->file) : place;
}

// Leaves `resPath` unchanged on error. The work root before a package's entry makes the result a
// name that can be looked up again, without the update folder. The tree must be locked.
zFileError ResolvePath(Place place, std::string& resPath) {
    if (!place.error) resPath = place.package ? tree.workPath + '/' + place.path : std::move(place.path);
    return place.error;
}

std::optional<std::string> ReadDisk(const std::string& path) {
    std::error_code error;
    const std::uintmax_t size = fs::file_size(path, error);
    if (error) return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    std::string content(size, '\0');
    // A file that has become shorter since its size was taken counts as unreadable, rather than
    // giving partial content.
    if (!file.read(content.data(), std::streamsize(size))) return std::nullopt;
    return content;
}

// Searches the folders, if there is no manifest.
Manifest SearchFolders() {
    Manifest manifest;
    // A set, since the same name may exist in several places but is one asset; it also makes the
    // order independent of the disk.
    std::set<std::string> files;
    std::error_code error;
    // Names are made relative to the folder, as FindFile expects them. A folder that can't be
    // opened, such as a missing update folder, adds nothing. Packages are left out because their
    // entries are added below.
    for (const fs::path folder : {tree.application, tree.update})
        for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
             entry.increment(error))
            if (entry->is_regular_file(error) && entry->path().extension() != ".pkg")
                files.insert(entry->path().lexically_relative(folder).string());
    for (const auto& package : tree.packages)
        package->ForEachName([&](const std::string& name) { files.insert(name); });
    for (const std::string& file : files) {
        // Caught for each file, so that one bad name doesn't cost the whole manifest.
        try {
            manifest.Add(file);
        } catch (const std::exception& e) {
            EngineError("Can't load a file as an asset: {0}", e.what());
        }
    }
    return manifest;
}

bool LoadInto(Manifest& manifest, std::string_view name) {
    // Must come before the lock: IFS_LoadFileContent locks the same mutex, and would deadlock.
    const auto text = IFS_LoadFileContent(name);
    const std::lock_guard lock(tree.mutex);
    try {
        if (!text && tree.application.empty()) return false;
        // A manifest that was read but can't be parsed doesn't lead to a search. The exception
        // comes before the assignment, so the previous manifest stays.
        manifest = text ? Manifest::Parse(*text) : SearchFolders();
        return true;
    } catch (const std::exception& error) {
        EngineError("{0}: {1}", name, error.what());
        return false;
    }
}
}   // namespace

bool IFS_Init(const std::string& package, const std::string& workPath, const std::string& updatePath) {
    const std::lock_guard lock(tree.mutex);
    // Absolute, so that later changes of the working directory don't matter.
    tree.application = fs::absolute(package).string();
    tree.workPath = workPath;
    tree.update = fs::absolute(updatePath).string();
    tree.packages.clear();
    std::vector<std::string> paths;
    std::error_code error;
    for (fs::directory_iterator entry(package, error), end; !error && entry != end; entry.increment(error))
        if (entry->path().extension() == ".pkg") paths.push_back(entry->path().string());
    // Directories are listed in no particular order, but the order decides which package wins if
    // two contain the same name.
    std::sort(paths.begin(), paths.end());
    bool allOpened = !error;
    for (std::string& path : paths) {
        try {
            tree.packages.push_back(std::make_shared<PackageFile>(std::move(path)));
        } catch (const std::exception& damaged) {
            EngineLog(damaged.what());
            allOpened = false;
        }
    }
    return allOpened;
}

void IFS_Uninit() {
    const std::lock_guard lock(tree.mutex);
    tree.application.clear();
    tree.packages.clear();
    tree.bundles = tree.resources = {};
}

// Success is ZFE_OK, which is 0, so the result must not be used as a truth value.
zFileError IFS_Exist(std::string_view name) {
    std::string path;
    return IFS_Find(name, path);
}

zFileError IFS_Find(std::string_view name, std::string& resPath) {
    const std::shared_lock lock(tree.mutex);
    return ResolvePath(Find(name), resPath);
}

std::optional<std::string> IFS_LoadFileContent(std::string_view name) {
    Place place;
    {
        // Locked for the search alone, so slow reads don't hold up others. `place` keeps the
        // package alive meanwhile.
        const std::shared_lock lock(tree.mutex);
        place = Find(name);
    }
    if (place.error) return std::nullopt;
    if (!place.package) return ReadDisk(place.path);
    try {
        return place.package->Read(place.path);
    } catch (const std::exception& error) {
        EngineLog(error.what());
        return std::nullopt;
    }
}

// `hash` is set even if the asset isn't found.
zFileError IFS_ExistHash(std::string_view path, std::int32_t& hash, std::string& resPath) {
    hash = Manifest::ResourceKey(path);
    return IFS_ExistHashInt(hash, resPath);
}

zFileError IFS_ExistHashInt(std::int32_t hash, std::string& resPath) {
    const std::shared_lock lock(tree.mutex);
    const Manifest::Asset* const asset = tree.bundles.FindBundle(hash);
    // ZFE_NO_INDEX means that the manifest lacks the key, ZFE_NO_PATH that it lists a file which
    // doesn't exist.
    return asset ? ResolvePath(FindFile(asset->file), resPath) : ZFE_NO_INDEX;
}

bool IFS_LoadManifest(std::string_view name) { return LoadInto(tree.bundles, name); }
bool IFS_LoadResManifest(std::string_view name) { return LoadInto(tree.resources, name); }

// Returns a copy, since the manifest may be replaced after unlocking. An unknown bundle looks like
// one without dependencies.
std::vector<std::int32_t> IFS_GetDependencies(std::int32_t hash) {
    const std::shared_lock lock(tree.mutex);
    const Manifest::Asset* const asset = tree.bundles.FindBundle(hash);
    return asset ? asset->dependencies : std::vector<std::int32_t>();
}

// Answers from the manifest without looking for a file.
bool IFS_ExistRes(std::int32_t hash) {
    const std::shared_lock lock(tree.mutex);
    return tree.resources.FindResource(hash);
}
