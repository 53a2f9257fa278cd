/*
 * Spaces logins by giving each waiting connection a time from which it may enter. Enter() appends
 * places in order of that time, CallNext() picks the first one due and gives it a random token,
 * and IsTurnOf() checks a login against that place. Leave() closes the gap for those behind.
 */
#include "devserver/queue.h"
#include "base/system_time.h"
#include "devserver/digests.h"
#include <algorithm>
#include <cmath>

namespace DevServer {
namespace {
constexpr std::int64_t turnLifetimeMs = 60 * 1000;

// Starts from 1, so a turn is never 0, which marks a place that hasn't been called.
std::int64_t RandomNumber(std::int64_t max) { return std::stoll(RandomText(7), nullptr, 16) % max + 1; }
}   // namespace

const Queue::Place& Queue::Enter(Connection& client, const std::string& account) {
    Leave(client);
    const auto msPerPlayer = std::int64_t(rate_ * 1000);
    // With rate 2 and ahead 3, a first player waits 6000 ms, and one entering right after them
    // 8000 ms.
    last_ = std::max(SystemTime::Steady() + ahead_ * msPerPlayer, last_ + msPerPlayer);
    return places_.emplace_back(Place{&client, account, RandomText(8), RandomNumber(INT64_MAX), last_});
}

Queue::Place* Queue::Find(const Connection& client) {
    const auto place =
        std::find_if(places_.begin(), places_.end(), [&](const Place& p) { return p.client == &client; });
    return place == places_.end() ? nullptr : &*place;
}

std::int64_t Queue::Order(const Place& place) const {
    const auto waitSeconds = double(place.due - SystemTime::Steady()) / 1000;
    return rate_ > 0 && waitSeconds > 0 ? std::int64_t(std::ceil(waitSeconds / rate_)) : 0;
}

void Queue::Leave(const Connection& client) {
    const Place* const ownPlace = Find(client);
    if (!ownPlace) return;
    const std::int64_t due = ownPlace->due;
    places_.remove_if([&](const Place& place) { return &place == ownPlace; });
    // A place that is already due has used up its slot, so nobody moves up.
    if (due <= SystemTime::Steady()) return;
    const auto msPerPlayer = std::int64_t(rate_ * 1000);
    for (Place& place : places_)
        if (place.due > due) place.due -= msPerPlayer;
    last_ -= msPerPlayer;
}

Queue::Place* Queue::CallNext() {
    for (Place& place : places_)
        if (!place.turn && place.due <= SystemTime::Steady()) {
            place.turn = int(RandomNumber(INT32_MAX));
            return &place;
        }
    return nullptr;
}

bool Queue::IsTurnOf(const Connection& client, const std::string& account, std::int64_t ticket,
                     const std::string& wicket, int turn) {
    Place* const place = Find(client);
    const std::int64_t now = SystemTime::Steady();
    const bool isTurn = place && place->turn && place->turn == turn && place->ticket == ticket &&
                        place->wicket == wicket && place->account == account &&
                        now <= place->due + turnLifetimeMs;
    // The lifetime counts anew from here, so asking again after a slow password check still
    // succeeds.
    if (isTurn) place->due = now;
    return isTurn;
}
}   // namespace DevServer
