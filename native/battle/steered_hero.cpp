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
    const bool isLed = isTooFar && !steering.IsSteered();
    while (isLed && steps_.size() > 1) steps_.pop_back();   // it doesn't take them any more
}

void SteeredHero::Move(float milliseconds, const SeenStep& server, bool isLed, const WalkMap& map,
                       const std::vector<Obstacle>& obstacles) {
    const bool canWalk = server.to.speed && !isLed;
    if (isAhead_ && (!canWalk || IsServerDone(server))) Return(server);
    if (isAhead_)
        seen_.ms += milliseconds;
    else if (canWalk && steering.WantsToWalk())
        GetAhead(server, map, obstacles);
    if (!isAhead_ || seen_.ms < VirtualTime::ONE_FRAME_TIME) return;
    for (; seen_.ms >= VirtualTime::ONE_FRAME_TIME; seen_.ms -= VirtualTime::ONE_FRAME_TIME)
        TakeStep(map, obstacles);
    ForgetTakenSteps(server.to.at);
    RepeatSteps(server.to, map, obstacles);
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
    away_ = previousAway_ = seen_.At() - server.At();
}

void SteeredHero::OnFrame(const MoverPlace& server, bool isLed, int framesWaiting) {
    stepsLeft_ = maxBlindFrames;
    framesWaiting_ = framesWaiting;
    previousAway_ = away_;
    constexpr int maxUnseenErrorMm = 400, unseenPullMm = 2;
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
    const bool stands = server.from.at == server.to.at, isLed = server.to.kind == MoveKind::Follows;
    return !steering.WantsToWalk() && steps_.size() == 1 && (stands || isLed);
}

void SteeredHero::GetAhead(const SeenStep& server, const WalkMap& map,
                           const std::vector<Obstacle>& obstacles) {
    seen_ = Seen(server);
    isAhead_ = true;
    const bool stands = server.from.at == server.to.at;
    if (stands) seen_.ms = VirtualTime::ONE_FRAME_TIME;   // its first step begins now
    // After a push or a cast, the server lets it walk on by itself. So it has to be as far ahead as before.
    const bool isKnown = steering.IsSteered() && steering.IsSent();
    std::size_t lead = isKnown ? steps_.size() : 0;
    if (lead && (stands || !server.to.IsMoving())) --lead;   // it has yet to start there
    steps_ = {server.to};
    while (steps_.size() < lead) AddStep(map, obstacles);
}

void SteeredHero::TakeStep(const WalkMap& map, const std::vector<Obstacle>& obstacles) {
    seen_.from = seen_.to;
    if (!stepsLeft_) return;   // the server's frames are very late
    --stepsLeft_;
    const Point before = steps_.back().at;
    AddStep(map, obstacles);
    seen_.to = steps_.back();
    seen_.to.at = seen_.from.at + (steps_.back().at - before);
}

void SteeredHero::AddStep(const WalkMap& map, const std::vector<Obstacle>& obstacles) {
    MoverPlace step = steps_.back();
    steering.Turn(step);
    Step(step, map, obstacles);
    steps_.push_back(step);
}

// The server has taken the nearest one, and all before it.
void SteeredHero::ForgetTakenSteps(Point server) {
    auto taken = steps_.begin();
    for (auto step = taken; step != steps_.end(); ++step)
        if (Distance(step->at, server) <= Distance(taken->at, server)) taken = step;
    steps_.erase(steps_.begin(), taken);
    // Some are never taken there, for instance if a key was only tapped.
    constexpr int maxUsualLead = 10;
    const int lateFrames = maxBlindFrames - stepsLeft_ + framesWaiting_;
    if (std::ssize(steps_) > 1 + maxUsualLead + lateFrames) steps_.pop_front();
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

void SteeredHero::GetNearer(const SeenStep& server) {
    const Point error = seen_.to.at - steps_.back().at;
    const int distance = Length(error);
    constexpr int maxErrorMm = 2500, maxDetourMm = 1000;
    if (distance > maxErrorMm) return Leap();
    if (distance > maxDetourMm && !steering.IsSteered()) {   // the server has found another way to the goal
        steering.GoTo({});
        return Return(server);
    }
    if (!seen_.to.IsMoving()) return;   // it stays where the player has stopped it
    seen_.to.at = steps_.back().at + Shortened(error, std::clamp(distance / 8, stepMm / 8, stepMm / 2));
}
