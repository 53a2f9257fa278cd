/*
 * Reads pictures from the asset folder by their paths and keeps every result, failures included,
 * so that a path is read and decoded once per instance. Read does this work for both ways in:
 * GetRes logs what went wrong and returns null, while FindLayoutAsset throws it. Layouts call Read
 * directly, so overriding GetRes doesn't change what they get.
 */
#include "core/ui/ui_resource.h"
#include "base/fields.h"
#include "base/log.h"
#include "core/ui/ui_tools.h"
#include "engine/files.h"
#include "engine/text/font.h"

const Ref<Material>& UITools::Gray() {
    static const Ref<Material> material = make<Material>("UI/GrayScale");
    return material;
}
const Ref<Material>& UITools::Gray_AlphaSplit() {
    static const Ref<Material> material = make<Material>("UI/GrayScaleSplitAlpha");
    return material;
}

namespace GameUI {
namespace {
// Not owned: whoever sets an instance must keep it alive until it is replaced or set back to null.
UIResource* current = nullptr;

// Each line of assets/ui/sprites.txt: a sprite's path, and what doesn't stretch of it: left,bottom,right,top.
std::unordered_map<std::string, Vector4> ReadBorders() {
    std::unordered_map<std::string, Vector4> borders;
    const std::string path = AssetFolder() + "/ui/sprites.txt";
    // Without the file there are simply no borders, and nothing is logged.
    std::string file = ReadFile(path).value_or("");
    std::string_view rest = file;
    // Skipped lines are counted too, so that the number in an error is the one an editor shows.
    for (int number = 1; !rest.empty(); ++number) {
        const auto end = std::min(rest.find('\n'), rest.size());
        const std::string_view line = rest.substr(0, end);
        // The last line may lack its line break; the minimum keeps the cut inside the text.
        rest.remove_prefix(std::min(end + 1, rest.size()));
        if (line.empty() || line[0] == '#') continue;
        // "ui/panel 8,8,8,8" is cut at index 8 into the key "ui/panel" and the value "8,8,8,8".
        // Without a blank the whole line is the key and the value is empty.
        const auto blank = std::min(line.find(' '), line.size());
        if (!ParseValue(line.substr(std::min(blank + 1, line.size())),
                        borders[std::string(line.substr(0, blank))]))
            EngineError("{0}:{1}: '{2}' has no borders", path, number, line);
    }
    return borders;
}

}   // namespace

UIResource& UIResource::Instance() {
    static UIResource files;
    return current ? *current : files;
}
void UIResource::SetInstance(UIResource* resource) { current = resource; }

UIResource::Picture& UIResource::Read(const std::string& path) {
    // References to the entries stay valid when the map grows, so callers may hold one while other
    // pictures are read.
    const auto [known, isNew] = pictures_.try_emplace(path);
    Picture& picture = known->second;
    if (!isNew) return picture;
    // "ui/close" becomes "ui/close.png" below the asset folder; a path with a dot anywhere in it
    // is taken as it is.
    const std::string full = AssetFolder() + "/" + path + (path.find('.') == path.npos ? ".png" : "");
    const auto file = ReadFile(full);
    const auto image = file ? DecodeImage({reinterpret_cast<const std::uint8_t*>(file->data()), file->size()})
                            : std::nullopt;
    if (!image) {
        // The entry stays without texture and sprite, so later requests get the same error without
        // touching the disk.
        picture.error = (file ? "this picture can't be shown: " : "there is no picture ") + full;
        return picture;
    }
    picture.texture = make<Texture>(*image);
    picture.texture->name = path;
    picture.sprite = make<Sprite>(picture.texture);
    // Read once, with the first picture that loads. The keys must be spelled like the requested
    // paths: "ui/close.png" doesn't find the border of "ui/close".
    static const auto borders = ReadBorders();
    if (const auto border = borders.find(path); border != borders.end())
        picture.sprite->border = border->second;
    return picture;
}

Ref<Object> UIResource::GetRes(const std::string& path, const std::type_info& type) {
    const Picture& picture = Read(path);
    if (!picture.error.empty()) EngineLog(picture.error);
    // Any type other than Texture gets the sprite; Get then casts it and returns null if it
    // doesn't fit.
    return type == typeid(Texture) ? Ref<Object>(picture.texture) : Ref<Object>(picture.sprite);
}
int UIResource::GetResAsync(const std::string& path, const std::type_info& type, const Loaded& loaded,
                            LoadType) {
    // The callback runs before this returns, so there is nothing to stop later.
    loaded(GetRes(path, type), 0);
    return 0;
}
// Gives nothing back: the pictures stay in the map as long as this instance lives.
void UIResource::RecyleRes(const Ref<Object>&) {}
void UIResource::StopAsync(int) {}

Ref<Object> FindLayoutAsset(std::string_view path, const Shape& wanted) {
    // Shapes are compared by address, as there is one object for each type. Types not handled here
    // give null before any file is read.
    if (&wanted == &shapeOf<Ref<Font>>) return Font::Find(path);
    if (&wanted == &shapeOf<Ref<Material>>) return path == "gray" ? UITools::Gray() : nullptr;
    const bool sprite = &wanted == &shapeOf<Ref<Sprite>>;
    if (!sprite && &wanted != &shapeOf<Ref<Texture>>) return nullptr;
    const UIResource::Picture& picture = UIResource::Instance().Read(std::string(path));
    if (!picture.error.empty()) throw std::runtime_error(picture.error);
    return sprite ? Ref<Object>(picture.sprite) : Ref<Object>(picture.texture);
}
}   // namespace GameUI
