#pragma once
#include "core/assets/asset_class.h"

// Assets from the web other than pictures: a text or any bytes, and a sound, which the platform plays from
// its file.
class TextByteAsset final : public Object {
public:
    explicit TextByteAsset(std::string b) : bytes(std::move(b)) {}
    const std::string bytes;
};

class AudioAsset final : public Object {
public:
    explicit AudioAsset(std::string p) : path(std::move(p)) {}
    const std::string path;
};

template <> struct AssetReader<TextByteAsset> {
    static constexpr const char* name = "text or bytes";
    static Ref<TextByteAsset> Read(AssetFile& file) { return make<TextByteAsset>(file.content); }
};

template <> struct AssetReader<AudioAsset> {
    static constexpr const char* name = "sound";
    static Ref<AudioAsset> Read(AssetFile& file) { return make<AudioAsset>(file.name); }
};
