/*
 * Answers the lobby's room requests, from opening a room to the last choice before a battle.
 * Handlers for an existing room mostly look it up with FindRoom, which also checks the sender's
 * seat, rank and the room's status, then change world.rooms and push the change to the people in
 * it. The returned code becomes the answer to the sender. AllServices binds the handlers to
 * message ids, some by hand and the rest through the name of their request type, and RoomsServices
 * hands out that table.
 */
#include "base/numbers.h"
#include "base/system_time.h"
#include "base/text.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "devserver/teams.h"
#include "protocol/limits.h"
#include "protocol/messages.h"
#include "protocol/messages/ban_pick.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/setting_flags.h"

// Requests about rooms. Each kind of room has its own ids for the same requests.
namespace DevServer {
struct TalentLevel {
    int id = 0;
    int recommendLevel = 0;   // from which players can choose the talent; 0: never
    HAS_FIELDS;
};

struct Talent {
    std::vector<TalentLevel> listLevel;
    HAS_FIELDS;
};

FIELDS(TalentLevel, COLUMN(id), FIELD(recommendLevel))
FIELDS(Talent, COLUMN(listLevel))

namespace {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;

// Counted in UTF-16 units, so a character outside the basic plane takes two of the eight.
constexpr std::size_t maxPasswordLength = 8;

// The room that a request is about, or the code of the reason why it is refused.
struct FoundRoom {
    // Null whenever code isn't Done, so handlers test this pointer before they use anything else.
    Room* room;
    Code code = Done;
    // Stays -1 in a refusal. Otherwise it is a valid index into room->seats.
    int seat = -1;   // the player's own seat
};

// Member is anybody with a seat, referees included. Player needs a seat below Room::players.
// Master may sit on any seat, also on a referee's.
enum Who { Member, Player, Master };

// The checks run from seat to rank to status, and the first failure decides the code: a member who
// isn't the master hears OnlyMaster in a matching room, not TooLate. The client's role must be
// set, because it is read without a check.
template <class Request>
FoundRoom FindRoom(World& world, const Connection& client, const Request& request, Who who = Member,
                   std::initializer_list<Room::Status> statuses = {}) {
    Room* const room = world.rooms.Find(request.RoomId);
    // One value stands for both failures: a room that doesn't exist and a room where the sender
    // has no seat give -1 and then the same RoomGone.
    const int seat = room ? room->SeatOf(*client.role) : -1;
    if (seat < 0) return {nullptr, RoomGone};
    if (who == Master && room->master != *client.role) return {nullptr, OnlyMaster};
    if (who == Player && seat >= Room::players) return {nullptr, OnlyPlayers};
    // The size is tested first because an empty list means that any status will do, while find on
    // it would return end() and refuse everybody.
    if (statuses.size() && std::ranges::find(statuses, room->status) == statuses.end())
        return {nullptr, TooLate};
    return {room, Done, seat};
}

// For what the master may do only while the party gathers. Once it looks for a match or plays,
// these requests get TooLate.
template <class Request>
FoundRoom MastersRoom(World& world, const Connection& client, const Request& request) {
    return FindRoom(world, client, request, Master, {Room::Teaming});
}

// ---- Joining a room

Code Refuse(const Room& currentRoom, EnterNewRoomResponse& answer) {
    // Every status other than Teaming and Matching is reported as SoonPlay, so a room in
    // ConfirmingMatch or InMatch ends up there as well.
    answer.CurrentState = currentRoom.status == Room::Teaming    ? SummonerState::Teaming
                          : currentRoom.status == Room::Matching ? SummonerState::Matching
                                                                 : SummonerState::SoonPlay;
    return Busy;
}

template <RoomType type>
Code Create(World& world, Connection& client, const CreateRoomRequest& request,
            EnterNewRoomResponse& answer) {
    // A player has one party at a time, so a second one is refused with the state of the first.
    if (const Room* const room = world.rooms.TeamRoomOf(*client.role)) return Refuse(*room, answer);
    // Checked for every kind of room, although only custom rooms keep the password from the
    // request.
    if (Utf16Length(*request.Password) > maxPasswordLength) return Refused;
    const bool isCustom = IsCustom(type);
    const bool forTeams = IsTournament(type) && !request.CpVsId->empty();
    // Custom rooms take map and password from the request, others use the map of their type and a
    // random password. Watching also opens the referees' seats of a custom room: IsOpenJudge 0
    // with IsAllowWatch 1 sets both flags. CpVsId "0" gives match 0, which already counts as a
    // tournament's match since readers test match >= 0; text that isn't a number gives -1, as
    // without a tournament. Designated initializers must keep the order in which the fields are
    // declared.
    world.rooms.Open({.type = type,
                      .instance = isCustom ? request.InstanceType : MapOf(type),
                      .maxPlayerNum = request.MaxPlayerNum,
                      // Without an invitation, nobody joins a team that looks for a match.
                      .password = isCustom ? *request.Password : RandomText(4),
                      .master = *client.role,
                      .judgeSeatsOpen = request.IsOpenJudge == 1 || (isCustom && request.IsAllowWatch == 1),
                      .allowWatch = isCustom && request.IsAllowWatch == 1,
                      .match = forTeams ? ParseNumber<int>(*request.CpVsId).value_or(-1) : -1});
    return Done;
}

// The waiting time is checked before the room is opened. Otherwise a refused player would be left
// in a party that they didn't ask for.
template <RoomType type>
Code CreateAndMatch(World& world, Connection& client, const CreateRoomRequest& request,
                    EnterNewRoomResponse& answer) {
    if (IsRanked(type) && world.rooms.MustWait(*client.role)) return LetOthersDown;
    const Code code = Create<type>(world, client, request, answer);
    // Create has just opened a room with this player as master, so the lookup finds one and can be
    // dereferenced.
    if (code == Done) world.rooms.Match(*world.rooms.TeamRoomOf(*client.role));
    return code;
}

// Declared early because EnterIfFree leaves the old party, while the definition belongs to the
// requests inside a room.
Code Leave(World& world, Connection& client, Room& room);

// Common end of Enter and EnterQuickly. A null room is allowed and means that none was found.
// Nothing about the seats changes until every check has passed.
Code EnterIfFree(World& world, Connection& client, Room* room, EnterNewRoomResponse& answer) {
    const Role player = *client.role;
    bool isInvited = false;
    // Invitations are settled before any refusal, so a failed attempt uses them up too and the
    // friend can be invited again at once. With |= the call runs for each seat even after one was
    // true, which settles the invitations of several members together.
    if (room)
        for (const Room::Seat& member : room->seats)
            isInvited |= world.invitations.Answer(Id::PushRoomInviteGame, member.player, player, true);
    Room* const ownRoom = world.rooms.TeamRoomOf(player);
    const auto waits = [](const Room& party) {
        return party.status == Room::Teaming || party.status == Room::Matching;
    };
    // A player may leave a waiting party for the match of their own tournament, which doesn't wait.
    if (ownRoom && (!room || ownRoom == room || !room->openedByCup || !waits(*ownRoom)))
        return Refuse(*ownRoom, answer);
    // Comes after the check of the player's own party, so somebody who already has one hears Busy
    // even if the requested room is gone.
    if (!room) return RoomGone;
    // Done is zero, so these conditions are true only for a refusal, whose code is passed on
    // unchanged.
    if (const Code code = room->WhyClosed()) return code;
    if (const Code code = world.rooms.WhyNotAllowed(*room, player)) return code;
    // In a room for a tournament's match the team decides the seat. Elsewhere an invitation can
    // open a seat that others don't get, such as a referee's.
    const int seat = room->match >= 0 ? world.cups.SeatFor(*room, player) : room->SeatForNext(isInvited);
    if (seat < 0) return NoFreeSeat;
    // The old party is left last, so that a player who is refused for any reason above still has
    // it. Leave can refuse as well, and then the new room stays untouched.
    if (const Code code = ownRoom ? Leave(world, client, *ownRoom) : Done) return code;
    world.rooms.Enter(*room, seat, player);
    return Done;
}

Code Enter(World& world, Connection& client, const EnterRoomRequset& request, EnterNewRoomResponse& answer) {
    // A missing room is passed on as null instead of being refused here, because EnterIfFree has
    // to look at the player's own party first. A wrong password returns before any invitation is
    // settled.
    Room* const room = world.rooms.Find(request.RoomId);
    if (room && room->password != *request.Password) return WrongPassword;
    return EnterIfFree(world, client, room, answer);
}

// Rooms of tournaments are only for their teams, and rooms for two only for caught mates.
bool IsListed(const Room& room) {
    // List and EnterQuickly share this test, so quick entry can't put somebody into a room that
    // the list hides.
    return IsCustom(room.type) && !IsTournament(room.type) && room.status == Room::Teaming && !room.isForTwo;
}

// Takes the first listed room, in the order of rooms.All(), that has no password and still has a
// free seat.
Code EnterQuickly(World& world, Connection& client, const EnterRoomQuicklyRequset&,
                  EnterNewRoomResponse& answer) {
    const auto& rooms = world.rooms.All();
    const auto openRoom = std::ranges::find_if(rooms, [](const auto& each) {
        return IsListed(each.second) && each.second.password.empty() && each.second.FreeSeat() >= 0;
    });
    // If there is none, the client offers to open one.
    if (openRoom == rooms.end() && !world.rooms.TeamRoomOf(*client.role)) return NoFreeSeat;
    // All() is only read here, so the room is looked up again by its id to get the pointer that
    // can be changed.
    return EnterIfFree(world, client, openRoom == rooms.end() ? nullptr : world.rooms.Find(openRoom->first),
                       answer);
}

// RoomNumber is both the counter for the pages and part of the answer: it ends as the number of
// all listed rooms, not just those on the requested page.
Code List(World& world, Connection&, const GetRoomListRequset& request, GetRoomListResponse& answer) {
    for (const auto& [id, room] : world.rooms.All()) {
        const auto master = FindPlayer(world.database, room.master);
        // The order matters, as a room without a known master or one that isn't listed must not be
        // counted. Pages start at 1: if ten rooms fitted on a page, the tenth room would give 9 /
        // 10 + 1 = 1 and the eleventh 10 / 10 + 1 = 2.
        if (!master || !IsListed(room) || answer.RoomNumber++ / pageRoomCount + 1 != request.PageNum)
            continue;
        auto& row = answer.RoomsInfo.emplace_back();
        row.RoomId = id;
        row.RoomType = int(room.type);
        row.MasterName = master->name;
        row.LookFace = master->lookFace;
        row.HeadFrame = master->headFrame;
        row.Number = room.Count();
        row.MaxNumber = room.PlayerSeatCount();
        // The list tells only that there is a password. The text itself goes out with invitations.
        row.Locked = !room.password.empty();
    }
    return Done;
}

// ---- In a room

Code Leave(World& world, Connection& client, Room& room) {
    // Callers must pass a room in which the player sits. The next line relies on it, since back()
    // needs at least one room.
    const Role player = *client.role;
    const Room& last = *world.rooms.RoomsOf(player).back();   // the match's room, if the team is in a match
    // Tested on the latest room and not on the one being left, so nobody escapes a battle by
    // leaving the team behind it. Referees have seats from Room::players on and may go.
    if (last.isInBattle && last.SeatOf(player) < Room::players) return MustFight;
    // Read before the player leaves, because the room may be closed once its last player is gone.
    const bool wasMatch = room.IsMatch();   // the player then returns to the team
    world.rooms.Leave(room, player);
    if (wasMatch) return Done;
    // Sent only when the player leaves the party itself. After a match they are still in the
    // team's room.
    client.Push(PushRoomReqExit());
    return Done;
}

Code Exit(World& world, Connection& client, const ExitRoomRequset& request, ExitRoomResponse&) {
    // Any member may ask in any status. Whether a battle holds them back is decided in Leave.
    const FoundRoom found = FindRoom(world, client, request);
    return found.room ? Leave(world, client, *found.room) : found.code;
}

Code Kick(World& world, Connection& client, const RoomKickRequset& request, RoomKickResponse&) {
    const auto [room, code, ownSeat] = MastersRoom(world, client, request);
    if (!room) return code;
    // HasSeat comes first because Pos is sent by the client and is used as an index below. Masters
    // can't remove themselves, and the tournament alone decides who is in its rooms.
    if (!room->HasSeat(request.Pos) || request.Pos == ownSeat || room->openedByCup) return Refused;
    Room::Seat& seat = room->seats[request.Pos];
    // A computer player has no role that could leave or be told, so the seat is announced while it
    // is still taken and then reset to an empty one.
    if (seat.isComputer) {
        world.rooms.TellSeat(*room, Rooms::Action::KickOut, request.Pos);
        seat = {};
        return Done;
    }
    // Copied, because leaving empties the seat behind the reference and the push below still needs
    // its receiver. Role 0 means that nobody sits there.
    const Role player = seat.player;
    if (!player) return NobodyPlays;
    world.rooms.Leave(*room, player, Rooms::Action::KickOut);
    PushRoomBeKicked push;
    push.RoomId = request.RoomId;
    push.Reason = 1;   // by the room's master
    Push(world, player, push);
    return Done;
}

// Teams of a tournament stay on their side of the room. In training rooms, everybody can move to the
// referees' seats and back.
Code CheckSeat(World& world, const Room& room, int from, int to) {
    // Seats come from clients, so this has to run before anybody uses the number as an index.
    if (!room.HasSeat(to)) return Refused;
    const int side = Room::SideOf(to);
    // Rooms without a tournament's match have match -1 and no fixed sides, so any existing seat
    // will do there.
    if (room.match < 0 || Room::SideOf(from) == side) return Done;
    // Changing sides is possible only in training rooms, and only to the referees or to the
    // player's own side. A player of the second side can go from seat 5 to 11 and then back to 6,
    // but from neither of them to 1.
    const bool isAllowed = !room.openedByCup && (side == Room::SideOf(Room::players) ||
                                                 side == world.cups.SideOf(room, room.seats[from].player));
    return isAllowed ? Done : SeatsStay;
}

Code Move(World& world, Connection& client, const SwitchPostionRequest& request, SwitchPostionResponse&) {
    const auto [room, code, ownSeat] = FindRoom(world, client, request, Member, {Room::Teaming});
    if (!room) return code;
    // Clients number the seats differently. Everything in the room uses the converted number,
    // while the pushes carry the clients' one.
    const int seat = room->FromClientSeat(request.Pos);
    // Must come before the two lines that index seats: a position such as -1 is refused here.
    if (const Code why = CheckSeat(world, *room, ownSeat, seat)) return why;
    if (room->seats[seat].locked) return SeatClosed;
    if (!room->seats[seat].Free()) return SeatTaken;
    PushRoomPosInfoUpdate push;
    push.Action = Rooms::Action::SwitchPos;
    // Pos is the seat that the player leaves, and CurrentSeat the one that they take.
    push.Pos = room->ToClientSeat(ownSeat);
    push.CurrentSeat = request.Pos;
    push.RoomId = room->id;
    push.RoomType = int(room->type);
    world.rooms.SwapSeats(*room, ownSeat, seat);
    world.rooms.Tell(*room, push);
    return Done;
}

// The leader of a tournament's team decides where its members sit.
Code Adjust(World& world, Connection& client, const RoomAdjustPositionRequest& request,
            RoomAdjustPositionResponse&) {
    // Looked up as Member and not as Master, since the team's leader needn't be the master of the
    // room and may even sit among the substitutes.
    const auto [room, code, ownSeat] = FindRoom(world, client, request, Member, {Room::Teaming});
    if (!room) return code;
    const auto member = Teams::MemberOf(world, *client.role);
    // Outside of a tournament's own rooms nobody can do this. There the right comes from the
    // membership in the team.
    if (!room->openedByCup || !member || !member->Manages()) return OnlyMaster;
    const int from = room->FromClientSeat(request.FromPos), to = room->FromClientSeat(request.ToPos);
    // Both seats are compared with the leader's own seat. As nobody changes sides in these rooms,
    // this keeps the leader from moving opponents.
    for (const int seat : {from, to})
        if (const Code why = CheckSeat(world, *room, ownSeat, seat)) return why;
    world.rooms.SwapSeats(*room, from, to);
    PushRoomSwapPos push;
    push.RoomId = room->id;
    push.RoomType = int(room->type);
    push.FromPos = request.FromPos;
    push.ToPos = request.ToPos;
    world.rooms.Tell(*room, push);
    return Done;
}

Code LockJudgeSeat(World& world, Connection& client, const SwitchJudgeSeatRequest& request,
                   SwitchJudgeSeatResponse&) {
    const auto [room, code, ownSeat] = MastersRoom(world, client, request);
    if (!room) return code;
    // Seats below Room::players are for those who fight, and they can't be closed with this
    // request.
    if (request.Pos < Room::players || !room->HasSeat(request.Pos)) return Refused;
    // Neither opens nor closes a seat while somebody sits on it.
    if (room->seats[request.Pos].player) return SeatTaken;
    // The flag means open and the field means locked, hence the negation.
    room->seats[request.Pos].locked = !request.Flag;
    PushRoomSwitchJudgeSeat push;
    push.RoomId = room->id;
    push.Pos = request.Pos;
    push.IsOpenSeat = request.Flag;
    world.rooms.Tell(*room, push);
    return Done;
}

Code AskForSeat(World& world, Connection& client, const ReqSwapPostionRequest& request,
                ReqSwapPostionResponse&) {
    const auto [room, code, ownSeat] = FindRoom(world, client, request, Member, {Room::Teaming});
    if (!room) return code;
    const Role target = ParseNumber<Role>(*request.Target).value_or(0);
    const int seat = room->SeatOf(target);
    // A swap moves two people, so both directions must be allowed. Ask comes last because it notes
    // the asker on the target's seat, which may happen only if everything else fits.
    if (seat < 0 || seat == ownSeat || CheckSeat(world, *room, ownSeat, seat) != Done ||
        CheckSeat(world, *room, seat, ownSeat) != Done || !room->Ask(ownSeat, seat))
        return SeatsStay;
    if (!world.invitations.Ask(Id::PushRoomReqSwapPosition, *client.role, target)) {
        // Takes back the note from room->Ask. Otherwise the seat would keep waiting for an answer
        // to a question that was never sent.
        room->seats[seat].asker = 0;
        return SeatsStay;
    }
    PushRoomReqSwapPostion push;
    push.RoomId = room->id;
    push.RoomerId = std::to_string(*client.role);
    push.TargetRoomerId = request.Target;
    push.SpCountDownTime = Room::answerTimeoutMs;
    world.rooms.Tell(*room, push);
    return Done;
}

Code GiveSeat(World& world, Connection& client, const RespSwapPostionRequest& request,
              RespSwapPostionResponse&) {
    const auto [room, code, ownSeat] = FindRoom(world, client, request, Member, {Room::Teaming});
    if (!room) return code;
    // Reading the asker also clears it, whatever the answer is, so that a request can be answered
    // only once.
    const Role asker = std::exchange(room->seats[ownSeat].asker, 0);
    const int other = room->SeatOf(asker);
    // Nobody has asked, or the asker has left the room in the meantime.
    if (other < 0) return SwapIsOver;
    // Settles the invitation that AskForSeat registered, for a refusal as well as for an
    // agreement.
    world.invitations.Answer(Id::PushRoomReqSwapPosition, asker, *client.role, request.Agree);
    if (request.Agree) world.rooms.SwapSeats(*room, ownSeat, other);
    PushRoomRespSwapPostion push;
    push.RoomId = room->id;
    push.RoomerId = std::to_string(asker);
    push.TargetRoomerId = std::to_string(*client.role);
    push.Agree = request.Agree;
    world.rooms.Tell(*room, push);
    return Done;
}

Code Chat(World& world, Connection& client, const RoomChatRequest& request, RoomChatResponse&) {
    // No status is required, so members can chat at every stage. TellSide picks the receivers by
    // the sender's seat.
    const auto [room, code, ownSeat] = FindRoom(world, client, request);
    if (!room) return code;
    if (request.Content->empty()) return Refused;
    PushRoomChat push;
    push.RoomId = room->id;
    push.Uid = std::to_string(*client.role);
    push.Content = request.Content;
    push.Time = int(SystemTime::UtcSeconds());
    push.Flag = request.Flag;
    world.rooms.TellSide(*room, ownSeat, push);
    return Done;
}

bool WantsInvitations(World& world, Role role) {
    // The stored bit says no, so a player without it can be invited.
    return !(Number(world.database.Query("SELECT switchFlag FROM roles WHERE id = ?", role)) &
             SwitchFlag::NoInvitations);
}

Code Invite(World& world, Connection& client, const RoomHandlerInviteRequest& request,
            RoomHandlerInviteResponse&) {
    const auto [room, code, ownSeat] = FindRoom(world, client, request, Member, {Room::Teaming});
    const auto host = FindPlayer(world.database, *client.role);
    // Without a room the code of the lookup is returned. A sender who has a room but no player
    // record gets Refused.
    if (!room || !host) return room ? Refused : code;
    // Members of a tournament's team can always invite one another.
    if (room->master != host->id && !room->seats[ownSeat].invites && room->match < 0) return OnlyMaster;
    // The same question that EnterIfFree asks for an invited player, so no invitation goes out
    // that couldn't be accepted right now.
    if (room->SeatForNext(true) < 0) return NoFreeSeat;
    PushRoomInviteGame push;
    push.RoomId = room->id;
    push.Roomsid = std::to_string(room->id);
    push.Invitation = std::to_string(host->id);
    push.InvitationName = host->name;
    // The guest's client sends this back when it enters. It is the usual way into a party, whose
    // password is random.
    push.Password = room->password;
    push.Type = int(room->type);
    push.MaxPlayerNum = room->maxPlayerNum;
    bool anyInvited = false, anyTooEarly = false, anyUnwilling = false;
    for (const MaybeText& friendId : request.Friends) {
        const Role guest = ParseNumber<Role>(*friendId).value_or(0);
        // Friends who aren't online are skipped silently, and so is an id that isn't a number,
        // which becomes 0.
        if (!world.Find(guest)) continue;
        if (room->match < 0 && !WantsInvitations(world, guest)) {   // tournaments always invite
            anyUnwilling = true;
            continue;
        }
        if (!world.invitations.Ask(Id::PushRoomInviteGame, host->id, guest)) {
            anyTooEarly = true;
            continue;
        }
        anyInvited = true;
        Push(world, guest, push);
    }
    // One sent invitation makes the request a success. Otherwise asking too early goes before
    // unwillingness: with one friend of each sort the answer is AskedLately. If all of them were
    // offline, it is still Done.
    return anyInvited ? Done : anyTooEarly ? AskedLately : anyUnwilling ? WantsNoInvitations : Done;
}

Code AllowInvites(World& world, Connection& client, const RoomHandlerOpenInvitePenrmissionRequest& request,
                  RoomHandlerOpenInvitePenrmissionResponse&) {
    const auto [room, code, ownSeat] = MastersRoom(world, client, request);
    if (!room) return code;
    const Role member = ParseNumber<Role>(*request.RoomerId).value_or(0);
    // SeatOf gives -1 for somebody who isn't in the room, which must not become an index in the
    // next line.
    if (room->SeatOf(member) < 0) return NobodyPlays;
    // Kept on the seat, where Invite looks for it.
    room->seats[room->SeatOf(member)].invites = true;
    Push(world, member, PushRoomOpenInvitePermission());
    return Done;
}

// ---- Starting the battle

Code CancelMatch(World& world, Connection& client, const LadderCancelTeamMatchRequest& request,
                 LadderCancelTeamMatchResponse&) {
    // Every member can stop the search, not just the master.
    const FoundRoom found = FindRoom(world, client, request, Member, {Room::Matching});
    if (found.room) world.rooms.CancelMatch(*found.room);
    return found.code;
}

Code CancelAndExit(World& world, Connection& client, const LadderCancelTeamMatchRequest& request,
                   LadderCancelTeamMatchResponse& answer) {
    // Going on only after Done guarantees that the player was in a matching room, so the next line
    // has a party to leave.
    if (const Code code = CancelMatch(world, client, request, answer)) return code;
    return Leave(world, client, *world.rooms.TeamRoomOf(*client.role));
}

Code ConfirmMatch(World& world, Connection& client, const LadderConfireEnterRequest& request,
                  LadderConfireEnterResponse&) {
    // Referees have nothing to confirm and get OnlyPlayers. The seat found here tells Confirm who
    // has agreed.
    const FoundRoom found = FindRoom(world, client, request, Player, {Room::ConfirmingMatch});
    if (found.room) world.rooms.Confirm(*found.room, found.seat);
    return found.code;
}

// Teams look for opponents; other rooms already have all players.
Code Start(World& world, Connection& client, const StartGameRequset& request, StartGameResponse&) {
    const auto [room, code, ownSeat] = MastersRoom(world, client, request);
    if (!room) return code;
    if (room->openedByCup) return TooLate;   // the tournament starts the match
    // Possible when the master has moved to a referee's seat and nobody else is there.
    if (!room->Count()) return NobodyPlaysYet;
    // Only caught mates have to say that they are ready, and only while they are online. The mate
    // gets a reminder and the master learns the reason.
    for (const Room::Seat& seat : room->seats)
        if (seat.catcher && !seat.ready && world.Find(seat.player)) {
            Push(world, seat.player, PushRemindReady());
            return MateNotReady;
        }
    if (IsRanked(room->type)) {
        // The master is checked before the loop to get the code for their own case. The loop alone
        // would blame a mate.
        if (world.rooms.MustWait(*client.role)) return LetOthersDown;
        for (const Room::Seat& seat : room->seats)
            if (world.rooms.MustWait(seat.player)) return MateLetOthersDown;
    }
    if (room->IsTeam())
        world.rooms.Match(*room);
    else
        world.rooms.ChooseHeroes(*room);
    return Done;
}

// Heroes can be changed only in this status. ChooseData asks for its room itself because it also
// allows the last seconds.
template <class Request>
FoundRoom ChoosingRoom(World& world, const Connection& client, const Request& request) {
    return FindRoom(world, client, request, Player, {Room::ChoosingHeroes});
}

Code ChooseHero(World& world, Connection& client, const SelectHeroRequset& request, SelectHeroResponse&) {
    const auto [room, code, seat] = ChoosingRoom(world, client, request);
    return room ? world.rooms.Choose(*room, seat, request.HeroId) : code;
}

Code GiveHeroBack(World& world, Connection& client, const RankLadderDeselectHeroRequest& request,
                  RankLadderDeselectHeroResponse&) {
    const auto [room, code, seat] = ChoosingRoom(world, client, request);
    // In a draft a chosen hero can't be given back, which is answered with TooLate.
    if (!room || room->draft) return room ? TooLate : code;
    // Only the confirmation is taken back. The hero stays on the seat until another one is chosen.
    room->seats[seat].confirmed = false;
    world.rooms.TellSeat(*room, Rooms::Action::DeselectHero, seat);
    return Done;
}

Code Roll(World& world, Connection& client, const RoomRollRequest& request, RoomRollResponse&) {
    const auto [room, code, seat] = ChoosingRoom(world, client, request);
    return room ? world.rooms.Roll(*room, seat) : code;
}

Code ConfirmHero(World& world, Connection& client, const ConfirmSelectHeroRequset& request,
                 ConfirmSelectHeroResponse&) {
    const auto [room, code, seat] = ChoosingRoom(world, client, request);
    if (!room) return code;
    // Hero 0 means that none has been chosen, and confirming that would leave the player without
    // one.
    if (!room->seats[seat].hero) return NoHeroYet;
    world.rooms.Confirm(*room, seat);
    return Done;
}

// ---- Banning heroes, and choosing them in turns

template <bool confirm, class Request>
Code Ban(World& world, Connection& client, const Request& request, BPResponseConfirmBanHero&) {
    const auto [room, code, seat] = ChoosingRoom(world, client, request);
    // Every failure becomes Refused, also a missing room, so the code of the lookup is dropped.
    // The template argument tells a mere mark from the final ban.
    return room && world.rooms.Ban(*room, seat, request.HeroId, confirm) ? Done : Refused;
}

Code Wish(World& world, Connection& client, const BPRequestAdvanceHero& request, BPResponseConfirmBanHero&) {
    const auto [room, code, seat] = ChoosingRoom(world, client, request);
    if (!room || !room->draft) return Refused;
    world.rooms.TellWish(*room, seat, request.HeroId, request.Operate, request.Data1);
    return Done;
}

Code AskForHero(World& world, Connection& client, const BPRequestSwapHero& request, BPResponseSwapHero&) {
    const auto [room, code, seat] = ChoosingRoom(world, client, request);
    if (!room) return code;
    // A target outside of the room gives seat -1, so AskForHero has to cope with that.
    return world.rooms.AskForHero(*room, seat, room->SeatOf(*request.TargetId), request.Data1);
}

Code AnswerForHero(World& world, Connection& client, const BPRequestAgreeSwapHero& request,
                   BPResponseAgreeSwapHero&) {
    const auto [room, code, seat] = ChoosingRoom(world, client, request);
    if (!room) return code;
    // Anything but 1 counts as a no. False from the call means that there was no open request to
    // answer.
    return world.rooms.AnswerForHero(*room, seat, request.Agree == 1) ? Done : SwapIsOver;
}

// Shows referees the skins that others could use. This response has no code.
Reply QuerySkins(World& world, Connection& client, std::string_view body) {
    BPRuquestHeroSkins request;
    request.Deserialize(body);
    const Role target = ParseNumber<Role>(*request.TargetId).value_or(0);
    const auto rooms = world.rooms.RoomsOf(*client.role);
    BPResponseHeroSkins answer;
    answer.Uid = request.TargetId;
    answer.HeroId = request.HeroId;
    // The target must sit in the sender's latest room, or else the list stays empty, as there is
    // no code to refuse with. Dividing a skin's id by 100 gives its hero: 100201 / 100 = 1002.
    if (!rooms.empty() && rooms.back()->SeatOf(target) >= 0)
        for (Rows skin = world.database.Query(
                 "SELECT id, expires FROM owned WHERE role = ? AND kind = ? AND id / 100 = ?", target,
                 int(GoodsKind::Skin), request.HeroId);
             skin.Next();) {
            auto& row = answer.Skins.emplace_back();
            skin.Into(row.Id, row.ExpireTime);
        }
    return {Done, SerializeAsServer(answer)};
}

// Does nothing, as this server has no penalties.
Code Waive(World& world, Connection& client, const PenalizeWaiverRequest& request, PenalizeWaiverResponse&) {
    const FoundRoom found = MastersRoom(world, client, request);
    // A master who names no teams is refused. Other callers get the code of the lookup.
    return found.room && request.TeamIds.empty() ? Refused : found.code;
}

const Table<Talent> talents("configs/skill/skill_1000.json", "staticData.listSkillData");

bool MayTake(World& world, Role role, int talent) {
    // The role must belong to an existing player, because the result is used without a check.
    const int level = FindPlayer(world.database, role)->level;
    // One match in any skill's list is enough. At level 6 a talent with recommendLevel 6 can be
    // taken and one with 7 can't. An unknown id is found nowhere and is refused.
    return std::ranges::any_of(*talents, [=](const Talent& skill) {
        return std::ranges::any_of(skill.listLevel, [=](const TalentLevel& talentLevel) {
            return talentLevel.id == talent && talentLevel.recommendLevel > 0 &&
                   talentLevel.recommendLevel <= level;
        });
    });
}

// Checks that the player owns what they choose for the hero.
bool Owns(World& world, Role player, const char* query, int id) {
    // Binds player, id and the current time, in this order, so each query has to use all three
    // parameters.
    return world.database.Query(query, player, id, SystemTime::UtcSeconds()).Next();
}

Code ChooseData(World& world, Connection& client, const RoomConfireHeroSelectDataRequest& request,
                RoomConfireHeroSelectDataResponse&) {
    // Skins, pets and the like can still be changed in the last seconds, when the hero is already
    // fixed.
    const auto [room, code, ownSeat] =
        FindRoom(world, client, request, Player, {Room::ChoosingHeroes, Room::LastSeconds});
    if (!room) return code;
    Room::Seat& seat = room->seats[ownSeat];
    const auto& choice = request.HeroInfo;   // only one field is set
    const Role player = *client.role;
    const int skin = choice.SkinId, hero = seat.hero;
    // Fields that are 0 weren't sent and pass. A skin has to fit the hero already on the seat. For
    // pets, an expiry of 0 lasts forever; otherwise max() equals the expiry only if it isn't over:
    // at time 100, 150 gives 150 and passes, while 50 gives 100 and fails. Pages don't expire, and
    // their query names ?3 just to use up the parameter.
    const bool isAllowed =
        (!skin || (hero && ActorOfSkin(skin) == hero && MayWear(world, player, skin))) &&
        (!choice.GeniusSkillId || MayTake(world, player, choice.GeniusSkillId)) &&
        (!choice.PetId ||
         Owns(world, player,
              "SELECT 1 FROM pets WHERE role = ?1 AND pet = ?2 AND expires IN (0, max(expires, ?3))",
              choice.PetId)) &&
        (!choice.RunePageId ||
         Owns(world, player, "SELECT 1 FROM pages WHERE role = ?1 AND page = ?2 AND ?3", choice.RunePageId));
    if (!isAllowed) return NotOwned;
    // Runs only after all checks, so a refused request changes nothing. Zeros are skipped and
    // can't clear an earlier choice: a request with only way 3 leaves skin, talent and pet as they
    // were.
    for (const auto& [field, value] : {std::pair(&seat.skin, skin),
                                       {&seat.runePage, choice.RunePageId},
                                       {&seat.talent, choice.GeniusSkillId},
                                       {&seat.pet, choice.PetId},
                                       {&seat.way, choice.Way}})
        if (value) *field = value;
    world.rooms.TellSeat(*room, Rooms::Action::ConfirmSelectData, ownSeat);
    return Done;
}

// Never uses the function it gets. The parameter only lets the compiler deduce the request type Q,
// whose name is then looked up in the message table.
template <class Q, class A> const char* RequestOf(Code (*)(World&, Connection&, const Q&, A&)) {
    return Q::fields.name;
}

// Registers the function under every id that uses this request.
template <auto Function> void Serve(std::vector<Service>& services) {
    const std::string_view request = RequestOf(Function);
    // Rows without a sent request are skipped before the comparison. Several kinds of rooms share
    // a request type, so one function can end up under many ids.
    for (const MessageRow& row : LobbyMessages())
        if (row.sent && row.sent == request) services.push_back(On<Function>(row.id));
}

std::vector<Service> AllServices() {
    using enum RoomType;
    // These can't be registered by request type. All Create requests look alike and only the id
    // tells the kind of room, which is a template argument here. CancelAndExit takes the same
    // request as CancelMatch, and QuerySkins handles the raw body itself.
    std::vector<Service> services{
        On<Create<Custom5V5>>(Id::CustomCreateRoom),
        On<Create<Match5V5>>(Id::LadderCreateRoom),
        On<Create<MatchAI5V5>>(Id::AILadderCreateRoom),
        On<Create<CustomSingle>>(Id::CustomSingleCreateRoom),
        On<Create<MatchSingle>>(Id::SingleLadderCreateRoom),
        On<Create<MatchRank>>(Id::RankLadderCreateRoom),
        On<Create<T5V5_RANK_BP>>(Id::BP_LadderHandler_Create),
        On<Create<T5V5_RANK_BP_CUSTOM>>(Id::BP_RoomHandler_Create),
        On<Create<Match1V1>>(Id::Match1V1Create),
        On<Create<Custom1V1>>(Id::Custom1V1Create),
        On<Create<FireMatch5V5>>(Id::FireMatch_5V5_Create),
        On<Create<CpCustom>>(Id::Custom_CpRoom_Create),
        On<Create<CpCustomBp>>(Id::Bp_Custom_CpRoom_Create),
        On<CreateAndMatch<MatchRank>>(Id::RankLadderCreateAndMatch),
        On<CreateAndMatch<T5V5_RANK_BP>>(Id::BP_LadderHandler_CreateAndMatch),
        On<CreateAndMatch<Match1V1>>(Id::Match1V1CreateAndMatch),
        On<CancelAndExit>(Id::RankLadderCancelMatchAndExit),
        On<CancelAndExit>(Id::BP_LadderHandler_CancelMatchAndExit),
        On<CancelAndExit>(Id::Match1V1CancelMatchAndExit),
        {Id::OB_RequestHeroSkin, QuerySkins},
    };
    // Each Serve<...> is a plain function of the same type, which is why they fit into one list.
    // Ban appears twice, as marking and confirming use different requests. A new handler is
    // reachable only if it is added here or above.
    for (const auto serve : {Serve<Enter>,
                             Serve<EnterQuickly>,
                             Serve<List>,
                             Serve<Exit>,
                             Serve<Kick>,
                             Serve<Move>,
                             Serve<Adjust>,
                             Serve<LockJudgeSeat>,
                             Serve<AskForSeat>,
                             Serve<GiveSeat>,
                             Serve<Chat>,
                             Serve<Invite>,
                             Serve<AllowInvites>,
                             Serve<CancelMatch>,
                             Serve<ConfirmMatch>,
                             Serve<Start>,
                             Serve<ChooseHero>,
                             Serve<GiveHeroBack>,
                             Serve<Roll>,
                             Serve<ConfirmHero>,
                             Serve<ChooseData>,
                             Serve<Ban<false, BPRequestBanHero>>,
                             Serve<Ban<true, BPRequestConfirmBanHero>>,
                             Serve<Wish>,
                             Serve<AskForHero>,
                             Serve<AnswerForHero>,
                             Serve<Waive>})
        serve(services);
    return services;
}
}   // namespace

std::span<const Service> RoomsServices() {
    // Built at the first call and kept until the program ends, so the returned span stays valid.
    static const std::vector<Service> services = AllServices();
    return services;
}
}   // namespace DevServer
