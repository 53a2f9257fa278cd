#pragma once
#include "engine/render/texture.h"

// One texture with the letters of all fonts, so that texts in different fonts are drawn in one call. The
// position of a letter is valid until the texture is cleared.
class GlyphAtlas {
public:
    // One free texel on each side, into which a letter fades if it isn't drawn pixel by pixel.
    static constexpr int edge = 1;

    const Ref<Texture>& Page() const { return page_; }
    // Adds a letter's picture, rows from the top down, and returns its place including the edge: left,
    // bottom, right, top. Nothing if there is no room left.
    std::optional<Vector4> Add(const std::uint8_t* rows, int pitch, int width, int height);
    void Wipe();

private:
    // Letters of similar height, side by side.
    struct Shelf {
        int y, height, usedWidth;
    };

    Shelf* Find(int width, int height);

    Ref<Texture> page_ = make<Texture>(2048, 4096, Texture::Format::Alpha);
    std::vector<Shelf> shelves_;
};
