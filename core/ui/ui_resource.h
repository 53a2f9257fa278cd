#pragma once
#include "base/callback.h"
#include "base/fields.h"
#include "engine/render/texture.h"
#include <typeinfo>

namespace GameUI {
enum class LoadType : int { Normal, LOD, Http };

// Where controls get pictures by their paths, and give them back.
// TODO(assets): the resources of the control's core take its place, with atlases and loading in between.
class UIResource {
public:
    using Loaded = Callback<void(const Ref<Object>& asset, int id)>;

    UIResource() = default;
    UIResource(const UIResource&) = delete;
    virtual ~UIResource() = default;
    static UIResource& Instance();
    static void SetInstance(UIResource* resource);   // for tests; null: files below assets/

    virtual Ref<Object> GetRes(const std::string& path, const std::type_info& type);
    // What is there already is told at once, and 0 returned.
    virtual int GetResAsync(const std::string& path, const std::type_info& type, const Loaded& loaded,
                            LoadType loadType);
    virtual void RecyleRes(const Ref<Object>& asset);
    virtual void StopAsync(int id);

    template <class T> Ref<T> Get(const std::string& path) {
        return dynamic_cast<T*>(GetRes(path, typeid(T)).get());
    }

private:
    friend Ref<Object> FindLayoutAsset(std::string_view path, const Shape& wanted);
    struct Picture {
        Ref<Texture> texture;
        Ref<Sprite> sprite;
        std::string error;   // why there is none
    };
    Picture& Read(const std::string& path);
    std::unordered_map<std::string, Picture> pictures_;
};

// Gives the links of layouts their pictures, fonts and materials; throws what is wrong with them.
Ref<Object> FindLayoutAsset(std::string_view path, const Shape& wanted);
}   // namespace GameUI
