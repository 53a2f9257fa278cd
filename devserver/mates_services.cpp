/*
 * Answers the requests with which a master who is alone finds a second player. Catch offers
 * candidates, InviteRole or InviteAI picks one, and AcceptInvitation or Refuse brings the reply of
 * an invited player. RoomForMate is the shared test for whether the master still has a place, and
 * StateOf the one for whether somebody is free. Both are asked again at each step, since rooms and
 * players change between requests. The rooms and open invitations are in the world, while the
 * switch that lets others catch a player is in the database.
 */
#include "base/format.h"
#include "base/numbers.h"
#include "battleserver/line_up.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "devserver/world.h"
#include "protocol/messages/battle_end.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/teammate_catching.h"

// Masters who are alone can catch a mate: another player in the lobby, or a computer player.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;

// The names of computer mates, who are numbered from 1, as text keys.
const Table<std::string> computerMates("configs/NpAI/np_ai_base{0}.json", "staticData.name");

// The name on the mate's card, which all players see in the battle.
std::string NameOf(int mate, std::string_view master) {
    // Mates count from 1 but the table from 0. `at` throws for a number outside the table, so
    // InviteAI checks the number first.
    const std::string& key = computerMates->at(mate - 1);
    const std::string names = Asset(Combat::IsChinese(master) ? "texts/zh/names.txt" : "texts/en/names.txt");
    // Rows consist of a key, spaces and a name. The line break before the key and the space after
    // it make sure that only a whole key matches, not the beginning or end of a longer one.
    const std::size_t row = names.find('\n' + key + ' ');
    const std::size_t name = row == names.npos ? row : names.find_first_not_of(' ', row + 1 + key.size());
    // The name ends at the next line break. In a last row without one, the length becomes huge and
    // substr cuts it to what is there.
    return name == names.npos ? "" : names.substr(name, names.find('\n', name) - name);
}

// Text that isn't a number becomes role 0 instead of an error.
Role RoleOf(const MaybeText& uid) { return ParseNumber<Role>(*uid).value_or(0); }

// The room in which a master is alone, with a free seat for a mate.
Room* RoomForMate(World& world, Role master) {
    // Serves both as a test and as access to the room: null as soon as one condition fails, be it
    // that the player isn't the master, that the team already searches or that somebody has
    // joined.
    Room* const room = world.rooms.TeamRoomOf(master);
    const bool isAlone = room && room->master == master && room->status == Room::Teaming &&
                         room->Count() == 1 && room->FreeSeat() >= 0;
    return isAlone ? room : nullptr;
}

// Done means free to be caught, which includes players who sit alone in a room of their own.
// Others in a room count as InTeam while it is being filled; in any later state, also during the
// search for a match, they count as Fights.
Code StateOf(World& world, Role player) {
    if (!world.Find(player)) return Offline;
    if (!world.rooms.TeamRoomOf(player) || RoomForMate(world, player)) return Done;
    return world.rooms.TeamRoomOf(player)->status == Room::Teaming ? InTeam : Fights;
}

void DescribeMate(World& world, const Player& player, _MateInfo& mate) {
    Describe(player, mate);
    // The three heroes used last, each once: after battles 7 with A, 8 with B and 9 with A, the
    // list is A, B, since grouping keeps only A's latest battle.
    Rows heroes = world.database.Query(
        "SELECT hero FROM fought WHERE role = ? GROUP BY hero ORDER BY max(battle) DESC LIMIT 3", player.id);
    while (heroes.Next()) mate.LastUseHeros.push_back(int(heroes.Number(0)));
}

Code Catch(World& world, Connection& client, const CatchTeammatesRequest&, CatchTeammatesResponse& answer) {
    constexpr std::size_t maxMates = 5;
    if (!RoomForMate(world, *client.role)) return NoFreeSeat;
    Rows candidates =
        world.database.Query("SELECT id FROM roles WHERE catchSwitch AND id != ?", *client.role);
    // Rows are read until five mates are found. The state is checked first, so the profile is
    // loaded only for players who are online and free.
    while (candidates.Next() && answer.Rolemates.size() < maxMates) {
        const Role role = candidates.Number(0);
        const auto player = StateOf(world, role) == Done ? FindPlayer(world.database, role) : std::nullopt;
        if (player) DescribeMate(world, *player, answer.Rolemates.emplace_back());
    }
    // Computer mates are offered only if no player was found, and then all of them.
    for (int mate = 1; answer.Rolemates.empty() && mate <= int(computerMates->size()); ++mate)
        answer.Aimates.push_back(mate);
    return Done;
}

Code InviteRole(World& world, Connection& client, const InviteCaughtRoleRequest& request,
                InviteCaughtRoleResponse&) {
    const Room* const room = RoomForMate(world, *client.role);
    const auto master = FindPlayer(world.database, *client.role);
    const Role mate = RoleOf(request.TargetId);
    if (!master || mate == *client.role) return Refused;
    if (!room) return NoFreeSeat;
    // Done counts as false here, so only an obstacle is returned, and the master learns which one
    // it is.
    if (const Code state = StateOf(world, mate)) return state;
    // They may have switched it off since they were caught.
    if (!Number(world.database.Query("SELECT catchSwitch FROM roles WHERE id = ?", mate)))
        return WantsNoInvitations;
    // Comes after all the other checks, so a request that fails one of them doesn't leave an
    // invitation open.
    if (!world.invitations.Ask(Id::PushRoomInviteGame, master->id, mate)) return AskedLately;
    PushRoomInviteGame push;
    push.RoomId = room->id;
    push.Roomsid = std::to_string(room->id);
    push.Invitation = std::to_string(master->id);
    push.InvitationName = master->name;
    // The invited client has to send this password back, as AcceptInvitation compares it with the
    // room's.
    push.Password = room->password;
    push.Type = int(room->type);
    push.BeCaught = 1;
    Push(world, mate, push);
    return Done;
}

