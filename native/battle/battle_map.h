#pragma once
#include "native/battle/frames.h"
#include "native/battle/sight.h"
#include "native/battle/steered_hero.h"
#include <deque>
#include <map>
#include <memory>
#include <mutex>

// The client's map of a battle: plays the server's frames, 20 per second, moves everybody between them, and
// knows who is visible. The player's own hero starts to walk as soon as it is steered or sent somewhere;
// the server is notified, and has the last word.
//
// The connection's thread only passes packages in; everything else runs on the main thread. Positions are in
// meters, with x and y on the ground and z as the height; angles are in radians.
class BattleMap {
public:
    struct Position {
        std::uint32_t id;
        float x, y, z, face;
        MoveKind type;
    };

    // Called only from within Update(); OnGoForward also from within GoTo() and OnAttack().
    struct Events {
        virtual void OnFrame(std::uint32_t frame) = 0;
        virtual void OnRelation(const Position& mover) = 0;          // its current position
        virtual void OnGoal(const Position& mover) = 0;              // it has reached its goal
        virtual void OnPause(std::uint32_t id, MoveKind type) = 0;   // it stops; type: how it was moving
        virtual void OnFace(std::uint32_t id, float face) = 0;       // it turns without moving
        enum PathStep { Begins, Corner, Complete };
        virtual void OnPath(const Position& place, PathStep step) = 0;   // for those given to NotifyPath
        virtual void OnRemove(std::uint32_t id) = 0;
        // Must notify the server that the player's own hero moves in that direction, or stops.
        virtual void OnGoForward(std::uint32_t id, float direction, bool go) = 0;
        virtual void OnSyncDone() = 0;   // everything that currently exists has arrived
        // Objects that aren't shown jump from one battle frame to the next, without steps in between.
        virtual bool IsShown(std::uint32_t) { return true; }

    protected:
        ~Events() = default;
    };

    explicit BattleMap(Events& events) : events_(events) {}

    void Init(std::string_view drawing);   // in the format of WalkMap, and with its exceptions
    bool IsReady() const { return map_ != nullptr; }
    void OnSync(std::string package);   // from the battle connection, with its 4 bytes; on any thread
    void Update(float milliseconds);
    void Reset();   // before a new stream of frames
    void GoForward(std::uint32_t id, float direction, bool go);
    // The server is about to be told that the player sends the hero there.
    void GoTo(std::uint32_t id, float x, float y);
    // The server is about to be told that the player's hero attacks or casts.
    void OnAttack(bool isTooFar);   // for that, it first walks to its target
    void NotifyPath(std::uint32_t id, bool on);

    std::uint32_t Frame() const { return frame_; }
    const MoverPlace* Find(std::uint32_t id) const;   // its place according to the server
    std::uint64_t Digest() const;                     // a hash of the server's state, for tests

    // ---- The ground
    float Height(float x, float y) const;
    void WorldSize(float& width, float& height) const;   // it starts at 0, 0
    void ClosestTo(float& x, float& y) const;            // the nearest place where somebody can stand
    char Ground(float x, float y) const;                 // the letter in the map's drawing

    // ---- Visibility
    enum Cause { Seen, TooFar, InWeeds, IsHidden, Unknown };
    void SetCamp(int camp) { camp_ = camp; }   // whose view counts; -1: everything is visible
    void OpenAllVisible(bool open) { open_ = open; }
    bool IsVisible(int self, int target, int& cause) const;
    bool IsVisible(int self, float x, float y, int& cause) const;
    // What that side sees, row by row from the south-west: 255 or 0.
    void DrawVisibility(std::span<std::uint8_t> texture, int width) const;
    std::uint32_t VisibilityVersion() const;   // changes with what it draws

private:
    struct Actor {
        MoverPlace place, previous;   // according to the server, now and one frame ago
        Frames::MapObject object;
        MoveKind reportedKind = MoveKind::Stands;
        Face reportedFace = 0;
        Point stoodAt;            // when it last stood
        bool isSettled = false;   // there is nothing to report
    };

    void ReadPackages();
    float Speed(float milliseconds);
    bool PlayFrame();   // false if the next frame hasn't arrived
    void Play(const Frames::Packet& packet);
    void Apply(const Frames::MapObject& object);
    void Apply(const MoverPlace& place);
    void MoveSteered(float milliseconds);
    void SendSteering(float milliseconds);   // if the server must be notified now
    void SendSteeringNow();
    SeenStep SeenStepOf(const Actor& actor) const;
    void ReportMovement(std::uint32_t id, Actor& actor, bool hasNewFrame);
    Position At(const MoverPlace& place, MoveKind type) const;
    Position Between(const MoverPlace& from, const MoverPlace& to, float time, MoveKind type) const;

    Events& events_;
    std::unique_ptr<const WalkMap> map_;
    std::unique_ptr<Sight> sight_;
    std::mutex mutex_;
    std::vector<std::string> in_;   // under the mutex
    std::deque<Frames::Packet> packets_;
    int waiting_ = 0;       // how many complete frames they contain
    bool synced_ = false;   // from then on, frames are played at their own pace
    std::map<std::uint32_t, Actor> actors_;
    std::vector<Obstacle> obstacles_;
    std::vector<std::uint32_t> paths_;   // actors whose paths are reported
    SteeredHero steered_;
    std::uint32_t frame_ = 0;
    float time_ = 0;           // milliseconds since the last frame, until the next one is due
    float msSinceFrame_ = 0;   // goes on if the next one is late
    float spareMs_ = 0;        // how much later the frames of the last seconds could have come
    int camp_ = -1;
    bool open_ = false;
};
