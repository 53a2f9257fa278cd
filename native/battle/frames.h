#pragma once
#include "native/battle/mover.h"
#include <span>
#include <string>

// What the battle server tells the client's map, in packages that go there unread. Numbers have their low
// bytes first. All are 4 bytes of length and id, which net/ knows, and then one of these bodies:
//
//     10030   u32 frame, u16 count, as many movers: those who start, turn, stop or are put somewhere
//     10031   u32 frame, u16 count, as many objects: those that appear or go
//     10032   u32 frame: all that is there has been told
//     10033   u32 id, u16 count, as many places: the way that the player's hero is led
namespace Frames {
constexpr int Movers = 10030, Objects = 10031, Done = 10032, Path = 10033;

struct MapObject {
    // Led: it stands where others put it, not where it is steered.
    enum Flags : std::uint8_t { Gone = 1, Obstructs = 2, AlwaysSeen = 4, Hidden = 8, Led = 16 };
    std::uint32_t id = 0;
    std::uint8_t camp = 0;
    std::uint16_t sight = 0, radius = 0;   // millimetres
    std::uint8_t flags = 0;
};

// The bodies; as few as hold everything, and of movers always one: it ends the frame. A full body is followed
// by another one.
std::vector<std::string> PackMovers(std::uint32_t frame, std::span<const MoverPlace> movers);
std::vector<std::string> PackObjects(std::uint32_t frame, std::span<const MapObject> objects);
std::string PackDone(std::uint32_t frame);
std::string PackPath(std::uint32_t id, std::span<const Point> path);

struct Packet {
    int id = 0;
    std::uint32_t frame = 0;   // of a path: whose it is
    bool last = true;          // no other body belongs to it
    std::vector<MoverPlace> movers;
    std::vector<MapObject> objects;
    std::vector<Point> path;
};
// Reads a whole package, with its 4 bytes. False for one that is broken, or unknown.
bool Read(std::string_view package, Packet& packet);
}   // namespace Frames
