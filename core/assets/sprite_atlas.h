#pragma once
#include "base/ordered_map.h"
#include "engine/render/texture.h"

// A part of an atlas that is divided as images come. Counted from the top left.
class AtlasNode {
public:
    static constexpr int TEXTURE_PADDING = 2;   // on every side of every image
    enum class Error { None, NoImage, Taken, NoRoom };

    AtlasNode(int x, int y, int width, int height) : x(x), y(y), width(width), height(height) {}
    // The part that just holds an image of that size with its padding; none, and why.
    const AtlasNode* Insert(int imageWidth, int imageHeight, Error& error);

    const int x, y, width, height;

private:
    std::unique_ptr<AtlasNode> first_, second_;
    bool hasImage_ = false;
};

// One texture made of many small pictures while the game runs, so that what shows them is drawn in one go:
// created, filled, applied once, and deleted.
class SpriteAtlasPacker {
public:
    static constexpr int MaxWidth = 512, MaxHeight = 512;

    SpriteAtlasPacker(std::string name, int width, int height, float scale);

    void AddPackedSprite(const std::string& path);
    void AddPackedSprite(const Ref<Sprite>& sprite) { AddSubmitSprite(sprite, KeyOf(*sprite)); }
    static std::string KeyOf(const Sprite& sprite);   // of one that was added as an object
    void ApplyAtlas();

    Ref<Sprite> GetSprite(std::string_view key) const;   // a path, or KeyOf; case doesn't count
    const Ref<Texture>& GetAtlasTexture() const { return texture_; }
    bool SaveAtlas() const;   // as a PNG in the cache folder

private:
    struct Queued {
        std::string key;
        Ref<Sprite> sprite;
        bool loaded = false;   // by the atlas, which gives it back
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

// The atlases there are, by name.
class AtlasCreator {
public:
    bool CreateSpriteAtlas(const std::string& name, int width, int height, float scale) {
        return atlases_.try_emplace(name, name, width, height, scale).second;
    }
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
