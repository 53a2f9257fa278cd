/*
 * Runs one knockout cup after another between teams of players, with computer teams in the places
 * that stay free. The current cup is the last entry of cups_, and Update moves it on: it opens
 * missing rooms, sets their starting times, stores changes and, when the time in next has come,
 * pairs the winners or opens another cup. A match with people gets a room; Start turns it into a
 * battle or a walkover, and End takes the battle's outcome. Walkovers and outcomes go through
 * Decide, which sets the time of the next round. Cups and matches are stored, rooms are not and
 * get opened again after a restart.
 */
#include "devserver/cups.h"
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include "devserver/mail.h"
#include "devserver/service.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/tournaments.h"
#include <ranges>

namespace DevServer {
namespace {
using namespace GameMsg;
namespace Id = ELobbyMsgProto;
using Teams::Team;

constexpr std::int64_t second = 1000, signUpMs = 180 * second, gatheringMs = 90 * second,
                       roundPauseMs = 40 * second, nextCupDelayMs = 180 * second,
                       fullRoomDelayMs = 5 * second, substitutionMs = 20 * second;
constexpr int kinds = 4;   // number of tournament kinds known to the client
// A match's step is halved from round to round: if teamsPerCup is 8, the rounds have steps 8 and
// 4, and then the last two matches have 2 and 1.
constexpr int finalStep = 1, thirdPlaceStep = 2;

// Computer teams, with ids from -1 down; their names are Told.Team.1 and so on.
constexpr const char* computers[] = {"BEAR", "TIDE", "LAMP", "GREY", "OLD", "SALT", "FERRY"};

bool IsThere(const Room& room, int side) { return room.People(side) > 0; }   // at least one member is present

// The captain may want to change who plays.
bool HasSubstitutes(const Room& room) {
    return std::ranges::any_of(room.seats | std::views::drop(int(Room::firstSubstitute)),
                               [](const Room::Seat& seat) { return seat.player != 0; });
}
}   // namespace

// A negative winner means undecided. Without matches the answer is false, which lets Update go on
// from the sign-up to the first round.
bool Cups::Cup::HasOpenMatch() const {
    return std::ranges::any_of(matches, [](const Match& match) { return match.winner < 0; });
}

// Returns 0 while the place is still open or if the team has no match. Losing a match between the
// first round and the last two gives no place yet, since that team still plays for third place.
int Cups::Cup::PlaceOf(Team team) const {
    for (const Match& match : matches) {
        if (match.winner < 0 || !match.Has(team)) continue;
        const bool won = match.teams[match.winner] == team;
        if (match.step == finalStep) return won ? 1 : 2;
        if (match.step == thirdPlaceStep) return won ? 3 : 4;
        if (!won && match.step == teamsPerCup) return 5;
    }
    return 0;
}

const Cups::Match* Cups::Cup::Last(Team team) const {
    // Searches backwards, because a team that wins has a match in each round and the latest one
    // counts.
    const auto match =
        std::find_if(matches.rbegin(), matches.rend(), [&](const Match& each) { return each.Has(team); });
    return match == matches.rend() ? nullptr : &*match;
}

const Cups::Cup* Cups::Find(int id) const {
    // Ids repeat, as they are the client's tournament kinds, so the search starts with the newest
    // cup. The unique number is row.
    const auto cup =
        std::find_if(cups_.rbegin(), cups_.rend(), [&](const Cup& each) { return each.id == id; });
    return cup == cups_.rend() ? nullptr : &*cup;
}

Cups::Described Cups::Describe(Team team) const {
    // Computer teams have no row in the database. Team -1 becomes computer1 with the first short
    // name and medal 2. The id must not go below the last entry of computers.
    if (team < 0) {
        return {Format("computer{0}", -team), Format("Told.Team.{0}", -team), computers[-team - 1],
                int(1 - team)};   // the client's new teams use medal 1
    }
    Rows row = world_.database.Query("SELECT name, short, medal FROM teams WHERE id = ?", team);
    if (!row.Next()) return {std::to_string(team), "Told.Team.Gone", "-"};   // the team was dissolved
    return {std::to_string(team), row.Text(0), row.Text(1), int(row.Number(2))};
}

bool Cups::IsComputerTeam(std::string_view shortName) { return std::ranges::count(computers, shortName) > 0; }

// ---- From the first team to the last match

Cups::Cups(World& world) : world_(world) {
    // The column id holds the cup's row and the column kind its id. The order matters, since the
    // last cup read becomes the current one.
    for (Rows cup = world.database.Query(
             "SELECT id, kind, opened, signEnd, next, signedUp, rewarded FROM cups ORDER BY id");
         cup.Next();) {
        Cup& past = cups_.emplace_back();
        cup.Into(past.row, past.id, past.openedAt, past.signUpEndsAt, past.next, past.signedUp,
                 past.rewarded);
        // Place is the position in matches. Rooms refer to their match by it and Store writes it
        // back, so the order has to be restored exactly.
        for (Rows match =
                 world.database.Query("SELECT step, first, second, start, winner, givenUp, firstKills, "
                                      "secondKills, record FROM cupMatches WHERE cup = ? ORDER BY place",
                                      past.row);
             match.Next();) {
            Match& stored = past.matches.emplace_back();
            match.Into(stored.step, stored.teams[0], stored.teams[1], stored.start, stored.winner,
                       stored.givenUp, stored.kills[0], stored.kills[1], stored.record);
        }
    }
    // A cup that has been rewarded is finished. Any other one is continued, even if just its
    // prizes are due.
    if (cups_.empty() || cups_.back().rewarded)
        Open();
    else
        Resume();
}

// After a restart, players have to come back first, so they get the full time again. Unfinished matches are
// repeated; see Update.
void Cups::Resume() {
    Cup& cup = cups_.back();
    // A next of 0 means that no time is set, for example as long as nobody has signed up, and it
    // stays that way.
    if (cup.next) cup.next = SystemTime::Utc() + (cup.matches.empty() ? signUpMs : roundPauseMs);
}

void Cups::Store(const Cup& cup) const {
    Database& data = world_.database;
    // Replaces the rows written before, so storing the same cup again doesn't duplicate anything.
    data.Do("INSERT OR REPLACE INTO cups (id, kind, opened, signEnd, next, signedUp, rewarded) "
            "VALUES (?, ?, ?, ?, ?, ?, ?)",
            cup.row, cup.id, cup.openedAt, cup.signUpEndsAt, cup.next,
            JoinNumbers({cup.signedUp.begin(), cup.signedUp.end()}), cup.rewarded);
    for (std::size_t i = 0; i < cup.matches.size(); ++i) {
        const Match& match = cup.matches[i];
        data.Do("INSERT OR REPLACE INTO cupMatches (cup, place, step, first, second, start, winner, givenUp, "
                "firstKills, secondKills, record) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                cup.row, std::int64_t(i), match.step, match.teams[0], match.teams[1], match.start,
                match.winner, match.givenUp, match.kills[0], match.kills[1], match.record);
    }
}

void Cups::Open() {
    // A copy, since adding to cups_ may move its entries. The kinds take turns: after 3 comes 4,
    // and 4 % 4 + 1 is 1 again, while row keeps growing.
    const Cup last = cups_.empty() ? Cup{.row = 0} : cups_.back();
    cups_.push_back({.row = last.row + 1, .id = last.id % kinds + 1, .openedAt = SystemTime::Utc()});
    hasChanges_ = true;
}

void Cups::Tell(Role player) const {
    if (Connection* const client = world_.Find(player)) client->PushAnswer(Id::QueryAllCompetition);
}

// Sends the state of the tournaments to everybody, not only to teams that have signed up, but at most once a
// second.
void Cups::TellAll() {
    const std::int64_t now = SystemTime::Steady() / second;
    // If it is too early, hasChanges_ stays set and a later call sends the change, together with
    // what has been added meanwhile.
    if (!hasChanges_ || lastToldSecond_ == now) return;
    for (Connection* const client : world_.connections)
        if (client->hasProgress && !client->closed) client->PushAnswer(Id::QueryAllCompetition);
    hasChanges_ = false;
    lastToldSecond_ = now;
}

bool Cups::SignUp(Team team, bool takesPart) {
    Cup& cup = cups_.back();
    // The sign-up is over as soon as there are matches. Leaving is possible also when the cup is
    // full.
    if (!cup.matches.empty() || (takesPart && cup.signedUp.size() >= teamsPerCup)) return false;
    // Removing the team first keeps it from being listed twice when it signs up again.
    std::erase(cup.signedUp, team);
    if (takesPart) cup.signedUp.push_back(team);
    // The first team starts the countdown, and later ones don't prolong it. When the last team
    // leaves, it is stopped, so a cup never begins without a team of players.
    if (cup.signedUp.empty())
        cup.next = 0;
    else if (!cup.next)
        cup.next = SystemTime::Utc() + signUpMs;
    return hasChanges_ = true;
}

void Cups::AddMatch(int step, Team one, Team other) {
    const std::int64_t now = SystemTime::Utc();
    Match& match =
        cups_.back().matches.emplace_back(Match{.step = step, .teams = {one, other}, .start = now});
    if (one > 0 || other > 0)
        OpenRoom(match);
    else
        Decide(match, int((now / second - one) % 2), false);   // nobody sees it, so either side may win
}

// The match has to be an element of the current cup's matches, because its position there is
// computed from its address. The room keeps this position and not a pointer, which adding another
// match could make invalid.
void Cups::OpenRoom(Match& match) {
    // Set again for a match that is repeated after a restart. Stored times use Utc, while the
    // room's deadline uses the steady clock, since rooms don't outlive the process.
    match.start = SystemTime::Utc();
    match.room = world_.rooms.Open({.type = RoomType::Competition,
                                    .instance = MapOf(RoomType::Competition),
                                    .password = RandomText(8),
                                    .until = SystemTime::Steady() + gatheringMs,
                                    .match = int(&match - cups_.back().matches.data()),
                                    .openedByCup = true});
    TellRoom(match, CpRoomNews::Opened);
}

void Cups::SkipWaiting() {
    // 1 lies long in the past, but unlike 0 it still counts as a set time.
    if (cups_.back().next) cups_.back().next = 1;
    for (const Match& match : cups_.back().matches)
        if (Room* const room = world_.rooms.Find(match.room); room && room->IsGathering()) room->until = 1;
}

void Cups::Update() {
    const std::int64_t now = SystemTime::Utc();
    Cup& cup = cups_.back();
    for (Match& match : cup.matches) {
        Room* const room = world_.rooms.Find(match.room);
        if (match.winner < 0 && !room) OpenRoom(match);   // after a restart
        if (room && room->IsGathering()) SetTime(*room, match);
    }
    TellAll();
    // Update runs often, so the cup is written only if it differs from what was stored last.
    if (cup != storedCup_) {
        Store(cup);
        storedCup_ = cup;
    }
    // Open matches have to be checked separately, as next may be set already: a match between
    // computers is decided while its round is still being added, and Decide then finds no open
    // match.
    if (cup.HasOpenMatch() || !cup.next || now < cup.next || OwesPrizes()) return;
    cup.next = 0;
    hasChanges_ = true;
    std::vector<Team> winners, losers;
    // Before the first round this is twice the number of teams, so that halving it below gives the
    // first round its step.
    const int step = cup.matches.empty() ? teamsPerCup * 2 : cup.matches.back().step;
    // Opening a cup may move the entries of cups_, so the reference cup must not be used
    // afterwards.
    if (step == finalStep) return Open();
    if (cup.matches.empty()) {
        cup.signUpEndsAt = now;
        winners = cup.signedUp;
        // With eight places and three teams, the computers -1 to -5 join. At least one team has
        // signed up, or next would be 0, so one computer fewer than there are places is enough.
        for (Team computer = -1; winners.size() < teamsPerCup; --computer) winners.push_back(computer);
    }
    // Winners are collected in the order of their matches, so the winners of neighbouring matches
    // meet in the next round.
    for (const Match& match : cup.matches) {
        if (match.step != step) continue;
        winners.push_back(match.teams[match.winner]);
        losers.push_back(match.teams[!match.winner]);
    }
    // Two winners are left after the semifinals, whose losers play for third place. The final has
    // to be added last, because the step of the last match tells the next call that the cup is
    // over.
    if (winners.size() == 2) {
        AddMatch(thirdPlaceStep, losers[0], losers[1]);
        AddMatch(finalStep, winners[0], winners[1]);
    } else {
        for (std::size_t i = 0; i < winners.size(); i += 2) AddMatch(step / 2, winners[i], winners[i + 1]);
    }
}

void Cups::Decide(Match& match, int winner, bool givenUp) {
    match.winner = winner;
    match.givenUp = givenUp;
    // Matches between computers have no room, and nobody waits for news of them.
    if (match.room) TellRoom(match, CpRoomNews::Closed);
    Cup& cup = cups_.back();
    // The last decision of a round starts the pause: 40 seconds before another round, 180 before
    // another cup.
    if (!cup.HasOpenMatch()) cup.next = SystemTime::Utc() + (cup.IsOver() ? nextCupDelayMs : roundPauseMs);
    hasChanges_ |= cup.IsOver();
}

void Cups::SendPrizes() const {
    constexpr int prizes[] = {2000, 1200, 800};
    Cup cup = cups_.back();
    // The mark is stored before the first mail goes out. If the server stops in between, the cup
    // counts as rewarded after the restart, and nobody is paid twice.
    cup.rewarded = true;
    Store(cup);
    for (const Team team : cup.signedUp) {
        const int place = cup.PlaceOf(team);
        // Fourth and fifth places and teams without a place get nothing. Each member of a winning
        // team gets the full 2000 gold and 200 pebbles, not a share, and the frame as well.
        if (place < 1 || place > int(std::size(prizes))) continue;
        const int prize = prizes[place - 1];
        std::vector<Goods> goods{{GoodsKind::Gold, 0, prize}, {GoodsKind::Pebbles, 0, prize / 10}};
        if (place == 1) goods.push_back({GoodsKind::Item, EmberFrame});
        for (const Role member : Teams::MembersOf(world_, team))
            SendMail(world_, member,
                     {.title = "Told.Mail.Cup",
                      .content = Format("Told.Mail.Cup.Text\t{0}", place),
                      .goods = goods});
    }
}

// ---- The rooms

Cups::Match* Cups::MatchIn(const Room& room) {
    auto& matches = cups_.back().matches;
    // Rooms that belong to no match have a negative number here and give null.
    return room.match >= 0 && room.match < int(matches.size()) ? &matches[room.match] : nullptr;
}

int Cups::SideOf(const Room& room, Role player) const {
    const auto member = Teams::MemberOf(world_, player);
    const Match* const match = const_cast<Cups*>(this)->MatchIn(room);
    // -1 covers players without a team, rooms without a match and teams that don't play in this
    // one.
    if (!member || !match || !match->Has(member->team)) return -1;
    return match->teams[0] == member->team ? 0 : 1;
}

int Cups::SeatFor(const Room& room, Role player) const {
    const int side = SideOf(room, player);
    // In a room opened by a cup, only members of its two teams get a seat.
    if (side < 0 && room.openedByCup) return -1;
    return FreeSeat(room, side < 0 ? Room::SideOf(Room::players) : side);
}

// Players who come too late to play become substitutes.
int Cups::FreeSeat(const Room& room, int side) {
    // Goes through the seats in ascending order, so the places of those who play are taken before
    // the substitutes' seats.
    for (int seat = 0; seat < int(room.seats.size()); ++seat)
        if (Room::SideOf(seat) == side && room.HasSeat(seat) && room.seats[seat].Free()) return seat;
    return -1;
}

// Substitutes take the places of missing players; the others have to leave.
void Cups::SeatSubstitutes(Room& room) {
    for (int seat = Room::firstSubstitute; seat < int(room.seats.size()); ++seat) {
        const Role player = room.seats[seat].player;
        if (!player) continue;
        // The lowest free seat may be another substitute's seat, which doesn't help; then the
        // player has to leave like the rest.
        if (const int freeSeat = FreeSeat(room, Room::SideOf(seat));
            freeSeat >= 0 && freeSeat < Room::players) {
            world_.rooms.SwapSeats(room, freeSeat, seat);
            continue;
        }
        constexpr int noPlaceReason = 0;
        KickFromRoom(room, player, noPlaceReason);
    }
}

void Cups::KickFromRoom(Room& room, Role player, int reason) {
    PushRoomBeKicked push;
    push.RoomId = room.id;
    push.Reason = reason;
    // The player is no longer in the room after this, so the push is addressed to the player
    // directly.
    world_.rooms.Leave(room, player, Rooms::Action::KickOut);
    Push(world_, player, push);
}

void Cups::RemoveFromGathering(Role player) {
    constexpr int silentReason = 2;   // the player already knows about leaving the team
    Room* const room = world_.rooms.TeamRoomOf(player);
    // Only rooms that are still gathering are affected; once the match has started, the player
    // stays in it.
    if (room && room->IsGathering() && room->openedByCup) KickFromRoom(*room, player, silentReason);
}

static void Describe(const Room& room, PushRoomSystemInviteCp& call) {
    call.RoomId = room.id;
    call.Roomsid = std::to_string(room.id);
    call.Password = room.password;
    call.Type = int(room.type);
    call.Time = room.TimeLeft();
}

void Cups::CallAgain(Role player) const {
    const auto member = Teams::MemberOf(world_, player);
    const Match* const match = member ? cups_.back().Last(member->team) : nullptr;
    const Room* const room = match ? world_.rooms.Find(match->room) : nullptr;
    // Nothing to repeat if the match has begun or the player is already sitting in the room.
    if (!room || !room->IsGathering() || room->SeatOf(player) >= 0) return;
    PushRoomSystemInviteCp call;
    // Without the namespace, the name would refer to the member function Cups::Describe.
    DevServer::Describe(*room, call);
    Push(world_, player, call);
}

void Cups::TellRoom(const Match& match, CpRoomNews news) const {
    const Room* const room = world_.rooms.Find(match.room);
    PushRoomSystemInviteCp call;
    PushCpRoomInfoUpdate push;
    push.CpType = 1;
    push.CpId = cups_.back().id;
    push.Flag = news;
    // For a closed room, the push carries just the cup and the news, without a description.
    if (room && news != CpRoomNews::Closed) {
        push.HasCpRoomInfo = true;
        DescribeRoom(*room, push.CpRoomInfo);
        DevServer::Describe(*room, call);
    }
    for (const Team team : match.teams) {
        // Computer teams have no members to tell.
        if (team < 0) continue;
        Teams::Tell(world_, team, push);
        if (room && news == CpRoomNews::Opened) Teams::Tell(world_, team, call);
    }
}

// The match starts soon after everybody has arrived. If somebody leaves again, the usual time applies.
void Cups::SetTime(Room& room, const Match& match) const {
    // The minimum keeps the start from being put off with each call: if everybody is there 30
    // seconds after the opening, it is set to 35, and a second later min(35, 36) leaves it there.
    // With substitutes, the delay is 20 seconds instead of 5.
    const std::int64_t latest = room.since + gatheringMs,
                       delayMs = HasSubstitutes(room) ? substitutionMs : fullRoomDelayMs,
                       until = IsComplete(room, match) ? std::min(room.until, SystemTime::Steady() + delayMs)
                                                       : latest;
    // The teams are told only if the time has really changed, although this is called again and
    // again.
    if (std::exchange(room.until, until) != until) TellRoom(match, CpRoomNews::Changed);
}

// Whether there is nobody left to wait for.
bool Cups::IsComplete(const Room& room, const Match& match) const {
    for (int side = 0; side < 2; ++side) {
        const Team team = match.teams[side];
        if (team < 0) continue;
        const auto members = Teams::MembersOf(world_, team);
        const auto onlineCount =
            std::ranges::count_if(members, [&](Role role) { return world_.Find(role) != nullptr; });
        const auto presentCount = std::ranges::count_if(
            members, [&](Role role) { return room.SeatOf(role) >= 0 && world_.Find(role) != nullptr; });
        // If four of six members are online, all four have to be in the room. More members than a
        // side has seats don't hold up the match. A side without anybody is incomplete even if its
        // whole team is offline.
        if (!IsThere(room, side) ||
            presentCount < std::min<std::ptrdiff_t>(onlineCount, Room::half + Room::benchSize))
            return false;
    }
    return true;
}

void Cups::Start(Room& room) {
    // The room has to belong to a match of the current cup; the pointer isn't checked.
    Match& match = *MatchIn(room);
    // Has to come before the sides are looked at, so that a substitute who moves up counts as a
    // player and no computer gets that seat.
    SeatSubstitutes(room);
    const bool isFirstThere = match.teams[0] < 0 || IsThere(room, 0),
               isOtherThere = match.teams[1] < 0 || IsThere(room, 1);
    if (!isFirstThere || !isOtherThere) {
        world_.rooms.Close(room, Rooms::Reason::CP_OTHER_TEAM_NO_ENOUGH);
        // If neither team has come, the second one wins, because the cup needs a winner to go on.
        Decide(match, isFirstThere ? 0 : 1, true);
        TellMissedMatch(match);
        return TellRound(match);
    }
    PushCpRoomStart push;
    push.RoomId = room.id;
    push.MaxPlayerNum = Room::players;
    for (int seat = 0; seat < Room::players; ++seat) {
        // Free seats go to computers before the push is filled, so that it lists somebody for each
        // seat.
        if (room.seats[seat].Free()) world_.rooms.SeatComputer(room, seat);
        push.RoomerIds.emplace_back().Uid = room.UidOf(seat);
    }
    world_.rooms.Tell(room, push);
    world_.rooms.ChooseHeroes(room);
    TellRoom(match, CpRoomNews::Changed);   // nobody can join anymore
}

// Everybody has left the battle, so it has no result: the computer's team stayed, or otherwise the team whose
// members left last. Players who are still in the lobby have only lost their connection to the battle.
static int RemainingSide(const Room& room, const Cups::Match& match) {
    std::int64_t lastLeftAt[2]{};
    for (int seat = 0; seat < Room::players; ++seat) {
        const Room::Seat& member = room.seats[seat];
        constexpr std::int64_t neverLeft = std::numeric_limits<std::int64_t>::max();
        std::int64_t& leftAt = lastLeftAt[Room::SideOf(seat)];
        // Somebody who hasn't disconnected counts as the last to leave. If the first side left at
        // 500 and 900 and the second at 700, the first one wins; it also wins a tie.
        if (member.player)
            leftAt = std::max(leftAt, member.disconnectedAt ? member.disconnectedAt : neverLeft);
    }
    return match.teams[0] < 0 ? 0 : match.teams[1] < 0 ? 1 : lastLeftAt[1] > lastLeftAt[0];
}

static int SideOfCamp(std::uint32_t camp) { return camp == std::uint32_t(Room::CampOf(0)) ? 0 : 1; }

void Cups::End(const Room& room, const MsgPvpBattleResult* result) {
    Match* const match = MatchIn(room);
    // A match is decided once. Later calls and rooms that no cup has opened change nothing.
    if (!match || !room.openedByCup || match->winner >= 0) return;
    if (result)
        for (const auto& player : result->UserData)
            match->kills[SideOfCamp(player.Camp)] += int(player.KillNum);
    // Without a result, the match counts as given up and goes to the side that stayed longer.
    Decide(*match, result ? SideOfCamp(result->WinCamp) : RemainingSide(room, *match), !result);
    TellRound(*match, &room);
}

// The result alone doesn't explain why.
void Cups::TellMissedMatch(const Match& match) const {
    const Team winner = match.teams[match.winner];
    const std::string name = Describe(winner).name;
    // The losers are always people here, since a computer team counts as present. The winner may
    // be a computer, whose name is a key such as Told.Team.1 and is therefore put in angle
    // brackets.
    for (const Role member : Teams::MembersOf(world_, match.teams[!match.winner]))
        SendMail(world_, member,
                 {.title = "Told.Mail.Cup",
                  .content =
                      Format(winner < 0 ? "Told.Mail.CupMissed\t<{0}>" : "Told.Mail.CupMissed\t{0}", name)});
}

// Team members who didn't play are told the result.
void Cups::TellRound(const Match& match, const Room* room) const {
    // Each side gets a push of its own, because the description and SelfCamp depend on who reads
    // it.
    for (int side = 0; side < 2; ++side) {
        if (match.teams[side] < 0) continue;
        PushCpRoundScoreUpdate push;
        push.HasCpRoomInfo = true;
        DescribeRound(match, push.CpRoomInfo, side);
        push.CpRoomInfo.WinCamp = Room::CampOf(match.winner);
        push.CpRoomInfo.SelfCamp = Room::CampOf(side);
        // After a battle, members with a seat in the room are left out. After a walkover no room
        // is passed, so the whole team is told.
        for (const Role member : Teams::MembersOf(world_, match.teams[side]))
            if (!room || room->SeatOf(member) < 0) Push(world_, member, push);
    }
}
}   // namespace DevServer
