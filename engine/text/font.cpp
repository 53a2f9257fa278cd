/*
 * Measures letters and draws them with FreeType into one atlas that the fonts share. Look() finds
 * the file that has a letter and remembers its width; Get() returns the drawn glyph from the
 * font's cache or has Draw() render it. When the atlas is full, Get() wipes it, raises the global
 * rebuild count and notifies listeners; a font drops its outdated glyphs at its next Get(). Fonts
 * without a usable file show plain boxes from a white texture.
 */
#include "engine/text/font.h"
#include "base/files.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/program_files.h"
#include "engine/text/glyph_atlas.h"
#include <ft2build.h>
#include <sstream>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

namespace {
// Never closed, since fonts may live until the process ends.
FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library opened = nullptr;
        FT_Init_FreeType(&opened);
        return opened;
    }();
    return library;
}

GlyphAtlas& Atlas() {
    static GlyphAtlas* const atlas = new GlyphAtlas;
    return *atlas;
}

// These pointers own nothing: the constructor that loads files adds the font, the destructor
// removes it. Fonts from Fixed() aren't entered, as they have nothing in the atlas.
std::vector<Font*> fonts;         // all that exist
std::uint32_t rebuildCount = 0;   // of the atlas

// Prevents another rebuild while listeners are notified of one: they may show more letters than fit.
struct Rebuilding {
    static inline bool now = false;
    Rebuilding() { now = true; }
    ~Rebuilding() { now = false; }
};

constexpr int maxDrawnSize = 256;          // in pixels; larger letters are drawn at this size and stretched
constexpr float boldness = 1.f / 24;       // how much wider a bold letter is, relative to its size
constexpr char32_t lettersEnd = 0x30000;   // fonts aren't searched for letters from here on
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

    // In font units, so it doesn't depend on the size set last: 1000 units of 2000 per em are 0.5.
    float Advance(FT_UInt index) const {
        FT_Fixed advance = 0;
        FT_Get_Advance(face, index, FT_LOAD_NO_SCALE, &advance);
        return float(advance) / float(face->units_per_EM);
    }

    void SetSize(int s) {
        if (s != std::exchange(size, s)) FT_Set_Pixel_Sizes(face, 0, FT_UInt(s));
    }
};

// Letters are kept in pages of 128. 0x30000 / 128 is 1536, and the one page more is shared by
// everything from lettersEnd on.
Font::Font(std::string n, const std::vector<std::string>& files)
    : name(std::move(n)), letters_(lettersEnd / 128 + 1) {
    for (const std::string& file : files) {
        auto face = std::make_unique<Face>(file);
        if (face->face && FT_IS_SCALABLE(face->face))
            faces_.push_back(std::move(face));
        else
            EngineError("Font '{0}': can't load file {1}", name, file);
    }
    fonts.push_back(this);
    if (faces_.empty()) return;
    // FreeType gives the descender as a negative number, while Descent() is positive.
    const FT_Face first = faces_[0]->face;
    ascent_ = float(first->ascender) / float(first->units_per_EM);
    descent_ = float(-first->descender) / float(first->units_per_EM);
}

Font::Font(int fixedSize) : name("Fixed"), fixedSize_(fixedSize) {}
Font::~Font() { std::erase(fonts, this); }

Ref<Font> Font::Fixed(int size) { return Ref<Font>::Adopt(new Font(size)); }

// Results are kept for the life of the process, also for unknown names, so a missing font is
// logged once per name and the table isn't read again for it.
Ref<Font> Font::Find(std::string_view name) {
    static std::vector<std::pair<std::string, Ref<Font>>> loaded;
    for (const auto& [n, font] : loaded)
        if (n == name) return font;

    const std::string path = ProgramFile("fonts/fonts.txt");
    std::istringstream table(ReadFile(path).value_or(""));
    std::string line, word, first;
    while (std::getline(table, line)) {
        std::istringstream words(line);
        if (!(words >> word) || word[0] == '#') continue;
        if (first.empty()) first = word;
        if (word != name) continue;
        std::vector<std::string> files;
        for (std::string file; words >> file;)
            files.push_back(file[0] == '/' ? file : ProgramFile("fonts/" + file));
        return loaded.emplace_back(name, make<Font>(word, files)).second;
    }
    EngineError("Font '{0}' is missing from {1}", name, path);
    // This call may itself add to `loaded`, so it is finished before the next line does. It ends
    // after one step, because `first` is a name from the table.
    const Ref<Font> replacement = first.empty() ? Fixed() : Find(first);
    return loaded.emplace_back(name, replacement).second;
}

