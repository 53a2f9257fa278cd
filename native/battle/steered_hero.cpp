#include "native/battle/steered_hero.h"
#include "base/game_time.h"
#include <algorithm>

// ---- What the player wants

void SteeredHero::Steer(Face face, bool walks) {
    constexpr int minTurn = 65536 * 5 / 360;   // smaller ones aren't sent to the server
    const bool turns = std::abs(std::int16_t(face - sentFace_)) >= minTurn;
    needsSending_ |= walks != walks_ || (walks && turns);
    if (walks) GoTo({});
    walks_ = walks;
    face_ = face;
}

void SteeredHero::GoTo(std::vector<Point> way) {
    if (walks_) return;
    wayToGoal_ = std::move(way);
    shortSteps_ = 0;
}

void SteeredHero::LetServerLead(std::vector<Point> way) {
    if (wayToGoal_.empty()) return;
    wayToGoal_ = std::move(way);
    if (!shortSteps_) shortSteps_ = 2 * usualLead_ + 1;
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

void SteeredHero::Stop() {
    isAhead_ = false;
    wayToGoal_.clear();
}

void SteeredHero::StartIfPossible(const MoverPlace& server, const MoverPlace& previous, float time) {
    if (isAhead_ || !WantsToWalk() || Flies(server)) return;
    isAhead_ = true;
    place_ = server;
    previous_ = previous;
    time_ = time;
    way_ = {server.at};
    stepsAstray_ = 0;
    // If the server knows already that it walks, it will never be ahead by itself.
    longSteps_ = needsSending_ || !walks_ ? 0 : 2 * std::min(usualLead_, maxUsualLead);
}

void SteeredHero::Move(float milliseconds, const MoverPlace& server, bool isLed, const WalkMap& map,
                       const std::vector<Obstacle>& obstacles) {
    if (Flies(server)) Stop();
    for (time_ += milliseconds; time_ >= VirtualTime::ONE_FRAME_TIME; time_ -= VirtualTime::ONE_FRAME_TIME)
        if (isAhead_) TakeStep(server, isLed, map, obstacles);
}

void SteeredHero::Turn(const MoverPlace& server, bool walks, bool isLed) {
    if (walks) {
        place_.kind = walks_ ? MoveKind::Walks : MoveKind::Follows;
        place_.face = walks_ ? face_ : FaceOf(wayToGoal_.front() - place_.at);
    } else if (isLed || !server.IsMoving()) {
        place_.kind = server.kind;
        place_.face = server.face;
    } else {   // on the server, it has yet to stop
        place_.kind = server.kind == MoveKind::Follows ? MoveKind::Arrived : MoveKind::Stands;
    }
}

bool SteeredHero::ChangeLead() {
    if (longSteps_) {
        --longSteps_;
        place_.speed += place_.speed / 2;
        return true;
    }
    if (!shortSteps_) return false;
    place_.speed /= 2;
    if (!--shortSteps_) {   // from now on, the server leads it
        wayToGoal_.clear();
        way_.clear();
    }
    return true;
}

void SteeredHero::TakeStep(const MoverPlace& server, bool isLed, const WalkMap& map,
                           const std::vector<Obstacle>& obstacles) {
    previous_ = place_;
    if (!stepsLeft_) return;   // the server's frames are very late
    --stepsLeft_;
    constexpr int maxStepsAstray = 12;
    const bool returns = stepsAstray_ > maxStepsAstray;
    if (isLed || returns) wayToGoal_.clear();
    RemoveReached(wayToGoal_, place_.at, server.speed);
    if (!wayToGoal_.empty() && Distance(place_.at, wayToGoal_.back()) <= goalRadiusMm) wayToGoal_.clear();
    const bool wantsToWalk = WantsToWalk(), walks = wantsToWalk && server.speed && !isLed && !returns;
    // The server had time enough to bring it here, but leads it elsewhere.
    const std::size_t stepsUntilDue = std::min(way_.size(), std::size_t(usualLead_ + 3));
    const bool isDueHere = way_.empty() || way_[way_.size() - stepsUntilDue] == way_.back();
    isLed |= !wantsToWalk && server.kind == MoveKind::Follows && isDueHere;
    Turn(server, walks, isLed && !returns);
    if (server.speed)
        place_.speed = server.speed;
    else if (wantsToWalk && !isLed)
        return;   // something holds it, mostly just a cast, and then it goes on from here
    const bool changesLead = walks && ChangeLead();
    Step(place_, map, obstacles);
    constexpr int maxUsualPause = 3;
    const bool areFramesLate = stepsLeft_ < maxBlindFrames - maxUsualPause;
    if (!wantsToWalk && areFramesLate) return;   // nobody knows where it is now

    if (isLed || returns) way_.clear();
    way_.push_back(place_.at);
    const int memory = wantsToWalk ? maxBlindFrames + maxUsualLead : std::max(maxUsualLead, usualLead_ + 3);
    while (std::ssize(way_) > memory) way_.pop_front();
    const auto past = std::ranges::min_element(way_, {}, [&](Point at) { return Distance(at, server.at); });
    if (walks && !changesLead) usualLead_ = Distance(*past, place_.at) / place_.speed;
    const Point missing = server.at - *past;
    const int distance = Length(missing);
    constexpr int astrayMm = 500, maxErrorMm = 2500;
    if (distance > (returns ? 2 * maxErrorMm : maxErrorMm)) return Stop();
    stepsAstray_ = distance > astrayMm ? stepsAstray_ + 1 : 0;
    const int maxPull = returns ? 2 * place_.speed : place_.speed;
    int pullMm = walks ? distance / 8 : std::min(distance, maxPull);
    if (!wantsToWalk && !isLed && !returns) {
        constexpr int maxUnseenErrorMm = 400, unseenPullMm = 2;
        pullMm = std::max(std::min(distance, unseenPullMm), std::min(distance - maxUnseenErrorMm, maxPull));
    }
    const Point pull = WithLength(missing, pullMm);
    for (Point& at : way_) at = at + pull;
    place_.at = way_.back();
    if (!wantsToWalk && (isLed || !server.IsMoving()) && previous_.at == server.at) Stop();
}
