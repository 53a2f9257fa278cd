#include "native/battle/steered_hero.h"
#include "base/game_time.h"
#include <algorithm>

// ---- What the player wants

void SteeredHero::Steer(Face face, bool walks) {
    constexpr int minTurn = 65536 * 5 / 360;   // smaller ones aren't sent to the server
    const bool turns = std::abs(std::int16_t(face - sentFace_)) >= minTurn;
    needsSending_ |= walks != walks_ || (walks && turns);
    walks_ = walks;
    face_ = face;
}

bool SteeredHero::NeedsSending(float milliseconds) {
    msSinceSent_ += milliseconds;
    if (!needsSending_ || (walks_ && msSinceSent_ < sendingPauseMs)) return false;
    needsSending_ = false;
    msSinceSent_ = 0;
    sentFace_ = face_;
    return true;
}

// A player who kept steering while the connection was lost goes on.
void SteeredHero::OnReconnect() {
    needsSending_ = walks_;
    msSinceSent_ = sendingPauseMs;
}

// ---- Where the player sees it

Point SteeredHero::SeenAt() const {
    const Point step = place_.at - previous_.at;
    return previous_.at + WithLength(step, int(float(Length(step)) * time_ / VirtualTime::ONE_FRAME_TIME));
}

// Pushed, or in a dash.
static bool Flies(const MoverPlace& mover) { return mover.kind == MoveKind::Follows && !mover.speed; }

void SteeredHero::StartIfPossible(const MoverPlace& server, const MoverPlace& previous, float time) {
    if (isAhead_ || !walks_ || Flies(server)) return;
    isAhead_ = true;
    place_ = server;
    previous_ = previous;
    time_ = time;
    way_ = {server.at};
    stepsAstray_ = 0;
    // If the server knows already that it walks, it will never be ahead by itself.
    longSteps_ = needsSending_ ? 0 : 2 * usualLead_;
}

void SteeredHero::OnChange(const MoverPlace& server) {
    if (server.kind == MoveKind::PutThere) Stop();
    if (!walks_ && !server.IsMoving()) way_.clear();   // it has stopped there, too
}

void SteeredHero::Move(float milliseconds, const MoverPlace& server, bool isLed, const WalkMap& map,
                       const std::vector<Obstacle>& obstacles) {
    if (Flies(server)) Stop();
    for (time_ += milliseconds; time_ >= VirtualTime::ONE_FRAME_TIME; time_ -= VirtualTime::ONE_FRAME_TIME)
        if (isAhead_) TakeStep(server, isLed, map, obstacles);
}

void SteeredHero::TakeStep(const MoverPlace& server, bool isLed, const WalkMap& map,
                           const std::vector<Obstacle>& obstacles) {
    previous_ = place_;
    if (!stepsLeft_) return;   // the server's frames are very late
    --stepsLeft_;
    isLed |= !walks_ && server.kind == MoveKind::Follows;   // by a click on the ground
    constexpr int maxStepsAstray = 8;
    const bool returns = stepsAstray_ > maxStepsAstray;
    const bool walks = walks_ && server.speed && !isLed && !returns;
    // The server has yet to learn that the hero has stopped.
    const MoveKind kind = server.kind == MoveKind::Walks ? MoveKind::Stands : server.kind;
    place_.kind = walks ? MoveKind::Walks : kind;
    place_.face = walks ? face_ : server.face;
    if (server.speed)
        place_.speed = server.speed;
    else if (walks_)
        return;   // something holds it, mostly just a cast, and then it goes on from here
    const bool catchesUp = walks && longSteps_;
    if (catchesUp) {
        --longSteps_;
        place_.speed += place_.speed / 2;
    }
    Step(place_, map, obstacles);

    if (isLed || returns) way_.clear();
    way_.push_back(place_.at);
    if (std::ssize(way_) > maxStepsAhead) way_.pop_front();
    const auto past = std::ranges::min_element(way_, {}, [&](Point at) { return Distance(at, server.at); });
    if (walks && !catchesUp) usualLead_ = Distance(*past, place_.at) / place_.speed;
    const Point missing = server.at - *past;
    const int distance = Length(missing);
    constexpr int astrayMm = 500, maxErrorMm = 2500;
    if (distance > maxErrorMm && !returns) return Stop();
    stepsAstray_ = distance > astrayMm ? stepsAstray_ + 1 : 0;
    const int maxPull = returns ? 2 * place_.speed : place_.speed;
    const Point pull = WithLength(missing, walks ? distance / 8 : std::min(distance, maxPull));
    for (Point& at : way_) at = at + pull;
    place_.at = way_.back();
    if (!walks_ && previous_.at == server.at) Stop();
}
