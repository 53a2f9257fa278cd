/*
 * Parses the list of asset files and indexes them by hash keys. Parse cuts the text into lines and
 * fields, and Add checks each path and enters it under three keys: one as a resource and one per
 * bundle folder. The maps hold positions in `assets_`, so they stay valid when the vector grows.
 */
#include "native/packages/manifest.h"
#include "base/text.h"
#include "native/packages/file_manager.h"
#include "native/packages/package_file.h"
#include <stdexcept>

namespace {
constexpr std::string_view head = "assets 1",
                           bundleFolders[] = {"Assets/EditorResources/", "Assets/RawResources/"};

// With '\t', "a\tb" yields "a" and leaves "b"; without a separator, everything is taken and
// nothing is left.
std::string_view TakeUntil(char end, std::string_view& text) {
    const std::string_view part = text.substr(0, text.find(end));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    return part;
}
}   // namespace

std::int32_t Manifest::ResourceKey(std::string_view file) {
    return JavaHashCodeIgnoreCase(FileManager::NoExtension(file));
}

std::int32_t Manifest::BundleKey(std::string_view file) {
    return ResourceKey(std::string(bundleFolders[0]).append(file));
}

Manifest Manifest::Parse(std::string_view text) {
    Manifest manifest;
    if (TakeUntil('\n', text) != head) throw std::runtime_error("line 1: not a manifest of this version");
    for (int number = 2; !text.empty(); ++number) {
        std::string_view line = TakeUntil('\n', text);
        try {
            // An empty line gives an empty name, which Add refuses.
            const std::string_view file = TakeUntil('\t', line);
            std::vector<std::string_view> dependencies;
            while (!line.empty()) dependencies.push_back(TakeUntil('\t', line));
            manifest.Add(std::string(file), dependencies);
        } catch (const std::runtime_error& error) {
            throw std::runtime_error("line " + std::to_string(number) + ": " + error.what());
        }
    }
    return manifest;
}

void Manifest::Add(std::string file, const std::vector<std::string_view>& dependencies) {
    if (!StaysInside(file)) throw std::runtime_error("path outside the package: " + file);
    // The keys are entered before the asset is appended, so its position is the current size.
    const std::size_t index = assets_.size();
    const auto enter = [&](Keys& keys, std::int32_t key) {
        if (const auto [at, fresh] = keys.try_emplace(key, index); !fresh)
            throw std::runtime_error(file + " has the same key as " + assets_[at->second].file);
    };
    enter(resources_, ResourceKey(file));
    for (const std::string_view folder : bundleFolders)
        enter(bundles_, ResourceKey(std::string(folder).append(file)));
    // BundleKey uses the first folder, which is enough, since the keys of both folders lead to the
    // same asset.
    Asset asset{std::move(file), {}};
    for (const std::string_view dependency : dependencies)
        asset.dependencies.push_back(BundleKey(dependency));
    assets_.push_back(std::move(asset));
}
