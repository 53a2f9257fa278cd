#pragma once
#include "base/callback.h"
#include "base/fields.h"
#include "base/singleton.h"
#include "core/assets/asset_cache_center.h"
#include "core/assets/native_image_mgr.h"
#include "core/assets/sprite_atlas.h"
#include <set>

// A configuration table or another record that is read from a file: a plain struct with FIELDS.
template <class T>
concept ConfigRecord = HasFields<T> && !std::is_base_of_v<Object, T>;

// Loads the client's assets by their paths, such as "Assets/EditorResources/StaticImage/Room/newroom1.png":
// from the packages, or from assets/ while the files aren't packed: StaticImage/Room/newroom1.png.
//
//     const Ref<Sprite> icon = ResourcesMgr::Instance().GetRes<Sprite>(hero.iconPath);
//     if (const auto table = ResourcesMgr::Instance().GetRes<HeroItems>(path)) heroes_ = table->staticData;
class ResourcesMgr : public TSingleton<ResourcesMgr> {
public:
    ResourcesMgr();
    ~ResourcesMgr() override;
    void Init() override;

    // Returns null if there is no such asset, which is logged once. Give each object back with RecycleRes.
    // Templates are returned as new objects, which are then destroyed; everything else is shared.
    template <class T> Ref<T> GetRes(const std::string& path, LoadType loadType = LoadType::Normal) {
        return static_cast<T*>(GetRes(path, assetClass<T>, loadType).get());
    }

    Ref<Object> GetRes(const std::string& path, const AssetClass& type, LoadType loadType);

    // Returns a new record, read from the JSON file at that path; it needn't be given back. Returns nullopt
    // if there is no such file, or if it can't be read, which is logged.
    template <ConfigRecord T>
    std::optional<T> GetRes(const std::string& path, LoadType loadType = LoadType::Normal) {
        T record;
        return ReadRecord(path, loadType, T::fields, &record) ? std::optional(std::move(record))
                                                              : std::nullopt;
    }

    // The callback gets the object or null. Returns 0 if it was called already, otherwise a number for
    // StopLoad.
    template <class T>
    int GetResAsync(const std::string& path, const std::type_identity_t<Callback<void(Ref<T>)>>& callback,
                    LoadType loadType = LoadType::Normal) {
        return assets_.GetResAsync(path, assetClass<T>, loadType, callback);
    }

    bool Exist(const std::string& path) const;
    bool StopLoad(int loadId) { return assets_.Stop(loadId); }   // the callback is never called
    // False if it wasn't handed out.
    bool RecycleRes(const Ref<Object>& object) { return assets_.RecycleRes(object); }
    // The object stays valid, and the files it came from may be freed.
    bool Unload(const Ref<Object>& object) { return assets_.Unload(object); }

    // Loads an asset ahead, so that the first GetRes is fast.
    template <class T> bool PreCacheRes(const std::string& path) {
        return assets_.PreCacheRes(path, assetClass<T>, LoadType::Normal);
    }

    // Returns an asset for use inside another asset's file. It isn't given back, but freed at the next memory
    // cleanup when nothing refers to it anymore.
    template <class T> Ref<T> Share(std::string_view path) {
        return static_cast<T*>(assets_.Share(std::string(path), assetClass<T>).get());
    }

    bool IsImmediateUnloadAB = false;   // if set, Unload closes files without a delay

    // Reads any file of the packages, such as "XML/DefineConfig.xml". Returns nullopt if it is missing or
    // empty.
    MaybeText GetBytesFromExternal(const std::string& path) const;
    // Reads such a file as text, without a byte-order mark.
    MaybeText GetStreamReaderFromExternal(const std::string& path) const;

    // Atlases that are filled at runtime: GetRes<Sprite> finds the pictures packed into them.
    bool CreateSpriteAtlas(const std::string& name, int width, int height, float scale) {
        return atlasPacker_.CreateSpriteAtlas(name, width, height, scale);
    }

    SpriteAtlasPacker* GetSpriteAtlas(std::string_view name) { return atlasPacker_.GetSpriteAtlas(name); }
    void ApplyAllSpriteAtlas() { atlasPacker_.ApplyAllSpriteAtlas(); }
    void SaveAllSpriteAtlas() { atlasPacker_.SaveAllSpriteAtlas(); }
    void DeleteAllSpriteAtlas() { atlasPacker_.DeleteAllSpriteAtlas(); }

    // Pictures from the device's gallery.
    NativeImageMgr& NativeImages() { return nativeImgMgr_; }
    Ref<Texture> GetNativeTexture(const std::string& path) { return nativeImgMgr_.GetNativeTexture(path); }

    Ref<Texture> GetNativeThumbTexture(const std::string& path, int width, int height) {
        return nativeImgMgr_.GetNativeThumbTexture(path, width, height);
    }

    bool RecycleNativeTexture(const Ref<Texture>& texture) {
        return nativeImgMgr_.RecycleNativeTexture(texture);
    }

    AssetCacheCenter& Assets() { return assets_; }

private:
    bool ReadRecord(const std::string& path, LoadType loadType, const FieldTable& fields, void* record);

    AssetCacheCenter assets_;
    AtlasCreator atlasPacker_;
    NativeImageMgr nativeImgMgr_;
    std::set<std::string> missing_;   // already logged as missing
};
