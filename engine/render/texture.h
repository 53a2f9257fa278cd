#pragma once
#include "base/object.h"
#include "base/vector.h"
#include <optional>
#include <span>
#include <vector>

// A picture in memory: rows from the bottom up.
struct Image {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;
    const std::uint8_t* At(int x, int y) const { return &rgba[(std::size_t(y) * width + x) * 4]; }
};

// Decodes a PNG or JPEG file. Nothing if it is something else, is damaged, or has more pixels than a phone
// can handle; but a large JPEG is reduced, if possible.
std::optional<Image> DecodeImage(std::span<const std::uint8_t> file);
std::vector<std::uint8_t> EncodePng(const Image& image);

// A picture for meshes. Call Changed() after writing to its pixels.
class Texture : public Object {
public:
    enum class Format : std::uint8_t { Rgba, Alpha };   // four bytes per pixel, or one
    static constexpr int maxSize = 8192;

    Texture(int width, int height, Format format = Format::Rgba);
    explicit Texture(const Image& image);
    static const Ref<Texture>& White();

    int Width() const { return width_; }
    int Height() const { return height_; }
    Format PixelFormat() const { return format_; }
    std::vector<std::uint8_t>& Pixels() { return pixels_; }   // rows from the bottom up
    const std::vector<std::uint8_t>& Pixels() const { return pixels_; }
    void Changed() { Changed(0, height_); }
    void Changed(int fromRow, int toRow);   // only these rows
    std::uint32_t ChangeCount() const { return changeCount_; }
    // The rows that have changed since the last call.
    std::pair<int, int> TakeChangedRows() const { return std::exchange(changedRows_, {height_, 0}); }
    bool IsOpaque() const;   // false if any pixel is transparent, or if they are only on the device

    std::string name;
    bool smooth = true;   // interpolates between pixels; false: takes the nearest one
    bool repeats = false;

protected:
    int width_, height_;
    Format format_;
    std::vector<std::uint8_t> pixels_;
    std::uint32_t changeCount_ = 1;
    mutable std::pair<int, int> changedRows_{0, height_};

private:
    mutable std::uint32_t examinedChangeCount_ = 0;   // changeCount_ when IsOpaque looked at the pixels
    mutable bool isOpaque_ = false;
};

// A texture that is drawn into, with depth and stencil.
class RenderTarget : public Texture {
public:
    RenderTarget(int width, int height, int samples = 1);
    int Samples() const { return samples_; }

    // Temporary targets are reused: release each one you take.
    static Ref<RenderTarget> GetTemporary(int width, int height);
    static void ReleaseTemporary(const Ref<RenderTarget>& target);

private:
    int samples_;
};

// A part of a texture that images show. Its borders keep their size when it is stretched.
class Sprite : public Object {
public:
    Ref<Texture> texture, alpha;   // a separate texture may hold the transparency
    Rect area;                     // in pixels of the texture
    // Left, bottom, right, top, in pixels. The padding is empty, and other sprites may use it.
    Vector4 border, padding;
    Vector2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;

    explicit Sprite(Ref<Texture> texture);   // the whole texture
    Sprite(Ref<Texture> texture, const Rect& area, const Vector4& border = {});
    // Texture coordinates of left, bottom, right and top: without the padding, and within the borders.
    Vector4 OuterUv() const { return Within(padding); }
    Vector4 InnerUv() const { return Within(border); }

private:
    Vector4 Within(const Vector4& margin) const;
};
