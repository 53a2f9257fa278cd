/*
 * Packs many pictures into one texture at runtime. Sprites are queued first; ApplyAtlas() then
 * sorts them, lets the tree of AtlasNode rectangles find a place for each, draws them scaled into
 * the texture and records a new sprite under the same key. Lookups find nothing until that has
 * happened, and additions after it are dropped. AtlasCreator keeps the atlases by name and
 * searches them all for a key.
 */
#include "core/assets/sprite_atlas.h"
#include "base/ascii.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "native/packages/file_manager.h"

// A node is either a leaf, which is free or taken, or split into two children that cover it
// completely. A split node only passes the request on, first child before second, so the error
// that remains after a failure is the second child's.
const AtlasNode* AtlasNode::Insert(int imageWidth, int imageHeight, Error& error) {
    constexpr int padding = 2 * TEXTURE_PADDING;
    const int w = imageWidth + padding, h = imageHeight + padding;
    error = Error::None;
    if (first_) {
        const AtlasNode* const node = first_->Insert(imageWidth, imageHeight, error);
        return node ? node : second_->Insert(imageWidth, imageHeight, error);
    }
    if (imageWidth < 1 || imageHeight < 1)
        error = Error::NoImage;
    else if (hasImage_)
        error = Error::Taken;
    else if (width < w || height < h)
        error = Error::NoRoom;
    if (error != Error::None) return nullptr;
    // Only an exact fit is taken; a larger leaf is split until one matches. Thus the node returned
    // includes the padding, and its x and y are the corner of the padding, not of the image.
    if (width == w && height == h) {
        hasImage_ = true;
        return this;
    }
    // Cuts along the side with more space left, to keep the remainder in one large piece. A
    // 100x100 image needs 104x104; in an empty 512x512 node both remainders are 408, so a 512x104
    // row is cut off first, and the recursive call then cuts 104x104 from that row.
    if (width - w > height - h) {
        first_ = std::make_unique<AtlasNode>(x, y, w, height);
        second_ = std::make_unique<AtlasNode>(x + w, y, width - w, height);
    } else {
        first_ = std::make_unique<AtlasNode>(x, y, width, h);
        second_ = std::make_unique<AtlasNode>(x, y + h, width, height - h);
    }
    // Can't fail: the first child is free and has at least the size needed.
    return first_->Insert(imageWidth, imageHeight, error);
}

namespace {
// Draws a picture into a part of another one, with smooth scaling if their sizes differ.
void Draw(const Texture& from, Texture& to, int left, int bottom, int width, int height) {
    const int bytes = from.PixelFormat() == Texture::Format::Rgba ? 4 : 1;
    // Reads one channel, repeating the edge pixels outside the picture. A one-byte format supplies
    // only alpha; its colour is white.
    const auto value = [&](int x, int y, int channel) -> float {
        x = std::clamp(x, 0, from.Width() - 1);
        y = std::clamp(y, 0, from.Height() - 1);
        const std::size_t pixel = (std::size_t(y) * std::size_t(from.Width()) + std::size_t(x)) * bytes;
        return bytes == 4     ? from.Pixels()[pixel + std::size_t(channel)]
               : channel == 3 ? from.Pixels()[pixel]
                              : 255;
    };
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // Maps pixel centres to pixel centres. When 60 pixels shrink to 30, target 0 gives 0.5
            // * 2 - 0.5 = 0.5, an equal mix of source pixels 0 and 1. With equal sizes the
            // fractions are 0 and the picture is copied exactly.
            const float sx = (float(x) + 0.5f) * float(from.Width()) / float(width) - 0.5f,
                        sy = (float(y) + 0.5f) * float(from.Height()) / float(height) - 0.5f;
            const int x0 = int(std::floor(sx)), y0 = int(std::floor(sy));
            const float fx = sx - float(x0), fy = sy - float(y0);
            // The target has four bytes per pixel and isn't clamped, so the caller must pass a
            // rectangle that lies inside it.
            std::uint8_t* const pixel =
                &to.Pixels()[(std::size_t(bottom + y) * std::size_t(to.Width()) + std::size_t(left + x)) * 4];
            for (int c = 0; c < 4; ++c)
                pixel[c] = std::uint8_t(
                    std::lround((value(x0, y0, c) * (1 - fx) + value(x0 + 1, y0, c) * fx) * (1 - fy) +
                                (value(x0, y0 + 1, c) * (1 - fx) + value(x0 + 1, y0 + 1, c) * fx) * fy));
        }
}
}   // namespace

// The texture and the root rectangle have the same size, so that a node's position can be turned
// into pixels directly.
SpriteAtlasPacker::SpriteAtlasPacker(std::string name, int width, int height, float scale)
    : name_(std::move(name)),
      scale_(scale),
      texture_(make<Texture>(width, height)),
      root_(0, 0, width, height) {
    texture_->name = name_;
    texture_->smooth = false;
}

