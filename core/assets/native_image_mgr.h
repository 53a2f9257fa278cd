#pragma once
#include "engine/render/texture.h"
#include <functional>
#include <map>
#include <string>

// Pictures of the device's gallery, for the player's profile, the photo wall and uploads: one whole and one
// small texture of each, until they are given back.
class NativeImageMgr {
public:
    static constexpr float largest = 1024;   // pixels of a whole picture's longer side

    // How the platform reads its gallery: a picture's size, or nothing; its pixels at another size, four
    // bytes each, rows from the top down.
    std::function<Vector2(const std::string& path)> GetImageSize;
    std::function<std::vector<std::uint8_t>(const std::string& path, int width, int height)>
        GetThumbImageDatas;

    // None: the platform doesn't give it.
    Ref<Texture> GetNativeTexture(const std::string& path);
    // A small texture of a picture, at most that large; a second request gets the same, whatever its size.
    Ref<Texture> GetNativeThumbTexture(const std::string& path, int width, int height);
    bool RecycleNativeTexture(const Ref<Texture>& texture);   // false: it isn't one of these

private:
    struct ImageData {
        Ref<Texture> whole, thumb;
    };
    Ref<Texture> CreateTexture(const std::string& path, Vector2 size) const;
    std::map<std::string, ImageData> images_;
};
