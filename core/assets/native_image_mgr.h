#pragma once
#include "engine/render/texture.h"
#include <functional>
#include <map>
#include <string>

// Pictures from the device's gallery, for the player's profile, the photo wall and uploads. Keeps a full-size
// and a small texture of each until they are given back.
class NativeImageMgr {
public:
    static constexpr float maxSide = 1024;   // longer side of a full-size texture, in pixels

    // Functions of the platform that read its gallery: a picture's size, or zero; its pixels scaled to a
    // size, four bytes each, top row first.
    std::function<Vector2(const std::string& path)> GetImageSize;
    std::function<std::vector<std::uint8_t>(const std::string& path, int width, int height)>
        GetThumbImageDatas;

    // Returns null if the platform can't provide the picture.
    Ref<Texture> GetNativeTexture(const std::string& path);
    // Returns a texture of at most that size. Further requests for the same picture return the same texture,
    // whatever their size.
    Ref<Texture> GetNativeThumbTexture(const std::string& path, int width, int height);
    bool RecycleNativeTexture(const Ref<Texture>& texture);   // false if it isn't from here

private:
    struct ImageData {
        Ref<Texture> whole, thumb;
    };

    Ref<Texture> CreateTexture(const std::string& path, Vector2 size) const;
    std::map<std::string, ImageData> images_;
};