const Font::Letter& Font::Look(char32_t c) const {
    static const Letter missing{0, 0, 0.5f};
    if (faces_.empty()) return missing;
    // U+4F60 is 20320: page 158, entry 96. Pages stay until the font is destroyed, so references
    // to their letters remain valid.
    std::unique_ptr<Page>& page = letters_[std::min(c, lettersEnd) / 128];
    if (!page) page = std::make_unique<Page>();
    Letter& letter = (*page)[c % 128];
    if (letter.advance >= 0) return letter;
    for (std::size_t i = 0; i < faces_.size() && letter.face < 0; ++i) {
        letter.index = c < lettersEnd ? FT_Get_Char_Index(faces_[i]->face, c) : 0;
        if (letter.index) letter.face = std::int16_t(i);
    }
    // If no file has the letter, index 0 of the first file is measured, the font's sign for
    // missing letters. An advance of 0 or more marks the entry as looked up.
    letter.advance = faces_[std::max<int>(letter.face, 0)]->Advance(letter.index);
    return letter;
}

float Font::Advance(char32_t c, FontStyle style) const {
    return Look(c).advance + (int(style) & 1 && !faces_.empty() ? boldness : 0);
}

const Font::Glyph& Font::Get(char32_t c, int size, FontStyle style) {
    if (size <= 0 || fixedSize_) size = Size();
    // Another font may have caused the rebuild, so each font compares the count here before it
    // trusts its cache.
    if (rebuildCount_ != rebuildCount) glyphs_.clear();
    rebuildCount_ = rebuildCount;
    // The two lowest bits are the style, then comes the size, and the character is in the upper
    // half. Size 14 in bold gives 14 * 4 + 1 = 57 in the lower half.
    const std::uint64_t key = std::uint64_t(c) << 32 | std::uint64_t(size) << 2 | std::uint64_t(style);
    if (const auto found = glyphs_.find(key); found != glyphs_.end()) return found->second;
    if (const std::optional<Glyph> glyph = Draw(c, size, style)) return glyphs_[key] = *glyph;

    static const Glyph none;
    // Also ends the recursion below if the letter doesn't fit even into the empty atlas. The empty
    // glyph isn't cached, so a later call tries again.
    if (Rebuilding::now) return none;
    const Rebuilding rebuilding;
    Atlas().Wipe();
    ++rebuildCount;
    // Drawn before the listeners run, while there is room. Their calls can add glyphs but not
    // clear the cache, and an unordered_map keeps references valid when it grows.
    const Glyph& glyph = Get(c, size, style);
    // Iterates over a copy that holds references, since listeners may create or release fonts.
    for (const Ref<Font>& font : std::vector<Ref<Font>>(fonts.begin(), fonts.end())) TextureRebuilt()(*font);
    return glyph;
}

void Font::Request(std::string_view letters, int size, FontStyle style) {
    for (const char16_t c : ToUtf16(letters)) Get(c, size, style);
}

// Returns nothing only if the atlas is full. A letter that can't be rendered or has no ink still
// gets its advance, with an empty box.
std::optional<Font::Glyph> Font::Draw(char32_t c, int size, FontStyle style) {
    const float em = float(size);
    Glyph glyph{Advance(c, style) * em, {}, {}};
    if (faces_.empty()) {
        if (c != ' ') glyph.box = {0, 0, em / 2, em * 0.8f};
        glyph.uv = {0, 0, 1, 1};
        return glyph;
    }
    const Letter& letter = Look(c);
    Face& face = *faces_[std::max<int>(letter.face, 0)];
    const int drawnSize = std::min(size, maxDrawnSize);
    face.SetSize(drawnSize);
    const FT_GlyphSlot slot = face.face->glyph;
    if (FT_Load_Glyph(face.face, letter.index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return glyph;
    // Outlines are in 1/64 pixel: at 24 pixels this is 64, one pixel, which matches what Advance()
    // adds.
    if (int(style) & 1) FT_Outline_Embolden(&slot->outline, FT_Pos(boldness * float(drawnSize) * 64));
    // In 16.16 fixed point, 0x3800 is about 0.22: a point 100 above the baseline moves 22 to the
    // right.
    const FT_Matrix slant{0x10000, 0x3800, 0, 0x10000};
    if (int(style) & 2) FT_Outline_Transform(&slot->outline, &slant);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return glyph;

    const FT_Bitmap& bitmap = slot->bitmap;
    const int w = int(bitmap.width), h = int(bitmap.rows);
    if (!w || !h) return glyph;
    const auto uv = Atlas().Add(bitmap.buffer, bitmap.pitch, w, h);
    if (!uv) return std::nullopt;
    constexpr int edge = GlyphAtlas::edge;
    // 1 up to maxDrawnSize; a letter of 900 is drawn at 256 and its box enlarged about 3.5 times.
    const float stretch = em / float(drawnSize);
    glyph.box = {float(slot->bitmap_left - edge) * stretch, float(slot->bitmap_top - h - edge) * stretch,
                 float(w + 2 * edge) * stretch, float(h + 2 * edge) * stretch};
    glyph.uv = *uv;
    return glyph;
}

const Ref<Texture>& Font::GlyphTexture() const { return faces_.empty() ? Texture::White() : Atlas().Page(); }
std::uint32_t Font::RebuildCount() { return rebuildCount; }

Multicast<Font&>& Font::TextureRebuilt() {
    static Multicast<Font&> rebuilt;
    return rebuilt;
}
