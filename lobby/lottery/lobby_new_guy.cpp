#include "lobby/lottery/lobby_new_guy.h"
#include "engine/engine.h"
#include "engine/template.h"

FIELDS(LobbyNewGuy, FIELD_AS("roateCurve", roateCurve_), FIELD_AS("rotateSpeed", rotateSpeed_),
       FIELD_AS("rotateTrans", rotateTrans_), FIELD_AS("rotateTransTwo", rotateTransTwo_))

void LobbyNewGuy::Turn(float degrees) {
    for (const Weak<RectObject>& turned : {rotateTrans_, rotateTransTwo_})
        if (turned) turned.get()->SetRotation(Quaternion::Euler({0, 0, degrees}));
}
void LobbyNewGuy::SetAngle(float degrees) {
    if (!rotateTransTwo_) return;
    startAngle_ = rotateTransTwo_.get()->Rotation().EulerAngles().z;
    toAngle_ = degrees;
    factor_ = 0;
    isRoate_ = true;
}
void LobbyNewGuy::CloseRoate(float degrees) {
    isRoate_ = false;
    Turn(degrees);
}
void LobbyNewGuy::EveryFrame() {
    if (!isRoate_) return;
    factor_ += Engine::Get().DeltaTime();
    const float time = std::min(factor_ * rotateSpeed_, 1.f),
                weight = std::clamp(roateCurve_.EaseTime(time), 0.f, 1.f),
                angle = startAngle_ + (toAngle_ - startAngle_) * weight;
    constexpr float there = 1;   // so near
    isRoate_ = time < 1 && std::abs(angle - toAngle_) > there;
    Turn(isRoate_ ? angle : toAngle_);
    if (!isRoate_ && endRotateCallBack) endRotateCallBack();
}
