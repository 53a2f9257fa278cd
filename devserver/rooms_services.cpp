#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "net/messages/ban_pick.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/room_pushes.h"
#include "net/messages/room_requests.h"

// What players ask about rooms. Each kind of room has ids of its own for the same requests.
namespace DevServer {
namespace {
using namespace GameMsg;
using Id = ELobbyMsgProto;

constexpr int NoFreeSeat = 4009, MateNotReady = 4048, Busy = 2;

// The room that the request is about, if the player is in it.
template <class Request> Room* OwnRoom(World& world, const Connection& client, const Request& request) {
    Room* const room = world.rooms.Find(request.RoomId);
    return room && room->SeatOf(*client.role) >= 0 ? room : nullptr;
}
template <class Request> Room* MastersRoom(World& world, const Connection& client, const Request& request) {
    Room* const room = OwnRoom(world, client, request);
    return room && room->master == *client.role && room->status == Room::Teaming ? room : nullptr;
}
bool IsPlayers(int seat) { return seat >= 0 && seat < Room::players; }
bool IsSeat(int seat) { return seat >= 0 && seat < Room::players + Room::judges; }

// ---- Into a room

int Refuse(const Room& busy, EnterNewRoomResponse& answer) {
    answer.CurrentState = busy.status == Room::Teaming ? 1 : busy.status == Room::Matching ? 2 : 5;
    return Busy;
}
template <int type>
int Create(World& world, Connection& client, const CreateRoomRequest& request, EnterNewRoomResponse& answer) {
    if (const Room* const room = world.rooms.Of(*client.role)) return Refuse(*room, answer);
    const auto match = request.CpVsId->empty() ? std::nullopt : parseNumber<int>(*request.CpVsId);
    world.rooms.Open({.type = type,
                      .instance = request.InstanceType,
                      .maxPlayerNum = request.MaxPlayerNum,
                      .password = *request.Password,
                      .master = *client.role,
                      .match = match.value_or(-1)});
    return Done;
}
template <int type>
int CreateAndMatch(World& world, Connection& client, const CreateRoomRequest& request,
                   EnterNewRoomResponse& answer) {
    const int code = Create<type>(world, client, request, answer);
    if (code == Done) world.rooms.Match(*world.rooms.Of(*client.role));
    return code;
}

int EnterIfFree(World& world, Connection& client, Room* room, EnterNewRoomResponse& answer) {
    if (const Room* const own = world.rooms.Of(*client.role)) return Refuse(*own, answer);
    const int seat = !room || room->status != Room::Teaming ? -1
                     : room->match >= 0                     ? world.cups.SeatFor(*room, *client.role)
                                                            : room->FreeSeat();
    if (seat < 0) return NoFreeSeat;
    world.rooms.Enter(*room, seat, *client.role);
    return Done;
}
int Enter(World& world, Connection& client, const EnterRoomRequset& request, EnterNewRoomResponse& answer) {
    Room* const room = world.rooms.Find(request.RoomId);
    if (!room || room->password != *request.Password) return Refused;
    return EnterIfFree(world, client, room, answer);
}
bool IsListed(const Room& room) { return room.type == 100 && room.status == Room::Teaming; }
int EnterQuickly(World& world, Connection& client, const EnterRoomQuicklyRequset&,
                 EnterNewRoomResponse& answer) {
    const auto& rooms = world.rooms.All();
    const auto open = std::ranges::find_if(rooms, [](const auto& each) {
        return IsListed(each.second) && each.second.password.empty() && each.second.FreeSeat() >= 0;
    });
    return EnterIfFree(world, client, open == rooms.end() ? nullptr : world.rooms.Find(open->first), answer);
}
int List(World& world, Connection&, const GetRoomListRequset& request, GetRoomListResponse& answer) {
    constexpr int page = 5;
    for (const auto& [id, room] : world.rooms.All()) {
        const auto master = FindPlayer(world.database, room.master);
        if (!master || !IsListed(room) || answer.RoomNumber++ / page + 1 != request.PageNum) continue;
        auto& row = AddTo(answer.RoomsInfo);
        row.RoomId = id;
        row.RoomType = room.type;
        row.MasterName = master->name;
        row.LookFace = master->lookFace;
        row.HeadFrame = master->headFrame;
        row.Number = room.Count();
        row.MaxNumber = Room::players;
        row.Locked = !room.password.empty();
    }
    return Done;
}

// ---- In it

int Leave(World& world, Connection& client, Room& room) {
    const bool match = room.team;   // then he is back in his team
    world.rooms.Leave(room, *client.role);
    if (!match) client.Push(Id::PushRoomReqExit, PushRoomReqExit());
    return Done;
}
int Exit(World& world, Connection& client, const ExitRoomRequset& request, ExitRoomResponse&) {
    Room* const room = OwnRoom(world, client, request);
    return room ? Leave(world, client, *room) : int(Refused);
}
int Kick(World& world, Connection& client, const RoomKickRequset& request, RoomKickResponse&) {
    Room* const room = MastersRoom(world, client, request);
    if (!room || !IsSeat(request.Pos)) return Refused;
    Room::Seat& seat = room->seats[request.Pos];
    const Role player = seat.player;
    if (player == *client.role || (!player && !seat.computer)) return Refused;
    if (seat.computer) {
        world.rooms.TellSeat(*room, Rooms::Kicked, request.Pos);
        seat = {};
        return Done;
    }
    world.rooms.Leave(*room, player, Rooms::Kicked);
    PushRoomBeKicked news;
    news.RoomId = room->id;
    news.Reason = 1;   // the master wanted it
    if (Connection* const kicked = world.Find(player)) kicked->Push(Id::PushRoomBeKicked, news);
    return Done;
}
int Move(World& world, Connection& client, const SwitchPostionRequest& request, SwitchPostionResponse&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || room->status != Room::Teaming || room->Gathers() || !IsSeat(request.Pos) ||
        !room->seats[request.Pos].Free())
        return Refused;
    PushRoomPosInfoUpdate news;
    news.Clear();
    news.Action = Rooms::Moved;
    news.Pos = room->SeatOf(*client.role);
    news.CurrentSeat = request.Pos;
    news.RoomId = room->id;
    news.RoomType = room->type;
    std::swap(room->seats[news.Pos], room->seats[request.Pos]);
    world.rooms.Tell(*room, Id::PushRoomPosInfoUpdate, news);
    return Done;
}
int LockJudgeSeat(World& world, Connection& client, const SwitchJudgeSeatRequest& request,
                  SwitchJudgeSeatResponse&) {
    Room* const room = MastersRoom(world, client, request);
    if (!room || !IsSeat(request.Pos) || IsPlayers(request.Pos) || room->seats[request.Pos].player)
        return Refused;
    room->seats[request.Pos].locked = !request.Flag;
    PushRoomSwitchJudgeSeat news;
    news.RoomId = room->id;
    news.Pos = request.Pos;
    news.IsOpenSeat = request.Flag;
    world.rooms.Tell(*room, Id::PushRoomSwitchJudgeSeat, news);
    return Done;
}
int AskForSeat(World& world, Connection& client, const ReqSwapPostionRequest& request,
               ReqSwapPostionResponse&) {
    Room* const room = OwnRoom(world, client, request);
    const Role target = parseNumber<Role>(*request.Target).value_or(0);
    if (!room || room->SeatOf(target) < 0 || target == *client.role) return Refused;
    room->asks = *client.role;
    room->asked = target;
    PushRoomReqSwapPostion news;
    news.RoomId = room->id;
    news.RoomerId = std::to_string(room->asks);
    news.TargetRoomerId = request.Target;
    news.SpCountDownTime = 10'000;
    world.rooms.Tell(*room, Id::PushRoomReqSwapPosition, news);
    return Done;
}
int GiveSeat(World& world, Connection& client, const RespSwapPostionRequest& request,
             RespSwapPostionResponse&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || room->asked != *client.role || room->SeatOf(room->asks) < 0) return Refused;
    if (request.Agree)
        std::swap(room->seats[room->SeatOf(room->asks)], room->seats[room->SeatOf(room->asked)]);
    PushRoomRespSwapPostion news;
    news.RoomId = room->id;
    news.RoomerId = std::to_string(room->asks);
    news.TargetRoomerId = std::to_string(std::exchange(room->asked, 0));
    news.Agree = request.Agree;
    world.rooms.Tell(*room, Id::PushRoomRespSwapPosition, news);
    return Done;
}

