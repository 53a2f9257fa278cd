/*
 * Turns the server's packages into one table of actors, frame by frame, and reports from it what
 * the client shows between two frames. Update() keeps a fixed order: read packages, play the
 * frames that are due, move the player's own hero, report everybody, send the steering. waiting_
 * must match the number of final Movers packets in packets_, since PlayFrame() takes packets until
 * it meets one. Actors hold the server's state; only SeenStepOf() lets the steered hero differ
 * from it. Until Init() has been called, Update() does nothing.
 */
#include "native/battle/battle_map.h"
#include "base/game_logging.h"
#include "base/game_time.h"
#include <algorithm>

using Frames::MapObject;

void BattleMap::Init(std::string_view drawing) {
    map_ = std::make_unique<WalkMap>(drawing);
    sight_ = std::make_unique<Sight>(*map_);
}

// Keeps the map, the camp and paths_, which don't come with the stream, and the steered hero, so
// that a direction still held is sent again after the next Done.
void BattleMap::Reset() {
    {
        const std::lock_guard lock(mutex_);
        in_.clear();
    }
    packets_.clear();
    actors_.clear();
    obstacles_.clear();
    if (map_) sight_ = std::make_unique<Sight>(*map_);
    steered_.Leap();
    waiting_ = 0;
    synced_ = false;
    frame_ = 0;
    time_ = 0;
    spareMs_ = 0;
}

// ---- Messages from the server

void BattleMap::OnSync(std::string package) {
    const std::lock_guard lock(mutex_);
    in_.push_back(std::move(package));
}

void BattleMap::ReadPackages() {
    std::vector<std::string> packages;
    {
        const std::lock_guard lock(mutex_);
        packages.swap(in_);
    }
    for (const std::string& package : packages) {
        Frames::Packet packet;
        if (!Frames::Read(package, packet)) {
            GameLogging::Error("The battle map can't read a package of {0} bytes", package.size());
            continue;
        }
        waiting_ += packet.id == Frames::Movers && packet.last;
        packets_.push_back(std::move(packet));
    }
}

bool BattleMap::PlayFrame() {
    if (!waiting_) return false;
    // Whoever the packets don't mention walks on by Step(). This comes first, because the places
    // in the packets already belong to the new frame.
    for (auto& [id, actor] : actors_) {
        actor.previous = actor.place;
        Step(actor.place, *map_, obstacles_);
    }
    // waiting_ promises a final Movers packet in the queue, so front() has something to give until
    // the loop ends.
    for (bool ended = false; !ended;) {
        const Frames::Packet packet = std::move(packets_.front());
        packets_.pop_front();
        Play(packet);
        ended = packet.id == Frames::Movers && packet.last;
    }
    --waiting_;
    if (const auto found = actors_.find(steered_.Id()); found != actors_.end())
        steered_.OnFrame(found->second.place, found->second.object.flags & MapObject::Led, waiting_);
    for (const auto& [id, actor] : actors_)
        if (actor.object.sight) sight_->Look(id, actor.object.camp, actor.place.at, actor.object.sight);
    return true;
}

void BattleMap::Play(const Frames::Packet& packet) {
    // In a Path packet, this field holds the actor's id rather than a frame number.
    if (packet.id != Frames::Path) frame_ = packet.frame;
    for (const MapObject& object : packet.objects) Apply(object);
    for (const MoverPlace& place : packet.movers) Apply(place);
    if (packet.id == Frames::Done) {
        synced_ = true;
        events_.OnSyncDone();
        steered_.steering.OnReconnect();
    }
    if (packet.id != Frames::Path || std::ranges::find(paths_, packet.frame) == paths_.end()) return;
    const auto tell = [&](Point at, Events::PathStep step) {
        events_.OnPath(At({.id = packet.frame, .at = at}, MoveKind::Follows), step);
    };
    tell({}, Events::Begins);
    for (const Point corner : packet.path) tell(corner, Events::Corner);
    tell({}, Events::Complete);
}

void BattleMap::Apply(const MapObject& object) {
    // Removed here and added again below, so a repeated object has one obstacle, with its new
    // radius, and one that no longer obstructs has none.
    std::erase_if(obstacles_, [&](const Obstacle& obstacle) { return obstacle.id == object.id; });
    if (!object.sight || object.flags & MapObject::Gone) sight_->Forget(object.id);
    if (object.flags & MapObject::Gone) {
        if (actors_.erase(object.id)) events_.OnRemove(object.id);
        return;
    }
    Actor& actor = actors_[object.id];
    actor.object = object;
    actor.place.id = actor.previous.id = object.id;
    if (object.flags & MapObject::Obstructs) Add(obstacles_, {object.id, actor.place.at, object.radius});
}

