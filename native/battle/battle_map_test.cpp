/*
 * Tests the walking rules on a drawn map, then BattleMap from the client's side. The fixture owns
 * the map and receives its events: words collect in said, the latest position in last, the
 * steering in commands. The tests of the player's hero imitate a server whose MoverPlace reacts
 * some frames late; each round steers the map, sends that place with Send() and calls Update(50),
 * the length of one frame. A stream starts with Begin(), because frames are played at their own
 * pace and steering is sent only after Done.
 */
#include "base/log.h"
#include "native/battle/battle_map.h"
#include <cmath>
#include <gmock/gmock.h>

namespace {
using namespace testing;
using Frames::MapObject;

// The top line is the north, while y counts from the bottom, and a letter covers 1 m. The house
// takes columns 5 to 8 and rows 3 to 5; its inside is columns 6 and 7, open to the south. The last
// line gives a way by its cells.
constexpr const char* drawing = R"(
####################
#........"".......A#
#........"".......=#
#....####..........#
#....#..#..........#
#....#..#...~~.....#
#...........~~.....#
#B.................#
####################
way 2,2 18,7
)";

// The header is the length, which includes these 4 bytes, and then the id, both with the low byte
// first: a body of 6 bytes begins with 10, 0.
std::string Package(int id, const std::string& body) {
    const std::size_t length = body.size() + 4;
    return std::string{char(length), char(length >> 8), char(id), char(id >> 8)} + body;
}

TEST(WalkMaps, KnowWaysAroundWalls) {
    const WalkMap map(drawing);
    EXPECT_EQ(map.Columns(), 20);
    EXPECT_EQ(map.Rows(), 9);
    ASSERT_EQ(map.Markers().size(), 2u);
    EXPECT_EQ(map.Markers()[0].letter, 'B');
    EXPECT_EQ(map.Markers()[0].camp, 1);
    EXPECT_EQ(map.Markers()[1].camp, 0);
    EXPECT_EQ(map.Ways()[0][1], (Point{18000, 7000}));
    // The point where the four cells of water meet.
    EXPECT_LT(map.Height({13000, 3000}), -200);
    const WalkMap banks("...A^\n^B...");
    for (const WalkMap::Marker& base : banks.Markers()) EXPECT_GT(banks.Height(base.place), 690);

    // One point is inside the house and the other north of it, with the wall of row 5 between
    // them, so the way must leave by the south.
    const Point inside{7000, 3500}, above{7000, 7500};
    EXPECT_FALSE(map.IsFree(inside, above));
    const std::vector<Point> way = map.FindWay(inside, above);
    ASSERT_GE(way.size(), 2u);
    EXPECT_EQ(way.back(), above);
    // The way doesn't contain its start, so the first leg to check runs from there to the first
    // corner.
    Point at = inside;
    for (const Point corner : way) {
        EXPECT_TRUE(map.IsFree(at, corner));
        at = corner;
    }
    // A point in the outer wall, one in the wall of the house, and one far outside the map.
    for (const Point hidden : {Point{500, 500}, {6500, 5500}, {-5000, 90000}})
        EXPECT_TRUE(map.IsFree(map.Free(hidden))) << hidden.x << ' ' << hidden.y;
    EXPECT_THROW(WalkMap("##\n#\n"), std::runtime_error);
    EXPECT_THROW(WalkMap(""), std::runtime_error);
}

TEST(Movers, SlideAlongWalls) {
    const WalkMap map(drawing);
    MoverPlace mover{
        .id = 1, .at = {3000, 4000}, .face = FaceOf({1, 1}), .speed = 170, .kind = MoveKind::Walks};
    // Heading north-east, it meets the western wall of the house at x = 5000. It has to slide
    // north along it and can go on east only beyond the house.
    for (int i = 0; i < 60; ++i) Step(mover, map, {});
    EXPECT_GT(mover.at.y, 7000) << "past the house, up to the northern wall";
    EXPECT_GT(mover.at.x, 7000);
    EXPECT_GE(map.Clearance(mover.at), WalkMap::body * 3 / 4);
    mover = {.id = 1, .at = {9000, 4100}, .face = 0, .speed = 900, .kind = MoveKind::Walks};
    // The tower stands straight ahead, first 50 mm off the mover's line and then exactly on it,
    // where neither side is the shorter one.
    for (const int above : {50, 0}) {   // even somebody who runs straight into its middle gets around
        const std::vector<Obstacle> tower{{2, {13000, 4100 - above}, 1000}};
        for (int i = 0; i < 18; ++i) {
            Step(mover, map, tower);
            EXPECT_GE(Distance(mover.at, tower[0].at), 1349);
        }
        EXPECT_GT(mover.at.x, 17000);
        mover.at = {9000, 4100};
    }
}

TEST(Movers, RunAlongSlantingWallsAndStopBeforeStraightOnes) {
    std::string slanting = "############\n";
    // The northernmost row has 9 free cells and the southernmost 3, so a mover that heads east
    // from the south-west is pushed north along the slant.
    for (std::size_t free = 9; free >= 3; --free)   // a wall from the south-west to the north-east
        slanting += '#' + std::string(free, '.') + std::string(11 - free, '#') + '\n';
    const WalkMap map(slanting + "############\n");
    MoverPlace mover{.id = 1, .at = {1500, 1500}, .speed = 170, .kind = MoveKind::Walks};   // to the east
    for (int i = 0; i < 120; ++i) Step(mover, map, {});
    EXPECT_GT(mover.at.x, 8000);
    EXPECT_GT(mover.at.y, 6000);
    // By now it is in the corner, with a straight wall ahead. 20 free steps would take it 3400 mm,
    // but it must hardly move.
    const Point before = mover.at;
    for (int i = 0; i < 20; ++i) Step(mover, map, {});
    EXPECT_LT(Distance(mover.at, before), 100);
}