int Chat(World& world, Connection& client, const RoomChatRequest& request, RoomChatResponse&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || request.Content->empty()) return Refused;
    PushRoomChat news;
    news.RoomId = room->id;
    news.Uid = std::to_string(*client.role);
    news.Content = request.Content;
    news.Time = int(SystemTime::Utc() / 1000);
    news.Flag = request.Flag;
    world.rooms.Tell(*room, Id::PushRoomChat, news, *client.role);
    return Done;
}
int Invite(World& world, Connection& client, const RoomHandlerInviteRequest& request,
           RoomHandlerInviteResponse&) {
    Room* const room = OwnRoom(world, client, request);
    const auto host = FindPlayer(world.database, *client.role);
    if (!room || !host) return Refused;
    PushRoomInviteGame news;
    news.RoomId = room->id;
    news.Roomsid = std::to_string(room->id);
    news.Invitation = std::to_string(host->id);
    news.InvitationName = host->name;
    news.Password = room->password;
    news.Type = room->type;
    news.MaxPlayerNum = room->maxPlayerNum;
    for (const MaybeText& friendId : request.Friends)
        if (Connection* const guest = world.Find(parseNumber<Role>(*friendId).value_or(0)))
            guest->Push(Id::PushRoomInviteGame, news);
    return Done;
}
int AllowInvites(World& world, Connection& client, const RoomHandlerOpenInvitePenrmissionRequest& request,
                 RoomHandlerOpenInvitePenrmissionResponse&) {
    Room* const room = MastersRoom(world, client, request);
    const Role member = parseNumber<Role>(*request.RoomerId).value_or(0);
    if (!room || room->SeatOf(member) < 0) return Refused;
    if (Connection* const allowed = world.Find(member))
        allowed->Push(Id::PushRoomOpenInvitePermission, PushRoomOpenInvitePermission());
    return Done;
}

