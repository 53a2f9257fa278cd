#pragma once
#include "engine/render/renderer.h"

// Scripts that change how their object is drawn. Animations set their fields named Now…

// Changes only its own object, not the shared material.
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

// Scrolls its texture at a constant speed.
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

// This class and those derived from it use their own copy of the material.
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
    Vector2 offset_;
};

// Rotates the texture of a control.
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

// Draws its object among the transparent ones, at a given position in their order.
class SetTransparentRenderQueue : public Component {
public:
    HAS_FIELDS;
    int CustomRenderQueue = 0;
    void WhenStarted() override;
};

// Makes its object transparent once Opaque is turned off.
class TransparentSwitch : public Component {
public:
    HAS_FIELDS;
    bool Opaque = true;
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<MeshRenderer> render_;
};