TEST(Points, TurnIntoDirectionsAndBack) {
    for (int face = 0; face < 65536; face += 97) {
        const Point way = Toward(Face(face), 10000);
        // A full turn has 65536 parts, and the 16-bit difference wraps with it: 65535 against 1
        // gives -2, not 65534. 4 parts are about 0.02 degrees.
        EXPECT_LE(std::abs(std::int16_t(FaceOf(way) - face)), 4) << face;
        EXPECT_NEAR(way.x, 10000 * std::cos(Radians(Face(face))), 2);
        EXPECT_EQ(FaceOfRadians(Radians(Face(face))), face);
    }
    // Converting these to an integer directly would be undefined, so they must become 0.
    EXPECT_EQ(FaceOfRadians(NAN), 0);
    EXPECT_EQ(Millimetres(INFINITY), 0);
}

// Records the map's events as words.
class Maps : public Test, protected BattleMap::Events {
protected:
    Maps() {
        map.Init(drawing);
        map.SetCamp(0);
    }

    void OnFrame(std::uint32_t frame) override { frames.push_back(frame); }

    void OnRelation(const BattleMap::Position& mover) override {
        last = mover;
        ++relations;
    }

    void OnGoal(const BattleMap::Position&) override { said += "goal "; }
    void OnPause(std::uint32_t, MoveKind type) override { said += "pause" + std::to_string(int(type)) + ' '; }
    void OnFace(std::uint32_t, float) override { said += "face "; }

    void OnPath(const BattleMap::Position& place, PathStep step) override {
        said += step == Begins ? "path " : step == Complete ? "| " : std::to_string(int(place.x)) + ' ';
    }

    void OnRemove(std::uint32_t id) override { said += "gone" + std::to_string(id) + ' '; }

    void OnGoForward(std::uint32_t, float direction, bool go) override {
        // Noted with the frame the map was at, so that a test can let its server react a fixed
        // number of frames later.
        commands.emplace_back(map.Frame(), go);
        said += go ? "go" + std::to_string(int(std::lround(direction * 180 / M_PI))) + ' ' : "hold ";
    }

    void OnSyncDone() override { said += "synced "; }
    bool IsShown(std::uint32_t) override { return shown; }
    // Reading also empties the record, so each check sees just what was said since the one before.
    std::string Said() { return std::exchange(said, ""); }

    // Sends one whole frame, with the objects first, because a mover whose object is unknown is
    // ignored. An empty list of movers still makes a frame, in which everybody walks on.
    void Send(std::uint32_t frame, std::vector<MoverPlace> movers, std::vector<MapObject> objects = {}) {
        if (!objects.empty())
            for (const std::string& body : Frames::PackObjects(frame, objects))
                map.OnSync(Package(Frames::Objects, body));
        for (const std::string& body : Frames::PackMovers(frame, movers))
            map.OnSync(Package(Frames::Movers, body));
    }

    // Frame 0 puts both heroes on the map, and Done ends the initial state. As nothing is synced
    // before, one short Update() plays it all. If a direction is still held, its command follows
    // "synced", and the caller must expect it.
    void Begin(const std::string& saying = "synced ") {
        Send(0, {hero, {.id = 2, .at = {4000, 2000}, .kind = MoveKind::PutThere}},
             {{.id = 1, .camp = 0, .sight = 9000, .radius = 500},
              {.id = 2, .camp = 1, .sight = 9000, .radius = 500}});
        map.OnSync(Package(Frames::Done, Frames::PackDone(0)));
        map.Update(16);
        EXPECT_EQ(Said(), saying);
    }

    // 170 mm per frame are 3.4 m per second.
    const MoverPlace hero{.id = 1, .at = {16000, 2000}, .speed = 170, .kind = MoveKind::PutThere};
    BattleMap map{*this};
    std::vector<std::uint32_t> frames;
    BattleMap::Position last{};
    int relations = 0;
    std::vector<std::pair<std::uint32_t, bool>> commands;
    bool shown = true;
    std::string said;
};

TEST_F(Maps, PlayTheServersFrames) {
    Begin();
    EXPECT_EQ(relations, 2);
    MoverPlace walkingHero = hero;
    walkingHero.kind = MoveKind::Follows;
    walkingHero.face = 32768;
    Send(1, {walkingHero});
    // Begin() has used 16 ms, so 34 more make up the 50 of a frame.
    map.Update(34);
    map.Update(25);
    EXPECT_FLOAT_EQ(last.x, 16) << "the way begins with the next frame";
    // No changes, so the hero goes on by Step() from 16000 to 15830.
    Send(2, {});
    map.Update(25);
    EXPECT_FLOAT_EQ(last.x, 16);
    map.Update(25);
    EXPECT_NEAR(last.x, 15.915, 0.002) << "half of it";
    EXPECT_EQ(frames, (std::vector<std::uint32_t>{0, 1, 2}));
    shown = false;
    // 27 frames are more than the 20 from which Update() skips ahead.
    for (std::uint32_t frame = 3; frame < 30; ++frame) Send(frame, {});
    map.Update(50);
    EXPECT_EQ(frames.size(), 30u) << "far behind: all at once";
    const int before = relations;
    // Nobody is shown, so without a new frame there is nothing to report.
    map.Update(10);
    EXPECT_EQ(relations, before);
    MoverPlace stoppedHero = *map.Find(1);
    // It has walked in frames 2 to 29, which makes 28 steps.
    EXPECT_EQ(stoppedHero.at.x, 16000 - 28 * 170);
    stoppedHero.kind = MoveKind::Arrived;
    Send(30, {stoppedHero});
    Send(31, {});
    map.Update(50);
    map.Update(50);
    EXPECT_EQ(Said(), "goal ");
    Send(32, {}, {{.id = 1, .flags = MapObject::Gone}});
    map.NotifyPath(2, true);
    // The path lies in the queue before frame 33 and is played along with it. Its corners are told
    // in whole meters.
    map.OnSync(Package(Frames::Path, Frames::PackPath(2, std::vector<Point>{{3000, 1000}, {7000, 1000}})));
    Send(33, {});
    map.Update(50);
    map.Update(50);
    EXPECT_EQ(Said(), "gone1 path 3 7 | ");
    // Neither package can be read. Each must leave one line in the log and be skipped.
    LogCapture log;
    map.OnSync("\x09");
    map.OnSync(Package(Frames::Movers, "\1\0\0\0\5\0"));
    map.Update(50);
    EXPECT_EQ(log.Lines().size(), 2u);
}

