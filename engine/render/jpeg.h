#pragma once
#include "engine/render/texture.h"

// A JPEG file of a picture, without its transparency. Quality: 1 to 100.
std::vector<std::uint8_t> EncodeJpeg(const Image& image, int quality);
// Width and height of a PNG or JPEG file, as its beginning tells; 0 of anything else.
std::pair<int, int> PictureSize(const std::string& file);
