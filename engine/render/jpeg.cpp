/*
 * Turns a picture into JPEG bytes with TurboJPEG. The first row in memory counts as the bottom
 * one, and colour is kept at full resolution (4:4:4).
 */
#include "engine/render/jpeg.h"
#include <stdexcept>
#include <turbojpeg.h>

std::vector<std::uint8_t> EncodeJpeg(const Image& image, int quality) {
    const std::unique_ptr<void, decltype(&tjDestroy)> jpeg(tjInitCompress(), &tjDestroy);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    const bool failed = !jpeg || tjCompress2(jpeg.get(), image.rgba.data(), image.width, 0, image.height,
                                             TJPF_RGBA, &bytes, &size, TJSAMP_444, quality, TJFLAG_BOTTOMUP);
    // Takes over the library's buffer before the check, so it is freed on failure too.
    const std::unique_ptr<unsigned char, decltype(&tjFree)> owner(bytes, &tjFree);
    if (failed) throw std::runtime_error("can't encode a picture as JPEG");
    return {bytes, bytes + size};
}
