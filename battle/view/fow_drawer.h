#pragma once
#include "battle/world/terrain.h"
#include "core/ui/graphics/ui_base_mesh.h"
#include "engine/render/render_device.h"

// Darkens the ground that the player's team can't see: the scene's shaders use a soft top-down picture of the
// visible area. Also turns the screen gray while the player is dead. A component next to the battle's camera.
class FOWDrawer : public Component {
public:
    // Null if there is no battle.
    static FOWDrawer* Instance() { return instance_ ? instance_.get() : nullptr; }

    void InitTerrainInfo(const MapData& terrain);
    void OpenAllVisible(bool open);
    void SetGrey(bool grey);
    float GrayScale() const { return grayScale_; }
    void RenderTextures();   // called before the battle's camera draws
    void ManualUpdate();     // called late in every frame
    void Draw();
    // On good devices the scene is drawn into this texture first; null: directly to the screen.
    Ref<RenderTarget> RT() const { return targets_[targetIndex_]; }
    void DisableRenderTexture();   // permanently, because the device is too slow

    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    void CheckResolution();
    void CreateRenderTarget(int width, int height);
    void InitTargetMesh();
    // Draws the scene into `target`, and that onto the screen; null: directly onto the screen.
    void ShowScene(const Ref<RenderTarget>& target);

    static inline Weak<FOWDrawer> instance_;
    Color invisibleColor_{0, 0, 0, 1};
    Ref<RenderTarget> fogTexture_[2], targets_[2];
    int fogTextureIndex_ = 0, targetIndex_ = 0;
    Ref<Material> fogMat_;
    Weak<Renderer> renderer_;   // the renderer last used
    Ref<UIBaseMesh> targetMesh_;
    int quad_ = 0;
    bool grey_ = false, degraded_ = false;
    float grayScale_ = 0;
};
