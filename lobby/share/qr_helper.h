#pragma once
#include "engine/render/mesh.h"
#include "engine/render/texture.h"
#include <string>

enum class EQR_ERROR_CORRECTION : int { L, M, Q, H };   // how much of a code can be covered

struct QREncoderCustomParameters {
    Color32 backColor{255, 255, 255}, codeColor{0, 0, 0};
    Ref<Texture> backTexture;   // behind the code
    Ref<Texture> headTexture;   // in the center of the code
    float headRate = 0.3f;      // its longer side, as a fraction of the code's
    int bord = 1;               // border around the code, in squares
    EQR_ERROR_CORRECTION errorCorrection = EQR_ERROR_CORRECTION::H;
};

// Creates and reads QR codes.
struct QRHelper {
    static Ref<Texture> Encode(const std::string& text, int width, int height,
                               const QREncoderCustomParameters& look = {});
    static std::string Decode(const Image& image);   // empty if there is none; can be called from any thread
};
