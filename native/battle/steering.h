#pragma once
#include "native/battle/mover.h"

// What the player wants of their hero, and when the server must be notified of it.
class Steering {
public:
    // The battle server recognizes what the player does by these times.
    static constexpr float sendingPauseMs = 100;   // between two directions
    static constexpr int attackRepeatMs = 250;     // from one order of a held attack key to the next

    void Steer(Face face, bool isSteered);   // by keys or a stick
    // After a click. The way has only its corners; if it is empty, the hero stands.
    void GoTo(std::vector<Point> way);

    bool IsSteered() const { return isSteered_; }
    Face Direction() const { return face_; }
    bool WantsToWalk() const { return isSteered_ || !way_.empty(); }
    void Turn(MoverPlace& hero);   // to where it is to take its next step; or stops it

    bool NeedsSending(float milliseconds);   // true if the server must be notified now
    void OnReconnect();

private:
    bool isSteered_ = false, needsSending_ = false;
    Face face_ = 0, sentFace_ = 0;   // the direction that the player wants, and the one last sent
    float msSinceSent_ = sendingPauseMs;
    std::vector<Point> way_;   // the corners that are left
};