Code InviteAI(World& world, Connection& client, const InviteCaughtAIRequest& request,
              InviteCaughtAIResponse&) {
    Room* const room = RoomForMate(world, *client.role);
    const auto master = FindPlayer(world.database, *client.role);
    if (!room || !master) return NoFreeSeat;
    // NameOf relies on this range when it looks up the mate in the table.
    if (request.NpId < 1 || request.NpId > int(computerMates->size())) return Refused;
    const int seat = room->FreeSeat();
    // The computer takes the seat at once and is ready from the start, since nobody is there to
    // accept or to press a button.
    room->seats[seat] = {.isComputer = true,
                         .name = NameOf(request.NpId, master->name),
                         .catcher = *client.role,
                         .mate = request.NpId,
                         .ready = true};
    room->isForTwo = true;
    world.rooms.TellSeat(*room, Rooms::Action::SelectAI, seat);
    world.rooms.PairUp(*room);
    return Done;
}

Code AcceptInvitation(World& world, Connection& client, const EnterCaughtRoleRequest& request,
                      EnterCaughtRoleResponse&) {
    const Role master = RoleOf(request.CatchUid);
    // Players who name themselves as the master get no room and thus the answer RoomGone.
    Room* const room = master == *client.role ? nullptr : world.rooms.TeamRoomOf(master);
    if (!room || room->master != master || room->password != *request.Password) return RoomGone;
    // The invitation counts as answered even if one of the checks below then keeps the player out.
    world.invitations.Answer(Id::PushRoomInviteGame, master, *client.role, true);
    if (const Code code = room->WhyClosed()) return code;
    if (const Code code = world.rooms.WhyNotAllowed(*room, *client.role)) return code;
    // Somebody else may have taken the place since the invitation, so the master must still be
    // alone.
    if (!RoomForMate(world, master)) return NoFreeSeat;
    if (StateOf(world, *client.role) != Done) return Busy;
    // The check above has let through only players without a room or alone in their own. They
    // leave that one before they enter the new one, so they are never in both, and their client is
    // told.
    if (Room* const ownRoom = world.rooms.TeamRoomOf(*client.role)) {
        world.rooms.Leave(*ownRoom, *client.role);
        client.Push(PushRoomReqExit());
    }
    // The master is passed along as the one who caught this player, just as InviteAI stores it in
    // `catcher`.
    world.rooms.Enter(*room, room->FreeSeat(), *client.role, master);
    world.rooms.PairUp(*room);
    return Done;
}

Code Refuse(World& world, Connection& client, const CaughtRoleRefuseInviteRequest& request,
            CaughtRoleRefuseInviteResponse&) {
    const Role master = RoleOf(request.Invitation);
    // If no invitation is open, the master isn't told.
    if (!world.invitations.Answer(Id::PushRoomInviteGame, master, *client.role, false)) return Done;
    PushRefuseCaughtInvite push;
    push.RoleId = std::to_string(*client.role);
    Push(world, master, push);
    return Done;
}

Code Switch(World& world, Connection& client, const ChangeCatchSwitchRequest& request,
            ChangeCatchSwitchResponse&) {
    // Only the value 1 switches it on; any other number switches it off.
    world.database.Do("UPDATE roles SET catchSwitch = ? WHERE id = ?", request.SwitchFlag == 1, *client.role);
    return Done;
}

Code Tell(World& world, Connection&, const GetCaughtRoleDocRequest& request,
          GetCaughtRoleDocResponse& answer) {
    // Unknown players are left out, so the answer can be shorter than the request.
    for (const MaybeText& uid : request.RoleIds)
        if (const auto player = FindPlayer(world.database, *uid))
            DescribeMate(world, *player, answer.Doc.emplace_back());
    return Done;
}

Code Ready(World& world, Connection& client, const LadderTeamReadyRequest& request,
           LadderTeamReadyResponse&) {
    Room* const room = world.rooms.TeamRoomOf(*client.role);
    // The readiness can change only while the team is being formed. The order matters: without a
    // room, there is no status to read.
    if (!room || room->status != Room::Teaming) return room ? TooLate : RoomGone;
    room->seats[room->SeatOf(*client.role)].ready = request.Readystate;
    PushRoomUpdateReadyState push;
    push.RoomerId = std::to_string(*client.role);
    push.Readystate = request.Readystate;
    world.rooms.Tell(*room, push, *client.role);
    return Done;
}

constexpr Service services[] = {
    On<Catch>(),
    On<InviteRole>(),
    On<InviteAI>(),
    On<AcceptInvitation>(),
    On<Refuse>(),
    On<Switch>(),
    On<Tell>(),
    On<Ready>(),
    Nothing<EvaluateBattleResponse>(),    // unused
    Nothing<OpenBattleVoiceResponse>(),   // everybody in the battle may speak
    Nothing<CloseBattleVoiceResponse>(),
};
}   // namespace

std::span<const Service> MatesServices() { return services; }
}   // namespace DevServer