void BattleMap::Apply(const MoverPlace& place) {
    const auto found = actors_.find(place.id);
    if (found == actors_.end()) return;
    Actor& actor = found->second;
    const MoverPlace before = std::exchange(actor.place, place);
    actor.isSettled = false;
    // Until the actor walks, the server says so again with each blow.
    const bool wasThere = before.kind == MoveKind::PutThere && before.at == place.at;
    // A leap is a first PutThere or one at another place. After a repeated one at the same place,
    // nothing below must happen again.
    if (place.kind != MoveKind::PutThere || wasThere) return;
    if (steered_.Id() == place.id) steered_.Leap();
    // Without this, Between() would show the actor gliding from the old place to the new one.
    actor.previous = place;
    // Play() applies objects before movers, so an obstacle of this frame was added at the actor's
    // earlier place.
    for (Obstacle& obstacle : obstacles_)
        if (obstacle.id == place.id) obstacle.at = place.at;
    events_.OnRelation(At(place, MoveKind::PutThere));
    actor.stoodAt = place.at;
    actor.reportedFace = place.face;
}

void BattleMap::Update(float milliseconds) {
    if (!map_) return;
    ReadPackages();
    bool hasNewFrame = false;
    const auto play = [&] {
        if (!PlayFrame()) return false;
        hasNewFrame = true;
        events_.OnFrame(frame_);
        return true;
    };
    // The initial state is played at once.
    while (!synced_ && !packets_.empty())
        if (packets_.front().id == Frames::Done) {
            // Done ends no frame, so PlayFrame() would leave it in the queue until the next
            // complete one.
            const Frames::Packet done = std::move(packets_.front());
            packets_.pop_front();
            Play(done);
        } else if (!play())
            break;
    for (time_ += milliseconds * Speed(milliseconds); time_ >= VirtualTime::ONE_FRAME_TIME && synced_;
         time_ -= VirtualTime::ONE_FRAME_TIME) {
        constexpr int skipAheadFrames = 20;
        // If 30 frames wait, this Update() plays them all. With 20 or fewer, it takes one for each
        // frame time, and Speed() has to catch up.
        int frames = waiting_ > skipAheadFrames ? waiting_ : 1;
        while (frames && play()) --frames;
        // There was nothing left to play, so time_ isn't reduced. The limit below then makes
        // Between() end at the last place instead of running past it.
        if (frames) break;
    }
    time_ = std::min<float>(time_, VirtualTime::ONE_FRAME_TIME);   // the next frame is late
    msSinceFrame_ = hasNewFrame ? 0 : msSinceFrame_ + milliseconds;
    MoveSteered(milliseconds);
    for (auto& [id, actor] : actors_) ReportMovement(id, actor, hasNewFrame);
    SendSteering(milliseconds);
}

// Whenever a frame is late, everybody stands still, and from then on the map is further behind the server. So
// it plays a little faster, until only as many frames wait as the line of the last seconds needs. After a
// long break it plays much faster at first, or players would see their blows too late.
float BattleMap::Speed(float milliseconds) {
    constexpr float memoryMs = 2000, reserveMs = 30, maxReserveMs = 300, catchUpMs = 500, maxSpeed = 2;
    // What is left to play after this Update(): the step under way and the waiting frames. With 1
    // waiting, time_ at 20 and 16 ms passing, that is 100 - 20 - 16 = 64.
    const float spareMs = float(waiting_ + 1) * VirtualTime::ONE_FRAME_TIME - time_ - milliseconds;
    // A smaller reserve counts at once, a larger one by degrees: 16 ms close 16 / 2000 of the gap,
    // so one good moment doesn't make the map hurry.
    const float part = spareMs < spareMs_ ? 1 : std::min(milliseconds / memoryMs, 1.f);
    // The lower bound is for long breaks: with 800 ms to play, spareMs_ is at least 500, and the
    // speed is 1.94 right away.
    spareMs_ = std::max(spareMs_ + (spareMs - spareMs_) * part, spareMs - maxReserveMs);
    // Up to 30 ms of reserve, the speed is 1; at 280 it is 1.5, and from 530 on it is 2.
    return std::clamp(1 + (spareMs_ - reserveMs) / catchUpMs, 1.f, maxSpeed);
}

// ---- The player's own hero

void BattleMap::GoForward(std::uint32_t id, float direction, bool go) {
    if (steered_.Id() != id) steered_ = SteeredHero(id);
    steered_.steering.Steer(FaceOfRadians(direction), go);
}

