#pragma once
#include "base/polyline.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"
#include "engine/animation/animation.h"

namespace GameUI {
// Shakes around its place, along two curves of moments in seconds and offsets at that time: first up and
// down, then only to the sides when that curve is the longer one.
//
//     UIVibrate Prize ySpace=0,0;0.05,8;0.1,-8;0.15,0
class UIVibrate : public UIInteractableComponent {
public:
    HAS_FIELDS;
    void PlayVibrate();
    bool Vibrating() const { return vibrating_; }
    void OnUpdate(float elapse) override;

private:
    Polyline xSpace_{{0, 0}, {1, 0}}, ySpace_{{0, 0}, {1, 0}};
    std::int64_t startTime_ = 0;   // by the client's clock
    Vector2 rest_;
    bool vibrating_ = false;
};

// Lets an animation's clip change how clear the image beside it is.
class UIAlphaAnimationController : public Component {
public:
    HAS_FIELDS;
    float NowAlphaValue = 0;   // by the clip
    void EveryFrame() override;

private:
    float last_ = 0;
};

// Hears from the clips of the dice on their board that one has stopped turning, and what it shows.
class UIAnimationEvent : public Component, public AnimationListener {
public:
    void OnAnimationEvent(const AnimationEvent& event) override;
    void OnRotationFinish(int roll);
    void OnPointFinish(int roll);
};

// Plays sounds when its control is shown or hidden: + UISound show=ui_open hide=ui_close
class UISound : public UIToolComponent {
public:
    HAS_FIELDS;
    void OnShow() override;
    void OnHide() override;

private:
    std::vector<std::string> show_, hide_;   // their events
};
}   // namespace GameUI
