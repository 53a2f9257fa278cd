#pragma once
#include "native/battle/frames.h"
#include "native/battle/sight.h"
#include <deque>
#include <map>
#include <memory>
#include <mutex>

// The client's map of a battle: plays the server's frames, 20 a second, moves everybody between them, and
// knows who is seen. Its own hero walks as soon as he is steered; the server hears of it, and is right in the
// end.
//
// The connection's thread brings packages; all else is the main thread's. Places are metres, x and y on the
// ground and z the height; angles are radians.
class BattleMap {
public:
    static constexpr float frameTime = 50;   // milliseconds

    struct Where {
        std::uint32_t id;
        float x, y, z, face;
        Going type;
    };
    // Called from within Update only.
    struct Events {
        virtual void OnFrame(std::uint32_t frame) = 0;
        virtual void OnRelation(const Where& mover) = 0;          // it is there now
        virtual void OnGoal(const Where& mover) = 0;              // it has come to where it was going
        virtual void OnPause(std::uint32_t id, Going type) = 0;   // it stops; type: how it went
        virtual void OnFace(std::uint32_t id, float face) = 0;    // it turns where it stands
        enum PathStep { Begins, Corner, Complete };
        virtual void OnPath(const Where& place, PathStep step) = 0;   // of those told to NotifyPath
        virtual void OnRemove(std::uint32_t id) = 0;
        // The server is to be told that the own hero goes in that direction, or stops.
        virtual void OnGoForward(std::uint32_t id, float direction, bool go) = 0;
        virtual void OnSyncDone() = 0;   // all that is there has come
        // Who isn't looked at moves in whole frames.
        virtual bool IsShown(std::uint32_t) { return true; }

    protected:
        ~Events() = default;
    };

    explicit BattleMap(Events& events) : events_(events) {}

    void Init(std::string_view drawing);   // of WalkMap; throws what it throws
    bool IsReady() const { return map_ != nullptr; }
    void OnSync(std::string package);   // of the battle connection, with its 4 bytes; on any thread
    void Update(float milliseconds);
    void Reset();   // before a new stream of frames
    void GoForward(std::uint32_t id, float direction, bool go);
    void NotifyPath(std::uint32_t id, bool on);

    std::uint32_t Frame() const { return frame_; }
    const MoverPlace* Find(std::uint32_t id) const;   // as the server has it
    std::uint64_t Digest() const;                     // of the server's side of it, for tests

    // ---- The ground
    float Height(float x, float y) const;
    void WorldSize(float& width, float& height) const;   // it begins at 0, 0
    void ClosestTo(float& x, float& y) const;            // where somebody can stand
    char Ground(float x, float y) const;                 // as the map's drawing has it

    // ---- Who is seen
    enum Cause { Seen, TooFar, InWeeds, IsHidden, Unknown };
    void SetCamp(int camp) { camp_ = camp; }   // whose looks count; -1: everything is seen
    void OpenAllVisible(bool open) { open_ = open; }
    bool IsVisible(int self, int target, int& cause) const;
    bool IsVisible(int self, float x, float y, int& cause) const;
    // What that side sees, from the south-west by rows: 255 or 0.
    void DrawVisibility(std::span<std::uint8_t> texture, int width) const;
    std::uint32_t VisibilityVersion() const;   // changes with it

private:
    struct Actor {
        MoverPlace place, before;   // as the server has it, now and a frame ago
        Frames::MapObject object;
        Going went = Going::Stands;   // how it goes, as the events were told
        Face told = 0;                // and where it looks
        bool rests = false;           // there is nothing to tell
    };
    // The own hero while he is steered, ahead of the server.
    struct Steered {
        std::uint32_t id = 0;
        MoverPlace place, before;
        bool goes = false, ahead = false;   // ahead: he isn't yet where the server has him
        bool tells = false;                 // there is something that the server hasn't heard
        Face face = 0, told = 0;            // where his player wants to go, and what it has heard of that
        float since = 1000;                 // milliseconds since it heard the last direction
    };

    void Take();        // packages from the connection
    bool PlayFrame();   // false: the next one hasn't come
    void Play(const Frames::Packet& packet);
    void Apply(const Frames::MapObject& object);
    void Apply(const MoverPlace& place);
    void MoveSteered();
    void TellServer(float milliseconds);
    void Tell(std::uint32_t id, Actor& actor, bool played);
    Where At(const MoverPlace& place, Going type) const;
    Where Between(const MoverPlace& from, const MoverPlace& to, Going type) const;

    Events& events_;
    std::unique_ptr<const WalkMap> map_;
    std::unique_ptr<Sight> sight_;
    std::mutex mutex_;
    std::vector<std::string> in_;   // under the mutex
    std::deque<Frames::Packet> packets_;
    int waiting_ = 0;       // whole frames among them
    bool synced_ = false;   // since then, frames have their time
    std::map<std::uint32_t, Actor> actors_;
    std::vector<Obstacle> obstacles_;
    std::vector<std::uint32_t> paths_;   // whose are told
    Steered steered_;
    std::uint32_t frame_ = 0;
    float time_ = 0;   // since the last frame
    int camp_ = -1;
    bool open_ = false;
};
