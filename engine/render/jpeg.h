#pragma once
#include "engine/render/texture.h"

// Encodes a picture as a JPEG file, without its transparency. Quality: 1 to 100.
std::vector<std::uint8_t> EncodeJpeg(const Image& image, int quality);
// Width and height of a PNG or JPEG file, read from its header; 0 for anything else.
std::pair<int, int> PictureSize(const std::string& file);
