#include "native/battle/steered_hero.h"
#include "base/game_time.h"
#include <algorithm>
#include <ranges>

Point SeenStep::At() const {
    const Point way = to.at - from.at;
    return from.at + WithLength(way, int(float(Length(way)) * ms / VirtualTime::ONE_FRAME_TIME));
}

static Point Shortened(Point way, int length) { return WithLength(way, std::max(Length(way) - length, 0)); }

SeenStep SteeredHero::Seen(const SeenStep& server) const {
    if (isAhead_) return seen_;
    SeenStep seen = server;
    seen.from.at = seen.from.at + previousAway_;
    seen.to.at = seen.to.at + away_;
    return seen;
}

void SteeredHero::OnAttack(bool isTooFar) {
    steering.GoTo({});
    const bool walksThere = isTooFar && !steering.IsSteered();
    // It doesn't take the others any more. After a break of the line, it has long taken them.
    if (walksThere && !IsServerLate()) steps_.resize(1);
}

void SteeredHero::Move(float milliseconds, const SeenStep& server, bool isLed, const WalkMap& map,
                       const std::vector<Obstacle>& obstacles) {
    const bool canWalk = server.to.speed && !isLed;
    if (isAhead_ && (!canWalk || IsServerDone(server))) Return(server);
    if (isAhead_)
        seen_.ms += milliseconds;
    else if (canWalk && steering.WantsToWalk())
        GetAhead(server);
    if (!isAhead_ || seen_.ms < VirtualTime::ONE_FRAME_TIME) return;
    RepeatSteps(server.to, map, obstacles);
    for (; seen_.ms >= VirtualTime::ONE_FRAME_TIME; seen_.ms -= VirtualTime::ONE_FRAME_TIME)
        TakeStep(map, obstacles);
    GetNearer(server);
}

// ---- With the server

void SteeredHero::Leap() {
    isAhead_ = false;
    away_ = previousAway_ = {};
    steering.GoTo({});
}

void SteeredHero::Return(const SeenStep& server) {
    isAhead_ = false;
    const Point seen = seen_.At();
    const bool stands = !server.to.IsMoving();   // at once, without the rest of the server's last step
    previousAway_ = seen - (stands ? server.from.at : server.At());
    away_ = seen - (stands ? server.to.at : server.At());
}

void SteeredHero::OnFrame(const MoverPlace& server, bool isLed, int framesWaiting) {
    stepsLeft_ = maxBlindFrames;
    framesWaiting_ = framesWaiting;
    const bool obeys = isAhead_ && server.speed && !isLed;
    ForgetTakenSteps(server, obeys);
    if (!obeys) AddStep();
    previousAway_ = away_;
    constexpr int unseenPullMm = 2;
    int pull = stepMm;
    if (server.IsMoving())
        pull = stepMm / 2;
    else if (!isLed && steering.WantsToWalk())
        pull = 0;   // mostly, it just casts, and then goes on from here
    else if (!isLed)
        pull = std::clamp(Length(away_) - maxUnseenErrorMm, unseenPullMm, stepMm);
    away_ = Shortened(away_, pull);
}

// ---- Ahead of the server

// Whether the hero stands on the server, too, or is led to somebody there.
bool SteeredHero::IsServerDone(const SeenStep& server) const {
    if (steering.WantsToWalk()) return false;
    const bool stands = server.from.at == server.to.at, follows = server.to.kind == MoveKind::Follows;
    return (stands && !HasToWalk()) || (follows && steps_.size() == 1);
}

bool SteeredHero::HasToWalk() const {
    return std::ranges::any_of(steps_ | std::views::drop(1), &MoverPlace::IsMoving);
}

void SteeredHero::GetAhead(const SeenStep& server) {
    seen_ = Seen(server);
    isAhead_ = true;
    if (server.from.at != server.to.at) return;
    // Its first step begins now, from where it is seen; or has already begun, if the server lets it walk
    // again.
    seen_.to.at = seen_.from.at;
    seen_.ms = VirtualTime::ONE_FRAME_TIME + (server.to.IsMoving() ? server.ms : 0);
    if (steps_.size() > 1) steps_.pop_back();
}

void SteeredHero::TakeStep(const WalkMap& map, const std::vector<Obstacle>& obstacles) {
    seen_.from = seen_.to;
    if (!stepsLeft_) return;   // the server's frames are very late
    --stepsLeft_;
    const Point before = steps_.back().at;
    AddStep();
    Step(steps_.back(), map, obstacles);
    seen_.to = steps_.back();
    seen_.to.at = seen_.from.at + (steps_.back().at - before);
}

void SteeredHero::AddStep() {
    steps_.push_back(steps_.back());
    steering.Turn(steps_.back());
}

// In each frame, the server takes the next step. If the hero has moved otherwise there, the server has yet to
// learn of that step, or has already learned of a later one, and never takes those before.
void SteeredHero::ForgetTakenSteps(const MoverPlace& server, bool obeys) {
    const Point way = server.at - steps_.front().at;
    const auto isTaken = [&](const MoverPlace& from, const MoverPlace& to) {
        return !obeys || Distance(to.at - from.at, way) < stepMm / 2;
    };
    const auto taken = std::ranges::adjacent_find(steps_, isTaken);
    if (taken != steps_.end())
        steps_.erase(steps_.begin(), taken + 1);
    else if (server.kind == MoveKind::Follows && !HasToWalk())
        steps_.resize(1);   // it is led to somebody
    constexpr int maxUsualLead = 10;
    const int lateFrames = maxBlindFrames - stepsLeft_ + framesWaiting_;
    if (std::ssize(steps_) > 1 + maxUsualLead + lateFrames) steps_.pop_front();
    const Point error = server.at - steps_.front().at;
    for (MoverPlace& step : steps_) step.at = step.at + error;
}

void SteeredHero::RepeatSteps(MoverPlace hero, const WalkMap& map, const std::vector<Obstacle>& obstacles) {
    steps_.front() = hero;
    for (MoverPlace& step : steps_ | std::views::drop(1)) {
        hero.kind = step.kind;
        hero.face = step.face;
        Step(hero, map, obstacles);
        step = hero;
    }
}

bool SteeredHero::IsServerLate() const {
    constexpr int breakFrames = 5;
    return stepsLeft_ < maxBlindFrames - breakFrames;
}

void SteeredHero::GetNearer(const SeenStep& server) {
    if (IsServerLate()) return;
    const Point error = seen_.to.at - steps_.back().at;
    const int distance = Length(error);
    constexpr int maxErrorMm = 2500, maxDetourMm = 1000;
    if (distance > maxErrorMm) return Leap();
    if (distance > maxDetourMm && !steering.IsSteered()) {   // the server has found another way to the goal
        steering.GoTo({});
        return Return(server);
    }
    if (!seen_.to.IsMoving()) return;   // it stays where the player has stopped it
    const int pull = std::clamp((distance - maxUnseenErrorMm) / 4, stepMm / 7, stepMm / 2);
    seen_.to.at = steps_.back().at + Shortened(error, pull);
}
