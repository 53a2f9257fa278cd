#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// The files of the client's assets, by the keys of their paths in the client. The file "hero/x.json" is the
// asset "Assets/EditorResources/hero/x" or "Assets/RawResources/hero/x", and the built-in resource "hero/x";
// extensions don't matter.
//
// Its file format, in "Android/manifest.dat" and "ResManifest.dat":
//
//     assets 1
//     hero/x.json
//     hero/y.json<tab>hero/x.json     y depends on x
class Manifest {
public:
    struct Asset {
        std::string file;
        std::vector<std::int32_t> dependencies;
    };

    static std::int32_t ResourceKey(std::string_view file);
    static std::int32_t BundleKey(std::string_view file);

    // Both throw std::runtime_error: Parse if the file isn't a manifest, with the line's number; Add if
    // another file has the same key.
    static Manifest Parse(std::string_view text);
    void Add(std::string file, const std::vector<std::string_view>& dependencies = {});

    const Asset* FindBundle(std::int32_t key) const { return Find(bundles_, key); }
    const Asset* FindResource(std::int32_t key) const { return Find(resources_, key); }

private:
    using Keys = std::unordered_map<std::int32_t, std::size_t>;

    const Asset* Find(const Keys& keys, std::int32_t key) const {
        const auto found = keys.find(key);
        return found == keys.end() ? nullptr : &assets_[found->second];
    }

    std::vector<Asset> assets_;
    Keys bundles_, resources_;
};
