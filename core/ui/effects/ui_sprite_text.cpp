/*
 * Draws a short text as a row of quads cut from a strip of pictures. Measure turns the text into
 * pointers to the font's glyphs and adds up their size; OnPopulateMesh later places those glyphs
 * in the rect. SetText and SetCharSep measure again after a change. The font is looked up in
 * OnInit, and font_ must outlive the pointers in glyphs_.
 */
#include "core/ui/effects/ui_sprite_text.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "core/ui/graphics/ui_picture.h"

namespace GameUI {
FIELDS(SpriteTextFont::Glyph, FIELD(name), FIELD(width), FIELD(height), FIELD(start), FIELD(end))
FIELDS(SpriteTextFont, FIELD(size), FIELD(glyphs))
FIELDS_ON(UISpriteText, UIMaskableGraphic, FIELD_AS("text", text_), FIELD_AS("font", fontPath_),
          FIELD_AS("sprite", sprite_), FIELD_AS("charSep", charSep_), FIELD_AS("alignment", alignment_),
          FIELD_AS("fullWidth", sbc_))

namespace {
// The cache holds weak pointers: texts with the same path share one font, which is freed with the
// last of them. A failed read isn't remembered, so the next call tries again.
std::shared_ptr<const SpriteTextFont> FindFont(const std::string& path) {
    static std::map<std::string, std::weak_ptr<const SpriteTextFont>> fonts;
    std::weak_ptr<const SpriteTextFont>& cached = fonts[path];
    if (auto font = cached.lock()) return font;
    auto read = path.empty() ? std::nullopt : ResourcesMgr::Instance().GetRes<SpriteTextFont>(path);
    if (!read) return nullptr;
    const auto font = std::make_shared<const SpriteTextFont>(std::move(*read));
    cached = font;
    return font;
}

// The name of a character in the strips.
std::string NameOf(char32_t c, bool fullWidth) {
    switch (c) {
    case '?': return "~";
    case ':': return "`";
    case '/': return "{";
    case '\\': return "}";
    case '.': return fullWidth ? "。" : ".";
    // One char16_t can't hold a character from 0x10000 up, so U+FFFD takes its place.
    default: return ToUtf8(c < 0x10000 ? std::u16string(1, char16_t(c)) : u"\uFFFD");
    }
}
}   // namespace

void UISpriteText::OnInit() {
    UIMaskableGraphic::OnInit();
    font_ = FindFont(fontPath_);
    Measure();
}

void UISpriteText::SetText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    Measure();
}

void UISpriteText::SetCharSep(float sep) {
    if (sep == charSep_) return;
    charSep_ = sep;
    Measure();
}

void UISpriteText::Measure() {
    if (!font_) return GameLogging::Error("{0} has no font", GetPath(Owner()));
    if (text_.empty()) return;
    glyphs_.clear();
    width_ = height_ = 0;
    for (std::string_view rest = text_; !rest.empty();) {
        const std::string name = NameOf(TakeCharacter(rest), sbc_);
        // A glyph's name may list several characters, hence the search within it; a character
        // without a glyph takes no space.
        for (const SpriteTextFont::Glyph& glyph : font_->glyphs)
            if (glyph.name.find(name) != glyph.name.npos) {
                glyphs_.push_back(&glyph);
                width_ += glyph.width + charSep_;
                height_ = std::max(height_, glyph.height);
            }
    }
    width_ -= charSep_;
    SetAllDirty();
}

void UISpriteText::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    if (!Visiable() || glyphs_.empty()) return;
    const Rect r = GetPixelAdjustedRect();
    const Vector4 uv = sprite_ ? sprite_->OuterUv() : Vector4();
    // Anchors count row by row from the upper left: 5 gives column 2 and row 1, the right edge at
    // middle height.
    const int anchor = int(alignment_);
    float x = r.x + (r.w - width_) * float(anchor % 3) / 2;
    // The font's line height, not height_, keeps texts with glyphs of different heights on the
    // same bottom line.
    const float y = r.y + (r.h - font_->size.y) * float(2 - anchor / 3) / 2;
    for (const SpriteTextFont::Glyph* glyph : glyphs_) {
        // If the sprite spans 0.5 to 1 of its texture, a glyph's start of 0.2 becomes 0.6.
        AddQuad(toFill, {x, y, x + glyph->width, y + glyph->height},
                {Lerp(uv.x, uv.z, glyph->start), uv.y, Lerp(uv.x, uv.z, glyph->end), uv.w}, color());
        x += glyph->width + charSep_;
    }
}

Ref<Texture> UISpriteText::mainTexture() const { return sprite_ ? sprite_->texture : materialTexture(); }

void UISpriteText::UpdateMaterial() {
    UIMaskableGraphic::UpdateMaterial();
    if (CanvasRenderer* renderer = canvasRenderer())
        renderer->SetAlphaTexture(sprite_ ? sprite_->alpha : nullptr);
}
}   // namespace GameUI