// ---- To the battle

int CancelMatch(World& world, Connection& client, const LadderCancelTeamMatchRequest& request,
                LadderCancelTeamMatchResponse&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || room->status != Room::Matching) return Refused;
    world.rooms.CancelMatch(*room);
    return Done;
}
int CancelAndExit(World& world, Connection& client, const LadderCancelTeamMatchRequest& request,
                  LadderCancelTeamMatchResponse& answer) {
    if (const int code = CancelMatch(world, client, request, answer)) return code;
    return Leave(world, client, *world.rooms.Of(*client.role));
}
int ConfirmMatch(World& world, Connection& client, const LadderConfireEnterRequest& request,
                 LadderConfireEnterResponse&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || room->status != Room::ConfirmingMatch) return Refused;
    world.rooms.Confirm(*room, room->SeatOf(*client.role));
    return Done;
}
// Teams look for opponents; in rooms of their own the players are all there.
int Start(World& world, Connection& client, const StartGameRequset& request, StartGameResponse&) {
    Room* const room = MastersRoom(world, client, request);
    const auto plays = [](const Room::Seat& seat) { return seat.player || seat.computer; };
    if (!room || std::none_of(room->seats.begin(), room->seats.begin() + Room::players, plays)) return Refused;
    for (const Room::Seat& seat : room->seats)
        if (Connection* const mate = seat.catcher && !seat.ready ? world.Find(seat.player) : nullptr) {
            mate->Push(Id::PushRemindReady, PushRemindReady());
            return MateNotReady;
        }
    const bool custom = room->type == 100 || room->type == 700 || room->type == 1100 || room->type == 1300 ||
                        room->type >= 5000;
    custom ? world.rooms.ChooseHeroes(*room) : world.rooms.Match(*room);
    return Done;
}

int ChooseHero(World& world, Connection& client, const SelectHeroRequset& request, SelectHeroResponse&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || room->status != Room::ChoosingHeroes) return Refused;
    const int seat = room->SeatOf(*client.role);
    return !room->seats[seat].confirmed && world.rooms.Choose(*room, seat, request.HeroId) ? int(Done)
                                                                                           : int(Refused);
}
int GiveHeroBack(World& world, Connection& client, const RankLadderDeselectHeroRequest& request,
                 RankLadderDeselectHeroResponse&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || room->status != Room::ChoosingHeroes) return Refused;
    const int seat = room->SeatOf(*client.role);
    room->seats[seat].confirmed = false;
    world.rooms.TellSeat(*room, Rooms::HeroGivenBack, seat);
    return Done;
}
int Roll(World& world, Connection& client, const RoomRollRequest& request, RoomRollResponse&) {
    Room* const room = OwnRoom(world, client, request);
    const bool open = room && room->status == Room::ChoosingHeroes;
    return open && world.rooms.Roll(*room, room->SeatOf(*client.role)) ? int(Done) : int(Refused);
}
int ConfirmHero(World& world, Connection& client, const ConfirmSelectHeroRequset& request,
                ConfirmSelectHeroResponse&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || room->status != Room::ChoosingHeroes) return Refused;
    const int seat = room->SeatOf(*client.role);
    if (!room->seats[seat].hero) return Refused;
    world.rooms.Confirm(*room, seat);
    return Done;
}
// ---- Heroes are banned, and chosen in turns

