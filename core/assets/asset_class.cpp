/*
 * Turns the contents of asset files into objects. An AssetFile decodes its bytes on construction,
 * and the AssetReader of the wanted class then builds the object from it, or throws if it finds
 * the contents wrong. The readers for sprites and materials also fetch further textures through
 * ResourcesMgr, so reading one asset can load others.
 */
#include "core/assets/asset_class.h"
#include "base/fields.h"
#include "base/game_logging.h"
#include "base/singleton.h"
#include "core/assets/common_assets.h"
#include "core/assets/resources_mgr.h"
#include "engine/animation/moves.h"
#include "engine/render/material.h"
#include "engine/scene_object.h"
#include "engine/template.h"
#include "engine/text/font.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include <sstream>

namespace {
std::span<const std::uint8_t> Bytes(const std::string& text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

// Borders by the picture's path without extension.
struct SpriteBorders {
    std::map<std::string, Vector4, std::less<>> borders;

    // "ui/box.png 4,5,4,5" is stored as "ui/box" with those four borders. A picture listed twice
    // keeps its first line, and a missing file leaves the table empty. `number` also counts blank
    // lines and comments, so that messages match the file.
    SpriteBorders() {
        std::istringstream lines(IFS_LoadFileContent("ui/sprites.txt").value_or(""));
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number) {
            if (line.empty() || line[0] == '#') continue;
            const auto blank = std::min(line.find(' '), line.size());
            Vector4 border;
            if (ParseValue(std::string_view(line).substr(std::min(blank + 1, line.size())), border))
                borders.emplace(FileManager::NoExtension(line.substr(0, blank)), border);
            else
                GameLogging::Error("ui/sprites.txt:{0}: '{1}' has no valid borders", number, line);
        }
    }

    // Matches the end of the file's name, which may be in any folder.
    Vector4 Of(std::string_view file) const {
        file = FileManager::NoExtension(file);
        // Drops one folder per round, so the longest ending wins: "assets/ui/box" is looked up as
        // "ui/box", then as "box".
        for (auto slash = file.find('/'); slash != file.npos; slash = file.find('/')) {
            file.remove_prefix(slash + 1);
            if (const auto found = borders.find(file); found != borders.end()) return found->second;
        }
        return {};
    }
};

template <class T> bool Read(std::string_view text, T& value) { return ParseField(shapeOf<T>, text, &value); }

bool ReadSetting(Material& material, std::string_view key, std::string_view text) {
    constexpr std::string_view blends[] = {"None", "Alpha", "Add"}, culls[] = {"None", "Back", "Front"};
    // The position in `names` becomes the enum's value, such as 2 for "Add", so both lists must
    // keep the order of their enums.
    const auto choose = [&](std::span<const std::string_view> names, auto& value) {
        const auto name = std::find(names.begin(), names.end(), text);
        if (name == names.end()) return false;
        value = std::remove_reference_t<decltype(value)>(name - names.begin());
        return true;
    };
    if (key == "blend") return choose(blends, material.blend);
    if (key == "cull") return choose(culls, material.cull);
    if (key == "depthTest") return Read(text, material.depthTest);
    if (key == "depthWrite") return Read(text, material.depthWrite);
    if (key == "queue") return Read(text, material.queue);
    // Other keys are shader values, and their text decides the type. Without a '#', "1,0,0,1" is
    // tried as a vector and not as a color. A texture path comes last, since trying it can mean
    // loading a file.
    float number = 0;
    Vector4 vector;
    Color color;
    if (Read(text, number))
        material.Set(key, number);
    else if (text.starts_with('#') && Read(text, color))
        material.Set(key, color);
    else if (Read(text, vector))
        material.Set(key, vector);
    else if (const Ref<Texture> picture = ResourcesMgr::Instance().Share<Texture>(text))
        material.Set(key, picture);
    else
        return false;
    return true;
}
}   // namespace

// Members are initialized in the order of their declaration, so `content` already holds the text
// when it is decoded.
AssetFile::AssetFile(std::string n, std::string c, bool b)
    : name(std::move(n)), content(std::move(c)), builtIn(b), image_(DecodeImage(Bytes(content))) {}

// The constructor has decoded the picture; the first call here makes the texture and gives up the
// image, and later calls return the same texture.
const Ref<Texture>& AssetFile::Picture() {
    if (image_) {
        texture_ = make<Texture>(*std::exchange(image_, std::nullopt));
        texture_->name = FileManager::GetNameNoExtension(name);
    }
    if (!texture_) throw std::runtime_error("not a supported picture");
    return texture_;
}

Ref<SceneObject> Prefab::Create() const { return LoadTemplate(text_, file_, nullptr); }

// `name` is made from the member `path`, which is declared before it; `p` has been moved from by
// then.
SceneAsset::SceneAsset(SceneType t, std::string p, std::string sceneText)
    : type(t), path(std::move(p)), name(FileManager::GetNameNoExtension(path)), text(std::move(sceneText)) {}

Ref<Sprite> AssetReader<Sprite>::Read(AssetFile& file) {
    auto sprite = make<Sprite>(file.Picture());
    sprite->border = Singleton<SpriteBorders>::Instance().Of(file.name);
    auto& atlases = AlphaAtlasTextureMgr::Instance();
    if (!atlases.Loaded()) atlases.Load();   // stays loaded
    // The atlases are asked by the bare file name that Picture() gave the texture. An empty path
    // leaves the sprite without a separate alpha texture.
    if (const std::string path = atlases.AlphaPath(sprite->texture->name); !path.empty())
        sprite->alpha = ResourcesMgr::Instance().Share<Texture>(path);
    return sprite;
}

Ref<SceneAsset> AssetReader<SceneAsset>::Read(AssetFile& file) {
    if (!file.name.ends_with(".scene")) throw std::runtime_error("not a scene file");
    return make<SceneAsset>(file.builtIn ? SceneAsset::SceneType::Resources
                                         : SceneAsset::SceneType::AssetBundle,
                            file.name, file.content);
}

Ref<Font> AssetReader<Font>::Read(AssetFile& file) {
    std::string name;
    std::istringstream(file.content) >> name;
    return Font::Find(name);
}

Ref<Moves> AssetReader<Moves>::Read(AssetFile& file) { return make<Moves>(file.content, file.name); }

Ref<Material> AssetReader<Material>::Read(AssetFile& file) {
    std::istringstream words(file.content);
    std::string word;
    words >> word;
    // A '=' in the first word means that the file starts with a setting and names no shader.
    if (word.empty() || word.find('=') != word.npos)
        throw std::runtime_error("must start with a shader name");
    auto material = make<Material>(word);
    while (words >> word) {
        // For "blend=Add", `equals` is 5 and `text` is "Add". A word without '=' becomes a key
        // with an empty text. A setting that is refused is logged, and the others still apply.
        const auto equals = std::min(word.find('='), word.size());
        const std::string_view text = std::string_view(word).substr(std::min(equals + 1, word.size()));
        if (!ReadSetting(*material, word.substr(0, equals), text))
            GameLogging::Error("{0}: '{1}' isn't a material setting", file.name, word);
    }
    return material;
}
