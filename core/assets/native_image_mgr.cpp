/*
 * Turns gallery pictures into textures and remembers up to two for each path, a full-size and a
 * small one. Both getters look in the map before they ask the platform for the picture's size,
 * then choose a target size and let CreateTexture read the pixels. Only successful results are
 * stored, so a path that failed is tried again at the next request. A recycled texture leaves the
 * map, and the entry goes with its last texture.
 */
#include "core/assets/native_image_mgr.h"
#include <algorithm>

Ref<Texture> NativeImageMgr::CreateTexture(const std::string& path, Vector2 size) const {
    const int width = int(size.x), height = int(size.y);
    if (width < 1 || height < 1 || !GetThumbImageDatas) return nullptr;
    const std::vector<std::uint8_t> pixels = GetThumbImageDatas(path, width, height);
    const std::size_t row = std::size_t(width) * 4;
    // The copy below relies on exactly four bytes per pixel; an empty result from the platform
    // also ends here.
    if (pixels.size() != row * std::size_t(height)) return nullptr;
    auto texture = make<Texture>(width, height);
    texture->name = path;
    // Turns the picture upside down, as the platform delivers the top row first: with a height of
    // 3, row 0 goes to row 2.
    for (std::size_t y = 0; y < std::size_t(height); ++y)
        std::copy_n(&pixels[y * row], row, &texture->Pixels()[(std::size_t(height) - 1 - y) * row]);
    return texture;
}

Ref<Texture> NativeImageMgr::GetNativeTexture(const std::string& path) {
    if (const auto found = images_.find(path); found != images_.end() && found->second.whole)
        return found->second.whole;
    if (path.empty() || !GetImageSize) return nullptr;
    const Vector2 size = GetImageSize(path);
    if (size.x <= 0 || size.y <= 0) return nullptr;
    // Shrinks but never enlarges: 4096x2048 becomes 1024x512, while 800x600 stays as it is.
    const Ref<Texture> texture =
        CreateTexture(path, size * std::min(1.f, maxSide / std::max(size.x, size.y)));
    if (texture) images_[path].whole = texture;
    return texture;
}

Ref<Texture> NativeImageMgr::GetNativeThumbTexture(const std::string& path, int width, int height) {
    if (path.empty() || width < 1 || height < 1 || !GetImageSize) return nullptr;
    if (const auto found = images_.find(path); found != images_.end() && found->second.thumb)
        return found->second.thumb;
    const Vector2 size = GetImageSize(path);
    // Each side is limited by the picture's own: a 50x80 picture requested at 100x60 gives 50x60.
    // A size of zero makes CreateTexture return null.
    const Ref<Texture> texture =
        CreateTexture(path, {std::min(size.x, float(width)), std::min(size.y, float(height))});
    if (texture) images_[path].thumb = texture;
    return texture;
}

bool NativeImageMgr::RecycleNativeTexture(const Ref<Texture>& texture) {
    if (!texture) return false;
    for (auto image = images_.begin(); image != images_.end(); ++image) {
        auto& [whole, thumb] = image->second;
        if (whole != texture && thumb != texture) continue;
        if (whole == texture)
            whole = nullptr;
        else
            thumb = nullptr;
        // Erasing invalidates the iterator and both references, so the loop must not go on after
        // it.
        if (!whole && !thumb) images_.erase(image);
        return true;
    }
    return false;
}