void BattleMap::GoTo(std::uint32_t id, float x, float y) {
    if (steered_.Id() != id) steered_ = SteeredHero(id);
    SendSteeringNow();
    const auto found = actors_.find(id);
    if (found == actors_.end()) return;
    const Point goal = FreePlace({Millimetres(x), Millimetres(y)}, *map_, obstacles_);
    // The way begins where the player sees the hero, which may be ahead of the server's place;
    // otherwise it would start with a step back.
    steered_.steering.GoTo(map_->FindWay(SeenStepOf(found->second).At(), goal, obstacles_));
}

void BattleMap::OnAttack(bool isTooFar) {
    SendSteeringNow();
    steered_.OnAttack(isTooFar);
}

// The player has turned or let go before they order something else. So the server must learn of that first,
// without the usual pause between two directions.
void BattleMap::SendSteeringNow() { SendSteering(Steering::sendingPauseMs); }

// Before Done, nothing is sent. The milliseconds count toward the pause between two directions, so
// SendSteeringNow() passes the full pause to skip the wait.
void BattleMap::SendSteering(float milliseconds) {
    if (synced_ && steered_.steering.NeedsSending(milliseconds))
        events_.OnGoForward(steered_.Id(), Radians(steered_.steering.Direction()),
                            steered_.steering.IsSteered());
}

void BattleMap::MoveSteered(float milliseconds) {
    const auto found = actors_.find(steered_.Id());
    if (found == actors_.end()) return;
    const Actor& actor = found->second;
    steered_.Move(milliseconds, {actor.previous, actor.place, time_}, actor.object.flags & MapObject::Led,
                  *map_, obstacles_);
}

// ---- Events for the client

SeenStep BattleMap::SeenStepOf(const Actor& actor) const {
    const SeenStep step{actor.previous, actor.place, time_};
    return actor.place.id == steered_.Id() ? steered_.Seen(step) : step;
}

BattleMap::Position BattleMap::At(const MoverPlace& place, MoveKind type) const {
    return {
        place.id, Metres(place.at.x), Metres(place.at.y), Metres(map_->Height(place.at)), Radians(place.face),
        type};
}

BattleMap::Position BattleMap::Between(const MoverPlace& from, const MoverPlace& to, float time,
                                       MoveKind type) const {
    // Halfway through 50 ms, x from 16.00 to 15.83 gives 15.915. Face and type aren't blended:
    // from the start, they are those of the later place.
    const float part = time / VirtualTime::ONE_FRAME_TIME;
    Position position = At(to, type);
    const Position before = At(from, type);
    position.x = before.x + (position.x - before.x) * part;
    position.y = before.y + (position.y - before.y) * part;
    position.z = before.z + (position.z - before.z) * part;
    return position;
}

// Reports a position while the actor moves. Once it stands, its last position follows, then
// OnGoal() or OnPause(), and a turn if there was one. Setting reportedKind back to Stands keeps
// the same stop from being told twice.
void BattleMap::ReportMovement(std::uint32_t id, Actor& actor, bool hasNewFrame) {
    const bool isSteered = id == steered_.Id(), isAhead = isSteered && steered_.IsAhead();
    if (actor.isSettled && !isSteered) return;
    const auto [before, place, time] = SeenStepOf(actor);
    constexpr int maxNudgeMm = 20;        // by which the server corrects a hero that stands
    constexpr float maxSilenceMs = 500;   // then everybody stands, instead of running on the spot
    const bool isSilent = isAhead ? steered_.IsWaiting() : msSinceFrame_ > maxSilenceMs;
    const bool isMoving = !isSilent && (place.IsMoving() || Distance(place.at, before.at) > maxNudgeMm);
    if (isMoving) {
        // A shift without a walking kind counts as Follows if the actor stood before. If it was
        // moving already, it keeps its kind for OnPause().
        if (place.IsMoving() || actor.reportedKind == MoveKind::Stands)
            actor.reportedKind = place.IsMoving() ? place.kind : MoveKind::Follows;
        const bool isShown = events_.IsShown(id);
        if (isShown || hasNewFrame)
            events_.OnRelation(isShown ? Between(before, place, time, actor.reportedKind)
                                       : At(place, actor.reportedKind));
        if (isShown || hasNewFrame) actor.reportedFace = place.face;
        return;
    }
    // Silence isn't a stop by the server, so the actor stays unsettled and is looked at again next
    // time.
    actor.isSettled = !isSilent;
    if (actor.reportedKind == MoveKind::Stands && actor.stoodAt != place.at) {
        // The server has nudged it, or it came here in frames that were played at once.
        const bool isNudged = Distance(actor.stoodAt, place.at) <= maxNudgeMm;
        events_.OnRelation(At(place, isNudged ? MoveKind::Stands : MoveKind::PutThere));
    }
    actor.stoodAt = place.at;
    if (actor.reportedKind != MoveKind::Stands) {
        events_.OnRelation(At(place, actor.reportedKind));
        if (place.kind == MoveKind::Arrived)
            events_.OnGoal(At(place, actor.reportedKind));
        else
            events_.OnPause(id, actor.reportedKind);
        actor.reportedKind = MoveKind::Stands;
    }
    if (std::exchange(actor.reportedFace, place.face) != place.face) events_.OnFace(id, Radians(place.face));
}

