#pragma once
#include "engine/render/renderer.h"

// Small helpers of effects and models that are shown among controls.
namespace GameUI {
// Particles are only drawn where a mask of the screen has left its number.
class UIParticleMask : public Component {
public:
    HAS_FIELDS;
    int stencilID = 0;   // one of UIMaskStencilDefine
    void WhenStarted() override;
};

// Tells the material of what it stands on where that is, as the camera sees it, and how large.
class UIParticleScale : public Component {
public:
    void WhenStarted() override { renderer_ = Owner().Get<MeshRenderer>(); }
    void EveryFrameLate() override;

private:
    Weak<MeshRenderer> renderer_;
};

// How much a stretched rectangle has grown since it was designed. Effects on it grow as much.
class UIRectStretchScale : public Component {
public:
    HAS_FIELDS;
    float scale() const { return scale_; }
    void SetDefaultSize();   // as large as it is now
    void CalcScaleSize();
    void WhenEnabled() override { CalcScaleSize(); }

private:
    float scale_ = 1;
    Vector2 defaultSize_;
};
}   // namespace GameUI
