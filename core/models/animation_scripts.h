#pragma once
#include "engine/particles/particle_system.h"
#include "engine/render/camera.h"

// Small scripts on objects of effects, models and screens. An animation changes a value of theirs, Now…, and
// they pass it on to how their object is drawn.

// These two write to the one object, and leave the material that others share alone.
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
// Moves its texture by itself.
class UVAnimation : public Component {
public:
    HAS_FIELDS;
    float xspeed = 0, yspeed = 0;   // a second
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<MeshRenderer> mRenderer_;
    Vector4 st_{1, 1, 0, 0};   // how often the texture is there, and from where on
};

// This one and those that derive from it have a material of their own.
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
class UVAnimationAdvance : public Component {
public:
    HAS_FIELDS;
    Vector2 uvDefaultTiling{1, 1}, uvDefaultOffset, uvOffsetSpeed;
    Color matDefaultColor;
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<Material> material_;
    Vector2 m_offset_;
};

struct RotateAnimation : Component {
    HAS_FIELDS;
    Vector3 mySpeeds{0, 100, 0};   // degrees a second about its own axes
    void EveryFrame() override;
};
// Turns the texture of a control.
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
// Pauses a lasting effect while the battle's camera doesn't see it.
class ParticlesStop : public Component {
public:
    HAS_FIELDS;
    float firstLife = 5;   // seconds in which it is left alone
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<ParticleSystem> ps_;
};
// Stays where its parent is, and never turns.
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

// Makes what models carry known to templates, and names the layers on which they stand.
void RegisterModels();
