#pragma once
#include "engine/render/texture.h"
#include <optional>

class Font;
class Material;
class Moves;
class SceneObject;

// A file of the client's assets, as it was read.
class AssetFile {
public:
    // Decodes it, if it is a picture. Any thread may do this.
    AssetFile(std::string name, std::string content, bool builtIn = false);

    std::string name;   // on disk or in the packages, with its extension
    std::string content;
    bool builtIn;                    // an asset of the program itself, not of its packages
    const Ref<Texture>& Picture();   // throws when it is none

private:
    std::optional<Image> image_;
    Ref<Texture> texture_;
};

// How assets of one class are made from their files. Whoever has a new class of assets specialises it:
//
//     template <> struct AssetReader<BehaviorTree> {
//         static constexpr const char* name = "behaviour tree";
//         static Ref<BehaviorTree> Read(AssetFile& file);   // throws what is wrong with the file
//     };
template <class T> struct AssetReader;

struct AssetClass {
    const char* name;
    Ref<Object> (*read)(AssetFile& file);
};
template <class T>
inline constexpr AssetClass assetClass{
    AssetReader<T>::name, [](AssetFile& file) -> Ref<Object> { return AssetReader<T>::Read(file); }};

// A file of scene objects, see engine/template.h. Everybody gets objects of his own.
class Prefab final : public Object {
public:
    Prefab(std::string file, std::string text) : file_(std::move(file)), text_(std::move(text)) {}
    Ref<SceneObject> Create() const;   // at the top of the scene; none when there is nothing in the file

private:
    const std::string file_, text_;
};

class TextAsset final : public Object {
public:
    TextAsset(std::string file, std::string text) : file(std::move(file)), text(std::move(text)) {}
    const std::string file, text;
};

// A scene to be loaded by the engine, which knows it by its name.
class SceneAsset final : public Object {
public:
    enum class SceneType { Resources, AssetBundle };
    SceneAsset(SceneType type, std::string path, std::string text = {});
    const SceneType type;
    const std::string path, name, text;
};

template <> struct AssetReader<Texture> {
    static constexpr const char* name = "texture";
    static Ref<Texture> Read(AssetFile& file) { return file.Picture(); }
};
// The whole picture. What doesn't stretch of it stands in ui/sprites.txt, a line for each: its path, and the
// borders left,bottom,right,top.
template <> struct AssetReader<Sprite> {
    static constexpr const char* name = "sprite";
    static Ref<Sprite> Read(AssetFile& file);
};
template <> struct AssetReader<SceneObject> {
    static constexpr const char* name = "template";
    static Ref<Prefab> Read(AssetFile& file) { return make<Prefab>(file.name, file.content); }
};
template <> struct AssetReader<TextAsset> {
    static constexpr const char* name = "text";
    static Ref<TextAsset> Read(AssetFile& file) { return make<TextAsset>(file.name, file.content); }
};
template <> struct AssetReader<SceneAsset> {
    static constexpr const char* name = "scene";
    static Ref<SceneAsset> Read(AssetFile& file);
};
// The name of a font, as assets/fonts/fonts.txt has it.
template <> struct AssetReader<Font> {
    static constexpr const char* name = "font";
    static Ref<Font> Read(AssetFile& file);
};
template <> struct AssetReader<Moves> {
    static constexpr const char* name = "file of movements";
    static Ref<Moves> Read(AssetFile& file);
};
// A shader, and in further lines how it draws and the values it gets: numbers, vectors, colours, pictures.
//
//     UI/GrayScale
//     blend=Add cull=Back depthTest=true depthWrite=true queue=2000
//     _Strength=0.5 _Tint=#ff8000 _Offsets=0,0,0.1,0.1 _Mask=ui/mask.png
template <> struct AssetReader<Material> {
    static constexpr const char* name = "material";
    static Ref<Material> Read(AssetFile& file);
};
