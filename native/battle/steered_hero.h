#pragma once
#include "native/battle/mover.h"
#include <deque>

// The player's own hero while it is steered by keys or a stick, or goes where the player has clicked. It
// obeys at once, but the server learns of that a moment later, and its frames take another moment. So the
// player sees the hero some steps ahead of where the server has it.
//
// On the server, the hero soon takes the same steps. So the last ones are remembered: as long as the server
// has the hero at one of them, all is well. If not, something has happened that the client couldn't know, and
// the hero is pulled toward the way that it takes on the server.
//
// It stays where the player stops it, though the server often lets it take a step more or less. What is
// missing is made up for with the next steps, or so slowly that nobody sees it.
//
// Being pulled doesn't help where a wall is between the two, as the hero may take one way around a corner
// here and another one on the server. After some steps, it returns straight to where the server has it.
//
// After a click, client and server both find the way, mostly the same. If the hero is to attack or cast, only
// the server knows where it walks: the hero slows down until the server has caught up, and is then led.
//
// Whoever is pushed, dashes or is put somewhere can't be steered. Meanwhile the hero isn't ahead, but where
// the server has it, like everybody else. Then some longer steps bring it ahead again, or it would obey late.
class SteeredHero {
public:
    explicit SteeredHero(std::uint32_t id = 0) : id_(id) {}

    std::uint32_t Id() const { return id_; }

    // ---- What the player wants
    void Steer(Face face, bool walks);
    bool Walks() const { return walks_; }   // as soon as it can
    Face Direction() const { return face_; }
    bool NeedsSending(float milliseconds);   // true if the server must be notified now
    void OnReconnect();
    // The server learns of these from others. The way has only its corners; if it is empty, the hero stands.
    void GoTo(std::vector<Point> way);
    void LetServerLead(std::vector<Point> way);   // way: where it probably walks

    // ---- Where the player sees it
    bool IsAhead() const { return isAhead_; }   // false: where the server has it
    // It stands, as the server's frames are very late.
    bool IsWaiting() const { return !stepsLeft_ && place_ == previous_; }
    const MoverPlace& Place() const { return place_; }
    const MoverPlace& Previous() const { return previous_; }   // one step ago
    float Time() const { return time_; }                       // milliseconds since then
    Point SeenAt() const;                                      // between both

    // From now on it is ahead, if the player steers it and nothing prevents that. Time: milliseconds since
    // the server's last frame.
    void StartIfPossible(const MoverPlace& server, const MoverPlace& previous, float time);
    void Stop();
    void OnFrame() { stepsLeft_ = maxBlindFrames; }
    // Takes its next steps. isLed: others determine where it walks.
    void Move(float milliseconds, const MoverPlace& server, bool isLed, const WalkMap& map,
              const std::vector<Obstacle>& obstacles);

private:
    static constexpr int maxUsualLead = 10;   // in steps of a frame each, unless the line breaks
    static constexpr float sendingPauseMs = 100;

    bool WantsToWalk() const { return walks_ || !wayToGoal_.empty(); }
    void TakeStep(const MoverPlace& server, bool isLed, const WalkMap& map,
                  const std::vector<Obstacle>& obstacles);
    void Turn(const MoverPlace& server, bool walks, bool isLed);
    // Makes this step longer or shorter, so that it gets further ahead or the server catches up. False if
    // neither is due.
    bool ChangeLead();

    std::uint32_t id_;
    bool walks_ = false, isAhead_ = false, needsSending_ = false;
    Face face_ = 0, sentFace_ = 0;   // the direction that the player wants, and the one last sent
    float msSinceSent_ = sendingPauseMs;
    std::vector<Point> wayToGoal_;   // after a click: the corners that are left
    MoverPlace place_, previous_;
    float time_ = 0;
    int stepsLeft_ = 0;       // which it can take before the next frame comes
    std::deque<Point> way_;   // its last steps
    int usualLead_ = 0;       // how many steps it was ahead when it last walked
    int longSteps_ = 0;       // how many are left until it is that far ahead again
    int shortSteps_ = 0;      // how many are left until the server has caught up, and leads it
    int stepsAstray_ = 0;     // for how many the server has had it far from all of these
};