// Once, frames come late.
TEST_F(Maps, CatchUpWithTheServerWithoutLeaps) {
    for (const int lateMs : {300, 700}) {
        map.Reset();
        Begin();
        std::uint32_t sent = 0;
        for (int now = 0; now < 9000; now += 16) {
            // 300 ms hold back 6 frames and 700 ms hold back 14, which then arrive together. Both
            // stay below the limit for skipping ahead, so only a higher speed can make up for
            // them.
            const bool isStuck = now > 2000 && now < 2000 + lateMs;
            while (!isStuck && int(sent + 1) * 50 <= now) Send(++sent, {});
            const std::uint32_t before = map.Frame();
            map.Update(16);
            // An Update() of 16 ms may play one frame at most, even at double speed, or the player
            // would see a leap.
            EXPECT_LE(map.Frame(), before + 1) << now;
            if (now > 3000 + lateMs) EXPECT_LE(sent, map.Frame() + 6) << "blows are seen late";
        }
        EXPECT_LE(sent, map.Frame() + 1);
    }
}

// After a break of the line, many frames are played at once. In these, somebody walks and stops again.
TEST_F(Maps, EverybodyIsSeenWhereTheyStandAfterABreak) {
    Begin();
    for (std::uint32_t frame = 1; frame <= 30; ++frame)
        Send(frame, {{.id = 2, .at = {4000 + 170 * int(std::min(frame, 10u)), 2000}, .speed = 170}});
    // All 30 frames are played in this one Update(), so the walk itself goes unseen.
    // ReportMovement() finds the actor standing 1.7 m from where it last stood and puts it there.
    map.Update(50);
    EXPECT_EQ(last.id, 2u);
    EXPECT_FLOAT_EQ(last.x, 5.7f);
}

TEST_F(Maps, ThePlayersHeroMovesAtOnceAndEndsInSync) {
    Begin();
    MoverPlace server = hero;
    server.kind = MoveKind::Stands;
    const WalkMap ground(drawing);
    float farthest = 0;
    const auto step = [&] {
        const std::uint32_t frame = map.Frame() + 1;
        std::vector<MoverPlace> changes;
        Step(server, ground, {});
        // A command given at frame 5 takes effect in frame 7. The server's hero has made its step
        // by then, so the change shows from the next one on.
        if (!commands.empty() && commands[0].first + 2 == frame) {   // the server learns of it late
            server.kind = commands[0].second ? MoveKind::Walks : MoveKind::Stands;
            server.face = 32768;
            changes.push_back(server);
            commands.erase(commands.begin());
        }
        Send(frame, changes);
        map.Update(50);
        farthest = std::max(farthest, std::abs(last.x - Metres(server.at.x)));
    };
    // This way, positions are reported at whole frames only, and last can be compared with the
    // server's place.
    shown = false;
    map.GoForward(1, float(M_PI), true);
    step();
    EXPECT_LT(last.x, 15.9f) << "the hero doesn't wait for the server";
    for (int i = 0; i < 20; ++i) {
        // The direction differs by about half a degree, which must not cause another command:
        // "go180" is expected once.
        map.GoForward(1, float(M_PI) + 0.01f, true);
        step();
    }
    map.GoForward(1, 0, false);
    for (int i = 0; i < 20; ++i) step();
    // The pause comes before "hold", because Update() reports movements before it sends the
    // steering.
    EXPECT_EQ(Said(), "go180 pause13 hold face ");
    // A little more than three steps of 0.17 m.
    EXPECT_LT(farthest, 0.6f);
    EXPECT_LT(server.at.x, 13000);
    EXPECT_FLOAT_EQ(last.x, Metres(server.at.x));
    EXPECT_EQ(map.Find(1)->at, server.at);
}

