/*
 * Turns the player's input into the kind and direction of the hero's next step, and decides when
 * the server hears of it. Steering takes precedence: it drops a clicked way, and GoTo does nothing
 * while it lasts.
 */
#include "native/battle/steering.h"

void Steering::Steer(Face face, bool isSteered) {
    constexpr int minTurn = 65536 * 5 / 360;   // smaller ones aren't sent to the server
    // Measured from the last face sent, so slow turns add up. The cast takes the shorter way
    // round: from 65000 to 500 is 1036, not 64500.
    const bool turns = std::abs(std::int16_t(face - sentFace_)) >= minTurn;
    needsSending_ |= isSteered != isSteered_ || (isSteered && turns);
    if (isSteered) way_.clear();
    isSteered_ = isSteered;
    face_ = face;
}

void Steering::GoTo(std::vector<Point> way) {
    if (!isSteered_) way_ = std::move(way);
}

void Steering::Turn(MoverPlace& hero) {
    RemoveReached(way_, hero.at, hero.speed);
    if (!way_.empty() && Distance(hero.at, way_.back()) <= goalRadiusMm) way_.clear();
    if (isSteered_) {
        hero.kind = MoveKind::Walks;
        hero.face = face_;
    } else if (!way_.empty()) {
        hero.kind = MoveKind::Follows;
        hero.face = FaceOf(way_.front() - hero.at);
    } else if (hero.IsMoving()) {
        hero.kind = hero.kind == MoveKind::Follows ? MoveKind::Arrived : MoveKind::Stands;
    }
}

bool Steering::NeedsSending(float milliseconds) {
    msSinceSent_ += milliseconds;
    // A stop doesn't wait for the pause.
    if (!needsSending_ || (isSteered_ && msSinceSent_ < sendingPauseMs)) return false;
    needsSending_ = false;
    msSinceSent_ = 0;
    sentFace_ = face_;
    return true;
}

// A player who kept steering while the connection was lost goes on.
void Steering::OnReconnect() {
    needsSending_ = isSteered_;
    msSinceSent_ = sendingPauseMs;
}