template <bool confirm, class Request>
int Ban(World& world, Connection& client, const Request& request, BPResponseConfirmBanHero&) {
    Room* const room = OwnRoom(world, client, request);
    return room && world.rooms.Ban(*room, room->SeatOf(*client.role), request.HeroId, confirm) ? Done
                                                                                               : Refused;
}
int Wish(World& world, Connection& client, const BPRequestAdvanceHero& request, BPResponseConfirmBanHero&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || !room->draft) return Refused;
    world.rooms.Wish(*room, room->SeatOf(*client.role), request.HeroId, request.Operate, request.Data1);
    return Done;
}
int AskForHero(World& world, Connection& client, const BPRequestSwapHero& request, BPResponseSwapHero&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room) return Refused;
    const int target = room->SeatOf(*request.TargetId);
    return world.rooms.AskForHero(*room, room->SeatOf(*client.role), target, request.Data1) ? Done : Refused;
}
int AnswerForHero(World& world, Connection& client, const BPRequestAgreeSwapHero& request,
                  BPResponseAgreeSwapHero&) {
    Room* const room = OwnRoom(world, client, request);
    return room && world.rooms.AnswerForHero(*room, room->SeatOf(*client.role), request.Agree == 1) ? Done
                                                                                                    : Refused;
}

// Nobody is punished here.
int Waive(World& world, Connection& client, const PenalizeWaiverRequest& request, PenalizeWaiverResponse&) {
    return MastersRoom(world, client, request) && !request.TeamIds.empty() ? Done : Refused;
}
int ChooseData(World& world, Connection& client, const RoomConfireHeroSelectDataRequest& request,
               RoomConfireHeroSelectDataResponse&) {
    Room* const room = OwnRoom(world, client, request);
    if (!room || (room->status != Room::ChoosingHeroes && room->status != Room::LastSeconds)) return Refused;
    const int pos = room->SeatOf(*client.role);
    Room::Seat& seat = room->seats[pos];
    const auto& chosen = request.HeroInfo;   // one of these
    for (const auto& [to, value] : {std::pair(&seat.skin, chosen.SkinId),
                                    {&seat.runePage, chosen.RunePageId},
                                    {&seat.talent, chosen.GeniusSkillId},
                                    {&seat.pet, chosen.PetId},
                                    {&seat.way, chosen.Way}})
        if (value) *to = value;
    world.rooms.TellSeat(*room, Rooms::DataChosen, pos);
    return Done;
}

template <class Q, class A> const char* RequestOf(int (*)(World&, Connection&, const Q&, A&)) {
    return Q::fields.name;
}
// Under all ids that bring the request.
template <auto Function> void Serve(std::vector<Service>& services) {
    const std::string_view request = RequestOf(Function);
    for (const MessageRow& row : LobbyMessages())
        if (row.sent && row.sent == request) services.push_back(On<Function>(row.id));
}
std::vector<Service> AllServices() {
    std::vector<Service> services{
        On<Create<100>>(Id::CustomCreateRoom),
        On<Create<200>>(Id::LadderCreateRoom),
        On<Create<300>>(Id::AILadderCreateRoom),
        On<Create<700>>(Id::CustomSingleCreateRoom),
        On<Create<800>>(Id::SingleLadderCreateRoom),
        On<Create<900>>(Id::RankLadderCreateRoom),
        On<Create<1000>>(Id::BP_LadderHandler_Create),
        On<Create<1100>>(Id::BP_RoomHandler_Create),
        On<Create<1200>>(Id::Match1V1Create),
        On<Create<1300>>(Id::Custom1V1Create),
        On<Create<1400>>(Id::FireMatch_5V5_Create),
        On<Create<5500>>(Id::Custom_CpRoom_Create),
        On<Create<5600>>(Id::Bp_Custom_CpRoom_Create),
        On<CreateAndMatch<900>>(Id::RankLadderCreateAndMatch),
        On<CreateAndMatch<1000>>(Id::BP_LadderHandler_CreateAndMatch),
        On<CreateAndMatch<1200>>(Id::Match1V1CreateAndMatch),
        On<CancelAndExit>(Id::RankLadderCancelMatchAndExit),
        On<CancelAndExit>(Id::Match1V1CancelMatchAndExit),
    };
    for (const auto serve : {Serve<Enter>,
                             Serve<EnterQuickly>,
                             Serve<List>,
                             Serve<Exit>,
                             Serve<Kick>,
                             Serve<Move>,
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
    static const std::vector<Service> services = AllServices();
    return services;
}
}   // namespace DevServer