void BattleMap::NotifyPath(std::uint32_t id, bool on) {
    std::erase(paths_, id);
    if (on) paths_.push_back(id);
}

// The pointer holds as long as the actor exists, as std::map doesn't move its elements. Gone or
// Reset() ends it.
const MoverPlace* BattleMap::Find(std::uint32_t id) const {
    const auto actor = actors_.find(id);
    return actor == actors_.end() ? nullptr : &actor->second.place;
}

std::uint64_t BattleMap::Digest() const {
    std::uint64_t digest = frame_;
    const auto add = [&](std::uint64_t value) { digest = (digest ^ value) * 0x100000001b3; };
    for (const auto& [id, actor] : actors_)
        for (const int value : {int(id), actor.place.at.x, actor.place.at.y, int(actor.place.face),
                                int(actor.place.speed), int(actor.place.kind), int(actor.object.flags)})
            add(std::uint32_t(value));
    return digest;
}

// ---- The ground, and visibility

float BattleMap::Height(float x, float y) const {
    return map_ ? Metres(map_->Height({Millimetres(x), Millimetres(y)})) : 0;
}

void BattleMap::WorldSize(float& width, float& height) const {
    width = map_ ? Metres(map_->Size().x) : 0;
    height = map_ ? Metres(map_->Size().y) : 0;
}

void BattleMap::ClosestTo(float& x, float& y) const {
    if (!map_) return;
    const Point place = FreePlace({Millimetres(x), Millimetres(y)}, *map_, obstacles_);
    x = Metres(place.x);
    y = Metres(place.y);
}

char BattleMap::Ground(float x, float y) const {
    return map_ ? map_->Ground(map_->CellOf({Millimetres(x), Millimetres(y)})) : ' ';
}

bool BattleMap::IsVisible(int self, int target, int& cause) const {
    const auto actor = actors_.find(std::uint32_t(target));
    cause = actor == actors_.end() ? Unknown : Seen;
    if (cause == Unknown) return false;
    const MapObject& object = actor->second.object;
    if (open_ || camp_ < 0 || self == target || object.camp == camp_ || object.flags & MapObject::AlwaysSeen)
        return true;
    if (object.flags & MapObject::Hidden) cause = IsHidden;
    const Point at = actor->second.place.at;
    // The cause is tested first, or the call would overwrite IsHidden.
    return cause == Seen && IsVisible(self, Metres(at.x), Metres(at.y), cause);
}

bool BattleMap::IsVisible(int, float x, float y, int& cause) const {
    cause = Seen;
    if (!map_ || open_ || camp_ < 0) return true;
    const Point at{Millimetres(x), Millimetres(y)};
    if (!sight_->Sees(camp_, at)) cause = map_->Weed(at) ? InWeeds : TooFar;
    return cause == Seen;
}

std::uint32_t BattleMap::VisibilityVersion() const {
    // Camps -1 to 2 and open_ fill the values 0 to 7 below the version: version 3 with camp 0 is
    // 26, and 27 once all is open.
    return sight_ ? sight_->Version() * 8 + std::uint32_t(camp_ + 1) * 2 + open_ : 0;
}

void BattleMap::DrawVisibility(std::span<std::uint8_t> texture, int width) const {
    const int height = width ? int(texture.size()) / width : 0;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // A cell's number is row * columns + column, both rounded down: in a texture of 64 x
            // 64 over 20 columns and 9 rows, the pixel at 20, 22 shows cell 3 * 20 + 6 = 66.
            const bool isSeen = !map_ || open_ || camp_ < 0 ||
                                sight_->Sees(camp_, y * map_->Rows() / height * map_->Columns() +
                                                        x * map_->Columns() / width);
            texture[y * width + x] = isSeen ? 255 : 0;
        }
}
