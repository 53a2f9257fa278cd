#include "core/assets/common_assets.h"
#include "base/game_logging.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/assets/resources_mgr.h"

void CommonAssetsMgr::OnLoad() {
    for (const std::string& path : lsCommonPath) AssetBundleManifest::Instance().LoadCommonBundle(path);
}

void CommonAssetsMgr::OnUnload() {
    for (const std::string& path : lsCommonPath) AssetBundleManifest::Instance().UnLoadCommonBundle(path);
}

FIELDS(AlphaAtlasObject, FIELD(atlasName), FIELD(atlasAlphaPath))

void AlphaAtlasTextureMgr::OnLoad() {
    if (auto manifest = ResourcesMgr::Instance().GetRes<AlphaAtlasObject>(TEXTURE_ALPHA_ATLAS_CONFIGS_PATH))
        atlasNames_.insert(manifest->atlasName.begin(), manifest->atlasName.end());
}

std::string AlphaAtlasTextureMgr::AlphaPath(const std::string& name) const {
    return atlasNames_.contains(name) ? Format("{0}/{1}_alpha.png", TEXTURE_ALPHA_ATLAS_PATH, name) : "";
}

Ref<Texture> AlphaAtlasTextureMgr::GetAlphaTexture(const std::string& name) {
    const std::string path = AlphaPath(name);
    if (path.empty()) return nullptr;
    const auto texture = ResourcesMgr::Instance().GetRes<Texture>(path);
    if (!texture) GameLogging::Error("The alpha texture is missing: {0}", path);
    return texture;
}

Ref<Texture> AlphaAtlasTextureMgr::GetAlphaTexture(const Ref<Sprite>& sprite) {
    return sprite && sprite->texture ? GetAlphaTexture(sprite->texture->name) : nullptr;
}

void AlphaAtlasTextureMgr::RecycleAlphaTexture(const Ref<Texture>& texture) {
    ResourcesMgr::Instance().RecycleRes(texture);
}
