/*
 * Draws a text as a QR code texture and reads the text back out of an image, both through ZXing.
 * Encode scales the optional pictures first, then has the library build the code twice, once to
 * learn its size in squares and once at the final pixel size, and at last chooses a source for
 * each pixel. The engine's rows run from the bottom up and the library's from the top down, so
 * both directions flip them.
 */
#include "lobby/share/qr_helper.h"
#include "lobby/profile/photos/clip_texture_helper.h"
#define ZX_USE_UTF8   // its texts are UTF-8
#include <ZXing/BitMatrix.h>
#include <ZXing/CharacterSet.h>
#include <ZXing/MultiFormatWriter.h>
#include <ZXing/ReadBarcode.h>
#if __has_include(<ZXing/ReaderOptions.h>)   // since version 2.2
using ZXing::ReaderOptions;
#else
using ReaderOptions = ZXing::DecodeHints;
#endif

namespace {
// A picture inside the code.
struct Inlay {
    Ref<Texture> picture;   // scaled to its final size
    int x = 0, y = 0;

    // Null outside the picture, or if there is none, which lets Encode fall through to the next
    // layer.
    const std::uint8_t* At(int column, int row) const {
        const int in = column - x, up = row - y;
        if (!picture || in < 0 || up < 0 || in >= picture->Width() || up >= picture->Height()) return nullptr;
        return &picture->Pixels()[(std::size_t(up) * picture->Width() + in) * 4];
    }
};

Inlay Scaled(const Ref<Texture>& picture, int width, int height) {
    if (!picture) return {};
    return {GameUI::ClipTextureHelper::Draw(picture, width, height, {0, 0, float(width), float(height)})};
}
}   // namespace

Ref<Texture> QRHelper::Encode(const std::string& text, int width, int height,
                              const QREncoderCustomParameters& look) {
    Inlay head;
    if (look.headTexture) {
        // For a 400 by 300 code and a headRate of 0.3, side is 90. A head of 200 by 100 has a
        // ratio of 2 and becomes 90 by 45, placed at x = 155, y = 128.
        const float side = look.headRate * float(std::min(width, height)),
                    ratio = float(look.headTexture->Width()) / float(look.headTexture->Height());
        head = Scaled(look.headTexture, int(ratio > 1 ? side : side * ratio),
                      int(ratio > 1 ? side / ratio : side));
        head.x = width / 2 - head.picture->Width() / 2;
        head.y = height / 2 - head.picture->Height() / 2;
    }
    const Inlay back = Scaled(look.backTexture, width, height);

    // Clamping before the remainder sends 4 and above to 0, and negative values too. H is 3 and
    // becomes library level 7, L becomes 1.
    const int level = std::clamp(int(look.errorCorrection), 0, 4) % 4;   // all other values mean L
    ZXing::MultiFormatWriter writer(ZXing::BarcodeFormat::QRCode);
    // The library's levels are 1 to 8.
    writer.setEncoding(ZXing::CharacterSet::UTF8).setEccLevel(level * 2 + 1).setMargin(0);
    // Asked for size 0 without a margin, the library returns one pixel per square. A code of 21
    // squares with bord 1 counts 23, so at 230 pixels the margin is 10.
    const int squaresPerSide = writer.encode(text, 0, 0).width() + 2 * look.bord;
    const ZXing::BitMatrix code =
        writer
            .setMargin(look.bord * std::min(width, height) / squaresPerSide)   // pixels
            .encode(text, width, height);
    const Ref<Texture> picture = make<Texture>(width, height);
    std::uint8_t* to = picture->Pixels().data();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x, to += 4) {
            const bool dark = code.get(x, height - 1 - y);   // the code begins at the top
            // The head covers dark and light squares alike; the background picture replaces only
            // light ones, so the dark squares stay readable on it.
            const std::uint8_t* from = head.At(x, y);
            if (!from && !dark) from = back.At(x, y);
            const Color32& color = dark ? look.codeColor : look.backColor;
            std::copy_n(from ? from : &color.r, 4, to);
        }
    picture->Changed();
    return picture;
}

std::string QRHelper::Decode(const Image& image) {
    if (image.width < 1 || image.height < 1) return {};
    // Starting at the last row with a negative row stride shows the library the top row first,
    // without copying the image.
    const ZXing::ImageView view(image.At(0, image.height - 1), image.width, image.height,
                                ZXing::ImageFormat::RGBX, -image.width * 4);
    return ZXing::ReadBarcode(view,
                              ReaderOptions().setFormats(ZXing::BarcodeFormat::QRCode).setTryRotate(true))
        .text();
}
