/*
 * Turns PNG and JPEG bytes into pictures, writes pictures as PNG files, and keeps the pixels of
 * textures. DecodeImage chooses a decoder by the file's first bytes; both decoders check the size
 * before they make room for pixels, and deliver RGBA rows from the bottom up. A Texture counts its
 * changes and gathers the changed rows until TakeChangedRows empties that range. Temporary render
 * targets move between their users and one shared list, so each one taken has to be released
 * before it can be reused.
 */
#include "engine/render/texture.h"
#include "engine/render/jpeg.h"
#include <csetjmp>
#include <png.h>
#include <turbojpeg.h>

namespace {
// The product is made in 64 bits, so it can't overflow. Both limits count: 8192 x 2048 is exactly
// 2^24 pixels and passes, but 8192 x 8192 fails although each side is allowed.
bool IsSizeAllowed(std::int64_t width, std::int64_t height) {
    constexpr std::int64_t maxPixels = 1 << 24;
    return width > 0 && height > 0 && width <= Texture::maxSize && height <= Texture::maxSize &&
           width * height <= maxPixels;
}

// The first libpng call reads only the header, so an excessive size is refused before memory is
// taken for it.
std::optional<Image> DecodePng(std::span<const std::uint8_t> file) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size())) return std::nullopt;
    if (!IsSizeAllowed(png.width, png.height)) {
        // Finishing the read would free libpng's state, but this path never gets there.
        png_image_free(&png);
        return std::nullopt;
    }
    png.format = PNG_FORMAT_RGBA;
    Image image{int(png.width), int(png.height), std::vector<std::uint8_t>(PNG_IMAGE_SIZE(png))};
    // A negative row length makes libpng store the last row of the file first.
    const auto row = png_int_32(png.width * 4);
    if (!png_image_finish_read(&png, nullptr, image.rgba.data(), -row, nullptr)) return std::nullopt;
    return image;
}

// How the camera was held, from 1 to 8, according to the file's metadata (Exif, tag 0x112).
int OrientationOf(std::span<const std::uint8_t> file) {
    // JPEG's own markers are big-endian. Only the Exif part may differ, so this is set once its
    // header is reached.
    bool isLittleEndian = false;
    const auto number = [&](std::size_t offset, std::size_t size) {   // 0 beyond the end
        std::uint32_t value = 0;
        for (std::size_t i = 0; i < size && offset + size <= file.size(); ++i)
            value = value << 8 | file[offset + (isLittleEndian ? size - 1 - i : i)];
        return value;
    };
    std::size_t offset = 2;
    // Skips application segments up to the first 0xffe1. A segment's length includes its own two
    // bytes but not the marker's, hence the extra 2. Beyond the end, number gives 0, which ends
    // the loop.
    while (number(offset, 2) >= 0xffe0 && number(offset, 2) <= 0xffef && number(offset, 2) != 0xffe1)
        offset += 2 + number(offset + 2, 2);
    if (number(offset, 2) != 0xffe1 || number(offset + 4, 4) != 0x45786966) return 1;   // "Exif"
    // Marker and length take 4 bytes, "Exif" and its two zero bytes 6. Offsets inside the metadata
    // count from here.
    const std::size_t tiffStart = offset + 10;
    isLittleEndian = number(tiffStart, 2) == 0x4949;
    const std::size_t tagTable = tiffStart + number(tiffStart + 4, 4);
    // Entries have 12 bytes each and follow the two-byte count; an entry's value is 8 bytes in.
    // The count is at most 65535, so damaged data can't keep the loop going for long.
    for (std::size_t i = 0, count = number(tagTable, 2); i < count; ++i)
        if (const std::size_t tag = tagTable + 2 + 12 * i; number(tag, 2) == 0x112)
            return int(number(tag + 8, 2));
    return 1;
}

