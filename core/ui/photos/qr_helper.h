#pragma once
#include "engine/render/texture.h"
#include <string>

enum class EQR_ERROR_CORRECTION : int { L, M, Q, H };   // how much of a code may be hidden

struct QREncoderCustomParameters {
    Color32 backColor{255, 255, 255}, codeColor{0, 0, 0};
    Ref<Texture> backTexture;   // behind the code
    Ref<Texture> headTexture;   // in its middle
    float headRate = 0.3f;      // its longer side, as a part of the code's
    int bord = 1;               // around the code, in its own squares
    EQR_ERROR_CORRECTION errorCorrection = EQR_ERROR_CORRECTION::H;
};

// Pictures that other phones read: QR codes.
struct QRHelper {
    static Ref<Texture> Encode(const std::string& text, int width, int height,
                               const QREncoderCustomParameters& look = {});
    static std::string Decode(const Image& image);   // empty: there is none. Any thread may ask
};
