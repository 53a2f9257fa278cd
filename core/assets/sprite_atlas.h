#pragma once
#include "base/ordered_map.h"
#include "engine/render/texture.h"
#include <map>
#include <memory>

// A rectangle of an atlas, which is divided as images are added. The origin is the top left.
class AtlasNode {
public:
    static constexpr int TEXTURE_PADDING = 2;   // on each side of each image
    enum class Error { None, NoImage, Taken, NoRoom };

    AtlasNode(int x, int y, int width, int height) : x(x), y(y), width(width), height(height) {}
    // Returns the area for an image of that size and its padding; null if there is none, with the reason in
    // `error`.
    const AtlasNode* Insert(int imageWidth, int imageHeight, Error& error);

    const int x, y, width, height;

private:
    std::unique_ptr<AtlasNode> first_, second_;
    bool hasImage_ = false;
};

// A texture packed at runtime from many small pictures, so that they can be drawn in one call: create it,
// fill it, apply it once, and delete it.
class SpriteAtlasPacker {
public:
    static constexpr int MaxWidth = 512, MaxHeight = 512;

    SpriteAtlasPacker(std::string name, int width, int height, float scale);

    void AddPackedSprite(const std::string& path);
    void AddPackedSprite(const Ref<Sprite>& sprite) { AddSubmitSprite(sprite, KeyOf(*sprite)); }
    static std::string KeyOf(const Sprite& sprite);   // the key of a sprite that was added as an object
    void ApplyAtlas();

    // `key` is a path or KeyOf(), and isn't case-sensitive.
    Ref<Sprite> GetSprite(std::string_view key) const;
    const Ref<Texture>& GetAtlasTexture() const { return texture_; }
    bool SaveAtlas() const;   // as a PNG file in the cache folder

private:
    struct Queued {
        std::string key;
        Ref<Sprite> sprite;
        bool loaded = false;   // loaded by the atlas, which must give it back
    };

    void AddSubmitSprite(const Ref<Sprite>& sprite, const std::string& key, bool loaded = false);

    struct IgnoreCase {
        using is_transparent = void;
        bool operator()(std::string_view a, std::string_view b) const;
    };

    const std::string name_;
    const float scale_;
    const Ref<Texture> texture_;
    AtlasNode root_;
    std::vector<Queued> queue_;
    std::map<std::string, Ref<Sprite>, IgnoreCase> packed_;
    bool applied_ = false;
};

using ISpriteAtlas = SpriteAtlasPacker;

// All atlases by name.
class AtlasCreator {
public:
    bool CreateSpriteAtlas(const std::string& name, int width, int height, float scale);

    SpriteAtlasPacker* GetSpriteAtlas(std::string_view name) {
        const auto atlas = atlases_.find(name);
        return atlas == atlases_.end() ? nullptr : &atlas->second;
    }

    void ApplyAllSpriteAtlas() {
        for (auto& [name, atlas] : atlases_) atlas.ApplyAtlas();
    }

    void SaveAllSpriteAtlas() {
        for (auto& [name, atlas] : atlases_) atlas.SaveAtlas();
    }

    void DeleteAllSpriteAtlas() { atlases_.clear(); }
    Ref<Sprite> GetSprite(std::string_view key) const;

private:
    OrderedMap<std::string, SpriteAtlasPacker> atlases_;
};