// Turns a picture upright, by that number: 2 to 4 are mirrored or upside down, and from 5 on rows are
// columns.
Image TurnUpright(Image image, int orientation) {
    if (orientation < 2 || orientation > 8) return image;
    const bool swapsAxes = orientation > 4,
               fromRight = orientation == 2 || orientation == 3 || orientation > 6,
               fromBottom = orientation == 3 || orientation == 4 || orientation == 6 || orientation == 7;
    Image turned{swapsAxes ? image.height : image.width, swapsAxes ? image.width : image.height, {}};
    turned.rgba.reserve(image.rgba.size());
    for (int y = turned.height - 1; y >= 0; --y)   // counted from the top, as cameras do
        for (int x = 0; x < turned.width; ++x) {
            // With orientation 6, a 4 x 3 picture becomes 3 x 4. The first pixel written has x = 0
            // and y = 3, which gives column 3 and row 2 from the top: the old bottom right corner
            // becomes the new bottom left one.
            int column = swapsAxes ? y : x, row = swapsAxes ? x : y;
            if (fromRight) column = image.width - 1 - column;
            if (fromBottom) row = image.height - 1 - row;
            const std::uint8_t* const pixel = image.At(column, image.height - 1 - row);
            turned.rgba.insert(turned.rgba.end(), pixel, pixel + 4);
        }
    return turned;
}

std::optional<Image> DecodeJpeg(std::span<const std::uint8_t> file) {
    const std::unique_ptr<void, decltype(&tjDestroy)> jpeg(tjInitDecompress(), &tjDestroy);
    Image image;
    int sampling = 0, colors = 0;
    if (!jpeg || tjDecompressHeader3(jpeg.get(), file.data(), file.size(), &image.width, &image.height,
                                     &sampling, &colors))
        return std::nullopt;
    const int width = image.width, height = image.height;
    // Each step starts from the full size. 6000 x 4000 has 24 million pixels; 7/8 gives 5250 x
    // 3500, still too many, and 6/8 gives 4500 x 3000, which fits.
    for (int eighths = 7; eighths > 0 && !IsSizeAllowed(image.width, image.height); --eighths) {
        const tjscalingfactor smaller{eighths, 8};   // reduces a large photo while decoding it
        image.width = TJSCALED(width, smaller);
        image.height = TJSCALED(height, smaller);
    }
    if (!IsSizeAllowed(image.width, image.height)) return std::nullopt;
    image.rgba.resize(std::size_t(image.width) * image.height * 4);
    // The decoder derives the scale from the width and height it gets. The scan limit stops
    // progressive files that would take extremely long.
    const bool failed = tjDecompress2(jpeg.get(), file.data(), file.size(), image.rgba.data(), image.width, 0,
                                      image.height, TJPF_RGBA, TJFLAG_BOTTOMUP | TJFLAG_LIMITSCANS);
    // Cameras write files with small errors, which only cause warnings.
    if (failed && tjGetErrorCode(jpeg.get()) != TJERR_WARNING) return std::nullopt;
    return TurnUpright(std::move(image), OrientationOf(file));
}

std::vector<Ref<RenderTarget>>& Idle() {
    static std::vector<Ref<RenderTarget>> idle;
    return idle;
}
}   // namespace

std::optional<Image> DecodeImage(std::span<const std::uint8_t> file) {
    const bool isPng = file.size() > 8 && std::memcmp(file.data(), "\x89PNG\r\n\x1a\n", 8) == 0;
    return isPng ? DecodePng(file) : DecodeJpeg(file);
}

// Reads only the header. The size is the stored one, before DecodeImage would reduce or turn the
// picture; it is 0, 0 if the header can't be read.
std::pair<int, int> PictureSize(const std::string& file) {
    if (file.starts_with("\x89PNG\r\n\x1a\n") && file.size() >= 24) {
        const auto at = [&](std::size_t i) {
            // Larger values would turn negative as an int.
            return int(std::min(png_get_uint_32(png_const_bytep(&file[i])), 0x7fffffffu));
        };
        return {at(16), at(20)};
    }
    const std::unique_ptr<void, decltype(&tjDestroy)> jpeg(tjInitDecompress(), &tjDestroy);
    int width = 0, height = 0, sampling = 0, colors = 0;
    if (!jpeg || tjDecompressHeader3(jpeg.get(), reinterpret_cast<const unsigned char*>(file.data()),
                                     file.size(), &width, &height, &sampling, &colors))
        return {};
    return {width, height};
}

