/*
 * Turns lists of battle records into message bodies and reads whole packages back into a Packet.
 * The Fields overloads name each record's fields once, so writing through Pack and reading through
 * Take share the same order and widths. Long lists are split into bodies of at most room<T>
 * records, and the reader tells from the count alone whether another body follows.
 */
#include "native/battle/frames.h"
#include <cstring>

namespace Frames {
namespace {
constexpr std::size_t maxBodyBytes = 1024;

struct Writer {
    std::string bytes;

    template <class... T> void Put(T... values) {
        (bytes.append(reinterpret_cast<const char*>(&values), sizeof values), ...);
    }
};

struct Reader {
    std::string_view bytes;
    bool isComplete = true;   // nothing has been missing so far

    template <class... T> void Take(T&... values) { (TakeOne(values), ...); }

    template <class T> void TakeOne(T& value) {
        // After the first shortage the rest is dropped, so a later, smaller field can't be filled
        // from leftover bytes. The value keeps what it had.
        if (bytes.size() < sizeof value) {
            isComplete = false;
            bytes = {};
            return;
        }
        std::memcpy(&value, bytes.data(), sizeof value);
        bytes.remove_prefix(sizeof value);
    }
};

// Lists the fields of each record, both for writing and for reading.
template <class S, class M> void Fields(S&& fields, M& mover, const MoverPlace*) {
    // The order here is the byte layout. The unnamed pointer only selects the overload. A changed
    // field also changes the record size that room divides by.
    fields(mover.id, mover.at.x, mover.at.y, mover.face, mover.speed, mover.kind);
}

template <class S, class M> void Fields(S&& fields, M& object, const MapObject*) {
    fields(object.id, object.camp, object.sight, object.radius, object.flags);
}

template <class S, class M> void Fields(S&& fields, M& place, const Point*) { fields(place.x, place.y); }

// Needs a specialization for each packed type: with 0, the loop in PackAll would never end.
template <class T> constexpr std::size_t room = 0;
// 6 bytes go to the head and count, 17 to each mover: 1018 / 17 gives 59.
template <> constexpr std::size_t room<MoverPlace> = (maxBodyBytes - 6) / 17;
template <> constexpr std::size_t room<MapObject> = (maxBodyBytes - 6) / 10;
template <> constexpr std::size_t room<Point> = (maxBodyBytes - 6) / 8;

template <class T> std::string Pack(std::uint32_t head, std::span<const T> list) {
    Writer out;
    out.Put(head, std::uint16_t(list.size()));
    for (const T& each : list) Fields([&](auto... values) { out.Put(values...); }, each, &each);
    return std::move(out.bytes);
}

template <class T> std::vector<std::string> PackAll(std::uint32_t frame, std::span<const T> list) {
    std::vector<std::string> bodies;
    // 130 movers become bodies of 59, 59 and 12. Exactly 59 become a full body and an empty one,
    // since a full body promises another.
    for (; list.size() >= room<T>; list = list.subspan(room<T>))
        bodies.push_back(Pack(frame, list.first(room<T>)));
    bodies.push_back(Pack(frame, list));
    return bodies;
}

template <class T> void Take(Reader& in, Packet& packet, std::vector<T>& list) {
    std::uint16_t count = 0;
    in.Take(packet.frame, count);
    // Checked before the loop, so an excessive count adds no records.
    if (count > room<T>) in.isComplete = false;
    for (int i = 0; i < count && in.isComplete; ++i) {
        T& each = list.emplace_back();
        Fields([&](auto&... values) { in.Take(values...); }, each, &each);
    }
    packet.last = count < room<T>;
}
}   // namespace

std::vector<std::string> PackMovers(std::uint32_t frame, std::span<const MoverPlace> movers) {
    return PackAll(frame, movers);
}

std::vector<std::string> PackObjects(std::uint32_t frame, std::span<const MapObject> objects) {
    return PackAll(frame, objects);
}

std::string PackDone(std::uint32_t frame) {
    Writer out;
    out.Put(frame);
    return std::move(out.bytes);
}

std::string PackPath(std::uint32_t id, std::span<const Point> path) {
    // Stays one below a full body, so that Take sets last. Points after the 126th are dropped.
    return Pack(id, path.first(std::min(path.size(), room<Point> - 1)));
}

bool Read(std::string_view package, Packet& packet) {
    Reader in{package};
    std::uint16_t length = 0, id = 0;
    in.Take(length, id);
    // Clears whatever an earlier call left in the packet. After a false result it can be partly
    // filled.
    packet = {.id = id};
    switch (id) {
    case Movers: Take(in, packet, packet.movers); break;
    case Objects: Take(in, packet, packet.objects); break;
    case Done: in.Take(packet.frame); break;
    case Path: Take(in, packet, packet.path); break;
    default: return false;
    }
    for (const MoverPlace& mover : packet.movers) {
        constexpr int maxCoordinateMm = 1'000'000;
        // Widened first, because the absolute value of the smallest 32-bit number doesn't fit in
        // 32 bits.
        if (std::abs(std::int64_t(mover.at.x)) > maxCoordinateMm ||
            std::abs(std::int64_t(mover.at.y)) > maxCoordinateMm)
            return false;
    }
    return in.isComplete;
}
}   // namespace Frames
