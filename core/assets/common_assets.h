#pragma once
#include "base/clear.h"
#include "base/fields.h"
#include "base/singleton.h"
#include "engine/render/texture.h"
#include <set>

// Bundles that stay open for the whole run because many others need them.
class CommonAssetsMgr : public TDataSingleton<CommonAssetsMgr>, public IReLoad {
public:
    bool NeedLoad() const override { return true; }
    std::vector<std::string> lsCommonPath;

protected:
    void OnLoad() override;
    void OnUnload() override;
};

// Lists the atlases whose transparency is in a separate texture.
struct AlphaAtlasObject {
    std::vector<std::string> atlasName, atlasAlphaPath;
    HAS_FIELDS;
};

class AlphaAtlasTextureMgr : public TDataSingleton<AlphaAtlasTextureMgr>, public IReLoad {
public:
    bool NeedLoad() const override { return true; }
    static constexpr const char* TEXTURE_ALPHA_ATLAS_CONFIGS_PATH =
        "Assets/EditorResources/configs/AlphaAtlas/Manifest.asset";
    static constexpr const char* TEXTURE_ALPHA_ATLAS_PATH = "Assets/EditorResources/Image/AlphaAtlas";

    // Returns the separate transparency texture of an atlas, or of the atlas that a sprite is on; null if it
    // has none. Give it back with RecycleAlphaTexture().
    Ref<Texture> GetAlphaTexture(const std::string& name);
    Ref<Texture> GetAlphaTexture(const Ref<Sprite>& sprite);
    std::string AlphaPath(const std::string& name) const;   // empty if it has no separate texture
    void RecycleAlphaTexture(const Ref<Texture>& texture);

protected:
    void OnLoad() override;
    void OnUnload() override { atlasNames_.clear(); }

private:
    std::set<std::string> atlasNames_;
};
