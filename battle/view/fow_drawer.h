#pragma once
#include "battle/world/terrain.h"
#include "core/ui/graphics/ui_base_mesh.h"
#include "engine/render/render_device.h"

// Shows what the player's side doesn't see: a soft picture of the map from above, which the shaders of the
// battle's scene darken the ground by. And all turns grey while the player is dead. Beside the battle's
// camera.
class FOWDrawer : public Component {
public:
    // Null: no battle is there.
    static FOWDrawer* Instance() { return instance_ ? instance_.get() : nullptr; }

    void InitTerrainInfo(const MapData& terrain);
    void OpenAllVisible(bool open);
    void SetGrey(bool grey);
    float GrayScale() const { return GrayScale_; }
    void RenderTextures();   // before the battle's camera draws
    void ManualUpdate();     // late in each frame
    void Draw();
    // On good devices the scene is drawn into this, and from there onto the screen; none: straight there.
    Ref<RenderTarget> RT() const { return MRT_[RTIndex_]; }
    void DisableRenderTexture();   // for good: the device is too slow

    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    void CheckResolution();
    void CreateRenderTarget(int width, int height);
    void InitTargetMesh();
    void ShowScene(const Ref<RenderTarget>& target);   // the camera draws into it

    static inline Weak<FOWDrawer> instance_;
    Color InvisibleColor_{0, 0, 0, 1};
    Ref<RenderTarget> fogTexture_[2], MRT_[2];
    int fogTextureIndex_ = 0, RTIndex_ = 0;
    Ref<Material> fogMat_;
    Weak<Renderer> renderer_;   // that it drew with last
    Ref<UIBaseMesh> RenderTargetMesh_;
    int quad_ = 0;
    bool bGrey_ = false, degraded_ = false;
    float GrayScale_ = 0;
};
