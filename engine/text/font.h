#pragma once
#include "base/multicast.h"
#include "engine/render/texture.h"
#include <memory>
#include <unordered_map>

enum class FontStyle : int { Normal, Bold, Italic, BoldAndItalic };

// Letters at any size, from one or several files: letters that the first one lacks come from the next.
class Font : public Object {
public:
    // Files that can't be read are skipped and logged.
    Font(std::string name, const std::vector<std::string>& files);
    // For tests: every letter is half as wide as high, and no file is read. If `size` is given, it is the
    // only one.
    static Ref<Font> Fixed(int size = 0);
    // Finds a font by its name in assets/fonts/fonts.txt, where each line has a name and its files. For
    // unknown names, it logs an error and returns the first font.
    static Ref<Font> Find(std::string_view name);
    ~Font() override;

    const std::string name;
    bool Dynamic() const { return !fixedSize_; }                // has every size
    int Size() const { return fixedSize_ ? fixedSize_ : 16; }   // the default size

    // Measures without drawing, for letters that are one pixel high.
    bool HasGlyph(char32_t c) const { return Look(c).face >= 0; }
    float Advance(char32_t c, FontStyle style) const;
    float Ascent() const { return ascent_; }   // above and below the baseline
    float Descent() const { return descent_; }

    struct Glyph {
        float advance = 0;
        Rect box;     // in pixels, relative to the letter's origin on the baseline
        Vector4 uv;   // left, bottom, right, top
    };

    // Draws the letter into the texture, unless it is already there. The reference is valid until the next
    // call.
    const Glyph& Get(char32_t c, int size = 0, FontStyle style = FontStyle::Normal);
    void Request(std::string_view letters, int size = 0, FontStyle style = FontStyle::Normal);
    const Ref<Texture>& GlyphTexture() const;
    static std::uint32_t RebuildCount();   // how often the texture, which all fonts share, was rebuilt

    // The texture was full and has been cleared: code that draws letters of this font must get them again.
    static Multicast<Font&>& TextureRebuilt();

private:
    struct Face;

    struct Letter {
        std::int16_t face = -1;   // -1: no file has it
        std::uint32_t index = 0;
        float advance = -1;   // -1: not looked up yet
    };

    using Page = std::array<Letter, 128>;
    Font(int fixedSize);
    const Letter& Look(char32_t c) const;
    std::optional<Glyph> Draw(char32_t c, int size, FontStyle style);   // nothing if the texture is full

    int fixedSize_ = 0;
    float ascent_ = 0.8f, descent_ = 0.2f;
    std::vector<std::unique_ptr<Face>> faces_;
    mutable std::vector<std::unique_ptr<Page>> letters_;   // by character
    std::unordered_map<std::uint64_t, Glyph> glyphs_;
    std::uint32_t rebuildCount_ = 0;   // value of RebuildCount() when the glyphs were drawn
};
