// Draws the pictures of battle maps from the maps themselves: the one that lies on the ground, and the small
// one that the lobby and the minimap show.
#include "battle/world/battle_ground.h"
#include "engine/files.h"
#include <cstdio>
#include <filesystem>
#include <turbojpeg.h>

namespace {
// What lies so far around the map, with so many pixels a metre; with light, as it is seen from above.
Image Draw(const WalkMap& map, float around, float scale, bool light) {
    const GroundLook look(map);
    const Point size = map.Size();
    Image image{int((Metres(size.x) + 2 * around) * scale), int((Metres(size.y) + 2 * around) * scale), {}};
    image.rgba.reserve(std::size_t(image.width) * std::size_t(image.height) * 4);
    const Vector3 sun = Vector3(-0.45f, 0.75f, 0.5f).Normalized();
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            const float east = (float(x) + 0.5f) / scale - around, north = (float(y) + 0.5f) / scale - around;
            const Color color = look.ColorAt(east, north);
            const float shine =
                light ? 0.45f + 0.75f * std::max(Dot(look.NormalAt(east, north), sun), 0.f) : 1;
            const Color32 pixel(Color{color.r * shine, color.g * shine, color.b * shine, 1});
            image.rgba.insert(image.rgba.end(), {pixel.r, pixel.g, pixel.b, pixel.a});
        }
    return image;
}
std::string Jpeg(const Image& image) {
    constexpr int quality = 85;
    const tjhandle coder = tjInitCompress();
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    tjCompress2(coder, image.rgba.data(), image.width, 0, image.height, TJPF_RGBA, &bytes, &size, TJSAMP_420,
                quality, TJFLAG_BOTTOMUP);
    std::string file(reinterpret_cast<char*>(bytes), size);
    tjFree(bytes);
    tjDestroy(coder);
    return file;
}
void Write(const std::string& path, std::string_view content) {
    if (!WriteFile(path, content)) throw std::runtime_error("can't write " + path);
    std::printf("%s\n", path.c_str());
}
}   // namespace

int main() {
    for (const auto& file : std::filesystem::directory_iterator(AssetFolder() + "/LocalConfigs/Maps")) try {
            const std::string name = file.path().stem();
            const WalkMap map(*ReadFile(file.path()));
            constexpr float longest = 512, fine = 16;   // pixels, and pixels a metre
            Write(AssetFolder() + "/scenes/" + name + "_ground.jpg",
                  Jpeg(Draw(map, GroundLook::around, fine, false)));
            const float scale = longest / Metres(std::max(map.Size().x, map.Size().y));
            const std::vector<std::uint8_t> png = EncodePng(Draw(map, 0, scale, true));
            Write(AssetFolder() + "/ui/maps/" + name + ".png",
                  {reinterpret_cast<const char*>(png.data()), png.size()});
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s\n", file.path().c_str(), error.what());
            return 1;
        }
    return 0;
}
