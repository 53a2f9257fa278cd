#include "engine/render/texture.h"
#include <csetjmp>
#include <png.h>
#include <turbojpeg.h>

namespace {
bool Bearable(std::int64_t width, std::int64_t height) {
    constexpr std::int64_t most = 1 << 24;
    return width > 0 && height > 0 && width <= Texture::largest && height <= Texture::largest &&
           width * height <= most;
}

std::optional<Image> DecodePng(std::span<const std::uint8_t> file) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size())) return std::nullopt;
    if (!Bearable(png.width, png.height)) {
        png_image_free(&png);
        return std::nullopt;
    }
    png.format = PNG_FORMAT_RGBA;
    Image image{int(png.width), int(png.height), std::vector<std::uint8_t>(PNG_IMAGE_SIZE(png))};
    const auto row = png_int_32(png.width * 4);
    if (!png_image_finish_read(&png, nullptr, image.rgba.data(), -row, nullptr)) return std::nullopt;
    return image;
}
std::optional<Image> DecodeJpeg(std::span<const std::uint8_t> file) {
    const std::unique_ptr<void, decltype(&tjDestroy)> jpeg(tjInitDecompress(), &tjDestroy);
    Image image;
    int sampling = 0, colors = 0;
    if (!jpeg || tjDecompressHeader3(jpeg.get(), file.data(), file.size(), &image.width, &image.height,
                                     &sampling, &colors))
        return std::nullopt;
    if (!Bearable(image.width, image.height)) return std::nullopt;
    image.rgba.resize(std::size_t(image.width) * image.height * 4);
    const bool failed = tjDecompress2(jpeg.get(), file.data(), file.size(), image.rgba.data(), image.width, 0,
                                      image.height, TJPF_RGBA, TJFLAG_BOTTOMUP | TJFLAG_LIMITSCANS);
    // Cameras write files with small faults, which are warnings.
    if (failed && tjGetErrorCode(jpeg.get()) != TJERR_WARNING) return std::nullopt;
    return image;
}
std::vector<Ref<RenderTarget>>& Idle() {
    static std::vector<Ref<RenderTarget>> idle;
    return idle;
}
}   // namespace

std::optional<Image> DecodeImage(std::span<const std::uint8_t> file) {
    const bool png = file.size() > 8 && std::memcmp(file.data(), "\x89PNG\r\n\x1a\n", 8) == 0;
    return png ? DecodePng(file) : DecodeJpeg(file);
}
std::vector<std::uint8_t> EncodePng(const Image& image) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(image.width);
    png.height = png_uint_32(image.height);
    png.format = PNG_FORMAT_RGBA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<std::uint8_t> file(size);
    if (!png_image_write_to_memory(&png, file.data(), &size, 0, image.rgba.data(), -image.width * 4, nullptr))
        throw std::runtime_error(png.message);
    file.resize(size);
    return file;
}

Texture::Texture(int width, int height, Format format) : width_(width), height_(height), format_(format) {
    if (width < 1 || height < 1 || width > largest || height > largest)
        throw std::invalid_argument("a texture's size");
    pixels_.resize(std::size_t(width) * height * (format == Format::Rgba ? 4 : 1));
}
Texture::Texture(const Image& image) : Texture(image.width, image.height) { pixels_ = image.rgba; }

void Texture::Changed(int fromRow, int toRow) {
    ++changes_;
    changedRows_ = {std::clamp(fromRow, 0, changedRows_.first),
                    std::clamp(toRow, changedRows_.second, height_)};
}

const Ref<Texture>& Texture::White() {
    static const Ref<Texture> white = [] {
        auto texture = make<Texture>(4, 4);
        std::fill(texture->pixels_.begin(), texture->pixels_.end(), 255);
        texture->name = "White";
        return texture;
    }();
    return white;
}

RenderTarget::RenderTarget(int width, int height, int samples) : Texture(width, height), samples_(samples) {
    pixels_ = {};   // they lie in the device
}
Ref<RenderTarget> RenderTarget::GetTemporary(int width, int height) {
    for (Ref<RenderTarget>& idle : Idle())
        if (idle->Width() == width && idle->Height() == height) {
            const Ref<RenderTarget> target = idle;
            target->smooth = true;
            std::swap(idle, Idle().back());
            Idle().pop_back();
            return target;
        }
    return make<RenderTarget>(width, height);
}
void RenderTarget::ReleaseTemporary(const Ref<RenderTarget>& target) {
    if (Idle().size() >= 8) Idle().erase(Idle().begin());
    if (target) Idle().push_back(target);
}

Sprite::Sprite(Ref<Texture> t) : Sprite(t, Rect{0, 0, float(t->Width()), float(t->Height())}) {}
Sprite::Sprite(Ref<Texture> t, const Rect& a, const Vector4& b) : texture(std::move(t)), area(a), border(b) {}

Vector4 Sprite::Within(const Vector4& margin) const {
    const float w = float(texture->Width()), h = float(texture->Height());
    return {(area.x + margin.x) / w, (area.y + margin.y) / h, (area.Right() - margin.z) / w,
            (area.Top() - margin.w) / h};
}
