#pragma once
#include "core/assets/asset_class.h"

enum class AssetType { Resources, EditorResources, AssetBundle, HttpResources };

// An asset loaded from one path, with its references to the bundles it came from.
class Asset final : public Object {
public:
    Asset(Ref<Object> object, AssetType type) : object_(std::move(object)), type_(type) {}
    Asset(Ref<Object> object, int bundle);
    ~Asset() override { Unload(true); }

    AssetType Type() const { return type_; }
    bool IsCloneType() const { return dynamic_cast<const Prefab*>(object_.get()); }
    Ref<Object> GetAsset() const;   // the shared object; for a template, a new copy each time
    // Releases the bundles, at once or after nobody has requested them for a while; the object stays. Returns
    // false if they were released before.
    bool Unload(bool atOnce);

private:
    const Ref<Object> object_;
    const AssetType type_;
    std::vector<int> bundles_;   // keys of the bundles
};