// The key is the object's address in decimal, so two sprites that show the same texture have
// different keys.
std::string SpriteAtlasPacker::KeyOf(const Sprite& sprite) {
    return std::to_string(reinterpret_cast<std::uintptr_t>(&sprite));
}

void SpriteAtlasPacker::AddPackedSprite(const std::string& path) {
    // Checked before loading, so that a path already queued isn't loaded a second time.
    for (const Queued& queued : queue_)
        if (queued.key == path) return;
    const Ref<Object> sprite =
        ResourcesMgr::Instance().Assets().GetRes(path, assetClass<Sprite>, LoadType::Normal);
    if (sprite)
        AddSubmitSprite(static_cast<Sprite*>(sprite.get()), path, true);
    else
        GameLogging::Error("Picture {0} for the atlas is missing", path);
}

void SpriteAtlasPacker::AddSubmitSprite(const Ref<Sprite>& sprite, const std::string& key, bool loaded) {
    const Rect& area = sprite->area;
    // Refused only if both sides exceed the limit: 600x600 is rejected here, while 600x100 is
    // queued and may still fail for lack of room.
    const bool tooLarge = area.w > MaxWidth && area.h > MaxHeight;
    if (tooLarge)
        GameLogging::Warn("Picture {0} is too large for the atlas: {1}", sprite->texture->name,
                          Format("{0}x{1}", area.w, area.h));
    const auto same = [&](const Queued& queued) { return queued.key == key; };
    // A sprite that isn't queued must be given back at once if the atlas loaded it, since
    // ApplyAtlas() returns only queued ones.
    if (!tooLarge && !applied_ && std::none_of(queue_.begin(), queue_.end(), same))
        queue_.push_back({key, sprite, loaded});
    else if (loaded)
        ResourcesMgr::Instance().RecycleRes(sprite);
}

void SpriteAtlasPacker::ApplyAtlas() {
    if (std::exchange(applied_, true)) return;
    // Widest first, which leaves narrow pictures to fill the gaps; equal widths keep the order in
    // which they were added.
    std::stable_sort(queue_.begin(), queue_.end(), [](const Queued& a, const Queued& b) {
        return a.sprite->texture->Width() > b.sprite->texture->Width();
    });
    for (const auto& [key, sprite, loaded] : queue_) {
        const Texture& image = *sprite->texture;
        // Sizes are rounded down, so a side of 1 pixel at scale 0.5 becomes 0 and the tree reports
        // NoImage.
        const int width = int(float(image.Width()) * scale_), height = int(float(image.Height()) * scale_);
        AtlasNode::Error error;
        if (const AtlasNode* const node = root_.Insert(width, height, error)) {
            // Nodes count from the top, texture rows from the bottom. For a picture 30 high at
            // node y 0 in a texture of 128, the bottom is 128 - 30 - 0 - 2 = 96.
            const int left = node->x + AtlasNode::TEXTURE_PADDING,
                      bottom = texture_->Height() - height - node->y - AtlasNode::TEXTURE_PADDING;
            Draw(image, *texture_, left, bottom, width, height);
            auto packed = make<Sprite>(
                texture_, Rect{float(left), float(bottom), float(width), float(height)}, sprite->border);
            packed->pivot = {};
            packed_.emplace(key, packed);
        } else {
            GameLogging::Error("Can't add {0} to the atlas: {1}", image.name, error);
        }
        // Only now, because Draw() still needed the source pixels.
        if (loaded) ResourcesMgr::Instance().RecycleRes(sprite);
    }
    queue_.clear();
    texture_->Changed();
}

bool SpriteAtlasPacker::IgnoreCase::operator()(std::string_view a, std::string_view b) const {
    return std::lexicographical_compare(a.begin(), a.end(), b.begin(), b.end(),
                                        [&](char x, char y) { return ToLower(x) < ToLower(y); });
}

Ref<Sprite> SpriteAtlasPacker::GetSprite(std::string_view key) const {
    const auto sprite = packed_.find(key);
    return sprite == packed_.end() ? nullptr : sprite->second;
}

bool SpriteAtlasPacker::SaveAtlas() const {
    const std::vector<std::uint8_t> png =
        EncodePng({texture_->Width(), texture_->Height(), texture_->Pixels()});
    return FileManager::Instance().WriteFile(FileManager::Instance().GetCachePath(name_ + ".png"),
                                             {reinterpret_cast<const char*>(png.data()), png.size()});
}

bool AtlasCreator::CreateSpriteAtlas(const std::string& name, int width, int height, float scale) {
    // The name is passed twice: as the key and as the packer's first argument.
    return atlases_.try_emplace(name, name, width, height, scale).second;
}

Ref<Sprite> AtlasCreator::GetSprite(std::string_view key) const {
    for (const auto& [name, atlas] : atlases_)
        if (Ref<Sprite> sprite = atlas.GetSprite(key)) return sprite;
    return nullptr;
}