// The server learns of everything six frames later, and one of its frames is late.
TEST_F(Maps, ThePlayersHeroWalksEvenlyAndStopsAtOnce) {
    Begin();
    MoverPlace server = hero;
    const WalkMap ground(drawing);
    std::vector<MoverPlace> onTheirWay;
    std::uint32_t sent = 0;
    for (int i = 0; i < 40; ++i) {
        if (i == 0) map.GoForward(1, float(M_PI), true);
        if (i == 20) map.GoForward(1, 0, false);
        Step(server, ground, {});
        server.face = 32768;
        // The server's hero walks 20 frames, as many as the key is held, so both must end at the
        // same place.
        server.kind = i >= 6 && i < 26 ? MoveKind::Walks : MoveKind::Stands;
        onTheirWay.push_back(server);
        // Frame 10 is held back and arrives together with the next one.
        if (i != 10)
            for (const MoverPlace& place : std::exchange(onTheirWay, {})) Send(++sent, {place});
        const float before = last.x;
        map.Update(50);
        // Only the frames in which the player presses or releases the key may deviate from an even
        // pace.
        if (i != 0 && i != 20) EXPECT_NEAR(before - last.x, i < 20 ? 0.17f : 0, 0.001f) << i;
    }
    EXPECT_FLOAT_EQ(last.x, Metres(server.at.x));
    map.GoForward(1, 0, true);
    // 1.1 s without a frame from the server.
    for (int i = 0; i < 22; ++i) map.Update(50);
    const float x = last.x;
    map.Update(20);
    EXPECT_FLOAT_EQ(last.x, x) << "without the server's frames, it doesn't go far";
    EXPECT_THAT(Said(), EndsWith("pause13 ")) << "and doesn't run on the spot";
}

// The server learns of everything four frames later, but of the release up to two frames sooner or later than
// that. The player taps the key, or holds it.
TEST_F(Maps, ThePlayersHeroStaysWhereThePlayerStopsIt) {
    for (const int heldFrames : {3, 20})
        for (const int error : {-2, -1, 0, 1, 2}) {
            SCOPED_TRACE(testing::Message() << heldFrames << " frames, error " << error);
            map.Reset();
            Begin();
            MoverPlace server = hero;
            server.face = 32768;
            // An error of two frames puts the two heroes 340 mm apart. At 3 mm a frame, too little
            // to be noticed, it takes more than 110 frames to close that gap, hence the long loop.
            for (int frame = 1; frame <= 250; ++frame) {
                map.GoForward(1, float(M_PI), frame <= heldFrames);
                // Held for 3 frames with an error of -2, the server's hero walks in frame 5 only;
                // with an error of 2, in frames 5 to 9.
                const bool walks = frame > 4 && frame <= 4 + heldFrames + error;
                server.at.x -= walks ? 170 : 0;
                server.kind = walks ? MoveKind::Walks : MoveKind::Stands;
                Send(std::uint32_t(frame), {server});
                const float before = last.x;
                map.Update(50);
                if (frame > heldFrames + 1) EXPECT_NEAR(last.x, before, 0.003) << frame;
            }
            EXPECT_FLOAT_EQ(last.x, Metres(server.at.x));
            Said();
        }
}

// The server learns of everything four frames later. While the player holds a direction, the line breaks for
// 0.8 s, and then all frames arrive at once.
TEST_F(Maps, ThePlayersHeroWalksEvenlyThroughAShortBreak) {
    Begin();
    MoverPlace server = hero;
    server.face = 32768;
    std::vector<MoverPlace> onTheirWay;
    std::uint32_t sent = 0;
    for (int frame = 1; frame <= 120; ++frame) {
        constexpr int releasedAt = 50;
        map.GoForward(1, float(M_PI), frame < releasedAt);
        // Frames 21 to 36 are held back, and 17 arrive at once in frame 37. These are too few for
        // skipping ahead, so the map has to play faster, without the player's own hero showing it.
        const bool walks = frame > 4 && frame < releasedAt + 4, isBroken = frame > 20 && frame <= 36;
        server.at.x -= walks ? 170 : 0;
        server.kind = walks ? MoveKind::Walks : MoveKind::Stands;
        onTheirWay.push_back(server);
        if (!isBroken)
            for (const MoverPlace& place : std::exchange(onTheirWay, {})) Send(++sent, {place});
        const float before = last.x;
        map.Update(50);
        // Both heroes walk 49 frames, so there is no difference to make up for after the release.
        if (frame != 1 && frame != releasedAt)
            EXPECT_NEAR(before - last.x, frame < releasedAt ? 0.17 : 0, 0.006) << frame;
    }
    EXPECT_FLOAT_EQ(last.x, Metres(server.at.x));
}

// The server learns of everything four frames later. The player turns while the line is broken for 0.6 s.
TEST_F(Maps, ThePlayersHeroDoesntLeapIfThePlayerTurnsDuringAShortBreak) {
    Begin();
    MoverPlace server = hero;
    std::vector<MoverPlace> onTheirWay;
    std::uint32_t sent = 0;
    for (int frame = 1; frame <= 60; ++frame) {
        // The player turns in frame 24, but the command gets through only when the line is back in
        // frame 32, and takes effect four frames later.
        const bool isBroken = frame >= 20 && frame < 32, walks = frame > 4, hasTurned = frame >= 36;
        map.GoForward(1, float(frame < 24 ? M_PI : M_PI / 2), true);
        server.face = hasTurned ? 0x4000 : 0x8000;
        server.kind = walks ? MoveKind::Walks : MoveKind::Stands;
        if (walks) server.at = server.at + Toward(server.face, 170);
        onTheirWay.push_back(server);
        if (!isBroken)
            for (const MoverPlace& place : std::exchange(onTheirWay, {})) Send(++sent, {place});
        const BattleMap::Position before = last;
        map.Update(50);
        // Less than two steps of 0.17 m at once.
        if (frame > 1) EXPECT_LT(std::hypot(last.x - before.x, last.y - before.y), 0.3) << frame;
    }
}

