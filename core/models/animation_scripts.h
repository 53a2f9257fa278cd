#pragma once
#include "engine/render/camera.h"
#include "engine/render/renderer.h"

// Applies the transparency that an animation sets. Only its own object changes, not the shared material.
class AlphaAnimationController : public Component {
public:
    HAS_FIELDS;
    float NowAlphaValue = 0;
    void WhenStarted() override;
    void EveryFrame() override;

private:
    float prevCurveValue_ = 0;
    Weak<MeshRenderer> myRenderer_;
    std::string_view newColorID_;
    Color defaultColor_;
};

// Faces the camera.
class Billboard : public Component {
public:
    HAS_FIELDS;
    enum BILLBOARD_TYPE : std::int32_t { BILLBOARD_VERTICAL, BILLBOARD_NORM } type = BILLBOARD_VERTICAL;
    void EveryFrame() override;

private:
    Weak<Camera> mainCam_;
};

// Registers the components of models, so that templates can contain them, and names the layers of models.
void RegisterModels();
