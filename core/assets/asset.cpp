/*
 * Hands out a loaded object and gives its bundle references back once.
 */
#include "core/assets/asset.h"
#include "core/assets/asset_bundle_manifest.h"
#include "engine/scene_object.h"

// Keeps only the keys that were really counted.
Asset::Asset(Ref<Object> object, int bundle)
    : object_(std::move(object)),
      type_(AssetType::AssetBundle),
      bundles_(AssetBundleManifest::Instance().AddReferences(bundle)) {}

Ref<Object> Asset::GetAsset() const {
    if (const auto* prefab = dynamic_cast<const Prefab*>(object_.get())) return prefab->Create();
    return object_;
}

bool Asset::Unload(bool atOnce) {
    // Emptied first, so that a second call, such as the destructor's, releases nothing again.
    const std::vector<int> bundles = std::exchange(bundles_, {});
    if (bundles.empty()) return false;
    if (atOnce)
        for (const int key : bundles) AssetBundleManifest::Instance().SetABReferenceCount(key, -1);
    else
        AssetBundleManifest::Instance().UnloadAssetBundleDelay(bundles);
    return true;
}