// The player begins to walk while the line is broken, and stops three seconds after that.
TEST_F(Maps, ThePlayersHeroStaysWhereThePlayerStopsItAfterABreak) {
    Begin();
    MoverPlace server = hero;
    server.face = 32768;
    std::vector<MoverPlace> onTheirWay;
    std::uint32_t sent = 0;
    float stoppedAt = 0;
    for (int frame = 1; frame <= 170; ++frame) {
        // The break lasts 60 frames, which is 3 s. The key is pressed in frame 31, but the
        // server's hero starts in frame 85, four frames after the line is back.
        const bool isBroken = frame > 20 && frame <= 80, walks = frame > 84 && frame <= 144;
        map.GoForward(1, float(M_PI), frame > 30 && frame <= 140);
        server.at.x -= walks ? 170 : 0;
        server.kind = walks ? MoveKind::Walks : MoveKind::Stands;
        onTheirWay.push_back(server);
        if (!isBroken)
            for (const MoverPlace& place : std::exchange(onTheirWay, {})) Send(++sent, {place});
        map.Update(50);
        // The first frame after the release. From here on, the hero may drift by no more than 1 m,
        // although it started long before the server's.
        if (frame == 141) stoppedAt = last.x;
        if (frame > 141) EXPECT_NEAR(last.x, stoppedAt, 1) << frame;
    }
}

// The line breaks while it walks, for 0.8 s or for longer. Meanwhile, the player sends it to strike somebody
// far away, which the server learns of later. So there the hero walks on all the time.
TEST_F(Maps, ThePlayersHeroDoesntLeapBackIfItIsToStrikeDuringABreak) {
    // In the first case, the line is back one frame after the order. In the second, it stays
    // broken to the end of the loop, as there are only 60 frames.
    for (const auto& [strikesAt, isBackAt] : {std::pair(36, 37), {40, 100}}) {
        map.Reset();
        Begin();
        MoverPlace server = hero;
        server.face = 32768;
        std::vector<MoverPlace> onTheirWay;
        std::uint32_t sent = 0;
        for (int frame = 1; frame <= 60; ++frame) {
            map.GoForward(1, float(M_PI), frame < strikesAt);
            if (frame == strikesAt) map.OnAttack(true);
            // The release and the order reach the server too late to stop its hero, so it walks
            // from frame 5 to the end.
            server.at.x -= frame > 4 ? 170 : 0;
            server.kind = frame > 4 ? MoveKind::Walks : MoveKind::Stands;
            onTheirWay.push_back(server);
            if (frame <= 20 || frame >= isBackAt)
                for (const MoverPlace& place : std::exchange(onTheirWay, {})) Send(++sent, {place});
            const float before = last.x;
            map.Update(50);
            // A normal step is 0.17 m. At the double speed to which the map may go, it would be
            // 0.34.
            const double limit = frame < isBackAt ? 0.2 : 0.45;   // afterwards, the map plays faster
            if (frame > 1) EXPECT_LT(std::abs(last.x - before), limit) << frame;
        }
        Said();
    }
}

// The server learns of each start four frames later, but of each stop two frames later.
TEST_F(Maps, ThePlayersHeroStaysNearTheServersWhenThePlayerStopsAndTurns) {
    Begin();
    MoverPlace server = hero;
    for (std::uint32_t frame = 1; frame <= 40; ++frame) {
        map.GoForward(1, float(frame > 10 ? M_PI / 2 : M_PI), frame != 10);
        // The key is held in frames 1 to 9 and again from 11 on. The server's hero walks west for
        // 7 frames instead of 9, so the two are about 0.34 m apart when the turn north comes.
        const bool walks = (frame > 4 && frame < 12) || frame > 14;
        server.face = frame < 13 ? 0x8000 : 0x4000;
        server.at = server.at + Toward(server.face, walks ? 170 : 0);
        server.kind = walks ? MoveKind::Walks : MoveKind::Stands;
        Send(frame, {server});
        map.Update(50);
        EXPECT_LT(std::hypot(last.x - Metres(server.at.x), last.y - Metres(server.at.y)), 1) << frame;
    }
}

// The server learned of the stop sooner than expected. Then the hero strikes, and is steered north meanwhile.
TEST_F(Maps, ThePlayersHeroStaysNearTheServersAfterABlow) {
    Begin();
    MoverPlace server = hero;
    for (std::uint32_t frame = 1; frame <= 50; ++frame) {
        map.GoForward(1, float(frame < 12 ? M_PI : M_PI / 2), frame < 12 || frame > 20);
        // The server's hero walks west for 9 frames, while the key is held for 11. From frame 20
        // to 26 it strikes and stands, although the player steers it north from 21 on.
        const bool strikes = frame >= 20 && frame < 27, walks = (frame > 4 && frame < 14) || frame > 27;
        server.face = frame < 27 ? 0x8000 : 0x4000;
        server.at = server.at + Toward(server.face, walks ? 170 : 0);
        // In frame 27 it gets its new kind and face but hasn't made a step yet, as a kind works
        // from the next frame on.
        server.kind = walks || frame == 27 ? MoveKind::Walks : MoveKind::Stands;
        server.speed = strikes ? 0 : 170;
        Send(frame, {server});
        map.Update(50);
        EXPECT_LT(std::hypot(last.x - Metres(server.at.x), last.y - Metres(server.at.y)), 1) << frame;
    }
}

// After a leap, the hero begins to walk and strikes. The server learns of both four frames later.
TEST_F(Maps, ThePlayersHeroDoesntLeapBackAtItsFirstBlow) {
    Begin();
    map.GoForward(1, float(M_PI), true);
    // It still has the kind PutThere at the place where the hero was put. Apply() must take that
    // for a repetition, not for a new leap, or the hero would jump back to 16 m.
    MoverPlace blow = hero;
    blow.face = 0x8000;
    blow.speed = 0;
    for (std::uint32_t frame = 1; frame <= 5; ++frame) {
        Send(frame, frame < 5 ? std::vector<MoverPlace>() : std::vector{blow});
        const float before = last.x;
        map.Update(50);
        if (frame > 1) EXPECT_NEAR(last.x, before, 0.2) << frame;
    }
    // The hero must keep most of its lead over the server's instead of giving it up at the blow.
    EXPECT_LT(last.x, 15.6);
}

