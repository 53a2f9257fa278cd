#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "core/assets/asset_cache_center.h"
#include "core/assets/native_image_mgr.h"
#include "core/assets/sprite_atlas.h"
#include <set>

// A configuration table or another record that is read from a file: a plain struct with fields.
template <class T>
concept ConfigRecord = HasFields<T> && !std::is_base_of_v<Object, T>;

// Gives the client its assets by their paths, "Assets/EditorResources/StaticImage/Room/newroom1.png": that
// file of the packages, or below assets/ while they aren't packed: StaticImage/Room/newroom1.png.
//
//     const Ref<Sprite> icon = ResourcesMgr::Instance().GetRes<Sprite>(hero.iconPath);
//     if (const auto table = ResourcesMgr::Instance().GetRes<HeroItems>(path)) heroes_ = table->staticData;
class ResourcesMgr : public TSingleton<ResourcesMgr> {
public:
    void Init() override;

    // None: there is no such asset, which the log says once. Give back each one with RecycleRes. Templates
    // are given as new objects, which end with that; everything else is shared.
    template <class T> Ref<T> GetRes(const std::string& path, LoadType loadType = LoadType::Normal) {
        return static_cast<T*>(GetRes(path, assetClass<T>, loadType).get());
    }
    Ref<Object> GetRes(const std::string& path, const AssetClass& wanted, LoadType loadType);
    // A record of one's own, from the JSON file of that path; it isn't given back. None: there is no such
    // file, or, with a line in the log, it can't be read.
    template <ConfigRecord T>
    std::optional<T> GetRes(const std::string& path, LoadType loadType = LoadType::Normal) {
        T record;
        return ReadRecord(path, loadType, T::fields, &record) ? std::optional(std::move(record))
                                                              : std::nullopt;
    }
    // The callback gets the object, or none. 0: it has been called already; else a number for StopLoad.
    template <class T>
    int GetResAsync(const std::string& path, const std::type_identity_t<Callback<void(Ref<T>)>>& callback,
                    LoadType loadType = LoadType::Normal) {
        return assets_.GetResAsync(path, assetClass<T>, loadType, callback);
    }
    bool Exist(const std::string& path) const;
    bool StopLoad(int loadId) { return assets_.Stop(loadId); }   // the callback is never called
    bool RecycleRes(const Ref<Object>& object) { return assets_.RecycleRes(object); }   // false: it isn't out
    // The object stays out, and the files that it came from may go from memory.
    bool Unload(const Ref<Object>& object) { return assets_.Unload(object); }
    // Loads it now, so that the first GetRes needn't.
    template <class T> bool PreCacheRes(const std::string& path) {
        return assets_.PreCacheRes(path, assetClass<T>, LoadType::Normal);
    }
    // An asset for what refers to it within a file of another one: it isn't given back, and goes when memory
    // is cleaned and nobody refers to it any more.
    template <class T> Ref<T> Share(std::string_view path) {
        return static_cast<T*>(assets_.Share(std::string(path), assetClass<T>).get());
    }
    bool IsImmediateUnloadAB = false;   // Unload doesn't wait a while before it closes files

    // Any file of the packages, "XML/DefineConfig.xml". None: it is missing or empty.
    MaybeText GetBytesFromExternal(const std::string& path) const;
    // Such a file as text, without a byte-order mark.
    MaybeText GetStreamReaderFromExternal(const std::string& path) const;

    // Atlases that are filled while the game runs: what was packed is found by GetRes<Sprite>.
    bool CreateSpriteAtlas(const std::string& name, int width, int height, float scale) {
        return atlasPacker_.CreateSpriteAtlas(name, width, height, scale);
    }
    SpriteAtlasPacker* GetSpriteAtlas(std::string_view name) { return atlasPacker_.GetSpriteAtlas(name); }
    void ApplyAllSpriteAtlas() { atlasPacker_.ApplyAllSpriteAtlas(); }
    void SaveAllSpriteAtlas() { atlasPacker_.SaveAllSpriteAtlas(); }
    void DeleteAllSpriteAtlas() { atlasPacker_.DeleteAllSpriteAtlas(); }

    // The pictures of the device's gallery.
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
    bool ReadRecord(const std::string& path, LoadType loadType, const Record& fields, void* record);

    AssetCacheCenter assets_;
    AtlasCreator atlasPacker_;
    NativeImageMgr nativeImgMgr_;
    std::set<std::string> missing_;   // of which the log has told
};
