#pragma once
#include "engine/render/renderer.h"

// The soft shadow of a hero on his stage: a camera that looks along the light notes how far things are, and
// the stage's shader is darker where something is nearer.
class DynamicSceneShadow final : public Component {
public:
    float ESMScaleFactor = 20;   // how hard its edge is
    float FarClip = 8;
    Color ShadowColor;

    void Init(int quality);   // of ExhibitionRenderQuality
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

// Stands beside a camera that sees what distorts the picture, and keeps that for the shaders that bend what
// is behind.
class DistortionCamera final : public Component {
public:
    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    Ref<RenderTarget> RT_;
};
