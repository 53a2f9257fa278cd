/*
 * Turns up to two parts of a wheel from their present angle to a target along an easing curve,
 * then calls endRotateCallBack; StopAt jumps to the angle without that call.
 */
#include "lobby/lottery/lobby_new_guy.h"
#include "engine/engine.h"

FIELDS(LobbyNewGuy, FIELD_AS("roateCurve", rotateCurve_), FIELD_AS("rotateSpeed", rotateSpeed_),
       FIELD_AS("rotateTrans", rotateTrans_), FIELD_AS("rotateTransTwo", rotateTransTwo_))

void LobbyNewGuy::Turn(float degrees) {
    for (const Weak<RectObject>& part : {rotateTrans_, rotateTransTwo_})
        if (part) part->SetRotation(Quaternion::Euler({0, 0, degrees}));
}

void LobbyNewGuy::SetAngle(float degrees) {
    if (!rotateTransTwo_) return;
    // The target isn't reduced to one circle: going from 0 to -2880 makes eight full turns.
    startAngle_ = rotateTransTwo_->Rotation().EulerAngles().z;
    toAngle_ = degrees;
    factor_ = 0;
    isRotating_ = true;
}

void LobbyNewGuy::StopAt(float degrees) {
    isRotating_ = false;
    Turn(degrees);
}

void LobbyNewGuy::EveryFrame() {
    if (!isRotating_) return;
    factor_ += Engine::Get().DeltaTime();
    // With a speed of 0.3, time reaches 1 after about 3.3 seconds.
    const float time = std::min(factor_ * rotateSpeed_, 1.f),
                weight = std::clamp(rotateCurve_.EaseTime(time), 0.f, 1.f),
                angle = startAngle_ + (toAngle_ - startAngle_) * weight;
    constexpr float toleranceDegrees = 1;   // closer than this to the target counts as arrived
    isRotating_ = time < 1 && std::abs(angle - toAngle_) > toleranceDegrees;
    Turn(isRotating_ ? angle : toAngle_);
    // Comes last, with isRotating_ already false, so the callback may call SetAngle to start the
    // next turn.
    if (!isRotating_ && endRotateCallBack) endRotateCallBack();
}
