#pragma once
#include "native/battle/mover.h"
#include <span>
#include <string>

// What the battle server sends to the client's map, in packages that are passed on unread. Numbers are
// little-endian. Each package has 4 bytes with its length and id, which net/ knows, and then one of these
// bodies:
//
//     10030   u32 frame, u16 count, that many movers: those that start, turn, stop or are put somewhere
//     10031   u32 frame, u16 count, that many objects: those that appear or are removed
//     10032   u32 frame: everything that currently exists has been sent
//     10033   u32 id, u16 count, that many places: the way on which the player's hero is led
namespace Frames {
constexpr int Movers = 10030, Objects = 10031, Done = 10032, Path = 10033;

struct MapObject {
    // Led: others determine its position, not its player.
    enum Flags : std::uint8_t { Gone = 1, Obstructs = 2, AlwaysSeen = 4, Hidden = 8, Led = 16 };
    std::uint32_t id = 0;
    std::uint8_t camp = 0;
    std::uint16_t sight = 0, radius = 0;   // millimeters
    std::uint8_t flags = 0;
};

// The bodies: as few as possible, but at least one for movers, since it ends the frame. A full body is
// followed by another one.
std::vector<std::string> PackMovers(std::uint32_t frame, std::span<const MoverPlace> movers);
std::vector<std::string> PackObjects(std::uint32_t frame, std::span<const MapObject> objects);
std::string PackDone(std::uint32_t frame);
std::string PackPath(std::uint32_t id, std::span<const Point> path);

struct Packet {
    int id = 0;
    std::uint32_t frame = 0;   // for a path: the id of its mover
    bool last = true;          // no other body follows
    std::vector<MoverPlace> movers;
    std::vector<MapObject> objects;
    std::vector<Point> path;
};

// Reads a complete package, with its 4 bytes. False if it is damaged or unknown.
bool Read(std::string_view package, Packet& packet);
}   // namespace Frames