// The server learns of the steering four frames later.
TEST_F(Maps, ADashBeginsWhereThePlayerSeesTheHero) {
    Begin();
    map.GoForward(1, float(M_PI), true);
    MoverPlace server = hero;
    server.face = 32768;
    for (std::uint32_t frame = 1; frame <= 14; ++frame) {
        // It walks in frames 5 to 10 and then dashes 900 mm per frame. With a speed of 0, the
        // steering adds nothing to that.
        const bool dashes = frame > 10, walks = !dashes && frame > 4;
        server.at.x -= dashes ? 900 : walks ? 170 : 0;
        server.kind = dashes ? MoveKind::Follows : walks ? MoveKind::Walks : MoveKind::Stands;
        server.speed = dashes ? 0 : 170;
        Send(frame, {server});
        // Five pictures per frame, so that a step back between two frames would show as well.
        for (int picture = 0; picture < 5; ++picture) {
            const float before = last.x;
            map.Update(10);
            if (frame > 1) EXPECT_LE(last.x, before) << frame;
        }
    }
    // One frame of the dash.
    EXPECT_NEAR(last.x, Metres(server.at.x), 0.9);
}

// The server learns of everything four frames later. The key is held from the beginning on, and released a
// second after the push.
TEST_F(Maps, ThePlayersHeroStopsAtOnceAfterAPush) {
    Begin();
    MoverPlace server = hero;
    server.face = 32768;
    float releasedAt = 0;
    for (std::uint32_t frame = 1; frame <= 50; ++frame) {
        map.GoForward(1, float(M_PI), frame < 36);
        // The push takes frames 11 to 15, 400 mm each. The key is released in frame 36, which
        // stops the server's hero in frame 40.
        const bool isPushed = frame > 10 && frame <= 15, walks = !isPushed && frame > 4 && frame < 40;
        server.at.x -= isPushed ? 400 : walks ? 170 : 0;
        server.kind = isPushed ? MoveKind::Follows : walks ? MoveKind::Walks : MoveKind::Stands;
        server.speed = isPushed ? 0 : 170;
        Send(frame, {server});
        map.Update(50);
        // The last frame in which the key is held.
        if (frame == 35) releasedAt = last.x;
    }
    EXPECT_NEAR(last.x, releasedAt, 0.2);
    EXPECT_FLOAT_EQ(last.x, Metres(server.at.x));
}

TEST_F(Maps, ThePlayersHeroIsWithTheServerAfterAPause) {
    Begin();
    map.GoForward(1, float(M_PI), true);
    MoverPlace server = hero;
    server.kind = MoveKind::Walks;
    server.face = 32768;
    for (std::uint32_t frame = 1; frame <= 30; ++frame) {
        server.at.x -= 170;
        Send(frame, {server});
        // The client doesn't update in frames 6 to 25, as if it were paused. The 1050 ms of frame
        // 26 cover the 20 frames missed and that one, and the 21 waiting frames are played at
        // once.
        if (frame <= 5 || frame > 25) map.Update(frame == 26 ? 1050 : 50);
    }
    // About two steps, the lead that the hero may still have.
    EXPECT_NEAR(last.x, Metres(server.at.x), 0.35);
}

// The hero turns north just before the door of a house. The server learns of that one frame too late: there
// the hero goes in, while the player sees it walk past.
TEST_F(Maps, ThePlayersHeroReturnsFromTheWrongSideOfAWall) {
    Begin();
    const WalkMap ground(drawing);
    MoverPlace server = hero;
    server.at = {9000, 2000};
    Send(1, {server});
    map.Update(50);
    constexpr Face west = 0x8000, north = 0x4000;
    for (std::uint32_t frame = 2; frame < 50; ++frame) {
        // Two steps west bring the player's hero to x = 8660. The server's makes three and gets to
        // 8490. The wall beside the door reaches from 8000 to 9000, so its middle lies between
        // them and they pass it on different sides.
        map.GoForward(1, Radians(frame < 4 ? west : north), true);
        Step(server, ground, {});
        server.kind = frame < 6 ? MoveKind::Stands : MoveKind::Walks;
        server.face = frame < 9 ? west : north;
        Send(frame, {server});
        map.Update(50);
    }
    EXPECT_NEAR(last.x, Metres(server.at.x), 0.2);
    EXPECT_NEAR(last.y, Metres(server.at.y), 0.2);
}

// The server doesn't learn of the steering, and before the hero has returned, the line breaks. Meanwhile the
// server leads the hero far away.
TEST_F(Maps, AfterABreakThePlayersHeroIsAtOnceWhereTheServerHasIt) {
    // The break begins at each stage of the hero's return in turn, since each leaves it at another
    // distance from the server's.
    for (std::uint32_t breaksAt = 10; breaksAt < 40; ++breaksAt) {
        map.Reset();
        // From the second round on, the direction is still held from the round before, so it is
        // sent again after Done.
        Begin(breaksAt == 10 ? "synced " : "synced go180 ");
        map.GoForward(1, float(M_PI), true);
        MoverPlace server = hero;
        server.kind = MoveKind::Stands;
        for (std::uint32_t frame = 1; frame < breaksAt; ++frame) {
            Send(frame, {server});
            map.Update(50);
        }
        server.at = {4000, 7000};
        // 30 frames arrive together, more than 20, so they are played at once. The new place comes
        // without PutThere, so it isn't announced as a leap.
        for (std::uint32_t frame = breaksAt; frame < breaksAt + 30; ++frame) Send(frame, {server});
        for (int i = 0; i < 3; ++i) map.Update(50);
        EXPECT_LT(std::hypot(last.x - 4, last.y - 7), 1) << breaksAt;
        Said();
    }
}

