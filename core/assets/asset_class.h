#pragma once
#include "engine/render/texture.h"
#include <optional>

class Font;
class Material;
class Moves;
class SceneObject;

// The contents of an asset's file.
class AssetFile {
public:
    // Decodes the file if it is a picture. Can run on any thread.
    AssetFile(std::string name, std::string content, bool builtIn = false);

    std::string name;   // on disk or in the packages, with its extension
    std::string content;
    bool builtIn;                    // comes with the program, not with its packages
    const Ref<Texture>& Picture();   // throws if it isn't a picture

private:
    std::optional<Image> image_;
    Ref<Texture> texture_;
};

// Says how assets of a class are made from their files. Specialize it for a new class of assets:
//
//     template <> struct AssetReader<BehaviorTree> {
//         static constexpr const char* name = "behaviour tree";
//         static Ref<BehaviorTree> Read(AssetFile& file);   // throws if the file is wrong
//     };
template <class T> struct AssetReader;

struct AssetClass {
    const char* name;
    Ref<Object> (*read)(AssetFile& file);
};

template <class T>
inline constexpr AssetClass assetClass{
    AssetReader<T>::name, [](AssetFile& file) -> Ref<Object> { return AssetReader<T>::Read(file); }};

// A file of scene objects, see engine/template.h. Each user gets a separate copy.
class Prefab final : public Object {
public:
    Prefab(std::string file, std::string text) : file_(std::move(file)), text_(std::move(text)) {}
    Ref<SceneObject> Create() const;   // at the top of the scene; null if the file is empty

private:
    const std::string file_, text_;
};

class TextAsset final : public Object {
public:
    TextAsset(std::string file, std::string text) : file(std::move(file)), text(std::move(text)) {}
    const std::string file, text;
};

// A scene that the engine loads by its name.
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

// The whole picture. Borders that don't stretch are listed in ui/sprites.txt, with a line for each picture:
// its path and left,bottom,right,top.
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

// The file contains the name of a font as listed in assets/fonts/fonts.txt.
template <> struct AssetReader<Font> {
    static constexpr const char* name = "font";
    static Ref<Font> Read(AssetFile& file);
};

template <> struct AssetReader<Moves> {
    static constexpr const char* name = "motion file";
    static Ref<Moves> Read(AssetFile& file);
};

// The first line names a shader; further lines say how it draws and set its values: numbers, vectors, colors,
// pictures.
//
//     UI/GrayScale
//     blend=Add cull=Back depthTest=true depthWrite=true queue=2000
//     _Strength=0.5 _Tint=#ff8000 _Offsets=0,0,0.1,0.1 _Mask=ui/mask.png
template <> struct AssetReader<Material> {
    static constexpr const char* name = "material";
    static Ref<Material> Read(AssetFile& file);
};
