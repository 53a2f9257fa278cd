#pragma once
#include <algorithm>
#include <chrono>
#include <cstdint>
#include <enet/enet.h>
#include <vector>

// Keeps a server's port available for everybody, whatever single clients do.

// Limits how fast somebody may send: each message takes some time, and they may only be so far ahead of it.
class RateLimiter {
public:
    bool Allows(std::int64_t now, int msPerMessage, int maxAheadMs) {
        if (busyUntil_ > now + maxAheadMs) return false;
        busyUntil_ = std::max(busyUntil_, now) + msPerMessage;
        return true;
    }

private:
    std::int64_t busyUntil_ = 0;
};

// Guests who have connected, but not yet identified themselves. They have a few seconds to do so. If there
// are too many from one address, the oldest of them makes room.
class Strangers {
public:
    void Add(ENetPeer* peer) { waiting_.push_back({peer, Clock::now()}); }

    void Remove(const ENetPeer* peer) {
        std::erase_if(waiting_, [=](const One& one) { return one.peer == peer; });
    }

    ENetPeer* NextToDisconnect() const {   // null if nobody has to
        constexpr int maxPerAddress = 64;
        constexpr auto identifyTimeout = std::chrono::seconds(5);
        if (waiting_.empty()) return nullptr;
        if (Clock::now() - waiting_.front().connectedAt > identifyTimeout) return waiting_.front().peer;
        const auto isNear = [this](const One& one) {
            return one.peer->address.host == waiting_.back().peer->address.host;
        };
        return std::ranges::count_if(waiting_, isNear) > maxPerAddress
                   ? std::ranges::find_if(waiting_, isNear)->peer
                   : nullptr;
    }

private:
    using Clock = std::chrono::steady_clock;

    struct One {
        ENetPeer* peer;
        Clock::time_point connectedAt;
    };

    std::vector<One> waiting_;   // oldest first
};