// It dies while the player steers it. The server learns of everything six frames later.
TEST_F(Maps, ADeadHeroLiesWhereTheServerHasIt) {
    Begin();
    map.GoForward(1, float(M_PI), true);
    MoverPlace server = hero;
    for (std::uint32_t frame = 1; frame <= 30; ++frame) {
        const bool isDead = frame > 16, walks = frame > 6 && !isDead;
        server.at.x -= walks ? 170 : 0;
        server.kind = walks ? MoveKind::Walks : MoveKind::Stands;
        server.face = 32768;
        server.speed = isDead ? 0 : 170;
        // Led takes the hero out of the player's hands, although the key is still held.
        const MapObject dead{.id = 1, .radius = 500, .flags = MapObject::Led};
        Send(frame, {server}, frame == 17 ? std::vector{dead} : std::vector<MapObject>());
        map.Update(50);
    }
    EXPECT_FLOAT_EQ(last.x, Metres(server.at.x));
}

TEST_F(Maps, MoveOrdersOverrideLocalSteering) {
    Begin();
    map.GoForward(1, 0, true);   // to the east, but then a click sends the hero west
    MoverPlace server = hero;
    server.kind = MoveKind::Follows;
    server.face = 32768;
    // The flag arrives in the same frame as the first walking place, and the direction east is
    // still held.
    Send(1, {server}, {{.id = 1, .camp = 0, .sight = 9000, .radius = 500, .flags = MapObject::Led}});
    for (std::uint32_t frame = 2; frame < 20; ++frame) {
        Send(frame, {});
        map.Update(50);
    }
    EXPECT_LT(last.x, 14);
    EXPECT_NEAR(last.x, Metres(map.Find(1)->at.x), 0.2);
}

// The player clicks behind the house. The server learns of that four frames later.
TEST_F(Maps, ThePlayersHeroFollowsAClickAtOnce) {
    Begin();
    const WalkMap ground(drawing);
    const Point goal{6500, 7000};
    MoverPlace server = hero;
    std::vector<Point> way;
    map.GoTo(1, Metres(goal.x), Metres(goal.y));
    for (std::uint32_t frame = 1; frame <= 90; ++frame) {
        Step(server, ground, {});
        // The server finds its own way four frames after the click, from a hero that hasn't moved
        // yet, while the player's is already walking.
        if (frame == 5) way = ground.FindWay(server.at, goal);
        RemoveReached(way, server.at, server.speed);
        if (Distance(server.at, goal) <= goalRadiusMm) way.clear();
        server.kind = !way.empty() ? MoveKind::Follows : frame < 5 ? MoveKind::Stands : MoveKind::Arrived;
        // 300 parts of 65536 are about 1.6 degrees.
        if (!way.empty())
            server.face = Face(FaceOf(way.front() - server.at) + 300);   // not quite the same way
        Send(frame, {server});
        const BattleMap::Position before = last;
        map.Update(50);
        const double moved = std::hypot(last.x - before.x, last.y - before.y);
        if (frame > 1) EXPECT_LT(moved, 0.2) << frame;
        // Standing still is right only after the goal was reported. said isn't emptied in the
        // loop, so "goal" stays at its beginning.
        if (frame > 1 && moved < 0.02)
            EXPECT_THAT(said, StartsWith("goal")) << "it runs on the spot in frame " << frame;
        if (frame == 2) EXPECT_LT(last.x, 15.9);
    }
    EXPECT_LE(Distance(server.at, goal), goalRadiusMm);
    EXPECT_FLOAT_EQ(last.x, Metres(server.at.x));
    EXPECT_FLOAT_EQ(last.y, Metres(server.at.y));
    // One goal and one turn in the whole run, and no pause between the player's own way and the
    // server's.
    EXPECT_EQ(Said(), "goal face ");
}

// Steered west, the hero stops, and is told to attack somebody in the north. The server learns of that four
// frames later, and leads it there.
TEST_F(Maps, ThePlayersHeroFollowsTheServersToItsTarget) {
    for (const bool isTooFar : {false, true}) {
        map.Reset();
        Begin();
        MoverPlace server = hero;
        for (std::uint32_t frame = 1; frame <= 40; ++frame) {
            map.GoForward(1, float(M_PI), frame < 20);
            if (frame == 20) map.OnAttack(isTooFar);
            // The step uses the face and kind of the frame before, and the new ones are set after
            // it, as in PlayFrame().
            server.at = server.at + Toward(server.face, server.IsMoving() ? 170 : 0);
            server.face = frame < 24 ? 0x8000 : 0x4000;
            server.kind = frame < 5 ? MoveKind::Stands : frame < 24 ? MoveKind::Walks : MoveKind::Follows;
            Send(frame, {server});
            const float before = last.y;
            map.Update(50);
            // From frame 26 on, the hero must go north at an even pace, whether or not it was told
            // that its target is too far.
            if (frame > 25) EXPECT_NEAR(std::abs(last.y - before), 0.17, 0.05) << frame;
        }
        Said();
    }
}

