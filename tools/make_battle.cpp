// Draws the ground of battles from their maps. tools/pictures.py makes the lobby's small pictures and the
// minimap.
#include "base/files.h"
#include "battle/world/ground_look.h"
#include "engine/render/mesh.h"
#include "engine/render/texture.h"
#include <cstdio>
#include <filesystem>
#include <turbojpeg.h>

namespace {
// Row 0 is the edge with the lowest y, so the picture is stored from the bottom up, which Jpeg
// takes into account.
Image Draw(const WalkMap& map) {
    constexpr float scale = 16, around = GroundLook::margin;   // scale: pixels per meter
    const GroundLook look(map);
    const Point size = map.Size();
    // At 16 pixels per meter, 100 meters of map take 1600 pixels, and the margin is added on both
    // sides.
    Image image{int((Metres(size.x) + 2 * around) * scale), int((Metres(size.y) + 2 * around) * scale), {}};
    image.rgba.reserve(std::size_t(image.width) * std::size_t(image.height) * 4);
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            // Takes the color at the middle of the pixel: the first one lies half a pixel, 1/32
            // meter, inside the outer edge of the margin.
            const Color32 pixel(
                look.ColorAt((float(x) + 0.5f) / scale - around, (float(y) + 0.5f) / scale - around));
            image.rgba.insert(image.rgba.end(), {pixel.r, pixel.g, pixel.b, pixel.a});
        }
    return image;
}

std::string Jpeg(const Image& image) {
    constexpr int quality = 85;
    const tjhandle coder = tjInitCompress();
    // With a null pointer the library allocates the memory itself, so it has to be released with
    // tjFree, after the copy into the string.
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    // The 0 after the width means that rows follow each other without gaps.
    tjCompress2(coder, image.rgba.data(), image.width, 0, image.height, TJPF_RGBA, &bytes, &size, TJSAMP_420,
                quality, TJFLAG_BOTTOMUP);
    std::string file(reinterpret_cast<char*>(bytes), size);
    tjFree(bytes);
    tjDestroy(coder);
    return file;
}

// Throws on failure, so that main stops with the map's name.
void Write(const std::string& path, std::string_view content) {
    if (!WriteFile(path, content)) throw std::runtime_error("can't write " + path);
    std::printf("%s\n", path.c_str());
}
}   // namespace

int main() {
    for (const auto& file : std::filesystem::directory_iterator(AssetFolder() + "/LocalConfigs/Maps")) {
        // The first map that fails ends the run with code 1; pictures written before it stay.
        try {
            const std::string name = file.path().stem();
            const WalkMap map(*ReadFile(file.path()));
            Write(AssetFolder() + "/scenes/" + name + "_ground.jpg", Jpeg(Draw(map)));
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s\n", file.path().c_str(), error.what());
            return 1;
        }
    }
    return 0;
}
