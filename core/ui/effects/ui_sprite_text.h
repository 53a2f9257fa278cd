#pragma once
#include "core/ui/graphics/ui_maskable_graphic.h"
#include "core/ui/layout_element.h"
#include "engine/text/text_generator.h"

namespace GameUI {
// The characters in a strip of pictures, from a JSON file: assets/ui/digits_font.json.
struct SpriteTextFont {
    struct Glyph {
        std::string name;              // all characters that this picture stands for
        float width = 0, height = 0;   // in units
        float start = 0, end = 0;      // its horizontal part of the strip, 0 to 1
        HAS_FIELDS;
    };

    Vector2 size;   // its height is the height of a line
    std::vector<Glyph> glyphs;
    HAS_FIELDS;
};

// A short text of pictures instead of letters: scores, damage, ranks. In a strip, the question mark is named
// ~, the colon `, the slash { and the backslash }.
//
//     UISpriteText Score text=128
class UISpriteText : public UIMaskableGraphic, public ILayoutElement {
public:
    HAS_FIELDS;

    const std::string& text() const { return text_; }
    void SetText(std::string_view text);   // an empty text doesn't change the display
    float CharSep() const { return charSep_; }
    void SetCharSep(float sep);   // distance between two characters
    TextAnchor alignment() const { return alignment_; }
    void SetAlignment(TextAnchor alignment) { alignment_ = alignment; }   // takes effect with the next change
    float preferredWidth() override { return width_; }
    float preferredHeight() override { return height_; }
    const Ref<Sprite>& activeSprite() const { return sprite_; }

    Ref<Material> material() const override { return MaterialFor(sprite_); }
    Ref<Texture> mainTexture() const override;

protected:
    void OnInit() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;
    void UpdateMaterial() override;

private:
    void Measure();

    std::string text_, fontPath_;
    std::shared_ptr<const SpriteTextFont> font_;
    Ref<Sprite> sprite_;
    float charSep_ = 0;
    TextAnchor alignment_ = TextAnchor::UpperLeft;
    bool sbc_ = false;                                   // with a full-width period
    std::vector<const SpriteTextFont::Glyph*> glyphs_;   // the pictures of the text
    float width_ = 0, height_ = 0;
};
}   // namespace GameUI