TEST_F(Maps, TheServerLearnsOfAStopOrTurnBeforeTheOrderAfterIt) {
    Begin();
    map.GoForward(1, float(M_PI), true);
    map.Update(50);
    // No Update() follows, so the release is still unsent when the attack is ordered.
    map.GoForward(1, 0, false);
    EXPECT_EQ(Said(), "go180 ");
    map.OnAttack(false);
    EXPECT_EQ(Said(), "hold ");
    map.GoForward(1, 0, true);   // sooner than directions are sent otherwise
    map.OnAttack(false);
    EXPECT_EQ(Said(), "go0 ");
    map.GoForward(1, float(M_PI), true);
    map.GoTo(1, 6, 2);
    EXPECT_EQ(Said(), "go180 ");
    // What was sent early must not be sent again by the next Update().
    map.Update(50);
    EXPECT_EQ(Said(), "");
}

// On its way west, the hero is told to attack: at once, or a distant enemy in the west.
TEST_F(Maps, ThePlayersHeroStandsOrWalksOnToAttack) {
    for (const bool isTooFar : {false, true}) {
        map.Reset();
        Begin();
        map.GoTo(1, 6, 2);
        MoverPlace server = hero;
        server.face = 32768;
        for (std::uint32_t frame = 1; frame <= 44; ++frame) {
            if (frame == 20) map.OnAttack(isTooFar);
            // Without a distant target, the server's hero stops in frame 24, four frames after the
            // order.
            const bool walks = frame > 4 && (frame < 24 || isTooFar);
            server.at.x -= server.IsMoving() ? 170 : 0;
            server.kind = walks ? MoveKind::Follows : MoveKind::Stands;
            server.speed = walks || frame < 20 ? 170 : 0;   // in the end, it strikes
            Send(frame, {server});
            const float before = last.x;
            map.Update(50);
            // Walking on may slow down or speed up a little while the two heroes come together,
            // but it must not stop or turn back. Otherwise the hero must stand almost at once.
            if (frame > 20) EXPECT_NEAR(before - last.x, isTooFar ? 0.15 : 0, 0.08) << frame;
        }
        EXPECT_NEAR(last.x, Metres(server.at.x), 0.18);
        Said();
    }
}

TEST_F(Maps, PushesOverrideLocalSteering) {
    Begin();
    shown = false;
    map.GoForward(1, float(M_PI), true);
    MoverPlace server = hero;
    // The server moves it 900 mm per frame with a speed of 0, so the steering has no part in it
    // until frame 5.
    server.kind = MoveKind::Follows;
    server.speed = 0;
    for (std::uint32_t frame = 1; frame <= 5; ++frame) {
        server.at.x -= 900;
        if (frame == 5) {   // the hero can walk again
            server.kind = MoveKind::Stands;
            server.speed = 170;
        }
        Send(frame, {server});
        map.Update(50);
        // During the push, the hero must have no lead at all over the server's.
        EXPECT_FLOAT_EQ(last.x, Metres(server.at.x)) << frame;
    }
    Send(6, {});
    map.Update(50);
    EXPECT_LT(last.x, Metres(server.at.x) - 0.1f) << "the hero walks on";
}

TEST_F(Maps, SteeringContinuesAfterAReconnect) {
    Begin();
    map.GoForward(1, float(M_PI), true);
    map.Update(50);
    EXPECT_EQ(Said(), "go180 ");
    map.Reset();
    // Not synced yet, so nothing may be sent here; the direction has to wait for Done.
    map.Update(50);
    Begin("synced go180 ");
    map.Reset();
    // The server of the new stream hasn't heard of any direction, so a release isn't worth a
    // command.
    map.GoForward(1, 0, false);   // before the server has sent the hero
    Begin("synced ");
}

TEST_F(Maps, KnowWhichUnitsAreVisible) {
    Begin();
    int cause = 0;
    // They are 12 m apart, and the hero sees 9 m far.
    EXPECT_FALSE(map.IsVisible(1, 2, cause));
    EXPECT_EQ(cause, BattleMap::TooFar);
    EXPECT_TRUE(map.IsVisible(2, 1, cause)) << "one's own side";
    EXPECT_FALSE(map.IsVisible(1, 9, cause));
    EXPECT_EQ(cause, BattleMap::Unknown);
    const auto put = [&](std::uint32_t id, int x, int y) {
        Send(map.Frame() + 1, {{.id = id, .at = {x, y}, .kind = MoveKind::PutThere}});
        map.Update(50);
    };
    // Now 6 m apart, with nothing in between.
    put(2, 10000, 2000);
    EXPECT_TRUE(map.IsVisible(1, 2, cause));
    // This is in the weeds of columns 9 and 10. Next, the hero stands outside, only 2.5 m away.
    put(2, 10000, 6500);
    put(1, 12500, 6500);
    EXPECT_FALSE(map.IsVisible(1, 2, cause));
    EXPECT_EQ(cause, BattleMap::InWeeds);
    put(1, 9500, 7500);
    EXPECT_TRUE(map.IsVisible(1, 2, cause)) << "in the same weeds";
    // Hero 1 goes into the house and the other north of it, 4 m away but behind the wall of row 5.
    put(1, 6500, 3500);
    put(2, 6500, 7500);
    EXPECT_FALSE(map.IsVisible(1, 2, cause)) << "behind a wall";
    std::vector<std::uint8_t> texture(64 * 64);
    map.DrawVisibility(texture, 64);
    // Column 6 begins at pixel 19.2. Pixel 19 would still show column 5, so 1 is added.
    const auto pixel = [&](int x, int y) { return texture[y * 64 / 9 * 64 + x * 64 / 20 + 1]; };
    EXPECT_EQ(pixel(6, 3), 255);
    EXPECT_EQ(pixel(6, 7), 0);
    map.OpenAllVisible(true);
    EXPECT_TRUE(map.IsVisible(1, 2, cause));
}
}   // namespace
