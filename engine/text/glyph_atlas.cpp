/*
 * Packs letters into one texture in rows stacked upwards, and gives room back only when everything
 * is wiped. Adding a letter first finds or opens a row, then claims the width and copies the
 * pixels inside the edge.
 */
#include "engine/text/glyph_atlas.h"

// Takes the lowest row that fits without wasting much: a height of 22 accepts rows of 22 to 29 (22
// + 5 + 2). If there is none, a row of 24 is opened on top.
GlyphAtlas::Shelf* GlyphAtlas::Find(int width, int height) {
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves_)
        if (shelf.height >= height && shelf.height <= height + height / 4 + 2 &&
            shelf.usedWidth + width <= page_->Width() && (!best || shelf.height < best->height))
            best = &shelf;
    if (best) return best;
    const int y = shelves_.empty() ? 0 : shelves_.back().y + shelves_.back().height;
    const int room = page_->Height() - y;
    if (width > page_->Width() || height > room) return nullptr;
    return &shelves_.emplace_back(Shelf{y, std::min((height + 3) / 4 * 4, room), 0});
}

std::optional<Vector4> GlyphAtlas::Add(const std::uint8_t* rows, int pitch, int width, int height) {
    Shelf* const shelf = Find(width + 2 * edge, height + 2 * edge);
    if (!shelf) return std::nullopt;
    const int x = std::exchange(shelf->usedWidth, shelf->usedWidth + width + 2 * edge), y = shelf->y;
    for (int row = 0; row < height; ++row)   // the texture's rows go up
        std::copy_n(rows + std::ptrdiff_t(height - 1 - row) * pitch, width,
                    &page_->Pixels()[std::size_t(y + edge + row) * page_->Width() + x + edge]);
    page_->Changed(y, y + height + 2 * edge);
    const float w = float(page_->Width()), h = float(page_->Height());
    return Vector4{float(x) / w, float(y) / h, float(shelf->usedWidth) / w, float(y + height + 2 * edge) / h};
}

// Add doesn't write the edge around a letter, so pixels left here would show beside new letters.
void GlyphAtlas::Wipe() {
    shelves_.clear();
    std::fill(page_->Pixels().begin(), page_->Pixels().end(), 0);
    page_->Changed();
}
