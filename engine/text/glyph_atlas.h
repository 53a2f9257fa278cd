#pragma once
#include "engine/render/texture.h"

// One texture holds the letters of all fonts, so that texts of different fonts are drawn in one go. Where a
// letter lies is true until the texture is wiped.
class GlyphAtlas {
public:
    // One texel free on each side: a letter that isn't drawn pixel by pixel fades into it.
    static constexpr int edge = 1;

    const Ref<Texture>& Page() const { return page_; }
    // A letter's picture, rows from the top down; where it lies, with its edge: left, bottom, right, top.
    // None: there is no room left.
    std::optional<Vector4> Add(const std::uint8_t* rows, int pitch, int width, int height);
    void Wipe();

private:
    // Letters of like height stand side by side.
    struct Shelf {
        int y, height, used;
    };
    Shelf* Find(int width, int height);

    Ref<Texture> page_ = make<Texture>(2048, 4096, Texture::Format::Alpha);
    std::vector<Shelf> shelves_;
};
