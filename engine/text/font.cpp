#include "engine/text/font.h"
#include "base/log.h"
#include "engine/files.h"
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace {
// It stays until the process ends: fonts may live as long.
FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library opened = nullptr;
        FT_Init_FreeType(&opened);
        return opened;
    }();
    return library;
}
constexpr int firstSide = 1024, lastSide = 4096;
}   // namespace

struct Font::Face {
    FT_Face face = nullptr;
    int size = 0;
    explicit Face(const std::string& file) {
        if (FT_New_Face(Library(), file.c_str(), 0, &face)) face = nullptr;
    }
    ~Face() {
        if (face) FT_Done_Face(face);
    }
    void SetSize(int s) {
        if (s != std::exchange(size, s)) FT_Set_Pixel_Sizes(face, 0, FT_UInt(s));
    }
};

Font::Font(std::string n, std::vector<std::string> files) : name(std::move(n)) {
    for (const std::string& file : files) {
        auto face = std::make_unique<Face>(file);
        if (face->face)
            faces_.push_back(std::move(face));
        else
            EngineError("The font '{0}' lacks its file {1}", name, file);
    }
    texture_ = make<Texture>(firstSide, firstSide, Texture::Format::Alpha);
}
Font::Font() : name("Fixed") {}
Font::~Font() = default;

Ref<Font> Font::Fixed() {
    const Ref<Font> font = Ref<Font>::Adopt(new Font);
    font->texture_ = Texture::White();
    return font;
}

Ref<Font> Font::Find(std::string_view name) {
    static std::vector<Ref<Font>> fonts;
    if (fonts.empty()) {
        std::string_view table;
        const auto text = ReadFile(AssetFolder() + "/fonts/fonts.txt");
        if (text) table = *text;
        while (!table.empty()) {
            const auto end = std::min(table.find('\n'), table.size());
            std::vector<std::string> words;
            for (std::string_view line = table.substr(0, end); !line.empty() && line[0] != '#';) {
                const auto blank = std::min(line.find(' '), line.size());
                if (blank) words.emplace_back(line.substr(0, blank));
                line.remove_prefix(std::min(blank + 1, line.size()));
            }
            if (!words.empty())
                fonts.push_back(make<Font>(words[0], std::vector(words.begin() + 1, words.end())));
            table.remove_prefix(std::min(end + 1, table.size()));
        }
        if (fonts.empty()) {
            EngineError("There are no fonts in {0}/fonts/fonts.txt", AssetFolder());
            fonts.push_back(Fixed());
        }
    }
    for (const Ref<Font>& font : fonts)
        if (font->name == name) return font;
    return fonts.front();
}

bool Font::HasGlyph(char32_t c) const {
    return faces_.empty() ||
           std::any_of(faces_.begin(), faces_.end(), [&](auto& f) { return FT_Get_Char_Index(f->face, c); });
}

Font::Metrics Font::At(int size) const {
    if (faces_.empty()) return {size * 0.8f, size * 0.2f};
    const FT_Face face = faces_[0]->face;
    const float em = float(face->units_per_EM);
    return {std::ceil(face->ascender * size / em), std::ceil(-face->descender * size / em)};
}

const Font::Glyph& Font::Get(char32_t c, int size, FontStyle style) {
    const std::uint64_t key = std::uint64_t(c) << 32 | std::uint64_t(size) << 2 | std::uint64_t(style);
    const auto found = glyphs_.find(key);
    if (found != glyphs_.end()) return found->second;
    const Glyph glyph = Draw(c, size, style);   // which may empty the map
    return glyphs_[key] = glyph;
}

Font::Glyph Font::Draw(char32_t c, int size, FontStyle style) {
    if (faces_.empty())
        return {size * 0.5f, {0, 0, c == ' ' ? 0 : size * 0.5f, c == ' ' ? 0 : size * 0.8f}, {0, 0, 1, 1}};
    Face* used = faces_[0].get();
    for (const auto& f : faces_)
        if (FT_Get_Char_Index(f->face, c)) {
            used = f.get();
            break;
        }
    used->SetSize(size);
    const FT_GlyphSlot slot = used->face->glyph;
    if (FT_Load_Char(used->face, c, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return {};
    const bool bold = int(style) & 1, italic = int(style) & 2;
    float advance = std::round(float(slot->advance.x) / 64);
    if (slot->format == FT_GLYPH_FORMAT_OUTLINE) {
        if (bold) {
            FT_Outline_Embolden(&slot->outline, size * 64 / 24);
            advance += std::round(float(size) / 24);
        }
        const FT_Matrix slant{0x10000, 0x3800, 0, 0x10000};
        if (italic) FT_Outline_Transform(&slot->outline, &slant);
    }
    Glyph glyph{advance, {}, {}};
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return glyph;
    const FT_Bitmap& bitmap = slot->bitmap;
    const int w = int(bitmap.width), h = int(bitmap.rows);
    int x = 0, y = 0;
    if (!w || !h || !Pack(w, h, x, y)) return glyph;
    const int side = texture_->Width();
    for (int row = 0; row < h; ++row)   // the texture's rows go up
        std::copy_n(bitmap.buffer + (h - 1 - row) * bitmap.pitch, w,
                    &texture_->Pixels()[std::size_t(y + row) * side + x]);
    texture_->Changed();
    const float texel = 1.f / float(side);
    glyph.box = {float(slot->bitmap_left), float(slot->bitmap_top - h), float(w), float(h)};
    glyph.uv = Vector4{float(x) * texel, float(y) * texel, float(x + w) * texel, float(y + h) * texel};
    return glyph;
}

// In rows as high as their highest letter, with a free pixel around each.
bool Font::Pack(int width, int height, int& x, int& y) {
    if (width + 2 > lastSide || height + 2 > lastSide) return false;
    for (;;) {
        const int side = texture_->Width();
        if (x_ + width + 1 > side) {
            x_ = 1;
            y_ += row_ + 1;
            row_ = 0;
        }
        if (x_ + width + 1 <= side && y_ + height + 1 <= side) break;
        Grow();
    }
    x = x_;
    y = y_;
    x_ += width + 1;
    row_ = std::max(row_, height);
    return true;
}

// At its largest it starts afresh: only what is still shown will come back.
void Font::Grow() {
    const int side = std::min(texture_->Width() * 2, lastSide);
    texture_ = make<Texture>(side, side, Texture::Format::Alpha);
    glyphs_.clear();
    x_ = y_ = 1;
    row_ = 0;
    ++rebuilds_;
    TextureRebuilt()(*this);
}

Multicast<Font&>& Font::TextureRebuilt() {
    static Multicast<Font&> rebuilt;
    return rebuilt;
}
