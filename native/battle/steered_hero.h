#pragma once
#include "native/battle/steering.h"
#include <deque>

// Somebody on the way from one place to the next, as players see them. A step takes as long as a frame.
struct SeenStep {
    MoverPlace from, to;
    float ms = 0;   // since it has begun
    Point At() const;
};

// Where players see their own hero. It obeys at once, but the server learns of that a moment later, and its
// frames take another moment. So players see it some steps ahead of where the server has it.
//
// The client remembers the steps that the server has yet to take, and calculates where they lead from the
// server's latest place. There the hero will be once the server has learned of everything. If players see it
// elsewhere, for instance because the line was slower than before, it gets nearer with each step, so slowly
// that hardly anybody notices.
//
// The server takes one of these steps in each frame. Some it never takes, as it may learn of a start a little
// later than of the stop after it. They are forgotten as soon as its hero starts, stops or turns.
//
// It is no longer ahead once it stands on the server, too, or while it can't walk or somebody else leads it.
// Then it moves as on the server, and what is left of the distance vanishes bit by bit.
class SteeredHero {
public:
    explicit SteeredHero(std::uint32_t id = 0) : id_(id) {}

    std::uint32_t Id() const { return id_; }
    SeenStep Seen(const SeenStep& server) const;   // server: where it would be seen if it were never ahead
    bool IsAhead() const { return isAhead_; }
    // For frames that are very late.
    bool IsWaiting() const { return !stepsLeft_ && seen_.from == seen_.to; }

    Steering steering;
    void OnAttack(bool isTooFar);   // the server leads it to its target; else it stands

    // IsLed: others determine where it goes. FramesWaiting: how many have arrived but aren't played yet.
    void OnFrame(const MoverPlace& server, bool isLed, int framesWaiting);
    void Move(float milliseconds, const SeenStep& server, bool isLed, const WalkMap& map,
              const std::vector<Obstacle>& obstacles);
    void Leap();   // to where the server has it

private:
    static constexpr int stepMm = 170;   // a usual step
    static constexpr int maxUnseenErrorMm = 400;

    // ---- With the server
    void Return(const SeenStep& server);
    Point away_, previousAway_;   // how far from its place there, now and one frame ago

    // ---- Ahead of the server
    bool IsServerDone(const SeenStep& server) const;
    bool HasToWalk() const;   // on the server, from steps that it has yet to take
    void GetAhead(const SeenStep& server);
    void TakeStep(const WalkMap& map, const std::vector<Obstacle>& obstacles);
    void AddStep();
    void ForgetTakenSteps(const MoverPlace& server, bool obeys);
    void RepeatSteps(MoverPlace hero, const WalkMap& map, const std::vector<Obstacle>& obstacles);
    bool IsServerLate() const;   // its last frame is too old to say where the hero is
    void GetNearer(const SeenStep& server);
    SeenStep seen_;
    std::deque<MoverPlace> steps_{MoverPlace()};   // the server's last one, and those that it has yet to take

    std::uint32_t id_;
    bool isAhead_ = false;
    int stepsLeft_ = maxBlindFrames;   // which it may take before the next frame comes
    int framesWaiting_ = 0;
};
