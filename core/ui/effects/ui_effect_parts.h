#pragma once
#include "engine/render/renderer.h"

// Small components for effects and models that are shown among controls.
namespace GameUI {
// Not used yet. Draws particles only where a mask of the screen has written its stencil number.
class UIParticleMask : public Component {
public:
    HAS_FIELDS;
    int stencilID = 0;   // one of UIMaskStencilDefine
    void WhenStarted() override;
};

// Not used yet. Passes the object's position, as seen by the camera, and its scale to its material.
class UIParticleScale : public Component {
public:
    void WhenStarted() override { renderer_ = Owner().Get<MeshRenderer>(); }
    void EveryFrameLate() override;

private:
    Weak<MeshRenderer> renderer_;
};

// How much a stretched rectangle has grown compared with its design. Effects on it grow by the same factor.
class UIRectStretchScale : public Component {
public:
    HAS_FIELDS;
    float scale() const { return scale_; }
    void SetDefaultSize();   // uses the current size as the design's
    void CalcScaleSize();
    void WhenEnabled() override { CalcScaleSize(); }

private:
    float scale_ = 1;
    Vector2 defaultSize_;
};
}   // namespace GameUI
