#pragma once
#include "engine/particles/particle_system.h"
#include "engine/render/camera.h"

// Small scripts for objects of effects, models and screens. Animations change their fields named Now…, and
// the scripts apply the values to how the object is drawn.

// These two set values for their own object only, and don't change the shared material.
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

// Not used yet.
class ColorAnimationController : public Component {
public:
    HAS_FIELDS;
    Color NowColorValue;
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Color prevColorValue_;
    Weak<MeshRenderer> myRenderer_;
    std::string_view newColorID_;
};

// Not used yet. Scrolls its texture at a constant speed.
class UVAnimation : public Component {
public:
    HAS_FIELDS;
    float xspeed = 0, yspeed = 0;   // per second
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<MeshRenderer> renderer_;
    Vector4 st_{1, 1, 0, 0};   // the texture's tiling, and its offset
};

// Not used yet. This class and those derived from it use their own copy of the material.
class UVAnimationController : public Component {
public:
    HAS_FIELDS;
    float NowU_Value = 0, NowV_Value = 0;
    void WhenStarted() override;
    void EveryFrame() override;

protected:
    Weak<Material> myMaterial_;

private:
    float prevUValue_ = 0, prevVValue_ = 0;
};

// Not used yet.
class ColorPlusUVAnimation : public UVAnimationController {
public:
    HAS_FIELDS;
    Color NowColorValue;
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Color prevColorValue_;
    std::string_view newColorID_;
};

// Not used yet.
class UVAnimationAdvance : public Component {
public:
    HAS_FIELDS;
    Vector2 uvDefaultTiling{1, 1}, uvDefaultOffset, uvOffsetSpeed;
    Color matDefaultColor;
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<Material> material_;
    Vector2 offset_;
};

// Not used yet.
struct RotateAnimation : Component {
    HAS_FIELDS;
    Vector3 mySpeeds{0, 100, 0};   // degrees per second about its own axes
    void EveryFrame() override;
};

// Not used yet. Rotates the texture of a control.
class RotateUV : public Component {
public:
    HAS_FIELDS;
    float mySpeeds = 180;
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<Material> mat_;
    float angle_ = 0;
};

// Not used yet. Pauses a looping effect while the battle's camera doesn't see it.
class ParticlesStop : public Component {
public:
    HAS_FIELDS;
    float firstLife = 5;   // seconds before it can be paused
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<ParticleSystem> ps_;
};

// Not used yet. Follows its parent's position, but never rotates.
struct IgnoreRotation : Component {
    void EveryFrameLate() override;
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
