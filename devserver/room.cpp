/*
 * Answers questions about a room's seats, sides and deadlines, and keeps the requests between its
 * seats. All seats lie in one list: players first, half per side, then watchers from players on,
 * then substitutes from firstSubstitute on. HasSeat decides which of these places the room really
 * offers, and the counting, searching and client numbering build on it. Begin sets the status
 * together with its times, which TimeLeft reads later.
 */
#include "devserver/room.h"
#include "base/format.h"
#include "base/system_time.h"
#include <algorithm>
#include <functional>

namespace DevServer {
bool Room::HasSides() const {
    return !IsDuel(type) && (IsMatch() || match >= 0 || (!IsTeam() && status != Teaming));
}

// Hides a seat from the other side while heroes are chosen without a draft. In the last seconds
// this ends as soon as the time is up, even if the status hasn't changed yet. Watchers see
// everything.
bool Room::IsSecret(int seat, int viewer) const {
    const bool isChoosing = status == ChoosingHeroes || (status == LastSeconds && TimeLeft());
    return isChoosing && !HasDraft(type) && viewer < players && SideOf(viewer) != SideOf(seat);
}

// A team that looks for a match is one side; a duel has one seat on each.
bool Room::HasSeat(int seat) const {
    if (seat < 0 || seat >= int(seats.size())) return false;
    if (seat >= players) return seat < firstSubstitute || IsGathering();
    const int side = IsTeam() && maxPlayerNum > 0 ? std::min(maxPlayerNum, SideSize()) : SideSize();
    // With half = 5 and 3 players per side, seats 0 to 2 and 5 to 7 exist; a team has only the
    // first group.
    return seat % half < side && !(IsTeam() && seat >= half);
}

int Room::PlayerSeatCount() const {
    int places = 0;
    for (int seat = 0; seat < players; ++seat) places += HasSeat(seat);
    return places;
}

int Room::SideOf(int seat) {
    return seat < firstSubstitute ? seat / half : (seat - firstSubstitute) / benchSize;
}

// While gathering, clients expect each side's bench right after its players. With half = 5 and
// benchSize = 2, seat 5 becomes 5 + 2 = 7, and the first substitute becomes 5.
int Room::ToClientSeat(int seat) const {
    if (!IsGathering()) return seat;
    const int side = SideOf(seat);
    return seat < firstSubstitute ? seat + side * benchSize
                                  : side * (half + benchSize) + half + (seat - firstSubstitute) % benchSize;
}

int Room::FromClientSeat(int place) const {
    for (int seat = 0; seat < int(seats.size()); ++seat)
        if (HasSeat(seat) && ToClientSeat(seat) == place) return seat;
    return -1;
}

AnswerCode::Code Room::WhyClosed() const {
    if (status == Teaming) return AnswerCode::Done;
    return status == Matching || status == ConfirmingMatch ? AnswerCode::PartyMatches
                                                           : AnswerCode::MatchHasBegun;
}

void Room::Begin(Status next, std::int64_t milliseconds) {
    status = next;
    since = SystemTime::Steady();
    // Zero means no deadline; TimeLeft then counts down 30 minutes from the start.
    until = milliseconds ? since + milliseconds : 0;
}

int Room::TimeLeft() const {
    constexpr std::int64_t maxMs = 1'800'000;
    return int(std::max<std::int64_t>((until ? until : since + maxMs) - SystemTime::Steady(), 0));
}

int Room::SeatOf(Role player) const {
    const auto seat = std::ranges::find(seats, player, &Seat::player);
    // Seats without a player hold 0, so searching for role 0 would find one of them.
    return player && seat != seats.end() ? int(seat - seats.begin()) : -1;
}

int Room::SeatOf(std::string_view uid) const {
    for (int seat = 0; seat < players; ++seat)
        if (!seats[seat].Free() && UidOf(seat) == uid) return seat;
    return -1;
}

std::string Room::UidOf(int seat) const {
    return seats[seat].isComputer ? Format("computer{0}", seat) : std::to_string(seats[seat].player);
}

std::string Room::VoiceChannelOf(int seat) const {
    return HasSides() ? Format("{0}-{1}", voiceChannel, SideOf(seat)) : voiceChannel;
}

int Room::FreeSeat() const {
    for (int seat = 0; seat < players; ++seat)
        if (HasSeat(seat) && seats[seat].Free()) return seat;
    return -1;
}

int Room::SeatForNext(bool isInvited) const {
    if (isForTwo) return -1;   // only for caught mates
    int seat = FreeSeat();
    // Watching is the fallback once the player seats are taken, and only if the room allows it or
    // the player was invited.
    if (seat >= 0 || !(allowWatch || isInvited)) return seat;
    for (seat = players; seat < firstSubstitute; ++seat)
        if (seats[seat].Free()) return seat;
    return -1;
}

int Room::Count() const {
    return int(std::count_if(seats.begin(), seats.begin() + players,
                             [](const Seat& seat) { return seat.player || seat.isComputer; }));
}

bool Room::Ask(int seat, int other) {
    const std::int64_t now = SystemTime::Steady();
    Seat &askingSeat = seats[seat], &askedSeat = seats[other];
    for (const Seat& each : seats) {
        // Unanswered requests expire by age and are simply overwritten. An open one blocks both
        // people, whether they asked or were asked.
        const bool isOpen = each.asker && now - each.askedAt <= answerTimeoutMs;
        if (isOpen && (&each == &askingSeat || &each == &askedSeat || each.asker == askingSeat.player ||
                       each.asker == askedSeat.player))
            return false;
    }
    askedSeat.asker = askingSeat.player;
    askedSeat.askedAt = now;
    return true;
}

int Room::People(int side) const {
    // Any side other than 0 or 1 counts both. Computers are left out, unlike in Count.
    const auto first = seats.begin() + (side == 1 ? half : 0),
               last = seats.begin() + (side == 0 ? half : players);
    return int(std::count_if(first, last, [](const Seat& seat) { return seat.player != 0; }));
}
}   // namespace DevServer
