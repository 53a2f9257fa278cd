#pragma once
#include "engine/render/renderer.h"

// The soft shadow of a hero on the stage: a camera that looks along the light records distances, and the
// stage's shader is darker where something is closer to the light.
class DynamicSceneShadow final : public Component {
public:
    float ESMScaleFactor = 20;   // sharpness of the edge
    float FarClip = 8;
    Color ShadowColor;

    void Init(int quality);   // an ExhibitionRenderQuality
    int Quality() const { return quality_; }
    void SetQuality(int quality);
    bool EnableShadow() const { return enabled_; }
    void SetEnableShadow(bool enable);

    void EveryFrameLate() override;
    void WhenDestroyed() override;

private:
    void OnSetQuality();
    void CreateRenderTexture();
    void OnDrawn();

    Ref<Camera> renderCam_;
    Ref<RenderTarget> depthRT_, tempRT_;
    Ref<Material> blurMat_;
    bool enabled_ = true, soft_ = true;
    int quality_ = 0, size_ = 1024;
};
