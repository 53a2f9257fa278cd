#pragma once
#include "core/ui/ui_component.h"
#include "engine/render/renderer.h"

namespace GameUI {
// Loads the texture of its raw image when that is first shown, so that the layout doesn't have to hold a
// large texture.
//
//     UIRawImage Back
//         + ApplyTexture texturePath=Assets/EditorResources/StaticImage/Home/back.png
class ApplyTexture : public UIToolComponent {
public:
    HAS_FIELDS;
    std::string TexturePath;
    void OnStart() override;
};

// Draws particles only where a mask of the screen has written its stencil number.
class UIParticleMask : public Component {
public:
    HAS_FIELDS;
    int stencilID = 0;   // one of UIMaskStencilDefine
    void WhenStarted() override;
};

// Passes the object's position, as seen by the camera, and its scale to its material.
class UIParticleScale : public Component {
public:
    void WhenStarted() override { renderer_ = Owner().Get<MeshRenderer>(); }
    void EveryFrameLate() override;

private:
    Weak<MeshRenderer> renderer_;
};

// Lets an animation clip change the transparency of the image on its object.
class UIAlphaAnimationController : public Component {
public:
    HAS_FIELDS;
    float NowAlphaValue = 0;   // set by the clip
    void EveryFrame() override;

private:
    float last_ = 0;
};

// Plays sounds when its control is shown or hidden: + UISound show=ui_open hide=ui_close
class UISound : public UIToolComponent {
public:
    HAS_FIELDS;
    void OnShow() override;
    void OnHide() override;

private:
    std::vector<std::string> show_, hide_;   // sound events
};
}   // namespace GameUI
