#pragma once
#include "base/callback.h"
#include "core/ui/actions/easer.h"
#include "engine/rect_object.h"

// The wheel of the shop's new goods. It turns to an angle, and reports when it gets there.
class LobbyNewGuy final : public Component {
public:
    HAS_FIELDS;
    Callback<void()> endRotateCallBack;
    void SetAngle(float degrees);
    void StopAt(float degrees);   // jumps to the angle
    void EveryFrame() override;

private:
    void Turn(float degrees);

    GameUI::Easer rotateCurve_{GameUI::EaseType::Cubic_EaseOut};
    float rotateSpeed_ = 0.3f;   // part of the way to the angle per second, before easing
    Weak<RectObject> rotateTrans_, rotateTransTwo_;   // the parts that turn
    bool isRotating_ = false;
    float factor_ = 0;   // seconds
    float startAngle_ = 0, toAngle_ = 0;
};
