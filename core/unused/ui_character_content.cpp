/*
 * Shows a text as a centered row of pictures. SetString clears the images past the text's end,
 * then places and fills those before it. clear_ notes that a clear has happened since the last
 * text, so a repeated one returns at once.
 */
#include "core/unused/ui_character_content.h"

namespace GameUI {
FIELDS(UICharacterContent, FIELD_AS("charSprites", charSprites_), FIELD_AS("charImgs", charImgs_))

void UICharacterContent::ClearChar(int startIndex) {
    if (std::exchange(clear_, true)) return;
    for (std::size_t i = std::max(startIndex, 0); i < charImgs_.size(); ++i)
        if (UIImage* const image = charImgs_[i].get()) {
            image->SetSprite(nullptr);
            image->UiRect().SetScale({});
        }
}

void UICharacterContent::SetString(std::span<const CharacterEnum> text) {
    ClearChar(int(text.size()));
    // Long texts are slightly smaller. The characters overlap.
    const float size = 1 - 0.2f * std::clamp((float(text.size()) - 5) * 0.5f, 0.f, 1.f);
    // Up to 5 characters keep the full size, 6 get 0.9 of it, and 7 or more get 0.8.
    const float width = size * CharWidth, height = size * CharHeight, overlap = 7 * size;
    // There is one overlap fewer than characters: three at full size take 48 * 3 - 7 * 2 = 130, so
    // they start at x = -65 and are 41 apart.
    const float totalWidth = width * float(text.size()) - overlap * (float(text.size()) - 1);
    for (std::size_t i = 0; i < std::min(text.size(), charImgs_.size()); ++i)
        if (UIImage* const image = charImgs_[i].get()) {
            UIRect rect = image->UiRect();
            rect.SetPositionUi({-totalWidth / 2 + (width - overlap) * float(i), height / 2});
            rect.SetSize({width, height});
            rect.SetScale({1, 1, 1});
            image->SetSprite(std::size_t(text[i]) < charSprites_.size() ? charSprites_[text[i]] : nullptr);
        }
    clear_ = false;
}
}   // namespace GameUI
