#pragma once
#include "base/callback.h"
#include "base/fields.h"
#include "engine/render/texture.h"
#include <typeinfo>

namespace GameUI {
enum class LoadType : int { Normal, LOD, Http };

// Where controls get pictures by their paths, and give them back.
// TODO(core/assets): the resources of the control's core take its place, with atlases and loading in between.
class UIResource {
public:
    UIResource() = default;
    UIResource(const UIResource&) = delete;
    virtual ~UIResource() = default;
    static UIResource& Instance();
    static void SetInstance(UIResource* resource);   // for tests; null: files below assets/

    template <class T> Ref<T> GetRes(const std::string& path) {
        return dynamic_cast<T*>(Load(path, typeid(T)).get());
    }
    // The callback gets what was loaded, or none, and the number that this returns. What is there already is
    // told within the call, which then returns 0.
    template <class T>
    int GetResAsync(const std::string& path,
                    const std::type_identity_t<Callback<void(Ref<T>, int)>>& callback, LoadType loadType) {
        return LoadAsync(path, typeid(T), loadType, [callback](const Ref<Object>& asset, int id) {
            if (callback) callback(dynamic_cast<T*>(asset.get()), id);
        });
    }
    virtual void RecyleRes(const Ref<Object>& asset);
    virtual void StopAsync(int id);

protected:
    using Loaded = std::function<void(const Ref<Object>&, int id)>;
    virtual Ref<Object> Load(const std::string& path, const std::type_info& type);
    virtual int LoadAsync(const std::string& path, const std::type_info& type, LoadType loadType,
                          const Loaded& loaded);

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
