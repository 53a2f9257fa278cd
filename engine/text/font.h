#pragma once
#include "base/multicast.h"
#include "engine/render/texture.h"
#include <unordered_map>

enum class FontStyle : int { Normal, Bold, Italic, BoldAndItalic };

// Letters at any size, from one or several files: what the first one lacks comes from the next. Letters that
// were asked for lie in one texture, which grows when it is full; then TextureRebuilt tells who must fetch
// theirs again.
class Font : public Object {
public:
    // A file that can't be read is left out, with a line in the log.
    explicit Font(std::string name, std::vector<std::string> files);
    static Ref<Font> Fixed();   // for tests: every letter is half as wide as high, and no file is read
    // By name, from assets/fonts/fonts.txt: each line a name and its files. Unknown names get the first.
    static Ref<Font> Find(std::string_view name);
    ~Font() override;

    const std::string name;
    bool HasGlyph(char32_t c) const;
    struct Metrics {
        float ascent, descent;   // above and below the baseline, in pixels
        float Height() const { return ascent + descent; }
    };
    Metrics At(int size) const;

    struct Glyph {
        float advance = 0;
        Rect box;     // in pixels, from where the letter stands on its baseline
        Vector4 uv;   // left, bottom, right, top
    };
    const Glyph& Get(char32_t c, int size, FontStyle style);
    const Ref<Texture>& GlyphTexture() const { return texture_; }
    std::uint32_t Rebuilds() const { return rebuilds_; }   // of the texture

    static Multicast<Font&>& TextureRebuilt();

private:
    struct Face;
    Font();
    Glyph Draw(char32_t c, int size, FontStyle style);
    bool Pack(int width, int height, int& x, int& y);
    void Grow();

    std::vector<std::unique_ptr<Face>> faces_;
    std::unordered_map<std::uint64_t, Glyph> glyphs_;
    Ref<Texture> texture_;
    int x_ = 1, y_ = 1, row_ = 0;   // where the next letter goes
    std::uint32_t rebuilds_ = 0;
};