std::vector<std::uint8_t> EncodePng(const Image& image) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(image.width);
    png.height = png_uint_32(image.height);
    png.format = PNG_FORMAT_RGBA;
    // An upper bound, so one write is enough; that call then sets size to the bytes really used.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<std::uint8_t> file(size);
    if (!png_image_write_to_memory(&png, file.data(), &size, 0, image.rgba.data(), -image.width * 4, nullptr))
        throw std::runtime_error(png.message);
    file.resize(size);
    return file;
}

Texture::Texture(int width, int height, Format format) : width_(width), height_(height), format_(format) {
    if (width < 1 || height < 1 || width > maxSize || height > maxSize)
        throw std::invalid_argument("invalid texture size");
    pixels_.resize(std::size_t(width) * height * (format == Format::Rgba ? 4 : 1));
}

Texture::Texture(const Image& image) : Texture(image.width, image.height) { pixels_ = image.rgba; }

// Joins the rows with those not yet taken; toRow is exclusive. After 10 to 20 and 50 to 60, the
// range is 10 to 60. The empty range {height_, 0} gives way to whatever comes next.
void Texture::Changed(int fromRow, int toRow) {
    ++changeCount_;
    changedRows_ = {std::clamp(fromRow, 0, changedRows_.first),
                    std::clamp(toRow, changedRows_.second, height_)};
}

// Looks at the pixels only if changeCount_ has moved since the last call. The counts start as 0
// and 1, so the first call does look.
bool Texture::IsOpaque() const {
    if (std::exchange(examinedChangeCount_, changeCount_) == changeCount_) return isOpaque_;
    isOpaque_ = format_ == Format::Rgba && !pixels_.empty();
    for (std::size_t alpha = 3; isOpaque_ && alpha < pixels_.size(); alpha += 4)
        isOpaque_ = pixels_[alpha] == 255;
    return isOpaque_;
}

// Made on the first call and shared by all callers, so nobody should write to it.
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
    pixels_ = {};   // they are on the device
}

Ref<RenderTarget> RenderTarget::GetTemporary(int width, int height) {
    for (Ref<RenderTarget>& idle : Idle())
        if (idle->Width() == width && idle->Height() == height) {
            // A copy, because the swap below puts another target where idle refers to.
            const Ref<RenderTarget> target = idle;
            target->smooth = true;
            std::swap(idle, Idle().back());
            Idle().pop_back();
            return target;
        }
    return make<RenderTarget>(width, height);
}

// Keeps at most eight, dropping the first in the list. Releasing a target twice would let two
// users get the same one.
void RenderTarget::ReleaseTemporary(const Ref<RenderTarget>& target) {
    if (Idle().size() >= 8) Idle().erase(Idle().begin());
    if (target) Idle().push_back(target);
}

// Copies t instead of moving it, as the area is still read from it.
Sprite::Sprite(Ref<Texture> t) : Sprite(t, Rect{0, 0, float(t->Width()), float(t->Height())}) {}
Sprite::Sprite(Ref<Texture> t, const Rect& a, const Vector4& b) : texture(std::move(t)), area(a), border(b) {}

// The margin shrinks the area before it is divided by the texture's size: from x = 10 to 110 in a
// texture 200 wide, margins of 5 give 0.075 and 0.525.
Vector4 Sprite::Within(const Vector4& margin) const {
    const float w = float(texture->Width()), h = float(texture->Height());
    return {(area.x + margin.x) / w, (area.y + margin.y) / h, (area.Right() - margin.z) / w,
            (area.Top() - margin.w) / h};
}
