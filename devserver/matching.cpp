/*
 * Turns rooms of waiting teams into rooms for matches and, afterwards, sends the teams back. Match
 * marks a team's room as waiting; FindMatches groups these rooms by kind and has Arrange try which
 * of them fit together; OpenMatch creates a further room with copies of their seats. The teams'
 * own rooms stay behind it, linked by the ids in `teams`, until CloseMatch closes them, reopens
 * them or lets them search again. The list `letDowns_` ties the end of one match to the search for
 * the next, as it keeps players who didn't show up apart from others.
 */
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include "devserver/ladder.h"
#include "devserver/rooms.h"
#include "protocol/messages/room_pushes.h"
#include <set>

// Teams that look for the same kind of match are put into one, as allies or opponents depending on their
// points. After some seconds, the computer takes the seats that are still empty.
namespace DevServer {
namespace {
using namespace GameMsg;

constexpr std::int64_t second = 1000, matchingMs = 12 * second, soloMatchingMs = 4 * second,
                       confirmationMs = 15 * second;
// Players who have let others down can't play ranked matches for so long. If they do so again in that time,
// they also play other matches without them: friends who have missed one match still meet in the next.
constexpr std::int64_t exclusionMs = 180 * second;

// A score of 0 counts as 1000, or newcomers would make their team look far too weak. A team with
// scores of 1200 and 0 gets 1200 + 1000 = 2200; seats without a player add nothing.
int PointsOf(World& world, const Room& team) {
    constexpr int beginnerPoints = 1000;
    int points = 0;
    for (int seat = 0; seat < Room::half; ++seat)
        if (const Role player = team.seats[seat].player) {
            const int score = LadderOf(world.database, player).score;
            points += score ? score : beginnerPoints;
        }
    return points;
}
}   // namespace

void Rooms::Match(Room& room) {
    room.Begin(Room::Matching, matchingMs);
    // The points are computed once, when the search starts, and Arrange uses this stored value
    // each time it tries the team.
    room.points = PointsOf(world_, room);
    PushRoomTeamMatch push;
    push.RoomId = room.id;
    Tell(room, push);
}

void Rooms::CancelMatch(Room& room) {
    room.Begin(Room::Teaming);
    PushRoomCancelMatch push;
    push.RoomId = room.id;
    push.CountDownTime = room.TimeLeft();
    Tell(room, push);
}

bool Rooms::MustWait(Role player) const {
    const auto letDown = letDowns_.find(player);
    // The time is compared here too, since expired entries stay in the list until FindMatches next
    // removes them.
    return letDown != letDowns_.end() && letDown->second.until >= SystemTime::Steady();
}

void Rooms::FindMatches() {
    // Removing expired entries first lets `isApart` below look only at `again`, without checking
    // the time.
    std::erase_if(letDowns_, [](const auto& each) { return each.second.until < SystemTime::Steady(); });
    const auto isApart = [&](const Room::Seat& seat) {
        const auto letDown = letDowns_.find(seat.player);
        return letDown != letDowns_.end() && letDown->second.again;
    };
    std::map<std::tuple<RoomType, int, bool>, std::vector<const Room*>> kinds;   // by type, map and isApart
    // All ranked types share one key, so their teams can meet. A single member who is apart moves
    // the whole team into the separate group.
    for (const auto& [id, room] : rooms_)
        if (room.status == Room::Matching)
            kinds[{IsRanked(room.type) ? RoomType::MatchRank : room.type, room.instance,
                   std::ranges::any_of(room.seats, isApart)}]
                .push_back(&room);
    if (kinds.empty()) return;
    // If nobody else could join, waiting the full 12 seconds would bring nothing, so 4 are enough.
    const std::int64_t maxWaitMs = CanAnyoneJoin() ? matchingMs : soloMatchingMs;
    for (auto& [kind, teams] : kinds) {
        std::ranges::stable_sort(teams, {}, &Room::until);   // teams that have waited longest come first
        std::vector<const Room*> matchedTeams;
        Sides sides;
        int playerCount = 0;
        // Each team stays only if it still fits together with those accepted before it; the others
        // remain in their rooms for a later call. With sides of 5 and teams of 3, 3, 3 and 2 in
        // this order, the third team of 3 is dropped, but the 2 still fit beside one of the
        // others.
        for (const Room* const team : teams) {
            matchedTeams.push_back(team);
            if (const auto newSides = Arrange(matchedTeams)) {
                sides = *newSides;
                playerCount += team->Count();
            } else
                matchedTeams.pop_back();
        }
        // Against the computer, players fill only one side; otherwise a full match has players on
        // both.
        const int maxPlayers = teams[0]->SideSize() * (IsAgainstComputer(teams[0]->type) ? 1 : 2);
        // A full match opens at once, any other when its oldest team has waited long enough. The
        // time waited is the whole period minus what is left: with 8 seconds left, 12 - 8 = 4
        // seconds have passed, which is enough if nobody can join.
        if (playerCount == maxPlayers || matchingMs - teams[0]->TimeLeft() >= maxWaitMs) OpenMatch(sides);
    }
}

// Whether any player could still join: one who is connected and not already playing.
bool Rooms::CanAnyoneJoin() const {
    return std::ranges::any_of(world_.connections, [&](const Connection* client) {
        // Players who are already searching don't count, because their room is no longer in the
        // state Teaming. A player who searches alone on an empty server therefore gets the short
        // wait.
        if (!client->role || client->closed) return false;
        const auto rooms = RoomsOf(*client->role);
        return rooms.empty() || rooms.back()->status == Room::Teaming;
    });
}

// Takes its list by value because it sorts it, while the caller's order by waiting time must
// survive. The list must not be empty. Large teams are placed first, as small ones can fill the
// gaps that remain; if any team finds no room, the result is empty.
std::optional<Rooms::Sides> Rooms::Arrange(std::vector<const Room*> teams) const {
    const int maxPerSide = teams[0]->SideSize();
    const bool onOneSide = IsAgainstComputer(teams[0]->type);
    std::ranges::stable_sort(teams, std::greater(),
                             [](const Room* team) { return std::pair(team->Count(), team->points); });
    Sides sides;
    int players[2]{}, points[2]{};
    for (const Room* const team : teams) {
        // The comparison gives 0 or 1, the index of the side with fewer players or, if these are
        // equal, with fewer points. Players 3 and 2 give side 1; players 3 and 3 with points 3000
        // and 3400 give side 0. A full tie also gives side 0.
        int side = players[0] != players[1] ? players[1] < players[0] : points[1] < points[0];
        if (onOneSide) side = 0;
        // If the preferred side is too full, the other one is tried once. Against the computer,
        // that other side isn't open to players, so the attempt fails.
        if (players[side] + team->Count() > maxPerSide) side = !side;
        if (players[side] + team->Count() > maxPerSide || (onOneSide && side)) return std::nullopt;
        players[side] += team->Count();
        points[side] += team->points;
        sides[side].push_back(team);
    }
    return sides;
}

void Rooms::OpenMatch(const Sides& sides) {
    // One side may have no team, for example when a single team has waited long enough, so the
    // first team is taken from whichever side has one.
    const Room& first = *(sides[0].empty() ? sides[1] : sides[0])[0];
    Room& match = rooms_[++lastId_];
    match.id = lastId_;
    match.type = first.type;
    match.instance = first.instance;
    match.maxPlayerNum = first.maxPlayerNum;
    match.master = first.master;
    match.voiceChannel = RandomText(16);
    for (int side = 0; side < 2; ++side) {
        // The second side starts at seat Room::half. Only taken seats are copied, one after the
        // other, so gaps within a team close up and the next team follows directly.
        int seat = side * Room::half;
        for (const Room* const team : sides[side]) {
            match.teams.push_back(team->id);
            if (!HasDraft(team->type)) match.type = team->type;   // a draft only if all teams are used to it
            for (int i = 0; i < Room::half; ++i)
                if (const Room::Seat& member = team->seats[i]; member.player || member.isComputer)
                    match.seats[seat++] = member;
            // The team's room remains and is only marked as busy, so that CloseMatch can find it
            // by its id later.
            Find(team->id)->Begin(Room::InMatch);
        }
    }
    match.Begin(Room::ConfirmingMatch, confirmationMs);
    for (int seat; (seat = match.FreeSeat()) >= 0;)
        match.seats[seat] = {.isComputer = true, .name = DrawName(match)};
    for (int judge = Room::players; judge < int(match.seats.size()); ++judge)
        match.seats[judge].locked = true;
    UpdateVoices(match);
    for (const Room::Seat& seat : match.seats) SendTo(seat.player, match);
}

Room* Rooms::MatchOf(std::int64_t team) {
    const auto match = std::ranges::find_if(
        rooms_, [=](const auto& each) { return std::ranges::count(each.second.teams, team) > 0; });
    return match == rooms_.end() ? nullptr : &match->second;
}

// The room is closed first, so the seats and teams are read from a copy made before that.
void Rooms::CloseMatch(const Room& room, Reason reason, Role leaver) {
    const Room match = room;
    Close(room, reason);
    std::set<Role> unreliablePlayers;
    // If somebody has left, only that player is to blame. Otherwise it is everybody who hasn't
    // confirmed, and only if the missing confirmation is the reason for closing.
    for (const Room::Seat& seat : match.seats)
        if (seat.player &&
            (leaver ? seat.player == leaver : reason == Reason::NO_CONFIRM_ENTER && !seat.confirmed))
            unreliablePlayers.insert(seat.player);
    // A player who was alone with computers has let nobody down.
    if (match.People() > 1)
        for (const Role player : unreliablePlayers)
            letDowns_.insert_or_assign(
                player, LetDown{.until = SystemTime::Steady() + exclusionMs, .again = MustWait(player)});
    for (const std::int64_t id : match.teams) {
        Room* const team = Find(id);
        // A team's room may have gone during the match.
        if (!team) continue;
        if (reason == Reason::BATTLE_END) {   // a player who has played alone has no team to return to
            if (team->Count() < 2)
                Close(*team, reason);
            else
                ReturnToTeam(*team, true);
            continue;
        }
        // Teams that weren't the reason look for another match.
        const bool searchesAgain =
            reason != Reason::LOAD_BS_FAILED && std::ranges::none_of(team->seats, [&](const auto& member) {
                return unreliablePlayers.contains(member.player);
            });
        // A larger team gets its room back even if one of its members was the reason; a single
        // player has no team to keep together.
        if (!searchesAgain && team->IsTeamOfOne()) {
            Close(*team, reason);
            continue;
        }
        ReturnToTeam(*team);
        // The team must be back in its normal state first; Match then starts a new waiting period
        // of full length.
        if (searchesAgain) Match(*team);
    }
}
}   // namespace DevServer
