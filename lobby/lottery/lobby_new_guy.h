#pragma once
#include "core/ui/actions/easer.h"
#include "engine/rect_object.h"

// A wheel that turns to an angle and tells when it is there: the one of the shop's new goods.
class LobbyNewGuy final : public Component {
public:
    HAS_FIELDS;
    Callback<void()> endRotateCallBack;
    void SetAngle(float degrees);
    void CloseRotate(float degrees);   // is there at once
    void EveryFrame() override;

private:
    void Turn(float degrees);

    GameUI::Easer rotateCurve_{GameUI::EaseType::Cubic_EaseOut};
    float rotateSpeed_ = 0.3f;                        // turns a second
    Weak<RectObject> rotateTrans_, rotateTransTwo_;   // what turns
    bool isRotating_ = false;
    float factor_ = 0;   // seconds
    float startAngle_ = 0, toAngle_ = 0;
};
