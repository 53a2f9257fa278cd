#pragma once
#include "base/polyline.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"
#include "engine/animation/animation.h"

namespace GameUI {
// Shakes around its position. Two curves give the vertical and the horizontal offset by the time in seconds;
// the longer one continues alone.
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

// Not used yet. Lets an animation clip change the transparency of the image on its object.
class UIAlphaAnimationController : public Component {
public:
    HAS_FIELDS;
    float NowAlphaValue = 0;   // set by the clip
    void EveryFrame() override;

private:
    float last_ = 0;
};

// Not used yet. Reports the events in the clips of the dice board's dice: a die has stopped rotating, and
// which number it shows.
class UIAnimationEvent : public Component, public AnimationListener {
public:
    void OnAnimationEvent(const AnimationEvent& event) override;
    void OnRotationFinish(int roll);
    void OnPointFinish(int roll);
};

// Not used yet. Plays sounds when its control is shown or hidden: + UISound show=ui_open hide=ui_close
class UISound : public UIToolComponent {
public:
    HAS_FIELDS;
    void OnShow() override;
    void OnHide() override;

private:
    std::vector<std::string> show_, hide_;   // sound events
};
}   // namespace GameUI
