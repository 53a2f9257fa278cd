#pragma once
#include "core/assets/asset_class.h"

enum class AssetType { Resources, EditorResources, AssetBundle, HttpResources };

// What was loaded from one path, with the references that it holds on the bundles it came from.
class Asset final : public Object {
public:
    Asset(Ref<Object> object, AssetType type) : object_(std::move(object)), type_(type) {}
    Asset(Ref<Object> object, int bundle);
    ~Asset() override { Unload(true); }

    AssetType Type() const { return type_; }
    bool IsCloneType() const { return dynamic_cast<const Prefab*>(object_.get()); }
    Ref<Object> GetAsset() const;   // the one that everybody shares; of a template, new objects
    // The object stays, and its bundles may go: at once, or when nobody has asked for them for a while.
    // False: they were given up already.
    bool Unload(bool atOnce);

private:
    const Ref<Object> object_;
    const AssetType type_;
    std::vector<int> bundles_;   // by their keys
};
